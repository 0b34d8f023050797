using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Engine;

/// <summary>
/// The wall round the player's files: <see cref="File"/> for the folders of the client, and for no others. All code that scripts can call
/// or replace uses it in place of the system's. It belongs to the engine because no script can replace anything here.
/// </summary>
[NotForScripts]
public static class OwnFile
{
    /// <summary>The one file of the system that may be read: it only tells how much memory there is.</summary>
    private const string MemoryReport = "/proc/meminfo";

    /// <summary>Those of every device of the program; nearly always there is one.</summary>
    private static Folders[] known = [];

    public static bool MayRead([NotNullWhen(true)] string? path) =>
        path == MemoryReport || path is not null && Array.FindLast(known, folders => folders.Holds(path)) is not null;

    public static bool MayWrite(string path) => Array.FindLast(known, folders => folders.HoldsForWriting(path)) is not null;

    public static bool Exists([NotNullWhen(true)] string? path) => MayRead(path) && File.Exists(path);

    public static byte[] ReadAllBytes(string path)
    {
        var own = Read(path);
        return WholeFile.Read(() => File.ReadAllBytes(own));
    }

    public static string ReadAllText(string path)
    {
        var own = Read(path);
        return WholeFile.Read(() => File.ReadAllText(own));
    }

    public static IEnumerable<string> ReadLines(string path) => File.ReadLines(Read(path));

    public static FileStream OpenRead(string path) => File.OpenRead(Read(path));

    public static FileStream Create(string path) => File.Create(Write(path));

    /// <param name="buffer">0 writes everything at once.</param>
    public static FileStream Open(string path, FileMode mode, FileAccess access, FileShare share, int buffer = 4096) =>
        new(mode == FileMode.Open && access == FileAccess.Read ? Read(path) : Write(path), mode, access, share, buffer);

    public static StreamReader OpenText(string path) => new(OpenRead(path));

    public static void Delete(string path) => File.Delete(Write(path));

    public static void Copy(string from, string to, bool overwrite = false) => File.Copy(Read(from), Write(to), overwrite);

    public static void Move(string from, string to, bool overwrite = false) => WholeFile.Move(Write(from), Write(to), overwrite);

    public static long Length(string path) => new FileInfo(Read(path)).Length;

    public static DateTime GetLastWriteTime(string path) => File.GetLastWriteTime(Read(path));

    /// <summary>
    /// Replaces a file as a whole: whatever happens meanwhile, the old or the new content is there. Several threads and programs may do so
    /// at once.
    /// </summary>
    public static void Replace(string path, byte[] content) => WholeFile.Write(Write(path), content);

    public static void Replace(string path, string? text) => Replace(path, Encoding.UTF8.GetBytes(text ?? ""));

    /// <inheritdoc cref="WholeFile.Write(string, Action{FileStream}, string, bool)"/>
    public static void Replace(string path, Action<FileStream> write, bool isOneOfMany = false) =>
        WholeFile.Write(Write(path), write, isOneOfMany: isOneOfMany);

    /// <summary>The same for a file to which other programs may add: nobody changes it between the look at it and the new content.</summary>
    /// <param name="make">Null leaves it as it is.</param>
    public static void Replace(string path, Func<byte[]?> make) => WholeFile.Change(Write(path), make);

    /// <exception cref="UnauthorizedAccessException">It belongs to somebody else.</exception>
    internal static string Read(string path) =>
        MayRead(path) ? path : throw new UnauthorizedAccessException($"{path} lies outside the client's folders");

    internal static string Write(string path) =>
        MayWrite(path) ? path : throw new UnauthorizedAccessException($"{path} lies outside the folders that the client writes to");

    /// <inheritdoc cref="Write"/>
    internal static string Clear(string path) => Array.FindLast(known, folders => folders.HoldsForDeletion(path)) is not null
        ? path : throw new UnauthorizedAccessException($"{path} holds more than what the client may delete");

    /// <summary>Opens the folders of a device.</summary>
    internal static void Open(Folders folders)
    {
        for (var old = known; !old.Contains(folders) && Interlocked.CompareExchange(ref known, [.. old, folders], old) != old;) old = known;
    }
}

/// <summary><see cref="Directory"/> in the same way.</summary>
[NotForScripts]
public static class OwnFolder
{
    public static bool Exists([NotNullWhen(true)] string? path) => OwnFile.MayRead(path) && Directory.Exists(path);

    public static DirectoryInfo CreateDirectory(string path) => Directory.CreateDirectory(OwnFile.Write(path));

    public static string[] GetFiles(string path, string pattern = "*", SearchOption option = SearchOption.TopDirectoryOnly) =>
        Directory.GetFiles(OwnFile.Read(path), Plain(pattern), option);

    public static IEnumerable<string> EnumerateFiles(string path, string pattern = "*",
        SearchOption option = SearchOption.TopDirectoryOnly) =>
        Directory.EnumerateFiles(OwnFile.Read(path), Plain(pattern), option);

    public static string[] GetDirectories(string path, string pattern = "*", SearchOption option = SearchOption.TopDirectoryOnly) =>
        Directory.GetDirectories(OwnFile.Read(path), Plain(pattern), option);

    public static DirectoryInfo Open(string path) => new(OwnFile.Write(path));

    public static void Delete(string path, bool recursive) => Directory.Delete(OwnFile.Clear(path), recursive);

    /// <summary>A pattern may begin with a path, and so lead elsewhere.</summary>
    private static string Plain(string pattern) =>
        pattern.IndexOfAny(['/', '\\']) < 0 ? pattern : throw new UnauthorizedAccessException($"{pattern} is no plain pattern");
}
