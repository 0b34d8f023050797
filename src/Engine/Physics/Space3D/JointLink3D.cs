/*
 * Ties two bodies, or one body and the world, with constraints of Jitter and keeps these in line
 * with the settings of the engine's joint. Tie picks the link, whose constructor makes the lasting
 * constraints; Prepare then passes on changed limits, motors and springs and makes motors and
 * servos when first needed. Sum gathers the impulses after a small step, Load turns them into
 * force and torque for the whole step, and Dispose removes the constraints. The library gets
 * lengths times LengthFactor and counts angles and distances the opposite way to the joints, hence
 * the many minus signs.
 */
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A joint of the 3D space: one or several constraints of the library.</summary>
internal abstract class JointLink3D : JointLink
{
    /// <summary>
    /// Filled by Constrain, so that Dispose finds each constraint, including those made late in
    /// Prepare.
    /// </summary>
    private readonly List<Constraint> parts = [];
    private Vector3 forceSum;
    private Vector3 torqueSum;

    protected readonly Space3D Home;

    /// <summary>The library's places in the world at the moment of tying.</summary>
    protected readonly JVector First;

    protected readonly JVector Second;

    /// <summary>
    /// The base ties the anchors down before a derived constructor runs, so First and Second are
    /// ready for its constraints.
    /// </summary>
    protected JointLink3D(Joint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        Home = space;
        var (first, second) = Anchors(joint);
        (First, Second) = (first * space.LengthFactor, second * space.LengthFactor);
    }

    /// <summary>
    /// A joint of a kind not listed here is held fast.
    /// </summary>
    public static JointLink3D Tie(Joint joint, Space3D space, Rigid own, Rigid? other) => joint switch
    {
        HingeJoint hinge => new HingeLink3D(hinge, space, own, other),
        SliderJoint slider => new SliderLink3D(slider, space, own, other),
        BallJoint ball => new BallLink3D(ball, space, own, other),
        SpringJoint spring => new SpringLink3D(spring, space, own, other),
        DistanceJoint distance => new DistanceLink3D(distance, space, own, other),
        _ => new FixedLink3D(joint, space, own, other),
    };

    public override void Prepare(float step) { }

    /// <summary>
    /// Impulse summed over a step and divided by its length is the mean force: 4 impulses of 0.5 in
    /// 0.02 seconds give 2 / 0.02 = 100, with the sign turned. Torque holds length squared, so the
    /// factor is taken out twice. Reading empties the sums, so a second call in the same step gives
    /// zero; step must be above zero.
    /// </summary>
    public override (Vector3 Force, Vector3 Torque) Load(float step)
    {
        var factor = Home.LengthFactor;
        var load = (forceSum / -(step * factor), torqueSum / -(step * factor * factor));
        (forceSum, torqueSum) = (default, default);
        return load;
    }

    /// <summary>The library knows what a joint held in its last small step only.</summary>
    public void Sum() => Read(ref forceSum, ref torqueSum);

    public override void Dispose()
    {
        // Constraints that the library has already let go of are no longer valid and must not be
        // removed again.
        foreach (var part in parts)
            if (part.IsValid) Home.Library.Remove(part);
    }

    protected abstract void Read(ref Vector3 force, ref Vector3 torque);

    /// <summary>
    /// The own body comes first and the other second, on which all signs here rest. Without another
    /// body the library's NullBody stands in for the world. The caller must still initialize what
    /// it gets.
    /// </summary>
    protected T Constrain<T>() where T : Constraint, new()
    {
        var made = Home.Library.CreateConstraint<T>(((Rigid3D)Own).Library, Other is Rigid3D other ? other.Library : Home.Library.NullBody);
        parts.Add(made);
        return made;
    }

    /// <summary>The softest that is still firm: harder ones make taut chains hum.</summary>
    protected BallSocket Socket()
    {
        var socket = Constrain<BallSocket>();
        // Initialize puts both anchors at First; setting the second one afterwards lets the socket
        // draw together anchors that lay apart when tied.
        socket.Initialize(First);
        socket.Anchor2 = Second;
        // Goes by the lighter dynamic body: masses of 2 and 10 give 1e-4 / 2 = 5e-5. A missing or
        // immovable other counts as endlessly heavy and so drops out.
        socket.Softness = 1e-4f / MathF.Min(Own.Body!.UsedMass, Other is { IsDynamic: true } ? Other.Body!.UsedMass : float.MaxValue);
        return socket;
    }

