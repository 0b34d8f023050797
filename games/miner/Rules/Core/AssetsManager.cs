/*
 * Fetches the game's assets by bundle name and path, and keeps what has been opened. AssetsManager
 * opens a bundle at its first use, along with the bundles it depends on, and turns to the world's
 * content where no such file exists. SpriteManager asks GI.AssetMgr for atlases and single sprites
 * and files them under their bare names, so that GetSprite needs no path. A sprite must therefore
 * be loaded, alone or with its atlas, before GetSprite can find it.
 */
namespace ZaviZaror;

/// <summary>The bundles that came with the game, by their names.</summary>
public static class ABConfig
{
    /// <summary>
    /// Root is the folder and Manifest the bundle in it that lists the dependencies; both bear the
    /// same name, so the list lies at AssetBundles/AssetBundles.
    /// </summary>
    public const string Root = "AssetBundles", Manifest = "AssetBundles", AudioBundle = "audio", Config = "config", Effect = "effect", Atlas = "atlas",
        Font = "font";
}

/// <summary>Gives what is in the game's own bundles, without waiting.</summary>
public interface IAssetsManager
{
    Bundle GetAssetBundle(string abName);

    Bundle LoadAssetBundle(string abName);

    void RemoveAssetBundle(string abName);

    void RemoveAllAssetBundle();

    TextAsset? GetTextAsset(string abName, string path);

    Sound? GetAudioClip(string abName, string path);

    EngineObject? GetItem(string abName, string path);
}

/// <inheritdoc/>
public sealed class AssetsManager : IAssetsManager
{
    private const string Content = "divivezeri/zavizaror/";

    private static readonly PerGame<AssetsManager> One = new(() => new());

    /// <summary>
    /// Holds the bundles asked for and those they depend on. The manifest's own bundle is not among
    /// them, so the list survives RemoveAllAssetBundle.
    /// </summary>
    private readonly Dictionary<string, Bundle> abDic = [];
    private BundleManifest? manifest;

    public static IAssetsManager Instance => One.Value;

    public Bundle GetAssetBundle(string abName) => LoadAssetBundle(abName);

    /// <summary>One that lies beside the program, with all that it needs.</summary>
    public Bundle LoadAssetBundle(string abName)
    {
        if (abDic.TryGetValue(abName, out var known)) return known;
        if (manifest == null) manifest = Open(ABConfig.Manifest).Find<BundleManifest>("AssetBundleManifest");
        if (manifest == null) throw new FileNotFoundException("The bundles have no list.");
        // The bundle is entered before its dependencies are loaded. If A needs B and B needs A,
        // the second call for A finds it here and the recursion ends.
        var bundle = abDic[abName] = Open(abName);
        Log.Info($"Load AssetBundle succeed : {FileOf(abName)}");
        foreach (var needed in manifest.Dependencies(abName)) LoadAssetBundle(needed);
        return bundle;
    }

    /// <summary>What was loaded from it goes, too.</summary>
    public void RemoveAssetBundle(string abName)
    {
        // Bundles that it depended on stay loaded, since others may need them.
        if (abDic.Remove(abName, out var bundle)) bundle.Unload(true);
        else Log.Warn($"Not find this AssetBundle : {abName}");
    }

    public void RemoveAllAssetBundle()
    {
        foreach (var bundle in abDic.Values) bundle.Unload(true);
        abDic.Clear();
    }

    /// <summary>
    /// Gives null both when nothing is found and when the asset is of another kind.
    /// </summary>
    public TextAsset? GetTextAsset(string abName, string path) => GetItem(abName, path) as TextAsset;

    public Sound? GetAudioClip(string abName, string path) => GetItem(abName, path) as Sound;

    /// <summary>What is in no bundle of that name comes from the game's content.</summary>
    public EngineObject? GetItem(string abName, string path) => File.Exists(FileOf(abName))
        ? LoadAssetBundle(abName).Find<EngineObject>(path) : World.Current.Assets.Find<EngineObject>($"{Content}{abName}/{path}");

    private static string FileOf(string abName) => Path.Combine(World.Current.Device.Folders.Shipped, ABConfig.Root, abName);

    /// <summary>
    /// A missing file and one that can't be read as a bundle end in the same exception, so callers
    /// never get null.
    /// </summary>
    private static Bundle Open(string abName) => File.Exists(FileOf(abName)) && Bundle.FromFile(World.Current.Assets, FileOf(abName)) is { } bundle
        ? bundle : throw new FileNotFoundException($"There is no bundle '{abName}'.");
}

/// <summary>Finds pictures by their names alone.</summary>
public interface ISpriteManager
{
    SpriteAtlas? LoadAtlas(string abPath, string atlasPath);

    void RemoveAtlas(string abPath, string atlasPath);

    /// <summary>A single one; it goes by the last part of its path.</summary>
    Sprite? LoadSprite(string abPath, string spritePath);

    /// <summary>
    /// Takes the bare name, not the path: what was loaded as "icons/coin" goes by "coin".
    /// </summary>
    void RemoveSprite(string key);

    void RemoveAllSprites();

    Sprite? GetSprite(string key);
}

/// <inheritdoc/>
public sealed class SpriteManager : ISpriteManager
{
    private static readonly PerGame<SpriteManager> One = new(() => new());

    private readonly Dictionary<string, SpriteAtlas> atlasDic = [];
    /// <summary>
    /// One set of names for the sprites of all atlases and the single ones, so a name can stand for
    /// one sprite at a time.
    /// </summary>
    private readonly Dictionary<string, Sprite> spriteDic = [];

    public static ISpriteManager Instance => One.Value;

    public SpriteAtlas? LoadAtlas(string abPath, string atlasPath)
    {
        if (atlasDic.TryGetValue(abPath + atlasPath, out var known)) return known;
        if (GI.AssetMgr.GetItem(abPath, atlasPath) is not SpriteAtlas atlas) return null;
        // Looks for a known name before any sprite is added, so an atlas refused here leaves the
        // dictionary as it was. A single "coin" loaded earlier is enough to refuse an atlas with a
        // "coin" in it.
        if (atlas.Sprites.Find(sprite => spriteDic.ContainsKey(sprite.Name)) is { } twice) throw new ArgumentException("精灵重名" + twice.Name);
        foreach (var sprite in atlas.Sprites) spriteDic.Add(sprite.Name, sprite);
        return atlasDic[abPath + atlasPath] = atlas;
    }

    public void RemoveAtlas(string abPath, string atlasPath)
    {
        // Needs the same two paths that LoadAtlas got. An atlas that isn't known is passed over in
        // silence.
        if (!atlasDic.Remove(abPath + atlasPath, out var atlas)) return;
        foreach (var sprite in atlas.Sprites) spriteDic.Remove(sprite.Name);
    }

    public Sprite? LoadSprite(string abPath, string spritePath)
    {
        var key = Morvane.Utility.Path.Last(spritePath)!;
        // The name alone decides: once "coin" is known, from an atlas or another bundle, that
        // sprite is returned whatever path is given.
        if (spriteDic.TryGetValue(key, out var known)) return known;
        if (GI.AssetMgr.GetItem(abPath, spritePath) is not Sprite sprite) return null;
        return spriteDic[key] = sprite;
    }

    public void RemoveSprite(string key) => spriteDic.Remove(key);

    public void RemoveAllSprites() => spriteDic.Clear();

    /// <summary>
    /// Loads nothing; an unknown name gives null.
    /// </summary>
    public Sprite? GetSprite(string key) => spriteDic.GetValueOrDefault(key);
}
