/*
 * Exercises AssetLoader and the bundle code beneath it through a BundleClient. A test describes
 * its bundles with Ship and Publish, calls Start, makes its requests inside World.Use(), and lets
 * Stage.Until run frames until callbacks have filled some local variables. Assertions then compare
 * the loaded content, the reference counts and the errors that the client gathered. Several tests
 * also set static fields of the loading classes, so the order of setting, starting and restoring
 * matters.
 */
using Zuz.Base;
using static Tests.Bundles.BundleClient;

namespace Tests.Bundles;

/// <summary>
/// Test classes of one xUnit collection do not run in parallel. That is needed here because the
/// loading classes keep their state in static fields.
/// </summary>
[Collection("client")]
public sealed class LoadingTests : IDisposable
{
    private readonly BundleClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void NobodyIsToldBeforeAllThatABundleNeedsIsThere()
    {
        // The needs form a chain: level needs toys, and toys needs skin. Toys is published while
        // the others are shipped, so level depends on something that has yet to come.
        client.Ship("skin", Texts("skin")).Publish("toys", Texts("toys"), "skin").Ship("level", Texts("level"), "toys").Ship("other", Texts("other")).Start();
        var heard = new List<string>();
        void Ask(string name, int number) => AssetLoader.LoadAssetAsync(name, "", asset =>
        {
            // A failure here throws before heard.Add, so the count would stay short of 3 as well.
            Assert.True(name != "level" || (IsInMemory("toys") && IsInMemory("skin")));
            heard.Add($"{((TextAsset)asset!).Text}{number}");
        });
        using (client.Stage.World.Use())
        {
            Ask("level", 1);
            Ask("level", 2);
            Ask("other", 3);
            // Asking must not call back at once, not even for a shipped bundle like other.
            Assert.Empty(heard);
        }

        client.Stage.Until(() => heard.Count == 3, 60);
        // The order is checked between the two requests for level; other may be answered before,
        // between or after them.
        Assert.Equal(["level1", "level2"], heard.Where(text => text.StartsWith("level")));
        // Each request for level also counts for what level needs, directly or through toys. Two
        // requests therefore give 2 for level, toys and skin, while other has 1.
        Assert.Equal((2, 2, 2, 1), (References("level"), References("toys"), References("skin"), References("other")));
    }

    [Fact]
    public void EachGetsWhatItAskedFor()
    {
        client.Ship("texts", Texts("a", "b")).Start();
        object? one = null, all = null, again = null;
        using (client.Stage.World.Use())
        {
            AssetLoader.LoadAssetAsync("texts", "b", asset => one = asset);
            AssetLoader.LoadAssetBundleLoadAllAssetsAsync("texts", assets => all = assets);
            AssetLoader.LoadAssetAsync("texts", "", asset => again = asset);
        }

        // The wait watches the last request, and the other two results are read right after it.
        // The test thus relies on them having been answered by then.
        client.Stage.Until(() => again is not null, 60);
        // Both single requests, the one that names b and the one with an empty name, are expected
        // to give the same object with the text a. Asset b shows up in the answer to the request
        // for all.
        Assert.Equal("a", ((TextAsset)one!).Text);
        Assert.Equal(["a", "b"], ((EngineObject[])all!).Select(asset => asset.Name));
        Assert.Same(one, again);
        // Three requests make three references, and the one for all assets counts once, not once
        // per asset.
        Assert.Equal(3, References("texts"));
    }

    [Theory]
    [InlineData("CancleTask")]
    [InlineData("Dispose")]
    [InlineData("RequestObj")]
    public void WhoWaitsGetsABundleWhateverAScriptDoesWithItsDownload(string what)
    {
        // The map is published and not shipped, so it has to be downloaded, and the calls below
        // interfere with exactly that download.
        client.Publish("map", Texts("map")).Start();
        var map = (object?)null;
        using (client.Stage.World.Use())
        {
            // Prepared for later, perhaps for a better line.
            if (what == "RequestObj") BgDownloadMgr.Instance.RequestObj("map", false);
            AssetLoader.LoadAssetAsync("map", "", asset => map = asset);
            // Both of these come after the request, when someone is already waiting for the map.
            // RequestObj comes before it instead.
            if (what == "CancleTask") BgDownloadMgr.Instance.CancleTask("map");
            if (what == "Dispose") BgDownloadMgr.Instance.Dispose();
        }

        client.Stage.Until(() => map is not null, 30);
    }

