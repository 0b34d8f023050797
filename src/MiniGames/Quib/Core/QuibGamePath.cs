namespace Quib;

/// <summary>Where a game keeps its things. Two games need two places, or one would take the other's player for its own.</summary>
public sealed class QuibGamePath : Asset
{
    /// <summary>That of the game at work.</summary>
    public static QuibGamePath? Instance
    {
        get
        {
            var game = QuibRoots.Find<QuibRoot>();
            if (game == null) throw new InvalidOperationException("No game is open.");
            if (game.QuibGamePath == null) Log.Error($@"null Assets\DiviveZeri\{game.Copy.Game}");
            return game.QuibGamePath;
        }
    }

    public string gameName = "";
    public string savePath = "";
    public string AssetBundlePrefix = "";
}
