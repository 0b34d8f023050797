/*
 * Builds the prefabs of the races from a table of short texts. All offers one parcel per race;
 * Build then makes a WheelsCourse, whose constructor reads the race's Way and lays stretch after
 * stretch from a running z and Height. Stretches note their slabs and put what both lanes need
 * into a list of actions, while signs, zones and gaps go straight under the root. Only when the
 * whole way is read are the two lanes built from these lists. End, Height and Grounds are final by
 * then, and Build sets up the finish from them.
 */
using Toys;
using ZozovevaReved;
using static Toys.Palette;
using Ground = ZozovevaReved.Ground;

namespace Content.WheelsGame;

/// <summary>Twelve races.</summary>
public static class WheelsLevels
{
    private const string Folder = "divivezeri/zozovevareved/prefab/levelcomponents/";

    /// <summary>
    /// A race gets its number, from 1, by its place in the table, so a new row makes a new parcel.
    /// LevelData.Of is asked for the same number, and a row put in between renumbers those after
    /// it.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
        Enumerable.Range(1, WheelsTables.Races.Length).Select(number => Parcel.Of($"{Folder}newlevel{number}.prefab", root => Build(root, number)));

    private static void Build(Place root, int number)
    {
        var race = WheelsTables.Races[number - 1];
        // cjxuhao is used as an index into Looks and Onlookers, so it has to be 0, 1 or 2; aixuhao
        // picks the rival's portrait.
        var row = LevelData.Of(number);
        root.Sings("chase");
        root.Group("Rival").With<AILogic>();
        var course = new WheelsCourse(root, row.cjxuhao, race.Way);
        // After the constructor Height is that of the last slab, so the finish stands on the road
        // however many steps went up or down.
        root.Group("End").At(0, course.Height, course.End).With<ChanEnd>(end => end.Grounds = [.. course.Grounds]);

        // From this level to the next.
        var progress = root.Room("Progress", 0, 100, 720, 70);
        var bar = progress.Bar("energy", 0, 190, 22, 340, 26);
        var rival = (Rectangle)bar.Picture($"portraits/{WheelsParts.Rivals[row.aixuhao]}", 0, 0, 50, 50).Object.Transform;
        var own = (Rectangle)bar.Picture("portraits/pilot", 0, 0, 58, 58).Object.Transform;
        foreach (var face in new[] { rival, own }) face.Pin(0, 0.5f).AnchoredPosition = new(0, 2);
        Text Number(float x) => progress.Picture("skin/pill/night", x, 14, 42, 42).Label("", 0, 0, 42, 42, 22).Part<Text>(text => text.Color = Color.White);
        var now = Number(140);
        var next = Number(538);
        progress.With<UIDistance>(sign =>
        {
            sign.CurLevel = now;
            sign.NextLevel = next;
            sign.slider = bar.Object.Get<Kit.Bar>()!;
            sign.ai = rival;
            sign.own = own;
        });
        // Behind the last race there is no other.
        if (number == WheelsTables.Races.Length) progress.Picture("portraits/gold cup", 533, 4, 62, 62);
        root.Signs(number == 1 ? "Draw your wheels" : "Be first", race.Hint, $"{number} · {race.Name}");
    }
}

/// <param name="Way">See <see cref="WheelsCourse"/>.</param>
internal sealed record Race(string Name, string Way, string Hint = "");

internal static class WheelsTables
{
    /// <summary>
    /// A way is a row of stretches parted by one space: a letter, then a number that counts as 1 if
    /// it is missing. In the first race the run-up ends at z 0, F8 leads to 8, B2 to 11, F5 to 16,
    /// B2 to 19, F5 to 24, B2 to 27 and F8 to 35. The finish is then at 32, and the road goes on to
    /// 57.
    /// </summary>
    public static readonly Race[] Races =
    [
        new("Round and flat", "F8 B2 F5 B2 F5 B2 F8"),
        new("Knocking wood", "F8 K3 F7 K4 F8 K3 F8"),
        new("Stairs", "F8 S4 F8 D4 F8 S2 F9", "Teeth climb"),
        new("Hot feet", "F7 L8 F9 L13 F13", "Lava burns: draw again"),
        new("Boing gorge", "F8 T F6 T F6 T F7", "Small wheels jump high"),
        new("Paddle", "F7 W11 F4 S3 F4 W6 H20", "Water: draw it long"),
        new("Up the quay", "F8 V3 F7 V2 H15", "A hook climbs walls"),
        new("Propeller", "F8 G12 F6 G7 F6 K3 H23", "A long bar flies"),
        new("Fish market", "F7 R7 F2 X F3 S3 F3 O F3 Q5 F2 X M H18"),
        new("One bottle", "F7 S3 F3 P F7 D3 F4 U F3 W7 H23"),
        new("Thin ice", "F7 I11 F2 A F2 S3 F4 I7 H20"),
        new("Grand Prix", "F6 S3 F6 W7 F1 I7 F6 V2 F2 G8 F4 B2 H20"),
    ];
}

