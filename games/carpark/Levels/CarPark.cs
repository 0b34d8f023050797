/*
 * Builds the scene of the parking game in code, from toys, numbers and colours. Game is the entry:
 * it makes hidden templates, the kinds of car and obstacle, the levels, and the skins for the
 * store, and then hands them to the controllers and to the signs, store and settings. Car builds a
 * vehicle from one merged mesh, while Planter and Bollard share Block for their base and Gives for
 * their reaction to a hit. Much is matched by position in a list, so the order of kinds, models
 * and settings must stay the same wherever they are used.
 */
using Curbline;
using Curbline.Gourdle;
using Ease = Curbline.Gourdle.Ease;

namespace Content.CarparkGame;

/// <summary>The car park: its cars, its land, and what lies over the picture.</summary>
public static class CarPark
{
    /// <summary>
    /// HighestCar is measured in units of the toy, before scaling: at full scale 1.2 becomes about
    /// 2.23 in the scene.
    /// </summary>
    private const float CarScale = 1.86f, HighestCar = 1.2f;

    /// <summary>The first one is free, and only begins on a meadow: it leads from place to place.</summary>
    private static readonly (string Name, CarParkMood Mood)[] Places =
    [
        ("World tour", new("day", 0x8ED15C, 0x7CC752, "tree", "bush")), ("Winter", new("snow", 0xDCE7F8, 0xCFDDF2, "pine", "snowman")),
        ("Desert", new("desert", 0xF6D999, 0xEDCB86, "palm", "cactus")), ("Autumn", new("dusk", 0xE9BD6B, 0xDFAE58, "red oak", "rusty bush")),
    ];

    /// <summary>Where each pair of levels lies, for those who are on the free tour. It begins on its meadow.</summary>
    private static readonly (string Name, CarParkMood Mood)[] Stages =
    [
        ("Market", new("day", 0xF3CFA4, 0xEDC493, "fruit stall", "flower stall")
        {
            Road = 0xB49AA6, Lot = 0xE6D3D0, Lip = 0xC98F6A, Height = 2.8f,
            Sights = [("cheese stall", 2.2f, 3.9f, 2.8f, 180), ("fountain", 6.4f, 5.4f, 3, 0), ("flower stall", 9.4f, 3.6f, 2.8f, 180)],
        }),
        ("Harbour", new("day", 0x55C3EC, 0x4BBAE5, "sailing ship", "buoy")
        {
            Road = 0xC9A988, Lot = 0xEADCC6, Lip = 0x9A6E4E, Height = 4,
            Sights = [("lighthouse", 5.2f, 6, 6, 0), ("sailing ship", 9.6f, 5.2f, 4.6f, 90)],
        }),
        ("Evening fair", new("day", 0x7E6BD0, 0x7562C6, "street lamp", "tent")
        {
            Road = 0x7468B0, Lot = 0xB9AEE0, Lip = 0xFFC94D, Height = 3.6f,
            Sights = [("carousel", 5, 5.4f, 4.4f, 0), ("circus tent", 10.4f, 5.6f, 5, 0)],
        }),
    ];

    /// <summary>Looks out of each car.</summary>
    private static readonly string[] Drivers = ["girl", "captain", "chef", "grandfather", "clown", "schoolgirl", "farmer", "grandmother", "sailor", "postman"];

    /// <summary>Where he does: through the roof, or where it is open. In units of the toy.</summary>
    private static readonly Dictionary<string, (float Up, float Ahead, float Size)> Seats = new()
    {
        ["car"] = (0.7f, -0.1f, 0.52f), ["roadster"] = (0.38f, -0.24f, 0.52f), ["hatchback"] = (0.7f, -0.22f, 0.52f), ["pickup"] = (0.7f, 0.2f, 0.52f),
        ["truck"] = (0.7f, 0.62f, 0.52f), ["bus"] = (1.46f, 0.86f, 0.52f), ["jeep"] = (0.62f, -0.2f, 0.72f), ["getaway car"] = (0.36f, 0.02f, 0.5f),
        ["mint getaway car"] = (0.36f, 0.02f, 0.5f), ["lemon getaway car"] = (0.36f, 0.02f, 0.5f), ["rose getaway car"] = (0.36f, 0.02f, 0.5f),
    };

