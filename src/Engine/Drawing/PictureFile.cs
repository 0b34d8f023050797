using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Reads pictures as files hold them: PNG, JPEG, WebP and what else the drawing library knows. Writes them as PNG.</summary>
public static class PictureFile
{
    /// <summary>
    /// Keeps a few bytes that promise a huge picture from filling the memory. Photos may have four times as many, and come at half their size.
    /// </summary>
    private const long MostPixels = 1 << 24;

    /// <summary>Null when it is no picture, or far larger than any screen.</summary>
    public static Texture? Read(byte[] file)
    {
        // The library reads by itself: an error in a stream of ours, as damaged files cause, would end the program.
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null) return null;
        var size = codec.Info.Size;
        // Asked for the half of an icon, the library ends the program.
        if (Count(size) is > MostPixels and <= 4 * MostPixels && codec.EncodedFormat != SKEncodedImageFormat.Ico) size = codec.GetScaledDimensions(0.5f);
        if (Count(size) > MostPixels || Math.Max(size.Width, size.Height) > Texture.Largest) return null;
        // Photos tell which colours their camera means. What tools leave in PNG files would only make dark shades darker.
        using var colors = codec.EncodedFormat == SKEncodedImageFormat.Png ? null : SKColorSpace.CreateSrgb();
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul, colors);
        var stored = new byte[info.BytesSize];
        var hold = GCHandle.Alloc(stored, GCHandleType.Pinned);
        var result = codec.GetPixels(info, hold.AddrOfPinnedObject());
        hold.Free();
        if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput)) return null;
        if (codec.EncodedOrigin != SKEncodedOrigin.TopLeft) return Upright(MemoryMarshal.Cast<byte, uint>(stored), size, codec.EncodedOrigin);

        // Textures begin at the bottom.
        var row = new byte[info.RowBytes];
        for (var (top, bottom) = (0, stored.Length - row.Length); top < bottom; top += row.Length, bottom -= row.Length)
        {
            stored.AsSpan(top, row.Length).CopyTo(row);
            stored.AsSpan(bottom, row.Length).CopyTo(stored.AsSpan(top));
            row.CopyTo(stored, bottom);
        }

        return new(size.Width, size.Height, stored);
    }

    private static long Count(SKSizeI size) => (long)size.Width * size.Height;

    /// <summary>Phones store a picture as the camera was held, and beside it how it is to be turned.</summary>
    private static Texture Upright(ReadOnlySpan<uint> stored, SKSizeI size, SKEncodedOrigin origin)
    {
        var (width, height, right, down) = (size.Width, size.Height, 1, size.Width);
        var start = 0;
        if (origin is SKEncodedOrigin.TopRight or SKEncodedOrigin.BottomRight or SKEncodedOrigin.RightBottom or SKEncodedOrigin.LeftBottom)
        {
            start += (width - 1) * right;
            right = -right;
        }

        if (origin is SKEncodedOrigin.BottomRight or SKEncodedOrigin.BottomLeft or SKEncodedOrigin.RightTop or SKEncodedOrigin.RightBottom)
        {
            start += (height - 1) * down;
            down = -down;
        }

        if (origin >= SKEncodedOrigin.LeftTop) (width, height, right, down) = (height, width, down, right);

        var pixels = new byte[stored.Length * sizeof(uint)];
        var shown = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++) shown[(height - 1 - y) * width + x] = stored[start + x * right + y * down];
        return new(width, height, pixels);
    }

    /// <summary>The bytes of a PNG file. Pictures of the screen have no clear places.</summary>
    public static byte[] Write(Texture texture, bool isOpaque = false)
    {
        using var picture =
            new SKBitmap(new SKImageInfo(texture.Width, texture.Height, SKColorType.Rgba8888,
            isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
        var row = texture.Width * 4;
        for (var y = 0; y < texture.Height; y++)
            texture.Pixels.AsSpan(y * row, row).CopyTo(picture.GetPixelSpan()[((texture.Height - 1 - y) * row)..]);
        using var file = picture.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }
}
