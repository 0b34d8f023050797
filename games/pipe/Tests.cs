/*
 * Plays gardens of the pipe game in a test host, pressing pieces by name and letting time pass.
 * The tests check that stored solutions finish a garden, that water fills and leaves a chain of
 * pieces in order, that quick presses add up, and that a tree loses its connection again.
 */
using BriskShuiGuanNew;
using Client.Games;

namespace Tests.Games;

[Collection("client")]
public class PipeTests
{
    public static TheoryData<int> Gardens => [.. Enumerable.Range(1, GamePage.Games.First(page => page.Name == "pipe").Levels)];

    [Theory, MemberData(nameof(Gardens))]
    public void EveryGardenBloomsByItsOwnTaps(int level)
    {
        using var host = new TestHost(BriskShuiGuanNewEnter.Instance);
        var player = host.Play(level);
        // Each word is a row and each character a column, whose digit is the number of presses:
        // '3' runs for '0', '1' and '2', while '0' presses nothing. Piece names count from 1.
        foreach (var (row, taps) in player.Find<TurnBudget>().Solution.Split(' ').Index())
            for (var column = 0; column < taps.Length; column++)
                for (var tap = '0'; tap < taps[column]; tap++) player.Press($"Piece {row + 1} {column + 1}");
        player.Until(() => host.Heard.Count > 0, 12, $"the end of garden {level}");
        Assert.Equal("Finish True 51", host.Heard[0]);
    }

    /// <summary>In the first garden it runs up on the right and along the top before anything is turned.</summary>
    [Fact]
    public void WaterRunsFromPieceToPieceAndLeavesThemWhenItIsCutOff()
    {
        using var host = new TestHost(BriskShuiGuanNewEnter.Instance);
        var player = host.Play(1);
        headofrays[] way = [.. new[] { "2 3", "1 3", "1 2", "1 1" }.Select(place => player.Find($"Piece {place}/Head").Get<headofrays>()!)];
        var filled = new List<int>();
        player.Until(() =>
        {
            // A piece is noted the first time it is seen full, so the list holds the order of
            // filling.
            for (var i = 0; i < way.Length; i++)
                if (way[i].waterpath.GetEntirely() && !filled.Contains(i)) filled.Add(i);
            return filled.Count == way.Length;
        }, 5, "a full pipe");
        Assert.Equal([0, 1, 2, 3], filled);

        player.Press("Piece 2 3");
        player.Seconds(1);
        Assert.All(way, piece => Assert.False(piece.waterinthis || piece.waterpath.radius > 0));
        player.Press("Piece 2 3");
        player.Seconds(2);
        Assert.All(way, piece => Assert.True(piece.waterpath.GetEntirely()));
    }

    [Fact]
    public void QuickTapsAddUpToWholeTurns()
    {
        using var host = new TestHost(BriskShuiGuanNewEnter.Instance);
        var player = host.Play(1);
        var piece = player.Find("Piece 4 1");
        var before = piece.Euler.Y;
        player.Press(piece);
        player.Press(piece);
        player.Seconds(0.5f);
        // The remainder keeps the expected angle below 360: a piece that starts at 270 must end at
        // 90.
        Assert.Equal((before + 180) % 360, piece.Euler.Y, 0.01f);
    }

    [Fact]
    public void ATreeWithersWhenItsWaterIsCutOffBeforeTheOthersBloom()
    {
        using var host = new TestHost(BriskShuiGuanNewEnter.Instance);
        var player = host.Play(3);
        var trees = player.Find<checker>();
        Assert.Equal(2, trees.nooftrees);
        var taps = player.Find<TurnBudget>().Solution.Split(' ');
        string? last = null;
        // Solves the garden press by press until one tree is connected. The count is checked
        // between pieces, not between presses, so a piece gets its full number of taps. The piece
        // pressed last is kept, because one more turn of it should cut the water.
        for (var row = 0; row < taps.Length && trees.connectingtrees == 0; row++)
            for (var column = 0; column < taps[row].Length && trees.connectingtrees == 0; column++)
                for (var tap = '0'; tap < taps[row][column]; tap++)
                {
                    player.Press(last = $"Piece {row + 1} {column + 1}");
                    player.Seconds(1.5f);
                }

        Assert.Equal(1, trees.connectingtrees);
        player.Press(last!);
        player.Seconds(1.5f);
        Assert.Equal(0, trees.connectingtrees);
        Assert.Empty(host.Heard);
    }
}
