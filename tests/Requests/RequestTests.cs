/*
 * Checks Request from end to end against a LocalService in the same process: lengths, packing,
 * ranges, failures, bodies, files, receivers and certificates. A test may teach the service
 * another answer with On, takes an address from At or SecureAt, and sends a request in the world
 * of its Stage. Done then keeps that stage running until the request has ended, and only after
 * that are status, error and bytes compared. The test framework makes a new instance for each
 * test, so service and stage are never shared between tests.
 */
using System.Collections;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Client.Service;

namespace Tests.Requests;

public sealed class RequestTests : IDisposable
{
    private readonly LocalService service = new(0, new Samples());
    private readonly Stage stage = new();

    /// <summary>
    /// Tells a test what arrived, in four fields with one space between them. A missing header
    /// leaves its field empty but keeps the space, so a plain GET comes back as "GET" and three
    /// spaces.
    /// </summary>
    public RequestTests() => service
        .On("/echo", visit => visit.Send($"{visit.Method} {visit.Headers.GetValueOrDefault("content-type")} {visit.Headers.GetValueOrDefault("x-own")} {visit.Text}"));

    [Theory]
    [InlineData("")]
    [InlineData("?chunked")]
    [InlineData("?silent")]
    public void AnAnswerIsWholeWhetherItsLengthIsAnnouncedOrNot(string query)
    {
        var request = Done(Request.Get(service.At("sample/100000" + query), int.MaxValue, stage.World));
        Assert.Null(request.Error);
        Assert.Equal((200, 1f, 100000), (request.Status, request.Progress, request.BytesReceived));
        Assert.Equal("application/octet-stream", request.Headers!["content-type"]);
        Assert.Equal(Samples.Bytes(100000), request.Bytes);
    }

    /// <param name="form">Some leave out the head that belongs before "deflate".</param>
    [Theory]
    [InlineData("gzip", typeof(GZipStream))]
    [InlineData("BR", typeof(BrotliStream))]
    [InlineData("deflate", typeof(ZLibStream))]
    [InlineData("deflate", typeof(DeflateStream))]
    public void WhatAHostKeepsPackedIsUnpacked(string kind, Type form)
    {
        var packed = new MemoryStream();
        // The packer has to be closed before the length is read, since it writes its last block
        // only then. The final true leaves the stream below open, as a closed MemoryStream no
        // longer tells its length.
        using (var packer = (Stream)Activator.CreateInstance(form, packed, CompressionMode.Compress, true)!) packer.Write("here"u8);
        var head = Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Encoding: {kind}\r\nContent-Length: {packed.Length}\r\n\r\n");
        service.On("/packed", visit => visit.SendRaw((byte[])[.. head, .. packed.ToArray()]));
        var request = Done(Request.Get(service.At("packed"), world: stage.World));
        // The 4 counts the unpacked bytes; each packed form of so short a text has another length.
        Assert.Equal(("here", 4), (request.Text, request.BytesReceived));
    }

    [Fact]
    public void APartOfSomethingPackedComesAsItIs()
    {
        // Bytes 4 to 7 are a slice from the middle, which no unpacker could begin with. So the
        // header is ignored here and the four bytes come through unchanged.
        var answer = "HTTP/1.1 206 Partial Content\r\nContent-Encoding: gzip\r\nContent-Range: bytes 4-7/9\r\nContent-Length: 4\r\n\r\npart"u8.ToArray();
        service.On("/part", visit => visit.SendRaw(answer));
        Assert.Equal("part", Done(Request.Get(service.At("part"), world: stage.World)).Text);
    }

