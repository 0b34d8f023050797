/*
 * Asks the physics spaces what rays, sweeps, overlaps and points meet, and compares the answers
 * with distances worked out from the shapes. The scenes are not stepped: a query must see each
 * change to a transform, layer, collider or object by itself, straight after it was made. Most
 * scenes are built through Toy for a flat or a solid space and questioned through the same calls.
 * Two tests go on asking after the world has closed, and Returning serves one of them by making a
 * successor as it is destroyed.
 */
namespace Tests.Physics;

public class QueryTests
{
    [Theory, InlineData(true), InlineData(false)]
    public void QueriesSeeWhatWasChangedAMomentAgo(bool flat)
    {
        using var stage = new Stage();
        var space = stage.World.Space(flat);
        var box = Toy.Box(stage.World, flat, new(5, 0, 0));
        // A box 1 wide at 5 has its near face at 4.5. Later, at 7 and three times as large, it has
        // it at 7 - 1.5 = 5.5.
        Assert.Equal(4.5f, Distance());
        box.Transform.Position = new(7, 0, 0);
        Assert.Equal(6.5f, Distance());
        box.Transform.LocalScale = new(3);
        Assert.Equal(5.5f, Distance());
        box.Object.SetActive(false);
        Assert.Null(Distance());
        box.Object.SetActive(true);
        Assert.Equal(5.5f, Distance());
        box.Enabled = false;
        Assert.Null(Distance());
        box.Enabled = true;
        box.Object.Layer = 2;
        Assert.Null(Distance());
        // The mask of -1 has all bits set and so includes layer 2, which the default mask leaves
        // out.
        Assert.NotNull(space.Ray(default, Vector3.UnitX, mask: -1));
        box.Object.Layer = 0;
        box.Get<Collider>()!.IsTrigger = true;
        Assert.Equal(5.5f, Distance());
        Assert.Null(space.Ray(default, Vector3.UnitX, triggers: false));
        var holder = stage.World.Create("Holder");
        box.Transform.SetParent(holder.Transform);
        holder.Transform.Position = new(10, 0, 0);
        // The box was 7 from the holder when it became its child and keeps that offset: 10 + 7 -
        // 1.5 = 15.5.
        Assert.Equal(15.5f, Distance());
        box.Object.DestroyNow();
        Assert.Null(Distance());

        float? Distance() => space.Ray(default, Vector3.UnitX)?.Distance;
    }

    /// <summary>Scripts keep a space for longer than its world lasts.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void NothingIsFoundInAClosedWorld(bool flat)
    {
        using var stage = new Stage();
        var space = stage.World.Space(flat);
        Toy.Box(stage.World, flat, new(5, 0, 0));
        var wall = Toy.Block(stage.World, flat, new(7, 0, 0), Vector3.One);
        Assert.Equal(2, space.RayAll(default, Vector3.UnitX).Count);
        stage.World.Close();
        Assert.Empty(space.RayAll(default, Vector3.UnitX));
        Assert.Equal(default, wall.Bounds);
    }

    /// <summary>As what a script makes anew whenever it goes. The client ended where the script still moved it.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhoeverOutlivesAClosedWorldCanStillBeMoved(bool flat)
    {
        using var stage = new Stage();
        // IsFlat has to be set before the world closes, because OnDestroy reads it to choose the
        // kind of box.
        stage.World.Create<Returning>("Phoenix").IsFlat = flat;
        stage.World.Close();
        // This is the successor made during the closing. Unlike the first one it has a body, since
        // Toy made its object.
        var late = stage.World.Find<Returning>()!;
        late.Get<Body>()!.Wake();
        late.Transform.Position = new(5, 0, 0);
        Assert.Equal(4.5f, stage.World.Space(flat).Ray(default, Vector3.UnitX)?.Distance);
    }