    /// <summary>
    /// Things are made before whatever reads them: kinds before levels, levels before the stages
    /// and signs that index into them, products before the store screen.
    /// </summary>
    [Scene("divivezeri/curbline/prefab/parkinc.prefab")]
    public static void Game(Place game)
    {
        // One material serves all cars.
        var paint = new Material("lit") { Name = "Car paint", Keywords = ["DYED"] };
        var templates = game.Group("Templates").Hidden();
        var people = Array.ConvertAll(Drivers, name => Driver(templates, name));
        // Index runs on from the cars into the trucks: 0 to 3 here, 4 and 5 for truck and bus.
        // That is also their place in movableObjects, and the skins list their cars in the same
        // order. A car covers 2 by 4 cells, a truck 2 by 6.
        var cars = new[] { "car", "roadster", "hatchback", "pickup" }.Select((toy, i) => Kind(toy, i, 4)).ToArray();
        var trucks = new[] { "truck", "bus" }.Select((toy, i) => Kind(toy, cars.Length + i, 6)).ToArray();
        var obstacles = new[] { "Planter", "Bollard" }.Select(name => new Obstacle { Name = name, Size = new(2, 2) }).ToArray();
        var database = new LevelDatabase { Name = "Levels" };
        database.levels.AddRange(CarParkLevels.Read(cars, trucks, obstacles));
        database.obstacles.AddRange(obstacles);
        database.movableObjects.AddRange([.. cars, .. trucks]);

        var carSkin = new CarSkinProduct { ID = 0, ProductName = "Toy cars", IsDefault = true };
        // One template for each kind, in the order of the database.
        carSkin.movableObjects.AddRange(database.movableObjects.Select(kind => Car(templates, people, kind, paint)));
        var store = new StoreDatabase { CharacterSkinPrice = 500, EnvironmentSkinPrice = 1000, CoinsForAdsAmount = 100 };
        store.Products.Add(carSkin);
        // The bollard looks the same everywhere, so all places share it; a planter is made for
        // each place, since its plant may differ.
        var bollard = Bollard(templates);
        foreach (var (number, (name, mood)) in Places.Index())
        {
            // The four places of the store get IDs 10 to 13. The first is the default, and the
            // fourth goes to the second page.
            var place = Land(name, mood, 10 + number);
            place.IsDefault = number == 0;
            place.Page = number < 3 ? StorePageName.Page1 : StorePageName.Page2;
            store.Products.Add(place);
        }

        foreach (var (number, (name, mood)) in Stages.Index())
        {
            // IDs of -1, -2 and -3 can't meet those of the store, and these places are not offered
            // there.
            var place = Land(name, mood, -1 - number);
            // Each stage takes two levels: Market gets positions 2 and 3, Harbour 4 and 5, Evening
            // fair 6 and 7. Positions 0 and 1 are left without a place of their own, and the list
            // must hold at least eight levels.
            for (var i = 2; i < 4; i++) database.levels[2 * number + i].place = place;
        }

        game.With<Initialiser>(start => start.initSettings = StartUp(game)).With<PoolManager>(pools => pools.poolsList.Add(CarParkProps.Coins(templates)));
        game.With<StoreController>(shop => shop.storeDatabase = store);
        game.With<LevelController>().With<GameAudioController>();
        game.With<GameController>(control => (control.levelDatabase, control.gameConfigurations) = (database, Swings()));
        // A turned lot would be a quarter smaller on an upright screen.
        game.Group("Camera").Turned(0, 58).With<Camera>(camera => camera.FieldOfView = 54).With<SoundListener>()
            .With<Curbline.CameraController>(camera => camera.gameYaw = 0);
        CarParkSigns.Add(game, database.levels[0]);
        // The store can ask for a set of cars made from other toys. It must name one toy for each
        // kind, in the order of movableObjects, as they are paired by position.
        CarParkStore.Add(game, store, toys => [.. database.movableObjects.Select((kind, i) => Car(templates, people, kind, paint, toys[i]))]);
        CarParkSettings.Add(game);

        // ObstacleModels follows the order of obstacles: planter first, bollard second. A mood
        // with a Height above zero gets a bush in its planter, any other the plant named in Low.
        EnvironmentSkinProduct Land(string name, CarParkMood mood, int id) => new()
        {
            Name = name, ID = id, ProductName = name, SkinPrefab = CarParkLand.Make(templates.Group($"Environment {name}"), mood),
            ObstacleModels = [new(Planter(templates, mood.Height > 0 ? "bush" : mood.Low)), new(bollard)],
        };

        MovableObject Kind(string toy, int index, int length) => new() { Name = toy, index = index, Size = new(2, length) };
    }

