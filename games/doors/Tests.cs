/*
 * Plays the run in a test host and checks what shape each obstacle lets through, how a run ends
 * and what the host hears of it. Most tests call Start for a running game, set the shape with
 * AddWeith and then let the runner touch an obstacle through Meet or Touch, without his having to
 * walk there. After that they let time pass on the stage and compare the state, the motion or the
 * list in Heard. Tests that need another level or an untouched start build their own TestHost.
 */
using Client.Games;
using ShapeRun;
using static ShapeRun.ObstacleController;
using static ShapeRun.PlayerManager;

namespace Tests.Games;

/// <summary>
/// Tests of one collection do not run side by side. These need that, because they share
/// ShapeRunEnter.Instance, the static instances of the managers and the static language hook.
/// </summary>
[Collection("client")]
public class DoorsTests
{
    private static GamePage Page => GamePage.Games.First(page => page.Name == "doors");

    /// <summary>
    /// The second argument of Range is a count, so the cases run from 1 up to and including
    /// Page.Levels.
    /// </summary>
    public static TheoryData<int> Levels => [.. Enumerable.Range(1, Page.Levels)];

    [Theory, MemberData(nameof(Levels))]
    public void EachLevelCanBeWonAndLost(int level) => Page.LetAllPlay(level);

    /// <summary>Whether he goes on, and which state of his motions shows it.</summary>
    [Theory]
    [InlineData(ObstacleType.Wall1, 79, true, "Kualan")]
    [InlineData(ObstacleType.Wall1, 80, false, "KualanFall")]
    [InlineData(ObstacleType.Wall2, 79, true, "Kualan")]
    [InlineData(ObstacleType.Wall2, 80, false, "Stop")]
    [InlineData(ObstacleType.GlassDoor, 21, true, "Walk")]
    [InlineData(ObstacleType.GlassDoor, 20, false, "Stop")]
    [InlineData(ObstacleType.Jump, 79, true, "Jump")]
    [InlineData(ObstacleType.Jump, 80, false, "JumpFall")]
    [InlineData(ObstacleType.Wall3, 79, true, "Clamber")]
    [InlineData(ObstacleType.Wall3, 80, false, "ClamberFall")]
    [InlineData(ObstacleType.LogBridgeFail, 0, false, "JumpFall")]
    [InlineData(ObstacleType.IceFloorStart, 100, true, "CarefulWalk")]
    public void EachObstacleWantsACertainShape(ObstacleType type, float shape, bool goesOn, string motion)
    {
        using var host = Start(out var runner);
        // AddWeith takes a difference, so the present shape is subtracted to land on the wanted
        // one. The cases stand on both sides of each limit: 79 passes a hurdle and 80 does not, 21
        // passes glass and 20 does not.
        runner.AddWeith(shape - runner.playerWeith);
        // Hidden obstacles are searched too, since the finish switches off either the pane or the
        // box at each of its places.
        Meet(runner, host.Game.World!.FindAll<ObstacleController>(inactive: true).First(thing => thing.obstacleType == type));
        var animator = runner._playerAnimator.animator;
        // During a blend StateName is still the motion being left, so the one being entered is
        // compared instead.
        Assert.Equal((goesOn, motion),
            (PlayerManager.instance!.gameState == GameState.Gaming, animator.IsBlending ? animator.NextStateName : animator.StateName));
    }

