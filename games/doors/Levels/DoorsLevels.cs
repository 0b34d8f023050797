/*
 * Turns the plans into scenes: Common gives the shared runner and finish, and the other four
 * scenes hold three levels each. Level walks through the pieces of a plan, with z as the start of
 * the next piece, and Add builds each one. Boards are not laid piece by piece: solid remembers
 * from where they are still owed, and a piece that opens the ground lays them up to its near edge
 * and moves solid to its far edge. When the pieces are done, Level lays the rest and adds the
 * path, the land and the signs.
 */
using ShapeRun;
using static ShapeRun.ItemController;
using static ShapeRun.ObstacleController;
using LangToText = Kesh.MiniGameBase.LangToText;

namespace Content.DoorsGame;

/// <summary>Boards on a table, and all that lies, stands and hangs on them.</summary>
public static partial class DoorsLevels
{
    private const string Folder = "divivezeri/shaperun/prefab/scene/loadcollection";

    /// <summary>From the middle of the track to its edge, and to the food beside it.</summary>
    private const float Half = 3.5f, Lane = 1.75f;

    /// <summary>So far before a thing its trigger lies: a hop is highest above it.</summary>
    private const float HopAhead = 1.6f;

    /// <summary>
    /// Level makes the path and the land this much longer than the track, and Finish places its end
    /// by it, so both change together.
    /// </summary>
    private const float FinishLength = 42;

    [Scene(Folder + "1.prefab")]
    public static void Common(Place root) => Collect(root, [Base(root.Group("LevelBase")), Finish(root.Group("FinishScene"))]);

    [Scene(Folder + "2.prefab")]
    public static void First(Place root) => Levels(root, 1);

    [Scene(Folder + "3.prefab")]
    public static void Second(Place root) => Levels(root, 4);

    [Scene(Folder + "4.prefab")]
    public static void Third(Place root) => Levels(root, 7);

    [Scene(Folder + "5.prefab")]
    public static void Fourth(Place root) => Levels(root, 10);

    /// <summary>
    /// Takes three levels from first on: 4 gives Level4 to Level6, from indices 3 to 5. The last
    /// caller passes 10, so DoorsPlans.All needs at least 12 entries.
    /// </summary>
    private static void Levels(Place root, int first) =>
        Collect(root, [.. Enumerable.Range(first, 3).Select(number => Level(root.Group($"Level{number}"), DoorsPlans.All[number - 1], number))]);

    private static void Collect(Place root, SceneObject[] templates) => root.With<LoadBehaviour>(collection => collection.loadList = [.. templates]);

    private static SceneObject Level(Place root, DoorsPlan plan, int number)
    {
        var land = plan.Land;
        var track = root.Group("Level");
        var z = 2f;
        // So that one sees him come from somewhere.
        var solid = -14f;
        foreach (var piece in plan.Pieces)
        {
            Add(track, land, piece, z, ref solid);
            // Length has to cover all that Add builds for the piece, or the next one would start
            // on top of it.
            z += piece.Length;
        }

        z += 1;
        // Lays what is still owed since the last opening; in a plan without any, this is one
        // stretch from -14 on.
        Board(track, land, solid, z + 1);
        // Has to follow the loop, since it goes through what is on the track at this moment.
        PutAhead(track);
        track.Group("zhongdian").At(0, 0, z);
        AddLand(root, land, z + FinishLength, number);
        // The way has a point at z, where zhongdian stands, and runs straight on through the
        // finish.
        root.Sings(land.Song).With<LevelEnter>(level => level.trackPath = track.Group("Path")
            .Part<TrackPath>(path => path.Way = new([new(0, 0, 0), new(0, 0, z), new(0, 0, z + FinishLength)], SplineKind.Straight)));
        root.Group("Signs").With<Kit.GameSigns>(signs =>
        {
            signs.Level = $"{number} · {plan.Name}";
            signs.Goal = plan.Thought;
            signs.Hint = number == 1 ? "Drag left or right" : "";
        });
        return root.Object;
    }

