namespace Zuz.Game;

/// <summary>Knows which cells of a map can be walked on. Cells are objects named "3_12", with a <see cref="MapGrid"/>.</summary>
public class GameManager : Component
{
    /// <summary>0 for a free cell.</summary>
    [NotStored]
    public int[,] mazeArray = new int[0, 0];

    public int gridWidth, gridHeight;

    /// <summary>All cells are free.</summary>
    public void InitMazeArray() => mazeArray = new int[gridWidth, gridHeight];

    /// <param name="canReach">0 frees the cell, anything else blocks it.</param>
    public void SetReachable(int x, int y, int canReach)
    {
        // First, as it tells which cell there is not.
        Cell(x, y).isWall = canReach;
        mazeArray[x, y] = canReach;
    }

    public MapGrid Cell(int x, int y) =>
        World.Find($"{x}_{y}") is { } place && place.Get<MapGrid>() is { } cell ? cell
            : throw new InvalidOperationException($"The map has no cell {x}_{y}.");

    /// <summary>For patches.</summary>
    protected override void OnStart() { }
}
