using System.Reflection;
using System.Text.RegularExpressions;
using Content;

namespace ContentBuilder;

/// <summary>The scenes of content/, each in a bundle of its own.</summary>
internal static partial class SceneShelves
{
    /// <summary>Whatever could change what a scene is made of.</summary>
    private static readonly string[] Sources = ["content", "src/Engine", "src/MiniGames", "art/Toys", "art/Skin", "tools/ContentBuilder"];

    [GeneratedRegex(@"games[/\\][^/\\]+(?=[/\\][^:]*$)")]
    private static partial Regex GameFolder();

    private static string[] SourcesOf(SceneAttribute scene) =>
        GameFolder().Match(scene.File) is { Success: true, Value: var game } ? [.. Sources, game.Replace('\\', '/')] : Sources;

    /// <param name="folder">Where the art already lies.</param>
    public static IEnumerable<Shelf> In(string folder)
    {
        var art = new Lazy<AssetStore>(() => new(folder));
        return from type in typeof(Place).Assembly.GetTypes()
               from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
               let scene = method.GetCustomAttribute<SceneAttribute>()
               where scene != null
               let path = scene.Path ?? "scenes/" + Capital().Replace(method.Name, " $0").Trim().ToLowerInvariant()
               orderby path
               select new Shelf(path, SourcesOf(scene), [], () => [new(path, () => Make(path, method.CreateDelegate<Action<Place>>(), art.Value))])
               {
                   PathOf = item => art.Value.PathOf(item),
               };
    }

    private static SceneObject Make(string path, Action<Place> write, AssetStore art)
    {
        var scene = new SceneObject(path[(path.LastIndexOf('/') + 1)..]);
        try
        {
            write(new(scene, art));
        }
        catch (ArgumentException error)
        {
            throw new ArgumentException($"{path}: {error.Message}", error);
        }

        foreach (var part in scene.GetAllBelow<Component>(true).OrderBy(part => TypeShape.Of(part.GetType()).Order)) part.Author();
        return scene;
    }

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
