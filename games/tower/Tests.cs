using Client.Games;
using DiviveZeri.JaroNodeRope;

namespace Tests.Games;

[Collection("client")]
public class TowerTests
{
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 10).Select(level => new TheoryDataRow<int>(level));

    /// <summary>Each level can be solved as it is meant to be, and not by waiting.</summary>
    [Theory]
    [MemberData(nameof(Levels))]
    public void TheTowerReachesTheStage(int level)
    {
        using var host = new TestHost(NodeRopeEnter.Instance);
        var player = Open(host, level);
        player.Seconds(5);
        Assert.Empty(host.Heard);
        TowerPage.Build(player, player.Find<JaroNodeRopeQuibLevel>().solution);
        var joints = player.Find<JaroNodeRopePlayer>().listPoint;
        Assert.True(player.Find<JaroNodeRopePlayer>().isArrived, string.Join(' ', joints.Select(joint => $"{joint.Transform.Position.X:0.0},{joint.Transform.Position.Y:0.0}")));
        player.Until(() => host.Heard.Count > 0, 10, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }

    private static GamePlayer Open(TestHost host, int level)
    {
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(40);
        return new(host.Stage, NodeRopeEnter.Instance);
    }
}
