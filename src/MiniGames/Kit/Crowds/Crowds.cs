/*
 * Once a frame this copies the members of all crowds into a flat list, moves them there and writes
 * the results back to their transforms. The frame is cut into short steps; each pulls members
 * towards their targets, sorts them into a grid and pushes overlapping ones of the same side
 * apart. Pairs of different sides are only noted, and they hear of it after all positions are
 * written, followed by things that members touch. Hit, Nearest and Collect read the same list
 * between frames, so they answer as of the last motion.
 */
using System.Runtime.InteropServices;

namespace Kit;

/// <summary>Moves all members of crowds in a world.</summary>
public sealed class Crowds : WorldSystem
{
    /// <summary>How much of their own speed they lose in a second.</summary>
    private const float Drag = 4;

    /// <summary>Nearer to its target a member presses less, or the innermost would tremble.</summary>
    private const float Soft = 1.5f;

    private const float Fastest = 20, Stiffness = 0.9f, LongestStep = 0.025f;
    private const int Passes = 4;

    /// <summary>Cells of the grid, which begins anew beyond its edges.</summary>
    private const int Wide = 32;

    /// <summary>Where their middle is.</summary>
    private static readonly Vector3 Belt = new(0, 0.7f, 0);

    private readonly List<CrowdMember> members = [];
    private readonly List<CrowdTouch> things = [];
    private readonly List<Place> places = [];
    private readonly List<(CrowdMember, CrowdMember)> meetings = [];
    private readonly List<(CrowdTouch, CrowdMember)> touches = [];
    /// <summary>
    /// For each grid cell the index in places of its first member; next leads from there to the
    /// others, and -1 ends the list. With 2, 5 and 9 in one cell, heads holds 2, next[2] is 5,
    /// next[5] is 9 and next[9] is -1.
    /// </summary>
    private readonly int[] heads = new int[Wide * Wide];
    private int[] next = [];
    private float cell = 1;

    /// <summary>
    /// A copy of one member for the length of a frame. Now and Before lie on the ground, so their Y
    /// is the world's Z; Before is where the current step began.
    /// </summary>
    private struct Place
    {
        public CrowdMember Member;
        public Vector2 Now, Before;
        public float Radius;
        public int Side;
        public bool IsFree, IsTangible;
    }

    /// <summary>After tweens and animations.</summary>
    public override int Order => 200;

    internal void Add(CrowdMember member) => members.Add(member);

    internal void Remove(CrowdMember member) => members.Remove(member);

    internal void Add(CrowdTouch thing) => things.Add(thing);

    internal void Remove(CrowdTouch thing) => things.Remove(thing);

    /// <summary>The first member of another side on a short way, as after the last frame: for arrows and bullets.</summary>
    public CrowdMember? Hit(Vector3 from, Vector3 to, float radius, int side)
    {
        var all = CollectionsMarshal.AsSpan(places);
        // Needed before the first motion too: heads then still holds zeros, which would point at a
        // place that does not exist.
        if (all.Length == 0) return null;
        var start = new Vector2(from.X, from.Z);
        var way = new Vector2(to.X - from.X, to.Z - from.Z);
        // Only the nine cells around the middle of the way are searched, so half the way and both
        // radii together should stay within about one cell.
        var column = Column(start.X + way.X / 2);
        var row = Column(start.Y + way.Y / 2);
        var found = -1;
        var first = float.MaxValue;
        // The lower bound keeps a way of no length from dividing by zero; its share is then 0 and
        // only the start is tested.
        var square = MathF.Max(way.LengthSquared(), 1e-6f);
        for (var z = -1; z <= 1; z++)
            for (var x = -1; x <= 1; x++)
                for (var i = heads[Key(column + x, row + z)]; i >= 0; i = next[i])
                {
                    ref readonly var place = ref all[i];
                    if (place.Side == side || !place.IsTangible) continue;
                    // How far along the way the member is passed most closely. On a way from (0,
                    // 0) to (2, 0) a member at (1, 0.3) gives 2 / 4 = 0.5 and is missed by 0.3;
                    // the smallest share wins.
                    var share = Math.Clamp(Vector2.Dot(place.Now - start, way) / square, 0, 1);
                    var reach = place.Radius + radius;
                    if (share >= first || Vector2.DistanceSquared(start + way * share, place.Now) > reach * reach) continue;
                    // The copy may be older than the member's state, so whoever was destroyed or
                    // became intangible since is left out here.
                    if (place.Member is { IsDestroyed: false, IsTangible: true })
                    {
                        found = i;
                        first = share;
                    }
                }

        return found < 0 ? null : all[found].Member;
    }

