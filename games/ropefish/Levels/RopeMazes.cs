namespace Content.RopefishGame;

/// <summary>A maze of ropes. A sign is half a unit.</summary>
/// <param name="Way">The drags that solve it: from post to post, column and row from the upper left. The fish must come to rest before the next one.</param>
/// <param name="Mistake">Drags that end in somebody's mouth.</param>
/// <param name="Rows">
/// o is a post, # coral and . water; a is the player, whose number is 2, other numbers are those of other fish, and @ is the exit.
/// - | / and \ are ropes between the two posts beside them, over water; = and ! the same over coral. + adds to the number of whoever swims over
/// it. Where somebody rests on b, the boss at B wakes up; ~ is water in which nobody swims.
/// </param>
internal sealed record RopeMaze(string Name, string Way, string Mistake, params string[] Rows)
{
    /// <summary>Column and row of two places between which somebody goes to and fro.</summary>
    public (int Number, int FromX, int FromY, int ToX, int ToY)? Patrol { get; init; }

    /// <summary>The same for somebody who lies in wait at the first, and shoots along as far as the second.</summary>
    public (int Number, int FromX, int FromY, int ToX, int ToY)? Watcher { get; init; }

    /// <summary>What a + adds.</summary>
    public int Plus { get; init; }

    /// <summary>The number of the boss.</summary>
    public int Boss { get; init; }
}

