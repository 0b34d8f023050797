using System.Reflection;
using System.Text.RegularExpressions;
using Content;

namespace ContentBuilder;

/// <summary>The scenes and parcels of content/, each in a bundle of its own.</summary>
internal static partial class SceneShelves
{
    /// <summary>What all scenes are written with.</summary>
    private static readonly string[] Shared = ["content/Kit", "src/MiniGames", "tools/ContentBuilder/SceneShelves.cs"];

    /// <param name="folder">Where the art already lies.</param>
    public static IEnumerable<Shelf> In(string folder)
    {
        var art = new Lazy<AssetStore>(() => new(folder));
        return Scenes(art).Concat(Parcels(art)).OrderBy(shelf => shelf.Name, StringComparer.Ordinal);
    }

    private static IEnumerable<Shelf> Scenes(Lazy<AssetStore> art) =>
        from type in typeof(Place).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
        let scene = method.GetCustomAttribute<SceneAttribute>()
        where scene != null
        let path = scene.Path ?? "scenes/" + Capital().Replace(method.Name, " $0").Trim().ToLowerInvariant()
        select new Shelf(path, SourcesOf(scene.File), [], () => [new(path, () => method.ReturnType == typeof(void) ? Make(path, method.CreateDelegate<Action<Place>>(), art.Value) : method.CreateDelegate<Func<EngineObject>>()())]) { Art = () => art.Value };

    private static IEnumerable<Shelf> Parcels(Lazy<AssetStore> art) =>
        from type in typeof(Place).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public)
        let mark = method.GetCustomAttribute<ParcelsAttribute>()
        where mark != null
        from parcel in (IEnumerable<Parcel>)method.Invoke(null, null)!
        select Pack(parcel, SourcesOf(mark.File), art);

    private static Shelf Pack(Parcel parcel, string[] sources, Lazy<AssetStore> art)
    {
        // What lies in a parcel besides its first thing is linked like anything else.
        var inside = new Dictionary<EngineObject, string>();
        return new(parcel.Path, sources, [], Open) { Art = () => art.Value, Inside = inside.GetValueOrDefault };

        IEnumerable<Item> Open()
        {
            foreach (var thing in parcel.Make(art.Value))
            {
                inside[thing] = inside.Count == 0 ? parcel.Path : $"{parcel.Path}/{inside.Count}";
                if (thing is SceneObject tree) Author(tree);
            }

            return [.. inside.Select(entry => new Item(entry.Value, () => entry.Key))];
        }
    }

    /// <summary>The levels and rules of the scene's own game, or what lies beside it.</summary>
    private static string[] SourcesOf(string file)
    {
        var home = Home().Match(file.Replace('\\', '/')).Value;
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
            Author(scene);
        }
        catch (ArgumentException error)
        {
            throw new ArgumentException($"{path}: {error.Message}", error);
        }

        return scene;
    }

    private static void Author(SceneObject tree)
    {
        foreach (var part in tree.GetAllBelow<Component>(true).OrderBy(part => TypeShape.Of(part.GetType()).Order)) part.Author();
    }

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
