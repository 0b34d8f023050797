namespace Content.CrowdGame;

/// <summary>
/// A track. Gates are written as "+10" for people and "+300y" for years, d for days, w for weeks and m for months; x and ÷ work for people and years.
/// </summary>
/// <param name="Length">To the place where the crowd lines up.</param>
/// <param name="Last">Who waits there: r red ones, a armoured, n ninjas, b with rifles, x the boss.</param>
internal sealed record CrowdTrack(CrowdLand Land, string Hint, float Length, string Last, params TrackPiece[] Pieces)
{
    /// <summary>They walk up and down before the crowd instead of waiting for it.</summary>
    public bool Patrols { get; init; }
}

/// <summary>Something on the track, so far from its start.</summary>
internal abstract record TrackPiece(float At);

internal sealed record Gates(float At, string Left, string Right) : TrackPiece(At);

/// <summary>A gate that slides from side to side.</summary>
internal sealed record SlidingGate(float At, string Sign) : TrackPiece(At);

/// <summary>They must be beaten before the crowd goes on.</summary>
internal sealed record Foes(float At, int Count) : TrackPiece(At);

internal sealed record Saw(float At, float X) : TrackPiece(At);

internal sealed record Spinner(float At, float X, float Speed) : TrackPiece(At);

internal sealed record Drum(float At, float X, int Bullets) : TrackPiece(At);

internal sealed record Lost(float At, float X, int Count) : TrackPiece(At);

/// <summary>Spikes beside a plate, and enemies behind them.</summary>
internal sealed record Trap(float At, int Count) : TrackPiece(At);

/// <summary>A bridge full of enemies, which falls open if the leader treads on the plate before it, at X.</summary>
internal sealed record Bridge(float At, float X, int Count) : TrackPiece(At);

/// <summary>A wall in the middle: from there on one stays on one's side.</summary>
internal sealed record Divider(float At, float Length) : TrackPiece(At);

/// <summary>From here on the whole crowd attacks faster, if its leader runs over it.</summary>
internal sealed record Boost(float At, float X) : TrackPiece(At);

/// <summary>So many come out for each one who runs through.</summary>
internal sealed record Copies(float At, float X, int Number) : TrackPiece(At);

/// <summary>A tower that swallows so many people before it falls.</summary>
internal sealed record Swallower(float At, float X, int Hunger) : TrackPiece(At);

/// <summary>They stand and fire down one side of the track.</summary>
internal sealed record Rifles(float At, float X, int Count) : TrackPiece(At);

/// <summary>The track goes on to the right, or to the left below 0.</summary>
internal sealed record Bend(float At, int Degrees) : TrackPiece(At);

internal static class CrowdTracks
{
    // Each asks for one thought, which stands above it.
    public static readonly CrowdTrack[] All =
    [
        // More people are better.
        new(CrowdLands.SaurValley, "Drag to steer", 95, "rrrrrrrrrr",
            new Gates(25, "+5", "+2"),
            new Gates(45, "-3", "+6"),
            new Gates(65, "x2", "-2")),

        // Older people have better weapons, and armour asks for them.
        new(CrowdLands.Nile, "Years bring better weapons", 110, "aaraa",
            new Gates(25, "+8", "+1"),
            new Gates(45, "+2", "+1800y"),
            new Lost(62, -3, 3),
            new Gates(80, "-800y", "+5")),

        // Large numbers can be small: look what they count.
        new(CrowdLands.Rome, "Days are short, years are long", 110, "rarar",
            new Gates(25, "+9d", "+10"),
            new Gates(45, "+999w", "+1500y"),
            new Gates(65, "x2", "+700d"),
            new Gates(85, "+400y", "÷2")),

        // First add, then multiply.
        new(CrowdLands.Knights, "", 130, "rraarraarr",
            new Gates(25, "x3", "+9"),
            new Saw(38, 0),
            new Gates(50, "x3", "+4"),
            new Gates(70, "+600y", "+1700y"),
            new Saw(84, 2.5f),
            new Gates(98, "x2", "-12")),

        // The better gate stands behind the worse one.
        new(CrowdLands.Pier, "Look two gates ahead", 140, "bararaab",
            new Gates(25, "+12", "+5"),
            new Divider(25.5f, 24),
            new Gates(52, "+300y", "+1900y"),
            new Foes(74, 7),
            new Drum(92, 1.5f, 3), new Spinner(92, -2.6f, 110),
            new Gates(104, "÷3", "x2"),
            new Saw(118, 2.8f)),

        // The gate comes to those who wait for it on the right side.
        new(CrowdLands.Winter, "", 150, "nbaaaabnraabnr",
            new SlidingGate(24, "+10"),
            new SlidingGate(40, "x2"),
            new Spinner(56, 0, -140),
            new Gates(70, "+2000y", "+8"),
            new Trap(90, 8),
            new Lost(112, 3, 5),
            new Gates(125, "-20", "x2")),

        // A flood.
        new(CrowdLands.Canyon, "", 170, "xbababxaaaaaaannnnnnnaabbbaaxrrrrrx",
            new Gates(25, "+20", "x9"),
            new Gates(42, "x3", "+25"),
            new Saw(56, 0),
            new Gates(68, "+3000y", "+9000d"),
            new Foes(88, 14),
            new Gates(106, "÷2", "x4"),
            new Spinner(122, 2.6f, 150), new Spinner(122, -2.6f, -150),
            new Gates(140, "x2", "+99d")),

        // Faster hands are worth a way round.
        new(CrowdLands.Harvest, "Arrows make all attacks faster", 150, "aaxaabbaaxaabbaaxa",
            new Gates(24, "+9", "+4"),
            new Boost(38, 3),
            new Saw(48, -2.6f),
            new Gates(58, "+8", "x3"),
            new Bend(82, 90),
            new Gates(104, "+1900y", "+7000d"),
            new Foes(126, 9),
            new Gates(142, "÷3", "÷2y")),

        // Only those who run through a narrow gate are copied: the middle of the crowd must meet it.
        new(CrowdLands.City, "Violet gates copy whoever runs through", 160, "xnnaabbaaxnnaabb",
            new Gates(24, "+6", "+2000y"),
            new Copies(42, -3, 3),
            new Swallower(60, -2.8f, 9), new Saw(60, 2.6f),
            new Gates(76, "-15", "+1500y"),
            new Copies(94, 2.5f, 2),
            new Rifles(116, -3, 4),
            new Gates(132, "x2y", "+9")),

        // A small step aside saves a great fight.
        new(CrowdLands.Moon, "", 190, "xxabnbxaaxnbbaxxnbxabxxnb",
            new Gates(24, "+6000m", "+11"),
            new Bridge(60, -3.5f, 12),
            new Lost(73, 3, 4), new Saw(76, -2.6f),
            new Bend(86, -90),
            new Boost(104, -3),
            new Gates(116, "x2", "+2600y"),
            new Foes(136, 10),
            new Bend(158, 90),
            new Copies(176, 2.6f, 3), new Saw(176, -2.6f)) { Patrols = true },
    ];
}
