namespace Engine;

public abstract partial class Body
{
    private const float ToDegrees = 180 / MathF.PI;

    // Angles are radians in here.
    private Vector3 velocity;
    private Vector3 spin;
    private Vector3 force;
    private Vector3 torque;
    private Vector3 spinGain;

    internal Rigid? Rigid { get; private set; }

    /// <summary>Settings were changed since the last step.</summary>
    internal bool IsChanged = true;

    /// <summary>Code has given it another velocity since the last step.</summary>
    internal bool IsPushed;

    internal Vector3? MoveTarget;
    internal Quaternion? TurnTarget;

    public abstract PhysicsSpace Space { get; }

    /// <summary>Units a second. A body that was switched off returns at rest.</summary>
    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            if (Kind == BodyKind.Static || velocity == value) return;
            (velocity, IsPushed) = (Free(value, Axes.MoveX), true);
        }
    }

    /// <summary>Degrees a second about the axes of the world.</summary>
    public Vector3 Spin
    {
        get => spin * ToDegrees;
        set
        {
            if (Kind == BodyKind.Static || spin == value / ToDegrees) return;
            (spin, IsPushed) = (Free(value / ToDegrees, Axes.TurnX), true);
        }
    }

    /// <summary>It rests until something touches it.</summary>
    public bool IsAsleep => !IsPushed && force == default && Rigid is { IsAwake: false };

    /// <summary>The centre of mass in the world.</summary>
    public Vector3 Center => Synced is { } rigid ? rigid.Position + Vector3.Transform(rigid.Center, rigid.Rotation) : Transform.Position;

    /// <summary>Where pictures show it between two steps, for cameras that follow it.</summary>
    public Vector3 DrawnPosition => Rigid is { } rigid && IsSmooth ? rigid.PositionAt(Clock.StepShare) : Transform.Position;

    private Rigid? Synced
    {
        get
        {
            if (Rigid is not null) Space.Synchronize();
            return Rigid;
        }
    }

    /// <summary>Pushes at the centre. Forces given between two steps add up. Only dynamic bodies feel it.</summary>
    public void AddForce(Vector3 amount, Push how = Push.Force)
    {
        if (!CanPush) return;
        switch (how)
        {
            case Push.Force: force += amount; break;
            case Push.Acceleration: force += amount * UsedMass; break;
            case Push.Impulse: Velocity += amount / UsedMass; break;
            case Push.Velocity: Velocity += amount; break;
        }
    }

    /// <summary>Pushes at a point of the world, which also turns it.</summary>
    public void AddForceAt(Vector3 amount, Vector3 point, Push how = Push.Force)
    {
        if (!CanPush) return;
        AddForce(amount, how);
        if (how is Push.Acceleration or Push.Velocity) amount *= UsedMass;
        var turning = Vector3.Cross(point - Center, amount);
        if (how is Push.Force or Push.Acceleration) torque += turning;
        else Spin += Rigid!.SpinFrom(turning) * ToDegrees;
    }

    /// <summary>Turns it about its centre. Accelerations and velocities are in degrees.</summary>
    public void AddTorque(Vector3 amount, Push how = Push.Force)
    {
        if (!CanPush) return;
        switch (how)
        {
            case Push.Force: torque += amount; break;
            case Push.Acceleration: spinGain += amount / ToDegrees; break;
            case Push.Impulse when Synced is { } rigid: Spin += rigid.SpinFrom(amount) * ToDegrees; break;
            case Push.Velocity: Spin += amount; break;
        }
    }

    /// <summary>Pushes away from a point, less with distance.</summary>
    /// <param name="lift">Lets the blast come from this far below, which throws things up.</param>
    public void AddExplosion(float amount, Vector3 point, float radius, float lift = 0, Push how = Push.Impulse)
    {
        if (!CanPush) return;
        var distance = Vector3.Distance(Center, point);
        if (radius > 0 && distance >= radius) return;
        var way = Center - point + new Vector3(0, lift, 0);
        way = way.LengthSquared() < 1e-10f ? Vector3.UnitY : Vector3.Normalize(way);
        AddForce(way * amount * (radius > 0 ? 1 - distance / radius : 1), how);
    }

    /// <summary>Takes it there within the next step. It pushes what is in its way, or is held up by it when dynamic.</summary>
    public void MoveTo(Vector3 position) => MoveTarget = position;

    /// <inheritdoc cref="MoveTo"/>
    public void TurnTo(Quaternion rotation) => TurnTarget = rotation;

    /// <summary>The velocity of a point of the world that moves with it.</summary>
    public Vector3 VelocityAt(Vector3 point) => velocity + Vector3.Cross(spin, point - Center);

    public void Wake() => Synced?.Wake();

    /// <summary>Stops it until something touches it.</summary>
    public void Sleep()
    {
        (velocity, spin, force, torque, spinGain, IsPushed) = (default, default, default, default, default, false);
        Synced?.Sleep();
    }

    internal float UsedMass => MathF.Max(Mass, 1e-4f);

    internal Vector3 SpinInRadians => spin;

    private bool CanPush => Kind == BodyKind.Dynamic && Rigid is not null;

    /// <summary>Hands over what was pushed since the last step.</summary>
    internal (Vector3 Force, Vector3 Torque, Vector3 SpinGain) TakeForces()
    {
        var taken = (force, torque, spinGain);
        (force, torque, spinGain) = (default, default, default);
        return taken;
    }

    internal bool HasForces => force != default || torque != default || spinGain != default;

    internal void SetMotion(Vector3 newVelocity, Vector3 newSpin) => (velocity, spin) = (newVelocity, newSpin);

    protected override void OnEnable()
    {
        Rigid = Space.Add(this);
        RehomeColliders();
        foreach (var joint in Object.GetAllBelow<Joint>()) joint.Join();
    }

    protected override void OnDisable()
    {
        if (Rigid is not { } rigid) return;
        Rigid = null;
        Space.Remove(rigid);
        (velocity, spin, force, torque, spinGain) = (default, default, default, default, default);
        (MoveTarget, TurnTarget, IsPushed) = (null, null, false);
        RehomeColliders();
    }

    protected override void OnParentChanged()
    {
        if (Rigid is not null) Space.SortByDepth();
    }

    private Vector3 Free(Vector3 value, Axes first) => Frozen == Axes.None ? value : value * FreeAxes((int)Frozen / (int)first);

    /// <summary>1 for each axis that is not among the three lowest bits.</summary>
    internal static Vector3 FreeAxes(int frozen) => new(1 - (frozen & 1), 1 - (frozen >> 1 & 1), 1 - (frozen >> 2 & 1));

    private void Change<T>(ref T setting, T value, bool rehome = false)
    {
        if (EqualityComparer<T>.Default.Equals(setting, value)) return;
        setting = value;
        IsChanged = true;
        if (rehome) RehomeColliders();
    }

    private void RehomeColliders()
    {
        if (Object is not { World: not null }) return;
        foreach (var collider in Object.GetAllBelow<Collider>()) collider.Refresh();
    }
}
