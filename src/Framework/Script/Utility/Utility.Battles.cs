using System.Buffers.Binary;
using Zuz.Base;

namespace Zuz.Script;

/// <summary>Battle reports travel packed.</summary>
public partial class Utility
{
    public const uint MAX_BUFF_SIZE = 16 * 1024 * 1024;
    private const int LongestBare = 8 * 1024 * 1024;

    private static readonly byte[] uintVal = new byte[sizeof(uint)];

    /// <summary>A mark, the length and the packed report.</summary>
    public static byte[] CompressBattle(byte[] src)
    {
        try
        {
            MiniLZO.Compress(src, out var packed);
            Span<byte> length = stackalloc byte[sizeof(uint)];
            BinaryPrimitives.WriteInt32LittleEndian(length, src.Length);
            return [.. "BRYLEX"u8, .. length, .. packed];
        }
        catch (Exception error)
        {
            GameObjectPool.PrintError(error.ToString());
            throw;
        }
    }

    /// <summary>The higher byte comes first.</summary>
    public static uint ReadUint(byte[] data, int start)
    {
        Array.Copy(data, start, uintVal, 0, uintVal.Length);
        return BinaryPrimitives.ReadUInt32BigEndian(uintVal);
    }

    /// <param name="src_peek">Where the packed report begins, right after its length.</param>
    public static byte[] DecompressBattle(byte[] src, int src_peek)
    {
        var length = ReadUint(src, src_peek - sizeof(uint));
        if (length > MAX_BUFF_SIZE)
        {
            GameObjectPool.PrintError($"DecompressBattle:ulength={length} too long check");
            return src;
        }

        var report = Unpack(src, src_peek, (int)length);
        if (report.Length != length) GameObjectPool.PrintError($"DecompressBattle:ulength={length},mate_k={report.Length}");
        return report;
    }

    public static byte[] DecompressBattle2(byte[] src) => Unpack(src, 0, LongestBare);

    /// <summary>As much as can be read.</summary>
    private static byte[] Unpack(byte[] src, int start, int room)
    {
        var report = new byte[room];
        var count = 0;
        try
        {
            MiniLZO.Decompress(src, start, src.Length - start, report, out count);
        }
        catch (InvalidDataException error)
        {
            GameObjectPool.PrintError(error.ToString());
        }

        return count == room ? report : report[..count];
    }
}
