/*
 * Holds the vocabulary that the rules share: the phases of a round, the kinds of collider, the
 * keys by which tables, templates and effects are loaded, and the tasks as text. The only code
 * that runs is the static set-up, which flattens the grouped tips into a dictionary by level.
 */
namespace RescueLine;

/// <summary>
/// WorldManager passes through Ready into Battle in one call. A reset goes from Battle or Over
/// through Reset back to Battle, and is ignored in Ready and Reset.
/// </summary>
public enum EGameState
{
    Ready,
    Battle,
    Over,
    Reset,
}

public enum EResultType
{
    Win,
    Fail,
}

/// <summary>What a collider belongs to; a sensor can wait for several kinds.</summary>
[Flags]
public enum EColliderType
{
    Player = 1,
    Fire = 2,
    GearWheel = 4,
    Zone = 8,
    Line = 16,
    Mountain = 32,
    Cannon = 64,
    Enemy = 128,
    Bullet = 256,
    Weapon = 512,
}

public enum EColliderState
{
    Enter,
    Stay,
    Exit,
}

public enum EModelState
{
    Idle,
    Victory,
    Dead,
}

public static class GameDefine
{
    public const string DATA_LEVEL = "divivezeri/rescueline/data/static/level.csv";
    public const string PREFAB_GAME = "divivezeri/rescueline/prefab/game.prefab";
    /// <summary>
    /// The gap takes LevelName from the level's row in the table, not its number.
    /// </summary>
    public const string PREFAB_LEVEL_FORMAT = "divivezeri/rescueline/prefab/level/{0}.prefab";
    public const string PREFAB_KEY_LINE = "divivezeri/rescueline/art/prefab/line.prefab";
    public const string FX_KEY_BOOM = "divivezeri/rescueline/art/prefab/fxboom.prefab";
    public const string FX_KEY_HIT = "divivezeri/rescueline/art/prefab/fxhit.prefab";

    /// <summary>"L12", where no line can be drawn.</summary>
    public const int LAYER_DISABLEDRAW = 12;

    public const int MASK_DISABLEDRAW = 1 << LAYER_DISABLEDRAW;

    /// <summary>
    /// This must stand above the dictionary, since static fields are set in the order of the text.
    /// A number may occur only once, or ToDictionary throws. Levels 5, 6 and 7 share one text.
    /// </summary>
    private static readonly (string Text, int[] Levels)[] Tips =
    [
        ("怎么拯救她？", [1, 4, 9, 11, 13, 18, 25, 29, 30, 31, 33, 36, 40, 41, 42, 43, 45, 46, 47, 49, 50, 52, 53, 54, 55, 58, 60, 63, 64]),
        ("救命!!", [2]), ("你能帮她一把吗？", [3]), ("子弹时间!!", [5, 6, 7]), ("保护她。", [8, 24]), ("挡住炸弹。", [10, 12]), ("她需要你的帮助！", [14]),
        ("她怎么才能安全呢？", [15, 16, 17, 62]), ("请帮帮她!", [19]), ("怎么帮助她？", [20, 21]), ("抓住小偷!", [22]), ("干杯！", [23]), ("她现在需要你的援手！", [26]),
        ("抵御飞剑。", [27]), ("你能保护她们吗？", [28]), ("阻挡落石。", [32, 61]), ("如何保护他们呢？", [34]), ("帮她得到蛋糕。", [35, 38, 39]), ("别让炸弹爆炸。", [37]),
        ("助他牵手成功。", [44]), ("帮她得到所有蛋糕。", [48]), ("如何让锤子掉下来？", [51]), ("抓捕怪兽。", [56]), ("帮帮她！", [57]), ("保护她免受火山爆发的伤害。", [59]),
    ];

    /// <summary>What is to be done, by the number of the level.</summary>
    public static readonly IReadOnlyDictionary<int, string> LEVEL_TIP_DICT = Tips.SelectMany(tip => tip.Levels, (tip, level) => (tip.Text, level))
        .ToDictionary(tip => tip.level, tip => tip.Text);
}
