/*
 * Builds what a level is made of, with x across the track, z along it and the top of the boards at
 * height 0. Board draws planks and calls Ground for the plain box under them, while Pool lays the
 * liquid. AddCookies, AddCanes and AddSpoon add shapes to the ToyBuilder they are given, around
 * its own origin, so the caller decides where the result stands. AddLand makes the surroundings in
 * one go and needs the end of the track for that.
 */
using ShapeRun;
using Toys;
using static Toys.Palette;

namespace Content.DoorsGame;

// What the track is made of.
public static partial class DoorsLevels
{
    /// <summary>Below the boards; who falls in stands on it.</summary>
    private const float Depth = 1.3f;

    private static void Board(Place track, Land land, float from, float to, float x = 0, float width = 2 * Half)
    {
        // Also catches a stretch whose end lies before its start; it gets neither planks nor
        // floor.
        if (to - from < 0.05f) return;
        // Planks are about 5.5 long and stretched to fit: 12 units give 2.18, rounded to 2 planks
        // of 6. The minimum of one keeps the next line from dividing by zero.
        var boards = Math.Max(1, (int)MathF.Round((to - from) / 5.5f));
        var length = (to - from) / boards;
        track.Sculpt("Boards", wood =>
        {
            for (var i = 0; i < boards; i++)
            {
                var z = from + (i + .5f) * length;
                wood.Box(width - .04f, .3f, length - .06f, .12f).At(x, -.15f, z).Wood(land.Board).Even();
                foreach (var (share, wide) in new[] { (-.36f, .07f), (-.17f, .035f), (.04f, .085f), (.24f, .03f), (.37f, .05f) })
                    wood.Box(wide * width, .02f, length - .4f, .005f).At(x + share * width, .002f, z).Wood(land.Board.Lighter(.09f)).Even();
            }
        }, 1);
        Ground(track, from, to, x, width);
    }

    private static void Ground(Place track, float from, float to, float x, float width) =>
        track.Group("Floor").At(x, -0.5f, (from + to) / 2).Box(new(width, 1, to - from));

    /// <summary>Spilled milk, or water.</summary>
    private static void Pool(Place track, Land land, float x, float z, float width, float length)
    {
        // A quarter of a unit larger on each side, and at a height within the 0.3 of the boards,
        // so that its edge disappears in them.
        var pool = track.Pool("ripples", width + 0.5f, length + 0.5f, land.Milk).At(x, -0.24f, z);
        pool.With<WaterBehaviour>(water => water.meshRenderer = pool.Part<MeshRenderer>());
    }

    private static void AddCookies(ToyBuilder wall)
    {
        for (var row = 0; row < 4; row++)
            for (var i = 0; i < 4; i++)
            {
                // Odd rows shift by .22 × 1.78, about .39, like bricks: the first cookie sits at
                // -2.67 in row 0 and at -2.28 in row 1.
                var x = (i - 1.5f + (row % 2 == 0 ? 0 : .22f)) * 1.78f;
                wall.Box(1.7f, .8f, .9f, .2f).At(x, .42f + row * .86f).Plastic((row + i) % 3 == 0 ? 0xE2A85E : 0xD39447);
                foreach (var (aside, up) in new[] { (-.45f, .12f), (.1f, -.15f), (.5f, .14f) })
                    wall.Ball(.1f).At(x + aside, .42f + row * .86f + up, -.44f).Plastic(0x6E4326);
            }

        wall.Box(7.2f, .14f, 1, .06f).At(y: 3.48f).Plastic(Cream);
    }

    /// <summary>Two rails on candy canes, and the bars between them.</summary>
    private static void AddCanes(ToyBuilder canes, float length)
    {
        foreach (var x in new[] { -3.2f, 3.2f })
        {
            canes.Box(.24f, .24f, length + .4f, .1f).At(x, 2.86f).Plastic(Cherry);
            foreach (var z in new[] { -length / 2 - .1f, length / 2 + .1f })
            {
                canes.Can(.15f, 3, .05f).At(x, 1.5f, z).Plastic(White);
                for (var i = 0; i < 5; i++) canes.Can(.156f, .26f, .02f).At(x, .36f + i * .56f, z).Plastic(Cherry);
            }
        }

        var bars = (int)(length / .9f);
        // One bar more than there are spaces, so both ends get one: a length of 7 has 7 spaces of
        // 1 and 8 bars. The length must be at least .9, as zero spaces would make the share 0 / 0.
        for (var i = 0; i <= bars; i++) canes.Can(.08f, 6.3f, .02f).Turn(z: 90).At(0, 2.86f, (i / (float)bars - .5f) * length).Metal(Marigold);
    }

    private static void AddSpoon(ToyBuilder spoon, float length)
    {
        spoon.Box(1.1f, .26f, length + .8f, .12f).At(y: -.13f).Wood(0xF0C68C);
        spoon.Ball(1.7f, .3f, 2.1f).At(0, -.2f, length / 2 - .6f).Wood(0xE6B777);
        // Starts 1.5 from the near end and stops 3 before the far one, where the bowl lies: length
        // 11 puts marks at -4, -2, 0 and 2.
        for (var z = -length / 2 + 1.5f; z < length / 2 - 3; z += 2) spoon.Box(1.12f, .03f, .12f, .01f).At(0, .005f, z).Wood(0xD79F5E);
    }

    /// <summary>Everything beside the track, and what is so far away that it never comes nearer.</summary>
    private static void AddLand(Place root, Land land, float end, int seed)
    {
        root.Group("Deep").At(0, -Depth - 0.5f, end / 2).Box(new(60, 1, end + 120));
        var ground = root.Put($"grounds/{land.Ground}").At(0, -0.3f, 0).With<Horizon>();
        if (ground.Object.Transform.Find("scenery") is { } scenery) scenery.Object.SetActive(false);
        var cloth = new Paving();
        for (var x = -12; x < 12; x++) cloth.Area(x * 2.4f, -40, x * 2.4f + 1.2f, end + 30, 0.01f, land.Stripes);
        // Lies .01 above the lengthwise stripes, since two surfaces in one plane would flicker
        // where they cross.
        for (var z = -16; z * 2.4f < end + 30; z++) cloth.Area(-29, z * 2.4f, 29, z * 2.4f + 0.5f, 0.02f, land.Stripes);
        cloth.On(root.Group("Cloth").At(0, -0.3f, 0));
        foreach (var (name, ahead, turn) in new[] { ("Far", 46f, 0f), ("Behind", -46f, 180f) })
            root.Group(name).At(0, 0, ahead).With<Horizon>(far => far.Ahead = ahead).Sculpt("Wall", land.Far, 0.8f).At(0, -0.3f, 0)
                .Turned(turn).Object.Get<MeshRenderer>()!.CastsShadow = false;
        // The same seed gives the same crowd. A toy takes three numbers, for place, turn and size,
        // so one more draw would change the toys after it.
        var dice = new Random(seed);
        // Picks the first toy, and the remainder below wraps round the list. The seed must not be
        // negative, or the index would be, too.
        var number = seed * 3;
        for (var z = -12f; z < end + 22; z += 5.2f)
            foreach (var side in new[] { -1, 1 })
            {
                var (toy, size) = land.Beside[number++ % land.Beside.Length];
                root.Put($"crowd/{toy}").At(side * (6.4f + 2.6f * dice.NextSingle()), -0.3f, z + side * 1.3f).Turned(180 + side * 40 * dice.NextSingle())
                    .Sized(size * (0.85f + 0.3f * dice.NextSingle()));
            }
    }
}
