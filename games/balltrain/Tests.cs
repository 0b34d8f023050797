/*
 * Plays the ball train in a TestHost and checks what becomes of balls, tube and rings. Apart from
 * the plain sums, a test starts a level, drives it by presses, drags and waits, and reads the
 * outcome through Level and Train. MinusBall, AddBall and Reset are called inside
 * host.World.Use().
 */
using Client.Games;
using ZavorUzaz;

namespace Tests.Games;

/// <summary>
/// Classes of one collection do not run side by side, which counts here because the game is a
/// static singleton.
/// </summary>
[Collection("client")]
public sealed class BallTrainTests : IDisposable
{
    private static readonly Vector2 Middle = new(360, 900);

    /// <summary>
    /// xUnit makes a new instance for each case and disposes it afterwards, so no case inherits a
    /// host.
    /// </summary>
    private readonly TestHost host = new(ZavorUzazEnter.Instance);

    private static LevelEnter Level => ZavorUzazEnter.Instance.curLevelEnter!;

    private static BallCtrl Train => Level.mBallCtrl;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Change gives the difference, not the new count: 4 balls times 3 must yield 8 more, and 5
    /// halved must yield -3, which rounds down to 2. Division by 0 must leave none.
    /// </summary>
    [Theory]
    [InlineData(CalType.Add, 5, 4, 9)]
    [InlineData(CalType.Minus, 3, 4, 1)]
    [InlineData(CalType.Multiplication, 3, 4, 12)]
    [InlineData(CalType.Division, 2, 5, 2)]
    [InlineData(CalType.Division, 3, 2, 0)]
    [InlineData(CalType.Division, 0, 7, 0)]
    [InlineData(CalType.None, 8, 7, 7)]
    public void ASumChangesTheTrain(CalType sign, int number, int before, int after) => Assert.Equal(after, before + sign.Change(number, before));

    /// <summary>The first step gives four.</summary>
    [Theory]
    [InlineData(3, 2)]
    [InlineData(5, 0)]
    public void ALossTakesTheLastOnesOrAll(int loss, int left)
    {
        var player = Start(2);
        player.Until(() => Train.ballList.Count == 5);
        var lead = Train.ballList[0];
        var ring = Level.index;
        using (host.World.Use()) Train.MinusBall(-loss, false);
        Assert.Equal(left == 0 ? BallSqueueState.Removing : BallSqueueState.Jump, Train.mState);
        player.Seconds(0.4f);
        Assert.Equal(left, Train.ballList.Count);
        // Only a train that is used up reports an end to the host.
        Assert.Equal(left == 0 ? ["Finish False 51"] : [], host.Heard);
        // Losses come off the tail, so the lead must be the same object and already on its way to
        // the next ring.
        if (left > 0) Assert.Equal((lead, ring + 1), (Train.ballList[0], Level.index));
    }

    /// <summary>Nothing is drawn twice, however large a number becomes.</summary>
    [Fact]
    public void ManyAreCountedAndFewAreSeen()
    {
        var player = Start(2);
        player.Until(() => Train.ballList.Count == 5);
        using (host.World.Use()) Train.AddBall(10_000);
        Assert.Equal(10_005, Train.GetNum());
        player.Seconds(0.6f);
        Assert.Equal(10_005, Train.GetNum());
        // GetNum keeps the full sum, while ballList holds just the balls that exist as objects.
        Assert.InRange(Train.ballList.Count, 10, 40);
    }

    [Fact]
    public void OnlyAWhiteDotBelowTheLeadCounts()
    {
        // Without a press the level stays in WaitForStart, so the game does not move the ball
        // away. The course must hold a FeverPlatform, or the index below throws.
        var player = host.Play(7);
        var step = Level.curPart!.GetAllBelow<FeverPlatform>()[0];
        var ball = Level.mHand.ballRoot[0].Get<Ball>()!;
        foreach (var (aside, counts) in new[] { (0f, true), (1.2f, false) })
        {
            ball.Transform.Position = step.ObjFeverPoint.Position + new Vector3(aside, 0.3f, 0);
            player.Seconds(0.05f);
            Assert.Equal(counts, step.CheckHitPoint(ball));
        }
    }

    [Fact]
    public void NothingTurnsBeforeTheFirstLanding()
    {
        var player = host.Play();
        // This finger also starts play and throws the lead, but canMove is still false, so the
        // drag must not turn anything.
        player.Drag(0.3f, Middle, Middle + new Vector2(100, 0));
        Assert.Equal(0, Level.curPart!.Transform.LocalEuler.Z);
        player.Until(() => Level.mMoveCtrl.canMove);
        player.Drag(0.3f, Middle, Middle + new Vector2(100, 0));
        // MoveCtrl turns 0.1 degrees per dot, so 100 dots make 10 degrees at a Rate of 1.
        Assert.Equal(100 * 0.1f * Level.mMoveCtrl.Rate, Level.curPart!.Transform.LocalEuler.Z, 0.01f);
    }

    [Fact]
    public void AResetBringsEverythingBack()
    {
        var player = Start(2);
        player.Until(() => Level.index == 1);
        var rings = Level.platform.Count;
        var hint = player.Find("Hint").Object.Get<CanvasGroup>()!;
        player.Until(() => Level.mMoveCtrl.canMove);
        // The hint goes away with the first real turn, which needs canMove and a sideways drag.
        player.Drag(0.3f, Middle, Middle + new Vector2(100, 0));
        player.Until(() => hint.Opacity == 0);
        using (host.World.Use()) host.Game.Reset();
        player.Seconds(0.1f);
        Assert.True(hint.Opacity > 0);
        Assert.Equal((GameState.WaitForStart, 0, rings), (Level.mGameState, Level.index, Level.platform.Count));
        Assert.Single(host.Game.World!.FindAll<Ball>());
        // A second start shows that the reset level can still be played.
        player.Press(Middle);
        player.Until(() => Level.index == 1);
    }

    private GamePlayer Start(int level)
    {
        var player = host.Play(level);
        player.Press(Middle);
        return player;
    }
}
