using Skin;
using SkiaSharp;

namespace ContentBuilder;

/// <summary>The painted pictures: most share the pages of an atlas, endless ones have a texture of their own.</summary>
internal static class PictureShelves
{
    /// <summary>Dots for each unit of the 720 wide screen: sharp on large windows, and never more than halved on small ones.</summary>
    private const float Scale = 1.5f;

    /// <summary>With everything that paints. What stands on a ground doesn't.</summary>
    private static readonly Code Maker = new(
    [
        typeof(PictureShelves), .. PictureBook.Sources.Select(source => source.GetMethod!),
            .. Scenery.All.Select(place => place.GetType().GetConstructors()[0]),
    ]);

    public static readonly Shelf Skin = new("skin", new Batch(() => Maker.Key, () =>
    {
        var atlas = Atlas.Pack(PictureBook.All, Scale);
        var pages = atlas.Pages.Select(Convert).ToArray();
        for (var i = 0; i < pages.Length; i++) Shelf.Shared[pages[i]] = pages[i].Name = $"skin/page {i + 1}";
        return
        [
            .. pages.Select(page => new Item(page.Name, () => page)),
            .. atlas.Sprites.Values.Select(sprite => new Item($"skin/{sprite.Picture.Name}", () => Convert(sprite.Picture, pages[sprite.Page], sprite.Place))),
            .. PictureBook.All.Where(picture => picture.Endless != Endless.No).SelectMany(Apart),
        ];
    }));

    /// <summary>Many games name several grounds and show one. Only of that one are the pixels read.</summary>
    private static Item[] Apart(Picture picture)
    {
        var path = $"skin/{picture.Name}";
        var made = new Lazy<(Engine.Sprite Sprite, TextAsset Pixels)>(() =>
        {
            var sprite = Convert(picture);
            return (sprite, sprite.Texture!.PartFromPixels(path));
        });
        return [new(path, () => made.Value.Sprite), new(path + " pixels", () => made.Value.Pixels)];
    }

    public static Texture Convert(SKBitmap bitmap)
    {
        // Skia begins at the top, textures at the bottom.
        var (row, pixels) = (bitmap.Width * 4, new byte[bitmap.Width * bitmap.Height * 4]);
        for (var y = 0; y < bitmap.Height; y++)
            bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, row).CopyTo(pixels.AsSpan((bitmap.Height - 1 - y) * row));
        return new(bitmap.Width, bitmap.Height, pixels);
    }

    private static Engine.Sprite Convert(Picture picture)
    {
        // They fill screens, and are soft by nature.
        using var bitmap = picture.Render(1);
        var texture = Convert(bitmap);
        texture.IsRepeated = true;
        var sprite = new Engine.Sprite(texture) { Name = picture.Name };
        // What goes on only sideways must not mix its upper edge with its lower one.
        if (picture.Endless == Endless.Sideways) sprite.Area = new(0, 0.5f, texture.Width, texture.Height - 1);
        return sprite;
    }

    private static Engine.Sprite Convert(Picture picture, Texture page, SKRectI place)
    {
        var over = picture.Overhang;
        var borders = picture.Borders ?? default;
        return new(page, new(place.Left, page.Height - place.Bottom, place.Width, place.Height), pixelsPerUnit: 100 * Scale)
        {
            Name = picture.Name,
            Overhang = Sides(over),
            Border = picture.Borders == null
                ? default
                : Sides(new(over.Left + borders.Left, over.Top + borders.Top, over.Right + borders.Right, over.Bottom + borders.Bottom)),
            Padding = Sides(picture.Padding),
            RepeatsMiddle = picture.RepeatsMiddle,
        };
    }

    private static Vector4 Sides(Edges edges) => new Vector4(edges.Left, edges.Bottom, edges.Right, edges.Top) * Scale;
}
