using System.Collections;

namespace Quib;

/// <summary>A link to an asset, with what identifies it.</summary>
[Stored]
public class QuibReferObject
{
    public string name = "";
    public string assetBundleExtra = "";
    public string assetBundlePath = "";
    public string guid = "";

    /// <summary>It only names the asset; the asset itself must be looked up.</summary>
    public bool notRealRefer;

    [Stored] private EngineObject? _realRefer;

    public QuibReferObject() { }

    public QuibReferObject(EngineObject asset, string name = "") => (this.name, _realRefer) = (name == "" ? asset.Name : name, asset);

    /// <summary>It was handed out.</summary>
    public bool isLoaded { get; set; }

    public EngineObject? Refer
    {
        get => _realRefer;
        set => _realRefer = value;
    }

    public void InitRefer(Action<EngineObject?>? handler = null)
    {
        isLoaded = true;
        handler?.Invoke(Find());
    }

    /// <summary>The same for one of a batch.</summary>
    public void InitRefer(QuibLoadingRefer loadingRefer, Action<EngineObject?>? handler)
    {
        loadingRefer.loaded = true;
        InitRefer(handler);
    }

    /// <summary>Makes a new copy, also for nobody. A start must not fail for one template that is missing: it is left out.</summary>
    public void InitReferAndGen(QuibLoadingRefer loadingRefer, Action<SceneObject>? handler) => InitRefer(loadingRefer, asset =>
    {
        if (asset is not SceneObject template || template == null)
        {
            Log.Error($"not loaded : {name}");
            return;
        }

        var made = World.Current.Instantiate(template);
        handler?.Invoke(made);
    });

    public IEnumerator InitReferAsync(Action<EngineObject?>? handler)
    {
        InitRefer(handler);
        yield return null;
    }

    /// <summary>The asset, or the component of that kind that it carries.</summary>
    public T? GetRefer<T>() where T : EngineObject
    {
        var asset = Find();
        if (asset == null) Log.Error($"not loaded : {name}");
        return asset is SceneObject place && asset is not T ? place.Get<T>() : asset as T;
    }

    /// <summary>Whether they mean the same asset.</summary>
    public override bool Equals(object? other) =>
        other is QuibReferObject refer && (refer.name, refer.assetBundlePath, refer.guid) == (name, assetBundlePath, guid);

    public override int GetHashCode() => unchecked(HashOf(name) + HashOf(assetBundlePath) + HashOf(guid));

    private static int HashOf(string? text) => string.IsNullOrEmpty(text) ? 0 : text.GetHashCode();

    private EngineObject? Find() => notRealRefer ? World.Current.Assets.Find<EngineObject>($"{assetBundlePath}/{name}") : _realRefer;
}

/// <summary>Links that belong together, such as the templates of a game's pools.</summary>
public sealed class QuibReferSo : Asset
{
    public List<QuibReferObject> list = [];

    /// <summary>The asset of the first link of a name; null when there is none.</summary>
    public EngineObject? Get(string key) => list.Find(refer => refer.name == key)?.Refer;

    /// <summary>Where that link leads.</summary>
    public string? GetAssetBundlePath(string name) => list.Find(refer => refer.name == name)?.assetBundlePath;
}
