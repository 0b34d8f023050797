namespace Engine;

internal abstract partial class Rigid
{
    /// <summary>What code moves faster than this was put elsewhere: it sweeps nothing away.</summary>
    private const float FastestCarrier = 60;

    /// <summary>Radians in a step: who turned further faces about, and swings at nobody.</summary>
    private const float WidestSwing = 1.5f;

    /// <summary>After this long without a move it has stopped.</summary>
    private const int IdleSteps = 10;

    /// <summary>How much of its distance to the true pose a smooth one makes up in a step.</summary>
    private const float Approach = 0.1f;

    // A kinematic body that code moves from frame to frame: steps see one frame's way or two, which would shake off whatever
    // lies on it. So the solver sees it go evenly beside its true pose, which everybody else sees.
    private Vector3 evenPosition;
    private Quaternion evenRotation = Quaternion.Identity;
    private Vector3 knownPosition;
    private Quaternion knownRotation = Quaternion.Identity;
    private Vector3 ledWay;
    private Vector3 carry;
    private Vector3 carrySpin;
    private int idleSteps = IdleSteps;

    /// <summary>The part of a dynamic body's velocity that only serves to reach a place in one step.</summary>
    private Vector3 moveVelocity;

    /// <summary>Its motion before the step, to tell how fast things met.</summary>
    public Vector3 OldVelocity { get; private set; }

    public Vector3 OldSpin { get; private set; }

    /// <summary>Of a point where the library sees it now, when the step may have taken both further.</summary>
    public Vector3 OldVelocityAt(Vector3 point) => Body is null ? default : OldVelocity + Vector3.Cross(OldSpin, point - PresentCenter);

    /// <summary>Hands the library what was asked for since the last step.</summary>
    public void BeforeStep(float step)
    {
        var settings = Body!;
        if (settings.IsChanged)
        {
            settings.IsChanged = false;
            Apply(settings, step);
            Wake();
        }

        if (settings.Kind == BodyKind.Dynamic) Drive(settings, step);
        else if (settings.Kind == BodyKind.Kinematic) Lead(settings, step);
        else settings.IsPushed = false;
        WasAwake = IsAwake;
    }

    /// <summary>Takes the result of a step to the transform. Bodies above this one have done so before.</summary>
    public void AfterStep()
    {
        var settings = Body!;
        var isAwake = IsAwake;
        if (settings.Kind == BodyKind.Static) return;
        if (settings.Kind == BodyKind.Kinematic && !wentByItself)
        {
            if (idleSteps < IdleSteps) SetPose(Position, Rotation);
            return;
        }

        if (!isAwake && !WasAwake && Place.Version == seenVersion) return;

        Read(out var position, out var rotation, out var velocity, out var spin);
        if (settings.Kind == BodyKind.Dynamic) settings.SetMotion(isAwake ? velocity : default, isAwake ? spin : default);
        if (settings.Frozen != Axes.None) Hold(settings.Frozen, ref position, ref rotation);
        if (position != Position || rotation != Rotation)
        {
            MovedStep = Space.StepNumber;
            wentByItself = true;
        }

        lastPosition = Position;
        lastRotation = Rotation;
        Position = position;
        Rotation = rotation;
        knownPosition = position;
        knownRotation = rotation;
        Write(position, rotation);
    }

    private void Drive(Body settings, float step)
    {
        if (moveVelocity != default && !settings.IsPushed)
        {
            var way = Vector3.Normalize(moveVelocity);
            settings.Velocity -= way * Math.Clamp(Vector3.Dot(settings.Velocity, way), 0, moveVelocity.Length());
        }

        moveVelocity = default;
        if (settings.MoveTarget is { } target)
        {
            moveVelocity = (target - Position) / step;
            settings.Velocity += moveVelocity;
        }

        if (settings.TurnTarget is { } turned) settings.Spin = ToVector(turned * Quaternion.Inverse(Rotation)) / step * (180 / MathF.PI);
        settings.MoveTarget = null;
        settings.TurnTarget = null;
        OldVelocity = settings.Velocity;
        OldSpin = settings.SpinInRadians;
        if (settings.IsPushed)
        {
            settings.IsPushed = false;
            SetMotion(OldVelocity, OldSpin);
        }

        if (IsAwake || settings.HasForces) Push(settings, step);
    }

