/*
 * Gives the game its prefabs, materials, sounds and other assets by short name. Names go through
 * AssetBundleManager.FindFullName to a key, and the key to a bundle; with EnableAssetBundle off,
 * nothing is taken from bundles. Assets from LoadResource hold their bundle until UnloadResource
 * is called as often as they were loaded, which Lent keeps track of. The binding variant ties the
 * bundle to an object instead, and the text and data loaders can let go of it at once.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Pool;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

public static partial class ResourceLoad
{
    /// <summary>
    /// For each asset lent out, the key that releases its bundle and the number of loads not yet
    /// given back.
    /// </summary>
    private static readonly PerGame<Dictionary<EngineObject, (string Key, int Count)>> Lent = new(() => []);

    /// <summary>One from the pool, or a new one from the bundles.</summary>
    public static SceneObject? LoadPrefab(string name)
    {
        if (PrefabPoolManager.Instance.Get(name) is { } idle) return idle;
        var made = EnableAssetBundle && AssetBundleManager.FindFullName(name) is { } key ? AssetBundleManager.LoadGameObject(key) : null;
        if (made == null)
        {
            Log.Error($"LoadPrefab error ! name = {name}，资源不存在或者有问题");
            return null;
        }

        // Keeps the name that was asked for, not the key it was resolved to.
        made.GetOrAdd<PrefabInfo>().prefabName = name;
        return made;
    }

    public static Material? LoadMaterial(string name) => LoadResource<Material>(name);

    public static Sound? LoadAudioClip(string resName, string ext = ".wav") => LoadResource<Sound>(resName);

    public static Texture? LoadTexture(string resName, string ext = ".png") => LoadResource<Texture>(resName);

    public static Sprite? LoadSprite(string resName, string ext = ".png") => LoadResource<Sprite>(resName);

    public static Sprite? LoadSpriteAtlasForUi(string name) => LoadResource<Sprite>(name);

    /// <summary>Null while the game has no bundles of its own. To be given back with <see cref="UnloadResource"/>.</summary>
    public static T? LoadResource<T>(string name) where T : EngineObject
    {
        if (!EnableAssetBundle || AssetBundleManager.FindFullName(name) is not { } key || AssetBundleManager.LoadAssetAndRetainAB<T>(key) is not { } found)
            return null;
        // A first load finds the default count 0 and stores 1; a second load of the same asset
        // stores 2.
        Lent.Value[found] = (key, Lent.Value.GetValueOrDefault(found).Count + 1);
        return found;
    }

    public static T? LoadResourceWithBinding<T>(SceneObject bindObj, string name) where T : EngineObject =>
        EnableAssetBundle && AssetBundleManager.FindFullName(name) is { } key ? AssetBundleManager.LoadAssetWithBinding<T>(bindObj, key) : null;

    /// <summary>
    /// Each asset is loaded through LoadResource, so each has to be given back, for instance with
    /// UnloadAllAsset.
    /// </summary>
    public static T[] LoadAllAssetInDir<T>(string dirName) where T : EngineObject =>
        EnableAssetBundle ? [.. AssetBundleManager.GetAllFileInDir(dirName).Select(LoadResource<T>).OfType<T>()] : [];

    /// <param name="bAfterRemove">Its bundle is not kept for it.</param>
    public static TextAsset? LoadTextAsset(string name, bool bAfterRemove = true, string ext = ".json") => LoadAndLeave<TextAsset>(name, bAfterRemove);

    public static Asset? LoadDataAsset(string name, bool bAfterRemove = true, string ext = ".asset") => LoadAndLeave<Asset>(name, bAfterRemove);

    public static void UnloadResource(EngineObject? asset)
    {
        // An asset that is not in Lent is ignored, so one call too many does not release a bundle
        // held by others.
        if (asset == null || !EnableAssetBundle || !Lent.Value.TryGetValue(asset, out var loan)) return;
        AssetBundleManager.ReleaseAB(loan.Key);
        // After two loads the first call leaves a count of 1 and the second removes the entry.
        // Each call releases the bundle once.
        if (loan.Count > 1) Lent.Value[asset] = (loan.Key, loan.Count - 1);
        else Lent.Value.Remove(asset);
    }

    public static void UnloadAllAsset<T>(T[] assets) where T : EngineObject => Array.ForEach(assets, UnloadResource);

    public static void PreloadResource(List<string> names, bool bAllInAB, string name, Action? doneCall)
    {
        if (!EnableAssetBundle) return;
        // Names that no pattern resolves are dropped. If none is left, there is nothing to wait
        // for and doneCall runs at once.
        var keys = names.Select(AssetBundleManager.FindFullName).OfType<string>().ToList();
        if (keys.Count > 0) AssetBundleManager.Preload(keys, bAllInAB, name, doneCall);
        else doneCall?.Invoke();
    }

    public static void StopPreloadByName(string name) => AssetBundleManager.StopPreloadTaskByName(name);

    public static void AddDontUnload(string abName) => AssetBundleManager.AddDontUnloadBundleName(abName);

    public static void CheckAllAssetBundle() => AssetBundleManager.CheckAllUnused();

    public static void UnloadAllResource()
    {
        if (EnableAssetBundle) AssetBundleManager.ResetAll();
        FileUtils.Instance.PurgeCachedEntries();
    }

    private static T? LoadAndLeave<T>(string name, bool leaves) where T : EngineObject
    {
        if (!EnableAssetBundle || AssetBundleManager.FindFullName(name) is not { } key) return null;
        var found = AssetBundleManager.LoadAssetAndRetainAB<T>(key);
        // Takes back the retain made by the load above, also when the bundle had no such asset.
        if (leaves) AssetBundleManager.ReleaseAB(key);
        return found;
    }
}
