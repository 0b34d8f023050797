/*
 * Turns a table of levels into scenes for the carousel game. All offers one parcel for each entry;
 * when a parcel is built, Build sets up camera, signs, tally and barker, then stacks the floors,
 * and Stand puts a toy on each slot that is not a gap. The rules of play are left to the Lua
 * scripts "targets", "targets.floor" and "targets.target", which get their numbers through
 * LuaData. The keys given there, and the names of the objects, are therefore a contract with those
 * scripts and with the automatic players of TargetsPage.
 */
using DiviveZeri.lib_Ordwin;
using DiviveZeri.lib_Ordwin.MonoFunc;
using DiviveZeri.lib_Ordwin.QuibG;

namespace Content.TargetsGame;

/// <summary>Carousels, and what stands on them. Each thing names its script beside this file.</summary>
public static class TargetsLevels
{
    /// <summary>
    /// FloorHeight is the distance from one floor to the next, FloorTop the height above a floor's
    /// origin at which its targets stand.
    /// </summary>
    private const float FloorHeight = 2.3f, FloorTop = 0.34f;
    /// <summary>
    /// How far from the axis the targets stand. It also decides which neighbours a bomb reaches, as
    /// TargetsPage measures distances between them.
    /// </summary>
    private const float Reach = 1.68f;
    /// <summary>
    /// The tint of a picture whose target is still to be popped. TargetsPage takes any colour but
    /// plain white as open, so this one must differ from white.
    /// </summary>
    private static readonly Color Unseen = Color.White.Fade(0.42f);

    /// <summary>By the letters of the floors; a capital letter wears a helmet.</summary>
    private static readonly Dictionary<char, string> Toys = new()
    {
        ['r'] = "red balloon", ['b'] = "blue balloon", ['y'] = "yellow balloon", ['g'] = "green balloon", ['d'] = "duck", ['x'] = "angry bomb",
    };

    /// <param name="Speed">Degrees a second.</param>
    /// <param name="Things">All round, with dots for gaps.</param>
    /// <param name="Turns">Seconds until it goes the other way; 0 never does.</param>
    private sealed record Floor(float Speed, string Things, float Turns = 0);

    /// <param name="Wanted">What must be popped.</param>
    private sealed record Level(
        string Name, string Ground, string Song, string Goal, string Hint, string Wanted, float Seconds, int Darts, params Floor[] Floors)
    {
        /// <summary>
        /// Handed to the script as "ordered". TargetsPage then expects the next wanted picture to
        /// be shown larger than the rest.
        /// </summary>
        public bool IsOrdered { get; init; }

        /// <summary>He stands before the carousel, in a hat of the place.</summary>
        public string Barker { get; init; } = "clown";
    }

    /// <summary>
    /// The position in this list gives the level its number, and TargetsPage.Levels must equal its
    /// length. Wanted takes small letters only, since Tally looks them up as they are, and at most
    /// 12 of them, since TargetsPage looks no further. Darts must suit the hits: "Hard hats" has
    /// four helmets at two darts and two bare balloons at one, so 10 of its 12 are needed. "Boom!"
    /// gives 6 darts for 8 balloons, so bombs have to help.
    /// </summary>
    private static readonly Level[] Levels =
    [
        new("Roundabout", "candy fair", "circus", "Pop all balloons", "Tap a balloon", "rybgry", 20, 10, new Floor(38, "r.y.b.g.r.y.")),
        new("Ducks on board", "harbour", "toy march", "Pop all balloons", "The ducks are friends", "rryybbg", 26, 13,
            new(52, "rd.yd.brd"), new(-62, "bd.y.gd.")) { Barker = "harbour clown" },
        new("Seeing red", "castle yard", "quiz", "Only the red ones", "Wait until it comes round", "rrrrrr", 24, 11,
            new(70, "rbyrgyrb"), new(-84, "ygrbyrbrg")) { Barker = "castle clown" },
        new("Hard hats", "snow road", "workshop", "Helmets take two darts", "It also turns back", "rybgry", 32, 12,
            new(74, "RdydB.d.", 3.1f), new(-88, "gd.dR.Yd.", 2.3f)) { Barker = "snow clown" },
        new("In a row", "playroom", "night market", "One after the other", "From left to right", "rybgrb", 27, 9,
            new(72, "rdb.ydg.r"), new(-84, "bgd.rdyb", 4.2f), new(98, "yd.bgrd.g")) { IsOrdered = true },
        new("Boom!", "kitchen table", "circus", "Pop all balloons", "Bombs pop neighbours", "rrbbyygg", 24, 6,
            new(58, "rxb.d.yxy"), new(-64, "gxg.rd.bd")) { Barker = "kitchen clown" },
        new("Careful!", "canyon", "night market", "Pop all balloons", "Spare the ducks", "rbyyg", 20, 5,
            new(66, "RxB.dxd."), new(-72, "Ydx.GxY.", 3.4f)) { Barker = "canyon clown" },
        new("Full house", "stadium", "toy march", "Pop all balloons", "Bombs light bombs", "rrrbbbyyygg", 34, 9,
            new(64, "rxb.d.yd"), new(-76, "gd.bxr.yd"), new(88, "rd.yxg.db", 3.7f)) { Barker = "stadium clown" },
    ];

