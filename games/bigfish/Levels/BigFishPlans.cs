namespace Content.BigfishGame;

/// <summary>A sea, and who thinks that it is his.</summary>
/// <param name="Boss">His number.</param>
/// <param name="Plus">What a + adds.</param>
/// <param name="Rows">
/// 1 to 7 are fish, each twice as strong as the one before or a little more; s is a school of small fry to snap up, + and x change the
/// number, m is a magnet, o is a spring of bubbles.
/// </param>
internal sealed record BigFishPlan(string Name, BigFishSea Sea, BigFishBoss Ruler, int Boss, int Plus, params string[] Rows)
{
    /// <summary>All numbers are shown so many times as large.</summary>
    public int Shown { get; init; } = 1;

    /// <inheritdoc cref="DiviveZeri.ZoraZav.SampleLevel.Feast"/>
    public float Feast { get; init; } = DiviveZeri.ZoraZav.SampleLevel.UsualFeast;
}

/// <param name="Name">As it is announced.</param>
/// <param name="Title">What the goal calls him.</param>
/// <param name="Hat">Goes to whoever eats him.</param>
/// <param name="Brow">Where it sits on his figure, and how large it is.</param>
internal sealed record BigFishBoss(string Toy, string Name, string Title, float Length, string Hat, Vector3 Brow, float HatSize);

internal static class BigFishPlans
{
    private static readonly BigFishSea Lagoon = new("lagoon", "underwater", 0x15507E,
        ("fan coral", 1.5f), ("sea grass", 1.7f), ("brain coral", 1.4f), ("coral", 1.8f), ("scallop", 1.2f), ("kelp", 1.6f), ("anemone", 1.4f),
            ("conch", 1.2f));

    private static readonly BigFishSea Harbour = new("sunken harbour", "lazy afternoon", 0x1B5A6C,
        ("kelp", 1.9f), ("anchor", 1.7f), ("sea grass", 1.6f), ("amphora", 1.5f), ("reef rock", 1.5f), ("mooring", 1.8f), ("kelp", 1.5f), ("barrel", 1.5f));

    private static readonly BigFishSea Graveyard = new("ship graveyard", "pirates", 0x55296E,
        ("sunken chest", 1.8f), ("tube coral", 1.5f), ("amphora", 1.5f), ("sea grass", 1.6f), ("anchor", 1.8f), ("urchin", 1.3f), ("reef rock", 1.5f));

    private static readonly BigFishSea Garden = new("glow garden", "night", 0x15153F,
        ("tube coral", 1.6f), ("anemone", 1.7f), ("brain coral", 1.5f), ("kelp", 1.7f), ("urchin", 1.2f), ("fan coral", 1.6f));

    private static readonly BigFishSea Ice = new("ice sea", "winter", 0x3B66AE,
        ("reef rock", 1.5f), ("sea grass", 1.4f), ("spiral shell", 1.3f), ("anemone", 1.5f), ("fan coral", 1.4f), ("urchin", 1.1f));

    private static readonly BigFishSea Palace = new("sunken palace", "hero", 0x1B5E78,
        ("amphora", 1.8f), ("sea grass", 1.5f), ("sunken chest", 1.7f), ("fan coral", 1.6f), ("conch", 1.4f), ("amphora", 1.4f), ("anemone", 1.6f));

    public static readonly BigFishPlan[] All =
    [
        // Nobody bites: who is smaller?
        new("Morning lagoon", Lagoon, new("mossy grouper", "Old Moss", "the grouper", 5.6f, "sun hat", new(0, 1, 0.1f), 1.5f), 32, 3,
            ".......s..s.........1.....s...",
            "...1........s...3.......2.....",
            ".......1.1....2.......1....3s.",
            "..s...1......s.....2.....s....",
            "........1........1......3....s",
            "...s.1......2.......s......2..",
            ".......s..s......3......1....."),

        // Somebody bigger on every other way. Keep away, he is food later.
        new("Old harbour", Harbour, new("shark chief", "Shark Chief", "the shark", 6.2f, "harbour cap", new(0, 0.74f, 0.4f), 1.1f), 90, 4,
            "......s....3.......2......4.....s...",
            "...1.....1.....s......3......3....s.",
            "......3......2....4......2........s.",
            "..s.1....s.......1....s.....5....2..",
            ".......1....3.......3.....2....4...s",
            "...s.......1...2..s.....4....3....s.",
            "......2...s........5......s.....s..."),

        // Two ways with the same signs. First the plus, then the times: only so the pikes become food.
        new("Ship graveyard", Graveyard, new("kraken", "Captain Kraken", "the kraken", 5, "pirate hat", new(0, 1.72f, 0), 1.2f), 300, 10,
            ".......1.........s.......1.......s.....s.",
            "....s........+..+..+..x......4..7....2...",
            "......2..................3.............s.",
            "...s......1...6.....6..........3....7....",
            "......1..................3..........s...s",
            "....2.......x..+..+..+.......4..7....2...",
            ".......1.........1.......1............s.."),

        // A magnet calls everybody. It is better to be bigger than they are by then.
        new("Glow garden", Garden, new("lantern queen", "Lantern Queen", "the queen", 6, "", default, 1), 320, 5,
            ".....s...s.2....2....o...3.......s.......s..",
            ".o..........4.............5.........6....o..",
            "..........5..s4........5...+.5....6...s6..s.",
            "...1..1..4..m.....1..2.....m..63..1..m......",
            "..........5..s4........5...+.5....6...s6...s",
            "............4.............5.........6....s..",
            ".....s...s.2....2........3.......s..........") { Feast = 1.6f },

        // Hungry mouths above and below, and the free water winds between them.
        new("Under the ice", Ice, new("frost narwhal", "Sir Narwhal", "the narwhal", 6.8f, "bobble hat", new(0, 0.82f, 0.2f), 1.3f), 500, 8,
            "......5.s....5..s....2......7..4...7..4.....",
            "....5.1....5.1......+...3.........7..4......",
            "......5.s....5.....3......x..7..3....7....s.",
            "...1..............1.....1........4..........",
            "....s.....2.......5..s.......s......4....7.s",
            "........2....s......5..2...7....+.......7...",
            ".....1....s.......5s.......2......4...3....."),

        // What looks like a feast is a trap.
        new("Sunken palace", Palace, new("sea emperor", "Sea Emperor", "the emperor", 7, "emperors crown", new(0, 1.04f, 0.4f), 1.4f), 600, 10,
            "....1.....s......+.....+...x......3....x....",
            "........2......3............4...............",
            "...........5.s......6.3.......7.4.....7.4.s.",
            "...s.......5.s.s....6.3.3.....7.4.4...7.4...",
            "...........5.s......6.3.......7.4.....7.4..s",
            "........2......3............4...............",
            "....1.....s......x.....+...+......3....+....") { Shown = 10, Feast = 2 },
    ];
}
