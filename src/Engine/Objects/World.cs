namespace Engine;

/// <summary>
/// Everything that lives together: objects, clock, systems, random numbers. The client has one; each opened game gets its own
/// and leaves nothing behind when it is closed. A world belongs to one thread at a time.
/// </summary>
public sealed partial class World
{
    /// <summary>How many things may still be made while a world ends.</summary>
    private const int MostLate = 1000;

    [ThreadStatic]
    private static World? current;

    private readonly Stack<List<Component>> lists = new();
    private WorldSystem[] systems = [];
    private int created;
    private bool isClosing;

    /// <summary>How many calls into this world are open, and the thread that has opened them.</summary>
    private int scopes, user;

    /// <summary>Scripts make none: with a new device it would know nothing of what the program has seen.</summary>
    /// <param name="device">By default that of the parent.</param>
    [NotForScripts]
    public World(Device? device = null, World? parent = null, ulong seed = 1)
    {
        Device = device ?? parent?.Device ?? new Device();
        Clock = new(parent?.Clock);
        Dice = new(seed);
        Routines = new(this);
        DelayedCalls = new(this);
        Scenes = new(this);
        context = new(this);
    }

    /// <summary>The world whose code is running on this thread; for code that has no component at hand.</summary>
    public static World Current =>
        current ?? throw new InvalidOperationException("No world is at work on this thread. From outside of its frames, call it within 'using (world.Use())'.");

    public static World? CurrentOrNone => current;

    public Device Device { get; }
    public Clock Clock { get; }
    public Dice Dice { get; }
    public Input Input { get; } = new();
    public Layers Layers { get; } = new();
    public SceneList Scenes { get; }

    /// <summary>The objects without a parent, in order.</summary>
    public List<SceneObject> Roots { get; } = [];

    /// <summary>
    /// All that there is, such as the level of a small game. Whoever hides it wants it back as it was: its routines rest until then, but for those
    /// that <c>OnEnable</c> begins anew, figures go on with what they did, and bodies fly on. Who hides a part of it finds its routines again as well.
    /// </summary>
    public SceneObject? Whole { get; set; }

    internal bool IsWholeHidden => Whole is { IsSelfActive: false, IsDestroyed: false };

    public bool IsClosed { get; private set; }

    /// <summary>Everything in it is going.</summary>
    internal bool IsClosing => isClosing;

    internal RoutineList Routines { get; }
    internal DelayedCallList DelayedCalls { get; }

    /// <summary>An object was put on another layer.</summary>
    public event Action<SceneObject>? LayerChanged;

    /// <summary>Makes this the current world until the result is disposed.</summary>
    public Scope Use() => new(this);

    public readonly ref struct Scope
    {
        private readonly World? before;
        private readonly World world;

        internal Scope(World world)
        {
            this.world = world;
            world.Enter();
            before = current;
            current = world;
        }

        public void Dispose()
        {
            current = before;
            world.scopes--;
        }
    }

    /// <summary>Two threads in one world would ruin it without a word.</summary>
    private void Enter()
    {
        var thread = Environment.CurrentManagedThreadId;
        if (scopes > 0 && user != thread)
            throw new InvalidOperationException("Another thread is at work in this world. World.Post brings work to its own one.");
        user = thread;
        scopes++;
    }

    /// <summary>The one system of this kind, made when first asked for.</summary>
    public T System<T>() where T : WorldSystem, new()
    {
        foreach (var system in systems)
            if (system is T found) return found;
        var made = new T();
        made.Join(this);
        // A new array: someone may be walking the old one.
        systems = [.. systems.Append(made).OrderBy(system => system.Order)];
        return made;
    }

    /// <summary>A new living object with these components.</summary>
    public SceneObject Create(string name, Transform? parent = null, params ReadOnlySpan<Type> components)
    {
        var made = new SceneObject(name, components);
        Place(made, parent);
        return made;
    }

    public T Create<T>(string name, Transform? parent = null) where T : Component => Create(name, parent).Add<T>();

