/*
 * Builds the volcano land through overrides of MobLand: the causeway, its holes, the burning sea
 * with its rocks, and the horizon. One table of volcanoes places both the cones and their smoke,
 * so the two agree. Fire and smoke are kept apart from what stands still, as each carries a Sway.
 * MakeHorizon also puts a Giant at the crater of the middle volcano and gives it a hidden ball of
 * lava.
 */
using Toys;
using zezoraridadadude.look;

namespace Content.MobGame;

/// <summary>A causeway of pale stone over a sea of fire, with volcanoes at its end.</summary>
internal sealed class MobVolcanoes() : MobLand(Land.Volcanoes)
{
    private static readonly ToyColor Stone = 0xDCCFC2, Stone2 = 0xCBBBBA, Rock = 0x74539A, DarkRock = 0x543A80, Fire = 0xFF8038, Glow = 0xFFC04A;

    /// <summary>
    /// The Crater in MakeHorizon repeats the first entry's place and size as plain numbers, so
    /// change them together.
    /// </summary>
    private static readonly (float X, float Ahead, float Size)[] Volcanoes = [(0, 92, 1), (-34, 104, .62f), (31, 112, .74f)];

    public override string Song => "pirates";

    /// <summary>Slabs on a wall of rock.</summary>
    protected override void AddFloor(ToyBuilder way, int side, int row, float z, float step)
    {
        // Two slabs fill each half, centred at a quarter and three quarters of Half. The left side
        // counts one more, so the chequered pattern runs on across the middle: in row 0 the inner
        // slab is Stone on the right and Stone2 on the left.
        for (var column = 0; column < 2; column++)
            way.Box(Half / 2 - .09f, .5f, step - .09f, .1f).At(side * (column + .5f) * Half / 2, -.25f, z)
                .Cloth((row + column + (side > 0 ? 0 : 1)) % 2 == 0 ? Stone : Stone2).Even();
        way.Box(Half + .3f, 2.6f, step + .02f, 0).At(side * Half / 2, -1.6f, z).Cloth(Rock).Even();
        way.Box(.62f, .8f, step - .2f, .2f).At(side * (Half + .22f), .06f, z).Cloth(row % 2 == 0 ? Rock.Lighter(.25f) : Rock.Lighter(.1f)).Even();
    }

    /// <summary>The fire stands high there, and bubbles.</summary>
    protected override void AddHole(ToyBuilder way, float x, float z, float step)
    {
        // The fire's top is at -1.2, the same height as the bubbles' centres, so half of each
        // bubble shows.
        way.Box(Half + .1f, .2f, step + .02f, 0).At(x, -1.3f, z).Light(Fire);
        foreach (var (aside, ahead, size) in new[] { (-2f, -.7f, .55f), (-.6f, .8f, .8f), (1.2f, -.4f, .65f), (2.3f, .9f, .45f) })
            way.Ball(size, size * .7f, size).At(x + aside, -1.2f, z + ahead).Light(Glow);
    }

