/*
 * Rewinds the given stream, feeds it to a CRC-32 in blocks of up to 262144 bytes, and leaves it at
 * its end.
 */
using System.IO.Hashing;

namespace Zuz.Base;

/// <summary>The CRC-32 of whole files.</summary>
internal static class FileSum
{
    public static long Of(Stream file)
    {
        var sum = new Crc32();
        var buffer = new byte[262144];
        file.Position = 0;
        while (file.Read(buffer, 0, buffer.Length) is > 0 and var count) sum.Append(buffer.AsSpan(0, count));
        return sum.GetCurrentHashAsUInt32();
    }
}
