/*
 * Plays matches through a TestHost, with drawn strokes and time that the tests move on themselves,
 * and compares what the host has heard. Begin opens a level and waits until a shot can be aimed;
 * Draw drags from the ball to a point of the world. A test then lets seconds pass and checks
 * host.Heard, the states of the players or the screen. Ball and Aim read the single instances of
 * the running game, so they can be used only once a match is there. xUnit makes a new object for
 * each test, so each has its own host, which Dispose ends.
 */
using Client.Games;
using ZodeRivizaze;
using EventType = ZodeRivizaze.EventType;

namespace Tests.Games;

/// <summary>
/// Tests of one xUnit collection run one after another, so they do not work on static state at the
/// same time.
/// </summary>
[Collection("client")]
public sealed class FootballTests : IDisposable
{
    /// <summary>
    /// Added to the position of the goal, it gives a spot 1.2 to the side, where these tests expect
    /// the ball to pass the keeper.
    /// </summary>
    private static readonly Vector3 FreeCorner = new(1.2f, 0, 0);

    private readonly TestHost host = new(ZodeRivizazeEnter.Instance);

    private static Football Ball => GlobalObject.Instance!.Football;

    private static ShootBallController Aim => ShootBallController.instance!;

    public void Dispose() => host.Dispose();

    [Fact]
    public void AFreeCornerWinsAfterTheConfetti()
    {
        var player = Begin(1);
        Draw(player, GlobalObject.Instance!.Goal.Position + FreeCorner);
        player.Until(() => !UIManager.IsGamePlay, 5);
        player.Seconds(1.8f);
        // Nothing may be heard 1.8 seconds after play has ended, yet the result must be there at
        // 2.3, so the wait for the confetti has to end between the two.
        Assert.Empty(host.Heard);
        player.Seconds(0.5f);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>The camera would go along with it, over an empty pitch.</summary>
    [Fact]
    public void NobodyLooksAfterABallThatIsLost()
    {
        var player = Begin(1);
        // Remembered before the shot, because the ball may have no owner afterwards.
        var shooter = Ball.owner!;
        Draw(player, GlobalObject.Instance!.Goal.Position + FreeCorner);
        // Turns a shot at the free corner into a lost ball that rolls sideways and back from the
        // goal.
        Ball.Rigidbody.Velocity = new(6, 0, -9);
        player.Seconds(3);
        // The shooter must still be within the width of the picture, which shows that the camera
        // has not gone off with the ball.
        Assert.InRange(player.PointOf(shooter.Position).X, 0, 720);
    }

    [Fact]
    public void AMatchThatWasHiddenForAWhileHasItsRefereeBack()
    {
        var player = Begin(1);
        foreach (var isShown in new[] { false, true })
        {
            // Hides the whole game and shows it again, with a moment after each switch in which
            // the components can react.
            host.Game.gameObj!.SetActive(isShown);
            player.Seconds(0.1f);
        }

        Draw(player, GlobalObject.Instance!.Goal.Position + FreeCorner);
        player.Seconds(5);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    [Fact]
    public void AFootballerWhoAloneWasHiddenForAWhileThinksAgain()
    {
        var player = Begin(1);
        var mind = host.Game.World!.Find<InFieldPlayerFSM>()!;
        foreach (var isShown in new[] { false, true })
        {
            mind.Object.SetActive(isShown);
            player.Seconds(0.1f);
        }

        // A coroutine that had ended with the hiding and was not begun again would be done here.
        Assert.False(mind.ManualCoroutine!.IsDone);
    }

    /// <summary>His figure has begun anew meanwhile. Who has the ball and never kicks holds up the match.</summary>
    [Fact]
    public void AFootballerWhoIsHiddenInHisKickKicksAgain()
    {
        // Begin would not do here: it waits until aiming is open, which this test expects only
        // after the interruption.
        host.Open();
        host.Deliver();
        var mind = host.Game.World!.FindAll<InFieldPlayerFSM>().First(one => one.Owner.IsPlayerTeam);
        host.Stage.Until(mind.IsCurrentState<ShootBallState>);
        foreach (var isShown in new[] { false, true })
        {
            mind.Object.SetActive(isShown);
            host.Stage.Frames(2);
        }

        host.Stage.Until(() => Aim.IsOpen, 5);
    }

    /// <summary>Draws what the hand draws, shot by shot.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void WhoFollowsTheHintsScores(int level)
    {
        var player = Begin(level);
        // The level number serves as the count of shots: one stroke scores in level 1, two are
        // needed in level 2.
        for (var shot = 0; shot < level; shot++)
        {
            player.Until(() => Aim.IsOpen, 5);
            var ball = player.PointOf(Ball.Position);
            var end = ball;
            // Watches the hand for 80 frames and keeps its farthest point from the ball as the end
            // of the stroke. Distances of 0, 90, 200 and 40 would leave the point at 200.
            for (var frame = 0; frame < 80; frame++)
            {
                host.Stage.Frames();
                var finger = UIManager.Instance!.guideHand.Transform.Position.AsVector2();
                if (Vector2.Distance(ball, finger) > Vector2.Distance(ball, end)) end = finger;
            }

            player.Drag(0.4f, ball, end);
        }

        player.Seconds(4);
        Assert.Equal(["Finish True 51"], host.Heard);
    }

    /// <summary>Before a wall there is nothing to point at.</summary>
    [Fact]
    public void NoHintOfAnEarlierShotComesBack()
    {
        var player = Begin(3);
        // The first stroke is a pass to a team mate, so that a second shot follows in the same
        // match.
        Draw(player, player.World.FindAll<Player>().First(one => one.IsPlayerTeam && one != Ball.owner).Position);
        player.Until(() => Aim.IsOpen, 5);
        // Long enough for a hint left over from the first shot to show itself.
        player.Seconds(3.5f);
        Assert.False(UIManager.Instance!.guideUiPanel.IsActive);
    }

    [Fact]
    public void PlayTimeStandsStillWhileAShotIsDrawnButTheGateGoesOn()
    {
        var player = Begin(6);
        var people = host.Game.World!.FindAll<Player>();
        var gate = player.Find<AutoMoveDoor>();
        var places = people.Select(one => one.Transform.Position).ToArray();
        var before = gate.curValue;
        // Aiming is open during this second, so the footballers must keep their places exactly
        // while the gate moves by more than 0.2.
        player.Seconds(1);
        Assert.Equal(places, people.Select(one => one.Transform.Position));
        Assert.True(MathF.Abs(gate.curValue - before) > 0.2f);
        var heard = 0;
        using (player.World.Use())
        {
            // One listener takes itself off while it is told, one counts and one throws. The first
            // must not make the counter miss its turn, and the error of the last must not break
            // the shot.
            TimeSet.BindEvent(Once);
            TimeSet.BindEvent(_ => heard++);
            TimeSet.BindEvent(static _ => throw new InvalidOperationException("A script fails."));
        }

        Draw(player, people.First(one => one.IsPlayerTeam && one != Ball.owner).Position);
        player.Seconds(0.3f);
        Assert.NotEqual(places, people.Select(one => one.Transform.Position));
        // Drawing the shot has started play time once, and 0.3 seconds later no second change has
        // been told.
        Assert.Equal(1, heard);

        static void Once(bool isRun) => TimeSet.UnBindEvent(Once);
    }

    [Fact]
    public void NobodyShootsBackwards()
    {
        var player = Begin(1);
        var ball = Ball.Position;
        // The stroke ends 2 to the side and 0.4 behind the ball.
        player.Drag(0.4f, player.PointOf(ball), player.PointOf(ball + new Vector3(2, 0, -0.4f)));
        // A refused stroke closes aiming for a moment; 0.6 seconds later it must be open again,
        // with the ball where it was.
        Assert.False(Aim.IsOpen);
        player.Seconds(0.6f);
        Assert.True(Aim.IsOpen);
        Assert.Equal(ball, Ball.Position);
    }

    [Fact]
    public void ATapOnTheBallIsNoShot()
    {
        var player = Begin(1);
        player.Press(Ball.Position);
        Assert.True(Aim.IsOpen);
    }

    /// <summary>Heights of the ball above the grass when it reaches the keeper.</summary>
    [Theory]
    [InlineData(0.2f, true)]
    [InlineData(0.9f, true)]
    [InlineData(1.3f, false)]
    public void AKeeperCatchesWhatHisHandsReach(float height, bool isCaught)
    {
        var player = Begin(1);
        var keeper = player.Find<GoalKeeperFSM>();
        // Brings about by hand what a shot would: play time runs, nobody owns the ball and its
        // physics are on. Gravity is off so that the ball keeps the given height until the keeper
        // has reacted.
        TimeSet.UpdateTimeState(true);
        Ball.owner = null;
        Ball.EnablePhysic();
        Ball.Rigidbody.GravityShare = 0;
        Ball.Position = keeper.Transform.Position + new Vector3(0, height, -0.48f);
        player.Seconds(0.1f);
        // He goes for the ball at all three heights. Only the catch differs: 0.2 and 0.9 end play,
        // 1.3 does not.
        Assert.True(keeper.IsCurrentState<GoalKeeperInterceptionState>());
        Assert.Equal(isCaught, !UIManager.IsGamePlay);
        player.Seconds(0.6f);
        Assert.Equal(isCaught ? ["Finish False 51"] : [], host.Heard);
    }

    /// <summary>Also after the ball has come down behind the goal.</summary>
    [Fact]
    public void AShotOverTheBarIsCalledSo()
    {
        var player = Begin(9);
        // The stroke ends at a fixed point of the screen, not at a spot of the world as in Draw.
        player.Drag(0.6f, player.PointOf(Ball.Position), new Vector2(385, 1100));
        player.Until(() => Ball.IsOver, 5);
        player.Seconds(1.5f);
        Assert.StartsWith("Over the bar", GamePage.Games.First(page => page.Name == "football").Loss.What);
    }

    [Fact]
    public void ABallThatFallsOutOfTheWorldEndsTheMatch()
    {
        var player = Begin(1);
        Ball.owner = null;
        Ball.Position = new(0, -3, 0);
        // The loss must be told within 0.1 seconds, without the wait that follows a goal.
        player.Seconds(0.1f);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void MachinesLeaveOneStateBeforeTheyEnterTheNext()
    {
        // A bare machine is enough here; it needs neither a match nor a world.
        var machine = new BFSM();
        machine.AddState<First>();
        machine.AddState<Second>();
        machine.SetInitialState<First>();
        machine.Initialize();
        machine.ChangeState<Second>();
        machine.GoToPreviousState();
        // Each change must write the exit before the entry, and so must the way back to the
        // previous state.
        Assert.Equal(["in First", "out First", "in Second", "out Second", "in First"], First.Steps);
        // A state that was never added is refused with an error, and the machine stays in the one
        // it had.
        var error = Assert.Throws<InvalidOperationException>(machine.ChangeState<ExitStateField>);
        Assert.StartsWith("\nBFSM has no state 'ExitStateField'", error.Message);
        Assert.True(machine.IsCurrentState<First>());
    }

    [Fact]
    public void ListenersOfAnEventAreAllOfOneKind()
    {
        using var _ = Begin(1).World.Use();
        var heard = new List<string>();
        // Declared before it gets its value, so that the lambda can name itself when it takes
        // itself off.
        CallBack<int> first = null!;
        first = number =>
        {
            heard.Add($"first {number}");
            EventCenter.RemoveListener(EventType.Event1, first);
        };
        EventCenter.AddListener(EventType.Event1, first);
        EventCenter.AddListener<int>(EventType.Event1, number => heard.Add($"second {number}"));
        // The first listener removes itself during this call. The second must still hear the 1,
        // and then hears the 2 alone.
        EventCenter.Broadcast(EventType.Event1, 1);
        EventCenter.Broadcast(EventType.Event1, 2);
        Assert.Equal(["first 1", "second 1", "second 2"], heard);
        // The event already has a listener that takes a number, so one without a parameter must be
        // refused when it is added, not at the next broadcast.
        var error = Assert.ThrowsAny<Exception>(() => EventCenter.AddListener(EventType.Event1, () => { }));
        Assert.StartsWith("尝试为事件Event1添加不同类型的委托", error.Message);
    }

    private GamePlayer Begin(int level)
    {
        var player = host.Play(level);
        player.Until(() => Aim.IsOpen, 5);
        return player;
    }

    /// <summary>
    /// The target gets the height of the ball, so that the stroke follows the ground even when the
    /// position of a goal or a footballer lies higher or lower.
    /// </summary>
    private static void Draw(GamePlayer player, Vector3 to) =>
        player.Drag(0.4f, player.PointOf(Ball.Position), player.PointOf(to with { Y = Ball.Position.Y }));

    /// <summary>
    /// Not sealed, because Second inherits its two methods and differs only in its StateName.
    /// </summary>
    private class First : BState
    {
        /// <summary>
        /// Shared by both states, which gives one list in the order of the steps. It is not
        /// emptied, so only one test may fill it.
        /// </summary>
        public static readonly List<string> Steps = [];

        public override void Enter() => Steps.Add($"in {StateName}");

        public override void Exit() => Steps.Add($"out {StateName}");
    }

    private sealed class Second : First;
}