    [Fact]
    public void WhatNobodyHasIsAnsweredWithNothingAndOneError()
    {
        // One bundle is there but holds no assets, and one needs a bundle that nobody has.
        client.Ship("empty", Texts()).Ship("broken", Texts("broken"), "missing").Start();
        Assert.Null(client.Load("nowhere"));
        Assert.Null(client.Load(""));
        Assert.Null(client.Load(null!));
        Assert.Null(client.Load("empty"));
        Assert.Null(client.Load("broken"));
        // The order is that of the calls above. An empty name and null both leave nothing in front
        // of the message, and for broken the message names the bundle that it needs.
        Assert.Equal(["nowhere can not load", " can not load", " can not load", "There is nothing in empty", "missing can not load"], client.Errors);
    }

    [Fact]
    public void TheBestWantedFormIsLoadedAndGivenBack()
    {
        // The order is the preference: hd is taken before sd where both exist.
        AssetBundleManager.Variants = ["hd", "sd"];
        client.Ship("menu.sd", Texts("coarse")).Ship("menu.hd", Texts("fine")).Ship("map.xl", Texts("large"))
            .Ship("toy.sd.prefab", Texts("rough")).Ship("toy.hd.prefab", Texts("neat")).Start();
        Assert.Equal("fine", client.Load("menu.sd"));
        // The variant may also stand in the middle of a name, in front of another ending.
        Assert.Equal("neat", client.Load("toy.sd.prefab"));
        // The form xl is not among the wanted ones, but the name is loaded as it stands.
        Assert.Equal("large", client.Load("map.xl"));
        // The reference is held under the name that was loaded, not under the one that was asked
        // for.
        Assert.Equal(1, References("menu.hd"));
        AssetLoader.UnloadAssetBundle("menu.sd", false);
        // Unloading by the name asked for reaches the form that was loaded: menu.hd falls from 1
        // to 0. The -1 shows that menu.sd itself was not loaded.
        Assert.Equal((0, -1), (References("menu.hd"), References("menu.sd")));
    }

    [Theory]
    [InlineData("/dev/full")]
    [InlineData("")]
    public void WhatTheDiskDoesNotTakeIsUsedWithoutACopy(string instead)
    {
        // The device /dev/full, where each write fails for lack of space, exists on Linux.
        // Elsewhere this case ends here and counts as passed.
        if (instead != "" && !OperatingSystem.IsLinux()) return;
        client.Ship("notice", Texts("old")).Publish("notice", Texts("new")).Start();
        var path = BgDownloadFileMgr.GetNewCachingDataPath("notice");
        var folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(instead == "" ? Path.GetDirectoryName(folder)! : folder);
        // A plain file now stands where the folder should be, so nothing can be created below it.
        // In the other case the folder exists, but writing to the path ends in the full device.
        if (instead == "") File.WriteAllText(folder, "");
        else File.CreateSymbolicLink(path, instead);
        Assert.Equal("new", client.Load("notice"));
        // A second download is allowed, as the first one may be lost when it cannot be saved.
        Assert.InRange(client.Downloads.Count(), 1, 2);
        // Half of it would keep out what the player saves.
        Assert.False(File.Exists(path));
    }

    [Fact]
    public void AScriptThatFailsWhenItHearsOfADownloadStopsNone()
    {
        static void Fail(string name) => throw new InvalidOperationException(name);
        BgDownloadMgr.RegisterDownloadFinishHandler(Fail);
        AssetBundleManager.OnTryLoad = Fail;
        try
        {
            client.Publish("notice", Texts("new")).Start();
            Assert.Equal("new", client.Load("notice"));
        }
        finally
        {
            // Both handlers are static and would fail in later tests too, so they are removed even
            // when the assertion fails.
            BgDownloadMgr.UnRegisterDownloadFinishHandler(Fail);
            AssetBundleManager.OnTryLoad = null;
        }
    }

