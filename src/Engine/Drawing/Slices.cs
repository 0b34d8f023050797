/*
 * Cuts the area into columns and rows, one call of Cut for each axis, and paints a quad where each
 * row crosses each column. A slice pairs a stretch of the area with the stretch of texture shown
 * there, so the two axes are worked out apart. Both counts must be known before the painter is
 * asked for corners, since these are taken all at once.
 */
namespace Engine;

/// <summary>Fills an area with a picture whose borders keep their size: what lies between them is stretched or repeated.</summary>
internal static class Slices
{
    private const int Most = 256;

    /// <summary>A stretch of the area, and of the texture.</summary>
    private readonly record struct Slice(float From, float Length, float UvFrom, float UvLength);

    public static void Paint(Painter painter, Material material, Sprite sprite, Rect area, bool isTiled, SpriteRenderer renderer)
    {
        var uv = sprite.Uv;
        var border = sprite.Border;
        var pixels = sprite.Area.Size;
        Span<Slice> columns = stackalloc Slice[Most], rows = stackalloc Slice[Most];
        columns = columns[..Cut(columns, area.X, area.Width, uv.X, uv.Width / pixels.X, pixels.X, border.X, border.Z, sprite.PixelsPerUnit,
            isTiled)];
        rows = rows[..Cut(rows, area.Y, area.Height, uv.Y, uv.Height / pixels.Y, pixels.Y, border.Y, border.W, sprite.PixelsPerUnit,
            isTiled)];
        var corners = painter.Quads(columns.Length * rows.Length, material, sprite.Texture);
        foreach (var row in rows)
        {
            foreach (var column in columns)
            {
                renderer.Quad(
                    corners,
                    new(column.From, row.From, column.Length, row.Length),
                    new(column.UvFrom, row.UvFrom, column.UvLength, row.UvLength));
                corners = corners[4..];
            }
        }
    }

    private static int Cut(
        Span<Slice> slices, float from, float length, float uv, float uvPixel, float pixels, float low, float high, float pixelsPerUnit,
            bool isTiled)
    {
        // Borders that do not fit shrink together.
        var scale = MathF.Min(1, length * pixelsPerUnit / MathF.Max(low + high, 0.001f)) / pixelsPerUnit;
        // Borders of 10 and 10 pixels at 100 pixels per unit, in a length of 0.1, give a scale of
        // 0.005: each takes 0.05 and nothing is left between.
        var first = low * scale;
        var last = high * scale;
        var count = 0;
        var inner = length - first - last;
        var innerPixels = pixels - low - high;
        if (first > 0) slices[count++] = new(from, first, uv, low * uvPixel);
        if (inner > 0.00001f)
        {
            // Tiles grow once more than 253 would be needed, which keeps two of the slots for the
            // borders and one for a remainder from rounding.
            var step = isTiled && innerPixels > 0 ? MathF.Max(innerPixels / pixelsPerUnit, inner / (Most - 3)) : inner;
            for (var done = 0f; inner - done > step * 0.0001f; done += step)
            {
                var part = MathF.Min(step, inner - done);
                // A last tile cut short shows only its share of the picture, not a squeezed whole:
                // 2.5 steps give two full tiles and half of one.
                slices[count++] = new(from + first + done, part, uv + low * uvPixel, innerPixels * uvPixel * part / step);
            }
        }

        if (last > 0) slices[count++] = new(from + length - last, last, uv + (pixels - high) * uvPixel, high * uvPixel);
        return count;
    }
}
