using DiviveZeri.ZoraZav.Bubble;

namespace Content.BubblesGame;

/// <summary>A stretch of the reef through which the fish swims by itself.</summary>
/// <param name="Boss">His number.</param>
/// <param name="Ruler">His toy, his name, how long he is, and what he does when he sees one.</param>
/// <param name="Rows">
/// Two and a half units for a sign. b is a small cloud of bubbles, c a large one; 1 to 7 are fish, each about twice as strong as the one before;
/// + adds, x doubles, m is a magnet.
/// </param>
internal sealed record BubblePlan(string Name, int Boss, int Plus, (string Toy, string Name, float Length, BossTrick Trick) Ruler, params string[] Rows)
{
    /// <summary>By how much all fish are stronger than usual.</summary>
    public float Strength { get; init; } = 1;

    /// <inheritdoc cref="DiviveZeri.ZoraZav.SampleLevel.Feast"/>
    public float Feast { get; init; } = DiviveZeri.ZoraZav.SampleLevel.UsualFeast;
}

internal static class BubblePlans
{
    public static readonly BubblePlan[] All =
    [
        // Up and down, from cloud to cloud.
        new("Bubble lunch", 70, 5, ("sunfish", "Lord Lump", 4f, BossTrick.Puff),
            "........................",
            "..b..b.......b......c...",
            "..........1.............",
            "b..................2....",
            ".......1................",
            ".....b...b..c...b....b..",
            "........................") { Feast = 1.6f },

        // Fish count more than bubbles, once one is stronger.
        new("Who is weaker?", 150, 10, ("great pike", "Snap Jack", 5.8f, BossTrick.Snap),
            "..........3........c..........",
            "...b..........b......2........",
            ".......1..2..........3...c....",
            ".b..........3....1............",
            ".....b..........b.......3.....",
            ".......2...b..........2....b..",
            "...1..........c......4........"),

        // Two ways to double: the later one is worth more, but somebody watches it.
        new("Better late", 450, 20, ("kraken", "Inky", 4.8f, BossTrick.Ink),
            ".....2.......x.......4........x...",
            "..b.......b........c..............",
            ".......1.......3.......5.....4....",
            "b..b.......+........2.......b.....",
            ".......b.......b........3.........",
            "..1........2.......x........5.....",
            ".....c.......4.........b......x..."),

        // A magnet takes what one could not eat.
        new("The strong pull", 330, 20, ("piranha", "Big Nibble", 4.8f, BossTrick.Roll),
            "...1.......b.......c........5....",
            "......b.........3......4.........",
            "..b........m.......b........4....",
            "b......2......3..3......m........",
            "....b......b......3........4..4..",
            ".........b.....b.......x.........",
            "...2.......c........4.......c....") { Feast = 1.4f },

        // Between the strong there is just room enough.
        new("Rush hour", 600, 25, ("orca", "Admiral Black", 5.8f, BossTrick.Rise),
            "...3.....4.....5.....5.....6.....6..",
            ".b.....b.....2.....c.....x.....b....",
            "....2.....4.....4.....5.....5.......",
            "b.b....+.....b.....3.....4.....x....",
            "....3.....3.....5.....4.....6.......",
            ".1.....c.....x.....b.....3.....c....",
            "...2.....4.....4.....6.....5.....6..") { Strength = 1.5f, Feast = 3 },

        // Double late, add early: the two ways have the same signs in another order.
        new("First plus, then times", 620, 40, ("mossy grouper", "Old Whisker", 5.4f, BossTrick.Rise),
            "...b....x....2....x....b....+....3....+....",
            "..b...................2....................",
            "......1...........4.....4.....5......5.....",
            "b.b.......b....4.......4......5.......b....",
            "......1...........4.....4.....5......5.....",
            "..b..................2.....................",
            "...b....+....2....+....b....x....3....x...."),

        // Walls with one hole each, and the hole is never where the last one was.
        new("Needle's eye", 160, 25, ("lantern queen", "Lady Lamp", 5.4f, BossTrick.Glow),
            "..b.....5......b.....6.......c......6......x...",
            ".....b..5......1.....6......2.......6..........",
            "..b.....5............6......c.......b..........",
            "b..1....5......c.....b..............6......m...",
            "..b.....b............6......2.......6..........",
            ".....b..5......1.....6..............6......c...",
            "..b.....5......b.....6.......c......6......x...") { Feast = 1.5f },

        // Everything, and all of it twice.
        new("All you can eat", 1100, 50, ("shark chief", "Uncle Tooth", 5.8f, BossTrick.Snap),
            "..b..1...+...3.....x...5.....c....6....x....",
            "...1.....b.....2.......4..........5.....7...",
            "..c........b......4.....m....6.......c.....",
            "b.....b...2......c.......5........4....6....",
            "..b........3......5.......b......5.....7...",
            "...1....c......3.......5.......m......b.....",
            "..b..2.....+.....c.....4....x.....6....7....") { Strength = 1.4f },
    ];
}
