using Client;

namespace Tests.Publisher;

/// <summary>Pages in Lua, used as a person does.</summary>
[Collection("client")]
public sealed class PageTests
{
    [Theory]
    [InlineData("map")]
    [InlineData("publisher")]
    public void APageInLuaCanBeUsed(string name)
    {
        var device = new Device();
        using var stage = new Stage(new World(device), () => device.Worlds.Step(Stage.FrameTime));
        device.Worlds.Add(stage.World);
        var page = Page.Find(name)!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["try"](stage);
    }
}
