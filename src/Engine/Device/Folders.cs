namespace Engine;

/// <summary>Where files live. Everything the program writes lies below one data folder.</summary>
/// <param name="Shipped">Came with the program; only read.</param>
/// <param name="Data">The user's folder: preferences and what else must last.</param>
public sealed record Folders(string Shipped, string Data)
{
    private static readonly Lazy<Folders> Usual = new(FindUsual);
    private static readonly Lazy<string> Temporary = new(MakeTemporary);
    private static int temporaryCount;

    /// <summary>Downloads, saves and logs of the game.</summary>
    public string Persistent { get; init; } = Path.Combine(Data, "persistent");

    /// <summary>May be emptied at any time.</summary>
    public string Cache { get; init; } = Path.Combine(Data, "cache");

    /// <summary>
    /// Art and sample content as the ContentBuilder wrote them: beside the program, or further up while it is being developed.
    /// </summary>
    public string? Content { get; init; } = FindContent(Shipped);

    /// <summary>What the engine remembers for itself. Nobody else reads or writes there.</summary>
    [NotForScripts]
    public string Own => Path.Combine(Data, "own");

    /// <summary>Why these stand in for the user's own, which cannot be used: what is written ends with the program.</summary>
    [NotForScripts]
    public Exception? Trouble { get; private init; }

    /// <summary>Whether a file may be read: it came with the program, or belongs to the player's copy of the client.</summary>
    public bool Holds(string path) => !IsOwn(path) && (IsBelow(path, [Data, Persistent, Cache])
        // Data that lie beside the program would pass for a part of it, named in other letters.
        || (IsBelow(path, [Shipped, Content ?? Shipped]) && !IsBelow(path, [Data, Persistent, Cache], StringComparison.OrdinalIgnoreCase)));

    /// <summary>Whether a file may be written. What came with the program never is, also where the program lies among the data.</summary>
    public bool HoldsForWriting(string path) => !IsOwn(path) && Array.Exists([Data, Persistent, Cache],
        root => IsBelow(path, [root]) && !(IsBelow(Shipped, [root]) && IsBelow(path, [Shipped], StringComparison.OrdinalIgnoreCase)));

    /// <summary>Whether a folder may be deleted with all that is in it.</summary>
    public bool HoldsForDeletion(string path) => HoldsForWriting(path)
        && !IsBelow(Own, [path], StringComparison.OrdinalIgnoreCase) && !IsBelow(Shipped, [path], StringComparison.OrdinalIgnoreCase);

    public static Folders Default => Usual.Value;

    /// <summary>With the data where the player wants them.</summary>
    [NotForScripts]
    public static Folders At(string data)
    {
        try
        {
            MakePrivate(data);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Whoever writes there tells it.
        }

        return Beside(data);
    }

    /// <summary>A data folder of its own for each caller, which goes with the program.</summary>
    public static Folders CreateTemporary() =>
        new(AppContext.BaseDirectory, Path.Combine(Temporary.Value, $"{Interlocked.Increment(ref temporaryCount)}"));

    /// <summary>Many systems find the same folder whatever the case of its letters.</summary>
    private bool IsOwn(string path) => IsBelow(path, [Own], StringComparison.OrdinalIgnoreCase);

    /// <summary>Where it is a root itself, it counts as well.</summary>
    private static bool IsBelow(string path, ReadOnlySpan<string> roots, StringComparison letters = StringComparison.Ordinal)
    {
        // No file is called so, and the system fails when it is asked.
        if (path == "" || path.Contains('\0')) return false;
        string? full = null;
        foreach (var root in roots)
        {
            if (IsElsewhere(path, root)) continue;
            full ??= Path.GetFullPath(path);
            var start = Path.TrimEndingDirectorySeparator(Path.GetFullPath(root));
            // Behind a colon Windows finds other ways into the same folder.
            if (!full.StartsWith(start, letters) || full.AsSpan(start.Length).Contains(':')) continue;
            if (full.Length == start.Length || full[start.Length] == Path.DirectorySeparatorChar) return true;
        }

        return false;
    }

    /// <summary>
    /// On another machine than the root. Windows would ask that for the whole path of its file, and show it whose the question is, with a proof
    /// of his password.
    /// </summary>
    private static bool IsElsewhere(string path, string root) => path is ['/' or '\\', '/' or '\\', ..]
        && !string.Equals(Path.GetPathRoot(path), Path.GetPathRoot(root), StringComparison.OrdinalIgnoreCase);

    /// <summary>With the user's own place for such files. Without one nothing lasts, but everything runs.</summary>
    private static Folders FindUsual()
    {
        try
        {
            var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
            if (home == "") throw new DirectoryNotFoundException("This user has no folder for settings.");
            // It may be there, and closed to this user.
            return Beside(MakePrivate(Path.Combine(home, "toy-camp")));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"Settings will end with the program: {error.Message}");
            return CreateTemporary() with { Trouble = error };
        }
    }

    /// <summary>A link could hide that the data lie in the program's own folder, or that folder among them.</summary>
    private static Folders Beside(string data) => new(WithoutLinks(AppContext.BaseDirectory), WithoutLinks(Path.GetFullPath(data)));

    private static string WithoutLinks(string path)
    {
        if (Path.GetDirectoryName(path) is not { } parent) return path;
        var place = Path.Combine(WithoutLinks(parent), Path.GetFileName(path));
        try
        {
            return Directory.Exists(place) && Directory.ResolveLinkTarget(place, true) is { } target ? WithoutLinks(target.FullName) : place;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Some may use a folder, but not look at what it is.
            return place;
        }
    }

    /// <summary>Logins and messages lie there, which other users of the machine must not read.</summary>
    private static string MakePrivate(string folder)
    {
        if (!OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        return folder;
    }

    private static string MakeTemporary()
    {
        string folder;
        try
        {
            folder = Directory.CreateTempSubdirectory("toy-camp-").FullName;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"The game finds no folder that it may write to, not even {Path.GetTempPath()}.", error);
        }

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
        // Scripts can make such folders, too.
        if (IsElsewhere(shipped, AppContext.BaseDirectory)) return null;
        // Whatever lies openly among the temporary files belongs to somebody else.
        var open = WithoutLinks(Path.TrimEndingDirectorySeparator(Path.GetTempPath()));
        for (var place = new DirectoryInfo(shipped); place is not null && place.FullName != open; place = place.Parent)
            if (File.Exists(Path.Combine(place.FullName, "content", BundleManifest.FileName)))
                return Path.Combine(place.FullName, "content");
        return null;
    }
}
