namespace Zuz.Base;

/// <summary>A bundle and its published content.</summary>
public readonly record struct CachedAssetBundle(string name, Hash128 hash);

/// <summary>A bundle that somebody has asked for: what is on its way, what is in memory, and for how many.</summary>
public class LoadedAssetBundle(CachedAssetBundle key, bool isManifest)
{
    private const int MoreTries = 5;
    private const double ShortestRest = 3, LongestRest = 600;

    /// <summary>Seconds for a server that only says that it has nothing: that costs little, and may be over soon.</summary>
    internal const double ShortRest = 30;

    /// <summary>Read, and perhaps deciphered, by the worker.</summary>
    public EncryptResourceLoader? m_WWW;

    /// <summary>Downloaded at once instead of in the background.</summary>
    public WWW? m_cWWW;

    public CachedAssetBundle m_cachedAssetBundle = key;

    /// <summary>The number of its background download; 0 for none.</summary>
    public uint m_bgId;

    public bool m_IsLoadingAssetBundleManifest = isManifest;
    public int m_ReferencedCount = 1;
    public Bundle? m_AssetBundle;
    public Loading<Bundle>? m_AssetBundleRequest;

    /// <summary>The first asset, as an array of one.</summary>
    private Loading<EngineObject[]>? first;
    private Loading<EngineObject[]>? all;
    private double rest, restsUntil;

    /// <summary>For the scripts: more for what comes over a line.</summary>
    public int retryTime = 1;

    public LoadedAssetBundle(EncryptResourceLoader job, CachedAssetBundle key, bool isManifest) : this(key, isManifest) => m_WWW = job;

    public LoadedAssetBundle(WWW download, CachedAssetBundle key, bool isManifest) : this(key, isManifest) =>
        (m_cWWW, retryTime) = (download, MoreTries);

    public LoadedAssetBundle(uint download, CachedAssetBundle key, bool isManifest) : this(key, isManifest) =>
        (m_bgId, retryTime) = (download, MoreTries);

    public LoadedAssetBundle(Loading<Bundle>? request, CachedAssetBundle key, bool isManifest) : this(key, isManifest) =>
        m_AssetBundleRequest = request;

    /// <summary>The load of what is in it, if there was one.</summary>
    public Loading<EngineObject[]>? m_LoadAssetRequest => all ?? first;

    public string? m_AssetName => AssetName;

    public string name => m_cachedAssetBundle.name;

    /// <summary>No list has it, so it will never come.</summary>
    internal bool IsUnknown;

    /// <summary>The disk has not taken it, so the next download goes into memory alone.</summary>
    internal bool HasNoPlace;

    /// <summary>How often the server has given something else than the published file.</summary>
    internal int Refusals;

    /// <summary>How often its downloaded copy was of no use.</summary>
    internal int Misses;

    /// <summary>The server is not asked now.</summary>
    internal bool IsResting => restsUntil > Now;

    private static double Now => MainThread.Instance.World.Clock.RealTime;

    /// <summary>The first asset; empty for a bundle without any, null before it is loaded.</summary>
    public string? AssetName => m_AssetBundle == null ? null : m_AssetBundle!.AssetNames.FirstOrDefault("");

    /// <summary>Nothing is there and nothing is coming.</summary>
    public bool IsIdle() => m_AssetBundle == null && m_AssetBundleRequest is null && m_bgId == 0 && m_cWWW is null
        && (m_WWW is null || (m_WWW.isDone && m_WWW.bytes is null));

    /// <summary>Somebody waits for it in vain.</summary>
    public bool MissOperate() => m_ReferencedCount >= 1 && IsIdle();

    public bool IsMem() => m_AssetBundle != null;

    public bool IsResValid() => IsMem() || m_AssetBundleRequest is not null;

    public bool IsDispose() => m_ReferencedCount == 0;

    /// <summary>
    /// The server has given something else than the published file. It will most likely do so again, and each time costs as much as the right
    /// one: so there is a pause before every further try, each longer than the one before.
    /// </summary>
    internal void Rest(double longest = LongestRest)
    {
        if (IsResting) return;
        restsUntil = Now + Math.Min(rest, longest);
        rest = Math.Clamp(rest * 2, ShortestRest, LongestRest);
    }

    /// <summary>Starts what is missing. True when it is done, well or not.</summary>
    public bool LoadAsset(LoadConfig config)
    {
        if (m_AssetBundle == null) return false;
        ref var request = ref config.loadType == LoadConfig.ALL ? ref all : ref first;
        // What somebody has destroyed is read anew.
        if (request is { IsDone: true, Result: { } known } && Array.Exists(known, asset => asset == null)) request = null;
        return (request ??= config.Load(m_AssetBundle!)).IsDone;
    }

    /// <summary>The asset or the array of all; null when there is none.</summary>
    public object? GetAsset(LoadConfig config) => config.GetAsset(config.loadType == LoadConfig.ALL ? all : first);

    public void ClearLoadState()
    {
        m_WWW?.Dispose();
        m_cWWW?.Dispose();
        m_WWW = null;
        m_cWWW = null;
        if (m_AssetBundleRequest is { IsDone: true }) m_AssetBundleRequest = null;
        if (IsMem())
        {
            rest = 0;
            restsUntil = 0;
            Refusals = 0;
            Misses = 0;
        }
    }

    /// <summary>Unloads it with everything that was loaded from it. A new request brings it back.</summary>
    public void Dispose()
    {
        if (m_AssetBundleRequest is { IsDone: false }) Log.Error("Dispose find m_AssetBundleRequest un finish: " + name);
        Drop(withAssets: true);
        m_ReferencedCount = 0;
    }

    /// <summary>Forgets all that is there or coming.</summary>
    internal void Drop(bool withAssets)
    {
        if (m_AssetBundle != null) m_AssetBundle!.Unload(withAssets);
        AssetBundleManager.abBundleDic.Remove(name);
        ClearLoadState();
        m_AssetBundle = null;
        m_AssetBundleRequest = null;
        first = null;
        all = null;
        m_bgId = 0;
    }
}
