namespace Engine;

// Letters stand on whole pixels in height and on quarters of one in width: that is what keeps small text sharp.
public sealed partial class TextGenerator
{
    private const float LargestLetter = 400;
    private const float BoldFatness = 0.045f;

    private void Place()
    {
        lines.Clear();
        var extent = settings.Extent;
        var size = new Vector2(Widest(), Height()) * shrinking;
        Size = size;
        var (across, up) = ((int)settings.Alignment % 3 / 2f, (int)settings.Alignment / 3 / 2f);
        var left = -settings.Pivot.X * extent.X;
        var top = (1 - settings.Pivot.Y) * extent.Y - (extent.Y - size.Y) * up;
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i];
            var height = row.Size * LineHeight * shrinking;
            var step = i == 0 ? height : height * settings.LineSpacing;
            top -= step;
            var width = row.Width * shrinking;
            var source = row.First < pieces.Count ? pieces[row.First].Source : sourceLength;
            lines.Add(new(source, 0, left + (extent.X - width) * across, width, top + height * BelowLine, step));
        }
    }

    private void Paint()
    {
        quads.Clear();
        corners.Clear();
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var generation = glyphs.Generation;
            PaintRows();
            if (generation == glyphs.Generation) return;
            // The atlas began anew halfway through.
            quads.Clear();
            corners.Clear();
        }

        PaintRows();
    }

    private void PaintRows()
    {
        var scale = settings.PixelScale;
        var all = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(pieces);
        for (var i = 0; i < rows.Count; i++)
        {
            var line = lines[i] with { FirstQuad = quads.Count };
            lines[i] = line;
            var (pen, height) = (line.Left * scale, MathF.Round(line.Baseline * scale));
            foreach (ref readonly var piece in all[rows[i].First..rows[i].End])
            {
                if (piece.Kind == PieceKind.Letter) PaintLetter(piece, pen, height, i);
                else if (piece.Kind == PieceKind.Image) PaintImage(piece, pen, height, i);
                pen += piece.Advance * shrinking * scale;
            }
        }
    }

    private void PaintLetter(in Piece piece, float pen, float height, int line)
    {
        var scale = settings.PixelScale;
        var size = piece.Size * shrinking * scale;
        // Larger ones are stretched instead of painted.
        var stretch = MathF.Max(1, size / LargestLetter);
        size /= stretch;
        var left = MathF.Floor(pen);
        var fat = MathF.Round(size * (Fatness(piece.Size) + (piece.Style.HasFlag(LetterStyle.Bold) ? BoldFatness : 0)) * 8) / 8;
        var outline = settings.OutlineWidth > 0 ? fat + MathF.Round(settings.OutlineWidth * shrinking * scale / stretch * 16) / 8 : 0;
        var look = new Brushwork(
            size, (int)((pen - left) * GlyphAtlas.Steps), fat, MathF.Max(fat, outline),
            outline > 0 ? MathF.Round(settings.OutlineDrop * scale / stretch) : 0, false, piece.Style.HasFlag(LetterStyle.Italic));
        var glyph = glyphs.Paint(piece.Letter.Face, piece.Letter.Shape, look);
        var under = outline > 0 ? glyphs.Paint(piece.Letter.Face, piece.Letter.Shape, look with { Thickness = outline, IsOutline = true }) : glyph;

        var box = new Rect(
            (left + glyph.Left * stretch) / scale, (height + glyph.Bottom * stretch) / scale,
            glyph.Width * stretch / scale, glyph.Height * stretch / scale);
        Add(box, new(glyph.X, glyph.Y, glyph.Width, glyph.Height), new(under.X, under.Y), piece.Color);
        quads.Add(new(piece.Source, line, false));
    }

    /// <summary>An empty place: whoever knows the images puts one there.</summary>
    private void PaintImage(in Piece piece, float pen, float height, int line)
    {
        var scale = settings.PixelScale;
        Add(new(pen / scale, height / scale - piece.Size * shrinking * 0.12f, piece.Advance * shrinking, piece.Size * shrinking), default, default, 0);
        quads.Add(new(piece.Source, line, true));
    }

    private void Add(Rect box, Rect picture, Vector2 under, uint color)
    {
        var (min, max, size) = (box.Min, box.Max, picture.Size);
        corners.Add(new(new(min.X, max.Y, 0), new(picture.X, picture.Max.Y), color) { Uv2 = under with { Y = under.Y + size.Y } });
        corners.Add(new(new(max, 0), picture.Max, color) { Uv2 = under + size });
        corners.Add(new(new(max.X, min.Y, 0), new(picture.Max.X, picture.Y), color) { Uv2 = under with { X = under.X + size.X } });
        corners.Add(new(new(min, 0), picture.Min, color) { Uv2 = under });
    }
}
