namespace Engine;

/// <summary>
/// What moves as one piece in a space: a body with its colliders, or a collider that has no body. Keeps the transform and the
/// library's body together, whichever of them has moved.
/// </summary>
internal abstract partial class Rigid(PhysicsSpace space, Transform place, Body? body, int number)
{
    public readonly PhysicsSpace Space = space;
    public readonly Transform Place = place;
    public readonly Body? Body = body;
    public readonly List<Collider> Colliders = [];

    /// <summary>In the order of making.</summary>
    public readonly int Number = number;

    /// <summary>
    /// What a kilogram that hangs on a joint resists at least, in metres: else something that shrinks away in a chain would throw its
    /// neighbours about.
    /// </summary>
    protected const float LeastInertia = 4e-4f;

    // What the transform said when it was last read or written.
    private int seenVersion = -1;
    private Vector3 seenPosition;
    private Quaternion seenRotation;

    private Vector3 comparedPosition;
    private Quaternion comparedRotation;
    private Vector3 lastPosition;
    private Quaternion lastRotation;
    private bool wentByItself;
    private bool hasPassed;
    private bool hasParts;

    public Vector3 Position { get; private set; }
    public Quaternion Rotation { get; private set; } = Quaternion.Identity;
    public Vector3 Scale { get; private set; } = Vector3.One;

    /// <summary>The centre of mass, turned but not scaled with the object.</summary>
    public Vector3 Center { get; protected set; }

    /// <summary>How many bodies are above it.</summary>
    public int Depth { get; set; }

    public int JointCount { get; set; }

    public bool IsDynamic => Body is { Kind: BodyKind.Dynamic };

    /// <summary>Waits for <see cref="Settle"/>.</summary>
    public bool IsUnsettled { get; set; }

    /// <summary>The step before which or in which it has last moved.</summary>
    public int MovedStep { get; private set; }

    /// <summary>The last step in which it was clearly elsewhere than when triggers were compared before.</summary>
    public int ShiftedStep { get; private set; }

    /// <summary>The way it went in the last step, unless it was put elsewhere.</summary>
    public Vector3 Way => MovedStep != Space.StepNumber ? default : wentByItself ? Position - lastPosition : ledWay;

    /// <summary>The step before which it last changed its size.</summary>
    public int ScaledStep { get; private set; }

    /// <summary>It was shrunk to nothing, or has not grown yet.</summary>
    public bool HasNoSize => IsNothing(Scale);

    public abstract bool IsAwake { get; }

    /// <summary>The library still knows where it is and how it moves.</summary>
    public abstract bool IsNumber { get; }

    /// <summary>Before the step.</summary>
    public bool WasAwake { get; private set; }

    public static bool IsNothing(Vector3 scale) => scale.LengthSquared() < 1e-6f;

    public void Add(Collider collider)
    {
        Colliders.Add(collider);
        collider.Rigid = this;
        hasParts |= collider.Transform != Place;
    }

    public void Remove(Collider collider)
    {
        Detach(collider);
        Colliders.Remove(collider);
        collider.Rigid = null;
    }

    /// <summary>Looks whether code has moved anything since the last look.</summary>
    public void Follow()
    {
        if (Place.Version != seenVersion) FollowPlace();
        if (!hasParts) return;
        foreach (var collider in Colliders)
            if (collider.Transform.Version != collider.SeenVersion && Measure(collider) != collider.Fit) collider.Refresh();
    }

    /// <summary>
    /// What trembles on the spot need not be compared with all triggers again and again. Who has stopped is compared once more: what he has
    /// only passed lies behind him.
    /// </summary>
    public bool HasShifted()
    {
        var isElsewhere = MovedStep == Space.StepNumber && !IsWhereCompared();
        if (!isElsewhere && !hasPassed) return false;
        comparedPosition = Position;
        comparedRotation = Rotation;
        ShiftedStep = Space.StepNumber;
        hasPassed = isElsewhere && Way != default;
        return true;
    }