    /// <summary>A kinematic body carries along what lies on it, whether physics moves it or code.</summary>
    private void Lead(Body settings, float step)
    {
        var velocity = settings.Velocity;
        var spin = settings.SpinInRadians;
        if (settings.MoveTarget is { } target) velocity = (target - Position) / step;
        if (settings.TurnTarget is { } turned)
        {
            // It turns about its origin, as a hammer about its peg, and not about its middle.
            spin = ToVector(turned * Quaternion.Inverse(Rotation)) / step;
            velocity += (Vector3.Transform(Center, turned) - Vector3.Transform(Center, Rotation)) / step;
        }

        settings.MoveTarget = null;
        settings.TurnTarget = null;
        settings.IsPushed = false;
        _ = settings.TakeForces();

        wentByItself = velocity != default || spin != default;
        ledWay = Position - knownPosition;
        if (ledWay.Length() > FastestCarrier * step) ledWay = default;
        if (wentByItself) idleSteps = IdleSteps;
        else Carry(step, ref velocity, ref spin);
        knownPosition = Position;
        knownRotation = Rotation;
        if (velocity != OldVelocity || spin != OldSpin) SetMotion(velocity, spin);
        OldVelocity = velocity;
        OldSpin = spin;
    }

    private void Carry(float step, ref Vector3 velocity, ref Vector3 spin)
    {
        var way = Position - knownPosition;
        var turn = ToVector(Rotation * Quaternion.Inverse(knownRotation));
        var hasMoved = way.Length() > 1e-5f || turn.Length() > 1e-5f;
        if (!hasMoved && idleSteps >= IdleSteps) return;
        if (way.Length() > FastestCarrier * step || turn.Length() > WidestSwing)
        {
            idleSteps = IdleSteps;
            return;
        }

        var time = Space.FrameTime > 0 ? Space.FrameTime : step;
        var isNew = idleSteps >= IdleSteps;
        var share = 0.2f;
        if (isNew)
        {
            evenPosition = knownPosition;
            evenRotation = knownRotation;
            share = 1;
        }

        idleSteps = hasMoved ? 0 : idleSteps + 1;
        if (idleSteps >= IdleSteps) return;
        if (hasMoved || Space.FrameTime > 0)
        {
            carry = Vector3.Lerp(carry, way / time, share);
            carrySpin = Vector3.Lerp(carrySpin, turn / time, share);
        }

        var ahead = Position + carry * Space.FrameAge;
        var turnAhead = ToVector(Rotation * Quaternion.Inverse(evenRotation)) + carrySpin * Space.FrameAge;
        if (isNew) evenPosition = ahead - carry * step;
        velocity = carry + (ahead - evenPosition - carry * step) * (Approach / step);
        spin = carrySpin + (turnAhead - carrySpin * step) * (Approach / step);
        SetPose(evenPosition, evenRotation);
        evenPosition += velocity * step;
        evenRotation = Quaternion.Normalize(FromVector(spin * step) * evenRotation);
    }

    /// <summary>Frozen axes do not drift, not even by a bit: games compare them.</summary>
    private void Hold(Axes frozen, ref Vector3 position, ref Quaternion rotation)
    {
        if ((frozen & Axes.Turn) == Axes.Turn) rotation = Rotation;
        if (Center != default && rotation != Rotation) return;
        if ((frozen & Axes.MoveX) != 0) position.X = Position.X;
        if ((frozen & Axes.MoveY) != 0) position.Y = Position.Y;
        if ((frozen & Axes.MoveZ) != 0) position.Z = Position.Z;
    }

    /// <summary>A turn as its axis, as long as its angle in radians.</summary>
    private static Vector3 ToVector(Quaternion turn)
    {
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        var length = axis.Length();
        return length < 1e-7f ? default : axis * (2 * MathF.Atan2(length, turn.W) / length);
    }

    private static Quaternion FromVector(Vector3 turn)
    {
        var angle = turn.Length();
        return angle < 1e-7f ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(turn / angle, angle);
    }
}
