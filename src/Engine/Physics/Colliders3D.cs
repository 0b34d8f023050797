/*
 * Turns 3D colliders into solver shapes and into their part of a body's mass. Make appends shapes
 * sized by the fit it is handed, while Weigh adds a volume, the collider's own Fit and a spin
 * resistance to a running sum. Boxes, balls and capsules work from formulas; the two mesh
 * colliders lean on Hull, except that a mesh on a body that is not dynamic becomes single
 * triangles. Setters that change a value ask the space for a refresh.
 */
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

public abstract class Collider3D : Collider
{
    /// <summary>
    /// Make only appends here, so the list must be emptied before a collider is built again.
    /// </summary>
    internal readonly List<RigidBodyShape> Shapes = [];

    public sealed override PhysicsSpace Space => World.Physics3D;

    internal abstract void Weigh(ref MassSum mass);

    /// <summary>Fills <see cref="Shapes"/>; all sizes in metres.</summary>
    internal abstract void Make(in Fit fit, bool isDynamic);

    private protected sealed override bool IsKin(Body body) => body is Body3D;

    /// <summary>
    /// Wraps a shape only if it is shifted or turned; one that sits squarely on the origin goes in
    /// as it is.
    /// </summary>
    private protected void Place(RigidBodyShape shape, in Fit fit) => Shapes.Add(
        fit.Center == default && fit.Turn.IsIdentity ? shape
            : new TransformedShape(shape, fit.Center, JMatrix.CreateFromQuaternion(fit.Turn)));

    /// <summary>The solver knows nothing without extent, nor larger than a country.</summary>
    private protected static float Thick(float size) => Math.Clamp(MathF.Abs(size), 1e-4f, 1e6f);
}

public sealed class BoxCollider : Collider3D
{
    [field: Stored]
    public Vector3 Size { get; set => Change(ref field, value); } = Vector3.One;

    internal override void Weigh(ref MassSum mass)
    {
        var size = Vector3.Abs(Size * Fit.Scale);
        var squares = size * size;
        // The last argument is the moment of inertia per unit of mass about the box's own middle.
        // A box of 2 by 1 by 1 has volume 2 and gets 2/12 about x, 5/12 about y and z.
        mass.Add(size.X * size.Y * size.Z, Fit, new Vector3(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y) / 12);
    }

    internal override void Make(in Fit fit, bool isDynamic)
    {
        var size = Size * fit.Scale;
        Place(new BoxShape(Thick(size.X), Thick(size.Y), Thick(size.Z)), fit);
    }
}

/// <summary>Stays round under an uneven scale: the largest side counts.</summary>
public sealed class SphereCollider : Collider3D
{
    [field: Stored]
    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    internal override void Weigh(ref MassSum mass)
    {
        var radius = RadiusAt(Fit.Scale);
        mass.Add(4 / 3f * MathF.PI * radius * radius * radius, Fit, new Vector3(0.4f * radius * radius));
    }

    /// <summary>
    /// A ball looks the same however it is turned, so the turn is dropped, and a centred ball needs
    /// no wrapper in Place.
    /// </summary>
    internal override void Make(in Fit fit, bool isDynamic) =>
        Place(new SphereShape(Thick(RadiusAt(fit.Scale))), fit with { Turn = Quaternion.Identity });

    private float RadiusAt(Vector3 scale) =>
        MathF.Abs(Radius) * MathF.Max(MathF.Abs(scale.X), MathF.Max(MathF.Abs(scale.Y), MathF.Abs(scale.Z)));
}

/// <summary>A cylinder with round ends.</summary>
public sealed class CapsuleCollider : Collider3D
{
    [field: Stored]
    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    /// <summary>With both ends.</summary>
    [field: Stored]
    public float Height { get; set => Change(ref field, value); } = 2;

    /// <summary>Along which axis it is long: 0 is x, 1 is y, 2 is z.</summary>
    [field: Stored]
    public int Direction { get; set => Change(ref field, value); } = 1;

    internal override void Weigh(ref MassSum mass)
    {
        var (radius, length) = SizeAt(Fit.Scale);
        var middle = MathF.PI * radius * radius * length;
        var ends = 4 / 3f * MathF.PI * radius * radius * radius;
        var square = radius * radius;
        // The floor keeps the divisions below from dividing by zero when the radius is 0.
        var total = MathF.Max(middle + ends, 1e-9f);
        var along = (middle * square / 2 + ends * 0.4f * square) / total;
        // Both half balls together count as one ball, moved out to the ends of the cylinder. The
        // terms with length do that: a quarter of its square, plus 3/8 of length times radius
        // because each half's centre of mass lies 3/8 of the radius beyond the cylinder's end.
        var across =
            (middle * (length * length / 12 + square / 4)
            + ends * (0.4f * square + length * length / 4 + 0.375f * length * radius)) / total;
        // Worked out for a capsule standing along y, so the turned fit has to go with it, as it
        // does in Make.
        mass.Add(total, Turned(Fit), new Vector3(across, along, across));
    }

