/*
 * Answers questions put to the 2D space: what a ray or moving shape meets, what a shape overlaps,
 * what a collider touched, and where its bounds and closest points are. Collect, CollectTouched
 * and Cast let FindNear fill the shared list near with parts whose boxes overlap an area, then
 * measure each part exactly. Look, BoundsOf and ClosestPoint go to the colliders directly. Points
 * and lengths are taken into library units at the start and back at the end.
 */
using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using Flat = nkast.Aether.Physics2D.Common.Vector2;
using FlatPlace = nkast.Aether.Physics2D.Common.Transform;
using Vector3 = System.Numerics.Vector3;

namespace Engine;

internal sealed partial class Space2D
{
    /// <summary>Nearer than this a sweep has arrived.</summary>
    private const float Arrived = 1e-4f;

    /// <summary>
    /// Filled anew by each FindNear, so a loop over it has to end before the next call; changing a
    /// list inside its foreach throws.
    /// </summary>
    private readonly List<(Piece2D Piece, int Part)> near = [];
    /// <summary>
    /// A tiny circle with a reach of 0 that stands for a point, so ClosestPoint can use DistanceTo
    /// like any shape.
    /// </summary>
    private readonly Piece2D pointer = new(null, new CircleShape(1e-5f, 1), 0);
    /// <summary>
    /// Kept, so that not every query allocates a delegate.
    /// </summary>
    private BroadPhaseQueryCallback? notes;
    /// <summary>
    /// The last probe and the piece made for it; AskerFor returns that piece again while the same
    /// shape is asked for.
    /// </summary>
    private Probe lastProbe;
    private Piece2D? lastAsker;

    /// <summary>Each collider is met where the ray crosses its own z.</summary>
    public override RayHit? Look(Ray ray, int mask = Visible, bool triggers = true)
    {
        Synchronize();
        RayHit? nearest = null;
        var filter = new Filter(mask, triggers);
        foreach (var rigid in Rigids)
        {
            // The plane of a body is crossed at its own z. Equal distances are let through,
            // because IsCovered decides between colliders in one plane.
            if (ray.Meet(rigid.Position, Vector3.UnitZ) is not { } distance || nearest is { } known && known.Distance < distance) continue;
            var at = ray.At(distance);
            foreach (var collider in rigid.Colliders)
                if (filter.Takes(collider) && Holds((Collider2D)collider, ToFlat(at)) && !IsCovered(nearest, collider, distance))
                    nearest = new(collider, at, -Vector3.UnitZ, distance);
        }

        return nearest;
    }

    internal override Bounds BoundsOf(Collider collider)
    {
        var bounds = default(Bounds);
        // The shapes are flat, so both corners get the body's z and the bounds have no depth.
        var z = collider.Rigid!.Position.Z;
        var place = PlaceOf(collider);
        foreach (var piece in ((Collider2D)collider).Pieces)
            for (var i = 0; i < piece.Shape.ChildCount; i++)
            {
                piece.Shape.ComputeAABB(out var box, ref place, i);
                bounds = bounds.With(new Bounds(
                    new(box.LowerBound.X / LengthFactor, box.LowerBound.Y / LengthFactor, z),
                    new(box.UpperBound.X / LengthFactor, box.UpperBound.Y / LengthFactor, z)));
            }

        return bounds;
    }

    internal override Vector3 ClosestPoint(Collider collider, Vector3 to)
    {
        var at = ToFlat(to);
        // A point inside a solid shape is its own closest point; measuring would bring it to the
        // rim.
        if (Holds((Collider2D)collider, at)) return to;
        var nearest = to;
        var least = float.MaxValue;
        var from = new FlatPlace(at, 0);
        var place = PlaceOf(collider);
        foreach (var piece in ((Collider2D)collider).Pieces)
            for (var i = 0; i < piece.Shape.ChildCount; i++)
            {
                // The pointer asks and the piece comes second, because DistanceTo gives the
                // nearest point on the second.
                var distance = pointer.DistanceTo(0, from, piece, i, place, out var point, out _);
                if (distance < least)
                {
                    nearest = ToWorld(point, to.Z);
                    least = distance;
                }
            }

        return nearest;
    }

    private protected override void Collect(in Probe shape, Vector3 at, Filter filter, List<Collider> into)
    {
        var place = new FlatPlace(ToFlat(at), 0);
        if (shape.Kind == Probe.Kinds.Point)
        {
            FindNear(place.p, place.p);
            // Several pieces can belong to one collider, so what is already in the list is passed
            // over before the test.
            foreach (var (piece, _) in near)
                if (filter.Takes(piece.Owner!) && !into.Contains(piece.Owner!) && Holds(piece.Owner!, place.p)) into.Add(piece.Owner!);
            return;
        }

        var asker = AskerFor(shape);
        var box = BoxOf(asker, 0, place);
        FindNear(box.LowerBound, box.UpperBound);
        foreach (var (piece, part) in near)
        {
            var owner = piece.Owner!;
            if (!filter.Takes(owner) || into.Contains(owner)) continue;
            // Overlapping boxes prove nothing yet; the true distance decides, and touching at
            // exactly 0 counts.
            if (asker.DistanceTo(0, place, piece, part, PlaceOf(owner), out _, out _) <= 0) into.Add(owner);
        }
    }

