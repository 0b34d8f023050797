using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

internal sealed class Rigid3D : Rigid
{
    /// <summary>Bodies on joints are kept below this speed: then no heap of them ever bursts.</summary>
    private const float FastestJoined = 80;

    private readonly Space3D space;
    private readonly RigidBody body;
    private Vector3 free = Vector3.One;
    private float fastestSpin = 50;
    private float reach = float.MaxValue;

    public Rigid3D(Space3D space, Transform place, Body? settings, int number) : base(space, place, settings, number)
    {
        this.space = space;
        body = space.Library.CreateRigidBody();
        body.Tag = this;
        body.MotionType = settings is null ? MotionType.Static : MotionType.Dynamic;
    }

    public RigidBody Library => body;

    public override bool IsAwake => body.IsActive && body.MotionType != MotionType.Static;

    public override bool IsNumber
    {
        get
        {
            ref var data = ref body.Data;
            return float.IsFinite(((Vector3)data.Position).LengthSquared() + ((Quaternion)data.Orientation).LengthSquared()
                + ((Vector3)data.Velocity).LengthSquared() + ((Vector3)data.AngularVelocity).LengthSquared());
        }
    }

    protected override Vector3 PresentCenter => (Vector3)body.Data.Position / space.LengthFactor;

    public override void Wake()
    {
        if (body.MotionType != MotionType.Static) body.SetActivationState(true);
    }

    public override void Sleep()
    {
        // What still moves would not let the others sleep either.
        (body.Data.Velocity, body.Data.AngularVelocity) = (default, default);
        body.SetActivationState(false);
    }

    public override void Retrieve()
    {
        foreach (var contact in body.Contacts.ToArray()) space.Library.Remove(contact);
        Halt(body);
        SetPose(Position, Rotation);
    }

    /// <summary>Also something that never moves has a velocity in there.</summary>
    public static void Halt(RigidBody body) => (body.Data.Velocity, body.Data.AngularVelocity) = (default, default);

    public override Vector3 SpinFrom(Vector3 impulse)
    {
        var factor = space.LengthFactor;
        return (Vector3)JVector.Transform((JVector)(impulse * factor * factor), body.Data.InverseInertiaWorld);
    }

    /// <summary>As the library has it: in metres, in the middle of a step.</summary>
    public Vector3 VelocityAt(Vector3 point)
    {
        ref var data = ref body.Data;
        return (Vector3)data.Velocity + Vector3.Cross(data.AngularVelocity, point - (Vector3)data.Position);
    }

    /// <summary>Some of its axes are frozen.</summary>
    public bool IsHeld => IsDynamic && body.AllowedMotion != MotionAxes.All;

    /// <summary>What its centre would yield without frozen axes.</summary>
    public float FreeYield => IsDynamic ? 1 / Body!.UsedMass : 0;

    /// <summary>How much faster an impulse of 1 makes its centre.</summary>
    public float Yield(Vector3 way) => IsDynamic ? Vector3.Dot((Vector3)body.Data.InverseMassVector * way, way) : 0;

    /// <summary>The same for a point.</summary>
    public float Yield(Vector3 point, Vector3 way)
    {
        if (!IsDynamic) return 0;
        ref var data = ref body.Data;
        var arm = point - (Vector3)data.Position;
        var spin = (Vector3)JVector.Transform((JVector)Vector3.Cross(arm, way), data.InverseInertiaWorld);
        return Vector3.Dot((Vector3)data.InverseMassVector * way + Vector3.Cross(spin, arm), way);
    }

    public void Hit(Vector3 point, Vector3 impulse)
    {
        if (!IsDynamic) return;
        ref var data = ref body.Data;
        data.Velocity += (JVector)((Vector3)data.InverseMassVector * impulse);
        data.AngularVelocity += JVector.Transform((JVector)Vector3.Cross(point - (Vector3)data.Position, impulse),
            data.InverseInertiaWorld);
    }

    public override void Dispose()
    {
        foreach (var shape in body.Shapes) space.Disown(shape);
        foreach (var collider in Colliders) ((Collider3D)collider).Shapes.Clear();
        space.Library.Remove(body);
    }

    public override void Settle()
    {
        var mass = new MassSum();
        foreach (var collider in Colliders)
            if (!collider.IsTrigger) ((Collider3D)collider).Weigh(ref mass);
        if (mass.IsEmpty)
            foreach (var collider in Colliders) ((Collider3D)collider).Weigh(ref mass);

        var center = Body is null ? default : Body.CenterOfMass is { } given ? given * Scale : mass.Center;
        var isShifted = center != Center;
        Center = center;
        foreach (var collider in Colliders) Arrange((Collider3D)collider, isShifted);
        if (isShifted) SetPose(Position, Rotation);
        if (Body is not null) body.SetMassInertia(mass.Around(Center, Body.UsedMass, space.LengthFactor, JointCount > 0 ? LeastInertia : 0), Body.UsedMass);
        reach = Reach();
    }

    protected override void Detach(Collider collider)
    {
        var shapes = ((Collider3D)collider).Shapes;
        foreach (var shape in shapes)
        {
            space.Disown(shape);
            body.RemoveShape(shape, MassInertiaUpdateMode.Preserve);
        }

        shapes.Clear();
        Wake();
    }