    /// <summary>
    /// Where a collider sits. Made of local values only, so the result is the same to the last bit while nothing changes.
    /// </summary>
    public Fit Measure(Collider collider)
    {
        var center = collider.Offset * collider.Transform.LocalScale;
        var turn = Quaternion.Identity;
        var scale = Vector3.One;
        if (collider.Transform == Place) return new(collider.Offset * Scale, turn, Scale);
        for (var place = collider.Transform; place != Place && place.Parent is { } above; place = above)
        {
            center = place.LocalPosition + Vector3.Transform(center, place.LocalRotation);
            if (above != Place) center *= above.LocalScale;
            turn = place.LocalRotation * turn;
            scale *= place.LocalScale;
        }

        // Only a pose that was read tells of its next change.
        _ = collider.Transform.Matrix;
        collider.SeenVersion = collider.Transform.Version;
        return new(center * Scale, turn, scale * Scale);
    }

    /// <summary>Gives its colliders their shapes and finds out where its mass is.</summary>
    public abstract void Settle();

    public abstract void Wake();

    public abstract void Sleep();

    /// <summary>Puts it back to where it was before the step, at rest and without any touch.</summary>
    public abstract void Retrieve();

    /// <summary>The change of spin, in radians, that a turning impulse causes.</summary>
    public abstract Vector3 SpinFrom(Vector3 impulse);

    public abstract void Dispose();

    /// <summary>Where the library has its centre of mass.</summary>
    protected abstract Vector3 PresentCenter { get; }

    protected abstract void Detach(Collider collider);

    /// <summary>Takes over the settings of its body.</summary>
    protected abstract void Apply(Body settings, float step);

    /// <summary>Puts the library's body there.</summary>
    protected abstract void SetPose(Vector3 position, Quaternion rotation);

    protected abstract void SetMotion(Vector3 velocity, Vector3 spin);

    /// <summary>Lets gravity and forces act during the coming step.</summary>
    protected abstract void Push(Body settings, float step);

    protected abstract void Read(out Vector3 position, out Quaternion rotation, out Vector3 velocity, out Vector3 spin);

    private bool IsWhereCompared() =>
        ShiftedStep >= Space.ComparedSince
            && Vector3.DistanceSquared(Position, comparedPosition) * Space.LengthFactor * Space.LengthFactor < 1e-6f
            && MathF.Abs(Quaternion.Dot(Rotation, comparedRotation)) > 0.9999995f;

    private void FollowPlace()
    {
        var position = Place.Position;
        var rotation = Place.Rotation;
        var scale = Place.WorldScale;
        var isNew = seenVersion < 0;
        var hadNoSize = HasNoSize;
        seenVersion = Place.Version;
        if (!float.IsFinite(position.X + position.Y + position.Z + rotation.LengthSquared()))
        {
            Log.Warn($"{Place} cannot be put to {position}.", Place);
            return;
        }

        if (Vector3.Abs(scale - Scale).Length() > 1e-4f * Scale.Length())
        {
            Scale = scale;
            ScaledStep = Space.StepNumber + 1;
            foreach (var collider in Colliders) collider.Refresh();
        }

        // Without a size it may have gone elsewhere, and nobody was told.
        if (!isNew && !hadNoSize && position == seenPosition && rotation == seenRotation) return;
        Position = position;
        Rotation = rotation;
        seenPosition = position;
        seenRotation = rotation;
        if (isNew)
        {
            knownPosition = position;
            knownRotation = rotation;
        }

        MovedStep = Space.StepNumber + 1;
        wentByItself = false;
        SetPose(position, rotation);
    }

    /// <summary>Shows a pose that did not come from the transform.</summary>
    private void Write(Vector3 position, Quaternion rotation)
    {
        if (rotation != Place.Rotation) Place.Rotation = rotation;
        // Below a parent without a size it would forget its place there.
        if (position != Place.Position && !(HasNoSize && Place.Parent is { } above && IsNothing(above.WorldScale))) Place.Position = position;
        Arm();
    }

    /// <summary>Remembers the transform as it is. Below a parent only a pose that was read tells of its next change.</summary>
    private void Arm()
    {
        seenPosition = Place.Position;
        seenRotation = Place.Rotation;
        seenVersion = Place.Version;
    }
}
