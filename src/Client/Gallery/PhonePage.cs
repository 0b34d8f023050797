/*
 * Runs a script page that needs local servers, and plays through its apps one by one. Build
 * installs the sample publisher and place on the device before the base class builds the page, and
 * Arguments supplies what the script needs to reach the local services. TryAll taps each app and
 * polls one shared answer label for the expected words, then grants the place permission and asks
 * again.
 */
using Client.Phone;
using Client.Service;

namespace Client.Gallery;

/// <summary>A toy phone whose apps use what a real one offers to the client's scripts, and the services behind it.</summary>
internal sealed class PhonePage : LuaPage
{
    public override string Name => "phone";

    public override string About => "place, notch, keyboard, mail, files, pictures and letters, as scripts use them";

    public override Tile Tile => new("Pocket Phone", "phone", "blue");

    public override IReadOnlyDictionary<string, Action<Stage>> Players { get; } = new Dictionary<string, Action<Stage>> { ["try"] = TryAll };

    /// <summary>
    /// Single throws unless exactly one server of the kind is registered. The file server goes in
    /// as host and port only, as Authority drops scheme and path.
    /// </summary>
    protected override object?[] Arguments =>
    [
        LocalService.Shared.Features.OfType<MailServer>().Single().Address,
        new Uri(LocalService.Shared.Features.OfType<FtpServer>().Single().Address).Authority,
        LocalService.Shared.Secret,
        LocalService.Shared.At("/"),
    ];

    public override void Build(World world, int level)
    {
        SamplePublisher.Install(world.Device);
        SamplePlace.Install(world.Device);
        base.Build(world, level);
    }

    private static void TryAll(Stage stage)
    {
        stage.Until(() => stage.World.Find("Phone/Body/Answer") != null, 60, "the phone");
        var answer = stage.Find("Phone/Body/Answer/Text").Get<Text>()!;
        // The order counts: Copy expects the "Brrr" that Shake has left in the answer, and Place
        // comes last because the question handled below follows it.
        foreach (var (app, expected) in (ReadOnlySpan<(string, string)>)
        [
            ("Screen", "720 by 1280"), ("Keyboard", "covers nothing"), ("Mail", "on its way"), ("Files", "drawing 1.txt"), ("Letter", "sheep"),
            ("Web", "answers"), ("About", "memory"), ("Camera", "Saved as"), ("Shake", "Brrr"), ("Copy", "Copied: Brrr"), ("Pack", "milk"),
            ("Place", "allowed"),
        ])
        {
            stage.Tap(stage.Find("Phone/Body/" + app).Transform);
            stage.Until(() => answer.Content.Contains(expected), 60, $"'{expected}' after {app}");
        }

        stage.Until(() => PhoneScreen.Of(stage.World.Device) is { } phone && phone.Find("Yes") != null, 10, "the phone's question");
        stage.Seconds(0.5f);
        stage.Tap(PhoneScreen.Of(stage.World.Device)!.Find("Yes")!.Transform);
        // The second tap on Place needs the permission to be there already, so that the answer can
        // hold a position.
        stage.Until(() => stage.World.Device.PlaceFinder.IsAllowed, 10, "the permission");
        stage.Tap(stage.Find("Phone/Body/Place").Transform);
        stage.Until(() => answer.Content.Contains("45.0"), 60, "the place");
    }
}
