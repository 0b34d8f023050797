/*
 * Builds the nine levels of the game in code. Each method marked Scene describes its level as a
 * Level record, and Build turns that plan into objects: land, camera, giants, townspeople,
 * balloons, houses, weapons and screen. The order matters, because Screen reads the settings of
 * finished guns and searches for finished giants, and LevelEnter receives its references last.
 * Bullets, flashes and other things that are copied during play wait in the hidden Templates
 * group. The camera stands above the origin and the giants start at greater z, so a foe's Z is
 * roughly its distance from the roof.
 */
using BriskJuJiJuRen.BriskJuJiJuRen;

namespace Content.GiantGame;

/// <summary>A town below a rooftop, and the giants that come over the hills.</summary>
public static class GiantLevels
{
    /// <summary>
    /// BriskJuJiJuRenEnter.AssetsOf writes the same path with the level's number. Change both
    /// together, or the game asks for a level that no method here builds.
    /// </summary>
    private const string Folder = "divivezeri/briskjujijuren/prefabs/levels/";
    /// <summary>
    /// Foe.Size and House.Size are factors on these: the giant of size 1.7 in King measures 22 *
    /// 1.7 = 37.4, and a skyscraper of 0.8 measures 6.4 * 0.8 = 5.12.
    /// </summary>
    private const float RoofHeight = 19, GiantSize = 22, HouseSize = 6.4f, PersonSize = 3.1f;

    /// <summary>A giant's parts that can be hit, their bones, and how thick they are.</summary>
    private static readonly (string Part, string Bone, float Radius, float Up)[] Zones =
    [
        ("head", "Head", 0.62f, 0.5f), ("body", "Spine", 0.5f, 0.25f), ("left arm", "L UpperArm", 0.32f, -0.1f), ("right arm", "R UpperArm", 0.32f, -0.1f),
        ("left forearm", "L Forearm", 0.3f, -0.15f), ("right forearm", "R Forearm", 0.3f, -0.15f), ("left leg", "L Thigh", 0.34f, 0),
        ("right leg", "R Thigh", 0.34f, 0),
        ("left shin", "L Calf", 0.34f, -0.05f), ("right shin", "R Calf", 0.34f, -0.05f),
    ];

    /// <summary>
    /// Giant looks these names up in the toy's tree and passes over the ones a toy lacks. A hat
    /// stays on whether or not the giant is armoured; the rest stay on armoured giants alone.
    /// </summary>
    private static readonly string[] Plates =
        ["hat", "chest", "belly", "back", "left shoulder", "right shoulder", "left bracer", "right bracer", "left greave", "right greave"];

    /// <summary>The hills and fields of each mood.</summary>
    private static readonly Dictionary<string, (int Meadow, int[] Fields)> Seasons = new()
    {
        ["day"] = (0x86CC6A, [0xF7DC7E, 0xA6D968, 0x7CC46A, 0xF2C26A, 0xC7E27A]), ["dawn"] = (0x86BE6E, [0xF7D078, 0xA2CC6E, 0xF0B070, 0x7FB86E, 0xD6D27A]),
        ["desert"] = (0xEFC07E, [0xF7D79A, 0xE9B870, 0xDDA468, 0xF2CB88]), ["snow"] = (0xE4EEFA, [0xF4F8FF, 0xD8E6F8, 0xE8F0FC]),
        ["dusk"] = (0x8E72B4, [0xB58AC0, 0x9A7CBC, 0xC79ABC, 0x86A0B8]), ["night"] = (0x4656A4, [0x5A6AB8, 0x4C74B0, 0x6A62B4]),
    };

    /// <summary>
    /// Build takes the first plan.People of these, so a plan may ask for eight at most; a ninth
    /// would run past the end of the array. Each name is also the name of a toy.
    /// </summary>
    private static readonly string[] Townspeople = ["mayor", "schoolgirl", "postman", "chef", "grandfather", "boy", "painter", "neighbour"];

    /// <summary>Behind the fountain and before it: nobody stands in it.</summary>
    private static readonly float[] Rows = [58, 62, 42];

    /// <param name="Health">Hits of the rifle that it bears besides the first one.</param>
    private sealed record Foe(string Toy, float X, float Z, string Gait = TaiTanController.Walking, float Health = 1.5f, bool IsArmoured = false,
        float Size = 1);

    /// <summary>
    /// Dealt out by i % 3, so the six houses of the town use each of them twice.
    /// </summary>
    private static readonly string[] Complaints = ["Oops!", "My roof!", "Hey!"];

    private sealed record House(string Toy, float X, float Z, float Turn = 180, float Size = 1);

    /// <summary>
    /// Mood must be a key of Seasons and also the name of a ground; Song is looked up again by name
    /// among the level's children. Cover is params, so a plan that leaves it out gets an empty
    /// array and no extra houses.
    /// </summary>
    private sealed record Level(string Mood, string Song, string Goal, string Hint, int People, Foe[] Foes, params House[] Cover);

