using System.Buffers.Binary;
using ICSharpCode.SharpZipLib.Zip;
using Zuz.Base;

namespace Zuz.Script;

/// <summary>Unpacks archives. Scripts hear of the end with the texts "true" and "false".</summary>
public partial class Utility
{
    private const int Utf8 = 65001;
    private const int ZipBuffer = 2048;
    private const string Yes = "true", No = "false";

    /// <summary>Says in the head of a file that its length and sum stand behind it.</summary>
    private const int LengthsBehind = 8;

    /// <summary>What an archive may unpack to: so many bytes, and so many times its own length.</summary>
    private const long MostUnpacked = 64 << 20, MostPacking = 100;

    private static int zipCodePage = Utf8;

    /// <summary>How the names in archives are written, for all that are opened from now on.</summary>
    public static void SetZipDefaultCodePage(int codePage) => zipCodePage = codePage;

    /// <summary>Opens an archive for <see cref="DecompressFile"/>.</summary>
    internal static ZipInputStream OpenZip(Stream file, string? password = null)
    {
        var archive = new ZipInputStream(WithLengths(file), StringCodec.FromCodePage(zipCodePage));
        if (!string.IsNullOrEmpty(password)) archive.Password = password;
        return archive;
    }

    /// <summary>
    /// Servers send archives while they make them, with the length of each file behind it. Where a file is stored as it is, the reader
    /// would not find its end: its head gets what the list at the end of the archive says.
    /// </summary>
    private static Stream WithLengths(Stream file)
    {
        ZipEntry[] late = [];
        try
        {
            using var archive = new ZipFile(file, leaveOpen: true);
            late = [.. archive.Cast<ZipEntry>().Where(entry => entry is { CompressionMethod: CompressionMethod.Stored, IsCrypted: false }
                && (entry.Flags & LengthsBehind) != 0)];
        }
        catch (Exception error) when (error is ZipException or IOException or ArgumentException)
        {
            // The list was cut off or is damaged; the reader takes what there is.
        }

        file.Position = 0;
        if (late.Length == 0) return file;
        using var given = file;
        var whole = new MemoryStream();
        file.CopyTo(whole);
        foreach (var entry in late)
        {
            var head = whole.GetBuffer().AsSpan((int)entry.Offset);
            head[6] &= unchecked((byte)~LengthsBehind);
            BinaryPrimitives.WriteUInt32LittleEndian(head[14..], (uint)entry.Crc);
            BinaryPrimitives.WriteUInt32LittleEndian(head[18..], (uint)entry.CompressedSize);
            BinaryPrimitives.WriteUInt32LittleEndian(head[22..], (uint)entry.Size);
        }

        whole.Position = 0;
        return whole;
    }

    /// <summary>Writes every file of an archive below a folder. A name that leads out of it ends the work.</summary>
    /// <param name="zipedFilePath">Only names the archive.</param>
    public static bool DecompressFile(ZipInputStream zipInputStream, string zipedFilePath, string saveDirectoryPath)
    {
        try
        {
            var root = Path.TrimEndingDirectorySeparator(saveDirectoryPath) + "/";
            var buffer = new byte[ZipBuffer];
            var left = MostUnpacked + (File.Exists(zipedFilePath) ? File.Length(zipedFilePath) * MostPacking : 0);
            while (zipInputStream.GetNextEntry() is { } entry)
            {
                // Some programs for Windows write its own separators.
                var name = entry.Name.Replace('\\', '/');
                if (Path.GetFileName(name) == "")
                {
                    Log.Warn("decompressPath fileName is empty:" + name);
                    continue;
                }

                var target = BundlePath.Below(root, name) ?? throw new InvalidDataException($"{name} lies outside {root}");
                if (!Copy(zipInputStream, target, buffer, ref left)) return false;
            }

            return true;
        }
        catch (Exception error)
        {
            Log.Error($"DecompressFile Exception:{zipedFilePath}: {error.Message}");
            return false;
        }
    }

    public static void DecompressFileAsync(string zipedFilePath, string saveDirectoryPath, Action<string>? callback,
        string? password = null) =>
        Loading<string>.Start(MainThread.Instance.World, () => Decompress(zipedFilePath, saveDirectoryPath, password),
            result => callback?.Invoke(result!));

