/*
 * Takes numbers, plain values, texts and links from one range of a byte array, moving a position
 * on, and throws DamagedException where the bytes run out or a number leads nowhere. The codecs
 * and RecordLayout draw their values from it. Texts, Types, Inside and Outside have to be set
 * before values that need them are read, as the bytes hold only numbers into them. Narrow and
 * Widen belong in pairs, as do Enter and Leave.
 */
using System.Runtime.CompilerServices;
using System.Text;

namespace Engine;

/// <summary>What was read makes no sense.</summary>
public sealed class DamagedException(string message) : Exception(message);

/// <summary>Walks over stored bytes. Whatever they say, it stays inside them.</summary>
internal sealed class StoreReader
{
    private readonly byte[] data;
    /// <summary>
    /// This, the end and the position count from the beginning of the array, not of the range.
    /// </summary>
    private readonly int start;
    private int end;
    private int position;
    private int depth;

    public StoreReader(byte[] data, int start, int length)
    {
        this.data = data;
        this.start = start;
        end = start + length;
        position = start;
    }

    public string?[] Texts { get; set; } = [];
    public StoredType[] Types { get; set; } = [];
    public EngineObject?[] Inside { get; set; } = [];
    public Func<int, EngineObject?> Outside { get; set; } = _ => null;

    /// <summary>The field being read, as far as known: for messages.</summary>
    public string Field { get; set; } = "";

    /// <summary>Reads slowly but notes each field: the second try, after something went wrong.</summary>
    public bool IsTracing { get; private set; }

    public int Position
    {
        get => position;
        set => position = value < start || value > end ? throw new DamagedException("a place outside") : value;
    }

    public void TraceFrom(int place)
    {
        Position = place;
        IsTracing = true;
        // A read that failed has skipped its Leave calls, so the old depth means nothing.
        depth = 0;
    }

    public void StopTracing() => (IsTracing, depth) = (false, 0);

    public int Left => end - position;

    public T Raw<T>()
    {
        var size = Unsafe.SizeOf<T>();
        if (end - position < size) throw TooShort();
        // Values lie packed, without regard to alignment.
        var value = Unsafe.ReadUnaligned<T>(ref data[position]);
        position += size;
        return value;
    }

    public ReadOnlySpan<byte> Bytes(int count)
    {
        // Subtracting keeps a huge count from overflowing, as position + count could.
        if (count < 0 || end - position < count) throw TooShort();
        position += count;
        return data.AsSpan(position - count, count);
    }

    /// <summary>
    /// Seven bits to a byte, lowest first, with 128 added where more follow: 172, 2 is 44 + 2 * 128
    /// = 300. It takes five bytes at most, and the result is never negative.
    /// </summary>
    public int Number()
    {
        if (position < end && data[position] < 128) return data[position++];
        var value = 0u;
        var shift = 0;
        while (true)
        {
            if (position >= end || shift > 28) throw TooShort();
            var part = data[position++];
            value |= (uint)(part & 127) << shift;
            if (part < 128) return value <= int.MaxValue ? (int)value : throw new DamagedException("a number that is too large");
            shift += 7;
        }
    }

    /// <summary>Ends the readable part earlier; returns where it ended before.</summary>
    public int Narrow(int length)
    {
        var before = end;
        end = length >= 0 && length <= Left ? position + length : throw new DamagedException("a part that ends outside");
        return before;
    }

    /// <summary>
    /// Jumps to the end of the narrowed part, even if some of it was not read, and brings back the
    /// older end.
    /// </summary>
    public void Widen(int before) => (position, end) = (end, before);

    /// <summary>How many things follow, each at least some bytes long.</summary>
    public int Count(int size = 1)
    {
        var count = Number();
        return (long)count * size <= Left ? count : throw new DamagedException($"{count} entries where {Left} bytes are left");
    }

    public string? Text()
    {
        var place = Number();
        return place == 0 ? null : place <= Texts.Length ? Texts[place - 1] : throw new DamagedException("an unknown text");
    }

    public string PlainText() => Encoding.UTF8.GetString(Bytes(Number()));

    /// <summary>Null where there is no value.</summary>
    public StoredType? Type()
    {
        var place = Number();
        return place == 0 ? null : place <= Types.Length ? Types[place - 1] : throw new DamagedException("an unknown type");
    }

    public EngineObject? Link()
    {
        // 0 is null. After taking off one, the lowest bit picks the table: 1 is Inside[0], 2 is
        // Outside(0), 5 is Inside[2].
        var place = Number() - 1;
        if (place < 0) return null;
        if ((place & 1) != 0) return Outside(place >> 1);
        return place >> 1 < Inside.Length ? Inside[place >> 1] : throw new DamagedException("a link to nowhere");
    }

    public void Enter()
    {
        // Nested records are read by nested calls, so bytes that nest without end would use up the
        // stack, and no catch block could handle that.
        if (++depth > StoreWriter.DeepestRecord) throw new DamagedException("values nested without end");
    }

    public void Leave() => depth--;

    private static DamagedException TooShort() => new("an early end");
}
