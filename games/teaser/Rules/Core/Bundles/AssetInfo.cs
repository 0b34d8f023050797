namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

/// <summary>The list of all files of a version. Some servers write null for a list without anything in it.</summary>
public sealed class AssetTotalInfo
{
    public List<AssetInfo> allAssetBundles { get; set => field = value ?? []; } = [];
    public List<AssetInfo> allLuaAsset { get; set => field = value ?? []; } = [];
    public List<AssetInfo> needReleaseAsset { get; set => field = value ?? []; } = [];
}

public sealed class AssetInfo
{
    /// <summary>Its path, below the folder of downloads as on the server.</summary>
    public string bundleName = "";

    public List<AssetResource> resources { get; set => field = value ?? []; } = [];
    public string hash = "";
    public List<string> depends { get; set => field = value ?? []; } = [];
    public long fileSize;
    public int level;
}

public sealed class AssetResource
{
    public string ResourceName = "", ResourcePath = "";
}
