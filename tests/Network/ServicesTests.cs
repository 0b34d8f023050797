/*
 * Exercises the clients that scripts use for web requests, pictures, notices, pings, mail and FTP
 * against small servers on this machine. One LocalService runs the mail and file servers and
 * answers web requests, and it records its visits, so tests can check what was really asked.
 * Answers arrive while the stage runs frames: a test starts its requests, collects the callbacks
 * in a list and waits until enough have come. They may come in any order, so such lists are sorted
 * before they are compared.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Client.Service;
using FtpTest1;
using SkiaSharp;
using Zuz.Base;
using Zuz.Script;
using Task = System.Threading.Tasks.Task;

namespace Tests.Network;

/// <summary>What scripts ask other machines for besides the game server.</summary>
[Collection("client")]
public sealed class ServicesTests : IDisposable
{
    private readonly MailServer mails = new();
    private readonly FtpServer files = new();
    private readonly LocalService service;
    private readonly Stage stage = new();

    public ServicesTests()
    {
        service = new(0, mails, files, new Notices(), new Samples());
        using (stage.World.Use()) MainThread.Initialise();
        // Sends back method, content type and body, so that a test can read from the answer what
        // the client sent.
        service.On("/echo", visit => visit.Send($"{visit.Method} {visit.Headers.GetValueOrDefault("content-type")} {visit.Text}"));
    }

    public void Dispose()
    {
        stage.Dispose();
        service.Dispose();
    }

    [Fact]
    public void RequestsComeBackInTheFormThatIsWanted()
    {
        using var _ = stage.World.Use();
        var web = stage.World.Create<HTTPReq>("Web");
        var told = new List<string>();
        web.RequestRecord(service.At("/nowhere"), told.Add);
        web.RequestRecord_Raw(service.At("/nowhere"), (bytes, failed) => told.Add($"{bytes.Length} {failed}"));
        web.RequestRecord_Timeout(service.At("/sample/1?wait=1"), 1, (text, error, bytes) => told.Add($"{text.Length} {error is not null} {bytes.Length}"));
        web.RequestFriendsRecords(service.At("/echo"), ["7", "\"8\""], told.Add);
        web.HttpPostJson(service.At("/echo"), "{}", (text, error, bytes) => told.Add($"{text} {error} {bytes.Length}"));
        stage.Until(() => told.Count == 5, 60);
        // The body for an unknown address is "404", hence 3 bytes. The echo of the posted JSON is
        // 39 bytes long, and the double space before that number is where an error would stand.
        Assert.Equal(
            ["0 True 0", "3 True", "404", "POST application/json [\"7\",\"\\u00228\\u0022\"]", "POST application/json; charset=utf-8 {}  39"],
            told.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void PicturesAreFetchedOnce()
    {
        using var _ = stage.World.Use();
        using var drawn = new SKBitmap(3, 2);
        var picture = drawn.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        service.On("/picture", visit => visit.Send(picture, "image/png"));
        var web = stage.World.Create<HTTPReq>("Web");
        var sprites = new List<Sprite>();
        // This one calls nobody back; otherwise it would take the first place in the list.
        web.DownLoadImage(service.At("/nowhere"), sprites.Add);
        web.DownLoadImage(service.At("/picture"), sprites.Add);
        stage.Until(() => sprites.Count == 1, 60);
        web.DownLoadImage(service.At("/picture"), sprites.Add);
        Texture? texture = null;
        web.DownLoadRawImage(service.At("/picture"), made => texture = made);
        stage.Until(() => texture != null, 60);

        using (var log = new LogProbe("is longer than"))
        {
            // Announces 900 million bytes, which must be refused with a log entry instead of being
            // loaded.
            web.DownLoadRawImage(service.At("/sample/900000000"), made => texture = made);
            stage.Until(() => log.Entries.Count == 1, 60);
        }

        Assert.Same(sprites[0], sprites[1]);
        Assert.Equal((new Vector2(3, 2), 3), (sprites[0].Area.Size, texture!.Width));
        // One visit for the two sprites, which share a result, and one for the raw image, which is
        // fetched separately.
        Assert.Equal(2, service.Visits.Count(visit => visit.Path == "/picture"));

        // The cached sprite is useless without its texture, so the next request must notice that
        // and fetch the picture again.
        sprites[0].Texture!.DestroyNow();
        web.DownLoadImage(service.At("/picture"), sprites.Add);
        stage.Until(() => sprites.Count == 3, 60);
        Assert.True(sprites[2].Texture != null, "A picture that a script has freed comes again.");
    }

    [Fact]
    public void FormsAndBytesNeedNoComponent()
    {
        using var _ = stage.World.Use();
        var told = new List<string>();
        void Tell(string url, bool isNetworkError, bool isHttpError, string? error, int status, string text) =>
            told.Add($"{isNetworkError} {isHttpError} {error} {status} {text}");
        HttpUtils.Get(service.At("/nowhere"), 9, Tell);
        HttpUtils.Post(service.At("/echo"), 9, ["a", "1 2", "b", "ü"], Tell);
        // The last name has no value, so the form is not sent and nobody is called, as with the
        // empty address below. Seven calls thus give five answers.
        HttpUtils.Post(service.At("/echo"), 9, ["a", "1", "b"], Tell);
        HttpUtils.Get("", 9, Tell);
        HttpUtils.ReqPostBytes(service.At("/echo"), [1, 2], left => told.Add($"left {left}"));
        HttpUtils.ReqPostBytes("http://127.0.0.1:1/", [1, 2], left => told.Add($"left {left}"));
        HttpUtils.ReqPostBytes(service.At("/echo"), null, left => told.Add($"left {left}: nothing"));
        stage.Until(() => told.Count == 5, 60);
        // A space becomes a plus sign and ü its two UTF-8 bytes, C3 BC. The flag after "left" is
        // True when the bytes could not be delivered, here because nothing listens on port 1.
        Assert.Equal(
            ["False False  200 POST application/x-www-form-urlencoded a=1+2&b=%C3%BC", "False True 404 Not Found 404 404", "left False",
                "left False: nothing", "left True"],
            told.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void NoticesOutlastWhoAskedForThem()
    {
        using var _ = stage.World.Use();
        var notice = stage.World.Create<Notice>("Notice");
        var told = new List<string>();
        notice.GetJson(service.At("/notices.json"), told.Add);
        notice.GetJson(service.At("/sample/3"), told.Add);
        // No frame has run yet, so both requests are still listed under their numbers.
        Assert.Equal([1, 2], notice.requestList.Keys);
        stage.Until(() => told.Count == 2, 60);
        Assert.Empty(notice.requestList);
        Assert.Contains(told, text => text.Contains("Welcome to the camp"));
    }

    [Fact]
    public void EachSecondBringsASample()
    {
        using var _ = stage.World.Use();
        var check = stage.World.Create<PingCheck>("Ping");
        check.Active("127.0.0.1");
        foreach (var sample in (float[])[40, 60])
        {
            // Without a ping of its own the component keeps the time that is set by hand.
            check.ping = null;
            check.delayTime = sample;
            // Slightly more than a second, so that one sample is taken for each value.
            stage.Seconds(1.02f);
        }

        var data = check.GetPingData();
        // Two values were set but three samples count: the further one adds 0, so the average is
        // (0 + 40 + 60) / 3 = 33.3. The minimum is 40 all the same, so a zero does not count
        // there.
        Assert.Equal(("127.0.0.1", 60, 40, 3), (data.ip, data.maxPing, data.minPing, data.count));
        Assert.Equal(100 / 3f, data.avgPing, 0.01f);
        check.Dispose();
        stage.Seconds(3);
        Assert.Equal(default, check.GetPingData());
    }

    [Fact]
    public void TheConnectionTestMeasuresBothWaysAndThenRests()
    {
        using var _ = stage.World.Use();
        stage.World.Device.Preferences.Set("ConnectTest_totalNum", 1);
        var test = stage.World.Create<ConnectTest>("ConnectTest");
        test.SendRequest(service.At("/sample/1"), "http://127.0.0.1:1/");
        stage.Until(() => test.GetDirectlyConnectComplete() && test.GetIndirectlyConnectComplete(), 60);
        // The way that works is tried three times; the other address refuses the connection and
        // never reaches this service.
        Assert.Equal(3, service.Visits.Select(visit => visit.Path).Count());
        Assert.All(test.GetDirectlyConnectTime(), time => Assert.True(time >= 1, "A quick answer counts as none"));
        // A way that cannot be reached has no times at all but an average of 10000, so it loses
        // each comparison.
        Assert.Equal((10000, 0), (test.GetIndirectlyAverageConnectTime(), test.GetIndirectlyConnectTime().Sum()));

        test.SendRequest(service.At("/sample/1"), "");
        stage.Frames(2);
        Assert.True(test.IsDestroyed);
    }

    [Fact]
    public void MailsArriveWithTheirFiles()
    {
        using var _ = stage.World.Use();
        var path = Path.Combine(Directory.CreateDirectory(stage.World.Device.Folders.Persistent).FullName, "game.log");
        File.WriteAllText(path, "what happened");
        Assert.True(Send("", "a@camp.example", "b@camp.example"));
        var mail = Assert.Single(mails.Mails);
        // Without an account there is no login, but the connection is encrypted all the same.
        Assert.Equal(("me@camp.example", 2, "", true), (mail.From, mail.To.Count, mail.Login, mail.IsEncrypted));
        Assert.Contains("what happened", mail.Text);
        // The attachment is named after the key of the dictionary, not after game.log on the disk.
        Assert.Contains("text/plain; charset=utf-8; name=log.txt", mail.Text);
        Assert.Contains("Subject: Lost toys", mail.Text);

        var stranger = Request.Get(service.At("mail"));
        var player = Request.Get(service.At($"mail?secret={service.Secret}"));
        stage.Until(() => stranger.IsDone && player.IsDone, 60);
        // Mails can be read over the web only with the secret of the service.
        Assert.Equal((403, true), (stranger.Status, player.Text.Contains("what happened")));

        Assert.False(Send(""));
        Assert.False(Send("", "nobody@camp.example"));
        // A refused recipient does not hold up the others; sending fails only when nobody is left.
        Assert.True(Send("", "nobody@camp.example", "c@camp.example"));
        Assert.Equal(["c@camp.example"], mails.Mails.Last().To);
        File.Delete(path);
        Assert.False(Send("", "a@camp.example"));
        // The attempts that returned false left no mail on the server.
        Assert.Equal(2, mails.Mails.Count);

        bool Send(string account, params string[] to) =>
            SmtpClass.SendMail(mails.Address, "me@camp.example", account, "secret", [.. to], "Lost toys", "Hello", new() { ["log.txt"] = path });
    }

    [Fact]
    public void APasswordOnlyGoesOverAnEncryptedConnection()
    {
        using var _ = stage.World.Use();
        // Nobody knows the certificate of this server.
        Assert.False(Send());
        // The check is static, so it is set back to null at the end, or later tests would accept
        // this certificate too.
        SmtpClass.CertificateCheck = (_, _, _, _) => true;
        Assert.True(Send());
        // The form of AUTH PLAIN: an empty identity, the account and the password, with a zero
        // byte before each of the last two.
        Assert.Equal(("\0me\0secret", true), (mails.Mails.Single().Login, mails.Mails.Single().IsEncrypted));
        mails.OffersEncryption = false;
        mails.Lines.Clear();
        Assert.False(Send());
        // Giving up is not enough: the password must not have been sent before the client noticed
        // that encryption is missing.
        Assert.DoesNotContain(mails.Lines, line => line.StartsWith("AUTH"));
        SmtpClass.CertificateCheck = null;

        bool Send() => SmtpClass.SendMail(mails.Address, "me@camp.example", "me", "secret", ["a@camp.example"], "Hi", "Hello", null);
    }

    /// <summary>
    /// Servers list files in the style of Unix or of DOS. The second row is a file whose name
    /// contains the DOS mark for folders, so the mark counts only in its own column.
    /// </summary>
    [Theory]
    [InlineData("drwxr-xr-x   2 camp     camp         4096 Jan  5 10:12 old logs", "old logs")]
    [InlineData("-rw-r--r--   1 camp     camp         4096 Jan  5 10:12 a <DIR>.txt", null)]
    [InlineData("01-05-27  10:12AM       <DIR>          old logs", "old logs")]
    [InlineData("01-05-27  10:12AM                 4096 a.txt", null)]
    public void FoldersAreFoundInTheListsOfAllServers(string line, string? folder) => Assert.Equal(folder, FtpWeb.FolderIn(line));

    [Fact]
    public void FilesGoToTheFolderOnTheServerAndBack()
    {
        using var _ = stage.World.Use();
        var folder = Directory.CreateDirectory(stage.World.Device.Folders.Persistent).FullName;
        File.WriteAllText(Path.Combine(folder, "a.txt"), "hello");
        var ftp = new FtpWeb(new Uri(files.Address).Authority, "logs", "camp", service.Secret);
        ftp.Upload(Path.Combine(folder, "a.txt"));
        ftp.Upload("b.txt", [1, 2, 3]);
        // A file that does not exist has size 0 and raises no error.
        Assert.Equal((5, 3, 0), (ftp.GetFileSize("a.txt"), ftp.GetFileSize("b.txt"), ftp.GetFileSize("c.txt")));
        Assert.Equal(["a.txt"], ftp.GetFileList("a*")!);
        ftp.ReName("b.txt", "c.txt");
        ftp.MakeDir("old");
        Assert.Equal((true, false, true, false), (ftp.FileExist("c.txt"), ftp.FileExist("b.txt"), ftp.DirectoryExist("old"), ftp.DirectoryExist("a.txt")));
        // Here *.* also matches names without a dot, such as the folder old.
        Assert.Equal(["a.txt", "c.txt", "old"], ftp.GetFileList("*.*")!.Order());
        Assert.Equal(["old"], ftp.GetDirectoryList()!);
        File.Delete(Path.Combine(folder, "a.txt"));
        ftp.Download(folder, "a.txt");
        Assert.Equal("hello", File.ReadAllText(Path.Combine(folder, "a.txt")));
        // The folder exists, so the file below can only be missing because the name was refused.
        Directory.CreateDirectory(Path.Combine(folder, "../logs"));
        ftp.Download(folder, "../logs/a.txt");
        Assert.False(File.Exists(Path.Combine(folder, "../logs/a.txt")));
        ftp.Delete("a.txt");
        Assert.False(ftp.FileExist("a.txt"));
        // With false the name is taken from the current folder, giving logs/old; with true, as
        // below, it is taken from the top.
        ftp.GotoDirectory("old", false);
        ftp.Upload("dağ.txt", [1]);
        Assert.Equal(["dağ.txt"], ftp.GetFileList("")!);
        ftp.GotoDirectory("logs", true);
        Assert.Equal(1, ftp.GetFileSize("old/dağ.txt"));
        // In an address # starts a fragment and % an escape, so both have to be encoded or the
        // names arrive damaged.
        foreach (var name in new[] { "player #1.txt", "player #2.txt", "50% done.txt" }) ftp.Upload(name, [1]);
        Assert.Equal(["player #1.txt", "player #2.txt"], ftp.GetFileList("player*")!.Order());
        Assert.True(ftp.FileExist("50% done.txt"));

        var stranger = new FtpWeb(new Uri(files.Address).Authority, "logs", "camp", "wrong");
        // A failed login shows as null or false, not as an exception.
        Assert.Equal((null, false, false), (stranger.GetFileList(""), stranger.FileExist("c.txt"), stranger.DirectoryExist("old")));
        // This file lies outside the folders of the client, so it may not be uploaded.
        Assert.Throws<UnauthorizedAccessException>(() => ftp.Upload("/etc/hostname"));
    }

    /// <summary>Such as one of too many at once. Here the system refuses everybody for a moment, which only Linux does on demand.</summary>
    [Fact]
    public async Task AServerGoesOnAfterAVisitorWhomItCouldNotLetIn()
    {
        if (!OperatingSystem.IsLinux()) return;
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        // On Linux this makes a listening socket refuse to accept until Listen is called again.
        door.Server.Shutdown(SocketShutdown.Both);
        var hasCome = new TaskCompletionSource();
        var serving = Doorman.Serve(door, visitor =>
        {
            visitor.Dispose();
            hasCome.TrySetResult();
            return Task.CompletedTask;
        });
        door.Server.Listen();
        using var visitor = new TcpClient("127.0.0.1", ((IPEndPoint)door.LocalEndpoint).Port);
        // If the loop had ended with the failed accept, serving would finish first and the visitor
        // would wait in vain.
        Assert.Same(hasCome.Task, await Task.WhenAny(hasCome.Task, serving));
        door.Stop();
        // Stopping the listener has to end the loop without an exception.
        await serving;
    }

    /// <summary>Whatever a server sends without end must not be collected.</summary>
    [Fact]
    public void AServerThatTalksWithoutEndIsLeft()
    {
        using var _ = stage.World.Use();
        using var endless = new TcpListener(IPAddress.Loopback, 0);
        endless.Start();
        var sent = 0;
        var sending = new Thread(() =>
        {
            using var client = endless.AcceptTcpClient();
            // There is no line break in it, so a client that reads a whole line before it checks
            // the length would collect everything.
            var piece = Encoding.ASCII.GetBytes("220 " + new string('x', 1 << 16));
            try
            {
                // Stops at 64 MiB if the client keeps reading. Normally the client hangs up, Write
                // throws, and the test demands that this happens within 32 MiB.
                for (; sent < 64 << 20; sent += piece.Length) client.GetStream().Write(piece);
            }
            catch (IOException)
            {
                // The client has had enough.
            }
        });
        sending.Start();
        Assert.False(SmtpClass.SendMail($"{endless.LocalEndpoint}", "me@camp.example", "", "", ["a@camp.example"], "", "", null));
        sending.Join();
        Assert.InRange(sent, 1, 32 << 20);

        // The names add up to more than 5 million characters, a list too long to be accepted, so
        // the result is null.
        for (var i = 0; i < 5000; i++) files.Files[$"/logs/{i}{new string('x', 1000)}"] = [];
        Assert.Null(new FtpWeb(new Uri(files.Address).Authority, "logs", "camp", service.Secret).GetFileList(""));
    }

    /// <summary>
    /// Makes the accept loop that Feature passes down callable from a test. It is never added to a
    /// service, so Open has nothing to do.
    /// </summary>
    private sealed class Doorman : Feature
    {
        public static Task Serve(TcpListener door, Func<TcpClient, Task> serve) => Listen(door, serve);

        public override void Open(LocalService service) { }
    }
}