    /// <summary>The nearest member of another side, as after the last frame.</summary>
    public CrowdMember? Nearest(Vector3 to, int side)
    {
        var found = -1;
        var least = float.MaxValue;
        var all = CollectionsMarshal.AsSpan(places);
        for (var i = 0; i < all.Length; i++)
        {
            if (all[i].Side == side || !all[i].IsTangible) continue;
            var square = Vector2.DistanceSquared(all[i].Now, new(to.X, to.Z));
            if (square < least && all[i].Member is { IsDestroyed: false, IsTangible: true })
            {
                found = i;
                least = square;
            }
        }

        return found < 0 ? null : all[found].Member;
    }

    /// <summary>All members about a place, of any side, as after the last frame.</summary>
    public void Collect(Vector3 about, float radius, List<CrowdMember> into)
    {
        into.Clear();
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(places))
            if (Vector2.DistanceSquared(place.Now, new(about.X, about.Z)) <= radius * radius && place.Member is { IsDestroyed: false, IsTangible: true })
                into.Add(place.Member);
    }

    protected override void OnMotion()
    {
        // Emptied before the early return, so in a frame without time or members the queries find
        // nobody.
        places.Clear();
        Array.Fill(heads, -1);
        var time = World.Clock.Delta;
        if (members.Count == 0 || time <= 0) return;
        Read();
        meetings.Clear();
        // A frame of 0.06 seconds becomes 3 steps of 0.02, none longer than LongestStep.
        var steps = (int)MathF.Ceiling(time / LongestStep);
        for (var i = 0; i < steps; i++) Step(time / steps);
        Write();
        Tell();
    }

    private void Read()
    {
        var largest = 0f;
        foreach (var member in members)
        {
            var at = member.Transform.Position;
            places.Add(new()
            {
                Member = member, Now = new(at.X, at.Z), Radius = member.Radius, Side = member.Side, IsFree = !member.IsLed, IsTangible = member.IsTangible,
            });
            largest = MathF.Max(largest, member.Radius);
        }

        // Two members touch at no more than twice the largest radius, so neighbouring cells
        // suffice, with some slack for pushes after sorting. A radius of 0.45 gives 1.045; the
        // 0.01 keeps the size above zero.
        cell = largest * 2.3f + 0.01f;
        if (next.Length < places.Count) next = new int[places.Count * 2];
    }

    private void Step(float seconds)
    {
        var span = CollectionsMarshal.AsSpan(places);
        foreach (ref var place in span)
        {
            place.Before = place.Now;
            if (!place.IsFree) continue;
            var member = place.Member;
            var speed = member.Speed;
            if (member.Target is { IsDestroyed: false } target)
            {
                var goal = target.Position;
                var way = new Vector2(goal.X, goal.Z) - place.Now;
                // From Soft outwards the pull is full, and within it falls evenly: a Pull of 42
                // acts as 21 at a distance of 0.75.
                speed += way * (member.Pull * seconds / MathF.Max(way.Length(), Soft));
            }

            // Dividing can't turn the speed around, however long the step. With a Pull of 42 it
            // settles at 42 / 4 = 10.5.
            speed /= 1 + Drag * seconds;
            place.Now += speed * seconds;
        }

        Sort(span);
        for (var pass = 0; pass < Passes; pass++) MakeRoom(span, pass);
        foreach (ref var place in span)
        {
            if (!place.IsFree) continue;
            // Taken from the way really made, so that pushes count in the next step. Only the
            // speed is capped, not the place already reached.
            var speed = (place.Now - place.Before) / seconds;
            var fast = speed.Length();
            // Pushes slow and turn them, but never make them jump.
            place.Member.Speed = fast > Fastest ? speed * (Fastest / fast) : speed;
        }
    }

    private void Sort(Span<Place> all)
    {
        Array.Fill(heads, -1);
        // Runs backwards because each one is put at the head of its list, which leaves the lists
        // in rising order.
        for (var i = all.Length - 1; i >= 0; i--)
        {
            var key = Key(Column(all[i].Now.X), Column(all[i].Now.Y));
            next[i] = heads[key];
            heads[key] = i;
        }
    }

    private void MakeRoom(Span<Place> all, int pass)
    {
        for (var n = 0; n < all.Length; n++)
        {
            // Every second pass runs backwards, or the crowd would drift to one side.
            var i = pass % 2 == 0 ? n : all.Length - 1 - n;
            ref var a = ref all[i];
            if (!a.IsTangible) continue;
            var column = Column(a.Now.X);
            var row = Column(a.Now.Y);
            for (var z = -1; z <= 1; z++)
                for (var x = -1; x <= 1; x++)
                    for (var k = heads[Key(column + x, row + z)]; k >= 0; k = next[k])
                    {
                        ref var b = ref all[k];
                        // Takes each pair once, from its lower index, and never a member with
                        // itself.
                        if (k <= i || !b.IsTangible) continue;
                        var way = b.Now - a.Now;
                        var least = a.Radius + b.Radius;
                        var square = way.LengthSquared();
                        if (square >= least * least) continue;
                        if (a.Side != b.Side)
                        {
                            // Noted in the first pass only, or one step would report a pair up to
                            // four times.
                            if (pass == 0) meetings.Add((a.Member, b.Member));
                            continue;
                        }

                        var far = MathF.Sqrt(square);
                        // Two in one place part in a way of their own.
                        if (far < 1e-4f)
                        {
                            way = new(MathF.Cos(i * 2.4f), MathF.Sin(i * 2.4f));
                            far = 1;
                        }

                        // Each gives way by 45 percent of the overlap: radii of 0.45 at a distance
                        // of 0.5 overlap by 0.4 and move 0.18 each. Two in one place count as a
                        // distance of 0, with a way already 1 long.
                        var push = way * ((least - (square < 1e-8f ? 0 : far)) * 0.5f * Stiffness / far);
                        if (a.IsFree && b.IsFree) (a.Now, b.Now) = (a.Now - push, b.Now + push);
                    }
        }
    }

    private void Write()
    {
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(places))
        {
            if (!place.IsFree) continue;
            var transform = place.Member.Transform;
            var at = transform.Position;
            // The height stays as the transform has it, and whoever has not moved is not written.
            if (at.X != place.Now.X || at.Z != place.Now.Y) transform.Position = new(place.Now.X, at.Y, place.Now.Y);
        }
    }

    /// <summary>At the end: whoever hears of something may end or add members.</summary>
    private void Tell()
    {
        foreach (var (a, b) in meetings)
        {
            if (!IsThere(a) || !IsThere(b)) continue;
            a.OnMeet(b);
            if (!a.IsDestroyed && !b.IsDestroyed) b.OnMeet(a);
        }

        touches.Clear();
        // All touches are gathered before anyone hears of them, as OnTouch may add or remove
        // things while this list would be read.
        foreach (var thing in things) FindTouches(thing);
        foreach (var (thing, member) in touches)
            if (!thing.IsDestroyed && thing.IsActive && IsThere(member)) thing.OnTouch(member);

        static bool IsThere(CrowdMember member) => member is { IsDestroyed: false, IsTangible: true };
    }

    private void FindTouches(CrowdTouch thing)
    {
        var collider = thing.Get<Collider>();
        if (collider == null) return;
        var bounds = collider.Bounds;
        foreach (ref readonly var place in CollectionsMarshal.AsSpan(places))
        {
            var at = place.Now;
            var radius = place.Radius;
            // A cheap test against the box, widened by the radius, spares most members the exact
            // one below.
            if (!place.IsTangible || at.X < bounds.Min.X - radius || at.X > bounds.Max.X + radius || at.Y < bounds.Min.Z - radius
                || at.Y > bounds.Max.Z + radius) continue;
            var middle = place.Member.Transform.Position + Belt;
            var way = collider.ClosestPoint(middle) - middle;
            // The nearest point must lie within the radius on the ground and at most 0.7 above or
            // below the middle, so from the member's position up to 1.4 above it.
            if (way.X * way.X + way.Z * way.Z <= radius * radius && MathF.Abs(way.Y) <= Belt.Y) touches.Add((thing, place.Member));
        }
    }

    /// <summary>
    /// Rounds down also below zero: with cells 1 wide, -0.5 falls into -1, where a plain cast would
    /// give 0.
    /// </summary>
    private int Column(float at) => (int)MathF.Floor(at / cell);

    /// <summary>
    /// Wide must be a power of two for this mask. Column -1 becomes 31 and 33 becomes 1, so cells
    /// 32 apart share a list and callers must still test the distance.
    /// </summary>
    private static int Key(int column, int row) => (column & Wide - 1) + (row & Wide - 1) * Wide;
}
