/*
 * Ties two bodies of the 2D library together for the engine's joints and reports the load on the
 * tie. Tie picks the subclass; the base constructor finds the bodies and anchors, then the
 * subclass makes the library's joint through Hold, except for the distance spring, which works
 * without one. Prepare copies limits and motors into the joint. Sum belongs after each small step:
 * it adds up reactions and lets springs push, and Load averages the sums and empties them. Lengths
 * and forces in here are the engine's times LengthFactor, torques times its square.
 */
using nkast.Aether.Physics2D.Dynamics;
using nkast.Aether.Physics2D.Dynamics.Joints;
using Flat = nkast.Aether.Physics2D.Common.Vector2;

namespace Engine;

/// <summary>A joint of the 2D space.</summary>
internal abstract class JointLink2D : JointLink
{
    /// <summary>
    /// In library units, gathered by Sum and Note until Load divides by the count and starts again
    /// from 0.
    /// </summary>
    private Vector3 forceSum;
    private float torqueSum;
    private int sums;
    /// <summary>
    /// Stays null for SpringLink2D, which never calls Hold; Sum then only counts and Dispose has
    /// nothing to remove.
    /// </summary>
    private nkast.Aether.Physics2D.Dynamics.Joints.Joint? library;

    protected readonly Space2D Home;
    protected readonly nkast.Aether.Physics2D.Dynamics.Body OwnBody;
    protected readonly nkast.Aether.Physics2D.Dynamics.Body OtherBody;

    /// <summary>The library's places in the world at the moment of tying.</summary>
    protected readonly Flat First;

    protected readonly Flat Second;

    /// <summary>
    /// Without another body the joint holds on to the space's Ground, so the subclasses need no
    /// case for null.
    /// </summary>
    protected JointLink2D(Joint joint, Space2D space, Rigid2D own, Rigid2D? other) : base(joint, space, own, other)
    {
        (Home, OwnBody, OtherBody) = (space, own.Library, other is null ? space.Ground : other.Library);
        var (first, second) = Anchors(joint);
        (First, Second) = (new Flat(first.X, first.Y) * space.LengthFactor, new Flat(second.X, second.Y) * space.LengthFactor);
    }

    /// <summary>
    /// The type decides, and what no case names becomes a weld. A ball joint shares the hinge,
    /// since turning about z is the one rotation a plane has.
    /// </summary>
    public static JointLink2D Tie(Joint joint, Space2D space, Rigid2D own, Rigid2D? other) => joint switch
    {
        HingeJoint hinge => new HingeLink2D(hinge, space, own, other),
        SliderJoint slider => new SliderLink2D(slider, space, own, other),
        BallJoint ball => new HingeLink2D(ball, space, own, other),
        SpringJoint spring => new SpringLink2D(spring, space, own, other),
        DistanceJoint distance => new DistanceLink2D(distance, space, own, other),
        _ => new FixedLink2D(joint, space, own, other),
    };

    public override void Prepare(float step) { }

    /// <summary>After each small step; <paramref name="inverse"/> is 1 divided by its time.</summary>
    public virtual void Sum(float inverse)
    {
        // Counted before the null check, because forces from Note are divided by this number as
        // well.
        sums++;
        if (library is null) return;
        var force = library.GetReactionForce(inverse);
        forceSum += new Vector3(force.X, force.Y, 0);
        torqueSum += library.GetReactionTorque(inverse);
    }

    public override (Vector3 Force, Vector3 Torque) Load(float step)
    {
        // At least 1, so a Load without a Sum before it does not divide by 0. With a factor of 2
        // and 4 small steps, a force sum of 80 gives 80 / (4 * 2) = 10, and a torque sum of 80
        // gives 80 / (4 * 2 * 2) = 5.
        var count = Math.Max(1, sums) * Home.LengthFactor;
        var load = (forceSum / count, new Vector3(0, 0, torqueSum / (count * Home.LengthFactor)));
        (forceSum, torqueSum, sums) = (default, 0, 0);
        return load;
    }

