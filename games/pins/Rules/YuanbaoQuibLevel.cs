using System.Collections;
using DiviveZeri.JaroPinPuzzle.Build;
using Quib;

namespace DiviveZeri.JaroPinPuzzle.Level;

/// <summary>
/// Keeps book of the coins. Each has one fate: it is still in play, in a cup, or lost. The level is won when enough are in the cups, and lost
/// when too few are left for that, when time is up, or when a bomb hits a cup.
/// </summary>
public sealed class YuanbaoQuibLevel : QuibLevel
{
    private const int FreeLevel = 1;
    private const float LastMoment = 0.2f;

    public YuanbaoLevelConfig config = new(30);

    /// <summary>Seconds that are left; the first level takes none.</summary>
    public float loseTimer = 30;

    /// <summary>The pins to pull, in order, with how long to wait after each: "Pin A 3". A slide is dragged to its end.</summary>
    public List<string> solution = [];

    /// <summary>The same for a way to lose it.</summary>
    public List<string> mistake = [];

    public IReadOnlyList<YuanbaoLevel_Coin> coins { get; private set; } = [];

    public IReadOnlyList<YuanbaoLevel_Collector> collectors { get; private set; } = [];

    public IReadOnlyList<YuanbaoLevel_SinglePin> singlePins { get; private set; } = [];

    public int collectedCount { get; private set; }

    public bool isWin { get; private set; }

    public bool isLose { get; private set; }

    /// <summary>Those that left the level.</summary>
    public List<YuanbaoLevel_Coin> coinsOut { get; } = [];

    /// <summary>Those that were ground, blown up or swallowed.</summary>
    public List<YuanbaoLevel_Coin> coinsDestroyed { get; } = [];

    /// <summary>Those that lie somewhere for good.</summary>
    public List<YuanbaoLevel_Coin> coinsSleeping { get; } = [];

    /// <summary>Coins that can still get into a cup.</summary>
    public int resetCount => coins.Count(coin => coin is { isCollected: false, isOut: false, isSleeping: false });

    /// <summary>Coins that are still wanted.</summary>
    public int resetNeedCount => config.targetCoin - collectedCount;

    private ProgressMgr Flow => Root.Manager<ProgressMgr>()!;

    public override IEnumerator InitLevel()
    {
        if (Root.Manager<ConfigMgr>() is { } tables && levelIndex >= 1 && levelIndex <= tables.levelConfigs.Count) config = tables.levelConfigs[levelIndex - 1];
        Root.Manager<CameraMgr>()!.ResetPos(GetBelow<YuanbaoLevel_Cam>(), levelIndex);
        foreach (var made in Object.GetAllBelow<SplineComputeObject>()) made.FromData();
        yield return null;
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("ball multiplier pop", 2);
        coins = [.. Object.GetAllBelow<YuanbaoLevel_Coin>(true)];
        foreach (var (i, coin) in coins.Index()) coin.Object.Name = $"coin_{i}";
        collectors = [.. Object.GetAllBelow<YuanbaoLevel_Collector>()];
        singlePins = [.. Object.GetAllBelow<YuanbaoLevel_SinglePin>()];
        foreach (var collector in collectors) collector.ShowPercent();
        foreach (var pin in Object.GetAllBelow<YuanbaoLevel_MovablePin>()) pin.SetAsZero();
        Root.Any<UIMgr>()!.loseTimerText!.Transform.Parent!.Object.SetActive(levelIndex != FreeLevel);
    }

    /// <summary>A coin got into a cup.</summary>
    public void Collect()
    {
        collectedCount++;
        if (collectedCount < config.targetCoin || isWin || isLose) return;
        isWin = true;
        foreach (var friend in Object.GetAllBelow<YuanbaoLevel_Friend>()) friend.End(true);
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("win", 3);
        foreach (var collector in collectors)
            Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("Vfx_Confetti", 3, collector.Transform.Position + new Vector3(0, 3, -1));
        if (Root.running) Flow.FireWinRun();
    }

    public void DestoryCoin(YuanbaoLevel_Coin coin)
    {
        if (coin.isCollected) DestoryCollectedCoin(coin, false);
        else Take(coin, coinsDestroyed);
    }

    /// <summary>It still counts, and is gone in a moment.</summary>
    public void DestoryCollectedCoin(YuanbaoLevel_Coin coin, bool par)
    {
        if (coin.isOut) return;
        coin.isOut = true;
        this.CallLater(() =>
        {
            if (par) Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("ExplosionNovaSmallFire", 1, coin.Transform.Position);
            Root.Manager<QuibPoolMgr>()!.releaseObject(coin.Object);
        }, LastMoment);
    }

    public void CoinSleep(YuanbaoLevel_Coin coin) => coinsSleeping.Add(coin);

    public void CoinAwake(YuanbaoLevel_Coin coin) => coinsSleeping.Remove(coin);

    public void CoinOut(YuanbaoLevel_Coin coin) => Take(coin, coinsOut);

    /// <summary>A bomb hit a cup.</summary>
    public void Blow()
    {
        if (!isWin) Lose(signs => signs.OnGameLose3());
    }

    protected override void OnUpdate()
    {
        if (levelIndex == FreeLevel || Flow.state != "running") return;
        loseTimer -= Clock.Delta;
        if (loseTimer <= 0 && !isWin && !isLose) Lose(signs => signs.OnGameLose1());
        Root.Any<UIMgr>()!.ShowTimer(MathF.Max(0, loseTimer));
    }

    protected override void OnFixedUpdate()
    {
        if (!Root.running || isWin || isLose || resetCount >= resetNeedCount) return;
        Log.Info($"lose ,not enough coin : {resetCount}/{resetNeedCount}, out-> {coinsOut.Count}, destroyed-> {coinsDestroyed.Count}, "
            + $"collect-> {collectedCount}");
        Lose(signs => signs.OnGameLose2());
    }

    /// <summary>It can get into no cup any more. One that is in a cup already still counts.</summary>
    private void Take(YuanbaoLevel_Coin coin, List<YuanbaoLevel_Coin> fate)
    {
        if (coin.isOut) return;
        if (!coin.isCollected) fate.Add(coin);
        coin.isOut = true;
        Root.Manager<QuibPoolMgr>()!.releaseObject(coin.Object);
    }

    private void Lose(Action<UIMgr> tell)
    {
        if (isLose) return;
        isLose = true;
        foreach (var friend in Object.GetAllBelow<YuanbaoLevel_Friend>()) friend.End(false);
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("lose", 3);
        tell(Root.Any<UIMgr>()!);
        if (Root.running) Flow.FireFailRun();
    }
}
