namespace Kit;

/// <summary>Makes something of a drawn row of points.</summary>
public static class Strokes
{
    /// <summary>Rounds what a trembling hand has drawn. The ends stay where they are.</summary>
    public static void Smooth(List<Vector2> points, int rounds = 2)
    {
        for (; rounds > 0; rounds--)
        {
            var before = points[0];
            for (var i = 1; i < points.Count - 1; i++)
            {
                var here = points[i];
                points[i] = (before + here * 2 + points[i + 1]) / 4;
                before = here;
            }
        }
    }

    /// <summary>As few of the points as give the same way.</summary>
    /// <param name="tolerance">How far a point that is left out may lie beside it.</param>
    public static List<Vector2> Simplify(IReadOnlyList<Vector2> points, float tolerance)
    {
        var kept = new List<Vector2>();
        if (points.Count == 0) return kept;
        kept.Add(points[0]);
        Keep(0, points.Count - 1);
        return kept;

        void Keep(int first, int last)
        {
            var farthest = -1;
            var most = tolerance;
            for (var i = first + 1; i < last; i++)
            {
                var distance = DistanceToLine(points[i], points[first], points[last]);
                if (distance > most)
                {
                    farthest = i;
                    most = distance;
                }
            }

            if (farthest > 0)
            {
                Keep(first, farthest);
                Keep(farthest, last);
            }
            else if (last > first)
            {
                kept.Add(points[last]);
            }
        }
    }

    /// <summary>Lays a curve through the points; where two lie far apart, some of its own come between them.</summary>
    /// <param name="step">How far apart; with 0, none come.</param>
    public static void Round(List<Vector3> points, float step)
    {
        if (points.Count < 2 || step <= 0) return;
        var after = 2 * points[^1] - points[^2];
        for (var i = points.Count - 2; i >= 0; i--)
        {
            var from = points[i];
            var to = points[i + 1];
            var before = i > 0 ? points[i - 1] : 2 * from - to;
            var count = (int)(Vector3.Distance(from, to) / step);
            for (var k = count - 1; k > 0; k--) points.Insert(i + 1, Spline.Curve(before, from, to, after, k / (float)count));
            after = to;
        }
    }

    /// <summary>Points along a way, as far from each other as one likes: for the links of a rope, or a row of things.</summary>
    public static List<Vector3> Spread(IReadOnlyList<Vector3> way, float step)
    {
        var spread = new List<Vector3>();
        var left = 0f;
        for (var i = 1; i < way.Count; i++)
        {
            var length = Vector3.Distance(way[i - 1], way[i]);
            for (; left <= length; left += step) spread.Add(Vector3.Lerp(way[i - 1], way[i], length > 0 ? left / length : 0));
            left -= length;
        }

        return spread;
    }

    /// <summary>
    /// What a line has drawn a ring round: from where it meets itself, or nearly. Null if it does not, or only in a curl on its way.
    /// </summary>
    /// <param name="reach">How far apart its ends may be.</param>
    public static List<Vector2>? Ring(IReadOnlyList<Vector2> line, float reach)
    {
        for (var i = 0; i < line.Count; i++)
            for (var j = line.Count - 2; j > i + 1; j--)
                if (Cross(line[i], line[i + 1], line[j], line[j + 1]) && Length(i + 1, j) >= Length(0, i) + Length(j + 1, line.Count - 1))
                    return [.. line.Skip(i + 1).Take(j - i)];
        return line.Count > 2 && Vector2.Distance(line[0], line[^1]) <= reach ? [.. line] : null;

        float Length(int from, int to)
        {
            var length = 0f;
            for (var i = from; i < to; i++) length += Vector2.Distance(line[i], line[i + 1]);
            return length;
        }
    }

    /// <summary>Makes a drawn line solid, as it is seen: for a body of 2D physics, or for one with depth.</summary>
    public static void MakeSolid(SceneObject line, float width)
    {
        var shown = line.Get<LineRenderer>()!;
        var points = shown.Points.ConvertAll(point => (shown.IsInWorld ? line.Transform.ToLocal(point) : point).AsVector2());
        points = Simplify(points, width / 10);
        if (line.Get<Body3D>() == null)
        {
            var solid = line.GetOrAdd<StrokeCollider2D>();
            solid.Points = points;
            solid.Width = width;
            return;
        }

        for (var i = 1; i < points.Count; i++)
        {
            var way = points[i] - points[i - 1];
            var link = line.World!.Create<CapsuleCollider>("Link", line.Transform);
            link.Radius = width / 2;
            link.Height = way.Length() + width;
            link.Direction = 0;
            link.Transform.LocalPosition = new((points[i] + points[i - 1]) / 2, 0);
            link.Transform.LocalEuler = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        }
    }

    /// <summary>Whether a closed outline meets itself; what does so has no inside that physics could fill.</summary>
    public static bool CrossesItself(IReadOnlyList<Vector2> outline)
    {
        for (var i = 0; i < outline.Count; i++)
            for (var j = i + 2; j < outline.Count; j++)
            {
                var isNeighbour = i == 0 && j == outline.Count - 1;
                if (!isNeighbour && Cross(outline[i], outline[i + 1], outline[j], outline[(j + 1) % outline.Count])) return true;
            }

        return false;
    }

    private static bool Cross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) =>
        Side(a, b, c) * Side(a, b, d) < 0 && Side(c, d, a) * Side(c, d, b) < 0;

    private static float Side(Vector2 from, Vector2 to, Vector2 point) =>
        (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);

    private static float DistanceToLine(Vector2 point, Vector2 from, Vector2 to)
    {
        var way = to - from;
        var share = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(point - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(point, from + way * share);
    }
}
