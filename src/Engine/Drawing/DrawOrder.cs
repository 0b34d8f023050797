namespace Engine;

/// <summary>
/// The order of everything drawn, packed into one number: sorting layer, order in the layer, queue of the material,
/// then distance from far to near. Equal numbers keep the order in which they came.
/// </summary>
internal sealed class DrawOrder
{
    private const int RestBits = 27, QueueBits = 13, OrderBits = 18;
    public const ulong AllQueues = ((1ul << QueueBits) - 1) << RestBits;

    private int[] places = [], other = [], untouched = [];
    private readonly int[] counts = new int[256];

    public static ulong Rank(int layer, int order) =>
        (ulong)Math.Clamp(layer + 8, 0, 63) << (OrderBits + QueueBits + RestBits)
        | (ulong)(Math.Clamp(order, -(1 << (OrderBits - 1)), (1 << (OrderBits - 1)) - 1) + (1 << (OrderBits - 1))) << (QueueBits
            + RestBits);

    public static ulong Queue(int queue) => (ulong)Math.Clamp(queue, 0, (1 << QueueBits) - 1) << RestBits;

    /// <summary>Far before near; also for what lies behind a flat camera.</summary>
    public static ulong Distance(float distance)
    {
        var bits = BitConverter.SingleToUInt32Bits(distance + 0f);
        var rising = (bits & 0x80000000) != 0 ? ~bits : bits | 0x80000000;
        return ~rising >> (32 - RestBits);
    }

    /// <summary>Solid things hide each other whatever comes first: alike ones go together.</summary>
    public static ulong Likeness(int material, int mesh) => (ulong)(material & 0x3FFF) << 13 | (uint)(mesh & 0x1FFF);

    /// <summary>The places of the keys from the lowest to the highest.</summary>
    public ReadOnlySpan<int> Sort(ReadOnlySpan<ulong> keys)
    {
        var count = keys.Length;
        if (untouched.Length < count)
        {
            var room = Math.Max(256, (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)count));
            places = new int[room];
            other = new int[room];
            untouched = new int[room];
            for (var i = 0; i < room; i++) untouched[i] = i;
        }

        var differences = 0ul;
        var isSorted = true;
        for (var i = 1; i < count; i++)
        {
            differences |= keys[i] ^ keys[0];
            isSorted &= keys[i] >= keys[i - 1];
        }

        if (isSorted) return untouched.AsSpan(0, count);

        var from = untouched;
        var to = places;
        for (var shift = 0; shift < 64; shift += 8)
        {
            if ((differences >> shift & 255) == 0) continue;
            Array.Clear(counts);
            foreach (var key in keys) counts[(int)(key >> shift & 255)]++;
            var sum = 0;
            for (var i = 0; i < 256; i++) (counts[i], sum) = (sum, sum + counts[i]);
            for (var i = 0; i < count; i++)
            {
                var place = from[i];
                to[counts[(int)(keys[place] >> shift & 255)]++] = place;
            }

            from = to;
            to = to == places ? other : places;
        }

        return from.AsSpan(0, count);
    }
}
