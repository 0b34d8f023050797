namespace ShapeRun;

/// <summary>A rubber boy runs along a table. What he eats and the doors he takes change his shape, and each obstacle wants another one.</summary>
public sealed class ShapeRunEnter : Singleton<ShapeRunEnter>, IFTinyNet
{
    /// <summary>The loudness of music and sounds; the host may set it.</summary>
    public static float bgmVolume = 1;

    public string[] loadABPAth { get; } = [.. Enumerable.Range(1, 5).Select(number => $"divivezeri/shaperun/prefab/scene/loadcollection{number}.prefab")];

    /// <summary>All that the collections bring, by name.</summary>
    public Dictionary<string, SceneObject> loadDict { get; } = [];

    /// <summary>Hear that the run is stopped from outside.</summary>
    public Action? action { get; set; }

    protected override string[] AssetsOf(int level) => loadABPAth;

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        action = null;
        loadDict.Clear();
        foreach (var collection in assets)
            foreach (var (name, template) in ((SceneObject)collection).Get<LoadBehaviour>()!.dic) loadDict.Add(name, template);
        var level = world.Instantiate(loadDict[$"Level{levelId}"]);
        level.Get<LevelEnter>()!.Init(levelId, LevelActions(), loadDict["LevelBase"], loadDict["FinishScene"]);
        return level;
    }

    public override void Reset()
    {
        action.Tell();
        base.Reset();
    }

    public override void Fail()
    {
        action.Tell();
        base.Fail();
    }

    public void Win() => Success();
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>Nothing is remembered of a player yet.</summary>
public sealed class GameDataShapeRun
{
    public long gold;
    public long score;
}
