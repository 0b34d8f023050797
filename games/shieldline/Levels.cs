/*
 * Builds the nine scenes of the shield game from a table of Level records. All gives each record
 * its number by its place in Levels and offers a parcel whose callback runs Build. Build sets up
 * view and signs, then lands, friends and clouds, and last the hidden templates and the drawer,
 * which needs the line that Line has made. The page of the game finds the group "Friends" by its
 * name and takes its first child for the hero, so that name and the order of friends matter beyond
 * this class.
 */
using Kesh.DaziZidaz;

namespace Content.ShieldlineGame;

/// <summary>Where friends stand, and from where it falls. The rules are in Scripts/shieldline.lua.</summary>
public static class ShieldLevels
{
    /// <summary>
    /// Top of the floor. Friends who stand on it take it as their y, and Build sorts lands by it.
    /// </summary>
    private const float Ground = -3.9f;
    /// <summary>
    /// Shared by the drawer and the line it copies the look from, so that both agree.
    /// </summary>
    private const float LineWidth = 0.26f;
    private const float FriendSize = 1;

    /// <summary>The camera sees so much up and down, and the clouds hang right below the signs.</summary>
    private const float HalfHeight = 6.2f, CloudHeight = 3.75f;

    /// <summary>So much lower are those that would hide behind the signs.</summary>
    private const float CannonDrop = 0.7f, AnimalDrop = 0.4f;

    /// <summary>Ink for so many times the length of a good line.</summary>
    private const float Spare = 1.36f;

    /// <param name="Falls">A toy, how large and how heavy it is.</param>
    /// <param name="Line">How long a line earns three stars. There is ink for a longer one.</param>
    /// <param name="Lands">Middle, top and width.</param>
    private sealed record Level(
        string Name, string Mood, string Goal, string Hint, (string Toy, float Radius, float Mass) Falls, float Line,
        (float X, float Top, float Width)[] Lands, (string Toy, float X, float Y)[] Friends, float[] Clouds)
    {
        /// <summary>Dots that show a good line.</summary>
        public (float X, float Y)[] Way { get; init; } = [];

        /// <summary>
        /// Puts a strip of water at the lower edge of the view, for levels whose lands leave gaps.
        /// </summary>
        public bool HasWater { get; init; }

        /// <summary>A land that leans: middle, top, width and degrees.</summary>
        public (float X, float Top, float Width, float Lean)? Slope { get; init; }

        /// <summary>A toy that throws in place of the storm clouds, its size and where it looks.</summary>
        public (string Toy, float Size, float Turn)? Thrower { get; init; }
    }

    /// <summary>
    /// The pillars reach from 1.55 to 2.65 on either side and end at -1.3, so a roof whose ends are
    /// at 2.4 comes to rest on them. The dotted way is about 5.0 long, just within the 5.2 for
    /// three stars.
    /// </summary>
    private static readonly Level Roof = new(
        "Apple rain", "castle yard", "Protect the chef", "Draw a roof over him", ("apple", 0.36f, 1), 5.2f,
        [(0, Ground, 10), (-2.1f, -1.3f, 1.1f), (2.1f, -1.3f, 1.1f)], [("chef", 0, Ground)], [-1.3f, 1.3f])
    {
        Way = [(-2.4f, -0.8f), (-1.2f, -0.3f), (0, -0.15f), (1.2f, -0.3f), (2.4f, -0.8f)],
    };

    /// <summary>
    /// Without pillars the line has to stand on the floor by itself, so the dots come down on both
    /// sides to 0.4 above it.
    /// </summary>
    private static readonly Level Tent = new(
        "Penalties", "stadium", "Protect the keeper", "Cover him on all sides", ("football", 0.42f, 1), 6.8f,
        [(0, Ground, 10)], [("goalkeeper", 0, Ground)], [-2.2f, 0, 2.2f])
    {
        Way = [(-1.5f, -3.5f), (-1.3f, -2), (-0.6f, -1.1f), (0.6f, -1.1f), (1.3f, -2), (1.5f, -3.5f)],
    };

    /// <summary>
    /// The land ends 1.15 to each side. A line with its sides further out than that can hang over
    /// the sailor, its ends below the top of the land.
    /// </summary>
    private static readonly Level Island = new(
        "Flying fish", "harbour", "Protect the sailor", "Hang it over him", ("fish", 0.4f, 1), 7.7f,
        [(0, -2.6f, 2.3f)], [("sailor", 0, -2.6f)], [-1.2f, 1.2f]) { HasWater = true };

    /// <summary>
    /// The side lands begin 1.1 from the middle and leave a gap of 2.2, which a lid of 3.4 covers
    /// with room to spare.
    /// </summary>
    private static readonly Level Pit = new(
        "Put a lid on it", "candy fair", "Protect the girl", "A lid is short", ("doughnut", 0.34f, 1), 3.4f,
        [(0, Ground, 10), (-3.1f, -1.9f, 4), (3.1f, -1.9f, 4)], [("girl", 0, Ground)], [-2.1f, 0, 2.1f]);

