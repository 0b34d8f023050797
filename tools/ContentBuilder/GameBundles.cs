using System.Globalization;
using System.IO.Hashing;
using Zuz.Base;

namespace ContentBuilder;

/// <summary>
/// What the client's bundle manager loads: each scene of content/, each numbered sound, all scripts and the data tables, with the manifest and
/// the list of files. One set is shipped with the program. What lies below "published/" is newer and only comes from the update service.
/// </summary>
internal static class GameBundles
{
    private const string Scripts = "luascript", Launch = "content/Launch", Tables = "content/Tables", Published = "published/";

    /// <summary>Of a clock, before anybody needs to hear of it.</summary>
    private static readonly TimeSpan UsualError = TimeSpan.FromHours(1);

    private static readonly string Platform = BaseLoader.GetPlatformFolderForAssetBundles();

    /// <param name="names">Of bundles that lie in the folder already.</param>
    public static void Write(string folder, IEnumerable<string> names)
    {
        var bundles = names.ToLookup(name => name.StartsWith(Published, StringComparison.Ordinal),
            name => (Name: name.Replace(Published, ""), Bytes: File.ReadAllBytes(Path.Combine(folder, name))));
        var scripts = WriteScripts();
        var shipped = bundles[false].Append((Name: Scripts, Bytes: scripts)).Concat(WriteTables()).ToArray();
        var manifest = WriteManifest(shipped);

        var place = Path.Combine(folder, "AssetBundles", Platform);
        var shippedList = Path.Combine(place, "files.txt");
        var publishedList = Path.Combine(folder, "published", Platform, "files2.txt");
        var last = LastNumber(shippedList, publishedList);
        var list = new hashCheck { list = [] };
        Clean(shippedList, shipped.Select(bundle => bundle.Name).Append(Platform));
        Clean(publishedList, bundles[true].Select(bundle => bundle.Name));
        Put(list, place, shipped.Append((Platform, manifest)), 1);
        Sign(list, last);
        Workshop.Replace(shippedList, list.ToJson());
        Copy(Launch, folder);
        Copy(Launch + "/Bundles", place);

        Put(list, Path.GetDirectoryName(publishedList)!, bundles[true], 2);
        Sign(list, last);
        Workshop.Replace(publishedList, list.ToJson());
    }

    /// <summary>
    /// Clients refuse lists with a lower number than they have seen. It is the time, but always more than the last one: the clock by which that
    /// was signed may have run ahead.
    /// </summary>
    private static void Sign(hashCheck list, long last)
    {
        if (Environment.GetEnvironmentVariable("BUNDLE_SIGNING_KEY") is { Length: > 0 } key)
        {
            // Some put the key itself there: then it must not get into the log of a build.
            if (!File.Exists(key)) throw new ArgumentException("BUNDLE_SIGNING_KEY is not the path of a file.");
            BundleSignature.Sign(list, File.ReadAllText(key), Math.Max(DateTimeOffset.UtcNow.ToUnixTimeSeconds(), last + 1));
        }
        else if (last > 0)
        {
            // Whoever signs the next one goes on from it.
            (list.digests ??= [])[BundleSignature.Number] = Text(last);
        }
    }

    /// <param name="list">Of the last time; it lies beside its bundles.</param>
    private static void Clean(string list, IEnumerable<string> names)
    {
        var before = File.Exists(list) ? hashCheck.Parse(File.ReadAllText(list))?.list : null;
        Workshop.Clean(Path.GetDirectoryName(list)!, [.. before?.Keys.AsEnumerable() ?? []], names.Select(Stored));
    }

    /// <summary>The name under which clients keep a bundle.</summary>
    private static string Stored(string name) => AssetBundleManager.GetEncryPath(name, false, name);

    private static long LastNumber(params string[] lists)
    {
        var last = lists.Max(file => File.Exists(file) ? BundleSignature.NumberOf(hashCheck.Parse(File.ReadAllText(file))) : 0);
        if (last > (DateTimeOffset.UtcNow + UsualError).ToUnixTimeSeconds())
            Console.Error.WriteLine($"The clock was ahead when the last list of bundles was signed, or is behind now: numbers go on from {last}.");
        return last;
    }

    /// <summary>What the updater reads before it knows anything else.</summary>
    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.GetFiles(from)) Workshop.Replace(Path.Combine(to, Path.GetFileName(file)), File.ReadAllBytes(file));
    }

    private static void Put(hashCheck list, string folder, IEnumerable<(string Name, byte[] Bytes)> bundles, int version)
    {
        var entries = bundles.AsParallel().AsOrdered().Select(bundle =>
        {
            var (name, bytes) = bundle;
            var stored = Stored(name);
            var file = AssetBundleManager.IsEncryptType(name) ? BundleCipher.Encipher(bytes, name) : bytes;
            Workshop.Replace(Path.Combine(folder, stored), file);
            return (stored, Marks: (string[])[Text(version), Hash128.Of(file).ToString(), Text(file.Length), Text(Crc32.HashToUInt32(file)),
                Text(Crc32.HashToUInt32(bytes))], Digest: BundleSignature.Digest(file));
        });
        foreach (var (stored, marks, digest) in entries)
        {
            list.Update(stored, marks);
            (list.digests ??= [])[stored] = digest;
        }

        list.isDirty = false;
    }

    private static byte[] WriteScripts() =>
        Bundle.Write(ScriptShelf.Files.Select(script => (script.Name, StoredForm.Write(ScriptShelf.Read(script)))));

    /// <summary>Each folder with tables is a set, in a bundle of its name.</summary>
    private static IEnumerable<(string Name, byte[] Bytes)> WriteTables() =>
        from file in Directory.GetFiles(Tables, "*.table", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        group file by Path.GetDirectoryName(file)! into folder
        let files = TablePacker.Pack(folder.Select(file => (Path.GetFileNameWithoutExtension(file), File.ReadAllText(file))))
        select (Path.GetRelativePath(Tables, folder.Key).Replace(Path.DirectorySeparatorChar, '/'),
            Bundle.Write(files.Select(file => (file.Name, StoredForm.Write(new TextAsset(file.Bytes) { Name = file.Name })))));

    /// <summary>Only tells what needs what: all else stands in the lists, and changes more often.</summary>
    private static byte[] WriteManifest((string Name, byte[] Bytes)[] bundles)
    {
        var entries = bundles.Select(bundle => Bundle.Describe(bundle.Name, bundle.Bytes)).ToArray();
        var homes = entries.SelectMany(entry => entry.Assets.Select(asset => (asset.Path, entry.Name))).ToLookup(pair => pair.Path, pair => pair.Name);
        var manifest = new BundleManifest { Bundles = [.. entries.Select(entry =>
            new BundleEntry { Name = entry.Name, Needs = [.. entry.Links.SelectMany(link => homes[link].Take(1)).Distinct()] })] };
        return Bundle.Write([(BundleManifest.FileName, StoredForm.Write(manifest))]);
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
