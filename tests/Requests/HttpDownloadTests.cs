/*
 * Puts HttpDownload through the same cases in both modes, which the flag of its constructor
 * selects. Start makes a sink and a task for an address and queues the task on the one queue of
 * the test. Downloads run on other threads, so reading a sink's End has to wait until its download
 * is over. The default proxy and Pace.Patience are static and are put back after use.
 */
using System.Net;
using System.Net.Sockets;
using Client.Service;
using Engine.Lua;
using Zuz.Base;

namespace Tests.Requests;

/// <summary>Both ways of carrying out downloads, against a server that behaves and misbehaves.</summary>
[Collection("client")]
public sealed class HttpDownloadTests : IDisposable
{
    private const int Length = 300_000;

    private readonly LocalService service = new(0, new Samples());
    /// <summary>
    /// Read before a test can replace it, because Dispose has to restore it for the whole process.
    /// </summary>
    private readonly IWebProxy proxy = HttpClient.DefaultProxy;
    /// <summary>
    /// Made on first use, since only the test method knows the mode.
    /// </summary>
    private HttpDownload? queue;

    public static TheoryData<bool> Models => [false, true];

    [Theory]
    [MemberData(nameof(Models))]
    public void WholeFilesAndPartsArriveAsTheyAre(bool byCallbacks)
    {
        // The end is inclusive, so 10 to 19 are ten bytes, and -1 means up to the last one. With
        // "?whole" the server ignores the wanted start of 1000: the body then holds everything and
        // the task's StartPos must have gone back to 0. With "?length=500" the download is
        // complete after the 500 announced bytes.
        foreach (var (query, start, end, first, count) in new[]
        {
            ("", 0, -1, 0, Length),
            ("", 1000, -1, 1000, Length - 1000),
            ("", 10, 19, 10, 10),
            ("?pieces=7", 299_000, -1, 299_000, 1000),
            ("?silent", 0, -1, 0, Length),
            ("?whole", 1000, -1, 0, Length),
            ("?length=500", 0, -1, 0, 500),
        })
        {
            var (sink, task) = Start(byCallbacks, $"sample/{Length}{query}", start, end);
            Assert.Equal((0, ""), sink.End);
            Assert.Equal(Samples.Bytes(Length)[first..(first + count)], sink.Body);
            Assert.Equal((first, TASK_STATE.Finished), (task.StartPos, task.State));
            Assert.Equal((count, count), (task.Length, task.Size));
        }
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void AnythingElseIsAnErrorWithItsReason(bool byCallbacks)
    {
        // The two modes put a different sign before the status in their error text.
        var mark = byCallbacks ? '@' : ':';
        // The status is judged before the address to go on to: 302 with a location gives -7, while
        // a location under a good status gives -10. Both -9 cases compare received with announced
        // bytes, the first because the server stops after 1234, the second because it announces
        // one more than it sends.
        foreach (var (address, code, text) in new[]
        {
            ("nowhere", -7, mark + "404"),
            ($"sample/{Length}?status=302&location=/sample/1", -7, mark + "302"),
            ("sample/9?location=/sample/1", -10, "不支持跳转"),
            ("sample/9?gzip", -2, "不支持GZip模式"),
            ("sample/9?chunked", -1, "不支持分块模式"),
            ($"sample/{Length}?cut=1234", -9, $"1234 of {Length} bytes"),
            ($"sample/{Length}?length={Length + 1}", -9, $"{Length} of {Length + 1} bytes"),
        })
        {
            var (sink, task) = Start(byCallbacks, address);
            Assert.Equal(code, sink.End.Code);
            Assert.Contains(text, sink.End.Text);
            Assert.Equal(TASK_STATE.Error, task.State);
        }
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void AfterAFailureTheSameTaskCanBeQueuedAgain(bool byCallbacks)
    {
        // The trouble is meant for a single visit, so the second request gets all nine bytes.
        service.Spoil("/sample/9", new Trouble { Cut = 5 });
        var (broken, task) = Start(byCallbacks, "sample/9");
        Assert.NotEqual(0, broken.End.Code);
        // The first sink already has its end and perhaps some bytes of the broken try, so the
        // second try needs a fresh one to be judged by.
        var sink = new Sink();
        task.Handler = sink;
        queue!.Request(task);
        Assert.Equal((0, ""), sink.End);
        Assert.Equal(Samples.Bytes(9), sink.Body);
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void AProxyIsAskedForTheWayToAnEncryptedServer(bool byCallbacks)
    {
        // This listener plays the proxy. Port 0 lets the system choose a free one.
        using var gate = new TcpListener(IPAddress.Loopback, 0);
        gate.Start();
        HttpClient.DefaultProxy = new WebProxy($"http://{gate.LocalEndpoint}") { Credentials = new NetworkCredential("me", "secret") };
        var sink = Start(byCallbacks, "https://game.example/sample/9").Sink;
        using (var client = gate.AcceptTcpClient())
        using (var stream = client.GetStream())
        {
            // Reading byte by byte stops exactly behind the blank line, so nothing that follows
            // the head is swallowed.
            var head = "";
            while (!head.EndsWith("\r\n\r\n")) head += (char)stream.ReadByte();
            Assert.StartsWith("CONNECT game.example:443 HTTP/1.1\r\n", head);
            Assert.Contains("Proxy-Authorization: Basic bWU6c2VjcmV0\r\n", head);
            // Once the proxy agrees, the client has to start TLS through the same connection. A
            // handshake record begins with the byte 0x16, whereas a plain request would begin with
            // the G of GET.
            stream.Write("HTTP/1.1 200 Go\r\nVia: me\r\n\r\n"u8);
            const int handshake = 0x16;
            Assert.Equal(handshake, stream.ReadByte());
        }

        // The gate closes without answering the handshake, so the download can only fail.
        Assert.NotEqual(0, sink.End.Code);
    }

    /// <summary>It would look for it on its own.</summary>
    [Fact]
    public void NoProxyIsAskedForWhatLiesOnThisMachine()
    {
        // Nothing is expected to listen on this port, so a request that went by the proxy would
        // fail.
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");
        using var stage = new Stage();
        // With a check it takes a connection of its own, which looks for a proxy anew.
        var request = new Request(service.At("sample/5"), stage.World) { CertificateCheck = new AcceptAllCert() }.Send();
        stage.Until(() => request.IsDone);
        Assert.Equal(5, request.Bytes.Length);
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void AServerThatIsNotThereIsAnError(bool byCallbacks)
    {
        // Taken while the service still runs; afterwards nobody listens at that address.
        var address = service.At("sample/1");
        service.Dispose();
        Assert.NotEqual(0, Start(byCallbacks, address).Sink.End.Code);
        Assert.Equal(-9, Start(byCallbacks, "ftp://127.0.0.1/a").Sink.End.Code);
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void ARunningDownloadStopsWhenItsTaskIsCancelled(bool byCallbacks)
    {
        // The sample of a billion bytes cannot be through before the first piece has changed the
        // state. The running download has to notice this by itself, as nobody calls CancelRequest.
        var sink = new Sink { OnPiece = task => task.State = TASK_STATE.Canceling };
        var task = Queue(byCallbacks).ReqTask(service.At("sample/1000000000"), "", sink, 0, -1);
        queue!.Request(task);
        Assert.Equal((-6, TASK_STATE.Canceled), (sink.End.Code, task.State));
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void StoppingEndsWhatIsRunning(bool byCallbacks)
    {
        // Dispose is called from within the delivery of a piece, so it must not wait for the very
        // download that calls it. The test's own Dispose calls it a second time, which has to be
        // harmless.
        var sink = new Sink { OnPiece = _ => queue!.Dispose() };
        Queue(byCallbacks).Request(service.At("sample/1000000000"), "", sink, 0, -1);
        Assert.Equal(-8, sink.End.Code);
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void CrawlingFilesGiveWayToOthers(bool byCallbacks)
    {
        // Shared by all downloads, hence the finally below.
        var patience = Pace.Patience;
        Pace.Patience = TimeSpan.FromSeconds(1);
        try
        {
            // Five downloads occupy every thread, as the test of waiting tasks shows too. ToArray
            // starts them all before the sixth is queued, which can only get its turn once a
            // crawling one is given up.
            var crawling = Enumerable.Range(0, 5).Select(_ => Start(byCallbacks, "sample/100000?slow=40").Sink).ToArray();
            Assert.Equal(0, Start(byCallbacks, "sample/10").Sink.End.Code);
            Assert.All(crawling, sink => Assert.NotEqual(0, sink.End.Code));
        }
        finally
        {
            Pace.Patience = patience;
        }
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void WaitingTasksGoInOrderAndCanBeTakenBack(bool byCallbacks)
    {
        // Holds the five blockers inside their first piece until the queue behind them is
        // arranged. The countdown throws on a sixth signal, so the ten bytes of each blocker have
        // to come as one piece.
        using var gate = new ManualResetEventSlim();
        using var running = new CountdownEvent(5);
        var blockers = Enumerable.Range(0, 5).Select(_ => new Sink
        {
            OnPiece = _ =>
            {
                running.Signal();
                gate.Wait();
            },
        }).ToArray();
        // The select is lazy: the comparison itself queues the blockers, and their numbers count
        // up from 1.
        Assert.Equal([1u, 2, 3, 4, 5], blockers.Select(sink => Queue(byCallbacks).Request(service.At("sample/10"), "", sink, 0, -1)));
        // Only when all five threads are held is it certain that the next three tasks stay
        // waiting.
        Assert.True(running.Wait(TimeSpan.FromSeconds(30), TestContext.Current.CancellationToken));

        var removed = new Sink();
        var cancelled = new Sink();
        var last = new Sink();
        var taken = queue!.Request(service.At("sample/11"), "", removed, 0, -1);
        var stopped = queue.Request(service.At("sample/12"), "", cancelled, 0, -1);
        queue.Request(service.At("sample/13"), "", last, 0, -1);
        // A removed task is dropped without a word to its handler, so only its body is checked
        // below; asking for its End would wait in vain. A cancelled one still hears of its end,
        // with -6.
        queue.RemoveTask(taken);
        queue.CancelRequest(stopped);
        gate.Set();

        Assert.All(blockers, sink => Assert.Equal(0, sink.End.Code));
        // The last task was queued behind the removed one, so waiting for its end first gives the
        // checks below their meaning.
        Assert.Equal((-6, 0), (cancelled.End.Code, last.End.Code));
        Assert.Empty(removed.Body);
        Assert.DoesNotContain(service.Visits, visit => visit.Path is "/sample/11" or "/sample/12");
    }

    [Theory]
    [MemberData(nameof(Models))]
    public void APatchThatFailsStopsNoOtherDownload(bool byCallbacks)
    {
        using var lua = new LuaRuntime(new ScriptTypes().Open(typeof(HttpDownload).Assembly));
        // Each failure lets one wait through, so every start below is followed by at least one
        // logged error before the next begins.
        using var failed = new AutoResetEvent(false);
        using var _ = Log.Listen(entry =>
        {
            if (entry.Text.Contains("tired")) failed.Set();
        });
        lua.Run("patch(Zuz.Base.HttpDownload, 'GetTask', function() error('tired') end)");
        // More than there are threads.
        var waiting = Enumerable.Range(0, 7).Select(_ =>
        {
            var sink = Start(byCallbacks, "sample/9").Sink;
            Assert.True(failed.WaitOne(TimeSpan.FromSeconds(30)));
            return sink;
        }).ToArray();
        // Taking the patch away must be enough: the seven tasks are still in the queue and the
        // threads still ask for them, although each attempt so far threw.
        lua.Run("patch(Zuz.Base.HttpDownload, 'GetTask', nil)");
        Assert.Equal(0, Start(byCallbacks, "sample/10").Sink.End.Code);
        Assert.All(waiting, sink => Assert.Equal(0, sink.End.Code));
    }

    public void Dispose()
    {
        // The queue goes before the server, so no download is left running against a closed one.
        queue?.Dispose();
        service.Dispose();
        HttpClient.DefaultProxy = proxy;
    }

    /// <summary>
    /// The first call settles the mode; later ones get the same queue whatever they pass.
    /// </summary>
    private HttpDownload Queue(bool byCallbacks) => queue ??= new(byCallbacks);

    private (Sink Sink, Zuz.Base.Task Task) Start(bool byCallbacks, string address, long start = 0, long end = -1)
    {
        var sink = new Sink();
        // Addresses with a scheme go out unchanged, others are taken as paths on the local
        // service.
        var task = Queue(byCallbacks).ReqTask(address.Contains("://") ? address : service.At(address), "", sink, start, end);
        queue!.Request(task);
        return (sink, task);
    }
}
