/*
 * Makes two scenes, the list of cars and the one that serves every level, and wires the game's
 * components to the objects they need. CarTypes turns the Cars table into objects through
 * ChaseCars.Add. Level sets up camera, ground, managers and sounds, calls AddPanel for signs and
 * counters, and hands the Levels text to GameManager, so that who drives where is data and not
 * built here. The small methods at the end make repeated parts of the panel and fetch components
 * from their objects.
 */
using CarChase;
using Look = Content.ChaseGame.ChaseCars.Look;

namespace Content.ChaseGame;

/// <summary>The car chase: one scene for all levels, and a table that tells who drives where.</summary>
public static class ChaseLevels
{
    private const string Folder = "divivezeri/carchase/prefab/levelcomponents/";
    /// <summary>
    /// Far below the tracks at -20, so that everything on the road covers it.
    /// </summary>
    private const int GroundOrder = -100;
    private const int MostPolice = 6;

    /// <summary>Makes its picture as wide as the game lays its tiles apart.</summary>
    private const float TileScale = 40.96f / 14.4f;

    /// <summary>How the camera looks down: aslant, so that one sees faces and fronts, and not only roofs.</summary>
    private const float Slant = 33, Distance = 50, Lens = 36;

    /// <summary>Takes light and shadows as toys do.</summary>
    private static readonly Material Soil = new("lit") { Name = "Soil", Queue = Material.Queues.Background, WritesDepth = false, IsTwoSided = true };

    /// <summary>Numbers in the table count from 1.</summary>
    private static readonly Look[] Cars =
    [
        new("getaway car", Driver: "close/pilot", Friend: "toys/puppy"),
        new("lemon getaway car", Driver: "close/chef", Friend: "toys/cat"),
        new("mint getaway car", Driver: "close/girl", Friend: "toys/penguin"),
        new("orange getaway car", Driver: "close/corsair", Friend: "toys/monkey"),
        new("police car"),
        new("armoured van", 5.8f),
        new("tank", 5.2f, Friend: "toys/moon rogue") { Back = (0.9f, -0.95f, 0.62f) },
        new("violet getaway car", Driver: "close/clown", Friend: "toys/rabbit"),
        new("jeep", 5, "close/bandit", "toys/fox") { Seat = (0.62f, -0.2f, 0.72f), Back = (0.9f, -0.9f, 0.8f) },
        new("rose getaway car", Driver: "close/race ace", Friend: "toys/bear"),
    ];

    /// <summary>
    /// More police and more wrecks with difficulty 3, still more with 4. "behind": police cars that are in sight from the first moment on.
    /// Slow ones gather behind whoever drives straight on, and wreck each other: where three wrecks are enough, "faster" keeps them apart.
    /// Only every eighth level says what a tank does.
    /// </summary>
    private const string Levels = """
        level,player,enemy,difficulty,map,faster,blocks,behind
        1,1,5,1,1,3,0,3
        2,2,5,2,4,3,4,2
        3,3,5,2,3,4,1,2
        4,4,6,3,5,1,8,2
        5,8,5,3,2,1,8,3
        6,9,6,4,6,5,4,3
        7,10,5,4,7,6,8,2
        8,7,5,4,8,6,4,2

        """;

    /// <summary>
    /// Order matters: the list follows Cars, and the player and enemy columns of Levels number it
    /// from 1, so enemy 5 is the police car and 6 the armoured van. Add new cars at the end.
    /// </summary>
    [Scene(Folder + "cartypelist.prefab")]
    public static void CarTypes(Place list) => list.With<CarList>(cars => cars.carList.AddRange(Cars.Select(look => ChaseCars.Add(list, look))));

    [Scene(Folder + "levelbase.prefab")]
    public static void Level(Place level)
    {
        level.Signs("Make the police crash");
        var game = level.Group("Game");
        var camera = game.Group("Rig").Group("Camera").With<CarCamFollow>();
        // Puts the eye back along its own line of sight, so that it looks at the Camera group's
        // origin: at 33 degrees and 50 away it stands at about y -27.2 and z -41.9.
        var (sin, cos) = MathF.SinCos(Slant * MathF.PI / 180);
        var eye = camera.Group("Eye").At(0, -Distance * sin, -Distance * cos).Turned(0, -Slant)
            .With<Camera>(eye => (eye.FieldOfView, eye.Clearing) = (Lens, Clearing.Color)).With<SoundListener>();
        camera.With<CarCamFollow>(follow => (follow.eye, follow.Lag) = (eye.Object.Transform, 0.39f));
        var fireworks = camera.Burst("confetti").At(0, -4, -12).Sized(3.4f);
        // Raised above the cars' own explosions, which get 30.
        foreach (var emitter in fireworks.Object.GetAllBelow<Emitter>(true)) emitter.Order += 50;

        var map = game.Group("Map");
        map.Group("Ground").Sized(TileScale).With<SpriteRenderer>(ground => (ground.Order, ground.Material) = (GroundOrder, Soil));
        map.With<MapMoveManager>(ground =>
        {
            ground.camTran = camera.Object.Transform;
            ground.nightColor = Color.Rgb(0xE4DEFF);
            ground.quarters.AddRange(ChaseQuarters.Paths);
            // One empty place for each quarter, so that the same index serves both lists; the
            // quarters must therefore be added first.
            ground.mapList.AddRange(new Sprite?[ground.quarters.Count]);
            ground.air = level.Group("Air").Object.Transform;
        });

        game.Group("Police").With<EnemyManager>();
        game.Group("Input").With<PlayerInput>();
        // AudioManager gets the sounds under the first name of each pair; the second is only where
        // the sound comes from.
        game.Group("Sounds").With<AudioManager>(sounds => sounds.aduioClipList.AddRange(
            new[] { ("08shoot", "cannon"), ("09win", "win short"), ("10lose", "loss short") }.Select(sound => Named(level.SoundOf(sound.Item2), sound.Item1))));
        AddPanel(game);
        level.With<LevelEnter>();
        game.With<GameManager>(manager => (manager.dataText_, manager.successEffect) = (new(Levels), fireworks.Object.Get<Emitter>()));
    }

