namespace RoruzizaDeduruz;

/// <summary>How the length of a span becomes a whole number of segments.</summary>
public enum LineOverflowMode
{
    Round,
    Shrink,
    Extend,
}

/// <summary>The rope between the two winches: where it shall lie, and where it is.</summary>
public sealed class Rope : Component
{
    /// <summary>Ropes are counted in pieces of that length.</summary>
    public float SegmentLength = 0.16f;

    public LineOverflowMode OverflowMode;
    public List<Vector3> nodes = [new(-3, 0, 0), new(3, 0, 0)];
    public LRRope mLeftRope = null!;
    public LRRope mRightRope = null!;

    /// <summary>What is seen, and what the animals bump into. It is switched off as long as nothing was drawn.</summary>
    public ParticleRope Strand = null!;

    private readonly List<Vector2> points = [];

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

    /// <summary>How far one comes from a place before one meets it; infinite for who does not.</summary>
    public float Meet(Vector2 from, Vector2 way, float length)
    {
        var nearest = float.PositiveInfinity;
        var line = Points;
        for (var i = 1; i < line.Count; i++)
        {
            var (a, side) = (line[i - 1] - from, line[i] - line[i - 1]);
            var cross = way.X * side.Y - way.Y * side.X;
            if (MathF.Abs(cross) < 1e-6f) continue;
            var (along, share) = ((a.X * side.Y - a.Y * side.X) / cross, (a.X * way.Y - a.Y * way.X) / cross);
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
}

/// <summary>Makes the rope along its nodes.</summary>
public static class CreateRope
{
    /// <summary>The middles of all segments that it would need.</summary>
    public static List<Vector3> calcuteRope(Rope rope)
    {
        var middles = new List<Vector3>();
        for (var i = 1; i < rope.nodes.Count; i++)
        {
            var (from, way) = (rope.nodes[i - 1], rope.nodes[i] - rope.nodes[i - 1]);
            var spans = way.AsVector2().Length() / rope.SegmentLength;
            var count = rope.OverflowMode switch { LineOverflowMode.Round => MathF.Round(spans), LineOverflowMode.Shrink => MathF.Floor(spans),
                _ => MathF.Ceiling(spans) };
            for (var k = 0; k < count; k++) middles.Add(from + Vector3.Normalize(way with { Z = 0 }) * rope.SegmentLength * (k + 0.5f));
        }

        Log.Info($"{middles.Count}   {middles.Count}");
        return middles;
    }

    /// <summary>Lays it out, ties each end to the winch on its side, and sets them going.</summary>
    public static void UpdateRope(Rope rope)
    {
        DestroyChildren(rope);
        if (rope.nodes.Count < 2) return;
        var strand = rope.Strand;
        strand.Way = [.. rope.nodes.Select(node => new Vector3(node.X, 0, node.Y))];
        strand.Particles = Math.Clamp(calcuteRope(rope).Count + 1, 24, 220);
        // As long as it was drawn, also after one that was wound in.
        strand.Length = 0;
        strand.Lay();
        strand.Object.SetActive(true);
        var isFromLeft = rope.nodes[0].X < rope.nodes[^1].X;
        strand.Tie(0, (isFromLeft ? rope.mLeftRope : rope.mRightRope).Hook, pulls: false);
        strand.Tie(-1, (isFromLeft ? rope.mRightRope : rope.mLeftRope).Hook, pulls: false);
        rope.StartMove();
    }

    public static void DestroyChildren(Rope rope)
    {
        rope.Strand.Untie(0);
        rope.Strand.Untie(-1);
        rope.Strand.Object.SetActive(false);
    }
}

/// <summary>A winch: takes in the rope that hangs from it.</summary>
public sealed class LRRope : Component
{
    /// <summary>Units of rope a second for each degree.</summary>
    private const float Gear = 0.0011f;

    /// <summary>Where the rope hangs.</summary>
    public Transform Hook = null!;

    public Transform Drum = null!;
    public SoundSource Creak = null!;

    private float speed;
    private bool isFree;

    /// <summary>How fast it takes the rope in.</summary>
    public float Pull => isFree ? MathF.Abs(speed) * Gear : 0;

    public void startMove() => isFree = true;

    public void ReSet()
    {
        isFree = false;
        setSpeed(0);
    }

    /// <param name="speed">In degrees a second.</param>
    public void setSpeed(float speed)
    {
        if (this.speed == speed) return;
        if (speed == 0) Creak.Stop();
        else if (this.speed == 0) Creak.Play();
        this.speed = speed;
    }

    protected override void OnStart() => EventManager.Instance.AddListener(EventDefine.Battle_Reset, ReSet);

    protected override void OnUpdate()
    {
        if (isFree && speed != 0) Drum.LocalRotation *= Rotation.FromEuler(0, speed * 0.3f * Clock.Delta, 0);
    }
}