internal static class RopeMazes
{
    public static readonly RopeMaze[] All =
    [
        // One way out, one way in.
        new("Left or right?", "2,2>0,0", "4,2>6,0",
            "o#o#o#o",
            "#@|.|5#",
            "o#o.o#o",
            "###.###",
            "o#o.o#o",
            "###.###",
            "o#o.o#o",
            "###a###",
            "o#o#o#o"),

        // The fish always swims the longest way. Open the one that ends at the door, and leave the cave closed.
        new("As far as it goes", "4,0>4,4 2,2>6,4", "2,2>4,2 6,6>4,4",
            "o#o#o#o",
            "#a#/..#",
            "o.o.o.o",
            "#...#.#",
            "o#o.o.o",
            "#@....#",
            "o#o#o-o",
            "###5..#",
            "o#o#o#o"),

        // At the end of the long way waits somebody bigger. Keep the rope before its nose.
        new("Leash", "4,0>4,2 6,2>2,4 4,2>0,4", "6,2>2,0",
            "o#o#o#o",
            @"#@#a.\#",
            "o.o#o.o",
            "#.....#",
            "o.o#o#o",
            "#3....#",
            "o#o#o#o"),

        // Close the corner where the big one lives, and there is only one way left.
        new("Past the big one", "4,8>8,4 6,6>6,4 8,4>4,2", "2,8>2,6 4,8>6,8 2,6>2,8",
            "o#o#o#o#o",
            "#.#..a#@#",
            "o.o.o#o.o",
            "#....3.1#",
            "o#o.o.o.o",
            "#...#.#.#",
            "o.o#o#o.o",
            "#..../..#",
            "o=o#o#o#o"),

        // The door is two steps away, but the fish must first be led up the other side.
        new("Next door", "4,6>4,4 6,4>6,2 6,2>2,4 2,4>2,6", "6,4>6,6",
            "o#o#o#o",
            "#..5#.#",
            "o.o.o.o",
            "#.....#",
            "o.o#o.o",
            "#@#a./#",
            "o#o#o#o"),

        // Two does not eat two, but six eats both.
        new("One, two", "4,0>6,0 6,0>4,4 4,2>2,6 2,6>2,4", "4,0>4,4 4,2>6,4 6,4>4,6",
            "o#o#o#o",
            "#.#a|.#",
            "o.o#o.o",
            "#.#1..#",
            "o.o.o.o",
            "#....2#",
            "o#o.o.o",
            "#@..#6#",
            "o#o#o#o"),

        // One leads, the other guards.
        new("Two ropes", "4,6>4,4 2,6>6,2 4,4>4,2", "2,6>6,8",
            "o#o#o#o",
            "#..6..#",
            "o.o#o.o",
            "#.#@..#",
            "o.o#o.o",
            "#....1#",
            "o.o-o#o",
            @"#\...a#",
            "o#o#o#o"),

        // Lay the second rope while the first still holds the fish, and open last.
        new("All set?", "6,2>2,4 6,8>2,6 4,8>0,4 4,2>4,4", "4,2>6,4",
            "o#o#o#o",
            "#@#...#",
            "o.o.o-o",
            "#...#.#",
            "o.o.o.o",
            "#2#.#a#",
            "o.o.o#o",
            "#.#3..#",
            "o#o#o=o"),

        // One rope travels with the fish. The other saves its life by staying where it is.
        new("Leave it", "0,2>4,4 2,2>2,6 4,4>4,8 4,8>0,8", "2,2>0,4",
            "o#o#o#o#o",
            "#.......#",
            "o-o.o#o-o",
            "#a#...#6#",
            "o#o.o.o.o",
            "#.#.#...#",
            "o.o.o.o#o",
            "#.......#",
            "o.o.o#o#o",
            "#4...1.@#",
            "o#o#o#o#o"),

        // Each end in turn, step by step, past two hungry mouths.
        new("Hand over hand", "0,0>4,0 2,2>6,2 4,0>4,4 6,2>6,6 4,4>4,6", "0,0>4,4",
            "o#o#o#o#o",
            @"#\......#",
            "o.o#o.o.o",
            "#.#@#..9#",
            "o.o.o.o#o",
            "#.#1..#.#",
            "o.o.o.o.o",
            @"#a#\#5..#",
            "o#o#o#o#o"),

        // One, two, four, and then the door.
        new("Growing up", "2,10>2,6 4,8>4,4 2,6>2,2 2,2>4,6 4,4>6,6 6,6>4,4 4,6>2,2", "4,8>0,8",
            "o#o#o#o",
            "#...#1#",
            "o#o.o.o",
            "#...#.#",
            "o.o.o.o",
            "#4....#",
            "o.o.o.o",
            "#.#.#2#",
            "o.o.o#o",
            "#@#/.a#",
            "o#o#o#o"),

        // Not the shortest way to the door, but the one past the snack.
        new("Snack first", "4,2>6,0 2,2>0,0", "2,2>0,0",
            "o#o#o#o",
            "#4|.|.#",
            "o.o.o.o",
            "#.#.#.#",
            "o.o.o.o",
            "#@#a#+#",
            "o#o#o#o") { Plus = 3 },

        // He never sleeps, but he turns his back.
        new("Behind his back", "4,4>6,2", "4,4>6,2",
            "o#o#o#o",
            "###.###",
            "o#o.o#o",
            "#...|.#",
            "o.o.o.o",
            "#.#.#.#",
            "o.o#o.o",
            "#@###a#",
            "o#o#o#o") { Patrol = (9, 3, 1, 3, 5) },

        // He sees as far as the water is open, and lies at the end of the longest way. Something must hang there before the lower door opens,
        // and whoever opens that one first has nowhere to wait.
        new("Out of sight", "4,2>6,0 2,4>4,6 8,4>4,4", "4,2>6,0 8,4>4,4",
            "o#o#o#o#o",
            "###a|...#",
            "o#o#o#o.o",
            "#######.#",
            "o#o=o#o-o",
            "#.......#",
            "o#o#o#o.o",
            "#####@..#",
            "o#o#o#o#o") { Watcher = (9, 1, 5, 7, 5) },

        // There is no door. There is only the shark.
        new("No way round", "2,4>0,6 4,4>6,6", "4,4>6,6",
            "o#o#o#o",
            "#+#a#B#",
            "o.o.o~o",
            "#.#.#b#",
            "o.o.o.o",
            "#1|.|.#",
            "o#o#o#o") { Plus = 4, Boss = 6 },
    ];
}