    private static void AddPanel(Place game)
    {
        // Places and sizes in the panel count on a screen of 720 by 1280.
        var panel = game.Room("Panel", 0, 0, 720, 1280);

        var wrecks = panel.Picture("skin/pill/night", 500, 122, 200, 60).Named("Wrecks");
        wrecks.Picture("portraits/police car", 10, -12, 78, 78);
        var count = wrecks.Label("0/3", 86, 8, 100, 44, 32).With<Text>(text => text.Color = Color.White);

        var top = panel.Room("Top", 0, 0, 720, 1280);
        var start = top.Sign("Tap to start", 60, 420, 600, 64);
        var life = top.Picture("skin/pill/night", 20, 122, 230, 60).Named("Life");
        var whole = life.Picture("skin/icon/heart", 14, 10, 40, 40).With<Image>(heart => heart.Color = Color.Rgb(0xFF5B45));
        // Lies exactly over the whole heart and starts hidden; GamePanel gets the two as
        // heartImage, whole first.
        var broken = life.Picture("skin/icon/broken-heart", 14, 10, 40, 40).With<Image>(heart => heart.Color = Color.Rgb(0xD9CCF7)).Hidden();
        var bar = life.Bar("theirs", 1, 64, 16, 148);

        var guide = panel.Room("Guide", 0, 0, 720, 1280);
        var (leftRings, left) = AddFinger(guide, "Left", 150);
        var (rightRings, right) = AddFinger(guide, "Right", 550);
        var bubble = guide.Room("Bubble", 60, 205, 600, 120);
        var hint = bubble.Sign("", 0, 30, 600, 44);
        var tank = bubble.Sign("The tank shoots by itself", 0, 50, 600, 32);

        // The variable sirens is not assigned yet inside the lambda, so AddSiren hangs them on the
        // panel, and the loop after it moves them into the Sirens room. With keepPose off they
        // keep their local place, not their place on the screen.
        var sirens = panel.Room("Sirens", 0, 0, 720, 1280).With<ComingCars>(coming =>
        {
            for (var i = 0; i < MostPolice; i++) coming.sirens.Add(AddSiren(panel));
        });
        foreach (var siren in sirens.Object.Get<ComingCars>()!.sirens) siren.SetParent(sirens.Object.Transform, keepPose: false);
        var more = panel.Sign("+1", 300, 600, 120, 72).Hidden();

        panel.With<GamePanel>(shown =>
        {
            shown.CountText = TextOf(count);
            shown.startText = TextOf(start);
            shown.wBGText = TextOf(hint);
            shown.tankText = TextOf(tank);
            shown.oneMore = TextOf(more);
            shown.healthImage = bar.Object.Get<Bar>()!.Fill!;
            shown.heartImage = [ImageOf(whole), ImageOf(broken)];
            shown.leftFinger = (Rectangle)left.Object.Transform;
            shown.rightFinger = (Rectangle)right.Object.Transform;
            shown.leftRings = leftRings;
            shown.rightRings = rightRings;
        });
        // Needs the finished GamePanel, so it stays behind the call above.
        game.Group("Show").With<CrashShow>(show => show.panel = panel.Object.Get<GamePanel>()!);
    }

    /// <summary>The portrait of a police car, with an arrow that turns round it.</summary>
    private static Rectangle AddSiren(Place panel)
    {
        var siren = panel.Room("Siren", 0, 0, 100, 100).Hidden();
        // A point without size in the middle of the 100 by 100 siren. The arrow is centred above
        // it, with its lower edge 104 - 64 = 40 away, so turning Way carries the arrow round the
        // portrait.
        var way = siren.Room("Way", 50, 50, 0, 0);
        way.Picture("skin/hint/arrow", -32, -104, 64, 64).With<Image>(arrow => arrow.Color = Color.Rgb(0xE8473F));
        siren.Picture("skin/badge/enemy", 10, 10, 80, 80);
        siren.Picture("portraits/police car", 12, 12, 76, 76);
        var place = (Rectangle)siren.Object.Transform;
        // Both anchors in one corner and the pivot in the middle: a position then means the
        // siren's centre, measured from that corner of its parent.
        place.AnchorMin = default;
        place.AnchorMax = default;
        place.Pivot = new(0.5f);
        return place;
    }

    private static (Image[] Rings, Place Finger) AddFinger(Place guide, string side, float x)
    {
        var rings = guide.Room($"{side} rings", x, 1000, 0, 0);
        var radius = 50f;
        var images = new Image[3];
        // Three rings about one point, with radii 50, 76 and 102; each starts at minus its radius
        // to stay centred.
        for (var i = 0; i < 3; i++, radius += 26) images[i] = ImageOf(rings.Picture("skin/effect/ring", -radius, -radius, radius * 2, radius * 2));
        return (images, guide.Picture("skin/hint/point", x, 900, 150, 124).Named(side));
    }

    private static Text TextOf(Place label) => label.Object.Get<Text>()!;

    private static Image ImageOf(Place picture) => picture.Object.Get<Image>()!;

    private static Sound Named(Sound sound, string name)
    {
        // Renames a copy, so that whoever else holds the sound from SoundOf still sees its own
        // name.
        var copy = (Sound)sound.Copy();
        copy.Name = name;
        return copy;
    }
}
