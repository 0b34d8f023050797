using System.Globalization;
using SkiaSharp;

namespace Engine;

// First the text becomes pieces of known width, then these are spread over lines.
public sealed partial class TextGenerator
{
    /// <summary>Distance of lines, as a share of the size. Capitals then stand in the middle of their line.</summary>
    internal const float LineHeight = 1.25f;

    /// <summary>The part of a line that lies below the letters' feet.</summary>
    internal const float BelowLine = 0.26f / LineHeight;

    /// <summary>Whoever writes many open brackets must not make each of them search the whole text.</summary>
    private const int LongestOrder = 200;

    /// <summary>Each end looks through what is open: of more orders than this the first ones are forgotten.</summary>
    private const int MostOpen = 1000;

    /// <summary>Larger than any screen; what is no number any more would spread to all that is laid out around it.</summary>
    private const float LargestSize = 1000;

    /// <summary>No more letters of a text are shown; each takes a hundred times its own memory.</summary>
    private const int MostPieces = 1 << 18;

    private enum PieceKind : byte
    {
        Letter,
        Space,
        Break,
        Image,
    }

    private enum Order : byte
    {
        Bold,
        Italic,
        Color,
        Size,
    }

    private readonly record struct Piece(int Source, PieceKind Kind, LetterStyle Style, Letter Letter, float Size, float Advance,
        uint Color);

    private readonly record struct Row(int First, int End, float Width, float Size);

    /// <summary>What an order has changed, to be restored at its end.</summary>
    private readonly record struct Before(Order Order, float Size, Color Color, LetterStyle Style);

    private readonly List<Before> open = [];

    private void Read(string text)
    {
        pieces.Clear();
        spots.Clear();
        open.Clear();
        var letters = glyphs.TableOf(Font.FaceOf(settings.Font));
        var size = settings.Size;
        var color = settings.Color;
        var style = settings.Style;
        var packed = color.Packed;
        var air = Air(size);
        var traits = LetterTraits.None;
        for (var i = 0; i < text.Length && pieces.Count < MostPieces; i++)
        {
            var start = i;
            int rune = text[i];
            if (rune == '<' && settings.IsRich && ReadOrder(text, ref i, ref size, ref color, ref style))
            {
                packed = color.Packed;
                air = Air(size);
                continue;
            }

            if (char.IsHighSurrogate(text[i]) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]))
                rune = char.ConvertToUtf32(text[i], text[++i]);
            if (rune is '\n' or '\r')
            {
                if (rune == '\n') pieces.Add(new(start, PieceKind.Break, style, default, size, 0, 0));
                continue;
            }