    protected override void Apply(Body settings, float step)
    {
        var kind = (MotionType)settings.Kind;
        if (body.MotionType != kind)
        {
            body.MotionType = kind;
            // Only what others move must be convex.
            foreach (var collider in Colliders)
                if (collider is MeshCollider) collider.Refresh();
        }

        var allowed = (MotionAxes)(~(int)settings.Frozen >> 1) & MotionAxes.All;
        if (body.AllowedMotion != allowed) body.AllowedMotion = allowed;
        var before = free;
        free = Engine.Body.FreeAxes((int)settings.Frozen >> 1);
        // Old touches would go on to push along an axis that is frozen now.
        if (free != before)
            foreach (var contact in body.Contacts.ToArray()) space.Library.Remove(contact);
        body.Damping = (Damping(settings.Drag, step), Damping(settings.SpinDrag, step));
        body.DeactivationTime = settings.CanSleep ? TimeSpan.FromSeconds(0.5) : TimeSpan.FromDays(1000);
        // What hangs on a joint may swing slowly for long.
        var calm = settings.RestSpeed > 0 ? settings.RestSpeed : JointCount > 0 ? 0.01f : 0.04f;
        body.DeactivationThreshold = (calm, calm);
        fastestSpin = settings.FastestSpin * MathF.PI / 180;
        Settle();
    }

    protected override void SetPose(Vector3 position, Quaternion rotation)
    {
        rotation = Quaternion.Normalize(rotation);
        position = (position + Vector3.Transform(Center, rotation)) * space.LengthFactor;
        WakeNeighbours();
        if (body.MotionType == MotionType.Kinematic)
        {
            // The library's own way forgets all touches, and what lies on a moving thing would hop.
            (body.Data.Orientation, body.Data.Position) = (rotation, position);
            foreach (var shape in body.Shapes) space.Library.DynamicTree.Update(shape);
            return;
        }

        body.Orientation = rotation;
        body.Position = position;
    }

    protected override void SetMotion(Vector3 velocity, Vector3 spin)
    {
        if (body.MotionType == MotionType.Static) return;
        body.Velocity = velocity * space.LengthFactor;
        body.AngularVelocity = spin;
    }

    /// <summary>The library would let a new force act one step late, so its result is written where the library keeps it.</summary>
    protected override void Push(Body settings, float step)
    {
        ref var data = ref body.Data;
        var factor = space.LengthFactor;
        var part = step / Space3D.SmallSteps;
        var gain = space.Gravity * settings.GravityShare;
        if (settings.HasForces)
        {
            Wake();
            var (force, torque, spinGain) = settings.TakeForces();
            gain += force / settings.UsedMass;
            data.DeltaAngularVelocity = (SpinFrom(torque) + spinGain) * part;
        }

        data.DeltaVelocity = gain * free * (factor * part);
        var isFast = settings.Detection == Detection.Continuous || ((Vector3)data.Velocity).LengthSquared() * step * step > reach * reach;
        if (isFast != body.EnableCcd) body.EnableCcd = isFast;
    }

    protected override void Read(out Vector3 position, out Quaternion rotation, out Vector3 velocity, out Vector3 spin)
    {
        ref var data = ref body.Data;
        if (JointCount > 0) Clamp(ref data.Velocity, FastestJoined);
        Clamp(ref data.AngularVelocity, fastestSpin);
        rotation = data.Orientation;
        position = (Vector3)data.Position / space.LengthFactor - Vector3.Transform(Center, rotation);
        velocity = (Vector3)data.Velocity / space.LengthFactor;
        spin = data.AngularVelocity;
    }

    private static void Clamp(ref JVector value, float most)
    {
        var length = value.LengthSquared();
        if (length > most * most) value *= most / MathF.Sqrt(length);
    }

    /// <summary>The library does so only for a body that sleeps itself, and what never moves counts as awake for a while.</summary>
    private void WakeNeighbours()
    {
        foreach (var contact in body.Contacts)
        {
            contact.Body1.SetActivationState(true);
            contact.Body2.SetActivationState(true);
        }

        foreach (var joint in body.Constraints)
        {
            joint.Body1.SetActivationState(true);
            joint.Body2.SetActivationState(true);
        }
    }

    /// <summary>The share lost in a step, such that no drag turns a motion round.</summary>
    private static float Damping(float drag, float step) => 1 - 1 / (1 + MathF.Max(drag, 0) * step);

    /// <summary>Shapes sit around the centre of mass, because that is where the library's bodies are.</summary>
    private void Arrange(Collider3D collider, bool isShifted)
    {
        var shapes = collider.Shapes;
        var factor = space.LengthFactor;
        var fit = collider.Fit with { Center = (collider.Fit.Center - Center) * factor, Scale = collider.Fit.Scale * factor };
        if (isShifted && shapes is [TransformedShape moved])
        {
            moved.Translation = fit.Center;
            return;
        }

        if (isShifted && shapes.Count > 0) Detach(collider);
        if (shapes.Count > 0) return;
        collider.Make(fit, IsDynamic);
        foreach (var shape in shapes)
        {
            space.Own(shape, collider);
            body.AddShape(shape, MassInertiaUpdateMode.Preserve);
        }
    }

    /// <summary>A body that goes further than this in a step could pass through something.</summary>
    private float Reach()
    {
        var least = float.MaxValue;
        foreach (var collider in Colliders)
            foreach (var shape in ((Collider3D)collider).Shapes)
            {
                Vector3 size = shape.WorldBoundingBox.Max - shape.WorldBoundingBox.Min;
                least = MathF.Min(least, MathF.Min(size.X, MathF.Min(size.Y, size.Z)));
            }

        return least / 4;
    }
}