    [Fact]
    public void AListThatIsFetchedWhileTheGameRunsCounts()
    {
        client.Ship("level", Texts("old")).Start();
        // Published after Start, so the new version becomes known through the list that is fetched
        // below.
        client.Publish("level", Texts("new"));
        AssetsUpdator.first = false;
        using (client.Stage.World.Use())
        {
            AssetsUpdator.UpdateConfig = new() { ["files_url"] = client.Service.At("files2.txt") };
            var updater = client.Stage.World.Create<AssetsUpdator>("Updater");
            var steps = updater.StartRoutine(updater.PrepareHashCheck(client.Service.At("files2.txt")));
            client.Stage.Until(() => steps.IsDone);
        }

        AssetsUpdator.UpdateConfig = null;
        AssetsUpdator.first = true;
        // Loaded after UpdateConfig is cleared, so the fetched list itself must have stayed in
        // effect.
        Assert.Equal("new", client.Load("level"));
    }

    [Fact]
    public void TheStartCanBeRepeated()
    {
        client.Ship("skin", Texts("skin")).Ship("level", Texts("level"), "skin").Start();
        client.Load("level");
        using (client.Stage.World.Use())
        {
            var start = AssetLoader.ms_Instance!.StartRoutine(AssetLoader.ms_Instance.Initialize());
            client.Stage.Until(() => start.IsDone, 60);
        }

        Assert.Equal("level", client.Load("level"));
        // Level was loaded once before the second start and once after it. A count of 1 shows that
        // the earlier references do not outlive the new start.
        Assert.Equal((1, 1), (References("level"), References("skin")));
    }

    [Theory]
    [InlineData("", "/Crane", "harbour")]
    [InlineData(null, "/Crane", "harbour")]
    [InlineData("village", "/Mill", "village")]
    [InlineData("quay", "/Crane", "quay")]
    public void ASceneComesOutOfABundle(string? level, string root, string scene)
    {
        // Without a name, the first scene of the bundle is taken. The unknown name quay also
        // yields the first scene's objects, but the scene then bears the name that was asked for.
        client.Ship("levels", Bundle.Write([("levels/harbour.scene", Scene("Crane")), ("levels/village.scene", Scene("Mill"))])).Start();
        var isThere = false;
        using (client.Stage.World.Use()) AssetLoader.LoadLevelAsync("levels", level, true, () => isThere = true);
        client.Stage.Until(() => isThere, 60);
        Assert.Equal(scene, client.Stage.Find(root).Scene!.Name);
    }

    /// <summary>A small one is read sooner, and one that is there already need not be fetched.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASceneStaysThatWasAskedForAfterOneThatComesAlone(bool isThere)
    {
        // With 2000 objects, town takes longer to read than streets with its single one, so the
        // later request could overtake the earlier.
        var town = Bundle.Write([("town", Scene([.. Enumerable.Repeat("House", 2000)]))]);
        (isThere ? client.Ship("town", town) : client.Publish("town", town)).Ship("streets", Bundle.Write([("streets", Scene("Cart"))])).Start();
        var count = 0;
        using (client.Stage.World.Use())
        {
            // Town is to replace what is there, and streets is to be added. Were town to finish
            // last, it could remove streets.
            AssetLoader.LoadLevelAsync("town", "", false, () => count++);
            AssetLoader.LoadLevelAsync("streets", "", true, () => count++);
        }

        client.Stage.Until(() => count == 2, 60);
        Assert.Equal(["town", "streets"], new[] { "/House", "/Cart" }.Select(path => client.Stage.Find(path).Scene!.Name));
    }

    [Fact]
    public void ASceneThatNoListHasIsNotWaitedForForEver()
    {
        client.Start();
        var isOver = false;
        using (client.Stage.World.Use()) AssetLoader.LoadLevelAsync("levels/nowhere", "", true, () => isOver = true);
        // The callback has to come although there is nothing to load, or a game would wait without
        // end. The failure shows in the errors instead.
        client.Stage.Until(() => isOver, 10);
        Assert.Contains(client.Errors, error => error.Contains("levels/nowhere"));
    }

    /// <summary>
    /// The named objects become children of one Tree object before writing. The tests find them at
    /// paths such as /Crane, so Tree itself does not appear in the loaded scene.
    /// </summary>
    private static byte[] Scene(params string[] roots)
    {
        var tree = new SceneObject("Tree");
        foreach (var root in roots) new SceneObject(root).Transform.SetParent(tree.Transform);
        return StoredForm.Write(tree);
    }
}