    /// <param name="callback">Takes the result and <paramref name="url"/>.</param>
    /// <param name="updateNewCaching">Hands the unpacked bundles over to the cache of downloaded ones.</param>
    public static void DecompressFileAndUpdateNewCachingAsync(
        string zipedFilePath,
        string saveDirectoryPath,
        Action<string, string?>? callback,
        string? url,
        bool updateNewCaching = false,
        bool deleteZipFile = false,
        bool deleteSaveDirPath = false,
        string? password = null)
    {
        var world = MainThread.Instance.World;
        Loading<string>.Start(world, Unpack, result =>
        {
            try
            {
                callback?.Invoke(result!, url);
            }
            finally
            {
                if (result == Yes) Loading<string>.Start(world, CleanUp);
            }
        });

        string Unpack()
        {
            var result = Decompress(zipedFilePath, saveDirectoryPath, password);
            if (updateNewCaching && result == Yes) UpdateNewCaching(saveDirectoryPath);
            return result;
        }

        string CleanUp()
        {
            if (deleteZipFile) Try("deleteZipFile", () => File.Delete(zipedFilePath));
            if (deleteSaveDirPath && Directory.Exists(saveDirectoryPath))
                Try("deleteSaveDirPath", () => Directory.Delete(saveDirectoryPath, true));
            return "";
        }
    }

    private static string Decompress(string zipedFilePath, string saveDirectoryPath, string? password)
    {
        if (!FileIsExist(zipedFilePath) || string.IsNullOrEmpty(saveDirectoryPath) || !File.MayWrite(saveDirectoryPath)) return No;
        try
        {
            SetZipDefaultCodePage(Utf8);
            using var archive = OpenZip(File.OpenRead(zipedFilePath), password);
            return DecompressFile(archive, zipedFilePath, saveDirectoryPath) ? Yes : No;
        }
        catch (Exception error)
        {
            Log.Error($"DecompressFile Error:{error}");
            return No;
        }
    }

    private static bool Copy(ZipInputStream from, string target, byte[] buffer, ref long left)
    {
        var most = left;
        try
        {
            File.Replace(target, to =>
            {
                while (from.Read(buffer, 0, buffer.Length) is > 0 and var count)
                {
                    if ((most -= count) < 0) throw new InvalidDataException("Nothing honest packs so well.");
                    to.Write(buffer, 0, count);
                }
            }, isOneOfMany: true);
            left = most;
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"DecompressFile read Exception:{target}: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Moves unpacked bundles to where the next one who needs them looks. What the archive says of itself counts for nothing:
    /// a bundle must be on the remote list, and its content must have the sum that stands there.
    /// </summary>
    private static void UpdateNewCaching(string folder)
    {
        var listPath = Path.Combine(folder, "files.txt");
        if (!File.Exists(listPath))
        {
            Log.Error("==DecompressFileAsync await UpdateNewCachingFiles files.txt not exist: " + listPath);
            return;
        }

        Try("update NewCaching", () =>
        {
            foreach (var name in hashCheck.Parse(File.ReadAllText(listPath), [])?.list?.Keys.ToArray() ?? [])
            {
                if (AssetBundleManager.hashRemote is not { } remote) return;
                if (remote.Entry(name) is null) Log.Warn($"==DecompressFileAsync unknown bundle: {name}");
                else if (BundlePath.Below(folder + "/", name) is { } unpacked) MoveToCache(name, unpacked, remote.GetCheckSum(name));
            }
        });
    }

    private static void MoveToCache(string name, string unpacked, long wanted)
    {
        if (!File.Exists(unpacked))
        {
            Log.Warn("==DecompressFileAsync 文件不存在:" + unpacked);
            return;
        }

        using var file = File.OpenRead(unpacked);
        if (!AssetBundleManager.IsSigned(file, name))
        {
            Log.Warn($"==DecompressFileAsync {name} has not the signed digest");
            return;
        }

        var sum = FileSum.Of(file);
        if (sum != wanted)
        {
            Log.Warn($"==DecompressFileAsync CRC不一致:{name}, {sum} <=> {wanted}");
            return;
        }

        var path = BgDownloadFileMgr.GetNewCachingDataPath(name);
        if (FSMgr.Instance.Get(path) is not { } cached)
        {
            Log.Warn("==DecompressFileAsync used by other module: " + path);
            return;
        }

        try
        {
            file.Position = 0;
            cached.Position = 0;
            file.CopyTo(cached);
            cached.SetLength(cached.Position);
        }
        finally
        {
            FSMgr.Instance.Return(path, cached);
        }

        AssetBundleManager.SaveCachingHash(name);
    }

    private static void Try(string what, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            Log.Error($"{what} Error:{error}");
        }
    }
}
