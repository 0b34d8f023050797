namespace DuziRuzIvadu;

/// <summary>Something that concerns the whole level. Whoever sees it happen says so. Without a level nothing happens.</summary>
public interface ICommand
{
    void Execute();
}

/// <summary>A stake stands. After the last one they run.</summary>
public readonly record struct LandStakeCommand : ICommand
{
    public void Execute()
    {
        if (TempGameManager.Instance is not { IsDestroyed: false } game) return;
        game.SetStakeCount(GamingModel.StakeCount - 1);
        if (GamingModel.StakeCount == 0) game.GameRun();
    }
}

public readonly record struct GameRunCommand : ICommand
{
    public void Execute()
    {
        if (TempGameManager.Instance is { IsDestroyed: false } game) game.GameRun();
    }
}

public readonly record struct GameRestartCommand : ICommand
{
    public void Execute() => DuziRuzIvaduEnter.Instance.Reset();
}

/// <summary>The player gives up.</summary>
public readonly record struct GameReturnCommand : ICommand
{
    public void Execute() => DuziRuzIvaduEnter.Instance.Fail();
}

/// <summary>A wolf has her; the loss comes when the dust has settled.</summary>
public sealed record SheepBeCatchedCommand : ICommand
{
    public void Execute() => GamingModel.SheepDead = true;
}

public readonly record struct SheepDeadCommand(Fate Fate) : ICommand
{
    public void Execute()
    {
        if (TempGameManager.Instance is not { IsDestroyed: false } game) return;
        GamingModel.SheepDead = true;
        GamingModel.SheepFate = Fate;
        game.GameFail();
    }
}

/// <summary>No way leads to her hay. She may say so again and again.</summary>
public sealed record SheepCantReachCommand : ICommand
{
    public void Execute()
    {
        if (TempGameManager.Instance is not { IsDestroyed: false } game || GamingModel.SheepDead || GamingModel.IsReadyToFail) return;
        Log.Info("Cant reach haystack, ready to fail");
        game.GameReadyToFail();
    }
}

/// <summary>A sheep is at its hay.</summary>
public sealed record SheepReachCommand : ICommand
{
    public void Execute()
    {
        if (TempGameManager.Instance is not { IsDestroyed: false } game) return;
        GamingModel.SheepReachCount++;
        if (GamingModel.SheepReachCount != GamingModel.SheepCount || GamingModel.SheepDead || GamingModel.IsReadyToWin) return;
        Log.Info("Game is ready to win");
        game.GameReadyToWin();
    }
}
