/*
 * Builds a thick line from convex shapes: a circle at each point rounds ends and corners, and a
 * rectangle joins it to the point before.
 */
using nkast.Aether.Physics2D.Collision.Shapes;
using Vector2 = System.Numerics.Vector2;

namespace Engine;

/// <summary>A thick line with round ends and corners, such as a finger draws. It may cross itself.</summary>
public sealed class StrokeCollider2D : PointsCollider2D
{
    [field: Stored]
    public float Width { get; set => Change(ref field, value); } = 0.2f;

    internal override void Make(in Plane2D plane)
    {
        var radius = MathF.Max(plane.Length(Width / 2), 1e-4f);
        for (var i = 0; i < points.Length; i++)
        {
            // A repeated point has no direction, and normalizing its zero difference would give
            // NaN corners.
            if (i > 0 && points[i] == points[i - 1]) continue;
            Add(new CircleShape(radius, 1) { Position = plane.At(points[i]) }, radius);
            if (i == 0) continue;
            // From (0, 0) to (3, 0) with Width 0.2, side is (0, 0.1).
            var along = Vector2.Normalize(points[i] - points[i - 1]) * (Width / 2);
            var side = new Vector2(-along.Y, along.X);
            AddConvex([plane.At(points[i - 1] - side), plane.At(points[i] - side), plane.At(points[i] + side),
                plane.At(points[i - 1] + side)]);
        }
    }
}
