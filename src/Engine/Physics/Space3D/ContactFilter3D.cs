using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Lets only those shapes collide that are meant to.</summary>
internal sealed class MeetingFilter(Space3D space) : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        var a = space.Owner((RigidBodyShape)proxyA);
        var b = space.Owner((RigidBodyShape)proxyB);
        return !a.IsTrigger && !b.IsTrigger && space.MayCollide(a, b);
    }
}

/// <summary>
/// Takes care of the inner edges of meshes. The library does so for boxes and capsules, but a spinning ball would be kicked by
/// each edge that it rolls over: for balls the true nearest point counts, and only on the triangle that is nearest of all.
/// </summary>
internal sealed class ContactFilter3D(Space3D space) : INarrowPhaseFilter
{
    /// <summary>The solver divides by what is left of a normal on bodies with frozen axes.</summary>
    private const float Nothing = 1e-4f;

    private readonly TriangleEdgeCollisionFilter edges = new();

    public bool Filter(RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal,
        ref float penetration)
    {
        if (shapeA is TriangleShape || shapeB is TriangleShape)
        {
            var takes = shapeB is TriangleShape ground && IsBall(shapeA, out var center, out var radius)
                ? Touch(ground, shapeA, center, radius, ref pointB, ref pointA, ref normal, ref penetration, 1)
                : shapeA is TriangleShape below && IsBall(shapeB, out center, out radius)
                    ? Touch(below, shapeB, center, radius, ref pointA, ref pointB, ref normal, ref penetration, -1)
                    : edges.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
            if (!takes) return false;
        }

        space.Mix(shapeA, shapeB);
        if (MathF.Abs(normal.X) < Nothing) normal.X = 0;
        if (MathF.Abs(normal.Y) < Nothing) normal.Y = 0;
        if (MathF.Abs(normal.Z) < Nothing) normal.Z = 0;
        return space.CanPart(shapeA, shapeB, pointA, ref pointB, normal, penetration);
    }

    private static bool IsBall(RigidBodyShape shape, out Vector3 center, out float radius)
    {
        var moved = shape as TransformedShape;
        if ((moved is null ? shape : moved.OriginalShape) is not SphereShape ball)
        {
            center = default;
            radius = 0;
            return false;
        }

        radius = ball.Radius;
        center = shape.RigidBody.Position;
        if (moved is not null) center += Vector3.Transform(moved.Translation, shape.RigidBody.Orientation);
        return true;
    }

    /// <param name="side">1 when the normal points from the ball to the ground.</param>
    private static bool Touch(
        TriangleShape ground, RigidBodyShape ball, Vector3 center, float radius,
        ref JVector groundPoint, ref JVector ballPoint, ref JVector normal, ref float penetration, int side)
    {
        var body = ground.RigidBody;
        var place = (Vector3)body.Position;
        var turn = (Quaternion)body.Orientation;
        var local = Vector3.Transform(center - place, Quaternion.Inverse(turn));
        var (nearest, corners) = Nearest(ground.Mesh, ground.Index, local);
        var way = local - nearest;
        var distance = way.Length();
        var face = (Vector3)ground.Mesh.Indices[ground.Index].Normal;
        var isBehind = Vector3.Dot(way, face) < 0;

        // A contact that is only expected counts when the ball really comes close fast, or bowls and pipes would bump.
        if (distance > radius
            && (isBehind
            || -Vector3.Dot(ball.RigidBody.Velocity, Vector3.Transform(way / distance, turn)) * 0.02f < radius / 2)) return false;
        if (corners < 3 && IsNearerElsewhere(ground.Mesh, ground.Index, local, distance)) return false;
        if (isBehind && corners < 3) return false;

        var up = Vector3.Transform(isBehind || distance < 1e-6f ? face : way / distance, turn);
        groundPoint = Vector3.Transform(nearest, turn) + place;
        ballPoint = center - up * radius;
        normal = up * -side;
        penetration = isBehind ? radius + distance : radius - distance;
        return true;
    }

    /// <summary>Whether a triangle that shares a corner with this one is nearer: then the touch is that one's.</summary>
    private static bool IsNearerElsewhere(TriangleMesh mesh, int index, Vector3 point, float distance)
    {
        Span<int> seen = stackalloc int[24];
        var count = 1;
        seen[0] = index;
        ref readonly var own = ref mesh.Indices[index];
        for (var i = 0; i < count; i++)
        {
            ref readonly var triangle = ref mesh.Indices[seen[i]];
            if (i > 0 && Vector3.Distance(Nearest(mesh, seen[i], point).Point, point) < distance - 1e-5f) return true;
            Look(triangle.NeighborA, own, mesh, seen, ref count);
            Look(triangle.NeighborB, own, mesh, seen, ref count);
            Look(triangle.NeighborC, own, mesh, seen, ref count);
        }

        return false;
    }

    private static void Look(int index, in TriangleMesh.Triangle own, TriangleMesh mesh, Span<int> seen, ref int count)
    {
        if (index < 0 || count == seen.Length || seen[..count].Contains(index)) return;
        ref readonly var triangle = ref mesh.Indices[index];
        if (Has(triangle, own.IndexA) || Has(triangle, own.IndexB) || Has(triangle, own.IndexC)) seen[count++] = index;
    }

    private static bool Has(in TriangleMesh.Triangle triangle, int corner) =>
        triangle.IndexA == corner || triangle.IndexB == corner || triangle.IndexC == corner;

    /// <summary>The nearest point of a triangle, and of how many corners it is made: 3 inside, 2 on an edge, 1 at a corner.</summary>
    private static (Vector3 Point, int Corners) Nearest(TriangleMesh mesh, int index, Vector3 point)
    {
        ref readonly var triangle = ref mesh.Indices[index];
        Vector3 a = mesh.Vertices[triangle.IndexA], b = mesh.Vertices[triangle.IndexB], c = mesh.Vertices[triangle.IndexC];
        var ab = b - a;
        var ac = c - a;
        var ap = point - a;
        var d1 = Vector3.Dot(ab, ap);
        var d2 = Vector3.Dot(ac, ap);
        if (d1 <= 0 && d2 <= 0) return (a, 1);
        var bp = point - b;
        var d3 = Vector3.Dot(ab, bp);
        var d4 = Vector3.Dot(ac, bp);
        if (d3 >= 0 && d4 <= d3) return (b, 1);
        var vc = d1 * d4 - d3 * d2;
        if (vc <= 0 && d1 >= 0 && d3 <= 0) return (a + ab * (d1 / (d1 - d3)), 2);
        var cp = point - c;
        var d5 = Vector3.Dot(ab, cp);
        var d6 = Vector3.Dot(ac, cp);
        if (d6 >= 0 && d5 <= d6) return (c, 1);
        var vb = d5 * d2 - d1 * d6;
        if (vb <= 0 && d2 >= 0 && d6 <= 0) return (a + ac * (d2 / (d2 - d6)), 2);
        var va = d3 * d6 - d5 * d4;
        if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0) return (b + (c - b) * ((d4 - d3) / (d4 - d3 + d5 - d6)), 2);
        var sum = 1 / (va + vb + vc);
        return (a + ab * (vb * sum) + ac * (vc * sum), 3);
    }
}
