using Client.Games;
using DiviveZeri.JaroGridWorm;

namespace Tests.Games;

/// <summary>Each level can be solved as it is meant to be.</summary>
[Collection("client")]
public class WormTests
{
    public static IEnumerable<TheoryDataRow<int>> Levels => Enumerable.Range(1, 24).Select(level => new TheoryDataRow<int>(level));

    [Theory]
    [MemberData(nameof(Levels))]
    public void TheWormComesHome(int level)
    {
        using var host = new TestHost(GridWormEnter.Instance);
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(40);
        var player = new GamePlayer(host.Stage, GridWormEnter.Instance);
        foreach (var step in player.Find<GridWormQuibLevel>().solution)
        {
            player.Press(step switch { 'U' => "Up", 'D' => "Down", 'L' => "Left", _ => "Right" });
            player.Seconds(1.2f);
            Assert.Empty(host.Heard);
        }

        player.Until(() => host.Heard.Count > 0, 5, "the end");
        Assert.StartsWith("Finish True", host.Heard[0]);
    }
}