    /// <param name="solid">From here on the boards still have to be laid.</param>
    private static void Add(Place track, Land land, Piece piece, float z, ref float solid)
    {
        // Pieces that keep the ground whole leave solid alone, and a later Board covers them. A
        // new kind of piece needs a case here; without one it would only take up its length.
        switch (piece)
        {
            case Row(var places):
                // The stretch from z + 0.4 to z + 2.6 is cut into thirds 2.33 wide, each a hole or
                // a board: an 'o' in first place opens the third around x -2.33. Three letters are
                // needed here, as places 0 to 2 are read.
                if (places.Contains('o'))
                {
                    Board(track, land, solid, z + 0.4f);
                    for (var i = 0; i < 3; i++)
                        if (places[i] == 'o') Hole(track, land, (i - 1) * 2 * Half / 3, z + 1.5f);
                        else Board(track, land, z + 0.4f, z + 2.6f, (i - 1) * 2 * Half / 3, 2 * Half / 3);
                    solid = z + 2.6f;
                }

                Eat(track, places, z + 1.5f, 0.1f);
                break;
            case Doors(var pair):
                AddDoors(track.Group("Doors").At(0, 0, z + 2), pair);
                break;
            case Hurdle:
                var hurdle = Obstacle(track.Group("Hurdle").At(0, 0, z + 3), ObstacleType.Wall1, -HopAhead, 1.9f);
                // Sets hurdles at -2.2, 0 and 2.2; the loose bound of 3 keeps rounding from losing
                // the last one.
                for (var x = -2.2f; x < 3; x += 2.2f) hurdle.Put("toys/hurdle").At(x, 0, 0).Sized(1.35f);
                break;
            case Gap:
                // The boards stop at z + 1.4 and go on at z + 4.2. The pool, 2.8 long around z +
                // 2.8, fills just that gap, so these numbers have to move together.
                Board(track, land, solid, z + 1.4f);
                Obstacle(track.Group("Gap").At(0, 0, z + 2.8f), ObstacleType.Jump, -1.9f, 2.2f);
                Pool(track, land, 0, z + 2.8f, 2 * Half, 2.8f);
                solid = z + 4.2f;
                break;
            case Wall:
                var wall = Obstacle(track.Group("Wall").At(0, 0, z + 3), ObstacleType.Wall3, -1.3f, 4.4f);
                wall.Sculpt("Cookies", AddCookies, 1.4f);
                break;
            case Bars(var rows):
                var bars = rows.Length * DoorsGame.Bars.Spacing + 0.6f;
                Board(track, land, solid, z + 1.2f);
                Obstacle(track.Group("Bars").At(0, 0, z + 1.2f), ObstacleType.HorizontalBarStart, -0.6f, 3.6f);
                // The mark lies 0.6 before the far edge. The canes are its children, so the offset
                // of 0.6 - bars / 2 brings them back to z + 1.2 + bars / 2, the middle of the
                // pool.
                Mark(track, ObstacleType.HorizontalBarEnd, z + bars + 0.6f)
                    .Sculpt("Canes", canes => AddCanes(canes, bars), 1.2f).At(0, 0, 0.6f - bars / 2);
                Pool(track, land, 0, z + 1.2f + bars / 2, 2 * Half, bars);
                for (var i = 0; i < rows.Length; i++) Eat(track, rows[i], z + 2.6f + i * DoorsGame.Bars.Spacing, 0.9f);
                solid = z + 1.2f + bars;
                break;
            case Spoon(var length):
                Board(track, land, solid, z + 1);
                Obstacle(track.Group("Spoon").At(0, 0, z + 1), ObstacleType.LogBridgeStart, -0.3f, 2.4f);
                // Lies 0.4 beyond the end of the handle, where the full boards have begun again.
                Mark(track, ObstacleType.LogBridgEnd, z + length + 1.4f);
                track.Sculpt("Handle", spoon => AddSpoon(spoon, length), 1.4f).At(0, 0, z + 1 + length / 2);
                Pool(track, land, 0, z + 1 + length / 2, 2 * Half, length);
                Ground(track, z + 1, z + 1 + length, 0, 0.9f);
                solid = z + 1 + length;
                break;
            case Ice(var rows):
                AddIce(track, land, rows, z, ref solid);
                break;
            case Pane:
                AddPane(track.Group("Pane").At(0, 0, z + 2));
                break;
        }
    }