    public override void Dispose()
    {
        // A joint whose World is null has already left the library's world and must not be removed
        // again.
        if (library is { World: not null }) Home.Library.Remove(library);
    }

    protected T Hold<T>(T made) where T : nkast.Aether.Physics2D.Dynamics.Joints.Joint
    {
        // Must be set before Add, where the library looks at it to filter contacts the two bodies
        // already have.
        made.CollideConnected = LetsThemTouch;
        library = made;
        Home.Library.Add(made);
        return made;
    }

    /// <summary>A spring too strong for the step's length gives what stops the motion, not more.</summary>
    protected static float Ease(float gain) => MathF.Max(1, gain);

    protected void Note(Flat force) => forceSum += new Vector3(force.X, force.Y, 0);
}

internal sealed class FixedLink2D : JointLink2D
{
    /// <summary>
    /// The other body comes first, as the library's body A, so the reference angle is own minus
    /// other. Taken from the present rotations, it makes the weld keep the pose of the moment of
    /// tying.
    /// </summary>
    public FixedLink2D(Joint joint, Space2D space, Rigid2D own, Rigid2D? other) : base(joint, space, own, other) =>
        Hold(new WeldJoint(OtherBody, OwnBody, Second, First, true) { ReferenceAngle = OwnBody.Rotation - OtherBody.Rotation });
}

internal sealed class HingeLink2D : JointLink2D
{
    private readonly Joint tie;
    /// <summary>
    /// Null for a ball joint, which therefore gets neither limits nor a motor.
    /// </summary>
    private readonly HingeJoint? joint;
    private readonly RevoluteJoint hinge;

    public HingeLink2D(Joint joint, Space2D space, Rigid2D own, Rigid2D? other) : base(joint, space, own, other)
    {
        (tie, this.joint) = (joint, joint as HingeJoint);
        hinge = Hold(new RevoluteJoint(OtherBody, OwnBody, Second, First, true) { ReferenceAngle = OwnBody.Rotation - OtherBody.Rotation });
    }

    public override float Way => hinge.JointAngle * (180 / MathF.PI);

    public override void Prepare(float step)
    {
        if (joint is null) return;
        if (joint.Limits is { } limits) hinge.SetLimits(limits.Least * (MathF.PI / 180), limits.Most * (MathF.PI / 180));
        // The library's setters may wake both bodies, so they are called on a change only;
        // otherwise a resting pair might never fall asleep.
        if (hinge.LimitEnabled != joint.Limits.HasValue) hinge.LimitEnabled = joint.Limits.HasValue;
        if (hinge.MotorEnabled != joint.Motor.HasValue) hinge.MotorEnabled = joint.Motor.HasValue;
        if (joint.Motor is { } motor)
        {
            var speed = motor.Speed * (MathF.PI / 180);
            if (hinge.MotorSpeed != speed) hinge.MotorSpeed = speed;
            // Torque is force times length and takes the factor twice: a strength of 5 at a factor
            // of 2 becomes 20.
            var torque = motor.Strength * Home.LengthFactor * Home.LengthFactor;
            if (hinge.MaxMotorTorque != torque) hinge.MaxMotorTorque = torque;
        }
    }

    /// <summary>
    /// Worked out anew in each Sum, so a changed target counts at once. Of a ball joint's target
    /// rotation just the turn about z is used, in degrees.
    /// </summary>
    private Spring? Spring => tie is BallJoint { Spring: { } spring } ball
        ? spring with { Target = Maths.AngleBetween(0, Rotation.ToEuler(ball.Target).Z) }
        : joint?.Spring;

