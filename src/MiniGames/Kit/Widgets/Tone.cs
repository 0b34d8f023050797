/*
 * Joins the name by which surface pictures are found with the colours of letters and signs on
 * them; a clear outline makes the widgets draw none.
 */
namespace Kit;

/// <summary>A colour in which surfaces are painted, and what is written on it.</summary>
public sealed record Tone(string Name, Color Text, Color Outline)
{
    /// <summary>
    /// Has to stand above the tones, for static fields are set in the order of the text and White
    /// reads it.
    /// </summary>
    private static readonly Color Ink = Look.Ink;

    public static readonly Tone
        Marigold = White("marigold", 0xD97A0B),
        Plum = White("plum", 0x523799),
        Cream = new("cream", Ink, Color.Clear),
        Sand = new("sand", Ink, Color.Clear),
        Night = White("night", 0x241A40),
        Player = White("player", 0x1B57B0),
        Enemy = White("enemy", 0xA62834),
        Good = White("good", 0x148567);

    private static Tone White(string name, int lip) => new(name, Color.White, Color.Lerp(Color.Rgb(lip), Ink, 0.25f));
}

/// <summary>Colours of texts.</summary>
public static class Look
{
    public static readonly Color Ink = Color.Rgb(0x2E2145);
    public static readonly Color InkSoft = Color.Rgb(0x75678C);
}