    [Fact]
    public void FailuresAreToldApart()
    {
        var missing = Done(Request.Get(service.At("nowhere"), world: stage.World));
        // An answer with a bad status is still an answer: its body stays readable, and only the
        // HTTP flag is set.
        Assert.Equal(("404 Not Found", false, true, "404"), (missing.Error, missing.HasNetworkError, missing.HasHttpError, missing.Text));

        var late = new Request(service.At("sample/5?wait"), stage.World) { TimeLimit = 1 }.Send();
        service.On("/half", async visit =>
        {
            await visit.SendRaw("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf"u8.ToArray());
            // Keeps the connection open with 4 of 8 bytes sent, so that only the request's own
            // limit can end it.
            await Task.Delay(Timeout.Infinite);
        });
        var stalled = new Request(service.At("half"), stage.World) { TimeLimit = 1, LimitsSilence = true }.Send();
        var stopped = Request.Get(service.At("sample/5?wait"), world: stage.World);
        stopped.Abort();
        // The whole array is built before the first wait, so these requests run side by side and
        // their time limits overlap instead of adding up.
        foreach (var request in new[]
        {
            Request.Get(service.At("sample/5000?cut=50"), world: stage.World),
            Request.Get(service.SecureAt("sample/5"), world: stage.World),
            Request.Get(service.At("sample/5?status=302"), world: stage.World),
            Request.Get("http://127.0.0.1:1/", world: stage.World),
            Request.Get("http://", world: stage.World),
            Request.Get("/no/such/file", world: stage.World),
            stopped,
            late,
            stalled,
        })
        {
            Done(request);
            Assert.True(request.HasNetworkError, request.Address);
            Assert.NotEmpty(request.Error!);
            // What came before the failure is not handed out either, such as the 4 bytes of
            // "half".
            Assert.Empty(request.Bytes);
        }
    }

    /// <summary>
    /// An announced length is accepted as it is when no limit is set, while a silent answer of
    /// 70,000,000 bytes then runs into a limit of the request's own. A limit that is set counts for
    /// both: 100,000,000 lets the silent one through, 1000 stops even the announced one.
    /// </summary>
    [Theory]
    [InlineData("", null, false)]
    [InlineData("?silent", null, true)]
    [InlineData("?silent", 100_000_000L, false)]
    [InlineData("", 1000L, true)]
    public void AnAnswerBringsWhatWasAnnouncedOrWantedAndNoMore(string query, long? most, bool isTooLong)
    {
        var request = Done(new Request(service.At("sample/70000000" + query), stage.World) { MostBytes = most }.Send());
        Assert.Equal(isTooLong, request.Error?.Contains("longer than") ?? false);
    }

    /// <summary>
    /// The last ten bytes and those from 990 on are both 10 of 1000. A range that runs backwards or
    /// is no range gets 416 with a body of three bytes. The encoded line break in "location" must
    /// not become a header of its own, or the body would be read as chunked.
    /// </summary>
    [Theory]
    [InlineData("sample/1000", "bytes=-10", 206, 10)]
    [InlineData("sample/1000", "bytes=990-", 206, 10)]
    [InlineData("sample/1000", "bytes=5-1", 416, 3)]
    [InlineData("sample/1000", "bytes=x-y-z", 416, 3)]
    [InlineData("sample/1000?pieces=0", "bytes=0-9", 206, 10)]
    [InlineData("sample/1000?location=x%0D%0ATransfer-Encoding:%20chunked", "bytes=0-9", 206, 10)]
    [InlineData("bundles/%00", "bytes=0-", 404, 3)]
    public void SenselessWishesAreAnsweredToo(string address, string range, int status, int length)
    {
        using var all = new LocalService(0, new Samples(), new Published());
        var request = Done(new Request(all.At(address), stage.World).SetHeader("Range", range).Send());
        Assert.Equal((status, length), (request.Status, request.Bytes.Length));
    }

