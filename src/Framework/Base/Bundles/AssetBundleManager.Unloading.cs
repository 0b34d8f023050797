namespace Zuz.Base;

/// <summary>
/// Takes bundles back. What nobody holds any more stays in memory until that runs low or the scripts ask for room.
/// A bundle that others need goes together with them.
/// </summary>
public partial class AssetBundleManager
{
    public const float TRIM_UNLOAD_COUNT_SCALE = 1.5f;
    private const int LeastMemory = 300;
    private const int LargeDevice = 4499;
    private const double UnloadPause = 2;

    /// <summary>Less free memory than this, in megabytes, is little.</summary>
    public static int MEM_UNLOAD_SIZE = 500;

    /// <summary>Fewer unused bundles are not worth a pass.</summary>
    public static int MEM_UNLOAD_COUNT = 10;

    /// <summary>How much goes when memory runs low.</summary>
    public static int DEFAULT_UNLOAD_PERCENT = 50;

    public static int TRIM_UNLOAD_COUNT_MIN = 50;

    /// <summary>A longer list is freed of repeated entries.</summary>
    public static int TRIM_UNLOAD_COUNT = 200;

    /// <summary>False unloads each bundle by itself, whatever others need.</summary>
    public static bool MAJOR_UNLOAD_TYPE = true;

    /// <summary>Bundles that may go because something that they need went.</summary>
    public static HashSet<string> secondUnloadSet = [];

    /// <summary>The newest first; one may be there more than once.</summary>
    private static readonly LinkedList<LoadedAssetBundle> m_BundleToUnLoad = new();

    private double lastTime;

    /// <summary>Gives back one request.</summary>
    /// <param name="unloadAllLoadedObjects">Not used: what was loaded goes with its bundle.</param>
    public static void UnloadAssetBundle(string name, bool unloadAllLoadedObjects)
    {
        if (string.IsNullOrEmpty(name))
        {
            GameObjectPool.PrintError("UnloadAssetBundle null assetBundleName");
            return;
        }

        name = RemapVariantName(name);
        UnloadAssetBundleInternal(name, unloadAllLoadedObjects, true);
        UnloadDependencies(m_Dependencies.GetValueOrDefault(name), unloadAllLoadedObjects);
    }

    public static void UnloadDependencies(string[]? dependencies, bool unloadAllLoadedObjects)
    {
        foreach (var name in dependencies ?? []) UnloadAssetBundleInternal(name, unloadAllLoadedObjects, false);
    }

    public static void UnloadAssetBundleInternal(string name, bool unloadAllLoadedObjects, bool isMajor)
    {
        if (GetLoadState(name) is not { } la || --la.m_ReferencedCount > 0) return;
        if (la.m_ReferencedCount < 0) GameObjectPool.PrintError("Error-m_ReferencedCount:" + name);
        la.m_ReferencedCount = 0;
        m_abCallbackDic.Remove(name);
        if (isMajor || !MAJOR_UNLOAD_TYPE) m_BundleToUnLoad.AddFirst(la);
    }

    /// <param name="percent">How much of what is unused may go.</param>
    public static void UnloadAllUnusedBundle(int percent)
    {
        if (!MAJOR_UNLOAD_TYPE)
        {
            foreach (var la in m_BundleToUnLoad.Where(la => la.IsDispose()).ToArray())
            {
                m_LoadedAssetBundles.Remove(la.name);
                UnloadOneBundle(la);
            }

            m_BundleToUnLoad.Clear();
            return;
        }

        var count = m_BundleToUnLoad.Count;
        var visits = 0;
        secondUnloadSet.Clear();
        if (count < MEM_UNLOAD_COUNT) return;
        for (var node = m_BundleToUnLoad.First; node is not null && (count - m_BundleToUnLoad.Count) * 100f / count <= percent; visits++)
        {
            var next = node.Next;
            var la = node.Value;
            if (!la.IsDispose() || !la.IsResValid())
            {
                m_BundleToUnLoad.Remove(node);
            }
            else if (!IsNeeded(la.name))
            {
                m_BundleToUnLoad.Remove(node);
                UnloadWithDependencies(la, andOwners: true);
            }

            node = next;
        }

        foreach (var name in secondUnloadSet) UnloadMainBundle(GetLoadState(name));
        Log.Info($"Major1,{count - m_BundleToUnLoad.Count},{visits} {secondUnloadSet.Count}");
        TrimBundleToUnLoad();
    }

    public static void UnloadOneBundle(LoadedAssetBundle la)
    {
        inMemAssetDic.Remove(la.name);
        m_abCallbackDic.Remove(la.name);
        la.Dispose();
        TriggerUnLoaded(la.name);
    }

