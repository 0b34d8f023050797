using static Skin.Shape;

namespace Skin;

/// <summary>The evening sun falls on ships that did not come home.</summary>
internal sealed class ShipGraveyard() : Scenery(new("ship graveyard", 0xFFB36B, 0xF08A80, 0xB48AB0, 0x8A5F98, 0xFFE2B8, 0xA65A9A, 0x9A7CCC, 0xC98488))
{
    private static readonly ToyColor Haze = 0xD97590, Wood = 0x7C3F7C;

    protected override void PaintSky(Strip sky)
    {
        sky.Fill(Brush.Down(0xFFD684, 0xFFA36E, 0xEE7480, 0xB65290, 0x74398C, 0x57307E));
        sky.Glow(300, 210, 380, 0xFFF0B0, .8f);
        sky.Rays(0xFFE7A8, .42f, -260);
    }

    protected override void PaintClouds(Strip top)
    {
        top.Surface(312, 0xFFD890, 0xFFEEC0);
        foreach (var (x, turn, size) in new[] { (180, 8, 1f), (520, -12, .8f), (860, 4, 1.1f) })
        {
            // Planks still drift up there.
            top.Draw(Box(190, 24, 9).Turned(turn).Scaled(size).At(x, 344), Brush.Down(0xA8586E, 0x7C3D68));
            top.Draw(Dot(5).At(-70, 0).Turned(turn).Scaled(size).At(x, 344) + Dot(5).At(70, 0).Turned(turn).Scaled(size).At(x, 344), 0x5E2C5C);
        }
    }

    protected override void PaintFarHills(Strip hills)
    {
        // A galleon, its masts and what the moths have left of its sails.
        var ship = Solid("M-270 60Q-250 -6 -236 -40H-120L-100 0H130L160 -60H262L250 70Q226 230 150 240H-170Q-252 200 -270 60Z", 16);
        var masts = Line("M-120 20L-96 -150M40 10L56 -196M180 -40L192 -130M-170 -96H-30M-20 -128H124M150 -96H230", 13) + Line("M262 -40L350 -100", 12);
        var sails = Solid("M-160 -90H-40L-58 -12Q-84 -34 -104 -14Q-124 -40 -146 -10Z", 6) + Solid("M-8 -122H112L104 -24Q82 -50 62 -22Q40 -56 4 -30Z", 6);
        hills.Draw(masts.Turned(-7).At(330, 214), Haze.Mix(Wood, .42f));
        hills.Draw(sails.Turned(-7).At(330, 214), Haze.Lighter(.28f));
        hills.Draw(ship.Turned(-7).At(330, 214), Brush.Down(Haze.Mix(Wood, .35f), Haze.Mix(Wood, .55f)));
        foreach (var x in new[] { -150, -70, 10, 90 }) hills.Draw(Box(34, 30, 7).Turned(-7).At(330 + x, 250 - x * .12f), 0xFFC98A);
        hills.Draw(Line("M0 160L-30 -130M-84 -50L50 -74M-66 20L36 4", 15).At(830, 190), Haze.Mix(Wood, .4f));
        hills.Shoals(2, 70, 130, 0xFFDCA8, .5f);
        hills.Land(306, 16, 2, Brush.Down(Haze.Mix(Wood, .5f), Haze.Mix(Wood, .62f)));
    }

    protected override void PaintHills(Strip hills)
    {
        // Ribs of another one, and a cannon.
        for (var i = 0; i < 6; i++)
        {
            var x = 90 + i * 74;
            var high = 120 - MathF.Abs(i - 2.5f) * 18;
            hills.Solid(Line(FormattableString.Invariant($"M0 0Q-56 {-high * .5f} -18 {-high}M0 0Q52 {-high * .5f} 26 {-high * .9f}"), 19)
                .At(x, 226), 0x8C4A84);
        }

        hills.Solid(Line("M60 222H500", 24), 0x7A3E7A);
        hills.Solid(Line("M-62 10L56 -26", 44).At(760, 190) + Dot(15).At(680, 202), 0x5D3F86);
        hills.Draw(Dot(14).At(822, 162), 0x3A2558);
        hills.Solid(Dot(32).At(748, 222), 0x9A5488);
        hills.Land(224, 14, 3, Brush.Down(0x8E5596, 0x76468A));
    }

    protected override void PaintGround(Strip ground)
    {
        ground.Bed(Brush.Down(0xC98CAC, 0x9C66A0, 0x6E4688), 0xFFC2A4, 0x8A5896, 0xB07AA8, 15, 3);
        foreach (var (x, y, size) in ground.Spread(8, 70, 440, .7f, 1.1f))
        {
            ground.Draw(Oval(38, 26).Scaled(size).At(x, y + 4), 0xB9702E);
            ground.Draw(Oval(38, 24).Scaled(size).At(x, y), Brush.Down(0xFFE58A, 0xFFB93C));
        }
    }
}
