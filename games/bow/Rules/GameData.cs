namespace RurireziVodevezod;

/// <summary>How a duel stands.</summary>
public enum STATE
{
    NONE,

    /// <summary>A shot flies.</summary>
    WEAPON,
    PLAYER,
    ENEMY,
    EFFECT,
}

public enum WeaponType
{
    Javelin,

    /// <summary>Three arrows at once.</summary>
    Bow,
    Bomb,
}

public enum RoleType
{
    Player,
    Enemy,
}

/// <summary>Whose a part is that can be hit, and whose a shot.</summary>
public enum TriggerType
{
    None,
    Ground,
    Player,
    Enemy,
}

/// <summary>The hour of a level.</summary>
public enum RoadType
{
    Orange,
    Cyan,
    Purple,
}

/// <summary>What a sign of the game says.</summary>
public enum TipType
{
    LevelTitle,
    HeadTip,
    RoleTip,
    MeterTip,
    LastTip,
    OkTip,
    BattleTip,
    ForceTip,
    AngleTip,
}

/// <summary>What the parts of a duel tell each other. The names of these are the names of the events.</summary>
public enum EventEnum
{
    None = 0,
    ColliderEnemy = 2,
    ColliderPlayer = 3,
    Init = 4,
    Blood = 5,
    InitRole = 6,
}

public enum SoundType
{
    Body,
    Bomb,
    BombLaunch,
    BowGround,
    BowLaunch,
    BowRole,
    Btn,
    FinishHim,
    HeadShoot,
    JavelinGound,
    JavelinLaunch,
    JavelinRole,
    Win,
    YouLose,
}

/// <summary>What one can hit, by the tag of its collider.</summary>
public static class Part
{
    public const string Head = "tag23", Body = "tag24", Legs = "tag25", Ground = "tag26";
}

public sealed class EventMgr : AnsweredEvents<EventMgr>, IAnsweredEvents;

public sealed class SoundManager : NumberedSounds<SoundManager, SoundType>;

/// <param name="exactPro">In how many of a hundred shots the rival aims well.</param>
public sealed record Level(int levelId, float playerHp, float playerAtk, float enemyHp, float enemyAtk, int exactPro);

/// <summary>Which moves of a figure show what; of several it is any.</summary>
public sealed class AnimationType
{
    public string[] Idle { get; } = ["wanjia_00", "wanjia_01", "wanjia_02", "wanjia_03"];

    public string BowPrepare { get; } = "wanjia_09";

    /// <summary>Also with a javelin, as all that bears the name of a bomb.</summary>
    public string BombPrepare { get; } = "wanjia_06";

    /// <summary>The last two for a victory.</summary>
    public string[] Laugh { get; } = ["wanjia_11", "wanjia_12", "wanjia_13", "wanjia_14"];

    public string ArrowAim { get; } = "wanjia_08";

    public string BombAim { get; } = "wanjia_07";

    public string ArrowAttack { get; } = "wanjia_16";

    public string BombAttack { get; } = "wanjia_15";

    public string FallHead { get; } = "wanjia_17";

    public string[] FallBody { get; } = ["wanjia_30", "wanjia_18"];

    /// <summary>Somebody has had enough.</summary>
    public string Rage { get; } = "wanjia_10";

    /// <summary>Up again.</summary>
    public string Bounce { get; } = "wanjia_19";

    public string[] Miss { get; } = ["wanjia_20", "wanjia_21"];

    /// <summary>He sees stars, and waits for the last strike.</summary>
    public string LastAttack { get; } = "wanjia_22";

    public string[] FallLeg { get; } = ["wanjia_23", "wanjia_28", "wanjia_29"];

    public string FallLegBomb { get; } = "wanjia_25";

    public string FailCry { get; } = "wanjia_27";
}

/// <summary>The numbers of all duels.</summary>
public static class GameData
{
    public const float headMul = 1.5f, otherMul = 1, javelinMul = 1, bowMul = 0.75f, bombMul = 1.25f;

    /// <summary>Health and attack of both, and the rival's eye, level by level.</summary>
    public static readonly Level[] levelData =
    [
        new(1, 30, 30, 30, 6, 30), new(2, 30, 30, 30, 6, 40), new(3, 30, 30, 30, 6, 30), new(4, 40, 40, 40, 10, 40),
        new(5, 40, 40, 40, 10, 50), new(6, 50, 50, 50, 12, 30), new(7, 50, 50, 50, 12, 10), new(8, 50, 50, 50, 12, 40),
        new(9, 50, 40, 50, 15, 60), new(10, 60, 45, 60, 15, 30), new(11, 60, 45, 60, 15, 30), new(12, 60, 45, 60, 15, 50),
        new(13, 60, 40, 60, 15, 20), new(14, 70, 40, 70, 20, 50), new(15, 70, 40, 70, 20, 50), new(16, 70, 40, 70, 20, 70),
        new(17, 70, 35, 70, 30, 20), new(18, 80, 40, 80, 23, 90), new(19, 80, 35, 80, 23, 45), new(20, 80, 35, 80, 23, 50),
        new(21, 80, 35, 80, 23, 50), new(22, 80, 35, 80, 23, 60), new(23, 90, 30, 90, 25, 30), new(24, 90, 30, 90, 25, 50),
        new(25, 90, 30, 90, 25, 50), new(26, 90, 30, 90, 25, 50), new(27, 90, 30, 90, 25, 70), new(28, 100, 30, 100, 27, 40),
        new(29, 100, 30, 100, 27, 30), new(30, 100, 30, 100, 27, 50), new(31, 100, 30, 100, 27, 40), new(32, 100, 30, 100, 27, 80),
        new(33, 110, 35, 110, 30, 90), new(34, 110, 35, 110, 30, 40), new(35, 110, 35, 110, 30, 50), new(36, 110, 35, 110, 30, 35),
        new(37, 110, 35, 110, 30, 50), new(38, 120, 35, 120, 32, 50), new(39, 120, 35, 120, 32, 50), new(40, 120, 37, 120, 37, 50),
        new(41, 120, 37, 120, 37, 50), new(42, 120, 37, 120, 37, 50), new(43, 130, 40, 130, 40, 50), new(44, 130, 40, 130, 40, 50),
        new(45, 140, 40, 140, 40, 50), new(46, 140, 40, 140, 40, 50), new(47, 150, 45, 150, 45, 30), new(48, 150, 45, 150, 45, 70),
    ];

    public static readonly AnimationType animtionType = new();

    /// <summary>Levels beyond the table begin anew.</summary>
    public static Level Of(int level) => levelData[((level - 1) % levelData.Length + levelData.Length) % levelData.Length];

    /// <param name="attack">Of the other side, whoever has thrown.</param>
    /// <param name="isBombArea">It came down beside him.</param>
    public static float Damage(string tag, float attack, WeaponType weapon, bool isBombArea) =>
        (tag == Part.Head && !isBombArea ? headMul : otherMul) * attack
            * weapon switch { WeaponType.Bow => bowMul, WeaponType.Bomb => bombMul, _ => javelinMul };
}
