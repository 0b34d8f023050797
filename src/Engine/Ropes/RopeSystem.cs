/*
 * Runs the ropes inside the physics library's own step, so that ropes and bodies push each other
 * while both move. PreStep calls Prepare, which ties ropes to bodies and gathers touches and
 * crossings; PreSubStep calls Step, which solves the ropes against those lists. Both share
 * RopeBody records, read at the start of a small step and written back at its end. OnFixedStep
 * comes after the space has moved its bodies: it wakes bodies, lets calm ropes fall asleep and
 * then lets ropes tell what happened. Strands use engine lengths, so LengthFactor multiplies on
 * the way into the library and divides on the way out.
 */
using System.Runtime.InteropServices;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>Lets ropes live among the bodies of the 3D space: they are solved within its small steps.</summary>
internal sealed partial class RopeSystem : WorldSystem
{
    /// <summary>Moments in a small step of the space.</summary>
    private const int Moments = 2;

    /// <summary>A rope sleeps when no particle has gone further than this for half a second, in shares of the radius.</summary>
    private const float Tremble = 0.12f;

    private const int CalmSteps = 25;

    /// <summary>Something that shares room with a sleeping rope wakes it when it is faster than this.</summary>
    private const float Waking = 0.1f;

    /// <summary>The share of its way that the end of a rope goes with a thing in a step.</summary>
    private const float Evening = 0.4f;

    private readonly List<ParticleRope> ropes = [];
    private readonly List<Crossing> pairs = [];
    /// <summary>
    /// One record for each dynamic or touched body, so that all ropes that meet it in a step add to
    /// the same one. Things that code moves get records of their own, which are in bodies but not
    /// here.
    /// </summary>
    private readonly Dictionary<RigidBody, RopeBody> known = [];
    private readonly List<RopeBody> bodies = [];
    private readonly Stack<RopeBody> spare = [];
    /// <summary>
    /// Scratch for FindTouches, overwritten by every call: nobody may go on walking through it
    /// after a nested call.
    /// </summary>
    private readonly List<RigidBodyShape> near = [];
    private Space3D space = null!;
    /// <summary>
    /// Set by Prepare and cleared by OnFixedStep, so that ropes neither count calm steps nor tell
    /// anything when the space has not stepped them.
    /// </summary>
    private bool hasStepped;

    /// <summary>After the space: what ropes have to tell is told when all bodies have moved.</summary>
    public override int Order => 1001;

    public void Add(ParticleRope rope)
    {
        ropes.Add(rope);
        space.HasRopes = true;
    }

    public void Remove(ParticleRope rope)
    {
        ropes.Remove(rope);
        space.HasRopes = ropes.Count > 0;
    }

    protected override void OnJoin()
    {
        space = (Space3D)World.Physics3D;
        space.Library.PreStep += _ =>
        {
            if (ropes.Count > 0) Prepare(World.Clock.FixedStep);
        };
        space.Library.PreSubStep += _ =>
        {
            if (ropes.Count > 0) Step(World.Clock.FixedStep / Space3D.SmallSteps);
        };
    }

    protected override void OnFixedStep()
    {
        if (!hasStepped) return;
        hasStepped = false;
        foreach (var body in bodies)
            if (body.IsWoken) body.Wake();
        foreach (var rope in ropes) Rest(rope.Strand);
        // A handler may destroy ropes.
        for (var i = ropes.Count - 1; i >= 0; i--)
            if (i < ropes.Count) ropes[i].Tell();
    }

    private static void Rest(Strand strand)
    {
        if (strand.IsAsleep) return;
        var isCalm = true;
        var most = Tremble * strand.Radius;
        // A rope that pulls an awake body is not calm, however still its particles are.
        foreach (var tie in strand.Ties) isCalm &= tie is not { Pulls: true, Body.IsAwake: true };
        for (var i = 0; i < strand.Count && isCalm; i++) isCalm = Vector3.DistanceSquared(strand.Places[i], strand.Calm[i]) < most * most;
        strand.CalmSteps++;
        if (!isCalm)
        {
            // Calm is renewed only here, not in every step, so slow creeping adds up until it
            // counts as movement. With a radius of 0.05 that is at 0.006 from the last kept place.
            strand.Places.CopyTo(strand.Calm, 0);
            strand.CalmSteps = 0;
        }

        if (strand.CalmSteps < CalmSteps) return;
        strand.IsAsleep = true;
        Array.Clear(strand.Velocities);
    }

