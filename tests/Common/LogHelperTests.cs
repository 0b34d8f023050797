/*
 * Covers the way of a message from its bytes to its readers: recognising encodings, cleaning text
 * for the terminal, receivers in the scene and in scripts, the journal and its files, work posted
 * to the game thread, and records read back from bytes. LogProbe gathers what is logged while its
 * using block lasts, and the texts are read afterwards. A receiver gets one frame after its
 * creation before the first message is written.
 */
using System.Text;
using Engine.Lua;
using Zuz.Base;
using Zuz.Script;

namespace Tests.Common;

[Collection("client")]
public class LogHelperTests
{
    /// <summary>
    /// A lone 80 continues nothing, FE is refused as a first byte even with six continuation bytes
    /// behind it, and C3 must be followed by a continuation byte, which 41 is not.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("41C3A9", true)]
    [InlineData("80", false)]
    [InlineData("FE808080808080", false)]
    [InlineData("C341", false)]
    public void Utf8IsRecognised(string bytes, bool expected) => Assert.Equal(expected, StringEx.IsUTF8Bytes(Convert.FromHexString(bytes)));

    /// <summary>
    /// C3 announces one more byte. When the data ends there, the answer is an exception and not
    /// false, so whoever passes only the beginning of a file must expect it.
    /// </summary>
    [Fact]
    public void ACutSequenceIsAnError() => Assert.Throws<InvalidDataException>(() => StringEx.IsUTF8Bytes([0xC3]));

    [Fact]
    public void TheEncodingFollowsFromTheFirstBytes()
    {
        Assert.Equal(Encoding.Unicode, StringEx.GetEncode([0xFF, 0xFE, 0x41, 0]));
        // The mark FF FE alone does not decide: with 0x42 in place of 0x41 behind it, the encoding
        // stays unknown.
        Assert.Null(StringEx.GetEncode([0xFF, 0xFE, 0x42, 0]));
    }

    /// <summary>
    /// Control characters that could steer a terminal become U+FFFD. A lone "\r" is among them, as
    /// it would let later text cover the earlier; "\r\n", "\n" and tabs stay.
    /// </summary>
    [Theory]
    [InlineData("no http://a\u001b[2K\u009b1A.b\a", "no http://a\uFFFD[2K\uFFFD1A.b\uFFFD")]
    [InlineData("hidden\rshown", "hidden\uFFFDshown")]
    [InlineData("one\r\n\ttwo\n三", "one\r\n\ttwo\n三")]
    public void WhatStrangersWriteMovesNoCursor(string text, string shown) =>
        Assert.Equal(shown, new LogEntry(LogKind.Error, text, "", null).ForTerminal);

    [Fact]
    public void PrintedValuesStandBetweenTabs()
    {
        var log = new LogProbe();
        using (log) this.PrintError("a", 1, null);
        Assert.EndsWith(":a\t1\tnull", Assert.Single(log.Texts));
    }

    [Fact]
    public void WhoHearsTheMessagesMayWriteSomeHimself()
    {
        using var stage = new Stage();
        var heard = 0;
        var receiver = stage.World.Create<Zuz.UI.LogMessageReceiver>("Receiver");
        // The receiver writes two messages that match its own test and then throws. It may neither
        // hear its own words, which would raise the count or never end, nor be dropped after the
        // exception: two messages from outside make exactly 2.
        receiver.onRecive = (text, _, _) =>
        {
            if (!text.Contains("echo")) return;
            heard++;
            Log.Info("echo");
            Log.Info("another echo");
            throw new InvalidOperationException("echo");
        };
        stage.Frames();
        Log.Info("echo");
        stage.Frames(3);
        Log.Info("echo");
        stage.Frames(3);
        Assert.Equal(2, heard);
    }

