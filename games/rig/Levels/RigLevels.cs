/*
 * Builds the scene of the rig game: its managers, camera and sounds, the workshop in the
 * background and one hidden template for each plan in RigPlans.All. For each template a RigSite is
 * made, the plan's Build fills it with pieces, and then the sound, gear train, level and signs are
 * attached, which partly read what Build has left behind. The workshop is decoration, put together
 * from toys and sculpted shapes and placed relative to RigSite.Ground. Its wall and tiles are
 * sorted into the lists of BgColorMgr, next to the colour sets meant for them.
 */
using DiviveZeri.JaroHostageRig;
using DiviveZeri.JaroHostageRig.QuibG;
using Quib;

namespace Content.RigGame;

public static class RigLevels
{
    /// <summary>
    /// Depth of the wall. Smaller values are nearer to the viewer, so what hangs on the wall takes
    /// a little off: the cogs are at 2.95 and the furniture at 2.92.
    /// </summary>
    private const float Behind = 3;

    /// <summary>Wall, blocks and their fronts, two kinds of tiles, beam.</summary>
    private static readonly BgColorPair[] Colors =
    [
        new(Color.Rgb(0xD2C5F2), Color.Rgb(0xF2946F), Color.Rgb(0xFFB99A), Color.Rgb(0x8E80CF), Color.Rgb(0x8576C6), Color.Rgb(0xFFEBD6)),
        new(Color.Rgb(0xBBE8C0), Color.Rgb(0xE88FB1), Color.Rgb(0xFFB9D2), Color.Rgb(0x62B48D), Color.Rgb(0x5AAA84), Color.Rgb(0xFFF3D0)),
        new(Color.Rgb(0xF3CDB0), Color.Rgb(0x4FA9C9), Color.Rgb(0x86CBE2), Color.Rgb(0xD98E70), Color.Rgb(0xD08466), Color.Rgb(0xFFF6E5)),
        new(Color.Rgb(0xF3DDA0), Color.Rgb(0x8E85D6), Color.Rgb(0xB6AEF0), Color.Rgb(0xDDA54B), Color.Rgb(0xD49B41), Color.Rgb(0xFFFBEA)),
        new(Color.Rgb(0xC2E5CA), Color.Rgb(0xF0A255), Color.Rgb(0xFFC688), Color.Rgb(0x5FAE9E), Color.Rgb(0x56A494), Color.Rgb(0xFFF3D6)),
        new(Color.Rgb(0xF2C6CD), Color.Rgb(0x45A99B), Color.Rgb(0x7FCBBE), Color.Rgb(0xB77AA6), Color.Rgb(0xAE709D), Color.Rgb(0xFFF1E4)),
        new(Color.Rgb(0xB4DBF1), Color.Rgb(0xF4A94E), Color.Rgb(0xFFCB86), Color.Rgb(0x5AA6CF), Color.Rgb(0x509CC6), Color.Rgb(0xFFF3D6)),
    ];

    /// <summary>
    /// The left names serve as keys, so they keep their spelling, odd as some are, and only the
    /// right side is free to choose another sound.
    /// </summary>
    private static readonly (string Name, string Sound)[] Sounds =
    [
        ("ball_connected", "magnet click"), ("bar_connected", "plug in"), ("spy_shoot", "splash"), ("bomb_explode", "explosion 2"),
        ("win_cheer", "cheer small"),
        ("ballon_explode", "balloon pop"), ("die_stick", "hit soft"), ("water_falldown", "pour"), ("stone land", "hit hard"), ("Grunt 4", "hurt"),
        ("Grunt 5", "oh"), ("Bump", "loss short"),
    ];

