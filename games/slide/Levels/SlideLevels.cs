/*
 * Builds the one scene of the ball game, out of the tables in SlideBoards. Entry sets up the root,
 * sounds, camera, settings and colours, then the signs through AddSigns, and then fills
 * DeziLevelMgr: with each board as a hidden part, with a land for each level, and with the hidden
 * template of a level that Level makes. Boards are numbered from 1, and the levels name them by
 * these numbers. Templates and components are made before whatever refers to them, so the order of
 * the steps matters.
 */
using DiviveZeri.Dezi;
using DiviveZeri.Dezi.QuibG;
using DiviveZeri.lib_Ordwin.ImageEffects;
using Quib;

namespace Content.SlideGame;

public static class SlideLevels
{
    /// <summary>
    /// Boards take these in turn: the fifth has the colour of the first again.
    /// </summary>
    private static readonly Color[] Walls = [Color.Rgb(0xF78F26), Color.Rgb(0x6FD8FF), Color.Rgb(0xA967E0), Color.Rgb(0x17927F)];

    /// <summary>
    /// Toys by mood, with place and size. Each mood used in SlideBoards.Levels needs an entry, or
    /// Adorn fails when it looks for it.
    /// </summary>
    private static readonly Dictionary<string, (string Toy, float X, float Z, float Size)[]> Gardens = new()
    {
        ["day"] = [("oak", -5.2f, 7.6f, 1.1f), ("sunflower", -3.7f, 5, 0.9f), ("bush", -3.5f, 2.2f, 0.8f), ("tulip", -3.3f, 0, 0.8f), ("bush", 4.6f, 8, 1.2f),
            ("tulip", 3.7f, 5.2f, 0.9f), ("mushroom", 3.5f, 2.6f, 0.8f), ("daisy", 3.3f, 0.4f, 0.8f)],
        ["dawn"] = [("birch", -5, 7.6f, 1.1f), ("mushroom", -3.7f, 5, 1), ("tulip", -3.5f, 2.4f, 0.9f), ("bush", 4.8f, 8, 1.2f), ("bluebell", 3.7f, 5, 0.9f),
            ("bush", 3.6f, 2.2f, 0.8f)],
        ["desert"] = [("cactus", -4.6f, 7, 1.3f), ("rock", -3.7f, 4.4f, 0.8f), ("cactus", -3.5f, 1.8f, 0.7f), ("rock", 4.8f, 8, 1.3f), ("cactus", 3.8f, 5, 1),
            ("rock", 3.5f, 2, 0.6f)],
        ["snow"] = [("pine", -5, 7.6f, 1.2f), ("snowman", -3.9f, 4.6f, 0.9f), ("pine", 4.9f, 8, 1.3f), ("penguin", 3.8f, 4.8f, 0.9f)],
        ["playroom"] = [("beach ball", -3.9f, 4.6f, 1), ("dice", 3.8f, 4.6f, 0.9f)],
        ["candy fair"] = [("lolly", -3.7f, 4.4f, 1), ("cupcake", 3.7f, 4.4f, 0.9f)],
    };

    /// <summary>
    /// A note, the names of the columns, then one text per row. Commas part the columns, so the
    /// texts do without them; the Chinese ones have the wide comma, which is another character.
    /// </summary>
    private const string Texts = """
        What is new in the first levels.
        key,CHS,CHT,EN
        tut1,往后拉，再松手,往後拉，再鬆手,Pull back and let go
        tut2,弯墙会带着球走,彎牆會帶著球走,Round walls lead the ball
        tut3,红色的柱子会弹得更快,紅色的柱子會彈得更快,Red posts kick it on
        """;

