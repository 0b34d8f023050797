using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// Gives every asset by its path, such as "toys/captain" or "sounds/coin". Each is loaded once and then shared.
/// It finds what lies in the content folder, and in every bundle that was opened. May be used from any thread.
/// </summary>
public sealed class AssetStore
{
    private static readonly ConcurrentDictionary<string, AssetStore> Shipped = new();

    /// <summary>Held only for a look at the tables, never while something is read.</summary>
    private readonly Lock gate = new();

    /// <summary>One thread at a time puts assets together, since they may refer to each other in circles.</summary>
    private readonly Lock assembly = new();

    private readonly Dictionary<(Bundle, int), EngineObject?[]> unfinished = [];
    private readonly Dictionary<string, (Bundle Bundle, int Index)> places = [];
    private readonly ConditionalWeakTable<EngineObject, Home> homes = [];
    private readonly List<Bundle> open = [];
    private readonly string? folder;
    private readonly AssetStore? below;
    private Dictionary<(Bundle, int), StoredLoader?> read = [];
    private bool isContentKnown;
    private volatile bool hasDamage;

    /// <param name="folder">Where the ContentBuilder has put its bundles.</param>
    [NotForScripts]
    public AssetStore(string? folder = null) => this.folder = folder;

    private AssetStore(AssetStore? below) => this.below = below;

    /// <summary>
    /// A store of its own for whatever else is opened, above the content that a program came with. That is read once for all.
    /// </summary>
    [NotForScripts]
    public static AssetStore Above(string? content) => new(content is null ? null : Shipped.GetOrAdd(content, folder => new(folder)));

    /// <summary>The bundles of the content folder.</summary>
    public BundleManifest Manifest
    {
        get
        {
            if (below is not null) return below.Manifest;
            lock (gate)
            {
                ReadContent();
                return field ??= new();
            }
        }
        private set;
    }

    /// <summary>Something that came with the program is damaged.</summary>
    [NotForScripts]
    public bool HasDamage => below?.HasDamage ?? hasDamage;

    /// <summary>Gets the path of whatever is asked for, so that one can tell what something was made of.</summary>
    [NotForScripts]
    public ICollection<string>? Asked { get; set; }

    /// <summary>An asset that must be there.</summary>
    /// <exception cref="ArgumentException">It is not.</exception>
    public T Get<T>(string path) where T : EngineObject =>
        Ask(path) as T ?? throw new ArgumentException($"There is no {typeof(T).Name} '{path}'.{Hint(path)}");

    /// <summary>An asset, or null and a line in the log.</summary>
    public T? Find<T>(string path) where T : EngineObject
    {
        if (Ask(path) is T found) return found;
        Log.Warn($"There is no {typeof(T).Name} '{path}'.");
        return null;
    }

    /// <summary>Loads on another thread; the result comes with a later frame of the world.</summary>
    public Loading<T> Load<T>(World world, string path, Action<T?>? done = null) where T : EngineObject =>
        Loading<T>.Start(world, () => Find<T>(path), done);

    public bool Has(string path)
    {
        Asked?.Add(path);
        return PlaceOf(path) is not null || below?.Has(path) == true;
    }

    /// <summary>All paths that begin so, in order.</summary>
    public IReadOnlyList<string> List(string start = "")
    {
        Asked?.Add(start);
        var further = below?.List(start) ?? [];
        lock (gate)
        {
            ReadContent();
            return places.Count == 0 ? further
                : [.. places.Keys.Where(path => path.StartsWith(start, StringComparison.Ordinal)).Union(further)
                .Order(StringComparer.Ordinal)];
        }
    }

    /// <summary>
    /// The path of something loaded from here, with a number for what lies inside: "toys/captain#4". Null for what was made by code.
    /// </summary>
    public string? PathOf(EngineObject item)
    {
        if (homes.TryGetValue(item, out var home)) return home.Path;
        if ((item as SceneObject ?? (item as Component)?.Object) is not { } node || !homes.TryGetValue(node.Root, out home))
            return below?.PathOf(item);
        return $"{home.Path}#{TreeOrder.List(node.Root).IndexOf(item)}";
    }

