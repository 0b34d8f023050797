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
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MostPixels) return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var picture = SKBitmap.Decode(codec, info);
        if (picture is null) return null;

        // Textures begin at the bottom.
        var rows = picture.GetPixelSpan();
        var row = info.Width * info.BytesPerPixel;
        var pixels = new byte[row * info.Height];
        for (var y = 0; y < info.Height; y++) rows.Slice(y * picture.RowBytes, row).CopyTo(pixels.AsSpan((info.Height - 1 - y) * row));
        return new(info.Width, info.Height, pixels);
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
