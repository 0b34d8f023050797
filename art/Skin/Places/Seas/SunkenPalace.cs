using static Skin.Shape;

namespace Skin;

/// <summary>Where the emperor of the sea holds court.</summary>
internal sealed class SunkenPalace() : Scenery(new("sunken palace", 0xFFE9A0, 0x8FD8B0, 0xE8C888, 0xB8905C, 0xFFF8DC, 0x2F9C8C, 0x88A8CC, 0xC8A06C))
{
    private static readonly ToyColor Haze = 0x3FAE9C, Stone = 0xE6D2A2;

    protected override void PaintSky(Strip sky)
    {
        sky.Fill(Brush.Down(0xFFF0AE, 0xB9E6A6, 0x6CCBA2, 0x2FA094, 0x1F7486, 0x1B5E78));
        sky.Glow(500, 120, 420, 0xFFFBD0, .85f);
        sky.Rays(0xFFF6BE, .55f, 40);
    }

    protected override void PaintClouds(Strip top)
    {
        top.Surface(296, 0xFFF3BC, 0xFFFBDC);
        // Garlands of shells from pillar to pillar.
        foreach (var x in new[] { 0, 512 })
        {
            top.Draw(Line("M0 300Q256 500 512 300", 9).At(x, 0), 0xD9A23C);
            for (var i = 1; i < 8; i++)
            {
                var share = i / 8f;
                var y = 300 + 400 * share * (1 - share);
                top.Draw(Solid("M0 18L-22 -6Q-14 -24 0 -20Q14 -24 22 -6Z", 5).At(x + 512 * share, y + 12), i % 2 == 0 ? 0xFF9E9A : 0xFFF0D2);
            }
        }
    }

    protected override void PaintFarHills(Strip hills)
    {
        PaintColumn(hills, 90, 250, .8f);
        PaintColumn(hills, 230, 250, .8f);
        hills.Draw(Solid("M-130 20L0 -46L130 20Z", 8).At(160, 54), Brush.Down(Haze.Lighter(.46f), Haze.Lighter(.3f)));
        // A hall with a dome.
        hills.Draw(Solid("M-190 340V120Q-180 -20 0 -30Q180 -20 190 120V340Z", 18).At(680, 40), Brush.Down(Haze.Lighter(.4f), Haze.Lighter(.14f)));
        hills.Draw(Line("M0 -34V-10", 12).At(680, 26) + Dot(12).At(680, -2), 0xFFE08A);
        foreach (var x in new[] { -110, 0, 110 }) hills.Draw(Solid("M-32 220V60Q-32 16 0 16Q32 16 32 60V220Z", 6).At(680 + x, 120), 0x2A8C8C);
        hills.Land(304, 6, 2, Brush.Down(Haze.Lighter(.16f), Haze));
    }

    protected override void PaintHills(Strip hills)
    {
        var color = Stone.Mix(Haze, .3f);
        foreach (var (x, height) in new[] { (110, 190), (430, 120), (620, 196), (930, 150) })
        {
            hills.Solid(Box(62, height, 4).At(x, 230 - height / 2), color);
            hills.Draw(Line($"M-16 0V{height - 26}M0 0V{height - 26}M16 0V{height - 26}", 5).At(x, 242 - height), color.Mix(0x8C7A50, .4f));
            hills.Solid(Box(94, 24, 8).At(x, 230 - height), color.Lighter(.12f));
            hills.Solid(Box(90, 22, 6).At(x, 222), color.Lighter(.08f));
        }

        // A vase, and a piece of a column that rolled away.
        hills.Solid(Solid("M-20 -60H20L14 -40Q46 -10 14 50H-14Q-46 -10 -14 -40Z", 8).At(280, 176), ((ToyColor)0xE08A5A).Mix(Haze, .2f));
        hills.Solid(Box(96, 56, 8).Turned(-6).At(770, 200), color);
        hills.Draw(Oval(24, 56).Turned(-6).At(722, 204), color.Lighter(.2f));
        hills.Land(226, 6, 3, Brush.Down(0x9CBE98, 0x7CAE98));
    }

    protected override void PaintGround(Strip ground)
    {
        ground.Draw(Box(Strip.Width + 40, 480).At(Strip.Width / 2, 284), Brush.Down(0xF2DCA4, 0xD2AC74, 0x9C7C64));
        ground.Draw(Box(Strip.Width + 40, 12).At(Strip.Width / 2, 50), 0xFFF6D6);
        // A floor of tiles.
        for (var x = 0; x < 16; x++)
        {
            ground.Draw(Box(44, 26, 5).At(x * 64 + 32, 82), x % 2 == 0 ? 0x2FA39C : 0xE8745A);
            ground.Draw(Solid("M0 -14L22 0L0 14L-22 0Z", 3).At(x * 64, 124), x % 2 == 0 ? 0xFFE9B0 : 0xC98E4E);
        }

        ground.Draw(Box(Strip.Width + 40, 7).At(Strip.Width / 2, 154), 0xB88C5A);
        foreach (var (x, y, size) in ground.Spread(6, 200, 460, .6f, 1.1f)) ground.Pebble(x, y, size, 0xD8BC8C);
    }

    private static void PaintColumn(Strip hills, float x, float height, float size)
    {
        hills.Draw(Box(58 * size, height, 4).At(x, 330 - height / 2), Brush.Across(Haze.Lighter(.5f), Haze.Lighter(.24f)));
        hills.Draw(Box(86 * size, 22, 6).At(x, 330 - height), Haze.Lighter(.46f));
    }
}
