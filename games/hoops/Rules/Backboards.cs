/*
 * Runs the stops whose hoop hangs on a board, and the boxes that some of them stand on. A
 * BackboardPart puts itself in order through onFresh, at the start and at a reset; the subclasses
 * call the base version, then start their movement or build their stack. Goals reach the Backboard
 * through its hoop's onBallTrigger. Glass and boxes react to contacts with thrown balls and
 * remember which ones they have counted; the boxes of one stack share that memory in their
 * BoxCtrl.
 */
namespace DaroVova;

/// <summary>A board with its hoop, on whatever carries it.</summary>
public sealed class Backboard : Component
{
    public Emitter? Fx_Goal;
    public GlassBarrier Glass = null!;
    public GoalTrigger Hoop = null!;

    private Transform? FollowTar;
    private float defY;

    /// <summary>
    /// Keeps the height difference of this moment, so both must be in their places before the call.
    /// With tar at 4 and the board at 4.5, defY is -0.5, and OnUpdate holds the board 0.5 above
    /// tar.
    /// </summary>
    public void setFollow(Transform tar) => (FollowTar, defY) = (tar, tar.Position.Y - Transform.Position.Y);

    public void OnGoalTrigger()
    {
        Log.Info("进了");
        if (Fx_Goal != null) Fx_Goal.Play();
        Transform.PunchScale(new(0.05f, -0.06f, 0.05f), 0.35f, 3);
    }

    public void setNeedGlass(bool need) => Glass.Object.SetActive(need);

    public void OnReSet() => Glass.OnReSet();

    protected override void OnStart() => Hoop.onBallTrigger.Add(_ => OnGoalTrigger());

    protected override void OnUpdate()
    {
        if (FollowTar != null) Transform.Position = Transform.Position with { Y = FollowTar.Position.Y - defY };
    }
}

/// <summary>A lid over the ring. It breaks at the second ball.</summary>
public sealed class GlassBarrier : Component, IContactHooks
{
    private const int Hits = 2;

    public SceneObject Glass = null!;
    public SceneObject Crack = null!;

    /// <summary>However often one of them bounces on it, it counts once.</summary>
    private readonly HashSet<Ball> balls = [];

    private int canHitNum = Hits;

    public void OnReSet()
    {
        canHitNum = Hits;
        balls.Clear();
        Fresh();
    }

    protected override void OnStart() => Fresh();

    void IContactHooks.OnContactExit(Contact contact)
    {
        // Counted when the ball leaves, so the lid still throws back the ball that breaks it. Add
        // comes last and is false for a ball already counted.
        if (contact.Other == null || contact.Other.Object.Get<Ball>() is not { isThrown: true } ball || !balls.Add(ball)) return;
        canHitNum--;
        Fresh();
    }

    private void Fresh()
    {
        // Everything follows from canHitNum: 2 is whole, 1 is cracked, and at 0 the collider is
        // off, so that balls pass.
        Get<Collider>()!.Enabled = canHitNum > 0;
        Glass.SetActive(canHitNum > 1);
        Crack.SetActive(canHitNum == 1);
        if (canHitNum == 1) SoundManager.Instance!.PlayGlass_crack();
        if (canHitNum > 0) return;
        World.Effects.Play("chips", Transform.Position);
        SoundManager.Instance!.PlayGlass_break();
    }
}

/// <summary>A part whose hoop hangs on a board; some are closed at first.</summary>
public class BackboardPart : BasePart
{
    public Backboard Board = null!;

    [field: NotStored] public bool NeedGlass { get; set; }

    public override void OnReSet()
    {
        base.OnReSet();
        onFresh();
        Board.OnReSet();
    }

    public virtual void onFresh()
    {
        Board.setNeedGlass(NeedGlass);
        // Ends the movement of the last round, or the one that a subclass starts next would run on
        // top of it.
        Transform.KillTweens();
    }

    protected override void OnStart() => onFresh();
}

public sealed class BackboardFrontBack : BackboardPart
{
    public float mTime = 2;
    public float mDef = 1;

    public override void onFresh()
    {
        // The base goes first: its KillTweens would also end the movement begun below.
        base.onFresh();
        MyPingPong(new(0, 0, mDef), mTime, Transform.MoveBy);
    }
}

public sealed class BackboardUpDown : BackboardPart
{
    public float mTime = 2;
    public float mDef = 2;

    public override void onFresh()
    {
        base.onFresh();
        MyPingPong(new(0, mDef, 0), mTime, Transform.MoveBy);
    }
}

public sealed class BackboardRotateLR : BackboardPart
{
    public float mTime = 1;
    public float mAngle = 30;

    public override void onFresh()
    {
        base.onFresh();
        MyPingPong(new(0, mAngle, 0), mTime, Transform.TurnTo);
    }
}

