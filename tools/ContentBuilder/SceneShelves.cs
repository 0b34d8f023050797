/*
 * Finds by reflection the static methods marked as scenes or as lists of parcels, and makes a
 * shelf for each scene and each parcel. A scene is built only when its item is made. A list of
 * parcels is called as soon as the shelves are enumerated, but a parcel's things are made when its
 * batch opens. Trees go through Author, except what a scene method returns by itself.
 */
using System.Reflection;
using System.Text.RegularExpressions;
using Content;

namespace ContentBuilder;

/// <summary>The scenes and parcels of content/, each in a bundle of its own.</summary>
internal static partial class SceneShelves
{
    private static readonly Code Maker = new(typeof(Storing), typeof(SceneShelves), typeof(AssetStore));

    public static IEnumerable<Shelf> All => Scenes.Concat(Parcels).OrderBy(shelf => shelf.Name, StringComparer.Ordinal);

    /// <summary>
    /// Without a path of its own a scene is named after its method: BigRoom gives "scenes/big
    /// room".
    /// </summary>
    private static IEnumerable<Shelf> Scenes =>
        from type in typeof(SceneAttribute).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let scene = method.GetCustomAttribute<SceneAttribute>()
        where scene != null
        let path = scene.Path ?? "scenes/" + Capital().Replace(method.Name, " $0").Trim().ToLowerInvariant()
        select new Shelf(path, new Batch(() => Maker.With(method), art => [new(path, () => Make(path, method, art!))])) { UsesArt = true,
            Game = GameOf(scene.File) };

    private static IEnumerable<Shelf> Parcels =>
        from type in typeof(SceneAttribute).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let mark = method.GetCustomAttribute<ParcelsAttribute>()
        where mark != null
        from parcel in (IEnumerable<Parcel>)method.Invoke(null, null)!
        select Pack(parcel, method) with { Game = GameOf(mark.File) };

    /// <param name="list">Where it comes from, and so all that it could hold.</param>
    private static Shelf Pack(Parcel parcel, MethodInfo list)
    {
        // What lies in a parcel besides its first thing is linked like anything else.
        var inside = new Dictionary<EngineObject, string>();
        return new(parcel.Path, new Batch(() => Maker.With(list), Open)) { UsesArt = true, Inside = inside.GetValueOrDefault };

        IEnumerable<Item> Open(AssetStore? art)
        {
            foreach (var thing in parcel.Make(art!))
            {
                // The count is read before the thing is added: the first gets the parcel's own
                // path, the second that path with /1. Inside looks into this same dictionary, so
                // it knows them only once Open has run.
                inside[thing] = inside.Count == 0 ? parcel.Path : $"{parcel.Path}/{inside.Count}";
                if (thing is SceneObject tree) Author(tree);
            }

            return [.. inside.Select(entry => new Item(entry.Value, () => entry.Key))];
        }
    }

    private static string? GameOf(string file) => Folder().Match(file) is { Success: true } found ? found.Groups[1].Value : null;

    private static EngineObject Make(string path, MethodInfo method, AssetStore art)
    {
        if (method.ReturnType != typeof(void)) return method.CreateDelegate<Func<EngineObject>>()();
        var scene = new SceneObject(path[(path.LastIndexOf('/') + 1)..]);
        try
        {
            // A delegate lets an ArgumentException through as it is; Invoke would wrap it, and the
            // catch below would miss it.
            method.CreateDelegate<Action<Place>>()(new(scene, art));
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
        // OrderBy takes in all components before the first Author call, so the order is settled by
        // then.
        foreach (var part in tree.GetAllBelow<Component>(true).OrderBy(part => TypeShape.Of(part.GetType()).Order)) part.Author();
    }

    /// <summary>
    /// Read from the right, so the last such folder counts: /games/kit/games/hoops/A.cs gives
    /// hoops.
    /// </summary>
    [GeneratedRegex(@"[/\\]games[/\\]([^/\\]+)[/\\]", RegexOptions.RightToLeft)]
    private static partial Regex Folder();

    [GeneratedRegex("[A-Z]")]
    private static partial Regex Capital();
}