    /// <summary>
    /// Numbers begin at 1, in the parcel's name as well as in the sign. A scene is built only when
    /// its parcel calls the function.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() => Levels.Select((level, i) => Parcel.Of($"targets/level {i + 1}", scene => Build(scene, level, i + 1)));

    private static void Build(Place scene, Level level, int number)
    {
        scene.With<QuibGame>().With<QuibGameEntry>();
        // One floor makes 4.6, three make 9.2; the added 2.3 leaves room for the roof.
        var height = level.Floors.Length * FloorHeight + 2.3f;
        // The carousel may fill 67 percent of the picture's height, but never less than 9.4 is
        // seen. One floor gives 4.6 / 0.67 = 6.9 and so stays at 9.4; three give 13.7.
        var seen = Math.Max(9.4f, height / 0.67f);
        Eye(scene, height, seen);
        scene.Ground(level.Ground);
        scene.Song(level.Song);
        scene.Signs(level.Goal, level.Hint, $"{number} · {level.Name}");
        scene.Group("Bar").With<GoalBar>(bar => bar.Icon = "clock");
        Tally(scene, level);

        // A hidden pattern, handed to the script below as "dart".
        var dart = scene.Group("Templates").Hidden().Put("toys/dart").Sized(1.5f);
        var game = scene.Group("Game");
        // "Screen" is looked up here and must already exist, so this has to stay behind the lines
        // that put up the signs.
        game.With<LuaData>(data => data.Give("seconds", level.Seconds).Give("darts", level.Darts).Give("wanted", level.Wanted).Give("ordered", level.IsOrdered)
            .Give("dart", dart.Object).Give("screen", scene.Object.Transform.Find("Screen")!));
        game.With<LuaMono>(part => (part.luaName, part.isUpdate) = ("targets", true));
        for (var i = 0; i < level.Floors.Length; i++) Build(game.Group("Floor").At(0, i * FloorHeight, 0), level.Floors[i], i);
        Bright(game.Put("toys/carousel roof").At(0, level.Floors.Length * FloorHeight + 0.3f, 0));
        // His place tells who he is.
        scene.Group(level.Barker).At(-seen * 0.172f, 0, -2.7f).Toy(level.Barker).Turned(160).Sized(0.7f).Named("Barker").Knows("idle", "cheer", "laugh", "sad");
    }

    /// <summary>Looks at the whole carousel, which leaves room for the signs above and below.</summary>
    /// <param name="seen">How much is seen from top to bottom.</param>
    private static void Eye(Place scene, float height, float seen)
    {
        const float down = 7;
        // Grows with what is to be seen, so that a taller carousel is looked at from further away:
        // 9.4 gives about 15.4.
        var distance = seen * 1.635f;
        var (sin, cos) = MathF.SinCos(down * MathF.PI / 180);
        // Going back by the distance along a line that falls 7 degrees makes the camera look at
        // the axis, slightly above half the height. With one floor it stands at about y 4.3 and z
        // -15.3, so the front of the carousel is where z is negative.
        var eye = scene.Camera(height / 2 + seen * 0.015f + distance * sin, -distance * cos, down);
        scene.Group("Cameras").With<CameraMgr>(cameras => cameras.mainCam = eye.Object.Get<Camera>());
    }

