using Client;

namespace Tests.Interface;

[Collection("client")]
public class GalleryTests
{
    [Theory]
    [InlineData("interface")]
    [InlineData("widgets")]
    [InlineData("switches")]
    public void EveryControlCanBeUsed(string name)
    {
        using var stage = new Stage();
        var page = Page.Find(name)!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["try"](stage);
    }
}
