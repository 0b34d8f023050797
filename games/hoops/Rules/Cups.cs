/*
 * Runs the stops with baskets that keep the ball, the last stop that both lanes share, and the
 * trampolines. A Cup destroys the ball that its hoop reports and stays full until OnReSet. A
 * Turntable asks whether its cups are full, BossHoopStand on which side its arms are; both do so
 * in OnCheckPass and tell Level.MoveToNext who goes on. A reset runs downwards, from the part to
 * its lifts or arms and on to their baskets.
 */
namespace DaroVova;

/// <summary>A basket that keeps the ball.</summary>
public sealed class Cup : Component
{
    public Emitter? Fx_Goal;
    public GoalTrigger Hoop = null!;

    private Transform? FollowTar;
    private float defY;

    [field: NotStored] public bool isFull { get; private set; }

    public void OnGoalTrigger(Ball ball)
    {
        ball.Object.Destroy();
        if (Fx_Goal != null) Fx_Goal.Play();
        Transform.PunchScale(new(0.12f, -0.15f, 0.12f), 0.4f, 3);
        isFull = true;
    }

    public void OnReSet() => isFull = false;

    public void setFollow(Transform tar) => (FollowTar, defY) = (tar, tar.Position.Y - Transform.Position.Y);

    protected override void OnStart() => Hoop.onBallTrigger.Add(OnGoalTrigger);

    protected override void OnUpdate()
    {
        if (FollowTar != null) Transform.Position = Transform.Position with { Y = FollowTar.Position.Y - defY };
    }
}

public sealed class CupWithStackBox : BasePart, IOnBoxes
{
    public Cup Basket = null!;
    public BoxCtrl Boxes = null!;
    public Transform Follow = null!;

    [field: NotStored] public StackBoxType[] CurNorMals { get; set; } = [];

    public void onFresh()
    {
        // The stack comes first, as its height places the rest. Two boxes of height 1 put the
        // basket at 2.05 and Follow at 2.5; setFollow then keeps the basket 0.45 below Follow.
        Boxes.CurNorMals = CurNorMals;
        Boxes.FreshBox();
        Basket.Transform.LocalPosition = new(0, Boxes.mHeight + 0.05f, 0);
        Follow.LocalPosition = new(0, Boxes.mHeight + 0.5f, 0);
        Basket.setFollow(Follow);
    }

    public override void OnReSet()
    {
        base.OnReSet();
        onFresh();
        Basket.OnReSet();
    }

    protected override void OnStart() => onFresh();
}

/// <summary>Three baskets on a disc. A ball in one brings the next.</summary>
public sealed class Turntable : BasePart
{
    private const float Third = 120, TurnTime = 0.5f;

    private Cup[] cups = [];

    /// <summary>In thirds; the last turn may still be going on.</summary>
    private int turns;

    public void OnGoalTrigger()
    {
        if (IsSinking) return;
        Log.Info("旋转");
        Transform.KillTweens();
        // The angle is counted from zero, not from where the disc is now. A second hit in mid-turn
        // ends the first turn and heads for 240, so the disc still comes to rest on a whole third.
        Transform.TurnTo(new Vector3(0, ++turns * Third, 0), TurnTime);
        foreach (var trigger in triggers) trigger.Reset();
    }

    public override void OnCheckPass(GoalTrigger tig)
    {
        // Turning is not enough: another ball in a cup that is already full brings nobody further.
        if (triggers.Contains(tig) && Array.TrueForAll(cups, cup => cup.isFull)) Level.MoveToNext(isAI, mIndex);
    }

    public override Vector3 getTigPos() => Nearest(cups.Where(cup => !cup.isFull).Select(cup => cup.Hoop));

    public override int getCompNum() => cups.Count(cup => cup.isFull);

    public override void OnReSet()
    {
        base.OnReSet();
        Transform.Euler = default;
        turns = 0;
        foreach (var cup in cups) cup.OnReSet();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        cups = [.. Object.GetAllBelow<Cup>(true)];
    }

    protected override void OnStart()
    {
        foreach (var trigger in triggers) trigger.onBallTrigger.Add(_ => OnGoalTrigger());
    }
}

