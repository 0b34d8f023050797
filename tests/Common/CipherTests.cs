/*
 * Pins down the helpers that work on bytes, files and switches, mostly with fixed inputs and their
 * exact results. The constructor builds a stage over a temporary directory, whose shipped and data
 * folders are the ones FileEd reads from; tests that read files put the stage's world in use
 * first. FileEd.fileBuff and Config.userData are static and outlast a test, so the constructor
 * drops the first and the test of the switches clears the second before and after.
 */
using System.Security.Cryptography;
using Zuz.Base;
using Zuz.Common;
using Aes = Zuz.Common.Aes;

namespace Tests.Common;

[Collection("client")]
public sealed class CipherTests : IDisposable
{
    private readonly DirectoryInfo data = Directory.CreateTempSubdirectory();
    private readonly Stage stage;

    public CipherTests()
    {
        stage = new(new World(new Device(new Folders(Path.Combine(data.FullName, "shipped"), Path.Combine(data.FullName, "data")))));
        Directory.CreateDirectory(stage.World.Device.Folders.Shipped);
        // The buffer is shared by the whole process. One that an earlier test had let grow would
        // spoil the sizes expected in TheReadBufferGrowsInSteps.
        FileEd.fileBuff = null;
    }

    public void Dispose()
    {
        // The stage ends before its folders are deleted.
        stage.Dispose();
        data.Delete(true);
    }

    [Theory]
    [InlineData("", "d41d8cd98f00b204e9800998ecf8427e")]
    [InlineData("abc", "900150983cd24fb0d6963f7d28e17f72")]
    public void Md5IsLowerCaseHex(string text, string expected) => Assert.Equal(expected, AlgorithmUtils.HashUtf8MD5(text));

    [Fact]
    public void AesMatchesAnotherImplementation()
    {
        // Made with: printf 'attack at dawn, with toys' | openssl enc -aes-256-cbc -K <hex of key> -iv <hex of vector>
        const string key = "900150983cd24fb0d6963f7d28e17f72", vector = "3cd24fb0d6963f7d";
        // Key and vector count as characters, not as decoded hex: 32 of them make the 32 bytes of
        // an AES-256 key and 16 make one block. The text has 25 bytes and is padded to 32, hence
        // 64 hex digits.
        var plain = "attack at dawn, with toys"u8.ToArray();
        var secret = Aes.Encryptor(plain, key, vector);
        Assert.Equal("9f804b587ca10b36952b87c5baa4b28b34d232e176c06da532b2f6f4185d22d1", Convert.ToHexStringLower(secret));
        Assert.Equal(plain, Aes.Decryptor(secret, key, vector));
        // 31 bytes are no whole number of blocks. An empty text, in turn, still becomes one full
        // block of padding.
        Assert.Throws<CryptographicException>(() => Aes.Decryptor(secret[..^1], key, vector));
        Assert.Equal(16, Aes.Encryptor([], key, vector).Length);
    }

    [Fact]
    public void EveryThirdByteIsInvertedAndATooGreatLengthChangesNothing()
    {
        var bytes = new byte[10];
        ResKey.CalContent(bytes, 10, 3);
        Assert.Equal("FF0000FF0000FF0000FF", Convert.ToHexString(bytes));
        // The length is refused before the first byte is touched. Inverting twice restores a byte,
        // so a late failure would leave 00 where FF is expected.
        Assert.Throws<IndexOutOfRangeException>(() => ResKey.CalContent(bytes, 11, 3));
        Assert.Equal("FF0000FF0000FF0000FF", Convert.ToHexString(bytes));
    }

    [Fact]
    public void TheReadBufferGrowsInSteps()
    {
        using var _ = stage.World.Use();
        var file = Path.Combine(stage.World.Device.Folders.Shipped, "ten");
        File.WriteAllText(file, "0123456789");
        // What comes back is the read buffer and not an array of the file's length, so only the
        // first size bytes belong to the file.
        Assert.Equal(0x100000, FileEd.ReadAllBytes(file, out var size)!.Length);
        Assert.Equal(10, size);
        Assert.Equal(100, FileEd.GetBytes(100).Length);
        // One byte more than 0x100000 takes the next whole step, while the small request above got
        // exactly its length.
        Assert.Equal(0x200000, FileEd.GetBytes(0x100001).Length);
        Assert.Equal("0123456789", FileEd.ReadAllText(file));
        Assert.Null(FileEd.ReadAllText(file + "x"));
    }