    private static GameConfigurations Swings()
    {
        var swings = new GameConfigurations();
        // A struck car swings out to 9, back to -6, then 3, and comes to rest after 0.42 seconds
        // in all. The last step must be 0, or it would stay askew.
        swings.collisionData.AddRange([new(Ease.Type.SineOut, 0.08f, 9), new(Ease.Type.SineInOut, 0.12f, -6), new(Ease.Type.SineInOut, 0.12f, 3),
            new(Ease.Type.SineIn, 0.1f, 0)]);
        return swings;
    }

    private static ProjectInitSettings StartUp(Place game)
    {
        const PrefsSettings.Key FirstNumber = PrefsSettings.Key.CurrentLevelID;
        var prefs = new PrefsSettings();
        var settings = prefs.settings;
        // Values lie in one list for each type, and an info gives key, type and position in that
        // list. Vibration therefore reads the first bool, true, and Volume the first float, 1.
        settings.boolSettings.Add(new() { defaultValue = true });
        settings.floatSettings.Add(new() { defaultValue = 1 });
        settings.settingInfos.AddRange([new(PrefsSettings.Key.Vibration, PrefsSettings.FieldType.Bool, 0),
            new(PrefsSettings.Key.Volume, PrefsSettings.FieldType.Float, 0)]);
        // Goes on for as long as the enum has a name for the next number, so a key added at the
        // end gets its setting by itself. A gap in the numbers would end the loop early and leave
        // the later keys without one.
        for (var key = FirstNumber; Enum.IsDefined(key); key++)
        {
            // The position counts from the first key: CurrentLevelID gets 0, the next 1. It fits
            // because each round adds exactly one value to intSettings.
            settings.settingInfos.Add(new(key, PrefsSettings.FieldType.Int, key - FirstNumber));
            settings.intSettings.Add(new());
        }

        var audio = new AudioSettings
        {
            sounds = new()
            {
                buttonSound = Sound("click 2"), finishAudioClip = Sound("coin"), obstacleHitAudioClip = Sound("hit soft"),
                    drivingAwayAudioClip = Sound("whoosh 2"),
                finalCoinCollectClip = Sound("coin"), bounceSpawnAudioClip = Sound("pop 1"), bounceHideAudioClip = Sound("pop 2"),
                hornShort = Sound("car horn"), hornLong = Sound("car horn"),
            },
        };
        audio.MusicAudioClips.Add(game.Art<Sound>("songs/rush hour"));
        var all = new ProjectInitSettings();
        all.InitModules.AddRange([new PrefsInitModule { prefsSettings = prefs }, new TweenInitModule(), new AudioControllerInitModule { audioSettings = audio },
            new FrameRateInitModule()]);
        return all;

        Sound Sound(string name) => game.Art<Sound>($"sounds/{name}");
    }

