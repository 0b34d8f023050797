using System.Buffers;
using System.IO.Hashing;
using K4os.Compression.LZ4;

namespace Engine;

/// <summary>A file of assets. Each is read when first asked for; links to other bundles work as long as those are open.</summary>
public sealed class Bundle : EngineObject, IDisposable
{
    private const uint Magic = 0x42_59_4F_54;
    private const int HeaderStart = 12;

    /// <summary>For stored forms on their way into objects: to get new memory for a large picture takes longer than to unpack it.</summary>
    internal static readonly ArrayPool<byte> Buffers = ArrayPool<byte>.Create(16 << 20, 1);

    private readonly AssetStore store;
    private readonly string? file;
    private readonly byte[]? data;
    private readonly long start;
    private readonly List<BundleAsset> assets;
    private readonly LoadedAsset?[] loaded;

    /// <summary>How often one still waits for what the disk does not give. Games ask for some things again and again, and must not stand still for ever.</summary>
    private volatile int patience = 10;

    private Bundle(AssetStore store, string name, string? file, byte[]? data, long start, List<BundleAsset> assets)
    {
        this.store = store;
        Name = name;
        this.file = file;
        this.data = data;
        this.start = start;
        this.assets = assets;
        AssetNames = [.. assets.Select(asset => asset.Path)];
        loaded = new LoadedAsset?[assets.Count];
        store.Open(this);
    }

    public override string Name { get; set; }

    /// <summary>In the order in which they were put in.</summary>
    public IReadOnlyList<string> AssetNames { get; }

    /// <param name="crc">Of the bundle's bytes; 0 trusts them.</param>
    /// <param name="offset">Where it begins in the file.</param>
    /// <returns>Null, and an error in the log, when it is not there or damaged.</returns>
    [NotForScripts]
    public static Bundle? FromFile(AssetStore store, string file, uint crc = 0, long offset = 0) => Guard(file, () =>
    {
        using var handle = File.OpenHandle(file);
        var length = RandomAccess.GetLength(handle) - offset;
        if (crc != 0) CheckSum(ReadPart(handle, offset, length), crc);
        var head = ReadPart(handle, offset, Math.Min(length, HeaderStart));
        var header = ReadPart(handle, offset + HeaderStart, HeaderLength(head, length));
        return new Bundle(store, Path.GetFileName(file), file, null, offset, ReadHeader(head, header, length, out _));
    });

    /// <inheritdoc cref="FromFile"/>
    public static Bundle? FromBytes(AssetStore store, byte[] data, uint crc = 0, string name = "bundle") => Guard(name, () =>
    {
        if (crc != 0) CheckSum(data, crc);
        return new Bundle(store, name, null, data, 0,
            ReadHeader(data, data.AsSpan(Math.Min(HeaderStart, data.Length), HeaderLength(data, data.Length)).ToArray(),
                data.Length, out _));
    });

    /// <summary>The first asset, whatever its name. Bundles of a single one need no other.</summary>
    public T? First<T>() where T : EngineObject => assets.Count == 0 ? null : store.Load(this, 0) as T;

    public T? Find<T>(string name) where T : EngineObject =>
        assets.FindIndex(asset => asset.Path == name) is >= 0 and var index ? store.Load(this, index) as T : null;

    /// <summary>All that can be read.</summary>
    public EngineObject[] All() => [.. Enumerable.Range(0, assets.Count).Select(index => store.Load(this, index)).OfType<EngineObject>()];

    /// <param name="withAssets">Also destroys what was loaded from it; else that lives on with whoever holds it.</param>
    public void Unload(bool withAssets)
    {
        store.Close(this, withAssets);
        base.DestroyNow();
    }

    public override void DestroyNow() => Unload(false);

    public void Dispose() => Unload(false);

    /// <summary>The bytes of a bundle with these stored assets.</summary>
    public static byte[] Write(IEnumerable<(string Path, byte[] Stored)> items)
    {
        const int worthPacking = 512;
        var body = new MemoryStream();
        var list = new List<BundleAsset>();
        var links = new List<string>();
        foreach (var (path, stored) in items)
        {
            links.AddRange(StoredForm.LinksOf(stored));
            var packed = stored;
            if (stored.Length >= worthPacking)
            {
                var buffer = new byte[LZ4Codec.MaximumOutputSize(stored.Length)];
                var length = LZ4Codec.Encode(stored, buffer);
                if (length > 0 && length < stored.Length * 9L / 10) packed = buffer[..length];
            }

            list.Add(new(path, body.Length, packed.Length, stored.Length, Crc32.HashToUInt32(packed)));
            body.Write(packed);
        }

        return Write(list, links, body);
    }

    /// <summary>All that is in some bundles as one. What is in several of them is taken once.</summary>
    public static byte[] Join(IEnumerable<byte[]> bundles)
    {
        var body = new MemoryStream();
        var list = new List<BundleAsset>();
        var links = new List<string>();
        var known = new HashSet<string>();
        foreach (var bundle in bundles)
        {
            var entry = Describe("", bundle);
            links.AddRange(entry.Links);
            foreach (var asset in entry.Assets.Where(asset => known.Add(asset.Path)))
            {
                list.Add(asset with { Offset = body.Length });
                body.Write(bundle, (int)asset.Offset, asset.StoredLength);
            }
        }

        return Write(list, links, body);
    }

