using static Skin.Shape;

namespace Skin;

/// <summary>Under a lid of ice, with a hole for those who fish.</summary>
internal sealed class IceSea() : Scenery(new("ice sea", 0xF4FCFF, 0xBFE8FA, 0xEAF6FF, 0xBBD6F2, 0xFFFFFF, 0x7FBEEA, 0xA6B8F0, 0xA8B6DC))
{
    private static readonly ToyColor Water = 0x8CCBF0;

    private static readonly Shape Crystal = Solid("M-34 120L-46 -40L-10 -120L26 -60L40 120Z", 8);

    protected override void PaintSky(Strip sky)
    {
        sky.Fill(Brush.Down(0xF2FCFF, 0xC4ECFB, 0x93D2F4, 0x66ABE4, 0x4C86D0, 0x4C86D0));
        sky.Rays(White, .55f, 160);
    }

    protected override void PaintClouds(Strip top)
    {
        // The lid, and light where somebody has sawn a hole.
        top.Draw(Box(Strip.Width + 80, 330).At(Strip.Width / 2, 150), Brush.Down(White, 0xE6F6FF, 0xB4DCF6));
        top.Draw(Oval(230, 40).At(610, 316), 0xFFF6D0);
        foreach (var (x, width, length) in new[] { (40, 56, 70), (112, 44, 40), (206, 70, 112), (300, 46, 54), (392, 60, 84), (470, 40, 36), (764, 52, 62),
            (850, 74, 120), (940, 46, 50), (1000, 40, 34) })
        {
            top.Draw(Solid($"M{-width / 2} -20H{width / 2}L{width / 8} {length}Q0 {length + 10} {-width / 8} {length}Z", 5)
                .At(x, 310), Brush.Across(White, 0xC4E6FA, 0x8CC2EC));
        }

        top.Draw(Line("M0 -30V104Q0 124 14 122T26 104", 4).At(610, 330), Ink.Mix(Water, .3f));
        top.Ball(610, 400, 11, Cherry);
    }

    protected override void PaintFarHills(Strip hills)
    {
        foreach (var (x, size, turn) in new[] { (90, 1.1f, -8), (200, .8f, 6), (420, 1.3f, 4), (540, .9f, -6), (760, 1.2f, 8), (900, .85f, -4) })
            hills.Draw(Crystal.Turned(turn).Scaled(size).At(x, 230), Brush.Across(Water.Lighter(.55f), Water.Lighter(.3f)).Opacity(.9f));
        hills.Shoals(2, 70, 130, White, .6f);
        hills.Land(300, 16, 2, Brush.Down(Water.Lighter(.35f), Water.Lighter(.1f)));
    }

    protected override void PaintHills(Strip hills)
    {
        var i = 0;
        foreach (var (x, y, size) in hills.Spread(7, 190, 206, .7f, 1))
        {
            var color = i++ % 3 == 2 ? ((ToyColor)0xC8A8F4).Mix(Water, .2f) : ((ToyColor)0x9FE0F8).Mix(Water, .2f);
            foreach (var (right, turn, large) in new[] { (-40, -24, .66f), (42, 22, .72f), (0, 2, 1f) })
            {
                var crystal = Crystal.Scaled(large * size).Turned(turn).At(x + right * size, y - 10);
                hills.Draw(crystal, Brush.Across(color.Lighter(.6f), color, color.Mix(0x4C6CC0, .4f)));
                hills.Draw(Line("M-8 -90L4 84", 5).Scaled(large * size).Turned(turn).At(x + right * size, y - 10), White.Opacity(.7f));
            }
        }

        hills.Land(218, 18, 3, Brush.Down(0xC2E2F8, 0x9CC8EE));
    }

    protected override void PaintGround(Strip ground)
    {
        ground.Bed(Brush.Down(0xF6FBFF, 0xD2E6F8, 0x9FBFE6), White, 0xBCD6F0, 0xB8CDF0, 16, 2);
        foreach (var (x, y, size) in ground.Spread(5, 90, 420, .8f, 1.2f)) ground.Draw(Star(22, 5, .5f, 7).Turned(x).Scaled(size).At(x, y), 0xC79CF0);
    }
}