/// <summary>Baskets that stand still.</summary>
public sealed class GroupCup : BasePart
{
    public override void OnReSet()
    {
        base.OnReSet();
        foreach (var cup in Object.GetAllBelow<Cup>()) cup.OnReSet();
    }
}

public sealed class GroupLifts : BasePart
{
    public override void OnReSet()
    {
        base.OnReSet();
        foreach (var lift in Object.GetAllBelow<Lifting>()) lift.OnReSet();
    }
}

public sealed class GroupLiftCup : BasePart
{
    public override void OnReSet()
    {
        base.OnReSet();
        foreach (var lift in Object.GetAllBelow<LiftofCup>()) lift.OnReSet();
    }
}

/// <summary>
/// Names the end that a lift comes from, not the one it goes to: High moves down, Low moves up.
/// </summary>
public enum LiftingState
{
    High,
    Low,
}

/// <summary>Carries a basket up and down.</summary>
public sealed class Lifting : Component
{
    public Transform moveObj = null!;
    public Cup Basket = null!;
    public LiftingState mState;
    public float Speed = 1;
    public float MaxY = 1.5f;
    public float MinY = 0.2f;

    private LiftingState InitState;

    public void setMyState() => moveObj.LocalPosition = moveObj.LocalPosition with { Y = mState == LiftingState.High ? MaxY : MinY };

    public void OnReSet()
    {
        mState = InitState;
        setMyState();
        Basket.OnReSet();
    }

    protected override void OnCreate()
    {
        // Noted before anything moves, since mState changes at both ends and OnReSet needs the one
        // it began with.
        InitState = mState;
        setMyState();
    }

    protected override void OnUpdate()
    {
        var y = moveObj.LocalPosition.Y;
        var step = Speed * Clock.Delta;
        if (mState == LiftingState.High)
        {
            // Max gives back MinY itself once the step would pass it, so the comparison with == is
            // exact. With the default values a leg is 1.3 long and takes 1.3 seconds.
            y = MathF.Max(MinY, y - step);
            if (y == MinY) mState = LiftingState.Low;
        }
        else
        {
            y = MathF.Min(MaxY, y + step);
            if (y == MaxY) mState = LiftingState.High;
        }

        moveObj.LocalPosition = moveObj.LocalPosition with { Y = y };
    }
}

/// <summary>Carries a basket to and fro.</summary>
public sealed class LiftofCup : Component
{
    public Transform moveObj = null!;
    public Cup Basket = null!;

    /// <summary>Seconds for each leg.</summary>
    public float mTime = 2;

    /// <summary>Half of its way.</summary>
    public float mDef = 1;

    public void OnReSet()
    {
        onFresh();
        Basket.OnReSet();
    }

    protected override void OnStart() => onFresh();

    private void onFresh()
    {
        // The old tween ends first, or it would go on pulling moveObj away from the middle.
        moveObj.KillTweens();
        moveObj.LocalPosition = default;
        MyPingPong(new(0, 0, mDef));
    }

    /// <summary>
    /// Each leg starts the next with the sign turned, until the tweens are killed. By default the
    /// first goes from 0 to 1 in 2 seconds, and later ones from 1 to -1 in the same time, twice as
    /// fast.
    /// </summary>
    private void MyPingPong(Vector3 to) => moveObj.LocalMoveTo(to, mTime).Ease(Ease.Linear).OnDone(() => MyPingPong(-to));
}

public enum BossHoopStandPartState
{
    Left,
    Right,
}

/// <summary>The last stop of both lanes: whoever sends all its baskets over to the other side is through.</summary>
public sealed class BossHoopStand : BasePart
{
    private BossHoopStandPart[] parts = [];