    /// <summary>Monkeys on a vine throw what they have eaten enough of.</summary>
    private static readonly Level Pair = new(
        "Monkey business", "jungle", "Protect both friends", "One line for two", ("pineapple", 0.42f, 1), 7.7f,
        [(0, Ground, 10), (0, -1.5f, 1)], [("captain", -1.5f, Ground), ("medic", 1.5f, Ground)], [-2.2f, 0, 2.2f]) { Thrower = ("monkey", 1.05f, 180) };

    /// <summary>What a cannon shoots over them rolls back from a slope.</summary>
    private static readonly Level Slope = new(
        "Cannon ahead", "arena", "Protect both friends", "They also roll back", ("cannonball", 0.36f, 1), 7,
        [(0, Ground, 10)], [("postman", -1.3f, Ground), ("girl", 0.9f, Ground)], [2.6f])
    {
        Thrower = ("cannon", 1.15f, 270), Slope = (-3.3f, -3, 3.4f, -32),
    };

    /// <summary>
    /// The rocks at the sides begin 2.55 from the middle. A straight line has to bridge 5.1 and
    /// still lie on both, and 6.4 allows for it.
    /// </summary>
    private static readonly Level Beam = new(
        "Falling rocks", "canyon", "Protect both friends", "Lean it on the rocks", ("boulder", 0.45f, 8), 6.4f,
        [(0, -3, 3.9f), (-3.3f, -0.7f, 1.5f), (3.3f, -0.7f, 1.5f)], [("miner", -1.3f, -3), ("worker", 1.3f, -3)],
            [-2.1f, 0, 2.1f]) { HasWater = true, Thrower = ("bat", 0.98f, 180) };

    /// <summary>
    /// Here the gap between the outer lands is 6 wide, and both friends stand lower, on lands of
    /// their own.
    /// </summary>
    private static readonly Level Bridge = new(
        "Hail", "peaks", "Protect both friends", "A bridge over their heads", ("ice ball", 0.45f, 4), 7.3f,
        [(-1.5f, -2.8f, 1.6f), (1.5f, -2.8f, 1.6f), (-3.6f, -0.9f, 1.2f), (3.6f, -0.9f, 1.2f)], [("sailor", -1.5f, -2.8f), ("pilot", 1.5f, -2.8f)],
            [-2.2f, 0, 2.2f]) { HasWater = true };

    /// <summary>Somebody has left the skittles above a slope.</summary>
    private static readonly Level Alley = new(
        "Gutter ball", "playroom", "Protect the schoolgirl", "Let them roll on", ("bowling ball", 0.4f, 10), 5,
        [(0, Ground, 10), (3.75f, -2f, 1.7f)], [("schoolgirl", 1.35f, Ground)], [-2.7f]) { Slope = (-2.2f, -1.0f, 5.2f, -14) };

    /// <summary>
    /// The order is the numbering: the first is level 1. The page keeps its winning lines in the
    /// same order, so whoever moves or adds a level has to do the same there.
    /// </summary>
    private static readonly Level[] Levels = [Roof, Tent, Alley, Island, Pit, Pair, Slope, Beam, Bridge];

    [Parcels]
    public static IEnumerable<Parcel> All() =>
        Levels.Select((level, i) => Parcel.Of($"shieldline/level {i + 1}", scene => Build(scene, level, i + 1)));

