/*
 * Supplies the untangle game with its assets and its scene. All lists the parcels: levels tied by
 * Knots, sounds under the names the game loads, and settings. Game builds the prefab: camera, seas
 * and deck, then hidden templates for places, hanger, ropes and lock, each handed to the manager
 * that uses it. Measures come from Knots, so the deck matches the stage on which the levels were
 * tied. Groups the game fills in its own units are enlarged by Knots.Scale, so sizes inside them
 * are divided by it.
 */
namespace Content.UntangleGame;

using Kit;
using ZedovaVuvavuMiniGame;
using GameConfig = ZedovaVuvavuMiniGame.GameConfig;
using Lock = ZedovaVuvavuMiniGame.Lock;
using Preferences = ZedovaVuvavuMiniGame.Preferences;

/// <summary>A ship that cannot leave before its ropes are free: each lets down a strip of the sail.</summary>
public static partial class UntangleLevels
{
    /// <summary>In the units of the level files.</summary>
    internal const float HangerHeight = 3.8f;

    /// <summary>
    /// The parcels and the prefab share this prefix, so their paths stay together.
    /// </summary>
    private const string Folder = ZedovaVuvavuEnter.Folder;

    /// <summary>Beside the nuts, in the deck's units.</summary>
    internal static readonly Vector3 Padlock = new(-2.55f, 5.9f, -0.7f);

    /// <summary>Cherry, lemon, blue and pine; then what no rope has.</summary>
    private static readonly Color[] Colors = [Color.Rgb(0xE0402F), Color.Rgb(0xFCE24F), Color.Rgb(0x2F86F0), Color.Rgb(0x17927F), Color.Rgb(0xFFF6E5)];

    /// <summary>
    /// File is the name the parcel gets, Sound the name it is fetched by from the art.
    /// </summary>
    private static readonly (string File, string Sound)[] Sounds =
        [("chainupdown3", "snap"), ("chainfinish", "rope free"), ("chainfinish2", "combo 3"), ("explosion_soft", "explosion 2")];

    /// <summary>
    /// Each sea is set down at this height, so the heights in Seas count from the water and not
    /// from the deck.
    /// </summary>
    private const float Waterline = -1;

    /// <summary>Where the ship lies, and what one sees from it.</summary>
    private static readonly (string Mood, (string Toy, float X, float Y, float Z, float Turn, float Size)[] Toys)[] Seas =
    [
        ("harbour", []),
        ("ice sea",
        [
            ("iceberg", -3.4f, 0.8f, 9, 150, 2.4f), ("iceberg", 3.9f, 0.8f, 13, 210, 2.9f), ("iceberg", 0.2f, 1.2f, 26, 180, 2.2f),
            ("penguin", -1.6f, 2.5f, 6, 160, 0.9f), ("whale", 1.6f, 1.6f, 9, 230, 1.5f),
        ]),
        ("dusk",
        [
            ("sailing ship", -3.2f, 0, 10, 120, 1.5f), ("sailing ship", 1.2f, 0, 22, 230, 1.5f), ("lighthouse", 3.3f, 0, 14, 180, 1.6f),
            ("moon", -3.6f, 13.7f, 20, 180, 1.5f), ("lantern", -3.2f, 3.1f, 0.3f, 180, 0.8f), ("lantern", 3.2f, 3.1f, 0.3f, 180, 0.8f),
        ]),
    ];

