/*
 * Builds the wrecking levels, and the truck, hook and rope, as prefabs. The table Sites has one
 * row for each building; All sorts the rows into prefabs by building number and calls Level for
 * each, which puts up an intact copy and a hidden one made to break, and hands both to
 * LevelBehaviour. Where a row has a Part, Divide gathers the pieces of the hidden copy into larger
 * parts that hold each other. The scene of the square reads the same table for rope lengths and
 * forces, and numbers the levels by row.
 */
using RopeWrecker;

namespace Content.WreckGame;

/// <summary>A square in the old town, a shaky building, and a truck with a rope.</summary>
public static partial class WreckLevels
{
    private const string Folder = "divivezeri/ropewrecker/prefab/";

    /// <summary>Where buildings stand, how they are turned, and their size.</summary>
    private static readonly Vector3 Site = new(0.7f, 0, 4);

    private const float Turn = 202, Size = 1.06f;

    /// <summary>There is no room for an arrow above buildings that are higher.</summary>
    private const float Highest = 8.2f;

    /// <param name="Building">As the table below has it.</param>
    /// <param name="Rope">Metres.</param>
    /// <param name="Start">Where the hook hangs at first.</param>
    /// <param name="Way">Where it has to fly, point by point, to land well.</param>
    private sealed record WreckSite(string Goal, string Building, string Toy, float Rope, Vector3 Start, Vector3[] Way)
    {
        /// <summary>How hard the rope, the ground and falling pieces must hit.</summary>
        public (float Rope, float Ground, float Debris) Forces { get; init; } = (0.2f, 0.5f, 0.1f);

        /// <summary>Of steel, before the house.</summary>
        public bool HasBoard { get; init; }

        /// <summary>From side to side.</summary>
        public float Aside { get; init; }

        /// <summary>
        /// Parts that only let go together, by where a piece is, counted from 1: from the left, from below and from the back. Without them a piece goes when
        /// most of its neighbours have gone.
        /// </summary>
        public Func<int, int, int, int>? Part { get; init; }

        /// <summary>For each part those that hold it: it falls when more than half of them have gone.</summary>
        public int[][] HeldBy { get; init; } = [];

        /// <summary>
        /// The hook tears nothing off. A tight rope breaks what it lies on, but not the first part: that falls when what holds it has gone.
        /// </summary>
        public bool NeedsRope { get; init; }

        /// <summary>
        /// What stands before the underscore, so "10_1" gives 10. All sorts by it, and a name that
        /// does not begin with a whole number throws here.
        /// </summary>
        public int Number => int.Parse(Building.Split('_')[0]);
    }

    /// <summary>Only hook and rope break such a building; falling harms no piece of it.</summary>
    private static readonly (float Rope, float Ground, float Debris) Firm = (0.2f, 60, 60);

