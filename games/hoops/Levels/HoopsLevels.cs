using DaroVova;
using static Toys.Palette;
using JumpCameraAdapter = DaroVova.JumpCameraAdapter;

namespace Content.HoopsGame;

/// <summary>Two lanes on the moon, which run away from the camera: towards smaller z, as the race counts.</summary>
public static class HoopsLevels
{
    private const string Home = "divivezeri/darovova/";
    private const float Size = 1.8f, RingRadius = 0.42f * Size, BoardBehind = Race.Board;
    private const int Following = 12, Part = 13, BallLayer = 14;

    /// <summary>Before the camera; the player is 19 away.</summary>
    private const float Behind = 14;

    [Parcels]
    public static IEnumerable<Parcel> Layouts() =>
        Race.All.Select((race, i) => new Parcel($"{Home}prefab/levelcomponents/lv{i + 1}.json", _ => [new TextAsset(race.ToJson()) { Name = $"lv{i + 1}" }]));

    [Parcels]
    public static IEnumerable<Parcel> Pieces() =>
    [
        Piece("Trampoline", Bouncer),
        Piece("StandingHoop", root => Stand<BackboardPart>(root)),
        Piece("BackboardUpDown", root => Stand<BackboardUpDown>(root, part => part.mDef = 1.2f)),
        Piece("BackboardFrontBack", root => Stand<BackboardFrontBack>(root)),
        Piece("BackboardRotateLR", root => Stand<BackboardRotateLR>(root, ahead: BoardBehind)),
        Piece("Backboard_With_StackBox", Stack),
        Piece("Cup_With_StackBox", CupStack),
        Piece("StandingCup", root => Pole(root.With<GroupCup>(), Basket(root.Group("Cup").At(0, Race.Ring, 0)))),
        Piece("Lift", root => Lift(root.With<GroupLifts>())),
        Piece("LiftCup", root => Slide(root.With<GroupLiftCup>())),
        Piece("Turntable", Carousel),
        Piece("Boss", Boss),
        Piece("Moon_End", End),
    ];

    private static Parcel Piece(string name, Action<Place> write) =>
        Parcel.Of($"{Home}art/prefabs/common/{name.ToLowerInvariant()}.prefab", root => write(root.Named(name)));

