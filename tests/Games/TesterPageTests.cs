/*
 * Builds the tester page, runs its "try" player and closes the world, which must be gone from the
 * device's list after one more frame.
 */
using Client;

namespace Tests.Games;

[Collection("client")]
public class TesterPageTests
{
    [Fact]
    public void ATesterCanTellAGameWhatToDoUntilHeLeaves()
    {
        var world = new World();
        world.Device.Worlds.Add(world);
        using var stage = new Stage(world, world.Device.Worlds.Step);
        var page = Page.Find("tester")!;
        using (world.Use()) page.Build(world, 2);
        page.Players["try"](stage);
        world.Close();
        stage.Frames(1);
        Assert.Equal(0, world.Device.Worlds.Count);
    }
}
