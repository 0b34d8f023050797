namespace VedivavAzo;

public enum MoveWay
{
    Move,
    Rotate,
}

public enum PutWay
{
    /// <summary>A lever: once flipped it stays so.</summary>
    Trigger,

    /// <summary>A button: only as long as something lies on it.</summary>
    Press,
}

/// <summary>A part that goes to its other place while all of its buttons are pressed, and back.</summary>
public class Mechanism : Component
{
    private const float Turning = 30, Near = 1;

    private Vector3 oriPoint;
    private bool moved, rotating;
    private Tween? tween;

    public List<MButton> mbts = [];
    public Transform moveGo = null!;
    public MoveWay moveWay;

    /// <summary>Seconds.</summary>
    public float moveTime = 1;

    /// <summary>What it turns about, and where it goes to.</summary>
    public Transform point1 = null!, point2 = null!;

    public virtual void PutDownCheck() => Move(mbts.TrueForAll(static button => button.PutDown));

    public void Move(bool putDown)
    {
        moved = !putDown;
        tween?.Kill();
        if (moveWay == MoveWay.Rotate) rotating = true;
        else tween = moveGo.MoveTo(putDown ? point2.Position : oriPoint, moveTime);
        World.Sounds.Play("winch loop", 0.5f);
    }

    protected override void OnCreate()
    {
        oriPoint = moveGo.Position;
        foreach (var button in mbts) button.mechanism = this;
    }

    protected override void OnUpdate()
    {
        if (!rotating) return;
        var from = moveGo.Position - point1.Position;
        var to = (moved ? oriPoint : point2.Position) - point1.Position;
        var rest = Maths.SignedAngle(from.AsVector2(), to.AsVector2());
        var step = Math.Clamp(rest, -Turning * Clock.Delta, Turning * Clock.Delta);
        var turn = Rotation.About(Vector3.UnitZ, step);
        moveGo.Position = point1.Position + Vector3.Transform(from, turn);
        moveGo.Rotation = turn * moveGo.Rotation;
        rotating = MathF.Abs(rest) >= Near;
    }
}

/// <summary>Something that hands, feet and props press.</summary>
public class MButton : Component, ITriggerHooks
{
    private const float Down = -0.15f, Flipped = 30, Quick = 0.2f;

    private readonly HashSet<Collider> on = [];
    private Tween? tween;

    /// <summary>Its cap or lever.</summary>
    public Transform btn = null!;

    public PutWay putWay;

    /// <summary>Shines while it is pressed.</summary>
    public SceneObject? glow;

    [NotStored] public Mechanism? mechanism;

    [field: NotStored]
    public bool PutDown
    {
        get;
        set
        {
            field = value;
            // Its own tween only: another one may be half-way.
            tween?.Kill();
            if (putWay == PutWay.Press) tween = btn.LocalMoveYTo(value ? Down : 0, Quick);
            else if (value) tween = btn.LocalTurnTo(Rotation.About(Vector3.UnitZ, Flipped), Quick);
            if (glow != null) glow.SetActive(value);
            World.Sounds.Play("click 3", 0.7f);
            if (mechanism != null) mechanism.PutDownCheck();
        }
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!Counts(other)) return;
        on.Add(other);
        if (!PutDown) PutDown = true;
    }

    // Whoever lets it up finds it pressed again.
    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (putWay == PutWay.Press && !PutDown && on.Contains(other)) PutDown = true;
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (on.Remove(other)) LetUp();
    }

    protected override void OnCreate()
    {
        if (glow != null) glow.SetActive(false);
    }

    protected override void OnUpdate()
    {
        // What was used up on it lies there no more.
        if (on.RemoveWhere(static other => other == null) > 0) LetUp();
    }

    private void LetUp()
    {
        if (on.Count == 0 && putWay == PutWay.Press && PutDown) PutDown = false;
    }

    private static bool Counts(Collider other) => other.Object.Layer is LayerManager.Limb or LayerManager.Prop;
}

