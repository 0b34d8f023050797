/*
 * Writes the scene of a race between two throwers, and one layout text for each race. Game builds
 * the ground, camera, tables, sounds and signs, then makes the player and the rival with the same
 * Jumper method, and last hands them with the camera and the interface to LevelEnter, so they must
 * exist by then. The order of Race.All numbers the races: layouts, table rows, hints and names
 * follow it, so a race put in between moves those behind it in each of these.
 */
using DaroVova;
using JumpCameraAdapter = DaroVova.JumpCameraAdapter;

namespace Content.HoopsGame;

/// <summary>Two lanes on the moon, which run away from the camera: towards smaller z, as the race counts.</summary>
public static class HoopsLevels
{
    /// <summary>
    /// The layouts, the scene and the pieces in HoopsPieces share this prefix, so a change moves
    /// their paths together.
    /// </summary>
    internal const string Home = "divivezeri/darovova/";
    private const int BallLayer = 14;

    /// <summary>Before the camera; the player is 19 away.</summary>
    private const float Behind = 14;

    /// <summary>
    /// The index starts at 0 and the names at 1: the first race becomes lv1, in the path as well as
    /// in the name of the text. The JSON is written when the parcel's function is called, not while
    /// listing.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Layouts() =>
        Race.All.Select((race, i) => new Parcel($"{Home}prefab/levelcomponents/lv{i + 1}.json", _ => [new TextAsset(race.ToJson()) { Name = $"lv{i + 1}" }]));

    [Scene(Home + "prefab/levelcomponents/minigame.prefab")]
    public static void Game(Place game)
    {
        Ground(game);
        var camera = game.Group("GameCamera").At(0, 8.8f, 18.5f).Turned(180, 12).With<Camera>(eye => eye.FieldOfView = 34).With<SoundListener>()
            .With<JumpCameraAdapter>();
        // The table is one text, a line for each entry: the names of thirteen columns, three lines
        // of words, then the races from the fifth line on. ToRow gets i + 1, the same number as
        // the layout's name, and its cells have to follow the order of the columns.
        game.Group("Tables").With<StaticPool>(pool => pool.mLevelObj = new(string.Join('\n',
        [
            "#,#,id,ai_shot_interval,ai_lead4target,ai_lead3target,ai_lead2target,ai_lead1target,ai_draw_player,ai_fall1target,ai_fall2target,ai_fall3target,ai_fall4target",
            "The race", "Seconds between two throws", "How many of a hundred he hits",
            .. Race.All.Select((race, i) => race.ToRow(i + 1)),
        ])));
        game.Group("Sounds").With<SoundManager>(sounds =>
        {
            sounds.mOneShotSource = sounds.Object.GetOrAdd<SoundSource>();
            sounds.mBall_rim = game.SoundOf("goal post");
            sounds.mBall_post = game.SoundOf("goal post");
            sounds.mBall_bouncing = game.SoundOf("bounce 1");
            sounds.mBall_goal = game.SoundOf("coin cup 3");
            sounds.mWin = game.SoundOf("win short");
            sounds.mFail = game.SoundOf("oh");
            sounds.mTrampoline = game.SoundOf("trampoline");
            sounds.mBox_hit = game.SoundOf("hit hard");
            sounds.mTNT_explode = game.SoundOf("explosion 1");
            sounds.mGlass_crack = game.SoundOf("ice crack");
            sounds.mGlass_break = game.SoundOf("glass break");
        });
        game.Group("Signs").With<GameSigns>(signs => signs.Hints = [.. Race.All.Select(race => race.Hint)]);
        var player = Jumper<Player>(game, "Stickman", "runner", 1.3f, false);
        // Of wraps the finished player as a place again, so that the sign can hang on it and go
        // where it goes.
        player.Label = game.Of(player.Object).Group("Canvas").At(0, 4.1f, 0).With<TextRenderer>(text =>
            (text.Text, text.Settings) = ("You", text.Settings with { Size = 62, OutlineWidth = 9, OutlineColor = Color.Rgb(0x1B57B0) })).Part<LookCamera>();
        var rival = Jumper<AIPlayer>(game, "AIman", "tocktock", 1.15f, true);
        var guide = game.Group("Guide");
        // Each dot is a group with the ball inside, and the guide gets the groups' transforms. The
        // ball is lowered by 0.3 times its size to bring its middle to the group's own place: 0.12
        // for 0.4 here, 0.33 for 1.1 in Jumper.
        guide.With<ThrowGuide>(way => (way.Thrower, way.Dots) = (player, [.. Enumerable.Range(0, 6).Select(_ =>
        {
            var dot = guide.Group("Dot");
            dot.Put("toys/moon ball").At(0, -0.12f, 0).Sized(0.4f);
            return dot.Object.Transform;
        })]));
        game.With<LoadManager>().With<LevelEnter>(race =>
        {
            race.mPlayer = player;
            race.mAi = rival;
            race.mCameraFollow = camera.Part<DaroVovaCameraFollow>();
            race.FlyHeight = 9;
            race.Music = game.Song("toy march").Object.Get<SoundSource>()!;
            race.mBattleView = Interface(game);
        });
    }

