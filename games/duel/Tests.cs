using Client.Games;
using DiviveZeri.JaroPlatformDuel;
using Kit;

namespace Tests.Games;

[Collection("client")]
public class DuelTests
{
    /// <summary>A held finger fires a fast gun again and again, every other one once.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void AHeldFingerGoesOnOnlyWithAFastGun(int level, bool goesOn)
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, level);
        var place = player.PointOf(new Vector3(0, 9, 12));
        player.Press(place);
        Assert.Equal(1, Flying(bout));
        player.Drag(0.6f, place, place + new Vector2(4, 0));
        Assert.Equal(goesOn, Flying(bout) > 3);

        static int Flying(JaroPlatformDuelQuibLevel bout) => bout.bulletPool!.Object.GetAllBelow<PlatformDuelBullet>().Count();
    }

    /// <summary>The second bullet opens the way, not the first; the third one hits.</summary>
    [Fact]
    public void BricksTakeTwoBullets()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, bout) = Open(host, 4);
        var (wall, foe) = (player.Find<PlatformDuelCubeBrick>(), bout.enemys[0]);
        foreach (var isBroken in new[] { false, true })
        {
            player.Press(wall.Transform.ToWorld(new(0, 1.2f, 0)));
            player.Seconds(0.7f);
            Assert.Equal((true, isBroken), (wall.isPreBreak, wall.isBreak));
            Assert.Equal(FigureState.Standing, foe.figure.State);
        }

        player.Press(foe.figure.Trunk.Transform.ToWorld(new(0, 0.3f, 0)));
        player.Until(() => foe.isDead, 5, "the splash");
    }

    /// <summary>Only the last bout wins the level, and who has won may fall in afterwards.</summary>
    [Fact]
    public void EachBoutIsDecidedOnce()
    {
        using var host = new TestHost(PlatformDuelEnter.Instance);
        var (player, first) = Open(host, 2);
        Drop(first.enemys[0]);
        player.Until(() => first.gameEnd, 3, "the end of the bout");
        Drop(first.player!);
        player.Until(() => player.Find<QuibLevelMgr>().curLevel != first, 5, "the next bout");
        player.Seconds(0.5f);
        Assert.Empty(host.Heard);

        var second = player.Find<QuibLevelMgr>().curLevel!;
        Assert.False(second.player!.isDead);
        Drop(second.enemys[0]);
        player.Seconds(1);
        Assert.False(second.gameEnd);
        Drop(second.player);
        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
        Assert.Equal(1, player.World.Clock.Scale);
    }

    [Fact]
    public void WhoOnlyWaitsIsShotOffInEveryLevel()
    {
        for (var level = 1; level <= 6; level++)
        {
            using var host = new TestHost(PlatformDuelEnter.Instance);
            var (player, _) = Open(host, level);
            player.Until(() => host.Heard.Count > 0, 60, $"the end of level {level}");
            Assert.StartsWith("Finish False", host.Heard[0]);
        }
    }

    private static void Drop(PlatformDuelPlayer duellist) => duellist.figure.Hit(new(260, 40, 0), duellist.figure.Trunk.Transform.Position);

    private static (GamePlayer Player, JaroPlatformDuelQuibLevel Bout) Open(TestHost host, int level)
    {
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(40);
        var player = new GamePlayer(host.Stage, PlatformDuelEnter.Instance);
        return (player, player.Find<QuibLevelMgr>().curLevel!);
    }
}
