namespace RazoRadidEnter;

/// <summary>Builds the arena of a fight, and knows who stands where.</summary>
public sealed class LevelMgr : Manager<LevelMgr>
{
    private const string LEVEL = "LEVEL", PASS_ALL_LEVEL_COUNT = LEVEL, LOG_LEVEL = "LogLevel";

    /// <summary>After the last fight it goes on with later ones.</summary>
    private const int FirstAgain = 8;

    private int m_level, m_logLevel, m_passAllLevel;

    public int MaxLevel { get; private set; } = 31;

    /// <summary>The arena that stands.</summary>
    public SceneObject? LevelGO { get; private set; }

    public List<EnemyCreate> EnemyPointList { get; private set; } = [];

    public Transform? PlayerPointTR { get; private set; }

    public int PassAllLevel
    {
        get => m_passAllLevel;
        set => LocalSave.SetInt(PASS_ALL_LEVEL_COUNT, m_passAllLevel = value);
    }

    /// <summary>Which fight it is.</summary>
    public int Level
    {
        get => m_level;
        set => LocalSave.SetInt(LEVEL, m_level = Wrap(value, MaxLevel));
    }

    /// <summary>The number that the player sees.</summary>
    public int LogLevel
    {
        get => m_logLevel;
        set => LocalSave.SetInt(LOG_LEVEL, m_logLevel = value);
    }

    /// <summary>The fight for a number that may be higher than there are fights.</summary>
    public static int Wrap(int level, int most)
    {
        while (level > most) level = level % most + Math.Min(FirstAgain, most - 1);
        return level == 0 ? most : level;
    }

    public void Init()
    {
        Hear(SendType.AddLevel, OnAddLevel);
        Hear(SendType.RestartGame, OnRestartGame);
        var entry = RazoRadidEnter.Instance;
        m_passAllLevel = LocalSave.GetInt(PASS_ALL_LEVEL_COUNT);
        MaxLevel = entry.maxLevel;
        Level = m_logLevel = entry.levelId;
        CreateLevel();
    }

    public void CreateLevel()
    {
        CreateLevelGO();
        Send.SendMsg(SendType.LevelCreateComplete, m_level, m_logLevel);
    }

    private void CreateLevelGO()
    {
        if (LevelGO != null) LevelGO.DestroyNow();
        LevelGO = null;
        PlayerPointTR = null;
        EnemyPointList.Clear();
        var made = ObjectPool.Instance.Get("Level", $"Level_{m_level}");
        if (made == null) return;
        LevelGO = made;
        if (made.Transform.Find("EnemyRoot") is { } enemies) enemies.Object.CollectBelow(EnemyPointList, true);
        else Log.Error("EnemyRoot is null!");
        PlayerPointTR = made.Transform.Find("PlayerRoot");
        if (PlayerPointTR == null) Log.Error("PlayerRoot is null!");
    }

    /// <summary>A new fight needs no clearing up: it begins in a new world.</summary>
    private void OnRestartGame(object[] values) => RazoRadidEnter.Instance.Reset();

    private void OnAddLevel(object[] values)
    {
        Level = m_level + 1;
        LogLevel = m_logLevel + 1;
    }
}
