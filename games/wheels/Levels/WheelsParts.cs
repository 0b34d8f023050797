/*
 * Builds what every race is made of: the main scene with camera, slate, sounds and managers, the
 * three places, the finish, and the cars of the player and the rivals. Methods marked as scenes
 * fill one prefab each, while Cars gives one parcel per car from the tables of paints and drivers.
 * Game makes the camera, the slate and the hidden Spares group first, then helpers put templates
 * there and hand their objects or meshes to the managers. Setup code often fetches a component
 * added just before it, so the order of the With calls has to hold.
 */
using Kesh.MiniGameBase;
using Toys;
using ZozovevaReved;
using static Toys.Palette;
using Mood = Engine.Mood;

namespace Content.WheelsGame;

/// <summary>What all races share: the cars and their drivers, the slate, the places and the end.</summary>
public static class WheelsParts
{
    private const string Folder = "divivezeri/zozovevareved/prefab/levelcomponents/";
    /// <summary>
    /// Thickness is the radius of a bar's collider, a little less than the 0.105 that is drawn. Yaw
    /// is shared by the camera and the far ground, so that both turn together. Early moves the
    /// burst back from the line and its effects forward again.
    /// </summary>
    private const float Thickness = 0.08f, Yaw = -80, Early = 2.5f;

    /// <summary>Height of the axles over the lane, at the start.</summary>
    private const float Stand = 0.82f;

    /// <summary>The slate's units of the rules, in those of its picture.</summary>
    private const float ChalkUnit = 0.64f / 215;

    /// <summary>The rival drives behind the player, and higher.</summary>
    public static readonly Vector3 RivalLane = new(-3.6f, 2.55f, 0);

    /// <summary>Who drives the cars of the rival.</summary>
    public static readonly string[] Rivals = ["punk", "grandmother", "postman", "clown", "king"];

    /// <summary>
    /// Both the player's line and the line of the guide get this through ChalkLine, so the lesson
    /// looks like what is drawn.
    /// </summary>
    private static readonly Color Chalk = Color.Rgb(0xFCE24F);

    /// <summary>One for each <see cref="SoundType"/>.</summary>
    private static readonly string[] Sounds =
    [
        "pencil loop", "countdown", "countdown go", "winch loop", "splash", "paddle loop", "ice slide loop", "block", "trampoline", "crown", "sizzle",
        "crowd cheer", "crowd groan", "propeller loop",
    ];

    /// <summary>The cars of the player.</summary>
    private static readonly ToyColor[] Paints = [0x2FB6A8, 0x7A6BE0, Player, 0x4DA85A, 0x3C4A8C];

    /// <summary>What players show of themselves. The last one is kept back.</summary>
    private static readonly string[] Portraits = ["fox", "owl", "frog", "cat", "bear", "penguin", "tiger", "duck"];

    /// <summary>What a driver says who leads, and one who follows.</summary>
    private static readonly (string Sign, ToyColor Color)[] Leads =
        [("smile", Marigold), ("thumb-up", Player), ("crown", Marigold), ("heart", Cherry), ("rocket", Player)],
        Follows = [("frown", Player), ("broken-heart", Cherry), ("eye", 0x6B5A8E), ("warning", Marigold), ("question", Player)];

