namespace Engine;

public enum SplineKind
{
    Straight,

    /// <summary>Goes through all points.</summary>
    Smooth,

    /// <summary>Is drawn towards its points, and smoother still.</summary>
    Loose,

    /// <summary>Point, two handles, point, two handles, point.</summary>
    Bezier,
}

/// <summary>A way through points, measured so that a fraction of it is a fraction of its length.</summary>
[Stored]
public sealed class Spline
{
    private const int StepsPerPart = 16;

    [Stored] private List<Vector3> points = [];
    [Stored] private SplineKind kind = SplineKind.Smooth;
    [Stored] private bool isClosed;
    private float[]? lengths;

    public Spline() { }

    public Spline(IEnumerable<Vector3> points, SplineKind kind = SplineKind.Smooth, bool isClosed = false)
    {
        this.points = [.. points];
        this.kind = kind;
        this.isClosed = isClosed;
    }

    public IReadOnlyList<Vector3> Points => points;
    public SplineKind Kind => kind;
    public bool IsClosed => isClosed;

    public float Length => Lengths[^1];

    /// <summary>How many stretches from point to point.</summary>
    private int PartCount => points.Count < 2 ? 0 : kind == SplineKind.Bezier ? (points.Count - 1) / 3 : points.Count - (isClosed ? 0 : 1);

    private float[] Lengths => lengths ??= Measure();

    public void SetPoints(IEnumerable<Vector3> value) => (points, lengths) = ([.. value], null);

    /// <summary>0 is the start, 1 the end; a closed one goes round.</summary>
    public Vector3 At(float fraction) => Point(Place(fraction));

    /// <summary>Where it leads at a fraction, with a length of 1.</summary>
    public Vector3 DirectionAt(float fraction)
    {
        var place = Place(fraction);
        var from = MathF.Max(place - 0.01f, 0);
        var to = MathF.Min(place + 0.01f, PartCount);
        var way = Point(to) - Point(from);
        return way.LengthSquared() < 1e-12f ? Vector3.UnitZ : Vector3.Normalize(way);
    }

    /// <summary>Where the way comes to a point of <see cref="Points"/>, counted without handles.</summary>
    public float FractionOf(int point) => Length <= 0 ? 0 : Lengths[Math.Clamp(point, 0, PartCount) * StepsPerPart] / Length;

    /// <summary>Between two of four points that a smooth way goes through.</summary>
    public static Vector3 Curve(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float share)
    {
        var square = share * share;
        var cube = share * share * share;
        return (2 * from + (to - before) * share + (2 * before - 5 * from + 4 * to - after) * square
            + (3 * from - before - 3 * to + after) * cube) / 2;
    }

    /// <summary>Which way <see cref="Curve"/> leads there; it is as long as that is fast.</summary>
    public static Vector3 Slope(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float share) =>
        (to - before) / 2 + (2 * before - 5 * from + 4 * to - after) * share + (3 * from - before - 3 * to + after) * (1.5f * share * share);

    /// <summary>The fraction that lies nearest to a point.</summary>
    public float Nearest(Vector3 point)
    {
        if (PartCount == 0) return 0;
        var best = 0f;
        var least = float.MaxValue;
        for (var i = 0; i < Lengths.Length - 1; i++)
        {
            var from = Point(i / (float)StepsPerPart);
            var to = Point((i + 1) / (float)StepsPerPart);
            var way = to - from;
            var share = way == Vector3.Zero ? 0 : Math.Clamp(Vector3.Dot(point - from, way) / way.LengthSquared(), 0, 1);
            var distance = Vector3.DistanceSquared(point, from + way * share);
            if (distance >= least) continue;
            best = float.Lerp(Lengths[i], Lengths[i + 1], share);
            least = distance;
        }

        return Length <= 0 ? 0 : best / Length;
    }

    private float[] Measure()
    {
        var sums = new float[PartCount * StepsPerPart + 1];
        for (var i = 1; i < sums.Length; i++)
            sums[i] = sums[i - 1] + Vector3.Distance(Point((i - 1) / (float)StepsPerPart), Point(i / (float)StepsPerPart));
        return sums;
    }

    /// <summary>From a fraction of the length to a count of parts.</summary>
    private float Place(float fraction)
    {
        fraction = isClosed ? Maths.Repeat(fraction, 1) : Math.Clamp(fraction, 0, 1);
        var wanted = fraction * Length;
        var after = Array.BinarySearch(Lengths, wanted);
        if (after >= 0) return after / (float)StepsPerPart;
        after = Math.Clamp(~after, 1, Math.Max(Lengths.Length - 1, 1));
        if (after >= Lengths.Length) return 0;
        return (after - 1 + Maths.Share(Lengths[after - 1], Lengths[after], wanted)) / StepsPerPart;
    }

    private Vector3 Point(float place)
    {
        if (PartCount == 0) return points.Count == 0 ? Vector3.Zero : points[0];
        var part = Math.Min((int)place, PartCount - 1);
        var t = place - part;
        if (kind == SplineKind.Bezier)
        {
            var p = points[part * 3];
            var q = points[part * 3 + 1];
            var r = points[part * 3 + 2];
            var s = points[part * 3 + 3];
            var u = 1 - t;
            return p * (u * u * u) + q * (3 * u * u * t) + r * (3 * u * t * t) + s * (t * t * t);
        }

        var a = Corner(part);
        var b = Corner(part + 1);
        if (kind == SplineKind.Straight) return Vector3.Lerp(a, b, t);
        var before = Corner(part - 1);
        var after = Corner(part + 2);
        if (kind == SplineKind.Smooth) return Curve(before, a, b, after, t);
        var t2 = t * t;
        var t3 = t * t * t;
        return (before * (1 - 3 * t + 3 * t2 - t3) + a * (4 - 6 * t2 + 3 * t3) + b * (1 + 3 * t + 3 * t2 - 3 * t3) + after * t3) / 6;
    }

    /// <summary>Beyond the ends the way goes on as it came, so that it also reaches its ends.</summary>
    private Vector3 Corner(int index)
    {
        if (isClosed) return points[(index % points.Count + points.Count) % points.Count];
        return index < 0 ? 2 * points[0] - points[1] : index >= points.Count ? 2 * points[^1] - points[^2] : points[index];
    }
}
