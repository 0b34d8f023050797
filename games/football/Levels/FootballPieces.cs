namespace Content.FootballGame;

/// <summary>
/// One situation. Places are x and z with the goal at (0, Far), and the ball somewhere before it.
/// </summary>
/// <param name="Face">Where the shooter looks; he can shoot 60 degrees to each side of it.</param>
/// <param name="Rivals">Without their keeper.</param>
internal sealed record Piece(string Name, string Hint, Vector2 Ball, float Far, Vector2 Keeper, Vector2 Face, Vector2[] Rivals, params Vector2[] Mates)
{
    /// <summary>Mates who pass on to each other, by their places in the list.</summary>
    public (int From, int To)[] Passes { get; init; } = [];

    /// <summary>How many of the rivals, the first ones, stand like a wall and leave the running to the others.</summary>
    public int Wall { get; init; }

    /// <summary>What stands on the pitch beside people.</summary>
    public Action<Place>? Props { get; init; }

    public static readonly Piece[] All =
    [
        new("Free corner", "Draw the shot from your player", new(0, 0), 8, new(-0.9f, 7.2f), new(0, 8), [new(-1.2f, 3.6f)]),
        new("Two friends", "Pass to a friend first", new(0, 0), 9, new(0, 8.2f), new(0, 9), [new(-0.7f, 2.8f), new(0.6f, 3), new(0, 5)], new(2, 4.4f),
            new(-2.1f, 4.8f)),
        new("Over the wall", "Draw farther, and it flies higher", new(0, 0), 9, new(-0.6f, 8.2f), new(0, 9),
            [new(-1.3f, 5), new(-0.5f, 5), new(0.3f, 5), new(1.1f, 5)], new Vector2(2, 3.8f)) { Wall = 4 },
        new("Round them", "Draw a bow, and it flies a bow", new(0, 0), 9, new(0, 8.2f), new(0, 9),
            [new(-0.5f, 3.4f), new(0.3f, 3.4f), new(-2.4f, 6), new(2.2f, 6)], new Vector2(-1.9f, 3.6f)),
        new("Sharp angle", "Back is sometimes forward", new(4, 2.5f), 8, new(1.3f, 7.3f), new(0, 6), [new(2.8f, 4.6f), new(1.8f, 5)], new Vector2(-1.4f, 4.6f)),
        new("Castle gate", "Wait until the gate is out of the way", new(0, 0), 9, new(-0.9f, 8.3f), new(0, 9), [new(-0.2f, 4)],
            new Vector2(2, 4.4f)) { Props = FootballProps.Gate },
        new("Give and go", "Two passes in a row", new(0, 0), 12, new(0, 11.2f), new(0, 12), [new(-0.6f, 4), new(0.6f, 4), new(-2.6f, 8), new(2.4f, 8.4f)],
            new(2.2f, 5.4f), new(-2.3f, 7))
        {
            Passes = [(0, 1)], Wall = 2, Props = FootballProps.Hay,
        },
        new("From the side", "Somebody else must shoot", new(-4.4f, 5), 8, new(0.7f, 7.5f), new(0, 7.5f), [new(1.2f, 6.4f), new(2.6f, 7.2f)], new(0.2f, 4.8f),
            new(2.6f, 5)) { Props = FootballProps.Snowball },
        new("Snow wall", "No bow is as wide as this wall", new(0, 0), 11, new(-0.7f, 10), new(0, 11),
            [new(-1.3f, 6), new(-0.65f, 6), new(0, 6), new(0.65f, 6), new(1.3f, 6)], new(2.4f, 5.4f), new(-2.4f, 5.4f)) { Wall = 5 },
        new("The last minute", "All that you have learned", new(-2, 0), 13, new(0.8f, 12.2f), new(0, 13),
            [new(-2.6f, 4), new(-1.4f, 4.4f), new(2.6f, 8)], new(0.6f, 4.6f), new(-3.4f, 6.8f)) { Wall = 2, Props = FootballProps.Door },
    ];
}