    [Fact]
    public void BodiesAndFormsAreSentWithTheirTypes()
    {
        var body = Done(new Request(service.At("echo"), stage.World).SetBody("哈").SetHeader("X-Own", "1").Send());
        // A body alone turns the request into a POST and is sent as UTF-8. The handler finds
        // "X-Own" under its lower-case name.
        Assert.Equal("POST text/plain; charset=utf-8 1 哈", body.Text);
        Assert.Equal(1, body.SentProgress);

        var form = Done(new Request(service.At("echo"), stage.World).SetForm([new("a", "1&2"), new("b", "")]).Send());
        // The "&" inside a value becomes %26, or it would begin another field; an empty value
        // keeps its name. The two spaces surround the missing own header.
        Assert.Equal("POST application/x-www-form-urlencoded  a=1%262&b=", form.Text);

        var parts = Done(new Request(service.At("echo"), stage.World).AddPart("a", "1"u8.ToArray()).AddPart("file", "2"u8.ToArray(), "dağ 1\".log").Send());
        Assert.StartsWith("POST multipart/form-data; boundary=", parts.Text);
        // A quote in a file name would end the name early, so it is sent as %22, while other
        // letters stay as they are. The boundary between the parts is not fixed, hence a pattern.
        Assert.Matches("name=\"a\"\r\n\r\n1\r\n(.|\r\n)*name=\"file\"; filename=\"dağ 1%22.log\"\r\n\r\n2\r\n", parts.Text);
    }

