/*
 * Lets runners and crowds move on a Stage for simulated time and checks what gates, finishes and
 * fights did to them. The small subclasses supply what their base types ask for and count what
 * they are told. Put places the landmarks of the runner, paired gates are then linked through
 * Beside, and counters and positions are read after the frames have run.
 */
using Kit;

namespace Tests.Games;

public class RunnerTests
{
    private sealed class Captain : Leader
    {
        protected override float Edge => 5;
        protected override bool IsRunning => true;

        protected override void OnCreate()
        {
            // The captain hangs below a track of his own, so the tests of steering read his local
            // X, while the finish is checked by his world Z.
            Track = World.Create("Track").Transform;
            Transform.SetParent(Track);
            Object.Add<SphereCollider>().IsTrigger = true;
        }
    }

    private sealed class Toll : Gate<Captain>
    {
        public int Taken;

        public override bool IsGood => true;

        protected override void OnTake(Captain runner) => Taken++;
    }

    private sealed class Line : Finish<Captain>
    {
        public int Reached;

        protected override void OnFinish(Captain runner) => Reached++;
    }

    private sealed class Soldier : Fighter
    {
        /// <summary>
        /// Changes flags and leaves the soldier in the world, so a test can still ask the fallen
        /// for their side.
        /// </summary>
        public override void Fall() => IsAlive = IsTangible = false;
    }

    private sealed class Copier : Multiplies
    {
        public Component? Shared;

        /// <summary>
        /// Copiers that return the same component count as one group. Without Shared each is a
        /// group of its own.
        /// </summary>
        protected override Component Group => Shared != null ? Shared : this;
    }

    [Fact]
    public void OfTwoGatesOneIsTakenOnceAndTheFinishStopsTheRunner()
    {
        using var stage = new Stage();
        var runner = stage.World.Create<Captain>("Captain");
        // The left gate is 0.5 nearer, so it is met first. The boxes are 2.7 wide and leave a gap
        // of 0.1 around x = 0, narrow enough for the runner in the middle to touch both.
        var left = Put<Toll>(stage, -1.4f, 5);
        var right = Put<Toll>(stage, 1.4f, 5.5f);
        var next = Put<Toll>(stage, 0, 12);
        // The link goes both ways, so that whichever gate is taken can close the other. Here
        // taking the left one must leave the right one closed and uncounted.
        left.Beside = right;
        right.Beside = left;
        var line = Put<Line>(stage, 0, 20);
        line.Line = stage.World.Create("Line").Transform;
        line.Line.Position = new(0, 0, 24);
        stage.Seconds(4);
        Assert.Equal((1, 0, 1, 1), (left.Taken, right.Taken, next.Taken, line.Reached));
        Assert.False(right.IsOpen);
        Assert.Equal(24, runner.Transform.Position.Z, 0.01f);
    }

    [Theory]
    [InlineData(-0.2f, 1, 0)]
    [InlineData(0.2f, 0, 1)]
    [InlineData(0, 1, 0)]
    public void NearTheMiddleTheGateCountsInWhichHeIs(float x, int left, int right)
    {
        // Both gates lie at the same depth, so the distance to their middles decides: at x = -0.2
        // it is 1.2 to the left and 1.6 to the right. At 0 they are equal, and the left one is
        // expected.
        using var stage = new Stage();
        stage.World.Create<Captain>("Captain").Transform.LocalPosition = new(x, 0, 0);
        var a = Put<Toll>(stage, -1.4f, 5);
        var b = Put<Toll>(stage, 1.4f, 5);
        a.Beside = b;
        b.Beside = a;
        stage.Seconds(1);
        Assert.Equal((left, right), (a.Taken, b.Taken));
    }

    [Theory, InlineData(60), InlineData(15)]
    public void AFingerSteersAsFarOnASlowMachine(int framesASecond)
    {
        using var stage = new Stage { FrameTime = 1f / framesASecond };
        var runner = stage.World.Create<Captain>("Captain");
        // 150 pixels make 2 units, at 15 frames a second as at 60.
        stage.Drag(new(200, 800), new(350, 800));
        Assert.Equal(2, runner.Transform.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void WhatAFingerDoesWhileItCannotSteerCountsNoMoreAfterwards()
    {
        using var stage = new Stage();
        var runner = stage.World.Create<Captain>("Captain");
        stage.World.Input.PointerDown(new(200, 800));
        stage.Frames(2);
        // The 300 pixels moved while steering is off must be forgotten, also once it is on again
        // with the finger at rest. Only the last 75 count, which is 1 unit; all 375 would make 5.
        foreach (var (canSteer, x) in new[] { (false, 500), (true, 500), (true, 575) })
        {
            runner.CanSteer = canSteer;
            stage.World.Input.PointerMove(new(x, 800));
            stage.Frames(2);
        }

        Assert.Equal(1, runner.Transform.LocalPosition.X, 0.01f);
    }

    [Fact]
    public void EachOfACrowdIsMultipliedOnceByGatesOfOneGroup()
    {
        using var stage = new Stage();
        var world = stage.World;
        var group = world.Create("Group").Transform;
        var first = world.Create<Soldier>("Soldier");
        first.Target = group;
        group.Position = new(0, 0, 30);
        foreach (var z in new[] { 4, 8, 12 })
        {
            var copier = world.Create<Copier>("Copier");
            copier.SplitNum = 3;
            copier.text = world.Create<TextRenderer>("Number");
            copier.Transform.Position = new(0, 0, z);
            var box = copier.Object.Add<BoxCollider>();
            box.Size = new(20, 2, 0.8f);
            box.IsTrigger = true;
            // The gates at 4 and 8 share one component and the gate at 12 stands alone. One
            // soldier becomes 3, stays 3 at the second gate and becomes 9 at the last; without the
            // group it would be 27.
            if (z < 12) copier.Shared = group.Object.GetOrAdd<TextRenderer>();
        }

        stage.Until(() => world.FindAll<Soldier>().All(soldier => soldier.Transform.Position.Z > 14));
        Assert.Equal(9, world.FindAll<Soldier>().Length);
    }

    [Fact]
    public void WhereTwoSidesMeetOneOfEachFalls()
    {
        using var stage = new Stage();
        // Sides alternate 0, 1, 0, 1, 0. Two pairs fall and one soldier of side 0 is left. The
        // query is turned into an array at once, as a second pass over it would create new
        // soldiers.
        var army = Enumerable.Range(0, 5).Select(i =>
        {
            var soldier = stage.World.Create<Soldier>("Soldier");
            soldier.Side = i % 2;
            soldier.Transform.Position = new(i * 0.1f, 0, 0);
            return soldier;
        }).ToArray();
        stage.Frames(3);
        Assert.Equal([0], army.Where(soldier => soldier.IsAlive).Select(soldier => soldier.Side));
    }

    private static T Put<T>(Stage stage, float x, float z) where T : Landmark<Captain>
    {
        var made = stage.World.Create<T>("Mark");
        made.Transform.Position = new(x, 0, z);
        made.Object.Add<BoxCollider>().Size = new(2.7f, 2, 0.5f);
        if (made is Gate<Captain> gate) gate.Root = made.Object;
        return made;
    }
}
