/*
 * Plays levels of the tower game on a test host and checks what the joints, beams, props and
 * workers have become. Most tests open a host of their own, start a level with Play, let game time
 * pass with Seconds or Until, and read the live components through Find. Some touch the screen as
 * a player would, others call the builder or the level directly. Counts and positions are taken
 * before the step under test, since the lists grow while the game runs. The painted ground and the
 * mask need no level: one runs the job alone, the other uses a bare stage.
 */
using Client.Games;
using DiviveZeri.JaroNodeRope;

namespace Tests.Games;

/// <summary>
/// Tests of one xUnit collection don't run in parallel with each other, so no two of these games
/// run at once.
/// </summary>
[Collection("client")]
public class TowerTests
{
    /// <summary>
    /// The second argument of Range is a count, so this gives levels 1 to 15, each as a test case
    /// of its own.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 15).Select(level => new TheoryDataRow<int>(level));

    /// <summary>Each level can be solved as it is meant to be, and not by waiting.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void TheTowerReachesTheStage(int level)
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(level);
        player.Seconds(5);
        // Five idle seconds must bring no result. This has to come before Build, or a level that
        // ends by itself would pass as solved.
        Assert.Empty(host.Heard);
        TowerPage.Build(player, player.Find<JaroNodeRopeQuibLevel>().solution);
        var joints = player.Find<JaroNodeRopePlayer>().listPoint;
        // If the tower falls short, the message lists where each joint stands, so one can see how
        // far it came.
        Assert.True(player.Find<JaroNodeRopePlayer>().isArrived,
            string.Join(' ', joints.Select(joint => $"{joint.Transform.Position.X:0.0},{joint.Transform.Position.Y:0.0}")));
        // The arrival comes before the result is reported, so the first entry of Heard may only be
        // read after this wait.
        player.Until(() => host.Heard.Count > 0, 10, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
        Assert.True(player.Find<JaroNodeRopePlayer>().SavedPoints > 2, "There are three stars to earn.");
    }

