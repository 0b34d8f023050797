/*
 * Runs particle ropes with loads, obstacles and other ropes, and checks that they keep their
 * length, stay out of what they lie on and throw nothing about. Tests lay a rope along a way with
 * Rope, fix chosen particles to transforms with Tie, and step the stage while looking at
 * Positions. Index 0 is the first particle and -1 the last. Hook gives an end that only code
 * moves, while a tied body is pulled by the rope and pulls back unless the tie says otherwise.
 */
namespace Tests.Physics;

public class RopeTests
{
    [Theory, InlineData(1, 0.01f), InlineData(100, 0.02f), InlineData(1000, 0.03f)]
    public void HoldsWhateverHangsOnIt(float mass, float stretch)
    {
        using var stage = new Stage();
        var load = Toy.Ball(stage.World, false, new(4, 10, 0));
        load.Mass = mass;
        var rope = Rope(stage.World, new(0, 10, 0), new(4, 10, 0));
        rope.Tie(0, Hook(stage.World, new(0, 10, 0)).Transform);
        rope.Tie(-1, load.Transform);
        // The load starts level with the hook, 4 aside, and has to pass near 6 on its swing.
        // Without this check a load that hung still in the air would pass, too.
        var lowest = 10f;
        for (var i = 0; i < 400; i++)
        {
            stage.Frames();
            Assert.InRange(rope.CurrentLength / rope.Length, 0.9f, 1 + stretch);
            lowest = MathF.Min(lowest, load.Transform.Position.Y);
        }

        Assert.True(lowest < 6.5f, "The load never swung down.");
    }

    /// <summary>Scripts reckon, and may be wrong.</summary>
    [Fact]
    public void ARopeWithoutAWayOrWithAMillionParticlesHoldsUpNobody()
    {
        using var stage = new Stage();
        var ball = Toy.Ball(stage.World, false, new(0, 9, 0));
        // An empty way, a single point and a usable way, each tied at a high index. The ropes are
        // far from the ball, so it can only suffer if they disturb the world as a whole.
        foreach (var way in new List<Vector3>[] { [], [new(20, 0, 0)], [new(40, 0, 0), new(50, 0, 0)] })
        {
            var rope = stage.World.Create<ParticleRope>("Rope");
            rope.Way = way;
            rope.Tie(99, rope.Transform);
        }

        stage.World.Find<ParticleRope>()!.Particles = 1_000_000;
        stage.Frames(30);
        // Half a second of free fall is about 1.2 units, from 9 to 7.8. The upper bound shows that
        // the world went on, the lower one that it did not rush ahead.
        Assert.InRange(ball.Transform.Position.Y, 7, 8.5f);
    }

    [Fact]
    public void GivesByWhatItIsPulledWith()
    {
        using var stage = new Stage();
        var load = Toy.Ball(stage.World, false, new(0, 8, 0));
        var rope = Rope(stage.World, new(0, 10, 0), new(0, 8, 0));
        rope.Give = 0.02f;
        rope.Calming = 0.05f;
        rope.Tie(0, Hook(stage.World, new(0, 10, 0)).Transform);
        rope.Tie(-1, load.Transform);
        load.Mass = 2;
        stage.Seconds(6);
        // Half of its own weight counts, too.
        Assert.Equal(2 + 0.02f * 2.5f * 9.81f, rope.CurrentLength, 0.03f);
        // At the top the rope carries the load of 2 and all of its own weight of 1. On average
        // along its length only half of that own weight pulls, which gives the 2.5 above.
        Assert.Equal(3 * 9.81f, rope.Pull, 2f);
        // With about the same give of 0.49 the load should come to 10 - 1.49 = 8.51, within the
        // range below.
        rope.Length = 1;
        stage.Seconds(3);
        Assert.InRange(load.Transform.Position.Y, 8, 9.2f);
    }