    /// <summary>
    /// Level stays an empty group here and is handed on as parentObj. Crown, slate and spares are
    /// made before CJManager, because its setup is given all three.
    /// </summary>
    [Scene(Folder + "game.prefab")]
    public static void Game(Place game)
    {
        var crown = game.Put("toys/crown").Sized(1.05f).Hidden();
        var (eye, slate) = AddCamera(game);
        var level = game.Group("Level");
        // Templates lie here. The group is hidden so that they don't show in the race, while the
        // managers hold references to them.
        var spares = game.Group("Spares").Hidden();

        // The source comes before the manager, because the manager's setup fetches it from the
        // same object. Clips keep the order of Sounds, so a new sound has to go at the place of
        // its SoundType.
        game.Group("Sounds").With<SoundSource>(voice => voice.PlaysWhenEnabled = false).With<SoundManager>(sounds =>
            (sounds.clipCommonList, sounds.audioSource) = ([.. Sounds.Select(game.SoundOf)], sounds.Object.Get<SoundSource>()!));
        var timer = game.Sign("", 440, 156, 250, 84).Object.Get<Text>()!;
        game.Group("Countdown").With<CountDown>(count => count.textTimer = timer);
        AddEffects(game.Group("Effects"), spares);
        game.With<ZozovevaRevedLevelEnter>(enter => enter.parentObj = level.Object).With<UIController>().With<UIPlayerInfo>();
        game.With<CJManager>(scene =>
        {
            scene.Material = game.Art<Engine.Material>("materials/lit");
            // A piece is a whole object with a collider. Joint, Spoke and HubLook are bare meshes,
            // which MeshOf takes from objects sculpted into the spares.
            scene.Tire_Cube = Piece(spares);
            scene.Joint = MeshOf(spares, "Joint", static joint => joint.Ball(.105f).Paint(White), 1.5f);
            scene.Spoke = MeshOf(spares, "Spoke", static spoke => spoke.Can(.035f, 1).Turn(z: 90).Metal(Steel), 1);
            scene.HubLook = MeshOf(spares, "Hub", static hub => hub.Ball(Rider.Hub, Rider.Hub, Rider.Hub).Metal(Steel), 2);
            scene.Slate = slate;
            scene.wangguan = crown.Object;
            scene.icons = [.. Portraits.Select(static name => $"portraits/{name}").Select(game.SpriteOf)];
            scene.emoji = Bubble(spares);
            scene.AiName = NameTag(spares);
        });
        game.Group("Car").With<TireCreate>(car =>
        {
            car.Camera_player = eye;
            // The side distance is the x of the camera in AddCamera, and 2.9 is its height of 3.72
            // less the 0.82 of Stand. Change them together, or the view no longer starts where the
            // offset puts it.
            car.CameraOffset = new(17.94f, 2.9f, -2.4f);
            car.TiresRayDuration = 40;
        });
        var riders = game.Group("Riders").With<GameDetermine>();
        riders.Group("Middle");
        riders.Group("Player's start");
        // End takes the rival's finish line from RivalLane too, so his start and his finish stay
        // in one lane.
        riders.Group("Rival's start").At(RivalLane.X, RivalLane.Y, 0);

        var pill = game.HintPill(160, 1176, 400).Hidden();
        var tip = pill.Label("", 64, 0, 310, 60).Part<Text>(text => text.Color = Color.White);
        game.With<GroundTip>(guide => (guide.Words, guide.Pill) = (tip, pill.Object));
    }

    /// <summary>
    /// The three places differ only in the ground that AddPlace puts under them.
    /// </summary>
    [Scene(Folder + "scene1.prefab")] public static void Harbour(Place place) => AddPlace(place, "harbour");
    [Scene(Folder + "scene2.prefab")] public static void Canyon(Place place) => AddPlace(place, "canyon");
    [Scene(Folder + "scene3.prefab")] public static void Snow(Place place) => AddPlace(place, "snow road");

