/*
 * Turns the shown sprite into quads. BuildMesh settles the frame, has Cut divide each axis into
 * strips, and emits one piece for each pairing of a column with a row. Cut lays the fixed edges
 * itself and leaves what lies between them to Stretch. Strips tie sprite pixels to canvas units
 * through scale, in pixels per unit, so Shrinking must correct it before either axis is cut.
 */
namespace Engine;

public partial class Image
{
    /// <summary>A stretch of the picture, in pixels of its area, and where it goes on the canvas.</summary>
    private readonly record struct Strip(float From, float FromEnd, float To, float ToEnd);

    /// <summary>
    /// Limit for each axis, and the size of both stack buffers; Stretch has to keep its repeats
    /// within it.
    /// </summary>
    private const int MostStrips = 64;

    private Filling Filling => new(fillMethod, fillOrigin, isClockwise, fill);

    protected override void BuildMesh(MeshBuffer mesh)
    {
        var shown = ShownSprite;
        if (shown == null || shown.Texture == null)
        {
            if (kind == ImageKind.Filled) Filling.Add(mesh, Rectangle.Area, Rectangle.Area, new(0, 0, 1, 1), Color.Packed);
            else base.BuildMesh(mesh);
            return;
        }

        var frame = ShownArea;
        var scale = PixelsPerUnit;
        // A filled picture with borders is cut as a sliced one is; a simple one ignores its
        // borders and stays in one piece.
        var isCut = kind is ImageKind.Sliced or ImageKind.Tiled || shown.Border != Vector4.Zero;
        if (keepsAspect && kind is ImageKind.Simple or ImageKind.Filled) frame = Fit(frame, FrameSize(shown));
        if (kind == ImageKind.Simple) isCut = false;

        // Overhang and borders, left and right or bottom and top.
        var (over, border, size) = (shown.Overhang, shown.Border, shown.Area.Size);
        // Overhang is drawn outside the frame, so it takes no room from the edges.
        var shrink = isCut ? Shrinking(frame, border - over, scale) : 1;
        Span<Strip> columns = stackalloc Strip[MostStrips];
        Span<Strip> rows = stackalloc Strip[MostStrips];
        // More pixels to a unit make the edges smaller: at scale 1, edges of 20 + 20 in a frame 30
        // wide give 0.75, and each ends up 15 wide.
        scale /= shrink;
        columns = columns[..Cut(columns, frame.X, frame.Max.X, size.X, over.X, over.Z, border.X, border.Z, scale, isCut,
            shown.RepeatsMiddle)];
        rows = rows[..Cut(rows, frame.Y, frame.Max.Y, size.Y, over.Y, over.W, border.Y, border.W, scale, isCut, false)];

        var texel = new Vector2(1f / shown.Texture.Width, 1f / shown.Texture.Height);
        var corner = shown.Area.Min;
        for (var y = 0; y < rows.Length; y++)
            for (var x = 0; x < columns.Length; x++)
            {
                // Without any border there is no middle to leave out, so a tiled picture is then
                // drawn whole even if fillsCenter is off.
                var isMiddle = isCut && border != Vector4.Zero && x > 0 && y > 0 && x < columns.Length - 1 && y < rows.Length - 1;
                if (isMiddle && !fillsCenter) continue;
                var column = columns[x];
                var row = rows[y];
                var place = new Rect(column.To, row.To, column.ToEnd - column.To, row.ToEnd - row.To);
                if (place.Width <= 0 || place.Height <= 0) continue;
                var uv = new Rect(
                    (corner.X + column.From) * texel.X, (corner.Y + row.From) * texel.Y,
                    (column.FromEnd - column.From) * texel.X, (row.FromEnd - row.From) * texel.Y);
                if (kind == ImageKind.Filled) Filling.Add(mesh, frame, place, uv, Color.Packed);
                else mesh.AddQuad(place, uv, Color.Packed);
            }
    }

    /// <summary>The largest area of that shape inside a frame, held by the pivot.</summary>
    protected Rect Fit(Rect frame, Vector2 shape)
    {
        if (shape.X <= 0 || shape.Y <= 0) return frame;
        // The tighter axis decides: a 50 x 50 shape in a 200 x 100 frame doubles to 100 x 100, and
        // the pivot shares out the 100 left over.
        var size = shape * MathF.Min(frame.Width / shape.X, frame.Height / shape.Y);
        var corner = frame.Min + (frame.Size - size) * Rectangle.Pivot;
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>Below 1 when there is not even room for the edges.</summary>
    private static float Shrinking(Rect frame, Vector4 edges, float scale)
    {
        var across = (edges.X + edges.Z) / scale;
        var up = (edges.Y + edges.W) / scale;
        // One factor serves both axes, so corners keep their proportions. The floor keeps the
        // caller from dividing by zero when the frame has no extent.
        return MathF.Max(0.001f, MathF.Min(1, MathF.Min(across > 0 ? frame.Width / across : 1, up > 0 ? frame.Height / up : 1)));
    }

    /// <summary>Cuts the width or height of the picture into what stays and what is stretched or repeated.</summary>
    private int Cut(
        Span<Strip> strips, float start, float end, float size, float overBefore, float overAfter,
        float borderBefore, float borderAfter, float scale, bool isCut, bool repeats)
    {
        if (!isCut)
        {
            // Only the part without overhang fills the frame: 100 pixels with 10 over at each end,
            // on 0 to 160, stretch by 2 and reach from -20 to 180.
            var natural = size - overBefore - overAfter;
            var stretch = natural > 0 ? (end - start) / natural : 1;
            strips[0] = new(0, size, start - overBefore * stretch, end + overAfter * stretch);
            return 1;
        }

        var inner = start + (borderBefore - overBefore) / scale;
        var innerEnd = end - (borderAfter - overAfter) / scale;
        var count = 0;
        if (borderBefore > 0) strips[count++] = new(0, borderBefore, start - overBefore / scale, inner);
        count = Stretch(strips, count, borderBefore, size - borderAfter, inner, innerEnd, scale, repeats);
        if (borderAfter > 0) strips[count++] = new(size - borderAfter, size, innerEnd, end + overAfter / scale);
        return count;
    }

    private int Stretch(Span<Strip> strips, int count, float from, float fromEnd, float to, float toEnd, float scale, bool repeats)
    {
        var length = (fromEnd - from) / scale;
        // The last one may be cut, and an edge follows.
        var most = strips.Length - count - 2;
        // Whole stitches only: they are stretched a little instead of being cut.
        if (repeats && kind != ImageKind.Tiled && length > 0)
            length = (toEnd - to) / Math.Clamp(MathF.Round((toEnd - to) / length), 1, most);
        // One stretched strip also stands in when the repeats would not fit: after one edge most
        // is 61, which leaves room for 61 whole pieces, a cut one and the closing edge.
        if ((kind != ImageKind.Tiled && !repeats) || length <= 0 || (toEnd - to) / length > most + 0.01f)
        {
            strips[count++] = new(from, fromEnd, to, toEnd);
            return count;
        }

        // Pieces 30 long on 100 units give three whole ones and a last with share 1/3, which also
        // takes a third of the source and so is not squeezed. The tolerance avoids a sliver from
        // rounding.
        for (; to < toEnd - 0.001f; to += length)
        {
            var share = MathF.Min(1, (toEnd - to) / length);
            strips[count++] = new(from, from + (fromEnd - from) * share, to, to + length * share);
        }

        return count;
    }
}
