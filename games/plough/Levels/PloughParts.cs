/*
 * Builds in code the scene that the plough levels share. Game is the entry: it sets up ground,
 * lights, sounds and camera, then fills the group "AllGamesPrefabs" with named templates for the
 * plough, floor, obstacles, effects and snow sheet, and ends with the screen. Builders create an
 * object, add components in callbacks and hand references to the game's scripts. Many links are
 * plain strings, such as template names and child names, so both ends must be renamed together.
 * The lights made early on reach LevelEnter through AddScreen, along with PloughRoad.Jobs.
 */
using Kesh.MiniGameBase;
using Toys;
using VizezIdud;
using Mood = Engine.Mood;
using static Toys.Palette;

namespace Content.PloughGame;

/// <summary>What all levels share: the plough, its camera, what lies in its way, and what stands on the screen.</summary>
public static class PloughParts
{
    private const string Folder = "divivezeri/vizezidud/prefab/levelcomponents/";

    /// <summary>Of the plough, and of all cars.</summary>
    private const float CarSize = 2;

    /// <summary>
    /// The same values as Snow and Drift in PloughRoad, so the snow on the road matches the snow
    /// beside it. Change both together.
    /// </summary>
    private static readonly Color Snow = Color.Rgb(0xD3DFF6), Drift = Color.Rgb(0xC3D1EF);

    private static readonly ToyColor[] Coats = [0x7CC7E8, 0xF2A7B8, 0x9FD08A];

    [Scene(Folder + "minigame.prefab")]
    public static void Game(Place game)
    {
        var ground = game.Put("grounds/snow road").At(0, -0.5f, 0).Sized(2).With<Kit.Horizon>();
        // The borrowed ground brings scenery and a light of its own. Both have to go, since the
        // road blocks have their own surroundings and the lights made below take over.
        ground.Object.Transform.Find("scenery")!.Object.SetActive(false);
        ground.Object.Get<SceneLight>()!.DestroyNow();
        // Each hidden light copies shade, bounce and sun from one ground but gets its own linear
        // fog from 45 to 95. The order counts: the array goes to LevelEnter beside the jobs, whose
        // Hour reaches 2, the last index here.
        SceneObject[] lights = [.. new[] { "snow road", "dusk", "night" }.Select(hour =>
        {
            var air = game.Art<SceneObject>($"grounds/{hour}").Get<SceneLight>()!.Surroundings;
            return game.Group($"Light of {hour}").Hidden().With<SceneLight>(light => light.Surroundings = new()
            {
                Shade = air.Shade, Bounce = air.Bounce, Sun = air.Sun, ToSun = air.ToSun, Fog = FogKind.Linear, FogColor = air.FogColor, FogStart = 45,
                    FogEnd = 95,
            }).Object;
        })];
        game.With<EasyMuic>(sounds =>
        {
            sounds.bgClip = game.Art<Sound>("songs/winter");
            sounds.drive = game.SoundOf("motor loop 2");
            sounds.drive_snow = game.SoundOf("snow scrape loop");
            sounds.hit_wood = game.SoundOf("wood break");
            sounds.ice_down = game.SoundOf("icicle");
            sounds.hit_car = [game.SoundOf("car horn"), game.SoundOf("hit hard"), game.SoundOf("snow hit")];
        });
        AddCamera(game);
        var templates = game.Group("AllGamesPrefabs");
        AddPlough(templates);
        AddFloor(templates);
        AddThings(templates);
        AddEffects(templates);
        templates.Group("SnowPlane").With<MeshRenderer>(snow => (snow.Mesh, snow.CastsShadow) = (SnowPlane(), false));
        AddScreen(game, lights);
    }

