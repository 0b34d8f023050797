/*
 * Builds the two racers and the scene that runs a race, as trees of places with components hung on
 * them. Both racers come from one method, which puts the parts of all levels under the vehicle at
 * once, hidden, so that wearing a part can be a matter of showing a group by its name. What exists
 * comes from BuggyTables.Parts and the shapes from ShowPart, WheelOf and AddBody, which the
 * pick-ups on the road use as well. The race scene gets its tables first, then the camera with its
 * flight, then the screen, and the GameManager last.
 */
using PartsRace;

namespace Content.BuggyGame;

// Who races, and what stands round it.
public static partial class BuggyLevels
{
    /// <summary>A vehicle's toys are half as large as it is here.</summary>
    private const float Size = 2;

    /// <summary>
    /// The player type decides more than the figure does: RealRunner also brings the motor hum and
    /// the particle effects, and AIRunner brings AIPlayer in their place.
    /// </summary>
    [Scene(Folder + "elements/runner.prefab")]
    public static void Runner(Place root) => AddRunner(root, "race ace", PlayerType.RealRunner);

    [Scene(Folder + "elements/airunner.prefab")]
    public static void AiRunner(Place root) => AddRunner(root, "biker", PlayerType.AIRunner);

    /// <summary>
    /// Both racers share this tree, so a name or a place changed here changes for both. The toy
    /// names a figure below "close/".
    /// </summary>
    private static void AddRunner(Place root, string toy, PlayerType type)
    {
        root.Object.Layer = LayerDefine.LAYER_PLAYER;
        root.With<Walker>(walker =>
        {
            walker.Radius = 1.3f;
            walker.Height = 3.6f;
            walker.StepHeight = 0.5f;
            // The walker minds the ground alone; what lies on the road is met through the zone
            // below.
            walker.Mask = LayerDefine.LAYERMASK_GROUND;
        });
        // Kinematic, so that forces do not push the racer about. The zone is 3 high round a middle
        // at 1.7, so it spans 0.2 to 3.2 and stays clear of the road.
        root.With<Body3D>(body => body.Kind = BodyKind.Kinematic)
            .Zone(new(2.8f, 3, 3), new(0, 1.7f, 0));
        // What hangs below is doubled, so an axle at z 0.95 ends up 1.9 from the middle of the
        // root.
        var vehicle = root.Group("Vehicle").Sized(Size);
        // The index starts at 0 and the part levels at 1, so the order of these names is the
        // level: Wooden is 1, Carbon 3, Water 4 and Snow 5. A new name has to stand at the place
        // of its level.
        foreach (var (level, group) in new[] { "Wooden", "Steel", "Carbon", "Water", "Snow" }.Index())
        {
            var style = vehicle.Group(group);
            foreach (var (kind, partLevel, _, _) in BuggyTables.Parts)
            {
                // A style walks the whole table and keeps the rows of its own level: Steel, at
                // index 1, keeps the frame, wheels and engine of level 2. Bodies are left out
                // because they get a group of their own further down.
                if (partLevel != level + 1 || kind == CollectableType.Body) continue;
                if (kind == CollectableType.Wheels)
                    foreach (var (axle, z) in new[] { ("WheelFront", 0.95f), ("WheelBack", -0.95f) })
                    {
                        // Wheels are placed here and not by ShowPart, which puts down a single
                        // one: a vehicle needs two axles, each hidden as one group, with a wheel
                        // at either side.
                        var wheels = style.Group(axle).At(0, 0.5f, z).Hidden();
                        foreach (var (side, x) in new[] { ("LeftWheel", -0.82f), ("RightWheel", 0.82f) })
                            wheels.Put(WheelOf(partLevel)).Named(side).At(x, 0, 0);
                    }
                else
                {
                    var part = style.Group(NameOf(kind)).Hidden();
                    // The paint name goes unread here, since ShowPart uses it for bodies alone and
                    // those were skipped above.
                    ShowPart(part, kind, partLevel, "");
                    // The hum belongs to the engine's own group, so the player's vehicle has three
                    // of them, one for each engine level, and they are hidden and shown with their
                    // engines.
                    if (kind == CollectableType.Engine && type == PlayerType.RealRunner)
                        part.Sound("motor loop 2").With<Hum>(hum => (hum.FullSpeed, hum.Loudest) = (40, 0.7f));
                }
            }
        }

        var bodies = vehicle.Group("Bodies");
        // These group names are the ones that Pick writes into PartName, so both have to change
        // together. BodyPart5 has no row in the parts table; AddBody gives it the wing that bodies
        // get from level 3 on.
        foreach (var level in new[] { 1, 2, 3, 5 }) AddBody(bodies.Group($"BodyPart{level}").Hidden(), level, "Body_Color");
        // The group is enlarged 150 times and the toy shrunk by as much, so the toy ends at 0.95
        // within the vehicle, or 1.9 with Size. Anything else hung on Figure has to be shrunk
        // likewise.
        var figure = vehicle.Group("Figure").At(0, 0, -0.2f).Sized(150);
        figure.Put($"close/{toy}").Sized(0.95f / 150).With<Animator>(animator => animator.Controller = Life(root));
        vehicle.With<VehicleController>();

        root.With<PlayerMove>(move => move.cameraTurnZoom = 3).With<PlayerCollectable>().With<PlayerAnimator>().With<PlayerFadeOut>();
        root.With<PlayerAudioManager>(sounds =>
        {
            sounds.collectableAudio = Sound("power up");
            sounds.nosAudio = Sound("rocket start");
            sounds.obstacleAudio = Sound("crash");
        });
        if (type == PlayerType.RealRunner) AddEffects(root);
        else root.With<AIPlayer>();
        root.With<Player>(player =>
        {
            player.RunnerType = type;
            player.nosCoefficient = 1.4f;
            player.nosTime = 1.6f;
        });

        // Adds a sound to the root and hands back its component, because the fields above want the
        // source and not the place. The exclamation mark relies on Sound having put a SoundSource
        // there.
        SoundSource Sound(string name) => root.Sound(name).Object.Get<SoundSource>()!;
    }

