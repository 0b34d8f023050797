/*
 * Turns broken rows of pieces into placed lines and then into quads that point into the atlas.
 * Place must run before Paint, which reads the baselines and left edges it stored in lines and
 * adds the index of the first quad. PaintRows walks the pieces with a pen in real pixels and
 * divides by PixelScale to return to units of the text. HandFor chooses the picture sets, kept
 * while face, size and style stay the same.
 */
using System.Runtime.InteropServices;

namespace Engine;

// Letters stand on whole pixels in height and on quarters of one in width: that is what keeps small text sharp. Large ones have one picture
// each.
public sealed partial class TextGenerator
{
    private const float LargestLetter = 400, LargestFineLetter = 48;
    private const float BoldFatness = 0.045f;

    private void Place()
    {
        lines.Clear();
        if (RunsBothWays) Spread();
        var extent = settings.Extent;
        var size = new Vector2(Widest(), Height()) * shrinking;
        Size = size;
        // Column and row of the alignment become 0, 0.5 or 1: MiddleRight is 5, so across is 2 / 2
        // = 1 and up is 1 / 2 = 0.5.
        var across = (int)settings.Alignment % 3 / 2f;
        var up = (int)settings.Alignment / 3 / 2f;
        var left = -settings.Pivot.X * extent.X;
        // Zero is the pivot and y points up. With a height of 100, pivot 0.5, text 40 high and
        // middle alignment, top is 50 - 60 * 0.5 = 20, and the text reaches down to -20.
        var top = (1 - settings.Pivot.Y) * extent.Y - (extent.Y - size.Y) * up;
        for (var i = 0; i < rows.Count; i++)
        {
            var row = rows[i];
            var height = row.Size * LineHeight * shrinking;
            // LineSpacing stretches only the distance between lines, so the first one keeps its
            // place below the top.
            var step = i == 0 ? height : height * settings.LineSpacing;
            top -= step;
            var width = row.Width * shrinking;
            // A row that starts behind the last piece has no source of its own and gets the end of
            // the text.
            var source = row.First < pieces.Count ? pieces[row.First].Source : sourceLength;
            lines.Add(new(source, 0, left + (extent.X - width) * across, width, top + height * BelowLine, step));
        }
    }

    private void Paint()
    {
        quads.Clear();
        // Quads made before the atlas began anew point to places in the old texture, so all are
        // made again. The passes end at three, since a text that fills the atlas by itself would
        // go round forever.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            var generation = glyphs.Generation;
            PaintRows();
            if (generation == glyphs.Generation) return;
            // The atlas began anew halfway through.
            quads.Clear();
        }

        PaintRows();
    }

    private void PaintRows()
    {
        var scale = settings.PixelScale;
        var all = CollectionsMarshal.AsSpan(pieces);
        var turned = CollectionsMarshal.AsSpan(spots);
        var hand = default(Hand);
        for (var i = 0; i < rows.Count; i++)
        {
            var line = lines[i] with { FirstQuad = quads.Count };
            lines[i] = line;
            var pen = line.Left * scale;
            var height = MathF.Round(line.Baseline * scale);
            for (var place = rows[i].First; place < rows[i].End; place++)
            {
                ref readonly var piece = ref all[place];
                var column = place - rows[i].First;
                if (turned.Length > 0)
                {
                    column = turned[place].Column;
                    // Where spots are given, they set the pen for each piece, and the advance
                    // added at the end of the loop has no effect.
                    pen = (line.Left + turned[place].Left * shrinking) * scale;
                }

                if (piece.Kind == PieceKind.Letter)
                {
                    if (hand.Letters is null || hand.Face != piece.Letter.Face || hand.Size != piece.Size || hand.Style != piece.Style)
                        hand = HandFor(piece);
                    // A fine pen at 10.6 gives left 10 and step 2, the picture painted half a
                    // pixel to the right; otherwise it rounds to 11 and step 0. Floor keeps the
                    // remainder from going negative left of the pivot.
                    var left = hand.IsFine ? MathF.Floor(pen) : MathF.Round(pen);
                    var step = hand.IsFine ? (int)((pen - left) * GlyphAtlas.Steps) : 0;
                    var glyph = hand.Letters!.Get(piece.Letter.Shape, step);
                    // Both pictures have the same size and offset, so the quad needs only the
                    // corner of the outline's.
                    var outline = hand.Outlines is null ? glyph : hand.Outlines.Get(piece.Letter.Shape, step);
                    var unit = hand.Unit;
                    quads.Add(new(
                        piece.Source, i, column, false, piece.Color,
                        new(left / scale + glyph.Left * unit, height / scale + glyph.Bottom * unit, glyph.Width * unit,
                            glyph.Height * unit),
                        new(glyph.X, glyph.Y, glyph.Width, glyph.Height), new(outline.X, outline.Y)));
                }
                else if (piece.Kind == PieceKind.Image)
                {
                    // An empty place: whoever knows the images puts one there.
                    var size = piece.Size * shrinking;
                    quads.Add(new(piece.Source, i, column, true, 0,
                        new(pen / scale, height / scale - size * 0.12f, piece.Advance * shrinking, size), default, default));
                }

                // The pen itself is not rounded, so errors do not add up along the line.
                pen += piece.Advance * shrinking * scale;
            }
        }
    }

    /// <summary>The pictures for all letters that look like this one.</summary>
    private Hand HandFor(in Piece piece)
    {
        var scale = settings.PixelScale;
        var size = piece.Size * shrinking * scale;
        // Larger ones are stretched instead of painted.
        var stretch = MathF.Max(1, size / LargestLetter);
        // A letter of 600 pixels is painted at 400 with stretch 1.5, and Unit makes up for it.
        size /= stretch;
        var fat = MathF.Round(size * (Fatness(piece.Size) + (piece.Style.HasFlag(LetterStyle.Bold) ? BoldFatness : 0)) * 8) / 8;
        // The pen runs along the edge with half its width outside, so the outline counts twice:
        // 1.5 pixels give 24 / 8 = 3 more thickness.
        var outline = settings.OutlineWidth > 0 ? fat + MathF.Round(settings.OutlineWidth * shrinking * scale / stretch * 16) / 8 : 0;
        var drop = outline > 0 ? MathF.Round(settings.OutlineDrop * scale / stretch) : 0;
        // Frame takes the thicker pen and Drop is set for the letter too; without them letter and
        // outline would differ in size.
        var look = new Brushwork(size, fat, MathF.Max(fat, outline), drop, false, piece.Style.HasFlag(LetterStyle.Italic));
        var isFine = size <= LargestFineLetter && !glyphs.IsCrowded;
        return new(
            piece.Letter.Face, piece.Size, piece.Style, isFine, stretch / scale, glyphs.SetOf(piece.Letter.Face, look),
            outline > 0 ? glyphs.SetOf(piece.Letter.Face, look with { Thickness = outline, IsOutline = true }) : null);
    }

    /// <param name="Unit">What a pixel of the pictures takes.</param>
    private readonly record struct Hand(int Face, float Size, LetterStyle Style, bool IsFine, float Unit, GlyphSet? Letters,
        GlyphSet? Outlines);
}
