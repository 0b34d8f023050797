using Engine;
using Kit;

namespace ZozovevaReved;

/// <summary>A drawn line that becomes a wheel, in units of the slate: a large circle is 215 of them in radius.</summary>
public sealed class Tires
{
    /// <summary>Points are so far apart at least.</summary>
    private const float LeastStep = 30;

    /// <summary>More stretches make it no better, only slower.</summary>
    private const int MostStretches = 30;

    /// <summary>A wheel of so many pieces hangs in its middle, one of fewer pieces in the middle of its outline.</summary>
    private const int Many = 16;

    /// <summary>The rules measure shapes in these.</summary>
    private const float Measure = 3.84f;

    private readonly List<Vector2> pieces = [];

    public Tires(IReadOnlyList<Vector2> drawn)
    {
        Points = Resample(drawn);
        Lay();
        fspeed = CheckShape();
    }

    /// <summary>Round the hub.</summary>
    public List<Vector2> Points { get; }

    /// <summary>How well it rows, climbs, grips and flies.</summary>
    public float fspeed { get; }

    /// <summary>From the hub to the farthest point.</summary>
    public float Radius => Points.Count == 0 ? 0 : Points.Max(static point => point.Length());

    /// <summary>What lava leaves of it.</summary>
    public Tires? Burn() => Points.Count > 8 ? new(Points.GetRange(0, Points.Count / 2)) : null;

    /// <summary>A wheel of many small stretches loses those that matter least to its shape.</summary>
    private static List<Vector2> Resample(IReadOnlyList<Vector2> drawn)
    {
        List<Vector2> kept = [];
        foreach (var point in drawn)
            if (kept.Count == 0 || Vector2.Distance(kept[^1], point) >= LeastStep) kept.Add(point);
        if (drawn.Count > 0 && kept[^1] != drawn[^1]) kept.Add(drawn[^1]);
        for (var tolerance = 3f; kept.Count > MostStretches + 1 && tolerance < LeastStep; tolerance *= 1.4f) kept = Strokes.Simplify(kept, tolerance);
        // Of a wild scribble any points will do.
        return kept.Count <= MostStretches + 1 ? kept : [.. Enumerable.Range(0, MostStretches + 1).Select(i => kept[i * (kept.Count - 1) / MostStretches])];
    }

    private void Lay()
    {
        for (var i = 1; i < Points.Count; i++) pieces.Add((Points[i - 1] + Points[i]) / 2);
        if (pieces.Count == 0) return;
        var middle = pieces.Count >= Many
            ? pieces.Aggregate(static (sum, piece) => sum + piece) / pieces.Count
            : (pieces.Aggregate(Vector2.Min) + pieces.Aggregate(Vector2.Max)) / 2;
        for (var i = 0; i < Points.Count; i++) Points[i] -= middle;
        for (var i = 0; i < pieces.Count; i++) pieces[i] = (pieces[i] - middle) / Measure;
    }

    private float CheckShape()
    {
        if (pieces.Count == 0) return 0;
        Vector2 right = pieces.MaxBy(static piece => piece.X), left = pieces.MinBy(static piece => piece.X);
        Vector2 top = pieces.MaxBy(static piece => piece.Y), bottom = pieces.MinBy(static piece => piece.Y);
        var (width, height) = (right.X - left.X, top.Y - bottom.Y);
        var span = Vector2.Distance(Points[0], Points[^1]) / 10;
        var grade = Base() + span switch { <= 15 => -1, <= 40 => 1, < 65 => 0, _ => 2 };
        return MathF.Max(0, right == top ? grade : grade + 1);

        float Base()
        {
            if (width <= 50 && height <= 40) return 1;
            if (pieces.Min(static piece => piece.Length()) < 20) return width >= 140 ? 7 : width >= 70 ? 6 : height >= 90 ? 5 : 4;
            var (upright, level) = ((top.Length() + bottom.Length()) / 2, (right.Length() + left.Length()) / 2);
            var (onAxis, beside) = (pieces.MinBy(static piece => MathF.Abs(piece.X)).Length(), pieces.MinBy(static piece => MathF.Abs(piece.Y)).Length());
            if (MathF.Abs(onAxis - upright) <= 5 && MathF.Abs(beside - level) <= 5) return 1;
            if (width >= 150) return height <= 60 ? 6 : 5;
            return width >= 100 && height > 60 ? 4 : width >= 50 && height > 50 ? 3 : 2;
        }
    }
}

/// <summary>What the rival can draw.</summary>
public static class TireShapes
{
    public static readonly Tires[] dataList =
    [
        Ring(215, 33), Line(-207, 210, -207, -200, -175, -212, 190, -212, 212, -181, 212, 219, 189, 226, -186, 226),
        Line(-305, 212, -345, 200, -345, -200, -305, -212, 305, -212, 345, -200, 345, 200, 305, 212, -305, 212),
        Line(-40, 210, -182, -170, 220, -170, -2, 195), Line(-223, 57, -218, 60, -187, 34, -146, 20, 228, 20),
        Lying(1), Lying(-1), Ring(165, 28), Line(-343, 19, 346, 95, 339, -55, -327, 10), Line(-47, 209, -201, -148, 185, -150, -11, 211),
        Line(-216, 93, 180, 103, -155, -137, -33, 226, 187, -159, -255, 98), Ring(90, 14),
        Line(-297, 54, -268, 32, -226, 17, -182, 0, 182, 0, 226, 17, 268, 32, 297, 54),
        Line(-320, 60, 320, 60, 350, 40, 350, -40, 320, -60, -320, -60, -350, -40, -320, 40), Cog(190, 40, 5),
        Line(-332, 111, -332, -123, -23, -130, -33, 116, 297, 131), Line(-153, -95, -120, 120, -40, -120, 40, 130, 130, -120, 240, 90, 100, -145, -262, -145),
        Spiral(), Looped(), Looped(),
    ];

    public static Tires Round => dataList[0];

    /// <summary>A circle with teeth.</summary>
    public static Tires Cog(float radius, float depth, int teeth) =>
        new([.. Around(teeth * 4, static _ => 1).Select((point, i) => point * (radius + (i % 4 < 2 ? depth : -depth)))]);

    private static Tires Ring(float radius, int points) => new([.. Around(points - 1, _ => radius)]);

    /// <summary>His favourite, so he has it twice.</summary>
    private static Tires Looped() => Line(-33, -70, -180, -60, -254, 31, -190, 120, -86, 141, 4, 26, 337, 34);

    private static Tires Spiral() => new([.. Enumerable.Range(0, 34).Select(static i => At(i * 0.37f) * (200 - i * 4.5f)), new(-329, -175)]);

    private static Tires Lying(int side) =>
        new([.. Enumerable.Range(0, 30).Select(i => new Vector2(340 * MathF.Cos(i * MathF.PI / 29 * 1.5f), side * 115 * MathF.Sin(i * MathF.PI / 29 * 3)))]);

    private static Tires Line(params float[] points) => new([.. points.Chunk(2).Select(static point => new Vector2(point[0], point[1]))]);

    private static IEnumerable<Vector2> Around(int points, Func<int, float> radius) =>
        Enumerable.Range(0, points + 1).Select(i => At(i * MathF.Tau / points) * radius(i));

    private static Vector2 At(float angle) => new(-MathF.Sin(angle), MathF.Cos(angle));
}
