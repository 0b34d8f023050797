namespace DaroVova;

/// <summary>A hoop: a ball counts that comes in at the top and leaves at the bottom.</summary>
public sealed class GoalTrigger : Component
{
    public GoalTriggerPart top = null!;
    public GoalTriggerPart bot = null!;

    /// <summary>Whatever belongs to the hoop hears of it before the race does.</summary>
    public EventList<Ball> onBallTrigger = new();

    /// <summary>Those that are on their way through: the next one may come in before the last one is out.</summary>
    private readonly HashSet<Ball> inside = [];

    /// <summary>Whoever comes in at the top while he is there comes from below.</summary>
    private readonly HashSet<Ball> below = [];

    [field: NotStored] public bool isTriggered { get; private set; }

    public void Reset()
    {
        isTriggered = false;
        inside.Clear();
        below.Clear();
    }

    public void BallEnter(Ball ball, GoalTriggerPart part)
    {
        if (part == bot) below.Add(ball);
        else if (!isTriggered && !below.Contains(ball)) inside.Add(ball);
    }

    public void BallExit(Ball ball, GoalTriggerPart part)
    {
        if (part != bot) return;
        below.Remove(ball);
        if (isTriggered || !inside.Remove(ball)) return;
        isTriggered = true;
        World.Effects.Play("stars", Transform.Position);
        onBallTrigger.Raise(ball);
        EventManager.Instance.Broadcast(EventDefine.GoalTrigger, this);
        SoundManager.Instance!.PlayBall_goal();
    }
}

/// <summary>One of its two sensors.</summary>
public sealed class GoalTriggerPart : Component, ITriggerHooks
{
    private GoalTrigger goalTrigger = null!;

    protected override void OnCreate() => goalTrigger = GetAbove<GoalTrigger>(true)!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Get<Ball>() is { isThrown: true } ball) goalTrigger.BallEnter(ball, this);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (other.Object.Get<Ball>() is { isThrown: true } ball) goalTrigger.BallExit(ball, this);
    }
}

/// <summary>What stands before a trampoline. Once all its hoops are done, its jumper flies on.</summary>
public class BasePart : Component
{
    private const float Depth = -14, SinkTime = 0.7f, SinkDelay = 1.2f;

    /// <summary>It belongs to both lanes.</summary>
    public bool isBossHoopStand;

    public bool isAI;

    [field: NotStored] public Vector3 Init_Pos { get; private set; }

    [field: NotStored] public Vector3 Init_Rot { get; private set; }

    [field: NotStored] public int mIndex { get; private set; }

    public GoalTrigger[] triggers { get; private set; } = [];

    /// <summary>Whatever balls still do to it, it goes down.</summary>
    protected bool IsSinking { get; private set; }

    private Renderer[] hidden = [];

    protected static LevelEnter Level => DaroVovaEnter.Instance.curLevelEnter!;

    public void init() => (Init_Pos, Init_Rot) = (Transform.Position, Transform.Euler);

    public void initIndex(int index) => mIndex = index;

    public void OnGoalTrigger(GoalTrigger tig) => OnCheckPass(tig);

    public virtual void OnCheckPass(GoalTrigger tig)
    {
        if (triggers.Contains(tig) && triggers.All(trigger => trigger.isTriggered)) Level.MoveToNext(isAI, mIndex);
    }

    /// <summary>Where the next ball should fall.</summary>
    public virtual Vector3 getTigPos() => Nearest(triggers.Where(trigger => !trigger.isTriggered));

    /// <summary>How many hoops are done.</summary>
    public virtual int getCompNum() => triggers.Count(trigger => trigger.isTriggered);

    public virtual void OnReSet()
    {
        foreach (var trigger in triggers) trigger.Reset();
        foreach (var part in hidden) part.Enabled = true;
        hidden = [];
        IsSinking = false;
        Transform.KillTweens();
        Transform.Position = Init_Pos;
        Transform.Euler = Init_Rot;
    }

    /// <summary>Nobody needs it any more, and it would stand before the camera.</summary>
    public void Sink(float delay = SinkDelay)
    {
        IsSinking = true;
        Transform.KillTweens();
        Transform.MoveYTo(Depth, SinkTime).Ease(Ease.QuadIn).Delay(delay);
    }

    /// <summary>The other one still plays at it, but it would stand before the camera.</summary>
    public void Hide()
    {
        if (hidden.Length > 0 || isBossHoopStand) return;
        hidden = [.. Object.GetAllBelow<Renderer>().Where(part => part.Enabled)];
        foreach (var part in hidden) part.Enabled = false;
    }

    protected static Vector3 Nearest(IEnumerable<GoalTrigger> open) =>
        open.Reverse().MaxBy(trigger => trigger.Transform.Position.Z) is { } next ? next.Transform.Position : default;

    /// <summary>There and back, and again, as long as it lives.</summary>
    protected void MyPingPong(Vector3 to, float seconds, Func<Vector3, float, Tween> leg) =>
        leg(to, seconds).Ease(Ease.Linear).OnDone(() => MyPingPong(-to, seconds, leg));

    protected override void OnCreate()
    {
        triggers = [.. Object.GetAllBelow<GoalTrigger>(true)];
        EventManager.Instance.AddListener<GoalTrigger>(EventDefine.GoalTrigger, OnGoalTrigger);
    }
}
