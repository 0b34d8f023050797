using static Skin.Shape;

namespace Skin;

/// <summary>What several seas are painted with. Their "clouds" are what floats on the water, seen from below.</summary>
internal static class SeaPaint
{
    private static readonly Shape Shoal = Oval(34, 15) + Solid("M12 0L28 -9Q24 0 28 9Z", 3);

    /// <summary>Light that falls in from above.</summary>
    public static void Rays(this Strip sky, ToyColor color, float strength, float slope = 230)
    {
        foreach (var (x, width, light) in new[] { (90, 80, .8f), (250, 170, 1f), (480, 70, .7f), (640, 190, .95f), (900, 110, .8f) })
            sky.Draw(Solid(FormattableString.Invariant($"M{x} -20H{x + width * .5f}L{x + width - slope} 860H{x - width * .7f - slope}Z")),
                Brush.Down(color).Opacity(light * strength, light * strength * .45f, 0).Soft(24));
    }

    /// <summary>The waves from below: a bright skin that moves.</summary>
    public static void Surface(this Strip top, float y, ToyColor air, ToyColor shine)
    {
        top.Draw(Box(Strip.Width + 80, y + 30).At(Strip.Width / 2, (y - 30) / 2), Brush.Down(air, air, shine).Opacity(1, .95f, .5f));
        for (var i = 0; i < 8; i++)
        {
            var x = i * 128 + 40;
            var down = i * 37 % 3 * 7;
            top.Draw(Oval(170, 30).At(x, y + down), shine.Opacity(.55f));
            top.Draw(Oval(104, 9).At(x + 46, y + 26 + down), White.Opacity(.5f));
        }
    }

    /// <summary>Small ones that are too far away to matter.</summary>
    public static void Shoals(this Strip strip, int count, float top, float bottom, ToyColor color, float opacity = .6f)
    {
        foreach (var (x, y, size) in strip.Spread(count, top, bottom, .6f, .95f))
            foreach (var (right, down) in new[] { (0, 0), (44, -17), (40, 20), (84, 3), (122, -12) })
                strip.Draw(Shoal.Scaled(size).At(x + right * size, y + down * size), color.Opacity(opacity));
    }

    public static void Bubbles(this Strip strip, int count, float top, float bottom)
    {
        foreach (var (x, y, size) in strip.Spread(count, top, bottom, 5, 14))
        {
            strip.Draw(Dot(size).At(x, y), White.Opacity(.18f));
            strip.Draw(Dot(size).At(x, y), ((Brush)White).Opacity(.45f).Line(2.2f));
            strip.Draw(Dot(size * .22f).At(x - size * .4f, y - size * .4f), White.Opacity(.9f));
        }
    }

    /// <summary>Sand or mud with soft waves, and small things that lie about.</summary>
    public static void Bed(this Strip ground, Brush sand, ToyColor edge, ToyColor wave, ToyColor pebble, float height = 13, int waves = 2)
    {
        ground.Land(44, height, waves, sand, edge);
        foreach (var (x, y, size) in ground.Spread(9, 96, 450, .8f, 1.3f)) ground.Draw(Line("M-60 4Q-30 -14 0 0T60 -4", 7).Scaled(size).At(x, y), wave);
        foreach (var (x, y, size) in ground.Spread(7, 80, 470, .5f, 1.1f)) ground.Pebble(x, y, size, pebble);
    }
}
