using System.Collections;

namespace DuziRuzIvadu;

/// <summary>Gives each wolf a sheep to hunt, lets them run, and sees how it ends.</summary>
[Order(10)]
public sealed class TempGameManager : ComponentSingleton<TempGameManager>
{
    /// <summary>Those who are slower than this together have given up.</summary>
    private const float AtRest = 0.3f;

    private const int MostChecks = 8;

    /// <summary>All look at their goal for a moment.</summary>
    private const float Breath = 0.4f;

    public Transform SheepParent = null!, Enemy = null!;
    public Transform? Rafts;

    /// <summary>Two corners of the meadow.</summary>
    public Vector2 Low, High;

    private Enemy[] wolves = [];

    /// <summary>Where one can walk, since they run.</summary>
    public WalkArea Area { get; } = new();

    public void GameRun()
    {
        if (GamingModel.GameRun) return;
        ClickBtnTeachEvent.Trigger();
        GameSigns.HideHint(World, forGood: true);
        GamingModel.GameRun = true;
        Vector2[] field = [Low, new(High.X, Low.Y), High, new(Low.X, High.Y)];
        Area.Build([field], World.FindAll<Obstacle>().Where(thing => thing.StopsWalkers).Select(thing => thing.Outline), PreDataModel.AgentRadius);
        CallLater(CharacterBeginRunEvent.Trigger, Breath);
    }

    /// <summary>A sheep is at its hay.</summary>
    public void SheepReach()
    {
        GamingModel.SheepReachCount++;
        if (GamingModel.SheepReachCount != GamingModel.SheepCount || GamingModel.SheepDead || GamingModel.IsReadyToWin) return;
        GamingModel.IsReadyToWin = true;
        StartRoutine(CountToWin());
    }

    public void SheepCantReach()
    {
        if (GamingModel.SheepDead || GamingModel.IsReadyToFail) return;
        GamingModel.IsReadyToFail = true;
        StartRoutine(CountToFail());
    }

    public void SheepDies(Fate fate)
    {
        (GamingModel.SheepDead, GamingModel.SheepFate) = (true, fate);
        GameFail();
    }

    public void GameWin()
    {
        SheepWinEvent.Trigger();
        GameWinAnimeEvent.Trigger();
        DuziRuzIvaduEnter.Instance.Finish();
    }

    public void GameFail()
    {
        if (GamingModel.GameFinished) return;
        GameFailAnimeEvent.Trigger();
        DuziRuzIvaduEnter.Instance.Fail();
    }

    protected override void OnStart()
    {
        var sheep = SheepParent.Object.GetAllBelow<Sheep>();
        wolves = Enemy.Object.GetAllBelow<Enemy>();
        (GamingModel.SheepCount, GamingModel.WolfCount, GamingModel.RaftCount) = (sheep.Length, wolves.Length, Rafts == null ? 0 : Rafts.ChildCount);
        // One each, then round again.
        foreach (var (i, wolf) in wolves.Index())
            if (sheep.Length > 0) wolf.SetEnemyTarget(sheep[i % sheep.Length]);
    }

    private IEnumerator CountToWin()
    {
        const float step = PreDataModel.CountDownTime / 8;
        yield return Wait.Seconds(step);
        for (var check = 0; check < MostChecks && wolves.Sum(wolf => wolf.Speed) >= AtRest; check++) yield return Wait.Seconds(step);
        if (!GamingModel.SheepDead && !GamingModel.GameFinished) GameWin();
    }

    /// <summary>Nobody has to watch for long that nothing moves any more.</summary>
    private IEnumerator CountToFail()
    {
        for (var left = PreDataModel.CountDownTime; left > 0 && !IsStill(); left -= 0.5f) yield return Wait.Seconds(0.5f);
        yield return Wait.Seconds(0.8f);
        if (GamingModel.SheepDead || GamingModel.GameFinished) yield break;
        GamingModel.SheepFate = Fate.LockedOut;
        GameFail();
    }

    private bool IsStill() => World.FindAll<Character>().Sum(one => one.Speed) < AtRest;
}
