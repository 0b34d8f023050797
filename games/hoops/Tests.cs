/*
 * Plays levels of the hoop race in a test host and checks hits, breakable things, the rival, the
 * end of a race and a fresh start. Apart from the test on a slow machine, each one calls host.Play
 * first, since Race has no level before that, then lets time pass and looks at the level's objects
 * or at the reports in host.Heard. Resets are made inside the host's world, direct moves inside
 * the game's own.
 */
using Client.Games;
using DaroVova;

namespace Tests.Games;

/// <summary>
/// Tests of one collection do not run side by side, which matters because DaroVovaEnter.Instance is
/// shared by all of them.
/// </summary>
[Collection("client")]
public sealed class HoopsTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each case, so each has its own host, and Dispose ends it.
    /// </summary>
    private readonly TestHost host = new(DaroVovaEnter.Instance);

    /// <summary>
    /// Read anew at each use, so after a reset it gives the level that is current then.
    /// </summary>
    private static LevelEnter Race => DaroVovaEnter.Instance.curLevelEnter!;

    public void Dispose() => host.Dispose();

    /// <summary>The ring is at 0.</summary>
    [Theory]
    [InlineData(1.5f, 0, true)]
    [InlineData(-1.5f, 8, false)]
    [InlineData(-1.5f, 4, false)]
    public void OnlyABallFromAboveCounts(float from, float speed, bool counts)
    {
        // A rising ball is watched until it is 1 above the ring. That limit needs a speed above 0:
        // the ball of the first case starts 1.5 above and would otherwise end the wait before it
        // falls.
        var player = host.Play();
        var hoop = Race.mPlayer.BaseParts[0].triggers[0];
        var ball = host.Game.World!.Instantiate(Race.mPlayer.BallPrefab, hoop.Transform.Position + new Vector3(0, from, 0)).Get<Ball>()!;
        ball.Object.SetActive(true);
        ball.Throw(new(0, speed, 0));
        // What goes up through the ring must not come down through it.
        player.Until(() => hoop.isTriggered || ball == null || ball.Transform.Position.Y > hoop.Transform.Position.Y + 1 && speed > 0
            || ball.Transform.Position.Y < 2, 5);
        Assert.Equal(counts, hoop.isTriggered);
    }

    [Fact]
    public void ALidOfGlassBreaksAtTheSecondBallAndIsWholeAgainAfterwards()
    {
        var player = host.Play(4);
        var lid = ((BackboardPart)Race.mPlayer.BaseParts[0]).Board.Glass;
        // Each round first finds the lid solid, so the second round also proves that one ball does
        // not break it.
        for (var ball = 1; ball <= 2; ball++)
        {
            Assert.True(lid.Get<Collider>()!.Enabled);
            Drop(lid.Transform.Position + Vector3.UnitY);
            player.Seconds(2.5f);
        }

        Assert.False(lid.Get<Collider>()!.Enabled);
        using (host.World.Use()) host.Game.Reset();
        player.Seconds(0.1f);
        Assert.True(lid.Get<Collider>()!.Enabled);
    }

    /// <summary>There his hands pass the right height between two pictures, in each bounce.</summary>
    [Fact]
    public void TheOtherOneThrowsAlsoOnASlowMachine()
    {
        var page = GamePage.Games.First(static page => page.Name == "hoops");
        using var stage = page.Open(5, rate: 20);
        // Nothing is asserted here: the test passes when the script runs through at this low rate
        // without an exception.
        page.Players["lose"](stage);
        page.Game.Close();
    }

    [Fact]
    public void ABoardComesDownWithTheBoxesBelowIt()
    {
        var player = host.Play(7);
        var part = (BackboardWithStackBox)Race.mPlayer.BaseParts[0];
        // The height is taken after a second of play, so that any settling is not counted as
        // coming down.
        player.Seconds(1);
        var height = part.Board.Transform.Position.Y;
        var box = part.Boxes.Transform[part.Boxes.Transform.ChildCount - 1];
        Assert.Equal(3, part.Boxes.mHeight);
        var ball = Drop(box.Position + new Vector3(0, 0, 1.2f));
        // Replaces the speed that Drop gave: at 8 a second the ball crosses the 1.2 to the box in
        // about 0.15 seconds.
        ball.Get<Body3D>()!.Velocity = new(0, 1, -8);
        player.Seconds(2.5f);
        // The last argument is a tolerance: between 1.8 and 2.2 lower passes.
        Assert.Equal(height - 2, part.Board.Transform.Position.Y, 0.2f);
    }

    /// <summary>The first tap only starts the race.</summary>
    [Fact]
    public void WhoOnlyWatchesLosesAndIsToldOnce()
    {
        var player = host.Play(3);
        player.Press(new Vector2(360, 600));
        Assert.Equal((GameState.Playing, true), (Race.mGameState, Race.mPlayer.mBall != null));
        player.Press(new Vector2(360, 600));
        Assert.True(Race.mPlayer.mBall == null);
        player.Until(() => host.Heard.Count > 0, 120);
        // Time for a second report, which would then show up in the list.
        player.Seconds(2);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void WhoBeginsAgainRightAfterTheLastHoopHasNotWonTheNewRace()
    {
        var player = host.Play();
        player.Press(new Vector2(360, 600));
        // Takes the player past each part without a throw, so the old race is over just before the
        // reset.
        using (host.Game.World!.Use())
            for (var stop = 0; stop < Race.mPlayer.GetPartLengh(); stop++) Race.MoveToNext(false, stop);
        using (host.World.Use()) host.Game.Reset();
        player.Press(new Vector2(360, 600));
        // A win still pending from the old race would have this second to come through.
        player.Seconds(1);
        Assert.Equal(GameState.Playing, Race.mGameState);
        Assert.Empty(host.Heard);
    }

    [Fact]
    public void InANewRaceNobodyIsSadAboutTheLastOne()
    {
        host.Play();
        var rival = Race.mAi.mAnimator.Object;
        var face = rival.Transform.FindDeep("face")!.Get<MeshRenderer>()!;
        var before = face.Mood;
        rival.Feel(Mood.Sad);
        // Makes sure that the mood changes the face at all; otherwise the last check would prove
        // nothing.
        Assert.NotEqual(before, face.Mood);
        using (host.World.Use()) host.Game.Reset();
        Assert.Equal(before, face.Mood);
    }

    [Fact]
    public void WhoIsReadyFirstHasWonEvenIfTheOtherIsRightBehind()
    {
        var player = host.Play();
        player.Press(new Vector2(360, 600));
        // Both finish before any time passes, so only the order of the calls tells who was first.
        using (host.Game.World!.Use())
            foreach (var isAI in new[] { false, true })
                for (var stop = 0; stop < Race.mPlayer.GetPartLengh(); stop++) Race.MoveToNext(isAI, stop);
        player.Until(() => host.Heard.Count > 0, 5);
        Assert.Equal(["Finish True 100"], host.Heard);
    }

    /// <summary>
    /// Lets a ball fall from rest. It is returned so that a test can give it another speed.
    /// </summary>
    private Ball Drop(Vector3 place)
    {
        var ball = host.Game.World!.Instantiate(Race.mPlayer.BallPrefab, place).Get<Ball>()!;
        ball.Object.SetActive(true);
        ball.Throw(default);
        return ball;
    }
}