    private static byte[] Write(List<BundleAsset> list, IEnumerable<string> links, MemoryStream body)
    {
        var to = new StoreWriter(_ => null);
        to.Number(list.Count);
        foreach (var asset in list)
        {
            to.PlainText(asset.Path);
            to.Raw(asset.Offset);
            to.Raw(asset.StoredLength);
            to.Raw(asset.Length);
            to.Raw(asset.Crc);
        }

        var outside = links.Except(list.Select(asset => asset.Path)).Order(StringComparer.Ordinal).ToArray();
        to.Number(outside.Length);
        foreach (var link in outside) to.PlainText(link);
        var header = to.Data.ToArray();
        return [.. BitConverter.GetBytes(Magic), .. BitConverter.GetBytes(header.Length),
            .. BitConverter.GetBytes(Crc32.HashToUInt32(header)), .. header, .. body.ToArray()];
    }

    /// <summary>What a manifest says of a bundle; only those who see all bundles know which ones its links lead to.</summary>
    public static BundleEntry Describe(string name, byte[] data)
    {
        var header = data.AsSpan(Math.Min(HeaderStart, data.Length), HeaderLength(data, data.Length)).ToArray();
        return new() { Name = name, Hash = Hash128.Of(data), Crc = Crc32.HashToUInt32(data), Length = data.Length,
            Assets = ReadHeader(data, header, data.Length, out var links), Links = links };
    }

    internal static void FromManifest(AssetStore store, string file, BundleEntry entry) =>
        _ = new Bundle(store, entry.Name, file, null, 0, entry.Assets);

    internal AssetStore Store => store;

    /// <summary>What was read of it. Only for the store, which guards it.</summary>
    internal LoadedAsset?[] Loaded => loaded;

    /// <summary>The stored form of an asset, in one of the <see cref="Buffers"/>.</summary>
    internal ArraySegment<byte> Read(int index)
    {
        var asset = assets[index];
        var packed = new ArraySegment<byte>(Buffers.Rent(asset.StoredLength), 0, asset.StoredLength);
        if (data is null)
        {
            try
            {
                WholeFile.Read(() =>
                {
                    using var handle = File.OpenHandle(file!);
                    ReadPart(handle, start + asset.Offset, packed);
                    return packed;
                }, isPatient: patience > 0);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // What somebody holds may soon be free, as after a virus scan.
                patience = WholeFile.IsDiskDamage(error) ? 0 : patience - 1;
                throw;
            }
        }
        else
        {
            data.AsSpan((int)asset.Offset, asset.StoredLength).CopyTo(packed);
        }

        CheckSum(packed, asset.Crc);
        if (asset.StoredLength == asset.Length) return packed;
        var stored = new ArraySegment<byte>(Buffers.Rent(asset.Length), 0, asset.Length);
        var length = LZ4Codec.Decode(packed, stored);
        Buffers.Return(packed.Array!);
        return length == asset.Length ? stored : throw new DamagedException("its packed bytes are damaged");
    }

    private static Bundle? Guard(string name, Func<Bundle> open)
    {
        try
        {
            return WholeFile.Read(open);
        }
        catch (Exception error) when (error is DamagedException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name} cannot be opened: {error.Message}.");
            return null;
        }
    }

    private static int HeaderLength(ReadOnlySpan<byte> head, long length)
    {
        if (head.Length < HeaderStart || BitConverter.ToUInt32(head) != Magic) throw new DamagedException("it is no bundle");
        var header = BitConverter.ToInt32(head[4..]);
        return header >= 0 && header <= length - HeaderStart ? header : throw new DamagedException("it ends early");
    }

    private static List<BundleAsset> ReadHeader(ReadOnlySpan<byte> head, byte[] header, long length, out List<string> links)
    {
        CheckSum(header, BitConverter.ToUInt32(head[8..]));
        var from = new StoreReader(header, 0, header.Length);
        var list = new List<BundleAsset>();
        for (var count = from.Count(21); count > 0; count--)
        {
            var asset = new BundleAsset(from.PlainText(), from.Raw<long>() + HeaderStart + header.Length, from.Raw<int>(), from.Raw<int>(),
                from.Raw<uint>());
            const int mostPacking = 260;
            if (asset.Offset < 0 || asset.StoredLength < 0 || asset.Offset > length - asset.StoredLength || asset.Length < 0
                || asset.Length > asset.StoredLength * (long)mostPacking)
                throw new DamagedException($"'{asset.Path}' lies outside of it");
            list.Add(asset);
        }

        links = [];
        for (var count = from.Left > 0 ? from.Count() : 0; count > 0; count--) links.Add(from.PlainText());
        return list;
    }

    private static byte[] ReadPart(Microsoft.Win32.SafeHandles.SafeFileHandle handle, long offset, long length)
    {
        if (length < 0) throw new DamagedException("it ends early");
        var part = new byte[length];
        ReadPart(handle, offset, part);
        return part;
    }

    private static void ReadPart(Microsoft.Win32.SafeHandles.SafeFileHandle handle, long offset, Span<byte> part)
    {
        for (var read = 0; read < part.Length;)
        {
            var count = RandomAccess.Read(handle, part[read..], offset + read);
            if (count == 0) throw new DamagedException("it ends early");
            read += count;
        }
    }

    private static void CheckSum(ReadOnlySpan<byte> bytes, uint crc)
    {
        if (Crc32.HashToUInt32(bytes) != crc) throw new DamagedException("its bytes are not those that were written");
    }
}