    /// <summary>
    /// Names the group of a part below its style: WaterSkis becomes "Skis", while Frame keeps its
    /// own name. Renaming one breaks whatever finds the group by name.
    /// </summary>
    private static string NameOf(CollectableType kind) => kind switch
    {
        CollectableType.WaterPropeller => "Propeller", CollectableType.WaterSkis => "Skis", CollectableType.SnowTracks =>
            "Tracks", CollectableType.SnowPlough => "Plough", _ => kind.ToString(),
    };

    /// <summary>
    /// There are five states but triggers for two of them. Running and Driving can be entered from
    /// any state, blending for 0.12 seconds; the others have no transition here, so they are
    /// reached by playing the state itself.
    /// </summary>
    private static AnimatorController Life(Place art)
    {
        var life = new AnimatorController { Name = "Racer" };
        foreach (var (name, motion) in new[] { ("Waiting", "idle"), ("Running", "run"), ("Driving", "drive"), ("Cheering", "cheer"), ("Falling", "fall") })
            life.States.Add(new(name, art.MotionOf(motion)));
        foreach (var name in new[] { "Running", "Driving" })
        {
            // Parameter, condition and state share one name, so setting the trigger "Driving"
            // leads to the state "Driving".
            life.Parameters.Add(new(name, ParameterKind.Trigger));
            life.FromAnywhere.Add(new(name, new Condition(name)) { Seconds = 0.12f });
        }

        return life;
    }

    /// <summary>
    /// The effects are reached in two ways, so both have to be kept: some are groups with telling
    /// names, such as "NosParticles", and the water and snow ones are handed to
    /// PlayerEffectController as lists.
    /// </summary>
    private static void AddEffects(Place root)
    {
        var updown = root.Group("UpDown Particles");
        updown.Burst("stars").Named("ArrowsUp").At(0, 3, 0);
        updown.Burst("shine").Named("GlowUp").At(0, 2, 0).Sized(2);
        var drift = root.Group("Turn Drift Particles");
        foreach (var x in new[] { -1.6f, 1.6f }) Trail(drift.Group("Dust").At(x, 0.3f, -2), "dust", 26, 1.2f);
        // Showing this group does not light the flames yet, because its trails do not play when
        // enabled; they have to be started too.
        var boost = root.Group("NosParticles").Hidden();
        foreach (var x in new[] { -0.7f, 0.7f }) Trail(boost.Group("Flame").At(x, 1.3f, -2.8f), "flame-1", 40, 1.1f);
        root.With<PlayerEffectController>(effects =>
        {
            // The two "Up" trails lie low behind the vehicle, at height 0.2 and z -2, and the two
            // "Down" ones in front, at 1.6 and z 1.
            effects.waterUpParticle = [Trail(root.Group("Spray").At(0, 0.2f, -2), "drop", 50, 0.5f)];
            effects.waterDownParticle = [Trail(root.Group("Splashes").At(0, 1.6f, 1), "drop", 30, 0.6f)];
            effects.snowUpParticle = [Trail(root.Group("Powder").At(0, 0.2f, -2), "soft-dot", 40, 0.8f)];
            effects.snowDownParticle = [Trail(root.Group("Crumbs").At(0, 1.6f, 1), "snowflake", 24, 0.7f)];
        });
    }