    /// <summary>
    /// Order counts: Square numbers the levels by row from 1, so a moved row takes its rope and
    /// forces to another number. Firm must stay above this table, since static fields are set from
    /// top to bottom and the rows would otherwise copy zeros. Part must give an index into HeldBy.
    /// In "7_1" the column at x = 1, z = 1 is part 0, the rest above y = 1 is part 1, and the rest
    /// of the bottom layer is 2 or 3; HeldBy lets nothing hold 0, 0 hold 1, and 1 hold both 2 and
    /// 3.
    /// </summary>
    private static readonly WreckSite[] Sites =
    [
        new("Hook the tower", "1_1", "shaky tower", 14, new(0.2f, 4.4f, -1), [new(0.7f, 4.4f, 4)]),
        new("Over the roof", "1_2", "shaky house", 14, new(0.2f, 4, -1), [new(0, 5.8f, 3), new(-0.1f, 5.6f, 6), new(-0.1f, 0, 7.8f)])
            { Forces = Firm, Part = (_, y, z) => y == 4 && z == 1 ? 1 : 0, HeldBy = [[1], []], NeedsRope = true, Aside = -0.9f },
        new("Hook a leg of it", "3_1", "shaky gate", 14, new(0.7f, 1.2f, -1), [new(-0.5f, 1.6f, 2), new(-0.9f, 1.6f, 4.6f)])
            { Part = (x, y, _) => y > 2 ? 0 : x < 3 ? 1 : 2, HeldBy = [[1], [2], [1]] },
        new("Let it fall on the hall", "7_1", "hall and tower", 14, new(-0.7f, 3.2f, -1), [new(1, 5.2f, 1), new(2.4f, 5.6f, 4.6f)])
            { Part = (x, y, z) => x == 1 && z == 1 ? 0 : y > 1 ? 1 : x < 3 ? 2 : 3, HeldBy = [[], [0], [1], [1]] },
        new("Find the weak floor", "4_1", "stilt tower", 14, new(0.2f, 1.6f, -1), [new(0.7f, 3.7f, 4)])
            { Forces = Firm, Part = (_, y, _) => y == 4 ? 1 : 0, HeldBy = [[1], []] },
        new("The middle holds it", "8_1", "old keep", 14, new(-1.3f, 1.6f, -1), [new(0.7f, 3, 4)])
            { Forces = Firm, Part = (x, _, z) => x == 2 && z == 3 ? 1 : 0, HeldBy = [[1], []] },
        new("Short rope", "7_2", "shaky tower", 8, new(-1.6f, 4, -1), [new(2, 4, 4)]) { Aside = 1.4f },
        new("Behind the board", "5_1", "wide house", 14, new(0.2f, 1.8f, -2), [new(0.6f, 5.4f, 1.6f), new(0.7f, 4.4f, 3), new(0.7f, 3, 4)]) { HasBoard = true },
        new("Go round the back", "9_1", "false front", 20, new(-0.9f, 3, -1), [new(0, 6.6f, 2), new(0.7f, 6.8f, 6.6f), new(0.8f, 3, 7.4f), new(0.8f, 2.8f, 4)])
            { Forces = Firm, Part = (x, y, z) => z > 1 || y == 5 ? 0 : x < 3 ? 1 : 2, HeldBy = [[1], [2], [1]] },
        new("Once round all four legs", "10_1", "house on legs", 26, new(-0.9f, 3, -1),
            [new(-2.2f, 3, 1.5f), new(-2.6f, 3, 5), new(0.4f, 3, 7.4f), new(3.6f, 3, 5.4f), new(3.6f, 3, 2), new(0.6f, 3, 1), new(-0.6f, 3, 3)])
            {
                Forces = Firm, Part = (x, y, z) => y > 3 ? 0 : (x, z) switch { (1, 1) => 1, (1, 3) => 2, (3, 1) => 3, _ => 4 },
                HeldBy = [[1, 2, 3, 4], [], [], [], []], NeedsRope = true,
            },
    ];

    /// <summary>
    /// Numbers below 3 go to build1_2, those below 5 and below 7 to the next two, and the rest to
    /// build7_10. Inside a prefab the levels keep the order of the table, so "7_1", the fourth row,
    /// is the first in its prefab: a place there is not a level number.
    /// </summary>
    [Parcels]
    public static IEnumerable<Parcel> All() =>
    [
        .. from site in Sites
           group site by site.Number < 3 ? "build1_2" : site.Number < 5 ? "build3_4" : site.Number < 7 ? "build5_6" : "build7_10" into sites
           select Parcel.Of($"{Folder}levelcomponents/{sites.Key}.prefab",
               place => place.With<RopeWrecker.Levels>(levels => levels.allLevel.AddRange(sites.Select(site => Level(place, site).Object)))),
        Parcel.Of(Folder + "levelpart/ropeandhookandcar.prefab",
            place => place.With<Prefabs>(parts => parts.prefabList.AddRange([Car(place).Object, Hook(place).Object, Rope(place).Object]))),
    ];