    [Fact]
    public void BeamsStretchToTheirLength()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        player.Seconds(0.5f);
        // This is no exact distance from any joint. The game has to set the beams to their length,
        // and 1.6 seconds give it time to do so.
        player.Press(new Vector3(2.6f, -2.6f, 0));
        player.Seconds(1.6f);
        var joint = player.Find<JaroNodeRopePlayer>().listPoint[^1];
        Assert.Equal(2, joint.listConLines.Count);
        Assert.All(joint.listConLines, line => Assert.True(line.isFixed));
        // The length is 2, with a tenth to spare on either side.
        Assert.All(joint.listConPoints, other => Assert.InRange(Vector3.Distance(other.Transform.Position, joint.Transform.Position), 1.9f, 2.1f));
    }

    /// <summary>As when the window loses the focus.</summary>
    [Fact]
    public void AFingerThatTheSystemTakesBuildsNothing()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        player.Seconds(0.5f);
        var joints = player.Find<JaroNodeRopePlayer>().listPoint.Count;
        // The finger goes down and is not lifted. The tenth of a second after it lets the game see
        // the touch before it is cancelled.
        host.World.Device.Worlds.PointerDown(player.PointOf(new Vector3(2.6f, -2.6f, 0)));
        player.Seconds(0.1f);
        host.World.Device.Worlds.CancelInput();
        player.Seconds(0.1f);
        Assert.Equal(joints, player.Find<JaroNodeRopePlayer>().listPoint.Count);
    }

    /// <summary>A finger may hit a joint to the dot.</summary>
    [Fact]
    public void OneJointCannotLieInAnother()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(14);
        player.Seconds(0.5f);
        var joints = player.Find<JaroNodeRopePlayer>().listPoint;
        // The comparison is exact and First throws when nothing matches, so the level must have a
        // joint at just this place that has not moved in the first half second.
        var below = joints.First(joint => joint.Transform.Position == new Vector3(1, -5.2f, 0));
        player.Press(below.Transform);
        player.Seconds(1.6f);
        // The last joint in the list is the new one. Had it been put right where the finger was,
        // the distance would be near 0.
        Assert.InRange(Vector3.Distance(below.Transform.Position, joints[^1].Transform.Position), 0.5f, 3);
    }

    [Fact]
    public void LightningGrowsABridgeOfEqualTriangles()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        var builder = player.Find<JaroNodeRopePlayer>();
        var joints = builder.listPoint.Count;
        var beams = builder.listNode.Count;
        // Kept from before the build, since the bridge may bring a new highest joint and the width
        // is measured from the old one.
        var top = builder.highestPoint!;
        builder.AutomaticBuildProp(top);
        player.Seconds(1);
        Assert.Equal((25, 41), (builder.listPoint.Count - joints, builder.listNode.Count - beams));
        // New beams stand at the end of the list, so skipping the old count leaves just those of
        // the bridge.
        Assert.All(builder.listNode.Skip(beams),
            node => Assert.Equal(2, Vector3.Distance(node.startPoint.Transform.Position, node.endPoint.Transform.Position), 0.01f));
        // A triangle with sides of 2 is √3 high. Eight such heights in a row reach 8 × 1.732 =
        // 13.86 to the right.
        Assert.Equal(8 * MathF.Sqrt(3), builder.listPoint.Max(joint => joint.Transform.Position.X) - top.Transform.Position.X, 0.1f);
    }

    [Fact]
    public void WhoBurntWithHisJointStaysAway()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(7);
        player.Seconds(3);
        var man = player.Find<JaroNodeRopeQuibLevel>().littleMans[0];
        // A worker is a child of the joint he stands on. Switching that joint off takes him out of
        // sight with it, as a fire would.
        man.Transform.Parent!.Object.SetActive(false);
        player.Seconds(2);
        Assert.True(man.IsGone);
    }

    /// <summary>The picture repeats, and only what is inside is painted.</summary>
    [Fact]
    public void GroundIsPaintedInsideItsOutline()
    {
        // An L: 6 wide up to y 2, then only 2 wide up to y 4. The job paints 6 by 4 dots with a
        // picture of 2 by 1, white and black.
        Vector2[] outline = [new(0, 0), new(6, 0), new(6, 2), new(2, 2), new(2, 4), new(0, 4)];
        var job = new MyJob(6, 4, 2, 1, outline, [Color.White, Color.Black], new Color[24]);
        job.Execute();
        // The dots lie row by row from y 0, six to a row. A dot stands for no alpha, w for white
        // and b for black.
        var rows = job.colors.Chunk(6).Select(row => string.Concat(row.Select(color => color.A == 0 ? '.' : color.R > 0 ? 'w' : 'b')));
        Assert.Equal(["wbwbwb", "wbwbwb", "wb....", "wb...."], rows);
        // The index gives the column by remainder and the row by whole division: 14 is (2, 2), the
        // inner corner, which counts as outside.
        for (var i = 0; i < 24; i++) Assert.Equal(job.colors[i].A > 0, MyJob.InPolygon(new(i % 6, i / 6), outline));
    }

    /// <summary>A balloon that nothing touches stays, and its rock is in the way.</summary>
    [Fact]
    public void ABeamLetsTheBalloonGo()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(11);
        var builder = player.Find<JaroNodeRopePlayer>();
        var balloon = player.Find<JaroNodeRopeBalloon>().Transform;
        var height = balloon.Position.Y;
        TowerPage.Build(player, [new(2, -3.4f), new(1, -1.7f), new(-1, -1.7f), new(0, 0)]);
        Assert.Equal(height, balloon.Position.Y);
        // No joint is offered here while the rock is still in place.
        Assert.Empty(builder.GetClosetPoint(new(-0.6f, 2.4f, 0)));
        TowerPage.Build(player, [new(-2, 0)]);
        // No time passes after the last joint is built, so the balloon must rise while Build is
        // running.
        Assert.True(balloon.Position.Y > height + 2);
    }

    /// <summary>Touches get through the hole, wherever in the interface its element stands.</summary>
    [Theory]
    [InlineData(10, 10)]
    [InlineData(4, 25)]
    [InlineData(1, 50)]
    [InlineData(0, 50)]
    public void TheMaskHasAHoleWithRoundCorners(float divisor, float radius)
    {
        using var stage = new Stage();
        var canvas = stage.World.Create<Canvas>("Canvas");
        var mask = stage.World.Create<JaroNodeRopeUIMask>("Mask", canvas.Transform);
        mask.Rectangle.Fill();
        stage.Frames();
        Assert.True(mask.Accepts(new(360, 640), null), "Without a hole it stops every touch.");

        var group = stage.World.Create<Rectangle>("Group", canvas.Transform);
        group.LocalPosition = new(100, 50, 0);
        var target = stage.World.Create<Rectangle>("Target", group);
        target.SizeDelta = new(100, 60);
        mask.inner_trans = target;
        mask.Radius = divisor;
        mask.CalcBounds();
        // The target's middle is at (100, 50) through its group, and half its size is (50, 30),
        // which gives the corners (50, 20) and (150, 80).
        Assert.Equal((new(50, 20), new Vector2(150, 80)), (mask.inner_lb, mask.inner_rt));
        // The expected radius is the width of 100 over the divisor, but at most half the width:
        // 100 / 4 = 25, while 1 and 0 both give 50.
        Assert.Equal(radius, mask.CornerRadius);
        // Seen from the middle (360, 640), this is (100, 50), the centre of the hole. The next
        // point is at x 160, 10 past its right edge, so the mask takes it.
        Assert.False(mask.Accepts(new(460, 690), null));
        Assert.True(mask.Accepts(new(520, 690), null));
    }

    /// <summary>Its rungs are 2 apart on either side.</summary>
    [Fact]
    public void JointsThatAreLeftBecomeALadder()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        player.Seconds(0.5f);
        var builder = player.Find<JaroNodeRopePlayer>();
        var goal = player.Find<JaroNodeRopeFinishNode>();
        builder.AutomaticBuild(goal);
        player.Seconds(2);
        var heights = builder.listPoint.TakeLast(8).Select(joint => MathF.Round(joint.Transform.Position.Y - goal.Transform.Position.Y, 2));
        // One side stands at 2, 4, 6 and 8, the other 0.4 lower, so four rungs use eight joints.
        Assert.Equal([1.6f, 2, 3.6f, 4, 5.6f, 6, 7.6f, 8], heights);
        Assert.Equal(0, builder.usablePointNum);
    }

    /// <summary>One may be out of sight for long and still there; the others stand where all that holds them burns before.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyBuildsOnWhenTheLastOneHasBurnt(bool isOneOutOfSight)
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(7);
        TowerPage.Build(player, [new(2, -3.4f), new(1, -1.7f)]);
        var level = player.Find<JaroNodeRopeQuibLevel>();
        var top = player.Find<JaroNodeRopePlayer>().listPoint[^1];
        // Changes made from outside the game's own frames happen with its world in use.
        using (player.World.Use())
        {
            foreach (var man in level.littleMans)
            {
                // A worker on his way would be carried on by his tween, so it ends before he is
                // put on the top joint.
                man.Transform.KillTweens();
                man.Transform.SetParent(top.Transform);
            }

            if (isOneOutOfSight)
            {
                // He hangs on the level and not on the burning joint, so only his own limit, set
                // below zero, can make him go.
                level.littleMans[0].maxNotInScreenTime = -1;
                level.littleMans[0].Transform.SetParent(level.Transform);
            }

            player.Find<JaroNodeRopeFireArea>().BurnNode(top);
        }

        player.Seconds(2);
        Assert.All(level.littleMans, man => Assert.True(man.IsGone));
        Assert.True(level.gameEnd);
        // The burnt joint was the top one. The highest joint must now be another that still
        // stands.
        Assert.True(player.Find<JaroNodeRopePlayer>().highestPoint!.Object.IsActive);
    }

    [Fact]
    public void NoBeamIsPlannedAnyMoreWhenTheLevelEndsBelowTheFinger()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        player.Seconds(0.5f);
        var beams = player.Find<JaroNodeRopePlayer>().listPreviewLine;
        player.World.Input.PointerDown(player.PointOf(new Vector3(2.2f, -3.2f, 0)));
        player.Seconds(0.1f);
        Assert.Contains(beams, beam => beam.Object.IsActive);
        // The finger is still down here, so the planned beams can only vanish because the level
        // has ended.
        using (player.World.Use()) player.Find<JaroNodeRopeQuibLevel>().GameFail();
        player.Seconds(0.1f);
        Assert.DoesNotContain(beams, beam => beam.Object.IsActive);
    }

    /// <summary>More joints that come within a second save the game.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WithoutJointsItIsLostASecondLater(bool isHelped)
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        var builder = player.Find<JaroNodeRopePlayer>();
        var level = player.Find<JaroNodeRopeQuibLevel>();
        builder.listPointUsable.Clear();
        level.CheckGameResult();
        player.Seconds(0.5f);
        if (isHelped) builder.AddPointToBox(2);
        // With the half second before, 1.5 seconds have passed since the check, well beyond the
        // second of grace.
        player.Seconds(1);
        Assert.Equal(!isHelped, level.gameEnd);
    }

    [Fact]
    public void AWorkerWithoutAWayGoesOnWhenThereIsOneAgain()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(1);
        player.Seconds(3);
        var man = player.Find<JaroNodeRopeQuibLevel>().littleMans[0].Transform;
        var island = man.Parent!;
        var around = island.Get<JaroNodeRopePoint>()!.listConPoints;
        foreach (var joint in around) joint.Object.SetActive(false);
        player.Seconds(3);
        // The same parent means he has taken no step while all neighbours of his joint were off.
        Assert.Equal(island, man.Parent);
        foreach (var joint in around) joint.Object.SetActive(true);
        player.Until(() => man.Parent != island, 3, "his next step");
    }

    /// <summary>What is left of the tower may fall into a bubble.</summary>
    [Fact]
    public void NobodyBuildsInALostLevel()
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = host.Play(4);
        player.Seconds(2);
        var bubble = player.Find<JaroNodeRopePropAddPoint>();
        using (player.World.Use()) player.Find<JaroNodeRopeQuibLevel>().GameFail();
        // The joint is put into the bubble by hand, and the next frames report the touch. The
        // bubble still acts, but its Act leaves the input alone once gameEnd is set.
        player.Find<JaroNodeRopePlayer>().listPoint[^1].Transform.Position = bubble.Transform.Position;
        player.Seconds(0.1f);
        Assert.True(bubble.isUsed);
        Assert.False(player.Find<JaroNodeRopeInputMgr>().Enabled);
    }
}
