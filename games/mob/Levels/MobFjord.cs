/*
 * Shapes one of the lands that MobLand lays over each piece of track: floor, holes, sea, horizon,
 * the end of the field, and the trim on gates and towers. MobLand's static methods call the
 * overrides here, each inside a group that belongs to this land. The floor's top lies at 0 and the
 * water at SeaDepth. The private helpers build skerries, snowy pines and mountains for the sea and
 * the horizon. Scatter comes from the Random that MobLand seeds, so one seed repeats one layout.
 */
using Toys;
using zezoraridadadude.look;

namespace Content.MobGame;

/// <summary>A pier of warm planks through a frozen fjord, with longships beside it and a whale at its end.</summary>
internal sealed class MobFjord() : MobLand(Land.Fjord)
{
    private const int Planks = 4;

    private static readonly ToyColor Plank = 0xE0C4A6, Plank2 = 0xD0B090, Beam = 0x9A6448, Snow = 0xF1F6FF, Sea = 0x3E9FD0, Ripple = 0x7CCBE8,
        Ice = 0xC4E8F8, Rock = 0x6478CC, DarkRock = 0x4858A8;

    public override string Song => "fjord";

    /// <summary>Planks on posts, with snow along the edge.</summary>
    protected override void AddFloor(ToyBuilder way, int side, int row, float z, float step)
    {
        // A step of 3.4 gives planks .85 deep, centred at -1.275, -.425, .425 and 1.275 from the
        // row's middle; the .08 taken off below leaves the cracks.
        var deep = step / Planks;
        for (var i = 0; i < Planks; i++)
        {
            // Since i * 5 % 4 steps by one, each row gets one Plank2, one lighter plank and two
            // plain ones. For side -1 in row 0 the first sum is -1, and C# keeps the sign, so that
            // plank falls to the plain case.
            var tone = (row * 3 + i * 5 + side) % 4;
            way.Box(Half - .05f, .4f, deep - .08f, .08f).At(side * Half / 2, -.2f, z + (i - (Planks - 1) / 2f) * deep)
                .Wood(tone == 0 ? Plank2 : tone == 1 ? Plank.Lighter(.1f) : Plank).Even();
        }

        way.Box(.7f, .8f, step + .02f, .1f).At(side * (Half - .3f), -.8f, z).Wood(Beam).Even();
        way.Box(Half, .1f, step + .02f, 0).At(side * Half / 2, -.5f, z).Cloth(Beam.Darker(.4f)).Even();
        way.Box(.6f, .5f, step + .02f, .1f).At(side * (Half + .25f), 0, z).Wood(Beam.Lighter(.12f)).Even();
        way.Box(.78f, .34f, step + .1f, .17f).At(side * (Half + .25f), .28f, z).Cloth(Snow).Even();
        way.Ball(.62f, .3f, .8f).At(side * (Half + .25f - row % 3 * .12f), .26f, z - row % 2 * .9f).Cloth(Snow).Even();
        // Every third row gets drifts, on side 1 rows 2, 5, 8 and on side -1 rows 1, 4, 7, so the
        // two sides do not match.
        if ((row + side) % 3 == 0)
            foreach (var (aside, ahead, size) in new[] { (.1f, 0f, .8f), (.3f, .8f, .6f), (.2f, -.8f, .5f), (.9f, .2f, .4f) })
                way.Ball(size, .07f, size).At(side * (Half - aside), .01f, z + ahead).Cloth(Snow).Even();
        // Only even rows get a post, so whatever is added after this return is left out of odd
        // rows.
        if (row % 2 != 0) return;
        // 6.6 high about -2.2, the post runs from SeaDepth at -5.5 up to 1.1, where its snow cap
        // sits.
        way.Can(.42f, 6.6f, .1f).At(side * (Half + .5f), -2.2f, z).Wood(Beam).Even();
        way.Ball(.56f, .34f, .56f).At(side * (Half + .5f), 1.12f, z).Cloth(Snow).Even();
    }

