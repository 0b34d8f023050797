namespace Kit;

/// <summary>
/// Fills flat outlines with triangles, ear by ear. It always comes to an end and leaves no holes, also where corners lie a hair apart,
/// as they do after several cuts.
/// </summary>
internal static class Ears
{
    /// <summary>Above 0 when it runs counter-clockwise.</summary>
    public static float Area(List<int> loop, List<Vector2> points)
    {
        var sum = 0f;
        var first = points[loop[0]];
        for (var i = 1; i < loop.Count - 1; i++) sum += Cross(points[loop[i]] - first, points[loop[i + 1]] - first);
        return sum / 2;
    }

    /// <param name="loops">Outlines run counter-clockwise, holes clockwise.</param>
    /// <param name="into">Gets three corners a triangle.</param>
    public static void Fill(List<List<int>> loops, List<Vector2> points, List<int> into)
    {
        var outlines = loops.Where(loop => Area(loop, points) > 0).ToList();
        foreach (var hole in loops.Where(loop => Area(loop, points) < 0).OrderByDescending(loop => loop.Max(i => points[i].X)))
            if (outlines.Where(outline => Maths.IsInside(points[hole[0]], [.. outline.Select(i => points[i])]))
                .MinBy(outline => Area(outline, points)) is { } home)
                Bridge(home, hole, points);
        foreach (var outline in outlines) Clip(outline, points, into);
    }

    /// <summary>Joins a hole to its outline, from its rightmost corner to the nearest one that is seen from there.</summary>
    private static void Bridge(List<int> home, List<int> hole, List<Vector2> points)
    {
        var start = hole.IndexOf(hole.MaxBy(i => points[i].X));
        var from = points[hole[start]];
        var end = Enumerable.Range(0, home.Count).OrderBy(i => Vector2.DistanceSquared(points[home[i]], from))
            .FirstOrDefault(i => IsSeen(from, points[home[i]], home, points) && IsSeen(from, points[home[i]], hole, points), -1);
        if (end >= 0) home.InsertRange(end + 1, [.. hole[start..], .. hole[..(start + 1)], home[end]]);
    }

    private static void Clip(List<int> outline, List<Vector2> points, List<int> into)
    {
        while (outline.Count > 3)
        {
            var ear = FindEar(outline, points);
            into.AddRange([outline[(ear + outline.Count - 1) % outline.Count], outline[ear], outline[(ear + 1) % outline.Count]]);
            outline.RemoveAt(ear);
        }

        if (outline.Count == 3) into.AddRange(outline);
    }

    /// <summary>The roundest one. Where there is none, the least bad corner must do.</summary>
    private static int FindEar(List<int> outline, List<Vector2> points)
    {
        var best = -1;
        var bestShape = 0f;
        var least = 0;
        var leastShape = float.MinValue;
        for (var i = 0; i < outline.Count; i++)
        {
            var a = points[outline[(i + outline.Count - 1) % outline.Count]];
            var b = points[outline[i]];
            var c = points[outline[(i + 1) % outline.Count]];
            var shape = Cross(b - a, c - a) / (Vector2.DistanceSquared(a, b) + Vector2.DistanceSquared(b, c) + Vector2.DistanceSquared(c, a) + 1e-20f);
            if (shape > leastShape)
            {
                least = i;
                leastShape = shape;
            }

            if (shape > bestShape && IsFree(a, b, c, outline, points))
            {
                best = i;
                bestShape = shape;
            }
        }

        return best < 0 ? least : best;
    }

    private static bool IsFree(Vector2 a, Vector2 b, Vector2 c, List<int> outline, List<Vector2> points)
    {
        foreach (var index in outline)
        {
            var point = points[index];
            if (point != a && point != b && point != c && Cross(b - a, point - a) >= 0 && Cross(c - b, point - b) >= 0 && Cross(a - c, point - c) >= 0)
                return false;
        }

        return true;
    }

    private static bool IsSeen(Vector2 from, Vector2 to, List<int> loop, List<Vector2> points)
    {
        for (var i = 0; i < loop.Count; i++)
        {
            var a = points[loop[i]];
            var b = points[loop[(i + 1) % loop.Count]];
            if (a == from || b == from || a == to || b == to) continue;
            if (Cross(to - from, a - from) * Cross(to - from, b - from) <= 0 && Cross(b - a, from - a) * Cross(b - a, to - a) <= 0) return false;
        }

        return true;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
