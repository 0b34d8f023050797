using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>A crank pin on a wheel.</summary>
public sealed class Ele_RotarBar : QuibMono
{
    public Wheel? connectedTo;
}

/// <summary>Both its ends can be put on crank pins; then one wheel turns the other, as on a locomotive.</summary>
public sealed class Ele_Bar : EleMono
{
    /// <summary>How fast a wheel without a motor comes round until the rod fits, in degrees a second.</summary>
    private const float Fitting = 420;

    /// <summary>Share of the rod by which one lifts all of it.</summary>
    private const float Middle = 0.4f;

    public Ele2_Draggable? begin, end;
    public Ele2_Magnet? beginMag, endMag;

    /// <summary>The rod, one unit long from eye to eye.</summary>
    public Transform? center;

    /// <summary>The pins on which its ends sit.</summary>
    public Ele_RotarBar? bar1, bar2;

    private Ele_RotarBar[] pins = [];
    private float initLength;

    /// <summary>The end to which somebody means who takes hold of the rod.</summary>
    public Ele2_Draggable Nearest(Vector3 finger) =>
        Vector3.Distance(begin!.Transform.Position, finger) < Vector3.Distance(end!.Transform.Position, finger) ? begin : end;

    /// <summary>Who takes hold of the middle lifts the whole rod off its pins.</summary>
    public void Lift(Vector3 finger)
    {
        var a = begin!.Transform.Position;
        var b = end!.Transform.Position;
        if (MathF.Abs(Vector3.Distance(a, finger) - Vector3.Distance(b, finger)) > Vector3.Distance(a, b) * Middle) return;
        beginMag!.Split(beginMag.otherMagAbsorbed);
        endMag!.Split(endMag.otherMagAbsorbed);
    }

    /// <summary>Both wheels stand alike, so the rod can drive them.</summary>
    public bool IsFitted { get; private set; }

    protected override void OnStart()
    {
        initLength = Vector3.Distance(begin!.Transform.Position, end!.Transform.Position);
        beginMag!.onAbsorbTo += OnBeginAbsorb;
        endMag!.onAbsorbTo += OnEndAbsorb;
        beginMag.onSplit += OnBeginSplit;
        endMag.onSplit += OnEndSplit;
        pins = GetAbove<SampleQuibLevel>()!.Object.GetAllBelow<Ele_RotarBar>();
        UpdateBar();
    }

    protected override void OnFixedUpdate()
    {
        IsFitted = bar1 != null && bar2 != null;
        if (!IsFitted && (bar1 == null || !end!.isDragging) && (bar2 == null || !begin!.isDragging)) return;
        // The rod only fits when the wheels stand alike: those without a motor come round.
        var motor = Array.Find(pins, static pin => pin.connectedTo!.rotateSelf);
        if (motor == null) return;
        var wanted = motor.connectedTo!.Transform.Rotation;
        foreach (var pin in pins)
        {
            var wheel = pin.connectedTo!.Transform;
            if (pin.connectedTo.rotateSelf || IsSame(wheel.Rotation, wanted)) continue;
            wheel.Rotation = Rotation.Step(wheel.Rotation, wanted, Fitting * Clock.FixedStep);
            IsFitted &= IsSame(wheel.Rotation, wanted);
        }
    }

    protected override void OnLateUpdate() => UpdateBar();

    public void OnBeginAbsorb(Ele2_Magnet absorbing, Ele2_Magnet absorbed)
    {
        Hold(ref bar1, absorbed);
        if (bar2 == null) Draw(end!, begin!);
    }

    public void OnEndAbsorb(Ele2_Magnet absorbing, Ele2_Magnet absorbed)
    {
        Hold(ref bar2, absorbed);
        if (bar1 == null) Draw(begin!, end!);
    }

    public void OnBeginSplit(Ele2_Magnet splitting, Ele2_Magnet other)
    {
        bar1 = null;
        Draw(begin!, end!);
    }

    public void OnEndSplit(Ele2_Magnet splitting, Ele2_Magnet other)
    {
        bar2 = null;
        Draw(end!, begin!);
    }