    [Scene("divivezeri/jarohostagerig/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>().Hears(Sounds);
        // Relies on a pool manager being below the game object by now; the ! means that a missing
        // one ends in an exception here.
        game.Object.GetBelow<QuibPoolMgr>(true)!.poolRefer = new() { list = [new(game.Art<SceneObject>("effects/confetti"), "edit_caidai")] };
        game.Group("Flow").With<ProgressMgr>().With<ConfigMgr>();
        game.Group("Interface").With<UIMgr>();
        game.Song("odd wheels");
        game.Light("day");
        var camera = game.FlatCamera().Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera);
        game.Touch<UIInputMgr>();
        AddWorkshop(game.Group("Workshop"));
        var levels = game.Group("Levels");
        levels.With<QuibLevelMgr>(manager =>
        {
            for (var i = 0; i < RigPlans.All.Length; i++)
            {
                var place = levels.Group($"Template {i + 1}").Hidden();
                var plan = RigPlans.All[i];
                // Plans count from 0 and levels from 1, so plan 0 becomes Template 1 and
                // levelParts[1]. As a local of this pass it also keeps its value in the lambdas
                // below, whereas a captured i would be shared by all passes.
                var number = i + 1;
                var site = new RigSite(place, plan.CloseUp);
                // Must run before the rest: the signs take site.Guide from it, and the loop over
                // the magnets finds only what has been built.
                plan.Build(site);
                // Added before GearTrain, which is given this very source a few lines on.
                place.With<SoundSource>(teeth =>
                {
                    teeth.Sound = place.SoundOf("gear loop");
                    teeth.Loops = true;
                    // Showing the template must not start the noise of the gears; the source is
                    // left to the gear train.
                    teeth.PlaysWhenEnabled = false;
                    teeth.Volume = 0.25f;
                });
                place.With<GearTrain>(train => train.audioSource = place.Object.Get<SoundSource>());
                place.With<SampleQuibLevel>(level =>
                {
                    level.levelIndex = number;
                    // Each part between bars is one step: "Balloon A>Spy Hat|Balloon B>Ring 1"
                    // gives two.
                    level.solution = [.. plan.Way.Split('|')];
                    level.closeUp = plan.CloseUp;
                    level.floor = RigSite.Ground;
                });
                place.With<GameSigns>(signs =>
                {
                    signs.Goal = "Save your friend";
                    signs.Level = $"{number} · {plan.Name}";
                    signs.Hint = plan.Hint;
                    signs.Hand = site.Guide;
                });
                // Taken only now, because the component was added just above. The manager and the
                // magnets below get the same object.
                var level = manager.levelParts[number] = place.Object.Get<SampleQuibLevel>()!;
                // Only magnets with a target to teach report to the level. The method is bound by
                // its name, and nameof lets the compiler notice when it is renamed.
                foreach (var magnet in place.Object.GetAllBelow<Ele2_Magnet>(true))
                    if (magnet.tutTargetMag != null) magnet.onTutTargetMag.Bound.Add(level, nameof(SampleQuibLevel.OnTaught));
            }
        });
    }

