namespace ZaviZaror;

/// <summary>The bundles that came with the game, by their names.</summary>
public static class ABConfig
{
    public const string Root = "AssetBundles", AudioBundle = "audio", Config = "config", Effect = "effect", Atlas = "atlas", Font = "font";
}

/// <summary>Gives what is in the game's own bundles, without waiting.</summary>
public interface IAssetsManager
{
    TextAsset? GetTextAsset(string abName, string path);

    Sound? GetAudioClip(string abName, string path);

    EngineObject? GetItem(string abName, string path);
}

/// <inheritdoc/>
public sealed class AssetsManager : IAssetsManager
{
    private const string Folder = "divivezeri/zavizaror/";

    public static IAssetsManager Instance { get; } = new AssetsManager();

    public TextAsset? GetTextAsset(string abName, string path) => GetItem(abName, path) as TextAsset;

    public Sound? GetAudioClip(string abName, string path) => GetItem(abName, path) as Sound;

    /// <summary>What it needs from other bundles comes along.</summary>
    public EngineObject? GetItem(string abName, string path) => World.Current.Assets.Find<EngineObject>($"{Folder}{abName}/{path}");
}

/// <summary>Finds pictures by their names alone.</summary>
public interface ISpriteManager
{
    SpriteAtlas? LoadAtlas(string abPath, string atlasPath);

    void RemoveAtlas(string abPath, string atlasPath);

    /// <summary>A single one; it goes by the last part of its path.</summary>
    Sprite? LoadSprite(string abPath, string spritePath);

    void RemoveSprite(string key);

    void RemoveAllSprites();

    Sprite? GetSprite(string key);
}

/// <inheritdoc/>
public sealed class SpriteManager : ISpriteManager
{
    private static readonly PerGame<SpriteManager> One = new(() => new());

    private readonly Dictionary<string, SpriteAtlas> atlasDic = [];
    private readonly Dictionary<string, Sprite> spriteDic = [];

    public static ISpriteManager Instance => One.Value;

    public SpriteAtlas? LoadAtlas(string abPath, string atlasPath)
    {
        if (atlasDic.TryGetValue(abPath + atlasPath, out var known)) return known;
        if (GI.AssetMgr.GetItem(abPath, atlasPath) is not SpriteAtlas atlas) return null;
        if (atlas.Sprites.Find(sprite => spriteDic.ContainsKey(sprite.Name)) is { } twice) throw new ArgumentException("精灵重名" + twice.Name);
        foreach (var sprite in atlas.Sprites) spriteDic.Add(sprite.Name, sprite);
        return atlasDic[abPath + atlasPath] = atlas;
    }

    public void RemoveAtlas(string abPath, string atlasPath)
    {
        if (!atlasDic.Remove(abPath + atlasPath, out var atlas)) return;
        foreach (var sprite in atlas.Sprites) spriteDic.Remove(sprite.Name);
    }

    public Sprite? LoadSprite(string abPath, string spritePath)
    {
        var key = Morvane.Utility.Path.Last(spritePath)!;
        if (spriteDic.TryGetValue(key, out var known)) return known;
        if (GI.AssetMgr.GetItem(abPath, spritePath) is not Sprite sprite) return null;
        return spriteDic[key] = sprite;
    }

    public void RemoveSprite(string key) => spriteDic.Remove(key);

    public void RemoveAllSprites() => spriteDic.Clear();

    public Sprite? GetSprite(string key) => spriteDic.GetValueOrDefault(key);
}
