using System.Runtime.InteropServices;
using Clipper2Lib;

namespace Engine;

/// <summary>
/// Where figures of one size can walk on flat ground: its outlines less what stands on them, in triangles, with the ways between any
/// two places. Points are x and z. Building takes less than a millisecond for some dozens of obstacles: do it whenever one changes.
/// </summary>
public sealed class WalkArea
{
    /// <summary>Steps of a unit: cutting works with whole numbers.</summary>
    private const double Fine = 4096;

    /// <summary>Shares of the radius: how round corners become, and how much they may be simplified.</summary>
    private const double Roundness = 0.1, Simplicity = 0.02;

    private const float Hair = 1e-5f;

    /// <summary>Who stands on less than that, closed in, stands on no ground at all.</summary>
    public float SmallestIsland = 0.1f;

    private readonly Search search = new();
    private readonly List<int> corridor = [];
    private Vector2[] points = [];

    /// <summary>Three of each triangle.</summary>
    private int[] corners = [];

    /// <summary>For each of these: the triangle beyond the edge that begins there, or -1.</summary>
    private int[] beyond = [];

    /// <summary>How many triangles there are.</summary>
    public int Count => corners.Length / 3;

    /// <param name="radius">Of those who walk: their middle keeps so far from every edge.</param>
    public void Build(IEnumerable<Vector2[]> ground, IEnumerable<Vector2[]> obstacles, float radius)
    {
        var land = Clipper.Union(Paths(ground), FillRule.NonZero);
        var blocked = Paths(obstacles);
        if (radius > 0)
        {
            land = Clipper.InflatePaths(land, -radius * Fine, JoinType.Miter, EndType.Polygon, 2, 0);
            blocked = Clipper.InflatePaths(blocked, radius * Fine, JoinType.Round, EndType.Polygon, 2, radius * Fine * Roundness);
        }

        // Corners a hair apart would keep the triangulation busy for ever.
        var free = Clipper.SimplifyPaths(Clipper.Difference(land, blocked, FillRule.NonZero), radius * Fine * Simplicity + 1, true);
        Clipper.Triangulate(Clipper.Union(free, FillRule.EvenOdd), out var triangles, true);
        Take(triangles);
        Join();
        DropIslands();
        search.Reset(Count);
    }

    /// <summary>The nearest place where one can stand. How far it is tells who is locked in.</summary>
    public Vector2 Nearest(Vector2 place) => Snap(place).Place;

    /// <summary>
    /// Finds the corners of a way, both ends included. False when the end cannot be reached: then it leads as near as one can get.
    /// </summary>
    public bool FindWay(Vector2 from, Vector2 to, List<Vector2> way)
    {
        way.Clear();
        (from, var first) = Snap(from);
        (to, var last) = Snap(to);
        if (first < 0) return false;
        search.Begin(first, from, to);
        var nearest = first;
        var least = float.PositiveInfinity;
        while (search.Next() is >= 0 and var here)
        {
            if (here == last) break;
            var left = Vector2.DistanceSquared(ClosestIn(here, to), to);
            if (left < least)
            {
                nearest = here;
                least = left;
            }

            for (var i = 0; i < 3; i++)
            {
                if (beyond[here * 3 + i] is not (>= 0 and var next)) continue;
                var (a, b) = Edge(here, i);
                search.Offer(next, here, Crossing(search.EntryOf(here), to, a, b));
            }
        }

        var isReached = search.HasDone(last);
        if (!isReached)
        {
            last = nearest;
            to = ClosestIn(nearest, to);
        }

        search.Trace(last, corridor);
        Tighten(from, to, way);
        return isReached;
    }

