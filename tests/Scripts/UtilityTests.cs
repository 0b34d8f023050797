/*
 * Checks the script-facing helpers against known answers and against real files, running them in a
 * world of its own rather than in a started client. xUnit builds a new instance per test, so each
 * gets a fresh temporary folder and a stage whose device takes that folder as its data folder.
 * Tests that touch files or shared state enter the world with Use(), start the work, and let
 * stage.Until run on until a callback has answered or a count is reached. Pack and Read make and
 * list archives, and Unpack turns the callback of the unpacker into a plain return value. The
 * shared collection keeps these tests from running beside others of it, which matters because
 * AssetBundleManager and the random seed are static.
 */
using System.IO.Pipelines;
using Engine.Lua;
using ICSharpCode.SharpZipLib.Zip;
using Zuz.Base;
using Zuz.Script;
using ScriptUtility = Zuz.Script.Utility;

namespace Tests.Scripts;

/// <summary>What scripts ask of the client: texts, numbers, packed reports, files, archives, and how fast it runs.</summary>
[Collection("client")]
public sealed class UtilityTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Stage stage;

    /// <summary>
    /// MainThread is initialised inside the world's Use(), so it is set up with this test's world
    /// as the current one.
    /// </summary>
    public UtilityTests()
    {
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, data.FullName))));
        using (stage.World.Use()) MainThread.Initialise();
    }

    /// <summary>
    /// The stage goes before the folder it works in.
    /// </summary>
    public void Dispose()
    {
        stage.Dispose();
        data.Delete(true);
    }

    /// <summary>
    /// 1.10 beats 1.9.9 because 10 is compared with 9 as a number, where a text comparison would
    /// stop at the 1. If all shared parts are equal, the version with more parts is higher, even if
    /// the extra part is 0. The gap in 1..3 does not count as zero, or 1.2 would win.
    /// </summary>
    [Theory]
    [InlineData("1.2.10", "1.2.9", true)]
    [InlineData("1.10", "1.9.9", true)]
    [InlineData("2.0", "2.0", false)]
    [InlineData("1.2.0", "1.2", true)]
    [InlineData("1.2", "1.2.0", false)]
    [InlineData("1..3", "1.2", true)]
    public void VersionsAreComparedNumberByNumber(string left, string right, bool expected) =>
        Assert.Equal(expected, ScriptUtility.VersionIsHigher(left, right));

    /// <summary>
    /// The limit is in UTF-8 bytes. 中 and 文 take three each, so a limit of 4 leaves room for one of
    /// them; the emoji takes four, so after "ab" it needs a limit of 6 and is dropped whole at 5,
    /// never split into half a surrogate pair.
    /// </summary>
    [Theory]
    [InlineData(4, "中文a", "中")]
    [InlineData(6, "中文a", "中文")]
    [InlineData(5, "ab😀", "ab")]
    [InlineData(6, "ab😀", "ab😀")]
    public void ATextIsCutBetweenCharacters(int bytes, string text, string expected) => Assert.Equal(expected, ScriptUtility.LimitString(bytes, text));

    [Fact]
    public void CharactersAreCountedFromOne()
    {
        Assert.Equal(("c", null), (ScriptUtility.GetCharInString("abc", 3), ScriptUtility.GetCharInString("abc", 4)));
        // The arguments are start and length: 2 and 3 give characters 2 to 4. "abc" has no fourth
        // character, and the answer is then null, not a shortened text.
        Assert.Equal(("bcd", null), (ScriptUtility.GetSubString("abcdef", 2, 3), ScriptUtility.GetSubString("abc", 2, 3)));
        // Alpha comes last in the eight digits: 80 is 128 of 255.
        Assert.Equal(new Color(1, 0, 0, 128 / 255f), ScriptUtility.HexToColor("FF000080"));
    }

    [Fact]
    public void ScriptsWriteOnlyBelowTheClientsFolders()
    {
        using var _ = stage.World.Use();
        Assert.True(ScriptUtility.WriteTextFile(ScriptUtility.GetPersistentDataPath() + "/first.txt", "x"));
        var own = Path.Combine(data.FullName, "note.txt");
        Assert.True(ScriptUtility.WriteTextFile(own, "ü"));
        Assert.Equal("ü", ScriptUtility.ReadTextFile(own));
        // The folder "x" does not exist: GetFiles searches the folder that holds the given path,
        // here the data folder itself. The 0 keeps it out of subfolders, and first.txt is missing
        // from the list because the persistent path is not the data folder itself.
        Assert.Equal([own], ScriptUtility.GetFiles(Path.Combine(data.FullName, "x"), "*.txt", 0));
        // Refusals are told by the return value, not by an exception: false for writing, an empty
        // text for reading.
        Assert.False(ScriptUtility.WriteTextFile(Path.Combine(data.FullName, "../note.txt"), "x"));
        Assert.False(ScriptUtility.WriteTextFile("", "x"));
        Assert.Equal("", ScriptUtility.ReadTextFile("/etc/hostname"));
    }

    [Fact]
    public void ScriptsSaveAnyBytesAsTheyAre()
    {
        using var _ = stage.World.Use();
        using var lua = new LuaRuntime(LuaEnvironment.Types);
        var file = Path.Combine(data.FullName, "picture");
        lua.Set("file", file);
        // The verbatim string hands the escapes to Lua, which makes the two bytes. 0xFF is not
        // valid UTF-8 and 0 would end a C string, so any detour through text would change the
        // file.
        lua.Run(@"Zuz.Base.AssetBundleManager.SaveFile(file, '\xFF\0', '')");
        Assert.Equal([0xFF, 0], File.ReadAllBytes(file));
    }

    [Theory]
    [InlineData("folder/a.bin", null, null, "true")]
    [InlineData("a.bin", "secret", "secret", "true")]
    [InlineData("a.bin", "secret", "guess", "false")]
    [InlineData("../a.bin", null, null, "false")]
    public void AnArchiveIsUnpackedBelowItsFolder(string entry, string? password, string? tried, string expected)
    {
        var archive = Path.Combine(data.FullName, "pack.zip");
        File.WriteAllBytes(archive, Pack((entry, "hello"u8.ToArray()), password));
        Assert.Equal(expected, Unpack(archive, tried));
        // For "../a.bin" the combined path lies beside "out", so this also shows that nothing
        // escaped there. Exists must be tested before Length, which throws for a missing file.
        Assert.Equal(expected == "true", new FileInfo(Path.Combine(data.FullName, "out", entry)) is { Exists: true, Length: 5 });
    }

    /// <summary>Windows has separators of its own, and servers write into a line, where they cannot go back.</summary>
    [Fact]
    public void ArchivesOfOtherProgramsAreUnpackedToo()
    {
        var archive = Path.Combine(data.FullName, "pack.zip");
        // A pipe cannot seek, so the sizes of an entry can only be written after its content, and
        // without compression the content does not mark its own end. The block closes the zip
        // first, which writes the central directory, and then the file, before anything reads it.
        using (var line = PipeWriter.Create(File.Create(archive)).AsStream())
        using (var zip = new System.IO.Compression.ZipArchive(line, System.IO.Compression.ZipArchiveMode.Create))
        {
            foreach (var name in (string[])["folder\\a.txt", "b.txt"])
            {
                // Closed at the end of each round, since a ZipArchive being created allows one
                // open entry at a time.
                using var file = zip.CreateEntry(name, System.IO.Compression.CompressionLevel.NoCompression).Open();
                file.Write("hello"u8);
            }
        }

        Assert.Equal("true", Unpack(archive, null));
        foreach (var name in (string[])["folder/a.txt", "b.txt"]) Assert.Equal("hello", File.ReadAllText(Path.Combine(data.FullName, "out", name)));
    }

    [Fact]
    public void AnArchiveIsUnpackedThoughItsListIsDamaged()
    {
        var archive = Path.Combine(data.FullName, "pack.zip");
        // An archive without a remark ends in a two-byte remark length, low byte first, so this
        // claims nine bytes beyond the end of the file.
        var bytes = Pack(("a.txt", "hello"u8.ToArray()), null);
        // The length of a remark that does not follow.
        bytes[^2] = 9;
        File.WriteAllBytes(archive, bytes);
        Assert.Equal("true", Unpack(archive, null));
    }

    /// <summary>
    /// Neither a file of junk nor a missing one may leave the script waiting: the callback must
    /// come with "false".
    /// </summary>
    [Fact]
    public void WhatIsNoArchiveIsAnsweredToo()
    {
        var file = Path.Combine(data.FullName, "pack.zip");
        File.WriteAllBytes(file, [1, 2, 3, 4, 5]);
        Assert.Equal("false", Unpack(file, null));
        Assert.Equal("false", Unpack(file + "x", null));
    }

    /// <summary>Scripts unpack some archives only on their way. Whatever was there before stays if that fails.</summary>
    [Theory]
    [InlineData("secret", true)]
    [InlineData("wrong", false)]
    public void AFolderThatServedOnlyToUnpackGoesOnceAllHasCome(string password, bool goes)
    {
        var archive = Path.Combine(data.FullName, "pack.zip");
        File.WriteAllBytes(archive, Pack(("a.txt", "hello"u8.ToArray()), "secret"));
        var folder = data.CreateSubdirectory("out").FullName;
        string? heard = null;
        using (stage.World.Use())
            ScriptUtility.DecompressFileAndUpdateNewCachingAsync(archive, folder, (result, _) => heard = result, null, deleteSaveDirPath: true, password: password);
        // Hearing the answer is not enough, as the folder may be removed after the callback; the
        // pending work has to be done too.
        stage.Until(() => heard != null && !stage.World.HasPendingWork, 60, "the end");
        // The archive stays in both cases, because only the folder was asked to go.
        Assert.Equal((!goes, true), (Directory.Exists(folder), File.Exists(archive)));
    }

    [Fact]
    public void OnlyPublishedBundlesWithTheRightContentReachTheCache()
    {
        using var _ = stage.World.Use();
        AssetBundleManager.SetFolders();
        var good = "good bundle"u8.ToArray();
        var hash = new string('a', 32);
        // The third and fourth fields are the length and the CRC-32 of the content, which is what
        // tells "forged" from "good".
        string[] EntryOf(byte[] bytes) => ["1", hash, $"{bytes.Length}", $"{System.IO.Hashing.Crc32.HashToUInt32(bytes)}", "0"];
        AssetBundleManager.hashRemote = new() { list = new() { ["good"] = EntryOf(good), ["forged"] = EntryOf(good) } };
        AssetBundleManager.hashCaching = new();
        // The list inside the archive vouches for all three. "forged" fails because its four bytes
        // do not match the length of 11 or the checksum. "unknown" is consistent in itself, empty
        // with length and checksum 0, and fails only because hashRemote does not name it.
        var list = new hashCheck { list = new() { ["good"] = EntryOf(good), ["forged"] = EntryOf(good), ["unknown"] = ["1", hash, "0", "0", "0"] } };
        var archive = Path.Combine(data.FullName, "pack.zip");
        File.WriteAllBytes(archive, Pack(null, ("files.txt", System.Text.Encoding.UTF8.GetBytes(list.ToJson())), ("good", good), ("forged", "evil"u8.ToArray()),
            ("unknown", [])));

        (string, string?)? heard = null;
        ScriptUtility.DecompressFileAndUpdateNewCachingAsync(archive, Path.Combine(data.FullName, "out"), (result, url) =>
        {
            heard = (result, url);
            throw new InvalidOperationException("The archive is deleted all the same.");
        }, "from there", true, true);
        // The callback throws after noting its answer, so waiting for the archive to vanish proves
        // that the clean-up survives a failing script.
        stage.Until(() => heard != null && !File.Exists(archive), 60, "the answer");
        Assert.Equal(("true", "from there"), heard);
        Assert.Equal(["good"], AssetBundleManager.hashCaching!.list!.Keys);
        Assert.Equal(good, File.ReadAllBytes(BgDownloadFileMgr.GetNewCachingDataPath("good")));
        // The lists are static and would otherwise reach the next test.
        AssetBundleManager.ForgetLists();
    }

    /// <summary>
    /// Each step multiplies by 131 and adds the character: "ab" is 97 * 131 + 98 = 12805. For "abc"
    /// that gives 1677554, and the expected 7355 is its remainder by 32749.
    /// </summary>
    [Theory]
    [InlineData("a", 97)]
    [InlineData("ab", 12805)]
    [InlineData("abc", 7355)]
    [InlineData("", 0)]
    public void TextsFallIntoBuckets(string text, uint expected) => Assert.Equal(expected, ScriptUtility.BKDRHash(text));

    /// <summary>
    /// The rows fit state = state * 214013 + 2531011, giving bits 16 to 30. Seed 1 makes 2745024,
    /// and shifted right by 16 that is 41. Scripts may rely on the exact row, so another generator
    /// would not do.
    /// </summary>
    [Theory]
    [InlineData(1, 41, 18467, 6334, 26500, 19169)]
    [InlineData(12345, 7584, 19164, 25795)]
    public void ASeedGivesTheSameRow(ulong seed, params int[] expected)
    {
        ScriptUtility.SetSeed(seed);
        // Each expected value draws one number, in order, from the state that SetSeed left.
        Assert.Equal(expected, expected.Select(_ => (int)ScriptUtility.GenerateNum()));
    }

    /// <summary>
    /// Index 0 is the lowest bit: 5 is 101 in binary, so bits 0 and 2. Only the low 32 bits count,
    /// which is why 2^31 and its negative look alike and 2^32 has none.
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
        // A wrong key has to throw, not return a garbled text.
        Assert.ThrowsAny<Exception>(() => ScriptUtility.Decryptor(secret, "short"));
        Assert.Equal("A9993E364706816ABA3E25717850C26C9CD0D89D", ScriptUtility.SHA1("abc"));
    }

    [Fact]
    public void ReportsArePackedAndDamagedOnesDoNoHarm()
    {
        using var _ = stage.World.Use();
        // Runs of fifty equal bytes, so that packing to under a quarter is a fair demand.
        var report = Enumerable.Range(0, 5000).Select(i => (byte)(i / 50)).ToArray();
        var packed = ScriptUtility.CompressBattle(report);
        Assert.Equal("BRYLEX"u8, packed.AsSpan(0, 6));
        Assert.InRange(packed.Length, 11, report.Length / 4);
        // The packed data starts after ten bytes, the first six being the mark checked above;
        // DecompressBattle2 wants it without them.
        Assert.Equal(report, ScriptUtility.DecompressBattle2(packed[10..]));

        // The four bytes before the offset hold the unpacked length, highest first: 0x1388 is
        // 5000.
        byte[] sent = [9, 0, 0, 0x13, 0x88, .. packed[10..]];
        Assert.Equal(report, ScriptUtility.DecompressBattle(sent, 5));
        // The length now claims 70536. Too much within bounds does no harm, and the result still
        // has its true size.
        sent[2] = 1;
        Assert.Equal(report, ScriptUtility.DecompressBattle(sent, 5));
        // Now it claims over 33 million, and the input array itself comes back untouched.
        sent[1] = 2;
        Assert.Same(sent, ScriptUtility.DecompressBattle(sent, 5));
        sent[1] = sent[2] = 0;
        sent[3] = 0;
        sent[4] = 100;
        // With only 100 claimed, the first 100 bytes must be right; how long the result is stays
        // open.
        Assert.Equal(report[..100], ScriptUtility.DecompressBattle(sent, 5)[..100]);
        // Reversed tails of every length stand for damaged data. The results are not looked at;
        // the calls just must not throw.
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
        // The log stays open for writing during the packing, so the packer must share the file
        // with a writer. AutoFlush puts "today" on disk before that.
        using var log = new StreamWriter(new FileStream(Path.Combine(folder, "a.txt"), FileMode.Create, FileAccess.Write,
            FileShare.ReadWrite)) { AutoFlush = true };
        log.Write("today");

        // The archive grows inside the folder it packs, and the list below shows that it must
        // leave itself out. Entry names must not change with the trailing slash either.
        var whole = Path.Combine(folder, "whole.zip");
        ScriptUtility.CreateZip(whole, password, folder + (endsWithSlash ? "/" : ""), 9);
        Assert.Equal(["a.txt: today", "old/b.txt: yesterday"], Read(whole, password));

        var some = Path.Combine(data.FullName, "some.zip");
        // Names that are missing or lead out of the folder are passed over without an error, but a
        // target outside the client's folders throws.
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
        // The range is loose because half a second holds a whole number of frames, and one more or
        // less shifts the rate.
        Assert.InRange(manager.CurrentFps, 40u, 66u);
        manager.fpsUtility.Clean();
        var measures = manager.fpsUtility;
        stage.Until(() => measures.GetFpsCount() == 1);
        // After a single measure the lowest, the highest and the total are all that one value.
        Assert.Equal((1u, manager.CurrentFps, manager.CurrentFps, manager.CurrentFps),
            (measures.GetFpsCount(), measures.GetMinFps(), measures.GetMaxFps(), measures.GetTotalFps()));
    }

    [Fact]
    public void TheClientRestsInTheBackgroundAndSwitchesWholeKinds()
    {
        var world = stage.World;
        var device = stage.World.Device;
        var manager = world.Create<UtilityManager>("Manager");
        world.Create<UtilityManager>("Second");
        stage.Frames(2);
        Assert.Same(manager, UtilityManager.GetInstance());
        // Pausing drops the rate to 2. Coming back restores the former rate, but 10 and 0 return
        // as 30.
        foreach (var (before, after) in new[] { (60, 60), (10, 30), (0, 30) })
        {
            world.Clock.TargetFrameRate = before;
            device.RaisePaused(true);
            Assert.Equal(2, world.Clock.TargetFrameRate);
            device.RaisePaused(false);
            Assert.Equal(after, world.Clock.TargetFrameRate);
        }

        var first = world.Create<BlobShadow>("a");
        var second = world.Create<BlobShadow>("b");
        Assert.True(manager.OnEnabledComponent(first, true));
        manager.AddComponent(first);
        manager.EnableComponentType(typeof(BlobShadow), false);
        // Switching a kind off reaches only components that were added, so second stays enabled;
        // yet asking for it now gets false, because its kind is off.
        Assert.Equal((false, true, false), (first.Enabled, second.Enabled, manager.OnEnabledComponent(second, true)));
        manager.EnableComponentType(typeof(BlobShadow), true);
        Assert.True(first.Enabled);
    }

    private static byte[] Pack((string Name, byte[] Content) file, string? password) => Pack(password, file);

    /// <summary>
    /// A null password leaves the entries unencrypted. The bytes are taken after the zip is closed,
    /// since closing writes the central directory, and a closed MemoryStream still gives its array.
    /// </summary>
    private static byte[] Pack(string? password, params (string Name, byte[] Content)[] files)
    {
        var bytes = new MemoryStream();
        using (var zip = new ZipOutputStream(bytes) { Password = password })
        {
            foreach (var (name, content) in files)
            {
                zip.PutNextEntry(new ZipEntry(name));
                zip.Write(content);
                zip.CloseEntry();
            }
        }

        return bytes.ToArray();
    }

    /// <summary>
    /// Always unpacks into "out" below the data folder. The world is entered only for the start of
    /// the work; the answer is awaited outside it.
    /// </summary>
    private string? Unpack(string archive, string? password)
    {
        string? heard = null;
        using (stage.World.Use()) ScriptUtility.DecompressFileAsync(archive, Path.Combine(data.FullName, "out"), result => heard = result, password);
        stage.Until(() => heard != null, 60, "the answer");
        return heard;
    }

    private static IEnumerable<string> Read(string file, string? password)
    {
        using var archive = new ZipFile(file) { Password = password };
        // Read into a list before the archive is closed, as a lazy query would run too late.
        // Sorting makes the result independent of the order of entries.
        return [.. archive.Cast<ZipEntry>().Select(entry => $"{entry.Name}: {new StreamReader(archive.GetInputStream(entry)).ReadToEnd()}")
            .Order(StringComparer.Ordinal)];
    }
}
