/*
 * Runs a client against bundles written by a test, with a local service in the role of the
 * publisher. Ship writes a file into the shipped folder and enters it in both lists; Publish
 * enters it in the published list and gives the bytes to the service. Start then writes the lists
 * and the manifest, sets up the service and waits until the loader is ready. Another Start makes a
 * new world over the same data folder, so it behaves like a restart of the program. Load,
 * Downloads and Errors show what came of it.
 */
using System.IO.Hashing;
using Client.Service;
using Zuz.Base;

namespace Tests.Bundles;

/// <summary>A client whose shipped and published bundles are written by the test, with a service for the latter.</summary>
internal sealed class BundleClient : IDisposable
{
    /// <summary>
    /// Shipped bundles have version 1. This one stays the same however often a bundle is published,
    /// so successive updates differ by hash and checksum and not by version.
    /// </summary>
    private const int Newer = 2;
    private static readonly string Platform = BaseLoader.GetPlatformFolderForAssetBundles();

    private readonly string root = Directory.CreateTempSubdirectory().FullName;
    private readonly hashCheck shipped = new() { list = [] }, published = new() { list = [] };
    /// <summary>
    /// Names and needs for the manifest, which Start writes anew from them.
    /// </summary>
    private readonly List<BundleEntry> entries = [];
    /// <summary>
    /// Keyed by the stored name, which is also what follows "/b/" in the address.
    /// </summary>
    private readonly Dictionary<string, byte[]> served = [];
    private readonly List<string> log = [];
    /// <summary>
    /// Messages of every kind, kept for the exception that tells why a start failed.
    /// </summary>
    private readonly System.Collections.Concurrent.ConcurrentQueue<string> all = [];
    private IDisposable? listening;

    public LocalService Service { get; } = new(0, new Overview());

    /// <summary>
    /// Null until the first Start, and another one after each further Start.
    /// </summary>
    public Stage Stage { get; private set; } = null!;

    /// <summary>Changes the published list, or the shipped files, just before the client starts.</summary>
    public Action<hashCheck>? Publishing { get; set; }

    /// <summary>Where the client asks for the configuration that it is otherwise given.</summary>
    public string? ConfigAddress { get; set; }

    /// <summary>Where everything is, as the service tells it.</summary>
    public string Config => $$"""{"files_url":"{{Service.At("files.txt")}}","resource_url":"{{Service.At("b/")}}"}""";

    /// <summary>
    /// Downloaded copies live here. It outlasts a restart and goes with Dispose.
    /// </summary>
    public string Data => Path.Combine(root, "data");

    public string ShippedFolder => Path.Combine(root, "shipped", "AssetBundles", Platform);

    /// <summary>
    /// Collected over all starts and never emptied.
    /// </summary>
    public IEnumerable<string> Errors => log;

    /// <summary>The bundles that the service was asked for, without their versions.</summary>
    public IEnumerable<string> Downloads => Service.Visits.Where(visit => visit.Path.StartsWith("/b/")).Select(visit => visit.Path[3..]);

    /// <summary>A bundle with texts.</summary>
    public static byte[] Texts(params string[] texts) => Bundle.Write(texts.Select(text => (text, StoredForm.Write(new TextAsset(text) { Name = text }))));

    /// <summary>Comes with the program, and is what is published.</summary>
    public BundleClient Ship(string name, byte[] bundle, params string[] needs)
    {
        Add(shipped, ShippedFolder, name, bundle, 1);
        // Shipping a name again replaces its needs, while Publish leaves those of a known name as
        // they are.
        entries.RemoveAll(entry => entry.Name == name);
        entries.Add(new() { Name = name, Needs = [.. needs] });
        // The published list gets the shipped entry, so the client sees nothing to fetch. Called
        // after Publish, this takes the newer entry back, though the service keeps the published
        // bytes.
        published.Update(Stored(name), shipped.Entry(Stored(name)));
        return this;
    }

    /// <summary>Only the service has it, perhaps in place of a shipped one.</summary>
    public BundleClient Publish(string name, byte[] bundle, params string[] needs)
    {
        // Without a folder nothing is written to disk; the service has the only copy.
        served[Stored(name)] = Add(published, null, name, bundle, Newer);
        if (!entries.Exists(entry => entry.Name == name)) entries.Add(new() { Name = name, Needs = [.. needs] });
        return this;
    }

