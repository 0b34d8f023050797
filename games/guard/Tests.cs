/*
 * Plays rounds from a simulated finger to the reported result. A test opens its own TestHost,
 * starts a level with Play, draws through points of the world and lets time pass. The outcome is
 * read from host.Heard, or from the state of ShieldGameMgr, LineMgr and the things of the level.
 * Many coordinates fit the layout of one level, so moving its things can break a test whose rules
 * still hold.
 */
using DiviveZeri.DoreVuDidJARO;

namespace Tests.Games;

/// <summary>
/// xUnit runs classes of the same collection one after another, not side by side.
/// </summary>
[Collection("client")]
public class GuardTests
{
    /// <summary>
    /// One unit long; the tests that draw it need a line to come about, not one that holds.
    /// </summary>
    private static readonly Vector2[] Aside = [new(-3.9f, 3), new(-2.9f, 3)];

    /// <summary>
    /// The second number is a count: levels 1 to 12. A level added after these is not played until
    /// it is raised.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 12).Select(level => new TheoryDataRow<int>(level));

    /// <summary>A good line holds; without one nothing happens, and a useless one loses.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void OneLineDecides(int level)
    {
        // Opened before both rounds and read after them, so it covers the winning and the losing
        // one.
        using var log = new LogProbe();
        foreach (var wins in new[] { true, false })
        {
            using var host = new TestHost(ShieldDrawEnter.Instance);
            var player = host.Play(level);
            // As long as a line has to hold. Nothing may be reported, since CheckSuccess is only
            // started by StartShowing.
            player.Seconds(3);
            Assert.Empty(host.Heard);
            player.Draw(wins ? player.Find<SaveQuibLevel>().solution : player.Find<SaveQuibLevel>().mistake);
            // A win is told 3 seconds after the line is finished (1.85 and 1.15), a loss 1 second
            // after the death, so 6 leave room for either.
            player.Until(() => host.Heard.Count > 0, 6, "the end");
            Assert.StartsWith($"Finish {wins}", host.Heard[0]);
        }

        // Such as of a motion that somebody does not know.
        Assert.DoesNotContain(log.Entries, entry => entry.Kind != LogKind.Info);
    }