    private void Prepare(float seconds)
    {
        hasStepped = true;
        // Records are used again rather than allocated. Presses and ties still point at last
        // step's records, so Follow and FindTouches must set them anew before the first small
        // step.
        foreach (var body in bodies) spare.Push(body);
        bodies.Clear();
        known.Clear();
        foreach (var rope in ropes)
        {
            rope.Prepare(space.Gravity);
            // Ties come before touches: Follow may wake a strand, and FindTouches treats sleeping
            // strands differently.
            foreach (var tie in rope.Ties) Follow(rope.Strand, tie, seconds);
        }

        foreach (var rope in ropes) FindTouches(rope, seconds);
        pairs.Clear();
        // Starting j at i also pairs a rope with itself, and takes no two ropes twice: three ropes
        // give six pairs.
        for (var i = 0; i < ropes.Count; i++)
            for (var j = i; j < ropes.Count; j++)
                if (World.Layers.Touch(ropes[i].Object.Layer, ropes[j].Object.Layer)) FindPairs(ropes[i].Strand, ropes[j].Strand, seconds);
    }

    private void Step(float seconds)
    {
        // Both moments run between one Read and one Write, so what ropes do to a body in the first
        // moment is there for the second.
        foreach (var body in bodies) body.Read();
        var moment = seconds / Moments;
        for (var i = 0; i < Moments; i++)
        {
            foreach (var body in bodies) body.Advance(moment);
            foreach (var rope in ropes)
                if (!rope.Strand.IsAsleep) rope.Strand.Predict(moment);
            foreach (var rope in ropes)
                if (!rope.Strand.IsAsleep) rope.Strand.Solve(moment);
            // Walking by reference lets Part and Calm change the crossings in the list itself;
            // nothing may be added to the list meanwhile. Part has to come between Solve and
            // Finish, and Calm after all ropes have finished.
            foreach (ref var pair in CollectionsMarshal.AsSpan(pairs)) pair.Part();
            foreach (var rope in ropes)
                if (!rope.Strand.IsAsleep) rope.Strand.Finish(moment);
            foreach (ref var pair in CollectionsMarshal.AsSpan(pairs)) pair.Calm();
        }

        foreach (var body in bodies) body.Write(seconds);
    }

    /// <summary>Ropes hold on to bodies that physics moves, and to the transforms of all else.</summary>
    private void Follow(Strand strand, RopeTie tie, float seconds)
    {
        if (tie.Body is null || tie.To is not { } to) return;
        var place = to.ToWorld(tie.At);
        tie.Rigid = to.Object.GetAbove<Body3D>()?.Rigid as Rigid3D;
        // The limit is squared: a tie that is more than 0.0001 away from its particle wakes the
        // rope.
        if (Vector3.DistanceSquared(place, strand.Places[tie.Index(strand.Count)]) > 1e-8f) Wake(strand);
        if (tie.Rigid is { IsDynamic: true } rigid)
        {
            // Asleep it would hold a rope that is drawn tight like a bow, and be shot away when it wakes.
            if (tie.Pulls && !strand.IsAsleep && strand.CalmSteps == 0 && !rigid.IsAwake) rigid.Wake();
            tie.Body = BodyOf(rigid.Library);
            // The conjugate undoes the body's rotation, which gives the spot in the body's own
            // frame; Place turns it back wherever the body has gone.
            tie.Local = Vector3.Transform(place - tie.Body.Position, Quaternion.Conjugate(tie.Body.Rotation));
            tie.Seen = place;
            return;
        }

        // Code moves things from frame to frame: steps see one frame's way or two, and would jerk the rope.
        var next = Vector3.DistanceSquared(place, tie.Seen) < 1e-6f ? place : Vector3.Lerp(tie.Seen, place, Evening);
        tie.Body = Take();
        tie.Body.Lead(tie.Seen, next, seconds);
        tie.Local = default;
        // Keeps the place that the tie has reached, not the target, so that later steps make up
        // the rest: a gap of 1 leaves 0.6, then 0.36, until it is below 0.001 and closes at once.
        tie.Seen = next;
    }

