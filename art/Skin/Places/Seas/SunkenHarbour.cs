using static Skin.Shape;

namespace Skin;

/// <summary>Between the piles of a pier, under the boats.</summary>
internal sealed class SunkenHarbour() : Scenery(new("sunken harbour", 0xC9F2C8, 0x8AD8B8, 0xC2B48E, 0x9C9272, 0xF2FFF0, 0x3FA99C, 0x7FA8C0, 0xA89878))
{
    private static readonly ToyColor Water = 0x4FB3A2, Pile = 0x3E8A8C;

    protected override void PaintSky(Strip sky)
    {
        sky.Fill(Brush.Down(0xE6F8C4, 0xA6E6BE, 0x6CCBB2, 0x3FA3A2, 0x2F8094, 0x2F8094));
        sky.Rays(0xF4FFDC, .42f, -180);
    }

    protected override void PaintClouds(Strip top)
    {
        top.Surface(306, 0xDDF5CB, 0xF2FFE4);
        PaintHull(top, 200, 312, 1.1f, Cherry, White);
        PaintHull(top, 660, 306, .86f, Royal, Lemon);
        foreach (var (x, color) in new[] { (420, Orange), (900, Lemon) })
        {
            top.Draw(Line("M0 0Q10 60 -6 170", 6).At(x, 320), ((ToyColor)0xF0DFB4).Opacity(.8f));
            top.Ball(x, 322, 34, color);
        }
    }

    protected override void PaintFarHills(Strip hills)
    {
        foreach (var (x, lean) in new[] { (70, 0), (330, 3), (590, -2), (850, 2) })
        {
            hills.Draw(Solid($"M-30 -40H30L{34 + lean} 400H{-34 + lean}Z").At(x, 0), Brush.Across(Pile.Lighter(.26f), Pile.Lighter(.06f)).Opacity(.85f));
            hills.Draw(Line("M-36 0H36M-36 16H36", 9).At(x, 96), Pile.Lighter(.4f).Opacity(.8f));
        }

        hills.Draw(Line("M70 40L330 300M330 40L70 300M590 40L850 300M850 40L590 300", 20), Pile.Lighter(.14f).Opacity(.6f));
        hills.Shoals(2, 120, 220, White, .4f);
        hills.Land(300, 12, 2, Brush.Down(Water, Pile));
    }

    protected override void PaintHills(Strip hills)
    {
        // What has fallen off the ships.
        foreach (var (x, y, size, turn) in new[] { (110f, 190f, 1f, -8f), (196, 214, .8f, 14), (640, 196, 1.1f, 10) })
        {
            hills.Solid(Box(112, 100, 10).Turned(turn).Scaled(size).At(x, y), ((ToyColor)0xC98B52).Mix(Water, .3f));
            hills.Draw(Line("M-50 -44L50 44M-50 -44H50V44H-50Z", 11).Turned(turn).Scaled(size).At(x, y), ((ToyColor)0x8E6140).Mix(Water, .3f));
        }

        foreach (var (x, y, size) in new[] { (400f, 188f, 1f), (880, 196, .8f) })
        {
            hills.Draw(Ring(46, 30).Scaled(size).At(x, y), Brush.Across(((ToyColor)0x5B5578).Mix(Water, .1f), ((ToyColor)0x3C3960).Mix(Water, .15f)));
            hills.Draw(Ring(50, 5).Scaled(size).At(x, y), ((ToyColor)0x8C88AC).Mix(Water, .2f));
        }

        hills.Solid(Line("M0 -96V60M-30 -66H30M-62 14Q-54 62 0 62T62 14M-78 30L-62 8L-46 30M78 30L62 8L46 30", 19).Turned(16).At(500, 150), ((ToyColor)0x7C86B0)
            .Mix(Water, .25f));
        hills.Draw(Ring(18, 10).At(530, 44), ((ToyColor)0x7C86B0).Mix(Water, .25f));
        hills.Land(222, 10, 3, Brush.Down(0x6FAE9C, 0x5A9C94));
    }

    protected override void PaintGround(Strip ground)
    {
        ground.Bed(Brush.Down(0xE0CE9E, 0xBFAE84, 0x8F8A74), 0xF2E6BE, 0xB09E76, 0xA9B3A0, 9, 3);
        foreach (var (x, y, size) in ground.Spread(5, 96, 420, .8f, 1.2f))
        {
            ground.Draw(Ring(17, 9).Turned(x).Scaled(size, size * .6f).At(x, y), 0x8C7E66);
            ground.Draw(Ring(17, 9).Scaled(size, size * .6f).At(x + 34 * size, y + 8), 0x9C8E72);
        }
    }

    private static void PaintHull(Strip top, float x, float y, float size, ToyColor color, ToyColor stripe)
    {
        top.Draw(Solid("M-190 -60H190Q186 40 40 74H-60Q-180 50 -190 -60Z", 18).Scaled(size).At(x, y), Brush.Down(color, color.Mix(Ink, .28f)));
        top.Draw(Line("M-186 -18Q-170 22 -70 40H60Q160 26 184 -18", 13).Scaled(size).At(x, y), stripe.Opacity(.9f));
        top.Draw(Solid("M110 44L176 44L170 104H140Z", 8).Scaled(size).At(x, y), color.Mix(Ink, .34f));
        top.Draw((Oval(16, 54).At(0, -25) + Oval(16, 54).At(0, 25) + Dot(10)).Scaled(size).At(x + 202 * size, y + 66 * size), 0xF2C14E);
    }
}
