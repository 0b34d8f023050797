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

/// <summary>Leads from round to round, and tells the host how one ended, a little later than the player sees it.</summary>
/// <param name="playing">Only then a round can be won or lost.</param>
public abstract class Rounds<T, TState>(TState playing, TState over) : Component, IRounds where T : Rounds<T, TState> where TState : struct, Enum
{
    private const float TimeToSee = 2;

    [NotStored] public TState CurGameState;

    public static T? Instance => Only<T>.Instance;

    public bool IsOver => Is(over);

    public abstract void ResetBattle();

    public void OnQuit()
    {
        CurGameState = over;
        StopRoutines();
        GameEntry.Of(World)!.Fail();
    }

    protected override void OnCreate() => Only<T>.Instance = (T)this;

    /// <summary>False when no round is on: then nothing has changed.</summary>
    protected bool End(bool won)
    {
        if (!Is(playing)) return false;
        CurGameState = over;
        var entry = GameEntry.Of(World)!;
        entry.IsWon = won;
        this.StartDelayCall(TimeToSee, won ? entry.Success : entry.Fail);
        return true;
    }

    private bool Is(TState state) => EqualityComparer<TState>.Default.Equals(CurGameState, state);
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
