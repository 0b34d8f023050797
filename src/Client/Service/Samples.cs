/*
 * Makes files of any length by repeating one block of pseudo-random bytes, so that nothing is
 * stored per file. The route, Bytes and Sum all read a SampleStream, so a download can be checked
 * against either of the two methods.
 */
using System.Globalization;
using System.IO.Hashing;

namespace Client.Service;

/// <summary>Files of any size that need no disk: /sample/1000000 has a million bytes, always the same.</summary>
public sealed class Samples : Feature
{
    /// <summary>
    /// Only digits pass; a sign, a space or an empty name ends in 404.
    /// </summary>
    public override void Open(LocalService service) => service.On(
        "/sample/*",
        visit => long.TryParse(visit.Path["/sample/".Length..], NumberStyles.None, CultureInfo.InvariantCulture, out var length)
            ? visit.Send(new SampleStream(length))
            : visit.Fail(404),
        "a file of that many bytes");

    /// <summary>What such a file holds.</summary>
    public static byte[] Bytes(int length)
    {
        var bytes = new byte[length];
        new SampleStream(length).ReadExactly(bytes);
        return bytes;
    }

    /// <summary>The CRC-32 of such a file.</summary>
    public static uint Sum(long length)
    {
        // Reads the stream in pieces, so the length may exceed what fits in an array.
        var sum = new Crc32();
        sum.Append(new SampleStream(length));
        return sum.GetCurrentHashAsUInt32();
    }

    private sealed class SampleStream(long length) : Stream
    {
        // A length without small factors, so that a shifted or repeated piece never looks right.
        private static readonly byte[] Block = Make(1_000_003);

        public override bool CanRead => true;
        public override bool CanSeek => true;
        public override bool CanWrite => false;
        public override long Length => length;
        /// <summary>
        /// Setting this is the way to begin in the middle, as Seek throws.
        /// </summary>
        public override long Position { get; set; }

        public override int Read(Span<byte> buffer)
        {
            // A read stops at the end of the block: at position 1,000,000 a buffer of 10 gets 3
            // bytes, and the next read starts at the block's beginning. Callers must therefore
            // loop, as ReadExactly does. At the full length the count is 0, which means the end.
            var start = (int)(Position % Block.Length);
            var count = (int)Math.Min(Math.Min(buffer.Length, Block.Length - start), length - Position);
            Block.AsSpan(start, count).CopyTo(buffer);
            Position += count;
            return count;
        }

        public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default) => new(Read(buffer.Span));

        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
        public override void Flush() { }

        private static byte[] Make(int count)
        {
            var bytes = new byte[count];
            // The fixed seed gives the same bytes each time, on which Bytes and Sum rely.
            new Random(7).NextBytes(bytes);
            return bytes;
        }
    }
}
