namespace DuziRuzIvadu;

/// <summary>Something that concerns the whole level. Whoever sees it happen says so.</summary>
public interface ICommand
{
    void Execute();
}

/// <summary>A stake stands. After the last one they run.</summary>
public readonly record struct LandStakeCommand : ICommand
{
    public void Execute()
    {
        var game = TempGameManager.Instance!;
        game.SetStakeCount(GamingModel.StakeCount - 1);
        if (GamingModel.StakeCount == 0) game.GameRun();
    }
}

public readonly record struct GameRunCommand : ICommand
{
    public void Execute() => TempGameManager.Instance!.GameRun();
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
        GamingModel.SheepDead = true;
        GamingModel.SheepFate = Fate;
        TempGameManager.Instance!.GameFail();
    }
}

/// <summary>No way leads to her hay. She may say so again and again.</summary>
public sealed record SheepCantReachCommand : ICommand
{
    public void Execute()
    {
        if (GamingModel.SheepDead || GamingModel.IsReadyToFail) return;
        Log.Info("Cant reach haystack, ready to fail");
        TempGameManager.Instance!.GameReadyToFail();
    }
}

/// <summary>A sheep is at its hay.</summary>
public sealed record SheepReachCommand : ICommand
{
    public void Execute()
    {
        GamingModel.SheepReachCount++;
        if (GamingModel.SheepReachCount != GamingModel.SheepCount || GamingModel.SheepDead || GamingModel.IsReadyToWin) return;
        Log.Info("Game is ready to win");
        TempGameManager.Instance!.GameReadyToWin();
    }
}
