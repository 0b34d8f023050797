using Client;

namespace Tests.Interface;

public class GalleryTests
{
    [Fact]
    public void EveryControlCanBeUsed()
    {
        using var stage = new Stage();
        var page = Page.Find("interface")!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["try"](stage);
    }
}
