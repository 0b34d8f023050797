namespace ContentBuilder;

/// <summary>Texts and settings that the client needs before its scripts run.</summary>
internal static class TextShelf
{
    private const string Folder = "content/Texts";
    private static readonly string[] Files = [.. Directory.GetFiles(Folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal)];

    public static readonly Shelf Texts = new("texts", new Batch(() => Workshop.KeyOfFiles(Files), () => Files.Select(file => new Item(NameOf(file), () => new TextAsset(File.ReadAllBytes(file))))));

    private static string NameOf(string file) => Path.ChangeExtension(Path.GetRelativePath(Folder, file), null).Replace('\\', '/');
}
