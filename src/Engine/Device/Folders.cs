namespace Engine;

/// <summary>Where files live. Everything the program writes lies below one data folder.</summary>
/// <param name="Shipped">Came with the program; only read.</param>
/// <param name="Data">The user's folder: preferences and what else must last.</param>
public sealed record Folders(string Shipped, string Data)
{
    /// <summary>Downloads, saves and logs of the game.</summary>
    public string Persistent { get; init; } = Path.Combine(Data, "persistent");

    /// <summary>May be emptied at any time.</summary>
    public string Cache { get; init; } = Path.Combine(Data, "cache");

    /// <summary>Art and sample content as the ContentBuilder wrote them: beside the program, or further up while it is being developed.</summary>
    public string? Content { get; init; } = FindContent(Shipped);

    /// <summary>Whether a path lies below one of them; scripts may touch no other files.</summary>
    public bool Holds(string path)
    {
        if (path == "") return false;
        var full = Path.GetFullPath(path);
        return IsBelow(Shipped) || (Content is not null && IsBelow(Content)) || IsBelow(Data) || IsBelow(Persistent) || IsBelow(Cache);

        bool IsBelow(string folder) =>
            full.StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal);
    }

    public static Folders Default { get; } = new(
        AppContext.BaseDirectory,
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "toy-camp"));

    private static readonly Lazy<string> temporary = new(MakeTemporary);
    private static int temporaryCount;

    /// <summary>A data folder of its own for each caller, which goes with the program.</summary>
    public static Folders CreateTemporary() =>
        new(AppContext.BaseDirectory, Path.Combine(temporary.Value, $"{Interlocked.Increment(ref temporaryCount)}"));

    private static string MakeTemporary()
    {
        var folder = Directory.CreateTempSubdirectory("toy-camp-").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) =>
        {
            try
            {
                Directory.Delete(folder, true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Something still writes there; the system empties the place some day.
            }
        };
        return folder;
    }

    private static string? FindContent(string shipped)
    {
        for (var place = new DirectoryInfo(shipped); place is not null; place = place.Parent)
            if (File.Exists(Path.Combine(place.FullName, "content", BundleManifest.FileName))) return Path.Combine(place.FullName, "content");
        return null;
    }
}
