/*
 * Brings the bundle system from nothing to a loaded manifest, as a chain of coroutines that hand
 * results on through static fields. The update configuration yields the address and keys of the
 * published list. That list is then set beside the cached, shipped and persistent ones, each with
 * its own way to find and load a file. These lists must stand before the manifest is requested,
 * because the ordinary bundle loader picks its source from them. Lists and configuration text that
 * are still in memory are used again by a later run.
 */
using System.Collections;
using System.Text;
using System.Text.Json;
using Zuz.Common;

namespace Zuz.Base;

/// <summary>Finds out what is published, what is here already, and what needs what. May be run again at any time.</summary>
public partial class AssetBundleManager
{
    private const string RemoteList = "files2.txt";
    /// <summary>
    /// Multiplied by URL_LENGTH to give the number of attempts in Fetch: with a URL_LENGTH of 2
    /// that is 12.
    /// </summary>
    private const int Rounds = 6;
    /// <summary>
    /// Bytes, 600 × 1024 × 1024, compared with the summed file lengths in LimitCache.
    /// </summary>
    private const long LargestCache = 629_145_600;

    /// <summary>Seconds without anything new of it.</summary>
    internal static double LongestManifestLoad = 10;

    /// <summary>
    /// Throws nothing when the configuration, the published list or the manifest cannot be had: it
    /// just ends, with m_AssetBundleManifest null. A missing published list is accepted under
    /// s_IsLocalReviewing, where GetHashCheck goes straight to the shipped list.
    /// </summary>
    public static IEnumerator Initialize(string manifestAssetBundleName)
    {
        var world = World.Current;
        MainThread.Initialise();
        var start = world.Clock.Time;
        var steps = "";
        void Step(string title, string mark)
        {
            LogHelpBase.Instance.Log(title);
            // The marks show the path taken: ">>1>>2>>5>>6>>7>>8" means a local configuration was
            // read, one fetch failed and the next succeeded.
            steps += mark;
        }

        BeginAnew(world);
        Step("Initialize2", ">>1");
        // Text from an earlier run is kept in serverUpdateJson, so the fetch is then skipped.
        if (serverUpdateJson is null && ReadLocalConfig() is { } local)
        {
            Step("ABM:ReadLocalFile_update_json", ">>2");
            yield return FetchConfig(local, failed => Step($"ABM:remote_update_jsonFail-{failed}", ">>5"));
        }

        if (string.IsNullOrEmpty(serverUpdateJson))
        {
            LogHelpBase.Instance.Log("ABM:serverUpdateJson == null");
            yield break;
        }

        TakeConfig(UpdateInfo.FromJson(serverUpdateJson) ?? new());
        Step("ABM:remote_update_json", ">>6");
        Step("Initialize6", ">>7");
        StartupNote.Try(LimitCache);
        SetEncryptSets();
        ReadChannel();

        yield return PrepareHashCheck(file_url);
        if (hashRemote is null && !s_IsLocalReviewing) yield break;

        RegisterDownLoadFunc();
        yield return LoadManifest(manifestAssetBundleName);
        Step("ABM:AssetBundleManifest", ">>8");
        ShowConfirm(m_AssetBundleManifest == null);
        TrackEvent("abm_each_initialize", new() { ["consume"] = world.Clock.Time - start, ["log_step"] = steps });
        if (m_AssetBundleManifest == null) yield break;
        // Runs on its own, so the caller need not wait while the stored files are checked.
        MainThread.Instance.StartRoutine(SetNewCachingPath());
        LogHelpBase.Instance.PrintAll();
    }

    /// <summary>Nothing that was loaded counts any more.</summary>
    private static void BeginAnew(World world)
    {
        if (world.Find("/AssetBundleManager") is not { } manager || manager == null)
            manager = world.Create("AssetBundleManager", null, typeof(AssetBundleManager));
        world.Scenes.Keep(manager);
        if (s_IsLocalReviewing) LogHelpBase.bPrintT = false;
        // A quarter of the device's memory, but at least LeastMemory: 4096 megabytes give 1024
        // unless LeastMemory is larger.
        MEM_UNLOAD_SIZE = Math.Max(LeastMemory, world.Device.MemoryMegabytes / 4);
        foreach (var la in m_LoadedAssetBundles.Values) la.Drop(withAssets: false);
        ClearMGRCollection();
        // Until a new manifest is set, RemapVariantName returns names unchanged and
        // LoadDependencies refuses.
        m_AssetBundleManifest = null;
    }

