using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using Zuz.Base;

namespace ContentBuilder;

/// <summary>Makes the bundles that are missing or whose makers have changed.</summary>
internal static class Workshop
{
    private const long LargestCache = 2L << 30;

    /// <summary>More small bundles than that are counted instead of named.</summary>
    private const int MostNamed = 6;

    /// <summary>Shared by all copies of the project on this machine: the same code makes the same bundle.</summary>
    private static readonly string Cache = Path.Combine(Folders.Default.Cache, "content");

    private static readonly TimeSpan KeptFor = TimeSpan.FromDays(14), TidyPause = TimeSpan.FromHours(1);

    private static readonly Dictionary<string, Hash128> Known = [];

    /// <summary>The forms of the stored types that scenes use. Kept as long as no type can have changed: to look at all of them takes longer than all else.</summary>
    private static readonly ConcurrentDictionary<string, string> Forms = [];

    private static readonly string FormsFile =
        FileOf($"forms-{Hash128.Of(Encoding.UTF8.GetBytes(string.Join(' ', new[] { typeof(SceneObject), typeof(AssetBundleManager), typeof(Kit.Finale) }.Select(type => type.Module.ModuleVersionId))))}");

    public static void Build(string folder, Shelf[] shelves)
    {
        Directory.CreateDirectory(folder);
        Directory.CreateDirectory(Cache);
        var (notes, index) = (Path.Combine(folder, "made-by"), Path.Combine(folder, BundleManifest.FileName));
        var madeBy = File.Exists(notes) && File.Exists(index) ? File.ReadAllLines(notes).ToHashSet() : [];
        var (before, manifest) = (madeBy.Count > 0 ? new AssetStore(folder).Manifest : new(), new BundleManifest());
        ReadForms(shelves);
        var (keys, art, isListed) = (new List<string>(), new Dictionary<string, uint>(), false);
        var (small, time) = (new List<string>(), new Stopwatch());
        foreach (var shelf in shelves)
        {
            var key = KeyOf(shelf, art);
            if (key is null || !madeBy.Contains(key) || !File.Exists(Path.Combine(folder, shelf.Name)) || before.Find(shelf.Name) is not { } entry || entry == null)
            {
                if (shelf.Art != null && !isListed)
                {
                    WriteManifest(index, manifest);
                    isListed = true;
                }

                var bundle = key == null ? MakeAndTell() : Keep(key, MakeAndTell);
                if (key == null)
                {
                    key = KeyOf(shelf, art)!;
                    Keep(key, () => bundle);
                }

                Replace(Path.Combine(folder, shelf.Name), bundle);
                entry = Bundle.Describe(shelf.Name, bundle);

                byte[] MakeAndTell()
                {
                    time.Start();
                    var made = Make(shelf);
                    if (shelf.Name.Contains('/')) small.Add(shelf.Name);
                    else Console.WriteLine($"Made {shelf.Name}");
                    time.Stop();
                    return made;
                }
            }

            keys.Add(key);
            manifest.Bundles.Add(entry);
            if (shelf.Art == null)
                foreach (var asset in entry.Assets) art[asset.Path] = asset.Crc;
        }

        if (small.Count > 0) Console.WriteLine($"Made {(small.Count <= MostNamed ? string.Join(", ", small) : $"{small.Count} scenes, tables and single sounds")} in {time.Elapsed.TotalSeconds:0.0} s");
        if (madeBy.SetEquals(keys)) return;
        WriteManifest(index, manifest);
        Replace(notes, string.Join('\n', keys));
        Tidy();
    }

    /// <summary>What was made before under this name, or is made now.</summary>
    public static byte[] Keep(string name, Func<byte[]> make)
    {
        var file = FileOf(name);
        if (!File.Exists(file)) Replace(file, make());
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
        return File.ReadAllBytes(file);
    }