    /// <summary>An end that is let go, or was caught on something, springs back: the rod is as long as it was.</summary>
    private void Draw(Ele2_Draggable loose, Ele2_Draggable held)
    {
        IsFitted = false;
        var way = (loose.Transform.Position - held.Transform.Position) with { Z = 0 };
        if (way.LengthSquared() > 1e-6f)
            loose.Transform.Position = (held.Transform.Position + Vector3.Normalize(way) * initLength) with { Z = loose.Transform.Position.Z };
        UpdateBar();
    }

    private static bool IsSame(Quaternion a, Quaternion b) => MathF.Abs(Quaternion.Dot(a, b)) > 0.99999f;

    private void Hold(ref Ele_RotarBar? pin, Ele2_Magnet socket)
    {
        pin = socket.Get<Ele_RotarBar>();
        Sound("bar_connected", 1);
    }

    private void UpdateBar()
    {
        var way = (end!.Transform.Position - begin!.Transform.Position) with { Z = 0 };
        center!.SetPose(begin.Transform.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X)));
        center.LocalScale = center.LocalScale with { X = way.Length() };
    }
}

/// <summary>A chain of links along a way, on which something may hang and swing.</summary>
public sealed class Ele_Rope : EleMono
{
    public float rbMass = 0.5f;

    /// <summary>What it hangs from; without it the beginning is loose.</summary>
    public Body? beginConnected;

    /// <summary>Where on that body; else where the first link is.</summary>
    public Vector3? ropePartBeginConnectedAnchor;

    /// <summary>The first link begins at that body, so far from its middle.</summary>
    public bool autoUpdatePos;

    /// <inheritdoc cref="autoUpdatePos"/>
    public Vector3 autoUpdatePosOffset;

    /// <summary>Holds something to its last link.</summary>
    public Joint? jointConnectedToEnd;

    /// <summary>The places along which it lies at first.</summary>
    public List<Vector3> tranList = [];

    /// <summary>Copied for each link.</summary>
    public HingeJoint? ropePart;

    public float partDistance = 0.3f;

    public List<HingeJoint> ropePartList { get; } = [];

    /// <summary>What all links together had to hold in the last step, and each of them on average.</summary>
    public Vector3 curForce => Sum(static link => link.Force);

    /// <inheritdoc cref="curForce"/>
    public Vector3 curTorq => Sum(static link => link.Torque);

    /// <inheritdoc cref="curForce"/>
    public Vector3 curForceAvg => curForce / Math.Max(1, ropePartList.Count);

    /// <inheritdoc cref="curForce"/>
    public Vector3 curTorqAvg => curTorq / Math.Max(1, ropePartList.Count);

    /// <summary>Lays it anew along its way.</summary>
    public void GenerateRopeCore()
    {
        // The first one of a loose rope has lost its hinge.
        foreach (var link in ropePartList) link.Object.DestroyNow();
        ropePartList.Clear();
        for (var i = 1; i < tranList.Count; i++) AddSpan(tranList[i - 1], tranList[i]);
        if (ropePartList.Count == 0) return;
        var first = ropePartList[0];
        if (beginConnected == null) first.Destroy();
        else
        {
            if (autoUpdatePos) first.Transform.Position = beginConnected.Transform.Position + autoUpdatePosOffset;
            first.Other = beginConnected;
            first.OtherAnchor = ropePartBeginConnectedAnchor;
        }

        if (jointConnectedToEnd != null)
        {
            jointConnectedToEnd.Other = ropePartList[^1].Body;
            jointConnectedToEnd.Enabled = true;
        }
    }

    protected override void OnStart() => GenerateRopeCore();

    private Vector3 Sum(Func<HingeJoint, Vector3> load)
    {
        var sum = Vector3.Zero;
        foreach (var link in ropePartList)
            if (link != null) sum += load(link);
        return sum;
    }

