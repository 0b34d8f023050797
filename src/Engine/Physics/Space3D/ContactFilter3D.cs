using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Lets only those shapes collide that are meant to.</summary>
internal sealed class MeetingFilter(Space3D space) : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        var (a, b) = (space.Owner((RigidBodyShape)proxyA), space.Owner((RigidBodyShape)proxyB));
        return !a.IsTrigger && !b.IsTrigger && space.MayCollide(a, b);
    }
}

/// <summary>Mends what the library makes of a touch before it acts.</summary>
internal sealed class ContactFilter3D(Space3D space) : INarrowPhaseFilter
{
    private readonly TriangleEdgeCollisionFilter edges = new();

    public bool Filter(RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        _ = space;
        return edges.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
    }
}
