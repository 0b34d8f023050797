using Quib;

namespace DiviveZeri.ZoraZav.PullRope;

public enum MoveDir
{
    UP,
    LEFT,
    DOWN,
    RIGHT,
    NONE,
}

/// <summary>A place where a fish can be. Its neighbours are half a unit away.</summary>
public sealed class PRPathNode : QuibMono
{
    public bool canPass;

    public Vector2 Place => Transform.Position.AsVector2();

    public bool CanPass() => canPass;
}

/// <summary>
/// Knows which steps the ropes bar, and finds ways between them. There are as many simple walks as one has patience for, so results are kept
/// until a rope moves, and a search that takes too long ends with the best that it has.
/// </summary>
public sealed class PRPathFinder : QuibMono
{
    public const float Grid = 0.5f;

    private const int Budget = 300_000;

    private static readonly Vector2[] searchDirectionList = [new(0, -1), new(-1, 0), new(0, 1), new(1, 0)];
    private static readonly Vector2[] Around = [new(0, Grid), new(0, -Grid), new(Grid, 0), new(-Grid, 0)];

    private readonly Dictionary<Vector2, PRPathNode> nodeDict = [];
    private readonly Dictionary<Vector2, PRSingleNode> singleNodeDict = [];
    private readonly Dictionary<Vector2, bool> lastMovePassList = [];
    private readonly Dictionary<(Vector2, Vector2), (List<PRPathNode>? Path, bool Found)> known = [];
    private int ropes;
    private int steps;

    /// <summary>In the order in which the level names them.</summary>
    public PRPathNode[] nodeArr { get; private set; } = [];

    /// <summary>Both ends of each rope.</summary>
    public List<(PRSingleHandle One, PRSingleHandle Other)> handlePairs { get; } = [];

    public void Init(Transform parent)
    {
        nodeArr = parent.Object.GetAllBelow<PRPathNode>();
        handlePairs.Clear();
        foreach (var handle in parent.Object.GetAllBelow<PRSingleHandle>())
            if (!handlePairs.Exists(pair => pair.Other == handle)) handlePairs.Add((handle, handle.otherHandle!));
        known.Clear();
        nodeDict.Clear();
        foreach (var node in nodeArr) nodeDict[node.Place] = node;
        singleNodeDict.Clear();
        foreach (var node in parent.Object.GetAllBelow<PRSingleNode>()) singleNodeDict[node.Transform.Position.AsVector2()] = node;
    }

    public PRPathNode? GetNode(Vector2 place) => nodeDict.GetValueOrDefault(place);

    public PRSingleNode? GetSingleNode(Vector2 place) => singleNodeDict.GetValueOrDefault(place);

    public PRPathNode? GetPlayerNode(Vector2 playerPos) => GetNode(playerPos);

    public void InitAllPathCanPass(Vector2 playerPos)
    {
        lastMovePassList.Clear();
        var from = GetNode(playerPos);
        foreach (var (place, node) in nodeDict) lastMovePassList[place] = node == from || CanPass(from, node);
    }

    /// <summary>The fish has come to rest: this is what it sees now.</summary>
    public void UpdateAllPathCanPass(Vector2 playerPos) => InitAllPathCanPass(playerPos);

    /// <summary>The nearest place that ropes hid from the player when it came to rest, and hide no more.</summary>
    public bool FindChangeNode(Vector2 playerPos, out PRPathNode? resultNode)
    {
        var from = resultNode = GetNode(playerPos);
        if (from == null) return false;
        var nearest = float.PositiveInfinity;
        foreach (var (place, node) in nodeDict)
        {
            if (node == from || lastMovePassList.GetValueOrDefault(place, true) || !CanPass(from, node)) continue;
            var distance = Vector2.Distance(place, playerPos);
            if (distance < nearest)
            {
                nearest = distance;
                resultNode = node;
            }
        }

        return nearest < float.PositiveInfinity;
    }

    /// <summary>Whether no rope lies between two places. One that ends on the way, or passes through a place, bars it too.</summary>
    public bool CanPass(PRPathNode? from, PRPathNode? to)
    {
        if (from == null || to == null) return false;
        foreach (var (one, other) in handlePairs)
            if (GetIntersection(from.Place, to.Place, one.Place, other.Place, out _) == 1) return false;
        return true;
    }