    /// <summary>One learns to aim.</summary>
    [Scene(Folder + "level1.prefab")]
    public static void First(Place level) =>
        Build(level, new("day", "sneaking", "Stop the giant", "Hold, aim, let go", 5, [new("wooden giant", 6, 200, Health: 0.6f)]));

    /// <summary>Whoever is nearer comes first.</summary>
    [Scene(Folder + "level2.prefab")]
    public static void Both(Place level) => Build(level, new("dawn", "chase", "Stop both giants", "The nearer one first", 6,
        [new("wooden giant", -52, 190), new("stone giant", 46, 290)]));

    /// <summary>Armour takes what hits it until it breaks.</summary>
    [Scene(Folder + "level3.prefab")]
    public static void Armour(Place level) => Build(level, new("day", "boss", "Crack the armour", "Plates fall, then aim again", 6,
        [new("steel giant", -14, 250, TaiTanController.Jumping, IsArmoured: true), new("wooden giant", 52, 300)]));

    /// <summary>Another weapon: it fires as long as one holds it, and then it is empty.</summary>
    [Scene(Folder + "level4.prefab")]
    public static void Burst(Place level) => Build(level, new("desert", "battle", "Stop all four", "Hold to fire", 7,
    [
        new("stone giant", -60, 180, Health: 2.6f, Size: 0.8f), new("wooden giant", 24, 230, Health: 2.6f, Size: 0.8f),
        new("stone giant", -18, 290, Health: 2.6f, Size: 0.8f), new("wooden giant", 100, 340, Health: 2.6f, Size: 0.8f),
    ]));

    /// <summary>They creep up behind houses. Those do not stand a shot.</summary>
    [Scene(Folder + "level5.prefab")]
    public static void Hidden(Place level) => Build(level, new("snow", "winter", "They hide behind houses", "Shoot the houses away", 7,
        [new("frost giant", -30, 165, TaiTanController.Crawling, 4), new("frost giant", 30, 180, TaiTanController.Crawling, 4),
            new("frost giant", 0, 230, TaiTanController.Jumping, 2.6f)],
        new("skyscraper", -30, 128, 180, 0.8f), new("townhouse", -18, 122), new("townhouse", -42, 122), new("skyscraper", 28, 132, 180, 0.8f),
        new("villa", 42, 128), new("townhouse", 15, 126)));

    /// <summary>All that was learnt, and the fastest is not the strongest.</summary>
    [Scene(Folder + "level6.prefab")]
    public static void All(Place level) => Build(level, new("dusk", "boss", "Save the town", "Balloons make you stronger", 8,
    [
        new("steel giant", -8, 200, TaiTanController.Crawling, 3, IsArmoured: true, Size: 1.15f), new("wooden giant", 55, 215, Health: 2),
        new("stone giant", -60, 300, Health: 1.6f), new("frost giant", 34, 280, TaiTanController.Jumping, 1.6f),
    ]));

    /// <summary>Those who come from the side are seen late: the arrows tell how far they are.</summary>
    [Scene(Folder + "level7.prefab")]
    public static void Sides(Place level) => Build(level, new("dawn", "chase", "They come from all sides", "Arrows show the nearest", 8,
    [
        new("wooden giant", -190, 110, Health: 2), new("stone giant", 210, 130, Health: 2), new("wooden giant", 10, 330, Health: 1.6f),
        new("frost giant", -150, 300, Health: 1.6f),
    ]));

    /// <summary>Each bears little, but they come in turn from the left and from the right: whoever looks round slowly is late.</summary>
    [Scene(Folder + "level8.prefab")]
    public static void Shell(Place level) => Build(level, new("night", "battle", "Stop the steel guard", "Left and right in turn", 8,
    [
        Guard(-75, 195), Guard(80, 220), Guard(-75, 250), Guard(75, 280), Guard(-70, 310), Guard(65, 340),
    ]));

    /// <summary>The weapon is a surprise, and one of them is larger than the town.</summary>
    [Scene(Folder + "level9.prefab")]
    public static void King(Place level) => Build(level, new("dusk", "boss", "Save the town", "Take what you get", 8,
    [
        new("stone giant", 0, 335, Health: 3, IsArmoured: true, Size: 1.7f), new("wooden giant", -70, 196, Health: 1.6f),
        new("wooden giant", 70, 224, Health: 1.6f), new("frost giant", -160, 186, TaiTanController.Crawling, 1.6f), new("stone giant", 130, 252, Health: 1.6f),
    ],
        new("skyscraper", -30, 128, 180, 0.8f), new("skyscraper", 28, 132, 180, 0.8f)));