    /// <summary>A long line is a heavy one, whichever way it was drawn.</summary>
    [Theory]
    [InlineData(-2, 2, 4)]
    [InlineData(2, -1, 3)]
    public void TheLineIsAsHeavyAsItIsLong(float from, float to, float length)
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(1);
        player.Draw([new(from, 0.5f), new(to, 0.5f)]);
        // DrawFinish takes the mass from the length of the stroke: from 2 to -1 gives 3, not -3.
        Assert.Equal(length, player.Find<Line>().Get<Body2D>()!.Mass, 0.2f);
    }

    /// <summary>It neither begins on a thing nor cuts through one, and a tap is no line.</summary>
    [Fact]
    public void TheLineGoesThroughNothing()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(1);
        var game = player.Find<ShieldGameMgr>();
        var lines = player.Find<LineMgr>();
        // Where pen.IsFree refuses the first point, OnPointerDown returns before Begin, and OnDrag
        // then ignores the rest.
        player.Draw([new(-2.3f, -2), new(0, 1)]);
        Assert.Empty(lines.points);
        player.Press(new Vector3(0, 1, 0));
        // With fewer than two points DrawFinish resets instead of calling StartShowing, so one may
        // still draw.
        Assert.True(game.CanDraw);
        Assert.Empty(lines.points);
        player.Draw([new(-4, -2), new(-1, -2)]);
        // Needed before the next check, as Assert.All also passes on an empty list.
        Assert.NotEmpty(lines.points);
        Assert.All(lines.points, point => Assert.True(point.X < -2.9f, $"{point}"));
    }

    /// <summary>A line that touches him hurts him, but a finger may go across him.</summary>
    [Fact]
    public void ABoxThatIsClosedBelowHimKeepsClearOfHim()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(12);
        // Up the left side, across above him, down the right and back below him to the first
        // point.
        player.Draw([new(-1.4f, -4.9f), new(-1.4f, -2), new(1.4f, -2), new(1.4f, -4.9f), new(-1.4f, -4.9f)]);
        player.Until(() => host.Heard.Count > 0, 6, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    [Fact]
    public void AFingerThatGoesWhileItsScreenIsHiddenEndsTheLine()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(1);
        var screen = player.Find<ShieldInputMgr>().Object;
        player.Seconds(0.8f);
        var fingers = host.World.Device.Worlds;
        fingers.PointerDown(player.PointOf(new Vector3(Aside[0], 0)));
        host.Stage.Frames(2);
        fingers.PointerMove(player.PointOf(new Vector3(Aside[1], 0)));
        host.Stage.Frames(2);
        // Hidden between the move and the lift, so OnPointerUp has to come from LineMgr.OnUpdate,
        // once Input.ped is null.
        screen.SetActive(false);
        host.Stage.Frames(2);
        fingers.PointerUp(player.PointOf(new Vector3(Aside[1], 0)));
        host.Stage.Frames(2);
        screen.SetActive(true);
        host.Stage.Frames(2);
        Assert.True(player.Find<ShieldGameMgr>().IsShowing);
    }

    /// <summary>What began before a reset can no longer end the game.</summary>
    [Fact]
    public void AResetForgetsTheLine()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(1);
        var game = player.Find<ShieldGameMgr>();
        player.Draw(player.Find<SaveQuibLevel>().solution);
        player.Seconds(1);
        Assert.True(game.IsShowing);
        player.Find<ProgressMgr>().ResetLua();
        // Only 2 of the 3 seconds were left, so a CheckSuccess that outlived the reset would have
        // reported a win by now.
        player.Seconds(4);
        Assert.Empty(host.Heard);
        Assert.True(game.CanDraw);
        player.Draw(Aside);
        player.Seconds(0.3f);
        player.Find<ProgressMgr>().ResetLua();
        player.Draw(player.Find<SaveQuibLevel>().solution);
        player.Until(() => host.Heard.Count > 0, 6, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    /// <summary>One sees where it was, and everything is as it was before.</summary>
    [Fact]
    public void TheLineCanBeTakenBack()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(8);
        var lines = player.Find<LineMgr>();
        var tower = player.Find("Crate").Position;
        var useless = player.Find<SaveQuibLevel>().mistake;
        player.Draw(useless);
        player.Seconds(0.5f);
        // The button is there only while IsShowing, so this must come before the round is decided.
        player.Press("Erase");
        Assert.True(player.Find<ShieldGameMgr>().CanDraw);
        Assert.Empty(lines.points);
        // Looked up anew, because the reset destroys the level and builds another from its
        // template.
        Assert.Equal(tower, player.Find("Crate").Position);
        Assert.True(lines.last!.Object.IsActive);
        Assert.True(Vector3.Distance(new(useless[0], 0), lines.last.Points[0]) < 0.1f);
        player.Draw(player.Find<SaveQuibLevel>().solution);
        player.Until(() => host.Heard.Count > 0, 6, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    [Fact]
    public void ThingsStayOnTheirGrid()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(1);
        var point = player.World.Create<GridPoint>("Point");
        // The expected places are 1, -2 and 0 steps of 0.6. That -1 goes to -1.2 and not to -0.6
        // shows that numbers below zero are not simply cut towards zero.
        foreach (var (from, to) in new[] { (0.7f, 0.6f), (-1, -1.2f), (0.2f, 0) })
        {
            point.Transform.Position = new(from, 0, 0);
            player.Seconds(0.1f);
            Assert.Equal(to, point.Transform.Position.X, 0.001f);
        }
    }

    /// <summary>The second way replaces the first.</summary>
    [Fact]
    public void AWayIsKeptAsItWasDrawn()
    {
        using var host = new TestHost(ShieldDrawEnter.Instance);
        var player = host.Play(1);
        var way = player.World.Create<DrawLine>("Way");
        foreach (var (from, to) in new[] { (-2f, 2f), (1, -1) })
        {
            player.Draw([new(from, 0.5f), new(to, 0.5f)]);
            Assert.False(way.isDraw);
            Assert.Equal((from, to), (MathF.Round(way.splineShape.At(0).X, 1), MathF.Round(way.splineShape.At(1).X, 1)));
            // 4 for the first way and 2 for the second; points left over from the first would make
            // the second too long.
            Assert.Equal(MathF.Abs(to - from), way.splineShape.Length, 0.1f);
        }
    }
}
