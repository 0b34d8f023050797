/*
 * Plays levels of the rope game through a simulated host and player, and tries its path finder,
 * wall drawing and hanging rope directly. The level tests start a TestHost, act by drags or by
 * touching the live objects, let game time pass with Seconds or Until, and then read the outcome
 * from host.Heard or the state from the objects. Guard adds an enemy to a running level. Maze
 * builds a path finder from a text map, and Steps writes a path as letters to compare. Rows count
 * downwards in half units, so lower places have a smaller Y.
 */
using Client.Games;
using DiviveZeri.ZoraZav.PullRope;

namespace Tests.Games;

/// <summary>
/// Test classes of one collection do not run in parallel with each other.
/// </summary>
[Collection("client")]
public class RopeFishTests
{
    /// <summary>
    /// Range takes a start and a count, so this gives levels 1 to 15, both included.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 15).Select(level => new TheoryDataRow<int>(level));

    /// <summary>Each maze can be solved as it is meant to be, and not by waiting.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void TheFishFindsItsWayOut(int level)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(level);
        player.Seconds(8);
        // Nothing may have ended yet, so the finish that is heard below comes only after the
        // pulls.
        Assert.Empty(host.Heard);
        RopeFishPage.Pull(player, player.Find<PRLevel>().solution);
        player.Until(() => host.Heard.Count > 0, 25, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
        Assert.True(player.Find<PRGameMgr>().player!.isAlive);
    }

    /// <summary>In each maze somebody waits for those who open the wrong way.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void AMistakeEndsInAMouth(int level)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(level);
        RopeFishPage.Pull(player, player.Find<PRLevel>().mistake, isRash: true);
        player.Until(() => host.Heard.Count > 0, 25, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>The tide ends it for whoever only waits: it closes the gate, or the boss wakes up.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(15, false)]
    public void NobodyWaitsForEver(int level, bool hasGate)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(level);
        // The limit lies well above the 90 seconds that Tide counts by default, because its count
        // stands still during a meal and it strikes only once the fish has stopped moving.
        player.Until(() => host.Heard.Count > 0, 130, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
        // Tide sets IsOver only when it closes a gate. Without one it calls the boss and returns,
        // so the flag stays false although the level is lost.
        Assert.Equal(hasGate, player.Find<Tide>().IsOver);
    }

    /// <summary>What cannot be goes back: too far, onto its own other end, and through the fish.</summary>
    [Theory]
    [InlineData("2,2>6,4", "2,2")]
    [InlineData("2,2>2,0", "2,2")]
    [InlineData("2,2>2,4", "2,2")]
    [InlineData("2,2>0,2", "0,2")]
    [InlineData("4,2>2,2", "4,2")]
    public void ARopeOnlyStaysWhereItCan(string drag, string place)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(1);
        player.Seconds(4);
        var posts = drag.Split('>').Select(At).ToArray();
        var game = player.Find<PRGameMgr>();
        // The end is looked up before the drag and kept, because afterwards it may be tied to
        // another post.
        var end = game.nodeList.Find(node => Flat(node) == posts[0])!.linkedHandleList[0];
        player.Drag(0.4f, player.PointOf(new Vector3(posts[0], 0)), player.PointOf(new Vector3(posts[1], 0)));
        player.Seconds(1);
        // Both the tie and the drawn place must agree. Exact equality works after the pause
        // because a post puts its end right on itself once it is closer than 0.01.
        Assert.Equal((At(place), At(place)), (Flat(end.linkedFrontNode!), end.Transform.Position.AsVector2()));

        static Vector2 Flat(PRSingleNode node) => node.Transform.Position.AsVector2();

