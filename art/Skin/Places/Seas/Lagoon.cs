using static Skin.Shape;

namespace Skin;

/// <summary>Warm, shallow water in the morning. Somebody is bathing.</summary>
internal sealed class Lagoon() : Scenery(new("lagoon", 0xFFE9B8, 0xA8F0DC, 0xFFE6BC, 0xF2C995, 0xFFFDF0, 0x5FD6CF, 0xA9C4E8, 0xE0B48E))
{
    private static readonly ToyColor Water = 0x62D5D0, Rock = 0x6FBFE0;

    private static readonly Shape Branches =
        Line("M0 30V-84M0 -6Q-40 -16 -42 -74M0 -30Q36 -34 38 -98M-41 -44Q-64 -52 -66 -82M38 -62Q60 -64 62 -92", 21);

    protected override void PaintSky(Strip sky)
    {
        sky.Fill(Brush.Down(0xFFF3CC, 0xC9F7DC, 0x86E6D9, 0x55CDD2, 0x3DB4CB, 0x3DB4CB));
        sky.Glow(560, 150, 420, 0xFFF7CF, .9f);
        sky.Rays(0xFFFBE0, .5f);
    }

    protected override void PaintClouds(Strip top)
    {
        top.Surface(322, 0xFFF6D2, 0xFFFCE6);
        PaintBather(top, 210, 346, Cherry, 0xF2BE94);
        PaintBather(top, 716, 340, Royal, 0xA66E4E);
        top.Draw(Solid("M-120 -20H120Q106 34 0 40Q-106 34 -120 -20Z", 14).At(470, 340), Brush.Down(0xF2A65A, 0xC9763F));
        top.Bubbles(7, 400, 470);
    }

    protected override void PaintFarHills(Strip hills)
    {
        foreach (var (x, width, height) in new[] { (170, 250, 250), (450, 150, 150), (800, 300, 215) })
        {
            var arch = Solid($"M{-width / 2} 330V{330 - height * .6f}Q{-width / 2} {330 - height} 0 {330 - height}Q{width / 2} {330 - height} {width / 2} {330 - height * .6f}V330Z", 30)
                - Solid($"M{-width * .2f} 340V{340 - height * .36f}Q0 {300 - height * .62f} {width * .2f} {340 - height * .36f}V340Z", 16);
            hills.Draw(arch.At(x, 20), Brush.Down(Rock.Lighter(.2f), Rock.Mix(Water, .5f)));
            foreach (var (aside, size) in new[] { (-.3f, .5f), (.06f, .7f), (.34f, .46f) })
                hills.Draw(Branches.Scaled(size).At(x + aside * width, 346 - height + 60 * aside * aside), Rock.Lighter(.3f).Mix(0xFFC0C8, .3f));
        }

        hills.Shoals(3, 60, 150, White, .55f);
        hills.Land(286, 20, 2, Brush.Down(Water.Lighter(.16f), Water));
    }

    protected override void PaintHills(Strip hills)
    {
        ToyColor[] colors = [0xFF8FA0, 0xFFB25E, 0xF57FB0, 0xFFD36B];
        var i = 0;
        foreach (var (x, y, size) in hills.Spread(8, 176, 204, .9f, 1.4f))
        {
            var color = colors[i++ % 4].Mix(Water, .3f);
            if (i % 3 != 0) hills.Solid(Branches.Scaled(size).At(x, y), color);
            else foreach (var (right, up, radius) in new[] { (-52, 0, 38), (50, -4, 42), (0, 26, 54) }) hills.Ball(x + right * size, y - up * size,
                radius * size, color);
        }

        hills.Land(210, 24, 3, Brush.Down(0xBFE6C6, 0x9FDCC8));
    }

    protected override void PaintGround(Strip ground)
    {
        ground.Bed(Brush.Down(0xFFF0CC, 0xFADDA8, 0xE9BE8B), White, 0xF0CD98, 0xFFE3C2);
        foreach (var (x, y, size) in ground.Spread(5, 90, 400, .9f, 1.3f)) ground.Draw(Star(24, 5, .5f, 8).Turned(x).Scaled(size).At(x, y), 0xFF9E7C);
    }

    /// <summary>A swim ring from below, and two legs.</summary>
    private static void PaintBather(Strip top, float x, float y, ToyColor color, ToyColor skin)
    {
        top.Draw(Box(66, 70, 26).At(x, y + 18), Brush.Across(color.Mix(White, .25f), color));
        top.Draw(Line("M-17 30Q-26 62 -14 84L-30 92M17 30Q30 56 22 82L38 88", 19).At(x, y + 14), skin);
        top.Draw(Oval(152, 52).At(x, y), Brush.Across(color.Lighter(.2f), color, color.Mix(Ink, .15f)));
        foreach (var aside in new[] { -46, 0, 46 }) top.Draw(Box(20, 46, 8).At(x + aside, y), White.Opacity(.92f));
    }
}
