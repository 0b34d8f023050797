namespace Content.WormGame;

/// <summary>A level of the worm.</summary>
/// <param name="Way">The only shortest solution.</param>
/// <param name="Rows">
/// a, b, c and so on are the worm from its head on; # earth, o a box, + a leaf, ^ thorns, * a gear, @ home, all else is air.
/// </param>
internal sealed record WormBoard(string Name, string Way, params string[] Rows);

internal static class WormBoards
{
    // Each needs one new thought, which stands above it.
    public static readonly WormBoard[] All =
    [
        // Eat first: a longer worm reaches across the gap.
        new("Long enough", "DRRRD",
            "ab..",
            "+...",
            "#..@",
            "...."),

        // A leaf is as good a floor as a stone, until it is eaten.
        new("Not hungry", "URRURRD",
            "ab.#@",
            "#.+..",
            ".....",
            ".#..."),

        // The box covers home. Over the edge with it, from the right side.
        new("In the doorway", "LURDLD",
            ".a",
            "ob",
            "@#"),

        // No worm turns on the spot. It climbs over its own back.
        new("About turn", "LURRRD",
            ".ab.",
            "#.#@",
            "....",
            ".#.."),

        // Only the tail still stands on something, and that is enough.
        new("Hold tight", "LURRRRRR",
            "#.....",
            "ab....",
            ".cd..@",
            "#.#..."),

        // The box on your back comes down when you leave, and is a step.
        new("Passenger", "ULLDRURRR",
            ".o..@",
            ".ba..",
            "###.."),

        // The box stands where you want to turn. Nobody else needs it.
        new("Elbow room", "RULLLLUU",
            "@....",
            "..bao",
            "..#.#",
            "#....",
            ".....",
            "...#."),

        // Lift the box out of its seat, then lay it into the gap.
        new("Hat", "URULLLLL",
            "@..co.",
            "...ba#",
            "...#.."),

        // The leaf lies on the wrong side, and the way back is over yourself.
        new("Behind you", "LLURRRRRR",
            ".+ab..@",
            "#..#..."),

        // Home is a floor too. Fall on it, then knock.
        new("Doormat", "RULLULLULLDD",
            "...#ba.",
            "#...#.#",
            ".#.....",
            ".......",
            ".#.....",
            "..#....",
            "@......"),

        // Down behind the box, push it below the ledge, and up.
        new("From the other side", "ULLLURRURRRR",
            "..ba..@",
            "..o..#.",
            "#.##..."),

        // The box over your tail falls as soon as you go. Come back for it.
        new("Lost luggage", "RRULLLULUULURRRU",
            "...@.",
            ".....",
            "#.o#.",
            "..c#.",
            "..ba.",
            ".##.#"),

        // One leaf makes you longer, the other carries you. Which is which?
        new("One of two", "ULLURRRRRUUU",
            ".....@",
            "......",
            "..+.#.",
            "cba...",
            ".+..#."),

        // A box on a gear is a table.
        new("Table", "LURRURRDRURRDD",
            ".ab#....",
            "#.#.....",
            ".....o..",
            "....##*.",
            ".......@"),

        // Push both: one fills the pit, the other is the step.
        new("Two at once", "URRURRRDLLLLULUU",
            "@.....",
            "......",
            "......",
            "ab.oo.",
            ".#####",
            "#....."),

        // Spikes prick those who fall on them, not those who reach across.
        new("Flat on your belly", "RUULLLLLDLUURU",
            ".....#",
            "#@..#.",
            "....#.",
            "..dcba",
            "..^.##",
            "##...."),

        // Away from home, to where there is room to turn.
        new("Wrong way", "RRULLULULLLLDRDD",
            "...#.b..",
            ".##.+a.o",
            "...#.#.#",
            "#.#.....",
            "........",
            ".@......"),

        // A box on spikes is a lid. But first one must get up to it.
        new("Lid", "LLLDRULUULLLDRD",
            ".o...b",
            ".#...a",
            "...+.#",
            "^.#...",
            "@....."),

        // The leaf holds the box. Eat, put the box on your head, and carry it to the gap.
        new("Fruit bowl", "URRUURUURRURULLLLLL",
            "@....o.",
            "#....+#",
            "....#..",
            ".......",
            "ab.#...",
            "#c.....",
            "..#...."),

        // Two boxes: one stays as a step, the other closes the spikes.
        new("Shaft", "UULURULURRRRDDRDLLDL",
            ".o.#..",
            "#o#..#",
            "ba....",
            "c##.^.",
            "..@.#."),

        // Two boxes on one head. Each must come down where a step is missing.
        new("Tower of hats", "ULURRRDLDLURURUULULUULLLLDDR",
            ".#.#o..",
            "..#.o..",
            ".@#ba..",
            "##..##.",
            "...#...",
            ".....+.",
            ".....##"),

        // What is a lid on this side was a stone in the way on that one.
        new("Long way for a box", "RULUUURULUULLLLUUULURRRRD",
            "...#@.",
            "#...#o",
            "...#.+",
            ".....c",
            ".^###b",
            ".#...a",
            ".....#"),

        // First the lid for the gear, then the leaf at the far end, then all the way back.
        new("Errands", "LURDRRRRDRULLLLLLUURRRRRRDLDDLD",
            ".o.....#",
            ".bc#..#.",
            ".a#.##..",
            "+......#",
            ".#.##.o.",
            "..#.#.#*",
            "........",
            "....@.+."),

        // Lift it, push it, climb it, and again. Leave the leaf: it holds the ladder.
        new("The ladder", "RULUULLDDRULURDRULURDRULURUURUUR",
            ".....@",
            "..o..#",
            "..a...",
            ".cb...",
            ".o....",
            "##+##."),
    ];
}
