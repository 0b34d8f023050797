using System.Text.Json;
using Zuz.Base;

/// <summary>Saves what the updater keeps, and knows which bundles are stored enciphered.</summary>
[NotPatchable]
public class AssetsSync
{
    private static AssetsSync? instance;

    public string file_url = "";
    public string resource_url = "";

    /// <summary>With a separator at its end; empty until the updater sets it.</summary>
    public string m_BaseDownloadingPath = "";

    public List<string> sAssetEncrptSets = [];

    public static AssetsSync Instance => instance ??= new();

    public void SetEncryptSets() => sAssetEncrptSets = ["luascript", "configs", "art/characters"];

    public bool IsEncryptType(string fileName) => sAssetEncrptSets.Exists(start => fileName.StartsWith(start, StringComparison.Ordinal));

    public string GetEncryPath(string path, bool isManifest, string fileName) =>
        !isManifest && IsEncryptType(fileName) ? path + ".zip" : path;

    public static void SaveFile(string path, byte[] bytes, string assetbundleName) =>
        AssetBundleManager.SaveFile(path, bytes, assetbundleName);

    public static void CheckDir(string path) => AssetBundleManager.CheckDir(path);

    public void UpdateFileTxt(hashCheck? hashLocal)
    {
        if (hashLocal is not { isDirty: true }) return;
        LogHelpBase.LogMessage($"UpdateFileTxt:{hashLocal.list?.Count ?? 0}");
        AssetBundleManager.Save(hashLocal, m_BaseDownloadingPath + "files.txt");
    }

    public static string ToJson(object? o) => AssetBundleManager.ToJson(o, (int)JsonModule.Compact);

    public static T? ToObj<T>(string s) => JsonSerializer.Deserialize<T>(s, Converter.Settings);

    public static void print(object? message) => Log.Info($"{message}");
}
