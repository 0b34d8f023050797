/*
 * Tests which copy of a bundle a client uses, the shipped or the downloaded one, and when it
 * fetches another. A test prepares bundles with Ship and Publish, starts the client, loads by name
 * and then compares the text with the list of downloads. Damage is done to files between these
 * steps, or to answers through the service's Spoil and On. Starting the same client again tells
 * what is kept on disk from what is just in memory.
 */
using Zuz.Base;
using static Tests.Bundles.BundleClient;

namespace Tests.Bundles;

/// <summary>
/// The bundle manager keeps its state in static fields, so these tests must not run beside others
/// that start a client.
/// </summary>
[Collection("client")]
public sealed class CopiesTests : IDisposable
{
    private readonly BundleClient client = new();

    public void Dispose() => client.Dispose();

    /// <summary>
    /// The second name is stored under another one, and the third has a percent sign, a space and a
    /// "#", which would change or cut an address if they were not escaped.
    /// </summary>
    [Theory]
    [InlineData("notice", "notice")]
    [InlineData("luascript", "luascript.zip")]
    [InlineData("100%25 c#", "100%25 c#")]
    public void ANewerBundleIsDownloadedOnceAndADamagedOneReplaced(string name, string stored)
    {
        client.Ship(name, Texts("old")).Start();
        Assert.Equal("old", client.Load(name));
        Assert.Empty(client.Downloads);

        client.Publish(name, Texts("new")).Start();
        Assert.Equal("new", client.Load(name));
        Assert.Equal([stored], client.Downloads);

        // A restart without a new version must find the copy on disk and leave the number of
        // downloads as it was.
        client.Start();
        Assert.Equal("new", client.Load(name));
        Assert.Equal([stored], client.Downloads);

        // Empty files with the name in their path are left out, so that Single finds the copy
        // itself.
        var copy = Directory.GetFiles(client.Data, "*", SearchOption.AllDirectories).Single(file => file.Contains(stored) && new FileInfo(file).Length > 0);
        // The zeros have the length of the right file, so the size alone does not give the damage
        // away.
        File.WriteAllBytes(copy, new byte[new FileInfo(copy).Length]);
        client.Start();
        Assert.Equal("new", client.Load(name));
        Assert.Equal([stored, stored], client.Downloads);
    }

    [Fact]
    public void AnUpdateTakesThePlaceOfTheOneBefore()
    {
        client.Ship("notice", Texts("old"));
        foreach (var text in (string[])["new", "newer", "newest"])
        {
            client.Publish("notice", Texts(text)).Start();
            Assert.Equal(text, client.Load("notice"));
        }

        client.Start();
        // Older copies are removed some time after the start, so the test waits until one is left.
        // Three downloads in all show that this last start fetched nothing.
        client.Stage.Until(() => Directory.GetFiles(client.Data, "__data", SearchOption.AllDirectories).Count(file => file.Contains("notice")) == 1, 60);
        Assert.Equal(("newest", 3), (client.Load("notice"), client.Downloads.Count()));
    }

    /// <summary>
    /// One name of three taken off the list loses its copy. Then the other two go as well, and
    /// since that would empty nearly the whole disk, their copies must stay.
    /// </summary>
    [Fact]
    public void WhatIsPublishedNoMoreLeavesTheDiskUnlessThatIsNearlyAll()
    {
        string[] names = ["event/may", "menu", "notice"];
        foreach (var name in names) client.Publish(name, Texts(name));
        client.Start();
        foreach (var name in names) client.Load(name);
        Assert.Equal(names, Left());
        Assert.Equal(names[1..], Left("event/may"));
        Assert.Equal(names[1..], Left("menu", "notice"));

        string[] Left(params string[] without)
        {
            // Names stay removed for later starts, so by the third call none of the three is on
            // the list.
            client.Publishing = list => Array.ForEach(without, name => list.Remove(name));
            var isChecked = false;
            // The cleaning tells in the log when it is done. Listening begins before the start, or
            // the message could be missed.
            using var _ = Log.Listen(entry => isChecked |= entry.Text.StartsWith("ThreadCheckSum Del"));
            client.Start().Stage.Until(() => isChecked, 60);
            // One name has a slash in it, so the separators of Windows are turned round before
            // comparing.
            var files = Directory.GetFiles(client.Data, "__data", SearchOption.AllDirectories).Select(file => file.Replace('\\', '/')).ToArray();
            return [.. names.Where(name => files.Any(file => file.Contains(name)))];
        }
    }