    /// <summary>
    /// Health 0.5 becomes a BloodVolume of 50, half of the rifle's zidanHarm before Harm multiplies
    /// it. The size comes out at 22 * 0.9 = 19.8.
    /// </summary>
    private static Foe Guard(float x, float z) => new("steel giant", x, z, IsArmoured: true, Health: 0.5f, Size: 0.9f);

    /// <summary>
    /// Turns a plan into the level's tree. Groups are made first and filled afterwards, and their
    /// handles are kept because LevelEnter and Screen need them at the end.
    /// </summary>
    private static void Build(Place level, Level plan)
    {
        Land(level, plan.Mood);
        level.Song(plan.Song);
        level.Signs(plan.Goal, plan.Hint);
        // The guns and giants keep references to what lies in here and instantiate copies of it,
        // so nothing in this group is meant to be seen itself.
        var templates = level.Group("Templates").Hidden();
        // Becomes LevelEnter.ObjectRoot, under which GunController puts bullets and hit effects,
        // apart from the level's own objects.
        var objects = level.Group("Objects");
        var eye = Roof(level);
        var root = level.Group("GameObjectRoot");
        var battle = root.Group("Level");
        var giants = battle.Group("Giants");
        var people = battle.Group("XiaoRen");
        var balloons = root.Group("QiQiu");
        // One set of states serves all giants; Giant only puts it into another order for each of
        // them.
        var life = Life(level);
        foreach (var foe in plan.Foes) Giant(giants, foe, life, templates);
        // Centres the people on x = 0, 5.5 apart. Five of them stand at -11, -5.5, 0, 5.5 and 11;
        // the 2f keeps the half for even numbers, so six run from -13.75 to 13.75. Rows are taken
        // in turn, so the third, in the middle of five, stands at z 42, before the fountain at z
        // 50.
        for (var i = 0; i < plan.People; i++) Person(people, Townspeople[i], (i - (plan.People - 1) / 2f) * 5.5f, Rows[i % Rows.Length]);
        foreach (var x in new[] { -24, 24 }) Balloon(balloons, x, templates);

        // These six stand in every level, on both sides of the way and from z 66 to 118. They
        // leave the middle open, where the giants come through and the player has to see them.
        House[] town =
        [
            new("cottage", -31, 66, 135), new("house", 31, 68, 222), new("farmhouse", -38, 90, 145), new("bungalow", 39, 92, 215), new("villa", -29, 116, 165),
            new("townhouse", 27, 118, 192),
        ];
        foreach (var (i, house) in town.Index()) Building(root, house, Complaints[i % Complaints.Length]);
        foreach (var house in plan.Cover) Building(root, house);

        // A child of the camera, so the weapons turn with the view. GunController hides this whole
        // group when the last shot flies.
        var weapons = eye.Group("WuQi");
        var bullet = Bullet(templates);
        var last = LastShot(templates);
        // The weapons become children of WuQi in this order. Each lambda sets only what differs
        // from the defaults in GunController.
        GunController[] guns =
        [
            Weapon(weapons, "bazooka", "cannon", 1.2f, gun =>
            {
                // Three times the default harm, paid for with a magazine of one: each shot empties
                // it and starts a reload. The single round also makes Screen bind this gun to
                // JJFire.
                gun.zidanHarm = 300;
                gun.speed = 1.4f;
                gun.ziDanNumber = 1;
                gun.beijinValue = 34;
            }),
            Weapon(weapons, "rifle", "gun 4", 0.9f, gun =>
            {
                // Harm stays at the default 100, so Foe.Health, which is multiplied by 100, counts
                // in unmultiplied shots of this gun.
                gun.speed = 0.5f;
                gun.ziDanNumber = 5;
                gun.beijinValue = 34;
                // Without this flag GunController never starts the slow last shot. Screen also
                // reads it to choose the event that fires the gun.
                gun.OpenBulletTime = true;
            }),
            Weapon(weapons, "machine gun", "gun 2", 1.3f, gun =>
            {
                // Thirty rounds, the default magazine, at 10 each add up to 300, as much as one
                // bazooka shot, spread over about 30 * 0.09 = 2.7 seconds of holding.
                gun.zidanHarm = 10;
                gun.speed = 0.09f;
                gun.beijinValue = 42;
                // Index of the sight among the children of Aim: 0 is the fine one and 1 the wide
                // one, in the order in which Screen adds them.
                gun.AimType = 1;
            }),
        ];
        // The bullet and the last shot are shared templates, whereas each gun gets a muzzle flash
        // of its own.
        foreach (var gun in guns)
        {
            gun.zidan = bullet;
            gun.zidanTimeObject = last;
            gun.huoyan = templates.Put("effects/muzzle").Sized(0.16f).Object;
        }

        // Has to come after the guns are configured and the giants exist: it reads OpenBulletTime
        // and ziDanNumber, and makes one sign for each giant it finds.
        var screen = Screen(level, eye, guns, giants);
        // LevelEnter sits on the root of the level, where BriskJuJiJuRenEnter.Begin fetches it and
        // calls Init with the level's number. A reference left out here would still be empty by
        // then.
        level.With<LevelEnter>(game =>
        {
            game.gameCamera = eye.Object.Get<Camera>()!;
            game.UIManage = screen;
            game.Giants = giants.Object.Transform;
            game.XiaoRen = people.Object.Transform;
            game.HarmAddQiQiu = balloons.Object.Transform;
            game.WuQi = weapons.Object.Transform;
            game.ObjectRoot = objects.Object.Transform;
            // Relies on level.Song having made a child with the song's name; if there were none,
            // building the level would fail here.
            game.Music = level.Object.Transform.Find(plan.Song)!.Object.Get<SoundSource>()!;
        });
    }

