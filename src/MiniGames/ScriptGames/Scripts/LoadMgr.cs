/*
 * Passes asset requests to the loader set by Create, and narrows the result to the wanted type
 * before the handler gets it. ScriptGame.Begin sets the loader before it starts the script; a
 * request without one throws.
 */
namespace Kesh.MiniGameBase;

/// <summary>Loads a game's assets through the loader that the client gave it.</summary>
public class LoadMgr
{
    private static readonly PerGame<LoadMgr> One = new(() => new());

    private GameLoader? loadFunc;

    public static LoadMgr Instance => One.Value;

    public void Create(GameLoader loadFunc) => this.loadFunc = loadFunc;

    public void LoadAsset(string path, Action<EngineObject?> handler) =>
        (loadFunc ?? throw new InvalidOperationException("No game has brought a loader."))(path, handler);

    /// <summary>Brings a copy to life.</summary>
    public void LoadPrefab(string path, Action<SceneObject>? handler) => LoadAsset(path, asset =>
    {
        // Anything but an object ends here without a call, so the handler hears nothing of it,
        // whereas LoadTexture2D passes null on.
        if (asset is not SceneObject template) return;
        var made = World.Current.Instantiate(template);
        handler?.Invoke(made);
    });

    /// <summary>None when it is something else.</summary>
    public void LoadTexture2D(string path, Action<Texture?> handler) => LoadAsset(path, asset => handler(asset as Texture));

    public void LoadText(string path, Action<string>? handler) => LoadAsset(path, asset =>
    {
        if (asset is TextAsset text) handler?.Invoke(text.Text);
    });

    public void TestLoader(string path, Action<EngineObject?> handler) { }
}
