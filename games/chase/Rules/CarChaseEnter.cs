namespace CarChase;

/// <summary>Swerve so that the police cars behind you crash into each other, and not into you.</summary>
public sealed class CarChaseEnter : GameEntry<CarChaseEnter>, IFTinyNet
{
    private const string Folder = "divivezeri/carchase/prefab/levelcomponents/";

    /// <summary>The host may set the loudness, and the texts to those of its language.</summary>
    public static float bgmVolume = 1;

    public static float soundVolume = 1;

    public static string leftT = GamePanel.TurnLeft;
    public static string rightT = GamePanel.TurnRight;
    public static string duobiT = GamePanel.Dodge;
    public static string tankT = "坦克会自动攻击敌人";
    public static string healthT = "生命";
    public static string startT = "点击屏幕开始游戏";

    protected override string[] AssetsOf(int level) => [Folder + "levelbase.prefab", Folder + "cartypelist.prefab"];

    protected override string[]? AssetsAfter(EngineObject[] first) => [((SceneObject)first[0]).GetBelow<GameManager>(true)!.QuarterOf(levelId)];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var level = base.Begin(world, assets);
        GameManager.Instance!.carTypeList = world.Instantiate((SceneObject)assets[1], level.Transform).Get<CarList>()!;
        GameManager.Instance.GetBelow<MapMoveManager>()!.loaded = (SceneObject)assets[2];
        level.Get<LevelEnter>()!.Init(levelId, new(LevelActions()) { ["Success"] = Success });
        return level;
    }

    protected override void OnEnd(bool won)
    {
        if (GameManager.Instance is not { IsDestroyed: false } level) return;
        level.gameIsFinish = true;
        level.StopGame(won);
        if (!won) level.PlayerDie();
        level.StartGame(false);
    }
}

/// <summary>On the root of a level.</summary>
public sealed class LevelEnter : Component
{
    public void Init(int levelId, Dictionary<string, Action> _btnNames) => GameManager.Instance!.Init(levelId, _btnNames);
}

/// <summary>What can be driven, by the player and by the police.</summary>
public sealed class CarList : Component
{
    public List<SceneObject> carList = [];
}
