namespace Zuz.Base;

/// <summary>The one queue of downloads.</summary>
public static class DownloadMgr
{
    private static HttpDownload? instance;

    public static HttpDownload Instance => instance ??= new(false);

    /// <summary>The next one to ask gets a new queue.</summary>
    public static void Dispose()
    {
        instance?.Dispose();
        instance = null;
    }
}

/// <summary>
/// Knows where downloaded bundles lie, a folder for each published content, and checks them in the background after the start.
/// </summary>
public static class BgDownloadFileMgr
{
    public const int CHECK_SUM_NUM = 300;

    // Limits that only scripts go by.
    public const int CHECK_SUM_BREAK_NUM = 50;
    public const int MAX_DOWNLOAD_COUNT = 5000;

    private static readonly TimeSpan SavePause = TimeSpan.FromSeconds(2);

    private static readonly string HashEmpty = new('0', 32);
    private static DateTime lastT;
    private static CancellationTokenSource? checking;
    private static Thread? checker;

    /// <summary>Ends with a slash; null until it is first needed.</summary>
    public static string? rootPath { get; private set; }

    public static void InitCachingFileMgr()
    {
        var root = AssetBundleManager.PersistentFolder("NewCaching");
        if (root == rootPath) return;
        StartupNote.Try(() => Directory.CreateDirectory(root));
        rootPath = root;
    }

    /// <summary>Where the published file belongs; empty for a name or hash that no list should have.</summary>
    public static string GetNewCachingDataPath(string abName) => DataPath(abName, AssetBundleManager.hashRemote?[abName] ?? "");

    /// <summary>Says at once, and not when it is needed, that a list names a file or hash that none should have.</summary>
    public static void SetNewCachingPath(string abName) => GetNewCachingDataPath(abName);

    /// <summary>Where the copy lies that was downloaded last.</summary>
    public static string GetCurNewCachingDataPath(string abName) => DataPath(abName, AssetBundleManager.hashCaching?[abName] ?? "");

    public static void SaveInfo(string path, string txtText) => File.Replace(path, txtText + Environment.NewLine);