    /// <summary>With crusts that swim in it, and rocks with a few plants.</summary>
    protected override void MakeSea(Place root, float near, float far, Random dice)
    {
        // The crusts are part of the fire's object and drift with it; the rocks are sculpted apart
        // and stay in place.
        Flatly(root, "Fire", fire =>
        {
            AddSurface(fire, near, far, dice, Fire, Glow, 26);
            for (var i = 0; i < 9; i++)
            {
                var x = Side(dice, 9.5f, 40);
                var z = float.Lerp(near + 2, far - 2, dice.NextSingle());
                var size = .8f + 1.4f * dice.NextSingle();
                fire.Can(1, .3f, .1f).Scale(size * 1.3f, 1, size).At(x, SeaDepth + .15f, z).Cloth(Rock.Darker(.1f)).Even();
            }
        }).With<Sway>(sway => (sway.Way, sway.Seconds) = (new(0.7f, 0.12f, 0), 5));
        root.Sculpt("Rocks", rocks =>
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var x = side * (10.5f + 3 * dice.NextSingle());
                var z = float.Lerp(near + 5, far - 5, dice.NextSingle());
                AddRock(rocks, x, z, 1 + .5f * dice.NextSingle());
                // About seven in ten get a palm. The rock's top is at SeaDepth + 3.65 at any size,
                // so the palm's foot is just inside it.
                if (dice.NextSingle() < .7f) rocks.Add(Nature.Palm).Turn(y: 360 * dice.NextSingle()).Scale(1.5f).At(x, SeaDepth + 3.6f, z);
                // Farther out and bigger, 1.6 to 2.6. It keeps no distance from the ends, so it
                // may reach into the next stretch.
                AddRock(rocks, side * (18 + 8 * dice.NextSingle()), float.Lerp(near, far, dice.NextSingle()), 1.6f + dice.NextSingle());
            }
        }, .9f);
    }

    protected override void MakeHorizon(Place root, float z)
    {
        Flatly(root, "Horizon", land =>
        {
            foreach (var (x, ahead, size) in Volcanoes) AddVolcano(land, x, z + ahead, size);
            foreach (var (x, size) in new[] { (-58f, 1f), (-18, .55f), (14, .5f), (52, 1.1f), (-78, 1.3f), (76, 1.2f) })
                land.Lathe((0, 12), (1.4f, 11.6f), (5, 7), (9, 2.4f), (14, 0)).Scale(size).At(x, SeaDepth, z + 100).Cloth(Rock.Lighter(.1f)).Even();
        });
        foreach (var (x, ahead, size) in Volcanoes)
        {
            // The group sits at the crater's rim, 27 times the size, so the smoke tilts about its
            // foot. The size also changes the time of the swing, 5, 4.62 and 4.74, so the three do
            // not keep step.
            var smoke = root.Group("Smoke").At(x, SeaDepth + 27 * size, z + ahead).Sized(size)
                .With<Sway>(sway => (sway.Turn, sway.Seconds) = (new(0, 0, 3.5f), 4 + size));
            Flatly(smoke, "Puffs", puffs =>
            {
                // The puffs grow from 3.4 to 5.4 as they rise, and lean left and right by turns.
                foreach (var (side, up, radius) in new[] { (0f, 4f, 3.4f), (-2.6f, 8, 4.2f), (2.4f, 12, 4.8f), (-1.4f, 17, 5.4f) })
                    puffs.Ball(radius, radius * .8f, radius).At(side, up).Light(0xF7B9A8);
            });
        }

        root.Group("Crater").At(0, SeaDepth + 27, z + 92).With<Giant>(volcano =>
        {
            // Sculpted under the root and not the crater, and hidden: it is handed to the Giant as
            // its Ball.
            var ball = root.Sculpt("Lava", ball =>
            {
                ball.Ball(1).Light(Fire);
                // Reaches to -1.15, past the fire's radius of 1, so a bright spot shows on the -z
                // side only.
                ball.Ball(.7f).At(0, .1f, -.45f).Light(Glow);
            }, 1).Hidden();
            volcano.Ball = ball.Object;
        });
    }

    /// <summary>
    /// Models the cone at full size round its own middle and scales it as a whole, so rim, glow and
    /// streams keep together.
    /// </summary>
    private static void AddVolcano(ToyBuilder land, float x, float z, float size)
    {
        land.Add(cone =>
        {
            cone.Lathe((5, 26.5f), (5.6f, 27), (6.4f, 26.6f), (8.4f, 20), (12, 12), (18, 4.5f), (26, 0)).Cloth(Rock).Even();
            // Its top is at 26.5, half a unit under the rim, so the glow lies in a bowl.
            cone.Can(5.6f, .6f, .1f).At(y: 26.2f).Light(Glow);
            // The streams are modelled towards +z, and turns near 180 bring them round to the
            // front.
            foreach (var (turn, length) in new[] { (168f, 1f), (196, .62f), (214, .84f), (146, .5f) })
            {
                // The end slides down the slope with the length: 1 ends at height 12 and 12.8 out,
                // where the cone is 12 wide; .5 ends at 19.25 and 9.6 out. So the stream stays on
                // the surface.
                cone.Add(stream => stream.Tube(1.1f, .7f, (0, 26.2f, 5), (0, 27.1f, 6.1f), (0, 20, 8.4f), (0, 26.5f - 14.5f * length, 6.4f + 6.4f * length))
                    .Light(Fire)).Turn(y: turn);
                cone.Add(stream => stream.Tube(.45f, .25f, (0, 26.9f, 6.2f), (0, 20.1f, 9.1f), (0, 26.5f - 11.5f * length, 7 + 5.7f * length)).Light(Glow))
                    .Turn(y: turn);
            }
        }).Scale(size).At(x, SeaDepth, z);
    }

    /// <summary>
    /// Size widens the rock only. Its height stays the same, and MakeSea relies on that when it
    /// plants a palm.
    /// </summary>
    private static void AddRock(ToyBuilder rocks, float x, float z, float size)
    {
        rocks.Can(2.2f, 2.2f, .5f).Scale(size, 1, size).At(x, SeaDepth + .9f, z).Cloth(DarkRock).Even();
        // Starts .7 below the top of the lower block, so no gap opens between them.
        rocks.Can(1.7f, 2.2f, .5f).Scale(size, 1, size).At(x + .3f, SeaDepth + 2.4f, z).Cloth(Rock).Even();
        rocks.Can(1.55f, .3f, .14f).Scale(size, 1, size).At(x + .3f, SeaDepth + 3.5f, z).Cloth(0x57B58C).Even();
    }
}
