using System.Collections;
using AssetLoadCfg;
using Zuz.Base;
using Zuz.Common;

namespace Zuz.Script;

/// <summary>Opens single bundles past the bundle manager, for what is needed before it is ready. Whoever asked unloads them.</summary>
public partial class Utility
{
    private const string FileAddress = "file://";

    /// <summary>The address of the copy that was downloaded last, if it may be trusted, or the path of the shipped one.</summary>
    public static string GetAssetPath(string assetBundleName)
    {
        if (AssetBundleManager.hashCaching is null) AssetBundleManager.InitHashCachingCheck();
        var cached = BgDownloadFileMgr.GetCurNewCachingDataPath(assetBundleName);
        if (!File.Exists(cached) || !AssetBundleManager.IsTrusted(cached, assetBundleName))
            return BaseLoader.GetShippedAssetsPath() + assetBundleName;
        return cached.Contains(FileAddress) ? cached : $"{FileAddress}/{cached.TrimStart('/')}";
    }

    /// <summary>Opens a bundle that came with the program, as this copy of it stores them.</summary>
    public static void LoadShippedAssets(string assetBundlePath, out Bundle? assetBundle, string assetBundleName)
    {
        AssetBundleManager.GetMixedRealABPath(assetBundlePath, out var path);
        if (LoadChannelCfg.channelCfg == null) LoadChannelCfg.LoadConfig(null);
        var offset = LoadChannelCfg.TryGetResKeyInt("abBaseOffset");
        var mod = LoadChannelCfg.TryGetResKeyInt("abNameMod");
        if (offset >= 1 && mod >= 1)
        {
            assetBundle = !File.MayRead(path) ? null
                : Bundle.FromFile(World.Current.Assets, path, offset: AssetBundleManager.GetABOffset(offset, mod, assetBundleName));
            return;
        }

        assetBundle = null;
        if (FileEd.LoadBytes(path) is not { } content)
        {
            Log.Error($"LoadShippedAssets bundle at path[{path}] error! There is no such file.");
            return;
        }

        ResKey.CalContent(content, content.Length, LoadChannelCfg.TryGetResKeyInt("worker"));
        assetBundle = Bundle.FromBytes(World.Current.Assets, content, name: assetBundleName);
    }

    public static EngineObject? LoadAssetFile(string assetBundleName, string assetName, Type type, out string assetPath,
        out Bundle? assetBundle)
    {
        assetPath = GetAssetPath(assetBundleName);
        if (assetPath.StartsWith(FileAddress, StringComparison.Ordinal))
            assetBundle = AssetBundleManager.OpenTrusted(World.Current.Assets, BgDownloadFileMgr.GetCurNewCachingDataPath(assetBundleName),
                assetBundleName, CachedSum(assetBundleName));
        else LoadShippedAssets(assetPath, out assetBundle, assetBundleName);

        if (assetBundle == null) Log.Error("Load File failed:" + assetPath);
        return Take(assetBundle, assetName) is { } asset && type.IsInstanceOfType(asset) ? asset : null;
    }

    /// <summary>The callback takes the asset, the path and the bundle; nothing where there is none.</summary>
    public static IEnumerator LoadAssetFileAsync(string assetBundleName, string assetName, LuaFunction? callback) =>
        LoadAssetFileAsync(assetBundleName, assetName, (asset, path, bundle) => callback.Answer(asset, path, bundle));

    /// <inheritdoc cref="LoadAssetFileAsync(string, string, LuaFunction)"/>
    [NotForScripts]
    public static IEnumerator LoadAssetFileAsync(string assetBundleName, string assetName,
        Action<EngineObject?, string, Bundle?>? callback) =>
        Open(assetBundleName, (path, bundle) => callback?.Invoke(Take(bundle, assetName), path, bundle));

    /// <summary>The callback takes an array of all assets, whatever their type, the path and the bundle.</summary>
    public static IEnumerator LoadAllAssetAsync(string assetBundleName, LuaFunction? callback, Type? assetType = null) =>
        Open(assetBundleName, (path, bundle) => callback.Answer(bundle == null ? null : bundle!.All(), path, bundle));

    /// <summary>For the authoring tools; the client itself has nothing here.</summary>
    public static EngineObject? LoadSimulate(string assetBundleName, string assetName, Type type, out string assetPath,
        out Bundle? assetBundle)
    {
        assetPath = "";
        assetBundle = null;
        return null;
    }

    /// <inheritdoc cref="LoadSimulate"/>
    public static EngineObject[]? LoadSimulateAllAssets(string assetBundleName, Type assetType, out string assetPath,
        out Bundle? assetBundle)
    {
        assetPath = "";
        assetBundle = null;
        return null;
    }

    /// <summary>Those bundles of a list that need no download.</summary>
    public static HashSet<string> IsLocalFile(LuaTable luaTable) =>
        [.. luaTable.Pairs().Select(pair => pair.Value).OfType<string>().Where(AssetBundleManager.IsLocalFile)];

    private static IEnumerator Open(string name, Action<string, Bundle?> done)
    {
        var path = GetAssetPath(name);
        Bundle? bundle;
        if (path.StartsWith(FileAddress, StringComparison.Ordinal))
        {
            using var file = new WWW(path, WWW.TIME_OUT);
            yield return file;
            bundle = file.error is null && AssetBundleManager.IsSigned(new MemoryStream(file.bytes, false), name)
                ? Bundle.FromBytes(World.Current.Assets, file.bytes, CachedSum(name), name) : null;
        }
        else
        {
            LoadShippedAssets(path, out bundle, name);
        }

        done(path, bundle);
    }

    private static EngineObject? Take(Bundle? bundle, string? name) =>
        bundle == null ? null : string.IsNullOrEmpty(name) ? bundle!.First<EngineObject>() : bundle!.Find<EngineObject>(name);

    private static uint CachedSum(string name) => (uint)(AssetBundleManager.hashCaching?.GetCheckSum(name) ?? 0);
}
