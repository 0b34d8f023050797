using System.Collections;

namespace RazoRadidEnter;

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
    private const float WinTime = 2, QuietMusic = 0.4f;

    private Routine? coWait;
    private float time;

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
        time = 0;
        SoundMgr.Instance.PlaySound("round bell");
        Send.SendMsg(SendType.TimeUpdate, 0);
        Send.SendMsg(SendType.GameBattleStart);
    }

    /// <summary>Each frame of a fight.</summary>
    public void Update()
    {
        var before = (int)time;
        time += Clock.Delta;
        if ((int)time > before) Send.SendMsg(SendType.TimeUpdate, (int)time);
    }

    private void OnGameWin(object[] values)
    {
        if (state == BattleState.GameOver) return;
        state = BattleState.GameOver;
        RazoRadidEnter.Instance.isGameOver = true;
        coWait = CoDelegator.Coroutine(CoDelayWin(WinTime));
    }

    private void OnGameLoss(object[] values)
    {
        // Whoever has beaten them all has won, even if he falls after them.
        if (state == BattleState.GameOver || EnemyMgr.Instance.AreAllBeaten) return;
        state = BattleState.GameOver;
        coWait = CoDelegator.Coroutine(CoDelayLoss(0));
    }

    private static IEnumerator CoDelayWin(float time)
    {
        yield return Wait.Seconds(time);
        ShowEnd(true);
        RazoRadidEnter.Instance.Finish();
    }

    private static IEnumerator CoDelayLoss(float time)
    {
        yield return Wait.Seconds(time);
        ShowEnd(false);
        RazoRadidEnter.Instance.Fail();
    }

    /// <summary>The host has a screen of its own for the result; this game's is only made ready for one that has none.</summary>
    private static void ShowEnd(bool isSuccess)
    {
        GameStateMgr.Instance.SwitchState(GameState.GameOver);
        SoundMgr.Instance.SetMusicVol(QuietMusic, false);
        GameOverWindow.Instance.SetData(isSuccess);
    }
}
