/*
 * Starts the whole client on damaged files, senseless settings and folders that cannot be written,
 * and demands that it still reaches the home screen. Start is the common path and itself the main
 * check, since it waits for Home. It ends by quitting the device, so a second Start on the same
 * folder meets what the first one left.
 */
using Client;
using Zuz.Base;

namespace Tests.Launch;

/// <summary>The whole client, from its first frame to the home screen, after something went wrong with its files.</summary>
[Collection("client")]
public sealed class RecoveryTests : IDisposable
{
    private readonly DirectoryInfo root = Directory.CreateTempSubdirectory();

    public void Dispose() => root.Delete(true);

    [Theory]
    [InlineData("emptied")]
    [InlineData("one digit wrong")]
    [InlineData("cut in half")]
    [InlineData("no text at all")]
    public void DamagedFilesKeepNoPlayerOut(string damage)
    {
        var data = Path.Combine(root.FullName, "data");
        // Fills the folder, so that there are real files to damage.
        Start(data);
        foreach (var file in Directory.GetFiles(data, "*", SearchOption.AllDirectories))
        {
            var bytes = File.ReadAllBytes(file);
            // Gives -1 for a file without digits, which then stays as it is in the case "one digit
            // wrong".
            var digit = Array.FindLastIndex(bytes, letter => letter is >= (byte)'0' and <= (byte)'9');
            // Turning the lowest bit of a digit always gives another digit: 4 becomes 5 and 9
            // becomes 8. The file keeps its form and only its content is wrong.
            if (damage == "one digit wrong" && digit >= 0) bytes[digit] ^= 1;
            File.WriteAllBytes(file, damage switch
            {
                "emptied" => [],
                "cut in half" => bytes[..(bytes.Length / 2)],
                "no text at all" => new byte[bytes.Length],
                _ => bytes,
            });
        }

        Start(data);
    }

    [Fact]
    public void SenselessSettingsKeepNoPlayerOut()
    {
        var data = Path.Combine(root.FullName, "data");
        // The three starts share one folder, so the later ones also meet what was saved before.
        foreach (var value in (string[])["99999999", "-1", "nonsense"]) Start(data, preferences =>
        {
            foreach (var key in (string[])["service/port", "utc0_timestamp", "random_classify", "last_role_id", "_USE_LANG_", "home/game", "settings/music"])
                preferences.Set(key, value);
        });
    }

    /// <summary>Below a file there can be no folder, on any system and for any user.</summary>
    [Fact]
    public void ADiskThatTakesNothingIsToldAndStopsNothing()
    {
        File.WriteAllText(Path.Combine(root.FullName, "file"), "");
        Start(Path.Combine(root.FullName, "file", "data"));
        Assert.Contains("keeps nothing new", StartupNote.Text);
    }

    [Fact]
    public void SettingsThatCannotBeKeptAreToldToo()
    {
        // A folder in the place of the settings file stops only the settings, while the rest of
        // the data can still be written.
        Directory.CreateDirectory(Path.Combine(root.FullName, "data", "preferences.json"));
        Start(Path.Combine(root.FullName, "data"));
        Assert.Contains("keeps nothing new", StartupNote.Text);
    }

    private static void Start(string data, Action<Preferences>? prepare = null)
    {
        var device = new Device(new Folders(AppContext.BaseDirectory, data));
        // Comes before the client is built, so that it reads these values from the start.
        prepare?.Invoke(device.Preferences);
        using var stage = new Stage(new World(device), device.Worlds.Step);
        device.Worlds.Add(stage.World);
        // Static values are put back, because a second Start in the same test would otherwise go
        // on from the first.
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        Zuz.GameUp.LaunchSettings.Service = "";
        AssetBundleManager.userUniformProperties.Clear();
        using (stage.World.Use()) Page.Find("client")!.Build(stage.World, 1);
        stage.Until(() => stage.World.Find("Home") != null, 120, "the home screen");
        stage.Frames(5);
        device.RaiseQuitting();
    }
}