    /// <summary>
    /// He starts at 50, so the steps lead to 70, 79 and 80. He still hangs at 79, and the state
    /// changes within the very call that reaches 80, before any time passes.
    /// </summary>
    [Fact]
    public void OnTheBarHeLetsGoAsSoonAsHeIsTooRound()
    {
        using var host = Start(out var runner);
        using var _ = host.Game.World!.Use();
        runner.AddWeith(20);
        Meet(runner, host.Game.World.FindAll<ObstacleController>().First(thing => thing.obstacleType == ObstacleType.HorizontalBarStart));
        runner.AddWeith(9);
        Assert.Equal(GameState.Gaming, PlayerManager.instance!.gameState);
        runner.AddWeith(1);
        Assert.Equal(GameState.End, PlayerManager.instance!.gameState);
        host.Stage.Seconds(4);
        // The whole list is compared, so a second report would fail the test as well as a missing
        // one.
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>
    /// The game is shown, hidden and shown again for half a second each while he climbs. Speed 0
    /// afterwards proves that he is still on the wall, and speed 3 that he walks on after it.
    /// </summary>
    [Fact]
    public void WhoeverWasHiddenAsHeClimbedComesOverTheWall()
    {
        using var host = Start(out var runner);
        Meet(runner, host.Game.World!.FindAll<ObstacleController>(inactive: true).First(thing => thing.obstacleType == ObstacleType.Wall3));
        foreach (var isShown in new[] { true, false, true })
        {
            host.Game.gameObj!.SetActive(isShown);
            host.Stage.Seconds(0.5f);
        }

        Assert.Equal(0, runner._pathFollower.Speed);
        host.Stage.Until(() => runner._pathFollower.Speed == 3, 5);
    }

    /// <summary>Also on its last panel, when he would be on the boards again by then.</summary>
    [Fact]
    public void WhoeverIsTooRoundForTheIceFallsThroughIt()
    {
        using var host = Start(out var runner);
        var things = host.Game.World!.FindAll<ObstacleController>();
        // The panel with the greatest Z is the last one on his way, the hardest case for a fall
        // that comes with a delay.
        var ice = things.Where(thing => thing.obstacleType == ObstacleType.Ice).MaxBy(thing => thing.Transform.Position.Z)!.Transform.Position.Z;
        Meet(runner, things.First(thing => thing.obstacleType == ObstacleType.IceFloorStart));
        // Fraction is a share of the path, so a distance is divided by its length. This puts him
        // 1.5 before the middle of the last panel.
        runner._pathFollower.Fraction = (ice - 1.5f) / runner._pathFollower.Path.Length;
        runner.AddWeith(50);
        host.Stage.Until(() => runner.activeRagdoll.Enabled, 6);
        // He has to fall at that panel, not merely at some time: one unit to either side is
        // allowed.
        Assert.InRange(runner.Transform.Position.Z, ice - 1, ice + 1);
    }

    /// <summary>In frames, since he tips a little further in each.</summary>
    [Theory]
    [InlineData(0, 60 / 0.005f)]
    [InlineData(100, 60 / 0.155f)]
    public void TheRounderTheSoonerHeFallsFromANarrowWay(float shape, float frames)
    {
        using var host = Start(out var runner);
        runner.AddWeith(shape - 50);
        Meet(runner, host.Game.World!.FindAll<ObstacleController>().First(thing => thing.obstacleType == ObstacleType.LogBridgeStart));
        // He stands still, so that he cannot reach the end of the narrow way before he has tipped
        // over.
        runner._pathFollower.Speed = 0;
        var lasted = 0;
        for (; runner.isBrige && lasted < 600; lasted++) host.Stage.Frames();
        // Half a second passes before he begins to lean.
        Assert.InRange(lasted, Math.Min(600, frames + 25), Math.Min(600, frames + 35));
    }

    /// <summary>
    /// Both doors are touched with no frame between them, as when he runs against the middle.
    /// Afterwards neither collider may be enabled.
    /// </summary>
    [Fact]
    public void ADoorCountsOnceAndClosesTheOther()
    {
        using var host = Start(out var runner);
        var pair = host.Game.World!.Find<DoorController>()!.Transform;
        using (host.Game.World.Use())
            foreach (var door in pair) Touch(runner, door.Get<Collider>()!);
        host.Stage.Frames(2);
        Assert.All(Enumerable.Range(0, 2), i => Assert.False(pair[i].Get<Collider>()!.Enabled));
    }

    /// <summary>The slim one is on the left.</summary>
    [Theory]
    [InlineData(-0.1f, 25)]
    [InlineData(0.1f, 75)]
    public void NearTheMiddleTheDoorCountsInWhichHeIs(float aside, float shape)
    {
        using var host = new TestHost(ShapeRunEnter.Instance);
        var player = host.Play(1);
        player.Press(new Vector2(360, 700));
        var runner = player.Find<PlayerController>();
        // The pair with the smallest Z is the first he meets, so no other door has changed his
        // shape before.
        var doors = player.World.FindAll<DoorController>().MinBy(pair => pair.Transform.Position.Z)!;
        runner._pathFollower.Fraction = (doors.Transform.Position.Z - 2) / runner._pathFollower.Path.Length;
        runner._pathFollower.Offset.X = aside;
        player.Seconds(1.5f);
        // From 50 the left door leads to 25 and the right one to 75. Were both to count, they
        // would cancel out and leave him at 50.
        Assert.Equal(shape, runner.playerWeith);
    }

    /// <summary>In the finish it is only the end of the way.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverIsTooThinForGlassOnHisWayHasLost(bool isInFinish)
    {
        using var host = Start(out var runner);
        var things = host.Game.World!.FindAll<ObstacleController>(inactive: true);
        runner.AddWeith(-50);
        // Touching the start of the finish first is all that differs between the cases. The same
        // pane, met at shape 0, then ends the run as a win instead of a loss.
        if (isInFinish) Meet(runner, things.First(thing => thing.obstacleType == ObstacleType.End1));
        Meet(runner, things.First(thing => thing.obstacleType == ObstacleType.GlassDoor));
        host.Stage.Seconds(7);
        Assert.Equal([$"Finish {isInFinish} 51"], host.Heard);
    }

    /// <summary>
    /// The win is still unreported 1.5 seconds after GameWin, when the host ends the run. The 3
    /// seconds that follow give a late report time to show up, and only the loss may be in the
    /// list.
    /// </summary>
    [Fact]
    public void AWinAfterTheHostHasEndedTheRunIsNotHeard()
    {
        using var host = Start(out var runner);
        using (host.Game.World!.Use()) runner.GameWin();
        host.Stage.Seconds(1.5f);
        host.Game.Fail();
        host.Stage.Seconds(3);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>
    /// Both listeners throw, one on a change of shape and one at the end of a motion. The loss must
    /// still be heard, so neither exception may break off the steps that lead to it.
    /// </summary>
    [Fact]
    public void AScriptThatFailsToListenKeepsNobodyFromFalling()
    {
        using var host = Start(out var runner);
        runner._playerAnimator.OnAnimationEnd += static () => throw new InvalidOperationException("A script fails.");
        runner.OnWeithChange += static _ => throw new InvalidOperationException("A script fails.");
        runner.AddWeith(90);
        Meet(runner, host.Game.World!.FindAll<ObstacleController>(inactive: true).First(thing => thing.obstacleType == ObstacleType.Wall1));
        host.Stage.Seconds(7);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    /// <summary>
    /// The finish is drawn by chance, so several levels are played, each in a host of its own. Two
    /// or three of five are panes, and swapping the kinds turns 2 into 3 and 3 into 2, so the range
    /// holds either way.
    /// </summary>
    [Fact]
    public void TheFinishAlwaysHasFiveThingsAndTwoOrThreeOfAKind()
    {
        for (var level = 1; level <= 6; level++)
        {
            using var host = new TestHost(ShapeRunEnter.Instance);
            host.Play(level);
            var end = host.Game.World!.Find<TerminalPointBehaviour>()!;
            // Exactly one of the two is active at each place; both or none would fail.
            Assert.All(Enumerable.Range(0, 5), i => Assert.NotEqual(end.glassDoors[i].IsSelfActive, end.boxs[i].IsSelfActive));
            Assert.InRange(end.glassDoors.Count(door => door.IsSelfActive), 2, 3);
            Assert.InRange(end.endHambuage.Count(food => food.Transform.LocalPosition.X > 0), 2, 3);
            Assert.All(Enumerable.Range(0, 5), i => Assert.Equal(-end.endHambuage[i].Transform.LocalPosition.X, end.endCucumber[i].Transform.LocalPosition.X));
        }
    }

    /// <summary>Also what two doors of one kind bear.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(9)]
    public void DoorsSpeakThePlayersLanguage(int level)
    {
        var before = Zuz.Common.GameSchemeProxy.OnGetLang;
        // The hook answers with the key itself, so a translated label reads as a number. A label
        // left with its plain name makes int.Parse throw, and the range is that of the keys in
        // DoorController.
        Zuz.Common.GameSchemeProxy.OnGetLang = static (key, _, _) => $"{key}";
        try
        {
            using var host = new TestHost(ShapeRunEnter.Instance);
            host.Play(level);
            var doors = host.Game.World!.FindAll<ItemController>().Where(item => !item.IsFood).ToArray();
            Assert.NotEmpty(doors);
            Assert.All(doors, door => Assert.InRange(int.Parse(door.Object.GetBelow<TextRenderer>()!.Text), 310164, 310173));
        }
        finally
        {
            // The hook is static and outlives the host, so it is put back even when an assertion
            // fails.
            Zuz.Common.GameSchemeProxy.OnGetLang = before;
        }
    }

    /// <summary>The level that has one of each, and the first touch.</summary>
    private static TestHost Start(out PlayerController runner)
    {
        // The press is what takes the game from waiting to running. The host is handed over
        // undisposed, so each caller holds it with using.
        var host = new TestHost(ShapeRunEnter.Instance);
        host.Play(12).Press(new Vector2(360, 700));
        runner = host.Game.World!.Find<PlayerController>()!;
        return host;
    }

    /// <summary>
    /// Calls the trigger hook directly with the obstacle's collider, so the result depends on his
    /// shape and state, not on where he stands.
    /// </summary>
    private static void Meet(PlayerController runner, ObstacleController thing)
    {
        using var _ = runner.World.Use();
        Touch(runner, thing.Get<Collider>()!);
    }

    private static void Touch(PlayerController runner, Collider other) => ((ITriggerHooks)runner).OnTriggerEnter(other);
}
