namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

/// <summary>The list of all files of a version.</summary>
public sealed class AssetTotalInfo
{
    public List<AssetInfo> allAssetBundles = [], allLuaAsset = [], needReleaseAsset = [];
}

public sealed class AssetInfo
{
    /// <summary>Its path, below the folder of downloads as on the server.</summary>
    public string bundleName = "";

    public List<AssetResource> resources = [];
    public string hash = "";
    public List<string> depends = [];
    public long fileSize;
    public int level;
}

public sealed class AssetResource
{
    public string ResourceName = "", ResourcePath = "";
}
