namespace RescueLine;

/// <summary>Hears of the phases of a round. The lowest priority comes first.</summary>
public interface IBattleListener
{
    int Priority => 1;

    /// <param name="isReset">It was played before.</param>
    void OnBattleInit(bool isReset) { }

    void OnBattleStart() { }

    void OnDrawEnd() { }

    void OnBattleWin() { }

    void OnBattleFail() { }
}

/// <summary>What must be true when the time is over. Where there is such a rule, win triggers don't count.</summary>
public interface ICustomRule
{
    bool CheckIsWin();
}

/// <summary>On the root of a level: leads its things through a round, and judges it.</summary>
public sealed class LevelBehaviour : Component
{
    /// <summary>Lines that save her, for players who show how it goes.</summary>
    public List<Vector2> Answer = [], OtherAnswer = [];

    /// <summary>How long a line there is ink for.</summary>
    public float longest = 12;

    /// <summary>What she has photographed.</summary>
    public Sprite? danger;

    /// <summary>What one sees behind it.</summary>
    public Color air;

    private bool mIsWin;
    private Sprite? worse;
    private DrawController mDrawCtrl = null!;
    private IBattleListener[] mListenerList = [];
    private WinTrigger[] mWinTriggerList = [];
    private ICustomRule[] mCustomRuleList = [];

    /// <summary>What she has photographed, or what has harmed her instead.</summary>
    public Sprite? Picture => worse != null ? worse : danger;

    private static WorldManager Flow => WorldManager.Instance!;

    private static InGameUI Signs => InGameUI.Instance!;

    private static bool IsOver => Flow.CurGameState == EGameState.Over;

    public void SetDrawCtrl(DrawController drawCtrl) => (mDrawCtrl, drawCtrl.mMaxLength) = (drawCtrl, longest);

    public void OnBattleInit() => Begin(isReset: false);

    public void OnBattleReset()
    {
        mDrawCtrl.OnBattleReset();
        Begin(isReset: true);
    }

    public void OnBattleStart()
    {
        mDrawCtrl.OnBattleStart();
        foreach (var one in mListenerList) one.OnBattleStart();
        mIsWin = mWinTriggerList.Length == 0;
        foreach (var one in mWinTriggerList) one.isWin = false;
    }

    public void OnDrawStartEvent() => Signs.StopGuide();

    public void OnDrawEndEvent()
    {
        foreach (var one in mListenerList) one.OnDrawEnd();
        Signs.StartTimer();
    }

    /// <summary>Something has arrived where it belongs. One wins only when the time is over.</summary>
    public void OnTriggerWin(WinTrigger? win)
    {
        if (IsOver) return;
        if (win != null) win.isWin = true;
        if (win == null || !Array.Exists(mWinTriggerList, one => one is { IsMustWin: true, isWin: false })) mIsWin = true;
    }

    /// <summary>Something has come where it must not, or somebody gives up.</summary>
    public void OnTriggerFail(FailTrigger? fail, Sprite? culprit = null)
    {
        if (IsOver) return;
        worse = culprit;
        Signs.StopTimer();
        End(false);
    }

    public void OnTimeOut()
    {
        if (IsOver) return;
        if (mCustomRuleList.Length > 0) mIsWin = Array.TrueForAll(mCustomRuleList, rule => rule.CheckIsWin());
        End(mIsWin);
    }

    protected override void OnCreate()
    {
        mListenerList = [.. Object.GetAllBelow<IBattleListener>().OrderBy(one => one.Priority)];
        mWinTriggerList = Object.GetAllBelow<WinTrigger>();
        mCustomRuleList = Object.GetAllBelow<ICustomRule>();
    }

    private void Begin(bool isReset)
    {
        worse = null;
        foreach (var one in mListenerList) one.OnBattleInit(isReset);
    }

    private void End(bool isWin)
    {
        foreach (var one in mListenerList)
            if (isWin) one.OnBattleWin();
            else one.OnBattleFail();
        if (isWin) Flow.OnSuccess();
        else Flow.OnFail();
    }
}

/// <summary>On what must reach a <see cref="JudgmentTrigger"/>.</summary>
public sealed class WinTrigger : Component
{
    /// <summary>One only wins when all of these have arrived.</summary>
    public bool mIsMustWin;

    public bool IsMustWin => mIsMustWin;

    [field: NotStored] public bool isWin { get; set; }
}

/// <summary>On what must not come to a <see cref="JudgmentTrigger"/>.</summary>
public sealed class FailTrigger : Component;

/// <summary>A place that decides about those who enter it.</summary>
public sealed class JudgmentTrigger : Component, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        var level = WorldManager.Instance!.Level!;
        if (other.Get<WinTrigger>() is { } win) level.OnTriggerWin(win);
        else if (other.Get<FailTrigger>() is { } fail) level.OnTriggerFail(fail);
    }
}

/// <summary>The line must lie over it like a bell: seen from here, it is nearly everywhere above.</summary>
public sealed class CatchDragonRule : Component, ICustomRule
{
    private const int Rays = 35, Step = 5;
    private const float Enough = 0.8f;

    private readonly List<RayHit> mHitCache = [];

    public bool CheckIsWin()
    {
        var covered = 0;
        for (var i = 1; i <= Rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * Step * MathF.PI / 180);
            World.Physics2D.RayAll(Transform.Position, new(cos, sin, 0), into: mHitCache);
            if (mHitCache.Exists(hit => hit.Collider.Get<ColliderTypeConfig>() is { type: EColliderType.Line })) covered++;
        }

        return covered / (float)Rays > Enough;
    }
}
