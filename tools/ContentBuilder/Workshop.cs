using System.Diagnostics;
using System.Text;

namespace ContentBuilder;

/// <summary>Makes the bundles that are missing or whose makers have changed.</summary>
internal static class Workshop
{
    /// <summary>Shared by all copies of the project on this machine: the same code makes the same bundle.</summary>
    private static readonly string Cache = Path.Combine(Folders.Default.Cache, "content");

    private static readonly Dictionary<string, Hash128> Known = [];

    private static readonly TimeSpan KeptFor = TimeSpan.FromDays(14);

    public static void Build(string folder, Shelf[] shelves)
    {
        Directory.CreateDirectory(folder);
        var (notes, index) = (Path.Combine(folder, "made-by"), Path.Combine(folder, BundleManifest.FileName));
        var keys = shelves.Select(shelf => $"{shelf.Name}-{KeyOf(shelf.Sources, shelf.Holds)}").ToArray();
        if (File.Exists(index) && File.Exists(notes) && File.ReadAllLines(notes).SequenceEqual(keys)) return;

        Directory.CreateDirectory(Cache);
        var manifest = new BundleManifest();
        var isListed = false;
        for (var i = 0; i < shelves.Length; i++)
        {
            if (shelves[i].PathOf != null && !isListed)
            {
                WriteManifest(index, manifest);
                isListed = true;
            }

            var shelf = shelves[i];
            var bundle = Keep(keys[i].Replace('/', '+'), () => Make(shelf));
            Replace(Path.Combine(folder, shelf.Name), bundle);
            manifest.Bundles.Add(Bundle.Describe(shelf.Name, bundle));
        }

        WriteManifest(index, manifest);
        Replace(notes, string.Join('\n', keys));
        foreach (var old in new DirectoryInfo(Cache).GetFiles().Where(file => DateTime.UtcNow - file.LastWriteTimeUtc > KeptFor)) old.Delete();
    }

    /// <summary>What was made before under this name, or is made now.</summary>
    public static byte[] Keep(string name, Func<byte[]> make)
    {
        var file = Path.Combine(Cache, name);
        if (!File.Exists(file)) Replace(file, make());
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
        return File.ReadAllBytes(file);
    }

    private static void WriteManifest(string file, BundleManifest manifest)
    {
        var homes = manifest.Bundles.SelectMany(bundle => bundle.Assets.Select(asset => (asset.Path, bundle.Name))).ToDictionary(pair => pair.Path, pair => pair.Name);
        foreach (var bundle in manifest.Bundles) bundle.Needs = [.. bundle.Links.Select(link => homes[link]).Distinct()];
        Replace(file, Bundle.Write([(BundleManifest.FileName, StoredForm.Write(manifest))]));
    }

    private static byte[] Make(Shelf shelf)
    {
        var time = Stopwatch.StartNew();
        var items = shelf.Items().ToArray();
        var stored = new (string, byte[])[items.Length];
        Parallel.For(0, items.Length, i => stored[i] = (items[i].Path, StoredForm.Write(items[i].Make(), shelf.PathOf ?? Shelf.Shared.GetValueOrDefault)));
        Console.WriteLine(items.Length == 1 ? $"Made {shelf.Name}" : $"Made {items.Length} {shelf.Name} in {time.Elapsed.TotalSeconds:0.0} s");
        return Bundle.Write(stored);
    }

    /// <summary>Whoever reads meanwhile sees the old file or the new one, never half of it.</summary>
    public static void Replace(string file, byte[] bytes)
    {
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

    private static Hash128 HashOf(string source)
    {
        using var sum = new MemoryStream();
        var files = File.Exists(source) ? [source] : Directory.GetFiles(source, "*.cs", SearchOption.AllDirectories);
        foreach (var file in files.Order(StringComparer.Ordinal)) sum.Write(File.ReadAllBytes(file));
        return Hash128.Of(sum.GetBuffer().AsSpan(0, (int)sum.Length));
    }
}
