namespace Content;

// For games whose parts are more than the words of this class.
public sealed partial class Place
{
    public Widgets Widgets => widgets;

    /// <summary>For what was made with them.</summary>
    public Place Of(SceneObject made) => new(made, art, widgets);

    /// <summary>Art by its path, such as "sounds/coin", for a field of a component.</summary>
    public T Art<T>(string path) where T : EngineObject => art.Get<T>(path);
}