    [Theory, InlineData(0), InlineData(0.2f), InlineData(1)]
    public void WhatHangsOnTwoRopesHangsStill(float aside)
    {
        using var stage = new Stage();
        var lamp = Toy.Ball(stage.World, false, new(0, 7, 0), 0.3f);
        // At 0 both ropes run along the same line, at 1 they meet at an angle. They are laid taut,
        // so the lamp has to stay where it starts.
        foreach (var x in new[] { -aside, aside })
        {
            var rope = Rope(stage.World, new(x, 10, 0), new(0, 7, 0));
            rope.Tie(0, Hook(stage.World, new(x, 10, 0)).Transform);
            rope.Tie(-1, lamp.Transform);
        }

        stage.Seconds(4);
        Toy.Near(new(0, 7, 0), lamp.Transform.Position, 0.05f);
    }

    [Theory, InlineData(4.2f), InlineData(6), InlineData(12)]
    public void ARopeLongerThanItsWaySagsAndPushesNobodyAway(float length)
    {
        using var stage = new Stage();
        var ends = new[] { Toy.Ball(stage.World, false, new(-2, 10, 0), 0.2f), Toy.Ball(stage.World, false, new(2, 10, 0), 0.2f) };
        var rope = Rope(stage.World, new(-2, 10, 0), new(2, 10, 0));
        rope.Length = length;
        foreach (var (i, end) in ends.Index())
        {
            // Without gravity on the balls, only the rope can move them. -i turns 0 and 1 into the
            // first and the last particle.
            end.GravityShare = 0;
            rope.Tie(-i, end.Transform);
        }

        var widest = 0f;
        for (var i = 0; i < 60; i++)
        {
            stage.Frames();
            widest = MathF.Max(widest, Vector3.Distance(ends[0].Transform.Position, ends[1].Transform.Position));
        }

        Assert.InRange(widest, 0, 4.02f);
        // Even the shortest case hangs lower than this: a length of 4.2 over a span of 4 sags by
        // about sqrt(3 * 4 * 0.2 / 8) = 0.55.
        Assert.True(rope.Positions[20].Y < ends[0].Transform.Position.Y - 0.3f, "It does not hang down.");
    }

    [Fact]
    public void ALongRopeDoesNotTearAtWhoeverHoldsItInBetween()
    {
        using var stage = new Stage();
        var holder = Toy.Ball(stage.World, false, new(0, 10, 0), 0.2f);
        holder.GravityShare = 0;
        holder.Mass = 100;
        var rope = Rope(stage.World, new(-2, 10, 0), new(2, 10, 0));
        rope.Length = 8;
        // Particle 20 is the middle of 41. The rope is twice as long as its way and its ends are
        // free, so it unfolds on both sides of the holder, which has no weight and should hardly
        // move.
        rope.Tie(20, holder.Transform);
        stage.Frames(20);
        Toy.Near(new(0, 10, 0), holder.Transform.Position, 0.1f);
    }

    /// <summary>It only ignores the part that holds it.</summary>
    [Fact]
    public void LiesOnOtherPartsOfTheBodyThatHoldsIt()
    {
        using var stage = new Stage();
        var body = stage.World.Create("House").Add<Body3D>();
        body.GravityShare = 0;
        // Frozen and kept awake, the body stays in place while the rope comes down on it.
        body.Frozen = Axes.All;
        body.CanSleep = false;
        var parts = new[] { -1.5f, 0 }.Select(x =>
        {
            var part = stage.World.Create("Part", body.Transform).Add<BoxCollider>();
            part.Size = new(1);
            part.Transform.LocalPosition = new(x, 0, 0);
            return part;
        }).ToArray();
        var rope = Rope(stage.World, new(-1.5f, 0.8f, 0), new(2, 0.8f, 0), 40);
        // The tie is 0.8 above the part's middle and so 0.3 above its top. The other part has its
        // top at the same height, and the rope has to land on that one.
        rope.Tie(0, parts[0].Transform, new(0, 0.8f, 0));
        var seen = new HashSet<Collider>();
        rope.Touched += touches => seen.UnionWith(touches.Select(touch => touch.Collider));
        stage.Seconds(1);
        Assert.Equal([parts[1]], seen);
    }

