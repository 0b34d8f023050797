using System.Numerics;
using Engine;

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
            var (farthest, most) = (-1, tolerance);
            for (var i = first + 1; i < last; i++)
            {
                var distance = DistanceToLine(points[i], points[first], points[last]);
                if (distance > most) (farthest, most) = (i, distance);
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

    /// <summary>Makes a drawn line solid, as it is seen.</summary>
    /// <param name="points">Relative to the object.</param>
    public static StrokeCollider2D MakeSolid(SceneObject line, IReadOnlyList<Vector2> points, float width)
    {
        var solid = line.GetOrAdd<StrokeCollider2D>();
        (solid.Points, solid.Width) = (Simplify(points, width / 10), width);
        return solid;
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