    public static void UnloadMainBundle(LoadedAssetBundle? la)
    {
        if (la is not null && la.IsDispose() && la.IsResValid() && !IsNeeded(la.name)) UnloadWithDependencies(la, andOwners: false);
    }

    public static void AddNextUnloadOp(string name) => secondUnloadSet.UnionWith(m_DependencyToOwnerDic.GetValueOrDefault(name) ?? []);

    /// <summary>Its owners are not whole until it is loaded again.</summary>
    public static void TriggerUnLoaded(string name)
    {
        foreach (var owner in m_DependencyToOwnerDic.GetValueOrDefault(name) ?? [])
            if (m_abDependenciesStateDic.TryGetValue(owner, out var state)) state.Remove(name);
    }

    /// <summary>Of repeated entries the oldest stays.</summary>
    public static void TrimBundleToUnLoad()
    {
        var total = m_BundleToUnLoad.Count;
        if (total == 0) return;
        var seen = new HashSet<string>();
        for (var node = m_BundleToUnLoad.Last; node is not null;)
        {
            var before = node.Previous;
            if (!seen.Add(node.Value.name)) m_BundleToUnLoad.Remove(node);
            node = before;
        }

        TRIM_UNLOAD_COUNT = (int)(Math.Max(seen.Count, TRIM_UNLOAD_COUNT_MIN) * TRIM_UNLOAD_COUNT_SCALE);
        Log.Info($"TrimBundleToUnLoad-total:{total} deal:{total - seen.Count} now:{seen.Count} TRIM_UNLOAD_COUNT:{TRIM_UNLOAD_COUNT}");
    }

    public static bool IsLowMem() => ClientWorld.Device.MemoryMegabytes <= LargeDevice && GetAvailMemory() < MEM_UNLOAD_SIZE;

    /// <summary>In megabytes; 0 when the system does not tell.</summary>
    public static long GetAvailMemory() => meminfo.getMemInfo(false) ? meminfo.getAvailableMem() : 0;

    /// <summary>The next start reads all lists of files anew.</summary>
    public static void ForgetLists()
    {
        hashRemote = null;
        hashLocal = null;
        hashPersistent = null;
        hashShippedAssets = null;
        hashCaching = null;
        mCacheList = [];
    }

    protected override void OnDestroy()
    {
        BgDownloadFileMgr.EndCheckSum();
        m_EncryptResourceWorker?.Close();
        m_EncryptResourceWorker = null;
        // What has just come is compared with the lists: without them it would be taken for a wrong file, and deleted.
        BgDownloadMgr.Instance.Dispose();
        foreach (var la in m_LoadedAssetBundles.Values) la.Drop(withAssets: true);
        if (hashCaching is { isDirty: true }) UpdateCachingFileTxt();
        if (hashLocal is { isDirty: true }) StartupNote.Try(UpdateFileTxt);
        ForgetLists();
        ClearMGRCollection();
        cacheRetryTimesDic.Clear();
        cachPathDic.Clear();
        checkCachPathExistDic.Clear();
        m_AssetBundleManifest = null;
        DownloadMgr.Dispose();
        FSMgr.Instance.Dispose();
        OnDestroyAction.Tell(static action => action());
        OnDestroyAction = null;
        this.print("AssetBundleManager Destroy finish..");
    }

    private static void ClearMGRCollection()
    {
        inMemAssetDic.Clear();
        m_abCallbackDic.Clear();
        m_Dependencies.Clear();
        m_DependencyToOwnerDic.Clear();
        m_abDependenciesStateDic.Clear();
        m_LoadedAssetBundles.Clear();
        m_BundleToCallback.Clear();
        m_ListToCallback.Clear();
        m_BundleToLoading.Clear();
        m_BundleToUnLoad.Clear();
        abBundleDic.Clear();
        m_InProgressOperations.Clear();
        m_DownloadingErrors.Clear();
        ExpireTimeDic.Clear();
    }

    private static bool IsNeeded(string name) => m_DependencyToOwnerDic.ContainsKey(name);

    private static void UnloadWithDependencies(LoadedAssetBundle la, bool andOwners)
    {
        UnloadOneBundle(la);
        foreach (var name in m_Dependencies.GetValueOrDefault(la.name) ?? [])
        {
            if (GetLoadState(name) is not { } needed || !needed.IsDispose()) continue;
            UnloadOneBundle(needed);
            if (andOwners) AddNextUnloadOp(name);
        }
    }

    private void CheckRemoveBundle()
    {
        if (Clock.RealTime - lastTime <= UnloadPause) return;
        lastTime = Clock.RealTime;
        if (m_BundleToUnLoad.Count == 0) return;
        if (IsLowMem()) UnloadAllUnusedBundle(DEFAULT_UNLOAD_PERCENT);
        if (m_BundleToUnLoad.Count > TRIM_UNLOAD_COUNT) TrimBundleToUnLoad();
    }
}