    /// <summary>
    /// Components are fetched with Get as soon as they are referred to, so each must be put on its
    /// object before the step that asks for it.
    /// </summary>
    private static Place Level(Place group, WreckSite site)
    {
        var level = group.Group($"Level_Build{site.Building}");
        var player = level.Group("Player");
        var intact = level.Toy(site.Toy).Named("Intact").At(Site.X + site.Aside, Site.Y, Site.Z).Turned(Turn).Sized(Size);
        foreach (var piece in Pieces(intact)) Box(piece);
        // Same place, turn and size as the intact copy, so that one can be shown instead of the
        // other without a jump.
        var broken = level.Toy(site.Toy).Named("Building").At(Site.X + site.Aside, Site.Y, Site.Z).Turned(Turn).Sized(Size).Hidden();
        foreach (var piece in Pieces(broken)) Box(piece);
        // Must come before the loop that hands out the builder, or the Debris added in Divide
        // would get none from it.
        if (site.Part is not null) Divide(broken, site);
        broken.With<Body3D>(body =>
        {
            // Forces do not move a kinematic body, so the building as a whole stays where it is
            // while it is of this kind.
            body.Kind = BodyKind.Kinematic;
            body.Mass = 20;
            body.CanSleep = false;
        });
        var builder = level.Group("Builder").With<Builder>();
        broken.With<BuilderBroken>(made => (made.myRigidbody, made.builder) = (broken.Object.Get<Body3D>()!, builder.Object.Get<Builder>()!));
        foreach (var piece in broken.Object.GetAllBelow<Debris>(true)) piece.builder = builder.Object.Get<Builder>()!;
        // Builder and BuilderBroken point at each other, so this link has to wait until the second
        // of them exists.
        builder.With<Builder>(made => made.builderBroken = broken.Object.Get<BuilderBroken>()!);
        if (site.HasBoard) level.Toy("steel block").Named("Board").At(0.6f, 0, 0.9f).Solid().Object.Transform.LocalScale = new(3, 3.6f, 0.3f);

        // The height is brought to the size at which the building stands: 8 becomes 8.48, which is
        // above Highest, so the arrow is hidden. A hidden arrow is still made and handed to
        // LevelBehaviour.
        var top = intact.Extent().High.Y * Size;
        var arrow = level.Put("toys/up arrow").At(Site.X + site.Aside, top + 1.4f, Site.Z).Turned(180, 0, 180).With<Arrow>();
        if (top > Highest) arrow.Hidden();
        level.With<LevelBehaviour>(made =>
        {
            made.Build_Full = intact.Object;
            made.Build_Debris = broken.Object;
            made.player = player.Object.Transform;
            made.arrow = arrow.Object.Transform;
            made.carParent = player.Group("Car").At(-0.95f, 0, -0.6f).Object.Transform;
            made.hookParent = level.Group("Hook").At(site.Start.X, site.Start.Y, site.Start.Z).Object.Transform;
            made.ropeSolverParent = level.Group("Rope").Object.Transform;
        });
        // The way is spread into a collection of its own, so a change made to it in a level does
        // not reach the table.
        return level.With<Flight>(flight => (flight.goal, flight.way) = (site.Goal, [.. site.Way]));
    }

    /// <summary>
    /// Makes one group for each entry of HeldBy, moves every piece under the group that Part picks,
    /// and then links the groups. Part must not be null, which Level checks before the call.
    /// </summary>
    private static void Divide(Place building, WreckSite site)
    {
        var parts = site.HeldBy.Select((_, i) => building.Group($"Part {i + 1}").With<BigDebris>().Object.Get<BigDebris>()!).ToArray();
        foreach (var piece in Pieces(building))
        {
            // A name is a word and three whole numbers with single spaces between. In "1_2" the
            // piece at 2, 4, 1 goes to part 1 and the one at 2, 4, 2 to part 0. A name without the
            // numbers, or a part beyond the end of HeldBy, throws.
            var place = piece.Object.Name.Split(' ');
            var part = site.Part!(int.Parse(place[1]), int.Parse(place[2]), int.Parse(place[3]));
            piece.Transform.SetParent(parts[part].Transform);
            var made = piece.Object.Add<Debris>();
            // Who holds whom is set on the parts, from HeldBy, and not on single pieces.
            made.calculateNearList = false;
            // Without NeedsRope all pieces get Anything. With it, part 0 gets Neighbours and the
            // others Rope: in "10_1" the house is part 0 and its four legs are the others. So what
            // is to be held up must be part 0 in such a row.
            made.weakness = !site.NeedsRope ? Weakness.Anything : part == 0 ? Weakness.Neighbours : Weakness.Rope;
        }

        // Parts may hold each other, as 1 and 2 do in "9_1", so all groups must exist before they
        // are linked. HeldBy counts from 0 but the names from 1: index 1 is the group "Part 2".
        for (var i = 0; i < parts.Length; i++)
            parts[i].nearDebris.AddRange(site.HeldBy[i].Select(other => parts[other]));
    }