    /// <summary>Cold water with splinters of ice.</summary>
    protected override void AddHole(ToyBuilder way, float x, float z, float step)
    {
        way.Box(Half + .1f, .2f, step + .02f, 0).At(x, -1.3f, z).Light(Sea.Darker(.12f));
        foreach (var (aside, ahead, turn, size) in new[] { (-2f, -.6f, 20f, .7f), (-.3f, .7f, 70, .95f), (1.6f, -.5f, 130, .8f), (2.5f, .9f, 200, .5f) })
            way.Crystal(5, (0, 0), (size, 0), (size * .9f, .22f), (0, .24f)).Turn(y: turn).At(x + aside, -1.24f, z + ahead).Cloth(Ice.Lighter(.3f)).Even();
    }

    /// <summary>
    /// Each draw from dice shifts those that follow it, so a draw added or moved here gives another
    /// layout for the same seed.
    /// </summary>
    protected override void MakeSea(Place root, float near, float far, Random dice)
    {
        Flatly(root, "Water", water =>
        {
            AddSurface(water, near, far, dice, Sea, Ripple, 22);
            for (var i = 0; i < 14; i++)
            {
                var x = Side(dice, 10, 42);
                var z = float.Lerp(near + 2, far - 2, dice.NextSingle());
                var size = 1 + 1.8f * dice.NextSingle();
                water.Crystal(6, (0, 0), (1.05f, 0), (1, .4f), (0, .42f)).Turn(y: 360 * dice.NextSingle()).Scale(size * 1.2f, 1, size).At(x, SeaDepth + .1f, z)
                    .Cloth(Ice.Lighter(.25f)).Even();
            }
        }).With<Sway>(sway => (sway.Way, sway.Seconds) = (new(0.4f, 0.1f, 0), 5));
        // Next(2) is 0 or 1, which becomes -1 or 1: the side with the longship. The other side
        // gets a skerry in its place.
        var hasShip = dice.Next(2) * 2 - 1;
        root.Sculpt("Shore", shore =>
        {
            for (var side = -1; side <= 1; side += 2)
            {
                var x = side * (12 + 2 * dice.NextSingle());
                var z = float.Lerp(near + 5, far - 5, dice.NextSingle());
                if (side == hasShip) shore.Add(Vehicles.Longship).Turn(y: side * 12).Scale(2.4f).At(x + side, SeaDepth - .3f, z);
                else AddSkerry(shore, x, z, 1 + .3f * dice.NextSingle(), dice);
                var berg = side * (19 + 7 * dice.NextSingle());
                var behind = float.Lerp(near + 3, far - 3, dice.NextSingle());
                shore.Add(Nature.Iceberg).Turn(y: 360 * dice.NextSingle()).Scale(3.2f + 1.6f * dice.NextSingle()).At(berg, SeaDepth, behind);
                AddSkerry(shore, side * (32 + 6 * dice.NextSingle()), float.Lerp(near + 4, far - 4, dice.NextSingle()), 2.4f, dice);
            }
        }, .9f);
    }

    protected override void MakeHorizon(Place root, float z) => Flatly(root, "Horizon", land =>
    {
        // 190 deep about z + 115, this water runs from z + 20 to z + 210. It lies .5 under
        // SeaDepth, so a track's sea covers it where they overlap.
        land.Box(320, .2f, 190, 0).At(0, SeaDepth - .5f, z + 115).Light(Sea.Lighter(.12f));
        foreach (var (x, ahead, size) in new[]
                 { (-50f, 62f, .85f), (52, 70, .95f), (-38, 104, 1), (41, 116, 1.15f), (-74, 92, 1.4f), (78, 100, 1.35f), (-24, 160, .9f), (30, 172, 1),
                     (2, 200, 1.5f) })
            AddMountain(land, x, z + ahead, size);
    });

    /// <summary>It has been listening all the time.</summary>
    protected override void MakeEnd(Place root)
    {
        // The outer group holds only the position; turn and scale sit in Size. So Spout's height
        // of 12 is not multiplied by 7: with the whale at -9.1 it comes out at 2.9.
        var whale = root.Group("Whale").At(-1, SeaDepth - 3.6f, 66);
        whale.Group("Size").Turned(205).Sized(7).Sculpt("Body", Animals.Whale, 1.6f, Toys.Mood.Grin);
        var drop = root.Sculpt("Drop", drop => drop.Ball(.8f).Light(0xA8E4FA), 1).Hidden();
        whale.Group("Spout").At(0, 12, 0).With<Giant>(giant =>
        {
            giant.Ball = drop.Object;
            giant.Body = whale.Object.Transform;
            giant.Leap = 9;
            giant.Speed = new(9, 26);
            giant.Voice = "splash";
            giant.Landing = "splash";
        });
    }