    /// <summary>
    /// Keys that the configuration leaves out keep their earlier values, such as those FetchConfig
    /// took from the local copy. The review address counts only if s_IsReviewing is set and one is
    /// given.
    /// </summary>
    private static void TakeConfig(UpdateInfo info)
    {
        file_url = s_IsReviewing && info.ReviewFilesUrl is { } reviewed ? reviewed : info.FilesUrl;
        res_key = info.Res_Key ?? res_key;
        ch_res_key = info.Ch_Res_Key ?? ch_res_key;
        InitResUrls(info.ResourceUrl?.Replace("$platform", BaseLoader.GetPlatformFolderForAssetBundles())!, info.Update_Urls);
    }

    private static IEnumerator LoadManifest(string name)
    {
        var clock = World.Current.Clock;
        var isDone = false;
        TrackEvent("manifest_load", new() { ["log_begin"] = 1 });
        // The final true marks a manifest: its name is not remapped and no dependencies are looked
        // up, since both would need the manifest that is being loaded here.
        LoadAssetAsync(name, "", typeof(BundleManifest), asset =>
        {
            Log.Info($"LoadAssetAsync:{name}{asset is not null}");
            isDone = true;
            // Null or an asset of another type also ends the wait, and leaves the field null for
            // Initialize to notice.
            m_AssetBundleManifest = asset as BundleManifest;
            TrackEvent("manifest_load", new() { ["log_begin"] = 0 });
        }, true);
        // The limit runs from the last growth in received bytes, not from the start. With a limit
        // of 10, bytes arriving at seconds 4 and 12 let the wait last until just after second 22.
        var most = 0L;
        var since = clock.RealTime;
        yield return Wait.Until(() =>
        {
            // An older one does not know what newer bundles need, so a slow line may take its time.
            if (BgDownloadMgr.Instance.Received(name) is var received && received > most)
            {
                most = received;
                since = clock.RealTime;
            }

            return isDone || clock.RealTime - since > LongestManifestLoad;
        });
        if (!isDone)
        {
            Log.Error("TimeOut:" + name);
            // Gives back the request made above before FallBack looks for another manifest under
            // the same name.
            UnloadAssetBundle(name, false);
            FallBack(name);
        }
    }

    /// <summary>
    /// Fetches the published list unless one is already set, there is no address, or
    /// s_IsLocalReviewing is on. When a fetch brings no usable list it stops before touching the
    /// others.
    /// </summary>
    public static IEnumerator PrepareHashCheck(string? fileUrl)
    {
        if (!string.IsNullOrEmpty(fileUrl) && !s_IsLocalReviewing && hashRemote is null)
        {
            // "a/files.txt" becomes "a/files2.txt"; an address without "files.txt" stays as it is.
            var address = fileUrl.Replace("files.txt", RemoteList);
            yield return Fetch("update_file", () => address, text => hashRemote = hashCheck.Parse(text, [res_key ?? "", ch_res_key ?? ""]));
            if (hashRemote is null) yield break;
        }

        LogHelpBase.Instance.Log("ABM:hashRemote");
        LogHelpBase.LogMessage($"basePersistentPath:{BaseDownloadingPath}{PersistentList}");
        hashPersistent ??= ReadList(BaseDownloadingPath + PersistentList);
        hashPersistent.list ??= [];
        hashPersistent.isDirty = false;
        LogHelpBase.Instance.Log("ABM:hashPersistent");
        hashLocal = hashPersistent;
        // When local, InitHashCheck leaves hashRemote alone. If it is the shipped list itself,
        // giving it the remote loader would overwrite the shipped one.
        isLocal = hashRemote is null || hashRemote == hashShippedAssets;
        yield return InitHashStreamingCheck();
        InitHashCachingCheck();
        InitHashCheck();
    }

    /// <summary>
    /// A failed read leaves hashShippedAssets null, which GetHashCheck tolerates, and the next run
    /// tries again.
    /// </summary>
    public static IEnumerator InitHashStreamingCheck()
    {
        var address = BaseLoader.GetShippedAssetsPath() + PersistentList;
        LogHelpBase.LogMessage("GetShippedAssetsPath:" + address);
        if (hashShippedAssets is null)
        {
            using var request = new WWW(address, WWW.TIME_OUT);
            yield return request;
            if (request.error is null) hashShippedAssets = hashCheck.Parse(request.text);
            else LogHelpBase.LogErrorFormat("Download fileUrl list {0} failed!", address);
        }

        LogHelpBase.Instance.Log("ABM:hashShippedAssets");
        if (hashShippedAssets is { } shipped)
        {
            shipped.name = "hashShippedAssets";
            shipped.loadFunc = loadFuncLocalSteaming;
            shipped.pathFunc = name => StoredBelow(BaseInternalPath, name);
        }
    }

