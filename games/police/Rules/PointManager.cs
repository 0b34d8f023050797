namespace DuZhuTa;

/// <summary>Knows the board.</summary>
public sealed class PointManager : ComponentSingleton<PointManager>
{
    public List<MovePoint> allPoint = [];

    /// <summary>The exits.</summary>
    public List<MovePoint> endPoint = [];

    /// <summary>The nearest exit that the last search has reached.</summary>
    public MovePoint? GetNextPoint()
    {
        endPoint = [.. endPoint.OrderBy(point => point.step)];
        return endPoint.Find(point => point.step != 0);
    }

    /// <summary>Forgets the last search.</summary>
    public void ClearAllPoint()
    {
        foreach (var point in allPoint)
        {
            point.step = 0;
            point.canMovePointList.Clear();
        }
    }
}
