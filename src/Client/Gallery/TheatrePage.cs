/*
 * Offers a puppet show written in Lua and a walkthrough that tries its debug menu. Direct waits
 * for the show, opens the menu, gives three commands and checks each by what the speech text says
 * next, then closes the menu and taps a puppet.
 */
namespace Client.Gallery;

/// <summary>A show made of what scripts have for moving things, with a menu to try everything. Written in Lua: content/Scripts/theatre.lua.</summary>
internal sealed class TheatrePage : LuaPage
{
    public override string Name => "theatre";

    public override string About => "timers, moments of clips, flip-books and a debug menu of the client's scripts";

    public override Tile Tile => new("Little Theatre", "clown", "red");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>> { ["try"] = Direct };

    private static void Direct(Stage stage)
    {
        stage.Until(() => stage.World.Find("Front/Sheet/Speech") != null, 60, "the stage");
        stage.Seconds(2.5f);
        stage.Press("Front/Sheet/Open");
        stage.Seconds(0.5f);
        var said = stage.Find("Front/Sheet/Speech").Get<Text>()!;
        // Each command is found by the text that is written on it, and only a part of the reply
        // has to match.
        foreach (var (command, expected) in (ReadOnlySpan<(string, string)>)[("Faster", "125%"), ("Another song", "toy march"), ("New cast", "Tonight")])
        {
            stage.Press(stage.World.FindAll<Text>().First(text => text.Content == command));
            stage.Until(() => said.Content.Contains(expected), 10, $"'{expected}' after {command}");
        }

        // The menu is closed first, as the next press is meant for the stage.
        stage.Press("Front/Desk/closeBtn");
        stage.Seconds(0.5f);
        stage.Press(360, 560);
        stage.Until(() => said.Content.StartsWith("The "), 10, "a word of the one in the middle");
    }
}
