using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Cuts triangles at the edges of a rectangle that may be turned in any way.</summary>
internal static class RectangleCut
{
    private record struct Point(FlatVertex Corner, Vector2 Place);

    [ThreadStatic] private static List<Point>? points;
    [ThreadStatic] private static List<FlatVertex>? newCorners;
    [ThreadStatic] private static List<int>? newTriangles;

    /// <summary>False when nothing is left.</summary>
    public static bool Cut(List<FlatVertex> corners, List<int> triangles, RectangleMask mask)
    {
        var (area, toMask) = (mask.Area, mask.Transform.InverseMatrix);
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        points ??= [];
        points.Clear();
        foreach (ref readonly var corner in CollectionsMarshal.AsSpan(corners))
        {
            var local = Vector3.Transform(corner.Position, toMask);
            var place = new Vector2(local.X, local.Y);
            (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
            points.Add(new(corner, place));
        }

        if (min.X >= area.X && min.Y >= area.Y && max.X <= area.Max.X && max.Y <= area.Max.Y) return true;
        if (max.X <= area.X || max.Y <= area.Y || min.X >= area.Max.X || min.Y >= area.Max.Y)
        {
            corners.Clear();
            triangles.Clear();
            return false;
        }

        Cut(CollectionsMarshal.AsSpan(triangles), area);
        corners.Clear();
        triangles.Clear();
        corners.AddRange(newCorners!);
        triangles.AddRange(newTriangles!);
        return triangles.Count > 0;
    }

    private static void Cut(ReadOnlySpan<int> triangles, Rect area)
    {
        (newCorners ??= []).Clear();
        (newTriangles ??= []).Clear();
        // Each of the four edges can add one corner to a triangle.
        Span<Point> polygon = stackalloc Point[8];
        Span<Point> rest = stackalloc Point[8];
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            for (var k = 0; k < 3; k++) polygon[k] = points![triangles[i + k]];
            var count = 3;
            for (var edge = 0; edge < 4 && count > 0; edge++)
            {
                count = Cut(polygon[..count], rest, area, edge);
                rest[..count].CopyTo(polygon);
            }

            var first = newCorners.Count;
            for (var k = 0; k < count; k++) newCorners.Add(polygon[k].Corner);
            for (var k = 2; k < count; k++)
            {
                newTriangles.Add(first);
                newTriangles.Add(first + k - 1);
                newTriangles.Add(first + k);
            }
        }
    }

    private static int Cut(ReadOnlySpan<Point> polygon, Span<Point> rest, Rect area, int edge)
    {
        var count = 0;
        var before = polygon[^1];
        var distanceBefore = Inside(before.Place, area, edge);
        foreach (ref readonly var point in polygon)
        {
            var distance = Inside(point.Place, area, edge);
            if (distance >= 0 != distanceBefore >= 0) rest[count++] = Between(before, point, distanceBefore / (distanceBefore - distance));
            if (distance >= 0) rest[count++] = point;
            (before, distanceBefore) = (point, distance);
        }

        return count;
    }

    /// <summary>How far inside an edge a point lies.</summary>
    private static float Inside(Vector2 place, Rect area, int edge) => edge switch
    {
        0 => place.X - area.X,
        1 => area.Max.X - place.X,
        2 => place.Y - area.Y,
        _ => area.Max.Y - place.Y,
    };

    private static Point Between(in Point a, in Point b, float share) => new(
        new(
            Vector3.Lerp(a.Corner.Position, b.Corner.Position, share),
            Vector2.Lerp(a.Corner.Uv, b.Corner.Uv, share),
            a.Corner.Color == b.Corner.Color ? a.Corner.Color : Color.Lerp(Color.Unpack(a.Corner.Color), Color.Unpack(b.Corner.Color), share).Packed),
        Vector2.Lerp(a.Place, b.Place, share));
}
