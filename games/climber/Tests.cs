/*
 * Plays levels of the climbing game in a test host and checks its rules by what the snake and the
 * level report afterwards. Most tests open a TestHost on VoduduvIdevarEnter.Instance and call
 * Begin, which leaves the finger down at Thumb, so that their drags go on from there. A rule is
 * then provoked by a drag, by waiting, or by setting the state directly. FlyScore is set, and
 * CutSnake, SnakeGrow and SetSnake are called, inside World.Use().
 */
using Client.Games;
using VoduduvIdevar;

namespace Tests.Games;

/// <summary>
/// The tests work on the one VoduduvIdevarEnter.Instance. Classes of the same xUnit collection
/// don't run in parallel, which keeps two of them from playing it at once.
/// </summary>
[Collection("client")]
public class ClimberTests
{
    /// <summary>
    /// The need doesn't simply rise with length: seven parts need five supports, eight only four.
    /// The rows on either side of that drop hold it in place.
    /// </summary>
    [Theory]
    [InlineData(3, 3)]
    [InlineData(7, 5)]
    [InlineData(8, 4)]
    [InlineData(9, 5)]
    [InlineData(20, 10)]
    public void ALongSnakeNeedsMoreSupport(int parts, int support) => Assert.Equal(support, Snake.SupportFor(parts));

    /// <summary>A much longer one lies in a heap, and how soon that is drawn out is a whim.</summary>
    [Fact]
    public void OnlyALongerSnakeLiftsItsHeadHigher() => Assert.InRange(Lift(4), Lift(0) + 1.3f, 10);

