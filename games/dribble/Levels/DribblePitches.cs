namespace Content.DribbleGame;

internal enum Scene
{
    Pier,
    Roof,
    Ice,
}

/// <summary>Somebody who wants the ball. Places are x and z; the ball begins at (0, 0) and runs to larger z.</summary>
/// <param name="Sees">So near it begins to interest him.</param>
/// <param name="Slides">So near he slides into it.</param>
internal sealed record Man(float X, float Z, float Speed, float Sees, float Slides)
{
    /// <summary>He walks up and down between his place and this one.</summary>
    public Vector2? To { get; init; }

    /// <summary>So often he gets up again.</summary>
    public int Hearts { get; init; }

    public float Force { get; init; } = 17;
}

/// <param name="Pauses">He rests at each post.</param>
internal sealed record Keeper(float Speed, bool Pauses = false);

/// <summary>A stretch of ground from edge to edge.</summary>
internal readonly record struct Deck(float Left, float Right, float From, float To);

internal sealed record Pitch(string Name, string Hint, Scene Scene)
{
    public const float Half = 6, Start = -13;

    private const float BehindGoal = 5;

    /// <summary>A slide that does not knock a beginner's ball off the pier.</summary>
    private const float Gentle = 5;

    /// <summary>How far away the goal is.</summary>
    public float Goal { get; init; } = 38;

    public float End => Goal + BehindGoal;

    /// <summary>Where the pitch is narrower, or not there at all: what is left of it. Before, between and behind them it has its full width.</summary>
    public Deck[] Narrows { get; init; } = [];

    /// <summary>Stretches that are missing from edge to edge.</summary>
    public (float From, float To)[] Gaps { get; init; } = [];

    public Vector2[] Holes { get; init; } = [];

    public Man[] Men { get; init; } = [];

    public Keeper? Keeper { get; init; }

    /// <summary>From edge to edge, too high to roll over.</summary>
    public float[] Crates { get; init; } = [];

    public Vector2[] Chimneys { get; init; } = [];

    public static readonly Pitch[] All =
    [
        new("A little bow", "Hold and steer the ball", Scene.Pier)
        {
            Goal = 56, Holes = [new(-3, 10), new(3.6f, 28), new(-3.6f, 44)], Men = [new(4.2f, 16, 5, 5, 3) { Force = Gentle }],
        },
        new("Over his hat", "Flick up, and it flies", Scene.Pier) { Goal = 57, Men = [new(0, 12, 7, 9, 4) { Force = Gentle }], Crates = [21, 42] },
        new("Let him slide", "Come near, then swerve", Scene.Pier)
        {
            Goal = 57, Men = [new(-2, 12, 9, 12, 5) { Force = Gentle }, new(2, 30, 9, 12, 5) { Force = Gentle }], Keeper = new(3),
        },
        new("Swiss pier", "Mind the holes", Scene.Pier)
        {
            Goal = 57, Keeper = new(3),
            Holes = [new(-3, 8), new(3, 13), new(-0.6f, 19), new(3.4f, 25), new(-2.6f, 29), new(1.4f, 36), new(-3.8f, 42), new(3.8f, 45)],
        },
        new("Chimneys", "Put something between you", Scene.Roof)
        {
            Goal = 64, Keeper = new(4, true),
            Chimneys = [new(-2.6f, 8), new(2.6f, 14), new(-2.6f, 20), new(2.6f, 26), new(0, 38), new(-3.6f, 46), new(3.6f, 46)],
            Men = [new(-3, 11, 10, 11, 5) { To = new(3, 11), Force = Gentle }, new(3, 23, 10, 11, 5) { To = new(-3, 23) }],
        },
        // Whoever gets up again comes along over the bridges.
        new("He again!", "Hearts get up again", Scene.Roof)
        {
            Goal = 118, Narrows = [new(-3, 3, 34, 46), new(0, 6, 86, 98)], Chimneys = [new(-2.6f, 57), new(2.6f, 57)],
            Men = [new(0, 14, 11, 14, 5) { Hearts = 2 }, new(2, 68, 9, 9, 4) { Hearts = 1 }],
            Holes = [new(-4, 21), new(4, 21), new(-3, 78)], Keeper = new(4, true),
        },
        // The second time the other one is free, then there is none at all, and then they change sides.
        new("Narrow plank", "There is another plank", Scene.Roof)
        {
            Goal = 136, Gaps = [(66, 71)], Keeper = new(3),
            Narrows =
            [
                new(-4.5f, -0.9f, 14, 25), new(1.8f, 5.4f, 14, 25), new(-5.4f, -1.8f, 40, 52), new(0.9f, 4.5f, 40, 52), new(-6, 0, 92, 102),
                new(0, 6, 112, 122),
            ],
            Men = [new(-2.7f, 17, 8, 8, 4) { To = new(-2.7f, 23) }, new(2.7f, 44, 8, 8, 4) { To = new(2.7f, 50) }],
        },
        // Whoever comes too fast slides past the turns to the narrow floes.
        new("Thin ice", "Brake early", Scene.Ice)
        {
            Goal = 112, Narrows = [new(-6, -1, 38, 52), new(0, 6, 78, 90)], Holes = [new(-2, 12), new(3, 20), new(-3, 62), new(2, 70)],
            Men = [new(0, 28, 9, 11, 5)], Keeper = new(3),
        },
        new("Fool the keeper", "First he dives, then you roll", Scene.Ice)
        {
            Goal = 122, Crates = [32, 84], Holes = [new(0, 58)], Keeper = new(8, true),
            Men = [new(-3, 14, 10, 10, 5) { To = new(3, 14) }, new(-3, 68, 10, 10, 4) { To = new(3, 68) }],
        },
        new("All hands", "All that you have learned", Scene.Ice)
        {
            Goal = 160, Narrows = [new(-2.6f, 2.6f, 40, 52), new(-6, -1.6f, 114, 126)], Crates = [64], Gaps = [(92, 96)], Keeper = new(5, true),
            Holes = [new(2.6f, 17), new(-2.8f, 29), new(0, 82), new(-2, 144)],
            Men =
            [
                new(-3, 11, 9, 7, 4) { To = new(3, 11) }, new(-3.4f, 20, 9, 7, 4), new(3.4f, 26, 9, 7, 4) { Hearts = 1 },
                new(2, 136, 9, 9, 4) { Hearts = 1 },
            ],
        },
    ];

    /// <summary>All pieces of ground, from the start to behind the goal.</summary>
    public IEnumerable<Deck> Decks()
    {
        var from = Start;
        foreach (var (start, end) in Narrows.Select(deck => (deck.From, deck.To)).Concat(Gaps).Distinct().Order())
        {
            yield return new(-Half, Half, from, start);
            from = end;
        }

        yield return new(-Half, Half, from, End);
        foreach (var deck in Narrows) yield return deck;
    }
}
