namespace Engine;

/// <summary>A line as it was laid out; all in units, seen from the pivot.</summary>
/// <param name="FirstSource">The place of its first character in the text.</param>
/// <param name="FirstQuad">Its first quad; one after the last is where the next line begins.</param>
/// <param name="Baseline">On which its letters stand.</param>
public readonly record struct TextLine(int FirstSource, int FirstQuad, float Left, float Width, float Baseline, float Height);

/// <summary>A letter as it was laid out, seen from the pivot, or the empty place of an image tag.</summary>
/// <param name="Source">The place of its character or tag in the text.</param>
/// <param name="Column">Its place in its line, white space counted.</param>
/// <param name="Picture">In pixels of the atlas.</param>
/// <param name="Outline">The lower left corner of its outline's picture, which is as large.</param>
public readonly record struct TextQuad(int Source, int Line, int Column, bool IsImage, uint Color, Rect Box, Rect Picture, Vector2 Outline)
{
    public Corner TopLeft => At(0, 1);
    public Corner TopRight => At(1, 1);
    public Corner BottomRight => At(1, 0);
    public Corner BottomLeft => At(0, 0);

    private Corner At(float x, float y)
    {
        var share = new Vector2(x, y);
        return new(new(Box.Min + Box.Size * share, 0), Picture.Min + Picture.Size * share, Color) { Uv2 = Outline + Picture.Size * share };
    }
}
