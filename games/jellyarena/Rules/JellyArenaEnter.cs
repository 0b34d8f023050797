namespace JellyArena;

/// <summary>A jelly on the breakfast table eats whoever is smaller.</summary>
public sealed class JellyArenaEnter : GameEntry<JellyArenaEnter>
{
    private string prompt1 = "拖动手指来移动果冻", prompt2 = "关卡-", prompt3 = "吞噬", prompt4 = "你吞噬了";

    /// <summary>How one moves. None of these words can be taken away, only replaced.</summary>
    public string promptStr1 { get => prompt1; set => prompt1 = value is "" ? prompt1 : value; }

    /// <summary>Stands before the number of the level.</summary>
    public string promptStr2 { get => prompt2; set => prompt2 = value is "" ? prompt2 : value; }

    /// <summary>Stands beside the number of those who were eaten.</summary>
    public string promptStr3 { get => prompt3; set => prompt3 = value is "" ? prompt3 : value; }

    /// <summary>Stands before the name of somebody who was just eaten.</summary>
    public string promptStr4 { get => prompt4; set => prompt4 = value is "" ? prompt4 : value; }

    protected override void OnEnd(bool won)
    {
        if (!won && WorldManager.Instance is { IsDestroyed: false, CurGameState: not EGameState.Over } match) match.OnQuit();
    }

    /// <summary>Who has won need not win again.</summary>
    public override void Reset()
    {
        if (!IsWon) base.Reset();
    }

    protected override string[] AssetsOf(int level) => [GameDefine.PREFAB_GAME];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        root.Get<WorldManager>()!.InitBattle(levelId);
        return root;
    }
}

public static class GameDefine
{
    public const string PREFAB_GAME = "divivezeri/jellyarena/prefab/game.prefab";

    private const string Art = "divivezeri/jellyarena/art/prefab/";

    public const string PREFAB_KEY_MAP = Art + "{0}.prefab", PREFAB_KEY_DROP = Art + "drop.prefab", PREFAB_KEY_CELL = Art + "cell.prefab";
    public const string PREFAB_KEY_PLAYER = Art + "player.prefab", PREFAB_KEY_ENEMY = Art + "enemy.prefab", PREFAB_KEY_FXATTRACT = Art + "fxattract.prefab";

    /// <summary>A head that is being swallowed.</summary>
    public const string PREFAB_KEY_MORSEL = Art + "morsel.prefab";

    public static readonly Color PLAYER_COLOR = Color.Rgb(0x009BFF);

    public static readonly Color[] ENEMY_COLOR_ARR =
    [
        .. new[] { 0xA800FF, 0xFE2A00, 0xFFE600, 0x29D66B, 0x0EEBFF, 0xFF20C6, 0xFF0072, 0xFF8A02, 0x44FF25, 0x680D87, 0x001EFF, 0x878787, 0xD8FF24,
        0xFF76F7 }.Select(color => Color.Rgb(color)),
    ];
}

public enum EGameState
{
    Ready,
    Battle,
    Over,
}

public enum EAIType
{
    Simple = 1,
    Normal,
    Hard,
}

public enum ERateType
{
    Size,
    Speed,
}

public sealed class LevelStaticItem : Kit.LevelStaticItem
{
    public int m_initPoint, m_simpleCounts, m_normalCounts, m_hardCounts, m_colourlessCounts;
    public string m_map = "";
    public int m_time;

    /// <summary>What the player begins with.</summary>
    public int InitPoint => m_initPoint;

    /// <summary>Rivals of each kind.</summary>
    public int SimpleCounts => m_simpleCounts;

    /// <inheritdoc cref="SimpleCounts"/>
    public int NormalCounts => m_normalCounts;

    /// <inheritdoc cref="SimpleCounts"/>
    public int HardCounts => m_hardCounts;

    /// <summary>Groups of sugar on the table.</summary>
    public int ColourlessCounts => m_colourlessCounts;

    public string Map => m_map;

    public int Time => m_time;
}

/// <summary>How large or fast one is, in percent, at the end of a range of scores.</summary>
public sealed class RateStaticItem : Kit.LevelStaticItem
{
    public int m_type, m_pointRankMin, m_pointRankMax, m_rate;

    /// <summary>1 for the size, 2 for the speed.</summary>
    public int Type => m_type;

    public int PointrankMin => m_pointRankMin;
    public int PointrankMax => m_pointRankMax;
    public int Rate => m_rate;
}

public sealed class StaticPool : ArenaTables<LevelStaticItem>
{
    public TextAsset mRateObj = null!;

    private readonly Dictionary<ERateType, List<RateStaticItem>> mRateDict = [];

    /// <summary>In the order of the table: each row begins with the rate of the one before it.</summary>
    public static List<RateStaticItem> GetRateListByType(ERateType eRateType) => ((StaticPool)Instance!).mRateDict[eRateType];

    /// <summary>1 for a hundred percent; null for a score that no row knows.</summary>
    public static float? RateAt(ERateType type, int total)
    {
        var rows = GetRateListByType(type);
        var before = 100;
        foreach (var row in rows)
        {
            if (total >= row.PointrankMin && total <= row.PointrankMax)
                return (before + (row.Rate - before) * (total - row.PointrankMin + 1f) / (row.PointrankMax - row.PointrankMin + 1)) / 100;
            before = row.Rate;
        }

        return null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var rates = new LevelStatic<RateStaticItem>(mRateObj.Bytes);
        Register(rates);
        for (var i = 0; i < rates.Count; i++)
        {
            var row = rates.Get(i)!;
            if (!mRateDict.TryGetValue((ERateType)(row.Type - 1), out var rows)) mRateDict.Add((ERateType)(row.Type - 1), rows = []);
            rows.Add(row);
        }
    }
}

public sealed class PrefabPoolManager : PrefabPool<PrefabPoolManager>;