    /// <summary>A little smaller than its cells, so that cars side by side do not touch.</summary>
    private static SceneObject Car(Place templates, SceneObject[] people, MovableObject kind, Material paint, string? toy = null)
    {
        var car = templates.Group($"Car {kind.Name}");
        // A kind of 2 by 4 cells gets a box of 1.7 by 3.7.
        var width = kind.Size.x - 0.3f;
        var length = kind.Size.y - 0.3f;
        car.Object.Layer = UITouchHandler.MoveableLayer;
        car.Box(new(width, 1.6f, length), new(0, 0.9f, 0));
        // Kinematic, so that code moves it and pushes from other bodies do not.
        car.With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        // Model and Cabin are turned back by 90 degrees, so the toy still faces ahead. Body, which
        // is handed over as collidablePart, keeps axes that lie across the car.
        var swinging = car.Group("Body").Turned(90);
        // Nothing may hide the car behind it.
        var whole = Whole(car.Art<SceneObject>($"toys/{toy ?? kind.Name}"));
        // Bounds are in units of the toy and serve to fit it. Toys of this skin take CarScale as
        // it is; others shrink until neither width nor length exceeds the box. One that is 4 long,
        // for a length of 3.7, gets at most 0.925.
        var low = whole.Bounds.Min;
        var high = whole.Bounds.Max;
        // A factor for the height alone: a toy 1.5 high gets 0.8, and one of 1.2 or less keeps its
        // shape.
        var height = MathF.Min(1, HighestCar / high.Y);
        // The toys of other skins are as long as they like.
        var scale = toy is null ? CarScale : MathF.Min(CarScale, MathF.Min(width / (high.X - low.X), length / (high.Z - low.Z)));
        var model = swinging.Group("Model").Turned(-90).Sized(scale).With<MeshRenderer>(shown => (shown.Mesh, shown.Material) = (whole, paint));
        // Works on the mesh that Whole has just put together for this car, and leaves the buses of
        // other skins as they are.
        if (toy is null && kind.Name == "bus") PaintRoof(model.Object.Get<MeshRenderer>()!.Mesh!);
        // Multiplied, not set, so that the scale given by Sized above stays in force for width and
        // length.
        model.Object.Transform.LocalScale *= new Vector3(1, height, 1);
        // A toy without an entry in Seats gets no driver.
        if (Seats.TryGetValue(toy ?? kind.Name, out var seat))
        {
            // The cabin has the scale of the model but is not pressed flat, so the driver keeps
            // his proportions. Instead his seat is lowered by the same height factor, and he still
            // sits at the roof.
            var cabin = swinging.Group("Cabin").Turned(-90).Sized(scale);
            car.With<MovableController>(control => control.driver = cabin.Group("Driver").At(0, seat.Up * height, seat.Ahead).Sized(seat.Size)
                .Part<Driver>(driver => driver.people.AddRange(people)));
        }

        car.With<BlobShadow>(spot => (spot.Radius, spot.Ground) = (1.5f, 0.03f));
        // Ahead is positive Z: for a length of 3.7 the exhaust sits at -2.05, just behind the box,
        // and the hit effect below at 1.95, just before it.
        var exhaust = Puffs(car.Group("Exhaust").At(0.5f, 0.6f, -length / 2 - 0.2f));
        var hit = car.Burst("hit").At(0, 0.9f, length / 2 + 0.1f);
        // Fills the rest of the controller that may already have its driver; this counts on With
        // finding a component that is there.
        car.With<MovableController>(control =>
        {
            control.movableRenderer = model.Object.Get<MeshRenderer>()!;
            control.collidablePart = swinging.Object.Transform;
            control.exhaustParticle = exhaust;
            control.hitParticle = hit.Object.Get<Emitter>();
        });
        return car.Object;
    }

