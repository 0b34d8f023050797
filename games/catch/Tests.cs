/*
 * Plays a catch level to its end four times in one world: once with the page's "win" player, then
 * with a finger held down at the left, in the middle and at the right. Open builds the level anew
 * before each round and waits until the game is playing.
 */
using Client.Games;
using Kesh;

namespace Tests.Games;

[Collection("client")]
public class CatchTests
{
    /// <summary>Whoever goes where things fall wins; whoever stands still loses, wherever that is.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8), InlineData(9), InlineData(10)]
    public void ALevelIsWonByRunningOnly(int level)
    {
        var page = GamePage.Games.First(page => page.Name == "catch");
        var world = new World();
        world.Device.Worlds.Add(world);
        using var stage = new Stage(world, world.Device.Worlds.Step);
        var host = GameHost.Of(world);
        Open();
        page.Players["win"](stage);
        // What shakes in the basket is not caught again.
        Assert.Equal(5, page.Game.World!.Find("Basket")!.GetAllBelow<GameLuaBehaviour>().Length);
        foreach (var place in (float[])[60, 360, 620])
        {
            Open();
            stage.World.Device.Worlds.PointerDown(new(place, 300));
            // HasWon is null while the round is undecided, and Assert.False rejects null too, so
            // running out of time fails the test.
            stage.Until(() => host.HasWon != null, 60);
            stage.World.Device.Worlds.PointerUp(new(place, 300));
            Assert.False(host.HasWon);
        }

        page.Game.Close();

        void Open()
        {
            using (world.Use()) page.Build(world, level);
            stage.Until(() => page.Game.State() == GAME_STATE.PLAYING);
        }
    }
}
