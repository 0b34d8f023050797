/*
 * Drives the start-up screen from outside and reads back the one status line it shows. The
 * constructor builds the page "client" in a world over a temporary folder; the tests then change
 * the device, the static AssetsUpdator or the screen itself and compare the words. Calls into the
 * updater and the screen run inside World.Use(), which is held until the block or test ends.
 * AssetsUpdator is shared by the whole process, so the collection keeps these tests from running
 * beside others of the same name.
 */
using Client;
using Zuz.GameUp;

namespace Tests.Launch;

/// <summary>The start-up screen, with an updater that has done its work already.</summary>
[Collection("client")]
public sealed class StartScreenTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Device device;
    private readonly Stage stage;

    public StartScreenTests()
    {
        device = new(new Folders(AppContext.BaseDirectory, data.FullName));
        stage = new(new World(device));
        // Set before the page is built, so that the screen comes up with an updater that counts as
        // finished.
        AssetsUpdator.first = false;
        using (stage.World.Use()) Page.Find("client")!.Build(stage.World, 1);
        stage.Frames(2);
    }

    public void Dispose()
    {
        stage.Dispose();
        data.Delete(true);
    }

    /// <summary>
    /// Looked up anew at each reading, so a test sees the text as it is now and not as it was when
    /// the stage was made.
    /// </summary>
    private string Status => stage.Find("StartupCanvas/Status").Get<Text>()!.Content;

    /// <summary>
    /// Spanish is expected to show the English words here, while the other two have their own.
    /// </summary>
    [Theory]
    [InlineData("English", "Looking for updates")]
    [InlineData("Spanish", "Looking for updates")]
    [InlineData("German", "Suche nach Neuerungen")]
    [InlineData("ChineseTraditional", "正在尋找更新")]
    public void TheStatusIsToldInThePlayersLanguage(string language, string expected)
    {
        device.Language = language;
        using (stage.World.Use()) AssetsUpdator.CurrStatus = AssetsUpdator.Status.RequestingPatchInfo;
        Assert.Equal(expected, Status);
    }

    [Fact]
    public void EveryLanguageHasAllTexts()
    {
        using var _ = stage.World.Use();
        device.Language = "Spanish";
        // The Spanish keys are the measure: a key missing elsewhere fails, a key too many does
        // not. The language stands on both sides of the comparison below so that a failure names
        // it beside the missing keys.
        var wanted = I18NManager.Instance!.GetCurrStrings().Keys;
        foreach (var language in (string[])["ChineseSimplified", "ChineseTraditional", "Indonesian", "Vietnamese", "Thai", "Korean", "German", "French",
            "Japanese"])
        {
            device.Language = language;
            Assert.Equal((language, ""), (language, string.Join(' ', wanted.Except(I18NManager.Instance.GetCurrStrings().Keys))));
        }
    }

    /// <summary>
    /// A total of 100 is shown without a size; 1048576 of 2097152 is 1 of 2 MiB, hence "2.00M" and
    /// 50%. A total of 0 must give 0% and not fail in the division.
    /// </summary>
    [Theory]
    [InlineData(50, 100, "Getting version 1.0.1: 50%")]
    [InlineData(1048576, 2097152, "Getting version 1.0.1(2.00M 0.0KB/s): 50%")]
    [InlineData(0, 0, "Getting version 1.0.1(0.00M 0.0KB/s): 0%")]
    public void ADownloadShowsHowFarItIs(int value, int total, string expected)
    {
        var screen = stage.World.Find<GameUpdateUI>()!;
        using (stage.World.Use())
        {
            screen.OnUpdateProgress(value, total);
            // The second report brings no progress over the first, which fits the speed of 0.0KB/s
            // in the expected texts.
            screen.OnUpdateProgress(value, total);
        }

        Assert.Equal(expected, Status);
    }

    [Fact]
    public void WhatIsWrongIsSaidInWords()
    {
        using var _ = stage.World.Use();
        AssetsUpdator.RaiseError(AssetsUpdator.ErrCode.ERequestRemoteAssetVersion, "x");
        Assert.Equal("No connection to the camp. Trying again ...", Status);
        AssetsUpdator.RaiseError(AssetsUpdator.ErrCode.EDownloadPatch, "x");
        Assert.Equal("The update did not arrive. Is there room on the disk?", Status);
        // This code has no sentence of its own, so its name must at least appear in the text.
        AssetsUpdator.RaiseError(AssetsUpdator.ErrCode.EUpdateServerInfo, "x");
        Assert.Contains("EUpdateServerInfo", Status);
    }

    [Fact]
    public void TheButtonForANewVersionOpensWebAddressesOnly()
    {
        var opened = new List<Uri>();
        device.ShowAddress = opened.Add;
        AssetsUpdator.UpdateConfig = new() { ["downdload_url"] = "/bin/sh" };
        var screen = stage.World.Find<GameUpdateUI>()!;
        screen.downloadNewVersion();
        AssetsUpdator.UpdateConfig["downdload_url"] = "https://example.com/game";
        screen.downloadNewVersion();
        // Static, so it is emptied before the assertion; a failed comparison then leaves nothing
        // behind for other tests.
        AssetsUpdator.UpdateConfig = null;
        Assert.Equal([new("https://example.com/game")], opened);
    }

    [Fact]
    public void APhoneAnswersOnlyToNamesThatItKnows()
    {
        Assert.Equal(720, device.Phone.Call("getScreenWidth"));
        device.Phone.Call("saveLocalRegionID", 7);
        Assert.Equal(7, device.Phone.Call("getSaveRegionID"));
        // Each .NET object has a ToString, so this shows that a name from a script does not reach
        // whatever method happens to exist.
        Assert.Throws<MissingMethodException>(() => device.Phone.Call("ToString"));
    }
}
