using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;

namespace ContentBuilder.Keeping;

/// <summary>Makes the bundles that are missing or whose makers have changed.</summary>
internal static class Workshop
{
    private const long LargestCache = 2L << 30;

    /// <summary>More small bundles than that are counted instead of named.</summary>
    private const int MostNamed = 6;

    /// <summary>Shared by all copies of the project on this machine: the same code makes the same bundle.</summary>
    private static readonly string Cache = Path.Combine(Folders.Default.Cache, "content");

    private static readonly TimeSpan KeptFor = TimeSpan.FromDays(14), TidyPause = TimeSpan.FromHours(1);

    /// <summary>Changes with a processor or a C library that rounds otherwise: scenes differ a little then, and the cache outlives both.</summary>
    private static readonly string Rounding = KeyOf(Enumerable.Range(1, 1000).Select(i =>
        $"{Matrix4x4.CreateFromYawPitchRoll(i, i, i) * Matrix4x4.CreateRotationX(i)} {MathF.Tan(i)} {MathF.Atan2(i, 7)} {MathF.Pow(i, 0.3f)}"));

    /// <param name="game">The only one that is wanted: what others need is left out unless it is up to date, so that nothing old can be seen.</param>
    /// <returns>The names of all scenes that there are.</returns>
    public static IEnumerable<string> Build(string folder, Shelf[] shelves, string? game)
    {
        Directory.CreateDirectory(folder);
        Directory.CreateDirectory(Cache);
        var notes = Path.Combine(folder, "made-by");
        var index = Path.Combine(folder, BundleManifest.FileName);
        var madeBy = File.Exists(notes) && File.Exists(index) ? File.ReadAllLines(notes).ToHashSet() : [];
        var before = madeBy.Count > 0 ? new AssetStore(folder).Manifest.Bundles.ToDictionary(bundle => bundle.Name) : [];
        Clean(folder, before.Keys, shelves.Select(shelf => shelf.Name));
        var manifest = new BundleManifest();
        var keys = new ConcurrentBag<string>();
        var small = new ConcurrentBag<string>();
        var art = new Dictionary<string, uint>();
        var supplies = shelves.Where(shelf => !shelf.UsesArt).ToArray();
        Parallel.ForEach(supplies, shelf => _ = shelf.Key);
        var sceneKeys = System.Threading.Tasks.Task.Run(() =>
        {
            Parallel.ForEach(shelves, shelf => _ = shelf.Key);
            Code.Save();
        });

        // Should this end early, only what is as it should be counts as made.
        if (!Array.TrueForAll(supplies, IsThere)) Replace(notes, string.Join('\n', supplies.Where(IsThere).Select(shelf => KeyOf(shelf, art))));
        manifest.Bundles.AddRange(supplies.AsParallel().AsOrdered().Select(Renew));
        foreach (var asset in manifest.Bundles.SelectMany(bundle => bundle.Assets)) art[asset.Path] = asset.Crc;

        sceneKeys.Wait();
        var time = Stopwatch.StartNew();
        var scenes = shelves.Where(shelf => shelf.UsesArt).ToLookup(IsThere);
        var wanted = scenes[false].Where(scene => game == null || scene.Game == null || scene.Game == game).ToArray();
        var made = new ConcurrentBag<BundleEntry>(scenes[true].Select(Renew));
        if (wanted.Length > 0) WriteManifest(index, manifest);
        try
        {
            ForEach(wanted, scene => made.Add(Renew(scene)));
        }
        finally
        {
            manifest.Bundles.AddRange(made.OrderBy(scene => scene.Name, StringComparer.Ordinal));
            // What was only missing in the cache has the same key as before.
            if (wanted.Length > 0 || !madeBy.SetEquals(keys))
            {
                WriteManifest(index, manifest);
                Replace(notes, string.Join('\n', keys.Order(StringComparer.Ordinal)));
            }
        }

        if (!small.IsEmpty) Console.WriteLine($"Made {(small.Count <= MostNamed ? string.Join(", ", small.Order(StringComparer.Ordinal)) : $"{small.Count} scenes and single sounds")} in {time.Elapsed.TotalSeconds:0.0} s");
        Tidy();
        return made.Select(scene => scene.Name).Order(StringComparer.Ordinal);

        bool IsThere(Shelf shelf) => KeyOf(shelf, art) is { } key && madeBy.Contains(key) && before.ContainsKey(shelf.Name)
            && File.Exists(Path.Combine(folder, shelf.Name));

        BundleEntry Renew(Shelf shelf)
        {
            var isThere = IsThere(shelf);
            var key = KeyOf(shelf, art);
            var bundle = isThere ? [] : key == null || shelf.Batches.Count > 1 ? MakeAnew(shelf) : Keep(key, () => MakeAnew(shelf));
            if (key == null) Keep(key = KeyOf(shelf, art)!, () => bundle);
            if (!isThere) Replace(Path.Combine(folder, shelf.Name), bundle);
            keys.Add(key);
            return isThere ? before[shelf.Name] : Bundle.Describe(shelf.Name, bundle);
        }

        byte[] MakeAnew(Shelf shelf)
        {
            if (shelf.UsesArt)
            {
                small.Add(shelf.Name);
                return MakeAndNote(AssetStore.Above(folder), shelf);
            }

            var time = Stopwatch.StartNew();
            var made = shelf.Batches is [var only] ? MakeArt(only)
                : Bundle.Join([.. shelf.Batches.AsParallel().AsOrdered().Select(batch => Keep($"{shelf.Name}-{batch.Key}", () => MakeArt(batch)))]);
            Console.WriteLine($"Made {shelf.Name} in {time.Elapsed.TotalSeconds:0.0} s");
            return made;
        }

        byte[] MakeArt(Batch batch) => Storing.Write(batch.Items(null), Shelf.Shared.GetValueOrDefault);
    }

