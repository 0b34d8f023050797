using Curbline;

namespace Content.CarparkGame;

/// <summary>
/// The levels of the car park as seen from above; each sign is a place of two by two cells. A car is an arrow where its nose is, with one more
/// sign behind it: - or | for two places, = or ! for a long one. # never leaves, o goes up and down.
/// </summary>
internal static class CarParkLevels
{
    private const int Cell = 2;
    private const string Blocks = "#o";

    /// <summary>How many bumps are one too many in each level, and what is new there.</summary>
    private static readonly (int Patience, string Hint)[] Notes =
    [
        (8, "Swipe a car off the lot"), (8, "They also drive backwards"), (5, "A bus needs more room"), (5, "The planter never moves"),
        (5, "Wait until the barrel sinks"), (4, "Who blocks the most?"), (4, "Begin at the edge"), (3, "At three bumps they honk"),
    ];

    private static readonly string[] Plans =
    [
        """
        ....
        ^.->
        |..^
        .->|
        ....
        """,
        """
        ....
        ..->
        ..^.
        ^.||
        |<-v
        ..->
        """,
        """
        |->^
        v|.|
        .v^.
        |^|.
        v|..
        ==>.
        """,
        """
        <-<-
        .#^.
        ^^|^
        !|.!
        !->!
        ->->
        """,
        """
        <==..
        ^.o->
        |.^|.
        |.|v^
        v->.|
        -><==
        """,
        """
        |==>^
        v#|.|
        ^^v|!
        !|.v!
        !->.v
        <-.->
        """,
        """
        ->->^
        .!.o|
        !!!^^
        !v!||
        v.v|.
        |#.v|
        v.->v
        """,
        """
        ->.->
        ^->|^
        ||.v|
        !v.|!
        !.#v!
        v->.v
        <-<==
        """,
    ];

    /// <param name="cars">Kinds for two places, taken in turn.</param>
    /// <param name="trucks">Those for three.</param>
    public static IEnumerable<Level> Read(MovableObject[] cars, MovableObject[] trucks, Obstacle[] obstacles) =>
        Plans.Select((plan, i) => Read($"Level {i + 1}", plan.Split('\n'), Notes[i], cars, trucks, obstacles));

    private static Level Read(string name, string[] rows, (int Patience, string Hint) notes, MovableObject[] cars, MovableObject[] trucks, Obstacle[] obstacles)
    {
        var level = new Level { Name = name, Size = new(rows[0].Length * Cell, rows.Length * Cell), patience = notes.Patience, hint = notes.Hint };
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < rows[y].Length; x++)
            {
                if (Blocks.IndexOf(rows[y][x]) is >= 0 and var block) level.obstacles.Add(new(obstacles[block], new(x * Cell, y * Cell), 0));
                if ("^>v<".IndexOf(rows[y][x]) is >= 0 and var turn) AddCar(x, y, turn);
            }

        return level;

        void AddCar(int x, int y, int quarter)
        {
            var (right, down) = quarter switch { 0 => (0, 1), 1 => (-1, 0), 2 => (0, -1), _ => (1, 0) };
            var isLong = rows[y + down][x + right] is '=' or '!';
            var kinds = isLong ? trucks : cars;
            var kind = kinds[level.MovableObjects.Count % kinds.Length];
            // The corner that is its upper left one when it looks up.
            var corner = quarter switch { 0 => (0, 0), 1 => (1, 0), 2 => (1, 1), _ => (0, 1) };
            level.MovableObjects.Add(new(kind, new(x * Cell + corner.Item1, y * Cell + corner.Item2), quarter * 90));
        }
    }
}
