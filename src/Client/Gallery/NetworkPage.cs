/*
 * Hands the page over to a Lua script: Build opens the types of two assemblies to Lua, creates the
 * environment, sees that the server list is filled and calls StartGame with an object for the
 * script to work under. Try then plays through the page by its labels alone, pressing by exact
 * text and polling for text that contains a phrase. A label that changes its wording therefore
 * breaks the play-through.
 */
using Client.Service;
using Kesh.MiniGameBase;
using Kit;
using Zuz.Script;

namespace Client.Gallery;

/// <summary>The connection to the game server as a string between two tin cans. Written in Lua: content/Scripts/network.lua.</summary>
internal sealed class NetworkPage : Page
{
    public override string Name => "network";

    public override string About => "a call to a game server: send toys, cut the line, tie it again";

    public override Tile Tile => new("Tin-can Phone", "tin can", "teal");

    public override IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>> { ["try"] = Try };

    public override void Build(World world, int level)
    {
        LuaEnvironment.Types.Open(typeof(Widgets).Assembly).Open(typeof(Page).Assembly);
        LuaEnvManager.Instance!.Create(null);
        // The client has asked for them at its start; who comes here at once has not.
        if (!ServerInfo.Instance.IsValid()) LocalService.Shared.Features.OfType<ServerList>().Single().Tell(ServerInfo.Instance);
        LuaCallHelp.Call("StartGame", ["network", world.Create("Network"), level, null]);
    }

    private static void Try(Stage stage)
    {
        Press("Call");
        WaitFor("Send a toy");
        Press("Send a toy");
        stage.Until(() => Says("came back"), 60, "the toy");
        Press("Cut the string");
        WaitFor("Tie it again");
        Press("Tie it again");
        WaitFor("Send a toy");
        Press("Send a toy");
        stage.Until(() => Says("came back"), 60, "the toy after the cut");
        Press("Camp next door");
        Press("Call");
        // The longer phrase is needed: the label just pressed already contains "Camp next door",
        // so waiting for that alone would end at once.
        stage.Until(() => Says("Camp next door has answered"), 60, "the other server");

        bool Says(string text) => stage.World.FindAll<Text>().Any(label => label.Content.Contains(text));
        void WaitFor(string text) => stage.Until(() => Says(text), 60, $"'{text}'");

        // First throws when no label matches exactly, so one that appears only later must be
        // awaited before it is pressed.
        void Press(string text) => stage.Press(stage.World.FindAll<Text>().First(label => label.Content == text));
    }
}
