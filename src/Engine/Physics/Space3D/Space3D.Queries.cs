/*
 * Answers questions about the space: what a ray or a moved probe hits, what overlaps or touches
 * something and what lies nearest. Lengths are multiplied by LengthFactor on the way into the
 * library and divided by it on the way out. Collect and CollectTouched gather candidates through
 * FindNear, then test them exactly. Cast and Nearest let the library's tree search, which calls
 * back to filter what it finds. The callbacks read their settings from fields, so those must be
 * set before a search starts.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Engine;

internal sealed partial class Space3D
{
    /// <summary>In metres. On longer ways the library's numbers are so coarse that it also meets what lies beside them.</summary>
    private const float LongestWay = 1e5f;

    private readonly List<RigidBodyShape> near = [];
    private Filter filter;
    private List<RayHit>? collected;
    private Vector3 origin;
    private Vector3 way;
    /// <summary>
    /// Made at the first search and then reused. This works for any later filter because Passes
    /// reads the field at each call instead of capturing a value.
    /// </summary>
    private DynamicTree.RayCastFilterPre? passesRay;
    private DynamicTree.RayCastFilterPost? keepsRay;
    private DynamicTree.SweepCastFilterPre? passesSweep;
    private DynamicTree.SweepCastFilterPost? keepsSweep;
    private DynamicTree.FindNearestFilterPre? passesNearest;
    private DynamicTree.FindNearestFilterPost? keepsNearest;

    public override RayHit? Look(Ray ray, int mask = Visible, bool triggers = true) =>
        Ray(ray.Origin, ray.Direction, float.PositiveInfinity, mask, triggers);

    internal override Bounds BoundsOf(Collider collider)
    {
        var bounds = default(Bounds);
        var body = ((Rigid3D)collider.Rigid!).Library;
        foreach (var shape in ((Collider3D)collider).Shapes)
        {
            var box = shape.WorldBoundingBox;
            // That of a fast body has room for its way, too.
            if (body.EnableCcd) shape.CalculateBoundingBox(body.Orientation, body.Position, out box);
            bounds = bounds.With(new Bounds((Vector3)box.Min / LengthFactor, (Vector3)box.Max / LengthFactor));
        }

        return bounds;
    }

    internal override Vector3 ClosestPoint(Collider collider, Vector3 to)
    {
        // Without shapes the answer is the asked point itself.
        var nearest = to;
        var least = float.MaxValue;
        // Its size is zero, so SupportMap gives the origin whatever its kind is: it is a single
        // point.
        var point = default(Asker);
        foreach (var shape in ((Collider3D)collider).Shapes)
        {
            // Distance fails where there is no gap. The point then lies in the shape and is its
            // own closest point, so no other shape needs a look.
            if (!shape.Distance(point, JQuaternion.Identity, to * LengthFactor, out _, out var there, out _, out var distance)) return to;
            if (distance < least)
            {
                nearest = (Vector3)there / LengthFactor;
                least = distance;
            }
        }

        return nearest;
    }

    /// <summary>What is nearest to an upright line. The normal points to the line.</summary>
    internal RayHit? Nearest(Vector3 middle, float length, float within, Filter filter)
    {
        Synchronize();
        this.filter = filter;
        passesNearest ??= Passes;
        keepsNearest ??= static found =>
            found.Distance > 0 && found.Normal != JVector.Zero && (found.Entity is not TriangleShape face || IsFront(face, found.Normal));
        // A capsule without a radius is just the line, as SupportMap then gives only its upper or
        // lower end. The library's normal leads from the line to what was found, hence the minus
        // below.
        var line = new Asker(Probe.Capsule(0, length), LengthFactor);
        return Library.DynamicTree.FindNearest(line, JQuaternion.Identity, middle * LengthFactor, within * LengthFactor, passesNearest,
            keepsNearest,
            out var proxy, out _, out var point, out var away, out var gap)
            ? new(Owner((RigidBodyShape)proxy!), (Vector3)point / LengthFactor, -(Vector3)away, gap / LengthFactor)
            : null;
    }

    private protected override void Collect(in Probe shape, Vector3 at, Filter filter, List<Collider> into)
    {
        var asker = new Asker(shape, LengthFactor);
        JQuaternion turn = shape.Turn;
        JVector place = at * LengthFactor;
        ShapeHelper.CalculateBoundingBox(asker, turn, place, out var box);
        FindNear(box);
        foreach (var other in near)
        {
            // A collider can have several shapes but is listed once. These checks come before the
            // exact overlap test, so it is spared for whatever they rule out.
            var owner = Owner(other);
            if (!filter.Takes(owner) || into.Contains(owner)) continue;
            var body = other.RigidBody;
            if (NarrowPhase.Overlap(asker, other, turn, body.Orientation, place, body.Position)) into.Add(owner);
        }
    }

    private protected override void CollectTouched(Collider collider, List<Collider> into)
    {
        var rigid = (Rigid3D)collider.Rigid!;
        var body = rigid.Library;
        JVector step = rigid.Way * LengthFactor;
        foreach (var shape in ((Collider3D)collider).Shapes)
        {
            var box = shape.WorldBoundingBox;
            // The box is widened back to where the shape came from: one from 5 to 6 along X with a
            // step of 3 becomes 2 to 6. Without this, FindNear would miss what was only passed on
            // the way.
            if (rigid.Way != default) box = JBoundingBox.CreateMerged(box, new(box.Min - step, box.Max - step));
            FindNear(box);
            foreach (var other in near)
            {
                if (other.RigidBody == body) continue;
                var owner = Owner(other);
                if (!MayMeet(collider, owner) || into.Contains(owner)) continue;
                if (Touches(shape, other, step, ((Rigid3D)owner.Rigid!).Way * LengthFactor)) into.Add(owner);
            }
        }
    }

    private protected override void Cast(in Probe shape, Vector3 from, Vector3 direction, float length, Filter filter, bool all,
        List<RayHit> into)
    {
        Synchronize();
        // Written as a negation so that a length that is not a number ends here too. A direction
        // of zero could not be normalized.
        if (direction == default || !(length > 0)) return;
        direction = Vector3.Normalize(direction);
        this.filter = filter;
        // Decides what Keeps does: with null the tree keeps the nearest hit, otherwise Keeps notes
        // the hits in the list.
        collected = all ? into : null;
        origin = from;
        way = direction;
        var most = MathF.Min(length * LengthFactor, LongestWay);
        JVector start = from * LengthFactor;
        if (shape.Kind == Probe.Kinds.Point)
        {
            passesRay ??= Passes;
            keepsRay ??= Keeps;
            // When all hits are wanted, Keeps refuses each one, so this finds nothing and no hit
            // is added twice.
            if (Library.DynamicTree.RayCast(start, direction, most, passesRay, keepsRay, out var proxy, out var normal, out var distance))
                into.Add(Meet(proxy, normal, distance));
            return;
        }

        passesSweep ??= Passes;
        keepsSweep ??= Keeps;
        var asker = new Asker(shape, LengthFactor);
        if (Library.DynamicTree.SweepCast(asker, shape.Turn, start, direction, most, passesSweep, keepsSweep, out var found, out _,
            out var point, out var away, out var gone))
            into.Add(Meet(found, away, gone, point));
    }

    /// <summary>The backs of faces touch nobody.</summary>
    private static bool IsFront(TriangleShape face, JVector towards) =>
        Vector3.Dot(Vector3.Transform((Vector3)face.Mesh.Indices[face.Index].Normal, (Quaternion)face.RigidBody.Orientation), towards) < 0;

    private bool Passes(IDynamicTreeProxy proxy) => filter.Takes(Owner((RigidBodyShape)proxy));

    /// <summary>
    /// Takes hits down itself when all are wanted, so that the search goes on. What the search started in does not count.
    /// </summary>
    private bool Keeps(DynamicTree.RayCastResult result)
    {
        if (result.Lambda <= 0 || result.Normal == JVector.Zero) return false;
        if (collected is null) return true;
        Note(collected, Meet(result.Entity, result.Normal, result.Lambda));
        return false;
    }

    private bool Keeps(DynamicTree.SweepCastResult result)
    {
        if (result.Lambda <= 0 || result.Normal == JVector.Zero) return false;
        if (collected is null) return true;
        Note(collected, Meet(result.Entity, result.Normal, result.Lambda, result.PointB));
        return false;
    }

    /// <summary>
    /// A ray brings no point, so it is reckoned from the start: with a LengthFactor of 2, a
    /// distance of 6 lies 3 along the way. That needs the way to have length 1.
    /// </summary>
    private RayHit Meet(IDynamicTreeProxy? proxy, JVector normal, float distance) =>
        new(Owner((RigidBodyShape)proxy!), origin + way * (distance / LengthFactor), normal, distance / LengthFactor);

    /// <summary>
    /// A swept probe has width and may touch beside the line of its centre, so the point comes from
    /// the library. The normal is turned to face the probe.
    /// </summary>
    private RayHit Meet(IDynamicTreeProxy? proxy, JVector normal, float distance, JVector point) =>
        new(Owner((RigidBodyShape)proxy!), (Vector3)point / LengthFactor, -(Vector3)normal, distance / LengthFactor);

    /// <summary>
    /// Overwrites the one shared list, so a caller must be done with the last result before asking
    /// again; a call from within a loop over it would break that loop.
    /// </summary>
    private void FindNear(in JBoundingBox box)
    {
        near.Clear();
        var sink = new NearSink(near, box);
        Library.DynamicTree.Query(ref sink, box);
    }

    /// <summary>Now, or on their way during the last step.</summary>
    private static bool Touches(RigidBodyShape a, RigidBodyShape b, JVector wayA, JVector wayB)
    {
        var one = a.RigidBody;
        var other = b.RigidBody;
        if (NarrowPhase.Overlap(a, b, one.Orientation, other.Orientation, one.Position, other.Position)) return true;
        // With equal ways neither moved relative to the other, so a sweep has nothing to find.
        if (wayA == wayB) return false;
        // Both start where they were before the step, with their present turn. The share counts in
        // steps: a gap of 1.5 closed by a way of 3 gives 0.5 and counts, a gap of 6 gives 2 and
        // does not.
        return NarrowPhase.Sweep(a, b, one.Orientation, other.Orientation, one.Position - wayA, other.Position - wayB, wayA, wayB, out _,
            out _, out _, out var share)
            && share <= 1;
    }

    private readonly struct NearSink(List<RigidBodyShape> list, JBoundingBox box) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy item)
        {
            // The tree knows wider boxes.
            if (!JBoundingBox.Disjoint(item.WorldBoundingBox, box)) list.Add((RigidBodyShape)item);
        }
    }

    /// <summary>A probe as the library wants it.</summary>
    private readonly struct Asker(in Probe probe, float factor) : ISupportMappable
    {
        /// <summary>
        /// Copied into fields because an "in" parameter cannot be used in the methods. The probe's
        /// turn is not kept here; callers hand it to the library separately.
        /// </summary>
        private readonly Probe.Kinds kind = probe.Kind;
        private readonly Vector3 size = probe.Size * factor;

        public void SupportMap(in JVector direction, out JVector result)
        {
            Vector3 way = direction;
            // The farthest point of the probe in the given direction, around its own middle. A box
            // of 2, 4, 6 asked along (1, -1, 0) gives (1, -2, 3). For the last case size.Y is only
            // the straight part: radius 1 and length 4 asked straight down give -3.
            result = kind switch
            {
                Probe.Kinds.Point => default,
                Probe.Kinds.Box => Vector3.CopySign(size / 2, way),
                Probe.Kinds.Ball => Round(way),
                _ => Round(way) + new Vector3(0, MathF.CopySign(size.Y / 2, way.Y), 0),
            };
        }

        public void GetCenter(out JVector point) => point = default;

        /// <summary>
        /// A direction of zero would divide by zero and give no number, so some point on the
        /// surface is returned instead. Otherwise radius 2 along (3, 0, 4) gives (1.2, 0, 1.6).
        /// </summary>
        private Vector3 Round(Vector3 way) => way == default ? new(size.X, 0, 0) : way * (size.X / way.Length());
    }
}