    /// <summary>Starts the check. It ends with the bundle manager.</summary>
    public static void CheckSum()
    {
        EndCheckSum();
        var stop = checking = new();
        checker = new(() => ThreadCheckSum(stop.Token)) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "Bundle check" };
        checker.Start();
    }

    /// <summary>From then on it writes nothing more.</summary>
    internal static void EndCheckSum()
    {
        checking?.Cancel();
        if (checker is { } thread) LuaLock.Free(thread.Join);
        checker = null;
    }

    public static void CheckSaveCacheFileTxt(hashCheck hc)
    {
        if (DateTime.UtcNow - lastT <= SavePause) return;
        lastT = DateTime.UtcNow;
        if (hc.isDirty) AssetBundleManager.UpdateCachingFileTxt();
    }

    public static void ThreadCheckSum(CancellationToken stop)
    {
        if (AssetBundleManager.hashRemote is not { list: { } files } remote || AssetBundleManager.hashCaching is not { } caching) return;
        var start = DateTime.Now;
        var deleted = 0;
        var skipped = 0;
        var verified = 0;
        foreach (var name in files.Keys.ToArray())
        {
            if (stop.IsCancellationRequested) return;
            if (AssetBundleManager.hashRemote != remote)
            {
                // A newer list has come, by which others fetch already: all that would be wrong here.
                ThreadCheckSum(stop);
                return;
            }

            CheckSaveCacheFileTxt(caching);
            // The shipped list may only stand in for one that did not come: what was begun by that goes on another day.
            if (remote != AssetBundleManager.hashShippedAssets) DropOldCopies(name);
            if (remote.GetCheckSum(name) is var wanted && (wanted == 0 || wanted == caching.GetCheckSum(name)))
            {
                skipped++;
                continue;
            }

            switch (Check(name, GetNewCachingDataPath(name), remote.GetSize(name), wanted))
            {
                case true:
                    caching.Update(name, remote.Entry(name));
                    if (++verified % CHECK_SUM_NUM == 0) AssetBundleManager.UpdateCachingFileTxt();
                    break;
                case false:
                    deleted++;
                    break;
            }
        }

        if (remote != AssetBundleManager.hashShippedAssets) DropUnpublished(remote, caching);
        MainThread.Instance.Post(() =>
        {
            LogHelpBase.Instance.Log("ThreadCheckSum End");
            LogHelpBase.Instance.PrintAll();
            Log.Info($"ThreadCheckSum Del:{deleted} duration:{(DateTime.Now - start).TotalMilliseconds} breakCount:{skipped}");
        });
        do
        {
            if (caching.isDirty) AssetBundleManager.UpdateCachingFileTxt();
        }
        while (!stop.WaitHandle.WaitOne(SavePause));
    }

    /// <summary>
    /// True for the right file, false for a wrong one, which is deleted. Others are left alone: begun, in use or not there.
    /// </summary>
    private static bool? Check(string name, string path, long size, long sum)
    {
        try
        {
            if (!File.Exists(path) || FSMgr.Instance.IsLent(path)) return null;
            using (var file = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete))
            {
                if (file.Length < size) return null;
                if (file.Length == size && FileSum.Of(file) == sum && AssetBundleManager.IsSigned(file, name)) return true;
            }

            if (FSMgr.Instance.IsLent(path)) return null;
            File.Delete(path);
            return false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn("ThreadCheckSum FS: " + error.Message);
            return null;
        }
    }

    /// <summary>Deletes a copy that is of no use. One that somebody else holds is met again later: nobody waits for that.</summary>
    internal static void Drop(string path) => Try(() => File.Delete(path));

    /// <summary>Gives back the room of a download that has only begun.</summary>
    internal static void DropPart(string abName) => Try(() =>
    {
        var path = GetNewCachingDataPath(abName);
        if (File.Exists(path) && File.Length(path) < AssetBundleManager.hashRemote?.GetSize(abName)) File.Delete(path);
    });

    /// <summary>Each update brings new ones beside those before it. Only the published one counts, and until that is here the last one.</summary>
    private static void DropOldCopies(string name) => Try(() =>
    {
        string?[] places = [Path.GetDirectoryName(GetNewCachingDataPath(name)), Path.GetDirectoryName(GetCurNewCachingDataPath(name))];
        var folder = Path.GetDirectoryName(places[0]);
        if (!Directory.Exists(folder)) return;
        foreach (var copy in Directory.GetDirectories(folder))
            if (Path.GetFileName(copy) is var hash && BundlePath.IsHash(hash) && !Array.Exists(places, place => Path.GetFileName(place) == hash))
                Directory.Delete(copy, true);
    });

    /// <summary>
    /// What is published no more will not be asked for again. But a list without most of what is here is rather a mistake of its publisher, and
    /// to fetch all that anew would cost more than the room.
    /// </summary>
    private static void DropUnpublished(hashCheck remote, hashCheck caching) => Try(() =>
    {
        if (!Directory.Exists(rootPath)) return;
        var copies = Directory.GetFiles(rootPath, "__data", SearchOption.AllDirectories).Select(path => Path.GetDirectoryName(path)!)
            .ToLookup(copy => remote.Entry(NameOf(copy)) is not null);
        if (AssetBundleManager.hashRemote != remote || copies[false].Count() > copies[true].Count()) return;
        foreach (var copy in copies[false])
        {
            Directory.Delete(copy, true);
            caching.Remove(NameOf(copy));
        }

        static string NameOf(string copy) => Path.GetRelativePath(rootPath!, Path.GetDirectoryName(copy)!).Replace('\\', '/');
    });

    private static void Try(Action work)
    {
        try
        {
            work();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn(error.Message);
        }
    }

    private static string DataPath(string abName, string hash)
    {
        if (rootPath is null) InitCachingFileMgr();
        if (hash == "") hash = HashEmpty;
        if (BundlePath.IsHash(hash)) return BundlePath.Below(rootPath!, $"{abName}/{hash.ToLowerInvariant()}/__data") ?? "";
        Log.Error($"The hash of {abName} is none: {hash}");
        return "";
    }
}
