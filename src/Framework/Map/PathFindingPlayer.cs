namespace Zuz.Game;

/// <param name="positions">The whole way in the world, from the start to the end.</param>
/// <param name="realPositions">The cells of it that can be walked before something happens.</param>
public delegate void PathHandle(int index, List<Vector3> positions, List<Vector2> realPositions);

/// <summary>Asks for ways over a map, for whoever walks there.</summary>
public class PathFindingPlayer : Component
{
    public GameManager? Game;

    [NotStored]
    public PathHandle? pathHandle;

    public int index;

    public int iType
    {
        get => index;
        set => index = value;
    }

    /// <summary>Hands the way between two cells to the handler; both lists are empty when there is none.</summary>
    public void GetPathRoute(Vector2 srcPos, Vector2 desPos)
    {
        var points = new List<Point>();
        var positions = new List<Vector3>();
        for (var point = new Maze(Game!.mazeArray)
            .FindPath(CellAt(srcPos), CellAt(desPos), true); point is not null; point = point.ParentPoint)
        {
            points.Add(point);
            positions.Add(Game.Cell(point.X, point.Y).Transform.Position);
        }

        points.Reverse();
        positions.Reverse();
        pathHandle!(index, positions, CheckEvents(points));
    }

    /// <summary>A walk ends before a cell with an event, and on a cell with one that starts by itself.</summary>
    public List<Vector2> CheckEvents(List<Point> pathArr)
    {
        var walked = new List<Vector2>();
        foreach (var point in pathArr)
        {
            var cell = Game!.Cell(point.X, point.Y);
            if (walked.Count > 0 && cell.eventSid != 0) break;
            walked.Add(new(point.X, point.Y));
            if (Array.Exists(cell.autoEventSid, id => id != 0)) break;
        }

        return walked;
    }

    private static Point CellAt(Vector2 place) => new((int)MathF.Round(place.X), (int)MathF.Round(place.Y));
}