    internal override void Make(in Fit fit, bool isDynamic)
    {
        var (radius, length) = SizeAt(fit.Scale);
        Place(new CapsuleShape(Thick(radius), Thick(length)), Turned(fit));
    }

    /// <summary>
    /// The capsule is built along y; a quarter turn about z lays it along x, one about x lays it
    /// along z. It is multiplied on the right so that it happens before the collider's own turn.
    /// Any other Direction counts as y.
    /// </summary>
    private Fit Turned(in Fit fit) => Direction switch
    {
        0 => fit with { Turn = fit.Turn * Rotation.About(Vector3.UnitZ, 90) },
        2 => fit with { Turn = fit.Turn * Rotation.About(Vector3.UnitX, 90) },
        _ => fit,
    };

    private (float Radius, float Length) SizeAt(Vector3 scale)
    {
        scale = Vector3.Abs(scale);
        var along = Direction switch { 0 => scale.X, 2 => scale.Z, _ => scale.Y };
        var across =
            Direction switch { 0 => MathF.Max(scale.Y, scale.Z), 2 => MathF.Max(scale.X, scale.Y), _ => MathF.Max(scale.X, scale.Z) };
        var radius = MathF.Abs(Radius) * across;
        // Length is the straight part only. Radius 0.5 and height 2 under scale (1, 2, 1) give 2 *
        // 2 - 1 = 3; under (3, 1, 1) the radius grows to 1.5, 2 - 3 is below 0, and a ball of
        // length 0 remains.
        return (radius, MathF.Max(0, MathF.Abs(Height) * along - 2 * radius));
    }
}

/// <summary>Wraps the corners of a mesh as tightly as a skin without dents.</summary>
public sealed class ConvexCollider : Collider3D
{
    /// <summary>After changing the mesh itself, set it again or call <see cref="Rebuild"/>.</summary>
    [field: Stored]
    public Mesh? Mesh { get; set => Change(ref field, value); }

    /// <summary>
    /// Skips the comparison in the setter, so it also works when the mesh is the same object with
    /// other contents. Does nothing while the collider is not live.
    /// </summary>
    public void Rebuild() => Refresh();

    internal override void Weigh(ref MassSum mass) => Hull.Weigh(Mesh, Fit, ref mass);

    internal override void Make(in Fit fit, bool isDynamic)
    {
        // Hull gets the scale only, since Place adds centre and turn. Without a hull the collider
        // stays without shapes.
        if (Hull.Make(Mesh, fit.Scale) is { } shape) Place(shape, fit);
    }
}

/// <summary>
/// The very surface of a mesh, seen from the side on which its triangles are drawn: grounds, tracks, bowls. On a dynamic body it is taken
/// as a <see cref="ConvexCollider"/>.
/// </summary>
public sealed class MeshCollider : Collider3D
{
    /// <inheritdoc cref="ConvexCollider.Mesh"/>
    [field: Stored]
    public Mesh? Mesh { get; set => Change(ref field, value); }

    public void Rebuild() => Refresh();

    internal override void Weigh(ref MassSum mass) => Hull.Weigh(Mesh, Fit, ref mass);

    internal override void Make(in Fit fit, bool isDynamic)
    {
        if (Mesh == null || Mesh.Triangles.Count < 3) return;
        if (isDynamic)
        {
            if (Hull.Make(Mesh, fit.Scale) is { } shape) Place(shape, fit);
            return;
        }

        var corners = new JVector[Mesh.Positions.Count];
        // Scale, turn and centre go straight into the corners, which is why the faces below are
        // added without Place.
        for (var i = 0; i < corners.Length; i++) corners[i] = fit.Center + Vector3.Transform(Mesh.Positions[i] * fit.Scale, fit.Turn);
        var surface = new TriangleMesh(corners, System.Runtime.InteropServices.CollectionsMarshal.AsSpan(Mesh.Triangles), true);
        // Each triangle becomes a shape of its own, and all of them share the one surface.
        for (var i = 0; i < surface.Indices.Length; i++) Shapes.Add(new Face(surface, i));
    }
}
