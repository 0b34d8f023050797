using Engine.Lua;

namespace ZoDoziruZoveravi;

/// <summary>Whoever can be knocked over. The blow goes on pushing him for a moment, and he takes along whomever he falls on.</summary>
public abstract class Mortal : Component
{
    private const float Blow = 120, Push = 150, Shove = 5, Middle = 1, WatchDelay = 1, AtRest = 0.05f;

    /// <summary>A knock as fast as this is too much.</summary>
    public float collideMaxVel = 2;

    /// <summary>How long a blow goes on pushing.</summary>
    public float forceTime = 0.4f;

    /// <summary>His joints and muscles; who has none just breaks.</summary>
    public Figure? activeRagdoll;

    /// <summary>What others feel of him once he falls: it goes where his trunk goes.</summary>
    public Body2D? deadCollider2D;

    private Vector3 deadForce, deadPoint;
    private float forceTimer;
    private bool isDeadForce, isDeadTrigger = true;

    public bool isDead { get; protected set; }

    /// <summary>As it was before the last step.</summary>
    public Vector2 rigidVelocity { get; private set; }

    /// <summary>The trunk.</summary>
    public Body3D ragdollRootRd => activeRagdoll!.Trunk.Body;

    protected static LevelGameController Level => LevelGameController.Instance!;

    /// <summary>Lets him fall: the body on which he stood is nobody's any more.</summary>
    public void ActivateRagdoll()
    {
        if (activeRagdoll == null) return;
        Get<Body2D>()!.Enabled = false;
        activeRagdoll.GoLimp();
        foreach (var part in activeRagdoll.Parts) part.Body.Detection = Detection.Continuous;
        ragdollRootRd.Frozen = Axes.MoveZ;
        ragdollRootRd.AddForceAt(deadForce * Blow, deadPoint, Engine.Push.Impulse);
        isDeadForce = true;
        forceTimer = forceTime;
        CallLater(CloseContinuousDetect, WatchDelay);
        if (deadCollider2D == null) return;
        deadCollider2D.Transform.Position = Trunk;
        deadCollider2D.Object.SetActive(true);
    }

    /// <summary>What the blow was like, and where it hit.</summary>
    public void ApplyDeadForce(Vector3 force, Vector3 point) => (deadForce, deadPoint) = (force, point);

    /// <summary>From now on he is watched until he lies still.</summary>
    public void CloseContinuousDetect() => isDeadTrigger = false;

    protected override void OnFixedUpdate()
    {
        if (!isDead)
        {
            if (Get<Body2D>() is { } body) rigidVelocity = body.Velocity.AsVector2();
            return;
        }

        if (activeRagdoll == null || activeRagdoll.State != FigureState.Limp) return;
        if (isDeadForce)
        {
            ragdollRootRd.AddForceAt(deadForce * (Push * forceTimer / forceTime), deadPoint);
            forceTimer -= Clock.FixedStep;
            isDeadForce = forceTimer > 0;
        }

        if (deadCollider2D == null || !deadCollider2D.Enabled) return;
        deadCollider2D.MoveTo(Trunk);
        if (isDeadTrigger || ragdollRootRd.Velocity.Length() > AtRest) return;
        isDeadTrigger = true;
        deadCollider2D.Enabled = false;
        foreach (var part in activeRagdoll.Parts) part.Body.Detection = Detection.Discrete;
    }

    /// <summary>How hard a touch was: whoever is fast hurts, even if he only brushes by.</summary>
    protected float Knock(in Contact contact)
    {
        var speed = MathF.Max(contact.Speed, rigidVelocity.Length());
        var other = contact.Other.Object;
        if (other.Tag == LevelGameController.deadTag) return MathF.Max(speed, other.Get<Body2D>()!.Velocity.Length());
        var struck = StruckObject.Of(other);
        return struck == null ? speed : MathF.Max(speed, struck.rigidVelocity.Length());
    }

    /// <summary>A touch throws him back, though not far.</summary>
    protected Vector3 AwayFrom(in Contact contact)
    {
        var way = (Transform.Position + new Vector3(0, Middle, 0) - contact.Point) with { Z = 0 };
        return way == default ? Vector3.UnitY * Shove : Vector3.Normalize(way) * Shove;
    }

    private Vector3 Trunk => ragdollRootRd.Transform.Position with { Z = 0 };
}

/// <summary>On a part of somebody that rays find, but the line does not: a feeler that sticks out.</summary>
[BareName]
public sealed class BodyCollider2D : Component
{
    public StruckObject parent = null!;
}
