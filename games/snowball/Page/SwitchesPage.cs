/*
 * Builds a small yard in which one lever drives a row of tweens between two end values, while a
 * flag and a pine move on looping curves of their own. Build sets up camera, floor and canvas,
 * then collects the tweens from Toys and Pictures and binds them all to the lever. A second button
 * raises an event that Snowman listens to, and the explosion there throws the presents about.
 * Dragging a finger turns the camera. Try plays all this through on a stage and checks positions,
 * so it depends on the places and times set here.
 */
using Kit;
using ZizuVere;
using static Engine.Stage;

namespace Client.Games;

/// <summary>Everything that a template can let go from one end to the other, or along a curve, without a line of code.</summary>
internal sealed class SwitchesPage : Page
{
    private const float Seconds = 0.8f;

    public override string Name => "switches";

    public override string About => "toys, pictures, light and music that go from one end to the other at a switch; a snowman who scatters his presents";

    public override Tile Tile => new("Switch Yard", "snowman", "ice");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        using var _ = world.Use();
        var eye = world.Create<Camera>("Camera");
        eye.FieldOfView = 34;
        eye.Transform.Position = new(0, 8.2f, -18);
        eye.Transform.Euler = new(17, 0, 0);
        eye.Object.Add<TrailingCamera>();
        // The box is 2 high and its middle lies 1 below the ground, so its top is at height 0,
        // where the toys stand.
        var floor = Put(world, "grounds/snow road", Vector3.Zero, 0).Add<BoxCollider>();
        floor.Size = new(60, 2, 60);
        floor.Offset = new(0, -1, 0);
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world).Transform;
        // Needs the TrailingCamera added above, which the drag handler fetches from the eye.
        LookRound(canvas, eye);
        Sway(world);
        Snowman(world);
        var time = widgets.PictureLabel(canvas, "", 26);
        time.Rectangle.At(210, 1060, 300, 40);
        time.CallLater(() => time.Content = $"Open for {TextUtils.SecToTime((int)world.Clock.Time)}", 0, 1);

        var lever = widgets.Button(canvas, "Switch", Tone.Marigold, new(300, 100)).Object;
        ((Rectangle)lever.Transform).At(40, 1120, 300, 100);
        var side = lever.Add<UIButtonSwitch>();
        foreach (var show in Toys(world).Concat(Pictures(world, widgets, canvas)))
        {
            // The methods are bound by name, so whatever Toys and Pictures return must have an In
            // and an Out; renaming those breaks the lever without a compile error.
            side.On.Bound.Add(show, "In");
            side.Off.Bound.Add(show, "Out");
        }

        var scatter = widgets.Button(canvas, "Scatter", Tone.Plum, new(300, 100)).Object;
        ((Rectangle)scatter.Transform).At(380, 1120, 300, 100);
        // The button knows nothing of the snowman: the event name alone joins it to the listener
        // set up in Snowman, and both must use the same one.
        scatter.Add<UIButton>().eventName = Events.UI_OPTIONS_OPEN;
    }

    private static Component[] Toys(World world)
    {
        // Kept in a variable because two tweens, volume and pitch, work on this one source; a
        // second call would start a second march.
        var music = Music(world);
        // The tween must sit on the object that has the renderer, which may be below the toy's
        // root.
        var igloo = Put(world, "toys/igloo", new(3.4f, 0, 5)).GetBelow<MeshRenderer>()!.Object;
        var paint = Between<TweenMaterialValue, Vector4>(igloo, new(1, 0.75f, 0.7f, 1), Vector4.One);
        paint.valueName = "_Color";
        return
        [
            Between<TweenPosition, Vector3>(Put(world, "toys/penguin", new(-2.8f, 0, 1)), new(-2.8f, 1.6f, 1), new(-2.8f, 0, 1)),
            Between<TweenRotation, Vector3>(Put(world, "toys/captain", new(0, 0, 1.6f)), new(0, 540, 0), new(0, 180, 0)),
            Between<TweenScale, Vector3>(Put(world, "toys/bear", new(2.8f, 0, 1)), new(1.4f), new(0.8f)),
            Between<TweenActive, float>(Put(world, "toys/campfire", new(-1.4f, 0, -1.6f)), 1, 0),
            Between<TweenIntensity, float>(Sun(world), 1, 0.7f),
            paint,
            Lamp(Put(world, "toys/street lamp", new(-2.4f, 0, 4.4f)).GetBelow<MeshRenderer>()!),
            Between<TweenAudioVolume, float>(music, 0.6f, 0),
            Between<TweenAudioPitch, float>(music, 1, 0.7f),
        ];
    }

    private static Component[] Pictures(World world, Widgets widgets, Transform canvas)
    {
        var pictures = new[] { "star", "heart", "crown" }.Select((icon, i) =>
        {
            var picture = widgets.Show(canvas, world.Assets.Get<Sprite>($"skin/icon/{icon}"), icon);
            picture.Rectangle.At(190 + i * 130, 150, 90, 90);
            return picture.Object;
        }).ToArray();
        return
        [
            Between<TweenAlpha, float>(pictures[0], 1, 0.2f),
            Between<TweenColor, Color>(pictures[1], Color.Rgb(0xE8473F), Color.Rgb(0x2F86F0)),
            Between<TweenSize, Vector2>(pictures[2], new(120, 120), new(60, 60)),
        ];
    }

    /// <summary>What moves along a curve, whatever the lever says.</summary>
    private static void Sway(World world)
    {
        var flag = Put(world, "toys/flag", new(4, 0, 3)).Add<FXRotationCurve>();
        // Swings 30 to either side of 180, the angle at which Put sets toys facing by default.
        flag.curve = Wave(150, 210);
        flag.duration = 2;
        flag.loop = true;
        flag.y = true;
        var pine = Put(world, "toys/pine", new(-4.2f, 0, 4)).Add<FXScaleCurve>();
        pine.curve = Wave(0.95f, 1.06f);
        pine.duration = 1.6f;
        pine.loop = true;
    }

    /// <summary>In a ring of presents that a bang scatters.</summary>
    private static void Snowman(World world)
    {
        var snowman = Put(world, "toys/snowman", new(1.4f, 0, -1.6f));
        var ring = world.Create<LineRenderer>("Ring", snowman.Transform);
        ring.Transform.LocalPosition = new(0, 0.05f, 0);
        ring.Look.Color = Color.Rgb(0xE8473F);
        ring.Object.Add<FXLineRendererCircle>().Radius = 1.1f;
        for (var i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            // Eight presents stand 45 degrees apart, 1.2 from the snowman: for i = 2 sin is 1 and
            // cos is 0, so that one is at X 2.6, Z -1.6. This is within both the blast radius of
            // 2.5 and the trigger radius of 2.
            var present = Put(world, "toys/gift", snowman.Transform.Position + new Vector3(sin, 0, cos) * 1.2f);
            present.Transform.LocalScale = new(0.45f);
            present.Add<BoxCollider>().Offset = new(0, 0.5f, 0);
            present.Add<Body3D>();
        }

        var bang = snowman.Add<FXExplosion>();
        bang.radius = 2.5f;
        bang.forceRange = new(200, 420);
        bang.upward = 0.6f;
        EventManager.StartListening(Events.UI_OPTIONS_OPEN, bang.Explode);
        // The presents start inside this sphere, so one that is thrown farther than 2 leaves it
        // and sets off the stars where it is at that moment.
        var around = world.Create<SphereCollider>("Around", snowman.Transform);
        around.Radius = 2;
        around.IsTrigger = true;
        around.Object.Add<ColliderTriggerEventReceiver>().onTriggerExit += present => world.Effects.Play("stars", present.Transform.Position);
    }

    /// <summary>With a finger.</summary>
    private static void LookRound(Transform canvas, Camera eye)
    {
        var look = new SceneObject("Look", typeof(Rectangle), typeof(TouchArea), typeof(InputManager));
        look.Transform.SetParent(canvas, keepPose: false);
        // First among the canvas's children, so that this area, which fills the canvas, does not
        // lie over the buttons.
        look.Transform.SetAsFirst();
        ((Rectangle)look.Transform).Fill();
        EventManager.StartListening(Events.INPUT_POINTER_MOVE, () =>
        {
            // The event's data must be a Vector2, or the cast throws. Only X is used: 0.1 turns
            // the eye by 12 about the yard's middle.
            eye.Transform.RotateAround(Vector3.Zero, Vector3.UnitY, ((Vector2)EventManager.GetData(Events.INPUT_POINTER_MOVE)!).X * 120);
            // Comes after the turn, since the trailing camera has to be given the new position.
            eye.Get<TrailingCamera>()!.Settle(eye.Transform.Position);
        });
    }

    private static void Try(Stage stage)
    {
        // Takes the penguin for granted as the one thing with a TweenPosition; another one in the
        // yard could be found in its place.
        var penguin = stage.World.Find<TweenPosition>()!;
        var present = stage.World.FindAll<Body3D>().First().Transform;
        stage.Seconds(1);
        // 190 is the middle of the lever, 40 + 300 / 2, and 530 further down that of the scatter
        // button, 380 + 300 / 2. Move the buttons and these presses miss.
        stage.Press(190, 110);
        // Must be longer than the 0.8 a tween takes, or the penguin is still on its way when it is
        // checked.
        stage.Seconds(2);
        Expect(penguin.Transform.Position.Y > 1.5f, "The penguin is up.");
        stage.Drag(new(300, 700), new(420, 700));
        Expect(MathF.Abs(stage.World.MainCamera!.Transform.Position.X) > 1, "One sees the yard from aside.");
        stage.Press(190, 110);
        stage.Seconds(2);
        Expect(penguin.Transform.Position.Y < 0.1f, "And down again.");
        var before = present.Position;
        stage.Press(530, 110);
        stage.Seconds(1);
        Expect(Vector3.Distance(before, present.Position) > 0.3f, "The presents fly.");
    }

    private static SceneObject Put(World world, string toy, Vector3 place, float turn = 180) =>
        world.Instantiate(world.Assets.Get<SceneObject>(toy), place, Rotation.FromEuler(0, turn, 0));

    /// <summary>
    /// Both directions take the same time, and the start is at the Out end. Values must be structs,
    /// which is why Lamp sets up its materials by itself.
    /// </summary>
    private static T Between<T, TValue>(SceneObject thing, TValue valueIn, TValue valueOut) where T : TwoEnds<TValue> where TValue : struct
    {
        var made = thing.Add<T>();
        made.valueIn = valueIn;
        made.valueOut = valueOut;
        made.timeIn = Seconds;
        made.timeOut = Seconds;
        made.startState = StartStateType.Out;
        return made;
    }

    /// <summary>
    /// Highest halfway and back at low in the end, so a loop goes round without a jump.
    /// </summary>
    private static Curve Wave(float low, float high) => new(new CurveKey(0, low), new CurveKey(0.5f, high), new CurveKey(1, low));

    /// <summary>It glows when it is on.</summary>
    private static TweenMaterial Lamp(MeshRenderer shown)
    {
        var lamp = shown.Object.Add<TweenMaterial>();
        // The glow is set on a copy; set on the lamp's own material, it would show at both ends.
        var glowing = (Material)shown.Material!.Copy();
        glowing.Values.Set("_EmissionColor", new Color(0.3f, 0.22f, 0.05f));
        lamp.valueIn = glowing;
        lamp.valueOut = shown.Material;
        lamp.startState = false;
        return lamp;
    }

    private static SceneObject Sun(World world) => world.Find<SceneLight>()!.Object;

    private static SceneObject Music(World world)
    {
        var source = world.Create<SoundSource>("Music");
        source.Sound = world.Assets.Get<Sound>("songs/toy march");
        source.Loops = true;
        source.Play();
        return source.Object;
    }
}