    /// <summary>Flat and pale, so that nobody wants to touch it.</summary>
    private static void AddFurniture(Place workshop)
    {
        const int White = 0xFFFBF2, Wood = 0xD9A878, DarkWood = 0xC08C62, Rose = 0xF0A0A8, Gold = 0xF2CB7C, Sky = 0xA9DDF5, Green = 0xA6D79A, Ink = 0x8A7BA8;
        Add("Window", 2.35f, 3.3f, window =>
        {
            // The pieces share one middle, so the thicker one stands out in front: frame .06, sky
            // .07, meadow .08, bars .1, curtains .12 and their ties .13. Equal thickness would let
            // two surfaces flicker through each other.
            window.Box(2.5f, 2.7f, .06f, .05f).Cloth(White).Even();
            window.Box(2.16f, 2.36f, .07f, .03f).Cloth(Sky).Even();
            window.Can(.3f, .075f, .01f).Turn(x: 90).At(.55f, .65f).Cloth(0xFFF0B4).Even();
            window.Box(2.16f, .7f, .08f, .03f).At(y: -.83f).Cloth(Green).Even();
            window.Can(.42f, .08f, .01f).Turn(x: 90).At(-.5f, -.5f).Cloth(Green).Even();
            window.Box(.11f, 2.4f, .1f, .02f).Cloth(White).Even();
            window.Box(2.2f, .11f, .1f, .02f).Cloth(White).Even();
            foreach (var side in new[] { -1, 1 })
            {
                window.Box(.5f, 2.5f, .12f, .06f).At(side * 1.22f, -.02f).Cloth(Rose).Even();
                window.Box(.58f, .12f, .13f, .03f).At(side * 1.22f, -.35f).Cloth(Gold).Even();
            }

            window.Box(3.2f, .16f, .14f, .04f).At(y: 1.4f).Cloth(Wood).Even();
            window.Box(2.8f, .2f, .14f, .04f).At(y: -1.42f).Cloth(White).Even();
        });
        Add("Clock", -0.4f, 4.2f, clock =>
        {
            clock.Can(.72f, .06f, .01f).Turn(x: 90).Cloth(Rose).Even();
            clock.Can(.58f, .08f, .01f).Turn(x: 90).Cloth(White).Even();
            // Twelve marks, 30 degrees apart on a circle of .46. Mark 0 is at (0, .46) and mark 3
            // at (.46, 0); every third one is larger.
            for (var i = 0; i < 12; i++)
                clock.Can(i % 3 == 0 ? .055f : .03f, .09f, .005f).Turn(x: 90).At(.46f * MathF.Sin(i * MathF.PI / 6), .46f * MathF.Cos(i * MathF.PI / 6))
                    .Cloth(Ink).Even();
            // Half its length less .02, so the hand begins just behind the middle and reaches from
            // -.02 to .34. The shorter one goes from -.02 to .26 in the same way.
            clock.Box(.07f, .36f, .1f, .02f).At(0, .16f).Cloth(Ink).Even();
            clock.Box(.28f, .07f, .1f, .02f).At(.12f).Cloth(Ink).Even();
        });
        Add("Shelf", -2.1f, 1, shelf =>
        {
            shelf.Box(3.3f, .16f, .12f, .04f).Cloth(Wood).Even();
            // The second bracket follows 2.6 further on, at 1.3, which mirrors the first.
            shelf.Box(.14f, .34f, .1f, .03f).At(-1.3f, -.2f).Cloth(DarkWood).Even().Row(2, x: 2.6f);
            foreach (var (x, width, height, color) in new[]
                     {
                         (-1.4f, .22f, .74f, Rose), (-1.16f, .2f, .88f, Sky), (-.93f, .22f, .66f, Gold), (-.5f, .42f, .4f, Green), (.75f, .26f, .8f, Rose),
                         (1.05f, .24f, .92f, Green), (1.32f, .22f, .7f, Sky),
                     })
            {
                // The board is .16 thick, so its top is at .08, and half the height on top of that
                // makes each book stand on it: a height of .74 puts the middle at .45.
                shelf.Box(width, height, .08f, .03f).At(x, .08f + height / 2).Cloth(color).Even();
                shelf.Box(width, .07f, .09f, .01f).At(x, .02f + height * .78f).Cloth(White).Even();
            }

            // A globe.
            shelf.Box(.4f, .08f, .09f, .03f).At(.2f, .12f).Cloth(DarkWood).Even();
            shelf.Can(.32f, .08f, .01f).Turn(x: 90).At(.2f, .5f).Cloth(Sky).Even();
            shelf.Can(.16f, .09f, .01f).Turn(x: 90).At(.1f, .56f).Cloth(Green).Even();
            shelf.Can(.1f, .09f, .01f).Turn(x: 90).At(.34f, .42f).Cloth(Green).Even();
        });
        Add("Plan", -2.4f, 3.2f, plan =>
        {
            plan.Box(1.9f, 1.5f, .06f, .03f).Cloth(0x8FB6E6).Even();
            plan.Box(1.74f, 1.34f, .065f, .02f).Cloth(0xA9C8EE).Even();
            // A boat, so that nobody takes it for a machine.
            plan.Cone(.34f, .02f, .72f, .01f).Scale(1, 1, .12f).At(.12f, .06f, .04f).Cloth(White).Even();
            plan.Cone(.2f, .02f, .46f, .01f).Scale(1, 1, .12f).At(-.4f, -.06f, .04f).Cloth(White).Even();
            plan.Box(1.1f, .16f, .07f, .05f).At(0, -.38f).Cloth(White).Even();
            // Two pins near the upper corners of the sheet, which reaches .95 to each side and .75
            // up.
            foreach (var x in new[] { -.85f, .85f }) plan.Can(.07f, .1f, .01f).Turn(x: 90).At(x, .66f).Cloth(Rose).Even();
        });

        // What lies flat on the wall is drawn after it.
        void Add(string name, float x, float y, Action<Toys.ToyBuilder> recipe)
        {
            foreach (var part in workshop.Sculpt(name, recipe, 2.5f).At(x, y, Behind - 0.08f).Turned(180).Object.GetAllBelow<MeshRenderer>(true))
            {
                // One more than the -100 that AddWorkshop gives to the boards and cogs.
                part.Order = -99;
                part.CastsShadow = false;
            }
        }
    }