    /// <summary>
    /// Turns a place into a looping emitter that waits to be started, and returns its object, which
    /// is what the effect lists hold. The size given is the largest: 1.2 makes bits from 0.72 to
    /// 1.2.
    /// </summary>
    private static SceneObject Trail(Place at, string picture, float rate, float size)
    {
        at.With<Emitter>(trail =>
        {
            trail.Loops = true;
            trail.PlaysWhenEnabled = false;
            trail.Rate = rate;
            trail.Lifetime = (0.3f, 0.6f);
            trail.Speed = (2, 5);
            trail.Size = (size * 0.6f, size);
            trail.Angle = 30;
            trail.Radius = 0.3f;
            // Drops are pulled down by 9, and the other pictures, snowflakes among them, drift up
            // by 1. The test is on the picture's name, so a drop under another name would rise.
            trail.Pull = new(0, picture == "drop" ? -9 : 1, 0);
            trail.Pictures = [at.SpriteOf("skin/effect/" + picture)];
        });
        return at.Object;
    }

    [Scene(Folder + "elements/game.prefab")]
    public static void Game(Place game)
    {
        // Both properties build a new table when they are read, so they are read once here and
        // kept in the pool.
        game.With<StaticPool>(tables => (tables.mLevelObj, tables.mPartObj) = (BuggyTables.Levels, BuggyTables.PartTable));
        // This pose is also that of the Idle clip and of the last key of the flight. The three
        // have to agree, or the camera jumps when the flight ends.
        var camera = game.Group("Camera").At(-1.5f, 9.8f, -17).Turned(0, 20).With<Camera>(eye => eye.FieldOfView = 44).With<SoundListener>();
        camera.With<Animator>(animator => animator.Controller = Flight()).With<FollowCamera>().With<CameraAnimatorController>();
        // The streaks start in a flat box 10 ahead of the camera, turned round to fly back at it.
        // The slowest and shortest-lived goes 26 * 0.3 = 7.8 and ends before the lens, the fastest
        // 40 * 0.5 = 20, well past it.
        camera.Group("Wind").At(0, 0, 10).With<Emitter>(wind =>
        {
            wind.Loops = true;
            wind.PlaysWhenEnabled = false;
            wind.Rate = 14;
            wind.Speed = (26, 40);
            wind.Lifetime = (0.3f, 0.5f);
            wind.Size = (0.06f, 0.12f);
            wind.Source = EmitterSource.Box;
            wind.Extent = new(16, 10, 0.1f);
            wind.SourceTurn = new(0, 180, 0);
            wind.IsLocal = true;
            wind.Stretch = 0.12f;
            wind.FollowsWay = true;
            wind.Color = Color.White.Fade(0.5f);
        });
        var ui = game.Group("UI").With<Canvas>(canvas => canvas.Order = 20).With<CanvasScaler>().With<CanvasRaycaster>();
        AddScreen(ui);
        game.With<GameManager>();
    }