    /// <summary>
    /// The player's line is at z 0, with negative z before it. Of the two gates, the one at -1
    /// carries the burst and the one at 1.6, beyond the line, carries ReachEnd. Both stand at x
    /// -1.8, half of RivalLane.X, so they have to move if that lane does.
    /// </summary>
    [Scene(Folder + "end.prefab")]
    public static void End(Place end)
    {
        foreach (var at in new[] { Vector3.Zero, RivalLane })
        {
            end.Sculpt("Line", static line =>
            {
                // Ten white boxes, 0.23 wide, run from x -1.035 to 1.035. Odd ones lie half a unit
                // further on than even ones, which leaves gaps like those of a chequered flag.
                for (var i = 0; i < 10; i++) line.Box(.23f, .02f, .5f, 0).At(i * .23f - 1.035f, .07f, i % 2 * .5f - .25f).Cloth(White);
            }, 0.5f).At(at.X, at.Y, 0);
            end.Put("toys/flag").At(at.X - 1.45f, at.Y, 0).Turned(60).Sized(1.2f);
        }

        // Both speak when the middle of the player's car is at the place of the burst: before its nose is at the line, where the race ends.
        var burst = end.Group("Burst").At(0, 0, -Early);
        // The burst's origin is at z -2.5, and adding Early here brings the confetti and the stars
        // back to the line itself.
        burst.Put("effects/confetti").At(0, 1.5f, Early).Sized(1.4f);
        burst.Put("effects/stars").At(0, 2, Early);
        Gate(end.Group("First"), -1).With<EndEffect>(first => first.effect = burst.Object);

        var win = end.Room("Win", 110, 1020, 500, 120);
        win.Of(win.Widgets.Cloth(win.Object.Transform, "First!", 46, Tone.Marigold).Object).With<Image>(cloth => cloth.Rectangle.At(60, 34, 380, 84));
        // The stars are 60 wide and start at 150, 220 and 290, so the middle one is centred on
        // 250, half the width of the room. They start hidden.
        for (var i = 0; i < 3; i++)
            win.Picture("skin/icon/star", 150 + 70 * i, i == 1 ? -34 : -18, 60, 60).With<Image>(star => star.Color = Color.Rgb(0xFFC83D)).Hidden();
        var lose = end.Room("Lose", 110, 1020, 500, 120);
        lose.Of(lose.Widgets.Cloth(lose.Object.Transform, "Second", 42, Tone.Plum).Object).With<Image>(cloth => cloth.Rectangle.At(80, 34, 340, 84));
        lose.Picture("skin/icon/cloud", 110, -52, 90, 90).With<Image>(cloud => cloud.Color = Color.White);
        // The drops centre on 128, 155 and 182, and the cloud on 110 + 45 = 155, so they hang
        // evenly below it.
        for (var i = 0; i < 3; i++) lose.Picture("skin/icon/drop", 117 + 27 * i, 18, 22, 22).With<Image>(drop => drop.Color = Color.Rgb(0x6EC3F2)).Hidden();
        var first = (Rectangle)win.Object.Transform;
        var second = (Rectangle)lose.Object.Transform;
        Gate(end.Group("Stop"), 1.6f).With<ReachEnd>(reach =>
        {
            reach.Win = first;
            reach.Lose = second;
            // Win and Lose are made with the same rectangle, so the position of the first serves
            // for both. The rival's two positions are that one moved by 724 and by 460.
            reach.PlayerHalf = first.AnchoredPosition;
            reach.RivalHalf = first.AnchoredPosition + new Vector2(0, 724);
            reach.RivalFirst = first.AnchoredPosition + new Vector2(0, 460);
        });

        // Across both lanes.
        static Place Gate(Place gate, float z) => gate.At(-1.8f, 2, z)
            .Zone(new(8, 14, 0.3f));
    }

    /// <summary>
    /// The number in a prefab's name is the place in its table plus one: the third paint is
    /// player3, the clown is ai4. Reordering a table therefore changes who is found under a name.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> Cars() =>
    [
        .. Paints.Select((paint, i) => Parcel.Of($"{Folder}player{i + 1}.prefab", car => AddPlayer(car, paint))),
        .. Rivals.Select((driver, i) => Parcel.Of($"{Folder}ai{i + 1}.prefab", car => AddCar(car, driver, Enemy, Mood.Usual))),
    ];

    /// <summary>
    /// AddCar returns the car group and not the model, so the sound and its Hum sit on the moving
    /// body.
    /// </summary>
    private static void AddPlayer(Place model, ToyColor paint) =>
        AddCar(model, "pilot", paint, Mood.Smile).Sound("roll wood loop").With<Hum>(hum => hum.FullSpeed = 2.5f);