    public static hashCheck InitHashCachingCheck()
    {
        abpathInstance = ABPathKey.Instance;
        var caching = hashCaching ??= ReadList(HttpDownloadingPath + HashCachingPath);
        caching.list ??= [];
        caching.isDirty = false;
        LogHelpBase.Instance.Log("ABM:hashCaching");
        caching.name = "hashCaching";
        caching.loadFunc = loadFuncLocal;
        caching.pathFunc = name => BgDownloadFileMgr.GetNewCachingDataPath(GetEncryPath(name, false, name));
        return caching;
    }

    public static void InitHashCheck()
    {
        // The order decides the source, as GetHashCheck takes the first list with the published
        // checksum. If 7 is published, the cache has 5 and the shipped list 7, the shipped copy is
        // used. hashRemote matches itself and so must stay last, or files already here would be
        // downloaded. The other lists must be filled in before this line copies their references.
        mCacheList = [hashCaching, hashShippedAssets, hashPersistent, hashRemote];
        if (hashRemote is { } remote && !isLocal)
        {
            remote.name = "hashRemote";
            remote.loadFunc = loadFuncRemote;
            remote.pathFunc = name => GetResUrlOffset(GetEncryPath(name, false, name));
        }

        hashPersistent!.name = "hashPersistent";
        hashPersistent.loadFunc = loadFuncLocal;
        hashPersistent.pathFunc = name => StoredBelow(BaseDownloadingPath, name);
    }

    /// <summary>Looks where all published files belong, and then checks those that are there.</summary>
    public static IEnumerator SetNewCachingPath()
    {
        if (hashRemote is not { list: { } files }) yield break;
        LogHelpBase.Instance.Log("SetNewCachingPath");
        // Goes through a copy of the names, so the list may change during the loop.
        foreach (var name in files.Keys.ToArray()) BgDownloadFileMgr.SetNewCachingPath(name);
        LogHelpBase.Instance.Log("SetNewCachingPath End");
        yield return null;
        BgDownloadFileMgr.CheckSum();
        Log.Info("SetNewCachingPath finish");
    }

