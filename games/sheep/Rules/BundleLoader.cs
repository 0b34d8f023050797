/*
 * Hands out assets by path from a dictionary and does not read them from anywhere itself: only
 * what AddLoadedObject has put in can be found. The path helpers give the part below the game's
 * folder, FullPath turns that into the key, and the Load methods look it up through LoadObject and
 * cast it. A miss or a wrong kind gives null, so callers must check.
 */
namespace DuvevorIzozozOV;

/// <summary>Knows where the things of this game lie, and keeps what was loaded as long as a level is open.</summary>
public static class BundleLoader
{
    private const string mProName = "duvevorizozozov";

    /// <summary>
    /// One dictionary per game, so Clear leaves those of other games alone.
    /// </summary>
    private static readonly PerGame<Dictionary<string, EngineObject?>> Loaded = new(() => []);

    private static Dictionary<string, EngineObject?> LoadedObject => Loaded.Value;

    /// <summary>
    /// Lower case on storing and on finding makes names match whatever their case.
    /// </summary>
    public static string FullPath(string name) => $"divivezeri/{mProName}/{name.ToLowerInvariant()}";
    public static string TemplatePath(string name) => $"Prefab/{name}.prefab";
    public static string MaterialPath(string name) => $"Art/Material/{name}.mat";
    public static string DataAssetPath(string name) => $"data/static/{name}.asset";
    public static string SubBattlePath(string name) => $"assetbundle/{name}.prefab";

    /// <summary>The first one of a name stays.</summary>
    public static void AddLoadedObject(string name, EngineObject? obj) => LoadedObject.TryAdd(FullPath(name), obj);

    public static void Clear() => LoadedObject.Clear();

    /// <param name="key">Its full path.</param>
    public static EngineObject? LoadObject(string key)
    {
        // A name may be stored with null; that counts as not found and is logged likewise.
        if (LoadedObject.GetValueOrDefault(key) is var found && found != null) return found;
        Log.Info($"not use cache {key}");
        return null;
    }

    /// <summary>A new copy of a template; null when it is none.</summary>
    public static SceneObject? LoadTemplate(string name, bool needParentPath, Transform? parent = null)
    {
        // With needParentPath, "Level1" becomes "divivezeri/duvevorizozozov/prefab/level1.prefab";
        // without it, name must already hold folder and ending.
        if (LoadObject(FullPath(needParentPath ? TemplatePath(name) : name)) is SceneObject template) return World.Current.Instantiate(template, parent);
        Log.Info($"LoadPrefab {name} failed");
        return null;
    }

    /// <summary>
    /// Adds no folder, so name has to be the full path; only its case is evened out.
    /// </summary>
    public static SceneObject? Load(string name) => LoadObject(name.ToLowerInvariant()) as SceneObject;

    /// <summary>
    /// Uses the path as it is, so even its case must match the key.
    /// </summary>
    public static TextAsset? LoadTextAsset(string path) => LoadObject(path) as TextAsset;

    public static EngineObject? LoadDataAsset(string name) => LoadObject(FullPath(DataAssetPath(name)));

    public static Material? LoadMaterial(string name, bool needParentPath) => LoadObject(FullPath(needParentPath ? MaterialPath(name) : name)) as Material;

    /// <summary>Music is packed in another way than sounds.</summary>
    public static Sound? LoadAudioClip(string name) => LoadObject(FullPath($"assetbundle/{name}{(name.Contains("bgm") ? ".mp3" : ".wav")}")) as Sound;

    public static SceneObject? LoadBattle(string name) => LoadObject(FullPath(SubBattlePath(name))) as SceneObject;

    public static SceneObject? LoadBattleAndInstantiate(string name)
    {
        // Copies the stored template into the current world, which leaves the template itself
        // untouched for the next call.
        if (LoadBattle(name) is var template && template != null) return World.Current.Instantiate(template);
        Log.Info($"LoadBattleAndInstantiate {name}");
        return null;
    }
}
