/*
 * Runs small physics scenes to check which body a collider belongs to, what happens when its
 * support changes, and how shapes lie and measure. A test builds a Stage, fills its world through
 * the Toy helpers, lets time pass with Seconds or Frames, and then reads positions, bounds, speeds
 * or sleep. Several tests take a flag named flat, true for the 2D space and false for the 3D one,
 * so both must give the same result. The stage is made and disposed within the test, so no test
 * depends on another.
 */
namespace Tests.Physics;

public class ColliderTests
{
    [Theory, InlineData(true), InlineData(false)]
    public void PartsBreakOffAndFallAlone(bool flat)
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, flat);
        var whole = Toy.AddBody(stage.World.Create("Whole"), flat);
        whole.Transform.Position = new(0, 3, 0);
        var parts = new List<Collider>();
        for (var i = 0; i < 3; i++)
        {
            var part = stage.World.Create("Part", whole.Transform);
            part.Transform.LocalPosition = new(i, 0, 0);
            parts.Add(Toy.AddBox(part, flat, Vector3.One));
        }

        // The boxes sit at x 0, 1 and 2 under the body, so their common centre is at 1 while the
        // body's own position stays at 0.
        Toy.Near(new(1, 3, 0), whole.Center, 0.001f);
        stage.Seconds(2);
        Toy.Near(new(0, 0.5f, 0), whole.Transform.Position, 0.05f);
        Assert.Same(whole, parts[2].Body);

        // Leaving the parent comes first: the box must drop out of the whole before it gets a body
        // of its own.
        parts[2].Transform.SetParent(null);
        var piece = Toy.AddBody(parts[2].Object, flat);
        piece.Velocity = new(0, 5, 0);
        stage.Seconds(0.5f);
        Assert.Same(piece, parts[2].Body);
        // Thrown up at 5 from 0.5, the piece would be near 1.8 after half a second; still tied to
        // the others it would stay far lower.
        Assert.True(piece.Transform.Position.Y > 1.4f);
        // Only the boxes at 0 and 1 are left, so the centre has moved from 1 to 0.5 without the
        // whole being touched by code.
        Toy.Near(new(0.5f, 0.5f, 0), whole.Center, 0.05f);
        Assert.Equal(0.5f, whole.Transform.Position.Y, 0.05f);
    }

    /// <summary>
    /// A collider is hidden from queries while the body it belongs to is off. It must be found
    /// again once that tie ends, either because the body is destroyed or because the collider
    /// leaves the body's object.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatABodyThatIsOffLetsGoIsThereAgain(bool flat)
    {
        using var stage = new Stage();
        var box = Toy.Box(stage.World, flat, default);
        var other = Toy.Box(stage.World, flat, new(5, 0, 0));
        var part = Toy.Block(stage.World, flat, new(9, 0, 0), Vector3.One);
        part.Transform.Parent = other.Transform;
        box.Enabled = false;
        other.Enabled = false;
        // Both must be missing first, else the last check would prove nothing.
        Assert.Equal((false, false), Found());
        box.DestroyNow();
        part.Transform.Parent = null;
        Assert.Equal((true, true), Found());

        (bool, bool) Found() => (stage.World.Space(flat).Point(default) != null, stage.World.Space(flat).Point(new(9, 0, 0)) != null);
    }

    /// <summary>
    /// A sleeping box is not looked at until something wakes it, so each way of taking its floor
    /// away has to do so. Every box has its own floor, 5 apart and 3 wide, and thus answers for one
    /// change alone.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatLostItsGroundFalls(bool flat)
    {
        using var stage = new Stage();
        var changes = new Action<Collider>[]
        {
            floor => floor.Enabled = false,
            floor => floor.Object.DestroyNow(),
            floor => floor.IsTrigger = true,
            floor => floor.Transform.Position -= new Vector3(0, 5, 0),
            floor => floor.Transform.LocalScale = new(1, 0.1f, 1),
            floor => stage.World.Layers.SetTouch(0, floor.Object.Layer = 7, false),
        };
        var boxes = new List<Body>();
        var floors = new List<Collider>();
        for (var i = 0; i < changes.Length; i++)
        {
            floors.Add(Toy.Block(stage.World, flat, new(i * 5, -0.5f, 0), new(3, 1, 3)));
            boxes.Add(Toy.Box(stage.World, flat, new(i * 5, 0.5f, 0)));
        }

        stage.Seconds(2);
        Assert.All(boxes, box => Assert.True(box.IsAsleep));
        for (var i = 0; i < changes.Length; i++) changes[i](floors[i]);
        stage.Seconds(1);
        // The limit fits the smallest fall: the floor shrunk to a height of 0.1 around -0.5 has
        // its top at -0.45, which brings the box from 0.5 down to about 0.05.
        Assert.All(boxes, box => Assert.True(box.Transform.Position.Y < 0.2f, $"{boxes.IndexOf(box)} stays at {box.Transform.Position}"));
    }

    /// <summary>
    /// The wall carries a sleeping stack of three and has no body at first. Once it gets one it
    /// falls itself, and the whole stack must wake with it, not just the lowest box.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void WhatSleepsOnAWallFallsWhenTheWallBecomesABody(bool flat)
    {
        using var stage = new Stage();
        var wall = Toy.Block(stage.World, flat, Vector3.Zero, Vector3.One);
        Body[] boxes = [.. Enumerable.Range(1, 3).Select(i => Toy.Box(stage.World, flat, new(0, i, 0)))];
        stage.Seconds(3);
        Assert.All(boxes, box => Assert.True(box.IsAsleep));
        Toy.AddBody(wall.Object, flat);
        stage.Seconds(0.5f);
        // Half a second of free fall gives about -4.9, so a box that woke late or is still held up
        // fails.
        Assert.All(boxes, box => Assert.True(box.Velocity.Y < -3));
    }

    /// <summary>What pops up grows from nothing, and many a toy is cut out of a sheet.</summary>
    [Theory, InlineData(0, 0), InlineData(1, 0), InlineData(0, 1)]
    public void WhatHasNoExtentTakesTheGroundFromNobody(float width, float height)
    {
        using var stage = new Stage();
        var sheet = new Mesh();
        // With a width or height of 0 the four corners fall together into a line, and with both at
        // 0 into a single point.
        sheet.Positions.AddRange([new(0, 0, 0), new(width, 0, 0), new(width, height, 0), new(0, height, 0)]);
        var cutout = stage.World.Create<ConvexCollider>("Cutout");
        cutout.Mesh = sheet;
        var pill = stage.World.Create<CapsuleCollider>("Pill");
        pill.Transform.Position = new(5, 0, 0);
        // The depth is 0 in each case, so the pill is never more than a flat thing.
        pill.Transform.LocalScale = new(width, height, 0);
        foreach (var thing in new Collider[] { cutout, pill }) thing.Object.Add<Body3D>();
        Toy.Floor(stage.World, false);
        // The ball is well away from both thin shapes: it shows that the rest of the world still
        // works with them in it.
        var ball = Toy.Ball(stage.World, false, new(10, 2, 0));
        stage.Seconds(2);
        Assert.Equal(0.5f, ball.Transform.Position.Y, 0.05f);
        Assert.InRange(cutout.Transform.Position.Y, -1, 1);
    }

    [Fact]
    public void AllShapesRestOnTheGround()
    {
        using var stage = new Stage();
        foreach (var flat in new[] { true, false }) Toy.Floor(stage.World, flat);
        var cube = new Mesh();
        // The three bits of i choose the corner: 5 is 101 in binary and gives (0.5, -0.5, 0.5).
        for (var i = 0; i < 8; i++) cube.Positions.Add(new((i & 1) - 0.5f, (i >> 1 & 1) - 0.5f, (i >> 2) - 0.5f));
        var x = 0f;
        Drop<SphereCollider>(0.5f, it => it.Radius = 0.5f);
        Drop<CapsuleCollider>(0.5f, it =>
        {
            it.Radius = 0.5f;
            it.Height = 2;
            // Lying along x the capsule rests at its radius, 0.5; standing up it would rest at 1.
            it.Direction = 0;
        });
        Drop<ConvexCollider>(0.5f, it => it.Mesh = cube);
        Drop<CircleCollider2D>(0.5f, it => it.Radius = 0.5f);
        Drop<CapsuleCollider2D>(0.5f, it => it.Size = new(2, 1));
        // The fourth point dents the upper edge down to the middle, so this outline is not convex;
        // it lies on its straight lower edge.
        Drop<PolygonCollider2D>(0.5f, it => it.Points = [new(-1, -0.5f), new(1, -0.5f), new(1, 0.5f), new(0, 0), new(-1, 0.5f)]);
        stage.Seconds(3);

        // Sets the shape up before it gets its body, then lets it fall from 2 and compares its
        // resting height with the expected one. The captured x moves on by 5 at each call, so no
        // shape lands on an earlier one.
        void Drop<T>(float height, Action<T> set) where T : Collider
        {
            var shape = stage.World.Create<T>(typeof(T).Name);
            shape.Transform.Position = new(x += 5, 2, 0);
            set(shape);
            var body = Toy.AddBody(shape.Object, shape is Collider2D);
            stage.Seconds(2);
            Assert.True(MathF.Abs(body.Transform.Position.Y - height) < 0.05f, $"{body} lies at {body.Transform.Position}");
        }
    }

    [Fact]
    public void CirclesRestOnADrawnLineThatIsDrawnAnew()
    {
        using var stage = new Stage();
        var line = stage.World.Create<EdgeCollider2D>("Line");
        line.Radius = 0.2f;
        var balls = Enumerable.Range(0, 8).Select(i => Toy.Ball(stage.World, true, new(i - 3.5f, 2 + i % 3, 0), 0.4f)).ToArray();
        var ear = balls[4].Object.Add<Ear>();
        // The points are assigned anew before each frame, so the line's shape is replaced while
        // balls lie on it.
        for (var i = 0; i < 200; i++)
        {
            line.Points = [new(-6, 4), new(-5, 0), new(0, -0.5f), new(5, 0), new(6, 4)];
            stage.Frames();
        }

        // A ball that slipped through would end below 0; 4 is the greatest height at which one
        // started.
        Assert.All(balls, ball => Assert.InRange(ball.Transform.Position.Y, 0, 4));
        // Replacing the points must not end the touch and begin another: one hit in 200 frames.
        Assert.Equal(1, ear.Heard.Count(what => what == "hit Line"));
    }

    [Fact]
    public void MirroredThingsAreMirroredFor2DToo()
    {
        using var stage = new Stage();
        var flag = Toy.Block(stage.World, true, default, Vector3.One);
        flag.Offset = new(2, 0, 0);
        Assert.Equal(2, flag.Bounds.Center.X, 0.01f);
        // Half a turn about y points the offset from 2 to -2. No step runs in between, so the
        // bounds have to follow the transform at once.
        flag.Transform.Euler = new(0, 180, 0);
        Assert.Equal(-2, flag.Bounds.Center.X, 0.01f);
        flag.Transform.Euler = new(0, 0, 90);
        Toy.Near(new(0, 2, 0), flag.Bounds.Center, 0.01f);
    }

    [Fact]
    public void AFastThingIsNoLargerThanASlowOne()
    {
        using var stage = new Stage();
        var block = Toy.Block(stage.World, false, default, Vector3.One);
        block.Object.Add<Body3D>().Velocity = new(50, 0, 0);
        stage.Frames(3);
        // Bounds stretched along the way of a thing moving at 50 would be longer than 1 in x.
        Toy.Near(Vector3.One, block.Bounds.Size, 0.01f);
    }
}
