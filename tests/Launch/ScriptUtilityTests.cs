/*
 * Checks the helper functions offered to scripts: comparing versions, cutting text, reading and
 * writing files, and unpacking archives. The client itself is not built; an empty world on a
 * temporary folder is enough. Unpacking answers through a callback, so tests start it while the
 * world is in use and then run the stage until the answer is heard. Pack makes the archives in
 * memory.
 */
using ICSharpCode.SharpZipLib.Zip;
using Zuz.Base;
using ScriptUtility = Zuz.Script.Utility;

namespace Tests.Launch;

[Collection("client")]
public sealed class ScriptUtilityTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Stage stage;

    public ScriptUtilityTests()
    {
        stage = new(new World(new Device(new Folders(AppContext.BaseDirectory, data.FullName))));
        using (stage.World.Use()) MainThread.Initialise();
    }

    public void Dispose()
    {
        stage.Dispose();
        data.Delete(true);
    }

    /// <summary>
    /// Parts count as numbers, so 10 is above 9, which a comparison of text would turn round. Where
    /// all common parts are equal, the longer version is higher: 1.2.0 is above 1.2, but not the
    /// other way.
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
    /// The limit counts bytes of UTF-8. Each of the Chinese characters takes 3, so 4 bytes hold one
    /// and 6 hold two. The emoji takes 4 and is never halved: after "ab" it needs 6, and 5 leave
    /// only "ab".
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
        // The numbers are a start and a length. Three characters from the second are more than
        // "abc" has, which gives null and not the shorter "bc".
        Assert.Equal(("bcd", null), (ScriptUtility.GetSubString("abcdef", 2, 3), ScriptUtility.GetSubString("abc", 2, 3)));
        // The last pair is the opacity: hexadecimal 80 is 128 of 255.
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
        // The folder "x" does not exist. The search takes the folder that contains the given path,
        // and so finds the note beside it.
        Assert.Equal([own], ScriptUtility.GetFiles(Path.Combine(data.FullName, "x"), "*.txt", 0));
        // The path begins with the allowed folder but leads out of it, so it must be judged after
        // the dots are resolved.
        Assert.False(ScriptUtility.WriteTextFile(Path.Combine(data.FullName, "../note.txt"), "x"));
        Assert.False(ScriptUtility.WriteTextFile("", "x"));
        // Reading outside the folders gives an empty text instead of an exception.
        Assert.Equal("", ScriptUtility.ReadTextFile("/etc/hostname"));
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
        // For the entry with dots this path leads beside the folder "out", exactly where the file
        // would land if it escaped. Exists is asked before Length, which throws for a missing
        // file.
        Assert.Equal(expected == "true", new FileInfo(Path.Combine(data.FullName, "out", entry)) is { Exists: true, Length: 5 });
    }

    [Fact]
    public void WhatIsNoArchiveIsAnsweredToo()
    {
        var file = Path.Combine(data.FullName, "pack.zip");
        File.WriteAllBytes(file, [1, 2, 3, 4, 5]);
        Assert.Equal("false", Unpack(file, null));
        // A missing file must be answered as well; a script that waits for its callback would
        // otherwise wait forever.
        Assert.Equal("false", Unpack(file + "x", null));
    }

    [Fact]
    public void OnlyPublishedBundlesWithTheRightContentReachTheCache()
    {
        using var _ = stage.World.Use();
        AssetBundleManager.SetFolders();
        var (good, hash) = ("good bundle"u8.ToArray(), new string('a', 32));
        // Size and checksum are taken from the bytes given, while the hash is the same made-up
        // text for all.
        string[] EntryOf(byte[] bytes) => ["1", hash, $"{bytes.Length}", $"{System.IO.Hashing.Crc32.HashToUInt32(bytes)}", "0"];
        (AssetBundleManager.hashRemote, AssetBundleManager.hashCaching) =
            (new() { list = new() { ["good"] = EntryOf(good), ["forged"] = EntryOf(good) } }, new());
        // The archive's own list also names "unknown", which the published list lacks, so being
        // listed in the archive is not enough.
        var list = new hashCheck { list = new() { ["good"] = EntryOf(good), ["forged"] = EntryOf(good), ["unknown"] = ["1", hash, "0", "0", "0"] } };
        var archive = Path.Combine(data.FullName, "pack.zip");
        // "forged" is listed with the 11 bytes of the good bundle but holds only the 4 of "evil",
        // so its size and checksum do not match.
        File.WriteAllBytes(archive, Pack(null, ("files.txt", System.Text.Encoding.UTF8.GetBytes(list.ToJson())), ("good", good), ("forged", "evil"u8.ToArray()),
            ("unknown", [])));

        (string, string?)? heard = null;
        ScriptUtility.DecompressFileAndUpdateNewCachingAsync(archive, Path.Combine(data.FullName, "out"), (result, url) => heard = (result, url), "from there",
            true, true);
        // Waits for both, as the archive is also to be deleted, and not necessarily before the
        // answer comes.
        stage.Until(() => heard != null && !File.Exists(archive), 60, "the answer");
        Assert.Equal(("true", "from there"), heard);
        Assert.Equal(["good"], AssetBundleManager.hashCaching!.list!.Keys);
        Assert.Equal(good, File.ReadAllBytes(BgDownloadFileMgr.GetNewCachingDataPath("good")));
        // The lists are static and would be found by the next test.
        AssetBundleManager.ForgetLists();
    }

    private static byte[] Pack((string Name, byte[] Content) file, string? password) => Pack(password, file);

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

        // Read only after the zip stream is closed, because closing writes the directory at the
        // archive's end. ToArray still works on a closed MemoryStream.
        return bytes.ToArray();
    }

    /// <summary>
    /// Returns the text given to the callback, which is "true" or "false" and not a bool.
    /// </summary>
    private string? Unpack(string archive, string? password)
    {
        string? heard = null;
        using (stage.World.Use()) ScriptUtility.DecompressFileAsync(archive, Path.Combine(data.FullName, "out"), result => heard = result, password);
        stage.Until(() => heard != null, 60, "the answer");
        return heard;
    }
}
