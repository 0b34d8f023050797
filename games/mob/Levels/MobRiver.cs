/*
 * Builds the river land piece by piece through overrides of MobLand: road rows and holes, the
 * water with its banks, the horizon, the temple at the end, and greenery for gates and tower
 * heads. Each override writes shapes into a ToyBuilder or hangs groups under the Place it is
 * given, and the private Add methods make parts such as blooms, trees and table mountains for
 * them. Heights over water are counted from SeaDepth, widths of the road from Half, and fronts are
 * modelled towards -z. The only state the class itself holds is its fixed colours. What shall move
 * is put into an object of its own: the water gets a Sway, and the idol is handed to a Giant
 * together with a hidden coin.
 */
using Toys;
using zezoraridadadude.look;

namespace Content.MobGame;

/// <summary>An old road of mossy slabs along a jungle river. At its end an idol sits on its temple.</summary>
internal sealed class MobRiver() : MobLand(Land.River)
{
    private static readonly ToyColor Stone = 0xE4CFAE, Stone2 = 0xD2BF98, Moss = 0x6DB565, Wall = 0x8A9A6A, Water = 0x2FA596, Ripple = 0x7FD8BE,
        Leaf = 0x3E9F5C,
        DarkLeaf = 0x2C8060, LightLeaf = 0x86C455, Trunk = 0x9A6444, Rose = 0xFF7FA8, Gold = 0xFFB01F;

    /// <summary>
    /// Must stay below the colours it lists: static fields are set in the order of the text, so
    /// higher up it would pick up unset ones. DressTower takes the first three by index, so it
    /// needs at least three.
    /// </summary>
    private static readonly ToyColor[] Leaves = [Leaf, DarkLeaf, LightLeaf, 0x4FAE58];

    public override string Song => "jungle";

    /// <summary>
    /// Lays one row on one half of the road. The side must be -1 or 1, as it multiplies every x and
    /// so mirrors the row. Slab tops lie at y 0, since a box .5 high is centred at -.25.
    /// </summary>
    protected override void AddFloor(ToyBuilder way, int side, int row, float z, float step)
    {
        // Each second row is laid half a slab further.
        var seam = row % 2 == 0 ? .42f : .64f;
        // The outer slab takes what the inner one leaves, so the seam moves between .42 and .64 of
        // Half while the road's edge stays put.
        var inner = Half * seam;
        var outer = Half * (1 - seam);
        // The two slabs test for different remainders, so at most one of a pair is dark: on side
        // 1, row 2 darkens the inner slab (3 % 3 = 0) and row 3 the outer (4 % 3 = 1).
        way.Box(inner - .1f, .5f, step - .1f, .18f).At(side * inner / 2, -.25f, z).Cloth((row + side) % 3 == 0 ? Stone2 : Stone).Even();
        way.Box(outer - .1f, .5f, step - .1f, .18f).At(side * (inner + outer / 2), -.25f, z).Cloth((row + side) % 3 == 1 ? Stone2 : Stone).Even();
        // The bed under the slabs shows through their .1 joints. It is .02 longer than the step
        // and reaches .15 past the middle, so that neighbouring beds overlap and leave no slit.
        way.Box(Half + .3f, 2.6f, step + .02f, 0).At(side * Half / 2, -1.42f, z).Cloth(Moss.Mix(Wall, .4f)).Even();
        way.Box(.8f, .7f, step - .16f, .24f).At(side * (Half + .26f), .04f, z).Cloth(row % 2 == 0 ? Wall : Wall.Lighter(.16f)).Even();
        way.Ball(.5f, .22f, step * .36f).At(side * (Half + .24f), .36f, z + (row % 3 - 1) * .5f).Cloth(Moss).Even();
        if (row % 2 == 0)
            way.Tube(.1f, .05f, (side * (Half + .5f), .3f, z), (side * (Half + .8f), -.4f, z + .2f), (side * (Half + .66f), -2.4f, z + .1f)).Cloth(Leaf).Even();
        else way.Ball(.34f, .06f, .2f).Turn(y: 40 * row).At(side * (Half - .35f), .04f, z + .7f).Cloth(Moss.Lighter(.1f)).Even();
    }

    protected override void AddHole(ToyBuilder way, float x, float z, float step)
    {
        // The water's top is at -1.2, just where the lily pads are put; change both together.
        way.Box(Half + .1f, .2f, step + .02f, 0).At(x, -1.3f, z).Light(Water.Darker(.12f));
        foreach (var (aside, ahead, turn) in new[] { (-2f, -.6f, 20f), (.2f, .7f, 140), (2.1f, -.4f, 250) })
            way.Add(Nature.LilyPad).Turn(y: turn).Scale(1.5f).At(x + aside, -1.2f, z + ahead);
    }

