/*
 * Builds what the levels share: Base makes the runner's scene and Finish the stretch behind a
 * level's last piece, and Common hands both to Collect. The steps of Base need their order:
 * AddCamera returns a controller without a target, AddPlayer gives it one and returns the runner,
 * and AddScreen hangs a look-ahead zone on him. Life turns the Motions table into animator states
 * whose events call PlayerAnimator back. Finish sets its things in slots and gives them to
 * TerminalPointBehaviour.
 */
using ShapeRun;
using static ShapeRun.ObstacleController;
using static ShapeRun.PlayerAnimator;

namespace Content.DoorsGame;

// What all levels have: the runner, the camera, the signs, and the finish.
public static partial class DoorsLevels
{
    private const string Greeting = "Greet";

    /// <summary>From one thing of the finish to the next.</summary>
    private const float Slot = 7;

    /// <summary>In the order of <see cref="AudioManager.AudioType"/>.</summary>
    private static readonly string[] Sounds =
        ["whistle", "crunch", "inflate", "boing", "oh", "shrink", "jump", "munch", "cheer small", "double jump", "climb", "glass break"];

    /// <summary>How each motion looks, and when it tells that it is over, that he has left the ground and come down again.</summary>
    private static readonly (AnimationType Type, string Motion, float Speed, float End, float Off, float Down)[] Motions =
    [
        (AnimationType.Walk, "walk", 1.5f, 0, 0, 0), (AnimationType.Kualan, "hop over", 1, 0.95f, 0, 0), (AnimationType.KualanFall, "trip over", 1, 0.7f, 0, 0),
        (AnimationType.Run, "run", 1.1f, 0, 0, 0), (AnimationType.Stop, "bump", 1, 1.25f, 0, 0), (AnimationType.Dance, "dance", 1, 0, 0, 0),
        (AnimationType.RightTurn, "step round", 1, 0, 0, 0),
        (AnimationType.Jump, "long jump", 1, 0.95f, 0.2f, 0.65f), (AnimationType.JumpFall, "jump in", 1, 0.7f, 0.2f, 0.6f),
        (AnimationType.Clamber, "climb over", 1, 3.95f, 0, 0),
        (AnimationType.ClamberFall, "slip down", 1, 1.5f, 0, 0), (AnimationType.SwingStart, "catch bar", 1, 0, 0, 0),
        (AnimationType.Swing, "hang along", 1, 0, 0, 0),
        (AnimationType.SwingEnd, "let go", 1, 0.55f, 0, 0), (AnimationType.DanceFat, "wobble", 1, 0, 0, 0), (AnimationType.RunFat, "trundle", 1, 0, 0, 0),
        (AnimationType.SwingFail, "slip off", 1, 0.7f, 0, 0), (AnimationType.CarefulWalk, "tiptoe", 1, 0, 0, 0),
        (AnimationType.CarefulFall, "drop in", 1, 0.7f, 0, 0),
        (AnimationType.LogBridge, "balance", 1, 0, 0, 0),
    ];

    private static SceneObject Base(Place root)
    {
        root.With<PlayerManager>();
        AddSounds(root.Group("Sounds"));
        var camera = AddCamera(root);
        var player = AddPlayer(root, camera);
        AddScreen(root, player);
        return root.Object;
    }

    /// <summary>
    /// Each state bears the name of its AnimationType, so a type without a row in Motions has no
    /// state. Only Walk and Run have a speed other than 1, and they have no events, so event times
    /// need no scaling.
    /// </summary>
    private static AnimatorController Life(Place art)
    {
        var life = new AnimatorController { Name = "Runner" };
        life.States.Add(new(Greeting, art.MotionOf("wave")));
        foreach (var (type, motion, speed, end, off, down) in Motions)
        {
            // Copied, so that the events go onto this controller's own clip and not onto the one
            // the art hands out.
            var clip = (Clip)art.MotionOf(motion).Copy();
            // The clip's name picks the call: "trip over" calls ActionEndWithEnd at 0.7, "hop
            // over" calls ActionEnd at 0.95. An end of 0 means no event. A failing motion under a
            // new name has to be listed here, or it ends like the others.
            if (end > 0) clip.AddEvent(end, clip.Name is "trip over" or "slip down" or "slip off" or "jump in" or "drop in"
                ? nameof(PlayerAnimator.ActionEndWithEnd) : nameof(PlayerAnimator.ActionEnd));
            // One check covers both events, so Off and Down belong together: the long jump leaves
            // the ground at 0.2 and lands at 0.65.
            if (off > 0) clip.AddEvent(off, nameof(PlayerAnimator.JumpStart)).AddEvent(down, nameof(PlayerAnimator.JumpOnFloor));
            // Over the top of the wall.
            if (type == AnimationType.Clamber) clip.AddEvent(2.4f, nameof(PlayerAnimator.Stride), 2.6f);
            life.States.Add(new(type.ToString(), clip) { Speed = speed });
        }

        // SwingStart has no end event; this transition leads on to Swing instead. It has to follow
        // the loop, which adds the state that Find looks for.
        life.Find(nameof(AnimationType.SwingStart))!.Transitions.Add(new(nameof(AnimationType.Swing)) { After = 1, Seconds = 0.1f });
        return life;
    }