    /// <summary>
    /// The point is in the library's lengths while Position is in the engine's, so only the latter
    /// is scaled. ToWorld undoes this exactly.
    /// </summary>
    protected Vector3 ToLocal(Rigid rigid, Vector3 point) => Vector3.Transform(point - rigid.Position * Home.LengthFactor, Quaternion.Inverse(rigid.Rotation));

    protected Vector3 ToWorld(Rigid rigid, Vector3 point) => Vector3.Transform(point, rigid.Rotation) + rigid.Position * Home.LengthFactor;

    /// <summary>
    /// An axis left at zero becomes X, since normalizing it would give NaN.
    /// </summary>
    protected JVector World(Joint joint, Vector3 axis) => joint.Transform.DirectionToWorld(axis == default ? Vector3.UnitX : Vector3.Normalize(axis));

    /// <summary>The values that make a servo an exact damped spring at any strength.</summary>
    protected static (float Softness, float Bias) Soften(Spring spring, float step)
    {
        // Strength 100 and damping 10 with a step of 0.02 and, say, 4 small steps: firmness is 10
        // + 0.005 * 100 = 10.5, softness 1 / 10.5 = 0.095 and bias 0.02 * 100 / 10.5 = 0.19. The
        // lower bound keeps both finite when strength and damping are zero; the bias is then zero.
        var small = step / Space3D.SmallSteps;
        var firmness = MathF.Max(spring.Damping + small * spring.Strength, 1e-6f);
        return (1 / firmness, step * spring.Strength / firmness);
    }
}

internal sealed class FixedLink3D : JointLink3D
{
    private readonly BallSocket socket;
    private readonly FixedAngle angle;

    public FixedLink3D(Joint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        socket = Socket();
        angle = Constrain<FixedAngle>();
        // Takes the turn between the bodies at this moment as the one to keep.
        angle.Initialize();
    }

    protected override void Read(ref Vector3 force, ref Vector3 torque)
    {
        force += socket.Impulse;
        torque += angle.Impulse;
    }
}

internal sealed class HingeLink3D : JointLink3D
{
    private readonly HingeJoint joint;
    private readonly BallSocket socket;
    private readonly HingeAngle angle;
    /// <summary>
    /// Kept in the frame of the own body, so that a motor or servo made later gets the axis as it
    /// lies by then.
    /// </summary>
    private readonly JVector axis;
    private Limits? limits;
    private AngularMotor? motor;
    private TwistServo? servo;

    /// <summary>The servo counts from where it was made.</summary>
    private float servoStart;

    public HingeLink3D(HingeJoint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        (this.joint, axis) = (joint, Vector3.Transform(World(joint, joint.Axis), Quaternion.Inverse(own.Rotation)));
        socket = Socket();
        angle = Constrain<HingeAngle>();
        angle.Initialize(Axis, AngularLimit.Full);
        (angle.LimitSoftness, angle.LimitBias) = (1e-5f, 0.2f);
    }

    /// <summary>As it lies now.</summary>
    private JVector Axis => Vector3.Transform(axis, Own.Rotation);

    /// <summary>
    /// In degrees, and turned round from the library's angle, like the limits, speed and target
    /// below.
    /// </summary>
    public override float Way => -(float)angle.Angle * (180 / MathF.PI);

    public override void Prepare(float step)
    {
        // Told only on a change. A joint that starts without limits matches the null here and
        // keeps the full range from the constructor.
        if (limits != joint.Limits)
        {
            limits = joint.Limits;
            // Turning the sign also swaps the ends: limits from -30 to 90 become -90 to 30.
            angle.Limit = limits is { } set ? AngularLimit.FromDegree(-set.Most, -set.Least) : AngularLimit.Full;
        }

        if (joint.Motor is { } drive)
        {
            if (motor is null) (motor = Constrain<AngularMotor>()).Initialize(Axis);
            var speed = -drive.Speed * (MathF.PI / 180);
            // A sleeping body would not notice the new speed.
            if (motor.TargetVelocity != speed) Own.Wake();
            motor.TargetVelocity = speed;
            motor.MaximumTorque = drive.Strength * Home.LengthFactor * Home.LengthFactor;
        }
        else if (motor is not null)
        {
            // The motor stays tied without strength and is used again if the joint gets one back.
            motor.MaximumTorque = 0;
        }

        if (joint.Spring is { } spring)
        {
            if (servo is null)
            {
                (servo = Constrain<TwistServo>()).Initialize(Axis);
                servoStart = Way;
            }

            (servo.Softness, servo.Bias) = Soften(spring, step);
            // Made at a Way of 10 with a target of 30, the servo must go to 10 - 30 = -20, which
            // raises Way by 20. The clamp keeps the angle within half a turn.
            servo.TargetAngle = JAngle.FromDegree(Math.Clamp(servoStart - spring.Target, -180, 180));
            servo.MaximumTorque = float.PositiveInfinity;
        }
        else if (servo is not null)
        {
            servo.MaximumTorque = 0;
        }
    }

