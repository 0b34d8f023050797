using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>Reads pictures as files hold them: PNG, JPEG, WebP and what else the drawing library knows. Writes them as PNG.</summary>
public static class PictureFile
{
    /// <summary>Keeps a few bytes that promise a huge picture from filling the memory.</summary>
    private const long MostPixels = 1 << 26;

    /// <summary>Null when it is no picture, or far larger than any screen.</summary>
    public static Texture? Read(byte[] file)
    {
        using var codec = SKCodec.Create(new MemoryStream(file));
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels
            || Math.Max(codec.Info.Width, codec.Info.Height) > Texture.Largest) return null;
        // Photos tell which colours their camera means. What tools leave in PNG files would only make dark shades darker.
        using var colors = codec.EncodedFormat == SKEncodedImageFormat.Png ? null : SKColorSpace.CreateSrgb();
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul, colors);
        using var picture = SKBitmap.Decode(codec, info);
        return picture is null ? null : Upright(picture, codec.EncodedOrigin);
    }

    /// <summary>Phones store a picture as the camera was held, and beside it how it is to be turned.</summary>
    private static Texture Upright(SKBitmap picture, SKEncodedOrigin origin)
    {
        var (width, height, right, down) = (picture.Width, picture.Height, 1, picture.RowBytes / picture.BytesPerPixel);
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

        var stored = MemoryMarshal.Cast<byte, uint>(picture.GetPixelSpan());
        var pixels = new byte[width * height * picture.BytesPerPixel];
        var shown = MemoryMarshal.Cast<byte, uint>(pixels.AsSpan());
        // Textures begin at the bottom.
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
