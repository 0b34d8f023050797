using System.Buffers.Binary;
using System.IO.Hashing;

namespace Tests.Drawing;

public class PictureFileTests
{
    /// <summary>A few bytes can promise more than fits into the memory.</summary>
    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(20_000, 20_000, false)]
    [InlineData(60_000, 60_000, false)]
    public void APictureIsReadUnlessItIsTooLargeForAnyScreen(int width, int height, bool isRead)
    {
        var file = PictureFile.Write(new Texture(1, 1));
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(16), width);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(20), height);
        BinaryPrimitives.WriteUInt32BigEndian(file.AsSpan(29), Crc32.HashToUInt32(file.AsSpan(12, 17)));
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(isRead, PictureFile.Read(file) is not null);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }
}
