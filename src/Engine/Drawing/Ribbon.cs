using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How a stroke looks from its first point to its last.</summary>
[Stored]
public sealed class StrokeLook
{
    public float StartWidth = 0.1f;
    public float EndWidth = 0.1f;

    /// <summary>Multiplies the width along the way, 0 to 1.</summary>
    public Curve? Widths;

    public Color StartColor = Color.White;
    public Color EndColor = Color.White;

    /// <summary>Stands in for the two colours.</summary>
    public Gradient? Colors;

    /// <summary>Ends and sharp corners are round.</summary>
    public bool IsRound = true;

    /// <summary>How much of the way one picture covers; 0 stretches one over the whole.</summary>
    public float TextureLength;

    public float Width
    {
        set => StartWidth = EndWidth = value;
    }

    public Color Color
    {
        set => StartColor = EndColor = value;
    }

    internal float WidthAt(float share) => float.Lerp(StartWidth, EndWidth, share) * (Widths?.At(share) ?? 1);

    internal Color ColorAt(float share) => Colors?.At(share) ?? Color.Lerp(StartColor, EndColor, share);
}

/// <summary>Turns a row of points into a stroke of triangles that faces the viewer. Keep one and use it again.</summary>
public sealed class Ribbon
{
    private readonly List<FlatVertex> corners = [];
    private readonly List<int> triangles = [];
    private readonly List<Vector3> way = [];

    /// <summary>The two corners from which the next stretch goes on.</summary>
    private int pair;

    public ReadOnlySpan<FlatVertex> Corners => CollectionsMarshal.AsSpan(corners);

    public ReadOnlySpan<int> Triangles => CollectionsMarshal.AsSpan(triangles);

    /// <param name="eye">Where it is seen from.</param>
    /// <param name="sight">The direction of a parallel view, or the normal of a stroke that lies flat; null to face the eye.</param>
    public void Build(ReadOnlySpan<Vector3> points, StrokeLook look, Vector3 eye, Vector3? sight, bool isClosed = false)
    {
        corners.Clear();
        triangles.Clear();
        way.Clear();
        foreach (var point in points)
            if (way.Count == 0 || Vector3.DistanceSquared(way[^1], point) > 1e-10f) way.Add(point);
        if (isClosed && way.Count > 2 && Vector3.DistanceSquared(way[^1], way[0]) > 1e-10f) way.Add(way[0]);
        if (way.Count < 2) return;

        var length = 0f;
        for (var i = 1; i < way.Count; i++) length += Vector3.Distance(way[i - 1], way[i]);
        var done = 0f;
        var last = way.Count - 1;
        var before = isClosed ? SideOf(last - 1, eye, sight) : Vector3.Zero;
        for (var i = 0; i <= last; i++)
        {
            if (i > 0) done += Vector3.Distance(way[i - 1], way[i]);
            var after = i < last ? SideOf(i, eye, sight) : isClosed ? SideOf(0, eye, sight) : Vector3.Zero;
            var share = done / length;
            var color = look.ColorAt(share).Packed;
            Turn(i, last, before, after, look.WidthAt(share) / 2, look.TextureLength > 0 ? done / look.TextureLength : share, color,
                look.IsRound);
            before = after;
        }
    }

    /// <summary>Across the stretch that begins at a point, to the left of the way.</summary>
    private Vector3 SideOf(int i, Vector3 eye, Vector3? sight)
    {
        var ahead = way[i + 1] - way[i];
        var side = Vector3.Cross(ahead, sight ?? way[i] - eye);
        return side.LengthSquared() < 1e-12f ? Vector3.UnitX : Vector3.Normalize(side);
    }

    private void Turn(int i, int last, Vector3 before, Vector3 after, float half, float u, uint color, bool isRound)
    {
        var point = way[i];
        if (before == Vector3.Zero || after == Vector3.Zero)
        {
            var side = before == Vector3.Zero ? after : before;
            if (isRound && half > 0) Fan(point, side, i == 0 ? way[0] - way[1] : way[^1] - way[^2], half, u, color);
            Pair(point, side * half, u, color, joins: i > 0);
            return;
        }

        var bend = Vector3.Dot(before, after);
        if (bend > (isRound ? 0.7f : -0.8f))
        {
            // Both stretches meet in one pair of corners; round ones only where that is gentle.
            var middle = Vector3.Normalize(before + after);
            Pair(point, middle * (half / Vector3.Dot(middle, before)), u, color, joins: i > 0);
            return;
        }

        if (i > 0) Pair(point, before * half, u, color, joins: true);
        if (isRound && half > 0) Fan(point, before, i > 0 ? way[i] - way[i - 1] : way[^1] - way[^2], half, u, color);
        if (i < last) Pair(point, after * half, u, color, joins: false);
    }

    /// <summary>A list of numbers handed over at once would be a new array each time.</summary>
    private void Triangle(int a, int b, int c)
    {
        triangles.Add(a);
        triangles.Add(b);
        triangles.Add(c);
    }

    private void Pair(Vector3 point, Vector3 side, float u, uint color, bool joins)
    {
        var first = corners.Count;
        corners.Add(new(point + side, new(u, 1), color));
        corners.Add(new(point - side, new(u, 0), color));
        if (joins)
        {
            Triangle(pair, first, first + 1);
            Triangle(pair, first + 1, pair + 1);
        }

        pair = first;
    }

    /// <summary>A half disc on one side of a line across the way.</summary>
    private void Fan(Vector3 point, Vector3 side, Vector3 towards, float half, float u, uint color)
    {
        const int steps = 8;
        var ahead = Vector3.Normalize(towards);
        var first = corners.Count;
        corners.Add(new(point, new(u, 0.5f), color));
        for (var step = 0; step <= steps; step++)
        {
            var (sin, cos) = MathF.SinCos(step * MathF.PI / steps);
            corners.Add(new(point + (side * cos + ahead * sin) * half, new(u, 0.5f + cos / 2), color));
            if (step > 0) Triangle(first, first + step, first + step + 1);
        }
    }
}
