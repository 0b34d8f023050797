namespace RazoRadidEnter;

/// <summary>
/// Finds what the game is made from. Its own templates, windows, pictures and materials lie below the root of the game; tables come
/// from whoever has opened it; toys, motions and sounds are those that all games share.
/// </summary>
public sealed class LocalAssetMgr : Singleton<LocalAssetMgr>
{
    public const string basic_ui = "UI/", basic_refdata = "refdata/", basic_music = "songs/", basic_path = "Prefab/";

    private const string Home = "divivezeri/razoradid/", Art = "Art/";

    /// <param name="callback">Gets null when there is no such table.</param>
    public void Load_RefData(string name, Action<TextAsset?> callback) => RazoRadidEnter.Instance.Session.Load(Home + basic_refdata + name, asset =>
    {
        if (asset is not TextAsset) Log.Error($"Failed Load_RefData from {basic_refdata}{name}");
        callback(asset as TextAsset);
    });

    /// <summary>A window by its class.</summary>
    public SceneObject? Load_UI(string name) => Find($"{basic_ui}Win_{name}", $"Failed UIPrb_Local from {name}");

    /// <summary>A fighter, a bullet, an arena.</summary>
    public SceneObject? Load_Prefab(string name) => Find(basic_path + name, $"Failed Load_Prefab from {name}");

    /// <summary>A part of windows.</summary>
    public SceneObject? Load_UIPrefab(string name) => Find(basic_path + name, $"Failed Load_UIPrefab from {basic_ui}{name}");

    /// <param name="pack">The folder of the picture.</param>
    public Sprite? Load_UISprite(string pack, string name) =>
        Find($"{Art}{pack}/{name}", $"Load_UISprite: sprite = {name.ToLowerInvariant()}, failed!") is { } found ? found.Get<SpriteRenderer>()!.Sprite : null;

    /// <summary>Shared by all that wear it.</summary>
    public Material? Load_Material(string name) =>
        Find($"{Art}Materials/{name}", $"Failed Load_Material from {name}") is { } found ? found.Get<MeshRenderer>()!.Material : null;

    public void Load_Scene(string name)
    {
        Log.Warn($"Load_Scene : {name}");
        World.Scenes.Load(name, beside: true);
    }

    public Sound? Load_Music(string name) => World.Assets.Find<Sound>(basic_music + name);

    /// <summary>A toy to look at.</summary>
    public SceneObject? Load_Avatar(string name) => World.Assets.Find<SceneObject>($"toys/{name}");

    /// <summary>A motion of toys.</summary>
    public Clip? Load_Anim(string name) => World.Assets.Find<Clip>($"motions/{name}");

    private static SceneObject? Find(string path, string complaint)
    {
        // The entry has forgotten its game already when somebody leaves in the middle of a blow.
        if (Launch.Instance.Transform.Find($"Pool/{path}") is { } found) return found.Object;
        Log.Error(complaint);
        return null;
    }
}
