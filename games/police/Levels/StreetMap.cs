namespace Content.PoliceGame;

/// <summary>
/// A town as one writes it: every second sign is a place, those between them are the streets that join them.
/// Places count from the upper left, lie round the middle of the screen, and are measured in its units.
/// </summary>
public sealed class StreetMap(params string[] rows)
{
    private const float WidestStep = 242, HighestStep = 285;
    private const float Width = 500, Height = 780;
    private const float Middle = -38;

    private static readonly (int X, int Y, char Street)[] Ways =
        [(0, -1, '|'), (1, -1, '/'), (1, 0, '-'), (1, 1, '\\'), (0, 1, '|'), (-1, 1, '/'), (-1, 0, '-'), (-1, -1, '\\')];

    public int Columns { get; } = (rows.Max(row => row.Length) + 1) / 2;

    public int Rows { get; } = (rows.Length + 1) / 2;

    public Vector2 Step => new(MathF.Min(WidestStep, Width / (Columns - 1)), MathF.Min(HighestStep, Height / (Rows - 1)));

    /// <summary>What is written at each place.</summary>
    public IEnumerable<(int X, int Y, char Sign)> Places =>
        from y in Enumerable.Range(0, Rows)
        from x in Enumerable.Range(0, Columns)
        where SignAt(x * 2, y * 2) != ' '
        select (x, y, SignAt(x * 2, y * 2));

    public Vector2 At(float x, float y) => new((x - (Columns - 1) / 2f) * Step.X, ((Rows - 1) / 2f - y) * Step.Y + Middle);

    /// <summary>The places that streets lead to from one.</summary>
    public IEnumerable<(int X, int Y)> From(int x, int y) =>
        from way in Ways
        where SignAt(x * 2 + way.X, y * 2 + way.Y) == way.Street
        select (x + way.X, y + way.Y);

    /// <summary>Where the street goes on that leaves town from a place at its edge.</summary>
    public Vector2 WayOut(int x, int y) => x == 0 ? -Vector2.UnitX : x == Columns - 1 ? Vector2.UnitX : y == 0 ? Vector2.UnitY : -Vector2.UnitY;

    /// <summary>Neither a place nor a street: blocks have their middle between four places.</summary>
    public bool IsFree(float x, float y) => SignAt((int)(x * 2), (int)(y * 2)) == ' ' && !IsOnWayOut(x, y);

    private bool IsOnWayOut(float x, float y) =>
        Places.Any(place => place.Sign == 'E' && new Vector2(x - place.X, place.Y - y) is var way && way.Length() < 2
            && way == WayOut(place.X, place.Y) * way.Length());

    private char SignAt(int column, int row) =>
        row >= 0 && row < rows.Length && column >= 0 && column < rows[row].Length ? rows[row][column] : ' ';
}
