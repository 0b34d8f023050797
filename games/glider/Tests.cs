using Client.Games;
using PathGlider;

namespace Tests.Games;

[Collection("client")]
public class GliderTests
{
    private static Vector2 Tip(GamePlayer player) => player.Find<Kit.Pen>().Tip;

    /// <summary>Wherever the finger comes down the way begins at the handle, and it stops at candy floss until one comes back.</summary>
    [Fact]
    public void NoWayLeadsThroughCandyFloss()
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play(4);
        var start = player.Find<LevelBehaviour>().StartPos;
        var screen = host.World.Device.Worlds;
        screen.PointerDown(player.PointOf(new Vector3(-2.7f, 3, 0)));
        player.Seconds(0.1f);
        Assert.Equal(start, player.Find<Kit.Pen>().Points[0]);
        Go(0.6f, 3);
        Assert.True(Tip(player).X < -1.8f, $"{Tip(player)}");
        Go(-2.4f, 0.5f);
        Assert.True(Tip(player).Y > 2.5f, "It goes on only where it was stopped.");
        Go(-2.2f, 3);
        Go(-2.6f, 1);
        Assert.Equal(1, Tip(player).Y, 0.1f);
        screen.PointerUp(default);

        void Go(float x, float y)
        {
            screen.PointerMove(player.PointOf(new Vector3(x, y, 0)));
            player.Seconds(0.1f);
        }
    }

    /// <summary>Both try again and a new flight begin with everything in its place.</summary>
    [Fact]
    public void AResetHangsHimUpAgain()
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play(2);
        var hips = player.Find<RoleBehaviour>().GetBelow<Body3D>()!.Transform;
        var home = hips.Position;
        player.Draw([new(-2, 2), new(0, 1)]);
        player.Until(() => player.Find<WorldManager>().CurGameState == EGameState.Over, 5, "the saw");
        PathGliderEnter.Instance.Reset();
        player.Seconds(1.5f);
        Assert.Empty(host.Heard);
        Assert.True(Vector3.Distance(home, hips.Position) < 0.25f, $"{hips.Position} instead of {home}");
        player.Draw(player.Find<LevelBehaviour>().answer);
        player.Until(() => host.Heard.Count > 0, 12, "the landing");
        Assert.Equal("Finish True 51", host.Heard[0]);
    }

    [Fact]
    public void WhoWasHungUpAgainDanglesHoweverLowHeFlies()
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play(2);
        var acrobat = player.Find<RoleBehaviour>();
        using (player.World.Use()) acrobat.TriggerDead();
        player.Find<WorldManager>().ResetBattle();
        player.Seconds(1);
        using (player.World.Use()) acrobat.StartReady();
        var hips = acrobat.GetBelow<Body3D>()!;
        hips.Transform.Position = hips.Transform.Position with { Y = -9 };
        player.Seconds(0.1f);
        Assert.Equal(BodyKind.Dynamic, hips.Kind);
    }

    /// <summary>Also to the left, where he is turned so that one sees his face.</summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(8, -2)]
    public void HeSwingsBelowTheHandle(int level, float to)
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play(level);
        var hips = player.Find<RoleBehaviour>();
        var handle = player.Find<HandleBehaviour>().Transform;
        player.Draw([new(-to, 5), new(to, 5)]);
        player.Until(() => MathF.Abs(hips.Place.X - handle.Position.X) > 0.4f, 2, "the swing");
    }

    /// <summary>A fast handle passes several points in one step, and lands exactly on the last.</summary>
    [Fact]
    public void TheHandleEndsWhereTheWayEnds()
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play(1);
        player.Find<PlayerController>().mMoveSpeed = 60;
        player.Draw([new(-2, 3), new(2, 3.5f)]);
        player.Seconds(0.5f);
        var handle = player.Find<HandleBehaviour>();
        Assert.True(handle.IsBroken);
        Assert.True(Vector3.Distance(new(2, 3.5f, 0), handle.Transform.Position) < 0.05f, $"{handle.Transform.Position}");
    }

    /// <summary>Often several of his limbs splash into the cake at once: with each the cream would begin to rise anew, from where it had come to.</summary>
    [Fact]
    public void HeLandsOnlyOnce()
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play();
        player.Draw(player.Find<LevelBehaviour>().answer);
        player.Until(() => PathGliderEnter.Instance.IsWon, 12, "the landing");
        using (player.World.Use()) Assert.False(player.Find<PlayerController>().OnTriggerDestination());
    }

    /// <summary>The first cake is not the end; a reset leads back to the first flight.</summary>
    [Fact]
    public void LateLevelsLeadToACakeAndBack()
    {
        using var host = new TestHost(PathGliderEnter.Instance);
        var player = host.Play(8);
        var flow = player.Find<WorldManager>();
        var first = flow.Flight;
        for (var round = 0; round < 2; round++)
        {
            player.Draw(first.answer);
            player.Until(() => flow.IsOnWayBack && flow.CurGameState == EGameState.Drawing, 12, "the way back");
            Assert.Empty(host.Heard);
            if (round == 1) break;
            flow.ResetBattle();
            player.Seconds(0.6f);
            Assert.Same(first, flow.Flight);
        }

        player.Draw(flow.Flight.answer);
        player.Until(() => host.Heard.Count > 0, 12, "the end");
        Assert.Equal("Finish True 51", host.Heard[0]);
    }
}