    protected override void Read(ref Vector3 force, ref Vector3 torque)
    {
        force += socket.Impulse;
        // The library measures this angle by its half.
        torque += (Vector3)angle.Impulse / 2;
    }
}

internal sealed class SliderLink3D : JointLink3D
{
    private readonly SliderJoint joint;
    private readonly PointOnLine line;
    private readonly FixedAngle angle;
    private readonly JVector axis;
    /// <summary>
    /// Both anchors in the frames of their bodies, in the library's lengths. Without another body,
    /// otherPlace is a place in the world.
    /// </summary>
    private readonly Vector3 ownPlace;
    private readonly Vector3 otherPlace;
    private Limits? limits;
    private LinearMotor? motor;
    private LinearAxisServo? servo;

    public SliderLink3D(SliderJoint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        (this.joint, axis) = (joint, Vector3.Transform(World(joint, joint.Axis), Quaternion.Inverse(own.Rotation)));
        line = Constrain<PointOnLine>();
        line.Initialize(Axis, First, Second, LinearLimit.Full);
        (ownPlace, otherPlace) = (ToLocal(own, First), other is null ? Second : ToLocal(other, Second));
        angle = Constrain<FixedAngle>();
        angle.Initialize();
    }

    /// <summary>As it lies now.</summary>
    private JVector Axis => Vector3.Transform(axis, Own.Rotation);

    public override float Way => -line.Distance / Home.LengthFactor;

    public override void Prepare(float step)
    {
        var factor = Home.LengthFactor;
        if (limits != joint.Limits)
        {
            limits = joint.Limits;
            // The anchors are taken where they are now, not where they were when tied, so Way goes
            // on from the same zero after the limits change. Limits from 0 to 2 become -2 to 0,
            // times the factor.
            line.Initialize(Axis, ToWorld(Own, ownPlace), Other is null ? otherPlace : ToWorld(Other, otherPlace),
                limits is { } set ? new(-set.Most * factor, -set.Least * factor) : LinearLimit.Full);
            Own.Wake();
        }

        if (joint.Motor is { } drive)
        {
            if (motor is null) (motor = Constrain<LinearMotor>()).Initialize(Axis, Axis);
            if (motor.TargetVelocity != -drive.Speed * factor) Own.Wake();
            motor.TargetVelocity = -drive.Speed * factor;
            motor.MaximumForce = drive.Strength * factor;
        }
        else if (motor is not null)
        {
            motor.MaximumForce = 0;
        }

        if (joint.Spring is { } spring)
        {
            // Starts from the same two anchors as the line, so its target needs no starting value
            // taken off, unlike the hinge's.
            if (servo is null) (servo = Constrain<LinearAxisServo>()).Initialize(Axis, ToWorld(Own, ownPlace), Other is null ? otherPlace : ToWorld(Other, otherPlace));
            (servo.Softness, servo.Bias) = Soften(spring, step);
            servo.TargetPosition = -spring.Target * factor;
            servo.MaximumForce = float.PositiveInfinity;
        }
        else if (servo is not null)
        {
            servo.MaximumForce = 0;
        }
    }

    protected override void Read(ref Vector3 force, ref Vector3 torque)
    {
        force += line.Impulse;
        torque += angle.Impulse;
    }
}

internal sealed class BallLink3D : JointLink3D
{
    private readonly BallJoint joint;
    private readonly BallSocket socket;
    /// <summary>
    /// How the other body was turned as seen from the own one when tied; the spring's target is
    /// counted from here.
    /// </summary>
    private readonly Quaternion tied;
    private AngularServo? servo;

