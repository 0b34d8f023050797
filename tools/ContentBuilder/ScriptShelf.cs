using Engine.Lua;

namespace ContentBuilder;

/// <summary>All scripts by their names: those of the client, and those that lie beside the games they belong to.</summary>
internal static class ScriptShelf
{
    private const string Client = "content/Scripts", Games = "games";

    /// <summary>
    /// A client's script is named by its path, as in "screens.home". A game's own is named as the game, and others beside it
    /// come after that name, as in "catch.basket".
    /// </summary>
    public static readonly (string Name, string File)[] Files =
    [
        .. In(Client),
        .. from script in In(Games)
           let game = script.Name.Split('.')[0]
           select (script.Name == $"{game}.{game}" ? game : script.Name, script.File),
    ];

    /// <summary>For games that are opened without the client's own scripts.</summary>
    public static readonly Shelf Scripts = new("scripts", new Batch(() => Workshop.KeyOfFiles(Files.Select(script => script.File)), MakeAll));

    public static TextAsset Read((string Name, string File) script) => new(File.ReadAllBytes(script.File)) { Name = script.Name };

    /// <summary>Players would see their start end at one that is no Lua.</summary>
    private static IEnumerable<Item> MakeAll()
    {
        var lua = new LuaRuntime();
        return from script in Files select new Item("scripts/" + script.Name, () =>
        {
            var text = Read(script);
            try
            {
                lua.Check(text.Bytes, script.Name);
            }
            catch (LuaException error)
            {
                throw new ArgumentException(error.Message);
            }

            return text;
        });
    }

    private static IEnumerable<(string Name, string File)> In(string folder) =>
        from file in Directory.GetFiles(folder, "*.lua", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        select (LuaRuntime.ModuleOf(folder, file), file);
}