    /// <summary>It looks over the plough at what comes.</summary>
    private static void AddCamera(Place game)
    {
        var run = new Vector3(0, 10.9f, -14.9f);
        var down = new Vector3(36.2f, 0, 0);
        game.Group("MiniGameCamera").With<FollowCamera>(camera =>
        {
            camera.runOffset = run;
            // Waiting, the camera stands on the same line but nearer, at about 9.6 up and 13.1
            // back. The angle is unchanged, so going from one to the other is a plain slide.
            camera.waitOffset = run * 0.88f;
            camera.runRot = down;
            camera.waitRot = down;
            // Drawn after the solid things and blended over them. It writes no depth, so it does
            // not hide what is drawn later.
            camera.snowMat = new("lit") { Name = "snowMat", Blending = Blending.Alpha, Queue = Material.Queues.Solid + 100, WritesDepth = false };
        }).Group("Eye").Turned(0, -8.2f).With<Camera>(eye => eye.FieldOfView = 42).With<SoundListener>();
    }

    /// <summary>Flat, with soft drifts.</summary>
    private static Mesh SnowPlane()
    {
        // A grid of 17 by 21 points makes 16 by 20 cells. It is centred across the road but starts
        // at z = 0 and ends at BLOCK_SIZE, so its origin lies on the near edge of a block.
        const int Across = 16, Along = 20;
        const uint Cloth = 2u << 24;
        var mesh = new Mesh { Name = "SnowPlane" };
        for (var i = 0; i <= Along; i++)
            for (var j = 0; j <= Across; j++)
            {
                var x = j / (float)Across;
                var z = i / (float)Along;
                mesh.Positions.Add(new((x - 0.5f) * GameDefine.BLOCK_WID, 0, z * GameDefine.BLOCK_SIZE));
                mesh.Normals.Add(Vector3.UnitY);
                mesh.Uvs.Add(new(x, z));
                // The same at both ends, so that blocks join.
                var wave = MathF.Sin(x * 9 + MathF.Sin(z * MathF.Tau) * 2) * MathF.Sin(z * MathF.Tau * 2 + x * 5);
                // Waves below zero are clamped to plain Snow, so drifts appear on the crests
                // alone. The lower 24 bits of the packed colour are kept and the top byte is
                // replaced by Cloth.
                mesh.Colors.Add(Color.Lerp(Snow, Drift, Math.Clamp(wave, 0, 1)).Packed & 0xFFFFFF | Cloth);
                // The first row and column have no neighbours to join. Every later point closes
                // the cell behind it: the first such point has last = 18 and below = 1, which
                // gives the triangles 0, 17, 18 and 0, 18, 1.
                if (i == 0 || j == 0) continue;
                var last = mesh.Positions.Count - 1;
                var below = last - Across - 1;
                mesh.Triangles.AddRange([below - 1, last - 1, last, below - 1, last, below]);
            }

        return mesh;
    }

