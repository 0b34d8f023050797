/*
 * Checks how picture files become textures: which sizes are refused, which are halved, and how
 * photos are turned upright. The tests write a small valid file, change a few bytes of its header
 * or insert a note, and give it to PictureFile.Read, which returns null for what it refuses. So
 * sizes of thousands of pixels can be tried without making such pictures.
 */
using System.Buffers.Binary;
using System.IO.Hashing;
using SkiaSharp;

namespace Tests.Drawing;

public class PictureFileTests
{
    /// <summary>A few bytes can promise more than fits into the memory.</summary>
    [Theory]
    [InlineData(1, 1, true)]
    [InlineData(20_000, 1, false)]
    [InlineData(5000, 4000, false)]
    [InlineData(20_000, 20_000, false)]
    [InlineData(60_000, 60_000, false)]
    public void APictureIsReadUnlessItIsTooLargeForAnyScreen(int width, int height, bool isRead)
    {
        var file = PictureFile.Write(new Texture(1, 1));
        // In a PNG the width stands at byte 16 and the height at byte 20, both with the high byte
        // first.
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(16), width);
        BinaryPrimitives.WriteInt32BigEndian(file.AsSpan(20), height);
        // The checksum covers the 4 bytes of the chunk's name and its 13 bytes of data. Left as it
        // was, the file could be refused for that and not for its size.
        BinaryPrimitives.WriteUInt32BigEndian(file.AsSpan(29), Crc32.HashToUInt32(file.AsSpan(12, 17)));
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(isRead, PictureFile.Read(file) is not null);
        // A refusal has to come before room is made for the pixels: 5000 × 4000 of them at 4 bytes
        // would be 80 MB, far above the 1 MiB allowed here.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
    }

    /// <summary>Pixels that begin far behind the end, and an icon larger than any: the library would end the program.</summary>
    [Theory]
    [InlineData("424D3A00000000000000360000FF2800000001000000010000000100180000000000040000000000000000000000000000000000000001020300")]
    [InlineData("0000010001000000000001002000280000001600000028000000401F0000803E000001002000000000000000000000000000000000000000000000000000")]
    public void ADamagedPictureIsNone(string file) => Assert.Null(PictureFile.Read(Convert.FromHexString(file)));

    [Fact]
    public void ALargePhotoIsReadAtHalfItsSize()
    {
        using var photo = new SKBitmap(16, 16);
        var file = photo.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray();
        // FF C0 starts the frame header of a JPEG. Behind these two bytes come two for the length
        // and one for the precision, so the height is at 5 and the width at 7.
        var frame = file.AsSpan().IndexOf<byte>([0xFF, 0xC0]);
        BinaryPrimitives.WriteUInt16BigEndian(file.AsSpan(frame + 5), 4000);
        BinaryPrimitives.WriteUInt16BigEndian(file.AsSpan(frame + 7), 5000);
        var shown = PictureFile.Read(file)!;
        Assert.Equal((2500, 2000), (shown.Width, shown.Height));
    }

    /// <summary>Phones store what their camera saw, and beside it how the phone was held.</summary>
    [Theory]
    [InlineData(1, 16, 8, "red green blue white")]
    [InlineData(2, 16, 8, "green red white blue")]
    [InlineData(3, 16, 8, "white blue green red")]
    [InlineData(4, 16, 8, "blue white red green")]
    [InlineData(5, 8, 16, "red blue green white")]
    [InlineData(6, 8, 16, "blue red white green")]
    [InlineData(7, 8, 16, "white green blue red")]
    [InlineData(8, 8, 16, "green white red blue")]
    public void PhotosStandUpright(byte turn, int width, int height, string corners)
    {
        using var photo = new SKBitmap(16, 8);
        photo.Erase(SKColors.White);
        // Four fields of 8 × 4 pixels, red and green above, blue and white below, so each turn or
        // mirroring gives another order of corners.
        photo.Erase(SKColors.Red, new(0, 0, 8, 4));
        photo.Erase(SKColors.Lime, new(8, 0, 16, 4));
        photo.Erase(SKColors.Blue, new(0, 4, 8, 8));
        var file = photo.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray();
        // The length of 34 counts its own two bytes and the 32 after them. MM says that high bytes
        // come first, so turn is the low byte of the orientation.
        byte[] note = [0xFF, 0xE1, 0, 34, .. "Exif\0\0MM\0*\0\0\0\b\0\u0001\u0001\u0012\0\u0003\0\0\0\u0001\0"u8, turn, 0, 0, 0, 0, 0, 0];
        var shown = PictureFile.Read([.. file[..2], .. note, .. file[2..]])!;
        Assert.Equal((width, height), (shown.Width, shown.Height));
        // Rows of a texture count from below, so height - 2 is near the top. The names run from
        // upper left to lower right: turn 6 brings the blue lower left corner to the upper left.
        Assert.Equal(corners, $"{Name(1, height - 2)} {Name(width - 2, height - 2)} {Name(1, 1)} {Name(width - 2, 1)}");

        // JPEG changes colours slightly, so each channel is only asked whether it is above one
        // half.
        string Name(int x, int y) => (shown[x, y].R > 0.5f, shown[x, y].G > 0.5f, shown[x, y].B > 0.5f) switch
        {
            (true, false, false) => "red",
            (false, true, false) => "green",
            (false, false, true) => "blue",
            _ => "white",
        };
    }
}