/// <summary>Lays both lanes from a list of stretches, each a letter and how long or how many.</summary>
internal sealed class WheelsCourse
{
    /// <summary>
    /// The number is a length, a count, a height or ignored, depending on the letter. Whatever is
    /// added here has to move z on by its own length and leave Height where the next stretch
    /// begins, since that is how one stretch joins the next.
    /// </summary>
    private static readonly Dictionary<char, Action<WheelsCourse, int>> Stretches = new()
    {
        ['F'] = static (course, length) => course.AddFlat(length),
        ['H'] = static (course, length) => course.AddHome(length),
        ['B'] = static (course, count) => course.AddBumps(count),
        ['K'] = static (course, count) => course.AddLooseBlocks(count),
        ['S'] = static (course, steps) => course.AddStairs(steps, isUp: true),
        ['D'] = static (course, steps) => course.AddStairs(steps, isUp: false),
        ['L'] = static (course, length) => course.AddLava(length),
        ['I'] = static (course, length) => course.AddIce(length),
        ['W'] = static (course, length) => course.AddWater(length),
        ['G'] = static (course, length) => course.AddGap(length),
        ['V'] = static (course, high) => course.AddWall(high),
        ['T'] = static (course, _) => course.AddTrampoline(),
        ['R'] = static (course, length) => course.AddBelt(length, isForward: false),
        ['Q'] = static (course, length) => course.AddBelt(length, isForward: true),
        ['X'] = static (course, count) => course.AddCrates(count),
        ['P'] = static (course, _) => course.AddSpeedPad(),
        ['U'] = static (course, _) => course.AddLift(),
        // A drum, a mill and a star of rock that turn in the road.
        ['O'] = static (course, _) => course.AddTurning<Rolling>(6, 0.48f, 0.3f, 120, Marigold),
        ['M'] = static (course, _) => course.AddTurning<Windmill>(2, 0.14f, 0.4f, 90, Plank),
        ['A'] = static (course, _) => course.AddTurning<StarRock>(3, 0.3f, 0.36f, 25, Marigold),
    };

    /// <summary>Before and on stairs round wheels slip.</summary>
    private const float Smooth = 0.17f, Landing = 2.4f;

    /// <summary>
    /// Step is the rise and Tread the depth of one stair. Width is that of the slabs one drives on,
    /// Deep how far down the rock is drawn, and Before the run-up that lets the first stretch begin
    /// at z 0.
    /// </summary>
    private const float Step = 0.5f, Tread = 1.15f, Width = 2.9f, Deep = 9, Before = 14;

    /// <summary>How long a trampoline is, and how high the ledge behind it.</summary>
    private const float Pit = 5, Ledge = 2.2f;

    /// <summary>So far before what it tells of.</summary>
    private const float Signpost = 1.4f;

    /// <summary>Length of a lift; it goes up by one.</summary>
    private const float Lift = 4.4f;

    /// <summary>
    /// Indexed by the same place as Onlookers, so a new place needs a row in both.
    /// </summary>
    private static readonly (ToyColor Rock, ToyColor Pale, ToyColor Dirt)[] Looks = [(0x8F9BC4, 0xC9D2EC, 0xE6D3B0), (0xE08A58, 0xF2BE8C, 0xF0C08A),
        (0x8FA3D8, 0xE9F0FD, 0xDCE6F8)];

