/*
 * Builds the tower game's whole scene in code: camera, backdrops, tables, signs and one hidden
 * template for each plan in TowerPlans.All. Entry runs first and makes the shared pieces, a joint,
 * a beam and a loose joint, because Level hands them to the player of each template. Level lets
 * the plan put its things in through a TowerSite, then adds the first triangle of the tower, the
 * goal, the box and the components that tie them together. A level's number counts from 1, and
 * number - 1 is the index of its plan and its hint, while a third of that, rounded down, picks its
 * place.
 */
using DiviveZeri.JaroNodeRope;
using DiviveZeri.JaroNodeRope.QuibG;
using Quib;

namespace Content.TowerGame;

/// <summary>A building site with a landing stage high above it.</summary>
public static class TowerLevels
{
    /// <summary>
    /// Height of the ground's upper side. The feet of the tower, the toys in the ground and the
    /// slab itself are all measured from it, but the points in TowerPlans are absolute, so a change
    /// here has to be carried over there by hand.
    /// </summary>
    private const float Floor = -5.5f;
    /// <summary>
    /// Half the distance between the two goal joints, so the goal beam is 1.2 long where the
    /// tower's own beams are 2.
    /// </summary>
    private const float HalfGoal = 0.6f;

    /// <summary>Of the hint: one sees how many joints there are.</summary>
    private const float AboveTheJoints = 112;

    /// <summary>What is new in each level.</summary>
    private static readonly string[] Hints =
    [
        "Tap where a joint shall be", "Lean out to the left", "Build round the rock", "The bubble holds more joints", "The bomb clears the way",
        "Lean into the wind", "Keep away from the fire", "The light grows a bridge", "The popper throws joints", "Tie a beam to the hook",
        "A beam frees the balloon", "Joints stick to the pink pad", "Wait until it has passed", "Scissors cut the rope", "The ribbon makes the tower firm",
    ];

    /// <summary>Where one builds, three levels each, and what the ground there is like and hides.</summary>
    private static readonly (string Name, string Ground, string Left, string Right)[] Places =
    [
        ("day", "day", "bone", "conch"), ("harbour", "day", "anchor", "starfish"), ("canyon", "desert", "dinosaur skull", "bone"),
        ("roofs", "day", "key", "gear"),
        ("peaks", "snow", "crystal cluster", "fossil"),
    ];

    /// <summary>
    /// The order of the steps counts: backdrops, tables and pieces are ready before the levels are
    /// made, since each level is given the same backdrop list and the same pieces.
    /// </summary>
    [Scene("divivezeri/jaronoderope/entry.prefab")]
    public static void Entry(Place game)
    {
        game.Root<QuibGame>().Hears(("ClickPoint", "snap"));
        game.Group("Flow").With<ProgressMgr>();
        game.Song("wobble");
        var camera = game.FlatCamera(10).Object;
        // ToList builds the five backdrops once, here. A lazy query would build them anew each
        // time somebody went through it. Their order is that of Places, which level.place relies
        // on.
        var places = Places.Select(place => Backdrop(game, place.Name)).ToList();

        // Somebody else is up there each time.
        var guest = game.Flat("portraits/airship", -96).At(3.6f, 5.2f, 0).Sized(0.9f).With<Nod>(nod => (nod.Way, nod.Seconds) = (0.25f, 3));
        // The sky component gets the guest's own renderer and four pictures for it. The airship
        // shown from the start is one of the four.
        guest.With<JaroNodeRopeRandomBG>(sky => (sky.renderer, sky.listSprite) =
            (guest.Object.Get<SpriteRenderer>(), [.. new[] { "airship", "air balloon", "kite", "plane" }.Select(toy => game.SpriteOf($"portraits/{toy}"))]));

        game.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = camera.Get<Camera>());
        game.Group("Tables").With<ConfigMgr>(tables =>
        {
            // Two heading lines stand above the rows, one in words and one with the column names,
            // then comes one row per plan. The ids in the last column have to match the workers
            // added below, which are 1, 2 and 3, so a plan can name three at most.
            tables.levelCfgText = new(string.Join('\n',
                ["How many joints there are, and who climbs along.", "levelIndex,nodeNum,manIdGroup", .. TowerPlans.All.Select(Row)]));
            foreach (var (toy, id) in new[] { ("worker", 1), ("miner", 2), ("painter", 3) }) tables.littleMans.Add(Worker(game, toy, id));
        });
        AddSigns(game);
        // These stay hidden and are made only once; all levels point to the same three.
        var pieces = game.Group("Pieces").Hidden();
        var joint = TowerSite.Joint(pieces.Group("Joint").Hidden(), "joint");
        var beam = TowerSite.Beam(pieces.Group("Beam").Hidden());
        var loose = Loose(pieces);
        var levels = game.Group("Levels");
        levels.With<QuibLevelMgr>(manager =>
        {
            for (var i = 0; i < TowerPlans.All.Length; i++)
            {
                // Slot i + 1 keeps the slot equal to the level's number, so slot 0 is not filled
                // here.
                var level = manager.levelParts[i + 1] = Level(levels.Group($"Template {i + 1}").Hidden(), i + 1, TowerPlans.All[i], joint, beam, loose);
                level.places = places;
                // Whole division: levels 1 to 3 get 0, level 15 gets 14 / 3 = 4. Level picks the
                // ground by the same sum, so the backdrop and the ground belong together.
                level.place = i / 3;
            }
        });

