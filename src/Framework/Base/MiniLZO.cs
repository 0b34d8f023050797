using System.Buffers.Binary;

namespace Zuz.Base;

/// <summary>
/// LZO1X, in which the server packs long messages and battle reports: plain bytes, and copies of what came before. The last two bits of a
/// copy say how many plain bytes follow it, up to three.
/// </summary>
[NotPatchable]
public static class MiniLZO
{
    /// <summary>How far back each of the three kinds of copies reaches.</summary>
    private const int Near = 2048, Middle = 16384, Far = 49151;

    /// <summary>What their first bytes begin with, and the most that their lengths can say without a further byte.</summary>
    private const int MiddleMark = 32, MiddleMost = 31, FarMark = 16, FarMost = 7, PlainMost = 15;

    /// <summary>A first byte above this only says how many plain bytes come.</summary>
    private const int Start = 17;

    private const int LeastCopy = 4, HashBits = 14;

    public static void Compress(byte[] src, out byte[] dst)
    {
        var packed = new List<byte>(src.Length / 2 + 16);
        var seen = new int[1 << HashBits];
        var at = 0;
        var plain = 0;
        while (at + LeastCopy <= src.Length)
        {
            var word = BinaryPrimitives.ReadUInt32LittleEndian(src.AsSpan(at));
            ref var place = ref seen[word * 2654435761 >> 32 - HashBits];
            var before = place - 1;
            place = at + 1;
            if (before < 0 || at - before > Far || BinaryPrimitives.ReadUInt32LittleEndian(src.AsSpan(before)) != word)
            {
                // The longer nothing comes again, the less often it is looked for.
                at += 1 + (at - plain >> 5);
                continue;
            }

            var length = LeastCopy + src.AsSpan(at + LeastCopy).CommonPrefixLength(src.AsSpan(before + LeastCopy));
            AddPlain(packed, src.AsSpan(plain, at - plain));
            AddCopy(packed, at - before, length);
            plain = at += length;
        }

        AddPlain(packed, src.AsSpan(plain));
        // A copy from nowhere is the end.
        dst = [.. packed, FarMark | 1, 0, 0];
    }

    /// <param name="produced">How many bytes were written; also when the data turn out to be damaged, or to be longer than the
    /// array.</param>
    public static void Decompress(byte[] src, int offset, int count, byte[] dst, out int produced) =>
        Decompress(src.AsSpan(offset, count), dst, out produced);

    /// <inheritdoc cref="Decompress(byte[], int, int, byte[], out int)"/>
    public static void Decompress(ReadOnlySpan<byte> packed, Span<byte> target, out int produced)
    {
        var reader = new Reader(packed, target);
        try
        {
            reader.Unpack();
        }
        finally
        {
            produced = reader.Produced;
        }
    }

    private static void AddPlain(List<byte> packed, ReadOnlySpan<byte> plain)
    {
        if (plain.Length == 0) return;
        if (packed.Count == 0 && plain.Length <= byte.MaxValue - Start) packed.Add((byte)(Start + plain.Length));
        else if (plain.Length < 4) packed[^2] |= (byte)plain.Length;
        else AddLength(packed, 0, plain.Length - 3, PlainMost);
        packed.AddRange(plain);
    }

    private static void AddCopy(List<byte> packed, int distance, int length)
    {
        if (distance <= Near && length <= 8)
        {
            packed.Add((byte)(length - 1 << 5 | (distance - 1 & 7) << 2));
            packed.Add((byte)(distance - 1 >> 3));
            return;
        }

        if (distance <= Middle) AddLength(packed, MiddleMark, length - 2, MiddleMost);
        else AddLength(packed, FarMark | distance - Middle >> 14 << 3, length - 2, FarMost);
        distance -= distance <= Middle ? 1 : Middle;
        packed.Add((byte)(distance << 2));
        packed.Add((byte)(distance >> 6));
    }

    /// <summary>A length that does not fit into the first byte goes on in others: each 0 counts 255.</summary>
    private static void AddLength(List<byte> packed, int mark, int length, int most)
    {
        packed.Add((byte)(length <= most ? mark | length : mark));
        if (length <= most) return;
        for (length -= most; length > byte.MaxValue; length -= byte.MaxValue) packed.Add(0);
        packed.Add((byte)length);
    }

    /// <summary>Unpacks step by step. Whatever the data say, it stays inside both spans.</summary>
    private ref struct Reader(ReadOnlySpan<byte> packed, Span<byte> target)
    {
        private readonly ReadOnlySpan<byte> packed = packed;
        private readonly Span<byte> target = target;
        private int at;

        public int Produced { get; private set; }

        public void Unpack()
        {
            // How many plain bytes came last, at most 4: the smallest marks mean something else after each number of them.
            var plain = packed.Length > 0 && packed[0] > Start ? TakePlain(Next() - Start) : 0;
            while (true)
            {
                var mark = Next();
                if (mark < FarMark && plain == 0)
                {
                    plain = TakePlain(Length(mark, PlainMost) + 3);
                    continue;
                }

                var rest = mark;
                if (mark >= 64) Copy((mark >> 2 & 7) + (Next() << 3) + 1, (mark >> 5) + 1);
                else if (mark < FarMark) Copy((mark >> 2) + (Next() << 2) + (plain < 4 ? 1 : Near + 1), plain < 4 ? 2 : 3);
                else
                {
                    var isFar = mark < MiddleMark;
                    var length = Length(mark & (isFar ? FarMost : MiddleMost), isFar ? FarMost : MiddleMost) + 2;
                    rest = Next() | Next() << 8;
                    var distance = (rest >> 2) + (isFar ? Middle + ((mark & 8) << 11) : 1);
                    if (isFar && distance == Middle) break;
                    Copy(distance, length);
                }

                plain = TakePlain(rest & 3);
            }

            if (at < packed.Length) throw Damaged("they go on after their end");
        }

        private static InvalidDataException Damaged(string reason) => new($"These are no whole LZO data that fit: {reason}.");

        private int Next() => at < packed.Length ? packed[at++] : throw Damaged("they end early");

        private int Length(int length, int most)
        {
            if (length > 0) return length;
            for (length = most; ; length += byte.MaxValue)
            {
                if (Next() is > 0 and var last) return length + last;
                if (length > target.Length) throw Damaged("they become too long");
            }
        }

        private int TakePlain(int count)
        {
            if (count > packed.Length - at) throw Damaged("they end early");
            if (count > target.Length - Produced) throw Damaged("they become too long");
            packed.Slice(at, count).CopyTo(target[Produced..]);
            at += count;
            Produced += count;
            return Math.Min(count, 4);
        }

        private void Copy(int distance, int length)
        {
            var from = Produced - distance;
            if (from < 0) throw Damaged("they copy what is not there");
            if (length > target.Length - Produced) throw Damaged("they become too long");
            while (length > 0)
            {
                // What was copied just now is there to be copied, too.
                var count = Math.Min(length, Produced - from);
                target.Slice(from, count).CopyTo(target[Produced..]);
                length -= count;
                Produced += count;
            }
        }
    }
}
