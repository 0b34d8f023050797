namespace LimbFight;

/// <summary>What the root of the fight needs of its game.</summary>
public interface IGameEnter
{
    void Load(string path, Action<EngineObject?>? callback);

    void OnFailed();

    void OnCompleted();

    void BackToMainMenu();
}

/// <summary>A fight from a film that stands nearly still until one of the hero's limbs is drawn to where it hurts.</summary>
public sealed class LimbFightEnter : GameEntry<LimbFightEnter>, IGameEnter
{
    private const string rootPath = "divivezeri/limbfight/prefab/limbfightroot.prefab";

    /// <summary>What came with the opening. Only a level that is begun anew loads again.</summary>
    private readonly Dictionary<string, EngineObject> ready = [];

    /// <summary>What the game teaches, for levels that show it; the host may set it in its own language before it opens the game.</summary>
    public string lang_3087 = "";

    public static string lang_tut { get; private set; } = "";

    public LimbFightRoot? root { get; private set; }

    public override void Open(int levelId, GameLoader loader, GameMessager messager)
    {
        lang_tut = lang_3087;
        root = null;
        base.Open(levelId, loader, messager);
    }

    public void Load(string path, Action<EngineObject?>? callback)
    {
        if (callback is null) Log.Error("callback is null.");
        else if (ready.Remove(path, out var asset)) callback(asset);
        else Session.Load(path, callback);
    }

    public void OnFailed() => Fail();

    public void OnCompleted() => Success();

    public void BackToMainMenu() => Success();

    public override void Close()
    {
        root = null;
        ready.Clear();
        base.Close();
    }

    protected override bool HidesWhenSuspended => true;

    protected override string[] AssetsOf(int level) => [rootPath, LimbFightRoot.LevelTable];

    protected override string[]? AssetsAfter(EngineObject[] first) => LimbFightRoot.FindLevel(first[1], levelId) is { } row ? [row[2]] : null;

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var made = base.Begin(world, assets);
        ready.Clear();
        ready[LimbFightRoot.LevelTable] = assets[1];
        ready[LimbFightRoot.FindLevel(assets[1], levelId)![2]] = assets[2];
        root = made.Get<LimbFightRoot>()!;
        root.gameEnter = this;
        root.LoadLevel(levelId);
        return made;
    }

    protected override void OnEnd(bool won)
    {
        if (!won && root != null) root.Pause();
    }
}
