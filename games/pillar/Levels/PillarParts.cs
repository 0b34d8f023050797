/*
 * Builds the scenes that the levels of the tower race share: the game itself, and three
 * surroundings that differ only in their ground and places. Game calls the methods that add
 * templates, tower, camera and screen, and each of them hands the objects it has made to the
 * scripts that drive them. What is copied during play waits in a hidden group; ChanBall, for one,
 * takes its racers from there through TemplatesScr.
 */
using PillarRace;
using Toys;
using static Toys.Palette;
using Outline = Toys.Outline;

namespace Content.PillarGame;

/// <summary>What all levels share: the tower, the knives, the racers, the camera and what stands on the screen.</summary>
public static class PillarParts
{
    private const string Folder = "divivezeri/pillarrace/prefab/levelcomponents/";
    private const float KnifeSize = 1.3f, RacerSize = 1.5f;

    /// <summary>From a racer's feet to his middle.</summary>
    private const float Middle = 0.92f;

    /// <summary>The first one is the usual one.</summary>
    private static readonly int[] Tints = [0xFFD54A, 0x7BE04A, 0x35D6E8, 0x4F7BFF, 0xB46BFF, 0xFF6BB5, 0xFF8A3D];

    /// <summary>What the knives of each style end with.</summary>
    private static readonly Action<ToyBuilder>[] Ends =
    [
        static end => end.Ball(.15f).Plastic(White),
        static end => end.Box(.26f, .26f, .26f, .04f).Plastic(White),
        static end => end.Plate(Outline.Star(.22f).Rounded(.03f), .14f, .03f).Plastic(White),
        static end => end.Ring(.15f, .06f).Turn(x: 90).Plastic(White),
        static end => end.Crystal(6, (.14f, -.16f), (.2f, 0), (0, .2f)).Plastic(White),
        static end => end.Ball(.13f, .13f, .13f).Plastic(White).Row(2, x: .16f),
    ];

    [Scene(Folder + "minigame.prefab")]
    public static void Game(Place game)
    {
        game.With<PillarRaceLevelEnter>().With<SoundManager>(sounds => sounds.clipCommonList =
            [.. new[] { "knife pull", "knife hit", "ricochet", "trampoline", "boing", "hurt", "crowd cheer", "sad" }.Select(game.SoundOf)]);
        AddTemplates(game);
        AddTower(game);
        AddCamera(game);
        var burst = game.Group("Win");
        Effect(burst, "confetti").Sized(1.6f);
        Effect(burst, "stars");
        game.With<FirstManager>(manager => manager.wineff = burst.Object);
        AddScreen(game);
    }

    [Scene(Folder + "objectroot.prefab")]
    public static void Around(Place root) => root.Group("Surroundings");

    /// <summary>
    /// A new MyGameManager is made only for its list. Each entry gives one view: x, y and z are a
    /// position, W is a turn in degrees.
    /// </summary>
    [Scene(Folder + "scene1.prefab")]
    public static void Snow(Place root) => AddViews(root, "peaks", new MyGameManager().xuedi);

    [Scene(Folder + "scene2.prefab")]
    public static void Roofs(Place root) => AddViews(root, "roofs", new MyGameManager().zisechangj);

    [Scene(Folder + "scene3.prefab")]
    public static void Fair(Place root) => AddViews(root, "candy fair", new MyGameManager().youlechangj);

    /// <summary>However the place is put and turned, its good side is behind the tower, with other things before it.</summary>
    private static void AddViews(Place root, string ground, Vector4[] places)
    {
        for (var i = 0; i < places.Length; i++)
        {
            // The inverse of the place: once the root stands at x, y, z and is turned by W, both
            // cancel and the view is back at the origin, unturned. For (3, 0, 5) with W 180 the
            // offset is (3, 0, 5); the root's turn makes it (-3, 0, -5), and its position brings
            // that to zero.
            var back = Rotation.FromEuler(0, -places[i].W, 0);
            var view = root.Group($"View {i + 1}").Turned(-places[i].W).Hidden();
            view.Object.Transform.LocalPosition = Vector3.Transform(-places[i].AsVector3(), back);
            view.Put($"grounds/{ground}");
            view.Put("toys/knife pillar foot").At(0, -0.9f, 0).Sized(1.05f);
            // Each further view has its clouds 2 to the right and 1 higher, so the first cloud
            // goes from x -9 to -7.
            foreach (var (x, y, z, size) in new[] { (-9f, 9.5f, 14f, 1.5f), (-3f, 13f, 18f, 2f) })
                view.Put("toys/cloud").At(x + i * 2, y + i, z).Turned(160).Sized(size);
        }
    }