    /// <summary>
    /// Below it are the crates on which it stands before it has wheels, the car, and the front and back axle; a car has its driver as the
    /// fourth child, an axle two mounts for wheels.
    /// </summary>
    private static Place AddCar(Place model, string driver, ToyColor paint, Mood mood)
    {
        // The crates stand at the z of the axles, 0.88 before and behind the middle. Turning by
        // axle * 14 gives about 12 degrees one way in front and the other way behind, so they
        // don't look lined up.
        var crates = model.Group("Crates");
        foreach (var axle in new[] { -0.88f, 0.88f })
            foreach (var side in new[] { -0.5f, 0.5f }) crates.Put("toys/crate").At(side, 0, axle).Turned(axle * 14).Sized(0.64f);
        // The body starts kinematic, so it rests at Stand until other code changes its kind. The
        // frozen axes leave it height, the way along the road and nodding about x, which keeps it
        // in its lane and upright.
        var car = model.Group("car").At(0, Stand, 0).With<Body3D>(body =>
        {
            body.Kind = BodyKind.Kinematic;
            body.Mass = 2;
            body.Drag = 0.5f;
            body.CanSleep = false;
            body.Frozen = Axes.MoveX | Axes.TurnY | Axes.TurnZ;
        });
        car.Object.Layer = ZozovevaRevedEnter.WheelLayer;
        car.Object.Tag = "tag5";
        car.With<BoxCollider>(shell =>
        {
            shell.Size = new(1, 0.4f, 2.1f);
            shell.Offset = new(0, 0.36f, 0);
            shell.Surface = new(0.1f);
        });
        // Nose, soapbox and question mark are added in this order to make the driver the fourth
        // child. A new child has to come after him.
        car.Group("Nose").At(0, 0.3f, 1.2f);
        car.Sculpt("Soapbox", Vehicles.Soapbox, main: paint).At(0, -0.56f, 0);
        var question = car.Put("toys/question mark").At(0, 2.1f, -0.2f).Turned(90).Sized(0.9f);
        var rider = car.Put($"close/{driver}").At(0, 0.14f, -0.22f).Turned(62).Sized(0.98f).Feels(mood);
        rider.With<Animator>(life => life.Controller = Life(car));
        // It is placed by the measures of the car, then hung below the driver's head so that a
        // crown there follows his movements. The head must exist in each driver's model.
        var crown = car.Group("Crown place").At(0, 1.9f, -0.22f);
        crown.Object.Transform.SetParent(rider.Object.Transform.FindDeep("head"));
        rider.With<ManNode>(man =>
        {
            man.head = crown.Object.Transform;
            man.Question = question.Object;
            man.Usual = mood;
        });
        foreach (var (name, z) in new[] { ("front", 0.88f), ("back", -0.88f) })
        {
            // An axle is a sibling of the car, with a body of its own. The hinge about x lets it
            // spin and ties it to the car's body, which must exist by now.
            var axle = model.Group(name).At(0, Stand, z).With<Body3D>(body =>
            {
                body.Kind = BodyKind.Kinematic;
                body.Mass = 1;
                body.Drag = 0.5f;
                body.SpinDrag = 0;
                body.CanSleep = false;
                // The centre of mass is set on the axle itself, so it turns about its own middle.
                body.CenterOfMass = Vector3.Zero;
                body.Frozen = Axes.MoveX | Axes.TurnY | Axes.TurnZ;
            }).With<HingeJoint>(hinge => (hinge.Axis, hinge.Other) = (Vector3.UnitX, car.Object.Get<Body3D>()!));
            // Whatever is drawn, the hub rolls.
            axle.Object.Layer = ZozovevaRevedEnter.WheelLayer;
            axle.With<SphereCollider>(hub => (hub.Radius, hub.Surface) = (Rider.Hub, new(1)));
            // The quarter turn lays the x of a drawing along the road, so a shape drawn flat on
            // the slate stands as a wheel that rolls forward.
            foreach (var side in new[] { 0.9f, -0.9f }) axle.Group("Mount").At(side, 0, 0).Turned(-90);
        }

        return car;
    }

    /// <summary>A driver waits, drives, and is glad or sad.</summary>
    private static AnimatorController Life(Place art)
    {
        // Other code drives this by the names of the parameters, so they must not be renamed here
        // alone.
        var life = new AnimatorController { Name = "Driver" };
        foreach (var name in new[] { "Start", "Dash", "Win", "Lose" }) life.Parameters.Add(new(name, ParameterKind.Bool));
        life.States.Add(new("Wait", art.MotionOf("idle"), new AnimatorTransition("Drive", new Condition("Start"))));
        life.States.Add(new("Drive", art.MotionOf("drive")));
        life.States.Add(new("Win", art.MotionOf("cheer")));
        life.States.Add(new("Lose", art.MotionOf("sad")));
        // Win and Lose can be entered from any state, so a driver need not have reached Drive for
        // the end to show.
        foreach (var end in new[] { "Win", "Lose" }) life.FromAnywhere.Add(new(end, new Condition(end)));
        return life;
    }

