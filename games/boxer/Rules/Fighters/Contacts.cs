namespace RazoRadidEnter;

/// <summary>What a glove or a weapon has struck.</summary>
public readonly record struct Blow(Collider Other, Vector3 Point);

/// <summary>
/// On a hand: finds what it strikes on its way, however fast it goes, and holds on to things while it reaches. It works while it is enabled.
/// </summary>
public sealed class HandContact : Component, IJointHooks
{
    /// <summary>Of a boxing glove.</summary>
    private const float Radius = 0.36f;

    /// <summary>Whatever pulls harder gets away.</summary>
    private const float Grip = 2500;

    /// <summary>Cosine of what one may miss by.</summary>
    private const float LeastAim = 0.6f;

    public RagdollController Owner = null!;
    public bool Left;

    /// <summary>How large the glove is.</summary>
    public float Size = 1;

    /// <summary>Whom it can strike.</summary>
    public int Mask;

    /// <summary>Where a drawn punch was aimed: who stands elsewhere is not struck by it. 0 strikes all round.</summary>
    [NotStored]
    public Vector3 Aim;

    public Action<Blow>? ColliderStay;

    private readonly List<Collider> found = [];
    private BallJoint? hold;
    private Vector3 before;

    /// <summary>Holds something.</summary>
    public bool hasJoint => hold != null;

    private bool IsReaching => Owner.IsReaching(Left ? PunchType.Left : PunchType.Right);

    /// <summary>Holds on to what it has touched, unless that is one of his own side.</summary>
    public void Grab(Blow blow)
    {
        if (hasJoint || !IsReaching || blow.Other.Body is not { IsDestroyed: false } body || body.Object.Tag != Sides.CanBeGrabbed) return;
        if (World.Layers[body.Object.Layer] == Owner.thisPlayerLayer) return;
        hold = Object.Add<BallJoint>();
        hold.Other = body;
        hold.BreakForce = Grip;
        SoundMgr.Instance.PlaySound("snap");
    }

    void IJointHooks.OnJointBreak(Joint joint)
    {
        if (joint == hold) hold = null;
    }

    protected override void OnEnable() => before = Transform.Position;

    protected override void OnDisable()
    {
        if (hold != null) hold.Destroy();
        hold = null;
    }

    protected override void OnFixedUpdate()
    {
        var from = before;
        var to = Transform.Position;
        before = to;
        var way = to - from;
        var radius = Radius * Size;
        var isReaching = IsReaching;
        var length = way.Length();
        var shape = length < 0.01f ? Probe.Ball(radius) : Probe.Capsule(radius, length + 2 * radius, Rotation.Between(Vector3.UnitY, way / length));
        World.Physics3D.OverlapAll(shape, (from + to) / 2, isReaching ? PhysicsSpace.Visible : Mask, into: found);
        if (isReaching)
        {
            foreach (var other in found) Grab(new(other, to));
            return;
        }

        // What stands before somebody is struck in his place.
        var start = Owner.Root.Transform.Position;
        var nearest = default(Collider);
        var point = default(Vector3);
        var least = float.PositiveInfinity;
        foreach (var other in found)
        {
            var place = other.ClosestPoint(start);
            var distance = Vector3.DistanceSquared(place, start);
            if (distance < least && IsAhead(other.Transform.Position - start))
            {
                nearest = other;
                point = place;
                least = distance;
            }
        }

        if (nearest != null) ColliderStay?.Invoke(new(nearest, point));
    }

    private bool IsAhead(Vector3 way) => Aim == default || Vector3.Dot(way with { Y = 0 }, Aim) > LeastAim * (way with { Y = 0 }).Length();
}

/// <summary>Under a fighter's feet: knows when they touch the floor again after a jump.</summary>
public sealed class FeetContact : Component
{
    public RagdollController Owner = null!;

    protected override void OnFixedUpdate()
    {
        if (Owner.inAir && !Owner.Figure.IsInAir) Owner.PlayerLanded();
    }
}

/// <summary>On trunk and head: whatever they run into is heard and raises dust, and a hard bump throws him over.</summary>
public sealed class ImpactContact : Component, IContactHooks
{
    /// <summary>A bump of this speed raises as much dust as there can be.</summary>
    private const float HardestBump = 12;

    public RagdollController Owner = null!;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Gloves tell by themselves what they do.
        if (contact.Speed <= Owner.ImpactForce || contact.OtherObject.Get<HandContact>() != null) return;
        if (Owner.canBeKnockoutByImpact && contact.Speed > Owner.requiredForceToBeKO && Owner.balanced)
        {
            Owner.ActivateRagdoll();
            Play(Owner.Hits, 1);
        }

        var force = Math.Min(1, contact.Speed / HardestBump);
        Play(Owner.Impacts, force);
        if (World.Layers[contact.OtherObject.Layer] == Sides.Floor) ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, contact.Point, 0.4f + 0.6f * force);
    }

    private void Play(string[] sounds, float volume) => SoundMgr.Instance.PlaySound(World.Dice.Pick(sounds), volume);
}