    /// <summary>Holds nothing any longer that nobody uses; its memory comes back little by little.</summary>
    public void DropUnused()
    {
        lock (gate)
        {
            foreach (var bundle in open)
                foreach (var asset in bundle.Loaded) asset?.Release();
        }

        below?.DropUnused();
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
        var loaded = new List<EngineObject>();
        using (Blocking.Hold(assembly))
        lock (gate)
        {
            if (!open.Remove(bundle)) return;
            foreach (var asset in bundle.Loaded)
                if (asset?.Find() is { } objects) loaded.AddRange(objects.OfType<EngineObject>());
            Array.Clear(bundle.Loaded);
            foreach (var name in bundle.AssetNames)
                if (places.TryGetValue(name, out var place) && place.Bundle == bundle) places.Remove(name);
            foreach (var other in Enumerable.Reverse(open))
                for (var i = 0; i < other.AssetNames.Count; i++) places.TryAdd(other.AssetNames[i], (other, i));
        }

        foreach (var item in loaded)
        {
            homes.Remove(item);
            if (withAssets && item is SceneObject or Asset) item.DestroyNow();
        }
    }

    internal EngineObject? Load(Bundle bundle, int index) => Find(bundle, index)?[0];

    private EngineObject? Ask(string path)
    {
        Asked?.Add(path);
        return Load(path);
    }

    /// <param name="path">With "#4" for the fourth thing inside.</param>
    private EngineObject? Load(string path)
    {
        var mark = path.LastIndexOf('#');
        if (PlaceOf(mark < 0 ? path : path[..mark]) is not var (bundle, index)) return below?.Load(path);
        var objects = Find(bundle, index);
        return mark < 0 ? objects?[0] : uint.TryParse(path.AsSpan(mark + 1), out var number) && number < objects?.Length
            ? objects[number] : null;
    }

    private (Bundle Bundle, int Index)? PlaceOf(string path)
    {
        lock (gate)
        {
            ReadContent();
            return places.TryGetValue(path, out var place) ? place : null;
        }
    }

    /// <summary>An asset and all that lies inside it, read if need be.</summary>
    private EngineObject?[]? Find(Bundle bundle, int index)
    {
        if (Known(bundle, index) is { } known) return known;
        if (assembly.IsHeldByCurrentThread) return Assemble(bundle, index);

        // Reading takes longest, and nobody else has to wait for it.
        var fresh = new Dictionary<(Bundle, int), StoredLoader?>();
        Read(bundle, index, fresh);
        // Scripts may have replaced how a component is made.
        using (Blocking.Hold(assembly))
        {
            read = fresh;
            try
            {
                return Assemble(bundle, index);
            }
            finally
            {
                Publish();
            }
        }
    }

    private EngineObject?[]? Known(Bundle bundle, int index)
    {
        lock (gate) return bundle.Loaded[index]?.Find();
    }

    /// <summary>With all that it refers to.</summary>
    private void Read(Bundle bundle, int index, Dictionary<(Bundle, int), StoredLoader?> into)
    {
        if (into.ContainsKey((bundle, index)) || Known(bundle, index) is not null) return;
        var loader = into[(bundle, index)] = Read(bundle, index);
        if (loader is null) return;
        foreach (var link in loader.Links)
            if (PlaceOf(link) is var (other, place)) Read(other, place, into);
    }

    private static StoredLoader? Read(Bundle bundle, int index) =>
        Guard(bundle, index, () => new StoredLoader(Describe(bundle, index), bundle.Read(index)));

    private EngineObject?[]? Assemble(Bundle bundle, int index)
    {
        var place = (bundle, index);
        if (Known(bundle, index) is { } known) return known;
        if (unfinished.TryGetValue(place, out var objects)) return objects;
        if (!read.Remove(place, out var loader)) loader = Read(bundle, index);
        if (loader is null || Guard(bundle, index, () => loader.Load(Link, Begin)) is null) unfinished.Remove(place);
        loader?.Free();
        return unfinished.GetValueOrDefault(place);

        // A scene that is newer than the program may show what this one does not have.
        EngineObject? Link(string path)
        {
            var found = Load(path);
            if (found is null) Log.Warn($"'{bundle.AssetNames[index]}' needs '{path}', which is not there.");
            return found;
        }

        void Begin(EngineObject?[] parts)
        {
            unfinished[place] = parts;
            var name = bundle.AssetNames[index];
            homes.AddOrUpdate(parts[0]!, new(name, parts));
            for (var i = parts.Length - 1; i > 0 && parts[i] is Asset or null; i--)
                if (parts[i] is { } asset) homes.AddOrUpdate(asset, new($"{name}#{i}", parts));
            for (var i = 0; i < parts.Length; i++)
                if (parts[i] is Texture texture) texture.ComeFrom(PixelsOf(bundle, index, i));
        }
    }