    private static void AddPlough(Place templates)
    {
        var plough = templates.Put("toys/great plough").Named("PushCar001").Sized(CarSize);
        var parts = plough.Object.Transform;
        var head = parts.Find("blade")!;
        var body = parts.Find("body")!;
        head.Object.Name = "head";
        // Light and seat go under the body so that they follow when it moves apart from the rest.
        // The wheels stay where they are and are looked up from the root further down.
        foreach (var part in new[] { "light", "seat" }) parts.Find(part)!.SetParent(body);
        var passenger = plough.Of(body.Object).Put("toys/penguin").At(0, 1.05f, -0.62f).Turned(180).Sized(0.66f).Feels(Mood.Smile);
        plough.Of(head.Object).Box(new(2.3f, 0.9f, 0.4f), new(0, 0.1f, 0.1f));
        plough.Box(new(1.5f, 0.9f, 2.4f), new(0, 0.7f, 0));
        plough.With<Body3D>(rigid =>
        {
            rigid.Mass = 60;
            rigid.GravityShare = 0;
            rigid.CanSleep = false;
            // Without gravity, lift or turning, the body can be pushed along x and z but cannot
            // sink, climb or be spun by a hit. Any turning one sees has to come from the parts
            // given to SimulaCar.
            rigid.Frozen = Axes.MoveY | Axes.Turn;
        });

        var spray = plough.Group("Spray").At(0, 0.3f, 1.6f);
        // The sign of the side sets both the place and the tilt, so the two sprays mirror each
        // other at 48 degrees.
        foreach (var side in new[] { -1, 1 }) spray.Group("Side").At(side, 0, 0).With<Emitter>(snow =>
        {
            Throw(snow, templates, new(0, 0, side * -48));
            snow.Loops = true;
            snow.Rate = 26;
            snow.Speed = (5, 8);
            snow.Lifetime = (0.5f, 0.8f);
            snow.Size = (0.35f, 0.8f);
        });

        var heap = plough.Group("Heap").At(0, 0, 0.9f);
        heap.Sculpt("Snow", static snow =>
        {
            foreach (var (x, y, z, size) in new[] { (0f, .4f, .6f, 1.1f), (-.9f, .3f, .5f, .7f), (.95f, .3f, .4f, .75f), (-.5f, .9f, .1f, .65f),
                (.5f, 1, 0, .6f), (0, 1.35f, -.2f, .5f), (-.95f, .2f, -.5f, .5f), (1, .2f, -.6f, .5f) })
                snow.Ball(size, size * .8f, size * .9f).At(x, y, z).Cloth(0xDCE6F8);
        });
        heap.Group("Burst").At(0, 0.6f, 0).With<Emitter>(snow =>
        {
            // Throw has to come first, since it sets the angle to 24 and the burst widens it to
            // 70.
            Throw(snow, templates, default);
            snow.Bursts = [new(0, 40)];
            snow.Angle = 70;
            snow.Speed = (5, 12);
            snow.Lifetime = (0.6f, 1.1f);
            snow.Size = (0.4f, 1.1f);
        });
        plough.With<SimulaCar>(car =>
        {
            car.FL = parts.Find("left front wheel")!;
            car.FR = parts.Find("right front wheel")!;
            car.head = head;
            car.body = body;
            car.power = 11;
            car.cleanSnow = spray.Object;
            car.crashEffect = heap.Object;
            car.passenger = passenger.Object;
        });
    }

    /// <summary>Lumps that fly and fall.</summary>
    private static void Throw(Emitter snow, Place art, Vector3 turn)
    {
        // Borrows mesh and material from a lump of ploughed snow, so that flying snow looks like
        // the lying kind. Callers still have to set how much is thrown, how fast, how large and
        // for how long.
        var lump = art.Art<SceneObject>("crowd/ploughed snow4").GetBelow<MeshRenderer>(true)!;
        snow.Mesh = lump.Mesh;
        snow.Material = lump.Material;
        snow.Source = EmitterSource.Cone;
        snow.Angle = 24;
        snow.Radius = 0.3f;
        snow.SourceTurn = turn;
        snow.Pull = new(0, -16, 0);
        snow.Spin = (-200, 200);
        snow.End = EmitterEnd.Stay;
    }

    private static void AddFloor(Place templates)
    {
        var floor = templates.Group("floor");
        // Each box is 2 high. The wide one has its centre at -1, so its top is at 0; the narrow
        // ones stand from 0 to 2 as walls, with inner faces at 6.4 on either side. In length they
        // reach from -30 to 670, and a road laid beyond that would have neither floor nor walls.
        foreach (var (x, width, height) in new[] { (0f, 80f, -1f), (-7.4f, 2f, 1f), (7.4f, 2f, 1f) })
        {
            var box = floor.Object.Add<BoxCollider>();
            box.Size = new(width, 2, 700);
            box.Offset = new(x, height, 320);
        }
    }