    public BallLink3D(BallJoint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        this.joint = joint;
        socket = Socket();
        var axis = World(joint, joint.Axis);
        // Cone and twist are read at tying only, the spring at each Prepare. A cone of zero or
        // less means no limit, and a wide one is cut at 179 degrees.
        if (joint.Cone > 0) Constrain<ConeLimit>().Initialize(axis, AngularLimit.FromDegree(0, MathF.Min(joint.Cone, 179)));
        if (joint.Twist is { } twist) Constrain<TwistAngle>().Initialize(axis, axis, AngularLimit.FromDegree(-twist.Most, -twist.Least));
        tied = Quaternion.Inverse(own.Rotation) * (other is null ? Quaternion.Identity : other.Rotation);
    }

    public override void Prepare(float step)
    {
        if (joint.Spring is { } spring)
        {
            if (servo is null) (servo = Constrain<AngularServo>()).Initialize();
            (servo.Softness, servo.Bias) = Soften(spring, step);
            // The library measures this angle by its half.
            servo.Bias *= 2;
            // A target without any turn leaves just the tied pose, to which the spring then
            // returns.
            servo.TargetRelativeOrientation = Quaternion.Normalize(Quaternion.Inverse(joint.Target) * tied);
            servo.MaximumTorque = float.PositiveInfinity;
        }
        else if (servo is not null)
        {
            servo.MaximumTorque = 0;
        }
    }

    protected override void Read(ref Vector3 force, ref Vector3 torque)
    {
        force += socket.Impulse;
        // The servo exists only once a spring was set.
        if (servo is not null) torque += servo.Impulse;
    }
}

internal sealed class DistanceLink3D : JointLink3D
{
    private readonly DistanceLimit rod;

    public DistanceLink3D(DistanceJoint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        rod = Constrain<DistanceLimit>();
        var now = (First - Second).Length();
        // The library counts from the distance at tying: 5 now and a length of 3 give -2. Without
        // a length the present distance stays.
        var change = joint.Length is { } length ? length * space.LengthFactor - now : 0;
        // A rope has only its upper end held: the lower one, -now - 1, would be a length of -1,
        // which cannot be reached. A rod has both ends at the same value.
        rod.Initialize(First, Second, joint.IsRope ? new(-now - 1, change) : new(change, change));
        rod.Softness = 1e-4f / Own.Body!.UsedMass;
    }

    protected override void Read(ref Vector3 force, ref Vector3 torque) => force += Along(rod);

    internal static Vector3 Along(DistanceLimit rod)
    {
        Vector3 way = rod.Anchor2 - rod.Anchor1;
        // Anchors in one place have no direction, and normalizing would give NaN.
        return way == default ? default : Vector3.Normalize(way) * rod.Impulse;
    }
}

internal sealed class SpringLink3D : JointLink3D
{
    private readonly SpringJoint joint;
    private readonly DistanceLimit pull;
    /// <summary>
    /// NaN differs from every number, so the first Prepare sets the range in any case.
    /// </summary>
    private (float, float) range = (float.NaN, float.NaN);

    public SpringLink3D(SpringJoint joint, Space3D space, Rigid own, Rigid? other) : base(joint, space, own, other)
    {
        this.joint = joint;
        pull = Constrain<DistanceLimit>();
        pull.Initialize(First, Second);
    }

    public override void Prepare(float step)
    {
        if (range != (joint.Shortest, joint.Longest))
        {
            range = (joint.Shortest, joint.Longest);
            var (factor, now) = (Home.LengthFactor, (pull.Anchor1 - pull.Anchor2).Length());
            // Counted from the present distance: at 5, a range of 2 to 4 becomes -3 to -1. A
            // longest below the shortest is raised to it. Softness and bias are set after this, so
            // that Initialize cannot undo them.
            pull.Initialize(pull.Anchor1, pull.Anchor2, new(joint.Shortest * factor - now, MathF.Max(joint.Shortest, joint.Longest) * factor - now));
            Own.Wake();
        }

        (pull.Softness, pull.Bias) = Soften(new(joint.Strength, joint.Damping), step);
    }

    protected override void Read(ref Vector3 force, ref Vector3 torque) => force += DistanceLink3D.Along(pull);
}
