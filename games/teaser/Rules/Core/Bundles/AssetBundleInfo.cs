/*
 * Holds one loaded bundle, the bundles it depends on, and two counts that decide how long it
 * stays: references from loads and dependent bundles, and uses by living objects.
 * AssetBundleManager makes an entry, calls LoadBundle, then AddDepencey for what it needs, and
 * disposes the entry once IsUnused holds. A background load is only taken over when
 * IsPreloadBundle is polled, so IsUnused and IsPreloadDone also move it forward. ABListener ties
 * uses to the life of an object and gives them back when that object is destroyed.
 */
namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

/// <summary>A bundle that was loaded, and who needs it.</summary>
public sealed class AssetBundleInfo(string assetBundleName)
{
    private readonly List<AssetBundleInfo> m_depABInfoList = [];
    private readonly AssetStore store = AssetBundleManager.Store;
    private string m_abPath = "";
    private Bundle? m_assetBundle;
    private Loading<Bundle>? m_bundleCreateRequest;

    public string abName => assetBundleName;

    /// <summary>Loads and other bundles that need it.</summary>
    public int m_refCount { get; private set; }

    /// <summary>Objects that live from it.</summary>
    public int m_useCount { get; private set; }

    public float m_usedTime { get; private set; }

    /// <summary>
    /// A bundle that is still loading counts as needed. Asking also takes over a background load
    /// that has just finished.
    /// </summary>
    public bool IsUnused => m_useCount == 0 && m_refCount == 0 && !IsPreloadBundle();

    public void LoadBundle(string abPath, bool bPreload)
    {
        // Stored first because Open reads it, at once or from the background load.
        m_abPath = abPath;
        if (!bPreload) m_assetBundle = Open();
        else m_bundleCreateRequest = Loading<Bundle>.Start(World.Current, Open);
    }

    public void AddUse() => m_useCount++;

    public void SubUse() => m_useCount--;

    public void Retain() => m_refCount++;

    public void Release() => m_refCount--;

    public void UpdateUsedTime() => m_usedTime = World.Current.Clock.UnscaledTime;

    public void AddDepencey(AssetBundleInfo? depInfo)
    {
        if (depInfo is null) return;
        m_depABInfoList.Add(depInfo);
        depInfo.Retain();
    }

    public T? LoadAsset<T>(string assetName) where T : EngineObject
    {
        // This does not poll the background load. Until IsPreloadBundle or CancelAsyncAndLoadAB
        // has set the bundle, the answer is null.
        if (m_assetBundle == null)
        {
            Log.Warn("尚未加载assetbundle");
            return null;
        }

        var found = m_assetBundle.Find<T>(assetName);
        if (found == null) Log.Warn($"不存在的资源 :{assetName}");
        return found;
    }

    /// <summary>It is still on its way.</summary>
    public bool IsPreloadBundle()
    {
        if (m_bundleCreateRequest is null) return false;
        if (!m_bundleCreateRequest.IsDone) return true;
        m_assetBundle = m_bundleCreateRequest.Result;
        m_bundleCreateRequest = null;
        return false;
    }

    public bool IsPreloadDone() => !IsPreloadBundle() && m_depABInfoList.TrueForAll(needed => needed.IsPreloadDone());

    /// <summary>Somebody cannot wait: what is on its way is dropped when it comes.</summary>
    public void CancelAsyncAndLoadAB()
    {
        if (IsPreloadBundle())
        {
            m_bundleCreateRequest = null;
            m_assetBundle = Open();
        }

        // Done even when this bundle is ready, since a dependency may still be loading.
        foreach (var needed in m_depABInfoList) needed.CancelAsyncAndLoadAB();
    }

    public void Dispose()
    {
        if (m_assetBundle != null) m_assetBundle.Unload(true);
        m_assetBundle = null;
        foreach (var needed in m_depABInfoList)
        {
            needed.Release();
            // Queues the dependency by name, so it goes too if this was its last holder.
            AssetBundleManager.CheckAssetBundleInfo(needed.abName);
        }

        m_depABInfoList.Clear();
    }

    /// <summary>Scripts choose the path, too.</summary>
    private Bundle? Open() => File.MayRead(m_abPath) ? Bundle.FromFile(store, m_abPath) : null;
}

/// <summary>Keeps the bundles that an object needs as long as it lives.</summary>
public sealed class ABListener : Component
{
    private readonly List<AssetBundleInfo> m_useInfoList = [];

    public void AddListener(AssetBundleInfo abInfo)
    {
        // Adding the same bundle twice counts twice. OnDestroy takes back one use for each entry,
        // so the counts balance.
        abInfo.AddUse();
        m_useInfoList.Add(abInfo);
    }

    protected override void OnDestroy()
    {
        foreach (var used in m_useInfoList)
        {
            used.SubUse();
            AssetBundleManager.CheckAssetBundleInfo(used.abName);
        }
    }
}
