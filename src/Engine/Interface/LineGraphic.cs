/*
 * Builds a thick line as a strip of triangles. BuildMesh drops points that nearly coincide, adds a
 * left and a right corner for each one kept, joins neighbouring pairs with two triangles, and has
 * AddEnd round off an open line. Side gives the directions both rest on.
 */
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A line through points of its rectangle, seen from the pivot. After moving one of them call <see cref="Graphic.SetVerticesDirty"/>.
/// </summary>
public class LineGraphic : Graphic
{
    /// <summary>
    /// Least divisor for a corner's reach. A right angle divides by 0.71, so thickness 8 reaches
    /// 5.7 instead of 4; sharper turns stop at 4 / 0.35, about 11.4.
    /// </summary>
    private const float SharpestCorner = 0.35f;
    private const int EndSteps = 6;

    public List<Vector2> Points = [];
    public float Thickness = 8;
    public bool IsClosed;
    public bool HasRoundEnds = true;

    private readonly List<Vector2> way = [];

    protected override void BuildMesh(MeshBuffer mesh)
    {
        way.Clear();
        // Points within 0.1 of the last one kept are skipped, as Side would turn a step of zero
        // into NaN.
        foreach (var point in CollectionsMarshal.AsSpan(Points))
            if (way.Count == 0 || Vector2.DistanceSquared(way[^1], point) > 0.01f) way.Add(point);
        var isRing = IsClosed && way.Count > 2;
        if (way.Count < 2) return;

        var half = Thickness / 2;
        var first = mesh.Count;
        var count = way.Count;
        for (var i = 0; i < count; i++)
        {
            var before = i > 0 ? Side(way[i - 1], way[i]) : isRing ? Side(way[^1], way[0]) : Side(way[0], way[1]);
            var after = i < count - 1 ? Side(way[i], way[i + 1]) : isRing ? Side(way[^1], way[0]) : before;
            var middle = before + after;
            // Where the way turns straight back the two sides cancel out and leave nothing to
            // normalize.
            middle = middle.LengthSquared() < 0.0001f ? before : Vector2.Normalize(middle);
            // Corners reach out so that the line keeps its thickness, up to a point.
            middle *= half / MathF.Max(SharpestCorner, Vector2.Dot(middle, before));
            mesh.Add(way[i] + middle, default, Color.Packed);
            mesh.Add(way[i] - middle, default, Color.Packed);
        }

        for (var i = 0; i < (isRing ? count : count - 1); i++)
        {
            var a = first + i * 2;
            // The remainder leads the last piece of a ring back to the first pair.
            var b = first + (i + 1) % count * 2;
            mesh.AddTriangle(a, b, b + 1);
            mesh.AddTriangle(b + 1, a + 1, a);
        }

        if (isRing || !HasRoundEnds) return;
        AddEnd(mesh, way[0], -Side(way[0], way[1]) * half);
        AddEnd(mesh, way[^1], Side(way[^2], way[^1]) * half);
    }

    /// <summary>To the left of the way, with length 1.</summary>
    private static Vector2 Side(Vector2 from, Vector2 to)
    {
        var along = Vector2.Normalize(to - from);
        return new(-along.Y, along.X);
    }

    private void AddEnd(MeshBuffer mesh, Vector2 center, Vector2 side)
    {
        var first = mesh.Count;
        mesh.Add(center, default, Color.Packed);
        for (var i = 0; i <= EndSteps; i++)
        {
            // Turns clockwise in steps of 30 degrees from side to its opposite. The start passes
            // its side negated, so both halves bulge away from the line.
            var (sin, cos) = MathF.SinCos(-MathF.PI * i / EndSteps);
            mesh.Add(center + new Vector2(side.X * cos - side.Y * sin, side.X * sin + side.Y * cos), default, Color.Packed);
            if (i > 0) mesh.AddTriangle(first, first + i, first + i + 1);
        }
    }
}
