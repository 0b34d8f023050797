/*
 * Fetches assets by name and offers small helpers. LocalAssetMgr builds a path from a fixed folder
 * and a name, then takes one of two ways: Held searches below the game's poolGO, Loaded asks the
 * session's loader. Both log an error and return null when they find nothing, so callers have to
 * check. Util and TimeMgr keep no state.
 */
namespace RediziVovi;

/// <summary>Finds things below an object that the host has given to the game, or through the host's loader if that answers at once.</summary>
public sealed class LocalAssetMgr
{
    private const string basic_ui = "UI/", basic_refdata = "refdata/", basic_music = "Sound/", basic_path = "Prefab/";

    private static readonly PerGame<LocalAssetMgr> One = new(() => new());

    public static LocalAssetMgr Instance => One.Value;

    public void Init() { }

    public void Clear() { }

    /// <summary>
    /// Calls back before it returns, with null, after logging an error.
    /// </summary>
    public void Load_RefData(string name, Action<TextAsset?> callback)
    {
        Log.Error($"Failed Load_RefData from {basic_refdata}{name}");
        callback(null);
    }

    /// <summary>
    /// The name gets a prefix: "Shop" is looked for at UI/Win_Shop.
    /// </summary>
    public SceneObject? Load_UI(string name) => Held<SceneObject>($"{basic_ui}Win_{name}", "Failed UIPrb_Local from " + name);

    public SceneObject? Load_Prefab(string name) => Held<SceneObject>(basic_path + name, "Failed Load_Prefab from " + name);

    public SceneObject? Load_UIPrefab(string name) => Held<SceneObject>(basic_path + name, $"Failed Load_UIPrefab from {basic_ui}{name}");

    /// <summary>
    /// The sprite is taken from a SpriteRenderer on the object at that path. An object without one
    /// counts as missing.
    /// </summary>
    public Sprite? Load_UISprite(string pack, string name) =>
        Held<SpriteRenderer>($"Art/{pack}/{name}", $"Load_UISprite: sprite = {name.ToLowerInvariant()}, failed!") is { } found ? found.Sprite : null;

    public Material? Load_Material(string name) => Held<MeshRenderer>("Art/Materials/" + name, "Failed Load_Material from " + name) is { } found
        ? found.Material : null;

    public void Load_Scene(string name)
    {
        Log.Warn("Load_Scene : " + name);
        World.Current.Scenes.Load(name);
    }

    public Sound? Load_Music(string name) => Loaded<Sound>(basic_music + name, "Failed Load_Music from ");

    public SceneObject? Load_Avatar(string name) => Loaded<SceneObject>("Atlas/Avatar/" + name, "Failed Load_UIPrefab from ");

    public SceneObject? Load_Anim(string name) => Loaded<SceneObject>("Atlas/Anim/" + name, "Failed Load_Anim from ");

    /// <summary>
    /// T may be the object itself or a component on it: for SceneObject the first check answers,
    /// for SpriteRenderer the second. A missing holder is treated like a missing path.
    /// </summary>
    private static T? Held<T>(string path, string missing) where T : EngineObject
    {
        var found = RediziVoviEnter.Instance.poolGO is var holder && holder == null ? null : holder.Transform.Find(path);
        if (found != null && found.Object is T whole) return whole;
        if (found != null && found.Object.Get(typeof(T)) is T part) return part;
        Log.Error(missing);
        return null;
    }

    private static T? Loaded<T>(string path, string missing) where T : EngineObject
    {
        T? kept = null;
        // Only an answer given before Load returns counts. A later one sets kept when the caller
        // already has his null, and an asset of another type becomes null as well.
        RediziVoviEnter.Instance.Session.Load("Prefab//" + path, asset => kept = asset as T);
        if (kept == null) Log.Error(missing + path);
        return kept;
    }
}

/// <summary>Short words for signs and things.</summary>
public static class Util
{
    /// <summary>
    /// Written in the current culture, so 2.5 may appear as 2,5. A missing text is passed over.
    /// </summary>
    public static void SetText(Text? text, float number)
    {
        if (text != null) text.Content = $"{number}";
    }

    /// <summary>
    /// Month and day get no leading zero: March is 3, not 03.
    /// </summary>
    public static void SetText(Text? text, DateTime date)
    {
        if (text != null) text.Content = $"{date.Year}-{date.Month}-{date.Day}";
    }

    public static void SetPosX(Transform transform, float x) => transform.LocalPosition = transform.LocalPosition with { X = x };

    public static void SetPosY(Transform transform, float y) => transform.LocalPosition = transform.LocalPosition with { Y = y };

    public static void SetRotZ(SceneObject thing, float z) => thing.Transform.LocalEuler = thing.Transform.LocalEuler with { Z = z };

    public static void SetAlpha(Graphic element, float alpha) => element.Color = element.Color with { A = alpha };

    /// <summary>
    /// Keeps the alpha that is there, so something half faded stays so in its new colour.
    /// </summary>
    public static void SetRGB(Graphic element, Color color) => element.Color = color with { A = element.Color.A };

    public static void SetRGB(Outline outline, Color color) => outline.Color = color with { A = outline.Color.A };

    public static void SetScale(Transform transform, float size) => transform.LocalScale = new(size);

    public static void AddListener(PointerListeners trigger, PointerEventKind kind, Action<PointerEvent> handler) => trigger.On(kind).Add(handler);

    /// <summary>
    /// Needs a delegate equal to the one that was added; a lambda written anew does not match.
    /// </summary>
    public static void RemoveListener(PointerListeners trigger, PointerEventKind kind, Action<PointerEvent> handler) => trigger.On(kind).Remove(handler);

    public static T AddMissingComponent<T>(SceneObject thing) where T : Component => thing.GetOrAdd<T>();

    /// <summary>
    /// Gives null for a missing part, where the overload for a SceneObject expects a real one.
    /// </summary>
    public static T? AddMissingComponent<T>(Component? part) where T : Component => part != null ? part.Object.GetOrAdd<T>() : null;

    /// <summary>
    /// Null if the path leads nowhere, and also if the object there has no such component.
    /// </summary>
    public static T? GetChildControl<T>(SceneObject thing, string path) where T : Component =>
        thing.Transform.Find(path) is { } place ? place.Object.Get<T>() : null;
}

public static class TimeMgr
{
    /// <summary>Since 1970, in seconds or milliseconds.</summary>
    public static long GetTimeStamp(bool bflag) => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalSeconds * (bflag ? 1 : 1000));

    /// <summary>
    /// Local time in the format of the current culture: something to show, not to parse or compare.
    /// </summary>
    public static string GetTimeDesc() => DateTime.Now.ToString();
}