    /// <summary>Starts it, again if need be, with what it had stored before.</summary>
    public BundleClient Start()
    {
        Stage?.Dispose();
        // Listens once, however often the client starts, or messages would be collected twice.
        listening ??= Log.Listen(entry =>
        {
            all.Enqueue(entry.Text);
            if (entry.Kind is LogKind.Error or LogKind.Exception) log.Add(entry.Text);
        });
        // Comes after the test's own bundles, since the manifest must name them. It also resets
        // the manifest's published entry to version 1, so a test with a newer manifest has to
        // enter it through Publishing.
        Ship(Platform, Bundle.Write([("manifest", StoredForm.Write(new BundleManifest { Bundles = [.. entries] }))]));
        File.WriteAllText(Path.Combine(ShippedFolder, "files.txt"), shipped.ToJson());
        File.WriteAllText(Path.Combine(ShippedFolder, "update.json"), $$"""{"update_url":"{{ConfigAddress}}"}""");
        // Runs after the shipped files are written, so that it can overwrite them, and before the
        // client reads them.
        Publishing?.Invoke(published);
        Service.On("/files2.txt", visit => visit.Send(published.ToJson()));
        Service.On("/b/*", visit => served.TryGetValue(visit.Path[3..], out var file) ? visit.Send(file) : visit.Fail(404));
        Stage = new(new World(new Device(new Folders(Path.Combine(root, "shipped"), Data))));
        // Null makes the client ask ConfigAddress, which update.json names, for its configuration.
        AssetBundleManager.serverUpdateJson = ConfigAddress is null ? Config : null;
        Stage.World.Create<AssetLoader>("AssetLoader");
        EncryptResourceWorker.Decryptor = BundleCipher.Decipher;
        try
        {
            Stage.Until(() => AssetLoader.IsReady, 60, "the start");
        }
        catch (TimeoutException)
        {
            throw new TimeoutException($"The client does not start. It said: {string.Join(" | ", all)}");
        }

        return this;
    }

    /// <summary>The text of the first asset, or null.</summary>
    public string? Load(string name)
    {
        // An asset that cannot be had arrives as null, so a separate flag tells that the answer
        // has come.
        var isDone = false;
        var found = (object?)null;
        using (Stage.World.Use()) AssetLoader.LoadAssetAsync(name, "", asset => (isDone, found) = (true, asset));
        Stage.Until(() => isDone, 60, name);
        return found is TextAsset text ? text.Text : null;
    }

    /// <summary>
    /// -1 means that the bundle has no load state, as opposed to 0 references.
    /// </summary>
    public static int References(string name) => AssetBundleManager.GetLoadState(name)?.m_ReferencedCount ?? -1;

    public static bool IsInMemory(string name) => AssetBundleManager.GetLoadState(name)?.IsMem() ?? false;

    /// <summary>
    /// The stage goes first, so that its files are closed before the folder is deleted. The static
    /// fields are reset for the next client.
    /// </summary>
    public void Dispose()
    {
        Stage?.Dispose();
        listening?.Dispose();
        Service.Dispose();
        AssetBundleManager.serverUpdateJson = null;
        AssetBundleManager.Variants = [];
        Directory.Delete(root, true);
    }

    /// <summary>
    /// The name in lists, folders and addresses; "luascript", for one, is stored as
    /// "luascript.zip".
    /// </summary>
    private static string Stored(string name) => AssetBundleManager.GetEncryPath(name, false, name);

    private static byte[] Add(hashCheck list, string? folder, string name, byte[] bundle, int version)
    {
        var file = AssetBundleManager.IsEncryptType(name) ? BundleCipher.Encipher(bundle, name) : bundle;
        if (folder is not null)
        {
            var path = Path.Combine(folder, Stored(name));
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, file);
        }

        // By index: 0 version, 1 hash, 2 length and 3 checksum of the stored file, 4 checksum of
        // the bundle before enciphering. Tests that spoil an entry go by these positions.
        list.Update(Stored(name), [$"{version}", $"{Hash128.Of(file)}", $"{file.Length}", $"{Crc32.HashToUInt32(file)}", $"{Crc32.HashToUInt32(bundle)}"]);
        return file;
    }
}