    [Fact]
    public void FilesOutsideTheClientsFoldersStayClosed()
    {
        using var _ = stage.World.Use();
        var outside = Path.Combine(data.FullName, "secret");
        File.WriteAllText(outside, "secret");
        Assert.Null(FileEd.ReadAllText(outside));
        // The path begins with the shipped folder but leads out of it through "..", so comparing
        // beginnings would not be enough. The file exists, hence null means refused and not
        // absent.
        Assert.Null(FileEd.ReadAllText(Path.Combine(stage.World.Device.Folders.Shipped, "..", "secret")));
        Assert.Null(FileEd.LoadBytes(outside));
    }

    /// <summary>
    /// A line needs exactly two parts, so "b|y|z" is dropped, while "c|" keeps its empty value.
    /// Where "\r\n" occurs it alone ends a line, and a single "\n" stays in the value. A leading
    /// byte order mark is skipped, and a repeated key makes the whole result null.
    /// </summary>
    [Theory]
    [InlineData("a|x\nb|y|z\nc|", "a=x,c=")]
    [InlineData("a|x\r\nb|y\nc\r\n", "a=x,b=y\nc")]
    [InlineData("\uFEFFa|x", "a=x")]
    [InlineData("a|x\na|y", null)]
    public void KeyFilesAreReadLineByLine(string text, string? expected)
    {
        using var _ = stage.World.Use();
        var file = Path.Combine(stage.World.Device.Folders.Shipped, "keys");
        File.WriteAllText(file, text);
        var keys = FileEd.GetABPathKey(file);
        Assert.Equal(expected, keys == null ? null : string.Join(',', keys.keys.Select(pair => $"{pair.key}={pair.value}")));
    }

    [Fact]
    public void TheRunningXorIsNoInverse()
    {
        // Each byte is combined with the result before it, beginning with 'A' = 0x41: 1 ^ 0x41 =
        // 0x40, 2 ^ 0x40 = 0x42, 3 ^ 0x42 = 0x41. Decryptor does not lead back to 1, 2, 3.
        Assert.Equal([0x40, 0x42, 0x41], FileEd.Encryptor([1, 2, 3], "A", ""));
        Assert.NotEqual([1, 2, 3], FileEd.Decryptor([0x40, 0x42, 0x41], "A", ""));
    }

    [Fact]
    public void SwitchesTakeTextsAndKeepTheFirstValue()
    {
        Config.userData.Clear();
        // Texts are compared without outer spaces and case; the number 1 does not count as true.
        Config.AddConfigs(new() { ["a"] = " TRUE ", ["b"] = 1 });
        Config.AddConfigs(new() { ["a"] = "false" });
        Assert.True(Config.IsTrue("a", false));
        Assert.False(Config.IsTrue("b", false));
        // AddConfigs leaves a known key alone, but SetConfig replaces it. The second argument of
        // IsTrue matters only for a key that is not there.
        Config.SetConfig("a", false);
        Assert.False(Config.IsTrue("a", true));
        Assert.True(Config.IsTrue("missing", true));
        Config.userData.Clear();
    }

    [Fact]
    public void TheSecretOpensByItsColumns()
    {
        var secret = new DebugSecret([1, 3, 2]);
        // Checks once while the pointer is down and once after it is up, with a frame before each
        // check so that the input arrives. The second answer is the one returned.
        bool Press(float x, int pause = 10)
        {
            stage.Frames(pause);
            stage.World.Input.PointerDown(new(x, 100));
            stage.Frames();
            using (stage.World.Use()) secret.Check();
            stage.World.Input.PointerUp(new(x, 100));
            stage.Frames();
            using (stage.World.Use()) return secret.Check();
        }

        Press(10);
        Press(300);
        // On a screen 720 wide, 10, 300 and 480 lie in columns 1, 2 and 3. The early 300 is out of
        // turn for 1, 3, 2 but does not spoil the sequence, which the next press completes.
        Assert.False(Press(480));
        Assert.True(Press(300));
        secret.Reset();
        Press(10);
        // 700 lies in the column that is due, yet after a pause of 70 frames instead of 10 the
        // progress is lost.
        Press(700, pause: 70);
        Assert.Equal(0, secret.rate);
    }
}