    private static void AddThings(Place templates)
    {
        // Makes car1 to car3, one for each coat. A fourth coat would claim the name car4, which
        // belongs to the taxi.
        for (var i = 0; i < Coats.Length; i++) Car($"car{i + 1}", Nature.SnowedCar, 1, Coats[i]);
        // Those that drive across
        Car("car4", Vehicles.Taxi, CarSize);
        Car("car5", Vehicles.Van, CarSize);
        Car("car6", Vehicles.PoliceCar, CarSize);

        Breakable("broke0", 1.7f, 1.2f, static barrel => AddCap(barrel.Like(Camp.Barrel, Plank), .98f, .34f));
        Breakable("broke10", 1.7f, 1.7f, static crate => AddCap(crate.Like(Camp.Crate, Plank), 1, .44f));
        Breakable("broke16", 2.2f, 1.8f, static stall => AddCap(stall.Like(Buildings.FruitStall, Enemy), 1.7f, .9f));

        var icicle = templates.Group(GameDefine.STICK_NAME);
        icicle.Put("toys/icicle").At(0, 0.3f, 0).Sized(0.24f);
        icicle.Box(new(0.1f, 0.28f, 0.1f), new(0, 0.14f, 0)).With<PlaySoundWhenDown>();
        // Fixed sideways and in its turn, it can fall straight down and nothing else.
        icicle.With<Body3D>(body => (body.Mass, body.Frozen) = (30, Axes.MoveX | Axes.MoveZ | Axes.Turn));

        var ball = templates.Group(GameDefine.SNOW_BALL).With<SphereCollider>(round => round.Radius = 1.44f).With<Body3D>();
        ball.Sculpt("Ball", static snow =>
        {
            snow.Ball(1.44f).Cloth(0xE9F0FD);
            foreach (var (x, y, z) in new[] { (1, 0, .2f), (-.6f, .8f, .3f), (.2f, -.9f, .5f), (-.3f, -.4f, -.9f), (.4f, .6f, -.8f), (-.9f, -.2f, .3f) })
                snow.Ball(.5f).At(x * 1.08f, y * 1.08f, z * 1.08f).Cloth(0xCFDCF5);
        });

        var snowman = templates.Group(GameDefine.SNOWMAN).Box(new(1, 1.8f, 1), new(0, 0.9f, 0))
            .With<Body3D>(body => body.Kind = BodyKind.Kinematic);
        var figure = snowman.Put("toys/snowman");
        snowman.Put("toys/exclamation mark").At(0, 2.05f, 0).Turned(180).Sized(0.7f)
            .With<ScaleBreath>(breath => (breath.time, breath.scaleSize) = (0.7f, 0.16f));
        var left = figure.Object.Transform.Find("figure/body/left arm")!;
        var right = figure.Object.Transform.Find("figure/body/right arm")!;
        // The right arm holds the carrot and the left one an icicle. That icicle bears the same
        // STICK_NAME as the free one above, so the two cannot be told apart by name.
        snowman.With<SnowManAttack>(attack =>
        {
            attack.carrot = Weapon(right, GameDefine.CARROT, "toys/carrot", 1.1f, new(0.24f, 0.2f, 0.7f));
            attack.bingzhui = Weapon(left, GameDefine.STICK_NAME, "toys/icicle", 0.55f, new(0.3f, 0.5f, 0.3f));
        });

        for (var kind = 1; kind <= 4; kind++)
        {
            var lump = templates.Group($"XueKuai00{kind}").Put($"crowd/ploughed snow{kind}").At(0, -0.08f, 0).Sized(1.35f);
            foreach (var shown in lump.Object.GetAllBelow<MeshRenderer>(true)) shown.CastsShadow = false;
        }

        void Car(string name, Action<ToyBuilder> recipe, float size, ToyColor? coat = null)
        {
            var car = templates.Group(name);
            car.Sculpt("Look", recipe, 1, main: coat).Sized(size);
            // The box hangs on the group, which is not scaled, so it is multiplied by hand: 1.1 by
            // 0.8 by 2 for a parked car, twice that for those that drive across.
            car.Box(new Vector3(1.1f, 0.8f, 2) * size, new Vector3(0, 0.45f, 0) * size);
            car.With<Body3D>(body => (body.Mass, body.Drag) = (4, 0.6f));
        }

        void Breakable(string name, float size, float width, Action<ToyBuilder> recipe)
        {
            var thing = templates.Group(name);
            thing.Sculpt("Look", recipe, 1).Sized(size);
            // The width is the final one and is not multiplied by size. With its centre at 0.82
            // and a height of 1.6, the box starts 0.02 above the ground and so does not begin
            // inside the floor.
            thing.Box(new(width, 1.6f, 1.4f), new(0, 0.82f, 0)).With<Body3D>(body => body.Mass = 1);
            // Must equal the name of the template made in AddEffects.
            thing.With<WillBroken>(broken => broken.brokeEffect = "EffectBreak");
        }

        SceneObject Weapon(Transform arm, string name, string toy, float size, Vector3 box)
        {
            var weapon = templates.Of(arm.Object).Group(name).At(0, -0.5f, 0);
            weapon.Put(toy).Sized(size);
            // Kinematic, so that neither gravity nor a hit takes it off the arm.
            return weapon.Box(box).With<Body3D>(body => body.Kind = BodyKind.Kinematic).Object;
        }
    }

