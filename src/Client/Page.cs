namespace Client;

/// <summary>
/// Something that can be opened by name: a gallery, a game, a battle. The command line, the home screen and the tests read the same list.
/// A class derived from this one, without constructor arguments, is in it by itself.
/// </summary>
public abstract class Page
{
    private static readonly Lazy<IReadOnlyList<Page>> Known = new(() =>
    [
        .. typeof(Page).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Page)) && !type.IsAbstract && type.GetConstructor([]) != null)
            .Select(type => (Page)Activator.CreateInstance(type)!)
            .OrderBy(page => page.Group).ThenBy(page => page.Name, StringComparer.Ordinal),
    ]);

    public static IReadOnlyList<Page> All => Known.Value;

    /// <summary>One word, as typed after --open.</summary>
    public abstract string Name { get; }

    public virtual string Group => "gallery";

    /// <summary>What one sees there, in a few words.</summary>
    public abstract string About { get; }

    /// <summary>How the home screen shows it; without one it gets a tile that is made from its name.</summary>
    public virtual Tile? Tile => null;

    /// <summary>It needs the script environment for itself: the client's own scripts end before, and begin anew after it.</summary>
    public virtual bool RunsScripts => false;

    /// <summary>
    /// What a person would do there, by name: "win" and "lose" for games, "try" for galleries. Tests run them without a window.
    /// A player throws when it does not reach what it wants.
    /// </summary>
    public virtual IReadOnlyDictionary<string, Action<Stage>> Players => new Dictionary<string, Action<Stage>>();

    /// <summary>Fills a new world.</summary>
    public abstract void Build(World world, int level);

    public static Page? Find(string name) => All.FirstOrDefault(page => page.Name == name);
}

/// <param name="Name">A word or two.</param>
/// <param name="Toy">The name of a portrait.</param>
/// <param name="Color">Of the ground behind it, as in "skin/tile/orange".</param>
/// <param name="Kind">The tab of the toy box that it stands under: Run, Think, Aim, Draw, Grow or Tumble.</param>
public sealed record Tile(string Name, string Toy, string Color, string? Kind = null);
