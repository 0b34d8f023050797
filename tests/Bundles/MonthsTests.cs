/*
 * Plays ten days of updates, damage and broken downloads against a local HTTP service, with the
 * chances drawn from a seeded Random. Each day may change the published bundles and damage stored
 * files, then visits twice: first with a limited number of frames on a bad line, then practically
 * without limit on a good one. Publish keeps texts (what must be loaded), served (the files) and
 * list (their index) in step, and the service's handlers read these fields at each request. The
 * data folder carries over from visit to visit, while static state is reset at the start of each.
 */
using System.IO.Hashing;
using System.Security.Cryptography;
using System.Text;
using Client.Service;
using Zuz.Base;

namespace Tests.Bundles;

/// <summary>
/// A client's life by chance: updates come and go, lines break, the power fails, files are damaged. Each day ends with a good line, and with
/// all that is published.
/// </summary>
[Collection("client")]
public sealed class MonthsTests : IDisposable
{
    private const int Days = 10;
    /// <summary>
    /// Serves both as the name of the shipped folder and as the name of the bundle that holds the
    /// manifest.
    /// </summary>
    private static readonly string Platform = BaseLoader.GetPlatformFolderForAssetBundles();

    private readonly string root = Directory.CreateTempSubdirectory().FullName;
    private readonly ECDsa key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
    private readonly LocalService service = new(0, new Overview());
    /// <summary>
    /// What a client must get, by bundle name; the yardstick for the comparison in Visit.
    /// </summary>
    private readonly Dictionary<string, string> texts = [];
    /// <summary>
    /// The files by their stored name, which is also the part of the address after /b/.
    /// </summary>
    private Dictionary<string, byte[]> served = [];
    private Random dice = new();
    private bool isBadLine;
    private int version;
    /// <summary>
    /// The story collects what happened on each day and goes into the message of a failure.
    /// </summary>
    private string list = "", story = "";

    private string Data => Path.Combine(root, "data");

