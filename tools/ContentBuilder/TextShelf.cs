namespace ContentBuilder;

/// <summary>
/// Texts and settings that the client needs before its scripts run, and the tables and layouts that games read. Those of a game lie in
/// its folder "Texts", under the path by which it asks for them: "games/hoops/Texts/hoops/lv1.json" is "hoops/lv1.json".
/// </summary>
internal static class TextShelf
{
    private const string Client = "content/Texts", Games = "games";

    private static readonly (string Path, string File)[] Files =
    [
        // The client knows its own without their ending.
        .. In(Client).Select(text => (Path.ChangeExtension(text.Path, null), text.File)),
        .. Directory.GetDirectories(Games).Select(game => Path.Combine(game, "Texts")).Where(Directory.Exists).Order(StringComparer.Ordinal).SelectMany(In),
    ];

    public static readonly Shelf Texts = new("texts", new Batch(() => Workshop.KeyOfFiles(Files.Select(text => text.File)), () =>
        from text in Files select new Item(text.Path,
            () => new TextAsset(File.ReadAllBytes(text.File)) { Name = Path.GetFileNameWithoutExtension(text.File) })));

    private static IEnumerable<(string Path, string File)> In(string folder) =>
        from file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        select (Path.GetRelativePath(folder, file).Replace('\\', '/'), file);
}