    /// <summary>
    /// Level files are numbered from 1 in the order of Tangle.All: "Crossed" becomes level1.json.
    /// Moving an entry renumbers those after it. Each level is tied inside its parcel's function,
    /// not while this list is built.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        .. Tangle.All.Select((tangle, i) => new Parcel($"{Folder}art/levels/level{i + 1}.json", _ => [new TextAsset(LevelsManager.Write(Knots.Tie(tangle)))])),
        .. Sounds.Select(sound => new Parcel($"{Folder}art/sounds/{sound.File}.wav", art => [art.Get<Sound>("sounds/" + sound.Sound)])),
        new(Folder + nameof(GameSettings), _ => [new GameSettings { _gameID = "untangle", _isVibrate = true }]),
        new(Folder + nameof(AudioConfig), _ => [new AudioConfig()]),
        new(Folder + nameof(Preferences), _ => [new Preferences()]),
    ];

    [Scene(Folder + "zedovavuvavugame.prefab")]
    public static void Game(Place game)
    {
        var camera = game.Camera(5.6f, -21, 0).With<Camera>(camera => camera.FieldOfView = 30);
        game.Group("Deck").With<Deck>(deck =>
        {
            deck.eye = camera.Object.Transform;
            // All seas are built at once and hidden, and Deck gets them in the order of Seas to
            // choose from.
            deck.places.AddRange(Seas.Select(sea =>
            {
                var place = game.Group(sea.Mood).At(0, Waterline, 0).Hidden();
                place.Ground(sea.Mood).With<SceneLight>(Brighten);
                foreach (var (toy, x, y, z, turn, size) in sea.Toys) place.Put("toys/" + toy).At(x, y, z).Turned(turn).Sized(size);
                return place.Object;
            }));
        });
        game.Put("toys/ship rail").At(0, 0, 0.2f).Turned(180);
        game.Song("pirates");
        // The same board as in Knots.Tie. If it stood elsewhere, ropes loaded from a level would
        // no longer lie as they came to rest.
        Knots.Board(game.Group("Board"));

        // What is under here is a pattern for the managers and is not to be seen itself, so the
        // whole group is hidden.
        var templates = game.Group("Templates").Hidden();
        AddPlaces(game, templates);
        AddHanger(game, templates);
        game.Group("Ropes").With<RopeManager>(ropes => (ropes.ropePref, ropes._materialRopeColors) = ([AddRope(templates)], Colors));
        AddLock(game, templates);

        // The strips come in the order of Colors. The plain one is for cherry, and the space after
        // the other names belongs to the path: "lemon " gives "toys/lemon sail strip".
        game.Group("Sail").At(0, Knots.Yard + 0.1f, 0.55f).With<Sail>(sail => sail.strips.AddRange(
            new[] { "", "lemon ", "blue ", "pine " }.Select(color => Strip(templates, color).Object)));
        game.Put("toys/sailor").At(1.9f, Knots.Yard + 0.5f, -0.4f).Turned(205).Sized(0.95f).Plays("sit")
            .With<Sailor>(sailor => (sailor.sit, sailor.cheer) = (game.MotionOf("sit"), game.MotionOf("cheer")));

        var confetti = templates.Put("effects/confetti");
        game.Group("Input").With<GameController>(input => (input._main, input._confettiPrefab) = (camera.Object.Get<Camera>()!, confetti.Object));
        game.Group("Levels").With<LevelsManager>();
        game.Group("Sounds").With<AudioManager>();
        game.Group("Frames").With<GameManager>();
        // The least number of moves for each level is counted from its solution, so changing a
        // solution changes this too.
        var bar = game.Group("Steps").With<GoalBar>(bar => bar.Icon = "swipe")
            .With<StepBar>(bar => bar.Fewest = [.. Tangle.All.Select(tangle => tangle.Fewest)]);
        // Made before the signs, since Hints needs the finished hand.
        var hand = game.Picture("skin/hint/point", 490, 950, 116, 96).With<GuideHand>(guide => (guide.Way, guide.IsTapping) = (new(-296, -40), true));
        game.Group("Signs").With<GameSigns>(signs => signs.Goal = "Free all ropes").With<Hints>(hints =>
        {
            // Names and texts share the index of their level, so both come from Tangle.All
            // unfiltered, with empty hints left in.
            hints.names = [.. Tangle.All.Select(tangle => tangle.Name)];
            hints.texts = [.. Tangle.All.Select(tangle => tangle.Hint)];
            hints.hand = hand.Object;
        });
        AddMenus(game, bar);
        game.With<ZedovaVuvavuGame>();
    }

    /// <summary>Ropes keep their colours in the evening, too.</summary>
    private static void Brighten(SceneLight light)
    {
        // The sun is replaced outright, but shade and bounce go only halfway to a pale tone, so
        // something of each sea's mood remains.
        var air = light.Surroundings;
        air.Sun = new(1.12f, 1.06f, 1);
        air.Shade = Color.Lerp(air.Shade, Color.Rgb(0xD9D4F2), 0.5f);
        air.Bounce = Color.Lerp(air.Bounce, Color.Rgb(0xD8BFB4), 0.5f);
    }

    private static void AddPlaces(Place game, Place templates)
    {
        // The row is enlarged by Scale, about 1.757, for the sake of positions in the game's
        // units. A toy meant to be 1.15 in the deck is therefore sized 1.15 / 1.757 = 0.65 in
        // here.
        var row = game.Group("Plug places").At(0, Knots.Rail, 0).Sized(Knots.Scale);
        var place = templates.Group("Plug place").Box(new(0.72f, 0.5f, 0.6f), new(0, 0.1f, 0));
        var look = place.Group("Look");
        look.Put("toys/plug place").Turned(180).Sized(1.15f / Knots.Scale);
        var rim = look.Put("toys/plug rim").Turned(180).Sized(1.15f / Knots.Scale);
        var star = look.Put("toys/star").At(0, 0.07f, -0.3f).Turned(180).Sized(0.13f);
        // The height of the seat is the one Knots.Tie uses, so a plug put in by the game is where
        // the saved rope ends.
        var seat = place.Group("Plugged").At(0, Knots.Seat / Knots.Scale, 0);
        var above = place.Group("Unplugged");
        // The same lift and reach as when the levels are tied: a plug held here is clear of the
        // ropes in front.
        above.At(0, (Knots.Seat + Knots.Lift) / Knots.Scale, -Knots.Reach / Knots.Scale);
        place.With<PlugPlace>(made =>
        {
            made.pluggedPlace = seat.Object.Transform;
            made.unplugPlace = above.Object.Transform;
            made.look = look.Object.Transform;
            made.renderer = Painted(rim, "rim");
            made.mark = star.Object;
        });
        row.With<PlugPlacesManager>(places => (places.plugPlacePref, places.plugPlaceParents) = ([place.Object], row.Object));
    }

    private static void AddHanger(Place game, Place templates)
    {
        // Level files put the hanger at HangerHeight. Enlarged, that is 3.8 × 1.757 = 6.68, so the
        // group starts that much below the yard, at 0.82, and the hanger ends up at 7.5.
        var parents = game.Group("Hanger").At(0, Knots.Yard - HangerHeight * Knots.Scale, 0.1f).Sized(Knots.Scale);
        var hanger = templates.Group("Hanger").With<Hanger>();
        hanger.Put("toys/ship yard").Turned(180).Sized(1 / Knots.Scale);
        // The depth cancels both the group's 0.1 and the z that the table gives its first rope. A
        // rope with that z comes to lie at z 0 in the deck, the plane in which the levels are
        // tied.
        var solver = hanger.Group("Solver").At(0, Knots.Nut / Knots.Scale, -0.1f / Knots.Scale - GameConfig.RopePosInfo[0].vector3s[0].Z);
        hanger.With<Hanger>(made => made.solver = solver.Object);
        parents.With<HangerManager>(hangers => (hangers._hangerPref, hangers.hangerParents) = ([hanger.Object], parents.Object.Transform));
    }

    /// <summary>
    /// Builds the pattern for every rope: nut, plug, cord, key and bomb in one object. Children
    /// come first and the Rope component is filled in last, since it refers to nearly all of them.
    /// </summary>
    private static SceneObject AddRope(Place templates)
    {
        const float scale = Knots.Scale;
        var rope = templates.Group("Rope").With<Rope>();
        var nut = rope.Put("toys/plain rope nut").Named("Nut").At(0, 0, -0.1f / scale).Turned(180).Sized(0.72f / scale).With<NutController>();
        var locked = nut.Put("toys/padlock").At(0, -0.5f, 0.5f).Sized(0.8f).Hidden();
        var burst = rope.Put("effects/burst").Named("Knot burst").Hidden();
        // The cord begins here, below the middle of the nut, as in Knots.Tie.
        var root = rope.Group("Root").At(0, Knots.Root / scale, 0);

        var plug = rope.Put("toys/plain rope plug").Named("Plugger").At(0, -2, 0).Turned(180).Sized(1.1f / scale)
            .Box(new(1, 1.2f, 1), new(0, 0.45f, 0));
        var stars = plug.Put("effects/stars").Named("Plug burst").Hidden();
        // The plug is sized 1.1, and its neck is given in its own units: 0.99 / 1.1 = 0.9, which
        // comes out as 0.99 in the deck again.
        plug.With<RopePlugger>(plugger => (plugger.rodHost, plugger.Neck) = (rope.Object.Get<Rope>()!, new(0, Knots.Neck / 1.1f, 0)));

        var cord = rope.Group("Cord")
            .With<RopeTube>(tube =>
            {
                tube.Light = Color.White;
                tube.Dark = Color.Rgb(0xD9D2E4);
                tube.Finish = 2;
                tube.Thickness = 1.07f;
            });
        // The cord shares its layer with the board, as do the ropes and the board in Knots.Tie.
        cord.Object.Layer = ZedovaVuvavuEnter.RopeLayer;
        // Shape must be the one used for tying, since the saved particles belong to a rope of this
        // number and length. The first tie holds the start at the root, and -1 holds the last
        // particle at the plug's neck. Knots adds the neck to the plug's position instead, so
        // there the tie has no offset.
        cord.With<ParticleRope>(Knots.Shape).With<ParticleRope>(made => made.Ties =
        [
            new() { To = root.Object.Transform },
            new() { Particle = -1, To = plug.Object.Transform, At = new(0, Knots.Neck / 1.1f, 0) },
        ]);
        cord.With<RopeLengthController>(length => (length.rope, length.speed) = (cord.Object.Get<ParticleRope>()!, 7));

        var square = templates.Group("Square").With<BoxCollider2D>();
        square.With<RopeCheckBoxCollider2D>(made => made.boxCollider2D = square.Object.Get<BoxCollider2D>()!);
        // The checker gets its square as a pattern and nine capsules of its own. They are children
        // of the cord and hidden at first.
        cord.With<RopeChecker>(checker =>
        {
            checker._box2DCheckPrefab = square.Object;
            checker.hostRope = rope.Object.Get<Rope>()!;
            checker.touchable.AddRange(Enumerable.Range(0, 9).Select(_ =>
                cord.Group("Hold").Hidden().With<CapsuleCollider>(hold => (hold.Radius, hold.Height) = (0.2f, 0.5f)).Object.Get<CapsuleCollider>()!));
        });

        // Each rope carries both a key and a bomb from the start, hidden. Their shares differ, so
        // they are not set to the same spot on the cord.
        var key = Charm(rope, cord, "plain rope key", "anahtar", 0.3f);
        var bomb = Charm(rope, cord, "rope bomb", "Boomer", 0.42f);
        // A kinematic body isn't moved by gravity or pushes, so the bomb stays with its rope for
        // as long as it is of this kind.
        bomb.With<Body3D>(body => (body.Kind, body.Mass) = (BodyKind.Kinematic, 1));
        // The toy has to bring children named "text" and "spark". If one is missing, building the
        // scene fails here or a little further down.
        var count = bomb.Object.Transform.Find("text")!.Object.Add<TextRenderer>();
        count.Settings.Size = 48;
        count.Color = Look.Ink;
        count.UnitsPerMeter = 100;
        // The explosion is a template beside the rope and not a child of it, so it does not depend
        // on the rope being shown.
        var blast = templates.Put("effects/explosion");
        bomb.With<Boomer>(made =>
        {
            made.rope = rope.Object.Get<Rope>()!;
            made.text = count;
            made.boomPartical = blast.Object;
            made.rig = bomb.Object.Get<Body3D>()!;
            made.sparkPartical = bomb.Object.Transform.Find("spark")!.Object;
            made.boomerRope = bomb.Group("Cord").Object;
        });

        // The names given to Painted are parts of the toys' models. One that is renamed in the art
        // fails while the scene is built and not in the middle of a game.
        rope.With<Rope>(made =>
        {
            made.simulatedRope = cord.Object.Get<ParticleRope>()!;
            made.ropeRenderer = cord.Object.Get<RopeTube>()!;
            made.ropeChecker = cord.Object.Get<RopeChecker>()!;
            made.ropeLengthController = cord.Object.Get<RopeLengthController>()!;
            made.ropePlugger = plug.Object.Get<RopePlugger>()!;
            made.nut = nut.Object.Get<NutController>()!;
            made.nutMeshRenderer = Painted(nut, "body");
            made.knut = Painted(nut, "body");
            made.pluggerRenderer0 = Painted(plug, "Cylinder_0");
            made.pluggerRenderer1 = Painted(plug, "Cylinder_1");
            made.tangleParticleEffectKnut = burst.Object;
            made.tangleParticleEffectPlugger = stars.Object;
            made.locked = locked.Object;
            made.Key = key.Object;
            made.KeyRenderer = Painted(key, "anahtar_0");
            made.boomer = bomb.Object.Get<Boomer>()!;
            made.boomerRenderer = bomb.Object.Transform.Find("spark")!.Object.Get<MeshRenderer>()!;
        });
        return rope.Object;
    }

    /// <summary>Something that hangs on the rope.</summary>
    private static Place Charm(Place rope, Place cord, string toy, string name, float share) => rope.Put("toys/" + toy).Named(name).Turned(180)
        .Sized(0.8f / Knots.Scale).Hidden()
        .With<RopeCharm>(charm =>
        {
            // The charm follows the cord's particles, so it needs the cord and not just the rope
            // that is its parent.
            charm.rope = cord.Object.Get<ParticleRope>()!;
            charm.share = share;
            charm.before = 0.6f;
        });

    /// <summary>
    /// There is one padlock for the whole game, as a level has at most one lock. Knots writes its
    /// place into the level, so none is given here.
    /// </summary>
    private static void AddLock(Place game, Place templates)
    {
        var padlock = templates.Put("toys/plain padlock").Turned(180).Sized(1.1f).With<BoxCollider>();
        padlock.With<Lock>(made => made.lockRenderers = padlock.Object.GetAllBelow<MeshRenderer>(true));
        var opening = templates.Put("effects/stars");
        game.Group("Lock").With<LockManager>(locks => (locks.locker, locks.lockerParticle) = (padlock.Object.Get<Lock>()!, opening.Object));
    }

    /// <summary>It hangs from its origin.</summary>
    private static Place Strip(Place templates, string color)
    {
        var strip = templates.Group("Strip");
        // The cloth is moved 4.6 down inside its group, so whoever moves or stretches the group
        // does so from the upper end.
        strip.Put($"toys/{color}sail strip").At(0, -4.6f, 0).Turned(180);
        return strip;
    }

    /// <summary>The part of a toy that takes a colour.</summary>
    private static MeshRenderer Painted(Place toy, string part) => toy.Object.Transform.FindDeep(part)!.Object.Get<MeshRenderer>()!;
}
