using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Common.Decomposition;
using Vector2 = System.Numerics.Vector2;
using Vector3 = System.Numerics.Vector3;

namespace Engine;

public abstract class Collider2D : Collider
{
    internal readonly List<Piece2D> Pieces = [];

    public sealed override PhysicsSpace Space => World.Physics2D;

    internal abstract void Make(in Plane2D plane);

    private protected sealed override bool IsKin(Body body) => body is Body2D;

    private protected void Add(Shape shape, float radius = 0)
    {
        shape.Density = 1;
        Pieces.Add(new(this, shape, radius));
    }

    /// <summary>Points in any order of turning; what has no extent is left out.</summary>
    private protected void AddConvex(Vertices corners)
    {
        if (MathF.Abs(corners.GetSignedArea()) < 1e-7f) return;
        corners.ForceCounterClockWise();
        Add(new PolygonShape(corners, 1));
    }
}

public sealed class BoxCollider2D : Collider2D
{
    [field: Stored]
    public Vector2 Size { get; set => Change(ref field, value); } = Vector2.One;

    internal override void Make(in Plane2D plane)
    {
        var half = Size / 2;
        AddConvex([plane.At(-half), plane.At(new(half.X, -half.Y)), plane.At(half), plane.At(new(-half.X, half.Y))]);
    }
}

/// <summary>Stays round under an uneven scale: the larger side counts.</summary>
public sealed class CircleCollider2D : Collider2D
{
    [field: Stored]
    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    internal override void Make(in Plane2D plane)
    {
        var radius = MathF.Max(plane.Length(Radius), 1e-4f);
        Add(new CircleShape(radius, 1) { Position = plane.At(default) }, radius);
    }
}

/// <summary>A box with round ends.</summary>
public sealed class CapsuleCollider2D : Collider2D
{
    /// <summary>With the round ends, which lie on the shorter sides.</summary>
    [field: Stored]
    public Vector2 Size { get; set => Change(ref field, value); } = new(1, 2);

    internal override void Make(in Plane2D plane)
    {
        var width = MathF.Abs(Size.X);
        var height = MathF.Abs(Size.Y);
        var isUpright = height >= width;
        var reach = MathF.Abs(height - width) / 2;
        var along = isUpright ? new Vector2(0, reach) : new Vector2(reach, 0);
        var across = isUpright ? new Vector2(width / 2, 0) : new Vector2(0, height / 2);
        var radius = MathF.Max(plane.Length(MathF.Min(width, height) / 2), 1e-4f);
        AddConvex([plane.At(-along - across), plane.At(along - across), plane.At(along + across), plane.At(-along + across)]);
        Add(new CircleShape(radius, 1) { Position = plane.At(along) }, radius);
        if (reach > 0) Add(new CircleShape(radius, 1) { Position = plane.At(-along) }, radius);
    }
}

/// <summary>Follows a row of points.</summary>
public abstract class PointsCollider2D : Collider2D
{
    [Stored] private protected Vector2[] points = [];

    /// <summary>Set the whole list to change it.</summary>
    public IReadOnlyList<Vector2> Points
    {
        get => points;
        set
        {
            points = [.. value];
            Refresh();
        }
    }
}

/// <summary>Any closed outline that does not cross itself, dents included.</summary>
public sealed class PolygonCollider2D : PointsCollider2D
{
    private const int MostCorners = 8;

    internal override void Make(in Plane2D plane)
    {
        var outline = new Vertices();
        foreach (var point in points)
        {
            var corner = plane.At(point);
            if (outline.Count == 0 || (corner - outline[^1]).LengthSquared() > 1e-8f) outline.Add(corner);
        }

        while (outline.Count > 1 && (outline[0] - outline[^1]).LengthSquared() <= 1e-8f) outline.RemoveAt(outline.Count - 1);
        if (outline.Count < 3) return;
        outline.ForceCounterClockWise();
        if (outline.Count <= MostCorners && outline.IsConvex())
        {
            AddConvex(outline);
            return;
        }

        foreach (var part in Triangulate.ConvexPartition(outline, TriangulationAlgorithm.Earclip)) AddConvex(part);
    }
}

/// <summary>A line that can be stood on from both sides, like drawn ground.</summary>
public sealed class EdgeCollider2D : PointsCollider2D
{
    /// <summary>Half the thickness of the line, as round things feel it.</summary>
    [field: Stored]
    public float Radius { get; set => Change(ref field, value); }

    internal override void Make(in Plane2D plane)
    {
        var line = new Vertices();
        foreach (var point in points)
        {
            var corner = plane.At(point);
            if (line.Count == 0 || (corner - line[^1]).LengthSquared() > 1e-4f) line.Add(corner);
        }

        if (line.Count < 2) return;
        var radius = plane.Length(Radius);
        var shape = line.Count == 2 ? (Shape)new EdgeShape(line[0], line[1]) : new ChainShape(line);
        if (radius > 0) shape.Radius = radius;
        Add(shape, radius);
    }
}

/// <summary>Lays the points of a collider into the plane, in metres round its body's origin.</summary>
internal readonly record struct Plane2D(Fit Fit, float Mirror, float Factor)
{
    public nkast.Aether.Physics2D.Common.Vector2 At(Vector2 point)
    {
        var place = Fit.Center + Vector3.Transform(new Vector3(point, 0) * Fit.Scale, Fit.Turn);
        return new(Checked(place.X) * Mirror * Factor, Checked(place.Y) * Factor);
    }

    public float Length(float length) => Checked(MathF.Abs(length)) * MathF.Max(MathF.Abs(Fit.Scale.X), MathF.Abs(Fit.Scale.Y)) * Factor;

    /// <summary>The library would take it, and find nobody any more.</summary>
    private static float Checked(float value) =>
        float.IsFinite(value) ? value : throw new ArgumentException($"A collider can't reach to {value}.");
}
