/*
 * Maps resource names to bundles, opens bundles together with their dependencies, and disposes
 * those that nobody holds. InitConfig fills the name tables from the asset list on first need;
 * FindFullName turns a short name into a key through the patterns, and Find turns that key into a
 * loaded bundle and a path. Holders are counted in AssetBundleInfo, either by reference or by
 * binding to an object. Two timers do the delayed work: UpdatePreload finishes background tasks,
 * and OnCheckUnusedEvent works through the names queued by CheckAssetBundleInfo. All state lives
 * in one State for each game.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

/// <summary>
/// Finds resources in the game's own bundles, loads those with all that they need, counts who uses them, and lets go of the others a second later.
/// </summary>
public static class AssetBundleManager
{
    private const float PreloadInterval = 0.1f, CheckInterval = 1;

    private static readonly PerGame<State> Own = new(() => new());

    private sealed class State
    {
        public readonly AssetStore Store = AssetStore.Above(World.Current.Device.Folders.Content);
        /// <summary>
        /// Null means that the asset list has not been read; InitConfig tests this.
        /// </summary>
        public Dictionary<string, AssetInfo>? Infos;
        /// <summary>
        /// Key is the resource name without a ".lua" ending. The value says where it lies inside
        /// which bundle.
        /// </summary>
        public readonly Dictionary<string, (string Path, string Bundle)> Files = [];
        public readonly Dictionary<string, List<string>> Folders = [];
        public readonly Dictionary<string, AssetBundleInfo> Loaded = [];
        /// <summary>
        /// Patterns are tried from first to last. Unchecked is a queue of bundle names that may
        /// hold the same name twice.
        /// </summary>
        public readonly List<string> Patterns = [], Unchecked = [];
        public readonly List<LoadAsyncTask> Tasks = [];
        public readonly HashSet<string> Kept = [];
    }

    /// <summary>
    /// Record equality compares Bundles by reference, and each task gets its own list, so removing
    /// a task from Tasks finds exactly that one.
    /// </summary>
    private sealed record LoadAsyncTask(string Name, List<AssetBundleInfo> Bundles, Action? Done)
    {
        public bool IsStopped { get; set; }
    }

    /// <summary>Here bundles find what they need of each other. The client looks elsewhere, so none of them takes the place of its own assets.</summary>
    internal static AssetStore Store => Own.Value.Store;

    /// <param name="path">With a question mark in place of the name that is asked for.</param>
    public static bool AddFullPath(string path, bool front = false)
    {
        var patterns = Own.Value.Patterns;
        var pattern = path.ToLowerInvariant();
        // A known pattern keeps its place, even when it is now asked for at the front.
        if (patterns.Contains(pattern)) return false;
        patterns.Insert(front ? 0 : patterns.Count, pattern);
        return true;
    }

    public static string? FindFullName(string fileName)
    {
        InitConfig();
        if (fileName == "") return null;
        // A full path is returned as it is, without a look into Files.
        if (fileName.StartsWith("assets/", StringComparison.Ordinal)) return fileName;
        var name = PathNormalize(fileName);
        // With the pattern "assets/ui/?.prefab" the name "Main\Shop" becomes
        // "assets/ui/main/shop.prefab". The first pattern whose result is in Files wins; if none
        // fits, the answer is null.
        return Own.Value.Patterns.Select(pattern => pattern.Replace("?", name)).FirstOrDefault(Own.Value.Files.ContainsKey);
    }

    public static string PathNormalize(string path) => path.ToLowerInvariant().Replace('\\', '/');

    public static bool IsExistResource(string resName)
    {
        InitConfig();
        return Own.Value.Files.ContainsKey(resName);
    }

    public static void InitConfig()
    {
        var own = Own.Value;
        // The tables are built once and stay until ResetAll sets Infos back to null.
        if (own.Infos is not null) return;
        own.Infos = [];
        foreach (var info in GetLocalAssetInfo().allAssetBundles)
        {
            foreach (var resource in info.resources)
            {
                // "main.lua" gets the key "main"; other endings stay part of the key.
                var key = resource.ResourceName.EndsWith(".lua", StringComparison.Ordinal) ? resource.ResourceName[..^4] : resource.ResourceName;
                // The first bundle that names a key keeps it; later ones are only logged.
                if (!own.Files.TryAdd(key, (resource.ResourcePath, info.bundleName))) Log.Info($"repeat filename {key}");
                // GetDirectoryName may answer with backslashes on Windows, while the patterns are
                // matched with forward slashes.
                var folder = (Path.GetDirectoryName(resource.ResourcePath) ?? "").Replace('\\', '/');
                if (!own.Folders.TryGetValue(folder, out var keys)) own.Folders[folder] = keys = [];
                keys.Add(key);
            }

            own.Infos[info.bundleName] = info;
        }
    }

    public static AssetTotalInfo GetLocalAssetInfo() => ResourceLoad.Read<AssetTotalInfo>(FileUtils.Instance.GetDataFromFile(PathConst.ASSET_INFO_FILE_NAME))
        ?? new();

    public static List<string> GetAllFileInDir(string dirName)
    {
        InitConfig();
        var name = dirName.ToLowerInvariant();
        // The pattern must give the whole folder: "assets/?" and "ui" give "assets/ui". The list
        // found is the one held in Folders, so callers must not change it.
        return Own.Value.Patterns.Select(pattern => Own.Value.Folders.GetValueOrDefault(pattern.Replace("?", name)))
            .FirstOrDefault(found => found is not null) ?? [];
    }

    /// <summary>With all that it needs, however it came to be loaded first.</summary>
    public static AssetBundleInfo? LoadAssetBundleInfo(string abName, bool bPreload)
    {
        InitConfig();
        if (!Own.Value.Infos!.ContainsKey(abName)) return null;
        var bundle = CreateAssetBundleInfo(abName, bPreload);
        // The entry may stem from an earlier preload that is still running, and this caller needs
        // the bundle now.
        if (!bPreload) bundle?.CancelAsyncAndLoadAB();
        return bundle;
    }

    public static AssetBundleInfo? CreateAssetBundleInfo(string abName, bool bPreload)
    {
        var own = Own.Value;
        // A known entry is returned unchanged, so bPreload matters only for the first request.
        if (own.Loaded.TryGetValue(abName, out var known)) return known;
        if (FileUtils.Instance.FullPathForFilename(abName) is not { Length: > 0 } file) return null;
        // Entered in Loaded before the dependencies are walked, so that a bundle met again on the
        // way is found and not opened twice.
        var made = own.Loaded[abName] = new(abName);
        made.LoadBundle(file, bPreload);
        // Each dependency is retained by this bundle. One whose file is not found comes back as
        // null, which AddDepencey skips.
        foreach (var needed in own.Infos!.GetValueOrDefault(abName)?.depends ?? []) made.AddDepencey(CreateAssetBundleInfo(needed, bPreload));
        return made;
    }

    /// <summary>A new object, which keeps its bundle.</summary>
    public static SceneObject? LoadGameObject(string resName)
    {
        if (Find(resName) is not var (bundle, path) || bundle.LoadAsset<SceneObject>(path) is not { } template) return null;
        var made = World.Current.Instantiate(template);
        BindGameObject(made, bundle);
        return made;
    }

    public static T? LoadAssetWithBinding<T>(SceneObject bindObj, string resName) where T : EngineObject
    {
        // Binding comes after the asset was found, so a miss adds no use to the bundle.
        if (Find(resName) is not var (bundle, path) || bundle.LoadAsset<T>(path) is not { } found) return null;
        BindGameObject(bindObj, bundle);
        return found;
    }

    /// <summary>Whoever loads this way gives it back with <see cref="ReleaseAB"/>.</summary>
    public static T? LoadAssetAndRetainAB<T>(string resName) where T : EngineObject
    {
        if (Find(resName) is not var (bundle, path)) return null;
        bundle.Retain();
        return bundle.LoadAsset<T>(path);
    }

    public static void BindGameObject(SceneObject go, AssetBundleInfo abInfo) => go.GetOrAdd<ABListener>().AddListener(abInfo);

    public static void ReleaseAB(string resName)
    {
        if (Find(resName) is not var (bundle, _)) return;
        bundle.Release();
        CheckAssetBundleInfo(bundle.abName);
    }

    /// <summary>Loads the bundles of some resources in the background.</summary>
    public static void Preload(List<string> keys, bool bAllInAB, string name, Action? doneCall)
    {
        InitConfig();
        var task = new LoadAsyncTask(name, [], doneCall);
        foreach (var key in keys)
        {
            if (!Own.Value.Files.TryGetValue(key, out var file) || LoadAssetBundleInfo(file.Bundle, true) is not { } bundle) continue;
            // Held until the task ends, so the unused check cannot drop it meanwhile. Two keys
            // from one bundle retain it twice, and the task releases it twice.
            bundle.Retain();
            task.Bundles.Add(bundle);
        }

        Own.Value.Tasks.Add(task);
        StartPreload();
    }

    public static void StartPreload()
    {
        if (!GameTimers.inst.Exists(UpdatePreload)) GameTimers.inst.Add(PreloadInterval, 0, UpdatePreload);
    }

    public static void StopPreload() => GameTimers.inst.Remove(UpdatePreload);

    public static void UpdatePreload(object? param)
    {
        var tasks = Own.Value.Tasks;
        // Walks a copy, because finished tasks are removed and Done may add new ones.
        foreach (var task in tasks.ToArray().Reverse())
        {
            if (!task.Bundles.TrueForAll(bundle => bundle.IsPreloadDone())) continue;
            // Release alone queues no check, so the bundles stay loaded for whoever asks next,
            // until a check is queued for them, for instance by CheckAllUnused.
            task.Bundles.ForEach(bundle => bundle.Release());
            tasks.Remove(task);
            if (!task.IsStopped) task.Done?.Invoke();
        }

        // Looked at after the callbacks, so a task added by one of them keeps the timer running.
        if (tasks.Count == 0) StopPreload();
    }

    /// <summary>It goes on, but nobody hears of its end.</summary>
    public static void StopPreloadTaskByName(string name)
    {
        foreach (var task in Own.Value.Tasks) task.IsStopped |= task.Name == name;
    }

    /// <summary>Looks a little later whether anybody still uses it.</summary>
    public static void CheckAssetBundleInfo(string abName)
    {
        if (Own.Value.Kept.Contains(abName)) return;
        Own.Value.Unchecked.Add(abName);
        if (!GameTimers.inst.Exists(OnCheckUnusedEvent)) GameTimers.inst.Add(CheckInterval, 0, OnCheckUnusedEvent);
    }

    public static void OnCheckUnusedEvent(object? param)
    {
        var own = Own.Value;
        // Dispose can queue the dependencies it releases, and this loop takes them in the same
        // pass. If A alone holds B, removing A brings B to zero and B goes right after it.
        while (own.Unchecked.Count > 0)
        {
            var name = own.Unchecked[0];
            own.Unchecked.RemoveAt(0);
            // Skips names queued twice and bundles that found a new holder since they were queued.
            if (!own.Loaded.TryGetValue(name, out var bundle) || !bundle.IsUnused) continue;
            own.Loaded.Remove(name);
            bundle.Dispose();
            Log.Info($"check \"{name}\" is unused , and remove it");
        }

        StopCheckUnused();
    }

    public static void StopCheckUnused() => GameTimers.inst.Remove(OnCheckUnusedEvent);

    public static void CheckAllUnused()
    {
        // Only queues them; the disposal happens when the timer fires.
        foreach (var bundle in Own.Value.Loaded.Values.Where(bundle => bundle.IsUnused).ToArray()) CheckAssetBundleInfo(bundle.abName);
    }

    public static void AddDontUnloadBundleName(string abName) => Own.Value.Kept.Add(abName);

    /// <summary>Lets go of all bundles of this game; the list is read anew when it is needed.</summary>
    public static void ResetAll()
    {
        var own = Own.Value;
        // Counts and Kept are not consulted here. Patterns and Kept outlive the reset.
        foreach (var bundle in own.Loaded.Values.ToArray()) bundle.Dispose();
        own.Loaded.Clear();
        own.Files.Clear();
        own.Folders.Clear();
        own.Infos = null;
    }

    public static bool IsLoaded(string abName) => Own.Value.Loaded.ContainsKey(abName);

    /// <summary>
    /// Opened outside Loaded, so neither the counts nor the unused check apply to it.
    /// </summary>
    public static Bundle? GetUiAssetBundle(string bundleName) =>
        FileUtils.Instance.FullPathForFilename(bundleName) is { Length: > 0 } file ? Bundle.FromFile(Store, file) : null;

    public static void LogAllLoadAB()
    {
        foreach (var name in Own.Value.Loaded.Keys) Log.Info($"{name} 加载中");
        Log.Info($"总个数 {Own.Value.Loaded.Count}");
    }

    private static (AssetBundleInfo Bundle, string Path)? Find(string resName)
    {
        InitConfig();
        // Opens the bundle at once if needed. Null means an unknown key or a bundle that could not
        // be found.
        return Own.Value.Files.TryGetValue(resName, out var file) && LoadAssetBundleInfo(file.Bundle, false) is { } bundle ? (bundle, file.Path) : null;
    }
}
