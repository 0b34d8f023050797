namespace Content.BridgeGame;

/// <param name="Bottom">Of the earth above the hole, and of the hole itself.</param>
internal sealed record Leg(float From, float To, float Bottom, float Floor);

/// <summary>A level as one sees it: how high the ground is between the holes, and what hangs over them.</summary>
/// <param name="Tops">From left to right, one more than there are holes.</param>
/// <param name="Top">Of the earth; and from where on down it has legs.</param>
/// <param name="Answer">Heights of a good line at both edges of the picture.</param>
internal sealed record BridgePlan(string Name, string Mood, float[] Tops, float Top, float Body, Leg[] Legs, (float Left, float Right) Answer)
{
    public string Hint { get; init; } = "";

    /// <summary>How far the body reaches beyond its legs.</summary>
    public float Shoulders { get; init; }

    /// <summary>No line can end in them.</summary>
    public bool HasRocks { get; init; }

    /// <summary>Lies in the hole: its left end, width and top.</summary>
    public (float X, float Width, float Top)? Stone { get; init; }

    /// <summary>More earth, over the lamb.</summary>
    public bool HasSecond { get; init; }

    /// <summary>The next hole, once the sheep is over this one.</summary>
    public BridgePlan? Next { get; init; }

    private const float Near = -1.5f, Far = 1.5f;

    public static readonly BridgePlan[] All =
    [
        new("Fill the hole", "canyon", [-3.2f, -3.2f], 2.4f, 2.4f, [new(Near, Far, -0.92f, -5)], (0.88f, 0.88f)) { Hint = "Cut with one line" },
        new("Uphill", "canyon", [-3.4f, -2.4f], 3.2f, 3.2f, [new(Near, Far, -0.7f, -5.3f)], (0.3f, 3.1f)) { Hint = "The cut becomes the road" },
        new("Downhill", "canyon", [-2, -3.2f], 3.4f, 3.4f, [new(Near, Far, -0.2f, -5)], (3.9f, 0.5f)),
        new("Shoulders", "canyon", [-2.6f, -2.6f], 3, 1.6f, [new(Near, Far, -0.9f, -4.9f)], (1.4f, 1.4f)) { Shoulders = 0.6f },
        new("Two holes", "castle yard", [-2.9f, -2.9f, -2.9f], 2.8f, 1.7f, [new(-2.2f, -0.7f, -0.6f, -4.9f), new(0.7f, 2.2f, -0.6f, -4.9f)], (1.4f, 1.4f)),
        new("Short line", "castle yard", [-2.9f, -2.9f], 3, 3, [new(Near, Far, -0.6f, -5.2f)],
            (1.7f, 1.7f)) { HasRocks = true, Hint = "Rock is no place to end" },
        new("Long leg, short leg", "castle yard", [-3.2f, -2.6f, -2], 3.4f, 3, [new(-2.2f, -0.7f, -0.9f, -5.4f), new(0.7f, 2.2f, 0.9f, -4.2f)], (0.46f, 3.94f)),
        new("A stone below", "peaks", [-2.8f, -2.2f], 3.2f, 3.2f, [new(Near, Far, -1, -5.4f)], (0.46f, 2.14f))
        {
            Stone = (0.1f, 1.3f, -4.8f),
            Next = new("One more lamb", "peaks", [-2, -3], 3.2f, 3.2f, [new(Near, Far, -0.8f, -5.2f)], (3.3f, 0.5f)),
        },
        new("Three steps", "peaks", [-2.4f, -2.7f, -3, -3.3f], 2.8f, 2.2f,
            [new(-2.3f, -1.3f, -0.4f, -4.4f), new(-0.5f, 0.5f, -1, -4.7f), new(1.3f, 2.3f, -1.6f, -5)], (2.25f, -0.55f)),
        new("Mind the lamb", "peaks", [-2.4f, -3.2f], 2.8f, 2.8f, [new(Near, Far, -0.8f, -5)], (2.5f, 0.3f))
        {
            HasSecond = true,
            Next = new("One more lamb", "peaks", [-2, -2.6f, -3.2f], 3.4f, 3, [new(-2.2f, -0.7f, 0.9f, -4.2f), new(0.7f, 2.2f, -0.9f, -5.4f)], (3.94f, 0.46f)),
        },
    ];
}