    private static Paths64 Paths(IEnumerable<Vector2[]> outlines)
    {
        var paths = new Paths64();
        foreach (var outline in outlines)
        {
            var path = new Path64(outline.Length);
            foreach (var point in outline) path.Add(new Point64((long)Math.Round(point.X * Fine), (long)Math.Round(point.Y * Fine)));
            if (!Clipper.IsPositive(path)) path.Reverse();
            paths.Add(path);
        }

        return paths;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>The nearest place on a straight edge.</summary>
    private static Vector2 ClosestOn(Vector2 a, Vector2 b, Vector2 place) =>
        a + (b - a) * Math.Clamp(Vector2.Dot(place - a, b - a) / (b - a).LengthSquared(), 0, 1);

    /// <summary>Where the straight way to the end crosses an edge, or else the edge's nearer end.</summary>
    private static Vector2 Crossing(Vector2 from, Vector2 to, Vector2 a, Vector2 b)
    {
        var way = to - from;
        var edge = b - a;
        var cross = Cross(way, edge);
        if (MathF.Abs(cross) < 1e-9f || Cross(a - from, edge) / cross < 0) return ClosestOn(a, b, from);
        return a + edge * Math.Clamp(Cross(from - a, way) / Cross(edge, way), 0, 1);
    }

    private (Vector2 From, Vector2 To) Edge(int triangle, int number) =>
        (points[corners[triangle * 3 + number]], points[corners[triangle * 3 + (number + 1) % 3]]);

    private void Take(Paths64 triangles)
    {
        var known = new Dictionary<Point64, int>();
        var places = new List<Vector2>();
        var kept = new List<int>(triangles.Count * 3);
        Span<int> ids = stackalloc int[3];
        foreach (var triangle in triangles)
        {
            if (triangle.Count != 3) continue;
            for (var i = 0; i < 3; i++)
            {
                ref var id = ref CollectionsMarshal.GetValueRefOrAddDefault(known, triangle[i], out var isKnown);
                if (!isKnown)
                {
                    id = places.Count;
                    places.Add(new((float)(triangle[i].X / Fine), (float)(triangle[i].Y / Fine)));
                }

                ids[i] = id;
            }

            var area = Cross(places[ids[1]] - places[ids[0]], places[ids[2]] - places[ids[0]]);
            if (area != 0) kept.AddRange(ids[0], ids[area > 0 ? 1 : 2], ids[area > 0 ? 2 : 1]);
        }

        points = [.. places];
        corners = [.. kept];
    }

    private void Join()
    {
        var open = new Dictionary<(int, int), int>();
        beyond = new int[corners.Length];
        Array.Fill(beyond, -1);
        for (var edge = 0; edge < corners.Length; edge++)
        {
            var a = corners[edge];
            var b = corners[edge / 3 * 3 + (edge + 1) % 3];
            if (open.Remove((b, a), out var other))
            {
                beyond[edge] = other / 3;
                beyond[other] = edge / 3;
            }
            else open[(a, b)] = edge;
        }
    }

    private void DropIslands()
    {
        var island = new int[Count];
        var sizes = new List<float>();
        var next = new Stack<int>();
        Array.Fill(island, -1);
        for (var start = 0; start < Count; start++)
        {
            if (island[start] >= 0) continue;
            island[start] = sizes.Count;
            next.Push(start);
            var size = 0f;
            while (next.TryPop(out var here))
            {
                var (a, b) = Edge(here, 0);
                size += Cross(b - a, points[corners[here * 3 + 2]] - a) / 2;
                for (var i = 0; i < 3; i++)
                {
                    if (beyond[here * 3 + i] is not (>= 0 and var there) || island[there] >= 0) continue;
                    island[there] = island[start];
                    next.Push(there);
                }
            }

            sizes.Add(size);
        }

        if (sizes.TrueForAll(size => size >= SmallestIsland)) return;
        corners = [.. corners.Where((_, edge) => sizes[island[edge / 3]] >= SmallestIsland)];
        Join();
    }

    private (Vector2 Place, int Triangle) Snap(Vector2 place)
    {
        for (var triangle = 0; triangle < Count; triangle++)
            if (ClosestIn(triangle, place) == place) return (place, triangle);
        var best = place;
        var at = -1;
        var least = float.PositiveInfinity;
        for (var edge = 0; edge < corners.Length; edge++)
        {
            if (beyond[edge] >= 0) continue;
            var found = ClosestOn(points[corners[edge]], points[corners[edge / 3 * 3 + (edge + 1) % 3]], place);
            var far = Vector2.DistanceSquared(place, found);
            if (far < least)
            {
                best = found;
                at = edge / 3;
                least = far;
            }
        }

        return (best, at);
    }

    private Vector2 ClosestIn(int triangle, Vector2 place)
    {
        var best = place;
        var least = float.PositiveInfinity;
        for (var i = 0; i < 3; i++)
        {
            var (a, b) = Edge(triangle, i);
            if (Cross(b - a, place - a) >= -Hair) continue;
            var found = ClosestOn(a, b, place);
            var far = Vector2.DistanceSquared(place, found);
            if (far < least)
            {
                best = found;
                least = far;
            }
        }

        return best;
    }

    /// <summary>Pulls a string through the triangles until it only touches their corners.</summary>
    private void Tighten(Vector2 from, Vector2 to, List<Vector2> way)
    {
        way.Add(from);
        var apex = from;
        var left = from;
        var right = from;
        var leftAt = 0;
        var rightAt = 0;
        for (var i = 1; i <= corridor.Count; i++)
        {
            var (nextLeft, nextRight) = i == corridor.Count ? (to, to) : Doorway(corridor[i - 1], corridor[i]);
            if (Cross(right - apex, nextRight - apex) >= 0)
            {
                if (apex == right || Cross(left - apex, nextRight - apex) <= 0)
                {
                    right = nextRight;
                    rightAt = i;
                }
                else
                {
                    if (way[^1] != left) way.Add(left);
                    apex = left;
                    i = leftAt;
                    left = apex;
                    right = apex;
                    rightAt = leftAt;
                    continue;
                }
            }

            if (Cross(left - apex, nextLeft - apex) > 0) continue;
            if (apex == left || Cross(right - apex, nextLeft - apex) >= 0)
            {
                left = nextLeft;
                leftAt = i;
            }
            else
            {
                if (way[^1] != right) way.Add(right);
                apex = right;
                i = rightAt;
                left = apex;
                right = apex;
                leftAt = rightAt;
            }
        }

        if (way[^1] != to) way.Add(to);
    }

    /// <summary>The edge between two triangles, as seen by who goes through.</summary>
    private (Vector2 Left, Vector2 Right) Doorway(int from, int to)
    {
        var edge = from * 3;
        while (beyond[edge] != to) edge++;
        return (points[corners[from * 3 + (edge + 1) % 3]], points[corners[edge]]);
    }

    /// <summary>The triangles that were looked at on the way to an end, the most promising first. What it needs is used again.</summary>
    private sealed class Search
    {
        private readonly PriorityQueue<int, float> open = new();
        private Spot[] spots = [];
        private Vector2 end;
        private int run;

        private struct Spot
        {
            public int Run, From;
            public float Cost;
            public bool IsDone;
            public Vector2 Entry;
        }

        public void Reset(int count) => (spots, run) = (new Spot[count], 0);

        public void Begin(int first, Vector2 from, Vector2 to)
        {
            run++;
            open.Clear();
            end = to;
            Add(first, -1, 0, from);
        }

        public int Next()
        {
            while (open.TryDequeue(out var here, out _))
            {
                if (spots[here].IsDone) continue;
                spots[here].IsDone = true;
                return here;
            }

            return -1;
        }

        public Vector2 EntryOf(int triangle) => spots[triangle].Entry;

        public bool HasDone(int triangle) => spots[triangle].Run == run && spots[triangle].IsDone;

        public void Offer(int triangle, int from, Vector2 entry)
        {
            var cost = spots[from].Cost + Vector2.Distance(spots[from].Entry, entry);
            ref var known = ref spots[triangle];
            if (known.Run != run || !known.IsDone && cost < known.Cost) Add(triangle, from, cost, entry);
        }

        public void Trace(int last, List<int> into)
        {
            into.Clear();
            for (var here = last; here >= 0; here = spots[here].From) into.Add(here);
            into.Reverse();
        }

        private void Add(int triangle, int from, float cost, Vector2 entry)
        {
            spots[triangle] = new() { Run = run, From = from, Cost = cost, Entry = entry };
            open.Enqueue(triangle, cost + Vector2.Distance(entry, end));
        }
    }
}