    private protected override void CollectTouched(Collider collider, List<Collider> into)
    {
        var rigid = collider.Rigid!;
        var place = PlaceOf(collider);
        var way = new Flat(rigid.Way.X, rigid.Way.Y) * LengthFactor;
        foreach (var own in ((Collider2D)collider).Pieces)
            for (var i = 0; i < own.Shape.ChildCount; i++)
            {
                var box = BoxOf(own, i, place);
                // Stretches the box back over the way just gone: from 10 to 11 with a way of 4 it
                // reaches from 6 to 11, and things passed in between are found.
                FindNear(FlatMaths.Min(box.LowerBound, box.LowerBound - way), FlatMaths.Max(box.UpperBound, box.UpperBound - way));
                foreach (var (piece, part) in near)
                {
                    var owner = piece.Owner!;
                    if (owner.Rigid == rigid || !MayMeet(collider, owner) || into.Contains(owner)) continue;
                    var otherPlace = PlaceOf(owner);
                    // Skipped only when the parts are apart now and also did not meet on the way.
                    if (own.DistanceTo(i, place, piece, part, otherPlace, out _, out _) > 0
                        && !HasPassed(own, i, place, way, piece, part, otherPlace, owner.Rigid!)) continue;
                    into.Add(owner);
                }
            }
    }

    private protected override void Cast(in Probe shape, Vector3 from, Vector3 direction, float length, Filter filter, bool all,
        List<RayHit> into)
    {
        Synchronize();
        var start = ToFlat(from);
        var way = new Flat(direction.X, direction.Y);
        // A negative length counts as 0, and an endless one is cut so that the box and the sums
        // below stay finite.
        var most = MathF.Min(MathF.Max(length, 0) * LengthFactor, 1e6f);
        // A direction straight along z has no way in the plane. It cannot be normalized, and with
        // a length of 0 only what lies at the start is met.
        if (way == Flat.Zero) most = 0;
        else way.Normalize();
        var asker = shape.Kind == Probe.Kinds.Point ? null : AskerFor(shape);
        var box = asker is null ? new AABB(start, start) : BoxOf(asker, 0, new(start, 0));
        var end = way * most;
        // One box round the shape at the start and at the end, whichever way it goes.
        FindNear(FlatMaths.Min(box.LowerBound, box.LowerBound + end), FlatMaths.Max(box.UpperBound, box.UpperBound + end));
        foreach (var (piece, part) in near)
        {
            var owner = piece.Owner!;
            if (!filter.Takes(owner)) continue;
            var place = PlaceOf(owner);
            if (asker is null ? !MeetRay(start, way, most, piece, part, place, out var distance, out var normal, out var point)
                : !MeetSweep(asker, new(start, 0), way, most, piece, part, place, out distance, out normal, out point)) continue;
            Note(into, new(owner, ToWorld(point, from.Z), new(normal.X, normal.Y, 0), distance / LengthFactor));
        }
    }

    /// <summary>What lies in the same plane is covered by what its renderer draws later.</summary>
    private static bool IsCovered(RayHit? nearest, Collider collider, float distance) =>
        nearest is { } known && known.Distance == distance && Depth(known.Collider).CompareTo(Depth(collider)) > 0;

    /// <summary>
    /// Compared from left to right: layer 1 with order 0 lies over layer 0 with order 9, and the id
    /// settles a tie. Without a renderer layer and order count as 0.
    /// </summary>
    private static (int, int, int) Depth(Collider collider) =>
        collider.Get<Renderer>() is { } renderer ? (renderer.SortingLayer, renderer.Order, collider.Id) : (0, 0, collider.Id);

    private static bool MeetRay(
        Flat start, Flat way, float most, Piece2D piece, int part, FlatPlace place, out float distance, out Flat normal, out Flat point)
    {
        distance = 0;
        normal = Flat.Zero;
        point = start;
        // A start inside the shape is a hit at distance 0 without a normal; the library's ray
        // would not report it.
        if (piece.Shape.TestPoint(ref place, ref start)) return true;
        if (most == 0) return false;
        // A direction of length 1 keeps the distance exact on rays without an end.
        var question = new RayCastInput { Point1 = start, Point2 = start + way, MaxFraction = most };
        if (!piece.Shape.RayCast(out var answer, ref question, ref place, part)) return false;
        distance = answer.Fraction;
        normal = answer.Normal;
        point = start + way * answer.Fraction;
        return true;
    }

