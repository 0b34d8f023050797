namespace DiviveZeri.JaroGridWorm;

/// <summary>A place on the board, one unit wide: x to the right, y up.</summary>
[Stored]
public readonly record struct Cell(int X, int Y)
{
    public static readonly Cell Up = new(0, 1);
    public static readonly Cell Down = new(0, -1);
    public static readonly Cell Left = new(-1, 0);
    public static readonly Cell Right = new(1, 0);

    /// <summary>Down, left, up, right.</summary>
    public static readonly Cell[] Sides = [Down, Left, Up, Right];

    public static Cell operator +(Cell a, Cell b) => new(a.X + b.X, a.Y + b.Y);

    public static Cell operator -(Cell a, Cell b) => new(a.X - b.X, a.Y - b.Y);

    public static Cell operator *(Cell a, int times) => new(a.X * times, a.Y * times);

    public static implicit operator Vector2(Cell cell) => new(cell.X, cell.Y);

    public static Cell At(Vector3 place) => new((int)MathF.Round(place.X), (int)MathF.Round(place.Y));

    public override string ToString() => $"({X}, {Y})";
}
