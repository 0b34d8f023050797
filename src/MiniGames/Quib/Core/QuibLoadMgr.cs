namespace Quib;

/// <summary>Loads by path what a game does not bring along, in whatever way its host has.</summary>
public sealed class QuibLoadMgr : QuibMonoSingleton<QuibLoadMgr>
{
    private Action<string, string, Action<EngineObject?>>? loadFunc;

    /// <param name="loader">Gets a path, the name of the asset there, and who waits for it.</param>
    public void Create(Action<string, string, Action<EngineObject?>> loader) => loadFunc = loader;

    /// <summary>Null for what is not there.</summary>
    public void LoadAsset(string path, string referName, Action<EngineObject?> handler)
    {
        if (loadFunc is null) throw new InvalidOperationException("Nobody has told this game how to load.");
        loadFunc(path, referName, handler);
    }

    /// <summary>A new copy of a template, also when nobody asks for it.</summary>
    public void LoadPrefab(string path, string referName, Action<SceneObject?>? handler) => LoadAsset(path, referName, asset =>
    {
        var made = asset is SceneObject template && template != null ? World.Instantiate(template) : null;
        handler?.Invoke(made);
    });

    public void LoadTexture2D(string path, string referName, Action<Texture?>? handler) =>
        LoadAsset(path, referName, asset => handler?.Invoke(asset as Texture));

    public void LoadText(string path, string referName, Action<string?>? handler) =>
        LoadAsset(path, referName, asset => handler?.Invoke(asset is TextAsset text && text != null ? text.Text : null));

    /// <summary>For <see cref="Create"/> where there is nothing to load from: whoever waits goes on waiting.</summary>
    public static void TestLoader(string path, string referName, Action<EngineObject?> handler) { }
}