/// <summary>While it is held, a spring arm can be dragged.</summary>
public sealed class MButtonExtend : MButton
{
    public LimbsCtrl extendLimb = null!;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        extendLimb.CanDrag = PutDown;
    }
}

/// <summary>Opens for whoever brings the key, for ever.</summary>
public sealed class Lock : Mechanism, ITriggerHooks
{
    public SceneObject closeLock = null!, openLock = null!;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Tag != TagManager.Key || !closeLock.IsSelfActive) return;
        if (other.GetAbove<Prop>() is { IsDestroyed: false } key) key.Remove();
        closeLock.SetActive(false);
        openLock.SetActive(true);
        AudioManager.Instance!.PlayEffectAC("OpenLock", false);
        World.Effects.Play("stars", Transform.Position);
        Move(true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        openLock.SetActive(false);
    }
}

/// <summary>A crank: a hand that goes round its middle winds a part up or down, or turns it.</summary>
public sealed class Reel : Component, ITriggerHooks
{
    public enum MoveAxis
    {
        X,
        Y,
    }

    private const float Least = 0.5f, TurnShare = 0.1f;

    /// <summary>What it turns.</summary>
    public Transform center = null!;

    public Transform moveGo = null!, LULimit = null!, RDLimit = null!;
    public MoveWay moveWay;
    public MoveAxis moveAxis = MoveAxis.Y;

    private LimbsCtrl? limb;

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (limb == null && other.Object.Layer == LayerManager.Limb && other.Get<LimbsCtrl>() is { isDraging: true } hand) limb = hand;
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (limb != null && other.Transform == limb.Transform) limb = null;
    }

    protected override void OnUpdate()
    {
        if (limb == null) return;
        if (!limb.isDraging)
        {
            limb = null;
            return;
        }

        var from = (Transform.Position - center.Position).AsVector2();
        var to = (limb.Transform.Position - center.Position).AsVector2();
        var angle = Maths.SignedAngle(from, to);
        center.Rotation = Rotation.About(Vector3.UnitZ, angle) * center.Rotation;
        if (MathF.Abs(angle) <= Least) return;
        if (moveWay == MoveWay.Rotate)
        {
            moveGo.Rotation = Rotation.About(Vector3.UnitZ, angle * TurnShare) * moveGo.Rotation;
            return;
        }

        var step = -MathF.Sign(angle) * Clock.Delta;
        var place = moveGo.Position;
        moveGo.Position = moveAxis == MoveAxis.Y
            ? place with { Y = Math.Clamp(place.Y + step, RDLimit.Position.Y, LULimit.Position.Y) }
            : place with { X = Math.Clamp(place.X + step, LULimit.Position.X, RDLimit.Position.X) };
    }
}

/// <summary>Carries a part round its points, for ever.</summary>
public sealed class SliderWay : Component
{
    private const float Near = 0.1f;

    public Transform[] points = [];
    public Transform moveGo = null!;

    /// <summary>Units a second.</summary>
    public float moveTime = 5;

    private Tween? tween;

    public int moveCount { get; private set; }

    /// <summary>From point to point by tweens, from this one on.</summary>
    public void AutoMove(int point)
    {
        moveCount = point < points.Length ? point : 0;
        tween?.Kill();
        var goal = points[moveCount].Position;
        tween = moveGo.MoveTo(goal, Vector3.Distance(moveGo.Position, goal) / moveTime).Ease(Ease.Linear).OnDone(() =>
        {
            Log.Info("完成");
            AutoMove(moveCount + 1);
        });
    }

    protected override void OnUpdate()
    {
        if (moveGo == null || points.Length == 0 || tween is not null) return;
        if (Vector3.Distance(moveGo.Position, points[moveCount].Position) < Near) moveCount = (moveCount + 1) % points.Length;
        moveGo.Position = Maths.Approach(moveGo.Position, points[moveCount].Position, moveTime * Clock.Delta);
    }
}
