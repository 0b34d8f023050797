/*
 * Packs files and folders into a zip and unpacks zips into a folder. Zip builds the archive in
 * memory through ZipFile and the recursive ZipDirectory and writes it out only when they succeed.
 * The UnzipFile forms all lead to Unpack, which puts each name through Below before writing. A
 * callback can leave entries out, and hears the result at the end. Errors while packing or
 * unpacking are logged and become false.
 */
using ICSharpCode.SharpZipLib.Zip;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;

/// <summary>Packs files and folders, and unpacks them again.</summary>
public static class ZipHelper
{
    public interface ZipCallback
    {
        /// <summary>False leaves it out, a folder with all that is in it.</summary>
        bool OnPreZip(ZipEntry _entry);

        void OnPostZip(ZipEntry _entry);

        void OnFinished(bool _result);
    }

    public interface UnzipCallback
    {
        /// <summary>
        /// False skips this entry alone. The files of a skipped folder are asked about one by one,
        /// unlike in packing.
        /// </summary>
        bool OnPreUnzip(ZipEntry _entry);

        /// <summary>
        /// Called for files only, not for folders.
        /// </summary>
        void OnPostUnzip(ZipEntry _entry);

        void OnFinished(bool _result);
    }

    public static bool Zip(string[]? pFileOrDirArray, string pZipFilePath, string? pPassword = null, ZipCallback? pCB = null, int pZipLevel = 6,
        bool recordTime = true)
    {
        var isPacked = false;
        if (pFileOrDirArray is not null && !string.IsNullOrEmpty(pZipFilePath))
        {
            // In memory, so nothing is written to pZipFilePath when packing fails.
            var packed = new MemoryStream();
            using (var archive = new ZipOutputStream(packed) { Password = pPassword })
            {
                archive.SetLevel(pZipLevel);
                // Stops at the first failure. A path that is neither file nor folder fails, while
                // an empty array succeeds with an empty archive.
                isPacked = Array.TrueForAll(pFileOrDirArray, path => Directory.Exists(path)
                    ? ZipDirectory(path, "", archive, pCB, recordTime)
                    : File.Exists(path) && ZipFile(path, "", archive, pCB, recordTime));
            }

            // Only after the using block has ended, because closing the stream writes the zip's
            // directory of entries.
            isPacked = isPacked && Write(pZipFilePath, packed.ToArray());
        }

        pCB?.OnFinished(isPacked);
        return isPacked;
    }

