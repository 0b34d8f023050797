/*
 * Tests how LogDebug writes messages to files, clears out old ones, and reads, packs and sends
 * files. Each test has its own temporary folder, a stage whose world lies on it, and a log with
 * writing switched on. Messages passed to HandleLog are sure to be in the file only after Destroy,
 * so tests call it before they look. Read turns the callback of ReadFile into a result by running
 * the stage until it has come.
 */
using System.IO.Compression;
using System.Text;
using Client.Service;
using Zuz.Base;

namespace Tests.Requests;

[Collection("client")]
public sealed class LogFileTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly Stage stage;
    private readonly LogDebug log;

    public LogFileTests()
    {
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, folder))));
        using (stage.World.Use()) MainThread.Initialise();
        log = new() { EnableLogFile = true };
    }

    /// <summary>
    /// The folder may not exist before the first message. Sorting matters because GetFiles promises
    /// no order; a test below relies on the names of later files sorting last.
    /// </summary>
    private string[] Written => Directory.Exists(log.GetLogFileRootPath()) ? Directory.GetFiles(log.GetLogFileRootPath()).Order().ToArray() : [];

    [Fact]
    public void MessagesAreWrittenInOrderAndTheLastOnesToo()
    {
        log.HandleLog("one", "", LogType.Log);
        log.HandleLog("二", "trace", LogType.Error);
        log.Destroy();
        log.HandleLog("late", "", LogType.Log);
        // The type stands directly before the text, and the trace has a line of its own even when
        // empty. What comes after Destroy is dropped.
        Assert.Equal(["Logone", "", "Error二", "trace"], File.ReadAllLines(Assert.Single(Written)));
    }

    /// <summary>It is mostly called as he is, and the makers get to read this.</summary>
    [Fact]
    public void ThePlayersFolderIsNotNamed()
    {
        // A home of no or one character is skipped below, as replacing a lone "/" would change
        // every slash in the text.
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        // Some services have none.
        if (home.Length < 2) return;
        log.HandleLog($"Saved {home}/toys", "", LogType.Log);
        log.Destroy();
        Assert.Equal("LogSaved ~/toys", File.ReadLines(Assert.Single(Written)).First());
    }

    /// <summary>Scripts of other threads wait for the end of a frame, in which the game logs as well.</summary>
    [Fact]
    public void AScriptThatTakesTheMessagesHoldsUpNobody()
    {
        var lua = new Engine.Lua.LuaRuntime(Zuz.Script.LuaEnvironment.Types);
        lua.Run("heard = 0 patch(Zuz.Base.LogDebug, 'PushLog', function() heard = heard + 1 end)");
        // As background threads they cannot keep the process alive if they block each other; the
        // test then fails by the time limit of Join.
        var other = new Thread(() => log.HandleLog("beside it", "", LogType.Log)) { IsBackground = true };
        var game = new Thread(() =>
        {
            // While this is held, the other thread cannot run its patched PushLog and has to wait
            // for Lua. The short Join gives it time to get that far. If it held a lock of the log
            // meanwhile, the HandleLog below would wait for it and neither would ever go on.
            using var _ = Engine.Lua.LuaLock.KeepOthersOut();
            other.Start();
            other.Join(50);
            log.HandleLog("in a frame", "", LogType.Log);
        }) { IsBackground = true };
        game.Start();
        Assert.True(game.Join(10_000) && other.Join(10_000));
        Assert.Equal([2], lua.Run("return heard"));
        lua.Dispose();
    }

    [Fact]
    public void NothingIsWrittenUnlessSwitchedOn()
    {
        log.EnableLogFile = false;
        log.HandleLog("one", "", LogType.Log);
        log.Destroy();
        Assert.Empty(Written);
    }

    [Fact]
    public void ABatchStaysWholeAndTheNextOneBeginsANewFileAfterALongOne()
    {
        // The first message alone reaches the limit, yet "end" still belongs to the same file
        // because a batch is not split. The size only counts when the next batch arrives, which
        // then opens a second file.
        var text = new string('x', (int)LogDebug.MAX_SIZE);
        log.WriteFile([new(text, "", LogType.Log), new("end", "", LogType.Log)]);
        log.WriteFile([new("next", "", LogType.Log)]);
        log.Destroy();
        // Takes the last line that is not empty from each file and cuts the type off its front.
        Assert.Equal(["end", "next"], Written.Select(path => File.ReadLines(path).Last(line => line != "")["Log".Length..]));
    }

    /// <summary>
    /// Up to 49 files nothing happens; from 50 on only 30 are kept. With 70, those are 40.log to
    /// 69.log.
    /// </summary>
    [Theory]
    [InlineData(49, 49)]
    [InlineData(50, 30)]
    [InlineData(70, 30)]
    public async System.Threading.Tasks.Task OnlyTheLastUsedFilesStayWhenThereAreMany(int count, int left)
    {
        Directory.CreateDirectory(log.GetLogFileRootPath());
        for (var i = 0; i < count; i++)
        {
            var path = Path.Combine(log.GetLogFileRootPath(), $"{i:00}.log");
            File.WriteAllText(path, "");
            // Set after writing, which would change the time again. File i counts as last used on
            // day i, so higher numbers are newer.
            File.SetLastAccessTimeUtc(path, DateTime.UnixEpoch.AddDays(i));
        }

        await log.DeleteOldLogFiles();
        Assert.Equal(Enumerable.Range(count - left, left).Select(i => $"{i:00}.log"), Written.Select(Path.GetFileName));
    }

    [Fact]
    public void ALongNightFillsNoDisk()
    {
        Directory.CreateDirectory(log.GetLogFileRootPath());
        // The folder is filled up to the limit beforehand. Nobody calls DeleteOldLogFiles here, so
        // writing has to set it off.
        for (var i = 0; i < LogDebug.MAX_FILE_COUNT; i++) File.WriteAllText(Path.Combine(log.GetLogFileRootPath(), $"{i:00}.log"), "");
        log.WriteFile([new(new string('x', (int)LogDebug.MAX_SIZE + 1), "", LogType.Log)]);
        log.WriteFile([new("next", "", LogType.Log)]);
        // The clearing may go on in the background after WriteFile has returned, hence the wait.
        Assert.True(SpinWait.SpinUntil(() => Written.Length < LogDebug.MAX_FILE_COUNT, 10_000));
    }

    [Fact]
    public void FilesAreReadPackedOrPlain()
    {
        var path = Path.Combine(folder, "a.txt");
        File.WriteAllText(path, "here");
        Assert.Equal("here", Encoding.UTF8.GetString(Read(path, false).content));

        var packed = Read(path, true);
        using var unpacked = new StreamReader(new GZipStream(new MemoryStream(packed.content), CompressionMode.Decompress));
        // The size is that of the packed bytes, not of the text.
        Assert.Equal((0, packed.content.Length, "here"), (packed.errCode, packed.size, unpacked.ReadToEnd()));
    }

    [Fact]
    public void WhatCannotBeReadSaysSo()
    {
        // The root path is cut from the description, so it names only what follows. A failure has
        // size 0 but one byte of content, not an empty array.
        var missing = Read(log.GetLogFileRootPath() + "b/c.log", true);
        Assert.Equal((1901, 0, 1, "can not find file:b/c.log"), (missing.errCode, missing.size, missing.content.Length, missing.errorDes));

        // This file does exist, yet it is refused, with a code other than that of a missing one.
        var foreign = Read(typeof(object).Assembly.Location, true);
        Assert.Equal((1, 0, 1), (foreign.errCode, foreign.size, foreign.content.Length));
        Assert.False(LogDebug.Decompress(Path.Combine(folder, "nothing"), Path.Combine(folder, "target")));
    }

    [Theory]
    [InlineData("here", 0, true)]
    [InlineData("", 0, true)]
    [InlineData("here and there", 9, false)]
    [InlineData("here and there", 3, false)]
    public void APackedFileIsUnpackedWholeOrNotAtAll(string text, int cut, bool isWhole)
    {
        // A gzip file ends with eight bytes of checksum and length. Cutting 3 damages only those,
        // cutting 9 takes packed data as well, and both must be refused. The target has old
        // content beforehand, which may be replaced only when all went well.
        string PathOf(string name) => Path.Combine(folder, name);
        File.WriteAllText(PathOf("a"), text);
        Assert.True(LogDebug.CompressFile(PathOf("a"), PathOf("b")));
        File.WriteAllBytes(PathOf("b"), File.ReadAllBytes(PathOf("b"))[..^cut]);
        File.WriteAllText(PathOf("c"), "before");
        Assert.Equal(isWhole, LogDebug.Decompress(PathOf("b"), PathOf("c")));
        Assert.Equal(isWhole ? text : "before", File.ReadAllText(PathOf("c")));
    }

    /// <summary>Tools join them as they are, and some fill up the end.</summary>
    [Fact]
    public void PackedFilesInOneAreUnpackedAsOne()
    {
        var path = Path.Combine(folder, "a");
        File.WriteAllText(path, "here");
        var packed = LogDebug.Compress(path);
        // Two complete gzip members and two zero bytes as filling. Reading must go on after the
        // first member and stop at the filling without an error.
        File.WriteAllBytes(path, [.. packed, .. packed, 0, 0]);
        Assert.True(LogDebug.Decompress(path, path + "b"));
        Assert.Equal("herehere", File.ReadAllText(path + "b"));
    }

    [Fact]
    public void AFileIsSentByFtpOrAsAForm()
    {
        var path = Path.Combine(folder, "a.txt");
        File.WriteAllText(path, "here");
        var files = new FtpServer { Home = "/home/me" };
        // The route sends back what it received, so the form can be checked in the answer.
        using var service = new LocalService(0, files).On("/log", visit => visit.Send(visit.Text));
        using var _ = stage.World.Use();

        // The blank and the # have to reach the server as part of the name, though # would start a
        // fragment in an address. The path is relative to the home folder of the login.
        LogDebug.SendFileToFtp(path, files.Address + "logs/a #1.txt", "me", service.Secret);
        Assert.Equal("here"u8, files.Files["/home/me/logs/a #1.txt"]);
        Assert.ThrowsAny<Exception>(() => LogDebug.SendFileToFtp(path, files.Address + "x", "me", "wrong"));

        var answer = "";
        LogDebug.EngineWebReqPostBytes(service.At("log"), "x.log", "content"u8.ToArray(), 7, request => answer = request.Text);
        // The callback comes while frames run, so the stage has to be driven until then.
        stage.Until(() => answer != "");
        Assert.Contains("name=\"file\"; filename=\"x.log\"", answer);
        Assert.Contains("\r\n\r\ncontent\r\n", answer);
    }

    public void Dispose()
    {
        // Ends the writing before the folder is deleted. Many tests have called it already, so a
        // second call must do no harm.
        log.Destroy();
        stage.Dispose();
        Directory.Delete(folder, true);
    }

    private LogDebug.FileInfo Read(string path, bool packed)
    {
        // Null means that the callback has not come yet; a failed read also delivers an object.
        LogDebug.FileInfo? result = null;
        log.ReadFile(path, file => result = file, packed);
        stage.Until(() => result is not null, 60);
        return result!;
    }
}
