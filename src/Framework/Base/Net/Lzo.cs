using System.Runtime.InteropServices;

namespace Zuz.Base;

/// <summary>Unpacks what the game server has packed. This decoder checks every step, so that no data can lead it out of its buffers.</summary>
[NotPatchable]
internal static unsafe class Lzo
{
    /// <returns>The length of what came out.</returns>
    /// <exception cref="InvalidDataException">The data is damaged, or does not fit.</exception>
    public static int Unpack(ReadOnlySpan<byte> packed, Span<byte> target)
    {
        var length = (nuint)target.Length;
        int problem;
        fixed (byte* from = packed, to = target) problem = Decompress(from, (nuint)packed.Length, to, &length, 0);
        return problem == 0 ? (int)length : throw new InvalidDataException($"A packed frame is damaged (LZO {problem}).");
    }

    [DllImport("nironcompress", EntryPoint = "lzo1x_decompress_safe")]
    private static extern int Decompress(byte* packed, nuint packedLength, byte* target, nuint* length, nint memory);
}