    private static void AddTemplates(Place game)
    {
        var hidden = game.Group("Templates").Hidden();
        var tints = Tints.Select(tint =>
        {
            // A copy for each tint, so that each keeps its own colour and the loaded material
            // stays as it was.
            var paint = (Engine.Material)game.Art<Engine.Material>("materials/lit").Copy();
            paint.Color = Color.Rgb(tint);
            return paint;
        }).ToArray();
        game.With<TemplatesScr>(templates =>
        {
            templates.ballobj = Racer(hidden).Object;
            templates.chacao = Mark(hidden, "Own mark", 1, Player);
            templates.chacaoai = Mark(hidden, "Their mark", -1, Enemy);
            // Both lists run over Ends, so one index means the same style whole and broken; a new
            // end lengthens both.
            templates.daomo = [.. Enumerable.Range(0, Ends.Length).Select(style => Knife(hidden, style))];
            templates.daoposui = [.. Enumerable.Range(0, Ends.Length).Select(style => Broken(hidden, style))];
            templates.huaeff1 = Spark(hidden, "sparks");
            templates.huaeff2 = Spark(hidden, "hit");
            templates.tuoweiArr = tints;
        });
    }

    private static Place Racer(Place hidden)
    {
        // Hidden itself, not only through its group: ChanBall copies it to another parent and sets
        // qiutype before showing it, and BallScr.OnCreate reads qiutype to choose the look.
        var racer = hidden.Group("Racer").Hidden().With<SphereCollider>(feet => feet.Radius = 0.25f);
        racer.With<Body3D>(body =>
        {
            body.Drag = 2.5f;
            // Between jumps BallScr takes away its speed and gravity, and a body so still could
            // otherwise fall asleep.
            body.CanSleep = false;
            // Only up and down is left to physics. BallScr sets x and the rival's half turn
            // through the transform.
            body.Frozen = Axes.MoveX | Axes.MoveZ | Axes.TurnX | Axes.TurnY | Axes.TurnZ;
        });
        var blue = racer.Put("toys/blue hopper").At(0.12f, Middle, -0.2f).Turned(158).Sized(RacerSize);
        // BallScr.Onset turns the rival by 180, so z 0.2 and -14 degrees come out as -0.2 and 166,
        // close to the blue one's -0.2 and 158. Each racer carries both looks and BallScr hides
        // one.
        var red = racer.Put("toys/red hopper").At(0.12f, Middle, 0.2f).Turned(-14).Sized(RacerSize);
        // Holds only the stars here; BallScr.OnCreate adds a scared copy of the look that is in
        // use.
        var caught = racer.Group("Caught");
        Effect(caught, "stars").At(0, 1.6f, 0);
        var streak = racer.Group("Streak").At(0.1f, Middle, 0).With<TrailRenderer>(trail =>
        {
            trail.Seconds = 0.35f;
            trail.Look.StartWidth = 1.1f;
            trail.Look.EndWidth = 0.2f;
            trail.Look.StartColor = Color.Rgb(0xFFD54A).Fade(0.7f);
            trail.Look.EndColor = Color.Rgb(0xFFD54A).Fade(0);
        });
        // BallScr colours these emitters by the rank of the landing before it shows the group, so
        // the colour set here does not last.
        var burst = racer.Group("Burst");
        Effect(burst, "burst").At(0, 0.3f, -0.4f).Sized(1.4f);
        return racer.With<BallScr>(ball =>
        {
            ball.rig = racer.Object.Get<Body3D>()!;
            ball.ball1 = blue.Object;
            ball.ball2 = red.Object;
            ball.zhappp = caught.Object;
            ball.doubleeff = streak.Object;
            ball.douBaoff = burst.Object;
        });
    }

