using Client.Games;
using DiviveZeri.ZoraZav.PullRope;

namespace Tests.Games;

[Collection("client")]
public class RopeFishTests
{
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 11).Select(level => new TheoryDataRow<int>(level));

    /// <summary>Each maze can be solved as it is meant to be, and not by waiting.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void TheFishFindsItsWayOut(int level)
    {
        using var host = new TestHost(RopeFishEnter.Instance);
        var player = Open(host, level);
        player.Seconds(8);
        Assert.Empty(host.Heard);
        RopeFishPage.Pull(player, player.Find<PRLevel>().solution);
        player.Until(() => host.Heard.Count > 0, 25, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    private static GamePlayer Open(TestHost host, int level)
    {
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(40);
        return new(host.Stage, RopeFishEnter.Instance);
    }
}
