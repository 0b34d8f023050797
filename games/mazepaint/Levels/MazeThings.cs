/*
 * Places toys and sculpted shapes on a painting, so that the walls of its maze turn into a
 * picture. Put picks the recipe by the level's index, gives it a MazeThings that knows the group
 * and the maze, and runs it. The recipes speak in columns and rows of the maze's text, fractions
 * included, and work through Toy, Shape and Eyes, whose places all go through At. Only the index
 * joins a recipe to its maze.
 */
using Toys;
using static Toys.Palette;

namespace Content.MazePaintGame;

/// <summary>What the mazes become in the end: a few round things on top of the walls.</summary>
internal sealed class MazeThings(Place things, Maze maze)
{
    /// <summary>
    /// Height above the plane of the tiles. The cushions reach 0.1 + 0.62 / 2 = 0.41, so things at
    /// 0.42 just clear them; a thicker wall needs a higher Top.
    /// </summary>
    private const float Top = 0.42f;

    /// <summary>
    /// Recipe i belongs to Maze.All[i], with 24 on both sides. A maze put in without a recipe at
    /// the same place moves the later pictures onto the wrong mazes, and a missing last one makes
    /// Put throw.
    /// </summary>
    private static readonly Action<MazeThings>[] All =
    [
        sock => sock.Shape("Sock", 2, 1.7f, b =>
        {
            // Inside a shape x runs right, y is height and z runs up the picture, against the
            // rows. The leg thus starts at z = 1.3 and the foot ends at x = 1. The stripes are
            // 0.63 to the tube's 0.6, or they would vanish inside it.
            b.Tube(.6f, (-.5f, .2f, 1.3f), (-.5f, .2f, 0), (-.35f, .2f, -.75f), (.3f, .2f, -1.05f), (1, .2f, -1.1f)).Cloth(Cherry);
            b.Can(.7f, .7f, .2f).Turn(x: 90).At(-.5f, .2f, 1.5f).Cloth(Cream);
            foreach (var z in new[] { .1f, .6f }) b.Can(.63f, .22f, .04f).Turn(x: 90).At(-.5f, .2f, z).Cloth(Cream);
            b.Ball(.64f).At(1.1f, .2f, -1.1f).Cloth(Cream);
            b.Ball(.5f).At(-.6f, .25f, -.85f).Cloth(Lemon);
        }),
        cat => cat.Toy("cat", 2, 3.2f, 1.5f),
        hook => hook.Toy("sun hat", 2.4f, 1.5f, 1.7f),
        gate =>
        {
            gate.Toy("lantern", 2, 2.6f, 1.6f);
            gate.Toy("daisy", 0, 4.6f, 0.8f);
            gate.Toy("tulip", 4, 4.6f, 0.8f);
        },
        yard =>
        {
            yard.Toy("chicken", 2.6f, 3.2f, 1.9f);
            yard.Toy("egg", 1, 4.2f, 0.9f);
        },
        lantern =>
        {
            lantern.Toy("candle", 2, 3.4f, 1.8f);
            lantern.Toy("butterfly", 3.6f, 1.4f, 1.4f);
        },
        snail =>
        {
            foreach (var x in new[] { -.1f, 1.1f })
            {
                snail.Shape("Stalk", x, .2f, b =>
                {
                    b.Tube(.13f, (0, -.1f, 0), (0, .25f, .5f), (0, .4f, 1)).Plastic(Lemon);
                    b.Ball(.34f).At(0, .45f, 1.2f).Plastic(White);
                    b.Ball(.18f).At(0, .68f, 1.06f).Mark(Ink);
                });
            }

            snail.Shape("Smile", .5f, .9f, b => b.Tube(.08f, (-.4f, 0, .12f), (0, .02f, -.12f), (.4f, 0, .12f)).Mark(Ink));
        },
        towers =>
        {
            towers.Toy("flag", 1, .8f, 1.3f);
            towers.Toy("flag", 5, .8f, 1.3f);
            towers.Toy("dragon", 3, 3.6f, 1.6f);
        },
        shed =>
        {
            shed.Toy("bicycle", 3.2f, 3.6f, 2, 230);
            shed.Toy("bush", 0.3f, 5.4f, 0.8f);
        },
        bottle =>
        {
            bottle.Toy("cork", 3, 0.2f, 1.3f);
            bottle.Toy("sailing ship", 3, 4.4f, 1.6f, 240);
        },
        key => key.Toy("key", 3, 4.6f, 2.6f),
        table =>
        {
            table.Toy("cake", 3, 4, 1.6f);
            foreach (var (x, z) in new[] { (.9f, 1.4f), (5.1f, 1.4f), (.9f, 6.2f), (5.1f, 6.2f) }) table.Toy("cupcake", x, z, 1.2f);
        },
        organ =>
        {
            foreach (var (x, z) in new[] { (1, 1.6f), (4.4f, 2.6f), (2.6f, 5.2f) })
                organ.Shape("Note", x, z, b =>
                {
                    b.Ball(.36f, .16f, .28f).Plastic(Ink);
                    b.Tube(.07f, (.3f, .05f, 0), (.3f, .1f, 1.3f)).Plastic(Ink);
                    // The flag begins at (0.3, 0.1, 1.3), where the stem ends. Move both points
                    // together, or the note falls apart.
                    b.Tube(.09f, (.3f, .1f, 1.3f), (.75f, .1f, .9f)).Plastic(Ink);
                });
        },
        crab =>
        {
            crab.Eyes(3, 2.2f, 1.2f, 0.8f);
            crab.Shape("Grin", 3, 3.6f, b => b.Tube(.1f, (-.8f, 0, .25f), (0, .02f, -.2f), (.8f, 0, .25f)).Mark(Ink));
            // Side mirrors the claw about column 3, the middle of 7 columns: the two stand at 0.1
            // and 5.9, and the offsets and turns that carry side swap with them.
            foreach (var side in new[] { -1, 1 })
                crab.Shape("Claw", 3 + side * 2.9f, .7f, b =>
                {
                    b.Ball(.62f, .3f, .5f).Plastic(Cherry);
                    b.Cone(.34f, .08f, .8f).Turn(x: 60, y: side * 24).At(side * .25f, .1f, .3f).Plastic(Cherry);
                    b.Cone(.3f, .08f, .7f).Turn(x: 60, y: -side * 40).At(-side * .3f, .1f, .2f).Plastic(Cherry);
                });
        },
        harbour =>
        {
            harbour.Toy("sailing ship", 4, 4.4f, 2, 235);
            harbour.Toy("buoy", 1, 7.4f, 1);
        },
        throne =>
        {
            throne.Toy("king", 3, 5.4f, 1.7f, mood: Engine.Mood.Sleepy);
            throne.Toy("crown", 3, 1.6f, 1.4f);
        },
        comb => comb.Shape("Hair", 3.5f, 5,
            b => b.Tube(.11f, (-3.4f, 0, -1.6f), (-1.6f, .2f, .4f), (0, .2f, -.8f), (1.2f, .2f, 1.1f), (2.2f, .2f, 0), (3.4f, .1f, 2.6f)).Cloth(GingerHair)),
        candlestick =>
        {
            foreach (var (x, z) in new[] { (0, 2.4f), (3, .9f), (6, 2.4f) })
                candlestick.Shape("Flame", x, z, b =>
                {
                    b.Ball(.46f, .26f, .8f).At(0, 0, .35f).Light(Orange);
                    b.Ball(.26f, .26f, .48f).At(0, .16f, .25f).Light(LampLight);
                });
        },
        stop =>
        {
            stop.Toy("bus", 4.4f, 5.4f, 2.1f, 235);
            stop.Toy("clock", 1.4f, 2.4f, 1.3f);
        },
        kite =>
        {
            kite.Toy("kite", 4, 5.6f, 3);
            kite.Toy("cloud", 7.4f, 2, 0.8f);
        },
        robot =>
        {
            foreach (var side in new[] { -1, 1 })
                robot.Shape("Lamp", 4 + side * 1.7f, 2.6f, b =>
                {
                    b.Box(1.5f, .3f, 1.3f, .2f).Metal(Steel);
                    b.Button(.5f, .16f, .5f).At(0, .15f, 0).Light(Sky);
                    b.Button(.2f, .12f, .2f).At(.1f, .3f, .1f).Mark(Ink);
                });
            robot.Shape("Mouth", 4, 5.6f, b =>
            {
                b.Box(3.4f, .26f, .9f, .2f).Metal(Gunmetal);
                // Five bars at a step of 0.6 from -1.2 end at 1.2, which centres them in the
                // mouth. A different count needs a different start.
                b.Box(.36f, .2f, .6f, .06f).At(-1.2f, .12f, 0).Row(5, x: .6f).Light(LampLight);
            });
            robot.Toy("gear", 8, 8, 1.1f);
        },
        owl =>
        {
            owl.Eyes(4, 2.5f, 1.52f, 1.24f);
            owl.Shape("Beak", 4, 2.9f, b => b.Ball(.5f, .5f, .85f).Plastic(Orange));
        },
        castle =>
        {
            castle.Toy("ghost", 4.6f, 5.4f, 2.2f, mood: Engine.Mood.Grin);
            castle.Toy("flag", .6f, 1, 1.4f);
        },
        beetle =>
        {
            foreach (var side in new[] { -1, 1 })
                beetle.Shape("Feeler", 4 + side * 1.2f, .3f, b => b.Tube(.12f, .07f, (0, 0, 0), (side * .5f, .3f, .8f), (side * 1.3f, .3f, 1)).Plastic(Ink));
            beetle.Eyes(4, 1.4f, 1, .7f);
            beetle.Shape("Grin", 4, 2.7f, b => b.Tube(.1f, (-.7f, 0, .2f), (0, .02f, -.2f), (.7f, 0, .2f)).Mark(Ink));
            foreach (var (x, z) in new[] { (1.4f, 5.4f), (6.6f, 5.4f), (2.6f, 7.6f), (5.4f, 7.6f) })
                beetle.Shape("Spot", x, z, b => b.Button(.66f, .14f, .66f).Cloth(Ink));
        },
    ];