    public override void Sum(float inverse)
    {
        base.Sum(inverse);
        if (Spring is not { } spring) return;
        var (step, factor) = (1 / inverse, Home.LengthFactor * Home.LengthFactor);
        var (strength, damping) = (spring.Strength * factor, spring.Damping * factor);
        var ease = Ease(OwnBody) + Ease(OtherBody);
        if (ease <= 0) return;
        var error = hinge.JointAngle - spring.Target * (MathF.PI / 180);
        // Works with the error expected after this step. At a step of 0.01, an error of 1, no
        // speed, no damping and an ease of 1, a strength of 100 gives -1 undivided. A strength of
        // 1000000 gives -10000, divided by 100: the speed becomes -100, which covers the error in
        // exactly one step instead of shooting past it.
        var impulse = -step * (strength * (error + step * hinge.JointSpeed) + damping * hinge.JointSpeed)
            / Ease(step * (damping + step * strength) * ease);
        // Impulse times ease is the change of speed. Applying an impulse wakes a body, so tiny
        // ones are dropped to let a settled spring sleep.
        if (MathF.Abs(impulse) * ease < 1e-6f) return;
        OwnBody.ApplyAngularImpulse(impulse);
        OtherBody.ApplyAngularImpulse(-impulse);
    }

    private static float Ease(nkast.Aether.Physics2D.Dynamics.Body body)
    {
        // The library gives inertia about the body's origin; taking off mass times squared
        // distance leaves that about the centre of mass. An inertia of 20, a mass of 2 and a
        // centre 3 away leave 20 - 18 = 2.
        var inertia = body.Inertia - body.Mass * body.LocalCenter.LengthSquared();
        return body.BodyType == BodyType.Dynamic && !body.FixedRotation && inertia > 0 ? 1 / inertia : 0;
    }
}

internal sealed class SliderLink2D : JointLink2D
{
    private readonly SliderJoint joint;
    private readonly PrismaticJoint slider;

    public SliderLink2D(SliderJoint joint, Space2D space, Rigid2D own, Rigid2D? other) : base(joint, space, own, other)
    {
        this.joint = joint;
        var axis = joint.Transform.DirectionToWorld(joint.Axis);
        slider = Hold(new PrismaticJoint(OtherBody, OwnBody, Second, First, new(axis.X, axis.Y), true) { ReferenceAngle = OwnBody.Rotation - OtherBody.Rotation });
    }

    public override float Way => slider.JointTranslation / Home.LengthFactor;

    public override void Prepare(float step)
    {
        var factor = Home.LengthFactor;
        if (joint.Limits is { } limits) slider.SetLimits(limits.Least * factor, limits.Most * factor);
        if (slider.LimitEnabled != joint.Limits.HasValue) slider.LimitEnabled = joint.Limits.HasValue;
        if (slider.MotorEnabled != joint.Motor.HasValue) slider.MotorEnabled = joint.Motor.HasValue;
        if (joint.Motor is { } motor)
        {
            if (slider.MotorSpeed != motor.Speed * factor) slider.MotorSpeed = motor.Speed * factor;
            if (slider.MaxMotorForce != motor.Strength * factor) slider.MaxMotorForce = motor.Strength * factor;
        }
    }

    public override void Sum(float inverse)
    {
        base.Sum(inverse);
        // The axis is fixed to the other body and turns with it, so it is taken to the world again
        // each time.
        if (joint.Spring is { } spring)
            Pull(OwnBody, OtherBody, slider.WorldAnchorB, slider.WorldAnchorA, OtherBody.GetWorldVector(slider.LocalXAxis),
                slider.JointTranslation - spring.Target * Home.LengthFactor, spring, 1 / inverse);
    }