            var letter = letters[rune == '\t' ? ' ' : rune];
            traits |= letter.Traits;
            // Accents and the vowels of Thai stand on the letter before.
            var advance = letter.Advance == 0 ? 0 : letter.Advance * size * (rune == '\t' ? 4 : 1) + air;
            var kind = (letter.Traits & LetterTraits.IsSpace) != 0 ? PieceKind.Space : PieceKind.Letter;
            pieces.Add(new(start, kind, style, letter, size, advance, packed));
        }

        if ((traits & LetterTraits.RunsLeft) != 0) Turn(text, letters);
    }

    /// <summary>Fat letters need more air between them.</summary>
    private static float Air(float size) => size * (0.025f + 0.3f * Fatness(size));

    private static float Fatness(float size) => size < 30 ? 0.025f : 0.04f;

    /// <summary>How far the next letter stands.</summary>
    internal static float AdvanceOf(GlyphAtlas glyphs, SKTypeface font, int rune, float size) =>
        glyphs.TableOf(font)[rune].Advance * size + Air(size);

    /// <summary>Carries out what stands in angle brackets and moves to its end; false if it is no order.</summary>
    private bool ReadOrder(string text, ref int place, ref float size, ref Color color, ref LetterStyle style)
    {
        var length = text.AsSpan(place, Math.Min(LongestOrder, text.Length - place)).IndexOf('>');
        if (length < 2) return false;
        var order = text.AsSpan(place + 1, length - 1);
        if (order[0] == '/')
        {
            if (!TryName(order[1..], out var ended)) return false;
            for (var i = open.Count - 1; i >= 0; i--)
            {
                if (open[i].Order != ended) continue;
                size = open[i].Size;
                color = open[i].Color;
                style = open[i].Style;
                open.RemoveAt(i);
                break;
            }

            place += length;
            return true;
        }

        if (order.StartsWith("quad"))
        {
            var imageSize = Number(order, "size=", size);
            pieces.Add(new(place, PieceKind.Image, style, default, imageSize, imageSize * Number(order, "width=", 1), 0));
            place += length;
            return true;
        }

        var equals = order.IndexOf('=');
        if (!TryName(equals < 0 ? order : order[..equals], out var begun)) return false;
        var value = equals < 0 ? default : order[(equals + 1)..].Trim("\" ");
        var before = new Before(begun, size, color, style);
        switch (begun)
        {
            case Order.Bold: style |= LetterStyle.Bold; break;
            case Order.Italic: style |= LetterStyle.Italic; break;
            case Order.Color when Color.TryParse(value.ToString(), out var named): color =
                named with { A = named.A * settings.Color.A }; break;
            case Order.Size when float.TryParse(value, CultureInfo.InvariantCulture, out var number)
                && number > 0: size = MathF.Min(number, LargestSize); break;
            default: return false;
        }

        if (open.Count == MostOpen) open.RemoveAt(0);
        open.Add(before);
        place += length;
        return true;
    }

    private static bool TryName(ReadOnlySpan<char> name, out Order order)
    {
        (var isKnown, order) = name switch
        {
            "b" => (true, Order.Bold),
            "i" => (true, Order.Italic),
            "color" => (true, Order.Color),
            "size" => (true, Order.Size),
            _ => (false, default),
        };
        return isKnown;
    }

    /// <summary>A number in an image tag; with a percent sign a share of what it is otherwise.</summary>
    private static float Number(ReadOnlySpan<char> order, string name, float otherwise)
    {
        var at = order.IndexOf(name);
        if (at < 0) return otherwise;
        var value = order[(at + name.Length)..];
        var end = value.IndexOfAny(' ', '/');
        if (end >= 0) value = value[..end];
        var isShare = value.EndsWith("%");
        if (!float.TryParse(value.TrimEnd('%'), CultureInfo.InvariantCulture, out var number) || !float.IsFinite(number)) return otherwise;
        return Math.Clamp(isShare ? number / 100 * otherwise : number, -LargestSize, LargestSize);
    }

    /// <summary>Spreads the pieces over rows. False when a word had to be broken.</summary>
    private bool Break(float room)
    {
        rows.Clear();
        var isWhole = true;
        var all = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(pieces);
        var first = 0;
        var canBreakAt = 0;
        var width = 0f;
        var widthAtBreak = 0f;
        var visible = 0f;
        for (var i = 0; i < all.Length; i++)
        {
            ref readonly var piece = ref all[i];
            if (piece.Kind == PieceKind.Break)
            {
                AddRow(first, i + 1, visible);
                first = i + 1;
                canBreakAt = i + 1;
                width = 0;
                visible = 0;
                continue;
            }

            if (i > first && CanBreak(all[i - 1], piece))
            {
                canBreakAt = i;
                widthAtBreak = visible;
            }

            var end = width + piece.Advance;
            if (piece.Kind == PieceKind.Space)
            {
                width = end;
                continue;
            }

            // Spaces may stand over the edge, and so does the air after a letter.
            var edge = piece.Kind == PieceKind.Letter ? end - Air(piece.Size) : end;
            if (edge > room + 0.01f && i > first)
            {
                if (canBreakAt <= first)
                {
                    canBreakAt = i;
                    widthAtBreak = visible;
                    isWhole = false;
                }

                AddRow(first, canBreakAt, widthAtBreak);
                first = canBreakAt;
                i = canBreakAt - 1;
                width = 0;
                visible = 0;
                continue;
            }

            width = end;
            visible = edge;
        }

        AddRow(first, all.Length, visible);
        return isWhole;
    }

    private void AddRow(int first, int end, float width)
    {
        var size = 0f;
        foreach (ref readonly var piece in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(pieces)[first..end])
            size = MathF.Max(size, piece.Size);
        rows.Add(new(first, end, width, size > 0 ? size : settings.Size));
    }

    private static bool CanBreak(in Piece before, in Piece after)
    {
        if (after.Kind == PieceKind.Space || after.Advance == 0 || (before.Letter.Traits & LetterTraits.IsFirm) != 0) return false;
        if (before.Kind != PieceKind.Letter || after.Kind != PieceKind.Letter) return true;
        return ((before.Letter.Traits | after.Letter.Traits) & LetterTraits.IsWide) != 0
            && (after.Letter.Traits & LetterTraits.NeverFirst) == 0 && (before.Letter.Traits & LetterTraits.NeverLast) == 0;
    }
}