    /// <summary>
    /// A ball pressed flat into a cap of snow. The height is in the toy's own measure, before it is
    /// sized: .98 on the barrel ends up at about 1.67, because the barrel is enlarged 1.7 times.
    /// </summary>
    private static void AddCap(ToyBuilder thing, float height, float width) => thing.Ball(width, .16f, width).At(y: height).Cloth(0xE4ECFA);

    private static void AddEffects(Place templates)
    {
        // Sculpt moves the chain on to the ring. AutoRecyle therefore sits on the group, while the
        // offset and the breathing affect the ring alone.
        templates.Group("EffectDanger").With<AutoRecyle>().Sculpt("Ring", static ring =>
        {
            ring.Ring(1.1f, .13f).Scale(1, .3f, 1).Light(Enemy);
            ring.Ring(.5f, .1f).Scale(1, .3f, 1).Light(Enemy);
        }).At(0, -0.4f, 0).With<ScaleBreath>(breath => (breath.time, breath.scaleSize) = (0.8f, 0.14f));

        var broken = templates.Group("EffectBreak").With<AutoRecyle>(effect => effect.keepTime = 1.5f);
        Effect(broken, "pieces").Sized(2);
        Effect(broken, "dust").Sized(1.6f);

        var rainbow = templates.Group("CaiDaiRainbow").With<AutoRecyle>(effect => effect.keepTime = 5);
        foreach (var x in new[] { -4.5f, 4.5f }) Effect(rainbow, "confetti").At(x, 1, 2).Sized(2);

        static Place Effect(Place parent, string name)
        {
            var effect = parent.Put($"effects/{name}");
            // Emitters start whenever they are enabled, so an effect can be shown again without a
            // call to play it. They stay at their end, which leaves the timing to AutoRecyle on
            // the parent.
            foreach (var emitter in effect.Object.GetAllBelow<Emitter>(true))
            {
                emitter.PlaysWhenEnabled = true;
                emitter.End = EmitterEnd.Stay;
            }

            return effect;
        }
    }

    private static void AddScreen(Place game, SceneObject[] lights)
    {
        var guide = game.Room("guide", 120, 900, 480, 300).With<CanvasGroup>();
        guide.HintPill(100, 212, 280).With<ScaleBreath>(breath => breath.scaleSize = 0.03f);
        var words = guide.Label("", 160, 212, 200, 60).Part<Text>(text => (text.Color, text.Alignment) = (Color.White, TextAlignment.MiddleCenter));
        guide.Picture("skin/hint/point", 165, 60, 151, 125).With<RollPosTween>(hand => hand.space = 100);
        // The fade has to be on the guide, with its text set, before LevelEnter takes it from
        // there below.
        guide.With<TweenAllAlpha>(fade => fade.guid = words);
        var signs = game.Group("Signs").Part<Kit.GameSigns>();
        game.With<LevelEnter>(level =>
        {
            level.guide = guide.Part<TweenAllAlpha>();
            level.signs = signs;
            level.jobs = PloughRoad.Jobs;
            level.lights = lights;
        });
    }
}
