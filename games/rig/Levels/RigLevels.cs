using DiviveZeri.JaroHostageRig;
using DiviveZeri.JaroHostageRig.QuibG;
using Quib;

namespace Content.RigGame;

public static class RigLevels
{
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
        game.Object.GetBelow<QuibPoolMgr>(true)!.poolRefer.Add(new(game.Art<SceneObject>("effects/confetti"), "edit_caidai"));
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
                var (place, plan, number) = (levels.Group($"Template {i + 1}").Hidden(), RigPlans.All[i], i + 1);
                var site = new RigSite(place);
                plan.Build(site);
                place.With<GearTrain>().With<SampleQuibLevel>(level => (level.levelIndex, level.solution) = (number, [.. plan.Way.Split('|')]));
                place.With<GameSigns>(signs => (signs.Goal, signs.Level, signs.Hint, signs.Hand) =
                    ("Save your friend", $"{number} · {plan.Name}", plan.Hint, site.Guide));
                var level = manager.levelParts[number] = place.Object.Get<SampleQuibLevel>()!;
                foreach (var magnet in place.Object.GetAllBelow<Ele2_Magnet>(true))
                    if (magnet.tutTargetMag != null) magnet.onTutTargetMag.Bound.Add(level, nameof(SampleQuibLevel.OnTaught));
            }
        });
    }

    /// <summary>In the colour of the wall, so that nobody wants to touch it.</summary>
    private static void AddFurniture(Place workshop, BgColorMgr colors)
    {
        const int Light = 0xFFFFFF, Soft = 0xEEE8F3, Deep = 0xE2DAEA;
        Add("Window", 2.4f, 3.4f, window =>
        {
            window.Box(2.3f, 2.5f, .06f, .04f).Cloth(Light).Even();
            window.Box(.9f, 1, .08f, .03f).At(-.52f, -.57f).Cloth(Deep).Even().Row(2, x: 1.04f).Row(2, y: 1.14f);
            window.Box(2.7f, .18f, .12f, .04f).At(y: -1.32f).Cloth(Soft).Even();
        });
        Add("Clock", 0, 4.7f, clock =>
        {
            clock.Can(.78f, .06f, .01f).Turn(x: 90).Cloth(Soft).Even();
            clock.Can(.64f, .08f, .01f).Turn(x: 90).Cloth(Light).Even();
            clock.Box(.07f, .42f, .1f, .02f).At(0, .2f).Cloth(Deep).Even();
            clock.Box(.32f, .07f, .1f, .02f).At(.15f).Cloth(Deep).Even();
        });
        Add("Shelf", -1.9f, 1, shelf =>
        {
            shelf.Box(3.2f, .16f, .12f, .04f).Cloth(Soft).Even();
            foreach (var (x, width, height) in new[] { (-1.25f, .5f, .8f), (-.7f, .3f, .55f), (.1f, .7f, .45f), (.75f, .26f, .95f), (1.2f, .4f, .6f) })
                shelf.Box(width, height, .08f, .06f).At(x, .08f + height / 2).Cloth(x < 0 ? Light : Deep).Even();
        });
        void Add(string name, float x, float y, Action<Toys.ToyBuilder> recipe) =>
            colors.bgs.AddRange(workshop.Sculpt(name, recipe, 1).At(x, y, Behind - 0.04f).Turned(180).Object.GetAllBelow<MeshRenderer>(true));
    }

    /// <summary>Behind a hole in the tiles.</summary>
    private static void AddMouse(Place workshop)
    {
        workshop.Sculpt("Hole", hole =>
        {
            hole.Can(.62f, .05f, .01f).Turn(x: 90).At(y: .5f).Cloth(0x3A2A63);
            hole.Box(1.24f, .6f, .05f, .02f).At(y: .2f).Cloth(0x3A2A63);
        }).At(2.9f, RigSite.Ground - 1.5f, -0.2f).Turned(180);
        workshop.Put("toys/mouse").At(2.9f, RigSite.Ground - 1.55f, -0.9f).Turned(195).Sized(0.62f).Feels(Mood.Smile).With<CellarMouse>();
    }

    /// <summary>A wall of boards with pegs, on which machines hang, and a tiled floor.</summary>
    private static void AddWorkshop(Place workshop)
    {
        const float Board = 2.12f, Tile = 1.06f, Plank = 0.24f;
        workshop.With<BgColorMgr>(colors =>
        {
            colors.bgColorPairs = [.. Colors];
            for (var row = 0; row < 6; row++)
                for (var column = 0; column < 4; column++)
                    colors.bgs.AddRange(Parts(workshop.Put("toys/work wall").At((column - 1.5f) * Board, RigSite.Ground + row * Board, Behind).Turned(180)
                        .Sized(Board / 2)));
            foreach (var (x, y, size) in new[] { (-3, 4.2f, 1.7f), (3.7f, -0.6f, 1.2f), (-4, -0.9f, 1.3f) })
                colors.bgs.AddRange(Parts(workshop.Put("toys/work cog").At(x, y, Behind - 0.05f).Turned(180, 0, x * 20).Sized(size)));
            AddFurniture(workshop, colors);
            // What lies flat on the wall is drawn after it.
            foreach (var board in colors.bgs) board.Order = -100;
            var joints = workshop.Put("toys/work block").At(0, RigSite.Ground - 4, 2).Turned(180);
            joints.Object.Transform.LocalScale = new(9, 3.9f, 1);
            colors.grounds2.AddRange(Parts(joints));
            for (var row = 0; row < 3; row++)
                for (var column = 0; column < 8; column++)
                {
                    var tile = workshop.Put("toys/work block").At((column - 3.5f) * Tile, RigSite.Ground - Plank / 2 - (row + 1) * Tile, 1).Turned(180)
                        .Sized(Tile * 1.02f);
                    ((row + column) % 2 == 0 ? colors.grounds : colors.grounds2).AddRange(Parts(tile));
                }

            var floor = workshop.Put("toys/work block").At(0, RigSite.Ground - Plank, 0).Turned(180);
            floor.Object.Transform.LocalScale = new(9, Plank, 1.6f);
            colors.tops.AddRange(Parts(floor));
        });
        AddMouse(workshop);

        static MeshRenderer[] Parts(Place toy) => toy.Object.GetAllBelow<MeshRenderer>(true);
    }
}
