/*
 * Builds the "physics" page in a stage's world, then lets the page's own "try" player drive it.
 */
using Client;

namespace Tests.Physics;

[Collection("client")]
public class PlaygroundTests
{
    [Fact]
    public void ToysAreThrownAndSmashedWithAFinger()
    {
        using var stage = new Stage();
        var page = Page.Find("physics")!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["try"](stage);
    }
}