    /// <summary>
    /// Scripts open bundle files directly. The answer joins the text of the first asset, the number
    /// of assets and the origin as told by the path: the published bundle has two texts, the
    /// shipped one has one.
    /// </summary>
    [Fact]
    public void ScriptsOpenTheNewestCopyPastTheManager()
    {
        client.Ship("notice", Texts("old")).Publish("notice", Texts("new", "newer")).Start();
        // Brings the newer copy to disk, where the script can then find it.
        client.Load("notice");
        var lua = Zuz.Script.LuaEnvironment.LuaEnv!;
        using var _ = client.Stage.World.Use();
        string Open()
        {
            // The bundle is unloaded with false because its asset is still read later, in the
            // callback. The answer goes into a global, as it arrives some frames after Run has
            // returned.
            lua.Run("""
                heard = nil
                local tools = Zuz.Script.Utility
                local asset, path, bundle = tools.LoadAssetFile('notice', '', Engine.TextAsset)
                bundle:Unload(false)
                Engine.World.Current:Find('AssetLoader'):Get(Zuz.Base.AssetLoader):StartRoutine(tools.LoadAllAssetAsync('notice', function(all, _, bundle)
                  heard = asset.Text .. ' ' .. all.Length .. (path:find 'NewCaching' and ' downloaded' or ' shipped')
                  bundle:Unload(true)
                end))
                """);
            client.Stage.Until(() => lua.Get<string>("heard") is not null, 60);
            return lua.Get<string>("heard")!;
        }

        Assert.Equal("new 2 downloaded", Open());
        // With the downloaded file gone, the same script must be content with the shipped one.
        File.Delete(BgDownloadFileMgr.GetCurNewCachingDataPath("notice"));
        Assert.Equal("old 1 shipped", Open());
        Assert.Empty(client.Errors);
    }

    /// <summary>
    /// Ship comes second, so the published entry is that of the shipped file while the service
    /// still has the bytes to replace it.
    /// </summary>
    [Fact]
    public void ADamagedShippedBundleIsDownloadedInstead()
    {
        client.Publish("notice", Texts("right")).Ship("notice", Texts("right")).Start();
        // Overwritten after the start, so the lists still describe the right content.
        File.WriteAllBytes(Path.Combine(client.ShippedFolder, "notice"), [1, 2, 3]);
        Assert.Equal("right", client.Load("notice"));
        Assert.Equal(["notice"], client.Downloads);
    }

    /// <summary>
    /// The copy was downloaded first, and a later program brings the same bundle along. With the
    /// download damaged and the service refusing, the shipped file is the only good source left.
    /// </summary>
    [Fact]
    public void ADamagedDownloadGivesWayToTheSameBundleOfALaterProgram()
    {
        client.Publish("notice", Texts("right")).Start();
        Assert.Equal("right", client.Load("notice"));
        client.Ship("notice", Texts("right")).Start();
        client.Service.On("/b/notice", visit => visit.Fail(404));
        File.WriteAllBytes(BgDownloadFileMgr.GetCurNewCachingDataPath("notice"), [1, 2, 3]);
        Assert.Equal("right", client.Load("notice"));
    }

