using System.Runtime.InteropServices;

namespace Zuz.Base;

/// <summary>LZO1X, in which the server packs long messages and battle reports.</summary>
[NotPatchable]
public static unsafe class MiniLZO
{
    private const string Library = "nironcompress";
    private const int WorkSize = 16384 * sizeof(long);

    public static void Compress(byte[] src, out byte[] dst)
    {
        // What cannot be packed grows a little.
        var packed = new byte[src.Length + src.Length / 16 + 67];
        var work = new byte[WorkSize];
        nuint length;
        fixed (byte* from = src, to = packed, memory = work) Check(Pack(from, (nuint)src.Length, to, &length, memory));
        dst = packed.AsSpan(0, (int)length).ToArray();
    }

    /// <param name="produced">How many bytes were written; also when the data turn out to be damaged, or to be longer than the
    /// array.</param>
    public static void Decompress(byte[] src, int offset, int count, byte[] dst, out int produced) =>
        Decompress(src.AsSpan(offset, count), dst, out produced);

    /// <inheritdoc cref="Decompress(byte[], int, int, byte[], out int)"/>
    public static void Decompress(ReadOnlySpan<byte> packed, Span<byte> target, out int produced)
    {
        var length = (nuint)target.Length;
        int error;
        fixed (byte* from = packed, to = target) error = Unpack(from, (nuint)packed.Length, to, &length, null);
        produced = (int)length;
        Check(error);
    }

    private static void Check(int error)
    {
        if (error != 0) throw new InvalidDataException($"These are no whole LZO data that fit ({error}).");
    }

    [DllImport(Library, EntryPoint = "lzo1x_1_compress")] private static extern int Pack(byte* from, nuint count, byte* to, nuint* length,
        byte* work);

    // The other decoder trusts its data and may write anywhere.
    [DllImport(Library, EntryPoint = "lzo1x_decompress_safe")] private static extern int Unpack(byte* from, nuint count, byte* to,
        nuint* length, byte* work);
}
