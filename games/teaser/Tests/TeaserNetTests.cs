/*
 * Checks messages, updates, reports and plain requests against servers that the tests set up
 * themselves: a TCP listener on the loopback address, a local HTTP service or folders behind file
 * URLs. Answers arrive through callbacks while the stage runs, so a test starts something, waits
 * in Stage.Until for what the callback sets, and asserts after that. In the tests of updates a
 * Starter sits on the same object as a DownloadView and records its errors, its retry action and
 * the end of loading. There the server's settings are saved first, then UrlManager is initialised,
 * and the view starts last.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using ICSharpCode.SharpZipLib.Zip;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network.RPC;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.CSharp.Analysis;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.XodaAnalysis;
using KeshPuzzlewick.Scripts.CSharp.Game;

namespace Tests.Games;

/// <summary>What the questions get from servers and tell them: messages, updates and reports.</summary>
[Collection("client")]
public sealed class TeaserNetTests : TeaserRoom
{
    [Fact]
    public void MessagesAreWholeHoweverTheyAreCut()
    {
        // The cases are a tiny text, one far longer than any piece, an empty one, and a last one
        // that is read correctly only if the three before it ended at the right byte.
        var texts = new[] { "{}", new string('a', 5000), "", "end" };
        var bytes = texts.Index().SelectMany(text =>
        {
            var message = RPCData.Create();
            message.SetData(text.Index, text.Item);
            return message.FullData.ToArray();
        }).ToArray();
        // The texts have over 5000 characters, so fewer than 1000 bytes mean that the long one
        // travels packed and that the receiver has to unpack it.
        Assert.True(bytes.Length < 1000);
        // Pieces of 1 and 3 bytes cut through heads as well as bodies, and the last size delivers
        // all messages in a single call, which then has to return several.
        foreach (var size in new[] { 1, 3, 8, bytes.Length })
        {
            // The receiver keeps unfinished bytes between calls, so each size starts with a new
            // one.
            var receiver = new RPCReceiver();
            var came = bytes.Chunk(size).SelectMany(piece => receiver.OnReceive(piece, piece.Length))
                .Select(message => ((int)message.Cmd, Encoding.UTF8.GetString(message.FullData)));
            Assert.Equal(texts.Index(), came);
        }
    }

    [Fact]
    public void AConnectionCarriesMessagesBothWaysUntilItEnds()
    {
        using var use = World.Use();
        // Port 0 lets the system pick a free port, which is read back from LocalEndpoint for the
        // client.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var client = new RPCClient { HeartCmd = 1 };
        var heard = "";
        var isOver = false;
        client.OnConnectResultCallback = isThere =>
        {
            var message = RPCData.Create();
            message.SetData(5, $"{isThere}");
            client.SendData(message);
        };
        client.OnOneRPCDataFinishCallback = (command, text) => heard += $"{command} {text}";
        client.OnDisconnectCallback = () => isOver = true;
        client.Connect("127.0.0.1", ((IPEndPoint)server.LocalEndpoint).Port);
        using (var other = server.AcceptTcpClient())
        {
            var stream = other.GetStream();
            // The greeting is "True", four bytes in UTF-8 behind a head of fixed size. The wait
            // asks for exactly this length, so a greeting of another size would never end it.
            var bytes = new byte[RPCData.HeadFixSize + 4];
            Stage.Until(() => other.Available == bytes.Length, 10, "the greeting");
            stream.ReadExactly(bytes);
            // The same bytes go back unchanged, which shows that both directions share one format.
            // Leaving the block then closes the server's end, and that is what the client must
            // notice.
            stream.Write(bytes);
            Stage.Until(() => heard != "", 10, "its echo");
        }

        Stage.Until(() => isOver, 10, "the end");
        Assert.Equal(("5 True", false), (heard, client.IsConnected));

        // Null means that no answer has come yet, so the wait ends only on an explicit false. The
        // old callback has to be replaced first, because it would send a greeting.
        bool? isThere = null;
        client.OnConnectResultCallback = result => isThere = result;
        // Ports end at 65535. The failure has to arrive through the callback like any other, not
        // as an exception from Connect.
        client.Connect("127.0.0.1", 70000);
        Stage.Until(() => isThere == false, 10, "the answer for a port that cannot be");
    }

    [Fact]
    public void AnArchiveWritesOnlyIntoItsFolder()
    {
        using var use = World.Use();
        Assert.True(ZipHelper.UnzipFile(Pack("a/b.txt"), At("data/out")));
        // 255 characters is the longest name that common file systems take, so a path check must
        // not turn it down.
        Assert.True(ZipHelper.UnzipFile(Pack(new('n', 255)), At("data/out")));
        Assert.Equal("a/b.txt", File.ReadAllText(At("data/out/a/b.txt")));
        // From data/out this name leads to data/c.txt. The call has to report failure, and the
        // next line looks for the file at just that place.
        Assert.False(ZipHelper.UnzipFile(Pack("../c.txt"), At("data/out")));
        Assert.False(File.Exists(At("data/c.txt")));

        static byte[] Pack(string name)
        {
            // Each entry contains its own name, so a test can tell from the text which entry was
            // written. The archive must be closed before the bytes are taken, since its directory
            // is written at the end; ToArray still works on the closed stream.
            var packed = new MemoryStream();
            using (var archive = new ZipOutputStream(packed))
            {
                archive.PutNextEntry(new(name));
                archive.Write(Encoding.UTF8.GetBytes(name));
            }

            return packed.ToArray();
        }
    }

    /// <summary>The first server is silent, and one file is not as long as it should be.</summary>
    [Fact]
    public void AnUpdateFetchesOnlyWhatIsMissing()
    {
        using var use = World.Use();
        var files = new[] { "Lua/good.lua", "Lua/late.lua" };
        // Both files are announced with 4 bytes. "good" has them, while "la" has only 2, which
        // gives the numbers in the complaint below.
        var list = new AssetTotalInfo { allLuaAsset = [.. files.Select(name => new AssetInfo { bundleName = name, hash = name, fileSize = 4 })] };
        Store("data/server/appinfo.json", new AppInfo { assetTotalHash = "new", updateNotice = "More" });
        Store("data/server/assetinfo.json", list);
        Write("data/server/Lua/good.lua", "good");
        Write("data/server/Lua/late.lua", "la");
        ResourceLoad.InitResourceLoad();
        // OnInitUrl comes after this, so that the saved settings are there when the addresses are
        // set up.
        ResourceLoad.SaveJson(new ServerConfig { checkUpdate = true }, Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.GAME_CONFIG_FILE_NAME));
        UrlManager.Instance.OnInitUrl();
        // The first address points to a folder that does not exist, so everything has to come from
        // the second one.
        UrlManager.Instance.ParseServerJson(JsonSerializer.SerializeToElement(new { update_url = $"file://{At("data/nowhere")}/",
            update_url2 = $"file://{At("data/server")}/" }));

        var view = World.Create<DownloadView>("Download");
        var player = view.Object.Add<Starter>();
        view.StartGame();
        Stage.Until(() => player.Again is not null, 20, "the complaint");
        Assert.Contains("down is 2   server is 4", player.Errors);
        Assert.DoesNotContain("good.lua", player.Errors);
        Assert.False(player.IsLoaded);

        Write("data/server/Lua/late.lua", "late");
        // The good file is gone from the server now. The second attempt can succeed only if it
        // keeps the copy from the first and fetches nothing but the late one.
        File.Delete(At("data/server/Lua/good.lua"));
        player.Again!();
        Stage.Until(() => player.IsLoaded, 20, "the game");
        Assert.All(files, name => Assert.Equal(4, new FileInfo(Path.Combine(ResourceLoad.GetUpdateResPath(), name)).Length));
        Assert.Equal("new", ResourceLoad.GetLocalAppInfo().assetTotalHash);

        // The serializer leaves out public fields unless it is told to include them.
        void Store(string path, object value) => Write(path, JsonSerializer.Serialize(value, new JsonSerializerOptions { IncludeFields = true }));
    }

    [Theory, InlineData("http://camp.example/", true), InlineData("https://camp.example/", false)]
    public void NobodyOnTheWayChangesAnUpdate(string server, bool isRefused)
    {
        using var use = World.Use();
        var down = new ResDownloader();
        var told = new List<string?>();
        down.SetCheckHandler((_, error) => told.Add(error));
        // The handler must be called exactly once in either case. Over http its error names the
        // server; over https there may be no error at all, which counts as not refused.
        down.ParseCheckUpdateItems(new() { Url = server + PathConst.ASSET_INFO_FILE_NAME, data = "{}"u8.ToArray() });
        Assert.Equal(isRefused, Assert.Single(told)?.Contains(server) ?? false);
    }

    /// <summary>Some servers write their numbers as texts.</summary>
    [Theory, InlineData("200"), InlineData("\"200\"")]
    public void TheServerOfAGameTellsWhereItsUpdatesAre(string code)
    {
        using var service = new Client.Service.LocalService();
        // Three dollar signs make triple braces the placeholder, so the single and double braces
        // of the JSON stand for themselves. The code arrives once as a number and once in quotes.
        service.On("/api/update", visit => visit.Send($$$"""{"code":{{{code}}},"data":{"update_url":"there/"}}"""));
        using var use = World.Use();
        ResourceLoad.InitResourceLoad();
        ResourceLoad.SaveJson(new ServerConfig { gameUrl = service.At("").TrimEnd('/') },
            Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.GAME_CONFIG_FILE_NAME));
        UrlManager.Instance.OnInitUrl();
        var player = World.Create<Starter>("Player");
        player.Object.Add<DownloadView>().HttpServerAddress();
        // A complaint ends the wait too, so a failure shows up with its text in the comparison
        // below instead of as a timeout.
        Stage.Until(() => player.IsLoaded || player.Again is not null, 20, "the answer");
        Assert.Equal(("", "there/"), (player.Errors, UrlManager.Instance.GetUpdateUrl(false)));
        Assert.Equal("""{"gamekey":"1-200-1-1-1"}""", service.Visits.First().Text);
    }

    [Fact]
    public void TheGameStartsAsAProgramOfItsOwn()
    {
        using var use = World.Use();
        var player = World.Create<Starter>("Program");
        player.Object.Add<GameMain>();
        Stage.Until(() => player.IsLoaded, 5, "the game");
        Assert.Equal("MuseWit2", GameManager.GameName);
    }

    [Fact]
    public void ReportsTellWhatHappenedAndHowLongOnePlays()
    {
        using var service = new Client.Service.LocalService();
        service.On("/api/report/log", visit => visit.Send("thanks"));
        using var use = World.Use();
        // The address is static and would outlive this test, so the finally block empties it even
        // when a wait fails.
        XodaDataGAApi.URL = service.At("").TrimEnd('/');
        try
        {
            var analysis = new XodaAnalysis { appKey = "owl" };
            analysis.OnEnter();
            // The level is set before the event is sent, so that the report of the event can carry
            // it.
            AnalysisCenter.Instance.SetOtherInfo(AnalysisConst.ParamLevel, "7");
            analysis.OnCustomEvent(AnalysisType.LevelRestart);
            // The last report speaks of 30 seconds of play, so the stage runs a little longer than
            // that.
            Stage.Seconds(32);
            Stage.Until(() => service.Visits.Count == 4, 60, "four reports");
        }
        finally
        {
            XodaDataGAApi.URL = "";
        }

        // The body is JSON whose "message" is a text with JSON in it, hence the two parses.
        // Sorting by type makes the indexes below independent of the order in which the requests
        // came.
        var reports = service.Visits.Select(visit => JsonDocument.Parse(JsonDocument.Parse(visit.Text).RootElement.GetProperty("message")
            .GetString()!).RootElement).OrderBy(Type).ToArray();
        Assert.Equal([100, 200, 201, 300], reports.Select(Type));
        Assert.Equal(("owl", "7", "0"), (Of(0, "gamekey"), Of(1, "level"), Of(2, "res")));
        Assert.Equal(("0", "30"), (Of(0, "duration"), Of(3, "duration")));

        static int Type(JsonElement report) => int.Parse(report.GetProperty("type").GetString()!);
        string? Of(int report, string key) => reports[report].GetProperty(key).GetString();
    }

    [Fact]
    public void AnAnswerThatStallsEndsAllTheSame()
    {
        using var service = new Client.Service.LocalService();
        service.On("/half", async visit =>
        {
            // Eight bytes are promised and four are sent. The endless delay keeps the connection
            // open, so that only the time limit can end the request.
            await visit.SendRaw("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf"u8.ToArray());
            await Task.Delay(Timeout.Infinite);
        });
        using var use = World.Use();
        HTTPResponse? answer = null;
        new HTTPRequest(new(service.At("half")) { timeout = 200, retryCount = 0 }, heard => answer = heard).Start();
        Stage.Until(() => answer is not null, 20, "the end");
        Assert.Equal("error: time out", answer!.Error);
    }

    [Fact]
    public void ATextCanBeFetchedAtOnce()
    {
        using var service = new Client.Service.LocalService();
        service.On("/note", visit => visit.Send("你好"));
        using var use = World.Use();
        var down = new ResDownloader();
        Assert.Equal("你好", down.SimpleHttp(service.At("note")));
        // The service has no answer for this path, and the caller must get an exception rather
        // than an empty text.
        Assert.Throws<IOException>(() => down.SimpleHttp(service.At("nothing")));
    }

    /// <summary>Says yes to everything.</summary>
    private sealed class Starter : Component, IDownloadListener
    {
        /// <summary>
        /// Taken from the last tip. It stays null until there is a tip that offers an action, which
        /// is why tests wait for it before they call it.
        /// </summary>
        public Action? Again { get; private set; }

        public string Errors { get; private set; } = "";

        public bool IsLoaded { get; private set; }

        /// <summary>
        /// With a count of zero there is nothing to load, so OnLoadDone can follow as soon as the
        /// update is through.
        /// </summary>
        public int GetLoadCount() => 0;

        public bool DoLoad(int index) => true;

        public void OnLoadDone() => IsLoaded = true;

        public void ShowUpdateView() { }

        public void UpdateProgress(int nVal, string des) { }

        /// <summary>
        /// The error wins over the tip when there is one, so Errors holds the most telling text of
        /// the last tip.
        /// </summary>
        public void ShowTipView(string tipStr, string btnStr, string? errorStr, Action? sureCall) => (Errors, Again) = (errorStr ?? tipStr, sureCall);

        /// <summary>By a nervous finger.</summary>
        public void ShowConfirmView(string noticeStr, Action? sureCall)
        {
            // The second call stands for a double press. A test that passes through here also
            // shows that confirming twice does no harm.
            sureCall!();
            sureCall();
        }
    }
}
