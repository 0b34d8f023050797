namespace Zuz.Base;

/// <summary>Takes requests for bundles and what is in them. Each holds the bundle and all that it needs until it is given back.</summary>
public partial class AssetBundleManager
{
    private static readonly Dictionary<string, LoadedAssetBundle> m_LoadedAssetBundles = new(8000);
    private static readonly Dictionary<string, object> inMemAssetDic = new(512);
    private static readonly List<string> listDep = new(256);

    /// <summary>For each bundle those that need it.</summary>
    public static Dictionary<string, List<string>> m_DependencyToOwnerDic = new(8000);

    /// <summary>For each bundle what it needs and has.</summary>
    public static Dictionary<string, CountDictionary<string>> m_abDependenciesStateDic = [];

    public static Dictionary<string, List<LoadConfig>> m_abCallbackDic = [];

    /// <summary>The engine's request for each bundle, so that none is loaded twice.</summary>
    public static Dictionary<string, Loading<Bundle>> abBundleDic = [];

    /// <summary>The best of the wanted forms of a bundle, or the name itself. No name is an empty one, which no list has.</summary>
    public static string RemapVariantName(string? name)
    {
        name ??= "";
        if (m_AssetBundleManifest == null || Variants.Length == 0 || !name.Contains('.')) return name;
        var all = m_AssetBundleManifest!.BundlesWithVariant;
        if (Array.IndexOf(all, name) < 0) return name;
        var start = name.Split('.')[0];
        foreach (var variant in Variants)
        {
            var form = $"{start}.{variant}";
            if (Array.Find(all, one => one.StartsWith(form, StringComparison.Ordinal) && (one.Length == form.Length || one[form.Length] == '.')) is { } best)
                return best;
        }

        return name;
    }

    /// <returns>Whether it and all that it needs are in memory now.</returns>
    public static bool LoadAssetBundle(string name, bool isManifest)
    {
        if (isManifest) return LoadAssetBundleInternal(name, true);
        name = RemapVariantName(name);
        return LoadAssetBundleInternal(name, false) & LoadDependencies(name);
    }

    /// <summary>The same for a bundle alone, under exactly this name.</summary>
    public static bool LoadAssetBundleInternal(string? name, bool isManifest = false)
    {
        if (name is null) return false;
        if (m_LoadedAssetBundles.TryGetValue(name, out var la))
        {
            la.m_ReferencedCount++;
            if (la.IsMem()) return true;
            if (!la.IsIdle() || la.IsResting) return false;
        }

        var key = new CachedAssetBundle(name, Hash128.Parse(hashRemote?[GetEncryPath(name, false, name)]));
        la ??= m_LoadedAssetBundles[name] = new(key, isManifest);
        la.m_cachedAssetBundle = key;
        if (AssetLoader.PrintAB) Log.Warn("BaseLoad_Load_AB:" + name);
        var list = GetHashCheck(name);
        la.IsUnknown = list?.loadFunc is null || BundlePath.Below(BaseInternalPath, name) is null;
        if (la.IsUnknown) Log.Error(name + " can not load");
        else list!.loadFunc!(list, name, la, isManifest, IsEncryptType(name));
        return false;
    }

    public static bool LoadDependencies(string name)
    {
        if (m_AssetBundleManifest == null)
        {
            Log.Error("Bundle manifest missing; run Initialize first");
            return false;
        }

        if (!m_Dependencies.TryGetValue(name, out var needed))
        {
            m_Dependencies[name] = needed = m_AssetBundleManifest!.Dependencies(name);
            if (needed.Length > 0) NoteOwner(name, needed);
        }

        var isThere = true;
        foreach (var one in needed) isThere &= LoadAssetBundleInternal(one);
        return isThere;
    }

    /// <summary>The callback gets the bundle's first asset, whatever the name, or null. It comes with a later pass.</summary>
    public static void LoadAssetAsync(string bundle, string assetName, Type type, Action<object?>? callback, bool isManifest = false)
    {
        if (!isManifest) bundle = RemapVariantName(bundle);
        var isThere = LoadAssetBundle(bundle, isManifest);
        if (isThere && GetAssets(bundle, null, null) is EngineObject asset && asset != null)
            m_ListToCallback.AddLast(new CallBackConfig(callback, asset));
        else Await(bundle, new(callback, LoadConfig.SINGLE));
    }

