namespace Zuz.Game;

/// <summary>A cell that a search has seen, and the one it was reached from.</summary>
public class Point(int x, int y)
{
    public Point? ParentPoint;
    public int X = x, Y = y;

    /// <summary>The cost from the start, the estimate to the end, and their sum.</summary>
    public int G, H, F;

    public void CalcF() => F = G + H;
}

/// <summary>Lists of points, which are the same when their cells are.</summary>
public static class ListHelper
{
    public static bool Exists(this List<Point> points, Point point) => points.Exists(point.X, point.Y);

    public static bool Exists(this List<Point> points, int x, int y) => points.Exists(known => known.X == x && known.Y == y);

    /// <summary>The cheapest; of equal ones the first.</summary>
    public static Point MinPoint(this List<Point> points) => points.MinBy(point => point.F)!;

    public static void Add(this List<Point> points, int x, int y) => points.Add(new Point(x, y));

    public static Point? Get(this List<Point> points, Point point) => points.Find(known => known.X == point.X && known.Y == point.Y);
}

/// <summary>
/// Finds a shortest way over straight neighbours. Of several it is always the same one: equal points are taken in the order in which they
/// were met. Each search needs a new maze.
/// </summary>
public class Maze(int[,] maze)
{
    public const int OBLIQUE = 14;
    public const int STEP = 10;

    public int[,] MazeArray = maze;
    public List<Point> OpenList = new(maze.Length);
    public List<Point> CloseList = new(maze.Length);

    /// <summary>
    /// What both lists hold, by cell: on a large map it takes seconds to look through them with each step. Scripts may add to the lists; then
    /// only these tell.
    /// </summary>
    private readonly Dictionary<(int X, int Y), Point> open = [];

    private readonly HashSet<(int X, int Y)> closed = [];

    /// <summary>The end, linked back to the start; null when there is no way.</summary>
    public Point? FindPath(Point start, Point end, bool IsIgnoreCorner)
    {
        OpenList.Add(start);
        while (OpenList.Count > 0)
        {
            var current = OpenList.MinPoint();
            OpenList.Remove(current);
            CloseList.Add(current);
            open.Remove((current.X, current.Y));
            closed.Add((current.X, current.Y));
            foreach (var next in SurrroundPoints(current, IsIgnoreCorner))
            {
                if (FindOpen(next) is { } known) FoundPoint(current, known);
                else NotFoundPoint(current, end, next);
            }

            if (FindOpen(end) is { } found) return found;
        }

        return null;
    }

    /// <summary>The neighbours that can be entered from a point: left, below, above, right.</summary>
    public List<Point> SurrroundPoints(Point point, bool IsIgnoreCorner)
    {
        var around = new List<Point>(4);
        for (var x = Math.Max(0, point.X - 1); x <= Math.Min(point.X + 1, MazeArray.GetLength(0) - 1); x++)
            for (var y = Math.Max(0, point.Y - 1); y <= Math.Min(point.Y + 1, MazeArray.GetLength(1) - 1); y++)
                if (CanReach(point, x, y, IsIgnoreCorner)) around.Add(x, y);
        return around;
    }

    public bool CanReach(int x, int y) => MazeArray[x, y] == 0;

    /// <param name="IsIgnoreCorner">Changes nothing: nobody walks across corners.</param>
    public bool CanReach(Point start, int x, int y, bool IsIgnoreCorner) =>
        Math.Abs(x - start.X) + Math.Abs(y - start.Y) == 1 && CanReach(x, y)
        && !(closed.Count == CloseList.Count ? closed.Contains((x, y)) : CloseList.Exists(x, y));

    private Point? FindOpen(Point point) =>
        open.Count == OpenList.Count ? open.GetValueOrDefault((point.X, point.Y)) : OpenList.Get(point);

    private static void FoundPoint(Point tempStart, Point known)
    {
        var cost = CalcG(tempStart, known);
        if (cost >= known.G) return;
        known.ParentPoint = tempStart;
        known.G = cost;
        known.CalcF();
    }

    private void NotFoundPoint(Point tempStart, Point end, Point point)
    {
        point.ParentPoint = tempStart;
        point.G = CalcG(tempStart, point);
        point.H = CalcH(end, point);
        point.CalcF();
        OpenList.Add(point);
        open[(point.X, point.Y)] = point;
    }

    private static int CalcG(Point start, Point point) =>
        start.G + (Math.Abs(point.X - start.X) + Math.Abs(point.Y - start.Y) == 2 ? OBLIQUE : STEP);

    private static int CalcH(Point end, Point point) => (Math.Abs(point.X - end.X) + Math.Abs(point.Y - end.Y)) * STEP;
}
