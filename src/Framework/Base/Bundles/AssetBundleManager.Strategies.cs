namespace Zuz.Base;

/// <summary>Begins the load of a bundle from wherever its current copy is, and again when that fails.</summary>
public partial class AssetBundleManager
{
    /// <summary>So often a server may give something else than the published file before the copy that came with the program stands in.</summary>
    private const int MostRefusals = 4;

    /// <summary>So often a downloaded copy may be out of reach before it is fetched anew: somebody may only hold it for a moment.</summary>
    private const int MostMisses = 1;

    /// <summary>Asks for failed downloads by another way than the background downloader.</summary>
    public static bool s_IsEnableHttpsocket2Rewww;

    private static readonly hashCheck.HashCheckLoadFunc loadFuncLocal = (list, name, la, _, isEncry) =>
        LoadFile(list, name, la, isEncry, 0);

    private static readonly hashCheck.HashCheckLoadFunc loadFuncLocalSteaming = (list, name, la, _, isEncry) =>
    {
        if (m_abBaseOffset >= 1 && m_abNameMod >= 1) LoadFile(list, name, la, isEncry, GetABOffset(m_abBaseOffset, m_abNameMod, name));
        else if (m_workparam >= 1) LoadByWorker(list, name, la, isEncry);
        else LoadFile(list, name, la, isEncry, 0);
    };

    private static readonly hashCheck.HashCheckLoadFunc loadFuncRemote = (list, name, la, _, isEncry) =>
    {
        m_BundleToLoading.AddFirst(la);
        if (isEncry) la.m_cWWW = makeWWWPure(list.pathFunc!(name)!, CONST_MAX_TIME_OUT);
        else LoadBackground(la, list.pathFunc!(name) ?? "", la.m_cachedAssetBundle, EngineCrc(list, name), false);
        if (!IsInCaching(name)) OnTryLoad.Tell(name);
    };

    /// <summary>The list knows address and checksum itself; patches may want to see them.</summary>
    /// <returns>The number of the download; 0 when none was started.</returns>
    /// <param name="forceRemote">Even when there is a current copy.</param>
    public static uint LoadBackground(LoadedAssetBundle la, string url, CachedAssetBundle key, uint crc, bool forceRemote)
    {
        if (!forceRemote && !IsRemote(la.name))
        {
            OnFinishDownLoadFunc(la.name);
            return 0;
        }

        if (BgDownloadMgr.Instance.Join(la.name) is not 0 and var running) return la.m_bgId = running;
        if (BgDownloadMgr.Instance.RequestObj(la.name, forceRemote) is not { } data) return 0;
        la.m_bgId = data.Taskid;
        data.Start();
        return la.m_bgId;
    }

    /// <summary>For scripts that handle a bundle themselves.</summary>
    public static WWW LoadFromCacheOrDownload(LoadedAssetBundle la, string url, CachedAssetBundle key, uint crc) =>
        WWW.LoadFromCacheOrDownload(url, key, crc);

    /// <summary>Keeps a downloaded bundle in the persistent folder. For any thread.</summary>
    public static void CheckSaveFile(string path, byte[] bytes, string name)
    {
        if (StartupNote.Try(() => SaveFile(path, bytes, name))) SaveLocalHash(name);
    }

    /// <summary>Gives up on the published copy of a bundle: from now on the one that came with the program counts.</summary>
    /// <returns>False when there is no other.</returns>
    internal static bool FallBack(string name)
    {
        var stored = GetEncryPath(name, false, name);
        if (hashRemote is not { } remote || hashShippedAssets is not { loadFunc: { } load } shipped) return false;
        if (shipped.Entry(stored) is not { } entry || remote.CheckSame(stored, entry)) return false;
        Log.Warn($"The published {name} cannot be had: the one that came with the program stands in");
        remote.Update(stored, entry);
        // What it brings later would be taken for the shipped one.
        BgDownloadMgr.Instance.CancleTask(name);
        if (GetLoadState(name) is not { } la) return true;
        la.Drop(withAssets: true);
        m_BundleToLoading.Remove(la);
        load(shipped, name, la, la.m_IsLoadingAssetBundleManifest, IsEncryptType(name));
        return true;
    }

