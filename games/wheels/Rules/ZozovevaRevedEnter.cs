namespace ZozovevaReved;

/// <summary>What one draws becomes all four wheels of a soapbox, and each ground wants another shape.</summary>
public sealed class ZozovevaRevedEnter : Singleton<ZozovevaRevedEnter>, IFTinyNet
{
    private const string Folder = "divivezeri/zozovevareved/prefab/levelcomponents/";

    /// <summary>Wheels pass through each other.</summary>
    public const int WheelLayer = 15;

    public void Finish() => End(true);

    protected override bool LeavingWins => true;

    protected override string[] AssetsOf(int level)
    {
        var row = LevelData.Of(level);
        return [.. new[] { "game", $"scene{row.cjxuhao + 1}", "end", $"player{row.playxuhao + 1}", $"ai{row.aixuhao + 1}", $"newlevel{level}" }
            .Select(static name => $"{Folder}{name}.prefab")];
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        world.Layers.SetTouch(WheelLayer, WheelLayer, false);
        MyGameManager.Getinstance.leveNum = levelId;
        Log.Info($"当前进入得场景：{levelId}");
        var game = base.Begin(world, assets);
        var scene = game.Get<CJManager>()!;
        Make(assets[1]);
        scene.endmode = Make(assets[2]);
        scene.playmode = Make(assets[3]);
        scene.aimode = Make(assets[4]);
        game.Get<ZozovevaRevedLevelEnter>()!.Init(levelId, new(LevelActions()) { ["Finish"] = Finish }, (SceneObject)assets[5]);
        MyGameManager.Getinstance.LodeOver();
        return game;

        SceneObject Make(EngineObject asset) => world.Instantiate((SceneObject)asset, game.Transform);
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>Holds the level, and tells the host how it ended.</summary>
public sealed class ZozovevaRevedLevelEnter : ComponentSingleton<ZozovevaRevedLevelEnter>
{
    /// <summary>For rivals.</summary>
    public static readonly string[] names =
    [
        "Vurezu", "Miller", "Knight", "Nico", "Shawn", "Carroll", "Kurt", "Powell", "Eric", "Murray", "Ian", "Moore", "Rafael",
        "William", "Jackson", "Ana", "Roman", "Alberto", "Manuel", "Allen", "Henry", "Evan", "Elijah", "Duke", "Dean",
    ];

    /// <summary>What the guide says in the first level, and in the second; a client with a table of texts has them in its language.</summary>
    public static string guideHint_1 = "勾画车轮通关", guideHint_2 = "勾画车轮使车适应不同地形";

    /// <summary>Of the level.</summary>
    public SceneObject parentObj = null!;

    private Dictionary<string, Action> btnNames = [];
    private bool gameFlag = true;

    public static ZozovevaRevedLevelEnter Ins => Instance!;

    public int levelId { get; private set; }

    public void Init(int levelId, Dictionary<string, Action> btnNames, SceneObject _levelPrefab)
    {
        this.levelId = levelId;
        this.btnNames = btnNames;
        Log.Info($"{levelId}NM");
        LoadLevel(_levelPrefab);
    }

    public void LoadLevel(SceneObject levelPrefab)
    {
        var level = World.Instantiate(levelPrefab, parentObj.Transform).Transform;
        level.LocalScale = Vector3.One;
        level.LocalPosition = Vector3.Zero;
        Log.Info("加载关卡完成：");
    }

    public void GameSuccess() => Tell("Finish");

    public void GameFail()
    {
        if (Tell("Fail")) Log.Info("游戏失败***");
    }

    /// <summary>For a rival.</summary>
    public static string Getname() => Ins.World.Dice.Pick(names);

    /// <summary>A race ends once.</summary>
    private bool Tell(string result)
    {
        if (!gameFlag) return false;
        gameFlag = false;
        btnNames[result]();
        return true;
    }
}

/// <param name="AIkNum">Not 0 where the rival knows what is fast in water, on ice and on walls.</param>
/// <param name="cjxuhao">Which of the three places.</param>
/// <param name="aixuhao">Who is the rival.</param>
/// <param name="playxuhao">Which car the player has.</param>
public sealed record Levels(int levelID, int AIkNum, int cjxuhao, int aixuhao, int playxuhao);

public static class LevelData
{
    /// <summary>Place, rival and car, level by level.</summary>
    private const string Rows =
        "102 101 103 124 101 002 003 010 020 030 240 242 243 241 242 123 110 130 123 114 024 023 042 013 "
        + "043 141 032 240 232 141 213 104 142 020 023 124 021 031 232 234 130 032 241 242 243 242 241 223";

    public static readonly Levels[] dataList =
        [.. Rows.Split(' ').Select(static (row, i) => new Levels(i + 1, i == 0 ? 0 : 1, row[0] - '0', row[1] - '0', row[2] - '0'))];

    /// <summary>After the last one they begin again.</summary>
    public static Levels Of(int level) => dataList[(int)((uint)(level - 1) % dataList.Length)];

    public static Levels Getdata() => Of(MyGameManager.Getinstance.leveNum);
}

/// <summary>Through it the parts of a race find each other. Each enters itself when it is created.</summary>
public sealed class MyGameManager
{
    private static readonly PerGame<MyGameManager> One = new(static () => new());

    public static MyGameManager Getinstance => One.Value;

    public int leveNum = 1;
    public UIController uiController = null!;
    public UIDistance uidis = null!;
    public UIPlayerInfo plinfo = null!;
    public CJManager cjkongzhiqi = null!;

    /// <summary>The player's car, and where all that belongs to it hangs.</summary>
    public TireCreate changjcaozuo = null!;
    public Transform wanjia = null!;

    /// <summary>The same of the rival. Some races have none.</summary>
    public AILogic? aicaozuo;
    public Transform ai = null!;

    public EffControl effkongzhi = null!;
    public ReachEnd EndKongzhi = null!;
    public ChanEnd endscr = null!;

    /// <summary>The race is on.</summary>
    public bool isgame;

    /// <summary>The rival has stopped behind the end.</summary>
    public bool aiover;

    /// <summary>Null for what belongs to neither.</summary>
    public Rider? RiderOf(Component part) => part.Transform.IsBelow(wanjia) ? changjcaozuo : part.Transform.IsBelow(ai) ? aicaozuo : null;

    /// <summary>All parts of a level are there.</summary>
    public void LodeOver() => endscr.Onset();

    public void StarGame()
    {
        if (isgame) return;
        isgame = true;
        changjcaozuo.Staryouxi();
        cjkongzhiqi.Star();
        if (aicaozuo != null) aicaozuo.Staryouxi();
    }
}

public abstract class RacePart : Component
{
    protected static MyGameManager Race => MyGameManager.Getinstance;
}

/// <summary>Three seconds from the first stroke on.</summary>
public sealed class CountDown : RacePart
{
    private const float GoSeconds = 0.7f;

    public Text textTimer = null!;

    private float left = 3;
    private bool isAllowed, hasBegun, isOver;

    /// <summary>Seconds until the start.</summary>
    public static float fSecond => Own.left;

    /// <summary>The first wheels were drawn.</summary>
    public static bool canCount
    {
        get => Own.isAllowed;
        set => Own.isAllowed = value;
    }

    /// <summary>It has not begun yet.</summary>
    public static bool firstdraw => !Own.hasBegun;

    public static bool CountOver => Own.isOver;

    /// <summary>There is a number, or "Go!".</summary>
    public static bool IsShown => Own.textTimer.Object.IsActive;

    private static CountDown Own => Only<CountDown>.Instance!;

    public void Timer()
    {
        left--;
        if (left > 0)
        {
            Show($"{left % 60:0}", SoundType.Count);
            return;
        }

        CancelCalls();
        isOver = true;
        Show("Go!", SoundType.CountOver);
        CallLater(() => textTimer.Object.SetActive(false), GoSeconds);
        if (Race.isgame) return;
        Race.StarGame();
        Race.plinfo.Onset();
    }

    protected override void OnCreate()
    {
        Only<CountDown>.Instance = this;
        textTimer.Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!isAllowed || hasBegun) return;
        hasBegun = true;
        CallLater(Timer, 1, 1);
        Show($"{left % 60:0}", SoundType.Count);
        Race.changjcaozuo.FaDong();
    }

    private void Show(string text, SoundType sound)
    {
        textTimer.Object.SetActive(true);
        textTimer.Content = text;
        textTimer.Transform.LocalScale = new(1.6f);
        textTimer.Transform.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
        SoundManager.Ins.PlaySoundByType(sound, false, Transform);
    }
}