    /// <summary>What was made before under this name, or is made now.</summary>
    public static byte[] Keep(string name, Func<byte[]> make)
    {
        var file = FileOf(name);
        if (!File.Exists(file)) Replace(file, make());
        File.SetLastWriteTimeUtc(file, DateTime.UtcNow);
        return File.ReadAllBytes(file);
    }

    /// <summary>Takes away bundles that are no longer made: they would go to players, or stand where a folder must be.</summary>
    public static void Clean(string folder, IEnumerable<string> before, IEnumerable<string> now)
    {
        var names = new HashSet<string>();
        foreach (var name in now)
            if (!names.Add(name)) throw new ArgumentException($"There are two bundles '{name}'.");
        foreach (var name in names)
            for (var end = name.LastIndexOf('/'); end > 0; end = name.LastIndexOf('/', end - 1))
                if (names.Contains(name[..end]))
                    throw new ArgumentException($"There are both '{name[..end]}' and '{name}': a bundle and a folder cannot have the same name.");

        foreach (var name in before.Where(name => !names.Contains(name) && File.Exists(Path.Combine(folder, name))))
        {
            File.Delete(Path.Combine(folder, name));
            for (var place = Path.GetDirectoryName(name); !string.IsNullOrEmpty(place); place = Path.GetDirectoryName(place))
                if (Path.Combine(folder, place) is var empty && !Directory.EnumerateFileSystemEntries(empty).Any()) Directory.Delete(empty);
        }
    }

    /// <summary>Whoever reads meanwhile sees the old file or the new one, never half of it.</summary>
    public static void Replace(string file, byte[] bytes)
    {
        if (new FileInfo(file) is { Exists: true } old && old.Length == bytes.Length && File.ReadAllBytes(file).AsSpan().SequenceEqual(bytes)) return;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        var unfinished = $"{file}.{Environment.ProcessId}";
        try
        {
            File.WriteAllBytes(unfinished, bytes);
            File.Move(unfinished, file, true);
        }
        catch
        {
            // Half of it would go to players with all the rest.
            File.Delete(unfinished);
            throw;
        }
    }

    public static void Replace(string file, string text) => Replace(file, Encoding.UTF8.GetBytes(text));

    public static string KeyOf(IEnumerable<string> parts) => $"{Hash128.Of(Encoding.UTF8.GetBytes(string.Join('\n', parts)))}";

    public static string KeyOfFiles(IEnumerable<string> files, bool withNames = true) =>
        KeyOf(files.Select(file => $"{(withNames ? file : "")} {Hash128.Of(File.ReadAllBytes(file))}"));

    /// <summary>For a scene it also changes with the art that it was made of the last time. Null when nobody knows.</summary>
    private static string? KeyOf(Shelf shelf, Dictionary<string, uint> art)
    {
        var key = $"{shelf.Name}-{shelf.Key}";
        if (!shelf.UsesArt) return key;
        return FileOf(key) is var uses && File.Exists(uses) ? $"{key}-{KeyOf(File.ReadLines(uses).Select(State).Append(Rounding))}" : null;

        string State(string path) => path.EndsWith('/') ? string.Join('\n', art.Keys.Where(other => other.StartsWith(path, StringComparison.Ordinal)))
            : $"{art.GetValueOrDefault(path)}";
    }

    /// <summary>Many games at the same time, but the scenes of each one after another: while they are written they may share what is static.</summary>
    public static void ForEach(Shelf[] scenes, Action<Shelf> work) => Parallel.ForEach(scenes.GroupBy(scene => scene.Game), game =>
    {
        foreach (var scene in game) work(scene);
    });

    /// <summary>The bundle of a scene, made of art that lies there.</summary>
    public static byte[] Make(AssetStore art, Shelf scene) =>
        Storing.Write(scene.Batches[0].Items(art), item => scene.Inside?.Invoke(item) ?? art.PathOf(item));

    /// <summary>Also writes down what art it uses.</summary>
    private static byte[] MakeAndNote(AssetStore art, Shelf shelf)
    {
        var asked = new SortedSet<string>(StringComparer.Ordinal);
        art.Asked = asked;
        var made = Make(art, shelf);
        Replace(FileOf($"{shelf.Name}-{shelf.Key}"), string.Join('\n', asked));
        return made;
    }

    private static void WriteManifest(string file, BundleManifest manifest)
    {
        var homes = manifest.Bundles.SelectMany(bundle => bundle.Assets.Select(asset => (asset.Path, bundle.Name)))
            .ToDictionary(pair => pair.Path, pair => pair.Name);
        foreach (var bundle in manifest.Bundles.Where(bundle => bundle.Links.Count > 0))
            bundle.Needs = [.. bundle.Links.Select(link => homes[link]).Distinct()];
        Replace(file, Bundle.Write([(BundleManifest.FileName, StoredForm.Write(manifest))]));
    }

    public static string FileOf(string key) => Path.Combine(Cache, key.Replace('/', '+'));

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
}