    /// <summary>
    /// The flag must be set before the start, because not even the published list may be asked for.
    /// One of the two bundles is of the enciphered kind.
    /// </summary>
    [Fact]
    public void UnderLocalReviewOnlyTheShippedCopiesCount()
    {
        try
        {
            AssetBundleManager.s_IsLocalReviewing = true;
            client.Ship("notice", Texts("old")).Publish("notice", Texts("new")).Ship("luascript", Texts("script")).Start();
            Assert.Equal("old", client.Load("notice"));
            Assert.Equal("script", client.Load("luascript"));
            Assert.Empty(client.Service.Visits);
        }
        finally
        {
            AssetBundleManager.s_IsLocalReviewing = false;
            // Static like the flag, so it is put back for the tests that follow.
            LogHelpBase.bPrintT = true;
        }
    }

    /// <summary>
    /// The first row alters the content with a stride, the second puts bytes in front of it. For
    /// "notice", with 6 letters, these are 5 + 6 % 4 = 7 bytes.
    /// </summary>
    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(0, 5, 4)]
    public void ShippedBundlesMayBeStoredInOtherWays(int stride, int offset, int mod)
    {
        // Start has by now written update.json and the plain files, so both can be replaced here.
        // The manifest is a shipped bundle too and has to be stored in the same way.
        client.Publishing = _ =>
        {
            File.WriteAllText(Path.Combine(client.ShippedFolder, "update.json"),
                $$"""{"worker":{{stride}},"abBaseOffset":{{offset}},"abNameMod":{{mod}}}""");
            foreach (var name in (string[])["notice", BaseLoader.GetPlatformFolderForAssetBundles()])
            {
                var file = Path.Combine(client.ShippedFolder, name);
                var content = File.ReadAllBytes(file);
                if (stride > 0) Zuz.Common.ResKey.CalContent(content, content.Length, stride);
                else content = [.. new byte[offset + name.Length % mod], .. content];
                File.WriteAllBytes(file, content);
            }
        };
        client.Ship("notice", Texts("text")).Start();
        Assert.Equal("text", client.Load("notice"));
        Assert.Empty(client.Errors);
    }

    /// <summary>
    /// Each trouble spoils one answer: the first is cut short, the second is a 503 and the third is
    /// whole, which makes three visits.
    /// </summary>
    [Fact]
    public void ABrokenDownloadGoesOnByItself()
    {
        client.Publish("notice", Texts(new string('x', 300), "y")).Start();
        client.Service.Spoil("/b/notice", new Client.Service.Trouble { Cut = 100 }, new Client.Service.Trouble { Status = 503 });
        Assert.Equal(new string('x', 300), client.Load("notice"));
        Assert.Equal(3, client.Downloads.Count());
    }

    /// <summary>As on a damaged disk, or by a virus scanner that has taken it away.</summary>
    [Fact]
    public void ACopyThatCanNeverBeOpenedIsFetchedAnewOnce()
    {
        client.Publish("notice", Texts("text")).Start();
        client.Load("notice");
        // Started again so that the bundle has to come from the disk and not from memory.
        client.Start();
        // Held open without sharing, the file can be neither read nor replaced. The client must
        // fetch the bundle once more and, after another start, manage without a third download.
        using (new FileStream(BgDownloadFileMgr.GetCurNewCachingDataPath("notice"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Assert.Equal("text", client.Load("notice"));
            client.Start();
            Assert.Equal("text", client.Load("notice"));
        }

        Assert.Equal(["notice", "notice"], client.Downloads);
    }

    [Fact]
    public void ScriptsThatWereFetchedAheadAndAreDamagedComeAnewOnce()
    {
        client.Publish("luascript", Texts("text")).Start();
        // Fetching ahead goes by the stored name, while IsNewCaching is asked with the plain one.
        using (client.Stage.World.Use()) BgDownloadMgr.Instance.Request("luascript.zip");
        client.Stage.Until(() => AssetBundleManager.IsNewCaching("luascript"), 60);
        File.WriteAllBytes(BgDownloadFileMgr.GetCurNewCachingDataPath("luascript.zip"), [1, 2, 3]);
        // The first start finds the damage and fetches the bundle again; the second must be
        // satisfied with that copy.
        for (var i = 0; i < 2; i++) Assert.Equal("text", client.Start().Load("luascript"));
        Assert.Equal(["luascript.zip", "luascript.zip"], client.Downloads);
    }

    /// <summary>
    /// The first range belongs to the old bundle, the second to the new one, cut after 100 bytes.
    /// Those are bytes 0 to 99, and the client goes on at 99, so it asks for the last byte it has
    /// once more.
    /// </summary>
    [Fact]
    public void AnUpdateThatBreaksOffGoesOnWhereItStopped()
    {
        client.Publish("notice", Texts("old")).Start();
        client.Load("notice");
        client.Publish("notice", Texts(new string('x', 300), "y")).Start();
        client.Service.Spoil("/b/notice", new Client.Service.Trouble { Cut = 100 });
        Assert.Equal(new string('x', 300), client.Load("notice"));
        Assert.Equal(["bytes=0-", "bytes=0-", "bytes=99-"], client.Service.Visits.Where(visit => visit.Path == "/b/notice").Select(visit => visit.Headers["range"]));
    }

    /// <summary>
    /// The mark is the place in the list entry: 2 is the length, here too great and too small, 3
    /// the checksum of the stored file and 4 that of the plain bundle. The service sends a good
    /// file, but it never matches its entry.
    /// </summary>
    [Theory]
    [InlineData("notice", 2, "200000")]
    [InlineData("notice", 2, "5")]
    [InlineData("notice", 3, "12345")]
    [InlineData("notice", 4, "12345")]
    [InlineData("luascript", 3, "12345")]
    public void AWronglyPublishedBundleIsFetchedLessAndLess(string name, int mark, string wrong)
    {
        // Found by its beginning, since "luascript" is listed as "luascript.zip".
        client.Publishing = list => list.list!.Single(pair => pair.Key.StartsWith(name)).Value[mark] = wrong;
        client.Publish(name, Texts(new string('x', 300))).Start();
        // Load would wait for an answer, while here just the attempts count.
        using (client.Stage.World.Use()) AssetLoader.LoadAssetAsync(name, "", null!);
        client.Stage.Seconds(120);
        // At least 4 shows that the client does not give up, at most 10 that the pauses between
        // attempts grow long.
        Assert.InRange(client.Downloads.Count(), 4, 10);
    }

    /// <summary>
    /// The limit is set far below what the slow answers need, and the scripts must arrive all the
    /// same.
    /// </summary>
    [Fact]
    public void OnASlowLineScriptsTakeAsLongAsTheyNeed()
    {
        var usual = AssetBundleManager.CONST_MAX_TIME_OUT;
        // Noise hardly compresses, so the bundle stays large enough to be slow. The fixed seed
        // makes it the same in every run.
        var noise = new byte[20_000];
        new Random(1).NextBytes(noise);
        var text = Convert.ToBase64String(noise);
        client.Publish("luascript", Texts(text)).Start();
        // Far more slow answers than needed, so that a new attempt does not happen to get a quick
        // one.
        client.Service.Spoil("/b/luascript.zip", [.. Enumerable.Repeat(new Client.Service.Trouble { Slow = 10_000 }, 100)]);
        AssetBundleManager.CONST_MAX_TIME_OUT = 1;
        try
        {
            Assert.Equal(text, client.Load("luascript"));
        }
        finally
        {
            AssetBundleManager.CONST_MAX_TIME_OUT = usual;
        }
    }

    /// <summary>
    /// Only the published manifest knows that "page" needs "picture", so finding this shows that
    /// the client did not settle for the shipped one.
    /// </summary>
    [Fact]
    public void OnASlowLineTheNewestManifestIsWaitedFor()
    {
        var name = BaseLoader.GetPlatformFolderForAssetBundles();
        // Three hundred names made of hashes keep the manifest large even when compressed.
        var manifest = Bundle.Write([("manifest", StoredForm.Write(new BundleManifest
        {
            Bundles = [new() { Name = "page", Needs = ["picture"] },
                .. Enumerable.Range(0, 300).Select(i => new BundleEntry { Name = $"{Hash128.Of(BitConverter.GetBytes(i))}" })],
        }))]);
        client.Publish(name, manifest);
        // Start enters its own manifest in the published list, so the newer one has to be put back
        // at this later moment.
        client.Publishing = list => list.Update(name,
            ["2", $"{Hash128.Of(manifest)}", $"{manifest.Length}", $"{System.IO.Hashing.Crc32.HashToUInt32(manifest)}", "0"]);
        client.Service.Spoil("/b/" + name, [.. Enumerable.Repeat(new Client.Service.Trouble { Slow = 4_000 }, 20)]);
        var usual = AssetBundleManager.LongestManifestLoad;
        AssetBundleManager.LongestManifestLoad = 2;
        client.Start();
        AssetBundleManager.LongestManifestLoad = usual;
        Assert.Equal(["picture"], AssetBundleManager.m_AssetBundleManifest!.Dependencies("page"));
    }

    [Fact]
    public void AListCutShortComesBackFromItsBackup()
    {
        client.Start();
        var list = AssetBundleManager.HttpDownloadingPath + "ncfiles.txt";
        // The client is ended before its files are changed, so that it cannot write over them.
        client.Stage.Dispose();
        const string whole = """{"list":{"kept":["7"]}}""";
        File.WriteAllText(list + "backup", whole);
        // Without its last nine characters the list breaks off inside the name "kept" and its
        // quotes, and can no longer be read as JSON.
        File.WriteAllText(list, whole[..^9]);
        client.Start();
        Assert.Equal("7", AssetBundleManager.hashCaching!.GetVer("kept"));
    }

    [Fact]
    public void NamesThatLeadOutOfTheFolderAreRefused()
    {
        client.Publish("../../../outside", Texts("evil")).Start();
        Assert.Null(client.Load("../../../outside"));
        // The search begins one folder above Data, so that it also sees files that land beside it.
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(client.Data)!, "outside", SearchOption.AllDirectories));
    }

    [Fact]
    public void ABundleThatCannotBeHadGivesWayToTheShippedOne()
    {
        client.Ship("luascript", Texts("old")).Publish("luascript", Texts("new"));
        // Keeps the bundle from being fetched before the start. It is repeated afterwards because
        // Start sets its own answer for the same addresses.
        client.Service.On("/b/*", visit => visit.Fail(404));
        client.Start();
        client.Service.On("/b/*", visit => visit.Fail(404));
        object? got = null;
        using (client.Stage.World.Use()) AssetLoader.LoadAssetAsync("luascript", "", asset => got = asset);
        // An entry under the stored name shows that an attempt has failed. Only then is there
        // something to fall back from.
        client.Stage.Until(() => AssetBundleManager.cacheRetryTimesDic.ContainsKey("luascript.zip"), 60);
        using (client.Stage.World.Use())
        {
            // Falling back works once; the second call has nothing left to change and says so. The
            // load that was already waiting then gets the shipped text.
            Assert.True(AssetBundleManager.FallBack("luascript"));
            Assert.False(AssetBundleManager.FallBack("luascript"));
        }

        client.Stage.Until(() => got is not null, 60);
        Assert.Equal("old", ((TextAsset)got!).Text);
    }

    /// <summary>Something else was published under its name since the list was read, it was taken back, or the server only sends it in chunks.</summary>
    [Theory, InlineData("newest", false), InlineData("", false), InlineData("new", true)]
    public void ANewerBundleThatTheServerDoesNotGiveKeepsNobodyWaiting(string text, bool inChunks)
    {
        client.Ship("notice", Texts("old")).Publish("notice", Texts("new")).Start();
        client.Service.On("/b/notice", visit => text == "" ? visit.Fail(404) : visit.Send(Texts(text)));
        // Nine answers in chunks, so that further attempts meet the same trouble as the first.
        if (inChunks) client.Service.Spoil("/b/notice", [.. Enumerable.Repeat(new Client.Service.Trouble { Chunked = true }, 9)]);
        // Load returns only when an answer has come, so this also shows that the waiting ends.
        Assert.Equal("old", client.Load("notice"));
    }
}
