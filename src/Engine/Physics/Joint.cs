namespace Engine;

/// <summary>How far something may go: degrees for angles, else units.</summary>
[Stored]
public record struct Limits(float Least, float Most);

/// <summary>Keeps a speed with at most this force or torque: degrees a second for angles, else units a second.</summary>
[Stored]
public record struct Motor(float Speed, float Strength);

/// <summary>Pulls back to a target: degrees for angles, else units. Strength is force for each unit, or torque for each radian.</summary>
[Stored]
public record struct Spring(float Strength, float Damping, float Target = 0);

/// <summary>
/// Ties the body on its object, or the nearest above, to another one. It holds while it is enabled; everything may be changed
/// at any time. Take a class derived from this one. All but <see cref="BallJoint"/>'s limits work in 2D as well.
/// </summary>
public abstract class Joint : Component
{
    /// <summary>The other body; without one it is pinned to the world.</summary>
    [field: Stored]
    public Body? Other { get; set => Change(ref field, value); }

    /// <summary>Where it sits on its object.</summary>
    [field: Stored]
    public Vector3 Anchor { get; set => Change(ref field, value); }

    /// <summary>Where it sits on the other body's object, or in the world without one; null takes the place of this
    /// side when they are tied, or the other object's own where the joint keeps things apart.</summary>
    [field: Stored]
    public Vector3? OtherAnchor { get; set => Change(ref field, value); }

    /// <summary>Whether the two bodies still bump into each other.</summary>
    [field: Stored]
    public bool LetsThemTouch { get; set => Change(ref field, value); }

    /// <summary>It breaks when it has to hold more; see <see cref="IJointHooks"/>.</summary>
    public float BreakForce = float.PositiveInfinity;

    /// <inheritdoc cref="BreakForce"/>
    public float BreakTorque = float.PositiveInfinity;

    private PhysicsSpace? space;
    internal JointLink? Link;
    internal bool IsChanged;

    /// <summary>Its own body.</summary>
    public Body? Body => Object.GetAbove<Body>(inactive: true);

    /// <summary>What it had to hold in the last step.</summary>
    public Vector3 Force { get; internal set; }

    /// <inheritdoc cref="Force"/>
    public Vector3 Torque { get; internal set; }

    protected override void OnEnable() => Join();

    protected override void OnDisable()
    {
        Force = default;
        Torque = default;
        space?.Remove(this);
        space = null;
    }

    /// <summary>Enters the space of its body; the body may come after the joint.</summary>
    internal void Join()
    {
        if (space is not null || !IsActive || Body is not { } body) return;
        IsChanged = true;
        space = body.Space;
        space.Add(this);
    }

    private protected void Change<T>(ref T setting, T value)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value)) return;
        setting = value;
        IsChanged = true;
    }
}