    /// <summary>The text of a file, or that of its backup when it cannot be read.</summary>
    public static string? ReadLocalFile(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            return FileEd.ReadAllText(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"{path} cannot be read: {error.Message}");
            // The recursion goes one step at most: a path that already ends in Backup gives null.
            // A missing file also gives null without a look at the backup, which ReadList tries by
            // itself.
            return path.EndsWith(Backup, StringComparison.Ordinal) ? null : ReadLocalFile(path + Backup);
        }
    }

    /// <summary>The text of a configuration that may be stored enciphered.</summary>
    internal static string? ReadConfig(string path)
    {
        if (!File.Exists(path)) return null;
        var bytes = File.ReadAllBytes(path);
        // UPDATE_CONFIG decides the format, not the path. The reader drops a leading byte order
        // mark, which the JSON parser would reject.
        if (UPDATE_CONFIG == PlainConfig) return new StreamReader(new MemoryStream(bytes), Encoding.UTF8).ReadToEnd();
        var text = BundleCipher.DecipherText(bytes, UPDATE_CONFIG);
        Log.Info($"{UPDATE_CONFIG} deciphered: {text.Length} characters");
        return text;
    }

    /// <summary>Where to ask for the configuration. A damaged copy of an earlier run gives way to the one that came with the program.</summary>
    private static UpdateInfo? ReadLocalConfig()
    {
        foreach (var path in (string[])[LocalPathNoVer(UPDATE_CONFIG, false), BaseInternalPath + UPDATE_CONFIG])
        {
            // Reading, deciphering and parsing fail with different exceptions, so all are caught
            // and the next path gets its turn. A missing or empty file moves on too.
            try
            {
                if (ReadConfig(path) is { Length: > 0 } text) return UpdateInfo.FromJson(text);
            }
            catch (Exception error)
            {
                Log.Error($"{path} cannot be read: {error.Message}");
            }
        }

        return null;
    }

    private static IEnumerator FetchConfig(UpdateInfo local, Action<int> failed)
    {
        var tries = 0;
        res_key = local.Res_Key;
        ch_res_key = local.Ch_Res_Key;
        file_url = local.FilesUrl;
        var others = local.Update_Urls ?? [];
        // The address is a function because Turn moves DNS_IND between attempts. An index beyond
        // the list, or an empty list, falls back to UpdateUrl.
        yield return Fetch("update_config", () => DNS_IND < others.Length ? others[DNS_IND] : local.UpdateUrl ?? "", Take, () =>
        {
            failed(tries++);
            Turn();
        });

        void Take(string text)
        {
            try
            {
                // Parsed just to test it. On a JsonException serverUpdateJson stays null and
                // Initialize ends.
                UpdateInfo.FromJson(text);
                serverUpdateJson = text;
            }
            catch (JsonException error)
            {
                // Such as the page on which a hotel wants one to log in: the next start asks again.
                Log.Error($"The update configuration makes no sense: {error.Message}");
                Turn();
            }
        }

        void Turn()
        {
            if (others.Length == 0) return;
            // Wraps around: with three addresses, index 2 is followed by 0.
            DNS_IND = (DNS_IND + 1) % others.Length;
            LogHelpBase.LogMessage($"ChangeDnsInd:{DNS_IND}");
        }
    }

    /// <summary>Asks again and again, longer each time, and tells the analytics how it went.</summary>
    private static IEnumerator Fetch(string what, Func<string> address, Action<string> done, Action? failed = null)
    {
        // When all attempts fail, done is never called, so callers look at the field it would have
        // set. Once a text arrives there is no further attempt, even if done cannot use it.
        for (var i = 0; i < URL_LENGTH * Rounds; i++)
        {
            var url = address();
            TrackEvent(what + "_start", new() { ["url"] = url, ["times"] = i });
            using var request = makeWWW(url, GetTimeout(i));
            yield return request;
            if (request.error is not { } error)
            {
                TrackEvent(what + "_finish", new() { ["url"] = url, ["times"] = i });
                done(request.text);
                yield break;
            }

            Log.Error($"Remote {what} times-{i}: {url} {error}");
            TrackEvent(what + "_error", new() { ["url"] = url, ["times"] = i, ["error"] = error });
            failed?.Invoke();
        }
    }

    private static void ReadChannel()
    {
        AssetLoadCfg.LoadChannelCfg.LoadConfig(null);
        m_workparam = AssetLoadCfg.LoadChannelCfg.TryGetResKeyInt("worker");
        m_abBaseOffset = AssetLoadCfg.LoadChannelCfg.TryGetResKeyInt("abBaseOffset");
        m_abNameMod = AssetLoadCfg.LoadChannelCfg.TryGetResKeyInt("abNameMod");
        Log.Info($"worker:{m_workparam}, baseoffset:{m_abBaseOffset}, namemod:{m_abNameMod}");
        // Initialize may run again, so the worker of the previous run is closed before it is
        // replaced.
        m_EncryptResourceWorker?.Close();
        m_EncryptResourceWorker = new(m_workparam) { ins = ABPathKey.Instance };
    }

    /// <summary>The oldest files leave a full cache first.</summary>
    private static void LimitCache()
    {
        // Goes from newest to oldest, and deleted files still count. With room for 600 and files
        // of 400, 300 and 100, the last two go, though the 100 alone would have fitted.
        // CreateDirectory keeps a first run without the folder from failing.
        var left = LargestCache;
        foreach (var file in Directory.CreateDirectory(PersistentCachingPath).GetFiles("__data", SearchOption.AllDirectories)
            .OrderByDescending(file => file.LastWriteTimeUtc))
            if ((left -= file.Length) < 0) file.Delete();
    }

    /// <summary>An own list, or its backup when it was cut short.</summary>
    private static hashCheck ReadList(string path) =>
        hashCheck.Parse(ReadLocalFile(path)) ?? hashCheck.Parse(ReadLocalFile(path + Backup)) ?? new();

    /// <summary>
    /// Adds the stored ending where the name calls for it, so "luascript" is sought as
    /// "luascript.zip". LocalPath turns a null result into an empty path.
    /// </summary>
    private static string? StoredBelow(string folder, string name) => BundlePath.Below(folder, GetEncryPath(name, false, name));
}
