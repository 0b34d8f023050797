namespace CardRun;

/// <summary>One or two who run side by side. What one of them gains, all of them have.</summary>
public sealed class PeopleController : Component
{
    /// <summary>How far the group gets to each side.</summary>
    public const float Alone = 3.12f, Together = 2.45f;

    private const float Centre = 1;

    private readonly List<(int Data, PlayerController Runner, DoorTrigger Gate)> added = [];

    /// <summary>Between two marks, each of a pair takes a gate, and only one of the gates counts.</summary>
    [field: NotStored]
    public bool singleEntry { get; set; }

    public bool isFail { get; private set; }

    /// <summary>A pad has thrown it up.</summary>
    [field: NotStored]
    public bool IsInAir { get; set; }

    /// <summary>What one of them ran into last.</summary>
    public ITouched? Touched { get; internal set; }

    public SlideController Course => GetAbove<SlideController>(true)!;

    /// <summary>Also while the level is hidden: what has begun before may end then.</summary>
    public PlayerController[] Runners => Object.GetAllBelow<PlayerController>(true);

    public void Notify(float changedDistance)
    {
        foreach (var runner in Runners) runner.forwardDistance = changedDistance;
    }

    public void ThrowRateNotify(float throwRate)
    {
        foreach (var runner in Runners) runner.throwRate = Math.Clamp(throwRate, PlayerController.SlowestRate, PlayerController.FastestRate);
    }

    public void DualShotNotify()
    {
        foreach (var runner in Runners) runner.isDoubleForm = true;
    }

    /// <summary>One of the two has passed a gate of a pair. The second decides.</summary>
    public void DataEscalation(int data, PlayerController runner, DoorTrigger gate)
    {
        added.Add((data, runner, gate));
        if (added.Count < 2) return;
        var taken = added[Chosen(added[0].Data, added[1].Data)];
        taken.Gate.AddRange();
        Notify(DoorTrigger.Changed(runner.forwardDistance, taken.Data, runner.minDistance));
        foreach (var one in Runners) EffectManager.Instance!.PlayLevelUp(one.Transform.Position, Course.Transform);
        AudioManager.Instance!.PlayGate(taken.Data);
        added.Clear();
    }

    /// <summary>Which of two gates counts: the first, unless only the second is a good one.</summary>
    public static int Chosen(int first, int second) => first < 0 && second > 0 ? 1 : 0;

    /// <summary>Somebody has left the group for good.</summary>
    public void DeathHandle(PlayerController mySelf)
    {
        if (Runners is not [var left])
        {
            if (Runners.Length == 0) EventHandleStop();
            return;
        }

        left.isMoveTarget = false;
        left.Transform.LocalMoveXTo(0, Centre).OnDone(() => left.distanceX = 0);
        Get<PosLimit>()!.Set(Alone);
        left.Figure.Object.Feel(Mood.Surprised);
    }

    public void EventHandleStop()
    {
        if (isFail) return;
        isFail = true;
        AudioManager.Instance!.PlaySound(AudioManager.Lost);
        Course.Stop();
        CallLater(() => GetAbove<CardRunLevelEnter>(true)!.OnFail(), 0.8f);
    }
}

/// <summary>Keeps something on the road.</summary>
public sealed class PosLimit : Component
{
    /// <summary>From where it began.</summary>
    public float offsetX_Negative = -PeopleController.Alone, offsetX_Positive = PeopleController.Alone;

    private float start;

    public float MinPos => start + offsetX_Negative;

    public float MaxPos => start + offsetX_Positive;

    public void Set(float reach) => (offsetX_Negative, offsetX_Positive) = (-reach, reach);

    protected override void OnStart() => start = Transform.LocalPosition.X;

    protected override void OnLateUpdate() =>
        Transform.LocalPosition = Transform.LocalPosition with { X = Math.Clamp(Transform.LocalPosition.X, MinPos, MaxPos) };
}