    /// <summary>
    /// Lays the ground, the air and the floor. The mood chooses the ground asset here and the
    /// colours in Valley.
    /// </summary>
    private static void Land(Place level, string mood)
    {
        var land = level.Put($"grounds/{mood}").Sized(6);
        land.With<SceneLight>(light =>
        {
            // Fog takes the colour of the low sky, so that distant hills fade into the horizon. At
            // a density of 0.001 about 74 percent of an object's own colour is left at a distance
            // of 300, and half at 700.
            var air = light.Surroundings;
            air.Fog = FogKind.Exponential;
            air.FogDensity = 0.001f;
            air.FogColor = air.SkyLow;
            // Reaches past the six houses of the town, the farthest about 122 from the eye, and
            // ends short of where the giants start. Those have a BlobShadow at any distance.
            air.ShadowDistance = 130;
        });
        // The box is 4 thick and its centre lies at -2, so its top is at 0, the height on which
        // people, houses and giants are placed.
        var floor = level.Group("Floor").Box(new(1200, 4, 1200), new(0, -2, 0));
        floor.Object.Tag = Tags.Ground;
        Valley(level, mood);
    }

    /// <summary>A market square below the roof, and a way that leads to where the giants live.</summary>
    private static void Valley(Place level, string mood)
    {
        // Throws on a mood that has no entry, so a new mood needs colours here as well as a ground
        // asset.
        var (meadow, fields) = Seasons[mood];
        level.Put("toys/market square").At(0, 0, 50).Sized(27);
        // Nine pieces, 38 apart, from z 92 to 396. The way thus runs beyond the farthest start of
        // a giant, which is 340.
        for (var i = 0; i < 9; i++) level.Put("toys/stony way").At(0, -0.02f, 92 + i * 38).Sized(9.5f);
        level.Put("toys/fountain").At(0, 0, 50).Sized(4.4f);
        foreach (var (toy, x, z, turn, size) in new[]
        {
            ("shop", -19f, 34f, 140f, 3.4f), ("street lamp", 9.5f, 29, 180, 3), ("street lamp", -9.5f, 29, 180, 3), ("bench", 15, 33, 215, 3),
            ("bush", 20, 41, 0, 3.6f), ("bush", -23, 45, 0, 3.4f),
        })
            level.Put($"toys/{toy}").At(x, 0, z).Turned(turn).Sized(size);

        for (var i = 0; i < 16; i++)
        {
            // Gives -1 for even i and 1 for odd i, so the fields come in pairs, left and right.
            var side = i % 2 * 2 - 1;
            var row = i / 2;
            // Two rows of fields share one z, the odd one 52 farther out, and each row moves out
            // by 5 more. For i = 6 the side is -1 and the row 3: x = -(48 + 52 + 15) = -115 and z
            // = 132 + 1 * 58 = 190.
            var field = level.Put("toys/acre").At(side * (48 + row % 2 * 52 + row * 5), 0, 132 + row / 2 * 58).Turned(side * 8).Sized(50);
            Dye(field, Color.Rgb(fields[i * 5 % fields.Length]));
        }

        // Behind the hills live the giants.
        foreach (var (x, z, size) in new[] { (-250f, 470f, 190f), (-70, 520, 170), (120, 500, 180), (310, 460, 200), (-430, 420, 190), (470, 400, 180),
            (-560, 200, 200), (560, 180, 200) })
            Dye(level.Put("toys/round hill").At(x, -2, z).Sized(size), Color.Rgb(meadow));
        // These peaks begin at z 600, behind the last of the hills at 520, and keep the colours of
        // their toy.
        foreach (var (x, z, size) in new[] { (-190f, 640f, 190f), (40, 700, 260), (250, 650, 200), (-420, 600, 220), (480, 600, 210) })
            level.Put("toys/soft peak").At(x, -4, z).Sized(size);
        foreach (var (x, y, z, size) in new[] { (-170f, 205f, 560f, 46f), (90, 250, 600, 58), (300, 190, 560, 44), (-400, 230, 520, 50) })
            level.Put("toys/cloud").At(x, y, z).Turned(180).Sized(size);

        var dice = new Dice(7);
        for (var i = 0; i < 34; i++)
        {
            var side = i % 2 * 2 - 1;
            // The distance is drawn first because x is a share of it. At z 100 a tree stands 36 to
            // 62 from the middle, at z 300 it stands 108 to 186, so the trees leave open a wedge
            // that widens from the roof and do not hide giants coming down the way.
            var z = dice.Range(64f, 300f);
            // Snow has nothing but pines. Elsewhere each third tree bears apples, and as sides
            // change with every tree, apple trees fall on both.
            level.Put(mood == "snow" ? "toys/pine" : i % 3 == 0 ? "toys/apple tree" : "toys/oak").At(side * dice.Range(0.36f, 0.62f) * z, 0, z)
                .Turned(dice.Range(0, 360)).Sized(dice.Range(4.4f, 6.8f));
        }
    }

