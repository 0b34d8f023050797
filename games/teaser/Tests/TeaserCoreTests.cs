using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Json;
using ICSharpCode.SharpZipLib.Zip;
using Kesh;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Behaviour;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network.RPC;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Pool;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.CSharp.Analysis;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.XodaAnalysis;
using KeshPuzzlewick.SampleFrame02.Scripts.Activity;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.Componet;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.CSharp.Game;
using KeshPuzzlewick.Scripts.Level;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace Tests.Games;

/// <summary>What the questions stand on: timers, messages, sounds, bundles, panels, updates and reports.</summary>
[Collection("client")]
public class TeaserCoreTests
{
    [Theory, InlineData(44, false), InlineData(45, true), InlineData(50, true), InlineData(56, true), InlineData(57, false)]
    public void ACutIsFairWhenBothPartsAreAboutEqual(int area, bool isFair) =>
        Assert.Equal(isFair, DivideLevelBehavior0.IsFair(DivideLevelBehavior0.Count(area, 20)));

    [Fact]
    public void EachDotIsRubbedAwayOnce()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var level = room.Stage.World.Create<DrawLevelBehavior0>("Level");
        var cover = new Texture(10, 10, [.. Enumerable.Repeat((byte)255, 400)]);
        for (var time = 0; time < 2; time++) level.Rub(cover, new(0, 2, 6, 2, 6, 2));
        Assert.Equal(13, Enumerable.Range(0, 100).Count(dot => cover[dot % 10, dot / 10].A == 0));
        level.Limit = 0.13f;
        Assert.True(level.Check(cover));
        level.Limit = 0.14f;
        Assert.False(level.Check(cover));
    }

    /// <summary>Up, to the left and round a corner as well.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void WhatGoesToAndFroKeepsToItsWay(bool isBody)
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var thing = room.Stage.World.Create<ComponentMgr>("Thing");
        thing.AddData(new MoveableData(1) { Speed = 2 });
        List<Vector3> way = [new(0, 0, 0), new(1, 1, 0), new(-1, 1, 0)];
        if (isBody)
        {
            var body = thing.Object.Add<Body2D>();
            body.Kind = BodyKind.Kinematic;
            thing.AddComponent(new MoveOnPanthPhyComp(thing, body) { Path = way });
        }
        else thing.AddComponent(new MoveOnPathComp(thing) { Path = way });

        var low = Vector3.Zero;
        var high = Vector3.Zero;
        for (var frame = 0; frame < 600; frame++)
        {
            room.Stage.Frames();
            low = Vector3.Min(low, thing.Transform.Position);
            high = Vector3.Max(high, thing.Transform.Position);
        }

        Assert.True(Vector3.Distance(low, new(-1, 0, 0)) + Vector3.Distance(high, new(1, 1, 0)) < 0.05f, $"from {low} to {high}");
    }

    [Fact]
    public void WhatFliesArrivesAlthoughOthersFail()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        MonoMgr.Instance.AddUpdate(() => throw new InvalidOperationException("in each frame"));
        var flight = new FlyAni(new(4, 0, 0), isLocal: false) { Speed = 5, ReachBack = _ => throw new InvalidOperationException("at each arrival") };
        for (var i = 0; i < 3; i++) flight.anis.Add(room.Stage.World.Create("Coin").Transform);
        flight.Init();
        flight.Burst();
        room.Stage.Seconds(3);
        Assert.True(flight.IsOver);
    }

    [Fact]
    public void ATimerThatIsSetAgainBeginsAnew()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var timers = GameTimers.inst;
        var calls = 0;
        KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils.TimerCallback call = _ => calls++;
        timers.Add(0.1f, 2, call);
        room.Stage.Seconds(1);
        Assert.Equal(2, calls);
        timers.Add(0.1f, 0, call);
        timers.Add(0.5f, 1, call);
        room.Stage.Seconds(0.4f);
        Assert.Equal(2, calls);
        room.Stage.Seconds(0.8f);
        Assert.Equal(3, calls);
        Assert.False(timers.Exists(call));
    }

    /// <summary>Somebody gave it back before its time was over.</summary>
    [Fact]
    public void ADelayEndsWithWhoeverHadTheThing()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var coin = room.Stage.World.Create("Coin");
        coin.Add<PrefabInfo>().prefabName = "coin";
        RecycleManager.Instance.RecycleDelay(1, coin.Transform);
        room.Stage.Seconds(0.5f);
        RecycleManager.Instance.Recycle(coin);
        Assert.Same(coin, PrefabPoolManager.Instance.Get("coin"));
        room.Stage.Seconds(1);
        Assert.True(coin.IsActive);
        RecycleManager.Instance.RecycleDelay(1, coin.Transform);
        room.Stage.Seconds(1.1f);
        Assert.False(coin.IsActive);
    }

    /// <summary>Scripts write them, too.</summary>
    [Theory, InlineData("attach '{0}' as other"), InlineData("vacuum into '{0}.new'"), InlineData("select fts3_tokenizer('simple')")]
    public void NoQueryReachesBeyondItsDatabase(string query)
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        room.Write("other.db", "");
        room.Write("data/persistent/own.db", "");
        FileUtils.Instance.AddSearchPath(room.Path("data/persistent"));
        var database = SQLite.Create("own.db")!;
        Assert.Equal(SQLite.SQLITE_OK, database.Excute("select 1"));
        Assert.NotEqual(SQLite.SQLITE_OK, database.Excute(string.Format(CultureInfo.InvariantCulture, query, room.Path("other.db"))));
        SQLite.CloseAll();
    }

    [Fact]
    public void ARecordComesBackWithAllThatItKept()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        DataPool.Get<Scores>().Levels.ToDictionary()["first"] = 3;
        DataPool.Get<Scores>().Serialize();
        DataPool.Clear();
        Assert.Equal(3, DataPool.Get<Scores>().Levels.ToDictionary()["first"]);
    }

    [Fact]
    public void MessagesAreWholeHoweverTheyAreCut()
    {
        var texts = new[] { "{}", new string('a', 5000), "", "end" };
        var bytes = texts.Index().SelectMany(text =>
        {
            var message = RPCData.Create();
            message.SetData(text.Index, text.Item);
            return message.FullData.ToArray();
        }).ToArray();
        Assert.True(bytes.Length < 1000);
        foreach (var size in new[] { 1, 3, 8, bytes.Length })
        {
            var receiver = new RPCReceiver();
            var came = bytes.Chunk(size).SelectMany(piece => receiver.OnReceive(piece, piece.Length))
                .Select(message => ((int)message.Cmd, Encoding.UTF8.GetString(message.FullData)));
            Assert.Equal(texts.Index(), came);
        }
    }

    [Fact]
    public void AConnectionCarriesMessagesBothWaysUntilItEnds()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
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
            var bytes = new byte[RPCData.HeadFixSize + 4];
            room.Stage.Until(() => other.Available == bytes.Length, 10, "the greeting");
            stream.ReadExactly(bytes);
            stream.Write(bytes);
            room.Stage.Until(() => heard != "", 10, "its echo");
        }

        room.Stage.Until(() => isOver, 10, "the end");
        Assert.Equal(("5 True", false), (heard, client.IsConnected));

        bool? isThere = null;
        client.OnConnectResultCallback = result => isThere = result;
        client.Connect("127.0.0.1", 70000);
        room.Stage.Until(() => isThere == false, 10, "the answer for a port that cannot be");
    }

    [Fact]
    public void SoundsHaveNumbersAndGiveTheirBundleBack()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        ResourceLoad.InitResourceLoad();
        Directory.CreateDirectory(ResourceLoad.GetUpdateResPath());
        File.WriteAllBytes(Path.Combine(ResourceLoad.GetUpdateResPath(), "songs"),
            Bundle.Write([("songs", StoredForm.Write(new Sound { Channels = 1, Samples = new short[8820] }))]));
        var songs = new AssetInfo { bundleName = "songs", resources = [new() { ResourceName = "assets/beep", ResourcePath = "songs" }] };
        ResourceLoad.SaveJson(new AssetTotalInfo { allAssetBundles = [songs] }, Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.ASSET_INFO_FILE_NAME));
        ResourceLoad.EnableAssetBundle = true;
        var sounds = SoundManager.Instance;
        Assert.Equal((0, 1), (sounds.Play2DEffect("assets/beep"), sounds.Play2DEffect("assets/beep", 0.5f)));
        room.Stage.Frames(2);
        Assert.True(sounds.Is2DEffectPlaying(0) && !sounds.Is2DEffectPlaying(1));
        room.Stage.Until(() => sounds.GetAudioSource(0) == null, 2, "the end of the first one");
        room.Stage.Until(() => sounds.Is2DEffectPlaying(1), 2, "the second one");
        sounds.StopAll2DEffect();
        room.Stage.Seconds(3);
        Assert.False(AssetBundleManager.IsLoaded("songs"));
    }

    [Fact]
    public void TheHarnessOpensAGameAndClosesItAfterItsEnd()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var item = new SceneObject("Item", typeof(Rectangle), typeof(Button));
        new SceneObject("Picture", typeof(Rectangle)).Transform.SetParent(item.Transform);
        new SceneObject("Number", typeof(Rectangle), typeof(Text)).Transform.SetParent(item.Transform);
        var list = room.Stage.World.Create("List");
        var played = new PlayedGame();
        var harness = room.Stage.World.Create<LevelManager>("Harness");
        harness.levelNum = 3;
        harness.levelItem = room.Stage.World.Instantiate(item, list.Transform);
        harness.levelRoot = list.Transform;
        harness.miniGameCtr = played;
        harness.Init();
        Assert.Equal(["1", "2", "3"], list.GetAllBelow<Text>(true).Select(text => text.Content));
        list.Transform[1].Object.Get<Button>()!.Click();
        Assert.Equal((2, false), (played.Level, harness.Object.IsActive));
        played.Tell!("Finish", [2, true]);
        room.Stage.Seconds(2);
        Assert.Equal(2, played.Level);
        room.Stage.Seconds(2);
        Assert.Equal((0, true), (played.Level, harness.Object.IsActive));
    }

    private sealed class PlayedGame : IFGame
    {
        public int Level { get; private set; }

        public GameMessager? Tell { get; private set; }

        public void Open(int levelId, GameLoader loader, GameMessager messager) => (Level, Tell) = (levelId, messager);

        public GAME_STATE State() => GAME_STATE.PLAYING;

        public void Reset() { }

        public void Pause() { }

        public void Resume() { }

        public void Fail() { }

        public void Close()
        {
            Level = 0;
            Tell!("Close", null);
        }
    }

    [Fact]
    public void AnArchiveWritesOnlyIntoItsFolder()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        Assert.True(ZipHelper.UnzipFile(Pack("a/b.txt"), room.Path("data/out")));
        Assert.Equal("a/b.txt", File.ReadAllText(room.Path("data/out/a/b.txt")));
        Assert.False(ZipHelper.UnzipFile(Pack("../c.txt"), room.Path("data/out")));
        Assert.False(File.Exists(room.Path("data/c.txt")));

        static byte[] Pack(string name)
        {
            var packed = new MemoryStream();
            using (var archive = new ZipOutputStream(packed))
            {
                archive.PutNextEntry(new(name));
                archive.Write(Encoding.UTF8.GetBytes(name));
            }

            return packed.ToArray();
        }
    }

    [Fact]
    public void BundlesStayAsLongAsSomethingNeedsThem()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        ResourceLoad.InitResourceLoad();
        var red = new Material("lit");
        var toy = new SceneObject("Toy", typeof(MeshRenderer));
        toy.Get<MeshRenderer>()!.Material = red;
        Ship("toys", toy);
        Ship("paint", red);
        var paint = new AssetInfo { bundleName = "paint" };
        var toys = new AssetInfo { bundleName = "toys", depends = ["paint"], resources = [new() { ResourceName = "assets/toy", ResourcePath = "toys" }] };
        ResourceLoad.SaveJson(new AssetTotalInfo { allAssetBundles = [toys, paint] }, Home(PathConst.ASSET_INFO_FILE_NAME));

        var one = AssetBundleManager.LoadGameObject("assets/toy")!;
        var other = AssetBundleManager.LoadGameObject("assets/toy")!;
        Assert.True(AssetBundleManager.IsLoaded("toys") && AssetBundleManager.IsLoaded("paint"));
        Assert.Equal("lit", one.Get<MeshRenderer>()!.Material!.Shader);
        one.DestroyNow();
        room.Stage.Seconds(3);
        Assert.True(AssetBundleManager.IsLoaded("toys"));
        other.DestroyNow();
        room.Stage.Seconds(3);
        Assert.False(AssetBundleManager.IsLoaded("toys") || AssetBundleManager.IsLoaded("paint"));

        void Ship(string name, EngineObject asset)
        {
            Directory.CreateDirectory(Home(""));
            File.WriteAllBytes(Home(name), Bundle.Write([(name, StoredForm.Write(asset, other => other == red && other != asset ? "paint" : null))]));
        }

        static string Home(string name) => Path.Combine(ResourceLoad.GetUpdateResPath(), name);
    }

    [Fact]
    public void TwoFingersPinchAndTurn()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var fingers = room.Stage.World.Input;
        var pinched = 0f;
        var turned = 0f;
        InputManager.Instance.onWheelEvent = by => pinched += by;
        InputManager.Instance.onRotateEvent = by => turned += by;
        fingers.PointerDown(new(300, 600));
        fingers.PointerDown(new(400, 600), 1);
        room.Stage.Frames(2);
        fingers.PointerMove(new(450, 600), 1);
        room.Stage.Frames(2);
        Assert.Equal((50, 0), (pinched, turned));
        fingers.PointerMove(new(450, 626), 1);
        room.Stage.Frames(2);
        Assert.Equal((50, 10), (pinched, turned));
    }

    [Fact]
    public void AListInTheWorldUsesItsPlacesAgain()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var list = room.Stage.World.Create<ScrollBehaviour>("List");
        var hidden = 0;
        list.lines = [default];
        list.itemRenderer = (index, item, isShown) =>
        {
            item.Object.SetActive(isShown);
            if (!isShown) hidden++;
        };
        list.numItems = 20;
        var last = list.GetItemTrans(19)!;
        list.SetScrollPer(2);
        Assert.Equal(-1.5f, list.Transform.LocalPosition.X, 3);
        list.numItems = 6;
        Assert.Equal((14, false, 0), (hidden, last.Object.IsActive, list.Transform.LocalPosition.X));
        list.numItems = 20;
        Assert.True(list.GetItemTrans(19) == last && last.Object.IsActive);
    }

    [Fact]
    public void APanelIsMadeOnceAndShownAgain()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        ResMgr.Instance.SetLoadFun((path, done) => done(Path.GetFileNameWithoutExtension(path) switch
        {
            "mainui" => new SceneObject("MainUI"),
            "probe" => new SceneObject("Probe", typeof(ProbePanel)),
            _ => null,
        }));
        UIManager.Instance.OpenSafe<ProbePanel>("Probe", UILayer.mid);
        var panel = UIManager.Instance.GetPanel<ProbePanel>("Probe")!;
        UIManager.Instance.Hide("Probe");
        Assert.False(panel.IsActive);
        UIManager.Instance.OpenSafe<ProbePanel>("Probe", UILayer.mid);
        Assert.Same(panel, UIManager.Instance.GetPanel<ProbePanel>("Probe"));
        UIManager.Instance.Close("Probe");
        Assert.Null(UIManager.Instance.GetPanel<ProbePanel>("Probe"));
        Assert.Equal(["made", "refreshed", "shown", "hidden", "shown", "hidden"], panel.Calls);
    }

    private sealed class ProbePanel : BasePanel
    {
        [NotStored] public List<string> Calls = [];

        public override void InitComponents() => Calls.Add("made");

        public override void ReFresh() => Calls.Add("refreshed");

        public override void Show(object? info) => Calls.Add("shown");

        public override void Hide(object? info) => Calls.Add("hidden");
    }

    /// <summary>The first server is silent, and one file is not as long as it should be.</summary>
    [Fact]
    public void AnUpdateFetchesOnlyWhatIsMissing()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var files = new[] { "Lua/good.lua", "Lua/late.lua" };
        var list = new AssetTotalInfo { allLuaAsset = [.. files.Select(name => new AssetInfo { bundleName = name, hash = name, fileSize = 4 })] };
        Write("data/server/appinfo.json", new AppInfo { assetTotalHash = "new", updateNotice = "More" });
        Write("data/server/assetinfo.json", list);
        room.Write("data/server/Lua/good.lua", "good");
        room.Write("data/server/Lua/late.lua", "la");
        ResourceLoad.InitResourceLoad();
        ResourceLoad.SaveJson(new ServerConfig { checkUpdate = true }, Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.GAME_CONFIG_FILE_NAME));
        UrlManager.Instance.OnInitUrl();
        UrlManager.Instance.ParseServerJson(JsonSerializer.SerializeToElement(new { update_url = $"file://{room.Path("data/nowhere")}/",
            update_url2 = $"file://{room.Path("data/server")}/" }));

        var view = room.Stage.World.Create<DownloadView>("Download");
        var player = view.Object.Add<Starter>();
        view.StartGame();
        room.Stage.Until(() => player.Again is not null, 20, "the complaint");
        Assert.Contains("down is 2   server is 4", player.Errors);
        Assert.DoesNotContain("good.lua", player.Errors);
        Assert.False(player.IsLoaded);

        room.Write("data/server/Lua/late.lua", "late");
        File.Delete(room.Path("data/server/Lua/good.lua"));
        player.Again!();
        room.Stage.Until(() => player.IsLoaded, 20, "the game");
        Assert.All(files, name => Assert.Equal(4, new FileInfo(Path.Combine(ResourceLoad.GetUpdateResPath(), name)).Length));
        Assert.Equal("new", ResourceLoad.GetLocalAppInfo().assetTotalHash);

        void Write(string path, object value) => room.Write(path, JsonSerializer.Serialize(value, new JsonSerializerOptions { IncludeFields = true }));
    }

    [Theory, InlineData("http://camp.example/", true), InlineData("https://camp.example/", false)]
    public void NobodyOnTheWayChangesAnUpdate(string server, bool isRefused)
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var down = new ResDownloader();
        var told = new List<string?>();
        down.SetCheckHandler((_, error) => told.Add(error));
        down.ParseCheckUpdateItems(new() { Url = server + PathConst.ASSET_INFO_FILE_NAME, data = "{}"u8.ToArray() });
        Assert.Equal(isRefused, Assert.Single(told)?.Contains(server) ?? false);
    }

    /// <summary>Some servers write their numbers as texts.</summary>
    [Theory, InlineData("200"), InlineData("\"200\"")]
    public void TheServerOfAGameTellsWhereItsUpdatesAre(string code)
    {
        using var service = new Client.Service.LocalService();
        service.On("/api/update", visit => visit.Send($$$"""{"code":{{{code}}},"data":{"update_url":"there/"}}"""));
        using var room = new Room();
        using var use = room.Stage.World.Use();
        ResourceLoad.InitResourceLoad();
        ResourceLoad.SaveJson(new ServerConfig { gameUrl = service.At("").TrimEnd('/') },
            Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.GAME_CONFIG_FILE_NAME));
        UrlManager.Instance.OnInitUrl();
        var player = room.Stage.World.Create<Starter>("Player");
        player.Object.Add<DownloadView>().HttpServerAddress();
        room.Stage.Until(() => player.IsLoaded || player.Again is not null, 20, "the answer");
        Assert.Equal(("", "there/"), (player.Errors, UrlManager.Instance.GetUpdateUrl(false)));
        Assert.Equal("""{"gamekey":"1-200-1-1-1"}""", service.Visits.First().Text);
    }

    [Fact]
    public void TheGameStartsAsAProgramOfItsOwn()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var player = room.Stage.World.Create<Starter>("Program");
        player.Object.Add<GameMain>();
        room.Stage.Until(() => player.IsLoaded, 5, "the game");
        Assert.Equal("MuseWit2", GameManager.GameName);
    }

    [Fact]
    public void ASceneOpensWhenItMayAndWhatAllNeedStays()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var world = room.Stage.World;
        var ticks = 0;
        var heard = new List<string>();
        foreach (var name in new[] { "halls/red", "halls/blue" }) world.Scenes.Add(name, hall => hall.Create(name[6..]));
        Bus.Instance.AddListener<string>("ChangeScene", heard.Add);
        SceneMgr.Instance.LoadScene("halls/", "red");
        room.Stage.Frames(5);
        Assert.Null(world.Find("red"));
        SceneMgr.Instance.OpenNewScene = true;
        room.Stage.Frames(5);
        Assert.NotNull(world.Find("red"));
        GameTimers.inst.AddUpdate(_ => ticks++);
        SceneMgr.Instance.LoadScene("halls/", "blue");
        room.Stage.Frames(5);
        Assert.Equal((true, false), (world.Find("blue") != null, world.Find("red") != null));
        ticks = 0;
        room.Stage.Frames(5);
        Assert.True(ticks > 0);
        Assert.Equal(["red", "blue"], heard);
    }

    [Fact]
    public void ReportsTellWhatHappenedAndHowLongOnePlays()
    {
        using var service = new Client.Service.LocalService();
        service.On("/api/report/log", visit => visit.Send("thanks"));
        using var room = new Room();
        using var use = room.Stage.World.Use();
        XodaDataGAApi.URL = service.At("").TrimEnd('/');
        try
        {
            var analysis = new XodaAnalysis { appKey = "owl" };
            analysis.OnEnter();
            AnalysisCenter.Instance.SetOtherInfo(AnalysisConst.ParamLevel, "7");
            analysis.OnCustomEvent(AnalysisType.LevelRestart);
            room.Stage.Seconds(32);
            room.Stage.Until(() => service.Visits.Count == 4, 60, "four reports");
        }
        finally
        {
            XodaDataGAApi.URL = "";
        }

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
            await visit.SendRaw("HTTP/1.1 200 OK\r\nContent-Length: 8\r\n\r\nhalf"u8.ToArray());
            await Task.Delay(Timeout.Infinite);
        });
        using var room = new Room();
        using var use = room.Stage.World.Use();
        HTTPResponse? answer = null;
        new HTTPRequest(new(service.At("half")) { timeout = 200, retryCount = 0 }, heard => answer = heard).Start();
        room.Stage.Until(() => answer is not null, 20, "the end");
        Assert.Equal("error: time out", answer!.Error);
    }

    [Fact]
    public void ATextCanBeFetchedAtOnce()
    {
        using var service = new Client.Service.LocalService();
        service.On("/note", visit => visit.Send("你好"));
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var down = new ResDownloader();
        Assert.Equal("你好", down.SimpleHttp(service.At("note")));
        Assert.Throws<IOException>(() => down.SimpleHttp(service.At("nothing")));
    }

    [Fact]
    public void StatesTellWhenTheyAreOver()
    {
        using var stage = new Stage();
        using var use = stage.World.Use();
        var clip = new Clip("round", 1, true);
        var controller = new AnimatorController
        {
            Parameters = [new("speed", ParameterKind.Number, 1)],
            States = [.. new[] { "rest", "walk", "jump" }.Select(name => new AnimatorState(name, clip) { SpeedBy = "speed" })],
        };
        var figure = stage.World.Create<Engine.Animator>("Figure");
        figure.Controller = controller;
        var heard = new List<string>();
        var helper = figure.Object.Add<AnimatorHelper>();
        helper.stateNameList = ["rest", "walk"];
        helper._doneCall = heard.Add;

        helper.Play("walk");
        stage.Seconds(3.5f);
        Assert.Equal(["walk"], heard);
        helper.Play("jump");
        Assert.Equal("walk", helper.GetCurrentAniName());

        // A change that is under way ends at once for the next one.
        helper.ForceCrossFade("rest", 0.5f);
        helper.ForceCrossFade("walk", 0.5f);
        Assert.Equal(("rest", "walk"), (figure.StateName, figure.NextStateName));
        stage.Seconds(0.7f);
        Assert.Equal("walk", helper.GetCurrentAniName());

        helper.Enabled = false;
        var there = figure.Object.Add<SingleInAnimator>();
        var rounds = 0;
        Action count = () => rounds++;
        there.AddDoneCall(count);
        there.AddDoneCall(count);
        there.Play("jump", false);
        stage.Seconds(0.6f);
        there.Play("jump", true);
        stage.Seconds(0.3f);
        Assert.Equal((0, 0.3f), (rounds, MathF.Round(figure.Progress, 1)));
        stage.Seconds(0.4f);
        Assert.True(rounds > 0);
        there.PlayToEnd("jump");
        rounds = 0;
        stage.Frames(5);
        Assert.Equal(0, rounds);
    }

    private sealed class Scores : ISerializableData
    {
        public Serialization<string, int> Levels = new([]);

        public override void Init() { }
    }

    /// <summary>Says yes to everything.</summary>
    private sealed class Starter : Component, IDownloadListener
    {
        public Action? Again { get; private set; }

        public string Errors { get; private set; } = "";

        public bool IsLoaded { get; private set; }

        public int GetLoadCount() => 0;

        public bool DoLoad(int index) => true;

        public void OnLoadDone() => IsLoaded = true;

        public void ShowUpdateView() { }

        public void UpdateProgress(int nVal, string des) { }

        public void ShowTipView(string tipStr, string btnStr, string? errorStr, Action? sureCall) => (Errors, Again) = (errorStr ?? tipStr, sureCall);

        public void ShowConfirmView(string noticeStr, Action? sureCall) => sureCall!();
    }

    /// <summary>An empty world with a folder of its own.</summary>
    private sealed class Room : IDisposable
    {
        private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory();

        public Room() => Stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, Path("data")))));

        public Stage Stage { get; }

        public string Path(string name) => System.IO.Path.Combine(folder.FullName, name);

        public void Write(string name, string text)
        {
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(Path(name))!);
            File.WriteAllText(Path(name), text);
        }

        public void Dispose()
        {
            Stage.Dispose();
            folder.Delete(true);
        }
    }
}
