/*
 * Checks the helpers that scripts call: hashes, seeded numbers, bits, ciphers, packed battle
 * reports, zip archives, frame counts and the utility manager. Every test gets a stage of its own
 * whose data folder is a temporary one, and the archive tests write there. The collection keeps
 * these tests from running beside others of the same collection. Calls that depend on the current
 * world are made inside World.Use.
 */
using Engine.Lua;
using ICSharpCode.SharpZipLib.Zip;
using Zuz.Base;
using Zuz.Script;
using ScriptUtility = Zuz.Script.Utility;

namespace Tests.Tables;

/// <summary>What scripts ask of the client besides tables: numbers, packed reports, archives.</summary>
[Collection("client")]
public sealed class HelperTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Stage stage;

    public HelperTests()
    {
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, data.FullName))));
        using (stage.World.Use()) MainThread.Initialise();
    }

    /// <summary>
    /// The stage goes first, so that the world is gone before its data folder is deleted.
    /// </summary>
    public void Dispose()
    {
        stage.Dispose();
        data.Delete(true);
    }

    /// <summary>
    /// Each letter is added to 131 times the value so far: "ab" is 97 * 131 + 98 = 12805. For "abc"
    /// this makes 1677554, and the expected 7355 is its remainder by 32749, so results stay in a
    /// small range.
    /// </summary>
    [Theory]
    [InlineData("a", 97)]
    [InlineData("ab", 12805)]
    [InlineData("abc", 7355)]
    [InlineData("", 0)]
    public void TextsFallIntoBuckets(string text, uint expected) => Assert.Equal(expected, ScriptUtility.BKDRHash(text));

    [Theory]
    [InlineData(1, 41, 18467, 6334, 26500, 19169)]
    [InlineData(12345, 7584, 19164, 25795)]
    public void ASeedGivesTheSameRow(ulong seed, params int[] expected)
    {
        ScriptUtility.SetSeed(seed);
        // The lambda ignores its argument: it draws one number for each expected one, in order.
        // The seed has to be set before, since the row depends on it.
        Assert.Equal(expected, expected.Select(_ => (int)ScriptUtility.GenerateNum()));
    }

    /// <summary>
    /// The number is read as its lowest 32 bits: 5 sets bits 0 and 2, 2^31 and -2^31 both set bit
    /// 31 alone, and 2^32 sets none.
    /// </summary>
    [Theory]
    [InlineData(5, "0 2")]
    [InlineData(0, "")]
    [InlineData(2147483648, "31")]
    [InlineData(-2147483648, "31")]
    [InlineData(4294967296, "")]
    public void BitsAreTold(long number, string expected)
    {
        using var bits = ScriptUtility.IntToBiteArray(number);
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, 32).Where(i => bits.Get<int>(i) == 1)));
    }

    [Theory]
    [InlineData("")]
    [InlineData("青蛙 says hello")]
    public void WhatIsEncipheredComesBack(string text)
    {
        var secret = ScriptUtility.Encryptor(text);
        Assert.DoesNotContain("hello", secret);
        Assert.Equal(text, ScriptUtility.Decryptor(secret));
        Assert.ThrowsAny<Exception>(() => ScriptUtility.Decryptor(secret, "short"));
        Assert.Equal("A9993E364706816ABA3E25717850C26C9CD0D89D", ScriptUtility.SHA1("abc"));
    }

    [Fact]
    public void ReportsArePackedAndDamagedOnesDoNoHarm()
    {
        using var _ = stage.World.Use();
        // Runs of 50 equal bytes pack well, so the result must be below a quarter of the 5000
        // bytes.
        var report = Enumerable.Range(0, 5000).Select(i => (byte)(i / 50)).ToArray();
        var packed = ScriptUtility.CompressBattle(report);
        Assert.Equal("BRYLEX"u8, packed.AsSpan(0, 6));
        Assert.InRange(packed.Length, 11, report.Length / 4);
        // The packed data begins after ten bytes, the first six of which are the mark checked
        // above.
        Assert.Equal(report, ScriptUtility.DecompressBattle2(packed[10..]));

        // The four bytes before the data give the unpacked length, highest byte first: 0x1388 is
        // 5000. The 9 in front belongs to neither and is passed over through the offset 5.
        byte[] sent = [9, 0, 0, 0x13, 0x88, .. packed[10..]];
        Assert.Equal(report, ScriptUtility.DecompressBattle(sent, 5));
        // The length now claims 0x011388 = 70536, more than there is, and the report still comes
        // out whole. With 2 in the highest byte it claims over 33 million, and the array comes
        // back as it was sent.
        sent[2] = 1;
        Assert.Equal(report, ScriptUtility.DecompressBattle(sent, 5));
        sent[1] = 2;
        Assert.Same(sent, ScriptUtility.DecompressBattle(sent, 5));
        sent[1] = sent[2] = 0;
        (sent[3], sent[4]) = (0, 100);
        Assert.Equal(report[..100], ScriptUtility.DecompressBattle(sent, 5)[..100]);
        // Each tail of the data is fed in backwards as rubbish. The results don't matter, but an
        // exception would fail the test.
        for (var i = 5; i < sent.Length; i++) ScriptUtility.DecompressBattle([0, 0, 0x13, 0x88, .. sent[i..].Reverse()], 4);
    }

    [Theory]
    [InlineData(false, null)]
    [InlineData(true, null)]
    [InlineData(false, "secret")]
    public void FilesArePackedWhileTheyGrow(bool endsWithSlash, string? password)
    {
        using var _ = stage.World.Use();
        var folder = Path.Combine(data.FullName, "logs");
        Directory.CreateDirectory(Path.Combine(folder, "old"));
        File.WriteAllText(Path.Combine(folder, "old", "b.txt"), "yesterday");
        // The log stays open for writing while it is packed, so the packer must open it in a way
        // that allows another writer. AutoFlush brings "today" to the disk in time.
        using var log = new StreamWriter(new FileStream(Path.Combine(folder, "a.txt"), FileMode.Create, FileAccess.Write,
            FileShare.ReadWrite)) { AutoFlush = true };
        log.Write("today");

        var whole = Path.Combine(data.FullName, "whole.zip");
        ScriptUtility.CreateZip(whole, password, folder + (endsWithSlash ? "/" : ""), 9);
        Assert.Equal(["a.txt: today", "old/b.txt: yesterday"], Read(whole, password));

        var some = Path.Combine(data.FullName, "some.zip");
        // Names that are missing or lead out of the folder are left out without an error. A target
        // outside the data folder, however, is refused with an exception.
        ScriptUtility.CreateZip(some, password, folder, ["old/b.txt", "missing.txt", "../../secret.txt"], 5);
        Assert.Equal(["old/b.txt: yesterday"], Read(some, password));
        Assert.Throws<UnauthorizedAccessException>(() => ScriptUtility.CreateZip(Path.Combine(data.FullName, "../outside.zip"), null, folder, 1));
    }

    [Fact]
    public void FramesAreCountedInHalfSeconds()
    {
        var manager = stage.World.Create<UtilityManager>("Manager");
        var news = 0;
        manager.RegisterFPSListener(() => news++);
        stage.Until(() => news == 1);
        Assert.Equal(1u, manager.fpsUtility.GetFpsCount());
        Assert.InRange(manager.CurrentFps, 40u, 66u);
        // Cleaning starts the count anew. After one further measure the lowest, the highest and
        // the total must all equal the current rate.
        manager.fpsUtility.Clean();
        var measures = manager.fpsUtility;
        stage.Until(() => measures.GetFpsCount() == 1);
        Assert.Equal((1u, manager.CurrentFps, manager.CurrentFps, manager.CurrentFps),
            (measures.GetFpsCount(), measures.GetMinFps(), measures.GetMaxFps(), measures.GetTotalFps()));
    }

    [Fact]
    public void TheClientRestsInTheBackgroundAndSwitchesWholeKinds()
    {
        var (world, device) = (stage.World, stage.World.Device);
        var manager = world.Create<UtilityManager>("Manager");
        world.Create<UtilityManager>("Second");
        stage.Frames(2);
        Assert.Same(manager, UtilityManager.GetInstance());
        // In the background the target falls to 2. On return it is the earlier one but at least
        // 30, so 60 stays while 10 and 0 become 30.
        foreach (var (before, after) in new[] { (60, 60), (10, 30), (0, 30) })
        {
            world.Clock.TargetFrameRate = before;
            device.RaisePaused(true);
            Assert.Equal(2, world.Clock.TargetFrameRate);
            device.RaisePaused(false);
            Assert.Equal(after, world.Clock.TargetFrameRate);
        }

        var (first, second) = (world.Create<BlobShadow>("a"), world.Create<BlobShadow>("b"));
        Assert.True(manager.OnEnabledComponent(first, true));
        // Switching a kind off reaches the components that were added, so the second, which
        // wasn't, stays enabled. When asked about it, though, the manager answers with the state
        // of the kind.
        manager.AddComponent(first);
        manager.EnableComponentType(typeof(BlobShadow), false);
        Assert.Equal((false, true, false), (first.Enabled, second.Enabled, manager.OnEnabledComponent(second, true)));
        manager.EnableComponentType(typeof(BlobShadow), true);
        Assert.True(first.Enabled);
    }

    private static IEnumerable<string> Read(string file, string? password)
    {
        using var archive = new ZipFile(file) { Password = password };
        // The list is built before the archive is closed, because the entries are read from it.
        // Sorting makes the comparison independent of the order in the archive.
        return [.. archive.Cast<ZipEntry>().Select(entry => $"{entry.Name}: {new StreamReader(archive.GetInputStream(entry)).ReadToEnd()}")
            .Order(StringComparer.Ordinal)];
    }
}