    /// <summary>It passes her face, with the other one behind her, and sinks at her back.</summary>
    private static AnimatorController Flight()
    {
        // It is the length of the clip, the last key of the moving curves and the time of the
        // event. It has to stay above 1.2, the key before the last.
        const float Seconds = 1.8f;
        var rest = new Clip("Idle", 1, true);
        var flight = new Clip("Start", Seconds);
        rest.Add("", "Position", Curve.Constant(-1.5f), Curve.Constant(9.8f), Curve.Constant(-17))
            .Add("", "Turn", Curve.Constant(20), Curve.Constant(0), Curve.Constant(0));
        // The camera starts 15 ahead and 3 up, turned by 167 degrees so that it looks back, and
        // ends 17 behind and 9.8 up with no turn to the side.
        flight.Add("", "Position", Curve.Smooth((0, -6), (0.6f, -10), (1.2f, -6.5f), (Seconds, -1.5f)),
            Curve.Smooth((0, 3), (0.6f, 3.6f), (1.2f, 6.5f), (Seconds, 9.8f)), Curve.Smooth((0, 15), (0.6f, 5), (1.2f, -10), (Seconds, -17)));
        flight.Add("", "Turn", Curve.Smooth((0, 2), (0.6f, 3), (1.2f, 17), (Seconds, 20)), Curve.Smooth((0, 167), (0.6f, 134), (1.2f, 38), (Seconds, 0)),
            Curve.Constant(0));
        // The event calls the method by its name at the last moment of the flight. Start and
        // Single play the same clip, so both of them send it.
        flight.AddEvent(Seconds, nameof(CameraAnimatorController.OnAnimatorComplete));
        var life = new AnimatorController { Name = "Flight" };
        life.States.Add(new("Idle", rest));
        foreach (var name in new[] { "Start", "Single" }) life.States.Add(new(name, flight));
        foreach (var name in new[] { "Idle", "Start", "Single" })
        {
            life.Parameters.Add(new(name, ParameterKind.Trigger));
            // No blend, so the camera cuts to the new clip; a blend would draw it across from the
            // resting pose to the far start of the flight.
            life.FromAnywhere.Add(new(name, new Condition(name)) { Seconds = 0 });
        }

        return life;
    }

    private static void AddScreen(Place ui)
    {
        var widgets = ui.Widgets;
        var screen = ui.Object.Transform;
        var guide = ui.Room("guide", 0, 0, 720, 1280);
        var hand = widgets.Show(guide.Object.Transform, "hint/point", "Hand");
        hand.Rectangle.Pin(0.5f, 0).Put(-90, 130, 120, 100);
        hand.Object.Add<GuideHand>().Way = new(180, 0);
        var tips = widgets.Show(guide.Object.Transform, "pill/night", "Tips");
        tips.Rectangle.Pin(0.5f, 1).Put(0, -174, 420, 52);
        widgets.Label(tips.Transform, "Green makes faster, red slower", 23, Color.White, TextAlignment.MiddleCenter).Rectangle.Fill(12, 0, 12, 0);
        tips.Object.Add<Tips>();

        var progress = widgets.Show(screen, "pill/dark", "Progress");
        progress.Rectangle.Pin(0.5f, 1).Put(0, -118, 400, 38);
        var level = widgets.Label(progress.Transform, "1", 21, Color.White, TextAlignment.MiddleCenter);
        level.Rectangle.At(8, 4, 34, 30);
        var trough = widgets.Show(progress.Transform, "bar/trough", "Way");
        trough.Rectangle.At(46, 8, 340, 22);
        var fill = widgets.Show(trough.Transform, "bar/energy", "Done");
        // With the pivot on the left edge, a change of width lets the bar grow to the right. It
        // starts as wide as its trough, 340, and LevelView is given both rectangles.
        fill.Rectangle.Pivot = new(0, 0.5f);
        fill.Rectangle.At(0, 0, 340, 22);

        var speed = widgets.Show(screen, "pill/night", "Speed");
        speed.Rectangle.Pin(0, 0).Put(24, 30, 150, 84);
        var number = widgets.Label(speed.Transform, "0", 46, Color.White, TextAlignment.MiddleCenter);
        number.Rectangle.At(0, 4, 150, 54);
        widgets.Label(speed.Transform, "km/h", 19, Color.Rgb(0xCFC4F2), TextAlignment.MiddleCenter).Rectangle.At(0, 52, 150, 24);
        ui.Room("Level", 0, 0, 720, 1280)
            .With<LevelView>(view =>
            {
                view.levelText = level;
                view.speedText = number;
                view.progressBg = trough.Rectangle;
                view.progress = fill.Rectangle;
            });

        // Both signs take the same place, 60 from either side of a screen 720 wide, and EndType
        // tells them apart: 1 is a lost race and 2 a won one.
        foreach (var (type, text) in new[] { (1, "Oh no!"), (2, "First!") })
            ui.Sign(text, 60, 376, 600, 92).Named(text).With<GameEndView>(view => view.EndType = type);
    }
}
