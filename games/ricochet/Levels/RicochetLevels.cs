/*
 * Turns a table of plans into the game's level data: All yields one CSV text with the ray and
 * bounce counts, and one prefab for each plan. Build fills a prefab's root in a fixed order: room,
 * signs, the plan's own things, the hero, and last the LevelGameController, which needs the
 * finished player. A plan lays its things through a chain of Site calls, each adding to the same
 * root and handing the Site back. Tags and layers set here decide what Bullet does on meeting a
 * thing, so a new kind of thing needs both to suit Bullet.Mask and Bullet.Meet.
 */
using ZoDoziruZoveravi;
using static ZoDoziruZoveravi.StruckObject;

namespace Content.RicochetGame;

/// <summary>An open station on the moon. What glows gives the ray back.</summary>
public static class RicochetLevels
{
    private const string Home = "divivezeri/zodoziruzoveravi/";
    /// <summary>
    /// Floor, Ceiling and Side are the inner faces of the room, not the middles of its walls. Room
    /// therefore moves each wall outwards by half of Thick: the floor's middle lies at -5.5 - 0.35
    /// = -5.85.
    /// </summary>
    private const float Half = 8, Down = 5, Floor = -5.5f, Ceiling = 5.95f, Side = 3.8f, Thick = 0.7f, Deep = 4, PersonSize = 1.22f;

    /// <summary>
    /// Mark puts people, boxes and rope links on this layer, and Bullet.Mask contains it. Walls are
    /// given no layer here; the mask's lowest bit covers layer 0 for them.
    /// </summary>
    private const int Ray = LevelGameController.canDetectLayer;

    /// <summary>The layer of those who fall: no ray sees them.</summary>
    private const int Fallen = 16;

    /// <summary>A blow throws such a one across the room.</summary>
    private const float PersonMass = 450;