    private static void Ground(Place game)
    {
        var ground = game.Group("Ground").Turned(180).Put("grounds/space camp").With<SceneLight>(light =>
        {
            // These are changed in place, so what is not set here, such as the fog's colour, keeps
            // its value. The evening below puts a whole new set instead.
            var air = light.Surroundings;
            air.FogStart = 40;
            air.FogEnd = 130;
            air.Sun = new(1.2f, 1.13f, 1.02f);
            air.Shade = Color.Rgb(0xC3B4F4);
            air.Bounce = Color.Rgb(0xB79FDC);
            air.ToSun = new(0.55f, 0.85f, 0.8f);
        });
        // The second half is played while the sun goes down.
        var times = game.Group("Times").With<ByLevel>(times => times.Since = [1, 6]);
        // The groups stand in the order of Since: Day from 1, Evening from 6. Day is empty because
        // the light set on the ground above is already the day's.
        times.Group("Day");
        times.Group("Evening").Hidden().With<SceneLight>(light => light.Surroundings = new()
        {
            SkyTop = Color.Rgb(0x33246E), SkyLow = Color.Rgb(0xEE9FB4), Fog = FogKind.Linear, FogColor = Color.Rgb(0xD890B8), FogStart = 40, FogEnd = 130,
            Sun = new(1.24f, 1.04f, 0.9f), Shade = Color.Rgb(0xB4A0E8), Bounce = Color.Rgb(0xC88FB8), ToSun = new(0.7f, 0.6f, 0.7f),
        });
        // The ground's own scenery goes before Sights puts other toys in. The box below is 2 high
        // about y = -1, so its top is at 0.
        ground.Object.Transform.Find("scenery")!.Object.DestroyNow();
        Sights(game);
        ground.Box(new(120, 2, 120), new(0, -1, 0));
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
        var two = Marks("Two", -243, 243);
        var three = Marks("Three", -243, 0, 243);
        bar.Picture("portraits/space rocket", 500, -14, 64, 64);
        // One a little above the track, one below.
        var icons = new[] { ("runner", 8), ("tocktock", -8) }.Select(face => bar.Picture($"portraits/{face.Item1}", 0, 0, 54, 54)
            .Part<Image>(shown => shown.Rectangle.Pin(0.5f, 0.5f).Put(-243, face.Item2, 54, 54))).ToArray();
        var tip = game.Sign("Tap to start", 60, 470, 600, 44).Object.Get<Text>()!;
        game.LevelSign("Be first at the rocket", out var level, "");
        var time = game.Label("", 0, 0, 10).Hidden().Object.Get<Text>()!;
        return bar.Part<BattleView>(view =>
        {
            view.Text_LV = level;
            view.Names = [.. Race.All.Select(race => race.Name)];
            view.Text_Tip = tip;
            view.Text_Time = time;
            view.Icon_Player = icons[0];
            view.Icon_Ai = icons[1];
            view.p2 = two;
            view.p3 = three;
        });

        SceneObject Marks(string name, params float[] places)
        {
            var row = bar.Room(name, 0, 0, 540, 40);
            // Places count from the middle of the track: 270 is half its width and 9 half a dot.
            // So -243 gives 18, and the dot's middle lies 27 from the left end, where the icons
            // begin too.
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
        // A hidden pattern, handed over below as BallPrefab. Its side is written on the ball as
        // well as on the thrower.
        var ball = man.Group("Ball").Hidden();
        // Inside this lambda look is the MakesWay part, not the group of that name above.
        ball.Put("toys/moon ball").At(0, -0.33f, 0).Sized(1.1f).With<MakesWay>(look => look.Near = Behind);
        // The ball is small and fast against thin things such as the beads of a ring, 0.09 in
        // radius. Continuous detection keeps it from passing through them between two steps.
        ball.With<SphereCollider>(round => (round.Radius, round.Surface) = (0.33f, new(0.4f, 0.55f)))
            .With<Body3D>(body => (body.Mass, body.Detection) = (0.6f, Detection.Continuous));
        ball.With<Ball>(thrown => thrown.isAI = isAI).Object.Layer = BallLayer;
        return man.Part<T>(made =>
        {
            made.isAI = isAI;
            made.mBallRoot = hands.Object.Transform;
            made.BallPrefab = ball.Object;
            made.mAnimator = model.Object.Get<ClipPlayer>()!;
            made.Look = look.Object.Transform;
            made.Jump_Height = 3.2f;
            made.Jump_CostTime = 0.75f;
            made.privotY = new(0, 0.62f, 0);
        });
    }
}