    /// <summary>Its two triangles share the way from corner to corner. From below one sees through them.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.3f, 0.3f)]
    [InlineData(-1, -1)]
    [InlineData(1, 0)]
    public void NoRayPassesBetweenTheTrianglesOfASquare(float x, float z)
    {
        using var stage = new Stage();
        // Corners 0, 1, 2 run so that (p1 - p0) x (p2 - p0) points along +Y, which makes the top
        // the visible side. The shared edge goes from (-1, -1) to (1, 1); the test points lie on
        // it, on a corner and on an outer edge.
        var square = new Mesh { Positions = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)], Triangles = [0, 1, 2, 0, 2, 3] };
        stage.World.Create<MeshCollider>("Square").Mesh = square;
        var hit = stage.World.Physics3D.Ray(new(x, 5, z), -Vector3.UnitY);
        Assert.Equal((5, Vector3.UnitY), (hit?.Distance, hit?.Normal));
        Assert.Null(stage.World.Physics3D.Ray(new(x, -5, z), Vector3.UnitY));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void ShapesAreSweptAndLaid(bool flat)
    {
        using var stage = new Stage();
        var space = stage.World.Space(flat);
        // The near faces are at 4.5, 7.5 and 10.5. Each probe reaches 0.5 ahead of its middle, so
        // it travels 4, 7 and 10 until it touches.
        for (var i = 0; i < 3; i++) Toy.Block(stage.World, flat, new(5 + i * 3, 0, 0), Vector3.One);
        foreach (var probe in new[] { Probe.Ball(0.5f), Probe.Box(Vector3.One), Probe.Capsule(0.5f, 2) })
        {
            var hit = space.Sweep(probe, default, Vector3.UnitX)!.Value;
            Assert.Equal(4, hit.Distance, 0.01f);
            Assert.Equal(4.5f, hit.Point.X, 0.01f);
            Toy.Near(-Vector3.UnitX, hit.Normal, 0.01f);
            Assert.Equal([4f, 7, 10], space.SweepAll(probe, default, Vector3.UnitX).Select(found => MathF.Round(found.Distance, 2)));
            Assert.Null(space.Sweep(probe, default, Vector3.UnitX, 3.9f));
            Assert.Null(space.Sweep(probe, new(0, 2.1f, 0), Vector3.UnitX));
            Assert.NotNull(space.Overlap(probe, new(4.1f, 0, 0)));
            Assert.Null(space.Overlap(probe, new(3.9f, 0, 0)));
            // A box 4 wide around 6.5 covers 4.5 to 8.5, which takes in the blocks at 5 and 8 but
            // not the one at 11.
            Assert.Equal(2, space.OverlapAll(Probe.Box(new(4, 1, 1)), new(6.5f, 0, 0)).Count);
        }
    }

    [Fact]
    public void ASweepWithoutAnEndMeetsNothingBesideItsWay()
    {
        using var stage = new Stage();
        stage.World.Create<SphereCollider>("Ball");
        for (var i = 0; i < 100; i++)
        {
            var turn = Rotation.FromEuler(i * 7, i * 13, 0);
            // Start and direction get the same turn, so the path passes the ball's centre at 1.1
            // in each of the hundred directions. No length is given, and even so nothing beside
            // the path may count.
            var from = Vector3.Transform(new(1.1f, 0, -3), turn);
            var way = Vector3.Transform(Vector3.UnitZ, turn);
            Assert.Null(stage.World.Physics3D.Sweep(Probe.Ball(0.5f), from, way));
        }
    }

    [Fact]
    public void InsideAColliderRaysBeginDifferently()
    {
        using var stage = new Stage();
        foreach (var flat in new[] { true, false }) Toy.Block(stage.World, flat, default, new(2));
        // In 2D a ray that starts inside a collider hits it at distance 0, even with no length to
        // travel. In 3D, rays and sweeps leave out the collider they start in.
        Assert.Equal(0, stage.World.Physics2D.Ray(default, Vector3.UnitX)?.Distance);
        Assert.NotNull(stage.World.Physics2D.Ray(default, Vector3.UnitX, 0));
        Assert.Null(stage.World.Physics3D.Ray(default, Vector3.UnitX));
        Assert.Null(stage.World.Physics3D.Sweep(Probe.Ball(0.1f), default, Vector3.UnitX));
    }

    /// <summary>Also through its very middle.</summary>
    [Theory, InlineData(0), InlineData(0.3f), InlineData(0.49f)]
    public void ALineThatCrossesABoxSharesRoomWithIt(float height)
    {
        using var stage = new Stage();
        var box = stage.World.Create<BoxCollider2D>("Box");
        box.Size = new(3, 1);
        box.Transform.Position = new(0, 0.74f, 0);
        var line = stage.World.Create<EdgeCollider2D>("Line");
        // The line sticks out by 0.3 on both sides of the box, so neither of its ends lies inside.
        // At 0.49 it runs just below the top edge, which is 0.5 above the middle.
        line.Points = [new(-1.8f, 0.74f + height), new(1.8f, 0.74f + height)];
        var met = new List<Collider>();
        line.CollectOverlaps(met);
        Assert.Equal([box], met);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void PointsFindWhatIsThereOrNear(bool flat)
    {
        using var stage = new Stage();
        var space = stage.World.Space(flat);
        var near = Toy.Block(stage.World, flat, new(5, 0, 0), new(2));
        var far = Toy.Block(stage.World, flat, new(9, 0, 0), new(2));
        Assert.Same(near, space.Point(new(5.9f, 0.9f, 0)));
        Assert.Null(space.Point(new(6.1f, 0, 0)));
        // The blocks cover 4 to 6 and 8 to 10, so from 7.2 the far one is 0.8 away and the near
        // one 1.2.
        Assert.Same(far, space.Closest(new(7.2f, 0, 0), 5)!.Value.Collider);
        Toy.Near(new(4, 0.5f, 0), near.ClosestPoint(new(0, 0.5f, 0)), 0.001f);
        Assert.True(near.Contains(new(5, 0.5f, 0)));
        Assert.False(near.Contains(new(5, 1.5f, 0)));
        var shared = new List<Collider>();
        near.CollectOverlaps(shared);
        Assert.Empty(shared);
        // The far block now covers 5 to 7 and shares the room from 5 to 6. A collider does not
        // list itself, so the list was empty before.
        far.Transform.Position = new(6, 0, 0);
        near.CollectOverlaps(shared);
        Assert.Equal([far], shared);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void APointerFindsCollidersThroughTheCamera(bool flat)
    {
        using var stage = new Stage();
        stage.World.Create<Camera>("Camera").Transform.Position = new(0, 0, -10);
        var box = Toy.Block(stage.World, flat, new(1, 1, 0), Vector3.One);
        // Goes to the screen and back: the box's place is projected by the camera, and the pointer
        // query must find the box at that spot.
        var hit = stage.World.Pointers.First(Flat(stage.World.MainCamera!.WorldToScreen(new(1, 1, 0))));
        Assert.Same(box, hit.Collider);

        static Vector2 Flat(Vector3 place) => new(place.X, place.Y);
    }

    /// <summary>
    /// On its destruction it makes a box that carries the same component, with IsFlat handed on, so
    /// that one is left however often it is destroyed.
    /// </summary>
    private sealed class Returning : Component
    {
        public bool IsFlat;

        protected override void OnDestroy()
        {
            var next = Toy.Box(World, IsFlat, default).Object;
            next.Add<Returning>().IsFlat = IsFlat;
        }
    }
}