    /// <summary>
    /// The place in this table is the level's number less one, and RicochetPage.Aims follows the
    /// same order, so a plan that is added or moved needs its aims moved too. The sixth must stay
    /// the lift, since the page waits for one there. People and boxes are given by their feet,
    /// walls by their middle: in the first plan the wall at -1.75 has its top at -1.75 + 0.35 =
    /// -1.4, just where the rogue stands.
    /// </summary>
    private static readonly Plan[] Plans =
    [
        new("Over there", "Aim, then let go", 3, 1, site => site.Rogue(2.2f, -1.4f).Wall(2.4f, -1.75f, 2.8f)),
        new("Crates", "Twice breaks wood", 4, 2, site => site.Rogue(2.9f, Floor).Crate(0.9f, Floor).Crate(0.9f, -4.4f).Wall(0.9f, -0.35f, 6, 90)
            .Friend(-2.6f, 1.55f).Wall(-2.6f, 1.2f, 2)),
        new("One wall helps", "Walls turn the ray", 3, 2, site => site.Rogue(-1.7f, 1.55f).Wall(-2.2f, 1.2f, 4).Friend(2.4f, Floor)),
        new("Past the friend", "Over his head", 3, 2, site => site.Rogue(2.9f, Floor).Friend(0.4f, Floor)),
        new("The shield", "From above", 3, 2, site => site.Walker(-3.1f, -1.8f, 1.55f).Friend(-0.5f, 1.55f).Friend(2.4f, Floor).Wall(-2.2f, 1.2f, 4.2f)),
        new("The lift", "Wait for him", 2, 0, site => site.Lift(2.7f, -4, 2).Wall(0.4f, -3.25f, 4.5f, 90)),
        new("On a rope", "What hangs, falls", 3, 2, site => site.Rogue(2.2f, Floor).Rogue(-2.2f, 1.55f).Hanging(2.2f, -0.2f).Wall(-2.2f, 1.2f, 4)
            .Wall(0.2f, -3.3f, 4.4f, 90)),
        new("Twice round", "Three walls", 2, 3, site => site.Rogue(1.75f, 2.9f).Rogue(-2.75f, -1.4f).Barrel(3.3f, 2.9f, 1.9f).Friend(2.4f, Floor)
            .Wall(2.2f, 2.55f, 4).Wall(-2.8f, -1.75f, 2)),
        new("One for all", "Hit the barrel", 1, 3, site => site.Rogue(1.7f, 0.55f).Rogue(2.9f, 0.55f).Barrel(0.5f, 0.55f, 2.6f).Friend(-2.7f, 1.55f)
            .Wall(1.9f, 0.2f, 4.6f).Wall(-2.7f, 1.2f, 2.2f)),
        new("Slanted iron", "A corner of its own", 2, 3, site => site.Rogue(2.9f, 3.35f).Rogue(-2.9f, 3.35f).Friend(0, Floor).Wall(2.6f, 3, 2.4f)
            .Wall(-2.6f, 3, 2.4f).Iron(0, 0.6f, 2, 45)),
        new("Chain", "Only from the far side", 1, 3, site => site.Rogue(0.7f, 1.75f).Rogue(-1.7f, 1.75f).Crate(1.9f, 1.75f).Barrel(1.9f, 2.85f, 2.8f)
            .Barrel(-0.5f, 1.75f, 2.8f).Friend(2.6f, Floor).Wall(-0.7f, 1.4f, 6.2f)),
        new("The vault", "A ray for each", 2, 4, site => site.Rogue(2.7f, Floor).Rogue(2.7f, 2.35f).Friend(-2.6f, 2.35f).Hanging(2.7f, 5)
            .Wall(1.1f, -3.9f, 4, 90).Wall(2.6f, 2, 2.2f).Wall(-2.6f, 2, 2.2f).Wall(1.1f, 3.9f, 2, 90)),
        new("Dominoes", "He takes others along", 1, 3, site => site.Rogue(0.9f, 0.55f).Rogue(2.7f, 0.55f).Friend(-2.7f, 1.55f).Friend(2.6f, Floor)
            .Wall(1.9f, 0.2f, 4.2f).Wall(-2.7f, 1.2f, 2.2f)),
        new("By a thread", "Thin ropes hate a jolt", 2, 2, site => site.Rogue(2.7f, Floor).ByThread(2.7f, 0.8f).Friend(-2.6f, 1.55f).Wall(-2.6f, 1.2f, 2.2f)
            .Wall(0.3f, -3.4f, 4.2f, 90).Wall(1.9f, 3.9f, 4, 90).Wall(3.5f, 3.9f, 4, 90)),
    ];

