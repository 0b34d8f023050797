namespace Quib;

/// <summary>Where a game keeps its things. Two games need two places, or one would take the other's player for its own.</summary>
public sealed class QuibGamePath : Asset
{
    public string gameName = "";
    public string savePath = "";
    public string AssetBundlePrefix = "";
}
