using System.Diagnostics;
using System.Text;

namespace ContentBuilder;

/// <summary>Makes the bundles that are missing or whose makers have changed.</summary>
internal static class Workshop
{
    /// <summary>Shared by all copies of the project on this machine: the same code makes the same bundle.</summary>
    private static readonly string Cache = Path.Combine(Folders.Default.Cache, "content");

    private static readonly TimeSpan KeptFor = TimeSpan.FromDays(14);

    public static void Build(string folder, Shelf[] shelves)
    {
        Directory.CreateDirectory(folder);
        var (notes, index) = (Path.Combine(folder, "made-by"), Path.Combine(folder, BundleManifest.FileName));
        var keys = shelves.Select(shelf => $"{shelf.Name}-{KeyOf(shelf)}").ToArray();
        if (File.Exists(index) && File.Exists(notes) && File.ReadAllLines(notes).SequenceEqual(keys)) return;

        Directory.CreateDirectory(Cache);
        var manifest = new BundleManifest();
        for (var i = 0; i < shelves.Length; i++)
        {
            var kept = Path.Combine(Cache, keys[i]);
            if (!File.Exists(kept)) Replace(kept, Make(shelves[i]));
            File.SetLastWriteTimeUtc(kept, DateTime.UtcNow);
            var bundle = File.ReadAllBytes(kept);
            Replace(Path.Combine(folder, shelves[i].Name), bundle);
            manifest.Bundles.Add(Bundle.Describe(shelves[i].Name, bundle));
        }

        Replace(index, Bundle.Write([(BundleManifest.FileName, StoredForm.Write(manifest))]));
        Replace(notes, Encoding.UTF8.GetBytes(string.Join('\n', keys)));
        foreach (var old in new DirectoryInfo(Cache).GetFiles().Where(file => DateTime.UtcNow - file.LastWriteTimeUtc > KeptFor)) old.Delete();
    }

    private static byte[] Make(Shelf shelf)
    {
        var time = Stopwatch.StartNew();
        var items = shelf.Items().ToArray();
        var stored = new (string, byte[])[items.Length];
        Parallel.For(0, items.Length, i => stored[i] = (items[i].Path, StoredForm.Write(items[i].Make(), Shelf.Shared.GetValueOrDefault)));
        Console.WriteLine($"Made {items.Length} {shelf.Name} in {time.Elapsed.TotalSeconds:0.0} s");
        return Bundle.Write(stored);
    }

    /// <summary>Whoever reads meanwhile sees the old file or the new one, never half of it.</summary>
    private static void Replace(string file, byte[] bytes)
    {
        var unfinished = $"{file}.{Environment.ProcessId}";
        File.WriteAllBytes(unfinished, bytes);
        File.Move(unfinished, file, true);
    }

    private static Hash128 KeyOf(Shelf shelf)
    {
        using var sum = new MemoryStream();
        sum.Write(Encoding.UTF8.GetBytes(StoredForm.Describe(shelf.Holds)));
        foreach (var source in shelf.Sources)
        {
            var files = File.Exists(source) ? [source] : Directory.GetFiles(source, "*.cs", SearchOption.AllDirectories);
            foreach (var file in files.Order(StringComparer.Ordinal)) sum.Write(File.ReadAllBytes(file));
        }

        return Hash128.Of(sum.ToArray());
    }
}
