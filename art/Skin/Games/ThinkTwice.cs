namespace Skin;

/// <summary>Its name over the menu, once for each language.</summary>
internal static class ThinkTwice
{
    [Pictures]
    public static IEnumerable<Picture> All =>
        from title in new[] { (Language: "en", Text: "Think Twice!"), (Language: "zh", Text: "再想想！"), (Language: "es", Text: "¡Piénsalo bien!"),
            (Language: "pt", Text: "Pense bem!") }
        select Picture.Centered($"teaser/title {title.Language}", 600, 130, canvas => canvas.Write(title.Text, 0, 0,
            new TextStyle(92) { Color = Brush.Down(0xFFF0A8, 0xFFB01F), Outline = 0x4A2A86, OutlineWidth = .12f, Drop = .07f, Fatness = .02f }, room: 560));
}
