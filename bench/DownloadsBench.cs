/*
 * Measures downloads from a LocalService inside this process, so no outside network takes part.
 * Storing sends one large bundle through the client's download managers and compares that with a
 * raw copy from socket to file. SmallOnes puts 500 requests into an HttpDownload queue and
 * compares it with HttpClient. The service and its helpers live until the enumerator moves on, so
 * a measure must be run before the next one is asked for.
 */
using System.Net.Sockets;
using System.Text;
using Client.Service;
using Zuz.Base;

namespace Bench;

[Area("downloads")]
public static class DownloadsBench
{
    private const long Large = 1_000_000_000;
    private const int SmallFiles = 500;

    /// <summary>A whole bundle as the client fetches it: stored, read again and its sum compared.</summary>
    public static IEnumerable<Measure> Storing()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        using var service = new LocalService(0, new Samples());
        using var stage = new Stage(new World(new Device(new Folders(AppContext.BaseDirectory, folder))));
        using (stage.World.Use()) MainThread.Initialise();
        AssetBundleManager.SetFolders();
        AssetBundleManager.InitResUrls(service.At("/"), null);
        var name = $"sample/{Large}";
        // The entry stands under the very name that is requested later, and its size and sum are
        // worked out for the same sample.
        AssetBundleManager.hashRemote = new() { list = new() { [name] = ["1", new('0', 32), $"{Large}", $"{Samples.Sum(Large)}"] } };
        var stored = BgDownloadFileMgr.GetNewCachingDataPath(name);
        var isDone = false;
        // The handlers are attached once and serve all rounds. They share isDone with the action,
        // which must therefore clear it before each request.
        BgDownloadMgr.OnDownloadTaskFinish += _ => isDone = true;
        BgDownloadMgr.OnDownloadTaskError += (_, _, _, text) => throw new IOException(text);

        yield return new(
            "1 GB, stored and checked",
            () =>
            {
                // Without this, a round would find the file that the last one stored.
                if (File.Exists(stored)) File.Delete(stored);
                isDone = false;
                BgDownloadMgr.Instance.Request(name);
                stage.Until(() => isDone, 600);
            },
            "bare copy from the socket to a file",
            () => Copy(new(service.At(name)), Path.Combine(folder, "other")),
            1 / 0.7);
        // Reached when the caller asks for a further measure, thus after the rounds are over.
        Directory.Delete(folder, true);
    }

    public static IEnumerable<Measure> SmallOnes()
    {
        using var service = new LocalService(0, new Samples());
        using var queue = new HttpDownload(false);
        // A lifetime of zero keeps connections from being used again, so every request opens its
        // own.
        using var client = new HttpClient(new SocketsHttpHandler { PooledConnectionLifetime = TimeSpan.Zero });
        var address = service.At("sample/2000");
        yield return new(
            "500 small files",
            () => Fetch(queue, address),
            "HttpClient without kept connections, five at a time",
            () => Parallel.ForAsync(0, SmallFiles, new ParallelOptions { MaxDegreeOfParallelism = 5 },
                async (_, stop) => await client.GetByteArrayAsync(address, stop)).Wait(),
            1.5);
    }

    /// <summary>
    /// Queues all requests at once, then blocks until OnFinished has signalled 500 times. The
    /// counter is disposed only after that wait.
    /// </summary>
    private static void Fetch(HttpDownload queue, string address)
    {
        using var counter = new Counter();
        for (var i = 0; i < SmallFiles; i++) queue.Request(address, "", counter, 0, -1);
        counter.Left.Wait();
    }

    /// <summary>
    /// Speaks just enough HTTP to get an answer. "Connection: close" makes the server end the
    /// stream, which is what ends CopyTo. The answer's headers land in the file too, and the buffer
    /// size of 0 sends blocks straight to the file.
    /// </summary>
    private static void Copy(Uri address, string path)
    {
        using var socket = new TcpClient(address.Host, address.Port);
        using var stream = socket.GetStream();
        stream.Write(Encoding.ASCII.GetBytes($"GET {address.PathAndQuery} HTTP/1.1\r\nConnection: close\r\n\r\n"));
        using var file = new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.None, 0);
        stream.CopyTo(file, 102400);
    }

    private sealed class Counter : DownloadHandler, IDisposable
    {
        public readonly CountdownEvent Left = new(SmallFiles);

        public void OnDataStream(Zuz.Base.Task task, byte[] data, int length) { }

        public void OnFinished(Zuz.Base.Task task) => Left.Signal();

        public void OnError(Zuz.Base.Task task, int errorcode, string errordesc) => throw new IOException(errordesc);

        public void Dispose() => Left.Dispose();
    }
}
