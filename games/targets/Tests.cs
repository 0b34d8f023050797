/*
 * Plays each carousel level twice on one stage: first with the page's winning player, which must
 * win, then rebuilt and tapped blindly at one spot until a result is there.
 */
using Client.Games;
using Kesh;

namespace Tests.Games;

[Collection("client")]
public class TargetsTests
{
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8)]
    public void ALevelIsWonByTappingWhatIsWanted(int level)
    {
        var page = GamePage.Games.First(page => page.Name == "targets");
        using var stage = page.Open(level);
        var world = stage.World;
        page.Players["win"](stage);
        Assert.True(GameHost.Of(world).HasWon);

        // Whoever taps the same place again and again runs out of darts.
        using (world.Use()) page.Build(world, level);
        stage.Until(() => page.Game.State() == GAME_STATE.PLAYING);
        var player = new GamePlayer(stage, page.Game);
        while (GameHost.Of(world).HasWon is null)
        {
            player.Press(new System.Numerics.Vector2(360, 640));
            player.Seconds(0.3f);
        }

        // Level 1 has a single floor with nothing but wanted balloons, so blind tapping may win
        // it.
        if (level > 1) Assert.False(GameHost.Of(world).HasWon);
        page.Game.Close();
    }
}
