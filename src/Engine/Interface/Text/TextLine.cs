namespace Engine;

/// <summary>A line as it was laid out; all in units, seen from the pivot.</summary>
/// <param name="FirstSource">The place of its first character in the text.</param>
/// <param name="FirstQuad">Its first quad; one after the last is where the next line begins.</param>
/// <param name="Baseline">On which its letters stand.</param>
public readonly record struct TextLine(int FirstSource, int FirstQuad, float Left, float Width, float Baseline, float Height);

/// <summary>Belongs to four corners: top left, top right, bottom right, bottom left.</summary>
/// <param name="Source">The place of its character or tag in the text.</param>
public readonly record struct TextQuad(int Source, int Line, bool IsImage);
