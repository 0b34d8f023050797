using Engine;
using SkiaSharp;

namespace Skin;

/// <summary>Pictures of the skin as sprites on common textures.</summary>
public static class SkinSprites
{
    /// <summary>One picture, on a texture of its own.</summary>
    /// <param name="scale">Dots for each unit of a screen 720 wide.</param>
    public static Engine.Sprite Make(string name, float scale = 2)
    {
        var picture = PictureBook.Find(name);
        using var bitmap = picture.Render(scale);
        var texture = ToTexture(bitmap);
        texture.IsRepeated = picture.Endless == Endless.Everywhere;
        return Make(picture, texture, SKRectI.Create(bitmap.Width, bitmap.Height), scale);
    }

    /// <summary>Several pictures by name, packed together so that they can be drawn together.</summary>
    public static IReadOnlyDictionary<string, Engine.Sprite> Pack(IEnumerable<string> names, float scale = 2)
    {
        var atlas = Atlas.Pack(names.Select(PictureBook.Find), scale);
        var textures = atlas.Pages.Select(ToTexture).ToArray();
        return atlas.Sprites.ToDictionary(entry => entry.Key, entry => Make(entry.Value.Picture, textures[entry.Value.Page], entry.Value.Place, scale));
    }

    /// <summary>A bitmap with the first row at the bottom, as textures have it.</summary>
    public static Texture ToTexture(SKBitmap bitmap)
    {
        var (row, pixels) = (bitmap.Width * 4, new byte[bitmap.Width * bitmap.Height * 4]);
        var source = bitmap.GetPixelSpan();
        for (var y = 0; y < bitmap.Height; y++)
            source.Slice((bitmap.Height - 1 - y) * bitmap.RowBytes, row).CopyTo(pixels.AsSpan(y * row));
        return new(bitmap.Width, bitmap.Height, pixels);
    }

    private static Engine.Sprite Make(Picture picture, Texture texture, SKRectI place, float scale)
    {
        var (over, border) = (picture.Overhang, picture.Borders);
        var overhang = new Vector4(over.Left, over.Bottom, over.Right, over.Top) * scale;
        return new(texture, new(place.Left, texture.Height - place.Bottom, place.Width, place.Height), pixelsPerUnit: 100 * scale)
        {
            Name = picture.Name,
            Overhang = overhang,
            Border = border is { } kept ? new Vector4(kept.Left, kept.Bottom, kept.Right, kept.Top) * scale + overhang : default,
        };
    }
}