    private void AddSpan(Vector3 from, Vector3 to)
    {
        if (ropePartList.Count > 0) from = ropePartList[^1].Transform.ToWorld(new(0, -partDistance, 0));
        var way = to - from;
        var count = (int)MathF.Ceiling(way.Length() / partDistance - 0.01f);
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.X, -way.Y));
        for (var i = 0; i < count; i++)
        {
            var link = World.Instantiate(ropePart!, Transform);
            link.Transform.SetPose(from + Vector3.Normalize(way) * (partDistance * i), turn);
            link.Object.Name = $"part-{ropePartList.Count}";
            link.Object.SetActive(true);
            link.Body!.Mass = rbMass;
            if (ropePartList.Count > 0) link.Other = ropePartList[^1].Body;
            ropePartList.Add(link);
        }
    }
}

/// <summary>Holds something heavy until it is pulled out.</summary>
public sealed class Peg : EleMono
{
    public Body? held;

    protected override void OnStart()
    {
        held!.Kind = BodyKind.Kinematic;
        magnet!.onSplit += (_, _) => held.Kind = BodyKind.Dynamic;
    }
}

/// <summary>
/// The end of a rope that runs over a pulley and carries a cage or a stone. The load stands still while somebody holds the end, hangs on it once the
/// end is hooked in somewhere, and falls if it is let go. A rotor winds the rope up.
/// </summary>
public sealed class Ele_EndBall : EleMono
{
    private const float Shortest = 0.35f, Haste = 12;

    /// <summary>What hangs on the rope, and where it is tied to it.</summary>
    public EleMonoProgress? endSetMove;
    public Vector3 tied;

    /// <summary>The place of the pulley.</summary>
    public Vector3 pulley;

    /// <summary>Seen in front of each other.</summary>
    public List<LineRenderer> rope = [];

    private float length;

    private ISetMove? setMove => endSetMove;

    private Vector3 Load => endSetMove!.Transform.ToWorld(tied);

    public List<ConnectInfo> GetConnectedJoint() => jointConnectedTo == null ? [] : jointConnectedTo.GetConnectedJointUpdate;

    protected override void OnStart()
    {
        Measure();
        draggable!.onSetAsDragging += () => setMove!.SetAsNotMove();
        draggable.onSetAsNotDragging += () =>
        {
            Measure();
            setMove!.SetAsCanMove();
        };
        magnet!.onAbsorbTo += (_, _) => Measure();
    }

    protected override void OnFixedUpdate()
    {
        if (draggable!.isDragging) return;
        var isHooked = magnet!.IsAttached;
        if (isHooked && magnet.otherMagAbsorbed!.GetAbove<Ele_Rotor>() is { } rotor) length -= rotor.curSpeed * rotor.drum * Clock.FixedStep;
        var load = Vector2.Distance(Load.AsVector2(), pulley.AsVector2());
        var end = Vector2.Distance(Transform.Position.AsVector2(), pulley.AsVector2());
        Hold(endSetMove!.rb!, Load, MathF.Max(Shortest, length - (isHooked ? end : Shortest)), load);
        if (!isHooked && !magnet.isAbsorbing) Hold(rb!, Transform.Position, MathF.Max(Shortest, length - load), end);
    }

    protected override void OnLateUpdate()
    {
        // It leaves a drum at its top.
        var end = Transform.Position with { Z = pulley.Z };
        if (magnet!.IsAttached && magnet.otherMagAbsorbed!.GetAbove<Ele_Rotor>() is { } rotor && rotor.Transform.Position != pulley) end.Y += rotor.drum;
        foreach (var line in rope)
        {
            line.Points.Clear();
            line.Points.Add(end);
            line.Points.Add(pulley);
            line.Points.Add(Load with { Z = pulley.Z });
        }
    }

    private void Measure() =>
        length = Vector2.Distance(Load.AsVector2(), pulley.AsVector2()) + Vector2.Distance(Transform.Position.AsVector2(), pulley.AsVector2());

    /// <summary>Lets a body go no further from the pulley than the rope is long.</summary>
    private void Hold(Body body, Vector3 at, float most, float now)
    {
        if (now <= most || body.Kind != BodyKind.Dynamic) return;
        var outwards = Vector3.Normalize((at - pulley) with { Z = 0 });
        var speed = Vector3.Dot(body.Velocity, outwards);
        var wanted = -(now - most) * Haste;
        if (speed > wanted) body.Velocity += outwards * (wanted - speed);
    }
}