    [Scene("divivezeri/dezi/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>(Texts).Hears(("ball_Holed", "ball hole"), ("ball_strike", "bounce 2"));
        // The pool comes with the root, so this has to follow it. The effect is entered under the
        // name given beside it.
        game.Object.GetBelow<QuibPoolMgr>(true)!.poolRefer = new() { list = [new(game.Art<SceneObject>("effects/hit"), "MINI_xiaoqiu_pengzhuang")] };
        game.Group("Flow").With<ProgressMgr>();
        game.Song("mini golf");
        var eye = game.Camera(10, -7.5f, 50).With<SetCameraDepth>().With<Occlusion>(corners =>
        {
            // Neither writes nor tests depth, so nothing drawn earlier can cut pieces out of it.
            corners.material = new("Pictures/Occlusion") { WritesDepth = false, TestsDepth = false, IsTwoSided = true };
            corners.Radius = 0.5f;
            corners.Intensity = 0.65f;
            corners.FastMode = true;
        });
        // Hangs on the camera and so stays in front of it wherever it goes. CameraMgr gets it
        // below.
        var dark = eye.Flat("skin/hint/way", 900, 4, 4).At(0, 0, 0.5f).Named("Dark").Part<SpriteRenderer>(hole => hole.Color = Color.Rgb(0x2E2145, 0));
        game.Group("Cameras").With<CameraMgr>(cameras => (cameras.mainCam, cameras.dark) = (eye.Object.Get<Camera>(), dark));
        game.Group("Tables").With<ConfigMgr>(tables =>
        {
            tables.ballDrag2 = 3;
            tables.maxLevel = SlideBoards.Levels.Length;
            // Each level becomes a small text: a note, the heading, then a board number per line.
            // For the first level these are 1 and 2.
            tables.levelCfgTextArr = [.. SlideBoards.Levels.Select(level =>
                new TextAsset(string.Join('\n', ["The boards from the top down.", "fragmentIndex", .. level.Boards])))];
        });
        // The first level is there twice, at 0 and at 1, so that a level's number is also its
        // index: 13 entries for 12 levels.
        game.Group("Colors").With<DeziColorMgr>(colors => colors.colorPairs =
            [.. SlideBoards.Levels.Prepend(SlideBoards.Levels[0])
                .Select(level => new DeziColorMgr.DeziColorPair(Color.Rgb(level.Floor), Color.Rgb(0x008AE0), Color.Rgb(level.Ball), Color.Rgb(level.Light)))]);
        AddSigns(game);

        var levels = game.Group("Levels");
        // Made before the boards, as each tray is given it for its walls.
        var block = Block(levels.Group("Block").Hidden());
        levels.With<DeziLevelMgr>(manager =>
        {
            for (var i = 0; i < SlideBoards.All.Length; i++)
            {
                var place = levels.Group($"Board {i + 1}").Hidden();
                var board = SlideBoards.All[i];
                // The tray fills the place, and the board then adds what is in the way. The part
                // fetched next isn't added in this method, so it has to come after this step.
                board.Build(new(place, block, Walls[i % Walls.Length], board.Start, board.Hole, board.IsCourse));
                var part = place.Object.Get<DeziQuibLevelPart>()!;
                // The shot that gets there, with its moment and cycle. Board 8, for one, wants 0
                // degrees, strength 0.8 and a release at 1.5 in a cycle of 4.
                part.solution = new(board.Shot.Angle, board.Shot.Strength);
                part.moment = board.Shot.Moment;
                part.cycle = board.Cycle;
                // Keys start at 1. A new board in the middle would shift those behind it, and the
                // numbers in SlideBoards.Levels with them.
                manager.levelParts[i + 1] = part;
            }

            foreach (var level in SlideBoards.Levels)
            {
                // Names and lands grow together, one of each per level, so the same index, from 0,
                // fits both.
                manager.names.Add(level.Name);
                var land = levels.Put($"grounds/{level.Mood}").Hidden().With<SceneLight>(light =>
                    (light.Surroundings.ShadowDistance, light.Surroundings.ShadowSoftness) = (19, 0.08f));
                Adorn(land, level.Mood);
                manager.lands.Add(land.Object.Transform);
            }

            var hand = game.Picture("skin/hint/grab", 366, 990, 84, 84).With<GuideHand>(guide => guide.Way = new(0, -105));
            manager.curLevelTemplate = Level(levels.Group("Level").Hidden(), hand);
        });
    }

    /// <summary>What stands left and right behind the board.</summary>
    private static void Adorn(Place land, string mood)
    {
        foreach (var (toy, x, z, size) in Gardens[mood])
            land.Put($"toys/{toy}").At(x, 0, z).Turned(180 - x * 6).Sized(size);
    }

    /// <summary>Of rubber, to be stretched.</summary>
    private static DeziLevel_Wall Block(Place place)
    {
        // Raised by half its height, so that the block stands on its place and isn't sunk into the
        // floor.
        place.With<BoxCollider>(box => (box.Offset, box.Surface) = (new(0, 0.5f, 0), Tray.Lively));
        var look = place.Shape(TrayShapes.Box(Vector3.One, TrayShapes.Green, TrayShapes.Mint));
        return place.Part<DeziLevel_Wall>(wall => (wall.wallType, wall.look) = (WallType2.Bounce, look.Object.Transform));
    }

    private static DeziQuibLevel Level(Place place, Place hand)
    {
        // Collider, picture and trail all follow from it, so the ball can be resized here alone.
        const float Radius = 0.25f;
        var lively = new Surface(0.3f, 0.85f);
        // Least asks for the smaller friction of the two that touch. The ball starts with the
        // lively surface and holds this one as its second.
        var dull = new Surface(0.05f) { FrictionMixing = Mixing.Least, BounceMixing = Mixing.Product };
        var ball = place.Group("Ball").With<SphereCollider>(round => (round.Radius, round.Surface) = (Radius, lively));
        // A fast ball could pass through a thin wall between two steps; continuous detection
        // prevents that. It also stays awake when it lies still.
        ball.With<Body3D>(body =>
        {
            body.Mass = 3;
            body.Detection = Detection.Continuous;
            body.CanSleep = false;
        });
        var picture = ball.Group("Picture");
        // Lowered by the radius and 0.5 large, the toy fills the round collider.
        picture.Put("toys/cherry ball").At(0, -Radius, 0).Sized(Radius * 2);
        var aim = place.Group("Aim").With<LineRenderer>(line =>
        {
            line.Look.StartWidth = 0.3f;
            line.Look.EndWidth = 0;
            line.Look.Color = Color.Rgb(0x7A58D1);
        });
        ball.With<TrailRenderer>(trail => (trail.Seconds, trail.Look.StartWidth) = (0.45f, Radius * 1.5f));
        // Comes last, since it collects the body, line and trail that were added above.
        ball.With<DeziLevel_Ball>(made =>
        {
            made.rb = ball.Object.Get<Body3D>();
            made.lineRenderer = aim.Object.Get<LineRenderer>();
            made.picture = picture.Object.Transform;
            made.trail = ball.Object.Get<TrailRenderer>();
            made.phyMat = lively;
            made.phyMat2 = dull;
        });
        place.With<GameSigns>(signs => (signs.Goal, signs.Hand) = ("Fling it into the hole", hand.Object));
        // Select puts nobody there yet. The toys appear when the list is spread below, and going
        // through it a second time would put four more.
        var onlookers = new[] { "clown", "girl", "professor", "schoolgirl" }.Select(toy => place.Put($"close/{toy}").Sized(1.4f).With<ClipPlayer>()
            .Part<DeziOnlooker>(made => (made.player, made.waits, made.cheers, made.ducks, made.deep) =
                // His hat would be behind the signs.
                (made.Get<ClipPlayer>(), place.MotionOf("idle"), place.MotionOf("cheer"), place.MotionOf("scared"), toy == "clown" ? 1.4f : 1.1f)));
        return place.Part<DeziQuibLevel>(level => (level.ball, level.onlookers) = (ball.Object.Get<DeziLevel_Ball>(), [.. onlookers]));
    }

    private static void AddSigns(Place game)
    {
        game.Touch<DeziInputMgr>();
        var pill = game.Picture("skin/pill/dark", 285, 112, 150, 48);
        // Three, as many as the longest level has boards. They are 42 apart and 36 wide, and
        // ToList makes them at once.
        var slots = Enumerable.Range(0, 3).Select(i =>
        {
            var slot = pill.Picture("portraits/golf ball", UIMgr.End + 3 + i * 42, 6, 36, 36);
            return slot.Part<DeziLevelPartSlotUI>(made => made.img = slot.Object.Get<Image>());
        }).ToList();
        // Level is the function at the end of this method here, not the one that builds the ball.
        var from = Level(0);
        var to = Level(1);
        var lesson = game.HintPill(130, 1176, 460).With<CanvasGroup>().Hidden();
        var said = lesson.Label("", 60, 4, 384, 52, 25).Part<Text>(text => text.Color = Color.White);
        var group = game.Room("Hearts", 0, 0, 90, 28);
        // Hearts at 0, 30 and 60, each 28 wide, end at 88 and fit into the 90 of their group.
        var hearts = Enumerable.Range(0, 3).Select(i => group.Picture("portraits/heart", i * 30, 0, 28, 28).Object.Get<Image>()!).ToList();
        game.Group("Interface").With<UIMgr>(signs =>
        {
            signs.slotUIs = slots;
            signs.hearts = hearts;
            signs.heartGroup = (Rectangle)group.Object.Transform;
            signs.popText = said;
            signs.thisLevelIndexText = from;
            signs.nextLevelIndexText = to;
        });

        // At the left and at the right end of the pill.
        Text Level(float end)
        {
            // Empty at first; UIMgr gets both texts. The end is 0 for left and 1 for right, and
            // the place is then counted from there.
            var text = pill.Label("", 0, 0, UIMgr.End, 46, 23).With<Text>(text => text.Color = Color.White).Object.Get<Text>()!;
            ((Rectangle)text.Transform).Pin(end, 1).Put(0, 0, UIMgr.End, 46);
            return text;
        }
    }
}