    /// <summary>
    /// The CSV starts with its header and numbers the rows from 1, so the first plan becomes
    /// "1,3,1"; the empty last string makes the text end with a line break. The prefabs count in
    /// the same way, from levelenter_1, and row and prefab must keep the same number.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        new(Home + "data/zodoziruzoveravidata.csv",
            _ => [new TextAsset(string.Join('\n',
            ["LevelID,BulletCount,BulletReflectCount", .. Plans.Select((plan, i) => $"{i + 1},{plan.Rays},{plan.Bounces}"), ""]))]),
        .. Plans.Select((plan, i) => Parcel.Of($"{Home}prefab/levelprefab/levelenter_{i + 1}.prefab", root => Build(root, plan, i + 1))),
    ];

    private static void Build(Place root, Plan plan, int number)
    {
        Room(root);
        root.Signs("Hit the rogue", plan.Hint, $"{number} · {plan.Name}").With<UIController>();
        // Only the first level has the pointing finger. In the others noviceGuideFinger stays
        // null.
        var finger = number == 1 ? root.Flat("skin/hint/point", 60).At(0.2f, -3.1f, -3).Object.Transform : null;
        root.Song("night");
        // Lay runs only now, with a Site for this root, so the static table holds recipes and no
        // objects of any level.
        plan.Lay(new(root));
        var player = Hero(root, -2.7f);
        root.With<LevelGameController>(level =>
        {
            level.levelID = number;
            level.player = player;
            level.noviceGuideFinger = finger;
            level.gameVictoryAudio = root.SoundOf("win short");
            level.gameDefeatAudio = root.SoundOf("giggle");
        });
    }

    private static void Room(Place root)
    {
        // The camera stands 20 units in front of the stage and looks down by 5 degrees. Raised by
        // 20 · tan 5° ≈ 1.75, its middle line still meets the stage at height 0. Change Down and
        // the height follows.
        root.FlatCamera(Half).At(0, 20 * MathF.Tan(Down * MathF.PI / 180), -20).Turned(0, Down);
        root.Light("space camp").With<SceneLight>(light =>
        {
            light.Surroundings.HasShadows = true;
            light.Surroundings.ShadowStrength = 0.5f;
            light.Surroundings.ShadowDistance = 40;
            light.Surroundings.Sun = new Color(1.1f, 1.06f, 1);
        });
        root.Group("Moon").At(0, -1.5f, 14).Sized(1.12f).Backdrop("space camp");
        root.Group("Satellite").At(-2.1f, 9.4f, 6).Turned(0, 0, 18).Sized(0.8f).With<FXSpin>(spin => spin.rotateVector = new(0, 26, 0))
            .Sculpt("Satellite", made =>
        {
            made.Can(0.26f, 0.6f, 0.05f).Metal(0xE9E4F5);
            made.Box(1.1f, 0.5f, 0.05f, 0.02f).At(0.85f).Plastic(0x3E7BE0).Mirrored();
            made.Ball(0.12f).At(y: 0.42f).Light(0xFF6A5E);
        });
        var site = new Site(root);
        // Longer than they need to be: no ray slips out at a corner.
        site.Wall(0, Floor - Thick / 2, 8.6f).Wall(0, Ceiling + Thick / 2, 8.6f);
        // Turned by 90 degrees, the length runs upwards. The middles lie at x = ±4.15 and y =
        // 0.225, so the inner faces come out at ±3.8.
        foreach (var side in new[] { -1, 1 }) site.Wall(side * (Side + Thick / 2), (Floor + Ceiling) / 2, 12.4f, 90);
    }

    /// <summary>
    /// The order matters: the pose comes first, then the bones are corrected in that pose, then
    /// Fall adds what Mortalize looks up at the end.
    /// </summary>
    private static Player Hero(Place root, float x)
    {
        var hero = root.Group("Hero").At(x, Floor, 0);
        hero.Object.Tag = LevelGameController.playerTag;
        hero.Object.Layer = LevelGameController.playerLayer;
        // The box is lifted by 1.17, a little more than half its height, so that the origin stays
        // at the feet: it reaches from 0.02 to 2.32. With turning and sideways movement frozen, a
        // push can neither tip her over nor shift her from her place.
        hero.Box2D(new(1, 2.3f), new(0, 1.17f, 0)).With<Body2D>(body => body.Frozen = Axes.Turn | Axes.MoveX);
        var figure = hero.Put("close/star trooper").At(0, 0, -0.1f).Turned(118).Sized(PersonSize).Feels(Mood.Smile).With<ClipPlayer>(player =>
        {
            // The clip is not played but held at 0.4 seconds. Step(0) applies that moment without
            // letting time pass, and the bone positions read further down depend on it.
            player.Clip = root.MotionOf("aim");
            player.PlaysOnStart = false;
            player.Time = 0.4f;
            player.Step(0);
        });
        var line = root.Group("Sight").With<LineRenderer>(ray => (ray.Order, ray.Look.Width) = (10, 0.14f)).Hidden();
        var spot = root.Flat("skin/hint/touch", 12).Sized(0.42f).Named("Spot").Hidden();

        // The sound must not start when the ray is enabled, because Bullet.Bounce plays it at
        // every turn.
        var ray = root.Group("Ray").Hidden().With<SoundSource>(voice => (voice.Sound, voice.PlaysWhenEnabled) = (root.SoundOf("ricochet"), false));
        // Each entry is width, colour and order. The thin white line has the higher order, 11
        // against 10, and so lies over the wide glow.
        var trail = new[] { (0.55f, Color.Rgb(0x7DF0FF, 0.35f), 10), (0.15f, Color.White, 11) }
            .Select(look => ray.Group("Trail").Part<LineRenderer>(made => (made.Look.Width, made.Look.Color, made.Order) = look)).ToList();
        var bullet = ray.Part<Bullet>(made => (made.Trail, made.bulletHitAudio) = (trail, root.SoundOf("hit soft")));

        var icon = Icon(root);
        // At arm's length, so that one sees her face.
        var (arm, gun) = (Bone("right arm"), Bone("gun"));
        // The forearm has to be bent before the tool is turned, for the next step measures where
        // the hand is by then.
        Bone("right forearm").LocalEuler = new(-14, 0, 0);
        // Finds the turn that brings the gun's forward onto the line from upper arm to hand, and
        // puts it in front of the tool's own rotation so that it acts in world space. The barrel
        // then runs along the arm, and the solver can aim by moving the arm alone.
        Bone("right tool").Rotation = Rotation.Between(gun.Forward, Bone("right hand").Position - arm.Position) * Bone("right tool").Rotation;
        var solver = figure.Part<AimSolver>(aim =>
        {
            aim.Bones = [arm];
            aim.Shares = [1];
            aim.Muzzle = gun;
        });
        // Must come before Mortalize, which takes the Figure and the "Fallen" child for granted.
        Fall(hero, figure);
        return hero.Part<Player>(player =>
        {
            player.playerRoot = figure.Object.Transform;
            player.aimIk = solver;
            player.shootRay = line.Object.Get<LineRenderer>()!;
            player.spot = spot.Object.Get<SpriteRenderer>()!;
            player.bulletTemplate = bullet;
            player.bulletIconTemplate = icon;
            player.bulletIconTrans = icon.Transform.Parent!;
            player.shootCD = 1;
            player.playerDie = root.SoundOf("hurt");
            player.gunFire = root.SoundOf("laser");
            Mortalize(player, hero);
        });

        // The name has to exist in the figure: the result is used unchecked, and a toy with other
        // bone names would fail here while the level is built.
        Transform Bone(string name) => figure.Object.Transform.FindDeep(name)!;
    }

    /// <summary>The template of those that tell how many rays there are.</summary>
    private static BulletIcon Icon(Place root)
    {
        // The hidden rim is the template, and Hero passes its parent on as bulletIconTrans. The
        // rim's own Image serves as the Outline.
        var rim = root.Picture("skin/badge/player", 331, 109, 58, 50).Named("Ray icon").Hidden();
        rim.Picture("skin/pill/night", 3, 3, 52, 44);
        rim.Picture("skin/icon/bolt", 13, 9, 32, 32).With<Image>(sign => sign.Color = Color.White.Fade(0.2f));
        // Lies exactly on the faint bolt, with the same place and size. Being filled from one end
        // to the other, it leaves the faint one visible wherever it is not full.
        var charge = rim.Picture("skin/icon/bolt", 13, 9, 32, 32).Part<Image>(sign =>
        {
            sign.Color = Color.Rgb(0x7DF0FF);
            sign.Kind = ImageKind.Filled;
            sign.FillMethod = FillMethod.Vertical;
        });
        return rim.Part<BulletIcon>(icon => (icon.Charge, icon.Outline) = (charge, rim.Object.Get<Image>()!));
    }

    /// <summary>What somebody needs to fall over things, and to be felt by others as he does.</summary>
    private static void Fall(Place person, Place figure)
    {
        figure.With<Figure>(body => (body.Mass, body.Rises) = (PersonMass, false));
        // A second body beside the person's own, hidden and kinematic at first, so that neither
        // gravity nor a push moves it. Mortalize finds it by the name "Fallen", which must stay
        // the same in both places.
        var fallen = person.Group("Fallen").Hidden().With<CircleCollider2D>(ball => ball.Radius = 0.5f).With<Body2D>(body => body.Kind = BodyKind.Kinematic);
        fallen.Object.Tag = LevelGameController.deadTag;
        fallen.Object.Layer = Fallen;
    }

    /// <summary>
    /// Serves the hero as well as rogues and friends. Fall must have run for the same person:
    /// without its "Fallen" child the lookup gives null and the build breaks off. The figure is
    /// searched for among inactive objects too.
    /// </summary>
    private static void Mortalize(Mortal who, Place person) => (who.activeRagdoll, who.deadCollider2D) =
        (person.Object.GetBelow<Figure>(inactive: true), person.Object.Transform.FindDeep("Fallen")!.Object.Get<Body2D>());

    /// <summary>
    /// Rays and Bounces reach the game only through the CSV; Name and Hint go on the signs. Lay is
    /// kept as an action because it needs a root that exists only while a level is built.
    /// </summary>
    private sealed record Plan(string Name, string Hint, int Rays, int Bounces, Action<Site> Lay);

    /// <summary>Puts things where their feet are.</summary>
    private sealed class Site(Place root)
    {
        private const float LinkLength = 0.5f;

        /// <summary>
        /// The lengths at which the wall toys were modelled, shortest first. Look divides by them,
        /// and the order settles ties.
        /// </summary>
        private static readonly (string Name, float Length)[] Walls = [("short", 2), ("middle", 4), ("long", 8)];

        public Site Rogue(float x, float y)
        {
            Person("close/moon rogue", x, y, ObjectType.Enemy, Mood.Grim);
            return this;
        }

        public Site Friend(float x, float y)
        {
            Person("close/tied astronaut", x, y, ObjectType.Hostage, Mood.Smile);
            return this;
        }

        public Site Walker(float left, float right, float y)
        {
            Shuttle(Person("close/moon rogue", left, y, ObjectType.Enemy, Mood.Grim), new(left, y), new(right, y), 1);
            return this;
        }

        /// <summary>A platform that goes up and down, with somebody on it.</summary>
        public Site Lift(float x, float low, float high)
        {
            // low and high mean the top of the platform, where feet stand, so its middle lies 0.35
            // lower: for low = -4 it is at -4.35. The rogue is put at -4 as a body of his own, not
            // as a child, and rides by standing on it. Being kinematic, the platform does not sink
            // under him.
            var lift = root.Group("Lift").At(x, low - Thick / 2, 0).Box2D(new(1.9f, Thick))
                .Box(new(1.9f, Thick, Deep))
                .With<Body2D>(body => body.Kind = BodyKind.Kinematic);
            Look(lift, "wall", 1.9f);
            // With the wall's tag a ray bounces off the lift and never calls TakeHit on its
            // StruckObject, which is there for the shuttling.
            lift.Object.Tag = LevelGameController.wallTag;
            Shuttle(lift.With<StruckObject>(thing => thing.objectType = ObjectType.Platform), new(x, low - Thick / 2), new(x, high - Thick / 2), 1.5f);
            return Rogue(x, low);
        }

        public Site Crate(float x, float y)
        {
            Box(x, y, ObjectType.Wood, "toys/crate", LevelGameController.woodTag);
            return this;
        }

        public Site Barrel(float x, float y, float range)
        {
            var barrel = Box(x, y, ObjectType.Tnt, "toys/tnt barrel", LevelGameController.tntTag).With<StruckObject>(made => made.bombRange = range);
            // Stays hidden as a template for FXDieControl below, and carries its own end: the
            // staves are cleared away after 2.5 seconds.
            var remains = barrel.Group("Remains").Hidden().With<FXUtils>(made => (made.enableAutoDestroy, made.autoDestroyTime) = (true, 2.5f));
            // The index spreads the staves evenly about the middle: 0, 1, 2 become -0.36, 0 and
            // 0.36. Each has a light body of its own, so they scatter separately.
            foreach (var (i, turn) in new[] { -24f, 9, 31 }.Index())
                remains.Group("Stave").At(i * 0.36f - 0.36f, 0.3f, 0).Turned(0, 0, turn)
                    .Sculpt("Stave", stave => stave.Box(0.2f, 0.72f, 0.1f, 0.04f).Cloth(0xC9503F))
                    .Box2D(new(0.2f, 0.72f)).With<Body2D>(body => body.Mass = 0.3f);
            barrel.Group("Dying").With<FXDieControl>(dying => dying.deadFxTemplate = remains.Object);
            return this;
        }

        /// <summary>A crate on a rope that reaches up to the ceiling.</summary>
        public Site Hanging(float x, float y) => Hang(x, y, [0xE8C48A, 0xC98F52], 0.075f);

        /// <summary>The same on a rope that just holds it.</summary>
        public Site ByThread(float x, float y) =>
            Hang(x, y, [0xE0402F, 0xF3DDB8], 0.04f, rope => (rope.BreakableJoints, rope.BreakForce) = (true, 1150));

        private Site Hang(float x, float y, Toys.ToyColor[] colors, float thick, Action<Rope>? change = null)
        {
            // Unlike a plain crate, this one has its maxStruckCount set here, to 3.
            Box(x, y, ObjectType.Wood, "toys/crate", LevelGameController.woodTag).With<StruckObject>(thing => thing.maxStruckCount = 3);
            var links = colors.Select(color => Link(color, thick)).ToArray();
            // The rope's origin is at the ceiling, so its lower end is counted from there. For y =
            // -0.2 that is -0.2 + 0.8 - 5.95 = -5.35, or 0.6 in the room: inside the crate, which
            // reaches from -0.2 to 0.8. The end node and the connection anchor must share this
            // value.
            var foot = y + 0.8f - Ceiling;
            root.Group("Rope").At(x, Ceiling, 0).With<Rope>(rope =>
            {
                rope.SegmentsTemplates = links;
                rope.nodes = [Vector3.Zero, new(0, foot, 0)];
                rope.LastSegmentConnectionAnchor = new(0, foot);
                // Runs last, so that a variant can override whatever was set above. ByThread uses
                // it to let the joints break.
                change?.Invoke(rope);
            });
            return this;
        }

        /// <summary>
        /// Makes a hidden template for one piece of rope. The collider is 0.16 wide whatever the
        /// thickness, so a thin rope is as easy to hit as a thick one. The link tag is what lets
        /// Bullet cut it and fly on.
        /// </summary>
        private Renderer Link(Toys.ToyColor color, float thick)
        {
            var link = root.Sculpt("Link", cord => cord.Can(thick, LinkLength).At(y: -LinkLength / 2).Cloth(color), 1).Hidden()
                .Box2D(new(0.16f, LinkLength)).With<Body2D>(body => (body.Mass, body.Drag) = (3, 0.5f));
            Mark(link, LevelGameController.linkTag);
            return link.Object.Get<Renderer>()!;
        }

        public Site Wall(float x, float y, float length, float turn = 0) => Add("wall", LevelGameController.wallTag, x, y, length, turn);

        public Site Iron(float x, float y, float length, float turn) => Add("iron", LevelGameController.ironTag, x, y, length, turn);

        private Site Add(string kind, string tag, float x, float y, float length, float turn)
        {
            // Here x and y are the middle, not the feet. The length runs sideways until turn, in
            // degrees, tilts it; 90 stands it upright.
            var wall = root.Group(kind == "wall" ? "Wall" : "Iron").At(x, y, 0).Turned(0, 0, turn).Box2D(new(length, Thick))
                .Box(new(length, Thick, Deep));
            wall.Object.Tag = tag;
            Look(wall, kind, length);
            return this;
        }

        private static void Look(Place wall, string kind, float length)
        {
            // Takes the model nearest in length, so that it is stretched least; iron does without
            // the one of 8. On a tie the earlier wins: a wall of 6 is 2 away from both 4 and 8,
            // and becomes the middle one, stretched by 1.5.
            var (name, usual) = Walls.Where(known => kind == "wall" || known.Length < 8).MinBy(known => MathF.Abs(known.Length - length));
            // Only the toy is stretched. The collider already has the true length, so looks and
            // physics agree.
            wall.Put($"toys/{name} station {kind}").Turned(180).Object.Transform.LocalScale = new(length / usual, 1, 1);
        }

        /// <summary>
        /// The box reaches from 0.01 to 2.41 above the feet. Fall comes before the StruckObject is
        /// filled in, because Mortalize needs what it adds.
        /// </summary>
        private Place Person(string toy, float x, float y, ObjectType type, Mood mood)
        {
            var person = root.Group(type == ObjectType.Enemy ? "Rogue" : "Friend").At(x, y, 0)
                .Box2D(new(1.15f, 2.4f), new(0, 1.21f, 0))
                .With<Body2D>(body => (body.Frozen, body.Mass) = (Axes.Turn, 2));
            Mark(person, type == ObjectType.Enemy ? LevelGameController.enemyTag : LevelGameController.hostageTag);
            var figure = person.Put(toy).At(0, 0, -0.1f).Turned(x > 0 ? 195 : 170).Sized(PersonSize).Feels(mood);
            Fall(person, figure);
            if (type == ObjectType.Enemy)
            {
                // They stick out over his head.
                var feelers = person.Group("Feelers").At(0, 2.6f, 0).Box2D(new(0.9f, 0.4f)).With<BodyCollider2D>();
                feelers.Object.Tag = LevelGameController.bodyTag;
                feelers.Object.Layer = LevelGameController.bodyDetectLayer;
            }

            person.With<StruckObject>(thing =>
            {
                thing.objectType = type;
                thing.characterBody = figure.Object.Transform;
                Mortalize(thing, person);
                thing.enemyTerrified = root.SoundOf("oh");
                thing.enemyDie = root.SoundOf("zap");
                thing.enemyWin = root.SoundOf("giggle");
                thing.hostageTerrified = root.SoundOf("oh");
                thing.hostageDie = root.SoundOf("hurt");
                thing.hostageHappy = root.SoundOf("cheer small");
                // Gives the feelers their owner. It has to follow their creation; a friend gets no
                // feelers here.
                foreach (var part in person.Object.GetAllBelow<BodyCollider2D>(inactive: true)) part.parent = thing;
            });
            return person;
        }

        /// <summary>
        /// The box is lifted by half its height, so y is the underside and boxes can be stacked: on
        /// a crate at -5.5, with its top at -4.5, the next one at -4.4 starts 0.1 above and
        /// settles.
        /// </summary>
        private Place Box(float x, float y, ObjectType type, string toy, string tag)
        {
            var box = root.Group(type == ObjectType.Tnt ? "Barrel" : "Crate").At(x, y, 0)
                .Box2D(new(1, 1), new(0, 0.5f, 0))
                .Box(new(1, 1, Deep), new(0, 0.5f, 0)).With<Body2D>(body => body.Mass = 30);
            Mark(box, tag);
            var figure = box.Put(toy).At(0, 0, 0.1f).Turned(190).Sized(0.9f);
            return box.With<StruckObject>(thing =>
            {
                thing.objectType = type;
                thing.characterBody = figure.Object.Transform;
                thing.woodBreak = root.SoundOf("wood break");
                thing.tntExplosion = root.SoundOf("explosion 2");
            });
        }

        /// <summary>
        /// from is where the thing already stands, and becomes the second position; to becomes the
        /// first. Both are in room coordinates, and for the lift they are middles, not tops.
        /// </summary>
        private static void Shuttle(Place thing, Vector2 from, Vector2 to, float speed) => thing.With<StruckObject>(moving =>
        {
            moving.isShuttle = true;
            moving.shuttleSpeed = speed;
            moving.shuttlePos1 = to;
            moving.shuttlePos2 = from;
        });

        /// <summary>
        /// Tag and layer belong together: without the layer a ray is not sure to find the thing,
        /// without the tag Meet would take it for a wall.
        /// </summary>
        private static void Mark(Place thing, string tag) => (thing.Object.Tag, thing.Object.Layer) = (tag, Ray);
    }
}