    private RopeBody BodyOf(RigidBody body)
    {
        if (known.TryGetValue(body, out var found)) return found;
        found = Take();
        found.Follow(body, space.LengthFactor);
        known.Add(body, found);
        return found;
    }

    /// <summary>
    /// A record from the stack still holds what it had in an earlier step, so callers must call
    /// Follow or Lead on it before use.
    /// </summary>
    private RopeBody Take()
    {
        var body = spare.Count > 0 ? spare.Pop() : new();
        bodies.Add(body);
        return body;
    }

    /// <summary>
    /// The count must go back to 0 too, or the rope would fall asleep again after its next calm
    /// step. A count of 0 also lets ties and touches stir the bodies they meet.
    /// </summary>
    public static void Wake(Strand strand) => (strand.IsAsleep, strand.CalmSteps) = (false, 0);

    private void FindTouches(ParticleRope rope, float seconds)
    {
        var strand = rope.Strand;
        strand.Presses.Clear();
        var factor = space.LengthFactor;
        var bounds = strand.Bounds(seconds);
        near.Clear();
        var sink = new Sink(near);
        space.Library.DynamicTree.Query(ref sink, new JBoundingBox(bounds.Min * factor, bounds.Max * factor));
        // Sorting makes the order of presses independent of the order in which the tree finds
        // shapes; presses are solved one after another, so order can matter.
        near.Sort(static (a, b) => a.ShapeId.CompareTo(b.ShapeId));
        foreach (var shape in near)
        {
            var collider = space.Owner(shape);
            if (collider.IsTrigger || !World.Layers.Touch(rope.Object.Layer, collider.Object.Layer) || rope.IsTiedTo(collider)) continue;
            if (strand.IsAsleep)
            {
                if (!shape.RigidBody.IsActive || ((Vector3)shape.RigidBody.Data.Velocity).Length() < Waking * factor) continue;
                // Awake, the rope needs all its touches, also those with shapes passed over before
                // this one, so the search starts again. It nests once only, since the strand no
                // longer sleeps, and must return because near has been refilled.
                Wake(strand);
                FindTouches(rope, seconds);
                return;
            }

            FindTouches(strand, shape, collider, seconds);
        }
    }

    private void FindTouches(Strand strand, RigidBodyShape shape, Collider3D collider, float seconds)
    {
        var factor = space.LengthFactor;
        var radius = strand.Radius;
        var box = shape.WorldBoundingBox;
        var low = (Vector3)box.Min / factor;
        var high = (Vector3)box.Max / factor;
        var speed = (Vector3)shape.RigidBody.Data.Velocity / factor;
        var before = 0f;
        var wasNear = false;
        for (var i = 0; i < strand.Count; i++)
        {
            // First the particle, then the link to the one before it, if that is nearer than both ends: an edge.
            var margin = MathF.Min(radius * 0.5f + (speed - strand.Velocities[i]).Length() * seconds, 4 * radius);
            var distance = margin;
            // The cheap box test spares the narrow phase. When it fails, distance stays at margin,
            // which then stands for "nothing found" below.
            var isNear = IsNear(strand.Places[i], strand.Places[i], radius + margin, low, high)
                && Touch(strand, shape, collider, i, i, margin, float.MaxValue, out distance);
            var old = wasNear ? before : margin;
            // Both flags together mean that at least two presses exist, so the indices from the
            // end hold. A product of 0.99 allows about 8 degrees between the normals.
            var isFlat = wasNear && isNear && Vector3.Dot(strand.Presses[^1].Normal, strand.Presses[^2].Normal) > 0.99f;
            before = distance;
            wasNear = isNear;
            // Between two ends that lie on the same face nothing new is found.
            if (i == 0 || isFlat || strand.IsCut(i - 1) || !IsNear(strand.Places[i - 1], strand.Places[i], radius + margin, low, high))
                continue;
            // The link must be nearer than both ends by a fiftieth of the radius, else it would
            // only repeat what an end has found.
            Touch(strand, shape, collider, i - 1, i, margin, MathF.Min(old, distance) - 0.02f * radius, out _);
        }
    }