    /// <summary>
    /// With three rows the pool runs from z + 0.5 to z + 6.5, and IceFloorEnd lies at z + 7, back
    /// on the boards. Panels, traps and food share the middles of the rows: z + 1.5, z + 3.5 and z
    /// + 5.5.
    /// </summary>
    private static void AddIce(Place track, Land land, string[] rows, float z, ref float solid)
    {
        const float Width = 2 * Half / 3, Deep = 2;
        Board(track, land, solid, z + 0.5f);
        Obstacle(track.Group("Ice").At(0, 0, z + 0.5f), ObstacleType.IceFloorStart, -0.2f, 2.4f);
        Mark(track, ObstacleType.IceFloorEnd, z + rows.Length * Deep + 1);
        Pool(track, land, 0, z + 0.5f + rows.Length * Deep / 2, 2 * Half, rows.Length * Deep);
        var sheet = track.Group("Sheet").With<IceBehaviour>(ice => ice.crackMaterial = new("lit", Color.Rgb(0x8FB9E0)));
        for (var row = 0; row < rows.Length; row++)
            for (var i = 0; i < 3; i++)
            {
                var x = (i - 1) * Width;
                var ahead = z + 0.5f + (row + 0.5f) * Deep;
                // Nothing but a trap is needed, since one pool already lies under the whole sheet.
                if (rows[row][i] == 'o')
                {
                    Trap(track, x, ahead, Width, Deep);
                    continue;
                }

                // At 0.3 thick and sunk by 0.15, its top is level at 0. The 0.08 taken off leaves
                // a joint between panels.
                var panel = sheet.Sculpt("Panel", ice => ice.Box(Width - .08f, .3f, Deep - .08f, .1f).At(y: -.15f)
                    .Plastic((row + i) % 2 == 0 ? 0xBFEFFF : 0xD9F7FF), 1.2f).At(x, 0, ahead);
                // Half a unit smaller than the cell each way, so that the zones of neighbouring
                // panels stay apart.
                panel.Zone(new(Width - 0.5f, 1, Deep - 0.5f), new(0, 0.5f, 0))
                    .With<ObstacleController>(made => made.obstacleType = ObstacleType.Ice);
                // The pieces have bodies of their own and start hidden. Their z offsets are -0.2,
                // 0.2 and -0.2, so the break looks uneven.
                var pieces = panel.Group("IceB").Hidden();
                for (var part = 0; part < 3; part++)
                    pieces.Sculpt("Piece", ice => ice.Box(Width / 3, .26f, Deep * .6f, .08f).Plastic(0xCFF4FF), 1)
                        .At((part - 1) * Width / 3, -0.1f, part % 2 * 0.4f - 0.2f)
                        .Box(new(Width / 3, 0.3f, Deep * 0.6f)).With<Body3D>();
            }

        for (var row = 0; row < rows.Length; row++) Eat(track, rows[row], z + 0.5f + (row + 0.5f) * Deep, 0.05f);
        solid = z + 0.5f + rows.Length * Deep;
    }

    /// <summary>
    /// One letter for each lane: 'b' is a burger, 'c' a cucumber, and any other letter leaves the
    /// lane empty, so an 'o' is passed over here. The lanes lie at x -1.75, 0 and 1.75.
    /// </summary>
    private static void Eat(Place at, string places, float z, float height)
    {
        for (var i = 0; i < places.Length; i++)
            if (places[i] is 'b' or 'c') Food(at, places[i] == 'b').At((i - 1) * Lane, height, z);
    }

    /// <summary>
    /// The callers place what is returned. The toy is a child with its own turn and size, so that
    /// the zone stays straight and unscaled.
    /// </summary>
    private static Place Food(Place at, bool isBurger)
    {
        var food = at.Group(isBurger ? "Hamburger" : "Cucumber")
            .Zone(new(1, 1.4f, 0.6f), new(0, 0.6f, 0));
        food.With<ItemController>(item => (item.itemType, item.weith) = isBurger ? (ItemType.Hamburger, 8) : (ItemType.Cucumber, -8));
        var look = food.Put(isBurger ? "toys/burger" : "toys/cucumber").Turned(isBurger ? 180 : 200, isBurger ? -14 : 0, isBurger ? 0 : 14).Sized(0.95f);
        look.With<BlobShadow>(spot => spot.Radius = 0.7f);
        return food;
    }

