/*
 * Reads files for callers on one background thread, and packs, unpacks and reads them directly for
 * those who can wait. ReadFile queues a wish in readingFileSet and starts the thread if none runs;
 * ThreadReadingFile takes the wishes in order, has Fulfil fill in content or error, and posts the
 * callback to the main thread. The thread ends when nothing waits, and a later ReadFile starts a
 * new one. Of the direct methods, those that go through Try log a failure and return a fallback,
 * while ReadAllText2 and ReadAllBytes2 let it reach the caller.
 */
using System.IO.Compression;
using System.Text;
using ICSharpCode.SharpZipLib.GZip;

namespace Zuz.Base;

/// <summary>Reads and packs files in the background. Like all that scripts can call, it keeps to the client's own folders.</summary>
public partial class LogDebug
{
    /// <summary>
    /// Pack gives this when the packer wrote nothing, so that its result has at least some bytes.
    /// </summary>
    private static readonly byte[] EmptyGZip = [0x1f, 0x8b, 8, 0, 0, 0, 0, 0, 0, 3, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    /// <summary>
    /// Guards the list and readThread together. The thread clears readThread under the same lock in
    /// which it finds the list empty, so a wish added afterwards starts a new thread and is not
    /// left lying.
    /// </summary>
    private readonly Lock readInfoSetLock = new();
    private readonly List<FileInfo> readingFileSet = [];
    private Thread? readThread;

    /// <summary>A wish to read a file, and what came of it.</summary>
    public class FileInfo
    {
        /// <summary>
        /// An errCode of 0 means success; on either error content keeps its single byte and size
        /// stays 0.
        /// </summary>
        public const int Failed = 1;
        public const int Missing = 1901;

        public int errCode;
        public string filePath = "";

        /// <summary>Of the content, in bytes.</summary>
        public int size;

        /// <summary>One byte without meaning when there is nothing to give.</summary>
        public byte[] content = new byte[1];

        public string errorDes = "";
        public bool shouldCompressZip = true;
        public Action<FileInfo>? callback;
    }

    /// <param name="callback">Receives the result on the game thread.</param>
    public void ReadFile(string filePath, Action<FileInfo>? callback, bool shouldCompressZip)
    {
        // These calls end without a word: the callback will not be called.
        if (callback is null || bDestroyLog || string.IsNullOrEmpty(filePath)) return;
        lock (readInfoSetLock)
        {
            // Delegates are equal when target and method are, so asking again while the first wish
            // still waits adds nothing. A wish already taken from the list no longer counts, and
            // the file is read again.
            if (readingFileSet.Exists(waiting => waiting.filePath == filePath && waiting.callback == callback)) return;
            readingFileSet.Add(new() { filePath = filePath, callback = callback, shouldCompressZip = shouldCompressZip });
            // Counted while the lock is held: the thread cannot take the wish, and so cannot reach
            // its EndWork, before this.
            MainThread.Instance.World.BeginWork();
            if (readThread is not null) return;
            readThread = new(ThreadReadingFile) { IsBackground = true, Name = "Log reader" };
            readThread.Start();
        }
    }

    public void ThreadReadingFile()
    {
        while (true)
        {
            FileInfo wish;
            lock (readInfoSetLock)
            {
                if (readingFileSet.Count == 0 || bDestroyLog)
                {
                    readThread = null;
                    return;
                }

                // Oldest first. Only the taking needs the lock; the slow reading happens outside,
                // so ReadFile does not wait for the disk.
                wish = readingFileSet[0];
                readingFileSet.RemoveAt(0);
            }

            Fulfil(wish);
            // The callback is not null, because ReadFile refuses such wishes. It is posted before
            // EndWork, so the result is already queued when the work counts as done.
            MainThread.Instance.Post(() => wish.callback!(wish));
            MainThread.Instance.World.EndWork();
        }
    }

    /// <returns>The packed file; a single zero byte when that fails.</returns>
    public static byte[] Compress(string filePath) => Try(() => Pack(filePath), new byte[1]);

    public static bool Decompress(string zipFilePath, string unzipFilePath) => Try(
        () =>
        {
            using var source = Open(zipFilePath, FileAccess.Read, FileShare.ReadWrite);
            // Try turns this into a logged error and false, before the target is touched.
            if (source.Length == 0) throw new InvalidDataException($"{zipFilePath} is no packed file");
            // Unlike the framework's it tells a file that ends early from a whole one, also when several were joined.
            using var packed = new GZipInputStream(source);
            File.Replace(unzipFilePath, packed.CopyTo);
            return true;
        },
        false);

    /// <summary>
    /// Drops the result, so a failure shows only in the log.
    /// </summary>
    public static void DecompressFile(string zipFilePath, string saveFilePath) => Decompress(zipFilePath, saveFilePath);

    public static bool CompressFile(string srcFilePath, string zipFilePath) => Try(
        () =>
        {
            // Pack runs to its end first; a source that cannot be read leaves the target as it
            // was.
            File.Replace(zipFilePath, Pack(srcFilePath));
            return true;
        },
        false);

    public static string ReadAllText2(string filePath, FileAccess fileAccess, FileShare shareMode)
    {
        // UTF-8 unless a byte order mark names another encoding; the mark itself is not part of
        // the text.
        using var reader = new StreamReader(Open(filePath, fileAccess, shareMode), Encoding.UTF8);
        return reader.ReadToEnd();
    }

    /// <summary>
    /// Goes through text, so it suits text files only: a byte order mark is lost, and a lone byte
    /// 0xFF comes back as the three bytes of the replacement character. GetBinaryBytes gives the
    /// bytes as they are.
    /// </summary>
    public static byte[] ReadAllBytes2(string filePath, FileAccess fileAccess, FileShare shareMode) =>
        GetBytes(ReadAllText2(filePath, fileAccess, shareMode));

    public static byte[] GetBytes(string contents) => Encoding.UTF8.GetBytes(contents);

    /// <summary>
    /// Null means failure; an empty file gives an empty array.
    /// </summary>
    public static byte[]? GetBinaryBytes(string filePath, FileAccess fileAccess, FileShare shareMode) =>
        Try(() => ReadBytes(filePath, fileAccess, shareMode), null);

    private static byte[] Pack(string filePath)
    {
        // The packer writes its last bytes when it is disposed, so the array is taken only after
        // the using block. That closes this stream too, but ToArray still works then.
        var packed = new MemoryStream();
        // Sharing for writing is needed to open a log that the writer still holds open.
        using (var source = Open(filePath, FileAccess.Read, FileShare.ReadWrite))
        using (var target = new GZipStream(packed, CompressionLevel.Optimal))
            source.CopyTo(target);
        // Nothing at all would be no packed file.
        return packed.ToArray() is { Length: > 0 } whole ? whole : EmptyGZip;
    }

    private static byte[] ReadBytes(string filePath, FileAccess fileAccess, FileShare shareMode)
    {
        using var file = Open(filePath, fileAccess, shareMode);
        var bytes = new MemoryStream();
        file.CopyTo(bytes);
        return bytes.ToArray();
    }

    private static FileStream Open(string path, FileAccess access, FileShare share) => File.Open(path, FileMode.Open, access, share);

    private static T Try<T>(Func<T> action, T otherwise)
    {
        try
        {
            return action();
        }
        catch (Exception error)
        {
            Log.Error(Describe(error));
            return otherwise;
        }
    }

    private static string Describe(Exception error) => $"{error.Message}\n{error.Source}\n{error.StackTrace}";

    private void Fulfil(FileInfo wish)
    {
        // Missing is said only of paths that may be read; a path that MayRead refuses goes on to
        // the reading below.
        if (File.MayRead(wish.filePath) && !File.Exists(wish.filePath))
        {
            wish.errCode = FileInfo.Missing;
            wish.errorDes = "can not find file:" + wish.filePath.Replace(logRootPath, "").Replace('\\', '/');
            return;
        }

        try
        {
            // The size is that of what is delivered: the packed length when the file was packed.
            wish.content = wish.shouldCompressZip ? Pack(wish.filePath) : ReadBytes(wish.filePath, FileAccess.Read, FileShare.ReadWrite);
            wish.size = wish.content.Length;
        }
        catch (Exception error)
        {
            wish.errCode = FileInfo.Failed;
            wish.errorDes = error.ToString();
            Log.Error(Describe(error));
        }
    }
}