    public override void OnCheckPass(GoalTrigger tig)
    {
        if (!triggers.Contains(tig)) return;
        // mState changes when the ball goes in, not when the arm has arrived, so an arm still
        // turning counts on its new side. With one arm left and one right, a hit on the right one
        // makes both left, and the player is through.
        var allLeft = Array.TrueForAll(parts, part => part.mState == BossHoopStandPartState.Left);
        var allRight = Array.TrueForAll(parts, part => part.mState == BossHoopStandPartState.Right);
        Log.Info($"{allLeft}   {allRight}");
        // The side is named here and not taken from isAI, because one stand serves both lanes.
        if (allLeft) Level.MoveToNext(false, mIndex);
        if (allRight) Level.MoveToNext(true, mIndex);
    }

    /// <summary>Only the other one asks: what hangs on his side.</summary>
    public override Vector3 getTigPos() => Nearest(parts.Where(part => part.mState == BossHoopStandPartState.Left).Select(part => part.Hoop));

    public override void OnReSet()
    {
        base.OnReSet();
        foreach (var part in parts) part.OnReSet();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        parts = [.. Object.GetAllBelow<BossHoopStandPart>(true)];
    }
}

/// <summary>An arm with a basket. Left is the other one's lane, right is the player's.</summary>
public sealed class BossHoopStandPart : Component
{
    private const float TurnTime = 0.5f, Tilt = 30;

    public BossHoopStandPartState mState;
    public GoalTrigger Hoop = null!;
    public Cup Basket = null!;

    private BossHoopStandPartState InitState;

    private Vector3 Pose => mState == BossHoopStandPartState.Left ? default : new(0, 180, 0);

    /// <summary>Of the basket. On both sides it is open towards those who throw.</summary>
    private Vector3 Lean => new(mState == BossHoopStandPartState.Left ? Tilt : -Tilt, 0, 0);

    public void OnGoalTrigger()
    {
        Log.Info("旋转");
        mState = mState == BossHoopStandPartState.Left ? BossHoopStandPartState.Right : BossHoopStandPartState.Left;
        // Only after this half second does OnRoateteOver reset the hoop and empty the basket.
        Transform.TurnTo(Pose, TurnTime).OnDone(OnRoateteOver);
        // Half a turn about Y reverses the arm's own X axis, so -30 on the right leans the same
        // way in the world as 30 on the left.
        Basket.Transform.LocalTurnTo(Lean, TurnTime);
    }

    public void OnReSet()
    {
        mState = InitState;
        // A turn in progress must end before Stand sets the pose, or it would carry the arm off
        // again. OnRoateteOver is then called directly, without waiting for a turn.
        Transform.KillTweens();
        Basket.Transform.KillTweens();
        Stand();
        OnRoateteOver();
    }

    protected override void OnCreate()
    {
        InitState = mState;
        Stand();
    }

    protected override void OnStart() => Hoop.onBallTrigger.Add(_ => OnGoalTrigger());

    private void Stand() => (Transform.Euler, Basket.Transform.LocalEuler) = (Pose, Lean);

    private void OnRoateteOver()
    {
        Hoop.Reset();
        Basket.OnReSet();
    }
}

/// <summary>A stop. Balls fly over it, and not through those ahead.</summary>
public sealed class Trampoline : Component
{
    public bool canStopBall = true;
    public bool isAI;

    /// <summary>Switched on as long as it stops balls.</summary>
    public SceneObject Stop = null!;

    /// <summary>They give way.</summary>
    public Transform[] Mats = [];

    /// <summary>
    /// Flag and Stop belong together: setting canStopBall alone would leave the collider as it was.
    /// </summary>
    public void setCanStopBall(bool canstop)
    {
        canStopBall = canstop;
        Stop.SetActive(canstop);
    }

    public void Give()
    {
        foreach (var mat in Mats) mat.Punch(new(0, -0.3f, 0), 0.6f, 3);
    }
}

/// <summary>
/// Destroys what is named like a ball, unless its Ball says that it is still held. Without a Ball
/// component it goes too, since null does not match the pattern.
/// </summary>
public sealed class TrampolineStopColloder : Component, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // Whoever flies by keeps what he holds.
        if (other.Name.Contains("Ball") && other.Object.Get<Ball>() is not { isThrown: false }) other.Object.Destroy();
    }
}

/// <summary>The end of the course.</summary>
public sealed class PartEnd : Component;