    private static SceneObject Knife(Place hidden, int style)
    {
        // The zone belongs on the knife's root, because BallScr looks for DaoziScr on the very
        // object that its feet have touched.
        var knife = hidden.Group($"Knife {style + 1}")
            .Zone(new(1.3f, 0.08f, 0.5f), new(0.7f, 0, 0));
        var blue = Look("blue");
        var red = Look("red");
        var end = knife.Sculpt("End", Ends[style], 1.5f).At(1.2f, 0, 0);
        knife.Group("Knife_Trail").At(0.6f, 0, 0).With<TrailRenderer>(trail =>
        {
            trail.Seconds = 0.12f;
            trail.Look.StartWidth = 0.22f;
            trail.Look.EndWidth = 0;
        });
        return knife.With<DaoziScr>(scr =>
        {
            scr.blue = blue;
            scr.red = red;
            scr.daocai = end.Object.Get<MeshRenderer>()!;
        }).Object;

        SceneObject Look(string side) => knife.Put($"toys/{side} step knife").At(0.06f, 0, 0).Turned(-90).Sized(KnifeSize).Object;
    }

    private static SceneObject Broken(Place hidden, int style)
    {
        var broken = hidden.Group($"Broken {style + 1}").With<DaoEff>();
        broken.Sculpt("Blade", static piece => piece.Box(.6f, .1f, .3f, .03f).Metal(White), 1);
        broken.Sculpt("Handle", static piece => piece.Box(.7f, .22f, .4f, .06f).Plastic(White), 1).At(0.6f, 0, 0);
        broken.Sculpt("End", Ends[style], 1).At(1.1f, 0, 0);
        return broken.Object;
    }

    private static SceneObject Mark(Place hidden, string name, int side, ToyColor paint)
    {
        var mark = hidden.Group(name);
        mark.Sculpt("Frame", frame => frame.Box(.06f, .34f, .74f, .04f).At(.78f * side, .25f).Light(paint), 1);
        return mark.Object;
    }

    private static SceneObject Spark(Place hidden, string effect)
    {
        var spark = hidden.Group($"Hit {effect}").With<HuaEffScr>();
        Effect(spark, effect);
        return spark.Object;
    }

    /// <summary>Plays whenever it is switched on.</summary>
    private static Place Effect(Place parent, string name)
    {
        var effect = parent.Put($"effects/{name}");
        foreach (var emitter in effect.Object.GetAllBelow<Emitter>(true))
        {
            // Both settings are needed to use one effect again and again: BallScr switches the
            // same burst on at each high jump and off a second later.
            emitter.PlaysWhenEnabled = true;
            emitter.End = EmitterEnd.Stay;
        }

        return effect;
    }

    private static void AddTower(Place game)
    {
        var tower = game.Group("Tower");
        var pieces = game.Group("Tower pieces").Hidden();
        var top = tower.Group("Top");
        var crown = top.Put("toys/climbing tower top").At(0, 0.48f, 0);
        var quarters = Enumerable.Range(1, 3).Select(i => tower.Sculpt($"Quarter {i}", ring =>
        {
            ring.Lathe((.8f, .36f), (.92f, .4f), (.92f, .6f), (.8f, .64f)).Plastic(Marigold);
            // Subtracting half of i - 1 centres the row of stars on 190 degrees: two stand at 181
            // and 199, three at 172, 190 and 208. The division must be by a float, or two stars
            // would stand at 190 and 208.
            for (var star = 0; star < i; star++)
                ring.Plate(Outline.Star(.11f).Rounded(.02f), .06f, .02f).At(y: .5f, z: .93f).Turn(y: 190 + (star - (i - 1) / 2f) * 18).Plastic(White);
        }, 2).Object).ToArray();
        tower.With<GeziInstaned>(grid =>
        {
            grid.drum = pieces.Put("toys/climbing tower").Object;
            grid.mark = pieces.Put("toys/climbing tower mark").Object;
            grid.zhongdian = top.Object;
            // Found by name, so the art of the tower's top must keep a child called "bell".
            grid.bell = crown.Object.Transform.Find("bell")!;
            grid.baifen1 = quarters[0];
            grid.baifen2 = quarters[1];
            grid.baifen3 = quarters[2];
        });
    }