    /// <summary>Whoever reads meanwhile sees the old file or the new one, never half of it.</summary>
    public static void Replace(string file, byte[] bytes)
    {
        if (new FileInfo(file) is { Exists: true } old && old.Length == bytes.Length && File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var unfinished = $"{file}.{Environment.ProcessId}";
        File.WriteAllBytes(unfinished, bytes);
        File.Move(unfinished, file, true);
    }

    public static void Replace(string file, string text) => Replace(file, Encoding.UTF8.GetBytes(text));

    /// <summary>Changes with the code that makes something, and with the types that it is stored in.</summary>
    public static Hash128 KeyOf(string[] sources, Type[] holds)
    {
        var text = new StringBuilder(StoredForm.Describe(holds));
        foreach (var source in sources) text.Append(Known.TryGetValue(source, out var hash) ? hash : Known[source] = HashOf(source));
        return Hash128.Of(Encoding.UTF8.GetBytes(text.ToString()));
    }

    /// <summary>
    /// For a scene it also changes with what was used the last time: the types it is stored in, and the art it was made of.
    /// Null when nobody knows.
    /// </summary>
    private static string? KeyOf(Shelf shelf, Dictionary<string, uint> art)
    {
        var key = NameOf(shelf);
        if (shelf.Art == null) return key;
        if (UsesOf(shelf) is not { } uses) return null;
        var state = from use in uses select IsArt(use) ? $"{art.GetValueOrDefault(use)}" : FormOf(use);
        return $"{key}-{Hash128.Of(Encoding.UTF8.GetBytes(string.Join('\n', state)))}";
    }

    private static string NameOf(Shelf shelf) => $"{shelf.Name}-{KeyOf(shelf.Sources, shelf.Holds)}";

    /// <summary>The types and the art that a scene was made of the last time.</summary>
    private static string[]? UsesOf(Shelf shelf) => FileOf(NameOf(shelf)) is var file && File.Exists(file) ? File.ReadAllLines(file) : null;

    private static bool IsArt(string use) => use.Contains('/');

    private static string FormOf(string type) => Forms.GetOrAdd(type, type => $"{Hash128.Of(Encoding.UTF8.GetBytes(StoredForm.Describe(type)))}");

    private static void ReadForms(Shelf[] shelves)
    {
        if (File.Exists(FormsFile))
            foreach (var line in File.ReadLines(FormsFile).Select(line => line.Split('\t'))) Forms[line[0]] = line[1];
        var known = Forms.Count;
        Parallel.ForEach(shelves.Where(shelf => shelf.Art != null).SelectMany(shelf => UsesOf(shelf) ?? []).Where(use => !IsArt(use)).Distinct(), type => FormOf(type));
        if (Forms.Count > known) Replace(FormsFile, string.Join('\n', Forms.Select(form => $"{form.Key}\t{form.Value}")));
    }

    private static byte[] Make(Shelf shelf)
    {
        var (art, asked) = (shelf.Art?.Invoke(), new SortedSet<string>(StringComparer.Ordinal));
        if (art != null) art.Asked = asked;
        var items = shelf.Items().ToArray();
        if (items.CountBy(item => item.Path).FirstOrDefault(path => path.Value > 1) is { Key: { } twice }) throw new ArgumentException($"Two things are called '{twice}'.");
        var stored = new (string Path, byte[] Bytes)[items.Length];
        Func<EngineObject, string?> pathOf = art == null ? Shelf.Shared.GetValueOrDefault : item => shelf.Inside?.Invoke(item) ?? art.PathOf(item);
        Parallel.For(0, items.Length, i => stored[i] = (items[i].Path, StoredForm.Write(items[i].Make(), pathOf)));
        if (art != null)
        {
            art.Asked = null;
            Replace(FileOf(NameOf(shelf)), string.Join('\n', stored.SelectMany(item => StoredForm.TypesOf(item.Bytes)).Distinct().Concat(asked)));
        }

        return Bundle.Write(stored);
    }

    private static void WriteManifest(string file, BundleManifest manifest)
    {
        var homes = manifest.Bundles.SelectMany(bundle => bundle.Assets.Select(asset => (asset.Path, bundle.Name))).ToDictionary(pair => pair.Path, pair => pair.Name);
        foreach (var bundle in manifest.Bundles.Where(bundle => bundle.Links.Count > 0)) bundle.Needs = [.. bundle.Links.Select(link => homes[link]).Distinct()];
        Replace(file, Bundle.Write([(BundleManifest.FileName, StoredForm.Write(manifest))]));
    }

    private static string FileOf(string key) => Path.Combine(Cache, key.Replace('/', '+'));

    /// <summary>Takes longer than making a scene anew, so not each time.</summary>
    private static void Tidy()
    {
        var mark = FileOf("tidied");
        if (DateTime.UtcNow - File.GetLastWriteTimeUtc(mark) < TidyPause) return;
        File.WriteAllText(mark, "");
        var size = 0L;
        foreach (var file in new DirectoryInfo(Cache).GetFiles().OrderByDescending(file => file.LastWriteTimeUtc))
        {
            size += file.Length;
            if (size > LargestCache || DateTime.UtcNow - file.LastWriteTimeUtc > KeptFor) file.Delete();
        }
    }

    private static Hash128 HashOf(string source)
    {
        using var sum = new MemoryStream();
        var files = File.Exists(source) ? [source] : Directory.GetFiles(source, "*.cs", SearchOption.AllDirectories);
        foreach (var file in files.Order(StringComparer.Ordinal)) sum.Write(File.ReadAllBytes(file));
        return Hash128.Of(sum.GetBuffer().AsSpan(0, (int)sum.Length));
    }
}