    /// <summary>
    /// Gives a finished array, so Divide can move pieces to other parents while it goes through
    /// them.
    /// </summary>
    private static MeshRenderer[] Pieces(Place building) => building.Object.GetAllBelow<MeshRenderer>(true);

    /// <summary>A little smaller than it looks, so that pieces do not jam.</summary>
    private static void Box(MeshRenderer piece)
    {
        // With its middle half a unit up, the box reaches from 0.02 to 0.98 above the piece's
        // origin, and 0.475 to each side. A collider that is already there is used again, so a
        // piece does not get two from here.
        var box = piece.Object.GetOrAdd<BoxCollider>();
        box.Size = new(0.95f, 0.96f, 0.95f);
        box.Offset = new(0, 0.5f, 0);
    }

    private static Place Car(Place parts)
    {
        var car = parts.Group("Car");
        var truck = car.Toy("pull truck").Turned(200).Sized(0.95f);
        var driver = truck.Put("close/worker").At(0, 0.56f, 0.1f);
        var drum = truck.Object.Transform.Find("drum")!;
        // Lies under the truck and not under the outer group, so the start of the rope goes along
        // when the truck is moved.
        var root = truck.Group("Rope").At(0, 2, -1.2f);
        var smoke = truck.Burst("smoke").At(0.9f, 2, -1).Sized(0.4f);
        return car.With<CarController>(made =>
        {
            made.car = truck.Object.Transform;
            made.carReel = drum;
            made.rope = root.Object.Transform;
            made.driver = driver.Object;
            // Wheels are known by name alone: a part of the truck without "wheel" in its name is
            // left out.
            foreach (var part in truck.Object.Transform)
                if (part.Name.Contains("wheel")) made.carriageWheel.Add(part);
            made.smoke.AddRange(smoke.Object.GetAllBelow<Emitter>(true));
        });
    }

    private static Place Hook(Place parts)
    {
        var hook = parts.Group("Hook").Box(new(0.8f), new(0, 0, 1))
            .With<Body3D>(body =>
            {
                // Held on all axes and without gravity, the body neither falls nor gets pushed
                // away; the hook has to be moved by code.
                body.Frozen = Axes.All;
                body.GravityShare = 0;
                body.CanSleep = false;
            });
        // The grapnel and the second point both hang below this group, so turning it carries the
        // point round with the grapnel.
        var spinning = hook.Group("Spinning");
        spinning.Put("toys/great grapnel").Turned(0, -90).Sized(1.1f);
        var second = spinning.Group("Second").At(0, 0, -0.1f);
        var dust = hook.Burst("dust").Hidden();
        // The dust starts hidden, and its emitters play when enabled, so showing the object is
        // enough to start them.
        foreach (var emitter in dust.Object.GetAllBelow<Emitter>(true)) emitter.PlaysWhenEnabled = true;
        return hook.With<HookController>(made =>
        {
            made.hook = spinning.Object.Transform;
            made.hook2 = second.Object.Transform;
            made.inGroundEffect = dust.Object;
        });
    }

    private static Place Rope(Place parts)
    {
        var rope = parts.Group("Rope");
        var car = rope.Group("To car");
        // Goes to the controller but is not among the ties below: the cord starts out tied to the
        // points of the car and of the second hook.
        var first = rope.Group("To hook");
        var second = rope.Group("To hook 2");
        var cord = rope.Group("Cord")
            .With<RopeTube>(tube =>
            {
                tube.Light = Color.Rgb(0xF0BE7C);
                tube.Dark = Color.Rgb(0xC98A4B);
                tube.Finish = 2;
                tube.Sides = 12;
            });
        cord.With<ParticleRope>(made =>
        {
            made.Particles = 120;
            made.Radius = 0.065f;
            made.Mass = 2;
            made.Drag = 0.5f;
            made.Friction = 0.3f;
            made.Calming = 0.03f;
            made.Ties = [new() { To = car.Object.Transform }, new() { Particle = -1, To = second.Object.Transform }];
        });
        return rope.With<RopeSolverController>(made =>
        {
            made.ropeFollowCarTargetTran = car.Object.Transform;
            made.ropeFollowHookTargetTran = first.Object.Transform;
            made.ropeFollowHookTargetTran2 = second.Object.Transform;
            made.rope = cord.Object.Get<ParticleRope>()!;
        });
    }
}