    /// <summary>
    /// Tints every mesh below the toy alike. It is used for hills and fields, whose shapes stay the
    /// same while their colour follows the mood.
    /// </summary>
    private static void Dye(Place toy, Color color)
    {
        foreach (var part in toy.Object.GetAllBelow<MeshRenderer>(true)) part.Values.Set("_Color", color);
    }

    /// <summary>Where one stands: a camera behind a wall.</summary>
    private static Place Roof(Place level)
    {
        // The wall: nine slabs side by side from x -4.08 to 4.08, a little before the camera and
        // about 3 below it.
        for (var i = 0; i < 9; i++) level.Put("toys/brick slab").At((i - 4) * 1.02f, RoofHeight - 3.05f, 2.4f);
        // Far is 5000 because the peaks and clouds lie 500 to 700 away. The view of 80 degrees is
        // the wide one; while aiming, a gun asks for its beijinValue, 34 or 42.
        return level.Group("Camera").At(0, RoofHeight, 0).Turned(0, 13).With<Camera>(camera => (camera.FieldOfView, camera.Far) = (80, 5000))
            .With<SoundListener>();
    }

    /// <summary>
    /// Makes the states that TaiTanController knows by its constants and ties each to a motion of
    /// the art. The names have to be those constants, since Giant also compares them with Foe.Gait.
    /// </summary>
    private static AnimatorController Life(Place art)
    {
        var life = new AnimatorController { Name = "Giant" };
        Add(TaiTanController.Walking, "plod", 1.5f);
        Add(TaiTanController.Jumping, "run", 0.6f);
        Add(TaiTanController.Crawling, "crawl", 0.8f);
        // These are short interruptions: each plays to its end and then leads back to Walking by
        // itself.
        foreach (var (state, motion) in new[]
        {
            (TaiTanController.Struck, "hit"), (TaiTanController.Recoiling, "stagger"), (TaiTanController.Stomping, "stomp"),
            (TaiTanController.Pounding, "pound"),
        }) Add(state, motion, 0.8f, AnimatorTransition.AtEnd(TaiTanController.Walking));
        // No transition leads out of this state, so a fallen giant stays down.
        Add(TaiTanController.Lying, "topple", 0.7f);
        return life;

        void Add(string name, string motion, float speed, params AnimatorTransition[] ways) =>
            life.States.Add(new(name, art.MotionOf(motion), ways) { Speed = speed });
    }

    /// <summary>
    /// Builds one giant from its plan. The sort puts the state named like the gait first, since
    /// false comes before true, and being stable it leaves the others in their order: a crawler
    /// gets Crawling, Walking, Jumping and so on. The controller sits on the outer group and the
    /// Animator on the toy within it.
    /// </summary>
    private static void Giant(Place giants, Foe foe, AnimatorController life, Place templates)
    {
        // Each begins with its own gait.
        var own = new AnimatorController { Name = foe.Toy, States = [.. life.States.OrderBy(state => state.Name != foe.Gait)] };
        var giant = giants.Group(foe.Toy).At(foe.X, 0, foe.Z).Turned(180);
        var toy = giant.Put($"close/{foe.Toy}").Sized(GiantSize * foe.Size).With<Animator>(animator => animator.Controller = own);
        giant.With<BlobShadow>(spot => spot.Radius = GiantSize * foe.Size);
        giant.With<TaiTanController>(titan =>
        {
            titan.BloodVolume = foe.Health * 100;
            // The sign is what counts for GunController: below zero means no armour, and only then
            // may the last shot be shown.
            titan.kjBV = foe.IsArmoured ? 1 : -1;
            titan.animator = toy.Object.Get<Animator>()!;
            titan.Head = toy.Object.Transform.FindDeep("head")!;
            titan.penjian = templates.Put("effects/hit").Sized(5).Object;
            // Plates that a toy does not have are skipped. Those that stay are handed to the
            // controller; the others are switched off, so one toy can serve with and without
            // armour.
            foreach (var name in Plates)
                if (toy.Object.Transform.FindDeep(name) is { } plate)
                {
                    if (foe.IsArmoured || name == "hat") titan.Plates.Add(plate);
                    else plate.Object.SetActive(false);
                }

            foreach (var (part, bone, radius, up) in Zones)
            {
                // The group hangs below the moving part, so the ball follows the animation. Its
                // name matters too: GiantPage finds the chest as "Bip001 Spine". Unlike a plate, a
                // part missing from the toy makes the build fail.
                var zone = toy.Of(toy.Object.Transform.FindDeep(part)!.Object).Group($"Bip001 {bone}").At(0, up, 0);
                // GunController recognises a giant by the TaiTanCollider on what its ray meets,
                // and reaches the controller through taiTan. The body is kinematic, so the
                // animation moves it and forces do not.
                zone.With<SphereCollider>(ball => ball.Radius = radius).With<Body3D>(body => body.Kind = BodyKind.Kinematic)
                    .With<TaiTanCollider>(hit => hit.taiTan = titan);
            }
        });
    }

