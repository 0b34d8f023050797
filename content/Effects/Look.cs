/*
 * Supplies effects with shared colours, and with gradients and curves keyed by share of life, from
 * 0 at the start to 1 at the end. The plain colours are made once, while the gradients and curves
 * are built anew on each read. Recipe's Flash joins Pop with FadeLate.
 */
namespace Content.Effects;

/// <summary>Colours and courses of life that several effects share.</summary>
internal static class Look
{
    public static readonly Color
        Marigold = Color.Rgb(0xFFB01F), Gold = Color.Rgb(0xFFE97A), Ember = Color.Rgb(0xFF7A2E), Good = Color.Rgb(0x4FE3AE),
        Plum = Color.Rgb(0xB9A0FF), Water = Color.Rgb(0x9BE2FF), Earth = Color.Rgb(0xE9C08A), Ice = Color.Rgb(0xD8F4FF);

    /// <summary>The eight colours of toys.</summary>
    public static ParticleColor Toys => ParticleColor.AnyOf(
        Color.Rgb(0xE0402F), Color.Rgb(0xF78F26), Color.Rgb(0xFCE24F), Color.Rgb(0x17927F),
        Color.Rgb(0x6FD8FF), Color.Rgb(0x2653C4), Color.Rgb(0xA967E0), Color.Rgb(0xFFAFC0));

    public static Gradient Fade => new((0, Color.White), (1, Color.White.Fade(0)));

    /// <summary>
    /// Stays opaque for the first 60% of life, so a particle that lives 0.5 s begins to fade at 0.3
    /// s.
    /// </summary>
    public static Gradient FadeLate => new((0, Color.White), (0.6f, Color.White), (1, Color.White.Fade(0)));

    public static Gradient FadeInAndOut => new((0, Color.White.Fade(0)), (0.2f, Color.White), (0.75f, Color.White), (1, Color.White.Fade(0)));

    /// <summary>Up with a little overshoot.</summary>
    public static Curve Pop => Curve.Smooth((0, 0.3f), (0.25f, 1.1f), (0.45f, 1), (1, 1.05f));

    public static Curve Grow => Curve.Flat((0, 0.5f), (1, 1));

    public static Curve Shrink => Curve.Linear((0, 1), (0.4f, 0.9f), (1, 0));

    /// <summary>
    /// Starts and ends at 0, so the particle neither appears nor vanishes at full size.
    /// </summary>
    public static Curve PopAndShrink => Curve.Smooth((0, 0), (0.15f, 1.15f), (0.3f, 1), (0.7f, 0.95f), (1, 0));

    /// <summary>White hot, then one colour, then another.</summary>
    public static Gradient Cooling(Color first, Color then) => new((0, Color.White), (0.3f, first), (0.8f, then), (1, then.Fade(0)));
}
