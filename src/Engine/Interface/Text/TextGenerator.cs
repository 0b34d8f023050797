using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Lays out text: Latin and Chinese mixed, wrapped, aligned, with orders in angle brackets. Gives a quad for each letter and
/// image tag, none for white space. Keep one and use it again: it allocates only when a text is longer than all before.
/// </summary>
public sealed partial class TextGenerator
{
    private readonly GlyphAtlas glyphs;
    private readonly List<Piece> pieces = [];
    private readonly List<Row> rows = [];
    private readonly List<TextLine> lines = [];
    private readonly List<TextQuad> quads = [];
    private TextSettings settings = TextSettings.Default;
    private int sourceLength;
    private float shrinking = 1;

    /// <param name="glyphs">Without it those of the world at work.</param>
    public TextGenerator(GlyphAtlas? glyphs = null) => this.glyphs = glyphs ?? World.Current.Device.Glyphs;

    public ReadOnlySpan<TextQuad> Quads => CollectionsMarshal.AsSpan(quads);

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(lines);

    /// <summary>What the last text takes up.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The size of the letters after they were shrunk to fit.</summary>
    public float UsedSize => settings.Size * shrinking;

    public void Generate(string text, in TextSettings how)
    {
        Arrange(text, how);
        Paint();
    }

    /// <summary>
    /// What a text would take up. With wrapping lines the width of <see cref="TextSettings.Extent"/> counts, without its height.
    /// </summary>
    public Vector2 Measure(string text, in TextSettings how)
    {
        Arrange(text, how);
        return Size;
    }

    /// <summary>Four corners a quad: top left, top right, bottom right, bottom left; and four more at the end as a mark.</summary>
    public void GetVertices(List<Corner> into)
    {
        foreach (ref readonly var quad in Quads)
        {
            into.Add(quad.TopLeft);
            into.Add(quad.TopRight);
            into.Add(quad.BottomRight);
            into.Add(quad.BottomLeft);
        }

        for (var i = 0; i < 4; i++) into.Add(default);
    }

    /// <summary>Where the caret stands before a character: on the line, seen from the pivot.</summary>
    public Vector2 CaretAt(int source)
    {
        if (rows.Count == 0) return default;
        var row = rows.Count - 1;
        while (row > 0 && lines[row].FirstSource > source) row--;
        var line = lines[row];
        if (RunsBothWays) return new(line.Left + CaretIn(rows[row], source) * shrinking, line.Baseline);
        var place = lines[row].Left;
        for (var i = rows[row].First; i < rows[row].End && pieces[i].Source < source; i++) place += pieces[i].Advance * shrinking;
        return new(place, line.Baseline);
    }

    /// <summary>The character before which a caret set at that point stands.</summary>
    public int SourceAt(Vector2 point)
    {
        if (rows.Count == 0) return 0;
        var row = 0;
        while (row < rows.Count - 1 && point.Y < lines[row].Baseline - lines[row].Height * BelowLine) row++;
        var place = lines[row].Left;
        var next = RunsBothWays ? NextAt(rows[row], (point.X - place) / shrinking) : rows[row].First;
        for (; next < rows[row].End; next++)
        {
            var advance = pieces[next].Advance * shrinking;
            if (RunsBothWays || (advance != 0 && point.X < place + advance / 2) || pieces[next].Kind == PieceKind.Break)
                return pieces[next].Source;
            place += advance;
        }

        if (row == rows.Count - 1) return sourceLength;
        // Behind the last word of a wrapped line, not at the beginning of the next.
        var last = pieces[rows[row].End - 1];
        return last.Kind == PieceKind.Space ? last.Source : lines[row + 1].FirstSource;
    }

    private void Arrange(string text, in TextSettings how)
    {
        settings = how;
        sourceLength = text.Length;
        shrinking = 1;
        Read(text);
        var room = settings.Extent;
        if (settings.LeastSize > 0 && settings.LeastSize < settings.Size && room is { X: > 0, Y: > 0 }) Shrink(room);
        Break(settings.Wraps && room.X > 0 ? room.X / shrinking : float.PositiveInfinity);
        if (settings.CutsLines && room.Y > 0) CutRows(room.Y / shrinking);
        Place();
    }

    /// <summary>Finds the largest size at which all fits without breaking a word.</summary>
    private void Shrink(Vector2 room)
    {
        var fits = (int)settings.LeastSize;
        var tooLarge = (int)MathF.Ceiling(settings.Size) + 1;
        while (tooLarge - fits > 1)
        {
            var tried = (fits + tooLarge) / 2;
            var share = MathF.Min(1, tried / settings.Size);
            var isWhole = Break(settings.Wraps ? room.X / share : float.PositiveInfinity);
            if (isWhole && Widest() * share <= room.X + 0.01f && Height() * share <= room.Y + 0.01f) fits = tried;
            else tooLarge = tried;
        }

        shrinking = MathF.Min(1, fits / settings.Size);
    }

    private float Widest()
    {
        var width = 0f;
        foreach (var row in rows) width = MathF.Max(width, row.Width);
        return width;
    }

    private float Height()
    {
        var height = 0f;
        for (var i = 0; i < rows.Count; i++) height += rows[i].Size * LineHeight * (i == 0 ? 1 : settings.LineSpacing);
        return height;
    }

    private void CutRows(float room)
    {
        var height = 0f;
        for (var i = 0; i < rows.Count; i++)
        {
            height += rows[i].Size * LineHeight * (i == 0 ? 1 : settings.LineSpacing);
            if (i == 0 || height <= room + 0.01f) continue;
            rows.RemoveRange(i, rows.Count - i);
        }
    }
}