    [Theory]
    [InlineData("")]
    [InlineData("file://")]
    [InlineData("FILE://")]
    public void FilesAreAskedForLikeAddresses(string scheme)
    {
        var folder = Directory.CreateDirectory(stage.World.Device.Folders.Cache).FullName;
        // Read as an address, this name would end at "#" and have its "%20" decoded. The file also
        // begins with a byte order mark, which must not show up in the text.
        var path = Path.Combine(folder, Guid.NewGuid() + " #1 你%20.txt");
        File.WriteAllText(path, "here", new UTF8Encoding(true));
        try
        {
            var request = Request.Get(scheme + path, world: stage.World);
            // Wait has to finish by itself here, as the test runs no frame meanwhile.
            request.Wait();
            Assert.Equal(("here", 200), (request.Text, request.Status));
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Fact]
    public void AReceiverGetsEverythingInOrderOnTheGameThread()
    {
        var receiver = new Collector();
        var request = new Request(service.At("sample/9000000"), stage.World) { Receiver = receiver }.Send();
        Done(request);
        Assert.Null(request.Error);
        Assert.Equal((9000000, true), (receiver.Announced, receiver.IsComplete));
        Assert.Equal(Samples.Bytes(9000000), receiver.Body.ToArray());
        Assert.Empty(request.Bytes);
    }

    [Fact]
    public void AReceiverThatIsSlowerThanTheLineHoldsUpNoFrame()
    {
        const int length = 20_000_000;
        var receiver = new Collector();
        var request = new Request(service.At($"sample/{length}"), stage.World) { Receiver = receiver };
        // Holds each piece back until more has arrived than was taken, so there is always
        // something left to deliver and a loop that empties the line would not end within a frame.
        // It needs the request, so it is set after the request is made but before it is sent.
        receiver.Taking = () => SpinWait.SpinUntil(() => request.BytesReceived > receiver.Body.Length || receiver.Body.Length == length, 10_000);
        request.Send();
        var most = 0L;
        var before = 0L;
        stage.Until(() =>
        {
            // The growth since the last look is what was delivered in between; its peak may be at
            // most a quarter, 5,000,000 bytes.
            most = Math.Max(most, receiver.Body.Length - before);
            before = receiver.Body.Length;
            return request.IsDone;
        }, 60);
        Assert.Equal((length, true), ((int)receiver.Body.Length, receiver.IsComplete));
        Assert.InRange(most, 1, length / 4);
    }

    [Fact]
    public void AReceiverCanStopTheRequest()
    {
        var receiver = new Collector { Most = 1 };
        var request = Done(new Request(service.At("sample/900000000"), stage.World) { Receiver = receiver }.Send());
        Assert.True(request.HasNetworkError);
        // With Most at 1 the first piece already returns false, since 1 < 1 does not hold. No
        // second piece follows, and the end is not reported as complete.
        Assert.Equal((1, false), (receiver.Pieces, receiver.IsComplete));
    }

    [Fact]
    public void ARoutineGoesOnWhenTheAnswerIsThere()
    {
        var text = "";
        stage.World.Create<Waiter>("waiter").StartRoutine(Steps());
        stage.Until(() => text != "");
        Assert.Equal("GET   ", text);

        IEnumerator Steps()
        {
            // No world is given here, so the request depends on the one in which the routine runs.
            var request = Request.Get(service.At("echo"));
            yield return request;
            text = request.Text;
        }
    }

    [Fact]
    public void ItsOwnCheckDecidesAboutACertificate()
    {
        var request = new Request(service.SecureAt("sample/5"), stage.World) { CertificateCheck = new Trusting() }.Send();
        Assert.Equal(5, Done(request).Bytes.Length);
    }

    /// <summary>It can give its own name the address of this machine.</summary>
    [Fact]
    public void NoWebPageReadsTheLocalService()
    {
        int Ask(string host) => Done(new Request(service.At("sample/5"), stage.World).SetHeader("Host", host).Send()).Status;
        // The second name begins with the right address and ends with the right port, so comparing
        // only the beginning would let it pass. Case does not matter, and the port may be left
        // out.
        Assert.Equal((421, 421, 200), (Ask("camp.example"), Ask($"127.0.0.1.camp.example:{service.Address.Port}"), Ask("LOCALHOST")));
    }

    [Fact]
    public async Task ADeadAddressHidesNoOther()
    {
        // Other systems have only one of their own.
        if (!OperatingSystem.IsLinux()) return;
        using var dead = new TcpListener(IPAddress.Loopback, 0);
        dead.Start(0);
        var port = ((IPEndPoint)dead.LocalEndpoint).Port;
        using var alive = new TcpListener(IPAddress.Parse("127.0.0.2"), port);
        alive.Start();
        // Whoever comes when there is no place left to wait gets no answer at all.
        await Assert.ThrowsAnyAsync<OperationCanceledException>(async () =>
        {
            // Nobody accepts, so each connection takes up a place until one attempt hangs and is
            // cancelled after 200 ms. That proves the address dead before the gateway tries it
            // first.
            for (var i = 0; i < 100; i++) await new TcpClient().ConnectAsync(IPAddress.Loopback, port, new CancellationTokenSource(200).Token);
        });
        using var found = await Gateway.Open([IPAddress.Loopback, IPAddress.Parse("127.0.0.2")], port, TestContext.Current.CancellationToken);
        Assert.Equal(alive.LocalEndpoint, found.RemoteEndPoint);
    }

    public void Dispose()
    {
        stage.Dispose();
        service.Dispose();
    }

    private Request Done(Request request)
    {
        stage.Until(() => request.IsDone, 60);
        return request;
    }

    private sealed class Waiter : Component;

    private sealed class Trusting : CertificateCheck
    {
        /// <summary>
        /// Agrees only if the certificate was not trusted already, so success also shows that this
        /// check was asked and was given the certificate's bytes.
        /// </summary>
        protected override bool ValidateCertificate(byte[] certificateData) => !IsTrusted && certificateData.Length > 0;
    }

    private sealed class Collector() : RequestReceiver(new byte[1000])
    {
        public readonly MemoryStream Body = new();
        public int Announced;
        public int Pieces;
        public int Most = int.MaxValue;
        public bool IsComplete;
        public Action Taking = () => { };

        protected override void ReceiveContentLength(int contentLength) => Announced = contentLength;

        protected override bool ReceiveData(byte[] data, int dataLength)
        {
            // A current world is the sign that the piece is delivered from within the game's own
            // run.
            Assert.NotNull(World.CurrentOrNone);
            // Only the first dataLength bytes belong to this piece. They are stored before Taking
            // is called, which compares the length of Body.
            Body.Write(data, 0, dataLength);
            Taking();
            return ++Pieces < Most;
        }

        protected override void CompleteContent() => IsComplete = true;
    }
}