    /// <summary>Behind a hole in the tiles.</summary>
    private static void AddMouse(Place workshop)
    {
        // The disc and the box join into an arch: the box is 1.24 wide, twice the radius of .62,
        // and reaches from -.1 up to .5, the middle of the disc.
        workshop.Sculpt("Hole", hole =>
        {
            hole.Can(.62f, .05f, .01f).Turn(x: 90).At(y: .5f).Cloth(0x3A2A63);
            hole.Box(1.24f, .6f, .05f, .02f).At(y: .2f).Cloth(0x3A2A63);
        }).At(3.3f, RigSite.Ground - 1.5f, -0.2f).Turned(180);
        // Stands .7 nearer to the viewer than the hole, so that the hole does not cover it.
        workshop.Put("toys/mouse").At(3.3f, RigSite.Ground - 1.55f, -0.9f).Turned(195).Sized(0.62f).Feels(Mood.Smile).With<CellarMouse>();
    }

    /// <summary>A wall of boards with pegs, on which machines hang, and a tiled floor.</summary>
    private static void AddWorkshop(Place workshop)
    {
        // A tile is half as wide as a board, so that eight tiles span the same 8.48 as four
        // boards. Plank is the height of the floor's edge.
        const float Board = 2.12f, Tile = 1.06f, Plank = 0.24f;
        workshop.With<BgColorMgr>(colors =>
        {
            // Hands over a copy, so that changes to the manager's list leave the static array
            // alone.
            colors.bgColorPairs = [.. Colors];
            // Four columns have their middles at -3.18, -1.06, 1.06 and 3.18. Together they are
            // 8.48 wide, just enough for a picture of 8.4.
            for (var row = 0; row < 6; row++)
                for (var column = 0; column < 4; column++)
                    colors.bgs.AddRange(Parts(workshop.Put("toys/work wall").At((column - 1.5f) * Board, RigSite.Ground + row * Board, Behind).Turned(180)
                        .Sized(Board / 2)));
            // The angle comes from the place, so that the cogs don't look alike: x = -3 turns one
            // by -60 degrees.
            foreach (var (x, y, size) in new[] { (-3, 4.2f, 1.7f), (3.7f, -0.6f, 1.2f), (-4, -0.9f, 1.3f) })
                colors.bgs.AddRange(Parts(workshop.Put("toys/work cog").At(x, y, Behind - 0.05f).Turned(180, 0, x * 20).Sized(size)));
            // Comes after both loops, because it reaches only what is already in the list.
            foreach (var board in colors.bgs) board.Order = -100;
            // One large block at depth 2, behind the tiles at depth 1. It wears the second tile
            // colour, so whatever shows between the tiles matches them.
            var joints = workshop.Put("toys/work block").At(0, RigSite.Ground - 4, 2).Turned(180);
            joints.Object.Transform.LocalScale = new(9, 3.9f, 1);
            colors.grounds2.AddRange(Parts(joints));
            for (var row = 0; row < 3; row++)
                for (var column = 0; column < 8; column++)
                {
                    // The sum of row and column picks the colour, as on a chessboard: (0, 0) goes
                    // to grounds, (0, 1) and (1, 0) to grounds2. The extra two percent in size
                    // close the seams.
                    var tile = workshop.Put("toys/work block").At((column - 3.5f) * Tile, RigSite.Ground - Plank / 2 - (row + 1) * Tile, 1).Turned(180)
                        .Sized(Tile * 1.02f);
                    ((row + column) % 2 == 0 ? colors.grounds : colors.grounds2).AddRange(Parts(tile));
                }

            // Its foot is at Ground - Plank and it is Plank high, so its upper side is exactly at
            // Ground, where the pieces stand.
            var floor = workshop.Put("toys/work block").At(0, RigSite.Ground - Plank, 0).Turned(180);
            floor.Object.Transform.LocalScale = new(9, Plank, 1.6f);
            colors.tops.AddRange(Parts(floor));
        });
        AddFurniture(workshop);
        AddMouse(workshop);

        static MeshRenderer[] Parts(Place toy) => toy.Object.GetAllBelow<MeshRenderer>(true);
    }
}