    /// <summary>
    /// The controller comes back without a target, which AddPlayer sets. The confetti hangs under
    /// the camera and so travels with it.
    /// </summary>
    private static CameraController AddCamera(Place root)
    {
        var camera = root.Group("Camera").At(0, 3.4f, -9).Turned(0, 13).With<Camera>(eye => eye.FieldOfView = 34).With<SoundListener>();
        foreach (var x in new[] { -2.4f, 2.4f }) camera.Burst("confetti").At(x, -1, 11);
        return camera.Part<CameraController>(eye =>
        {
            eye.offset = new(0, 0.6f, 8);
            eye.rotateAlways = false;
            eye.distance = 17;
            eye.maxDistance = 17;
        });
    }

    private static PlayerController AddPlayer(Place root, CameraController camera)
    {
        // The spline moves him and not forces, hence the kinematic body. He stands still until
        // IsMoving is turned on.
        var player = root.Group("Player").With<SplineFollower>(way => way.IsMoving = false).With<Body3D>(body => body.Kind = BodyKind.Kinematic)
            .Zone(new(0.7f, 1.4f, 0.4f), new(0, 0.8f, 0));
        var ben = player.Put("close/rubber ben").Turned(168).With<BlobShadow>(spot => spot.Radius = 0.8f);
        // The Animator has to come first, because PlayerAnimator is given it by looking it up on
        // ben.
        ben.With<Animator>(animator => animator.Controller = Life(root)).With<PlayerAnimator>(made => made.animator = ben.Object.Get<Animator>()!)
            .With<RubberBody>();
        // Off at first, which leaves his body to the animator; the runner gets it below as
        // activeRagdoll.
        ben.With<Figure>(figure =>
        {
            figure.Enabled = false;
            figure.Rises = false;
            figure.Mass = 60;
        });
        // A point 1.5 above his feet that moves with him. The camera uses this one object both as
        // target and as rotationSpace.
        var target = player.Group("CameraTarget").At(0, 1.5f, 0).Object;
        camera.target = target;
        camera.rotationSpace = target;
        // Comes last, since it picks up the components added above; one that was missing would be
        // stored as null without any error here. The effects keep their order, leaves at 0 and
        // chips at 1.
        var runner = player.Part<PlayerController>(made =>
        {
            made._playerAnimator = ben.Object.Get<PlayerAnimator>()!;
            made.activeRagdoll = ben.Object.Get<Figure>()!;
            made._pathFollower = player.Object.Get<SplineFollower>()!;
            made.cameraController = camera;
            made.skinnedMeshRenderer = ben.Object.Get<RubberBody>()!;
            made.cameraTarget = target;
            made.particleSystems = [.. new[] { "leaves", "chips" }.Select(effect => player.Burst(effect).At(0, 1.3f, 0.3f).Object.GetBelow<Emitter>()!)];
        });
        return runner;
    }

