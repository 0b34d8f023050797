using Kit;
using Toys;
using ZozovevaReved;
using static Toys.Palette;
using Mood = Engine.Mood;

namespace Content.WheelsGame;

/// <summary>What all races share: the cars and their drivers, the slate, the places and the end.</summary>
public static class WheelsParts
{
    private const string Folder = "divivezeri/zozovevareved/prefab/levelcomponents/";
    private const float Thickness = 0.08f, Hub = 0.16f, Yaw = -80;

    /// <summary>Height of the axles over the lane, at the start.</summary>
    private const float Stand = 0.82f;

    /// <summary>The rival drives behind the player, and higher.</summary>
    public static readonly Vector3 RivalLane = new(-3.6f, 2.55f, 0);

    private static readonly ToyColor Chalk = 0xFCE24F;

    [Scene(Folder + "game.prefab")]
    public static void Game(Place game)
    {
        var crates = game.Group("Crates");
        foreach (var axle in new[] { -0.88f, 0.88f })
            foreach (var side in new[] { -0.5f, 0.5f }) crates.Put("toys/crate").At(side, 0, axle).Turned(axle * 14).Sized(0.64f);
        var crown = game.Put("toys/crown").Sized(1.05f).Hidden();
        var (eye, slate) = AddCamera(game);
        var timer = game.Sign("", 160, 430, 400, 150);
        var name = game.Sign("", 0, 0, 240, 30).Object.Get<Text>()!;
        game.With<UIPlayerInfo>(info => info.AiName = name);
        Text[] banners = [.. new[] { 590f, 270 }.Select(y => game.Sign("", 340, y, 360, 72).Hidden().Object.Get<Text>()!)];
        game.With<EffControl>().With<ZozovevaRevedLevelEnter>();
        game.With<CountDown>(count => count.textTimer = timer.Object.Get<Text>()!);
        game.With<CJManager>(scene =>
        {
            (scene.Material, scene.Rubber) = (game.Art<Engine.Material>("materials/lit"), new(1));
            (scene.Bar, scene.Joint) =
                (Look("Bar", static bar => bar.Can(.105f, 1).Turn(x: 90).Paint(White), 2), Look("Joint", static joint => joint.Ball(.105f).Paint(White), 1.5f));
            (scene.Spoke, scene.HubLook) =
                (Look("Spoke", static spoke => spoke.Can(.035f, 1).Turn(x: 90).Metal(Steel), 1),
                Look("Hub", static hub => hub.Ball(Hub, Hub, Hub).Metal(Steel), 2));
            (scene.Crates, scene.Count, scene.Slate, scene.wangguan) = (crates.Object, game.Object.Get<CountDown>()!, slate, crown.Object);
            scene.Banners = banners;
            (scene.Start, scene.RivalStart) = (new(0, Stand, 0), RivalLane + new Vector3(0, Stand, 0));
        });
        game.With<TireCreate>(car => (car.Camera_player, car.CameraOffset) = (eye, new(17.94f, 2.9f, -2.4f)));

        var pill = game.Room("Tip", 0, 0, 720, 1280);
        pill.Picture("skin/pill/night", 170, 1184, 380, 60);
        var tip = pill.Label("", 170, 1184, 380, 60).Part<Text>(text => (text.Color, text.Alignment) = (Color.White, TextAlignment.MiddleCenter));
        game.With<UIGuide>(guide => (guide.hint, guide.Pill) = (tip, pill.Object));

        Mesh Look(string name, Action<ToyBuilder> recipe, float detail)
        {
            var made = game.Sculpt(name, recipe, detail);
            var mesh = made.Object.Get<MeshRenderer>()!.Mesh!;
            made.Object.DestroyNow();
            return mesh;
        }
    }

    [Scene(Folder + "scene1.prefab")] public static void Harbour(Place place) => AddPlace(place, "harbour");
    [Scene(Folder + "scene2.prefab")] public static void Canyon(Place place) => AddPlace(place, "canyon");
    [Scene(Folder + "scene3.prefab")] public static void Snow(Place place) => AddPlace(place, "snow road");

    [Scene(Folder + "end.prefab")]
    public static void End(Place end)
    {
        foreach (var at in new[] { Vector3.Zero, RivalLane })
        {
            end.Sculpt("Line", static line =>
            {
                for (var i = 0; i < 10; i++) line.Box(.23f, .02f, .5f, 0).At(i * .23f - 1.035f, .07f, i % 2 * .5f - .25f).Cloth(White);
            }, 0.5f).At(at.X, at.Y, 0);
            foreach (var side in new[] { -1.45f, 1.45f }) end.Put("toys/flag").At(at.X + side, at.Y, 0).Turned(60).Sized(1.1f);
        }

        var burst = end.Group("Burst");
        burst.Put("effects/confetti").At(0, 1.5f, 0).Sized(1.4f);
        burst.Put("effects/stars").At(0, 2, 0);
        end.With<ReachEnd>(reach => reach.Burst = burst.Object);
    }

