using DiviveZeri.Dezi;
using DiviveZeri.Dezi.QuibG;
using Kit;

namespace Content.Games;

public static class SlideLevels
{
    private static readonly Color[] Walls = [Color.Rgb(0xF78F26), Color.Rgb(0x6FD8FF), Color.Rgb(0xA967E0), Color.Rgb(0x17927F)];

    [Scene("divivezeri/dezi/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>();
        game.Group("Flow").With<ProgressMgr>();
        game.Song("workshop");
        var camera = game.Camera(10, -7.5f, 50).Object.Get<Camera>();
        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera);
        game.Group("Tables").With<ConfigMgr>(tables => tables.levelCfgTextArr =
            [.. SlideBoards.Levels.Select(level => new TextAsset(string.Join('\n', ["The boards from the top down.", "fragmentIndex", .. level.Boards])))]);
        AddSigns(game);

        var levels = game.Group("Levels");
        levels.With<DeziLevelMgr>(manager =>
        {
            for (var i = 0; i < SlideBoards.All.Length; i++)
            {
                var (place, board) = (levels.Group($"Board {i + 1}").Hidden(), SlideBoards.All[i]);
                board.Build(new(place, Walls[i % Walls.Length], board.Start, board.Hole));
                var part = place.Object.Get<DeziQuibLevelPart>()!;
                part.solution = new(board.Shot.Angle, board.Shot.Strength);
                manager.levelParts[i + 1] = part;
            }

            foreach (var (name, mood, _) in SlideBoards.Levels)
            {
                manager.names.Add(name);
                manager.bgPartTemplates.Add(levels.Put($"grounds/{mood}").Hidden().Object.Transform);
            }

            manager.curLevelTemplate = Level(levels.Group("Level").Hidden());
        });
    }

    private static DeziQuibLevel Level(Place place)
    {
        const float Radius = 0.25f;
        var ball = place.Group("Ball").With<SphereCollider>(round => (round.Radius, round.Surface) = (Radius, new(0.3f)));
        ball.With<Body3D>(body => (body.Mass, body.Detection, body.CanSleep) = (3, Detection.Continuous, false));
        var picture = ball.Group("Picture");
        picture.Put("toys/cherry ball").At(0, -Radius, 0).Sized(Radius * 2);
        var aim = place.Group("Aim").With<LineRenderer>(line => (line.Look.StartWidth, line.Look.EndWidth, line.Look.Color) = (0.3f, 0, Color.Rgb(0x7A58D1)));
        ball.With<DeziLevel_Ball>(made => 
            (made.rb, made.lineRenderer, made.picture) = (ball.Object.Get<Body3D>(), aim.Object.Get<LineRenderer>(), picture.Object.Transform));
        place.With<GameSigns>(signs => (signs.Goal, signs.Hint) = ("Fling it into the hole", "Pull back, then let go"));
        return place.With<DeziQuibLevel>(level => level.ball = ball.Object.Get<DeziLevel_Ball>()).Object.Get<DeziQuibLevel>()!;
    }

    private static void AddSigns(Place game)
    {
        game.Room("Touch", 0, 0, 720, 1280).With<TouchArea>(area => area.Rectangle.Fill()).With<DeziInputMgr>();
        var pill = game.Picture("skin/pill/dark", 285, 112, 150, 48);
        var slots = Enumerable.Range(0, 3).Select(i => pill.Picture("portraits/golf ball", 12 + i * 42, 6, 36, 36).Object.Get<Image>()!).ToList();
        var group = game.Room("Hearts", 0, 0, 90, 28);
        var hearts = Enumerable.Range(0, 3).Select(i => group.Picture("portraits/heart", i * 30, 0, 28, 28).Object.Get<Image>()!).ToList();
        game.Group("Interface").With<UIMgr>(signs => (signs.slotUIs, signs.hearts, signs.heartGroup) = (slots, hearts, (Rectangle)group.Object.Transform));
    }
}
