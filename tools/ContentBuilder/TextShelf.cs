namespace ContentBuilder;

/// <summary>
/// Texts and settings that the client needs before its scripts run, and the tables and layouts that games read. Those of a game lie in
/// its folder "Texts", under the path by which it asks for them: "games/hoops/Texts/hoops/lv1.json" is "hoops/lv1.json". Each is a bundle, as
/// levels are: whoever opens the game by bundles finds it, too.
/// </summary>
internal static class TextShelf
{
    // The client knows its own without their ending.
    public static IEnumerable<Shelf> All =>
    [
        Pack("texts", [.. In("content/Texts").Select(text => (Path.ChangeExtension(text.Path, null), text.File))]),
        .. from game in Directory.GetDirectories("games").Order(StringComparer.Ordinal)
           let folder = Path.Combine(game, "Texts")
           where Directory.Exists(folder)
           from text in In(folder)
           select Pack(text.Path, text) with { UsesArt = true, Game = Path.GetFileName(game) },
    ];

    private static Shelf Pack(string name, params (string Path, string File)[] texts) =>
        new(name, new Batch(() => Workshop.KeyOfFiles(texts.Select(text => text.File)), () =>
            from text in texts select new Item(text.Path,
                () => new TextAsset(File.ReadAllBytes(text.File)) { Name = Path.GetFileNameWithoutExtension(text.File) })));

    private static IEnumerable<(string Path, string File)> In(string folder) =>
        from file in Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        select (Path.GetRelativePath(folder, file).Replace('\\', '/'), file);
}
