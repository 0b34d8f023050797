using Client.Games;

namespace Tests.Games;

[Collection("client")]
public sealed class BoxerFightTests
{
    /// <summary>Nobody wins all the time, but who runs at them and draws circles hardly ever loses three times.</summary>
    [Theory, InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8), InlineData(9), InlineData(10)]
    public void EachFightIsWonByRunningAtThemAndDrawing(int level) => Assert.True(IsWon(level) || IsWon(level) || IsWon(level));

    private static bool IsWon(int level)
    {
        var (world, page) = (new World(), GamePage.Games.First(page => page.Name == "boxer"));
        world.Device.Worlds.Add(world);
        using (world.Use()) page.Build(world, level);
        using var stage = new Stage(world, () => world.Device.Worlds.Step(Stage.FrameTime));
        try
        {
            page.Players["win"](stage);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
        finally
        {
            page.Game.Close();
        }
    }
}
