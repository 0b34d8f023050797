namespace RazoRadidEnter;

/// <summary>Builds the arena of a fight, and knows who stands where.</summary>
public sealed class LevelMgr : Manager<LevelMgr>
{
    private const string LEVEL = "LEVEL", LOG_LEVEL = "LogLevel";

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
        set => LocalSave.SetInt(LEVEL, m_passAllLevel = value);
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
        Hear(SendType.RestartGame, _ => RazoRadidEnter.Instance.Reset());
        var entry = RazoRadidEnter.Instance;
        m_passAllLevel = LocalSave.GetInt(LEVEL);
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
        (LevelGO, PlayerPointTR) = (null, null);
        EnemyPointList.Clear();
        var made = ObjectPool.Instance.Get("Level", $"Level_{m_level}");
        if (made == null) return;
        LevelGO = made;
        if (made.Transform.Find("EnemyRoot") is { } enemies) enemies.Object.CollectBelow(EnemyPointList, true);
        else Log.Error("EnemyRoot is null!");
        PlayerPointTR = made.Transform.Find("PlayerRoot");
        if (PlayerPointTR == null) Log.Error("PlayerRoot is null!");
    }

    private void OnAddLevel(object[] values)
    {
        Level = m_level + 1;
        LogLevel = m_logLevel + 1;
    }
}

public enum BattleState
{
    Wait,
    Game,
    Pause,
    GameOver,
}

/// <summary>Begins a fight, and ends it with the first win or loss.</summary>
public sealed class BattleMgr : Manager<BattleMgr>
{
    private const float WinTime = 2;

    private Routine? coWait;

    public BattleState state { get; internal set; }

    public void Init()
    {
        Hear(SendType.GameWin, OnGameWin);
        Hear(SendType.GameLoss, OnGameLoss);
    }

    public override void Clear()
    {
        state = BattleState.Wait;
        CoDelegator.StopCoroutineEx(coWait);
        base.Clear();
    }

    public void StartBattle()
    {
        PlayerMgr.Instance.StartBattle();
        EnemyMgr.Instance.StartBattle();
        state = BattleState.Game;
        SoundMgr.Instance.PlaySound("round bell");
        Send.SendMsg(SendType.GameBattleStart);
    }

    private void OnGameWin(object[] values)
    {
        if (state == BattleState.GameOver) return;
        RazoRadidEnter.Instance.isGameOver = true;
        End(WinTime, true);
    }

    private void OnGameLoss(object[] values)
    {
        // Whoever has beaten them all has won, even if he falls after them.
        if (state != BattleState.GameOver && !EnemyMgr.Instance.AreAllBeaten) End(0, false);
    }

    private void End(float time, bool isSuccess)
    {
        state = BattleState.GameOver;
        coWait = CoDelegator.Coroutine(Wait());

        System.Collections.IEnumerator Wait()
        {
            yield return Engine.Wait.Seconds(time);
            GameStateMgr.Instance.SwitchState(GameState.GameOver);
            if (isSuccess) RazoRadidEnter.Instance.Finish();
            else RazoRadidEnter.Instance.Fail();
        }
    }
}