    /// <summary>What stands behind the rival's lane, and how far from it.</summary>
    private static readonly (string Toy, float Size)[][] Onlookers =
    [
        [("mooring", 1), ("fruit stall", 1.1f), ("barrel", 1), ("cheese stall", 1.1f), ("anchor", 1.1f), ("buoy", 1.1f)],
        [("cactus", 1.3f), ("haystack", 1), ("boulder", 1), ("cactus", 0.9f), ("dinosaur skull", 1.2f), ("dry grass", 1.2f)],
        [("pine", 1.2f), ("snowman", 1), ("pine", 0.9f), ("snow heap", 1.2f), ("igloo", 1.1f), ("penguin", 1)],
    ];

    /// <summary>
    /// Behind is counted from the middle of the rival's lane. With a shelf 2.2 wide its near edge
    /// is at -2.75 + 1.1 = -1.65, just where the lane's rock, 3.3 wide, ends. Between is the
    /// distance from one toy to the next.
    /// </summary>
    private const float Behind = -2.75f, Between = 5.5f;

    private readonly Place root;
    private readonly (ToyColor Rock, ToyColor Pale, ToyColor Dirt) look;
    /// <summary>
    /// In rising z and without overlap; a gap or a lift leaves a hole between two entries.
    /// </summary>
    private readonly List<(float From, float To, float Top, ToyColor? Cover, float Grip, string Tag)> slabs = [];
    /// <summary>
    /// Run once for either lane after the whole way is read. By then z and Height have moved on, so
    /// an action must hold values taken while its stretch was laid, not read the fields.
    /// </summary>
    private readonly List<Action<Place>> things = [];
    private float z = -Before;

    public WheelsCourse(Place root, int place, string way)
    {
        this.root = root;
        look = Looks[place];
        Slab(Before);
        foreach (var part in way.Split(' ')) Lay(part[0], part.Length > 1 ? int.Parse(part[1..]) : 1);
        // The finish lies 3 before the end of the last stretch, and another 22 of road follow, so
        // there are 25 to run out on.
        End = z - 3;
        Slab(22);
        foreach (var (lane, name) in new[] { (Vector3.Zero, "Own lane"), (WheelsParts.RivalLane, "His lane") }) Build(root.Group(name).At(lane.X, lane.Y, 0));
        AddOnlookers(root.Group("Onlookers").At(WheelsParts.RivalLane.X, WheelsParts.RivalLane.Y, 0), Onlookers[place]);
    }

    /// <summary>
    /// Holds a default entry before the first Mark; the others follow in rising z.
    /// </summary>
    public List<Ground> Grounds { get; } = [new()];
    public float End { get; }
    public float Height { get; private set; }

    /// <summary>
    /// Throws on an unknown letter, so a slip in the table shows as soon as the level is built.
    /// </summary>
    private void Lay(char kind, int size)
    {
        if (!Stretches.TryGetValue(kind, out var add)) throw new ArgumentException($"There is no stretch '{kind}'.");
        add(this, size);
    }

    private void AddFlat(int length)
    {
        Mark(GroundKind.Flat);
        Slab(length);
    }

    /// <summary>The last stretch, on which one wants round wheels again.</summary>
    private void AddHome(int length)
    {
        // Flat ground has no sign by itself, so the wheel to show is given here.
        Mark(GroundKind.Flat, AILogic.dataList[0].Point);
        Slab(length);
    }

    private void AddBumps(int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Bumps sit 0.7, 2.2, 3.7 and so on into the stretch, so B2 takes 3 of road. There is
            // no Mark, so in Grounds the stretch before it goes on.
            var at = new Vector3(0, Height, z + 0.7f + i * 1.5f);
            things.Add(lane => lane.Sculpt("Bump", bump => bump.Ball(Width / 2, .16f, .45f).Cloth(look.Pale), 1).At(at.X, at.Y, at.Z)
                .Box(new(Width, 0.2f, 0.5f), new(0, 0.03f, 0)));
        }

