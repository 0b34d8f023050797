using DiviveZeri.JaroHostageRig;
using DiviveZeri.JaroHostageRig.QuibG;
using Kit;
using Quib;

namespace Content.Games;

public static class RigLevels
{
    private const float Behind = 3;

    /// <summary>Wall, blocks and their fronts, two kinds of tiles, beam.</summary>
    private static readonly BgColorPair[] Colors =
    [
        new(Color.Rgb(0xB5E6FA), Color.Rgb(0xF7AE4F), Color.Rgb(0xFFCB7D), Color.Rgb(0x4FA9C9), Color.Rgb(0x479CBD), Color.Rgb(0xFFE7B5)),
        new(Color.Rgb(0xFFD9BF), Color.Rgb(0x4FA9C9), Color.Rgb(0x7DC6E0), Color.Rgb(0xDF8A6B), Color.Rgb(0xD47F61), Color.Rgb(0xFFF3DC)),
        new(Color.Rgb(0xDDD2FF), Color.Rgb(0xF58E6E), Color.Rgb(0xFFB297), Color.Rgb(0x8B7BD1), Color.Rgb(0x8171C6), Color.Rgb(0xFFE3CF)),
        new(Color.Rgb(0xC9F2D2), Color.Rgb(0xE98BB0), Color.Rgb(0xFFB3CF), Color.Rgb(0x5DB58C), Color.Rgb(0x55AA82), Color.Rgb(0xFFF0C9)),
        new(Color.Rgb(0xFFEBA8), Color.Rgb(0x8E85D6), Color.Rgb(0xB3ABF0), Color.Rgb(0xE3A43F), Color.Rgb(0xD99936), Color.Rgb(0xFFFAE0)),
    ];

    private static readonly (string Name, string Sound)[] Sounds =
    [
        ("ball_connected", "magnet click"), ("bar_connected", "plug in"), ("spy_shoot", "gun 1"), ("bomb_explode", "explosion 2"), ("win_cheer", "cheer small"),
        ("ballon_explode", "balloon pop"), ("die_stick", "hit soft"), ("water_falldown", "pour"), ("Grunt 4", "hurt"), ("Grunt 5", "oh"),
    ];

    [Scene("divivezeri/jarohostagerig/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>();
        foreach (var (name, sound) in Sounds) game.Object.GetBelow<QuibSfxMgr>(true)!.dict[name] = game.SoundOf(sound);
        game.Group("Flow").With<ProgressMgr>();
        game.Song("puzzle");
        game.Light("day");
        var camera = game.FlatCamera().Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera);
        game.Room("Touch", 0, 0, 720, 1280).With<TouchArea>(area => area.Rectangle.Fill()).With<UIInputMgr>();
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
                place.With<GameSigns>(signs => (signs.Goal, signs.Level, signs.Hint, signs.Hand) = ("Save your friend", $"{number} · {plan.Name}", plan.Hint, site.Guide));
                manager.levelParts[number] = place.Object.Get<SampleQuibLevel>()!;
            }
        });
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
                    colors.bgs.AddRange(Parts(workshop.Put("toys/work wall").At((column - 1.5f) * Board, RigSite.Ground + row * Board, Behind).Turned(180).Sized(Board / 2)));
            // What lies flat on the wall is drawn after it.
            foreach (var board in colors.bgs) board.Order = -100;
            for (var row = 0; row < 3; row++)
                for (var column = 0; column < 8; column++)
                {
                    var tile = workshop.Put("toys/work block").At((column - 3.5f) * Tile, RigSite.Ground - Plank / 2 - (row + 1) * Tile, 1).Turned(180).Sized(Tile * 1.02f);
                    ((row + column) % 2 == 0 ? colors.grounds : colors.grounds2).AddRange(Parts(tile));
                }

            var floor = workshop.Put("toys/work block").At(0, RigSite.Ground - Plank, 0).Turned(180);
            floor.Object.Transform.LocalScale = new(9, Plank, 1.6f);
            colors.tops.AddRange(Parts(floor));
        });

        static MeshRenderer[] Parts(Place toy) => toy.Object.GetAllBelow<MeshRenderer>(true);
    }
}
