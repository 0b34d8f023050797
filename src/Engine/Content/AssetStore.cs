using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Gives every asset by its path, such as "toys/captain" or "sounds/coin". Each is loaded once and then shared.
/// It finds what lies in the content folder, and in every bundle that was opened. May be used from any thread.
/// </summary>
public sealed class AssetStore
{
    private readonly Lock gate = new();
    private readonly Dictionary<string, (Bundle Bundle, int Index)> places = [];
    private readonly Dictionary<EngineObject, string> paths = [];
    private readonly List<Bundle> open = [];
    private readonly string? folder;
    private bool isContentKnown;

    /// <param name="folder">Where the ContentBuilder has put its bundles.</param>
    [NotForScripts]
    public AssetStore(string? folder = null) => this.folder = folder;

    /// <summary>The bundles of the content folder.</summary>
    public BundleManifest Manifest
    {
        get
        {
            lock (gate)
            {
                ReadContent();
                return field ??= new();
            }
        }
        private set;
    }

    /// <summary>An asset that must be there.</summary>
    /// <exception cref="ArgumentException">It is not.</exception>
    public T Get<T>(string path) where T : EngineObject =>
        Load(path) as T ?? throw new ArgumentException($"There is no {typeof(T).Name} '{path}'.{Hint(path)}");

    /// <summary>An asset, or null and a line in the log.</summary>
    public T? Find<T>(string path) where T : EngineObject
    {
        if (Load(path) is T found) return found;
        Log.Warn($"There is no {typeof(T).Name} '{path}'.");
        return null;
    }

    /// <summary>Loads on another thread; the result comes with a later frame of the world.</summary>
    public Loading<T> Load<T>(World world, string path, Action<T?>? done = null) where T : EngineObject =>
        Loading<T>.Start(world, () => Find<T>(path), done);

    public bool Has(string path)
    {
        lock (gate)
        {
            ReadContent();
            return places.ContainsKey(path);
        }
    }

    /// <summary>All paths that begin so, in order.</summary>
    public IReadOnlyList<string> List(string start = "")
    {
        lock (gate)
        {
            ReadContent();
            return [.. places.Keys.Where(path => path.StartsWith(start, StringComparison.Ordinal)).Order(StringComparer.Ordinal)];
        }
    }

    /// <summary>
    /// The path of something loaded from here, with a number for what lies inside: "toys/captain#4". Null for what was made by code.
    /// </summary>
    public string? PathOf(EngineObject item)
    {
        lock (gate)
        {
            if (paths.TryGetValue(item, out var path)) return path;
            if ((item as SceneObject ?? (item as Component)?.Object) is not { } node || !paths.TryGetValue(node.Root, out path)) return null;
            return $"{path}#{TreeOrder.List(node.Root).IndexOf(item)}";
        }
    }

    /// <summary>Lets go of everything that nobody uses any more.</summary>
    public void DropUnused()
    {
        lock (gate)
        {
            var loaded = Weaken();
            GC.Collect();
            foreach (var (bundle, index, objects) in loaded)
                if (objects[0].Target is not null) Remember(bundle, index, Array.ConvertAll(objects, item => (EngineObject?)item.Target));
        }
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private (Bundle Bundle, int Index, WeakReference[] Objects)[] Weaken()
    {
        paths.Clear();
        return [.. open.SelectMany(bundle => bundle.TakeLoaded())
            .Select(entry => (entry.Bundle, entry.Index, Array.ConvertAll(entry.Objects, item => new WeakReference(item))))];
    }

    internal void Open(Bundle bundle)
    {
        lock (gate)
        {
            open.Add(bundle);
            for (var i = 0; i < bundle.AssetNames.Count; i++) places[bundle.AssetNames[i]] = (bundle, i);
        }
    }

    internal void Close(Bundle bundle, bool withAssets)
    {
        lock (gate)
        {
            if (!open.Remove(bundle)) return;
            foreach (var (_, _, objects) in bundle.TakeLoaded())
                foreach (var item in objects)
                {
                    if (item is null) continue;
                    paths.Remove(item);
                    if (withAssets && item is SceneObject or Asset) item.DestroyNow();
                }

            foreach (var name in bundle.AssetNames)
                if (places.TryGetValue(name, out var place) && place.Bundle == bundle) places.Remove(name);
            foreach (var other in open)
                for (var i = 0; i < other.AssetNames.Count; i++) places.TryAdd(other.AssetNames[i], (other, i));
        }
    }

    internal EngineObject? Load(Bundle bundle, int index)
    {
        lock (gate)
        {
            if (bundle.Loaded(index) is { } known) return known[0];
            var name = $"{bundle.Name}, {bundle.AssetNames[index]}";
            try
            {
                return new StoredLoader(name, Load).Load(bundle.Read(index), objects => Remember(bundle, index, objects));
            }
            catch (Exception error) when (error is DamagedException or IOException or UnauthorizedAccessException)
            {
                Log.Error($"{name} cannot be read: {error.Message}.");
                return null;
            }
        }
    }

    /// <param name="path">With "#4" for the fourth thing inside.</param>
    private EngineObject? Load(string path)
    {
        lock (gate)
        {
            ReadContent();
            var mark = path.LastIndexOf('#');
            if (!places.TryGetValue(mark < 0 ? path : path[..mark], out var place)) return null;
            var whole = Load(place.Bundle, place.Index);
            if (mark < 0 || whole is null) return whole;
            var objects = place.Bundle.Loaded(place.Index)!;
            return int.TryParse(path.AsSpan(mark + 1), out var number) && number < objects.Length ? objects[number] : null;
        }
    }

    private void Remember(Bundle bundle, int index, EngineObject?[] objects)
    {
        bundle.Keep(index, objects);
        var name = bundle.AssetNames[index];
        paths[objects[0]!] = name;
        for (var i = objects.Length - 1; i > 0 && objects[i] is Asset or null; i--)
            if (objects[i] is { } asset) paths[asset] = $"{name}#{i}";
    }

    private void ReadContent()
    {
        if (isContentKnown) return;
        isContentKnown = true;
        if (folder is null || !File.Exists(Path.Combine(folder, BundleManifest.FileName))) return;
        using var bundle = Bundle.FromFile(new(), Path.Combine(folder, BundleManifest.FileName));
        Manifest = bundle?.First<BundleManifest>() ?? new();
        foreach (var entry in Manifest.Bundles) Bundle.FromManifest(this, Path.Combine(folder, entry.Name), entry);
    }

    private string Hint(string path)
    {
        var near = List(path.Split('/')[0] + "/");
        var word = path[(path.LastIndexOf('/') + 1)..];
        var same = near.Where(other => other.Contains(word, StringComparison.OrdinalIgnoreCase)).Take(5).ToArray();
        if (places.Count == 0) return " There is no content at all: run tools/setup.sh or any of ./run and ./test.";
        return same.Length > 0 ? $" There is: {string.Join(", ", same)}." : near.Count > 0 ? $" There are {near.Count} others, such as {near[0]}." : "";
    }
}

public sealed partial class World
{
    /// <summary>The art and content that the program came with.</summary>
    public AssetStore Assets => Device.Assets;
}