    /// <summary>Nobody sees his legs, and his hands are at the wheel.</summary>
    private static SceneObject Driver(Place templates, string toy)
    {
        var person = templates.Put($"toys/{toy}").Object;
        // A toy that lacks one of these parts is passed over. The parts go at once, because the
        // figure is handed to the cars in the same run.
        foreach (var leg in new[] { "left leg", "right leg", "left tool", "right tool" }) person.Transform.FindDeep(leg)?.Object.DestroyNow();
        return person;
    }

    /// <summary>Round white clouds that stay behind on the road.</summary>
    private static Emitter Puffs(Place exhaust)
    {
        exhaust.With<Emitter>(puffs =>
        {
            puffs.Pictures.Add(exhaust.Art<Sprite>("skin/effect/soft-dot"));
            puffs.Loops = true;
            // It loops once started but waits for that; the car's controller gets it as
            // exhaustParticle.
            puffs.PlaysWhenEnabled = false;
            puffs.RatePerUnit = 1.1f;
            puffs.Lifetime = new(0.4f, 0.7f);
            puffs.Size = new(1.1f, 2);
            puffs.Speed = 0.6f;
            puffs.Radius = 0.2f;
            // Each cloud swells to full size in the first third of its life and shrinks to
            // nothing, so none disappears with a jump.
            puffs.SizeOverLife = Curve.Smooth((0, 0.3f), (0.3f, 1), (0.7f, 0.9f), (1, 0));
        });
        return exhaust.Object.Get<Emitter>()!;
    }

    private static SceneObject Planter(Place templates, string plant)
    {
        var planter = Block(templates, "Planter", out var swinging);
        swinging.Put("toys/crate").Sized(1.15f);
        swinging.Put($"toys/{plant}").At(0, 1.1f, 0).Sized(0.95f);
        // The planter gives way further than the bollard: to 0.7 of its size, against 0.85.
        return Gives(planter, 0.7f, "leaves");
    }

    /// <summary>Sinks into the ground and comes up again: one has to wait for the right moment.</summary>
    private static SceneObject Bollard(Place templates)
    {
        var bollard = Block(templates, "Bollard", out var swinging);
        // The post is a group of its own within Body, so it can sink while Body is free to be
        // squashed by a hit.
        var post = swinging.Group("Post");
        post.Put("toys/barrel").Sized(1.1f);
        // The rim hangs on the bollard itself and not on Body, so it stays on the ground when the
        // post goes down or is hit.
        new Paving().Band(0.3f, 0.06f, Paving.Cream, [.. Ring(0.95f)]).On(bollard.Group("Hole"));
        bollard.With<ObstacleController>(control =>
        {
            control.isMoving = true;
            control.movablePart = post.Object.Transform;
            control.blockingCollider = bollard.Object.Get<BoxCollider>();
            // One round takes 4 seconds: up in 0.4, standing for 1.6, down in 0.4, away for 1.6.
            // The flag is true for the first half and false from the moment it starts to sink. The
            // last position leads into the first step of the next round.
            control.movementData.AddRange(
            [
                new(Ease.Type.BackOut, 0.4f, Vector3.Zero, true), new(Ease.Type.Linear, 1.6f, Vector3.Zero, true),
                new(Ease.Type.SineIn, 0.4f, new(0, -1.9f, 0), false), new(Ease.Type.Linear, 1.6f, new(0, -1.9f, 0), false),
            ]);
        });
        return Gives(bollard, 0.85f, "chips");
    }