    public void Dispose()
    {
        // These fields are static and would otherwise reach the next tests of the collection.
        BundleSettings.PublicKey = "";
        AssetBundleManager.ForgetLists();
        AssetBundleManager.serverUpdateJson = null;
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        service.Dispose();
        key.Dispose();
        Directory.Delete(root, true);
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void AClientAlwaysEndsWithWhatIsPublished(int seed, bool isSigned)
    {
        dice = new(seed);
        // Lists are signed in both cases; the cases differ in whether the client knows the key to
        // check them with.
        if (isSigned) BundleSettings.PublicKey = Convert.ToBase64String(key.ExportSubjectPublicKeyInfo());
        foreach (var name in (string[])["luascript", "home", "art/a", "art/b", "sounds/c"]) texts[name] = Content();
        Publish();
        Ship();
        service.On("/update.json", visit => Answer(visit, Configuration()));
        // The version is part of the path, so asking for an earlier version's list ends in 404.
        service.On("/resource/*", visit => visit.Path == $"/resource/{version}/files2.txt" ? Answer(visit, Encoding.UTF8.GetBytes(list)) : visit.Fail(404));
        // Cuts off the leading "/b/", three characters, to get the stored name.
        service.On("/b/*", visit => served.TryGetValue(visit.Path[3..], out var file) ? Answer(visit, file) : visit.Fail(404));
        for (var day = 1; day <= Days; day++)
        {
            story += $"\nday {day}:";
            if (dice.Next(2) == 0) Change(day);
            // Between none and three files are damaged, whether or not there was an update.
            for (var damages = dice.Next(4); damages > 0; damages--) Damage();
            try
            {
                isBadLine = true;
                // The visit breaks off after at most 399 checks, wherever the client happens to
                // be, perhaps in the middle of writing a file. With 0 it ends before a loader is
                // created.
                Visit(dice.Next(400));
                isBadLine = false;
                // The number is too large to run out, so each wait must really be fulfilled or
                // time out.
                Visit(int.MaxValue);
            }
            catch (Exception error) when (error is TimeoutException or Xunit.Sdk.XunitException)
            {
                throw new InvalidOperationException($"{error.Message} This was its life:{story}", error);
            }
        }
    }

    private string Content()
    {
        // One text in four may come from nearly 300,000 bytes, the others from fewer than 2000.
        // The length can also be 0, which gives an empty text.
        var bytes = new byte[dice.Next(4) == 0 ? dice.Next(300_000) : dice.Next(2000)];
        dice.NextBytes(bytes);
        return Convert.ToBase64String(bytes);
    }

    private void Change(int day)
    {
        foreach (var name in texts.Keys.ToArray())
            if (dice.Next(3) == 0) texts[name] = Content();
        // There is at most one event at a time. If day 3 adds event/3, the next change removes it,
        // so bundles vanish from the list as well as join it.
        if (texts.Keys.FirstOrDefault(name => name.StartsWith("event")) is { } over) texts.Remove(over);
        else texts[$"event/{day}"] = Content();
        Publish();
        story += " an update,";
    }

    private void Publish()
    {
        // Raised first, because the list entries, the signature and the address of the list all
        // use it. The first version is 1.
        version++;
        var files = new Dictionary<string, byte[]>();
        var published = new hashCheck { list = [], digests = [] };
        foreach (var (name, text) in texts) Add(name, BundleClient.Texts(text));
        // The manifest is itself a bundle in the list. It is built from the same texts, with home
        // needing both art bundles.
        Add(Platform, Bundle.Write([("manifest", StoredForm.Write(new BundleManifest
        {
            Bundles = [.. texts.Keys.Select(name => new BundleEntry { Name = name, Needs = name == "home" ? ["art/a", "art/b"] : [] })],
        }))]));
        // Signed after the last Add, since the digests have to be complete by then. The version
        // serves as the number, so each list is newer than the one before.
        BundleSignature.Sign(published, key.ExportPkcs8PrivateKeyPem(), version);
        served = files;
        list = published.ToJson();

        void Add(string name, byte[] bundle)
        {
            var stored = AssetBundleManager.GetEncryPath(name, false, name);
            var file = files[stored] = AssetBundleManager.IsEncryptType(name) ? BundleCipher.Encipher(bundle, name) : bundle;
            published.digests![stored] = BundleSignature.Digest(file);
            // The entry holds version, hash, length and checksum of the file as stored, then the
            // checksum of the bundle before enciphering. For a bundle that is not enciphered, the
            // last two are equal.
            published.Update(stored, [$"{version}", $"{Hash128.Of(file)}", $"{file.Length}", $"{Crc32.HashToUInt32(file)}", $"{Crc32.HashToUInt32(bundle)}"]);
        }
    }

    /// <summary>
    /// Runs once, after the first Publish, so what is shipped stays at version 1 while the
    /// published version moves on.
    /// </summary>
    private void Ship()
    {
        var folder = Path.Combine(root, "shipped", "AssetBundles", Platform);
        foreach (var (name, file) in served.Append(new("files.txt", Encoding.UTF8.GetBytes(list))).Append(new("package.json", "{}"u8.ToArray()))
            .Append(new("update.json", Configuration())))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, name))!);
            File.WriteAllBytes(Path.Combine(folder, name), file);
        }
    }

    private byte[] Configuration() => Encoding.UTF8.GetBytes($$"""
        {"update_url":"{{service.At("/update.json")}}","files_url":"{{service.At($"/resource/{version}/files.txt")}}","resource_url":"{{service.At("/b/")}}"}
        """);

    private System.Threading.Tasks.Task Answer(Visit visit, byte[] content)
    {
        int luck;
        // On a bad line, 0 to 3 out of 8 spoil half of the answers on average; 8 matches none of
        // the special cases. Random is not safe for use by several threads, and requests may be
        // answered at the same time, hence the lock.
        lock (service) luck = isBadLine ? dice.Next(8) : 8;
        return luck switch
        {
            0 => visit.Fail(503),
            1 => visit.Send([.. content[..(content.Length / 2)], .. new byte[content.Length - content.Length / 2]]),
            2 => visit.Send("<html>Please log in to this hotel</html>"),
            3 => Cut(),
            _ => visit.Send(content),
        };

        async System.Threading.Tasks.Task Cut()
        {
            // The header promises the full length but a third follows: of 9000 bytes, 3000 arrive
            // before the connection breaks. The case with zeros differs in that its length is
            // right and its second half is not.
            await visit.SendRaw(Encoding.UTF8.GetBytes($"HTTP/1.1 200 OK\r\nContent-Length: {content.Length}\r\n\r\n"));
            await visit.SendRaw(content.AsMemory(0, content.Length / 3));
            throw new IOException("The line is cut.");
        }
    }

    /// <summary>Starts the client, loads everything, and ends it by taking its power away.</summary>
    private void Visit(int frames)
    {
        // A newly started process would find these static fields unset, so they are reset by hand.
        AssetsUpdator.first = true;
        AssetsUpdator.UpdateConfig = null;
        AssetBundleManager.hashRemote = null;
        AssetBundleManager.serverUpdateJson = null;
        var device = new Device(new Folders(Path.Combine(root, "shipped"), Data) { Content = null });
        Bundle.FromBytes(device.Assets, Bundle.Write([("game_config", StoredForm.Write(new TextAsset("""{"CHANNEL_ID":7}""")))]));
        using var stage = new Stage(new World(device));
        using var _ = stage.World.Use();
        EncryptResourceWorker.Decryptor = BundleCipher.Decipher;
        stage.World.Create<AssetsUpdator>("Updater");
        Until(() => AssetsUpdator.IsReady, "the update");
        if (frames > 0) stage.World.Create<AssetLoader>("AssetLoader");
        Until(() => AssetLoader.IsReady, "the manifest");
        var got = new Dictionary<string, string?>();
        // An answer without a text is stored as null. It still counts for the wait below, and the
        // comparison then reports it.
        if (frames > 0)
            foreach (var name in texts.Keys) AssetLoader.LoadAssetAsync(name, "", asset => got[name] = asset is TextAsset text ? text.Text : null);
        Until(() => got.Count == texts.Count, "a bundle");
        if (frames > 0)
            foreach (var (name, text) in texts) Assert.Equal(text, got[name]);

        // What the disk holds at this moment is all that is left.
        var left = Files().Select(file => (file, Read(file))).ToArray();
        // Ending the stage may still change files. The folder is therefore emptied and put back as
        // it was read before, as if the power had gone at that moment.
        stage.Dispose();
        if (Directory.Exists(Data)) Directory.Delete(Data, true);
        foreach (var (file, bytes) in left)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, bytes);
        }

        // The three waits draw on one budget, and each check costs one. With 100 frames, an update
        // that takes 60 checks leaves 40 for the rest. Once the budget is spent each wait counts
        // as fulfilled, which is why the steps in between ask whether frames are left.
        void Until(Func<bool> condition, string what) => stage.Until(() => frames-- <= 0 || condition(), 120, what);
    }

    /// <summary>Some are gone before one can look.</summary>
    private static byte[] Read(string file)
    {
        try
        {
            return File.ReadAllBytes(file);
        }
        catch (IOException)
        {
            // The file comes back empty when the folder is restored, which is one more state that
            // the next visit must cope with.
            return [];
        }
    }

    /// <summary>
    /// The file system promises no order, so the names are sorted to let the same throw of the dice
    /// pick the same file.
    /// </summary>
    private string[] Files() => Directory.Exists(Data) ? [.. Directory.GetFiles(Data, "*", SearchOption.AllDirectories).Order()] : [];

    private void Damage()
    {
        if (Files() is not { Length: > 0 } files) return;
        var file = files[dice.Next(files.Length)];
        var bytes = File.ReadAllBytes(file);
        // Either the second half is cut off, or a single bit is flipped, which leaves the length
        // as it was. An empty file stays as it is.
        if (dice.Next(2) == 0) bytes = bytes[..(bytes.Length / 2)];
        else if (bytes.Length > 0) bytes[dice.Next(bytes.Length)] ^= (byte)(1 << dice.Next(8));
        File.WriteAllBytes(file, bytes);
        story += $" damage to {Path.GetRelativePath(Data, file)},";
    }
}