    /// <summary>
    /// The outer group carries the tag, the collider and the controller, while the toy inside it
    /// only plays the clips.
    /// </summary>
    private static void Person(Place people, string toy, float x, float z)
    {
        var person = people.Group(toy).At(x, 0, z).Turned(180);
        person.Object.Tag = Tags.Person;
        // Being a trigger, the capsule does not stop the aiming ray, which leaves triggers out,
        // but a bullet that enters it is removed by ZiDanTool, which looks for the Person tag. It
        // spans from 2.1 - 1.7 = 0.4 to 3.8 above the ground.
        person.With<CapsuleCollider>(body =>
        {
            body.Radius = 1;
            body.Height = 3.4f;
            body.Offset = new(0, 2.1f, 0);
            body.IsTrigger = true;
        });
        var body = person.Toy(toy).Sized(PersonSize).Knows("walk", "run", "cower", "fall", "cheer");
        var help = person.Group("Help").At(0, 5.4f, 0).With<TextRenderer>(text =>
        {
            text.Text = "Help!";
            text.Settings = text.Settings with { Size = 110, OutlineWidth = 11, OutlineColor = Look.Ink };
            text.Color = Color.Rgb(0xFFD24A);
        });
        person.With<PeoPleController>(one => (one.animation, one.help) = (body.Object.Get<ClipPlayer>()!, help.Object));
    }

    /// <param name="complaint">Of those who live there, if the player shoots at it.</param>
    private static void Building(Place root, House house, string complaint = "")
    {
        // Solid comes first so that the walls themselves stop shots; the trigger added below is
        // ignored by the aiming ray.
        var building = root.Put($"toys/{house.Toy}").At(house.X, 0, house.Z).Turned(house.Turn).Sized(HouseSize * house.Size).Solid();
        building.Object.Tag = Tags.Building;
        var (low, high) = building.Extent();
        // Giants have no weight; they are noticed by what surrounds the walls.
        var air = building.Object.Add<BoxCollider>();
        // Larger than the walls by 0.1 in all, 0.05 on each side. Walls from -3 to 3 get a trigger
        // from -3.05 to 3.05, so something is noticed just before it touches them.
        air.Size = high - low + new Vector3(0.1f);
        air.Offset = (low + high) / 2;
        air.IsTrigger = true;
        // The pieces get the same tag as the whole house, so code that asks for the Building tag
        // treats them alike.
        building.With<Breakable>(solid => (solid.PieceTag, solid.Inside) = (Tags.Building, Color.Rgb(0xFFF3DC)))
            .With<JianZhuController>(home => home.complaint = complaint);
    }

    /// <summary>
    /// Starts hidden between the roof and the giants. Its ball is not a trigger, so the aiming ray
    /// stops at it; as it has no TaiTanCollider, GunController merely launches a bullet towards it.
    /// </summary>
    private static void Balloon(Place balloons, float x, Place templates)
    {
        var balloon = balloons.Group("Balloon").At(x, 0, 84).Hidden();
        balloon.Put("toys/party balloon");
        balloon.With<SphereCollider>(ball => (ball.Radius, ball.Offset) = (0.7f, new(0, 1.1f, 0)));
        balloon.Object.Tag = Tags.Ground;
        balloon.With<HarmAddQiQiu>(gift => gift.texiao = templates.Put("effects/stars").Sized(6).Object);
    }