        // Reads one digit for the column and the rest for the row: "2,4" becomes (1, -2).
        static Vector2 At(string post) => new(int.Parse(post[..1]) * 0.5f, int.Parse(post[2..]) * -0.5f);
    }

    /// <summary>Or the end that the first one holds would never be tied again.</summary>
    [Fact]
    public void ASecondFingerTakesNoOtherEnd()
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(1);
        player.Seconds(4);
        var fingers = player.World.Input;
        var posts = player.Find<PRGameMgr>().nodeList.FindAll(node => node.linkedHandleList.Count > 0);
        var places = posts.ConvertAll(post => player.PointOf(post.Transform.Position));
        // The index serves as the finger's number. Each finger stays down while the next one
        // presses, so several posts are touched at once.
        foreach (var (finger, place) in places.Index())
        {
            fingers.PointerDown(place, finger);
            player.Seconds(0.1f);
            fingers.PointerMove(place + new Vector2(20, 0), finger);
            player.Seconds(0.1f);
        }

        foreach (var (finger, place) in places.Index())
        {
            fingers.PointerUp(place, finger);
            player.Seconds(0.1f);
        }

        // A post whose end was taken and never tied again would have an empty list here, and one
        // that got a foreign end would have two.
        Assert.All(posts, post => Assert.Single(post.linkedHandleList));
    }

    /// <summary>Where both posts pull at it, it hangs between them for good.</summary>
    [Fact]
    public void AnEndCanBeTakenOnItsWayBack()
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(3);
        player.Seconds(4);
        var end = player.Find<PRGameMgr>().nodeList.Find(static node => node.Transform.Position is { X: 2, Y: 0 })!.linkedHandleList[0];
        // The second drag follows the first without a pause and grasps at the post, where the end
        // may still be gliding home.
        foreach (var place in new Vector3[] { new(3, 0.5f, 0), new(2, -1, 0) }) player.Drag(0.2f, player.PointOf(new Vector3(2, 0, 0)), player.PointOf(place));
        player.Seconds(1);
        // Each post moves the ends in its own list in every update. Only an end that is listed
        // once can settle exactly on its post; one left in two lists would be drawn both ways.
        Assert.Equal(new Vector2(2, -1), end.Transform.Position.AsVector2());
    }

    /// <summary>Also if it sets out before it lies level again, or if a meal has carried it past its goal.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheFishLooksWhereItGoes(bool isCarried)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(1);
        player.Seconds(4);
        var fish = player.Find<PRGameMgr>().player!.Get<PRMoveFollowPath>()!;
        var place = fish.Transform.Position.AsVector2() + Vector2.UnitY;
        fish.StartPathMove([place], false);
        player.Until(() => !fish.isMoving);
        // Either way the goal now lies to the left. A carried fish stands one unit right of the
        // place it had reached, and the other gets a new goal two units left of it.
        if (isCarried)
        {
            fish.Transform.Position += Vector3.UnitX;
            fish.PauseMoving(true);
        }
        else fish.StartPathMove([place - 2 * Vector2.UnitX], false);

        player.Seconds(0.5f);
        Assert.True(fish.isMoving);
        // Its right side must point along negative X. The tolerance of 0.05 allows a tilt of about
        // 18 degrees, since the cosine of that is 0.95.
        Assert.Equal(-1, fish.Transform.Right.X, 0.05f);
    }

    /// <summary>Or the way that it opened would stay unused for good.</summary>
    [Fact]
    public void ARopeThatIsMovedDuringAMealCountsToo()
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(15);
        player.Seconds(4);
        var fish = player.Find<PRGameMgr>().player!;
        Drag(new(1, -3, 0), new(0, -3, 0));
        player.Until(() => fish.isProgressEat, 5, "the meal");
        Drag(new(1, -2, 0), new(0, -2, 0));
        // Shows that the whole second drag fell within the meal; had the meal ended sooner, the
        // test would prove nothing.
        Assert.True(fish.isProgressEat);
        player.Seconds(6);
        Assert.Equal(new Vector3(0.5f, -0.5f, 0), fish.Transform.Position);

        void Drag(Vector3 from, Vector3 to) => player.Drag(0.4f, player.PointOf(from), player.PointOf(to));
    }

    /// <summary>Before the end of a rope is let go, bubbles tell where that would lead; later one has to know it.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(7, false)]
    public void TheWayIsShownBeforeItIsOpen(int level, bool isShown)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(level);
        var game = player.Find<PRGameMgr>();
        var drags = player.Find<PRLevel>().solution;
        // The solution is a flat list of pairs, from post and to post. Leaving off the last two
        // entries plays all pulls but the last: of six entries, four are played as two pulls.
        RopeFishPage.Pull(player, drags.GetRange(0, drags.Count - 2));
        player.Seconds(4);
        var from = PostAt(drags[^2]);
        var to = PostAt(drags[^1]);
        var end = from.linkedHandleList[0];
        var way = game.FindWay(end, to);
        // Where the way should not be shown, both no way at all and one that ends elsewhere count
        // as right.
        Assert.Equal(isShown, way != null && way[^1] == game.EndPos);
        // Asking for the way must not tie the end anew; it still belongs to the post it hung on.
        Assert.Equal(from, end.linkedFrontNode);

        PRSingleNode PostAt(Vector2 place) => game.nodeList.Find(node => node.Transform.Position.AsVector2() == place)!;
    }

    /// <summary>They stand still while the player swims.</summary>
    [Fact]
    public void PatrolsGoToAndFro()
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(1);
        player.Seconds(4);
        var fish = Guard(player, 7);
        var patrol = fish.Object.Add<PRPatrol>();
        patrol.Init(new(1.5f, -3.5f), new(1.5f, -2.5f));
        Assert.Equal((-3.5f, -2.5f), Range());
        patrol.Pause();
        // The pattern matches any pair, so the 1 is never used; it only serves to name both values
        // within one expression. A paused fish must not move at all, hence exactly 0.
        Assert.Equal(0, Range() is var (low, high) ? high - low : 1);
        patrol.Resume();
        Assert.Equal((-3.5f, -2.5f), Range());
        // Hidden alone it comes to its goal unseen.
        fish.Object.SetActive(false);
        player.Seconds(3);
        fish.Object.SetActive(true);
        // It must swim the full range again after being hidden for three seconds, and not stay at
        // the goal it reached meanwhile.
        Assert.Equal((-3.5f, -2.5f), Range());

        (float Low, float High) Range()
        {
            var low = float.MaxValue;
            var high = float.MinValue;
            // Watches for 300 * 0.02 = 6 seconds. The callers compare exactly, so the fish has to
            // stand right on each turning point at one of these samples.
            for (var i = 0; i < 300; i++)
            {
                player.Seconds(0.02f);
                low = MathF.Min(low, fish.Transform.Position.Y);
                high = MathF.Max(high, fish.Transform.Position.Y);
            }

            return (low, high);
        }
    }

    [Fact]
    public void WhoCrossesTheLineOfAWatcherIsHunted()
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = host.Play(1);
        player.Seconds(4);
        var fish = Guard(player, 7);
        var watcher = fish.Object.Add<PRHurting>();
        watcher.Init(new(1.5f, -1.5f));
        player.Seconds(1);
        // With nobody between it and the point it watches, the fish has to keep its place.
        Assert.Equal(-3.5f, fish.Transform.Position.Y);
        // Puts the player at Y -2, on the line from the watcher at -3.5 to its point at -1.5.
        player.Find<PRGameMgr>().player!.Transform.Position = new(1.5f, -2, 0);
        player.Until(() => host.Heard.Count > 0, 20, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>A strong fish where the player began.</summary>
    private static PRBaseFish Guard(GamePlayer player, int row)
    {
        var game = player.Find<PRGameMgr>();
        // Row 7 gives (1.5, -3.5).
        var fish = player.World.Instantiate(game.enemyGo!, new Vector3(1.5f, row * -0.5f, 0), null, player.Find<PRLevel>().enemyGroup);
        fish.Object.SetActive(true);
        fish.Init(2009, 4);
        return fish;
    }

    /// <summary>Whoever makes a level draws its corridors; walls grow round them, and thin ones where two lie side by side.</summary>
    [Theory]
    [InlineData("0", 5, 20, 0)]
    [InlineData("0 1", 10, 24, 6)]
    [InlineData("", 0, 0, 0)]
    public void WallsGrowRoundCorridors(string rows, int floor, int tiles, int thin)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var world = host.Play(1).World;
        var root = world.Find<Quib.QuibRoot>()!;
        // Each sprite is named after a wall shape with "_a" added, which the last assertion uses
        // to check that every wall got the sprite of its own shape.
        root.GetOrMake<PrMapTileSkinMgr>().skins =
            [.. "lr du dl dr lu ur lr2 lr3 lr4 du2 du3 du4 du01".Split(' ').Select(name => new Sprite { Name = $"{name}_a" })];
        var map = world.Create<ZorazavMap>("Map", root.Transform);
        map.template = world.Create("Floor", map.Transform);
        map.template4 = world.Create<PrMapTileSkin>("Wall", map.Transform);
        map.template4.render = map.template4.Object.Add<SpriteRenderer>();
        // Empty entries are dropped, so an empty string means no corridor; otherwise int.Parse
        // would fail on it. The corridors run from right to left and end at an uneven 0.1, and
        // must still give five floor places each.
        foreach (var row in rows.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            world.Create<ZorazavPath>(row, map.Transform).pathPoints = [new(2, int.Parse(row)), new(0.1f, int.Parse(row))];
        // What is drawn again takes the place of what was there.
        map.GenerateOutline();
        map.GenerateOutline();
        // Pieces without a skin yield null, which OfType leaves out, so only walls remain.
        var walls = map.nearPathFillObjects.Select(piece => piece.Get<PrMapTileSkin>()).OfType<PrMapTileSkin>().ToList();
        Assert.Equal((floor, tiles, thin), (map.allPointInPathList.Count, map.allTiles.Count, walls.Count(wall => wall.str == "du01")));
        // A final digit tells how many tiles a wall spans: "lr3" counts 3 and "dl" counts 1. The
        // sum must match the tiles, so none is left bare or covered twice. Thin walls are left
        // out, as their digit would count too.
        Assert.Equal(tiles, walls.Where(wall => wall.str != "du01").Sum(wall => char.IsDigit(wall.str, wall.str.Length - 1) ? wall.str[^1] - '0' : 1));
        Assert.All(walls, wall => Assert.Equal($"{wall.str}_a", wall.render!.Sprite!.Name));
    }

    [Fact]
    public void ALoadHangsFromItsRope()
    {
        using var stage = new Stage();
        var top = Physics.Toy.Box(stage.World, false, new(0, 3, 0));
        var load = Physics.Toy.Box(stage.World, false, new(0, 2, 0));
        // A kinematic body is not moved by forces, so the load cannot drag the top down.
        top.Kind = BodyKind.Kinematic;
        // The joint has to sit on the upper body, because PRRope looks for it there and leaves the
        // spring unset if there is none.
        top.Object.Add<SpringJoint>().Other = load;
        var line = stage.World.Create<LineRenderer>("Rope");
        var rope = line.Object.Add<PRRope>();
        rope.RopeIsFixedObj = top.Transform;
        rope.HangingFromTheRope = load.Transform;
        rope.ropeLength = 2;
        stage.Seconds(4);
        // The top is at 3 and the rope is 2 long, so the load, which began at 2, must come to hang
        // near 1.
        Assert.Equal(1, load.Transform.Position.Y, 0.2f);
        Assert.Equal((top.Transform.Position, load.Transform.Position), (line.Points[0], line.Points[^1]));
    }

    /// <summary>Signs are half a unit; between two equal letters there is a rope. The fish begins at 0 and looks for 9.</summary>
    [Theory]
    [InlineData("0...9", "RRRR", "RRRR", true)]
    [InlineData("0../##./9..", "RRDDLL", "RRDDLL", true)]
    [InlineData("0../.#./9..", "DDRRUUL", "DD", true)]
    [InlineData("0.A.9/#####/##A##", "R", "R", false)]
    [InlineData("0..A/A.../..9.", "RR", "RR", false)]
    public void WaysGoRoundRopes(string map, string longest, string shortest, bool isFound)
    {
        using var stage = new Stage();
        var (finder, start, goal) = Maze(stage, map);
        // With isInit true the last place does not matter, and the first free side in the order
        // above, below, right, left wins. In "0../.#./9.." that is below, so the longest walk goes
        // right round the wall as DDRRUUL while the shortest is DD.
        finder.FindNodeAroundCanPassNode(start, start, out var way, true);
        Assert.Equal(longest, Steps(finder.FindPathWithInitDirection(start, way)!));
        var (path, reached) = finder.FindPathWithEndPoint(start, goal);
        // Where the goal is out of reach, the path is the longest walk instead, so both columns
        // agree in the last two maps. In the last one the rope runs from (1.5, 0) to (0, -0.5) and
        // bars the step down from (1, 0), as it passes there at about -0.17.
        Assert.Equal((shortest, isFound), (Steps(path!), reached));
    }

    /// <summary>Whatever slant the way has: the fish would set out for places that are not open.</summary>
    [Fact]
    public void NobodySeesThroughARope()
    {
        using var stage = new Stage();
        // The rope stands at X 1.5 from the top row to the bottom one. Places on it are left out
        // below; the other 15 and 25 make 375 pairs, and each line between them must meet the
        // rope, some just at its end. Both orders are tried because the arithmetic starts from the
        // first place.
        var (finder, _, _) = Maze(stage, "0..A...../........./........./........./...A....9");
        foreach (var left in finder.nodeArr.Where(node => node.Place.X < 1.5f))
            foreach (var right in finder.nodeArr.Where(node => node.Place.X > 1.5f))
                Assert.False(finder.CanPass(left, right) || finder.CanPass(right, left), $"{left.Place} {right.Place}");
    }

    /// <summary>In open water there are more walks than anybody can count.</summary>
    [Fact]
    public void OpenWaterDoesNotStopTheGame()
    {
        using var stage = new Stage();
        var (finder, start, goal) = Maze(stage, "0......./......../......../......../......../......../......../.......9");
        // The search gives up after its budget of steps and returns the best walk so far, so only
        // a lower bound can be asked of the 64 places.
        Assert.True(finder.FindPathWithInitDirection(start, new(PRPathFinder.Grid, 0))!.Count > 40);
        var (path, isFound) = finder.FindPathWithEndPoint(start, goal);
        // Seven steps right and seven down make 15 places, the fewest possible. The budget may run
        // out before such a way is found, so a longer one passes too.
        Assert.True(isFound && path!.Count >= 15);
    }

    /// <summary>
    /// Each sign is a place, except '#', which is a gap, and letters, which are rope ends without a
    /// place. A letter must occur exactly twice, because the finder reads both ends of each rope.
    /// </summary>
    private static (PRPathFinder Finder, Vector2 Start, Vector2 Goal) Maze(Stage stage, string map)
    {
        var root = stage.World.Create("Maze");
        var ends = new Dictionary<char, PRSingleHandle>();
        Vector2 start = default, goal = default;
        foreach (var (row, line) in map.Split('/').Index())
            foreach (var (column, sign) in line.Index())
            {
                var place = new Vector2(column, -row) * PRPathFinder.Grid;
                if (sign == '0') start = place;
                if (sign == '9') goal = place;
                if (sign != '#' && !char.IsLetter(sign)) stage.World.Create<PRPathNode>("Node", root.Transform).Transform.Position = new(place, 0);
                if (!char.IsLetter(sign)) continue;
                var end = stage.World.Create<PRSingleHandle>("End", root.Transform);
                end.Transform.Position = new(place, 0);
                // The first end of a letter waits in the dictionary; the second finds it there,
                // and each is told of the other.
                if (ends.TryGetValue(sign, out var other))
                {
                    end.otherHandle = other;
                    other.otherHandle = end;
                }

                ends[sign] = end;
            }

        var finder = root.Add<PRPathFinder>();
        // Only now, because Init collects the places and ropes that exist at that moment.
        finder.Init(root.Transform);
        return (finder, start, goal);
    }

    /// <summary>
    /// Pairs each place with the next, so a path of n places gives n - 1 letters: (0, 0), (0.5, 0),
    /// (0.5, -0.5) becomes "RD", and a lone place an empty string.
    /// </summary>
    private static string Steps(List<PRPathNode> path) => string.Concat(path.Zip(path.Skip(1)).Select(step => (step.Second.Place - step.First.Place) switch
    {
        { X: > 0 } => 'R',
        { X: < 0 } => 'L',
        { Y: > 0 } => 'U',
        _ => 'D',
    }));
}
