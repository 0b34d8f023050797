namespace Kit;

/// <summary>Leads a level that can begin again as it stands, without being loaded anew.</summary>
public interface IRounds
{
    /// <summary>Won or lost, though the host may not have heard yet.</summary>
    bool IsOver { get; }

    void ResetBattle();

    /// <summary>The host has lost its patience.</summary>
    void OnQuit();
}

/// <summary>For games that have an <see cref="IRounds"/> in their levels.</summary>
public abstract class RoundsEntry<T> : GameEntry<T> where T : RoundsEntry<T>, new()
{
    /// <summary>None once the host knows how it ended, also when it has paused since.</summary>
    private IRounds? Running =>
        !isEnd && state is GAME_STATE.PLAYING or GAME_STATE.PAUSE && gameObj is { IsDestroyed: false } game ? game.GetBelow<IRounds>(true) : null;

    protected override bool Restart(World world)
    {
        if (Running is not { } rounds) return false;
        rounds.ResetBattle();
        return true;
    }

    /// <summary>Who has won need not win again.</summary>
    public override void Reset()
    {
        if (!isEnd || !IsWon) base.Reset();
    }

    public override void Fail()
    {
        if (Running is { IsOver: false } rounds) rounds.OnQuit();
        else base.Fail();
    }
}
