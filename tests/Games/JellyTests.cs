/*
 * Plays levels of one game through the client by simulated touches and looks at what the host
 * hears. TestHost opens the level and delivers it, GamePlayer finds pieces, presses and drags
 * them, and the manager's static Instance shows the inner state. The game itself is one static
 * instance, so each run closes it at the end, and what is wanted from the manager is read before
 * that.
 */
using Client.Games;
using DorivUdud;

namespace Tests.Games;

/// <summary>The levels after the first one can be solved as they are meant to be.</summary>
[Collection("client")]
public class JellyTests
{
    /// <summary>
    /// Each move reads "piece turns x": "hook 2 -0.78" presses the turning button of the hook
    /// twice, then drops it at x -0.78 and height 2. Moves run in the given order.
    /// </summary>
    [Theory]
    [InlineData(2, "bowl 2 0")]
    [InlineData(3, "hook 2 -0.78", "block 0 -0.2", "bar 1 1.75", "cube 0 -1.75")]
    public void AGlassCanBeFilled(int level, params string[] moves)
    {
        var game = DorivUdudEnter.Instance;
        using var host = new TestHost(game);
        host.Open(level);
        host.Deliver();
        host.Stage.Frames(10);
        var player = new GamePlayer(host.Stage, game);
        foreach (var move in moves.Select(move => move.Split(' ')))
        {
            var piece = player.Find(move[0]);
            for (var turn = int.Parse(move[1]); turn > 0; turn--)
            {
                // The button is the second child of the parent that holds the piece; the pause
                // lets one turn play out before the next press.
                player.Press(piece.Parent![1]);
                player.Seconds(0.4f);
            }

            player.Drag(piece, new Vector3(float.Parse(move[2]), 2, 0));
            player.Seconds(1.5f);
        }

        player.Until(() => host.Heard.Count > 0, 15, "the end");
        // Gathered before Close, so that a failure can tell where each jelly came to lie.
        var jellies = string.Join(", ", DorivUdudManager.Instance!.tempJellyList.Select(jelly => $"{jelly.Name} at {jelly.Transform.Position} turned {jelly.Transform.Euler.Z:0}"));
        game.Close();
        Assert.True(host.Heard[0] == "Finish True 51", jellies);
    }

    [Fact]
    public void APieceThatIsLetGoBelowTheGlassReturnsToTheTray()
    {
        var game = DorivUdudEnter.Instance;
        using var host = new TestHost(game);
        host.Open();
        host.Deliver();
        host.Stage.Frames(10);
        var player = new GamePlayer(host.Stage, game);
        var piece = player.Find("Slot 1")[0];
        var place = piece.Position;
        player.Drag(piece, new Vector3(1, -3.5f, 0));
        player.Seconds(0.5f);
        Assert.True(Vector3.Distance(place, piece.Position) < 0.01f);
        // Both pieces still count as unused: the failed drop must not consume one.
        Assert.Equal(2, DorivUdudManager.Instance!.interactionObjCount);
        game.Close();
    }
}