    /// <summary>
    /// The level counts from 0 here, unlike levelId, and must lie within both lists.
    /// </summary>
    public static void Put(Place things, int level) => All[level](new(things, Maze.All[level]));

    /// <summary>
    /// Turns a column and row into a place counted from the middle of the maze, with rows going
    /// down as z falls. In Corridor, 5 by 5, the sock at column 2, row 1.7 comes to x = 0 and z =
    /// 0.3.
    /// </summary>
    private Place At(Place thing, float column, float row) => thing.At(column - (maze.Width - 1) / 2f, Top, (maze.Height - 1) / 2f - row);

    /// <summary>
    /// With a turn of 180 a toy faces the lower edge of the picture, and the tip of -24 leans it
    /// back to show its face to the camera above. Shapes get neither, as they are modelled lying in
    /// place.
    /// </summary>
    private void Toy(string name, float column, float row, float size, float turn = 180, Engine.Mood mood = Engine.Mood.Usual) =>
        At(things.Put($"toys/{name}"), column, row).Turned(turn, -24).Sized(size).Feels(mood);

    private void Shape(string name, float column, float row, Action<ToyBuilder> recipe) => At(things.Sculpt(name, recipe), column, row);

    private void Eyes(float column, float row, float apart, float size)
    {
        // The pupil's offset carries side, so both eyes look a little inwards, while the glint
        // sits on the right in both, as from one light. The centres rise from 0 to 0.22 and 0.42
        // to keep each layer above the last. These heights do not grow with size.
        foreach (var side in new[] { -1, 1 })
            Shape("Eye", column + side * apart, row, b =>
            {
                b.Ball(size, .3f, size).Plastic(Cream);
                b.Ball(size * .6f, .2f, size * .6f).At(-side * size * .1f, .22f, -size * .08f).Mark(Ink);
                b.Ball(size * .2f, .1f, size * .2f).At(size * .1f, .42f, size * .16f).Light(White);
            });
    }
}