    /// <summary>
    /// Builds a weapon at the lower edge of the view and returns its GunController. The fields
    /// common to all are set first and change runs last, so a caller can override them.
    /// </summary>
    private static GunController Weapon(Place weapons, string toy, string sound, float muzzle, Action<GunController> change)
    {
        var weapon = weapons.Group(toy).At(0.44f, -0.72f, 1.15f).Turned(-7, -4);
        var model = weapon.Group("Model");
        foreach (var part in model.Put($"close/fine {toy}").Sized(0.5f).Object.GetAllBelow<MeshRenderer>(true)) part.CastsShadow = false;
        // The clip names must match the constants Shot and Reload in GunController, and "Model"
        // the group made above. The gun jumps back by 0.14 within 0.04 seconds and returns by 0.2.
        var shot = new Clip("sheji", 0.2f).Add("Model", "Position", Curve.Constant(0), Curve.Constant(0), Curve.Flat((0, 0), (0.04f, -0.14f), (0.2f, 0)));
        // GunController refuses to fire while this clip plays, so its length of one second is the
        // real pause for a reload.
        var reload = new Clip("huandan", 1)
            .Add("Model", "Turn", Curve.Flat((0, 0), (0.3f, 40), (0.7f, 40), (1, 0)), Curve.Constant(0), Curve.Flat((0, 0), (0.3f, 25), (0.7f, 25), (1, 0)));
        weapon.With<ClipPlayer>(player => (player.Clips, player.PlaysOnStart) = ([shot, reload], false));
        weapon.With<SoundSource>(source => (source.Sound, source.PlaysWhenEnabled) = (weapon.SoundOf(sound), false));
        // Lies below Model, so it recoils with the gun. The factor 0.5 is the size given to the
        // model: 1.2 for the bazooka puts the muzzle at 0.6.
        var end = model.Group("Muzzle").At(0, 0.12f, muzzle * 0.5f);
        weapon.With<GunController>(gun =>
        {
            gun.animation = weapon.Object.Get<ClipPlayer>()!;
            gun.audio = weapon.Object.Get<SoundSource>()!;
            gun.qiangkou = end.Object.Transform;
            change(gun);
        });
        return weapon.Object.Get<GunController>()!;
    }

    /// <summary>
    /// GunController gives each copy a speed of 1000, which is over 16 units in a sixtieth of a
    /// second, against a radius of 0.15. Continuous detection keeps it from leaping through a wall
    /// between two steps, and without gravity it keeps to the line of aim.
    /// </summary>
    private static SceneObject Bullet(Place templates)
    {
        var bullet = templates.Group("Bullet").With<SphereCollider>(ball => ball.Radius = 0.15f);
        bullet.With<Body3D>(body => (body.GravityShare, body.Detection) = (0, Detection.Continuous)).With<ZiDanTool>().Put("toys/bullet").At(0, -0.05f, 0)
            .Sized(0.35f);
        return bullet.Object;
    }

    /// <summary>
    /// The parts that zidanTime moves: the bullet, which starts 0.6 behind and slides forward, and
    /// a rig that turns round it. The camera must remain the first child of the rig, because
    /// zidanTime takes it as cam[0].
    /// </summary>
    private static SceneObject LastShot(Place templates)
    {
        var shot = templates.Group("Last shot");
        var model = shot.Group("Bullet").At(0, 0, -0.6f);
        model.Put("close/fine bullet").At(0, -0.1f, 0).Sized(0.8f);
        var rig = shot.Group("Rig");
        rig.Group("Camera").At(0, 0.35f, -2.6f).With<Camera>(camera =>
        {
            // It is drawn over the player's camera by its greater depth and does not replace it as
            // the main one.
            camera.IsMain = false;
            camera.Depth = 5;
            camera.FieldOfView = 50;
            camera.Far = 5000;
        });
        shot.With<zidanTime>(last => (last.cam, last.zidan) = (rig.Object.Transform, model.Object.Transform));
        return shot.Object;
    }