    [Scene(Home + "prefab/levelcomponents/minigame.prefab")]
    public static void Game(Place game)
    {
        var ground = game.Group("Ground").Turned(180).Put("grounds/space camp").With<SceneLight>(light =>
        {
            var air = light.Surroundings;
            (air.FogStart, air.FogEnd, air.Sun, air.Shade, air.Bounce) = (40, 130, new(1.2f, 1.13f, 1.02f), Color.Rgb(0xC3B4F4), Color.Rgb(0xB79FDC));
            air.ToSun = new(0.55f, 0.85f, 0.8f);
        });
        // The second half is played while the sun goes down.
        var times = game.Group("Times").With<ByLevel>(times => times.Since = [1, 6]);
        times.Group("Day");
        times.Group("Evening").Hidden().With<SceneLight>(light => light.Surroundings = new()
        {
            SkyTop = Color.Rgb(0x33246E), SkyLow = Color.Rgb(0xEE9FB4), Fog = FogKind.Linear, FogColor = Color.Rgb(0xD890B8), FogStart = 40, FogEnd = 130,
            Sun = new(1.24f, 1.04f, 0.9f), Shade = Color.Rgb(0xB4A0E8), Bounce = Color.Rgb(0xC88FB8), ToSun = new(0.7f, 0.6f, 0.7f),
        });
        ground.Object.Transform.Find("scenery")!.Object.DestroyNow();
        Sights(game);
        ground.With<BoxCollider>(box => (box.Size, box.Offset) = (new(120, 2, 120), new(0, -1, 0)));
        var camera = game.Group("GameCamera").At(0, 8.8f, 18.5f).Turned(180, 12).With<Camera>(eye => eye.FieldOfView = 34).With<SoundListener>()
            .With<JumpCameraAdapter>();
        game.Group("Tables").With<StaticPool>(pool => pool.mLevelObj = new(string.Join('\n',
        [
            "#,#,id,ai_shot_interval,ai_lead4target,ai_lead3target,ai_lead2target,ai_lead1target,ai_draw_player,ai_fall1target,ai_fall2target,ai_fall3target,ai_fall4target",
            "The race", "Seconds between two throws", "How many of a hundred he hits",
            .. Race.All.Select((race, i) => race.ToRow(i + 1)),
        ])));
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mOneShotSource = sounds.Object.GetOrAdd<SoundSource>();
            (sounds.mBall_rim, sounds.mBall_post, sounds.mBall_bouncing, sounds.mBall_goal) =
                (game.SoundOf("goal post"), game.SoundOf("goal post"), game.SoundOf("bounce 1"), game.SoundOf("coin cup 3"));
            (sounds.mWin, sounds.mFail, sounds.mTrampoline, sounds.mBox_hit) =
                (game.SoundOf("win short"), game.SoundOf("oh"), game.SoundOf("trampoline"), game.SoundOf("hit hard"));
            (sounds.mTNT_explode, sounds.mGlass_crack, sounds.mGlass_break) =
                (game.SoundOf("explosion 1"), game.SoundOf("ice crack"), game.SoundOf("glass break"));
        });
        game.Group("Signs").With<GameSigns>(signs => signs.Hints = [.. Race.All.Select(race => race.Hint)]);
        var player = Jumper<Player>(game, "Stickman", "runner", 1.3f, false);
        player.Label = game.Of(player.Object).Group("Canvas").At(0, 4.1f, 0).With<TextRenderer>(text =>
            (text.Text, text.Settings) = ("You", text.Settings with { Size = 62, OutlineWidth = 9, OutlineColor = Color.Rgb(0x1B57B0) })).Part<LookCamera>();
        var rival = Jumper<AIPlayer>(game, "AIman", "tocktock", 1.15f, true);
        var guide = game.Group("Guide");
        guide.With<ThrowGuide>(way => (way.Thrower, way.Dots) = (player, [.. Enumerable.Range(0, 6).Select(_ =>
        {
            var dot = guide.Group("Dot");
            dot.Put("toys/moon ball").At(0, -0.12f, 0).Sized(0.4f);
            return dot.Object.Transform;
        })]));
        game.With<LoadManager>().With<LevelEnter>(race =>
        {
            (race.mPlayer, race.mAi, race.mCameraFollow, race.FlyHeight) = (player, rival, camera.Part<DaroVovaCameraFollow>(), 9);
            race.Music = game.Song("toy march").Object.Get<SoundSource>()!;
            race.mBattleView = Interface(game);
        });
    }

    /// <summary>Beside the lanes, so that nothing stands in the way of a flight.</summary>
    private static void Sights(Place game)
    {
        (string Toy, float X, float Z, float Size)[] all =
        [
            ("igloo", 7.4f, -9, 2.1f), ("igloo", -7.6f, -13, 2.3f), ("saucer", 8, -22, 1.6f), ("crater", -6.6f, -4, 1.6f), ("crater", 6.2f, -17, 1.3f),
            ("igloo", -8, -28, 2.1f), ("telescope", 7, -33, 2), ("igloo", 9, -41, 2.4f), ("crater", -6.5f, -38, 1.5f), ("saucer", -9.5f, -47, 2),
        ];
        foreach (var (toy, x, z, size) in all) game.Put($"toys/{toy}").At(x, 0, z).Turned(x > 0 ? -30 : 30).Sized(size);
        game.Put("toys/blue planet").At(8.5f, 14.5f, -78).Sized(6);
    }

    private static BattleView Interface(Place game)
    {
        var bar = game.Picture("skin/pill/dark", 90, 118, 540, 40).Named("Track");
        var (two, three) = (Marks("Two", -243, 243), Marks("Three", -243, 0, 243));
        bar.Picture("portraits/space rocket", 500, -14, 64, 64);
        // One a little above the track, one below.
        var icons = new[] { ("runner", 8), ("tocktock", -8) }.Select(face => bar.Picture($"portraits/{face.Item1}", 0, 0, 54, 54)
            .Part<Image>(shown => shown.Rectangle.Pin(0.5f, 0.5f).Put(-243, face.Item2, 54, 54))).ToArray();
        var tip = game.Sign("Tap to start", 60, 470, 600, 44).Object.Get<Text>()!;
        game.LevelSign("Be first at the rocket", out var level, "");
        var time = game.Label("", 0, 0, 10).Hidden().Object.Get<Text>()!;
        return bar.Part<BattleView>(view =>
        {
            (view.Text_LV, view.Names, view.Text_Tip, view.Text_Time) = (level, [.. Race.All.Select(race => race.Name)], tip, time);
            (view.Icon_Player, view.Icon_Ai, view.p2, view.p3) = (icons[0], icons[1], two, three);
        });

        SceneObject Marks(string name, params float[] places)
        {
            var row = bar.Room(name, 0, 0, 540, 40);
            foreach (var x in places) row.Picture("skin/hint/dot", 270 + x - 9, 11, 18, 18);
            return row.Object;
        }
    }

    private static T Jumper<T>(Place game, string name, string who, float size, bool isAI) where T : BaseMan
    {
        var man = game.Group(name);
        // Whoever is left behind would stand before the camera, with his balls.
        var look = man.Group("Look");
        var model = look.Group("Figure").With<MakesWay>(figure => figure.Near = Behind)
            .Put("close/" + who).Sized(size).Knows("idle", "cheer", "throw", "dance", "sad").Feels(isAI ? Mood.Grim : Mood.Grin);
        var hands = look.Group("Hands").At(0, 3.05f, 0.1f);
        var ball = man.Group("Ball").Hidden();
        ball.Put("toys/moon ball").At(0, -0.33f, 0).Sized(1.1f).With<MakesWay>(look => look.Near = Behind);
        ball.With<SphereCollider>(round => (round.Radius, round.Surface) = (0.33f, new(0.4f, 0.55f)))
            .With<Body3D>(body => (body.Mass, body.Detection) = (0.6f, Detection.Continuous));
        ball.With<Ball>(thrown => thrown.isAI = isAI).Object.Layer = BallLayer;
        return man.Part<T>(made =>
        {
            (made.isAI, made.mBallRoot, made.BallPrefab, made.mAnimator) = (isAI, hands.Object.Transform, ball.Object, model.Object.Get<ClipPlayer>()!);
            made.Look = look.Object.Transform;
            (made.Jump_Height, made.Jump_CostTime, made.privotY) = (3.2f, 0.75f, new(0, 0.62f, 0));
        });
    }

    private static void Bouncer(Place root)
    {
        var looks = Both(root, "toys/moon mat", "toys/rival moon mat", 1.3f);
        var stop = root.Group("Collider").At(0, 1, 0).With<BoxCollider>(box => (box.Size, box.IsTrigger) = (new(3, 1.4f, 3), true))
            .With<TrampolineStopColloder>();
        root.With<Trampoline>(made => (made.Stop, made.Mats) = (stop.Object, [.. looks.Select(look => look.Object.Transform.FindDeep("mat")!)]));
    }

    /// <param name="ahead">How far the ring is before the place about which the part turns.</param>
    private static void Stand<T>(Place root, Action<T>? change = null, float ahead = 0) where T : BackboardPart
    {
        if (ahead > 0) root = root.With<T>();
        var board = Board(root.Group("Backboard").At(0, Race.Ring, ahead));
        Posts(board, 9.5f);
        root.With<T>(part =>
        {
            part.Board = board.Object.Get<Backboard>()!;
            change?.Invoke(part);
        });
    }

    private static void Posts(Place board, float length) =>
        board.Sculpt("BezierCurve", posts => posts.Box(.24f, length, .24f, .06f).At(.55f, .3f - length / 2, -BoardBehind - .3f).Metal(Steel).Mirrored(), 1);

    /// <summary>A hoop in the colours of both lanes.</summary>
    /// <param name="up">Where the middle of its ring is.</param>
    private static Place Board(Place board, float up = 0, float ahead = 0)
    {
        var root = board.Group("Frame").At(0, up, ahead);
        Both(root.Group("Look").At(0, 0, -BoardBehind), "toys/sliding hoop", "toys/rival sliding hoop", Size, "board");
        var plate = root.Group("Backboard").At(0, 0.4f * Size, -BoardBehind)
            .With<BoxCollider>(box => (box.Size, box.Surface) = (new(1.7f * Size, 1.1f * Size, 0.2f), new(0.3f, 0.4f)));
        plate.Object.Layer = Part;
        var hoop = Hoop(root, "Backboard");
        var lid = root.Group("GlassBarrier").At(0, 0.2f, 0).With<BoxCollider>(box => (box.Size, box.Surface) = (new(1.9f, 0.16f, 1.9f), new(0.2f, 0.5f)));
        lid.Object.Layer = Part;
        var (glass, crack) = (Take(lid, "toys/glass hoop", "glass"), Take(lid, "toys/glass hoop", "cracks"));
        lid.With<GlassBarrier>(made => (made.Glass, made.Crack) = (glass, crack));
        return board.With<Backboard>(made => (made.Hoop, made.Glass) = (hoop, lid.Object.Get<GlassBarrier>()!));
    }

    /// <summary>The ring, which balls bump into, and its two sensors.</summary>
    private static GoalTrigger Hoop(Place root, string name)
    {
        const int beads = 10;
        for (var i = 0; i < beads; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / beads);
            root.Group($"{name}_Ring").At(RingRadius * sin, 0, RingRadius * cos)
                .With<SphereCollider>(bead => (bead.Radius, bead.Surface) = (0.09f, new(0.2f, 0.5f))).Object.Layer = Part;
        }

        var hoop = root.Group("Hoop");
        return hoop.Part<GoalTrigger>(made => (made.top, made.bot) = (Sensor("Top", 0.1f), Sensor("Bottom", -0.5f)));

        GoalTriggerPart Sensor(string part, float y) =>
            hoop.Group(part).At(0, y, 0).With<SphereCollider>(ball => (ball.Radius, ball.IsTrigger) = (0.4f, true)).Part<GoalTriggerPart>();
    }

    /// <param name="up">From its own place to the ring.</param>
    private static Cup Basket(Place root, float up = 0)
    {
        var body = root.Group("Body").At(0, up, 0);
        body.Sculpt("Basket", basket =>
        {
            basket.Lathe((.46f, -.95f), (.62f, -.95f), (.8f, .02f), (.74f, .04f), (.56f, -.85f), (.46f, -.85f)).Plastic(Lemon);
            basket.Ring(.78f, .08f).Metal(Toys.Palette.Orange);
            basket.Ring(.7f, .05f).At(y: -.5f).Plastic(White);
        }, 2);
        var hoop = Hoop(body, "Cup");
        return root.Part<Cup>(made => made.Hoop = hoop);
    }

    private static void Pole(Place root, Cup cup) =>
        root.Sculpt("BezierCurve", pole => pole.Can(.2f, Race.Ring + 1, .05f).At(y: (Race.Ring - 1) / 2 - 1.4f).Metal(Steel), 1);

    private static void Lift(Place root)
    {
        var car = root.Group("Lifting_02").At(0, Race.Ring, 0);
        var cup = Basket(car.Group("Cup"));
        Pole(root, cup);
        root.With<Lifting>(lift => (lift.moveObj, lift.Basket, lift.MinY, lift.MaxY) = (car.Object.Transform, cup, Race.Ring - 0.9f, Race.Ring + 1));
    }

    private static void Slide(Place root)
    {
        var car = root.Group("Lifting_01");
        var cup = Basket(car.Group("Cup").At(0, Race.Ring, 0));
        Pole(car, cup);
        root.With<LiftofCup>(lift => (lift.moveObj, lift.Basket) = (car.Object.Transform, cup));
    }

    private static void Carousel(Place root)
    {
        const float radius = Race.Carousel;
        var disc = root.With<Turntable>();
        disc.Sculpt("Disc", table =>
        {
            table.Can(1.5f, .24f, .06f).At(y: Race.Ring - 1.1f).Plastic(Plum);
            table.Ring(1.5f, .1f).At(y: Race.Ring - 1).Plastic(Marigold);
            table.Can(.3f, Race.Ring + 1, .05f).At(y: (Race.Ring - 1) / 2 - 1.6f).Metal(Steel);
        }, 2);
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3);
            Basket(disc.Group("Cup").At(radius * sin, Race.Ring, radius * cos));
        }
    }

    private static void Stack(Place root)
    {
        // Balls that are thrown too low for the hoop come down on the boxes behind it.
        var (stack, follow) = Boxes(root, -2, 1);
        var board = Board(root.Group("Backboard"), 2.95f, -1.5f);
        Posts(board.Group("Mast").At(0, 2.95f, -1.5f), 4.2f);
        root.With<BackboardWithStackBox>(part => (part.Board, part.Boxes, part.Follow) = (board.Object.Get<Backboard>()!, stack, follow));
    }

    private static void CupStack(Place root)
    {
        // Even without a single box the cup is high enough for a throw.
        const float height = Race.Plinth;
        var plinth = root.Group("Plinth").At(0, -height / 2, 0).With<BoxCollider>(box => box.Size = new(1.3f, height, 1.3f));
        plinth.Sculpt("Stone", stone =>
        {
            stone.Box(1.3f, height, 1.3f, .12f).Cloth(Violet);
            stone.Box(1.5f, .3f, 1.5f, .1f).At(y: height / 2 - .15f).Plastic(Marigold);
        }, 1.5f);
        var (stack, follow) = Boxes(root, 0, 0.5f);
        var cup = Basket(root.Group("Cup"), 1);
        root.With<CupWithStackBox>(part => (part.Basket, part.Boxes, part.Follow) = (cup, stack, follow));
    }

    /// <param name="up">From the top of the boxes to the place that is followed.</param>
    private static (BoxCtrl Boxes, Transform Follow) Boxes(Place root, float z, float up)
    {
        var kinds = root.Group("Kinds").Hidden();
        var stack = root.Group("BoxCtrl").At(0, 0, z).Part<BoxCtrl>(boxes =>
            (boxes.Ori_NorMal_Long, boxes.Ori_NorMal_Short, boxes.Ori_NorMal_TNT) =
                (Box("StackBox_Long", 2, Royal), Box("StackBox_Short", 1, Good), Box("StackBox_TNT", 1, Cherry)));
        var follow = root.Group("Follow").With<BoxCollider>(rest => (rest.Size, rest.Offset) = (new(1, 0.2f, 1), new(0, 0.1f - up, z)))
            .With<Body3D>(body => (body.Frozen, body.CanSleep) = (Axes.Turn | Axes.MoveX | Axes.MoveZ, false));
        follow.Object.Layer = Following;
        return (stack, follow.Object.Transform);

        StackBox Box(string name, float height, Toys.ToyColor color)
        {
            var box = kinds.Sculpt(name, shape =>
            {
                shape.Box(1.2f, height - .04f, 1.2f, .12f).Plastic(color);
                shape.Box(.92f, height - .34f, 1.23f, .05f).Plastic(color.Lighter(.3f)).Around(2);
                if (name == "StackBox_TNT") shape.Text("TNT", .4f, .1f, .06f).At(z: .62f).Plastic(White);
            }, 1.5f);
            box.With<BoxCollider>(solid => solid.Size = new(1.2f, height - 0.02f, 1.2f)).Object.Layer = 15;
            box.With<Body3D>(body => (body.Mass, body.Frozen) = (2, Axes.Turn | Axes.MoveX | Axes.MoveZ));
            return name == "StackBox_TNT" ? box.Part<StackBoxTNT>() : box.Part<StackBox>();
        }
    }

    /// <summary>Three arms round one pole, each higher than the one before it.</summary>
    private static void Boss(Place root)
    {
        var stand = root.With<BossHoopStand>(made => made.isBossHoopStand = true);
        (float Z, float Y, BossHoopStandPartState Side)[] arms =
            [(1.2f, -0.8f, BossHoopStandPartState.Right), (0, 0, BossHoopStandPartState.Left), (-1.2f, 0, BossHoopStandPartState.Right)];
        foreach (var (z, y, side) in arms)
        {
            var arm = stand.Group("Arm").At(0, Race.Ring + y, z);
            arm.Sculpt("BezierCurve", shape =>
            {
                shape.Tube(.12f, (0, -.4f, 0), (-Race.Lane + .7f, -.4f, 0)).Metal(Steel);
                shape.Can(.26f, Race.Ring + 3, .05f).At(y: -(Race.Ring + 3) / 2).Plastic(Plum);
                shape.Ball(.34f).Plastic(Marigold);
            }, 1.5f);
            var cup = Basket(arm.Group("Cup").At(-Race.Lane, 0, 0));
            arm.With<BossHoopStandPart>(part => (part.mState, part.Hoop, part.Basket) = (side, cup.Hoop, cup));
        }
    }

    private static void End(Place root)
    {
        root.With<PartEnd>();
        root.Put("toys/space rocket").At(0, 0, -9).Sized(4);
        var podium = root.Group("podium");
        podium.Put("toys/podium").Sized(2);
        podium.Group("First").At(0, 2.2f, 0);
        podium.Group("Second").At(2.2f, 1.5f, 0);
        podium.Group("CamearaPos1").At(0, 8, 24).Turned(180, 12);
        podium.Group("CamearaPos2").At(1.2f, 6.2f, 17.5f).Turned(180, 10);
    }

    /// <summary>A toy for each lane, of which only one is seen.</summary>
    private static Place[] Both(Place root, string ours, string theirs, float size, string? part = null)
    {
        Place[] looks = [.. new[] { ours, theirs }.Select(toy => part == null ? root.Put(toy).Sized(size) : root.Of(Take(root, toy, part)).Sized(size))];
        if (part != null) foreach (var look in looks) look.At(0, 0, 0);
        root.With<Sided>(side => (side.Ours, side.Theirs) = (looks[0].Object, looks[1].Object));
        return looks;
    }

    /// <summary>One part of a toy.</summary>
    private static SceneObject Take(Place root, string toy, string part)
    {
        var whole = root.Put(toy);
        var found = whole.Object.Transform.FindDeep(part)!;
        found.SetParent(root.Object.Transform, keepPose: false);
        (found.LocalPosition, found.LocalScale) = (default, new(Size));
        whole.Object.DestroyNow();
        return found.Object;
    }
}
