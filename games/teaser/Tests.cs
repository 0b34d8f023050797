/*
 * Plays the teaser game as a person would and checks some of the parts it is built on. Tests that
 * need a whole game make an Opening, which builds the game's page, waits until a question is being
 * played and then offers Player for buttons and Person for answers. Tests that need files or
 * timers make a Room, an empty world over a temporary folder, and enter it with Use before they
 * touch shared objects such as GameTimers.inst or ResourceLoad. The Stage moves time on with
 * Seconds, Frames or Until, so later effects are checked after such a call.
 */
using System.Text;
using System.Text.Json;
using Client.Games;
using ICSharpCode.SharpZipLib.Zip;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Network.RPC;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Update;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.Scripts.KESH;
using KeshPuzzlewick.Scripts.Level;

namespace Tests.Games;

/// <summary>
/// xUnit does not run classes of one collection side by side. That matters here because the tests
/// work on static state, and TeaserCoreTests, which uses the same objects, bears the same
/// collection name.
/// </summary>
[Collection("client")]
public class TeaserTests
{
    /// <summary>
    /// Questions count from 1, and their number is taken from the list of solutions, so a new
    /// solution gets its test without a change here.
    /// </summary>
    public static TheoryData<int> Questions => [.. Enumerable.Range(1, TeaserPlayer.Solutions.Count)];

    /// <summary>What one tries first leaves the question open, and it can still be answered.</summary>
    [Theory, MemberData(nameof(Questions))]
    public void AQuestionIsSolvedByItsAnswerOnly(int level)
    {
        using var game = new Opening(level);
        game.Person.Stumble(level);
        // A wrong attempt could end the question with a delay. Seven seconds pass before the
        // absence of the button is taken as proof.
        game.Stage.Seconds(7);
        Assert.Null(game.World.Find("Btn_Com"));
        game.Person.Solve(level);
        game.Stage.Until(() => game.World.Find("Btn_Com") != null, 10, $"the end of question {level}");
    }

    [Fact]
    public void AfterAnAnswerComesTheNextQuestion()
    {
        using var game = new Opening(1);
        game.Person.Solve(1);
        game.Stage.Until(() => game.World.Find("Btn_Next") != null, 10, "the result");
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Next");
        game.Stage.Until(() => game.World.Find("umbrella") != null, 5, "the second question");
        game.Person.Solve(2);
        game.Stage.Until(() => game.World.Find("Btn_Replay") != null, 10, "its result");
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Replay");
        // The umbrella is the mark of the second question. Replay has to bring back the same
        // question and not go on to the third.
        game.Stage.Until(() => game.World.Find("umbrella") != null, 5, "the second question again");
        Assert.Null(game.World.Find("Btn_Com"));
    }

    [Fact]
    public void TheMenuLeadsToQuestionsThatWereSolved()
    {
        // Begins at question four, so that the door of question one, found at the end, can only
        // come from the choice in the list.
        using var game = new Opening(4);
        game.Player.Press("Btn_Menu");
        // The first time of a day there are gifts.
        game.Stage.Until(() => game.World.Find("Img_Item1") != null, 5, "the gifts");
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Return");
        game.Stage.Until(() => game.World.Find("Btn_Level") != null, 5, "the menu");
        // The question has to be gone once the menu is there, not merely be covered by it.
        Assert.Null(game.World.Find("socket"));
        game.Stage.Seconds(1);
        game.Player.Press("Btn_Level");
        game.Stage.Until(() => game.World.Find("Grid") != null, 5, "the list");
        game.Stage.Seconds(1);
        game.Player.Press("Grid/1");
        game.Stage.Until(() => game.World.Find("door") != null, 5, "the first question");
        Assert.Null(game.World.Find("Grid"));
    }

    /// <summary>
    /// Both ends of the fair range are pinned from inside and outside: 45 and 56 pass, 44 and 57
    /// fail. The range is not even around 50, so neither end can be worked out from the other.
    /// </summary>
    [Theory, InlineData(44, false), InlineData(45, true), InlineData(50, true), InlineData(56, true), InlineData(57, false)]
    public void ACutIsFairWhenBothPartsAreAboutEqual(int area, bool isFair) => Assert.Equal(isFair, DivideLevelBehavior0.IsFair(DivideLevelBehavior0.Count(area, 20)));