    /// <summary>The tower is in the middle, before the start and after it.</summary>
    private static void AddCamera(Place game)
    {
        var rig = game.Group("Camera").At(-1.96f, 3, -15.4f);
        // The offset of 1.96 undoes that of the rig, which leaves the eye at x 0 and z -10.4,
        // straight before the tower.
        var eye = rig.Group("Eye").At(1.96f, 0, 5).With<Camera>(camera => camera.FieldOfView = 50).With<SoundListener>();
        rig.With<CameraControl>();
        var rays = eye.Flat("skin/effect/rays").At(0, 0, 24).Sized(11).With<SpriteRenderer>(light => light.Color = Color.Rgb(0xFFE07A).Fade(0.5f));
        game.With<FirstManager>(manager => manager.rays = rays.Object);
    }

    private static void AddScreen(Place game)
    {
        game.Touch<EventClick>();
        game.Picture("skin/pill/dark", 284, 110, 152, 46);
        var life = game.Picture("portraits/blue hopper", 384, 113, 40, 40);
        life.Object.Get<Image>()!.Color = Color.Rgb(0x4A3F66);
        life.Picture("portraits/blue hopper", 0, 0, 40, 40);
        game.Group("Lives").With<BallNumber>(lives => lives.qiuimg = life.Object.Get<Image>()!);

        var way = game.Picture("skin/pill/dark", 30, 330, 18, 560);
        // Lies 3 inside the dark pill on all sides, hence 12 by 554 in 18 by 560, and fills from
        // the bottom as the climb goes up.
        var done = game.Picture("skin/pill/cream", 33, 333, 12, 554)
            .Part<Image>(bar =>
            {
                bar.Kind = ImageKind.Filled;
                bar.FillMethod = FillMethod.Vertical;
                bar.FillOrigin = FillOrigin.Bottom;
            });
        // This scene serves levels without a rival too, so his face is made in any case.
        var rival = Face("red");
        var own = Face("blue");
        way.With<JingDuTiao>(bar =>
        {
            bar.tiao = done;
            bar.rival = rival;
            bar.own = own;
        });

        var words = game.Room("Combo", 260, 330, 200, 90);
        // BallScr calls ShowCombo with 1 to 4, and there are as many words. They share one spot:
        // the room begins at 260, so a sign from -100 with a width of 400 is centred on 360, the
        // middle of the screen.
        foreach (var word in new[] { "Nice!", "Great!", "Wow!", "Perfect!" }) words.Sign(word, -100, 0, 400, 60);
        words.With<ComboScr>();

        var first = Hint("Press");
        // Made with an empty label, like the first one; only the tip brings its own words.
        var second = Hint("Race");
        var tip = Hint("Tip", "Let go before he lands");
        first.Picture("skin/hint/touch", 266, 850, 130, 130);
        first.Picture("skin/hint/point", 329, 913, 151, 125);
        game.Group("Hints").With<TishiScr>(hints =>
        {
            hints.tishi1 = first.Object;
            hints.tishi2 = second.Object;
            hints.tip = tip.Object;
        });

        // Centred on x 39, the middle of the bar, and on y 892, about at its foot, where the climb
        // begins.
        Rectangle Face(string side) => (Rectangle)game.Picture($"portraits/{side} hopper", 15, 868, 48, 48).Object.Transform;

        Place Hint(string name, string text = "")
        {
            var hint = game.Room(name, 0, 0, 720, 1280);
            hint.HintPill(150, 1172, 420);
            hint.Label(text, 210, 1172, 340, 60).With<Text>(shown => shown.Color = Color.White);
            return hint;
        }
    }
}
