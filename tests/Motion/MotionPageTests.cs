/*
 * Builds the page found as "motion" in a test world and runs its "try" player; any logged
 * exception whose trace names Client.Gallery.Motion fails the test.
 */
using Client;

namespace Tests.Motion;

public class MotionPageTests
{
    [Fact]
    public void EveryRoomCanBeTried()
    {
        using var stage = new Stage();
        var errors = new List<string>();
        using var _ = Log.Listen(entry =>
        {
            if (entry.Kind == LogKind.Exception && entry.Trace.Contains("Client.Gallery.Motion")) errors.Add(entry.Trace);
        });
        var page = Page.Find("motion")!;
        using (stage.World.Use()) page.Build(stage.World, 1);
        page.Players["try"](stage);
        Assert.Empty(errors);
    }
}
