/*
 * Two lazy caches between text layout and the atlas, split into pages so that only ranges in use
 * take memory. LetterTable turns a character number into advance, shape, face and traits: the
 * atlas measures, TraitsOf classifies. GlyphSet turns such a shape and a quarter-pixel step into a
 * place in the atlas, and has the atlas paint what it lacks. New pages are zeroed, so a flag set
 * on filling tells found entries from empty ones.
 */
using System.Globalization;
using SkiaSharp;

namespace Engine;

/// <summary>The letters of a font by their number, with those that it borrows from others. Found out once each.</summary>
internal sealed class LetterTable(GlyphAtlas atlas, SKTypeface font)
{
    private const int PageSize = 256;
    private const int FirstWide = 0x2E80;
    private const string NeverFirst = "!),.:;?]}%'\"，。、！？：；）」』】》〉…”’％";
    private const string NeverLast = "([{（「『【《〈“‘";

    /// <summary>Between things that belong together, such as 5 kg.</summary>
    private const string FirmSpaces = "\u00A0\u2007\u202F";

    private readonly Letter[]?[] pages = new Letter[0x110000 / PageSize][];

    public Letter this[int rune]
    {
        get
        {
            var page = pages[rune / PageSize];
            if (page is not null && page[rune % PageSize] is var letter && letter.Traits != LetterTraits.None) return letter;
            page ??= pages[rune / PageSize] = new Letter[PageSize];
            return page[rune % PageSize] = atlas.Measure(font, rune) with { Traits = TraitsOf(rune) };
        }
    }

    private static LetterTraits TraitsOf(int rune)
    {
        var traits = LetterTraits.IsKnown;
        // Asked first, since Hebrew and Arabic presentation forms such as 0xFB1D also lie above
        // FirstWide and would count as wide.
        if (RunsLeft(rune)) traits |= LetterTraits.RunsLeft;
        else if (rune >= FirstWide) traits |= LetterTraits.IsWide;
        // The casts below would cut larger numbers to 16 bits: 0x10020 would become 0x20, a space.
        if (rune > char.MaxValue) return traits;
        if (char.IsWhiteSpace((char)rune)) traits |= LetterTraits.IsSpace;
        if (FirmSpaces.Contains((char)rune)) traits |= LetterTraits.IsFirm;
        if (NeverFirst.Contains((char)rune)) traits |= LetterTraits.NeverFirst;
        if (NeverLast.Contains((char)rune)) traits |= LetterTraits.NeverLast;
        return traits;
    }

    /// <summary>
    /// Digits and combining marks in these ranges give false. The two marks have a case of their
    /// own because their category, Format, would fail the test below.
    /// </summary>
    private static bool RunsLeft(int rune) => rune switch
    {
        // Marks that only say so.
        0x061C or 0x200F => true,
        >= 0x0590 and <= 0x08FF or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFC or >= 0x10800 and <= 0x10FFF or >= 0x1E800 and <= 0x1EFFF =>
            CharUnicodeInfo.GetUnicodeCategory(rune) is <= UnicodeCategory.OtherLetter or UnicodeCategory.OtherPunctuation
                or UnicodeCategory.DashPunctuation,
        _ => false,
    };
}

/// <summary>Pictures of letters of one face at one size and thickness.</summary>
internal sealed class GlyphSet(GlyphAtlas atlas, int face, Brushwork look)
{
    private const int PageSize = 64;

    private readonly Glyph[]?[] pages = new Glyph[(ushort.MaxValue + 1) / PageSize][];

    /// <param name="step">Quarters of a pixel to the right.</param>
    public Glyph Get(ushort shape, int step)
    {
        // Four steps of a shape lie side by side: shape 130 at step 3 is page 2, place 2 * 4 + 3 =
        // 11. A step beyond 3 would reach into the next shape.
        var place = shape % PageSize * GlyphAtlas.Steps + step;
        var page = pages[shape / PageSize];
        // Blank letters come back with IsPainted set too, so a space is not painted again at every
        // call.
        if (page is not null && page[place] is { IsPainted: true } glyph) return glyph;
        var painted = atlas.Paint(face, shape, step, look);
        (pages[shape / PageSize] ??= new Glyph[PageSize * GlyphAtlas.Steps])[place] = painted;
        return painted;
    }
}