    private static void Build(Place place, Floor floor, int number)
    {
        Bright(place.Put("toys/carousel floor"));
        // Fills the middle from 0.2 to 2.4 above the floor. Its radius of 0.85 stays well inside
        // the 1.68 at which the targets stand.
        place.With<CapsuleCollider>(drum =>
        {
            drum.Radius = 0.85f;
            drum.Height = 2.2f;
            drum.Offset = new(0, 1.3f, 0);
        });
        place.With<LuaData>(data => data.Give("speed", floor.Speed).Give("turns", floor.Turns));
        place.With<LuaMono>(part => (part.luaName, part.isUpdate) = ("targets.floor", true));
        for (var i = 0; i < floor.Things.Length; i++)
        {
            // A gap still takes its slot, as the angle counts all letters.
            if (floor.Things[i] == '.') continue;
            // Slots share the circle evenly, and each floor is turned 20 degrees further than the
            // one below, so that targets do not line up. On the second floor, with nine slots, the
            // third thing stands at 2 * 40 + 20 = 100 degrees. Angle 0 is at the back, 180 in
            // front.
            var angle = 360f * i / floor.Things.Length + number * 20;
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            Stand(place.Group("Target").At(sin * Reach, FloorTop, cos * Reach).Turned(angle), floor.Things[i]);
        }
    }

    /// <summary>Everything on the carousel must keep its colours.</summary>
    private static void Bright(Place toy)
    {
        // Reaches only what already hangs below the toy, so it must be called after all parts are
        // put on.
        foreach (var part in toy.Object.GetAllBelow<MeshRenderer>(true)) part.CastsShadow = false;
    }

    private static void Stand(Place target, char letter)
    {
        // Capitals are not in Toys, so the small letter finds the toy and the capital only adds
        // the helmet. A letter unknown to Toys throws when the level is built.
        var kind = char.ToLowerInvariant(letter);
        var hasHelmet = char.IsUpper(letter);
        var toy = target.Put($"toys/{Toys[kind]}").Named("Toy");
        if (kind == 'x') toy.Sized(0.55f).At(0, 0.44f, 0).Object.Transform.Find("calm face")!.Object.DestroyNow();
        if (kind == 'd') toy.Sized(1.1f).Plays("idle");
        if (hasHelmet) target.Put("toys/tin hat").At(0, 1.24f, 0).Named("Helmet");
        // The target takes the name of its toy, by which TargetsPage tells balloons, ducks and
        // bombs apart. The helmet is on by now, so it loses its shadow too.
        Bright(target.Named(Toys[kind]));
        // The ball sits where the body of the toy is: 1.05 up for a balloon, 0.6 for the lower
        // duck and bomb.
        target.With<SphereCollider>(ball => (ball.Radius, ball.Offset) = (0.5f, new(0, kind is 'd' or 'x' ? 0.6f : 1.05f, 0)));
        target.With<LuaData>(data => data.Give("kind", kind.ToString()).Give("hits", hasHelmet ? 2 : 1));
        target.With<LuaMono>(part => part.luaName = "targets.target").With<LuaMonoEvent_Mouse>();
    }

    /// <summary>What is still to be popped, and the darts for it.</summary>
    private static void Tally(Place scene, Level level)
    {
        const float step = 46;
        // Six wanted things make 6 * 46 + 24 = 300, which starts at (720 - 300) / 2 = 210 and so
        // is centred.
        var width = level.Wanted.Length * step + 24;
        var tally = scene.Room("Wanted", (720 - width) / 2, 172, width, 56);
        tally.Picture("skin/pill/dark", 0, 0, width, 56);
        // The names count from 1, "Want 1" and on, and TargetsPage finds the pictures by them.
        for (var i = 0; i < level.Wanted.Length; i++)
            tally.Picture($"portraits/{Toys[level.Wanted[i]]}", 12 + i * step, 4, 48, 48).Named($"Want {i + 1}").With<Image>(slot => slot.Color = Unseen);
        var darts = scene.Room("Darts", 566, 1130, 134, 64);
        darts.Picture("skin/pill/dark", 0, 0, 134, 64);
        darts.Picture("portraits/dart", 8, 4, 56, 56);
        darts.Sign(level.Darts.ToString(), 58, 12, 70, 34).Named("Count");
    }
}
