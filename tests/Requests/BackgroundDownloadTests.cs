/*
 * Checks the download manager, the check of stored files and the bundle cache against a local HTTP
 * service and a temporary folder. The constructor sets up the lists in AssetBundleManager and
 * subscribes to the three events of BgDownloadMgr. Download requests a file and runs frames until
 * one of the handlers has written the outcome, which the tests compare along with the file on disk
 * and the lists. Lists, events and manager are static, so Dispose has to undo what the constructor
 * did.
 */
using System.Globalization;
using Client.Service;
using Zuz.Base;

namespace Tests.Requests;

/// <summary>
/// Test classes in one xUnit collection don't run side by side, which the static lists and events
/// need.
/// </summary>
[Collection("client")]
public sealed class BackgroundDownloadTests : IDisposable
{
    /// <summary>
    /// Length and Name belong together: the downloaded file is compared with Samples.Bytes(Length).
    /// </summary>
    private const int Length = 300_000;
    private const string Name = "sample/300000";

    private readonly LocalService service = new(0, new Samples());
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Stage stage;
    /// <summary>
    /// Empty means that no end has been reported yet; each handler overwrites it, so the last
    /// report is the one that stays.
    /// </summary>
    private string outcome = "";

    public BackgroundDownloadTests()
    {
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, folder))));
        using (stage.World.Use()) MainThread.Initialise();
        AssetBundleManager.SetFolders();
        // An empty list of stored files: every test begins without any local file.
        AssetBundleManager.hashCaching = new() { list = [] };
        AssetBundleManager.mCacheList = [AssetBundleManager.hashCaching];
        AssetBundleManager.InitResUrls(service.At("/"), null);
        Publish(Samples.Sum(Length));
        BgDownloadMgr.OnDownloadTaskFinish += Finished;
        BgDownloadMgr.OnDownloadTaskError += Failed;
        BgDownloadMgr.OnDownloadTaskCancle += Refused;
    }

    /// <summary>
    /// Worked out anew at each use, because the path contains the hash from the current list.
    /// Publish keeps the hash the same, so a new sum alone doesn't move the file.
    /// </summary>
    private static string Stored => BgDownloadFileMgr.GetNewCachingDataPath(Name);

    [Fact]
    public void WhatWasCutGoesOnWhereItStopped()
    {
        // The first try leaves 100000 bytes. The next one asks again from the last byte it has,
        // 99999, and gets 50000 more, which makes 149999; the third therefore asks from 149998.
        service.Spoil("/" + Name, new Trouble { Cut = 100_000 }, new Trouble { Cut = 50_000 });
        Assert.StartsWith("-9", Download());
        Assert.StartsWith("-9", Download());
        Assert.Equal(149_999, new FileInfo(Stored).Length);
        Assert.False(AssetBundleManager.IsLocalFile(Name));

        Assert.Equal("finished", Download());
        Assert.Equal(["bytes=0-", "bytes=99999-", "bytes=149998-"], service.Visits.Select(visit => visit.Headers["range"]));
        Assert.Equal(Samples.Bytes(Length), File.ReadAllBytes(Stored));
        Assert.True(AssetBundleManager.IsLocalFile(Name));
        // The file is complete and listed as local by now, so a further request is turned down.
        Assert.Equal("refused", Download());
    }

    [Fact]
    public void AServerThatSendsEverythingAgainSpoilsNothing()
    {
        // Whole makes the service send the file from its beginning although only the rest was
        // asked for. The client must then start the file over: 1000 bytes are left after the
        // second try, and not 199999 + 1000.
        service.Spoil("/" + Name, new Trouble { Cut = 200_000 }, new Trouble { Whole = true, Cut = 1000 }, new Trouble { Whole = true });
        Download();
        Download();
        Assert.Equal(1000, new FileInfo(Stored).Length);
        Assert.Equal("finished", Download());
        Assert.Equal(Samples.Bytes(Length), File.ReadAllBytes(Stored));
    }

    [Fact]
    public void AFileWithAWrongSumIsNeverUsed()
    {
        // The list now claims a sum that the content doesn't have, so everything arrives and only
        // the check at the end fails.
        Publish(1);
        Assert.StartsWith("-11 crc校验不通过", Download());
        Assert.False(File.Exists(Stored));
        Assert.False(AssetBundleManager.IsLocalFile(Name));
    }

    [Fact]
    public void AWrongFileThatCannotBeDeletedIsReportedAsWell()
    {
        Publish(1);
        FileStream? scanner = null;
        // The handler can hold or remove the file because the client has already created it when
        // its request arrives.
        service.On("/" + Name, visit =>
        {
            // Where a virus scanner can't hold a file, it is the same failure when its folder is gone.
            if (OperatingSystem.IsWindows()) scanner = new(Stored, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            else Directory.Delete(Path.GetDirectoryName(Stored)!, true);
            return visit.Send(Samples.Bytes(Length));
        });
        Assert.StartsWith("-11 crc校验不通过", Download());
        scanner?.Dispose();
    }

    [Theory]
    [InlineData("")]
    [InlineData("silent")]
    public void NoFileGrowsBeyondItsListedSize(string trouble)
    {
        // The list promises 1000 bytes while the service has 300000 to send. The limit has to come
        // from the list, whatever the answer looks like.
        AssetBundleManager.hashRemote!.Update(Name, ["1", new('a', 32), "1000", "1"]);
        service.Spoil("/" + Name, new Trouble { Silent = trouble != "" });
        Assert.Contains("longer than the 1000 bytes", Download());
        Assert.InRange(new FileInfo(Stored).Length, 0, 1000);
    }

    [Fact]
    public void WhatCannotBeStoredEndsWithTheReason()
    {
        if (!OperatingSystem.IsLinux()) return;
        Directory.CreateDirectory(Path.GetDirectoryName(Stored)!);
        // On Linux every write to /dev/full fails for want of space, so the link stands for a full
        // disk.
        File.CreateSymbolicLink(Stored, "/dev/full");
        Assert.Contains("No space left on device", Download());
        Assert.False(AssetBundleManager.IsLocalFile(Name));
    }

    /// <summary>As on a damaged disk. Nobody could load it or fetch it anew, in all further starts as well.</summary>
    [Fact]
    public void ACopyThatCannotBeReadMakesRoomForAnother()
    {
        if (!OperatingSystem.IsLinux()) return;
        // It looks empty, and every look into it fails.
        AssetBundleManager.hashRemote!.Update(Name, ["1", AssetBundleManager.hashRemote[Name]!, "0", "1"]);
        // The file is entered as stored, just as after an earlier successful download, so the
        // check below has a reason to look at it.
        AssetBundleManager.SaveCachingHash(Name);
        Directory.CreateDirectory(Path.GetDirectoryName(Stored)!);
        File.CreateSymbolicLink(Stored, "/proc/self/mem");
        Assert.False(AssetBundleManager.CheckLocalHash(Name));
        // The hash, and with it the path, is the same as before. The download can only finish if
        // the unreadable file no longer stands in its way.
        Publish(Samples.Sum(Length));
        Assert.Equal("finished", Download());
    }

    [Fact]
    public void ACancelledDownloadStopsAndCanBeginAnew()
    {
        service.Spoil("/" + Name, new Trouble { Slow = 20 });
        using var _ = stage.World.Use();
        BgDownloadMgr.Instance.Request(Name);
        // Waits until some bytes are on disk, so that the cancelling hits a transfer that is under
        // way.
        stage.Until(() => File.Exists(Stored) && new FileInfo(Stored).Length > 0, 60);
        BgDownloadMgr.Instance.CancleTask(Name);
        // The end is reported within CancleTask itself; no frame runs in between.
        Assert.StartsWith("-121", outcome);
        Assert.Equal(0u, BgDownloadMgr.Instance.GetTask(Name));
        Assert.Equal("finished", Download());
        Assert.Equal(Samples.Bytes(Length), File.ReadAllBytes(Stored));
    }

    [Fact]
    public void ADownloadThatIsCancelledJustAsItEndsHasOneEnd()
    {
        using var _ = stage.World.Use();
        BgDownloadMgr.Instance.Request(Name);
        // No frame runs while this waits, so the result is there but not yet delivered when the
        // task is cancelled.
        Assert.True(SpinWait.SpinUntil(() => stage.World.HasNews, 60_000));
        BgDownloadMgr.Instance.CancleTask(Name);
        // These frames would deliver the late result; if it were still reported, it would
        // overwrite the outcome.
        stage.Frames(2);
        Assert.StartsWith("-121", outcome);
    }

    /// <summary>Scripts look for a newer list while the game runs.</summary>
    [Fact]
    public void AFileThatIsOutdatedWhenItComesIsNotTakenForTheNewOne()
    {
        service.On("/" + Name, visit =>
        {
            // The list changes while the request is being answered. The content fits the old sum,
            // but it must be judged by the list that is current when it arrives.
            Publish(1);
            return visit.Send(Samples.Bytes(Length));
        });
        Assert.StartsWith("-11", Download());
        Assert.False(AssetBundleManager.IsLocalFile(Name));
    }

    [Theory]
    [InlineData("../../outside", "00000000000000000000000000000001")]
    [InlineData("/outside", "00000000000000000000000000000001")]
    [InlineData("inside", "../../../../outside")]
    public void NoListCanLeadOutOfTheFolder(string name, string hash)
    {
        AssetBundleManager.hashRemote!.Update(name, ["1", hash, "5", "1"]);
        Assert.Equal("", BgDownloadFileMgr.GetNewCachingDataPath(name));
        Assert.Equal("refused", Download(name));
    }

    [Fact]
    public void ABundleIsFetchedOnceAndThenComesFromTheCache()
    {
        var content = Bundle.Write([("a", StoredForm.Write(new TextAsset("hello")))]);
        service.On("/bundle", visit => visit.Send(content));
        using var _ = stage.World.Use();
        // The three rounds build on each other. A wrong crc of 1 gives no bundle, 0 turns that
        // check off and the bundle is loaded and kept, and the last comes from the cache by its
        // name and hash, whatever its address.
        foreach (var (address, crc, isThere) in new[] { ("bundle", 1u, false), ("bundle", 0u, true), ("nowhere", 0u, true) })
        {
            var download = WWW.LoadFromCacheOrDownload(service.At(address), new("some/name.variant", Hash128.Of(content)), crc);
            stage.Until(() => download.isDone, 60);
            Assert.Equal(isThere, download.assetBundle != null);
            if (isThere) Assert.Equal(["a"], download.assetBundle!.AssetNames);
        }
    }

    [Fact]
    public void ABundleThatCannotBeKeptIsUsedAllTheSame()
    {
        // A plain file takes the place of the cache folder, so nothing can be stored below it.
        File.WriteAllText(AssetBundleManager.PersistentCachingPath.TrimEnd('/'), "");
        var content = Bundle.Write([("a", StoredForm.Write(new TextAsset("hello")))]);
        service.On("/bundle", visit => visit.Send(content));
        using var _ = stage.World.Use();
        using var download = WWW.LoadFromCacheOrDownload(service.At("bundle"), new("name", Hash128.Of(content)), 0);
        stage.Until(() => download.isDone, 60);
        Assert.Equal(["a"], download.assetBundle!.AssetNames);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheCheckAtTheStartKeepsWhatIsBegunAndDeletesWhatIsWrong(bool isShippedStandingIn)
    {
        // Both names then refer to the same list, so the entries that are added below show up in
        // both.
        if (isShippedStandingIn) AssetBundleManager.hashShippedAssets = AssetBundleManager.hashRemote;
        var right = Samples.Bytes(9);
        var paths = new Dictionary<string, string>();
        // All four are listed with 9 bytes and the sum of the right ones. "begun" has the first 5
        // of them and may still be completed, "wrong" has the size but not the sum, and "long" has
        // one byte too many.
        foreach (var (name, content) in new[] { ("right", right), ("begun", right[..5]), ("wrong", new byte[9]), ("long", new byte[10]) })
        {
            AssetBundleManager.hashRemote!.Update(name, ["1", new('a', 32), "9", $"{Samples.Sum(9)}"]);
            paths[name] = BgDownloadFileMgr.GetNewCachingDataPath(name);
            Directory.CreateDirectory(Path.GetDirectoryName(paths[name])!);
            File.WriteAllBytes(paths[name], content);
        }

        // The same name under another hash: a part of a file that the current list doesn't ask
        // for.
        var begunByAnotherList = paths["right"].Replace(new string('a', 32), new('b', 32));
        Directory.CreateDirectory(Path.GetDirectoryName(begunByAnotherList)!);
        File.WriteAllBytes(begunByAnotherList, right[..5]);

        var message = "";
        CheckAll(text => message += text.StartsWith("ThreadCheckSum Del") ? text : "");
        // The two are "wrong" and "long". The leftover of the other list isn't counted, as the
        // number is the same whether that file stays or goes.
        Assert.StartsWith("ThreadCheckSum Del:2 ", message);
        Assert.Equal(["begun", "right"], paths.Where(path => File.Exists(path.Value)).Select(path => path.Key).Order());
        // The leftover is only kept while the downloaded list also serves as the shipped one.
        Assert.Equal(isShippedStandingIn, File.Exists(begunByAnotherList));
        Assert.True(AssetBundleManager.IsLocalFile("right"));
        Assert.Contains("right", hashCheck.Parse(File.ReadAllText(AssetBundleManager.HttpDownloadingPath + "ncfiles.txt"))!.list!.Keys);
    }

    /// <summary>Scripts look for a newer list soon after the start, too, and fetch by that one.</summary>
    [Fact]
    public void TheCheckAtTheStartLeavesWhatANewerListBrings()
    {
        var brought = new[] { "both", "new" };
        var older = Samples.Bytes(9);
        var newer = Samples.Bytes(10);
        var lists = new hashCheck[] { List('a', older), List('b', newer, "new") };
        // The older list must be in force before the next file is made, because Place takes the
        // path from the current list.
        AssetBundleManager.hashRemote = lists[0];
        // The check tells that it cannot read this one, and goes on.
        using var held = new FileStream(Place("held"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        held.Write(older);
        CheckAll(text =>
        {
            // The check is still at work when it writes this line, so the list changes and the new
            // files arrive right in the middle of it.
            if (!text.StartsWith("ThreadCheckSum FS")) return;
            AssetBundleManager.hashRemote = lists[1];
            foreach (var name in brought)
            {
                File.WriteAllBytes(Place(name), newer);
                // Entered as stored by the newer list; the check, which began with the older one,
                // must not delete these files afterwards.
                AssetBundleManager.SaveCachingHash(name);
            }
        });
        Assert.Equal(brought, brought.Where(name => File.Exists(Place(name))));

        static hashCheck List(char hash, byte[] content, params string[] more) => new()
        {
            list = ((string[])["held", "both", .. more]).ToDictionary(name => name, _ => new[] { "1", new(hash, 32), $"{content.Length}", $"{Samples.Sum(content.Length)}" }),
        };

        static string Place(string name)
        {
            var path = BgDownloadFileMgr.GetNewCachingDataPath(name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            return path;
        }
    }

    public void Dispose()
    {
        BgDownloadMgr.OnDownloadTaskFinish -= Finished;
        BgDownloadMgr.OnDownloadTaskError -= Failed;
        BgDownloadMgr.OnDownloadTaskCancle -= Refused;
        // The manager ends before the service and the folder go, so that no transfer is left
        // writing into a folder that is being deleted.
        BgDownloadMgr.Instance.Dispose();
        AssetBundleManager.ForgetLists();
        stage.Dispose();
        service.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// An entry holds, after its first field, the hash that becomes part of the path, the size in
    /// bytes and the sum that the content is checked against.
    /// </summary>
    private static void Publish(long sum) => AssetBundleManager.hashRemote = new()
    {
        list = new() { [Name] = ["1", "0123456789abcdef0123456789ABCDEF", $"{Length}", sum.ToString(CultureInfo.InvariantCulture)] },
    };

    /// <summary>Runs the check that follows the start until it only waits for changes.</summary>
    private void CheckAll(Action<string> hear)
    {
        using var stopped = new CancellationTokenSource();
        using var listening = Log.Listen(entry => hear(entry.Text));
        var thread = new Thread(() => BgDownloadFileMgr.ThreadCheckSum(stopped.Token));
        thread.Start();
        // The check runs on its own thread and leaves work for the main one; the frame after this
        // carries that work out.
        Assert.True(SpinWait.SpinUntil(() => stage.World.HasPendingWork, 60_000));
        stage.Frames();
        // The check doesn't return by itself, so it must be told to stop before Join. The listener
        // stays until the method returns and thus hears everything the thread says.
        stopped.Cancel();
        thread.Join();
    }

    private string Download(string name = Name)
    {
        using var _ = stage.World.Use();
        // Cleared before the request, since an old outcome would end the wait at once.
        outcome = "";
        BgDownloadMgr.Instance.Request(name);
        stage.Until(() => outcome != "", 60);
        return outcome;
    }

    private void Finished(string name) => outcome = "finished";

    /// <summary>
    /// The code comes first, so tests can tell failures apart by how the text starts.
    /// </summary>
    private void Failed(string name, string url, int code, string text) => outcome = $"{code} {text}";

    private void Refused(string name) => outcome = "refused";
}