        Slab(count * 1.5f);
    }

    /// <summary>Longer than the axles, or cars would pass over them.</summary>
    private void AddLooseBlocks(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3(0, Height + 0.2f, z + 0.6f + i * 1.1f);
            // A block may move up and along the road and tip forward, but not slide sideways or
            // twist, so it stays across the lane.
            things.Add(lane => lane.Sculpt("Block", static block => block.Box(2.2f, .36f, .36f, .05f).Wood(Plank), 1).At(at.X, at.Y, at.Z)
                .Box(new(2.2f, 0.36f, 0.36f))
                .With<Body3D>(body => (body.Mass, body.Frozen) = (0.5f, Axes.MoveX | Axes.TurnY | Axes.TurnZ)).With<WooddeScr>());
        }

        Slab(count * 1.1f + 0.4f);
    }

    /// <summary>
    /// S4 lays the landing and four treads: 2.4 + 4 × 1.15 = 7 long and 2 up. D4 has no landing and
    /// counts as flat ground: 4.6 long and 2 down. Height changes before a tread is laid, so the
    /// first one is a step already.
    /// </summary>
    private void AddStairs(int steps, bool isUp)
    {
        Mark(isUp ? GroundKind.Stairs : GroundKind.Flat);
        if (isUp) Slab(Landing, grip: Smooth);
        for (var i = 0; i < steps; i++)
        {
            Height += isUp ? Step : -Step;
            Slab(Tread, grip: Smooth);
        }
    }

    private void AddLava(int length)
    {
        // Slab moves z on, so the start has to be kept first. The tag goes to the slab's collider,
        // while the zone gets the two ends of the lava.
        var from = z;
        Mark(GroundKind.Lava);
        Slab(length, 0xFF7A2F, tag: "tag11");
        Zone<JavaScr>(from, z);
    }

    private void AddIce(int length)
    {
        var from = z;
        Mark(GroundKind.Ice);
        Slab(length, 0xBFE6FA, tag: "tag13");
        Zone<IceScr>(from, z);
    }

    private void AddWater(int length)
    {
        const float Depth = 1.9f;
        var height = Height;
        var middle = z + length / 2f;
        Mark(GroundKind.Water);
        // Only the bed lies lower: Height is put back after the slab, so the far bank is level
        // with the near one.
        Height -= Depth;
        Slab(length);
        Height += Depth;
        things.Add(lane =>
        {
            var water = lane.Sculpt("Water", water => water.Box(Width + .3f, 1.5f, length, .02f).Glass(0x49B4F0), 0.5f).At(0, height - 1.08f, middle);
            water.Object.Get<MeshRenderer>()!.CastsShadow = false;
            // It reaches over the bank, where one gets out.
            var basin = lane.Group("Basin").At(0, height, middle + 0.55f).With<ShuimianScr>();
            basin.Object.Transform.LocalScale = new(Width, 4, length + 0.7f);
            // The basin is stretched by 4 in height, so a quarter is given and the line comes to
            // 0.33 below the road. That is also the surface of the water, which is 1.5 high with
            // its middle at -1.08; change one and the other has to follow.
            basin.Group("Line").At(0, -0.33f / 4, 0);
        });
    }

    private void AddGap(int length)
    {
        var from = z;
        Mark(GroundKind.Fly);
        // No slab is laid, only z moves on, and that makes the gap. Start stands 0.4 before the
        // near edge and End 1 behind the far one.
        z += length;
        var gap = root.Group("Gap");
        gap.Group("Start").At(0, Height, from - 0.4f);
        gap.Group("End").At(0, Height, z + 1);
        gap.With<FlyControl>();
    }

    private void AddWall(int high)
    {
        Mark(GroundKind.Wall);
        Slab(1.4f, tag: "tag12");
        // The wall is nothing but the front of the next, higher slab. With V2 from height 0 the
        // rungs are at 0.3, 0.75, 1.2 and 1.65, Top is 2, and the next stretch begins at Height 2.
        var face = z;
        var foot = Height;
        Height += high;
        things.Add(lane => lane.Sculpt("Rungs", rungs =>
        {
            for (var y = .3f; y < high; y += .45f) rungs.Can(.07f, 2).Turn(z: 90).At(0, y, -.06f).Metal(Steel);
        }, 1).At(0, foot, face));
        Slab(2.4f);
        // The zone begins 2.75 before the face, earlier than the tagged slab, which is 1.4 long,
        // and ends 0.75 beyond the edge.
        Zone<WallScr>(face - 2.75f, face + 0.75f, wall => (wall.Face, wall.Top) = (face, foot + high));
    }

    private void AddTrampoline()
    {
        var height = Height;
        var pit = z + Pit / 2;
        Mark(GroundKind.Trampoline);
        Slab(Pit);
        // One Trampoline holds the pads of both lanes. They hang below it and not below the lanes,
        // so the lane's own place has to be added to theirs.
        var mats = root.Group("Trampoline").With<Trampoline>();
        things.Add(lane =>
        {
            var pad = mats.Group("Pad").At(lane.Object.Transform.LocalPosition.X, lane.Object.Transform.LocalPosition.Y + height + 0.03f, pit + 0.3f);
            pad.Sculpt("Mat", static mat =>
            {
                mat.Box(2.5f, .12f, Pit - .3f, .05f).Cloth(0x3E7BE0);
                for (var at = -Pit / 2 + .7f; at < Pit / 2 - .3f; at += .8f) mat.Box(2.1f, .03f, .16f, .01f).At(0, .06f, at).Cloth(White);
            }, 1).At(0, 0, -0.3f);
            pad.Burst("stars");
        });
        // The road behind comes down in three slabs, 2.2, 1.47 and 0.73 above the old height, and
        // the last subtraction brings Height back to where it was. With the pit the stretch is 5 +
        // 2.4 + 1.4 + 1.4 = 10.2 long.
        Height += Ledge;
        for (var i = 0; i < 3; i++)
        {
            Slab(i == 0 ? 2.4f : 1.4f, grip: 0.1f);
            Height -= Ledge / 3;
        }
    }

    private void AddBelt(int length, bool isForward)
    {
        var at = new Vector3(0, Height, z + length / 2f);
        Mark(GroundKind.Belt);
        Slab(length, 0x4A4168);
        things.Add(lane =>
        {
            var belt = lane.Group("Belt").At(at.X, at.Y, at.Z)
                .Zone(new(Width, 3, length), new(0, 1.5f, 0));
            var stripes = belt.Sculpt("Stripes", stripes =>
            {
                // A length of 5 gives stripes at -1.5, -0.5 and 0.5. They are a sculpt of their
                // own because conveyor gets their transform apart from the belt.
                for (var at = -length / 2f + 1; at < length / 2f - 1; at++)
                    stripes.Box(2, .03f, .22f, .01f).At(0, .075f, at).Plastic(isForward ? Marigold : Cherry);
            }, 0.5f);
            belt.With<conveyor>(run => (run.Stripes, run.goforword) = (stripes.Object.Transform, isForward));
        });
    }

    private void AddCrates(int count)
    {
        Mark(GroundKind.Crates);
        for (var i = 0; i < count; i++)
        {
            // The first crate is 1 into the stretch and the others follow 2.6 apart; a bare X is
            // one crate on 2.6 of road.
            var at = new Vector3(0, Height, z + 1 + i * 2.6f);
            things.Add(lane => AddBox(lane.Group("Box").At(at.X, at.Y, at.Z)));
        }

        Slab(count * 2.6f);
    }

    private void AddSpeedPad()
    {
        var at = new Vector3(0, Height + 0.02f, z + 1);
        things.Add(lane => lane.Put("toys/speed strip").At(at.X, at.Y, at.Z)
            .Zone(new(2, 3, 1), new(0, 1.5f, 0)).With<PowerDash>());
        Slab(2);
    }

    private void AddLift()
    {
        var at = new Vector3(0, Height + 0.5f, z + Lift / 2);
        // The lift takes the place of a slab, so no road lies under it. It is set halfway between
        // the road before and the road behind, which is 1 higher, and being 0.1 shorter than the
        // hole it leaves 0.05 free at both ends.
        z += Lift;
        things.Add(lane => lane.Sculpt("Lift", static lift =>
        {
            lift.Box(2.6f, .3f, Lift - .1f, .06f).At(y: -.12f).Wood(Plank);
            lift.Can(.3f, 8).At(y: -4.2f).Metal(Steel);
            for (var at = -1.5f; at < 2; at++) lift.Box(2.4f, .04f, .16f, .01f).At(0, .04f, at).Plastic(Marigold);
        }, 1).At(at.X, at.Y, at.Z)
            .With<BoxCollider>(box =>
            {
                box.Size = new(Width, 1.4f, Lift - 0.1f);
                box.Offset = new(0, -0.65f, 0);
                box.Surface = new(1);
            })
            .With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<UpandDown>(lift => lift.dirMove = UpandDown.moveposition.HalfDown));
        Height++;
    }

    /// <summary>Crossed boards that look out of the road: many are a drum, few are sails.</summary>
    private void AddTurning<T>(int boards, float thick, float rise, float speed, ToyColor color) where T : Turning
    {
        const float Radius = 0.95f, Sail = 1.9f;
        var at = z + 1;
        // The axle lies below the road so that an upright board stands out by rise: for the drum
        // 0.95 - 0.3 = 0.65 down and 0.3 out. A board reaches to both sides of the axle, so they
        // share half a turn: six stand 30 degrees apart, three 60 and two 90.
        var height = Height + rise - Radius;
        things.Add(lane =>
        {
            var whole = lane.Group(typeof(T).Name).At(0, height, at).With<Body3D>(body => body.Kind = BodyKind.Kinematic).With<T>(part => part.speed = speed);
            for (var i = 0; i < boards; i++)
            {
                whole.Sculpt("Board", board => board.Box(2.2f, Radius * 2, thick, .04f).Plastic(color), 1).Turned(0, i * 180f / boards)
                    .Box(new(2.2f, Radius * 2, thick));
                // What turns in the road is seen behind it.
                whole.Sculpt("Sail", sail => sail.Box(.14f, Sail * 2, MathF.Max(thick, .24f), .05f).Plastic(color), 1).At(-1.84f, 0, 0)
                    .Turned(0, i * 180f / boards);
            }
        });
        Slab(2);
    }

    /// <param name="sign">The wheel on a sign before it; without one that of its kind.</param>
    private void Mark(GroundKind kind, Vector3[]? sign = null)
    {
        // Call this before the stretch changes z or Height, since the entry, the view and the sign
        // go by where it begins. The view's zone reaches from 5 before that place to 1 behind it.
        Grounds.Add(new() { Kind = kind, Z = z });
        if (kind is GroundKind.Wall or GroundKind.Fly or GroundKind.Trampoline)
        {
            // What comes is worth a look from further round.
            root.Group("View").At(0, Height, z + 1).Zone(new(2, 8, 6), new(0, 3, -3)).With<ChangeCamera>();
        }

        // Kinds without a wheel, such as lava or a belt, get their entry in Grounds but no post.
        if ((sign ?? WheelFor(kind)) is not { } wheel) return;
        root.Sculpt("Signpost", post =>
        {
            post.Can(.05f, 1.6f).At(y: .6f).Wood(Plank);
            post.Box(1.24f, .96f, .08f, .06f).At(y: 1.6f).Wood(Plank);
            post.Box(1.12f, .84f, .04f, .04f).At(y: 1.6f, z: -.04f).Cloth(0x3A2F6E);
            // Points are scaled by 0.0014: a radius of 240 becomes 0.34 and stays within the dark
            // board, which is 0.84 high.
            post.Tube(.035f, [.. wheel.Select(static point => (point.X * .0014f, 1.6f + point.Y * .0014f, -.08f))]).Light(0xFCE24F);
        }, 1).At(-1.5f, Height, z - Signpost).Turned(-90);
    }

    /// <summary>What a sign before it shows.</summary>
    private static Vector3[]? WheelFor(GroundKind kind) => kind switch
    {
        GroundKind.Stairs or GroundKind.Crates => [.. Enumerable.Range(0, 29).Select(static i =>
        {
            // Two points at radius 240 and two at 160 in turn make seven teeth in 28 steps. Point
            // 28 falls on point 0 with the same radius and closes the line.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 28);
            return new Vector3(-sin, cos, 0) * (i % 4 < 2 ? 240 : 160);
        })],
        GroundKind.Water or GroundKind.Fly or GroundKind.Ice => AILogic.dataList[12].Point,
        GroundKind.Wall => AILogic.dataList[5].Point,
        GroundKind.Trampoline => AILogic.dataList[11].Point,
        _ => null,
    };

    /// <param name="grip">Round wheels slip where there is little.</param>
    /// <param name="tag">Says how it looks when a wheel touches it.</param>
    private void Slab(float length, ToyColor? cover = null, float grip = 1, string tag = "")
    {
        // Only noted here; the lanes and the shelf are made from it later. The top is the Height
        // of this moment, so a stretch has to change Height before the call.
        slabs.Add((z, z + length, Height, cover, grip, tag));
        z += length;
    }

    private void Zone<T>(float from, float to, Action<T>? change = null) where T : Stretch
    {
        // Under the root and not in a lane, so the course has one for this stretch, with two
        // objects at height 0 to mark its ends. The change runs last, when both ends are set.
        var zone = root.Group(typeof(T).Name);
        var first = zone.Group("From").At(0, 0, from);
        var last = zone.Group("To").At(0, 0, to);
        zone.With<T>(stretch =>
        {
            stretch.qidian = first.Object;
            stretch.enddian = last.Object;
            change?.Invoke(stretch);
        });
    }

    /// <summary>Its boards fly apart when it breaks.</summary>
    private static void AddBox(Place box)
    {
        box.Object.Tag = "tag15";
        var whole = box.Group("Boards");
        var breaks = new Clip("break", 0.7f);
        var zero = Curve.Constant(0);
        var shrinks = Curve.Linear((0, 1), (0.45f, 1), (0.7f, 0));
        for (var i = 0; i < 6; i++)
        {
            // Three rows of two boards. Board 3 has row 1 and side 1: it starts at height 0.58 and
            // 0.26 along, is up at 1.58 after 0.25 seconds, and ends at -0.02 and 1.86.
            var row = i / 2;
            var side = i % 2 * 2 - 1;
            var up = 0.2f + row * 0.38f;
            var along = side * 0.26f;
            var board = whole.Sculpt("Board", static board =>
            {
                board.Box(2.1f, .36f, .5f, .04f).Wood(Plank);
                foreach (var at in new[] { -.9f, .9f }) board.Box(.18f, .38f, .54f, .03f).At(at).Wood(DarkWood);
            }, 0.7f).Named($"Board {i}").At(0, up, along);
            // The clip finds a board by its name, and its curves begin at the board's own place.
            // Name and place above have to agree with them, or the board would stay put or jump
            // when the box breaks.
            breaks.Add(board.Object.Name, "Position", zero, Curve.Smooth((0, up), (0.25f, up + 0.7f + row * 0.3f), (0.7f, up - 0.6f)),
                    Curve.Linear((0, along), (0.7f, along + side * (1.2f + row * 0.4f))))
                .Add(board.Object.Name, "Turn", Curve.Linear((0, 0), (0.7f, side * 240f)), zero, zero)
                .Add(board.Object.Name, "Scale", shrinks, shrinks, shrinks);
        }

        var life = new AnimatorController { Name = "Box" };
        life.States.AddRange([new("whole", null), new("break", breaks)]);
        whole.With<Animator>(boards => boards.Controller = life);
        box.With<BoxCollider>(shape =>
        {
            // Stands on the road and just covers the rows: the top board ends at 0.2 + 2 × 0.38 +
            // 0.18 = 1.14. It belongs to the box and not to the boards, so it does not fly off
            // with them.
            shape.Size = new(2, 1.15f, 1.05f);
            shape.Offset = new(0, 0.575f, 0);
            shape.Surface = new(0.15f) { FrictionMixing = Mixing.Least };
        });
        box.With<BoxBomb>(bomb => bomb.ani = whole.Object.Get<Animator>()!);
    }

    /// <summary>On a shelf of their own, wherever the lane goes on; a crowd waits at the end.</summary>
    private void AddOnlookers(Place shelf, (string Toy, float Size)[] toys)
    {
        // The shelf follows the slabs, so it dips beside water and is open where a gap or a lift
        // has no slab.
        shelf.Sculpt("Shelf", land =>
        {
            foreach (var (from, to, top, _, _, _) in slabs)
            {
                land.Box(2.2f, Deep, to - from, .03f).At(Behind, top - Deep / 2 - .03f, (from + to) / 2).Cloth(look.Rock);
                land.Box(2.2f, .3f, to - from + .02f, .05f).At(Behind, top - .12f, (from + to) / 2).Cloth(look.Pale);
            }
        }, 0.5f);
        var next = -Before + 3;
        var count = 0;
        foreach (var (from, to, top, _, _, _) in slabs)
        {
            // next runs on from slab to slab. A place over a hole or within 0.6 of a slab's end is
            // passed over without using up a toy, so none stands over an edge. In the first race
            // -11 and -5.5 are taken, 0 is too near an edge, and 5.5 is the next.
            for (; next < to - 0.6f; next += Between)
            {
                if (next < from + 0.6f) continue;
                var (toy, size) = toys[count++ % toys.Length];
                // count has gone up already: the first three toys are turned by 95, 65 and 105
                // degrees, and the angle stays between 55 and 115.
                shelf.Put($"toys/{toy}").At(Behind, top, next).Turned(90 + count * 40 % 70 - 35).Sized(size);
            }
        }

        foreach (var along in new[] { -1.6f, 1.6f }) shelf.Put("toys/spectators").At(Behind - 0.2f, Height, End + along).Turned(90).Sized(1.1f);
        AddBalloons(shelf.Group("Balloons").At(Behind, Height, End - 3.6f));
    }

    /// <summary>Of one colour, but not in each race of the same.</summary>
    private static void AddBalloons(Place balloons)
    {
        var plain = balloons.Art<Engine.Material>("materials/lit");
        MeshRenderer Balloon(float z, float y) => balloons.Sculpt("Balloon", static balloon =>
        {
            balloon.Ball(.3f, .36f, .3f).Plastic(White);
            balloon.Can(.012f, 1.5f).At(y: -1.1f).Plastic(White);
        }, 1.5f).At(0, y, z).Object.Get<MeshRenderer>()!;
        balloons.With<LunTaiMaters>(colors =>
        {
            colors.node1 = Balloon(-0.5f, 2);
            colors.node2 = Balloon(0, 2.4f);
            colors.node3 = Balloon(0.5f, 1.9f);
            colors.materss = [.. new[] { 0xF2574B, 0x3FA7F0, 0xFFC83D }.Select(color =>
            {
                // A copy for each colour, since setting _Color on plain itself would leave all
                // three with the last one.
                var dyed = (Engine.Material)plain.Copy();
                dyed.Values.Set("_Color", Color.Rgb(color));
                return dyed;
            })];
        });
    }

    private void Build(Place lane)
    {
        lane.Sculpt("Land", land =>
        {
            foreach (var (from, to, top, cover, _, _) in slabs)
            {
                var length = to - from;
                var middle = (from + to) / 2;
                land.Box(Width + .4f, Deep, length, .03f).At(0, top - Deep / 2 - .03f, middle).Cloth(look.Rock);
                foreach (var down in new[] { .12f, .9f, 2.9f, 4.6f })
                    land.Box(Width + .5f, down < .2f ? .3f : .5f, length + .02f, .05f).At(0, top - down, middle).Cloth(look.Pale);
                if (cover is { } color) land.Box(2.5f, .1f, length, .03f).At(0, top + .01f, middle).Light(color);
                else land.Box(2.3f, .1f, length, .03f).At(0, top + .01f, middle).Cloth(look.Dirt);
                // Stones lie on whole numbers of z, and one on a border belongs to the later slab:
                // from 8 to 11 there are 8, 9 and 10. So none is doubled, and the colours go on in
                // turn across slabs. Comparing with 0 also works before the start, where the
                // remainder may be -1.
                for (var stone = MathF.Ceiling(from); stone < to; stone++)
                    land.Ball(.15f, .12f, .2f).At(1.5f, top + .04f, stone).Plastic((int)stone % 2 == 0 ? White : Cherry);
            }
        }, 0.8f);
        // Grip and tag differ from slab to slab, so each has its own collider, while the looks
        // above are one sculpt for the whole lane.
        foreach (var (from, to, top, _, grip, tag) in slabs)
        {
            var slab = lane.Group("Slab").With<BoxCollider>(box =>
            {
                box.Size = new(Width, 4, to - from);
                // With a height of 4 the collider ends at top + 0.06, level with the drawn
                // surface, and reaches down to top - 3.94. A rise of up to 4 between neighbours
                // therefore leaves no opening in the face; a higher wall would need a taller box.
                box.Offset = new(0, top - 1.94f, (from + to) / 2);
                box.Surface = new(grip) { FrictionMixing = Mixing.Least };
            });
            slab.Object.Tag = tag;
        }

        foreach (var thing in things) thing(lane);
    }
}