        // The third plan, with 13 joints and 2 workers, becomes "3,13,1+2".
        static string Row(TowerPlan plan, int index) => $"{index + 1},{plan.Joints},{string.Join('+', Enumerable.Range(1, plan.Workers))}";
    }

    /// <summary>
    /// Each layer named below has to exist in the backdrop, because the result of Find is used
    /// without a test for null.
    /// </summary>
    private static SceneObject Backdrop(Place game, string name)
    {
        var backdrop = game.Backdrop(name).Drifts("clouds").Sized(1.45f).Object;
        // The higher one gets, the deeper lie the hills.
        foreach (var (layer, share) in new[] { ("sky", 1), ("clouds", 0.92f), ("far-hills", 0.86f), ("hills", 0.78f), ("ground", 0.7f) })
        {
            var scroll = backdrop.Transform.Find(layer)!.Object.Add<ScrollBackground>();
            // Sideways all layers have the factor 1; upwards it falls from 1 for the sky to 0.7
            // for the ground, which is what sets the layers apart as one climbs.
            scroll.parallaxEffectMult = new(1, share);
            scroll.effectX = false;
            scroll.effectY = false;
        }

        // Up to the edge of the highest view.
        backdrop.Transform.Find("sky")!.LocalScale *= 1.35f;
        return backdrop;
    }

    /// <summary>
    /// Fills an empty, hidden place and returns its level component. The number has to lie between
    /// 1 and 15, as it picks from both Places and Hints.
    /// </summary>
    private static JaroNodeRopeQuibLevel Level(Place place, int number, TowerPlan plan, Place joint, Place beam, Place loose)
    {
        var site = new TowerSite(place);
        var (_, ground, left, right) = Places[(number - 1) / 3];
        site.Floor(Floor, ground);
        // Both toys lie 1.9 below the ground's upper side, at -7.4, so they look buried in it.
        foreach (var (toy, x, turn) in new[] { (left, -3.7f, 24), (right, 3.7f, -20) })
            place.Put($"toys/{toy}").At(x, Floor - 1.9f, 2).Turned(180 + turn).Sized(0.62f);
        // The first two plans bring no things, hence the test for null.
        plan.Things?.Invoke(site);

        var tower = place.Group("Tower");
        // The feet are 2 apart at -5.2, and the third joint is the square root of 3 above them, at
        // about -3.47. That makes all three sides 2 long, the length the plans reckon with.
        var leftFoot = Put(-1, Floor + 0.3f);
        var rightFoot = Put(1, Floor + 0.3f);
        var top = Put(0, Floor + 0.3f + MathF.Sqrt(3));
        // The feet hold the tower up, so they must not move. The top is left out and stays an
        // ordinary joint. TowerSite.Joint has filled rig2D by now.
        foreach (var foot in new[] { leftFoot, rightFoot }) foot.rig2D!.Kind = BodyKind.Static;
        foreach (var (one, other) in new[] { (leftFoot, rightFoot), (rightFoot, top), (leftFoot, top) })
            TowerSite.Beam(tower.Group("Beam")).With<JaroNodeRopeLine>(line => (line.m_startPoint, line.m_endPoint) = (one, other));

        var goal = Goal(place, plan);
        place.With<JaroNodeRopePlayer>(player =>
        {
            // Joint, beam and loose joint are the shared hidden pieces; the pool is this level's
            // own tower, which already holds the first three joints.
            player.point = joint.Object.Get<JaroNodeRopePoint>();
            player.line = beam.Object.Get<JaroNodeRopeLine>();
            player.pointInBox = loose.Object;
            player.pointPool = tower.Object.Transform;
            player.pointBox = Box(place);
            // Three hidden beams for the preview, made here beforehand.
            for (var i = 0; i < 3; i++) player.listPreviewLine.Add(place.Put("toys/planned beam").Hidden().Object.Transform);
            player.resultLine = place.Flat("skin/jelly/dash", 5).Hidden().Object;
            player.resultLine.Transform.LocalScale = new(28, 0.6f, 1);
            player.flag = place.Put("toys/flag").Turned(180).Sized(0.8f).Hidden().Object;
        });
        // Comes after the player, because it looks the player up on the same place.
        place.With<JaroNodeRopeQuibLevel>(level =>
        {
            level.levelIndex = number;
            level.player = place.Object.Get<JaroNodeRopePlayer>();
            level.finishNode = goal;
            level.solution = [.. plan.Way.Select(point => new Vector2(point.X, point.Y))];
        });
        place.With<GameSigns>(signs =>
        {
            signs.Goal = "Build up to the stage";
            signs.Level = $"{number} · {plan.Name}";
            signs.Hint = Hints[number - 1];
            signs.HintHeight = AboveTheJoints;
        });
        return place.Object.Get<JaroNodeRopeQuibLevel>()!;

        // Marks the three joints the tower starts with as main points; those made from the shared
        // piece do not carry this mark from here.
        JaroNodeRopePoint Put(float x, float y) =>
            TowerSite.Joint(tower.Group("Joint").At(x, y, 0), "joint").Part<JaroNodeRopePoint>(point => point.isMainPoint = true);
    }

    /// <summary>
    /// Puts the stage with its middle at plan.Goal. In the first level, with the goal at (0.6,
    /// 2.2), the joints are at 0 and 1.2.
    /// </summary>
    private static JaroNodeRopeFinishNode Goal(Place place, TowerPlan plan)
    {
        var stage = place.Group("Goal").At(plan.Goal.X, plan.Goal.Y, 0);
        stage.Put("toys/landing stage").Turned(180);
        // ToArray makes the two joints once and keeps them in order, left before right. They are
        // static, so the stage hangs in the air, and their type Finish tells them from the tower's
        // joints.
        var joints = new[] { -HalfGoal, HalfGoal }.Select(x => TowerSite.Joint(stage.Group("Goal joint").At(x, 0, 0), "goal joint")
            .With<Body2D>(body => body.Kind = BodyKind.Static).Part<JaroNodeRopePoint>(joint => joint.type = EPointType.Finish)).ToArray();
        var bar = TowerSite.Beam(stage.Group("Goal beam"))
            .With<JaroNodeRopeLine>(line =>
            {
                line.m_startPoint = joints[0];
                line.m_endPoint = joints[1];
                line.sLength = 2 * HalfGoal;
            });
        return stage.With<JaroNodeRopeFinishNode>(goal =>
        {
            goal.startPoint = joints[0];
            goal.endPoint = joints[1];
            goal.line = bar.Object.Get<JaroNodeRopeLine>();
        }).Object.Get<JaroNodeRopeFinishNode>()!;
    }

    /// <summary>
    /// The box for the joints not yet used, at the lower edge of the level.
    /// </summary>
    private static JaroNodeRopePointBox Box(Place place)
    {
        const float HalfWidth = 2.7f, Height = 1.5f;
        var box = place.Group("Box").At(0, -8.3f, -1);
        box.Object.Layer = Layer.Box;
        var glass = box.Flat("skin/jelly/glass", -5, 2 * HalfWidth + 0.4f, Height + 0.3f).At(0, Height / 2, 0);
        // One open line: down the left wall, along the bottom, up the right wall. Joints can come
        // in from above. The walls are 4 high although the glass is drawn only 1.8 high, so a high
        // heap does not spill over the sides.
        return box.With<Body2D>(body => body.Kind = BodyKind.Static)
            .With<EdgeCollider2D>(edge => edge.Points = [new(-HalfWidth, 4), new(-HalfWidth, 0), new(HalfWidth, 0), new(HalfWidth, 4)])
            .Part<JaroNodeRopePointBox>(made => made.sp = glass.Object.Get<SpriteRenderer>());
    }

    /// <summary>
    /// Only a disc with a body and a picture: it has no JaroNodeRopePoint, so it is not a joint of
    /// the tower. It shares the layer of the box that holds it.
    /// </summary>
    private static Place Loose(Place pieces)
    {
        var loose = pieces.Group("Loose joint").Hidden();
        loose.Object.Layer = Layer.Box;
        loose.Put("toys/joint").Turned(180).Sized(0.8f);
        return loose.With<CircleCollider2D>(disc => disc.Radius = 0.26f).With<Body2D>(body => body.Drag = 0.3f);
    }

    /// <summary>
    /// The id is the one named in the level table. It also sets the depth, -0.8 for worker 1 and
    /// -1.2 for worker 3, so that the figures do not lie in the same plane when they meet.
    /// </summary>
    private static JaroNodeRopeLittleMan Worker(Place game, string toy, int id)
    {
        var man = game.Group(toy).Hidden();
        var figure = man.Put($"close/{toy}").At(0, -0.5f, -0.6f - 0.2f * id).Turned(180).Sized(0.9f).Knows("climb", "cheer");
        return man.Part<JaroNodeRopeLittleMan>(made => (made.manId, made.figure) = (id, figure.Object.Transform));
    }

    /// <summary>
    /// Pill, board and guide have to be there before the interface at the end, which looks them up.
    /// </summary>
    private static void AddSigns(Place game)
    {
        game.Touch<JaroNodeRopeInputMgr>();
        var pill = game.Picture("skin/pill/dark", 290, 112, 140, 46);
        var distance = pill.Label("0M", 0, 0, 140, 44, 24).With<Text>(text => text.Color = Color.White).Object.Get<Text>();
        pill.With<JaroNodeRopeUIDistance>(panel => panel.text = distance);

        var board = game.Put("toys/height board").Turned(180).Hidden();
        var result = board.Object.Transform.FindDeep("text")!.Object.Add<TextRenderer>();
        result.UnitsPerMeter = 210;
        result.Color = Look.Ink;
        board.With<JaroNodeRopeUIResult>(panel => panel.resultText = result);

        var hand = game.Flat("skin/hint/touch", 60).Hidden();
        var cover = game.Room("Guide cover", 0, 0, 720, 1280);
        // A square of 240 in the middle of the 720 by 1280 cover; the mask takes it as its inner
        // part.
        var free = cover.Room("Free place", 240, 520, 240, 240);
        cover.With<JaroNodeRopeUIMask>(mask =>
        {
            // Also beside the notch of a phone.
            mask.Rectangle.Fill(-200, -200, -200, -200);
            mask.Color = Color.Rgb(0x7A58D1, 0.15f);
            mask.inner_trans = (Rectangle)free.Object.Transform;
            mask.realtimeRefresh = true;
            mask.Radius = 2;
            mask.TriangleNum = 16;
        }).Hidden();
        game.Group("Guide").With<JaroNodeRopePlayerGuid>(guide =>
        {
            guide.cover = cover.Object.Get<JaroNodeRopeUIMask>();
            guide.pos = hand.Object.Transform;
            // All five steps of the first level, and the first two of the second. Whoever changes
            // the way of either plan changes the guide too.
            guide.listPos1 = Way(0, 5);
            guide.listPos2 = Way(1, 2);
        });
        game.Group("Interface").With<UIMgr>(signs =>
        {
            signs.uiDistance = pill.Object.Get<JaroNodeRopeUIDistance>();
            signs.uiResult = board.Object.Get<JaroNodeRopeUIResult>();
            signs.uiPlayerGuide = game.Object.GetBelow<JaroNodeRopePlayerGuid>();
        });

        static List<Vector2> Way(int plan, int steps) => [.. TowerPlans.All[plan].Way.Take(steps).Select(point => new Vector2(point.X, point.Y))];
    }
}