    /// <summary>Fetches a bundle anew, from the next address.</summary>
    public static void ReWWW(LoadedAssetBundle? la, string error)
    {
        if (la is null) return;
        var name = la.name;
        var stored = GetEncryPath(name, false, name);
        RetryTimes(stored);
        var wasDownloaded = IsNewCaching(name);
        // Of one that has not come yet there may be a part, from which its download goes on.
        var isRight = wasDownloaded && CheckLocalHash(stored);
        if (!isRight) abBundleDic.Remove(name);
        // Those with scripts come anew at once, and to another place.
        if (wasDownloaded && !isRight && (IsEncryptType(name) || la.Misses++ >= MostMisses)) hashCaching!.Remove(stored);
        if (hashRemote is null) return;

        ExpireTimeDic.Remove(la);
        la.ClearLoadState();
        BgDownloadMgr.Instance.CancleTask(name);
        la.m_bgId = 0;
        // It goes on in memory: the part that filled the disk would only keep out what the player saves.
        if (la.HasNoPlace) BgDownloadFileMgr.DropPart(stored);
        if (!m_BundleToLoading.Contains(la)) m_BundleToLoading.AddFirst(la);
        if (IsEncryptType(name) || s_IsEnableHttpsocket2Rewww || la.HasNoPlace)
        {
            if (GetResUrlOffset(stored) is { } url) la.m_cWWW = makeWWWPure(url, CONST_MAX_TIME_OUT);
            else Log.Error("download url is null");
        }
        else
        {
            // In place of a damaged download the copy that came with a later program may do.
            LoadBackground(la, GetResUrlOffset(stored) ?? "", la.m_cachedAssetBundle,
                EngineCrc(hashRemote, name), isRight || !wasDownloaded);
        }

        Log.Error($"{ClientWorld.Clock.RealTime} ReWWW:{error},{name},{la.m_cachedAssetBundle.hash},{la.m_bgId}");
        TrackEvent("repeat_load",
            new() { ["asset_name"] = name, ["error"] = error, ["system_memory_size"] = ClientWorld.Device.MemoryMegabytes });
    }

    public static void RegisterDownLoadFunc()
    {
        BgDownloadMgr.OnDownloadTaskFinish -= OnFinishDownLoadFunc;
        BgDownloadMgr.OnDownloadTaskError -= OnErrorEventHandler;
        BgDownloadMgr.OnDownloadTaskCancle -= OnCancelDownLoadFunc;
        BgDownloadMgr.OnDownloadTaskFinish += OnFinishDownLoadFunc;
        BgDownloadMgr.OnDownloadTaskError += OnErrorEventHandler;
        BgDownloadMgr.OnDownloadTaskCancle += OnCancelDownLoadFunc;
        BgDownloadFileMgr.InitCachingFileMgr();
    }

    public static void OnFinishDownLoadFunc(string assetBundleName)
    {
        if (GetLoadState(assetBundleName) is not { } la) return;
        la.m_bgId = 0;
        if (la.IsDispose() || la.IsResValid()) return;
        if (GetHashCheck(assetBundleName) is { } list && list != hashRemote)
            LoadFile(list, assetBundleName, la, IsEncryptType(assetBundleName), 0);
        else Log.Error(assetBundleName + " can not load-OnFinishDownLoadFunc");
    }

    public static void OnErrorEventHandler(string abname, string url, int errcode, string errorDes)
    {
        if (errcode == BgDownloadMgr.Cancelled || GetLoadState(abname) is not { } la) return;
        la.m_bgId = 0;
        var isRefused = (WEB_REQ_CODE)errcode
            is WEB_REQ_CODE.HttpError or WEB_REQ_CODE.NotSupportChunk or WEB_REQ_CODE.NotSupportGzip or WEB_REQ_CODE.NotSupportRedirection;
        if (errcode == BgDownloadMgr.WrongFile) la.Rest();
        else if (isRefused) la.Rest(LoadedAssetBundle.ShortRest);
        if (la.IsDispose() || la.IsResValid()) return;
        if (isRefused || errcode == BgDownloadMgr.WrongFile) la.Refusals++;
        // Something newer may have taken its place since the list was read: that comes with the next start. The manifest has a patience of its own.
        if (la.Refusals < MostRefusals || la.m_IsLoadingAssetBundleManifest || !FallBack(abname)) RetryOnce(la, url + errcode + errorDes);
    }

    public static void OnCancelDownLoadFunc(string assetBundleName)
    {
        if (!string.IsNullOrEmpty(hashCaching?[assetBundleName])) OnFinishDownLoadFunc(assetBundleName);
    }

    /// <summary>Once at once; after that it waits with others that stand still, so that a dead server is not asked all the time.</summary>
    private static void RetryOnce(LoadedAssetBundle la, string reason)
    {
        if (!cacheRetryTimesDic.ContainsKey(GetEncryPath(la.name, false, la.name))) ReWWW(la, reason);
    }

    private static void LoadFile(hashCheck list, string name, LoadedAssetBundle la, bool isEncry, int offset)
    {
        if (isEncry)
        {
            LoadByWorker(list, name, la, true);
            return;
        }

        if (!m_BundleToLoading.Contains(la)) m_BundleToLoading.AddFirst(la);
        GetMixedRealABPath(list.pathFunc?.Invoke(name) ?? "", out var path);
        var crc = EngineCrc(list, name);
        if (crc == 0) Log.Warn("crc==0 " + name);
        LoadFromFileAsync(la, path, crc, (ulong)offset);
    }

    private static void LoadByWorker(hashCheck list, string name, LoadedAssetBundle la, bool isEncry)
    {
        if (!m_BundleToLoading.Contains(la)) m_BundleToLoading.AddFirst(la);
        la.m_WWW = new(name, list.pathFunc?.Invoke(name) ?? "", isEncry) { crc = EngineCrc(list, name) };
        m_EncryptResourceWorker!.RequestLoad(la.m_WWW);
    }
}
