using Client.Games;
using DiviveZeri.JaroHostageRig;

namespace Tests.Games;

[Collection("client")]
public class RigTests
{
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 7).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void TheRightPiecesLiftTheCage(int level)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = Open(host, level);
        foreach (var step in player.Find<SampleQuibLevel>().solution) RigPage.Put(player, step);
        player.Until(() => host.Heard.Count > 0, 15, $"the end; the cage is at {player.Find<Ele_Cage>().Value}");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    /// <summary>The stone falls on the prisoner, the cage comes down, or the fuse burns down.</summary>
    [Theory]
    [InlineData(1, "")]
    [InlineData(2, "Balloon C>Ring 1")]
    [InlineData(4, "Balloon A>Ring 1")]
    [InlineData(6, "Gear C>Axle 1")]
    [InlineData(7, "Balloon A>Ring 1")]
    public void MistakesLose(int level, string step)
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = Open(host, level);
        if (step != "") RigPage.Put(player, step);
        player.Until(() => host.Heard.Count > 0, step == "" ? 40 : 6, "the end");
        Assert.StartsWith("Finish False", host.Heard[0]);
    }

    /// <summary>A magnet holds one of its own kind, lets go, and does not go straight back.</summary>
    [Fact]
    public void MagnetsJoinAndSplit()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = Open(host, 2);
        var (balloon, other, ring) = (Magnet(player, "Balloon A"), Magnet(player, "Balloon B"), Magnet(player, "Ring 1"));
        var post = balloon.otherMagAbsorbed!;
        Assert.Same(balloon, post.otherMagAbsorbed);
        Assert.True(balloon.Load > 10);
        Assert.False(balloon.AbsorbTo(ring));
        balloon.Split();
        Assert.Null(post.otherMagAbsorbed);
        Assert.False(balloon.AbsorbTo(post));
        Assert.False(balloon.AbsorbTo(other));
        ring.magnetType = EMagnet.Pin;
        Assert.False(balloon.AbsorbTo(ring));
        player.Seconds(1.2f);
        Assert.True(post.AbsorbTo(balloon));
    }

    [Fact]
    public void NeighboursTurnAgainstEachOtherOrJam()
    {
        using var host = new TestHost(HostageRigEnter.Instance);
        var player = Open(host, 5);
        Magnet(player, "Gear B").AbsorbTo(Magnet(player, "Axle 1"));
        player.Seconds(0.1f);
        Assert.Equal([2, -2, 2], new[] { "Motor", "Gear B", "Winch" }.Select(Speed));
        var winch = Gear("Winch");
        (winch.rotateSelf, winch.rotateSelfSpeed) = (true, -2);
        player.Seconds(0.1f);
        Assert.Equal([0, 0, 0], new[] { "Motor", "Gear B", "Winch" }.Select(Speed));
        Assert.True(winch.isJammed);

        float Speed(string name) => Gear(name).curSpeed;
        Ele_Gear Gear(string name) => player.Find<SampleQuibLevel>().Transform.FindDeep(name)!.Object.Get<Ele_Gear>()!;
    }

    private static Ele2_Magnet Magnet(GamePlayer player, string name) => player.Find<SampleQuibLevel>().Transform.FindDeep(name)!.Object.Get<Ele2_Magnet>()!;

    private static GamePlayer Open(TestHost host, int level)
    {
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(60);
        return new(host.Stage, HostageRigEnter.Instance);
    }
}
