using Client;

namespace Tests.Games;

[Collection("client")]
public class TesterPageTests
{
    [Fact]
    public void ATesterCanTellAGameWhatToDo()
    {
        var world = new World();
        world.Device.Worlds.Add(world);
        using var stage = new Stage(world, () => world.Device.Worlds.Step(Stage.FrameTime));
        var page = Page.Find("tester")!;
        using (world.Use()) page.Build(world, 2);
        page.Players["try"](stage);
        DorivUdud.DorivUdudEnter.Instance.Close();
    }
}
