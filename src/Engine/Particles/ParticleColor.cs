/*
 * Settles the colour a particle starts with. The mode decides which fields count, and Pick reads
 * those with the time and dice it is given. A colour, a gradient or a pair converts implicitly,
 * each setting the mode that goes with it, while AnyOf builds a stepped gradient for a random
 * choice.
 */
namespace Engine;

public enum ParticleColorMode
{
    Color,

    /// <summary>Goes along the gradient while the emitter plays.</summary>
    Gradient,

    /// <summary>Somewhere between two colours.</summary>
    TwoColors,

    /// <summary>Anywhere in the gradient.</summary>
    AnyOfGradient,
}

/// <summary>With which colour a particle begins.</summary>
[Stored]
public sealed class ParticleColor
{
    public ParticleColorMode Mode;
    public Color Color = Color.White;
    public Color Other = Color.White;
    public Gradient Gradient = new();

    /// <summary>One of these.</summary>
    public static ParticleColor AnyOf(params ReadOnlySpan<Color> colors)
    {
        var gradient = new Gradient { IsStepped = true };
        // Keys divide 0 to 1 into equal shares, the last at exactly 1: four colours land at 0.25,
        // 0.5, 0.75 and 1. An empty list adds no keys.
        for (var i = 0; i < colors.Length; i++) gradient.Keys.Add(new((i + 1f) / colors.Length, colors[i]));
        return new() { Mode = ParticleColorMode.AnyOfGradient, Gradient = gradient };
    }

    public static implicit operator ParticleColor(Color color) => new() { Color = color };

    public static implicit operator ParticleColor(Gradient gradient) => new() { Mode = ParticleColorMode.Gradient, Gradient = gradient };

    public static implicit operator ParticleColor((Color From, Color To) colors) =>
        new() { Mode = ParticleColorMode.TwoColors, Color = colors.From, Other = colors.To };

    /// <summary>
    /// Time matters only to Gradient; the two random modes read the dice instead, and an unknown
    /// mode falls back to Color.
    /// </summary>
    internal Color Pick(float time, Dice dice) => Mode switch
    {
        ParticleColorMode.Gradient => Gradient.At(time),
        ParticleColorMode.TwoColors => Color.Lerp(Color, Other, dice.Value),
        ParticleColorMode.AnyOfGradient => Gradient.At(dice.Value),
        _ => Color,
    };
}
