namespace ContentBuilder;

/// <summary>Scripts by their names, for games that are opened without the client's own scripts.</summary>
internal static class ScriptShelf
{
    private static readonly string[] Files = [.. Directory.GetFiles("content/Scripts", "*.lua").Order(StringComparer.Ordinal)];

    public static readonly Shelf Scripts = new("scripts", Files, [typeof(TextAsset)], () =>
        from file in Files
        let name = Path.GetFileNameWithoutExtension(file)
        select new Item("scripts/" + name, () => new TextAsset(File.ReadAllBytes(file)) { Name = name }));
}
