namespace RoruzizaDeduruz;

/// <summary>
/// The rope between the two winches. Its pieces ride on a strand, which is what the animals bump into; what the winches have taken in is seen no more.
/// </summary>
public sealed class Rope : SegmentRope
{
    /// <summary>Between so few and so many places the strand finds its way quickly.</summary>
    private const int FewestPlaces = 24, MostPlaces = 220;

    public LRRope mLeftRope = null!;
    public LRRope mRightRope = null!;

    /// <summary>What the animals bump into. It is switched off as long as nothing was drawn.</summary>
    public ParticleRope Strand = null!;

    private readonly List<Vector2> points = [];
    private readonly List<Vector3> shown = [];

    public bool IsOut => Strand.Object.IsActive;

    /// <summary>Its places on the floor, from the first to the last.</summary>
    public IReadOnlyList<Vector2> Points
    {
        get
        {
            points.Clear();
            if (IsOut) foreach (var place in Strand.Positions) points.Add(new(place.X, place.Z));
            return points;
        }
    }

    public void StartMove()
    {
        mLeftRope.startMove();
        mRightRope.startMove();
    }

    /// <summary>The show is over: nobody winds any more.</summary>
    public void Over()
    {
        mLeftRope.setSpeed(0);
        mRightRope.setSpeed(0);
    }

    /// <summary>Lays the strand along the nodes, as long as they were drawn.</summary>
    internal void Lay()
    {
        Strand.Way = [.. nodes.Select(node => new Vector3(node.X, 0, node.Y))];
        Strand.Particles = Math.Clamp(CreateRope.calcuteRope(this).Count + 1, FewestPlaces, MostPlaces);
        Strand.Length = 0;
        Strand.Bend = useBendLimit ? 1 - bendLimit / 180f : 0;
        Strand.Lay();
        Strand.Object.SetActive(true);
    }

    /// <summary>The strand moves the pieces.</summary>
    public override void Join(SceneObject? previous, SceneObject piece) { }

    public override void Tie(bool isLast, Body? to, Vector3 place)
    {
        if (to != null) Strand.Tie(isLast ? -1 : 0, to.Transform, to.Transform.ToLocal(place with { Y = Strand.Transform.Position.Y }), pulls: false);
    }

    public override void Untie(bool isLast) => Strand.Untie(isLast ? -1 : 0);

    /// <summary>How far one comes from a place before one meets it; infinite for who does not.</summary>
    public float Meet(Vector2 from, Vector2 way, float length)
    {
        var nearest = float.PositiveInfinity;
        var line = Points;
        for (var i = 1; i < line.Count; i++)
        {
            var a = line[i - 1] - from;
            var side = line[i] - line[i - 1];
            var cross = way.X * side.Y - way.Y * side.X;
            if (MathF.Abs(cross) < 1e-6f) continue;
            var along = (a.X * side.Y - a.Y * side.X) / cross;
            var share = (a.X * way.Y - a.Y * way.X) / cross;
            if (along >= 0 && along <= length && share is >= 0 and <= 1) nearest = MathF.Min(nearest, along);
        }

        return nearest;
    }

    protected override void OnStart() => EventManager.Instance.AddListener(EventDefine.Battle_Over, Over);

    /// <summary>The winches take it in.</summary>
    protected override void OnFixedUpdate()
    {
        var pull = mLeftRope.Pull + mRightRope.Pull;
        if (IsOut && pull > 0) Strand.Length = MathF.Max(1, Strand.Length - pull * Clock.FixedStep);
    }