    /// <summary>
    /// Builds two canvases: one catches the finger below, and one shows sights, counters and signs
    /// above it.
    /// </summary>
    private static PlayingUIManage Screen(Place level, Place eye, GunController[] guns, Place giants)
    {
        var touch = level.Group("Touch").With<Canvas>(canvas => canvas.Order = 10).With<CanvasScaler>().With<CanvasRaycaster>();
        var surface = level.Widgets.Show(touch.Object.Transform, "pill/dark", "Surface");
        surface.Rectangle.Fill();
        // Invisible, yet it still takes the finger over the whole screen.
        surface.Opacity = 0;
        surface.CatchesPointer = true;
        var finger = surface.Object.Add<TouchController>();
        finger.camera = eye.Object.Get<Camera>()!;
        foreach (var gun in guns)
        {
            // All guns are bound once and for all; those that are not active ignore the call. The
            // next line sends guns with OpenBulletTime or a single round to JJFire, and the
            // machine gun to JQFire.
            finger.JJAim.Bound.Add(gun, nameof(GunController.JJAirShow));
            (gun.OpenBulletTime || gun.ziDanNumber == 1 ? finger.JJFire : finger.JQFire).Bound.Add(gun, nameof(GunController.OnFire));
        }

        var screen = level.Group("MyCanvas").With<Canvas>(canvas => canvas.Order = 20).With<CanvasScaler>();
        var canvas = screen.Object.Transform;
        var widgets = level.Widgets;
        var aim = new SceneObject("Aim", typeof(Rectangle)).Transform;
        aim.SetParent(canvas, keepPose: false);
        ((Rectangle)aim).Pin(0.5f, 0.5f).Put(0, 0, 320, 320);
        aim.Object.SetActive(false);
        // The order is a contract: AimType is used as an index into the children of Aim, so a new
        // sight belongs at the end.
        foreach (var (sight, size) in new[] { ("fine", 320), ("wide", 200) })
            widgets.Show(aim, $"sight/{sight}").Rectangle.Pin(0.5f, 0.5f).Put(0, 0, size, size);

        var mark = widgets.Icon(canvas, "target", 70, Color.White);
        mark.Rectangle.Pin(0.5f, 0.5f).Put(0, 210, 70, 70);
        mark.Object.SetActive(false);
        var ammunition = Pill("bullet", 20, 130);
        var strength = Pill("missile", 20, 202);
        var harm = Pill("red balloon", 550, 130);
        // Pill returns the text, so its parent is the whole pill, and hiding that hides the
        // picture as well.
        harm.Transform.Parent!.Object.SetActive(false);
        // Rows follow the order of the foes in the plan, because the giants were added in that
        // order.
        foreach (var (row, giant) in giants.Object.GetAllBelow<TaiTanController>().Index()) Sign(giant, row);
        level.Group("Saved").With<GoalBar>(bar =>
        {
            bar.Icon = "people";
            bar.TwoStars = 0.5f;
            bar.ThreeStars = 0.95f;
        });
        // Comes after the GoalBar was made, since GetBelow searches the level for it.
        screen.With<PlayingUIManage>(manage =>
        {
            manage.Aim = aim;
            manage.MinZhongIcon = mark;
            manage.Magazine = ammunition;
            manage.HarmAdd = harm;
            manage.HarmText = strength;
            manage.MinzhongSprites = [widgets.Picture("icon/target"), widgets.Picture("icon/axe"), widgets.Picture("icon/boot")];
            manage.Saved = level.Object.GetBelow<GoalBar>()!;
        });
        return screen.Object.Get<PlayingUIManage>()!;

        // Makes a dark strip with a picture on the left and returns its text for the counters to
        // fill. The text starts at 62 and is 150 - 74 = 76 wide, which leaves 12 free at the right
        // edge.
        Text Pill(string toy, float x, float y)
        {
            const float width = 150;
            var pill = widgets.Show(canvas, "pill/dark", toy);
            pill.Rectangle.Pin(0, 0).Put(x, y, width, 64);
            widgets.Show(pill.Transform, level.SpriteOf($"portraits/{toy}"), "Picture").Rectangle.At(8, 4, 56, 56);
            var text = widgets.PictureLabel(pill.Transform, "", 32);
            text.Rectangle.At(62, 8, width - 74, 48);
            return text;
        }

        // Makes the bar, arrow, face and distance of one giant and hands them to TaiTanXueTiao.
        // The sign itself has no size; it only holds the parts together.
        void Sign(TaiTanController giant, int row)
        {
            var sign = new SceneObject("Sign", typeof(Rectangle));
            sign.Transform.SetParent(canvas, keepPose: false);
            ((Rectangle)sign.Transform).Pin(0, 0).Put(0, 0, 0, 0);
            var health = widgets.Bar(sign.Transform, "theirs", new(110, 20));
            var arrow = widgets.Icon(sign.Transform, "next", 56, Color.Rgb(0xFF5A5A));
            var number = widgets.PictureLabel(health.Transform, "", 20);
            number.Rectangle.Pin(0.5f, 1).Put(0, 28, 150, 26);
            var face = widgets.Show(sign.Transform, "sign/cream", "Face");
            face.Rectangle.Size = new(96, 96);
            // The giant's object is named after its toy, and that name picks the portrait.
            // Renaming the object would break this.
            widgets.Show(face.Transform, level.SpriteOf($"portraits/{giant.Object.Name}"), "Portrait").Rectangle.At(8, 4, 80, 80);
            var distance = widgets.PictureLabel(sign.Transform, "", 22);
            distance.Rectangle.Size = new(100, 40);
            // Anchored to one corner and held by their centres, these parts can all be placed with
            // the same kind of screen position. The number and the portrait are left out, because
            // they move with their parents.
            foreach (var part in new[] { (Rectangle)health.Transform, arrow.Rectangle, distance.Rectangle, face.Rectangle })
            {
                part.AnchorMin = default;
                part.AnchorMax = default;
                part.Pivot = new(0.5f);
            }

            var follow = sign.Add<TaiTanXueTiao>();
            follow.Giant = giant;
            follow.Health = health;
            follow.Number = number;
            follow.Arrow = arrow;
            follow.Distance = distance;
            follow.Face = face;
            follow.Row = row;
        }
    }
}
