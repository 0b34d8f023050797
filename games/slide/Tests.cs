/*
 * Drives the slide game from outside and checks what a player, or the page around the game, would
 * notice: shots, hearts, bends, gates, colours and reported results. Most tests open a TestHost
 * with DeziEnter.Instance, play a level, find the live components in it, act, and then let game
 * time pass with Until or Seconds before they assert; the order of act, wait and check matters.
 * Wall meshes are tested straight from GenerateLinearMeshTest, and the level tables on a bare
 * Stage. Each test builds its own host, stage or mesh, so no state passes from one to the next.
 */
using Client.Games;
using DiviveZeri.Dezi;
using DiviveZeri.lib_Ordwin.ImageEffects;

namespace Tests.Games;

/// <summary>
/// Tests within one xUnit collection do not run in parallel, so these never overlap with others
/// that are in "client".
/// </summary>
[Collection("client")]
public class SlideTests
{
    /// <summary>
    /// Range takes a start and a count, so this gives levels 1 to 12; a further level is only
    /// played here once the count is raised.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 12).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void TheBallGetsRoundAllCorners(int level)
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(level);
        SlidePage.Play(player, part => part.solution);
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
        // Winning is not enough: a solution that gets home only after a failed try leaves lost
        // above 0 and fails here.
        Assert.Equal(0, player.Find<DeziLevel_Ball>().lost);
    }

    /// <summary>A touch is no shot, a ball that lies still costs one heart, and then one may try again.</summary>
    [Fact]
    public void EachShotThatStopsCostsAHeart()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(1);
        var ball = player.Find<DeziLevel_Ball>();
        SlidePage.Shoot(player, new(0, 0.05f));
        Assert.False(ball.fired);
        SlidePage.Shoot(player, new(90, 0.3f));
        Assert.True(ball.fired);
        player.Until(() => !ball.fired, 20, "the next try");
        // One loss in all shows that the short touch before cost nothing; had it counted, lost
        // would be 2.
        Assert.Equal((2, 1), (ball.lifeCount, ball.lost));
        Assert.Equal(player.Find<DeziQuibLevel>().curPart!.posStart.X, ball.Transform.Position.X, 0.05f);
    }

    /// <summary>Whoever already holds a finger there when the ball comes back shoots with it.</summary>
    [Fact]
    public void AFingerMayBeThereBeforeTheBall()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(1);
        var ball = player.Find<DeziLevel_Ball>();
        var screen = player.World.Device.Worlds;
        var finger = player.World.Device.ScreenSize / 2;
        // The finger goes down while this shot is still running, so its press comes before the
        // ball is ready again. The next shot must therefore come from the later move and lift
        // alone.
        SlidePage.Shoot(player, new(90, 0.3f));
        screen.PointerDown(finger);
        player.Until(() => !ball.fired, 20, "the next try");
        player.Seconds(0.1f);
        screen.PointerMove(finger - new Vector2(0, 100));
        player.Seconds(0.1f);
        screen.PointerUp(finger - new Vector2(0, 100));
        player.Seconds(0.1f);
        Assert.True(ball.fired);
    }

    /// <summary>Scripts may let a lost level begin anew without opening it again.</summary>
    [Fact]
    public void TheHostHearsOfTheNextTryAsWell()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(1);
        var flow = player.Find<ProgressMgr>();
        using var use = player.World.Use();
        flow.FireFailRun();
        flow.ResetLua();
        player.Until(() => flow.state == "running", 3, "the next run");
        flow.FireWinRun();
        player.Seconds(0.1f);
        // The whole list is compared, so a missing, doubled or swapped message fails, and so does
        // one sent by the reset itself.
        Assert.Equal(["Finish False 51", "Finish True 51"], host.Heard);
    }

    /// <summary>Whichever way it turns, a wall keeps its thickness, and both pieces end at the same edge.</summary>
    [Fact]
    public void WallsMeetInNeatCorners()
    {
        Vector3[] way = [new(0, 0, 0), new(0, 0, 4), new(4, 0, 4)];
        var first = GenerateLinearMeshTest.GenerateTest(null, way[0], way[1], way[2], 1, 1);
        var second = GenerateLinearMeshTest.GenerateTest(way[0], way[1], way[2], null, 1, 1);
        Assert.Equal((-0.5f, 0.5f), (first.Bounds.Min.X, first.Positions.Where(point => point.Z == 0).Max(point => point.X)));
        // The way turns at (0, 0, 4) and a wall reaches 0.5 to each side. The outer corner is thus
        // at x -0.5, z 4.5 and the inner one at x 0.5, z 3.5. Both pieces need a point at each, or
        // a gap or an overlap would show.
        foreach (var corner in new[] { new Vector3(-0.5f, 0, 4.5f), new(0.5f, 0, 3.5f) })
            foreach (var wall in new[] { first, second }) Assert.Contains(wall.Positions, point => Vector3.Distance(point, corner) < 0.001f);
    }

    [Fact]
    public void AMissingTableMovesNoOtherLevel()
    {
        using var stage = new Stage();
        stage.World.Create<DiviveZeri.Dezi.QuibG.QuibGame>("Game");
        var tables = stage.World.Create<ConfigMgr>("Tables");
        // The middle text is missing on purpose. It must give an empty entry in its own place: if
        // it were skipped, "3" would slide from the third level to the second. The first two lines
        // of each text are no indices.
        tables.levelCfgTextArr = [new("note\nboard\n1\n2"), null!, new("note\nboard\n3")];
        stage.Frames();
        Assert.Equal(["1 2", "", "3"], tables.levelConfigs.Select(level => string.Join(' ', level.fragmentIndex)));
    }

    /// <summary>On a smooth wall it loses no more speed than on the open floor.</summary>
    [Fact]
    public void TheBallRunsRoundABend()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(2);
        var ball = player.Find<DeziLevel_Ball>();
        ball.Fire(new(0, -0.2f));
        player.Until(() => ball.state == 2, 3, "the bend");
        // Taken as the bend begins, this is the measure for the rest: on the way back the ball may
        // have lost up to 30 percent, but must not have gained.
        var speed = ball.v;
        player.Until(() => ball.rb!.Velocity.Z < -speed / 2, 2, "the way back");
        Assert.InRange(ball.v, speed * 0.7f, speed);
        Assert.Equal(ball.v, ball.rb!.Velocity.Length(), 0.3f);
    }

    /// <summary>Too hard a shot leaves the track. It may fly as long as it likes, but on the lawn it is soon lost.</summary>
    [Fact]
    public void OutsideOfTheTrackTheBallIsLost()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(7);
        var ball = player.Find<DeziLevel_Ball>();
        ball.Fire(new(0, -0.2f));
        player.Until(() => !ball.isInside, 3, "the lawn");
        // The ball still rolls at more than 1 when it is on the lawn, so what follows is a loss
        // for being outside, not for lying still.
        Assert.True(ball.grounded && ball.rb!.Velocity.Length() > 1);
        player.Until(() => !ball.fired, 5, "the next try");
        Assert.Equal(2, ball.lifeCount);
    }

    /// <summary>Also before the second one begins to rise.</summary>
    [Fact]
    public void OneOfTwoGatesIsAlwaysOpen()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(8);
        var gates = host.Game.World!.FindAll<CObjectPingPong>().Where(static gate => gate.ScaleOnOff).ToArray();
        for (var i = 0; i < 30; i++)
        {
            player.Seconds(0.1f);
            // The smallest height of all gates is looked at, so one low gate is enough. It is
            // sampled 30 times, 0.1 seconds apart, from the start on. Min throws on an empty
            // array, so a level without such gates fails instead of passing.
            Assert.InRange(gates.Min(static gate => gate.Transform.LocalScale.Y), 0, 0.6f);
        }
    }

    [Fact]
    public void AGateWhoseTimeIsTakenAwayStaysWhereItIs()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(8);
        var gate = host.Game.World!.FindAll<CObjectPingPong>().First(static gate => gate.ScaleOnOff);
        var size = gate.Transform.LocalScale;
        gate.time = 0;
        player.Seconds(0.1f);
        Assert.Equal(size, gate.Transform.LocalScale);
    }

    [Fact]
    public void ABallThatFliesOffItsBoardComesBack()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(8);
        var ball = player.Find<DeziLevel_Ball>();
        SlidePage.Shoot(player, new(0, 0.5f));
        // Moves the ball 6 aside and 1 up, so that it leaves the board whatever the shot itself
        // would have done.
        ball.Transform.Position += new Vector3(6, 1, 0);
        player.Until(() => !ball.fired, 5, "the next try");
        Assert.Equal((2, 1), (ball.lifeCount, ball.lost));
        Assert.Equal(player.Find<DeziQuibLevel>().curPart!.posStart.X, ball.Transform.Position.X, 0.05f);
    }

    /// <summary>Between two limits all stays as it is, so that nothing flickers.</summary>
    [Fact]
    public void SlowFramesSwitchEffectsOff()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var player = host.Play(1);
        var eye = player.Find<CameraMgr>();
        var bus = player.Find<Quib.DelegateMgr>();
        using var inside = player.World.Use();
        eye.bloom = eye.mainCam!.Object.Add<Bloom>();
        // Going down, 44 switches occlusion off and 39 bloom as well; going up, 51 brings bloom
        // back and 56 occlusion. The 50 in between comes twice and must change nothing either
        // time, once with bloom on and once with it off.
        var seen = new[] { 44, 50, 39, 50, 51, 56 }.Select(fps =>
        {
            bus.Fire(fps);
            return (eye.occlusion!.Enabled, eye.bloom.Enabled);
        });
        Assert.Equal([(false, true), (false, true), (false, false), (false, false), (false, true), (true, true)], seen);
    }

    /// <summary>A level beyond the list has colours of its own, and choosing them disturbs no other chance.</summary>
    [Fact]
    public void EachLevelKeepsItsColors()
    {
        using var host = new TestHost(DeziEnter.Instance);
        var world = host.Play(1).World;
        var colors = world.Create<DeziColorMgr>("Colors");
        colors.colorPairs = [.. Enumerable.Range(0, 50).Select(i => new DeziColorMgr.DeziColorPair(new(i / 50f, 0, 0), default, default, default))];
        // Kept before the first choice and compared at the end: a colour drawn from the world's
        // own dice would move this state and so change later chances.
        var state = world.Dice.State;
        Assert.Equal(colors.colorPairs[3], colors.GetColorPair(3));
        Assert.Equal(colors.GetColorPair(70), colors.GetColorPair(70));
        Assert.True(Enumerable.Range(60, 20).Select(colors.GetColorPair).Distinct().Count() > 5);
        Assert.Equal(state, world.Dice.State);
    }
}
