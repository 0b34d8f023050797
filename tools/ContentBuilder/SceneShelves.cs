using System.Reflection;
using System.Text.RegularExpressions;
using Content;

namespace ContentBuilder;

/// <summary>The scenes of content/, each in a bundle of its own.</summary>
internal static partial class SceneShelves
{
    /// <summary>What all scenes are written with.</summary>
    private static readonly string[] Shared = ["content/Kit", "src/MiniGames", "tools/ContentBuilder/SceneShelves.cs"];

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
               select new Shelf(path, SourcesOf(scene), [], () => [new(path, () => Make(path, method.CreateDelegate<Action<Place>>(), art.Value))]) { Art = () => art.Value };
    }

    /// <summary>The levels and rules of the scene's own game, or what lies beside it.</summary>
    private static string[] SourcesOf(SceneAttribute scene)
    {
        var home = Home().Match(scene.File.Replace('\\', '/')).Value;
        return home.StartsWith("games/", StringComparison.Ordinal)
            ? [.. Shared, .. new[] { "Levels", "Levels.cs", "Rules", "Rules.cs" }.Select(part => $"{home}/{part}").Where(Path.Exists)]
            : [.. Shared, home];
    }

    [GeneratedRegex("(games|content)/[^/]+(?=/)", RegexOptions.RightToLeft)]
    private static partial Regex Home();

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