/// <summary>What stands on boxes that balls can knock out.</summary>
public interface IOnBoxes
{
    /// <summary>From the top.</summary>
    StackBoxType[] CurNorMals { get; set; }
}

public sealed class BackboardWithStackBox : BackboardPart, IOnBoxes
{
    public BoxCtrl Boxes = null!;
    public Transform Follow = null!;

    [field: NotStored] public StackBoxType[] CurNorMals { get; set; } = [];

    public override void onFresh()
    {
        base.onFresh();
        // The boxes come first, as mHeight is only right once they are built. Long over short
        // makes 3, so the board hangs at 4.5 and Follow at 4.
        Boxes.CurNorMals = CurNorMals;
        Boxes.FreshBox();
        Board.Transform.LocalPosition = new(0, Boxes.mHeight + 1.5f, 1.5f);
        Follow.LocalPosition = new(0, Boxes.mHeight + 1, 0);
        // Last, because it measures between the two places just set.
        Board.setFollow(Follow);
    }
}

/// <summary>Builds a stack of boxes.</summary>
public sealed class BoxCtrl : Component
{
    public StackBox Ori_NorMal_Long = null!;
    public StackBox Ori_NorMal_Short = null!;
    public StackBox Ori_NorMal_TNT = null!;

    [field: NotStored] public StackBoxType[] CurNorMals { get; set; } = [];

    [field: NotStored] public float mHeight { get; private set; }

    /// <summary>Each of them knocks out one box.</summary>
    public HashSet<Ball> collisionBalls { get; } = [];

    public void FreshBox()
    {
        ClearChilds(Transform);
        mHeight = 0;
        // The list starts at the top but the stack grows from the ground. For long over short, the
        // short box has its middle at 0.5, the long one at 1 + 1 = 2, and mHeight ends at 3.
        foreach (var kind in CurNorMals.Reverse())
        {
            var (template, height) = kind switch
            {
                StackBoxType.NorMal_Long => (Ori_NorMal_Long, 2),
                StackBoxType.NorMal_Short => (Ori_NorMal_Short, 1),
                _ => (Ori_NorMal_TNT, 1),
            };
            var box = World.Instantiate(template, Transform);
            box.Object.SetActive(true);
            box.Transform.LocalPosition = new(0, mHeight + height / 2f, 0);
            mHeight += height;
        }
    }

    public static void ClearChilds(Transform pt)
    {
        for (var i = pt.ChildCount - 1; i >= 0; i--) pt[i].Object.DestroyNow();
    }
}

/// <summary>One of the boxes. The first one that a ball meets flies out.</summary>
public class StackBox : Component, IContactHooks
{
    private const float Kick = -20, StayTime = 2, ShrinkTime = 0.5f;

    protected BoxCtrl mBoxCtrl { get; private set; } = null!;

    [field: NotStored] public bool wasHit { get; private set; }

    protected override void OnCreate() => mBoxCtrl = GetAbove<BoxCtrl>(true)!;

    protected virtual void Go()
    {
        var body = Get<Body3D>()!;
        // Frozen axes would hold the box against the push, so they are released first. It flies
        // towards -Z, on along the course, and shrinks away between 2 and 2.5 seconds later.
        body.Frozen = Axes.None;
        body.AddForce(new(0, 0, Kick), Push.Impulse);
        Transform.ScaleTo(0, ShrinkTime).Delay(StayTime);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Add spends the ball, so it is asked last, when this box can still go. A ball that only
        // touches a box already hit can still knock out another.
        if (wasHit || contact.Other.Object.Get<Ball>() is not { isThrown: true } ball || !mBoxCtrl.collisionBalls.Add(ball)) return;
        wasHit = true;
        Go();
    }
}

/// <summary>This one takes its neighbours along.</summary>
public sealed class StackBoxTNT : StackBox
{
    private const float Reach = 1;

    protected override void Go()
    {
        // In a stack of short, explosive, short the middles are at 2.5, 1.5 and 0.5: a radius of 1
        // around 1.5 touches both neighbours. An object with several colliders would come up more
        // than once, hence Distinct.
        var near = World.Physics3D.OverlapAll(Probe.Ball(Reach), Transform.Position).Select(other => other.Object)
            .Where(other => other.Name.Contains("StackBox_")).Distinct().ToArray();
        Log.Info($"{near.Length}");
        World.Effects.Play("explosion", Transform.Position);
        SoundManager.Instance!.PlayTNT_explode();
        // Neighbours are destroyed without their Go, so a second explosive box among them does not
        // go off.
        foreach (var box in near)
        {
            Log.Info(box.Name);
            box.Destroy();
        }

        Object.Destroy();
    }
}
