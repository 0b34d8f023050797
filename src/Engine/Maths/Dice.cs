/*
 * Draws all its numbers from one 64-bit state that Next moves on, and shapes them into ranges,
 * picks, points and turns. The order and number of draws are part of the result: one more call
 * anywhere changes all that follows for the same seed.
 */
namespace Engine;

/// <summary>The random numbers of a world: the same seed gives the same game.</summary>
public sealed class Dice
{
    private ulong state;

    public Dice(ulong seed) => State = seed;

    /// <summary>Save and restore it to repeat what followed.</summary>
    public ulong State
    {
        get => state;
        set => state = value;
    }

    /// <summary>From 0 to 1, both possible.</summary>
    public float Value => (Next() >> 40) / (float)((1 << 24) - 1);

    /// <summary>The top is never reached, unless it is the bottom.</summary>
    public int Range(int from, int to)
    {
        // Draws nothing, so the sequence stays where it was.
        if (to == from) return from;
        // A reversed range still leaves out its top: Range(5, 2) gives 3, 4 or 5. Going through
        // long keeps the widest span from overflowing.
        var (low, count) = to > from ? (from, (uint)((long)to - from)) : (to + 1, (uint)((long)from - to));
        return low + (int)(((Next() >> 32) * count) >> 32);
    }

    /// <summary>Both ends are possible.</summary>
    public float Range(float from, float to) => from + (to - from) * Value;

    public bool Chance(float share) => Value < share;

    /// <summary>
    /// An empty list throws, as Range gives 0 for it.
    /// </summary>
    public T Pick<T>(IReadOnlyList<T> from) => from[Range(0, from.Count)];

    public void Shuffle<T>(IList<T> list)
    {
        for (var i = list.Count - 1; i > 0; i--)
        {
            // The item may stay in place; leaving i out would make some orders impossible.
            var other = Range(0, i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    public Vector2 InCircle()
    {
        // Area grows with the square of the radius; without the root, points would crowd at the
        // centre.
        var length = MathF.Sqrt(Value);
        var angle = Value * 2 * MathF.PI;
        return new(length * MathF.Cos(angle), length * MathF.Sin(angle));
    }

    public Vector3 OnSphere()
    {
        // Slices of equal height have equal area on a sphere, so an even z spreads points evenly.
        var z = Range(-1f, 1f);
        var angle = Value * 2 * MathF.PI;
        var radius = MathF.Sqrt(1 - z * z);
        return new(radius * MathF.Cos(angle), radius * MathF.Sin(angle), z);
    }

    public Vector3 InSphere() => OnSphere() * MathF.Cbrt(Value);

    public Quaternion Turn()
    {
        var a = Value;
        var b = Value * 2 * MathF.PI;
        var c = Value * 2 * MathF.PI;
        var p = MathF.Sqrt(1 - a);
        var q = MathF.Sqrt(a);
        return new(p * MathF.Sin(b), p * MathF.Cos(b), q * MathF.Sin(c), q * MathF.Cos(c));
    }

    private ulong Next()
    {
        // Only the sum is kept; the mixing below works on a copy. The step is odd, so the state
        // takes all 2^64 values before it repeats.
        var z = state += 0x9E3779B97F4A7C15;
        z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return z ^ (z >> 31);
    }
}
