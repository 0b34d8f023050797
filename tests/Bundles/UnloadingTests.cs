/*
 * Checks when bundles leave memory and how their references are counted. Releasing a bundle only
 * makes it unused; it stays in memory until UnloadAllUnusedBundle takes it. The tests ship small
 * text bundles, start the client, load and release through LoadAndRelease or AssetLoader, and then
 * ask IsInMemory and References for the outcome. Direct calls that unload unused bundles are made
 * while the stage's world is in use.
 */
using Zuz.Base;
using static Tests.Bundles.BundleClient;

namespace Tests.Bundles;

[Collection("client")]
public sealed class UnloadingTests : IDisposable
{
    private readonly BundleClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// Loads all names before it releases the first, one release for one load, so the counts end
    /// where they began. A bundle that somebody else holds stays held.
    /// </summary>
    private void LoadAndRelease(params string[] names)
    {
        foreach (var name in names) client.Load(name);
        foreach (var name in names) AssetLoader.UnloadAssetBundle(name, false);
    }

    [Fact]
    public void SoMuchOfWhatIsUnusedGoesAsWasAllowed()
    {
        var names = Enumerable.Range(0, 10).Select(i => $"text {i}").ToArray();
        foreach (var name in names) client.Ship(name, Texts(name));
        client.Start();
        LoadAndRelease(names);
        Assert.All(names, name => Assert.True(IsInMemory(name)));
        using var _ = client.Stage.World.Use();
        AssetBundleManager.UnloadAllUnusedBundle(50);
        // Six of the ten unused bundles go at an argument of 50, one more than half.
        Assert.Equal(4, names.Count(IsInMemory));
        Assert.Equal("text 9", client.Load("text 9"));
    }

    [Fact]
    public void WhatOthersNeedGoesWithTheLastOfThem()
    {
        client.Ship("skin", Texts("skin")).Ship("one", Texts("one"), "skin").Ship("two", Texts("two"), "skin");
        // With "one", these nine make ten unused bundles, while "two" is still held by its own
        // load.
        var more = Enumerable.Range(0, 9).Select(i => $"more {i}").ToArray();
        foreach (var name in more) client.Ship(name, Texts(name));
        client.Start();
        client.Load("two");
        LoadAndRelease(["one", .. more]);
        using var _ = client.Stage.World.Use();
        AssetBundleManager.UnloadAllUnusedBundle(100);
        // "one" and "two" each hold a reference to "skin". When "one" goes, its reference goes too
        // and the count falls to 1, which keeps "skin" for "two".
        Assert.Equal((false, true, true, 1), (IsInMemory("one"), IsInMemory("two"), IsInMemory("skin"), References("skin")));

        LoadAndRelease(more);
        // Now "two" is unused as well, and "skin" has to leave in the same call as the last bundle
        // that needs it.
        AssetLoader.UnloadAssetBundle("two", false);
        AssetBundleManager.UnloadAllUnusedBundle(100);
        Assert.Equal((false, false), (IsInMemory("two"), IsInMemory("skin")));
        Assert.Equal("two", client.Load("two"));
    }

    [Fact]
    public void GivingBackTooOftenHarmsNobody()
    {
        client.Ship("text", Texts("text")).Start();
        LoadAndRelease("text");
        // The count is already zero here. The extra release is reported and must not push it below
        // zero, or the next load would end at 0 instead of 1 and the bundle would count as unused
        // while in use.
        AssetLoader.UnloadAssetBundle("text", false);
        Assert.Equal(["Error-m_ReferencedCount:text||"], client.Errors);
        Assert.Equal("text", client.Load("text"));
        Assert.Equal(1, References("text"));
    }

    [Theory]
    [InlineData(40, 75)]
    [InlineData(60, 90)]
    public void RepeatedEntriesAreTrimmed(int count, int limit)
    {
        var names = Enumerable.Range(0, count).Select(i => $"text {i}").ToArray();
        client.Start();
        // Three rounds release 40 names 120 times and 60 names 180 times, so the repeats far
        // outnumber the distinct names.
        for (var round = 0; round < 3; round++)
            foreach (var name in names)
            {
                AssetBundleManager.SimulateLoadBundle(name);
                AssetBundleManager.UnloadAssetBundleInternal(name, false, true);
            }

        AssetBundleManager.TrimBundleToUnLoad();
        // In spite of its capitals this is no constant: it stands at 75 after 40 names and at 90
        // after 60.
        Assert.Equal(limit, AssetBundleManager.TRIM_UNLOAD_COUNT);
    }

    [Fact]
    public void WhoeverGaveUpWhileItLoadedHearsNothing()
    {
        client.Ship("text", Texts("text")).Start();
        var heard = "";
        using (client.Stage.World.Use())
        {
            // No frame passes between the three calls, so the release meets the first request
            // while it is still loading. It must silence that callback only, and not the second
            // request for the same bundle.
            AssetLoader.LoadAssetAsync("text", "", _ => heard += "first");
            AssetLoader.UnloadAssetBundle("text", false);
            AssetLoader.LoadAssetAsync("text", "", _ => heard += "second");
        }

        client.Stage.Until(() => heard != "", 60);
        Assert.Equal("second", heard);
    }
}
