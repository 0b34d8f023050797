using ICSharpCode.SharpZipLib.Zip;

namespace Zuz.Script;

/// <summary>Writes archives. Files may be packed while somebody still writes to them, as logs are.</summary>
public partial class Utility
{
    private const int CopyBuffer = 4096;
    private const int NameIsUtf8 = 1 << 11;

    /// <summary>Packs some files; those that do not exist are left out.</summary>
    /// <param name="fileList">Paths below <paramref name="rootDirPath"/>.</param>
    /// <param name="zipLevel">0 to 9, the smallest.</param>
    public static void CreateZip(string outPathName, string? password, string rootDirPath, string[] fileList, int zipLevel,
        FileAccess access = FileAccess.Read, FileShare share = FileShare.ReadWrite)
    {
        WriteArchive(outPathName, password, zipLevel, archive =>
        {
            var buffer = new byte[CopyBuffer];
            foreach (var file in fileList) CompressFile(rootDirPath, archive, buffer, file, access, share);
        });
    }

    public static void CompressFile(string rootDirPath, ZipOutputStream zipStream, byte[] buffer, string filePath,
        FileAccess access = FileAccess.Read, FileShare share = FileShare.ReadWrite)
    {
        var source = Path.Combine(rootDirPath, filePath);
        if (FileIsExist(source)) AddFile(zipStream, source, filePath, buffer, access, share, NameIsUtf8);
    }

    /// <summary>Packs a folder with all that is below it.</summary>
    public static void CreateZip(string outPathName, string? password, string folderName, int zipLevel, FileAccess access = FileAccess.Read,
        FileShare share = FileShare.ReadWrite)
    {
        if (!IsOwn(folderName + "/")) throw new UnauthorizedAccessException($"{folderName} lies outside the client's folders");
        var folder = Path.TrimEndingDirectorySeparator(folderName);
        WriteArchive(outPathName, password, zipLevel, archive => CompressFolder(folder, archive, folder.Length + 1, access, share));
    }

    /// <param name="folderOffset">How many letters of each path its name in the archive leaves out.</param>
    public static void CompressFolder(string path, ZipOutputStream zipStream, int folderOffset, FileAccess access = FileAccess.Read,
        FileShare share = FileShare.ReadWrite)
    {
        if (!IsOwn(path + "/")) return;
        var buffer = new byte[CopyBuffer];
        foreach (var file in Directory.GetFiles(path)) AddFile(zipStream, file, file[folderOffset..], buffer, access, share);
        foreach (var folder in Directory.GetDirectories(path)) CompressFolder(folder, zipStream, folderOffset);
    }

    private static void WriteArchive(string path, string? password, int level, Action<ZipOutputStream> fill) => File.Replace(path, file =>
    {
        using var archive = new Archive(file, path) { IsStreamOwner = false, Password = string.IsNullOrEmpty(password) ? null : password };
        archive.SetLevel(Math.Clamp(level, -1, 9));
        fill(archive);
    });

    private static void AddFile(ZipOutputStream archive, string source, string name, byte[] buffer, FileAccess access, FileShare share,
        int flags = 0)
    {
        if (archive is Archive made && made.Leaves(Path.GetFullPath(source))) return;
        using var file = File.Open(source, FileMode.Open, access, share);
        // What is written to it from now on is not part of what was promised.
        var left = file.Length;
        var entry = new ZipEntry(ZipEntry.CleanName(name)) { DateTime = File.GetLastWriteTime(source), Size = left };
        if (flags != 0) entry.Flags = flags;
        archive.PutNextEntry(entry);
        while (left > 0 && file.Read(buffer, 0, (int)Math.Min(buffer.Length, left)) is > 0 and var count)
        {
            archive.Write(buffer, 0, count);
            left -= count;
        }

        archive.CloseEntry();
    }

    /// <summary>Leaves itself out, and the one whose place it takes, as they mostly lie in the folder that is packed.</summary>
    private sealed class Archive(FileStream file, string path) : ZipOutputStream(file)
    {
        public bool Leaves(string source) => source == file.Name || source == Path.GetFullPath(path);
    }
}
