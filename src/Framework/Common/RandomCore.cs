namespace Zuz.Common;

/// <summary>Random numbers that are the same on every device, so that a battle can be played again.</summary>
public class RandomCore
{
    public struct State
    {
        public uint x, y, z, w;
    }

    private const uint Spread = 1812433253;
    private const float FloatStep = 1.1920930e-7f;

    public uint x, y, z, w;

    public RandomCore(uint seed) => SetSeed(seed);

    /// <summary>Written back, it brings the draws that followed once more.</summary>
    public State state
    {
        get => new() { x = x, y = y, z = z, w = w };
        set => (x, y, z, w) = (value.x, value.y, value.z, value.w);
    }

    public void SetSeed(uint seed)
    {
        x = seed;
        y = x * Spread + 1;
        z = y * Spread + 1;
        w = z * Spread + 1;
    }

    public uint GetSeed() => x;

    public uint Get()
    {
        var t = x ^ (x << 11);
        x = y;
        y = z;
        z = w;
        return w = w ^ (w >> 19) ^ t ^ (t >> 8);
    }

    /// <summary>0 to 1, both included.</summary>
    public float GetFloat() => GetFloatFromInt(Get());

    /// <summary>-1 to 1, both included.</summary>
    public float GetSignedFloat()
    {
        var a = GetFloat();
        return a + a + -1;
    }

    public static float GetFloatFromInt(uint value) => (value & 0x7FFFFF) * FloatStep;

    public static byte GetByteFromInt(uint value) => (byte)(value >> 15);
}