    /// <summary>An object that belongs to this world and has no place in it: nobody meets it, and nothing of its life begins.</summary>
    [NotForScripts]
    public SceneObject CreateApart(string name) => new(name) { World = this };

    /// <summary>
    /// Brings a copy of a template or a living object to life. Given a component, copies its object and returns the twin.
    /// </summary>
    /// <param name="parent">Without one the copy stands where the source stands, with one it keeps the values relative to its
    /// parent.</param>
    public T Instantiate<T>(T source, Transform? parent = null) where T : EngineObject
    {
        var (copy, root) = Copy(source);
        if (root is null) return copy;
        if (parent is null && root.Transform is { } transform && Origin(source).Transform is { Parent: not null } origin)
            transform.SetLocalPose(origin.Position, origin.Rotation, origin.WorldScale);
        Place(root, parent);
        return copy;
    }

    /// <summary>The same at a pose in the world.</summary>
    public T Instantiate<T>(T source, Vector3 position, Quaternion? rotation = null, Transform? parent = null) where T : EngineObject
    {
        var (copy, root) = Copy(source);
        if (root is null) return copy;
        var turn = rotation ?? Origin(source).Transform.Rotation;
        root.Transform.SetLocalPose(
            parent is null ? position : parent.ToLocal(position),
            parent is null ? turn : Quaternion.Inverse(parent.Rotation) * turn,
            root.Transform.LocalScale);
        if (parent is not null) root.Transform.KeepPositionBelow(parent);
        Place(root, parent);
        return copy;
    }

    /// <summary>Ends the world: everything in it is destroyed.</summary>
    public void Close()
    {
        if (IsClosed || isClosing) return;
        isClosing = true;
        using var _ = Use();
        // One that is just going down has asked for this: it takes itself off when its callbacks are over.
        // And some make another one of themselves whenever they go, which would never end.
        for (var left = Roots.Count + MostLate; left > 0 && Roots.FindLast(static root => !root.IsCleaning) is var last && last != null; left--)
            last.DestroyNow();
        for (var i = systems.Length - 1; i >= 0; i--) systems[i].Leave();
        // Whoever has asked for this may be in the middle of a frame.
        systems = [];
        IsClosed = true;
    }

    internal void RaiseLayerChanged(SceneObject place) => LayerChanged?.Invoke(place);

    internal int NextNumber() => ++created;

    internal List<Component> BorrowList() => lists.TryPop(out var list) ? list : [];

    internal void ReturnList(List<Component> list)
    {
        list.Clear();
        lists.Push(list);
    }

    internal void AddRoot(SceneObject root)
    {
        root.rootScene ??= Scenes.Current;
        Roots.Add(root);
    }

    internal void RemoveRoot(SceneObject root)
    {
        // Most often the first or the last one goes.
        if (Roots.Count > 0 && ReferenceEquals(Roots[^1], root)) Roots.RemoveAt(Roots.Count - 1);
        else Roots.Remove(root);
    }

    internal void MoveRoot(SceneObject root, int index)
    {
        Roots.Remove(root);
        Roots.Insert(Math.Clamp(index, 0, Roots.Count), root);
    }

    private static SceneObject Origin(EngineObject source) => source as SceneObject ?? ((Component)source).Object;

    private static (T Copy, SceneObject? Root) Copy<T>(T source) where T : EngineObject
    {
        if (source is null || source.IsDestroyed) throw new ArgumentException("Nothing there to copy.", nameof(source));
        if (source is Asset asset) return ((T)(EngineObject)asset.Copy(), null);
        var copy = Cloner.Copy(Origin(source), source);
        return ((T)copy, Origin(copy));
    }

    private void Place(SceneObject made, Transform? parent)
    {
        if (IsClosed) throw new InvalidOperationException("This world is closed.");
        if (parent is not null && !parent.IsDestroyed)
        {
            made.Transform.SetParent(parent, keepPose: false);
            return;
        }

        AddRoot(made);
        Lifecycle.Enter(this, made);
    }
}
