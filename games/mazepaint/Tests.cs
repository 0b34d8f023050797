/*
 * Plays the maze through a test host: real drags go in, and the count of swipes, the ball's place
 * and the messages that the host has heard are checked. Most tests call host.Play first and then
 * steer with Swipe, which returns when the ball is Idle again.
 */
using Client.Games;
using DiviveZeri.Doderezorar;

namespace Tests.Games;

/// <summary>
/// The tests share static instances of the game and its entry; within one collection xUnit runs
/// them one after another.
/// </summary>
[Collection("client")]
public sealed class MazePaintTests : IDisposable
{
    private readonly TestHost host = new(DoderezorarEnter.Instance);

    private static DoderezorarGame Level => DoderezorarGame.Instance!;

    public void Dispose() => host.Dispose();

    /// <summary>
    /// Sides of equal length go to the vertical, and even a tiny offset has a direction: the least
    /// length is the business of ReadSwipe, not of ToDirection.
    /// </summary>
    [Theory]
    [InlineData(3, -3, Direction.Down)]
    [InlineData(-3, 3, Direction.Up)]
    [InlineData(-5, 1, Direction.Left)]
    [InlineData(0.00001f, 0, Direction.Right)]
    [InlineData(0, 0, Direction.None)]
    public void TheLongerSideOfASwipeDecides(float x, float y, Direction way) => Assert.Equal(way, DirectionUtils.ToDirection(new(x, y)));

    [Fact]
    public void TheHostCanWordTheHint()
    {
        // Has to be set before the level is played, because UIRoot copies the words in OnStart.
        DoderezorarEnter.Instance.promptStr2 = "Colour it all";
        host.Play(3);
        Assert.Equal("Colour it all", Level.m_UIRoot.m_NormalMessage.GetBelow<Text>(true)!.Content);
    }

    [Fact]
    public void OnlyALevelThatIsThereEndsAndItCanBeginAnewAfterwards()
    {
        host.Open();
        DoderezorarEnter.Instance.Win();
        Assert.Empty(host.Heard);
        host.Deliver();
        host.Stage.Frames(5);
        DoderezorarEnter.Instance.Fail();
        // The reset lets the same level report a second end, so both Fail and the later Win are
        // heard.
        using (host.Game.World!.Use()) Level.GameReset();
        DoderezorarEnter.Instance.Win();
        host.Stage.Frames(2);
        Assert.Equal(["Finish False 51", "Finish True 51"], host.Heard);
    }

    [Theory]
    [InlineData(3, "Finish True 51")]
    [InlineData(2, "Finish False 51")]
    public void TheLastSwipeMayBeTheOneThatWins(int swipes, string outcome)
    {
        var player = host.Play();
        Level.MoveCount = swipes;
        foreach (var way in new Vector2[] { new(0, -1), new(1, 0), new(0, 1) }.Take(swipes)) Swipe(player, way);
        player.Seconds(4);
        Assert.Equal([outcome], host.Heard);
    }

    [Fact]
    public void ASwipeAtTheWallBesideItCostsNothingAndOneThatComesEarlyWaits()
    {
        var player = host.Play();
        Swipe(player, new(-1, 0));
        Assert.Equal(7, Level.MoveCount);
        // Both in the time that the first way takes.
        Level.m_Player.m_MoveSpeed = 4;
        player.Drag(0.05f, new(360, 300), new Vector2(360, 200));
        player.Drag(0.05f, new(360, 300), new Vector2(460, 300));
        player.Seconds(2);
        // From 7, two ways are charged and the bump is not. Down 2 and right 4 take 0.5 s and 1 s
        // at speed 4, which fits into the 2 s.
        Assert.Equal((5, new Vector3(4, -2, 0)), (Level.MoveCount, Vector3.Round(Level.m_Player.Transform.Position)));
    }

    /// <summary>On a slow machine all of it comes at once.</summary>
    [Fact]
    public void NoSwipeIsTooQuick()
    {
        host.Play();
        var finger = host.World.Device.Worlds;
        finger.PointerDown(new(360, 300));
        finger.PointerMove(new(360, 250));
        finger.PointerUp(new(360, 200));
        host.Stage.Seconds(1);
        Assert.Equal(6, Level.MoveCount);
    }

    [Fact]
    public void AFastBallMissesNoTile()
    {
        var player = host.Play();
        // Even 0.01 s is a way of 4 here, so the tiles between must come from the sweep.
        Level.m_Player.m_MoveSpeed = 400;
        foreach (var way in new Vector2[] { new(0, -1), new(1, 0), new(0, 1) }) Swipe(player, way);
        Assert.True(Level.IsAllGroundTrigged());
    }

    [Fact]
    public void ASoundIsHeardAgainOnlyAfterItsPause()
    {
        host.Play();
        var sounds = Level.m_Audios;
        Assert.True(sounds.Play(GameAudios.BallMove) > 0);
        // Within the pause the answer is 0, as it is for the index -1; StopAll ends the pause.
        Assert.Equal((0, 0), (sounds.Play(GameAudios.BallMove), sounds.Play(-1)));
        sounds.StopAll();
        Assert.True(sounds.Play(GameAudios.BallMove) > 0);
    }

    private static void Swipe(GamePlayer player, Vector2 way)
    {
        // Upwards is positive, so (0, -1) drags from 300 to 200 and sends the ball down.
        player.Drag(0.1f, new(360, 300), new Vector2(360, 300) + way * 100);
        player.Until(() => Level.m_Player.State == PlayerState.Idle);
    }
}