    public static bool ZipFile(string pFileName, string pParentPath, ZipOutputStream pZipOutputStream, ZipCallback? pCB = null, bool recordTime = true)
    {
        try
        {
            var entry = Entry(pParentPath + Path.GetFileName(pFileName), recordTime);
            // Leaving a file out is no failure.
            if (pCB?.OnPreZip(entry) == false) return true;
            // Read before the entry is opened, so an unreadable file leaves no half-written entry
            // behind.
            var bytes = File.ReadAllBytes(pFileName);
            entry.Size = bytes.Length;
            pZipOutputStream.PutNextEntry(entry);
            pZipOutputStream.Write(bytes);
            pZipOutputStream.CloseEntry();
            pCB?.OnPostZip(entry);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"[ZipUtility.ZipFile]: {error}");
            return false;
        }
    }

    public static bool ZipDirectory(string pDirPath, string pParentPath, ZipOutputStream pZipOutputStream, ZipCallback? pCB = null, bool recordTime = true)
    {
        try
        {
            // The trailing slash marks the entry as a folder and lets ZipFile simply append the
            // file name: folder c inside "b/" becomes "b/c/", and its file x becomes "b/c/x".
            var name = Path.Combine(pParentPath, GetDirName(pDirPath)).Replace('\\', '/');
            var entry = Entry(name, recordTime);
            if (pCB?.OnPreZip(entry) == false) return true;
            // The folder gets an entry without data, so that empty folders come back too.
            pZipOutputStream.PutNextEntry(entry);
            pZipOutputStream.CloseEntry();
            foreach (var file in Directory.GetFiles(pDirPath)) ZipFile(file, name, pZipOutputStream, pCB, recordTime);
            if (!Array.TrueForAll(Directory.GetDirectories(pDirPath), folder => ZipDirectory(folder, name, pZipOutputStream, pCB, recordTime))) return false;
            // Comes after all that the folder holds.
            pCB?.OnPostZip(entry);
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"[ZipDirectory]: {error}");
            return false;
        }
    }

    /// <summary>"b/" for /a/b; empty when there is no such folder.</summary>
    public static string GetDirName(string pPath) => Directory.Exists(pPath) ? Path.GetFileName(Path.TrimEndingDirectorySeparator(pPath.Replace('\\', '/')))
        + "/" : "";

    public static bool UnzipFile(string pZipFilePath, string pOutPath, string? pPassword = null, UnzipCallback? pCB = null)
    {
        using var file = string.IsNullOrEmpty(pZipFilePath) ? null : File.OpenRead(pZipFilePath);
        return UnzipFile(file, pOutPath, pPassword, pCB);
    }

    public static bool UnzipFile(byte[]? pFileBytes, string pOutPath, string? pPassword = null, UnzipCallback? pCB = null) =>
        UnzipFile(pFileBytes is null ? null : new MemoryStream(pFileBytes), pOutPath, pPassword, pCB);

    /// <summary>What was unpacked before an error stays. A name that leads out of the folder is an error.</summary>
    public static bool UnzipFile(Stream? pInputStream, string pOutPath, string? pPassword = null, UnzipCallback? pCB = null)
    {
        // A missing stream or folder gives false, and the callback still hears of it.
        var isUnpacked = pInputStream is not null && !string.IsNullOrEmpty(pOutPath) && Unpack(pInputStream, pOutPath, pPassword, pCB);
        pCB?.OnFinished(isUnpacked);
        return isUnpacked;
    }

    private static bool Unpack(Stream packed, string home, string? password, UnzipCallback? heard)
    {
        try
        {
            Directory.CreateDirectory(home);
            // Disposing of the archive also closes the stream it reads, the caller's own included.
            using var archive = new ZipInputStream(packed) { Password = string.IsNullOrEmpty(password) ? null : password };
            while (archive.GetNextEntry() is { } entry)
            {
                // GetNextEntry passes over the data of an entry that was not read.
                if (entry.Name == "" || heard?.OnPreUnzip(entry) == false) continue;
                var target = Below(home, entry.Name) ?? throw new InvalidDataException($"{entry.Name} lies outside {home}");
                if (entry.IsDirectory)
                {
                    Directory.CreateDirectory(target);
                    continue;
                }

                File.Replace(target, archive.CopyTo, isOneOfMany: true);
                heard?.OnPostUnzip(entry);
            }

            return true;
        }
        catch (Exception error)
        {
            Log.Error($"[UnzipFile]: {error}");
            return false;
        }
    }

    private static bool Write(string path, byte[] archive)
    {
        try
        {
            File.Replace(path, archive);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[Zip]: {error}");
            return false;
        }
    }

    /// <summary>Null for what does not lie in that folder.</summary>
    internal static string? Below(string home, string name)
    {
        // An absolute name replaces home here and then fails the test below. GetFullPath resolves
        // "..", so the comparison sees the real target.
        var whole = Path.GetFullPath(Path.Combine(home, name));
        // The separator at the end matters: without it, "/data/up2/x" would seem to lie in
        // "/data/up". The folder itself gives null as well.
        var root = Path.TrimEndingDirectorySeparator(Path.GetFullPath(home))
            + Path.DirectorySeparatorChar;
        return whole.StartsWith(root, StringComparison.Ordinal) ? whole : null;
    }

    /// <summary>
    /// The time is that of packing, not the file's own. Without recordTime it is a fixed value, so
    /// two runs over the same files do not differ in it.
    /// </summary>
    private static ZipEntry Entry(string name, bool recordTime) => new(name) { DateTime = recordTime ? DateTime.Now : default };
}