    [Fact]
    public void LiesOverABeamAndDoesNotGoThroughIt()
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        var beam = Toy.Block(stage.World, false, new(0, 2, 0), new(1, 0.5f, 3));
        var rope = Rope(stage.World, new(-2, 2.6f, 0), new(2, 2.6f, 0), 60);
        var heard = 0;
        // Counts only touches that press on the beam from above, so a mere brush along its side
        // does not pass for lying on it.
        rope.Touched += touches => heard += touches.Count(touch => touch.Collider == beam && touch.Impulse > 0 && touch.Normal.Y > 0.5f);
        var heavy = Toy.Ball(stage.World, false, new(2, 2.6f, 0), 0.2f);
        heavy.Mass = 5;
        rope.Tie(-1, heavy.Transform);
        // Without friction the load can draw the whole rope over the beam. Otherwise it might stay
        // hanging there, and the checks at the end want both ends on the floor.
        rope.Friction = 0;
        for (var i = 0; i < 600; i++)
        {
            stage.Frames();
            foreach (var place in rope.Positions) Assert.False(beam.Bounds.Contains(place), $"{place} is in the beam.");
        }

        Assert.True(heard > 0);
        // The load drew it over the edge and down to the floor.
        Assert.InRange(rope.Positions[^1].Y, 0, 0.5f);
        Assert.InRange(rope.Positions[0].Y, 0, 0.5f);
    }

    [Fact]
    public void ARopeThatFallsOnAnotherStaysOnIt()
    {
        using var stage = new Stage();
        var low = Rope(stage.World, new(-1, 3, 0), new(1, 3, 0));
        // The ropes cross at their middles, particle 20 in each, with half a unit between them.
        // The upper one is tied to nothing, so only the lower one can hold it.
        var high = Rope(stage.World, new(0, 3.5f, -1), new(0, 3.5f, 1));
        low.Give = 0.05f;
        low.Calming = 0.1f;
        low.Friction = 1;
        high.Friction = 1;
        low.Tie(0, Hook(stage.World, new(-1, 3, 0)).Transform);
        low.Tie(-1, Hook(stage.World, new(1, 3, 0)).Transform);
        stage.Seconds(3);
        Assert.InRange(high.Positions[20].Y - low.Positions[20].Y, 0, 0.15f);
        Assert.True(high.Positions[0].Y < low.Positions[20].Y - 0.5f, "It does not hang down.");

        // Parts the lower rope right under the upper one. There is no floor, so what falls freely
        // for two seconds ends far below 0.
        low.Cut(20);
        stage.Seconds(2);
        Assert.True(high.Positions[20].Y < 0, "It lies on a rope that is gone.");
    }

    [Theory, InlineData(-0.03f), InlineData(0), InlineData(0.01f), InlineData(0.04f)]
    public void RopesWithTheirPlugsSideBySideStayWhereTheyAre(float apart)
    {
        using var stage = new Stage();
        // The second rope starts within a few hundredths of the first one's start, so their fixed
        // ends crowd each other and cannot move apart.
        var ropes = new[] { (From: Vector3.Zero, To: Vector3.UnitX), (new(apart, 0.03f, -0.02f), new(0.3f, 0.03f, 1)) }.Select(way =>
        {
            var rope = Rope(stage.World, way.From, way.To, 10);
            rope.Give = 0.1f;
            rope.Length = 1.1f;
            rope.Tie(0, Hook(stage.World, way.From).Transform);
            rope.Tie(-1, Hook(stage.World, way.To).Transform);
            return rope;
        }).ToArray();
        for (var i = 0; i < 60; i++)
        {
            stage.Frames();
            // Both ways end within about 1.05 of the origin, so a particle beyond 2 was flung
            // away. NaN fails as well, as it sorts below 0.
            foreach (var rope in ropes)
                foreach (var place in rope.Positions) Assert.InRange(place.Length(), 0, 2);
        }
    }

    [Fact]
    public void WhatWasSavedGoesOnToTheBit()
    {
        using var stage = new Stage();
        var first = Tangle(stage.World);
        stage.Frames(60);
        // ToArray makes copies, which stay as they are while the rope moves on.
        var places = first.Positions.ToArray();
        var velocities = first.Velocities.ToArray();
        stage.Frames(60);

        using var again = new Stage();
        var second = Tangle(again.World);
        // Places and velocities are all that is handed over, so the next 60 frames can only match
        // exactly if nothing else decides how the rope moves. Both worlds are set up by the same
        // Tangle for that reason.
        second.Restore(places, velocities);
        again.Frames(60);
        Assert.Equal(first.Positions.ToArray(), second.Positions.ToArray());

        // At rest nothing moves at all.
        stage.Until(() => first.IsAsleep, 20);
        second.Restore(first.Positions, first.Velocities);
        again.Seconds(1);
        Assert.Equal(first.Positions.ToArray(), second.Positions.ToArray());
        // One place fewer than there are particles has to be refused.
        Assert.Throws<ArgumentException>(() => second.Restore(places.AsSpan(1), velocities));

        static ParticleRope Tangle(World world)
        {
            Toy.Floor(world, false);
            var hook = Hook(world, new(0, 2, 0));
            var rope = Rope(world, new(0, 2, 0), new(2, 1, 1));
            rope.Drag = 2;
            rope.Tie(0, hook.Transform);
            return rope;
        }
    }

    [Fact]
    public void TowsASleepingBodyAndFollowsOneThatItDoesNotPull()
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        var sledge = Toy.Box(stage.World, false, new(0, 0.5f, 0));
        var leader = Toy.Box(stage.World, false, new(0, 0.5f, 5));
        sledge.Mass = 20;
        // Both bodies must be asleep before the ropes are tied, so that the first pull has to wake
        // the sledge.
        stage.Until(() => sledge.IsAsleep && leader.IsAsleep);
        var hook = Hook(stage.World, new(3, 0.5f, 0));
        var rope = Rope(stage.World, new(0.5f, 0.5f, 0), new(3, 0.5f, 0));
        rope.Tie(0, sledge.Transform, new(0.5f, 0, 0));
        rope.Tie(-1, hook.Transform);
        var still = Hook(stage.World, new(3, 0.5f, 5));
        var other = Rope(stage.World, new(0.5f, 0.5f, 5), new(3, 0.5f, 5));
        other.Tie(0, leader.Transform, new(0.5f, 0, 0), pulls: false);
        other.Tie(-1, still.Transform);
        for (var i = 0; i < 120; i++)
        {
            // 120 frames move this hook by 2.4, and the sledge has to come along by about as much.
            // The other hook moves by 0.24, which its rope must take up alone, since that tie does
            // not pull the leader.
            hook.Transform.Position += new Vector3(0.02f, 0, 0);
            still.Transform.Position += new Vector3(0.002f, 0, 0);
            stage.Frames();
        }

        Assert.InRange(sledge.Transform.Position.X, 1.9f, 2.6f);
        Assert.Equal(0, leader.Transform.Position.X, 0.01f);
    }

    [Fact]
    public void LeavesNoGarbage()
    {
        using var stage = new Stage();
        Toy.Floor(stage.World, false);
        var rope = Rope(stage.World, new(0, 1, 0), new(2, 1, 0));
        rope.Tie(0, Hook(stage.World, new(0, 1, 0)).Transform);
        // Lets what is allocated once at the start happen before the count begins.
        stage.Seconds(1);
        Allocation.None(() =>
        {
            // A rope at rest would do no work, and the test would then prove nothing.
            rope.Wake();
            stage.Frames();
        });
    }

    /// <summary>
    /// The object has no body, so no load can drag it away.
    /// </summary>
    private static SceneObject Hook(World world, Vector3 at)
    {
        var made = world.Create("Hook");
        made.Transform.Position = at;
        return made;
    }

    /// <summary>
    /// The default of 41 is odd, which puts particle 20 exactly in the middle. Tests that ask for
    /// that index rely on it.
    /// </summary>
    private static ParticleRope Rope(World world, Vector3 from, Vector3 to, int particles = 41)
    {
        var made = world.Create("Rope");
        var rope = made.Add<ParticleRope>();
        rope.Way = [from, to];
        rope.Particles = particles;
        return rope;
    }
}
