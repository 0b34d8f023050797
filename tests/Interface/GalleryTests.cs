/*
 * Builds each gallery page that has a "try" player in a world of its own, lets that player use it,
 * then closes the world and checks that the device holds no world and no exception was logged.
 * Scripts and server data are shared state, so they are reset before and after each case.
 */
using Client;
using Zuz.Script;

namespace Tests.Interface;

/// <summary>Uses every page as a person would.</summary>
[Collection("client")]
public sealed class GalleryTests : IDisposable
{
    public GalleryTests() => Forget();

    public static TheoryData<string> Names => [.. Page.All.Where(page => page.Players.ContainsKey("try")).Select(page => page.Name)];

    [Theory, MemberData(nameof(Names))]
    public void APageCanBeUsedAndLeavesNothingBehind(string name)
    {
        var device = new Device();
        using var errors = new LogProbe();
        using (var stage = new Stage(new World(device), device.Worlds.Step))
        {
            device.Worlds.Add(stage.World);
            var page = Page.Find(name)!;
            using (stage.World.Use()) page.Build(stage.World, 1);
            page.Players["try"](stage);
            stage.World.Close();
            // The closed world is given one more frame before the device's worlds are counted.
            stage.Frames(1);
        }

        Assert.Equal(0, device.Worlds.Count);
        Assert.DoesNotContain(errors.Entries, entry => entry.Kind == LogKind.Exception);
    }

    public void Dispose() => Forget();

    /// <summary>Scripts and servers of one page are not for the next.</summary>
    private static void Forget()
    {
        LuaEnvironment.Restart();
        ServerInfo.Instance.Clear();
    }
}