    /// <summary>What stands in the place of one stretch of a drawn line, and of one corner.</summary>
    private static SceneObject Piece(Place spares)
    {
        // The bar is the first child and the joint the second. The bar has the collider and is on
        // the wheel layer, while the joint is only drawn and starts hidden.
        var piece = spares.Group("Tire_Cube");
        var bar = piece.Sculpt("Bar", static bar => bar.Can(.105f, 1).Turn(z: 90).Paint(White), 2).With<CapsuleCollider>(shape =>
        {
            // Direction 0 is the x axis, along which the bar was turned.
            shape.Direction = 0;
            shape.Radius = Thickness;
            shape.Surface = new(1);
        });
        bar.Object.Layer = ZozovevaRevedEnter.WheelLayer;
        piece.Sculpt("Joint", static joint => joint.Ball(.105f).Paint(White), 1.5f).Hidden();
        return piece.Object;
    }

    /// <summary>
    /// The sculpted object stays in the spares, and only its mesh is returned. The recipe has to
    /// yield a renderer with a mesh.
    /// </summary>
    private static Mesh MeshOf(Place spares, string name, Action<ToyBuilder> recipe, float detail) =>
        spares.Sculpt(name, recipe, detail).Object.Get<MeshRenderer>()!.Mesh!;

    /// <summary>
    /// Each effect is a copy of its own in the spares, so one picture can serve in two sizes, as
    /// splash does with 0.5 and 1.3. Short ones get HideEff, long ones loop instead.
    /// </summary>
    private static void AddEffects(Place effects, Place spares)
    {
        effects.With<EffControl>(all =>
        {
            all.iceeff = Short("freeze", 0.5f);
            all.magmaeff = Short("sparks", 0.7f);
            all.magmaeffbomb = Short("explosion", 0.5f);
            all.watereff = Short("splash", 0.5f);
            all.gowatereff = Short("splash", 1.3f);
            all.groundeff = Short("dust", 0.9f);
            all.wall1eff = Short("chips", 0.7f);
            all.wall2eff = Short("dust", 0.7f);
            all.wall3eff = Short("sparks", 0.6f);
            all.flyeff = Long("wave", 0.5f, 0);
            all.rusheff = Long("fire", 0.7f, -100);
        });

        SceneObject Short(string effect, float size)
        {
            var made = Make(effect, size);
            made.With<HideEff>();
            return made.Object;
        }

        SceneObject Long(string effect, float size, float turn)
        {
            // Make comes first, as it sets how all emitters start and end. Looping is then added
            // for the long ones.
            var made = Make(effect, size).Turned(0, turn);
            foreach (var emitter in made.Object.GetAllBelow<Emitter>(true)) emitter.Loops = true;
            return made.Object;
        }

        Place Make(string effect, float size)
        {
            var made = spares.Put($"effects/{effect}").Sized(size);
            foreach (var emitter in made.Object.GetAllBelow<Emitter>(true))
            {
                // Emitters stay when they have played and start when they are enabled, so
                // switching the object on is enough to play it again.
                emitter.End = EmitterEnd.Stay;
                emitter.PlaysWhenEnabled = true;
            }

            return made;
        }
    }

