using Zuz.Base;

namespace Zuz.Script;

/// <summary>The scripts' door to the asset loader. Each callback is called once and then let go.</summary>
public static class IOSystem
{
    public static void LoadAssetAsync(string assetBundleName, string assetName, LuaFunction? callback) =>
        AssetLoader.LoadAssetAsync(assetBundleName, assetName, asset => callback.Answer(asset));

    public static void LoadLevelAsync(string assetBundleName, string levelName, bool isAdditive, LuaFunction? callback) =>
        AssetLoader.LoadLevelAsync(assetBundleName, levelName, isAdditive, () => callback.Answer());

    /// <summary>The callback takes an array.</summary>
    public static void LoadAssetBundleAllObjects(string assetBundleName, LuaFunction? callback) =>
        AssetLoader.LoadAssetBundleLoadAllAssetsAsync(assetBundleName, assets => callback.Answer(assets));

    public static void UnloadAssetBundle(string assetBundleName, bool unloadAllLoadedObjects) =>
        AssetLoader.UnloadAssetBundle(assetBundleName, unloadAllLoadedObjects);
}