    /// <summary>What he meets, with a sign that tells whether he will pass.</summary>
    /// <param name="trigger">From the thing to where it begins to matter.</param>
    private static Place Obstacle(Place at, ObstacleType type, float trigger, float signHeight, float width = 2 * Half)
    {
        // The callers pass a negative trigger, which puts the zone before the thing: -1.6 for a
        // hop. The sign stays above the thing itself.
        at.Zone(new(width, 3, 0.3f), new(0, 1.5f, trigger));
        var sign = at.Group("Sign").At(0, signHeight, 0);
        SceneObject Side(string name, string tone, string icon)
        {
            var side = sign.Group(name);
            side.Flat($"skin/badge/{tone}", 1).Sized(1.9f);
            side.Flat($"skin/icon/{icon}", 2).Sized(1.5f);
            return side.Object;
        }

        at.With<ObstacleController>(made =>
        {
            made.obstacleType = type;
            made.tipNode = sign.Object;
            made.tipNodeG = Side("Passes", "good", "check");
            made.tipNodeR = Side("Fails", "enemy", "cross");
        });
        return at;
    }

    /// <summary>A line that changes something, without a sign.</summary>
    private static Place Mark(Place track, ObstacleType type, float z) => track.Group(type.ToString()).At(0, 0, z)
        .Zone(new(2 * Half, 3, 0.3f), new(0, 1.5f, 0))
        .With<ObstacleController>(made => made.obstacleType = type);

    private static void Hole(Place track, Land land, float x, float z)
    {
        Pool(track, land, x, z, 2 * Half / 3, 2.2f);
        Trap(track, x, z, 2 * Half / 3, 2.2f);
    }

    /// <summary>
    /// The zone is 0.9 smaller than the hole, so 1.43 wide in a third of 2.33. As his own zone is
    /// 0.7 wide, he is caught only once his middle is about 0.1 inside the edge.
    /// </summary>
    private static void Trap(Place track, float x, float z, float width, float length) => track.Group("Hole").At(x, 0, z)
        .Zone(new(width - 0.9f, 2, length - 0.9f), new(0, 1, 0))
        .With<ObstacleController>(made => made.obstacleType = ObstacleType.LogBridgeFail);

    /// <summary>All but the ground, and what flies round his ears.</summary>
    private static void PutAhead(Place track)
    {
        foreach (var thing in track.Object.GetAllBelow<Collider>(true))
            if (thing.IsTrigger) thing.Object.SetLayer(CameraController.AheadLayer);
        // Has to come second: it takes the broken panes back out of the layer that the first loop
        // gave. They are hidden by now, hence the true.
        foreach (var shard in track.Object.GetAllBelow<Shard>(true)) shard.Transform.Parent!.Object.SetLayer(0);
    }

    /// <summary>
    /// Obstacle adds its Sign before the two states, so their places among the children have to be
    /// set at the end.
    /// </summary>
    private static void AddPane(Place at)
    {
        const float Width = 2 * Half / 3, PaneWidth = 3.5f;
        Obstacle(at, ObstacleType.GlassDoor, -0.35f, 3.9f);
        foreach (var name in new[] { "Whole", "Broken" })
        {
            var state = at.Group(name);
            // Runs through -Width, 0 and Width; these sums are exact even in floats, so the <=
            // does reach the third pane.
            for (var x = -Width; x <= Width; x += Width)
            {
                var pane = state.Put("toys/sugar pane").At(x, 0, 0).Turned(180);
                // Narrowed to two thirds, 2.33 of 3.5, so that three panes span the track.
                pane.Object.Transform.LocalScale = new(Width / PaneWidth, 1, 1);
                if (name == "Whole") continue;
                // Counts on the toy having children named "shard 1" to "shard 12"; a missing one
                // would fail here on null.
                for (var i = 0; i < 12; i++) pane.Object.Transform.Find($"shard {i + 1}")!.Object.Add<Shard>();
            }

            if (name == "Broken") state.Hidden();
        }

        // What breaks counts from its first children.
        (at.Object.Transform.Find("Whole")!.SiblingIndex, at.Object.Transform.Find("Broken")!.SiblingIndex) = (0, 1);
    }