    [Fact]
    public void EachDotIsRubbedAwayOnce()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var level = room.Stage.World.Create<DrawLevelBehavior0>("Level");
        // A hundred dots of four bytes each, all 255, so each dot begins with full alpha.
        var cover = new Texture(10, 10, [.. Enumerable.Repeat((byte)255, 400)]);
        // The second pass goes over dots that are clear already. Were they counted again, the
        // share would be 26 of 100 and the check against 0.14 below would succeed.
        for (var time = 0; time < 2; time++) level.Rub(cover, new(0, 2, 6, 2, 6, 2));
        Assert.Equal(13, Enumerable.Range(0, 100).Count(dot => cover[dot % 10, dot / 10].A == 0));
        // 13 of 100 dots are clear, so a limit of 0.13 is just reached and one of 0.14 is not.
        level.Limit = 0.13f;
        Assert.True(level.Check(cover));
        level.Limit = 0.14f;
        Assert.False(level.Check(cover));
    }

    [Fact]
    public void ATimerThatIsSetAgainBeginsAnew()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var (timers, calls) = (GameTimers.inst, 0);
        // Kept in a variable because the timers know a call by its delegate: adding the same one
        // again replaces its timer, and Exists asks for it.
        KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils.TimerCallback call = _ => calls++;
        timers.Add(0.1f, 2, call);
        room.Stage.Seconds(1);
        Assert.Equal(2, calls);
        timers.Add(0.1f, 0, call);
        timers.Add(0.5f, 1, call);
        // The replaced timer would have been due after 0.1 seconds and the new one is due after
        // 0.5, so at 0.4 the count must still be 2.
        room.Stage.Seconds(0.4f);
        Assert.Equal(2, calls);
        room.Stage.Seconds(0.8f);
        Assert.Equal(3, calls);
        Assert.False(timers.Exists(call));
    }

    [Fact]
    public void MessagesAreWholeHoweverTheyAreCut()
    {
        // A short text, a long one, an empty one and one after it: the empty text must arrive as a
        // message of its own and must not swallow its successor.
        var texts = new[] { "{}", new string('a', 5000), "", "end" };
        var bytes = texts.Index().SelectMany(text =>
        {
            // The place of the text in the array serves as the command, so the comparison at the
            // end also proves the order.
            var message = RPCData.Create();
            message.SetData(text.Index, text.Item);
            return message.FullData.ToArray();
        }).ToArray();
        // The long text alone has 5000 letters, so a total below 1000 bytes is possible only if it
        // is packed.
        Assert.True(bytes.Length < 1000);
        // Pieces of 1, 3 and 8 bytes cut messages at many different places, while the last size
        // delivers everything at once, so that one call has to yield several messages.
        foreach (var size in new[] { 1, 3, 8, bytes.Length })
        {
            var receiver = new RPCReceiver();
            var came = bytes.Chunk(size).SelectMany(piece => receiver.OnReceive(piece, piece.Length)).Select(message => ((int)message.Cmd, Encoding.UTF8.GetString(message.FullData)));
            Assert.Equal(texts.Index(), came);
        }
    }

    [Fact]
    public void AnArchiveWritesOnlyIntoItsFolder()
    {
        using var room = new Room();
        using var use = room.Stage.World.Use();
        Assert.True(ZipHelper.UnzipFile(Pack("a/b.txt"), room.Path("data/out")));
        Assert.Equal("a/b.txt", File.ReadAllText(room.Path("data/out/a/b.txt")));
        // From data/out this name leads to data/c.txt, one folder up. The archive has to be
        // refused and nothing may be written there.
        Assert.False(ZipHelper.UnzipFile(Pack("../c.txt"), room.Path("data/out")));
        Assert.False(File.Exists(room.Path("data/c.txt")));

        static byte[] Pack(string name)
        {
            var packed = new MemoryStream();
            // The archive must be closed before the bytes are taken, because a zip gets its
            // directory of entries only at the end. ToArray still works on the closed
            // MemoryStream.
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
        using var room = new Room();
        using var use = room.Stage.World.Use();
        var files = new[] { "Lua/good.lua", "Lua/late.lua" };
        // Each file is announced with 4 bytes. The server has all 4 of good.lua but only 2 of
        // late.lua, which causes the complaint.
        var list = new AssetTotalInfo { allLuaAsset = [.. files.Select(name => new AssetInfo { bundleName = name, hash = name, fileSize = 4 })] };
        Write("data/server/appinfo.json", new AppInfo { assetTotalHash = "new", updateNotice = "More" });
        Write("data/server/assetinfo.json", list);
        room.Write("data/server/Lua/good.lua", "good");
        room.Write("data/server/Lua/late.lua", "la");
        ResourceLoad.InitResourceLoad();
        ResourceLoad.SaveJson(new ServerConfig { checkUpdate = true }, Path.Combine(ResourceLoad.GetUpdateResPath(), PathConst.GAME_CONFIG_FILE_NAME));
        UrlManager.Instance.OnInitUrl();
        // The first address is a folder that does not exist, so the update has to go on to the
        // second.
        UrlManager.Instance.ParseServerJson(JsonSerializer.SerializeToElement(new { update_url = $"file://{room.Path("data/nowhere")}/", update_url2 = $"file://{room.Path("data/server")}/" }));

        var player = new Starter();
        var view = room.Stage.World.Create<DownloadView>("Download");
        view.SetDownloadListener(player);
        view.StartGame();
        room.Stage.Until(() => player.Again is not null, 20, "the complaint");
        Assert.Contains("down is 2   server is 4", player.Errors);
        Assert.DoesNotContain("good.lua", player.Errors);
        Assert.False(player.IsLoaded);

        room.Write("data/server/Lua/late.lua", "late");
        // With good.lua gone from the server, the second attempt can succeed only if it keeps the
        // copy from the first.
        File.Delete(room.Path("data/server/Lua/good.lua"));
        player.Again!();
        room.Stage.Until(() => player.IsLoaded, 20, "the game");
        Assert.All(files, name => Assert.Equal(4, new FileInfo(Path.Combine(ResourceLoad.GetUpdateResPath(), name)).Length));
        Assert.Equal("new", ResourceLoad.GetLocalAppInfo().assetTotalHash);

        // System.Text.Json leaves out public fields unless IncludeFields is set.
        void Write(string path, object value) => room.Write(path, JsonSerializer.Serialize(value, new JsonSerializerOptions { IncludeFields = true }));
    }

    /// <summary>Says yes to everything.</summary>
    private sealed class Starter : IDownloadListener
    {
        /// <summary>
        /// Stays null until a tip is shown. The test waits for that and then calls it to try again.
        /// </summary>
        public Action? Again { get; private set; }

        public string Errors { get; private set; } = "";

        public bool IsLoaded { get; private set; }

        public int GetLoadCount() => 0;

        public bool DoLoad(int index) => true;

        public void OnLoadDone() => IsLoaded = true;

        public void ShowUpdateView() { }

        public void UpdateProgress(int nVal, string des) { }

        public void ShowTipView(string tipStr, string btnStr, string? errorStr, Action? sureCall) => (Errors, Again) = (errorStr ?? tipStr, sureCall);

        /// <summary>
        /// Agrees at once, so the notice about the update does not hold up the test.
        /// </summary>
        public void ShowConfirmView(string noticeStr, Action? sureCall) => sureCall!();
    }

    /// <summary>An empty world with a folder of its own.</summary>
    private sealed class Room : IDisposable
    {
        /// <summary>
        /// Set before the constructor's body runs, which already needs it for Path.
        /// </summary>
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
            // The stage goes first, since a file that its world still held open could keep the
            // folder from being deleted.
            Stage.Dispose();
            folder.Delete(true);
        }
    }

    /// <summary>A game that a person plays.</summary>
    private sealed class Opening : IDisposable
    {
        public Opening(int level)
        {
            var host = new World();
            host.Device.Worlds.Add(host);
            // Steps all worlds of the device and not only the host, because the game is played in
            // the world of the Player. The lambda reads Stage only when it is called, after the
            // property has been set.
            Stage = new(host, () => host.Device.Worlds.Step(Stage.FrameTime));
            var page = GamePage.Games.First(page => page.Name == "teaser");
            using (host.Use()) page.Build(host, level);
            Stage.Until(() => page.Game.State() == Kesh.GAME_STATE.PLAYING, 30, "the question");
            Stage.Frames(10);
            Player = new(Stage, page.Game);
            Person = new(Player);
        }

        public Stage Stage { get; }

        public GamePlayer Player { get; }

        public TeaserPlayer Person { get; }

        public World World => Player.World;

        public void Dispose()
        {
            // The game is closed while its stage still exists. It is reached through a static
            // Instance, so it would otherwise outlast this test.
            PuzzlewickEnter.Instance.Close();
            Stage.Dispose();
        }
    }
}
