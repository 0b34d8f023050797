using Engine;
using Kesh;
using Kit;

namespace ZozovevaReved;

/// <summary>What one draws becomes all four wheels of a soapbox, and each ground wants another shape.</summary>
public sealed class ZozovevaRevedEnter : Singleton<ZozovevaRevedEnter>, IFTinyNet
{
    private const string Folder = "divivezeri/zozovevareved/prefab/levelcomponents/";

    /// <summary>Wheels pass through each other.</summary>
    public const int WheelLayer = 15;

    protected override string[] AssetsOf(int level)
    {
        var row = LevelData.Of(level);
        return [.. new[] { "game", $"scene{row.cjxuhao + 1}", "end", "player", $"player{row.aixuhao + 1}", $"newlevel{level}" }.Select(static name =>
            $"{Folder}{name}.prefab")];
    }

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        world.Layers.SetTouch(WheelLayer, WheelLayer, false);
        MyGameManager.Getinstance.leveNum = levelId;
        var game = base.Begin(world, assets);
        var scene = game.Get<CJManager>()!;
        Make(assets[1]);
        (scene.endmode, scene.playmode, scene.aimode) = (Make(assets[2]), Make(assets[3]), Make(assets[4]));
        Make(assets[5]);
        MyGameManager.Getinstance.LodeOver();
        game.Get<ZozovevaRevedLevelEnter>()!.Init(levelId, new(LevelActions()) { ["Finish"] = Success });
        return game;

        SceneObject Make(EngineObject asset) => world.Instantiate((SceneObject)asset, game.Transform);
    }
}

public abstract class Singleton<T> : GameEntry<T> where T : Singleton<T>, new();

/// <summary>Tells the host how it ended.</summary>
public sealed class ZozovevaRevedLevelEnter : Component
{
    private static readonly string[] names =
    [
        "Vurezu", "Miller", "Knight", "Nico", "Shawn", "Carroll", "Kurt", "Powell", "Eric", "Murray", "Ian", "Moore", "Rafael",
        "William", "Jackson", "Ana", "Roman", "Alberto", "Manuel", "Allen", "Henry", "Evan", "Elijah", "Duke", "Dean",
    ];

    private Dictionary<string, Action> btnNames = [];

    public void Init(int levelId, Dictionary<string, Action> btnNames)
    {
        this.btnNames = btnNames;
        Log.Info($"Drawn wheels, level {levelId}");
    }

    public void GameSuccess() => btnNames["Finish"]();

    public void GameFail() => btnNames["Fail"]();

    /// <summary>Of the rival: whoever tries a level again meets the same one.</summary>
    public static string Getname() => names[MyGameManager.Getinstance.leveNum * 7 % names.Length];
}

/// <param name="AIkNum">Not 0 where the rival knows what is fast in water, on ice and on walls.</param>
/// <param name="cjxuhao">Which of the three places.</param>
/// <param name="aixuhao">Who is the rival.</param>
public sealed record Levels(int levelID, int AIkNum, int cjxuhao, int aixuhao);

public static class LevelData
{
    /// <summary>Place and rival, level by level.</summary>
    private const string Rows =
        "10 10 10 12 10 00 00 01 02 03 24 24 24 24 24 12 11 13 12 11 02 02 04 01 04 14 03 24 23 14 21 10 14 02 02 12 02 03 23 23 13 03 24 24 24 24 24 22";

    public static readonly Levels[] dataList =
        [.. Rows.Split(' ').Select(static (row, i) => new Levels(i + 1, i == 0 ? 0 : 1, row[0] - '0', row[1] - '0'))];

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
    public CJManager cjkongzhiqi = null!;
    public TireCreate changjcaozuo = null!;

    /// <summary>The rival.</summary>
    public AILogic aicaozuo = null!;

    public EffControl effkongzhi = null!;
    public ReachEnd EndKongzhi = null!;
    public ChanEnd endscr = null!;
    public UIDistance uidis = null!;
    public UIPlayerInfo plinfo = null!;

    /// <summary>The race is on.</summary>
    public bool isgame;

    public Transform wanjia => cjkongzhiqi.playmode.Transform;

    public Transform ai => cjkongzhiqi.aimode.Transform;

    /// <summary>The rival has stopped behind the end.</summary>
    public bool aiover => aicaozuo.lun1.ttype == WheelMode.Stopped;

    /// <summary>All parts of a level are there.</summary>
    public void LodeOver() => endscr.Onset();

    public void StarGame()
    {
        if (isgame) return;
        isgame = true;
        changjcaozuo.Staryouxi();
        aicaozuo.Staryouxi();
        cjkongzhiqi.Star();
        plinfo.Onset();
    }
}

public abstract class RacePart : Component
{
    protected static MyGameManager Race => MyGameManager.Getinstance;
}

/// <summary>Three seconds from the first stroke on.</summary>
public sealed class CountDown : RacePart
{
    public Text textTimer = null!;

    private float left = 3;

    /// <summary>The first wheels were drawn.</summary>
    public bool canCount { get; private set; }

    public bool CountOver => left <= 0;

    public void Begin()
    {
        if (canCount) return;
        canCount = true;
        Show();
    }

    protected override void OnCreate() => textTimer.Object.SetActive(false);

    protected override void OnUpdate()
    {
        if (!canCount || left <= 0) return;
        var before = MathF.Ceiling(left);
        left -= Clock.Delta;
        if (MathF.Ceiling(left) != before) Show();
    }

    private void Show()
    {
        var isGo = CountOver;
        textTimer.Object.SetActive(true);
        textTimer.Content = isGo ? "Go!" : $"{MathF.Ceiling(left)}";
        textTimer.Transform.LocalScale = new(1.6f);
        textTimer.Transform.ScaleTo(1, 0.3f).Ease(Ease.BackOut);
        World.Sounds.Play(isGo ? "countdown go" : "countdown");
        if (!isGo) return;
        Race.StarGame();
        CallLater(() => textTimer.Object.SetActive(false), 0.7f);
    }
}