    /// <summary>The callback gets an array of all assets, or null.</summary>
    public static void LoadAssetBundleLoadAllAssetsAsync(string bundle, Action<object?>? callback)
    {
        bundle = RemapVariantName(bundle);
        LoadAssetBundle(bundle, false);
        Await(bundle, new(callback, LoadConfig.ALL));
    }

    public static AssetBundleLoadOperation LoadLevelAsync(string bundle, string? levelName, bool additive)
    {
        bundle = RemapVariantName(bundle);
        LoadAssetBundle(bundle, false);
        var operation = new AssetBundleLoadLevelOperation(bundle, levelName, additive);
        m_InProgressOperations.Add(operation);
        return operation;
    }

    public static LoadedAssetBundle? GetLoadState(string name) => m_LoadedAssetBundles.GetValueOrDefault(name);

    /// <summary>The bundle if it and all that it needs are known, or even in memory; else null.</summary>
    public static LoadedAssetBundle? GetLoadedAssetBundle(string name, out string? error, bool checkAB)
    {
        if (m_DownloadingErrors.TryGetValue(name, out error)) return null;
        return Fits(name) && (m_Dependencies.GetValueOrDefault(name) ?? []).All(Fits) ? m_LoadedAssetBundles[name] : null;

        bool Fits(string one) => m_LoadedAssetBundles.TryGetValue(one, out var la) && (!checkAB || la.IsMem());
    }

    /// <summary>Nothing is being loaded.</summary>
    public static bool IsIdle() => m_BundleToLoading.Count == 0;

    public static int Count() => m_LoadedAssetBundles.Count;

    /// <summary>What is still missing of a bundle and all that it needs. The list is used again by the next call.</summary>
    public static List<string> CheckLoadDependencies(string name)
    {
        listDep.Clear();
        if (m_AssetBundleManifest == null) Log.Error("Bundle manifest missing; run Initialize first");
        else if (m_LoadedAssetBundles.ContainsKey(name))
            listDep.AddRange(m_AssetBundleManifest!.Dependencies(name).Prepend(name)
                .Where(one => GetLoadState(one) is { } la && !la.IsMem()));
        return listDep;
    }

    /// <summary>Remembers what was loaded from a bundle, if something is given, and returns what is remembered.</summary>
    public static object? GetAssets(string bundle, object? asset, string? assetName)
    {
        var key = string.IsNullOrEmpty(assetName) ? bundle : $"{bundle}|{assetName}";
        if (asset is not null) inMemAssetDic[key] = asset;
        return inMemAssetDic.GetValueOrDefault(key);
    }

    /// <summary>Counts a request without loading anything.</summary>
    public static void SimulateLoadBundle(string name)
    {
        if (m_LoadedAssetBundles.TryGetValue(name, out var la)) la.m_ReferencedCount++;
        else m_LoadedAssetBundles[name] = new(new(name, default), false);
    }

    public static void SimulateUnloadBundle(string name)
    {
        if (string.IsNullOrEmpty(name)) return;
        if (!m_LoadedAssetBundles.TryGetValue(name, out var la)) GameObjectPool.PrintError("存在多次释放的隐患：" + name);
        else if (--la.m_ReferencedCount == 0) m_LoadedAssetBundles.Remove(name);
    }

    private static void Await(string bundle, LoadConfig config)
    {
        if (!m_abCallbackDic.TryGetValue(bundle, out var waiting)) m_abCallbackDic[bundle] = waiting = [];
        waiting.Add(config);
        TriggerCheckLoaded(bundle);
    }

    private static void NoteOwner(string name, string[] needed)
    {
        var state = m_abDependenciesStateDic[name] = new(needed.Length);
        foreach (var one in needed)
        {
            if (!m_DependencyToOwnerDic.TryGetValue(one, out var owners)) m_DependencyToOwnerDic[one] = owners = new(8);
            owners.Add(name);
            if (GetLoadState(one) is { } la && la.IsMem()) state[one] = true;
        }
    }
}
