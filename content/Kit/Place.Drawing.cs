namespace Content;

// Words for flat games in which a finger draws.
public sealed partial class Place
{
    private const float LandBottom = -8.5f;
    private static readonly Color Ink = Color.Rgb(0x2E2145), Gloss = Color.Rgb(0x8C7BD6);

    /// <summary>Firm ground down to the lower edge of the screen.</summary>
    /// <param name="x">Its middle.</param>
    public Place Land(string mood, float x, float top, float width, int order = -10)
    {
        var height = top - LandBottom;
        var land = Flat($"skin/land/{mood}", order, width, height).At(x, top - height / 2 + 0.06f, 0).Named("Land");
        land.Box2D(new(width - 0.1f, height), new(0, -0.06f, 0));
        for (var i = 1; i < width - 1; i++)
            land.Flat("skin/land/pebble", order + 1).At(i - width / 2 + 0.2f, height / 2 - 1.2f - i * 1.7f % 2.4f, 0).Sized(0.7f + i % 3 * 0.2f);
        return land;
    }

    /// <summary>A fat line of ink with "Shade" and "Gloss" below it; all three take the same points, relative to it.</summary>
    public Place InkLine(float width)
    {
        var line = Group("Line");
        Stroke(line, Ink, width, 21);
        Stroke(line.Group("Shade").At(0.04f, -0.09f, 0), Ink.Fade(0.25f), width, 20);
        Stroke(line.Group("Gloss").At(-0.01f, 0.055f, 0), Gloss, width * 0.22f, 22);
        return line;

        static void Stroke(Place line, Color color, float width, int order) => line.With<LineRenderer>(stroke =>
        {
            stroke.IsInWorld = false;
            stroke.Order = order;
            stroke.Look.Color = color;
            stroke.Look.Width = width;
        });
    }

    /// <summary>Dots along a way, evenly spread: a line that one may draw.</summary>
    public void Dots(int order, params (float X, float Y)[] way) => Dots(order, Color.White, way);

    /// <summary>On pale ground they are seen only in a colour.</summary>
    public void Dots(int order, Color color, params (float X, float Y)[] way)
    {
        foreach (var dot in Strokes.Spread([.. way.Select(point => new Vector3(point.X, point.Y, 0))], 0.38f))
            Flat("skin/hint/dot", order).At(dot.X, dot.Y, 0).With<SpriteRenderer>(shown => shown.Color = color);
    }
}
