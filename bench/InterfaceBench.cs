/*
 * Compares laying out 10,000 mixed Latin and Chinese characters with a minimal loop of two
 * dictionary look-ups for each character. The dictionaries are filled before anything is timed, so
 * the other side pays only for finding entries. The limit of 3 leaves room for what layout does
 * beyond that.
 */
using System.Text;

namespace Bench;

[Area("interface")]
public static class InterfaceBench
{
    private readonly record struct Letter(int Face, int Shape);

    private readonly record struct Picture(Letter Letter, int Size, int Step, float Outline);

    /// <summary>Against nothing but finding each character's letter, and the letter's picture.</summary>
    public static IEnumerable<Measure> LayingOutText()
    {
        const int length = 10_000;
        var line = "The captain brought a bigger one. 我带了个更大的，大家快来看看吧。 ";
        var text = new StringBuilder();
        while (text.Length < length) text.Append(line);
        var mixed = text.ToString(0, length);

        var generator = new TextGenerator(new GlyphAtlas());
        var settings = TextSettings.Default with { Extent = new(680, 0) };
        var letters = new Dictionary<int, Letter>();
        var pictures = new Dictionary<Picture, Rect>();
        var found = 0f;
        foreach (var character in mixed)
        {
            letters[character] = new(character > 255 ? 1 : 0, character);
            // Four steps for each letter, because the loop below asks for i & 3; a missing one
            // would throw there.
            for (var step = 0; step < 4; step++) pictures[new(letters[character], 25, step, 0)] = new(character, step, 1, 1);
        }

        yield return new("10,000 characters laid out", () => generator.Generate(mixed, settings), "glyph look-ups alone", () =>
        {
            for (var i = 0; i < mixed.Length; i++) found += pictures[new(letters[mixed[i]], 25, i & 3, 0)].X;
        }, 3);
    }
}
