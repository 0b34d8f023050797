using Zuz.Base;

/// <summary>Features that scripts ask for by name.</summary>
[NotPatchable]
public class BConfig
{
    private static BConfig? _instance;

    private readonly Dictionary<string, bool> cDic = new() { ["IsSMCombineOn"] = true, ["IsOfflineOn"] = true };

    public static BConfig Instance => _instance ??= new();

    public bool this[string name] => GetConfig(name);

    public bool GetConfig(string name) => cDic.GetValueOrDefault(name);
}

[NotPatchable]
public class ConfigUti
{
    /// <summary>Makes the folder of a file.</summary>
    public static void CheckDir(string path) => AssetBundleManager.CheckDir(path);
}
