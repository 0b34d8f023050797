/*
 * Collects a stored asset in one growing byte buffer, and numbers each text, type, inner object
 * and outside path when it is first met. The bytes then hold those numbers instead of the things
 * themselves. StoredForm.Write uses one writer for several sections in turn: it fills the buffer,
 * copies Data and calls Cut(0), while the tables live on. The tables are therefore written last,
 * when nothing adds to them any more, though they come first in the result.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Engine;

/// <summary>Bytes being written, and the tables of texts, types and outside assets that they point into.</summary>
internal sealed class StoreWriter
{
    /// <summary>Deeper than anybody nests values by hand: something holds itself.</summary>
    public const int DeepestRecord = 60;

    private readonly Dictionary<string, int> texts = [];
    private readonly Dictionary<Type, int> types = [];
    private readonly Dictionary<EngineObject, int> inside = [];
    private readonly Dictionary<string, int> outside = [];
    private readonly Dictionary<Type, byte[][]> defaults = [];
    private readonly Func<EngineObject, string?> pathOf;
    private byte[] data = new byte[1024];
    private int depth;

    /// <param name="pathOf">The path of an asset that is stored elsewhere; null for what must be stored along.</param>
    public StoreWriter(Func<EngineObject, string?> pathOf) => this.pathOf = pathOf;

    public int Length { get; private set; }

    /// <summary>
    /// A view of the current array. A later write may put a larger array in its place, so take it
    /// anew after writing.
    /// </summary>
    public Span<byte> Data => data.AsSpan(0, Length);

    public IReadOnlyCollection<string> Texts => texts.Keys;
    public IReadOnlyCollection<Type> Types => types.Keys;
    public IReadOnlyCollection<string> Outside => outside.Keys;

    /// <summary>Assets without a path of their own, in the order in which they were met.</summary>
    public List<Asset> Embedded { get; } = [];

    public void AddInside(EngineObject item) => inside.Add(item, inside.Count);

    /// <summary>
    /// Moves the end only: the tables keep what was added, and the next write goes over the old
    /// bytes.
    /// </summary>
    public void Cut(int length) => Length = length;

    public void Bytes(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Grow(bytes.Length));

    public void Raw<T>(T value) => Unsafe.WriteUnaligned(ref MemoryMarshal.GetReference(Grow(Unsafe.SizeOf<T>())), value);

    public void Number(int value)
    {
        // Seven bits go into each byte, lowest first, and the top bit says that more follow: 300
        // becomes 172, 2. A negative value, taken as unsigned, needs five bytes.
        var rest = (uint)value;
        for (; rest > 127; rest >>= 7) Raw((byte)(rest | 128));
        Raw((byte)rest);
    }

    public void Text(string? value) => Number(value is null ? 0 : Place(texts, value) + 1);

    public void Type(Type type) => Number(Place(types, type) + 1);

    public void Link(EngineObject? value)
    {
        if (value is null || value.IsDestroyed)
        {
            Number(0);
            return;
        }

        if (!inside.TryGetValue(value, out var place))
        {
            if (pathOf(value) is { } path)
            {
                // Inside places 0 and 1 are written as 1 and 3, outside ones as 2 and 4, which
                // leaves 0 for no link.
                Number((Place(outside, path) << 1 | 1) + 1);
                return;
            }

            if (value is not Asset asset) throw new ArgumentException($"{value} lies outside of what is stored, and is no asset.");
            // Numbered before its fields are written, so that a link back to it finds the number
            // instead of embedding it again.
            AddInside(asset);
            Embedded.Add(asset);
            place = inside[asset];
        }

        Number((place << 1) + 1);
    }

    /// <summary>The bytes of each field of a new object of this type: what equals them need not be stored.</summary>
    public byte[][] Defaults(RecordLayout layout)
    {
        if (defaults.TryGetValue(layout.Shape.Type, out var known)) return known;
        var fresh = layout.Shape.Create();
        if (layout.Shape.HasHooks) ((IStoredHooks)fresh).OnBeforeStore();
        var start = Length;
        known = [.. layout.Fields.Select(field =>
        {
            // Each default is encoded behind what is already written, copied out and cut off
            // again, so a record begun before start stays whole.
            Cut(start);
            field.Codec.WriteObject(this, field.Info.GetValue(fresh));
            return Data[start..].ToArray();
        })];
        Cut(start);
        return defaults[layout.Shape.Type] = known;
    }

    public void Enter(object value)
    {
        // The 60th nested value still passes, the 61st throws.
        if (++depth > DeepestRecord) throw new ArgumentException($"A {value.GetType().Name} holds itself.");
    }

    public void Leave() => depth--;

    public void PlainText(string text)
    {
        var bytes = Encoding.UTF8.GetBytes(text);
        Number(bytes.Length);
        Bytes(bytes);
    }

    private static int Place<T>(Dictionary<T, int> table, T value) where T : notnull
    {
        if (table.TryGetValue(value, out var place)) return place;
        table[value] = place = table.Count;
        return place;
    }

    private Span<byte> Grow(int count)
    {
        if (Length + count > data.Length) Array.Resize(ref data, Math.Max(Length + count, data.Length * 2));
        Length += count;
        return data.AsSpan(Length - count, count);
    }
}
