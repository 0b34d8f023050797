/*
 * Plays a start with news from the page "update" on, as far as the download or the home screen.
 * The constructor puts the static launch state back to a first start, Open builds the page at the
 * level a test asks for, and the stage then steps until a condition holds or 60 runs out. Dispose
 * clears the static lists and listeners for the tests that follow.
 */
using Client;
using Zuz.Base;
using Zuz.GameUp;

namespace Tests.Launch;

/// <summary>The start of the client on days with something new.</summary>
[Collection("client")]
public sealed class UpdatePageTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Device device;
    private readonly Stage stage;

    public UpdatePageTests()
    {
        device = new(new Folders(AppContext.BaseDirectory, data.FullName));
        stage = new(new World(device), device.Worlds.Step);
        // The stage steps by device.Worlds.Step, so its world has to be among those worlds to move
        // at all.
        device.Worlds.Add(stage.World);
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        LaunchSettings.Service = "";
    }

    public void Dispose()
    {
        stage.Dispose();
        AssetBundleManager.ForgetLists();
        LaunchSettings.Service = "";
        data.Delete(true);
        Battle.SmallBattle.ForgetListeners();
    }

    [Fact]
    public void TheBarTellsTheSameAsTheWords()
    {
        Open(1);
        stage.Frames(2);
        var status = stage.Find("StartupCanvas/Status").Get<Text>()!;
        stage.Until(() => status.Content.StartsWith("Getting the new version 9.9.9"), 60, "the download");
        stage.Frames();
        // The last word of the status, such as "40%" in "a b: 40%". The whole status has more
        // words and cannot equal it, so the match below must come from another text.
        var percent = status.Content.Split(' ')[^1];
        Assert.Contains(stage.World.FindAll<Text>(), text => text.Content == percent);
    }

    [Fact]
    public void APatchBringsNewFilesThatNobodyDownloadsAgain()
    {
        Open(2);
        stage.Until(() => stage.World.Find("Home") != null, 60, "the home screen");
        Assert.True(AssetBundleManager.IsLocalFile("scenes/notice"));
        Assert.Equal(AssetBundleManager.hashRemote!.GetCheckSum("scenes/notice"), AssetBundleManager.hashPersistent!.GetCheckSum("scenes/notice"));
    }

    private void Open(int level)
    {
        using var _ = stage.World.Use();
        Page.Find("update")!.Build(stage.World, level);
    }
}