    private static void AddScreen(Place root, PlayerController player)
    {
        var widgets = root.Widgets;
        // The Picture starts with the first of these and the tip gets the whole array, so their
        // order matters to both.
        var sprites = new[] { "sugar pane", "gift" }.Select(toy => root.SpriteOf($"portraits/{toy}")).ToArray();
        var screen = root.Room("Runner", 0, 0, 720, 1280);
        screen.Object.Get<Rectangle>()!.Fill();
        var guide = screen.Room("Guide", 0, 0, 720, 1280);
        var hand = widgets.Show(guide.Object.Transform, "hint/point", "Hand");
        hand.Rectangle.Pin(0.5f, 0).Put(-112, 112, 116, 96);

        var progress = widgets.Show(screen.Object.Transform, "pill/dark", "ProgressBG");
        progress.Rectangle.Pin(0.5f, 1).Put(0, -118, 380, 38);
        var fill = widgets.Show(progress.Transform, "bar/energy", "Progress");
        fill.Rectangle.At(112, 8, 256, 22);
        fill.Kind = ImageKind.Filled;
        fill.FillMethod = FillMethod.Horizontal;
        fill.FillOrigin = FillOrigin.Left;
        fill.Fill = 0;
        var level = widgets.Label(progress.Transform, "Level", 20, Color.White, TextAlignment.MiddleCenter);
        level.Rectangle.At(6, 4, 104, 30);
        screen.With<UIManager>(signs => (signs.GuideImage, signs.levelNumText) = (guide.Object, level));

        // What comes next in the finish.
        var next = widgets.Show(screen.Object.Transform, "pill/night", "Next");
        next.Rectangle.Pin(1, 1).Put(-20, -170, 132, 132);
        var picture = widgets.Show(next.Transform, sprites[0], "Picture");
        picture.Rectangle.At(10, 10, 112, 112);
        next.Object.SetActive(false);
        // A child of the player, so it stays 12 ahead of him and meets things before he does. With
        // slots 7 apart, it touches one while he is still 5 away from the one before.
        root.Of(player.Object).Group("Tip").At(0, 1, 12).With<Body3D>(body => body.Kind = BodyKind.Kinematic)
            .Zone(new(1, 1, 0.6f))
            .With<TipColController>(tip =>
            {
                tip.TipNode = picture;
                tip.playerController = player;
                tip.sprites = sprites;
            });
    }

    private static void AddSounds(Place place)
    {
        var sources = Sounds.Select(sound => place.Sound(sound).Object.Get<SoundSource>()!).ToArray();
        place.With<AudioManager>(manager => manager.audioSources = sources);
    }

    /// <summary>Five things across the way, and between them food on both sides, so that each can still be passed.</summary>
    private static SceneObject Finish(Place root)
    {
        // The flags stand at 3.7 to each side, just off the boards, which end at 3.5.
        var gate = root.Group("Start");
        foreach (var x in new[] { -Half - 0.2f, Half + 0.2f }) gate.Put("toys/flag").At(x, 0, 0).Sized(1.9f);
        gate.Group("Line").Zone(new(2 * Half, 3, 0.3f), new(0, 1.5f, 0))
            .With<ObstacleController>(line => line.obstacleType = ObstacleType.End1);
        // The boards run to 56, so that the bakers at 45 and the cake at 46.5 have ground under
        // them.
        Board(root, Land.Kitchen with { Board = 0xF49A8A }, 0, FinishLength + 14);
        for (var i = 0; i < 3; i++) root.Put("toys/finish line").At((i - 1) * 2.33f, 0, 0.4f).Sized(0.585f);
        // At 38, behind the last slot at 34.
        Mark(root, ObstacleType.BeforeNode, FinishLength - 4);
        var end = root.Part<TerminalPointBehaviour>();
        // Gives 6, 13, 20, 27 and 34. The arrays below all follow this order, so one index means
        // the same slot in each.
        var slots = Enumerable.Range(0, 5).Select(i => i * Slot + 6).ToArray();
        end.glassDoors = [.. slots.Select(z =>
        {
            var pane = root.Group("Pane").At(0, 0, z);
            AddPane(pane);
            return pane.Object;
        })];
        // Each box stands right where a pane stands, so showing both in one slot would run them
        // into each other.
        end.boxs = [.. slots.Select(z =>
        {
            var box = Obstacle(root.Group("Box").At(0, 0, z), ObstacleType.Wall2, -HopAhead, 2.2f);
            for (var i = -2; i <= 2; i++) box.Put("toys/gift").At(i * 1.42f, 0, 0).Sized(1.2f);
            return box.Object;
        })];
        // Burger and cucumber share a spot 3.4 before their slot, about halfway from the one
        // before: the second pair lies at 9.6, between 6 and 13.
        end.endHambuage = [.. slots.Select(z => Food(root, true).At(0, 0.1f, z - 3.4f).Object)];
        end.endCucumber = [.. slots.Select(z => Food(root, false).At(0, 0.1f, z - 3.4f).Object)];
        // Has to follow the panes, boxes and food, as it reaches only what is there by now. The
        // cake comes later and is given its layer directly.
        PutAhead(root);
        root.Put("toys/big cake").At(0, 0, FinishLength + 4.5f).Sized(1.2f).Object.SetLayer(CameraController.AheadLayer);
        foreach (var (toy, x) in new[] { ("chef", -3f), ("baker", 3f) })
            root.Put($"toys/{toy}").At(x, 0, FinishLength + 3).Turned(180 - x * 8).Plays("cheer").Feels(Engine.Mood.Grin);
        return root.Object;
    }
}
