/*
 * Plays single levels of the shield game to their end with one drawn line, and compares the result
 * with what is expected of that line. The level is opened through its page, and the line is
 * dragged as a player would do it.
 */
using Client.Games;
using Kesh;

namespace Tests.Games;

[Collection("client")]
public class ShieldLineTests
{
    /// <summary>A good line for each level, and a lazy one.</summary>
    [Theory]
    [InlineData(2, true, "-1.5 -3.5, -1.3 -2, -0.6 -1.1, 0.6 -1.1, 1.3 -2, 1.5 -3.5")]
    [InlineData(2, false, "-1.5 -1, 1.5 -1")]
    [InlineData(3, true, "-1.5 -3.6, -1.45 -1.2, -0.8 -0.35, 0.8 -0.35, 1.45 -1.2, 1.5 -3.6")]
    [InlineData(3, false, "-0.8 0, 0.8 0")]
    [InlineData(5, true, "-2.6 -3.6, -2.4 -1.7, 0 -1.1, 2.4 -1.7, 2.6 -3.6")]
    [InlineData(5, false, "-2.5 -1, -0.7 -1")]
    public void ALevelIsWonByAGoodLineOnly(int level, bool wins, string line)
    {
        var page = GamePage.Games.First(page => page.Name == "shieldline");
        using var stage = page.Open(level);
        stage.Until(() => page.Game.State() == GAME_STATE.PLAYING);
        stage.Frames(10);

        var player = new GamePlayer(stage, page.Game);
        // The lines are written in places of the world, but a drag needs points of the stage, so
        // each is converted.
        Vector2[] way = [.. from point in line.Split(", ") let at = point.Split(' ')
            select player.PointOf(new Vector3(float.Parse(at[0]), float.Parse(at[1]), 0))];
        player.Drag(1, way);
        var host = GameHost.Of(stage.World);
        stage.Until(() => host.HasWon != null, 15);
        // Kept before the game is closed, so that a failed check doesn't leave it open.
        var hasWon = host.HasWon;
        page.Game.Close();
        Assert.Equal(wins, hasWon);
    }
}