    [Fact]
    public void SupportIsThatOfItsPartsWhereverItHasBeen()
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 6);
        var snake = player.Find<Snake>();
        foreach (var way in new Vector2[] { new(80, 40), new(-80, 20), new(0, -80), new(60, 60) })
        {
            // The total that the snake holds is compared with a fresh sum over its parts after
            // each way, so an error left by one drag shows before the next.
            player.Drag(1.5f, Thumb, Thumb + way);
            Assert.Equal(player.World.FindAll<SnakePart>().Sum(part => part.connectCount), snake.contactGroundBodyCount);
        }
    }

    [Fact]
    public void WhatAScriptAddsLaterMovesAsWell()
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 1);
        player.Seconds(0.1f);
        // The wheel is made after the level has already run for a while, so it moves only if
        // scripts are picked up later than at the start.
        var wheel = player.World.Create<AutoRotate>("Wheel");
        player.Seconds(0.1f);
        Assert.False(wheel.Transform.Rotation.IsIdentity);
    }

    [Fact]
    public void AMealInFlightMakesItLonger()
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 1);
        var snake = player.Find<Snake>();
        using (player.World.Use()) snake.FlyScore = 8;
        Assert.True(snake.isFly);
        // Eight points last five seconds, so about 2.5 seconds pass until four are left. Two more
        // make six, and 6 / 8 * 5 = 3.75 seconds: still flying after 3.6, down after 3.9.
        player.Until(() => snake.FlyScore <= 4, 6);
        using (player.World.Use()) snake.FlyScore += 2;
        // Six of eight are left, of five seconds.
        player.Seconds(3.6f);
        Assert.True(snake.isFly);
        player.Seconds(0.3f);
        Assert.False(snake.isFly);
    }

    [Theory]
    [InlineData(0, 85)]
    [InlineData(-85, 0)]
    [InlineData(60, 60)]
    public void WhoeverFliesStaysInThePicture(float x, float y)
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 5);
        var snake = player.Find<Snake>();
        using (player.World.Use()) snake.FlyScore = 8;
        // The last point is only a hundredth further out, 85.85 instead of 85, so the finger
        // practically rests while the snake keeps pushing towards the border.
        player.Drag(4.5f, Thumb, Thumb + new Vector2(x, y), Thumb + new Vector2(x, y) * 1.01f);
        var head = player.PointOf(snake.HeadNode.Place);
        Assert.InRange(head.X, 20, 700);
        Assert.InRange(head.Y, 100, 1200);
    }

    [Fact]
    public void AHotPlateBurnsTheNoseInFlightAsWell()
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 8);
        var snake = player.Find<Snake>();
        using (player.World.Use()) snake.FlyScore = snake.flyNeedScore;
        // It rises first, to the right, and is then steered down, nose first.
        player.Drag(0.6f, Thumb, Thumb + new Vector2(60, 60));
        player.Drag(2, Thumb, Thumb + new Vector2(10, -80));
        Assert.Equal(Loss.Burnt, player.Find<LevelGameController>().Loss);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyWingsGetThroughSteam(bool flies)
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 5);
        if (flies)
            using (player.World.Use()) player.Find<Snake>().FlyScore = 8;
        player.Drag(2, Thumb, Thumb + new Vector2(80, 30));
        Assert.Equal(flies ? Loss.None : Loss.Burnt, player.Find<LevelGameController>().Loss);
    }

    [Theory]
    [InlineData(5, false)]
    [InlineData(2, true)]
    public void OnlyACutAtTheNeckIsTheEnd(int index, bool isLost)
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 1);
        var snake = player.Find<Snake>();
        // The index is also the number of parts that remain: a cut at 5 leaves five and play goes
        // on, a cut at 2 leaves two and ends the game with one message to the host.
        using (player.World.Use()) snake.CutSnake(index);
        player.Seconds(2);
        Assert.Equal((index, isLost), (snake.spineList.Count, snake.isDead));
        Assert.Equal(isLost ? ["Finish False 51"] : [], host.Heard);
    }

    [Fact]
    public void WhoStaysBelowIsCaughtByTheCook()
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 3);
        var level = player.Find<LevelGameController>();
        Assert.InRange(level.CookIsAway, 60, 90);
        // The wait is cut to two seconds: nothing may be heard after 1.5, and the loss must be
        // there after 3.5.
        level.CookIsAway = 2;
        player.Seconds(1.5f);
        Assert.Empty(host.Heard);
        player.Seconds(2);
        Assert.Equal(Loss.Caught, level.Loss);
        Assert.Equal(["Finish False 51"], host.Heard);
    }

    [Fact]
    public void EachTrayGoesToThePlaceOfTheNext()
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        // Begin isn't used here, as the places have to be noted before the finger goes down. The
        // first tray must then reach the starting places of the others in turn, and its own again
        // after the last.
        var player = host.Play(6);
        var lift = player.Find<CapsuleElevator>();
        var places = lift.capsuleList.Select(tray => tray.Position).ToArray();
        player.Until(() => player.Find<LevelGameController>().canControl, 5);
        player.Press(Thumb);
        foreach (var place in new[] { 1, 2, 3, 0, 1 }) player.Until(() => Vector3.Distance(lift.capsuleList[0].Position, places[place]) < 0.1f, 12);
    }

    [Theory]
    [InlineData(0.96f)]
    [InlineData(0.98f)]
    [InlineData(1.02f)]
    [InlineData(1.04f)]
    public void SlightlyDifferentBodiesReachTheLastCakeOnceTheyAreShort(float size)
    {
        var page = GamePage.Games.First(static page => page.Name == "climber");
        using var stage = page.Open(10);
        stage.Until(() => page.Game.World?.Find<Snake>() != null);
        var world = page.Game.World!;
        var snake = world.Find<Snake>()!;
        // Both values are changed before SetSnake is called. There is no assertion at the end: the
        // test fails by an exception from the winning player, and the page is closed even then.
        snake.colliderMaxRadius *= size;
        snake.speed *= size;
        using (world.Use()) snake.SetSnake();
        try
        {
            page.Players["win"](stage);
        }
        finally
        {
            page.Game.Close();
        }
    }

    private static readonly Vector2 Thumb = new(360, 200);

    private static GamePlayer Begin(TestHost host, int level)
    {
        var player = host.Play(level);
        player.Until(() => player.Find<LevelGameController>().canControl, 5);
        player.Press(Thumb);
        return player;
    }

    /// <summary>How high it gets in six seconds, where nothing is above it.</summary>
    private static float Lift(int meals)
    {
        using var host = new TestHost(VoduduvIdevarEnter.Instance);
        var player = Begin(host, 4);
        var snake = player.Find<Snake>();
        var highest = 0f;
        var frames = 0;
        // The length is worked out before the meals, since the parts may appear only some time
        // after SnakeGrow; the wait below relies on it.
        var parts = snake.spineList.Count + meals;
        using (player.World.Use())
            for (var i = 0; i < meals; i++) snake.SnakeGrow();
        player.Until(() => snake.spineList.Count == parts, 5);
        Assert.Equal(Snake.SupportFor(parts), snake.minContactGroundBodyCount);
        // They lie down first.
        player.Seconds(2);
        // The finger rests for four frames and then pulls straight up by 80. The height is taken
        // each time the finger's place is asked for, until more than 360 frames are counted, six
        // seconds at 60 a second.
        player.Follow(() =>
        {
            highest = MathF.Max(highest, snake.HeadNode.Place.Y);
            return frames++ < 4 ? Thumb : Thumb + new Vector2(0, 80);
        }, () => frames > 360);
        return highest;
    }
}