    private Func<byte[]> PixelsOf(Bundle bundle, int index, int number) => () =>
    {
        Texture? again = null;
        if (Read(bundle, index) is { } loader)
        {
            Guard(bundle, index, () => loader.Load(_ => null, parts => again = parts[number] as Texture));
            loader.Free();
        }

        if (again == null) return [];
        return again.Apart is { } path ? BytesAt(path) : again.Pixels;
    };

    /// <summary>Nobody keeps them: the card has its own copy.</summary>
    private byte[] BytesAt(string path)
    {
        TextAsset? found = null;
        if (PlaceOf(path) is not var (bundle, index) || Read(bundle, index) is not { } loader) return [];
        Guard(bundle, index, () => loader.Load(_ => null, parts => found = parts[0] as TextAsset));
        loader.Free();
        return found == null ? [] : found.Bytes;
    }

    /// <summary>Others see assets only when they are whole.</summary>
    private void Publish()
    {
        lock (gate)
        {
            foreach (var ((bundle, index), objects) in unfinished) bundle.Loaded[index] = new(objects);
        }

        unfinished.Clear();
        read = [];
    }

    private static string Describe(Bundle bundle, int index) => $"{bundle.Name}, {bundle.AssetNames[index]}";

    private static T? Guard<T>(Bundle bundle, int index, Func<T> work) where T : class
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is DamagedException or IOException or UnauthorizedAccessException)
        {
            // What another program holds is whole.
            if (error is DamagedException or UnauthorizedAccessException || WholeFile.IsDiskDamage(error)) bundle.Store.hasDamage = true;
            Log.Error($"{Describe(bundle, index)} cannot be read: {error.Message}.");
            return null;
        }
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
        if (Load(path) is { } other) return $" It is a {other.GetType().Name}.";
        if (List().Count == 0) return " There is no content at all: ./run and ./test make it.";
        var near = List(path.Split('/')[0] + "/");
        var word = path[(path.LastIndexOf('/') + 1)..];
        var same = near.Where(name => name.Contains(word, StringComparison.OrdinalIgnoreCase)).Take(5).ToArray();
        if (same.Length > 0) return $" There is: {string.Join(", ", same)}.";
        if (near.Count == 0) return "";
        var nearest = near.MinBy(name => Difference(path, name))!;
        return Difference(path, nearest) <= Math.Max(1, word.Length / 3) ? $" Did you mean {nearest}?"
            : $" There are {near.Count} others, such as {near[0]}.";
    }

    /// <summary>How many letters to add, take away or change until one text is the other.</summary>
    private static int Difference(string one, string other)
    {
        var row = Enumerable.Range(0, other.Length + 1).ToArray();
        for (var i = 1; i <= one.Length; i++)
        {
            var corner = row[0]++;
            for (var j = 1; j <= other.Length; j++)
                (corner, row[j]) = (row[j], Math.Min(Math.Min(row[j], row[j - 1]) + 1, corner + (one[i - 1] == other[j - 1] ? 0 : 1)));
        }

        return row[^1];
    }

    /// <summary>Where something was read from. It keeps the whole asset, so that nothing is there twice.</summary>
    private sealed record Home(string Path, EngineObject?[] Whole);
}

public sealed partial class World
{
    /// <summary>The art and content that the program came with.</summary>
    public AssetStore Assets => Device.Assets;
}

public sealed partial class Device
{
    private AssetStore? assets;

    /// <summary>May be asked for from any thread.</summary>
    public AssetStore Assets => LazyInitializer.EnsureInitialized(ref assets, () => AssetStore.Above(Folders.Content));
}