    /// <summary>Goes forward by what is surely free until it arrives.</summary>
    private static bool MeetSweep(
        Piece2D asker, FlatPlace from, Flat way, float most, Piece2D piece, int part, FlatPlace place, out float distance, out Flat normal,
            out Flat point)
    {
        distance = 0;
        normal = Flat.Zero;
        point = from.p;
        var start = from.p;
        for (var i = 0; i < 64; i++)
        {
            from.p = start + way * distance;
            var gap = asker.DistanceTo(0, from, piece, part, place, out point, out var away);
            // Parts that share room have no direction between them, so the normal of the round
            // before is kept.
            if (away != Flat.Zero) normal = away;
            if (gap <= Arrived) return true;
            // How much the gap shrinks for each unit of way; the normal points from the piece to
            // the asker. At 0 or less the asker slides past or moves off and cannot meet a convex
            // part any more.
            var closing = -FlatMaths.Dot(way, normal);
            if (closing <= 1e-6f) return false;
            // With a gap of 3 and a closing of 0.5 the asker can go 6 on before it may touch. Flat
            // sides are reached at once, round ones in ever smaller steps, so the rounds are
            // limited and running out counts as a miss.
            distance += gap / closing;
            if (distance > most) return false;
        }

        return false;
    }

    private bool HasPassed(Piece2D own, int part, FlatPlace place, Flat way, Piece2D piece, int otherPart, FlatPlace otherPlace,
        Rigid other)
    {
        // Seen from the other body, which is treated as standing still at its present place: 4 to
        // the right against 1 to the left makes a way of 5.
        var relative = way - new Flat(other.Way.X, other.Way.Y) * LengthFactor;
        var length = relative.Length();
        if (length < Arrived) return false;
        // Back to where the way began. The place is a copy, so the caller's stays as it was.
        place.p -= relative;
        var start = place.p;
        var direction = relative / length;
        for (var (i, gone) = (0, 0f); i < 32; i++)
        {
            place.p = start + direction * gone;
            var gap = own.DistanceTo(part, place, piece, otherPart, otherPlace, out _, out var normal);
            if (gap <= Arrived) return true;
            var closing = -FlatMaths.Dot(direction, normal);
            // The condition also moves on: gone grows by the free distance, and past the end of
            // the way there was no meeting.
            if (closing <= 1e-6f || (gone += gap / closing) > length) return false;
        }

        return false;
    }

    private Piece2D AskerFor(in Probe shape)
    {
        if (lastAsker is not null && lastProbe == shape) return lastAsker;
        lastProbe = shape;
        var size = shape.Size * LengthFactor;
        // The probe's own x axis laid into the plane gives along, and a quarter turn to the left
        // gives across.
        var right = Vector3.Transform(Vector3.UnitX, shape.Turn);
        var along = new Flat(right.X, right.Y);
        var across = new Flat(-right.Y, right.X);
        // A box of 4 by 2 gets the corners (-2, -1), (2, -1), (2, 1) and (-2, 1). A capsule is a
        // line as long as size.Y with size.X as its reach; without height it falls through to the
        // circle, whose radius is kept above 0.
        return lastAsker = shape.Kind switch
        {
            Probe.Kinds.Box => new(null, new PolygonShape(
                new Vertices([along * -size.X / 2 - across * size.Y / 2, along * size.X / 2 - across * size.Y / 2,
                    along * size.X / 2 + across * size.Y / 2, along * -size.X / 2 + across * size.Y / 2]), 1), 0),
            Probe.Kinds.Capsule when size.Y > 0 => new(null, new EdgeShape(across * (-size.Y / 2), across * (size.Y / 2)), size.X),
            _ => new(null, new CircleShape(MathF.Max(size.X, 1e-5f), 1), size.X),
        };
    }

    private void FindNear(Flat lowest, Flat highest)
    {
        near.Clear();
        notes ??= Note;
        var box = new AABB(lowest, highest);
        Library.ContactManager.BroadPhase.Query(notes, ref box);
    }

    private bool Note(int proxy)
    {
        var found = Library.ContactManager.BroadPhase.GetProxy(proxy);
        // The tag was set by Piece2D.Attach, and the cast relies on it for each fixture in the
        // broad phase.
        near.Add(((Piece2D)found.Fixture.Tag, found.ChildIndex));
        // True tells the library to go on with the query; false would end it at the first find.
        return true;
    }

    private static AABB BoxOf(Piece2D piece, int part, FlatPlace place)
    {
        piece.Shape.ComputeAABB(out var box, ref place, part);
        // The library leaves the radius of lines out.
        var rim = new Flat(piece.Radius, piece.Radius);
        // A circle's box already contains its radius and would grow twice.
        return piece.Shape is CircleShape ? box : new(box.LowerBound - rim, box.UpperBound + rim);
    }

    private static bool Holds(Collider2D collider, Flat point)
    {
        var place = PlaceOf(collider);
        foreach (var piece in collider.Pieces)
            if (piece.Shape.TestPoint(ref place, ref point)) return true;
        return false;
    }

    /// <summary>
    /// The collider must belong to a body; the pose is the library's present one, in library units.
    /// </summary>
    private static FlatPlace PlaceOf(Collider collider) => ((Rigid2D)collider.Rigid!).Library.GetTransform();

    private Flat ToFlat(Vector3 point) => new(point.X * LengthFactor, point.Y * LengthFactor);

    private Vector3 ToWorld(Flat point, float z) => new(point.X / LengthFactor, point.Y / LengthFactor, z);
}
