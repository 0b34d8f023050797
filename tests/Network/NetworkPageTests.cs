/*
 * Builds the page "network" on a stage and runs its "try" player; the test passes if nothing
 * throws. ServerInfo is shared, so it is cleared before and after.
 */
using Client;

namespace Tests.Network;

[Collection("client")]
public class NetworkPageTests
{
    [Fact]
    public void ACutLineCanBeTiedAgain()
    {
        Zuz.Script.ServerInfo.Instance.Clear();
        using var stage = new Stage();
        var page = Page.Find("network")!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["try"](stage);
        Zuz.Script.ServerInfo.Instance.Clear();
    }
}