    /// <summary>As the log file names it: scripts compare it, and hand messages on.</summary>
    [Fact]
    public void ScriptsHearOfWhatKindAMessageIs()
    {
        using var stage = new Stage();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        lua.Set("receiver", stage.World.Create<Zuz.UI.LogMessageReceiver>("Receiver"));
        // The script compares the kind with the enum value itself, so a kind passed as a plain
        // number or text would leave heard empty.
        lua.Run("heard = '' receiver.onRecive = function(text, trace, kind) if kind == Zuz.Base.LogType.Warning then heard = heard .. text end end");
        stage.Frames();
        // The receiver has heard both messages by the end of this block; no further frame is run.
        using (stage.World.Use())
        {
            Log.Info("ripples");
            Log.Warn("waves");
        }

        Assert.Contains("waves", lua.Get<string>("heard"));
        Assert.DoesNotContain("ripples", lua.Get<string>("heard"));
    }

    [Fact]
    public void TheJournalKeepsTheLatestSteps()
    {
        var journal = new LogHelpBase();
        // Steps 0 to 10001 are written and 10001 are kept, so just step 0 has gone and the oldest
        // entry left is step 1.
        for (var i = 0; i < 10002; i++) journal.Log($"step {i}");
        Assert.Equal(10001, journal.cache.Count);
        Assert.StartsWith("LogHelp:step 1==", journal.cache[0]);
    }

    [Fact]
    public void OnlyTheLastJournalFilesStay()
    {
        var data = Directory.CreateTempSubdirectory();
        using var stage = new Stage(new World(new Device(new Folders(data.FullName, data.FullName))));
        using (stage.World.Use())
        {
            var journal = new LogHelpBase();
            journal.Log("first");
            journal.Log("second");
            for (var i = 0; i < 8; i++) journal.PrintAll();
        }

        var files = data.GetFiles("Fightlog.txt", SearchOption.AllDirectories);
        // Eight calls leave at most five files. The exact number is left open.
        Assert.InRange(files.Length, 1, 5);
        // The file begins with the later step, so the journal is written out from the newest to
        // the oldest.
        Assert.StartsWith("LogHelp:second", File.ReadAllText(files[0].FullName));
        data.Delete(true);
    }

    [Fact]
    public void WorkFromOtherThreadsRunsInOrderOnTheGameThread()
    {
        using var stage = new Stage();
        using (stage.World.Use()) MainThread.Initialise();
        var done = new List<(int Number, int Thread)>();
        var worker = new Thread(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                // The loop has one variable for all rounds. Without this copy the posted actions
                // would read it after the loop and report 100.
                var number = i;
                MainThread.Instance.Post(() => done.Add((number, Environment.CurrentManagedThreadId)));
            }
        });
        worker.Start();
        worker.Join();
        // The worker has ended, so all 100 actions are posted, but Post only queues them. They run
        // during the next frame, on the thread that drives the stage.
        Assert.Empty(done);
        stage.Frames();
        Assert.Equal(Enumerable.Range(0, 100).Select(i => (i, Environment.CurrentManagedThreadId)), done);
    }

    [Fact]
    public void KnownRecordsComeBackFromBytes()
    {
        var bytes = BinaryFormat.Serialize(new Dictionary<string, string> { ["a"] = "ä" });
        // Twenty zero bytes follow the record and the length given below exceeds the array, so
        // reading must stop at the record's end and at the array's.
        Array.Resize(ref bytes, bytes.Length + 20);
        Assert.Equal("ä", Assert.IsType<Dictionary<string, string>>(BinaryFormat.Deserialize(bytes, 0, 1000))["a"]);
    }

    /// <summary>
    /// Neither text that is no record nor a type that is not among the known ones may throw: the
    /// result is null, with one message in the log.
    /// </summary>
    [Theory]
    [InlineData("nonsense")]
    [InlineData("{\"System.IO.FileInfo\":{}}")]
    public void OtherBytesGiveNothing(string text)
    {
        var log = new LogProbe();
        using (log) Assert.Null(BinaryFormat.Deserialize(Encoding.UTF8.GetBytes(text), 0, 1000));
        Assert.StartsWith("Deserialize error:", Assert.Single(log.Texts));
    }
}
