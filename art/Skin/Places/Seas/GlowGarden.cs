using static Skin.Shape;

namespace Skin;

/// <summary>At night the plants make light themselves.</summary>
internal sealed class GlowGarden() : Scenery(new("glow garden", 0x2B2A78, 0x2C4C9C, 0x3B3F98, 0x2C2C78, 0xC4F5FF, 0x2A3A90, 0x8A90F0, 0x8A58B0), isDark: true)
{
    private static readonly ToyColor Pink = 0xFF7BD0, Lime = 0xB6F56A, Ice = 0x6FF0F0;

    protected override void PaintSky(Strip sky)
    {
        sky.Fill(Brush.Down(0x4B6FD0, 0x3350AE, 0x2A3890, 0x262A78, 0x221F62, 0x221F62));
        sky.Glow(700, 120, 330, 0xD8F0FF, .75f);
        sky.Rays(0xC8E4FF, .26f, 120);
        foreach (var (x, y, size) in sky.Spread(46, 260, 1150, 2, 5)) sky.Draw(Dot(size).At(x, y), Ice.Opacity(.35f));
    }

    protected override void PaintClouds(Strip top)
    {
        top.Surface(300, 0x5F86DC, 0x9FC8FF);
        // The moon, broken by the waves.
        foreach (var (y, width) in new[] { (308, 150), (330, 190), (352, 150), (372, 90) })
            top.Draw(Oval(width, 17).At(700 + y % 7 * 4 - 12, y), ((ToyColor)0xF6FBFF).Opacity(.9f));
        foreach (var (x, size, color) in new[] { (180, .9f, Pink), (430, .6f, Ice), (930, .7f, Pink) })
        {
            top.Glow(x, 410, 100 * size, color, .5f);
            top.Draw(Line("M-22 10Q-32 34 -20 54M0 10Q-8 38 2 60M22 10Q32 34 20 54", 6).Scaled(size).At(x, 410), color.Opacity(.6f));
            top.Draw(Solid("M-40 10C-40 -46 40 -46 40 10Q20 20 0 10Q-20 20 -40 10Z", 6).Scaled(size).At(x, 410), Brush.Down(White, color).Opacity(.85f));
        }
    }

    protected override void PaintFarHills(Strip hills)
    {
        foreach (var (x, height, size, color) in new[] { (120, 210, 1.1f, Pink), (360, 140, .8f, Ice), (600, 230, 1.25f, Lime), (850, 170, .95f, Pink) })
        {
            // Mushrooms as high as houses.
            var cap = Solid("M-92 14Q-96 -64 0 -68Q96 -64 92 14Q46 -6 0 14Q-46 -6 -92 14Z", 14).Scaled(size).At(x, 330 - height);
            hills.Glow(x, 340 - height, 88 * size, color, .4f);
            hills.Draw(Solid($"M-15 0H15L30 {height + 40}H-30Z", 8).At(x, 330 - height), Brush.Down(0x5566C8, 0x34409A));
            hills.Draw(cap, Brush.Down(((ToyColor)0x5A5CC8).Mix(color, .35f), 0x3C3E9C));
            foreach (var (right, up) in new[] { (-46, 18), (0, 36), (44, 16) })
                hills.Draw(Oval(20, 14).Scaled(size).At(x + right * size, 330 - height - up * size), color.Opacity(.9f));
        }

        hills.Land(312, 16, 3, Brush.Down(0x34409A, 0x2C348A));
    }

    protected override void PaintHills(Strip hills)
    {
        ToyColor[] colors = [Pink, Lime, Ice];
        var i = 0;
        foreach (var (x, y, size) in hills.Spread(9, 200, 222, .8f, 1.25f))
        {
            var color = colors[i++ % 3];
            foreach (var (right, height, turn) in new[] { (-34, 74, -22), (34, 84, 20), (0, 120, 0) })
            {
                var tip = Dot(15).At(0, -height).Turned(turn).Scaled(size).At(x + right * size, y);
                hills.Draw(Line($"M0 30Q{turn} {-height / 2} 0 {-height}", 14).Turned(turn).Scaled(size).At(x + right * size, y),
                    Brush.Down(color.Mix(0x34388C, .35f), 0x34388C));
                hills.Glow(tip.Bounds.MidX, tip.Bounds.MidY, 52 * size, color, .6f);
                hills.Draw(tip, color.Lighter(.3f));
            }
        }

        hills.Land(220, 16, 4, Brush.Down(0x31348A, 0x292B78));
    }

    protected override void PaintGround(Strip ground)
    {
        ground.Bed(Brush.Down(0x4A4CB0, 0x34348E, 0x262466), 0x8C8CF0, 0x2E2E80, 0x5556B4, 14, 3);
        ToyColor[] colors = [Pink, Lime, Ice];
        var i = 0;
        foreach (var (x, y, size) in ground.Spread(9, 70, 440, 5, 9))
        {
            var color = colors[i++ % 3];
            ground.Glow(x, y, size * 5, color, .45f);
            ground.Draw(Dot(size).At(x, y), color.Lighter(.3f));
        }
    }
}