    protected override void MakeSea(Place root, float near, float far, Random dice)
    {
        // The pads belong to the water's object so that the Sway carries them along, while the
        // banks are sculpted apart and stand still.
        Flatly(root, "Water", water =>
        {
            AddSurface(water, near, far, dice, Water, Ripple, 18, 30, 90);
            for (var i = 0; i < 8; i++)
                water.Add(Nature.LilyPad).Turn(y: 360 * dice.NextSingle()).Scale(1.8f + dice.NextSingle())
                    .At(Side(dice, 9.5f, 18), SeaDepth + .1f, float.Lerp(near + 2, far - 2, dice.NextSingle()));
        }).With<Sway>(sway => (sway.Way, sway.Seconds) = (new(0.1f, 0.08f, 0.5f), 5));
        root.Sculpt("Banks", banks =>
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var x = side * (11.5f + 2 * dice.NextSingle());
                // Five off either end leaves room for the island (2.7 round its middle) and the
                // tree's crown. A stretch shorter than 10 would turn the two bounds round.
                var z = float.Lerp(near + 5, far - 5, dice.NextSingle());
                AddIsland(banks, x, z, 1);
                // The mound's top is at SeaDepth + 2.2, so the trunk starts .2 inside it and shows
                // no gap.
                AddTree(banks, x, SeaDepth + 2, z, 1 + .2f * dice.NextSingle(), dice);
                // Behind them the forest is a wall.
                for (var at = near + 2.5f; at < far; at += 5.5f)
                {
                    // At least 3.6 in radius means 7.2 across, more than the 5.5 between two
                    // balls, so the wall has no holes. From 0 to 20 they stand at 2.5, 8, 13.5 and
                    // 19.
                    var wide = 3.6f + 1.4f * dice.NextSingle();
                    var beyond = 25 + 3 * dice.NextSingle();
                    banks.Ball(wide, wide * .9f, wide).At(side * beyond, SeaDepth + 1.6f, at).Cloth(Leaves[dice.Next(Leaves.Length)]);
                    // Bigger, farther out and higher, and 2 further along, to fill the dips
                    // between the front balls.
                    banks.Ball(wide * 1.4f, wide * 1.3f, wide * 1.3f).At(side * (beyond + 6), SeaDepth + 5.5f, at + 2).Cloth(Leaves[dice.Next(Leaves.Length)]);
                    if (dice.Next(3) == 0) banks.Add(AddBloom).Turn(y: side * -60, x: -30).At(side * (beyond - wide * .8f), SeaDepth + 3.4f, at - 1);
                }
            }
        }, .8f);
    }

    protected override void MakeHorizon(Place root, float z) => Flatly(root, "Horizon", land =>
    {
        land.Box(320, .2f, 190, 0).At(0, SeaDepth - .5f, z + 115).Light(Water.Lighter(.1f));
        // A seed of its own gives the same woods at each call, whatever was drawn elsewhere.
        var dice = new Random(5);
        for (var i = 0; i < 26; i++)
        {
            // Even numbers go left (-1), odd ones right (1).
            var side = i % 2 * 2 - 1;
            var ahead = 46 + i * 4.4f;
            var size = 8 + 5 * dice.NextSingle();
            // The rows draw closer with distance, from 34 to 21.5 at the least. Even the widest
            // ball, 13, then leaves 8.5 free on its side of the middle, so the view ahead stays
            // open.
            land.Ball(size, size * .8f, size).At(side * (34 - i * .5f + 8 * dice.NextSingle()), SeaDepth + 2, z + ahead)
                .Cloth(Leaves[dice.Next(Leaves.Length)]);
        }

        foreach (var (x, ahead, size) in new[] { (-46f, 120f, 1f), (44, 138, 1.25f), (-84, 130, 1.3f), (90, 120, 1.2f), (-14, 196, 1.1f) })
            AddTableMountain(land, x, z + ahead, size);
    });

    /// <summary>The idol sits on a temple of steps.</summary>
    protected override void MakeEnd(Place root)
    {
        var temple = root.Group("Temple").At(0, SeaDepth, 70);
        temple.Sculpt("Steps", steps =>
        {
            for (var i = 0; i < 5; i++)
            {
                // The tiers are 26, 21.6, 17.2, 12.8 and 8.4 wide. They are 2.9 high but only 2.8
                // apart, so each sinks .1 into the one below.
                var wide = 26 - i * 4.4f;
                steps.Box(wide, 2.9f, wide, .3f).At(y: 1.3f + i * 2.8f).Cloth(i % 2 == 0 ? 0xE09A6C : 0xCC8158).Even();
                steps.Box(wide + .3f, .5f, wide + .3f, .24f).At(y: 2.7f + i * 2.8f).Cloth(Moss).Even();
                steps.Ball(1.5f, 1.1f, .6f).At(wide / 2 - 1.6f, 2.3f + i * 2.8f, -wide / 2).Cloth(Leaf).Mirrored();
            }

            // A tier's front steps back 2.2 for a rise of 2.8, about .79 for each 1 up, and the
            // stairs follow that slope. Fourteen of them end at height 14, where the idol sits.
            for (var i = 0; i < 14; i++) steps.Box(5, 1, 1.2f, .12f).At(y: .5f + i, z: -13.4f + i * .79f).Cloth(i % 2 == 0 ? 0xFFD9A8 : 0xF2BE8A).Even();
        }, 1);
        var idol = temple.Group("Idol").At(0, 14, 0);
        // Only the head is scaled, so the mouth next to it is placed in the temple's own units.
        idol.Sculpt("Head", AddIdol, 1.4f).Sized(3.6f);
        // Hangs under the root and not the idol, so a move of the idol does not drag it along.
        var coin = root.Sculpt("Gold", coin =>
        {
            coin.Can(1, .34f, .1f).Turn(x: 90).Metal(Gold);
            coin.Can(.66f, .42f, .06f).Turn(x: 90).Metal(0xFFD45C);
        }, 1).Hidden();
        idol.Group("Mouth").At(0, 5, -4).With<Giant>(giant =>
        {
            giant.Ball = coin.Object;
            // The whole idol group, so that head and mouth move together.
            giant.Body = idol.Object.Transform;
            giant.Leap = 5;
            giant.Speed = new(12, 28);
            giant.Voice = "coins pour";
        });
    }

    /// <summary>Tendrils round the posts, leaves and a bloom at the corners.</summary>
    protected override void DressGate(Place gate, float side, float low, float top) => gate.Sculpt("Tendrils", green =>
    {
        // Thirteen points have twelve gaps, hence the 12: the height runs from .1 to low - .1. At
        // 1.3 radians a gap the tendril winds about two and a half times round the post.
        var turns = Enumerable.Range(0, 13).Select(i => (.34f * MathF.Sin(i * 1.3f), .1f + i * (low - .2f) / 12, .34f * MathF.Cos(i * 1.3f))).ToArray();
        green.Tube(.07f, .05f, turns).At(side).Cloth(Leaf).Even().Mirrored();
        for (var i = 0; i < 4; i++)
            green.Ball(.26f, .06f, .15f).Turn(z: 30 - i * 50).At(side + .3f - i % 2 * .6f, .8f + i * low / 4.6f, -.26f).Cloth(LightLeaf).Even().Mirrored();
        // Runs from one post to the other by itself, so it is not mirrored. The lengths go .24,
        // .45, .38, .31 and start again, as i * 3 % 4 gives 0, 3, 2, 1.
        for (var i = 0; i < 7; i++)
            green.Ball(.13f, .24f + i * 3 % 4 * .07f, .06f).At((i / 3f - 1) * (side - .6f), low - .14f, -.16f).Cloth(i % 2 == 0 ? Leaf : LightLeaf).Even();
        green.Add(AddBloom).Scale(.42f).At(side + .1f, low + .1f, -.36f).Mirrored();
    }, 1);

    protected override void DressTower(Place head) => head.Sculpt("Tendrils", green =>
    {
        for (var i = 0; i < 3; i++)
            green.Ball(.3f, .44f + i * .16f, .12f).Turn(y: 7 + i * 13).At(y: 2.1f - i * .1f, z: 2.72f).Cloth(Leaves[i]).Around(5 + i);
        green.Add(AddBloom).Scale(.6f).At(2, 3, -2.1f);
        green.Add(AddBloom).Scale(.5f).At(-2.2f, 2.7f, -2);
    }, 1);

    /// <summary>It looks at us.</summary>
    private static void AddBloom(ToyBuilder bloom)
    {
        // Five petals go round the z axis, not the upright one, so the flower stands like a wheel,
        // and its heart sticks out towards -z.
        bloom.Ball(.34f, .5f, .12f).At(y: .5f).Cloth(Rose).Around(5, Vector3.UnitZ);
        bloom.Ball(.3f, .3f, .2f).At(z: -.08f).Cloth(0xFFD45C);
    }

    private static void AddIsland(ToyBuilder banks, float x, float z, float size)
    {
        // Size widens the island but leaves its height alone, so things set on it at fixed heights
        // still fit. The reeds' offset does not grow or shrink with it.
        banks.Can(2.7f, 1.6f, .5f).Scale(size, 1, size).At(x, SeaDepth + .6f, z).Cloth(Wall.Darker(.15f)).Even();
        banks.Ball(2.7f, .8f, 2.7f).Scale(size, 1, size).At(x, SeaDepth + 1.4f, z).Cloth(Moss).Even();
        banks.Add(Nature.Reeds).Scale(2).At(x - 1.6f, SeaDepth + 1.6f, z - 1.7f);
    }

    /// <summary>A crown like an umbrella, with tendrils that hang down.</summary>
    private static void AddTree(ToyBuilder banks, float x, float y, float z, float size, Random dice)
    {
        // Drawn once, so that the whole crown has one colour.
        var color = Leaves[dice.Next(Leaves.Length)];
        banks.Add(tree =>
        {
            tree.Tube(.62f, .34f, (-.5f, 0, 0), (-.1f, 2, .1f), (.2f, 5, 0)).Wood(Trunk);
            tree.Tube(.3f, .12f, (-.4f, .8f, 0), (-1, .2f, 0), (-1.4f, -.3f, 0)).Wood(Trunk).Around(4);
            tree.Ball(1.9f, .9f, 1.9f).At(.2f, 5.9f).Cloth(color.Lighter(.12f));
            tree.Ball(1.2f, .7f, 1.1f).At(1.6f, 5.3f).Cloth(color).Around(5);
            // Three tendrils, each set three times round, make nine. They begin inside the crown's
            // rim at height 5 and end at 3, 2.5 and 2.
            for (var i = 0; i < 3; i++)
                tree.Tube(.06f, .1f, (1.9f, 5, 0), (2, 3.9f - i * .4f, .1f), (1.9f, 3 - i * .5f, 0)).Turn(y: i * 25).Cloth(Leaf).Around(3);
        }).Turn(y: 360 * dice.NextSingle()).Scale(size).At(x, y, z);
    }

    private static void AddTableMountain(ToyBuilder land, float x, float z, float size) => land.Add(rock =>
    {
        rock.Lathe((0, 25), (11, 24.6f), (12, 23.4f), (12.6f, 12), (15, 7), (24, 0)).Cloth(0x3D8FA0).Even();
        rock.Lathe((0, 26), (10.4f, 25.6f), (12.4f, 24), (11.6f, 23)).Cloth(Moss).Even();
        // Starts inside the rock (13.4 where the rock is about 13.9 wide) and comes out lower
        // down, so its upper edge is hidden.
        rock.Lathe((13.4f, 9.4f), (17, 6.6f), (25, 0)).Cloth(Leaf).Even();
        rock.Add(fall => fall.Ribbon(2.6f, .3f, (0, 24.4f, -11.6f), (0, 23.6f, -12.8f), (0, 14, -13.4f), (0, 5, -17.6f)).Light(0xE8FBF4))
            .Turn(y: x > 0 ? 24 : -24);
    }).Scale(size).At(x, SeaDepth, z);

    /// <summary>A round stone face with golden ears that laughs.</summary>
    private static void AddIdol(ToyBuilder idol)
    {
        idol.Box(2.3f, 2.2f, 1.9f, .5f).At(y: 1.1f).Cloth(0x5FC7A6);
        idol.Box(2.5f, .5f, 2.1f, .2f).At(y: 2).Metal(Gold);
        for (var i = 0; i < 5; i++)
            idol.Plate(Toys.Outline.Of((-.2f, 0), (.2f, 0), (.26f, .7f), (0, 1.1f), (-.26f, .7f)).Rounded(.08f), .16f, .05f).Turn(z: (2 - i) * 17)
                .At((i - 2) * .46f, 2.3f + .12f * (2 - MathF.Abs(i - 2)), -.5f).Plastic(i % 2 == 0 ? Rose : 0x2FB4B8);
        idol.Ring(.34f, .12f).Turn(z: 90).At(1.26f, .9f).Metal(Gold).Mirrored();
        idol.Button(.36f, .4f, .12f).Turn(y: 180).At(.52f, 1.36f, -.92f).Light(0xFFF3D8).Mirrored();
        // The pupil must lie nearer to -z than the eye, or the eye would cover it.
        idol.Button(.16f, .2f, .08f).Turn(y: 180).At(.48f, 1.32f, -1.04f).Mark(0x2E2145).Mirrored();
        idol.Ball(.2f, .26f, .2f).At(y: 1, z: -1).Cloth(0x48AE90);
        idol.Plate(Toys.Outline.Of((-.78f, .28f), (.78f, .28f), (.56f, -.2f), (0, -.38f), (-.56f, -.2f)).Rounded(.1f), .2f, .05f).At(y: .5f, z: -.92f)
            .Mark(0x4A2A50);
        // Four teeth from -.42 in steps of .28 end at .42, so the row is centred.
        idol.Box(.24f, .22f, .16f, .04f).At(-.42f, .66f, -.99f).Light(0xFFF3D8).Row(4, x: .28f);
    }
}
