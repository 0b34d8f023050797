namespace Engine;

/// <summary>A named part of a world that is filled and emptied as a whole.</summary>
public sealed class Scene(string name, int index, Action<World> build)
{
    public string Name { get; } = name;
    public int Index { get; } = index;
    public bool IsLoaded { get; internal set; }

    internal void Build(World world) => build(world);
}

/// <summary>The scenes that a world knows. Objects belong to the scene that was current when they became roots.</summary>
public sealed class SceneList(World world)
{
    private readonly List<Scene> known = [];

    public IReadOnlyList<Scene> All => known;

    public Scene? Current { get; private set; }

    /// <summary>A scene was filled; the flag tells whether it came beside others.</summary>
    public event Action<Scene, bool>? Loaded;

    /// <summary>The current scene was replaced.</summary>
    public event Action<Scene?, Scene>? Changed;

    public Scene Add(string name, Action<World> build)
    {
        var scene = new Scene(name, known.Count, build);
        known.Add(scene);
        return scene;
    }

    public Scene Find(string name) =>
        known.Find(scene => scene.Name == name) ?? throw new ArgumentException($"There is no scene '{name}'.");

    /// <summary>Loads a scene at the start of the next frame, instead of the others or beside them.</summary>
    public void Load(string name, bool beside = false) => Load(Find(name), beside);

    public void Load(int index, bool beside = false) => Load(known[index], beside);

    public void Load(Scene scene, bool beside = false) => world.Post(() => LoadNow(scene, beside));

    public void Unload(Scene scene) => world.Post(() => Empty(scene));

    /// <summary>Takes an object out of its scene: it lives until the world ends.</summary>
    public void Keep(SceneObject root)
    {
        root.Transform.SetParent(null);
        root.rootScene = null;
    }

    private void LoadNow(Scene scene, bool beside)
    {
        if (!beside)
            foreach (var other in known) Empty(other);
        var before = Current;
        Current = scene;
        scene.IsLoaded = true;
        scene.Build(world);
        if (beside) Current = before ?? scene;
        else Changed.Tell(listener => listener(before, scene));
        Loaded.Tell(listener => listener(scene, beside));
    }

    private void Empty(Scene scene)
    {
        foreach (var root in world.Roots.Where(root => root.rootScene == scene).ToArray()) root.DestroyNow();
        scene.IsLoaded = false;
    }
}
