/*
 * Clips triangles in place to the area of a mask. The public Cut takes the corners into the mask's
 * space, where the edges run along the axes however it is turned, and settles a mesh wholly inside
 * or beyond one edge by its bounds alone. Otherwise the private Cut sends each triangle through
 * PolygonCut and collects the pieces in lists that are kept between calls.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Cuts triangles at the edges of a mask that may be turned in any way.</summary>
internal sealed class RectangleCut
{
    private readonly List<CutPoint> points = [];
    private readonly List<FlatVertex> newCorners = [];
    private readonly List<int> newTriangles = [];

    /// <summary>False when nothing is left.</summary>
    public bool Cut(List<FlatVertex> corners, List<int> triangles, RectangleMask mask)
    {
        var area = mask.Area;
        var toMask = mask.Transform.InverseMatrix;
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        points.Clear();
        foreach (ref readonly var corner in CollectionsMarshal.AsSpan(corners))
        {
            var local = Vector3.Transform(corner.Position, toMask);
            var place = new Vector2(local.X, local.Y);
            min = Vector2.Min(min, place);
            max = Vector2.Max(max, place);
            points.Add(new(corner, place));
        }

        // Nothing sticks out, so both lists stay untouched. Without corners the bounds are still
        // inverted, and this returns true as well.
        if (min.X >= area.X && min.Y >= area.Y && max.X <= area.Max.X && max.Y <= area.Max.Y) return true;
        newCorners.Clear();
        newTriangles.Clear();
        if (max.X > area.X && max.Y > area.Y && min.X < area.Max.X && min.Y < area.Max.Y) Cut(CollectionsMarshal.AsSpan(triangles), area);
        corners.Clear();
        triangles.Clear();
        corners.AddRange(newCorners);
        triangles.AddRange(newTriangles);
        return triangles.Count > 0;
    }

    private void Cut(ReadOnlySpan<int> triangles, Rect area)
    {
        // Upper limits are negated to fit a half plane: with the right edge at 50, x = 60 gives
        // -60 + 50 = -10, which is outside.
        ReadOnlySpan<CutLine> edges =
        [
            new(Vector2.UnitX, area.X), new(-Vector2.UnitX, -area.Max.X), new(Vector2.UnitY, area.Y), new(-Vector2.UnitY, -area.Max.Y),
        ];
        // Three corners, and at most one more for each edge.
        Span<CutPoint> polygon = stackalloc CutPoint[3 + edges.Length];
        for (var i = 0; i + 2 < triangles.Length; i += 3)
        {
            for (var k = 0; k < 3; k++) polygon[k] = points[triangles[i + k]];
            var count = PolygonCut.Cut(polygon, 3, edges);
            var first = newCorners.Count;
            for (var k = 0; k < count; k++) newCorners.Add(polygon[k].Corner);
            // A fan around the first corner: five corners give 0 1 2, 0 2 3 and 0 3 4; fewer than
            // three give none.
            for (var k = 2; k < count; k++)
            {
                newTriangles.Add(first);
                newTriangles.Add(first + k - 1);
                newTriangles.Add(first + k);
            }
        }
    }
}