    /// <returns>1 where two lines meet, -1 where they would if they were longer, 0 for lines side by side.</returns>
    public static int GetIntersection(Vector2 a, Vector2 b, Vector2 c, Vector2 d, out Vector2 intersection)
    {
        intersection = Vector2.Zero;
        var ab = b - a;
        var cd = c - d;
        var cross = ab.Y * cd.X - ab.X * cd.Y;
        if (ab == Vector2.Zero || cross == 0) return 0;
        intersection = new(
            (a.X * ab.Y * cd.X + (c.Y - a.Y) * ab.X * cd.X - c.X * ab.X * cd.Y) / cross,
            -(a.Y * ab.X * cd.Y + (c.X - a.X) * ab.Y * cd.Y - c.Y * ab.Y * cd.X) / cross);
        // Not by the point where they meet: that is rounded, and would lie beside a rope that it is on.
        return Parts(a, ab, c, d) && Parts(c, cd, a, b) ? 1 : -1;

        static bool Parts(Vector2 start, Vector2 way, Vector2 one, Vector2 other) =>
            Vector2.Cross(way, one - start) * Vector2.Cross(way, other - start) <= 0;
    }

    /// <summary>The way to the first free neighbour: above, below, right, left; but not back.</summary>
    public bool FindNodeAroundCanPassNode(Vector2 lastPos, Vector2 current, out Vector2 NextPos, bool isInit)
    {
        var from = GetNode(current);
        foreach (var way in Around)
        {
            if (GetNode(current + way) is not { } next || !CanPass(from, next) || !isInit && current + way == lastPos) continue;
            NextPos = way;
            return true;
        }

        NextPos = Vector2.Zero;
        return false;
    }

    /// <summary>The longest walk that begins in a direction and never crosses itself. It rather goes straight on than round a corner.</summary>
    public List<PRPathNode>? FindPathWithInitDirection(Vector2 from, Vector2 initVector)
    {
        if (GetNode(from) is not { } start) return null;
        var path = new List<PRPathNode> { start };
        var best = new List<PRPathNode> { start };
        steps = 0;
        if (GetNode(from + initVector) is { } next && CanPass(start, next)) Walk(next, initVector);
        return best;

        void Walk(PRPathNode node, Vector2 way)
        {
            if (path.Contains(node) || steps++ > Budget) return;
            path.Add(node);
            if (path.Count > best.Count) best = [.. path];
            foreach (var turn in Turns(way))
                if (GetNode(node.Place + turn) is { } further && CanPass(node, further)) Walk(further, turn);
            path.RemoveAt(path.Count - 1);
        }
    }

    /// <summary>The shortest way to a place; if there is none, the longest walk.</summary>
    public (List<PRPathNode>? Path, bool Found) FindPathWithEndPoint(Vector2 from, Vector2 to)
    {
        var now = new HashCode();
        foreach (var (one, other) in handlePairs) now.Add((one.Place, other.Place));
        if (now.ToHashCode() is var stamp && stamp != ropes)
        {
            known.Clear();
            ropes = stamp;
        }

        if (!known.TryGetValue((from, to), out var result)) known[(from, to)] = result = Search(from, to);
        return result;
    }

    private (List<PRPathNode>? Path, bool Found) Search(Vector2 from, Vector2 to)
    {
        if (GetNode(from) is not { } start || GetNode(to) is not { } target) return (null, false);
        List<PRPathNode>? shortest = null;
        List<PRPathNode> longest = [start], path = [start];
        steps = 0;
        foreach (var direction in searchDirectionList)
        {
            List<PRPathNode>? found = null;
            if (GetNode(from + direction * Grid) is { } next && CanPass(start, next)) Seek(next, direction * Grid);
            if (found is not null && (shortest is null || found.Count < shortest.Count)) shortest = found;

            void Seek(PRPathNode node, Vector2 way)
            {
                // Nobody needs a detour.
                if (steps++ > Budget || (found ?? shortest) is { } known && path.Count >= known.Count) return;
                if (node == target)
                {
                    found = [.. path, node];
                    return;
                }

                if (path.Contains(node)) return;
                path.Add(node);
                if (path.Count > longest.Count) longest = [.. path];
                foreach (var turn in Turns(way))
                    if (GetNode(node.Place + turn) is { } further && CanPass(node, further)) Seek(further, turn);
                path.RemoveAt(path.Count - 1);
            }
        }

        return shortest is null ? (longest, false) : (shortest, true);
    }

    private static Vector2[] Turns(Vector2 way) => [way, new(way.Y, way.X), new(-way.Y, -way.X)];
}