    /// <summary>Puts the pieces where the strand is. As much of them as it has become shorter is on the drums, half on each.</summary>
    protected override void OnLateUpdate()
    {
        if (!IsOut || Transform.ChildCount == 0) return;
        Strand.CopyShown(shown);
        var whole = 0f;
        for (var i = 1; i < shown.Count; i++) whole += Vector3.Distance(shown[i - 1], shown[i]);
        var link = 1;
        var passed = 0f;
        var wanted = (whole - (Transform.ChildCount - 1) * SegmentHeight) / 2;
        for (var i = 0; i < Transform.ChildCount; i++, wanted += SegmentHeight)
        {
            var piece = Transform[i];
            var isSeen = wanted >= 0 && wanted <= whole;
            if (piece.Object.IsSelfActive != isSeen) piece.Object.SetActive(isSeen);
            if (!isSeen) continue;
            while (link < shown.Count - 1 && passed + Vector3.Distance(shown[link - 1], shown[link]) < wanted)
                passed += Vector3.Distance(shown[link - 1], shown[link++]);
            var from = shown[link - 1];
            var to = shown[link];
            var way = Vector3.Normalize(to - from);
            piece.SetPose(from + way * (wanted - passed), Rotation.Towards(-Vector3.UnitY, way));
        }
    }
}

/// <summary>Makes the rope along its nodes.</summary>
public abstract class CreateRope : SegmentRopes
{
    /// <summary>Lays it out, ties each end to the winch on its side, and sets them going.</summary>
    public static void UpdateRope(Rope rope)
    {
        DestroyChildren(rope);
        if (rope.nodes.Count < 2) return;
        rope.Lay();
        SegmentRopes.UpdateRope(rope);
        StarMove(rope);
    }

    /// <summary>The end that lies farther left hangs from the left winch.</summary>
    public static void StarMove(Rope rope)
    {
        var isFromLeft = rope.nodes[0].X < rope.nodes[^1].X;
        foreach (var isLast in new[] { false, true })
        {
            var hook = (isLast == isFromLeft ? rope.mRightRope : rope.mLeftRope).getConnectRig();
            rope.Tie(isLast, hook, hook.Transform.Position);
        }

        rope.StartMove();
    }

    public static void DestroyChildren(Rope rope)
    {
        SegmentRopes.DestroyChildren(rope);
        rope.Untie(false);
        rope.Untie(true);
        rope.Strand.Object.SetActive(false);
    }
}

/// <summary>A winch: its drum takes in the rope that hangs from it. Until the rope is out, nothing on it moves.</summary>
public sealed class LRRope : Component
{
    /// <summary>Units of rope a second for each degree.</summary>
    private const float Gear = 0.0011f;

    private const float Torque = 500;

    /// <summary>Turns the drum.</summary>
    public HingeJoint pointMotor = null!;

    public SoundSource Creak = null!;

    private readonly List<Vector3> posStart = [];
    private bool isFree;

    /// <summary>How fast it takes the rope in.</summary>
    public float Pull => isFree ? getConnectRig().Spin.Length() * Gear : 0;

    /// <summary>The body from which the rope hangs.</summary>
    public Body getConnectRig() => Transform[0].Object.Get<Body>()!;

    public void startMove() => Release(true);

    /// <summary>Everything on it is back where it began, and still.</summary>
    public void ReSet()
    {
        for (var i = 0; i < posStart.Count; i++) Transform[i].LocalPosition = posStart[i];
        setSpeed(0);
        Release(false);
    }

    /// <param name="speed">In degrees a second.</param>
    public void setSpeed(float speed)
    {
        var before = pointMotor.Motor?.Speed ?? 0;
        if (before == speed) return;
        if (speed == 0) Creak.Stop();
        else if (before == 0) Creak.Play();
        pointMotor.Motor = new(speed, Torque);
    }

    protected override void OnStart()
    {
        for (var i = 0; i < Transform.ChildCount; i++) posStart.Add(Transform[i].LocalPosition);
        Release(false);
        EventManager.Instance.AddListener(EventDefine.Battle_Reset, ReSet);
    }

    private void Release(bool isOn)
    {
        isFree = isOn;
        foreach (var body in Object.GetAllBelow<Body>()) body.Enabled = isOn;
    }
}