    private static bool IsNear(Vector3 a, Vector3 b, float reach, Vector3 low, Vector3 high)
    {
        var least = Vector3.Min(a, b) - new Vector3(reach);
        var most = Vector3.Max(a, b) + new Vector3(reach);
        return least.X <= high.X && least.Y <= high.Y && least.Z <= high.Z && most.X >= low.X && most.Y >= low.Y && most.Z >= low.Z;
    }

    private bool Touch(Strand strand, RigidBodyShape shape, Collider3D collider, int i, int j, float margin, float nearest,
        out float distance)
    {
        var factor = space.LengthFactor;
        var body = shape.RigidBody;
        var a = strand.Places[i];
        var b = strand.Places[j];
        distance = margin;
        // With i equal to j the half length is zero and the stick is a ball. Otherwise it already
        // points along the link, hence the identity rotation, and is placed by the link's middle.
        var stick = new Stick((b - a) * (factor / 2), strand.Radius * factor);
        if (!NarrowPhase.Collision(stick, shape, JQuaternion.Identity, body.Orientation, (a + b) * (factor / 2), body.Position,
            out var here, out var there, out var normal, out var depth))
            return false;
        // Depth counts inwards and distance outwards: a depth of 0.02 at a factor of 1 gives
        // -0.02.
        distance = -depth / factor;
        if (distance > margin || distance >= nearest) return false;
        var away = -(Vector3)normal;
        if (shape is TriangleShape triangle)
        {
            // Triangles push towards the side their winding faces. A normal that points behind is
            // replaced by the face's own, and the contact by a corner, which lies in the same
            // plane.
            triangle.GetWorldVertices(out var corner, out var second, out var third);
            var face = Vector3.Normalize(Vector3.Cross((Vector3)(second - corner), (Vector3)(third - corner)));
            if (Vector3.Dot(away, face) < 0)
            {
                away = face;
                there = corner;
            }
        }

        // A particle is written as the start of its own link. The last one has no link after it,
        // so it becomes the end of the link before, with share 1; the solver reads Link + 1 and
        // relies on that. Between ends the share is the contact's projection: 1 along a link of 4
        // gives 0.25.
        var link = i;
        var share = 0f;
        if (i != j) share = Math.Clamp(Vector3.Dot((Vector3)here / factor - a, b - a) / (b - a).LengthSquared(), 0, 1);
        else if (i == strand.Count - 1)
        {
            link = i - 1;
            share = 1;
        }

        var owner = BodyOf(body);
        owner.IsStirred |= strand.CalmSteps == 0;
        strand.Presses.Add(new()
        {
            Link = link, Share = share, Body = owner, Collider = collider, Normal = away, Distance = distance,
            Local = Vector3.Transform((Vector3)there / factor - owner.Position, Quaternion.Conjugate(owner.Rotation)),
        });
        return true;
    }

    private readonly struct Sink(List<RigidBodyShape> list) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy item) => list.Add((RigidBodyShape)item);
    }

    /// <summary>A link, round at both ends.</summary>
    private readonly struct Stick(Vector3 half, float radius) : ISupportMappable
    {
        /// <summary>
        /// Gives the farthest point in a direction: the end on that side, then the radius along the
        /// direction. A direction of zero length gives the bare end instead of dividing by zero.
        /// </summary>
        public void SupportMap(in JVector direction, out JVector result)
        {
            Vector3 way = direction;
            var length = way.Length();
            result = (Vector3.Dot(way, half) >= 0 ? half : -half) + (length > 0 ? way * (radius / length) : default);
        }

        public void GetCenter(out JVector point) => point = default;
    }
}
