namespace Engine;

/// <summary>All that decides where letters stand and how they look.</summary>
[Stored]
public record struct TextSettings()
{
    public static readonly TextSettings Default = new();

    public Font? Font;
    public float Size = 25;
    public LetterStyle Style;
    public TextAlignment Alignment;
    public float LineSpacing = 1;
    public bool Wraps = true;
    public bool CutsLines;
    public float LeastSize;
    public bool IsRich = true;
    public Color Color = Color.White;
    public float OutlineWidth;

    /// <summary>How much thicker it is below.</summary>
    public float OutlineDrop = 2;

    public Color OutlineColor = Color.Rgb(0x2E2145);

    /// <summary>The room for the text; the pivot's place in it is where positions count from.</summary>
    [NotStored] public Vector2 Extent;

    [NotStored] public Vector2 Pivot;

    /// <summary>Real pixels a unit: the letters are made for exactly that.</summary>
    [NotStored] public float PixelScale = 1;
}
