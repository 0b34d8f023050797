namespace CardRun;

/// <summary>Magicians on their way to the stage: their cards cut ropes, and whoever is tied comes along.</summary>
public sealed class CardRunEnter : GameEntry<CardRunEnter>
{
    /// <summary>Levels of one template.</summary>
    private const int Group = 6;

    /// <summary>What the game says; a client may write it in its own language.</summary>
    public static string TapToStartStr = "开始游戏", RangeStr = "射程", DualShotStr = "双发", ThrowRateStr = "速度", HelpStr = "救命!", JumpStr = "起跳";

    /// <summary>They have reached the stage: nothing can go wrong any more.</summary>
    public bool isFinish { get; set; }

    public static string PathOf(int level)
    {
        var first = (level - 1) / Group * Group + 1;
        return $"divivezeri/cardrun/prefab/levelcomponents/level{first}_{first + Group - 1}a.prefab";
    }

    public override void Reset()
    {
        if (!isFinish || isEnd) base.Reset();
    }

    /// <summary>Nobody runs on when the host gives up.</summary>
    protected override void OnEnd(bool won)
    {
        if (!isFinish && World!.Find<SlideController>() is { } course) course.Halt();
    }

    protected override string[] AssetsOf(int level) => [PathOf(level)];

    /// <summary>Its first child is the relay, the others are the levels.</summary>
    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        isFinish = false;
        var root = base.Begin(world, assets);
        var relay = root.Transform[0];
        var level = root.Transform[(levelId - 1) % Group + 1];
        relay.Object.Get<CardRunLevelEnter>()!.Init(levelId, new(LevelActions()) { ["Success"] = Success });
        level.SetParent(relay);
        level.Object.SetActive(true);
        return root;
    }
}

/// <summary>Between a level and its game.</summary>
public sealed class CardRunLevelEnter : Component
{
    private Dictionary<string, Action>? events;

    public int levelId { get; private set; }

    public void Init(int levelId, Dictionary<string, Action> btnNames) => (this.levelId, events) = (levelId, btnNames);

    public void OnWin() => Run("Success");

    public void OnFail() => Run("Fail");

    public void OnReset() => Run("Reset");

    /// <summary>The same for a button.</summary>
    public void OnClickRestBtn() => OnReset();

    public void OnClose() => Run("Close");

    private void Run(string name) => events?[name]();
}
