/*
 * Runs a toy shop written in Lua against a sample publisher that is installed on the device. The
 * walkthrough in Shop deals with two worlds: it taps the shop's buttons in the page's world and
 * answers the questions in the phone's world, while the shop's replies are read from one speech
 * text.
 */
using Client.Phone;

namespace Client.Gallery;

/// <summary>A shop that logs players in, takes their orders and tells their friends, as on a phone.</summary>
internal sealed class PublisherPage : LuaPage
{
    public override string Name => "publisher";

    public override string About => "log in, buy and share with the stand-in for a phone's publisher";

    public override Tile Tile => new("Toy Shop", "money bag", "violet");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>>
    {
        ["try"] = Shop,
    };

    public override void Build(World world, int level)
    {
        // Comes before base.Build, so that the publisher is in place for whatever the page starts.
        SamplePublisher.Install(world.Device);
        base.Build(world, level);
    }

    private static void Shop(Stage stage)
    {
        stage.Until(() => stage.World.Find("Speech") != null, 60, "the shop");
        var said = stage.Find("Speech").GetBelow<Text>()!;
        // Has to come before the login: the shop is expected to refuse an order from a player it
        // does not know.
        Press(stage.World, "60 diamonds", "log in first");
        Ask("Account", "New player", "Welcome, Player");
        Ask("300 diamonds", "Buy", "there you are");
        Ask("Season ticket", "Not now", "another time");
        Ask("Share", "Share", "Thank you");

        void Ask(string button, string answer, string expected)
        {
            // No reply is awaited yet, because the shop speaks only after the phone's question has
            // been answered.
            Press(stage.World, button, null);
            // The phone's screen may not exist yet, hence the test for null before its button is
            // looked for.
            stage.Until(() => PhoneScreen.Of(stage.World.Device) is { } phone && phone.Find(answer) != null, 10, $"the phone's question after {button}");
            stage.Seconds(0.5f);
            Press(PhoneScreen.Of(stage.World.Device)!, answer, expected);
        }

        void Press(World world, string name, string? expected)
        {
            stage.Seconds(0.3f);
            stage.Tap(world.Find(name)!.Transform);
            if (expected is not null) stage.Until(() => said.Content.Contains(expected), 10, $"'{expected}' after {name}");
        }
    }
}