    /// <summary>Pulls two points together along an axis as a damped spring does, at any strength.</summary>
    internal static Flat Pull(
        nkast.Aether.Physics2D.Dynamics.Body own, nkast.Aether.Physics2D.Dynamics.Body other, Flat at, Flat otherAt, Flat axis, float error, Spring spring, float step)
    {
        // The change of closing speed for an impulse of 1 along the axis; 0 when neither body is
        // dynamic, and then there is nothing to push.
        var ease = Ease(own, at, axis) + Ease(other, otherAt, axis);
        if (ease <= 0) return Flat.Zero;
        var speed = FlatMaths.Dot(own.GetLinearVelocityFromWorldPoint(at) - other.GetLinearVelocityFromWorldPoint(otherAt), axis);
        var impulse = -step * (spring.Strength * (error + step * speed) + spring.Damping * speed) / Ease(step * (spring.Damping + step * spring.Strength) * ease);
        if (MathF.Abs(impulse) * ease < 1e-6f) return Flat.Zero;
        if (own.BodyType == BodyType.Dynamic) own.ApplyLinearImpulse(axis * impulse, at);
        if (other.BodyType == BodyType.Dynamic) other.ApplyLinearImpulse(axis * -impulse, otherAt);
        // The impulse spread over the step is the force on the own body, which SpringLink2D passes
        // to Note.
        return axis * (impulse / step);
    }

    private static float Ease(nkast.Aether.Physics2D.Dynamics.Body body, Flat at, Flat axis)
    {
        if (body.BodyType != BodyType.Dynamic) return 0;
        var arm = at - body.WorldCenter;
        // An impulse off the centre also turns the body, which makes the point easier to move.
        // With a mass of 2, a lever of 3 and an inertia of 9 the result is 1/2 + 9/9 = 1.5.
        var lever = arm.X * axis.Y - arm.Y * axis.X;
        var inertia = body.Inertia - body.Mass * body.LocalCenter.LengthSquared();
        return 1 / body.Mass + (body.FixedRotation || inertia <= 0 ? 0 : lever * lever / inertia);
    }
}

internal sealed class DistanceLink2D : JointLink2D
{
    public DistanceLink2D(DistanceJoint joint, Space2D space, Rigid2D own, Rigid2D? other) : base(joint, space, own, other)
    {
        // Without a given length the distance at the moment of tying is kept. A rope takes it as a
        // maximum, the other joint as the exact length.
        var length = joint.Length is { } given ? given * space.LengthFactor : (First - Second).Length();
        if (joint.IsRope) Hold(new RopeJoint(OtherBody, OwnBody, Second, First, true) { MaxLength = length });
        else Hold(new nkast.Aether.Physics2D.Dynamics.Joints.DistanceJoint(OtherBody, OwnBody, Second, First, true) { Length = length });
    }
}

/// <summary>Of our own: the library's springs fail when soft, short or without a load.</summary>
internal sealed class SpringLink2D : JointLink2D
{
    private readonly SpringJoint joint;
    /// <summary>
    /// In the body's own coordinates, so that the anchors follow it as it moves and turns.
    /// </summary>
    private readonly Flat ownPlace;
    private readonly Flat otherPlace;

    public SpringLink2D(SpringJoint joint, Space2D space, Rigid2D own, Rigid2D? other) : base(joint, space, own, other)
    {
        this.joint = joint;
        (ownPlace, otherPlace) = (OwnBody.GetLocalPoint(First), OtherBody.GetLocalPoint(Second));
    }

    public override void Sum(float inverse)
    {
        base.Sum(inverse);
        var (own, other) = (OwnBody.GetWorldPoint(ownPlace), OtherBody.GetWorldPoint(otherPlace));
        var way = own - other;
        var length = way.Length();
        var (shortest, longest) = (joint.Shortest * Home.LengthFactor, MathF.Max(joint.Shortest, joint.Longest) * Home.LengthFactor);
        // Slack between the two lengths: with 1 and 3, a length of 4 gives 1, a length of 0.5
        // gives -0.5 and a length of 2 gives 0. A longest below the shortest was raised to it
        // above.
        var error = length > longest ? length - longest : length < shortest ? length - shortest : 0;
        // Anchors on top of each other have no direction, and the division by length below would
        // fail.
        if (error == 0 || length < 1e-6f) return;
        Note(SliderLink2D.Pull(OwnBody, OtherBody, own, other, way / length, error, new(joint.Strength, joint.Damping), 1 / inverse));
    }
}