    [Scene(Folder + "player.prefab")] public static void Player0(Place car) =>
        AddCar(car, "pilot", Player, Mood.Smile).Sound("roll wood loop").With<Hum>(hum => hum.FullSpeed = 2.5f);
    [Scene(Folder + "player1.prefab")] public static void Player1(Place car) => AddCar(car, "punk", Enemy, Mood.Usual);
    [Scene(Folder + "player2.prefab")] public static void Player2(Place car) => AddCar(car, "grandmother", Enemy, Mood.Usual);
    [Scene(Folder + "player3.prefab")] public static void Player3(Place car) => AddCar(car, "postman", Enemy, Mood.Usual);
    [Scene(Folder + "player4.prefab")] public static void Player4(Place car) => AddCar(car, "clown", Enemy, Mood.Usual);
    [Scene(Folder + "player5.prefab")] public static void Player5(Place car) => AddCar(car, "king", Enemy, Mood.Usual);

    private static Place AddCar(Place model, string driver, ToyColor paint, Mood mood)
    {
        var car = model.Group("car")
            .With<Body3D>(body => (body.Kind, body.Mass, body.Drag, body.CanSleep, body.Frozen) =
            (BodyKind.Kinematic, 2, 0.5f, false, Axes.MoveX | Axes.TurnY | Axes.TurnZ));
        car.Object.Layer = ZozovevaRevedEnter.WheelLayer;
        car.With<BoxCollider>(shell => (shell.Size, shell.Offset, shell.Surface) = (new(1, 0.4f, 2.1f), new(0, 0.36f, 0), new(0.1f)));
        car.Sculpt("Soapbox", Vehicles.Soapbox, main: paint).At(0, -0.56f, 0);
        var rider = car.Put($"close/{driver}").At(0, 0.14f, -0.22f).Turned(62).Sized(0.98f).Feels(mood).Plays("idle");
        var crown = car.Group("Crown place").At(0, 1.9f, -0.22f);
        var question = car.Put("toys/question mark").At(0, 2.1f, -0.2f).Turned(90).Sized(0.9f);
        crown.Object.Transform.SetParent(rider.Object.Transform.FindDeep("head"));
        rider.With<ManNode>(man => (man.head, man.Question, man.Usual) = (crown.Object.Transform, question.Object, mood));
        foreach (var (name, z) in new[] { ("front", 0.88f), ("back", -0.88f) })
            model.Group(name).At(0, 0, z).With<Body3D>(body =>
            {
                (body.Kind, body.Mass, body.Drag, body.SpinDrag, body.CanSleep) = (BodyKind.Kinematic, 1, 0.5f, 0, false);
                (body.CenterOfMass, body.Frozen) = (Vector3.Zero, Axes.MoveX | Axes.TurnY | Axes.TurnZ);
            }).With<HingeJoint>(hinge => (hinge.Axis, hinge.Other) = (Vector3.UnitX, car.Object.Get<Body3D>()!));
        return car;
    }

    private static void AddPlace(Place place, string ground)
    {
        var land = place.Group("Far").At(2.97f, -2, 0).Turned(Yaw).With<Horizon>(far => far.Ahead = 2.64f).Put($"grounds/{ground}");
        // The sun turns with it.
        var air = land.Object.Get<SceneLight>()!.Surroundings;
        air.ToSun = Vector3.Transform(air.ToSun, Rotation.FromEuler(0, Yaw, 0));
    }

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
        var line = slate.Group("Line").At(0, 0, -0.08f);
        line.With<LineRenderer>(chalk => (chalk.IsInWorld, chalk.Look.Color, chalk.Look.Width) =
            (false, Color.Rgb(Chalk.Red << 16 | Chalk.Green << 8 | Chalk.Blue), 0.078f));
        var scratch = game.Sound("pencil loop").Part<SoundSource>(sound => sound.Loops = true);
        line.With<Pen>(pen => (pen.Line, pen.Width, pen.LeastStep, pen.Sound) = (line.Object, 0.078f, 0.06f, scratch));
        return (eye.Object.Transform, slate.Part<Drawline>(draw => (draw.pen, draw.Half) = (line.Object.Get<Pen>()!, new(1.48f, 0.74f))));
    }
}