    /// <summary>Says one of ten things when it is told to, and is then empty again.</summary>
    private static SceneObject Bubble(Place spares)
    {
        // Length of each sign's clip in seconds. The curve below and the return to empty both
        // depend on it.
        const float Shown = 2.4f;
        var all = spares.Group("Emoji");
        var bubble = all.Group("Bubble").At(-1.25f, 2.2f, -0.8f);
        bubble.Flat("skin/bubble/speech", 4, 1.1f, 0.95f);
        bubble.Flat("skin/bubble/speech-tail-down", 5).At(0.24f, -0.52f, -0.01f);
        var life = new AnimatorController { Name = "Emoji" };
        life.Parameters.AddRange([new("isLead", ParameterKind.Whole), new("MeMeID", ParameterKind.Whole)]);
        // The empty state holds the bubble at scale zero, so nothing shows between two signs.
        var nothing = Curve.Constant(0);
        var empty = new AnimatorState("empty", new Clip("empty", 0.1f).Add("", "Scale", nothing, nothing, nothing));
        life.States.Add(empty);
        // It swells to 1.2 in 0.18 seconds, settles at 1 by 0.3, holds until 2.25 and is gone at
        // 2.4.
        var grows = Curve.Flat((0, 0), (0.18f, 1.2f), (0.3f, 1), (Shown - 0.15f, 1), (Shown, 0));
        foreach (var (leads, signs) in new[] { (1, Leads), (2, Follows) })
            for (var i = 0; i < signs.Length; i++)
            {
                // The name serves as state, as clip and as the path to the child whose Active the
                // clip sets, so all of them must use the same string.
                var name = $"{leads} {i + 1}";
                // Each sign starts hidden and its own clip shows it. The shifts pack three
                // channels into one number: 6B, 5A and 8E become 0x6B5A8E.
                bubble.Flat($"skin/icon/{signs[i].Sign}", 6).At(0, 0.03f, -0.02f).Sized(1.7f).Named(name).Hidden()
                    .With<SpriteRenderer>(sign => sign.Color = Color.Rgb(signs[i].Color.Red << 16 | signs[i].Color.Green << 8 | signs[i].Color.Blue));
                // Both numbers must match: isLead 2 with MeMeID 3 shows the eye. Signs count from
                // one, so zero matches none. While both still match, empty leads to the same sign
                // again, so they have to be set back.
                empty.Transitions.Add(new(name, new Condition("isLead", Test.Is, leads), new("MeMeID", Test.Is, i + 1)) { Seconds = 0 });
                life.States.Add(new(name, new Clip(name, Shown).Add("", "Scale", grows, grows, grows).Add(name, "Active", Curve.Constant(1)),
                    AnimatorTransition.AtEnd("empty")));
            }

        bubble.With<Animator>(player => player.Controller = life);
        return all.Object;
    }

    /// <summary>
    /// The text is sized so that 100 of its units are 0.42 of the scene's. The first portrait is in
    /// place from the start.
    /// </summary>
    private static SceneObject NameTag(Place spares)
    {
        var tag = spares.Group("Name tag");
        tag.Group("Name").At(2.3f, 0.75f, -0.6f).With<TextRenderer>(text =>
        {
            text.UnitsPerMeter = 100 / 0.42f;
            text.Color = Color.White;
            text.Order = 5;
            text.Settings.OutlineWidth = 14;
            text.Settings.OutlineColor = Look.Ink;
        });
        tag.Flat($"portraits/{Portraits[0]}", 5).Sized(0.4f);
        return tag.Object;
    }

    private static void AddPlace(Place place, string ground)
    {
        // The light's direction is a vector of its own, which turning the group doesn't change, so
        // it is turned by the same Yaw below.
        var land = place.Group("Far").At(2.97f, -2, 0).Turned(Yaw).With<Horizon>(far => far.Ahead = 2.64f).Put($"grounds/{ground}");
        // The sun turns with it.
        var air = land.Object.Get<SceneLight>()!.Surroundings;
        air.ToSun = Vector3.Transform(air.ToSun, Rotation.FromEuler(0, Yaw, 0));
        var sky = place.Group("Sky").With<SkyBoxMove>();
        // There is no chance in this ring: remainders of i vary the clouds, so each build gives
        // the same sky. Gaps go 1.25, 1.25 and 0.5 steps, heights run from 5.4 to 8.1 and sizes
        // from 1.3 to 2.05.
        for (var i = 0; i < 26; i++)
        {
            var (sin, cos) = MathF.SinCos((i + i % 3 * 0.25f) * MathF.Tau / 26);
            sky.Put("toys/small cloud").At(sin * 38, 5.4f + i * 5 % 7 * 0.45f, cos * 38)
                .Turned(MathF.Atan2(sin, cos) * 180 / MathF.PI).Sized(1.3f + i % 4 * 0.25f);
        }
    }

