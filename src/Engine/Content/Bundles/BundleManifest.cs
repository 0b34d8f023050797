namespace Engine;

/// <summary>All bundles that were built together, and what each needs.</summary>
public sealed class BundleManifest : Asset
{
    public const string FileName = "manifest";

    public List<BundleEntry> Bundles = [];

    private Dictionary<string, BundleEntry>? byName;

    /// <summary>Names with a variant behind the last dot, such as "menu.hd".</summary>
    public string[] BundlesWithVariant => field ??= [.. Bundles.Where(bundle => bundle.Name.Contains('.')).Select(bundle => bundle.Name)];

    public BundleEntry? Find(string bundle)
    {
        byName ??= Bundles.ToDictionary(entry => entry.Name);
        return byName.GetValueOrDefault(bundle);
    }

    /// <summary>What must be there before this one, directly or not, in the order in which to load it.</summary>
    public string[] Dependencies(string bundle)
    {
        var found = new List<string>();
        var seen = new HashSet<string> { bundle };
        Collect(bundle);
        return [.. found];

        void Collect(string name)
        {
            foreach (var needed in Find(name)?.Needs ?? [])
            {
                if (!seen.Add(needed)) continue;
                Collect(needed);
                found.Add(needed);
            }
        }
    }
}

/// <summary>A bundle as the manifest knows it.</summary>
[Stored]
public sealed class BundleEntry
{
    public string Name = "";
    /// <summary>The bundles that its links lead to.</summary>
    public List<string> Needs = [];

    /// <summary>The paths of assets elsewhere that its own ones link to.</summary>
    [NotStored] public List<string> Links = [];

    public Hash128 Hash;
    public uint Crc;
    public long Length;

    /// <summary>A copy of the list that the bundle itself has, so that it need not be opened to know what it holds.</summary>
    public List<BundleAsset> Assets = [];
}

/// <summary>Where an asset lies in its bundle.</summary>
[Stored]
public record struct BundleAsset(string Path, long Offset, int StoredLength, int Length, uint Crc);
