namespace VedivavAzo;

/// <summary>A hand or foot at the end of a limb: it holds on to something, is dragged, or hangs.</summary>
public sealed class LimbsCtrl : Component
{
    /// <summary>How much of the gravity a hand or foot feels that holds on to nothing.</summary>
    public const float HangingShare = 0.25f;

    private const float Larger = 1.3f, Fastest = 10, Near = 0.05f, LetGo = 0.3f, QuickStart = 10, SlowStart = 2;

    private Vector3 movePos;
    private float timer, size = 1;

    public Body3D rig = null!;
    public ParticleRope rope = null!;
    public SoftTube tube = null!;
    public LimbsTrigger trigger = null!;

    /// <summary>Its glove or shoe, which points away from the trunk.</summary>
    public Transform figure = null!;

    /// <summary>A spring arm minds no saw.</summary>
    public bool isExtendZhuanzi;

    /// <summary>A foot stands as it stands.</summary>
    public bool isFoot;

    /// <summary>What it carries.</summary>
    [NotStored] public Prop? prop;

    public bool isDraging { get; private set; }

    [field: NotStored] public bool CanDrag { get; set; } = true;

    /// <summary>Nothing of it is left at the trunk.</summary>
    public bool IsTorn { get; private set; }

    public bool IsHolding => !isDraging && rig.Kind == BodyKind.Kinematic;

    private RopeTie Attachment => rope.Ties[^1];

    public void OnPointerDown()
    {
        if (!CanDrag)
        {
            // It shakes its head: there is nothing else to hold him.
            figure.SpinBy(new(0, 0, 6), 0.08f).PingPong(5);
            World.Sounds.Play("error", 0.5f);
            return;
        }

        isDraging = true;
        timer = 0;
        size = Larger;
        Attachment.Pulls = false;
        movePos = Transform.Position;
        World.Sounds.Play("pop 2", 0.6f);
        GameSigns.HideHint(World);
    }

    public void OnDrag()
    {
        if (!isDraging) return;
        rig.Kind = BodyKind.Dynamic;
        rig.GravityShare = 0;
        var eye = World.MainCamera!;
        var finger = eye.ScreenToWorld(new(World.Input.Position, eye.WorldToScreen(Transform.Position).Z));
        movePos = finger with { Z = Transform.Position.Z };
    }

    public void OnPointerUp()
    {
        if (!isDraging) return;
        isDraging = false;
        size = 1;
        Attachment.Pulls = true;
        rig.GravityShare = HangingShare;
        trigger.catchBoundary = null;
        trigger.CheckBoundary();
        World.Sounds.Play(IsHolding ? "snap" : "boing", 0.4f);
        if (rig.Kind != BodyKind.Kinematic && prop != null) PutDown();
    }

    /// <summary>What it would hold on to on its way to a place; nothing is at the origin.</summary>
    public Vector3 RayCheckBoundary(Vector3 to) =>
        World.Physics3D.Ray(Transform.Position, Vector3.Normalize(to - Transform.Position), 10, 1 << LayerManager.Boundary, triggers: false)?.Point ?? default;

    public void PutDown()
    {
        if (prop == null) return;
        var carried = prop;
        prop = null;
        carried.PutDown();
    }

    /// <summary>The limb has torn off at the trunk; it hangs where its end holds on.</summary>
    public void Tear()
    {
        rope.Cut(0);
        IsTorn = true;
        World.Sounds.Play("boing", 0.6f);
    }

    protected override void OnFixedUpdate()
    {
        if (!isDraging || rig.Kind == BodyKind.Kinematic) return;
        var way = movePos - Transform.Position;
        var far = way.Length();
        if (far < Near) timer = 0;
        var isStuck = trigger.catchBoundary != null;
        if (far < Near || isStuck && far < LetGo)
        {
            rig.Velocity = default;
            return;
        }

        timer += Clock.FixedStep * (isStuck ? SlowStart : QuickStart);
        // No faster than it gets there within a step.
        rig.Velocity = way / far * MathF.Min(Fastest * MathF.Min(timer, 1), far / Clock.FixedStep);
    }

    protected override void OnLateUpdate()
    {
        figure.LocalScale = Vector3.Lerp(figure.LocalScale, new(size), Clock.Share(20));
        if (isFoot && !isDraging) return;
        var last = rope.Positions;
        var way = last[^1] - last[^3];
        if (way.LengthSquared() > 1e-6f)
            figure.Rotation = Rotation.Blend(figure.Rotation, Rotation.About(Vector3.UnitZ, MathF.Atan2(-way.X, way.Y) * 180 / MathF.PI), Clock.Share(14));
    }
}

/// <summary>What a hand feels round itself: surfaces to hold on to, and things to carry.</summary>
public sealed class LimbsTrigger : Component, ITriggerHooks
{
    private readonly List<Collider> near = [];
    private Vector3 boundaryOffset;

    public LimbsCtrl limb = null!;
    public SphereCollider room = null!;

    /// <summary>The end of a spring arm holds on to nothing.</summary>
    public bool isExtended;

    /// <summary>What it holds on to. It goes where that goes.</summary>
    [NotStored] public Transform? catchBoundary;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!limb.isDraging) return;
        if (other.Object.Layer == LayerManager.Boundary && catchBoundary == null) Grab(other);
        else if (other.Object.Layer == LayerManager.Prop && limb.prop == null && other.GetAbove<Prop>() is { IsDestroyed: false } prop) HoldProp(prop);
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (limb.isDraging && catchBoundary == other.Transform) catchBoundary = null;
    }

    public void HoldProp(Prop prop)
    {
        if (prop.inHand) return;
        limb.prop = prop;
        prop.HoldProp(Transform);
    }

    /// <summary>Holds on if there is something, else hangs.</summary>
    public void CheckBoundary()
    {
        if (!isExtended)
        {
            near.Clear();
            World.Physics3D.OverlapAll(Probe.Ball(room.Radius * 1.15f), Transform.Position, 1 << LayerManager.Boundary, triggers: false, near);
            if (near.Count > 0)
            {
                if (catchBoundary == null) catchBoundary = near[0].Transform;
                Hold();
            }
            else
            {
                limb.rig.Kind = BodyKind.Dynamic;
                catchBoundary = null;
            }
        }

        PlayerCtrl.Instance!.CheckIK();
    }

    protected override void OnStart() => CheckBoundary();

    protected override void OnUpdate()
    {
        if (catchBoundary == null || limb.isDraging || limb.rig.Kind != BodyKind.Kinematic) return;
        limb.Transform.Position = catchBoundary.ToWorld(boundaryOffset);
    }

    private void Hold()
    {
        limb.rig.Kind = BodyKind.Kinematic;
        boundaryOffset = catchBoundary!.ToLocal(limb.Transform.Position);
    }

    private void Grab(Collider other)
    {
        catchBoundary = other.Transform;
        World.Sounds.Play("hook catch", 0.6f);
        limb.figure.PunchScale(new Vector3(-0.25f), 0.2f);
    }
}
