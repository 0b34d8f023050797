using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>What ropes hang from or press on, as they see it during a step: in units, while the library counts in metres.</summary>
internal sealed class RopeBody
{
    /// <summary>A sleeping body wakes when it is pulled with this share of its weight.</summary>
    private const float WakingPull = 0.1f;

    private RigidBody? library;
    private float factor;
    private Vector3 inertiaX;
    private Vector3 inertiaY;
    private Vector3 inertiaZ;
    private Vector3 twist;

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; }
    public Vector3 Velocity { get; private set; }
    public Vector3 Spin { get; private set; }

    /// <summary>0 for what ropes cannot move.</summary>
    public float InverseMass { get; private set; }

    /// <summary>What the ropes did to it in a small step.</summary>
    public Vector3 Impulse { get; set; }

    /// <summary>A rope that touches it is on the move.</summary>
    public bool IsStirred { get; set; }

    /// <summary>It was pushed out of its sleep.</summary>
    public bool IsWoken { get; private set; }

    public void Follow(RigidBody body, float lengthFactor)
    {
        library = body;
        factor = lengthFactor;
        IsStirred = false;
        IsWoken = false;
        Read();
    }

    /// <summary>Something that only code moves goes evenly during the step.</summary>
    public void Lead(Vector3 from, Vector3 to, float seconds)
    {
        library = null;
        Position = from;
        Rotation = Quaternion.Identity;
        InverseMass = 0;
        IsStirred = false;
        IsWoken = false;
        Velocity = (to - from) / seconds;
        Spin = default;
    }

    public bool IsAwake => library is { MotionType: MotionType.Dynamic, IsActive: true };

    /// <summary>Unless whoever was told of the step has taken it away.</summary>
    public void Wake()
    {
        if (library is { Handle.IsZero: false }) library.SetActivationState(true);
    }

    /// <summary>Before a small step.</summary>
    public void Read()
    {
        Impulse = default;
        twist = default;
        if (library is null) return;
        ref var data = ref library.Data;
        Position = (Vector3)data.Position / factor;
        Rotation = data.Orientation;
        (Velocity, Spin) = library.IsActive ? ((Vector3)data.Velocity / factor, (Vector3)data.AngularVelocity) : default;
        // What may only go some ways holds a rope fast.
        var free = (Vector3)data.InverseMassVector;
        InverseMass = IsAwake && free is { X: > 0, Y: > 0, Z: > 0 } ? 1 / library.Mass : 0;
        if (InverseMass == 0) return;
        Velocity += (Vector3)data.DeltaVelocity / factor;
        var inertia = data.InverseInertiaWorld;
        var scale = factor * factor;
        inertiaX = new Vector3(inertia.M11, inertia.M12, inertia.M13) * scale;
        inertiaY = new Vector3(inertia.M21, inertia.M22, inertia.M23) * scale;
        inertiaZ = new Vector3(inertia.M31, inertia.M32, inertia.M33) * scale;
    }

    /// <summary>After it, the library's contacts and joints see at once what the ropes did.</summary>
    public void Write(float seconds)
    {
        if (library is null || Impulse == default) return;
        if (InverseMass > 0)
        {
            library.Data.Velocity += (JVector)(Impulse * (InverseMass * factor));
            library.Data.AngularVelocity += (JVector)Turn(twist);
        }
        else if (IsStirred && library.MotionType == MotionType.Dynamic)
        {
            IsWoken |= Impulse.Length() > WakingPull * 9.81f / factor * library.Mass * seconds;
        }
    }

    public void Advance(float seconds)
    {
        Position += Velocity * seconds;
        Rotate(Spin * seconds);
    }

    public Vector3 PointAt(Vector3 local) => Position + Vector3.Transform(local, Rotation);

    public Vector3 VelocityAt(Vector3 arm) => Velocity + Vector3.Cross(Spin, arm);

    /// <summary>How much faster an impulse makes the place where it acts.</summary>
    public Vector3 Yield(Vector3 arm, Vector3 impulse) => impulse * InverseMass + Vector3.Cross(Turn(Vector3.Cross(arm, impulse)), arm);

    public void Push(Vector3 arm, Vector3 impulse, float seconds)
    {
        Impulse += impulse;
        if (InverseMass == 0) return;
        var turning = Vector3.Cross(arm, impulse);
        twist += turning;
        var gain = impulse * InverseMass;
        var spinGain = Turn(turning);
        Velocity += gain;
        Spin += spinGain;
        Position += gain * seconds;
        Rotate(spinGain * seconds);
    }

    private Vector3 Turn(Vector3 v) => new(Vector3.Dot(inertiaX, v), Vector3.Dot(inertiaY, v), Vector3.Dot(inertiaZ, v));

    private void Rotate(Vector3 angle)
    {
        if (angle != default) Rotation = Quaternion.Normalize(Rotation + new Quaternion(angle, 0) * Rotation * 0.5f);
    }
}