    /// <summary>
    /// Equal letters make two doors of one shape with fixed signs and no DoorController. Otherwise
    /// the slim door is built at -1.81 and the round one at 1.81 whatever the order of the letters,
    /// which reaches the controller only as a flag: "rs" sets isRight, "sr" isLeft.
    /// </summary>
    private static void AddDoors(Place pair, string sides)
    {
        var slim = sides is "rr" ? "round" : "slim";
        var round = sides is "ss" ? "slim" : "round";
        var green = Door(pair.Group("Green").At(-1.81f, 0, 0), slim);
        var red = Door(pair.Group("Red").At(1.81f, 0, 0), round);
        if (sides is "rr" or "ss")
        {
            var names = sides == "rr" ? new[] { ("ice cream", "冰淇淋"), ("hot dog", "烧烤") } : [("bicycle", "自行车"), ("water", "矿泉水")];
            foreach (var (door, (toy, name)) in new[] { green, red }.Zip(names))
            {
                Sign(door).Sprite = pair.SpriteOf($"portraits/{toy}");
                DoorController.Write(Label(door), Words(door), name);
            }

            return;
        }

        pair.With<DoorController>(doors =>
        {
            doors.isRight = sides == "rs";
            doors.isLeft = sides == "sr";
            doors.spriteRendererGreen = Sign(green);
            doors.textGreen = Label(green);
            doors.Green = Words(green);
            doors.spriteRendererRed = Sign(red);
            doors.textRed = Label(red);
            doors.Red = Words(red);
            // Pictures and names are separate arrays matched by position, "stairs" with the first
            // name and so on, so they have to be changed together.
            doors.imagesGreen = [.. Pictures(pair, "stairs", "bicycle", "grip mat", "stretch shoe", "water")];
            doors.imageNameGreen = ["楼梯", "自行车", "瑜伽", "跑步", "矿泉水"];
            doors.imagesRed = [.. Pictures(pair, "phone", "ice cream", "bench", "hot dog", "soda")];
            doors.imageNameRed = ["游戏机", "冰淇淋", "沙发", "烧烤", "奶茶"];
        });

        // Children are taken by number, in the order in which Door adds them: the wall 0, Sign 1,
        // Sparkle 2, Label 3 with its Text. Anything new in Door belongs after these.
        static SpriteRenderer Sign(Place door) => door.Object.Transform[1].Get<SpriteRenderer>()!;

        static TextRenderer Label(Place door) => door.Object.Transform[3][0].Get<TextRenderer>()!;

        static LangToText Words(Place door) => door.Object.Transform[3][0].Get<LangToText>()!;
    }

    private static IEnumerable<Sprite> Pictures(Place at, params string[] toys) => toys.Select(toy => at.SpriteOf($"portraits/{toy}"));

    /// <summary>Its wall, the sign on its shelf, the sparkle in its hole, and its label.</summary>
    private static Place Door(Place door, string shape)
    {
        // At 3.3 wide around -1.81 and 1.81, the zones of a pair leave 0.32 between them.
        door.Zone(new(3.3f, 3, 0.4f), new(0, 1.5f, 0));
        // The shape alone decides the effect, so the pair "rr" is two DoorRed of 25, even in the
        // group named Green.
        door.With<ItemController>(item => (item.itemType, item.weith) = shape == "slim" ? (ItemType.DoorGreen, -25) : (ItemType.DoorRed, 25));
        door.Put($"toys/{shape} door").Turned(180);
        door.Flat("portraits/star", 1).At(0, 3.55f, 0).Sized(1).Named("Sign");
        // Empty, but without it Label would no longer be child 3.
        door.Group("Sparkle");
        door.Group("Label").At(0, 2.45f, -0.26f).Group("Text")
            .With<TextRenderer>(text => text.Settings = text.Settings with { Size = 42, OutlineWidth = 4, OutlineColor = Look.Ink }).With<LangToText>();
        return door;
    }
}
