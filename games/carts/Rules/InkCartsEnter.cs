namespace InkCarts;

/// <summary>Draw a chariot out of beads of ink, then drive it into another one.</summary>
public sealed class InkCartsEnter : GameEntry<InkCartsEnter>, IFTinyNet
{
    private const string EndWheel = "EndWheel";

    /// <summary>How loud the game plays its sounds.</summary>
    public static float bgmVolume = 1;

    /// <summary>All templates that came with this opening, by their names.</summary>
    public Dictionary<string, SceneObject> loadDict { get; } = [];

    /// <summary>Runs once when a fight is decided, begun anew or left.</summary>
    public Action? EndGameAction;

    private string Wanted => $"level{levelId}";

    public void Win() => Success();

    public override void Reset()
    {
        EndFight();
        base.Reset();
    }

    public override void Close()
    {
        EndFight();
        loadDict.Clear();
        base.Close();
    }

    protected override string[] AssetsOf(int level) =>
        [.. Enumerable.Range(1, 6).Select(static number => $"divivezeri/inkcarts/prefab/scene/loadcollection{number}.prefab")];

    protected override string[]? AssetsAfter(EngineObject[] first)
    {
        loadDict.Clear();
        foreach (var collection in first)
            foreach (var (name, template) in ((SceneObject)collection).Get<LoadBehaviour>()!.dic)
                if (!loadDict.TryAdd(name, template)) Log.Error($"Two templates are named {name}.");
        if (loadDict.ContainsKey(Wanted) && loadDict.ContainsKey(EndWheel)) return [];
        Log.Error($"There is no {Wanted}, or no {EndWheel}.");
        return null;
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        EndGameAction = null;
        var game = world.Instantiate(loadDict[Wanted]);
        game.Get<LevelEnter>()!.Init(levelId, LevelActions(), loadDict[EndWheel]);
        return game;
    }

    protected override void OnEnd(bool won) => EndFight();

    private void EndFight()
    {
        if (World is not { IsClosed: false } world) return;
        using (world.Use())
        {
            EndGameAction.Tell();
            if (GameManager._gameManager is var fight && fight != null) fight.StopOver();
        }

        EndGameAction = null;
    }
}

/// <summary>On the root of each collection that a game loads.</summary>
public sealed class LoadBehaviour : Component
{
    public List<SceneObject> loadList = [];

    private Dictionary<string, SceneObject>? byName;

    /// <summary>Of two with one name the later one.</summary>
    public Dictionary<string, SceneObject> dic
    {
        get
        {
            if (byName is not null) return byName;
            byName = [];
            foreach (var template in loadList) byName[template.Name] = template;
            return byName;
        }
    }
}

public sealed class GameDataInkCarts
{
    public long gold, score;
}
