namespace DuvevorIzozozOV;

/// <param name="Index">Rows have <see cref="Const.RowGridNum"/> nodes, however many of them a level uses.</param>
public readonly record struct GridNode(int Index, Vector3 Position);

/// <summary>The nodes on which pieces stand, one unit apart, and the ways between them. Nobody slips aslant between two that are closed.</summary>
public sealed class PathGrid : Component
{
    private const float Farthest = 100;

    private static readonly (int X, int Y)[] Steps = [(0, -1), (-1, 0), (1, 0), (0, 1)];

    public int Columns;
    public int Rows;

    private readonly HashSet<int> closed = [];

    /// <summary>Null when there is none near.</summary>
    public GridNode? GetNearest(Vector3 place)
    {
        var x = Math.Clamp((int)MathF.Round(place.X), 0, Columns - 1);
        var y = Math.Clamp((int)MathF.Round(place.Y), 0, Rows - 1);
        var node = new Vector3(x, y, 0);
        return Vector3.Distance(node, place) > Farthest ? null : new(x + y * Const.RowGridNum, node);
    }

    public static Vector3 PlaceOf(int index) => new(index % Const.RowGridNum, index / Const.RowGridNum, 0);

    public bool IsWalkable(int index) => !closed.Contains(index);

    public void SetWalkable(int index, bool on)
    {
        if (on) closed.Remove(index);
        else closed.Add(index);
    }

    /// <summary>The shortest way to the nearest of some places, without the place where it begins; null when none can be reached.</summary>
    public List<Vector3>? Find(Vector3 from, IEnumerable<Vector3> ends)
    {
        var start = GetNearest(from)!.Value.Index;
        var goals = ends.Select(end => GetNearest(end)!.Value.Index).ToHashSet();
        var before = new Dictionary<int, int> { [start] = start };
        var next = new Queue<int>([start]);
        while (next.TryDequeue(out var node))
        {
            if (goals.Contains(node))
            {
                var way = new List<Vector3>();
                for (; node != start; node = before[node]) way.Insert(0, PlaceOf(node));
                return way;
            }

            var x = node % Const.RowGridNum;
            var y = node / Const.RowGridNum;
            foreach (var step in Steps)
            {
                var column = x + step.X;
                var row = y + step.Y;
                var other = column + row * Const.RowGridNum;
                if (column >= 0 && column < Columns && row >= 0 && row < Rows && IsWalkable(other) && before.TryAdd(other, node)) next.Enqueue(other);
            }
        }

        return null;
    }
}