    /// <summary>It is squashed from the side on which it is hit, and something flies off.</summary>
    private static SceneObject Gives(Place block, float least, string effect)
    {
        const float seconds = 0.45f;
        // Keys are in seconds. With least at 0.7 the struck direction goes 1, 0.7, 1.1, 1, while
        // the others bulge to 1.3, dip to 0.95 and return, so the block seems to keep its bulk.
        var thin = Curve.Flat((0, 1), (0.08f, least), (0.24f, 1.1f), (seconds, 1));
        var wide = Curve.Flat((0, 1), (0.08f, 2 - least), (0.24f, 0.95f), (seconds, 1));
        var all = new AnimatorController { Name = $"{block.Object.Name} hit" };
        // Each name serves as trigger, state and target of the transition, so a trigger leads
        // straight to the state of the same name.
        var sides = new[] { "Collided Trigger", "Collided 90 Degrees Trigger", "Collided 180 Degrees Trigger", "Collided 270 Degrees Trigger" };
        all.Parameters.AddRange(sides.Select(side => new AnimatorParameter(side, ParameterKind.Trigger)));
        // Rest plays nothing and is the one state with ways to the four hits; each of them returns
        // to it when its clip ends.
        all.States.Add(new("Rest", null, [.. sides.Select(side => new AnimatorTransition(side, new Condition(side)))]));
        // Hits from 0 and 180 degrees press along Z, those from 90 and 270 along X; the height
        // always takes the wide curve. The clip finds its target by the name "Body", which Block
        // gives.
        all.States.AddRange(sides.Select((side, i) => new AnimatorState(side,
            new Clip(side, seconds).Add("Body", "Scale", i % 2 == 0 ? wide : thin, wide, i % 2 == 0 ? thin : wide), AnimatorTransition.AtEnd("Rest"))));
        var pieces = block.Burst(effect).At(0, 1.2f, 0).Object.Get<Emitter>()!;
        block.With<Animator>(animator => animator.Controller = all).With<ObstacleCollisionAnimation>()
            .With<ObstacleCollisionParticle>(hit => hit.particle = pieces);
        // Comes last, because both components must have been added before they can be looked up
        // and handed to the controller.
        return block.With<ObstacleController>(control =>
            (control.collisionAnimation, control.collisionParticle) =
                (block.Object.Get<ObstacleCollisionAnimation>(), block.Object.Get<ObstacleCollisionParticle>())).Object;
    }

    /// <summary>
    /// The common base of the obstacles: a box of 1.7 on cells of 2, like the cars, and a Body that
    /// callers fill through the out parameter.
    /// </summary>
    private static Place Block(Place templates, string name, out Place swinging)
    {
        var block = templates.Group(name);
        block.Object.Layer = UITouchHandler.ObstaclesLayer;
        // C# does not let a lambda capture an out parameter, so part holds the same place for the
        // one below.
        var part = swinging = block.Group("Body");
        return block.Box(new(1.7f, 1.8f, 1.7f), new(0, 0.9f, 0))
            .With<ObstacleController>(control => control.collidablePart = part.Object.Transform);
    }

    /// <summary>
    /// Steps of 15 degrees from (0, radius): 24 of them make the circle, and the 25th point falls
    /// on the first again to close it.
    /// </summary>
    private static IEnumerable<(float X, float Z)> Ring(float radius) =>
        Enumerable.Range(0, 25).Select(i => MathF.SinCos(i * MathF.PI / 12)).Select(way => (way.Sin * radius, way.Cos * radius));

    /// <summary>From above a bus is mostly roof.</summary>
    private static void PaintRoof(Mesh bus)
    {
        // In units of the toy, as the vertices are compared before the model is scaled.
        const float roof = 1.8f;
        const uint paint = 1u << 24;
        // For each vertex above the limit the lower 24 bits of its colour stay and the top byte
        // becomes 1: 0x05ABCDEF turns into 0x01ABCDEF. Colors needs an entry for each position.
        for (var i = 0; i < bus.Positions.Count; i++)
            if (bus.Positions[i].Y > roof) bus.Colors[i] = bus.Colors[i] & 0xFFFFFF | paint;
    }

    /// <summary>A toy in one piece: cars have one surface that takes their colour.</summary>
    private static Mesh Whole(SceneObject toy)
    {
        var whole = new Mesh { Name = toy.Name };
        // Each part is added through its own matrix, so wheels and body keep their places although
        // they become one mesh.
        foreach (var part in toy.GetAllBelow<MeshRenderer>(true)) whole.Append(part.Mesh!, part.Transform.Matrix);
        return whole;
    }
}