    /// <summary>
    /// The slate is a child of the camera, so it keeps its place on the screen while the camera
    /// follows the car.
    /// </summary>
    private static (Transform Eye, Drawline Slate) AddCamera(Place game)
    {
        var eye = game.Group("Camera").At(17.94f, 3.72f, -1.6f).Turned(Yaw, 8).With<Camera>(camera => camera.FieldOfView = 34).With<SoundListener>();
        var slate = eye.Group("Slate").At(0, -1.62f, 10);
        slate.Sculpt("Board", static board =>
        {
            board.Box(3.2f, 1.72f, .1f, .04f).At(z: .05f).Cloth(0x3A2F6E);
            board.Box(3.3f, .13f, .2f, .06f).At(y: .85f).Wood(Plank);
            board.Box(3.3f, .13f, .2f, .06f).At(y: -.85f).Wood(Plank);
            board.Box(.13f, 1.8f, .2f, .06f).At(1.6f).Wood(Plank).Mirrored();
            board.Ball(.05f, .05f, .03f).At(1.6f, .85f, -.1f).Metal(Marigold).Mirrored();
            board.Ball(.05f, .05f, .03f).At(1.6f, -.85f, -.1f).Metal(Marigold).Mirrored();
            board.Ball(.07f, .07f, .03f).Metal(Steel);
        }).Object.Get<MeshRenderer>()!.CastsShadow = false;
        // The face of the board is at z 0. The chalk lies 0.08 in front of it and the guide 0.1,
        // so the hand is drawn over the line.
        var line = ChalkLine(slate.Group("Line").At(0, 0, -0.08f));
        line.With<Pen>(pen =>
        {
            pen.Line = line.Object;
            pen.Width = 0.078f;
            pen.LeastStep = 0.06f;
        });
        // Scaling by ChalkUnit lets everything in the guide be placed in units of the rules: 215
        // of them are 0.64 on the slate. Sizes meant for the slate are divided by it again.
        AddGuide(game, slate.Group("Guide").At(0, 0, -0.1f).Sized(ChalkUnit));
        // Half is 0.12 less than half the board each way, 1.48 of 1.6 and 0.74 of 0.86, which
        // keeps a margin to the frame. The pen has to be on the line already.
        return (eye.Object.Transform, slate.Part<Drawline>(draw => (draw.pen, draw.Half) = (line.Object.Get<Pen>()!, new(1.48f, 0.74f))));
    }

    /// <summary>A hand that draws.</summary>
    private static void AddGuide(Place game, Place guide)
    {
        var hand = guide.Group("hand").At(UIGuide.LinePoints[0].X, UIGuide.LinePoints[0].Y, 0);
        // It draws with the tip of its finger.
        var picture = hand.Flat("skin/hint/point", 20).Sized(0.5f / ChalkUnit).At(81, -59, 0);
        // Every second point gets a dot, from the second on, because the hand starts at the first.
        for (var i = 1; i < UIGuide.LinePoints.Length; i += 2)
            guide.Flat("skin/hint/dot", 10).Sized(0.3f / ChalkUnit).At(UIGuide.LinePoints[i].X, UIGuide.LinePoints[i].Y, 0);
        var line = ChalkLine(guide.Group("line"));
        // Same place and width as the ground tip's pill in Game, so move the two together.
        var pill = game.HintPill(160, 1176, 400).With<CanvasGroup>();
        var hint = pill.Label("", 64, 0, 310, 60).With<Text>(text => text.Color = Color.White).With<LangToText>();
        guide.With<UIGuide>(lesson =>
        {
            lesson.hand = hand.Object.Transform;
            lesson.picture = picture.Object.Get<SpriteRenderer>()!;
            lesson.line = line.Object.Get<LineRenderer>()!;
            lesson.hint = hint.Object.Get<Text>()!;
            lesson.lang = hint.Object.Get<LangToText>()!;
            lesson.Pill = pill.Object.Get<CanvasGroup>()!;
        });
    }

    /// <summary>
    /// Points count from the line's own place and not from the world's, so a line on the slate
    /// travels along with the camera.
    /// </summary>
    private static Place ChalkLine(Place place) => place.With<LineRenderer>(chalk =>
    {
        chalk.IsInWorld = false;
        chalk.Look.Color = Chalk;
        chalk.Look.Width = 0.078f;
    });
}