    /// <summary>Icicles below the board, snow round the posts.</summary>
    protected override void DressGate(Place gate, float side, float low, float top) => gate.Sculpt("Snow", snow =>
    {
        // i / 4f - 1 runs from -1 to 1, which spreads nine icicles between the posts; i * 5 % 4
        // gives lengths of .34, .47, .6, .73 and then over again.
        for (var i = 0; i < 9; i++)
            snow.Lathe((.13f, 0), (.1f, -.16f), (0, -.34f - i * 5 % 4 * .13f)).At((i / 4f - 1) * (side - .5f), low + .03f, -.1f).Plastic(Ice).Even();
        snow.Ball(.62f, .26f, .56f).At(side, .12f).Cloth(Snow).Even().Mirrored();
        snow.Box(2 * side + .3f, .16f, .5f, .08f).At(y: top + .02f).Cloth(Snow).Even();
    }, 1);

    protected override void DressTower(Place head) => head.Sculpt("Snow", snow =>
    {
        snow.Ball(.56f, .2f, .34f).At(y: 3.74f, z: 2.5f).Cloth(Snow).Around(9);
        for (var i = 0; i < 3; i++)
            snow.Lathe((.15f, 0), (.12f, -.2f), (0, -.5f - i % 2 * .3f)).Turn(y: 9 + i * 11).At(y: 2.22f, z: 2.6f).Plastic(Ice).Around(5 + i);
    }, 1);

    /// <summary>A rock with snow and a few pines on it.</summary>
    private static void AddSkerry(ToyBuilder shore, float x, float z, float size, Random dice)
    {
        // Scale changes only the width, so the heights of both rocks, the snow and the pines' foot
        // fit each other whatever the size.
        shore.Can(2.4f, 2, .5f).Scale(size, 1, size).At(x, SeaDepth + .8f, z).Cloth(DarkRock).Even();
        shore.Can(2, 2, .5f).Scale(size, 1, size).At(x + .2f, SeaDepth + 2.2f, z).Cloth(Rock).Even();
        shore.Ball(2.05f, .6f, 2.05f).Scale(size, 1, size).At(x + .2f, SeaDepth + 3.2f, z).Cloth(Snow).Even();
        for (var i = 0; i < 3; i++)
        {
            // 2.1 is about a third of a full turn in radians and the dice add less than 1, so no
            // two pines come closer than about 1.08 radians.
            var (sin, cos) = MathF.SinCos(i * 2.1f + dice.NextSingle());
            var high = 2.2f + 1.1f * dice.NextSingle();
            var foot = SeaDepth + 3.4f;
            shore.Add(AddPine).Scale(high * MathF.Sqrt(size)).At(x + sin * size, foot, z + cos * size);
        }
    }

    private static void AddPine(ToyBuilder pine)
    {
        pine.Add(Nature.Pine);
        for (var i = 0; i < 3; i++)
        {
            var radius = .4f - i * .1f;
            pine.Lathe((0, .68f), (.08f, .6f), (radius * .8f, .24f), (radius * .7f, .2f)).At(y: .28f + i * .36f).Cloth(Snow);
        }
    }

    private static void AddMountain(ToyBuilder land, float x, float z, float size) => land.Add(peak =>
    {
        peak.Lathe((0, 34), (1.2f, 33.2f), (4.6f, 25), (9, 15), (15, 6), (23, 0)).Cloth(0x4A66D0).Even();
        peak.Lathe((0, 34.6f), (1.6f, 33.6f), (5.2f, 25), (7.4f, 20), (6.4f, 19.4f)).Cloth(Snow).Even();
        // A tongue runs outward .46 for each unit down, close to the rock's .44 between heights 25
        // and 15; length 5 ends at height 15, 9.1 from the axis.
        foreach (var (turn, length) in new[] { (150f, 6f), (178, 9), (204, 5), (228, 8), (122, 8) })
            peak.Add(tongue => tongue.Tube(1.7f, .7f, (0, 22, 5.4f), (0, 19.6f, 6.9f), (0, 20 - length, 6.8f + length * .46f)).Cloth(Snow).Even())
                .Turn(y: turn);
    }).Turn(y: x * 7).Scale(size).At(x, SeaDepth, z);
}