    /// <summary>
    /// Lands, friends and clouds come from the record; a level without a slope, thrower or water
    /// skips those parts.
    /// </summary>
    private static void Build(Place scene, Level level, int number)
    {
        scene.FlatCamera(HalfHeight);
        scene.Light(level.Mood);
        scene.Backdrop(level.Mood);
        if (level.HasWater) scene.Flat($"skin/day/water", -20).Sized(1.2f).At(0, -6.1f, 0);
        scene.Song("drawing");
        scene.Signs(level.Goal, level.Hint, $"{number} · {level.Name}");
        // Marks are shares of the ink that is left. Whoever uses just the good length keeps 1 - 1
        // / 1.36, about 0.26, and half of that, about 0.13, is enough for two stars.
        scene.Group("Bar").With<GoalBar>(bar => (bar.ThreeStars, bar.TwoStars) = (1 - 1 / Spare, (1 - 1 / Spare) / 2));
        // Higher ones stand behind.
        foreach (var (x, top, width) in level.Lands) scene.Land(level.Mood, x, top, width, top > Ground ? -12 : -10);

        // In spite of the var this matches only if there is a slope, as a pattern with parts fails
        // on null. The land lies at 0, 0 of the turned group, so it leans about the middle of its
        // top.
        if (level.Slope is var (middle, height, breadth, lean))
            scene.Group("Slope").At(middle, height, 0).Turned(0, 0, lean).Land(level.Mood, 0, 0, breadth, -13);

        var friends = scene.Group("Friends");
        // Each group bears the name of its toy, which the page reads to choose its crew.
        foreach (var (toy, x, y) in level.Friends) Friend(friends.Group(toy).At(x, y, 0), toy);
        var clouds = scene.Group("Clouds");
        // No thrower leaves the clouds at 3.75, a cannon brings them down to 3.05 and an animal to
        // 3.35.
        var drop = level.Thrower?.Toy switch { null => 0, "cannon" => CannonDrop, _ => AnimalDrop };
        foreach (var x in level.Clouds) Cloud(clouds.Group("Cloud").At(x, CloudHeight - drop, 0), level);
        // With the drop of 0.4 the branch is at 2.75, close to the monkeys, who are at 2.8.
        if (level.Thrower is { Toy: "monkey" }) scene.Put("toys/jungle branch").At(0, CloudHeight - drop - 0.6f, 0.5f).Turned(180);
        // It comes out when the storm is over.
        scene.Flat("skin/shieldline/rainbow", -19).At(0, -2.2f, 0).Hidden().Named("Rainbow");
        var way = scene.Group("Way");
        // Levels without a Way pass an empty list here.
        way.Dots(15, level.Way);

        var templates = scene.Group("Templates").Hidden();
        templates.Roller(level.Falls.Toy, level.Falls.Radius, level.Falls.Mass).Named("Thing");
        // The ink is more than the good length: 5.2 in the first level becomes about 7.07.
        var line = Line(templates, level.Line * Spare);
        scene.Group("Drawer").With<LinesDrawer_DaziZidaz>(drawer =>
        {
            drawer.linePrefab = line;
            drawer.lineWidth = LineWidth;
            drawer.linePointsMinDistance = 0.14f;
            drawer.isSmooth = true;
        });
        // Far below the view, which ends about 6.2 from the middle.
        scene.Put("toys/pencil").Turned(0, 0, -32).Sized(0.85f).At(0, -20, -4).Named("Pencil");
    }

    private static void Friend(Place friend, string toy)
    {
        friend.Put($"close/{toy}").Turned(176, 8).Sized(FriendSize).Named("Toy").Knows("idle", "scared", "cheer", "fall");
        // The capsule is 2 high and its middle is 1 above the friend's place, so it begins at his
        // feet. Both follow FriendSize, as the toy does.
        friend.With<CapsuleCollider2D>(body => (body.Size, body.Offset) = (new Vector2(1.1f, 2) * FriendSize, new(0, FriendSize, 0)));
    }

    private static void Cloud(Place cloud, Level level)
    {
        // As large as the thing that falls, so one sees what is coming.
        cloud.Disc(level.Falls.Toy, level.Falls.Radius, 4).At(0, -0.75f, 0).Named("Load");
        // Wheels need something to stand on.
        if (level.Thrower is not { Toy: not "cannon" })
        {
            // Two negations: this is for levels without a thrower and for cannons. Bats and
            // monkeys get no cloud.
            cloud.Flat("skin/storm/bolt", 3).At(0.2f, -1, 0).Hidden().Named("Bolt");
            cloud.Flat("skin/storm/cloud", 5);
        }

        if (level.Thrower is not { } thrower) return;
        // Above the cloud for the cannon, below the middle of the group for those who fly or hang.
        var seat = thrower.Toy switch { "cannon" => 0.42f, "bat" => -0.45f, _ => -0.55f };
        var toy = cloud.Put(thrower.Toy == "monkey" ? "close/fine monkey" : $"toys/{thrower.Toy}").Turned(thrower.Turn).Sized(thrower.Size).At(0, seat, -1)
            .Named("Thrower");
        // The bat flies from the start, the monkey just learns its two motions, and a cannon needs
        // neither.
        if (thrower.Toy == "bat") toy.Plays("fly");
        else if (thrower.Toy == "monkey") toy.Knows("idle", "throw");
    }

    private static LineA_DaziZidaz Line(Place templates, float ink)
    {
        var surface = new Surface(0.9f, 0.05f);
        var line = templates.InkLine(LineWidth).With<PolygonCollider2D>(body => body.Surface = surface).With<Body2D>();
        // Renderer, collider and body have to be on the line already, since they are fetched from
        // it here.
        line.With<LineA_DaziZidaz>(drawn =>
        {
            drawn.lineRenderer = line.Object.Get<LineRenderer>()!;
            drawn.edgeCollider = line.Object.Get<PolygonCollider2D>()!;
            drawn.rigidBody = line.Object.Get<Body2D>()!;
            drawn.ink = ink;
            drawn.pointsMaxDistance = 100;
        });
        // Twang takes the points of this renderer as the shape at rest when it is first hit.
        line.With<Kesh.Twang>(twang => twang.Line = line.Object.Get<LineRenderer>());
        return line.Object.Get<LineA_DaziZidaz>()!;
    }
}
