/*
 * Runs the rules and physics of the ball game in a TestHost, or in a bare Stage for the pipe
 * alone. Mostly Play opens a level, a press at Thumb starts it, some time passes and the
 * components are compared with what is expected. Objects are changed inside World.Use(), as the
 * game's own Reset does before it broadcasts. Some tests lean on what stands in a level, so moving
 * a checkpoint, a hammer or a point of the way can upset them.
 */
using ZirezUdode;

namespace Tests.Games;

[Collection("client")]
public class RollingBallTests
{
    private static readonly Vector2 Thumb = new(360, 500);

    [Theory]
    [InlineData(1, "Roll!")]
    [InlineData(2, "Brake!")]
    public void TheHostWordsTheFirstTwoLessons(int level, string lesson)
    {
        var game = ZirezUdodeEnter.Instance;
        // The texts go in before Play, because Greet reads them once, when the level is given its
        // view.
        game.promptStr1 = "Roll!";
        game.promptStr2 = "Brake!";
        using var host = new TestHost(game);
        Assert.Equal(lesson, host.Play(level).World.Find<Kit.GameSigns>()!.Hint);
    }

    [Fact]
    public void WhoeverIsGivenAnotherTryAtOnceCanPlayIt()
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        host.Play();
        host.TryAgainAtOnce();
        Assert.Equal(GameState.Idle, host.Game.World!.Find<GameManager>()!.State);
    }

    [Fact]
    public void TheFifthFallEndsItAndNoneCountsAfterwards()
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        var player = host.Play(3);
        player.Press(Thumb);
        using (player.World.Use())
        {
            var returns = 0;
            EventManager.Instance.AddListener(EventDefine.Resurgence, () => returns++);
            var game = player.Find<GameManager>();
            for (var i = 0; i < 7; i++) game.OnDeductionLife();
            // Falls one to four leave lives and each broadcasts Resurgence; the fifth reaches 0
            // and ends the game instead. Six and seven return early, so CurLife stops at 0 and
            // does not reach -2.
            Assert.Equal((4, 0), (returns, game.curLevel!.CurLife));
        }

        player.Seconds(0.3f);
        Assert.Equal(["Finish False 51"], host.Heard);
        Assert.Equal(BodyKind.Kinematic, player.Find<BallPhysics>().Get<Body3D>()!.Kind);
    }

    [Fact]
    public void WhoeverFallsBeginsAgainAtTheLastCheckpoint()
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        var player = host.Play(3);
        player.Press(Thumb);
        var ball = player.Find<BallPhysics>();
        var arch = player.Find<Resurgence>().Transform;
        // Put right on the checkpoint, the ball needs a moment of simulation before the trigger
        // notes it as LastResurgence. Only then may it be thrown off.
        using (player.World.Use()) ball.Transform.Position = arch.Position + new Vector3(0, 0.6f, 0);
        player.Seconds(0.2f);
        using (player.World.Use()) ball.Transform.Position = arch.Position - 9 * arch.Right;
        player.Until(() => player.Find<GameManager>().curLevel!.CurLife == 4, 5);
        player.Seconds(0.5f);
        Assert.InRange(Vector3.Distance(ball.Transform.Position, arch.Position), 0, 1);
    }

    /// <summary>Many pieces, and neither they nor their walls are felt.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(20)]
    public void ABallRollsOverSeamsAsOverOnePipe(float speed)
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        var player = host.Play(1);
        var ball = player.Find<BallPhysics>();
        using (player.World.Use()) ball.Get<Body3D>()!.Velocity = new(0, 0, speed);
        var height = ball.Transform.Position.Y;
        while (ball.Transform.Position.Z < 16)
        {
            player.Seconds(0.02f);
            Assert.InRange(ball.Transform.Position.Y, height - 0.04f, height + 0.04f);
            Assert.InRange(MathF.Abs(ball.Transform.Position.X), 0, 0.1f);
        }
    }

    [Fact]
    public void ACopyOfAPipeIsAsLong()
    {
        using var stage = new Stage();
        var template = new SceneObject("Pipe", typeof(PipeShort));
        template.Get<PipeShort>()!.NodeNum = 3;
        new SceneObject("pipe", typeof(PointComponent)).Transform.SetParent(template.Transform);
        var pipe = stage.World.Instantiate(template);
        stage.Frames();
        // NodeNum 3 means the segment and two copies. A copy of the pipe arrives with all three,
        // and its stored pipeList lets SplicePipe clear two before adding two; without that list
        // it would have five.
        Assert.Equal((3, 3), (pipe.Transform.ChildCount, stage.World.Instantiate(pipe).Transform.ChildCount));
    }

    [Fact]
    public void AFastBallDoesNotTripWhereAPipeEndsInABridge()
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        var player = host.Play(5);
        player.Press(Thumb);
        var ball = player.Find<BallPhysics>();
        var way = player.Find<Level>().Way;
        using (player.World.Use())
        {
            ball.Transform.Position = way[38] + new Vector3(0, 0.5f, 0);
            ball.Get<Body3D>()!.Velocity = Vector3.Normalize(way[39] - way[38]) * 20;
        }

        // A quarter of a second at speed 20, about 5 units, checked at each frame: a seam that
        // catches the ball would show as a jump in its upward speed.
        for (var frame = 0; frame < 15; frame++)
        {
            player.Seconds(1 / 60f);
            Assert.InRange(ball.velocity.Y, -20, 2);
        }
    }

    [Theory]
    [InlineData(250, 0, 2)]
    [InlineData(-250, 5, 30)]
    public void AtFullSpeedSwipesOnlyBrake(float swipe, float least, float most)
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        var player = host.Play(1);
        player.Press(Thumb);
        var body = player.Find<BallPhysics>().Get<Body3D>()!;
        using (player.World.Use()) body.Velocity = new(0, 0, 24);
        player.Seconds(0.04f);
        var before = body.Velocity.Z;
        player.Drag(0.1f, Thumb, Thumb + new Vector2(0, swipe));
        // Air takes a little in any case.
        Assert.InRange(before - body.Velocity.Z, least, most);
    }

    [Fact]
    public void HammersWaitForTheFirstTouch()
    {
        using var host = new TestHost(ZirezUdodeEnter.Instance);
        var player = host.Play(8);
        var hammer = player.Find<Hammer>();
        var rest = hammer.Transform.Rotation;
        player.Seconds(1);
        Assert.InRange(Rotation.Angle(rest, hammer.Transform.Rotation), 0, 0.1f);
        player.Press(Thumb);
        player.Seconds(0.3f);
        // With Hammer's defaults, 0.3 seconds give 62 * sin(0.3 / 2.4 * 2π), about 44 degrees,
        // well inside the range.
        Assert.InRange(Rotation.Angle(rest, hammer.Transform.Rotation), 5, 90);
    }
}
