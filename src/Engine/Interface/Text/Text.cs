namespace Engine;

public enum TextAlignment
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}

[Flags]
public enum LetterStyle
{
    Normal = 0,
    Bold = 1,
    Italic = 2,
}

/// <summary>
/// Letters on a canvas. They are fattened, which makes any font a friendly one, and can have an outline.
/// Lets the pointer through unless told otherwise.
/// </summary>
public partial class Text : Graphic, ILayoutItem, IMember
{
    int IMember.Slot { get; set; }

    [Stored] private string content = "";
    [Stored] private TextSettings settings = TextSettings.Default;

    public Text() => CatchesPointer = false;

    public virtual string Content
    {
        get => content;
        set
        {
            value ??= "";
            if (content == value) return;
            content = value;
            Refresh();
        }
    }

    public Font? Font
    {
        get => settings.Font;
        set => Change(ref settings.Font, value);
    }

    /// <summary>Height of a line's letters in units of the canvas.</summary>
    public float Size
    {
        get => settings.Size;
        set => Change(ref settings.Size, value);
    }

    public LetterStyle Style
    {
        get => settings.Style;
        set => Change(ref settings.Style, value);
    }

    public TextAlignment Alignment
    {
        get => settings.Alignment;
        set => Change(ref settings.Alignment, value);
    }

    /// <summary>Times the usual distance of lines.</summary>
    public float LineSpacing
    {
        get => settings.LineSpacing;
        set => Change(ref settings.LineSpacing, value);
    }

    /// <summary>Whether lines end at the edge of the rectangle; else they run over it.</summary>
    public bool Wraps
    {
        get => settings.Wraps;
        set => Change(ref settings.Wraps, value);
    }

    /// <summary>Whether lines that do not fit into the height are left out.</summary>
    public bool CutsLines
    {
        get => settings.CutsLines;
        set => Change(ref settings.CutsLines, value);
    }

    /// <summary>Shrinks the letters, at most to this size, until all fits; 0 for never.</summary>
    public float LeastSize
    {
        get => settings.LeastSize;
        set => Change(ref settings.LeastSize, value);
    }

    /// <summary>Whether b, i, color, size and quad in angle brackets are orders.</summary>
    public bool IsRich
    {
        get => settings.IsRich;
        set => Change(ref settings.IsRich, value);
    }

    /// <summary>In units of the canvas; 0 for none.</summary>
    public float OutlineWidth
    {
        get => settings.OutlineWidth;
        set => Change(ref settings.OutlineWidth, value);
    }

    public Color OutlineColor
    {
        get => settings.OutlineColor;
        set => Change(ref settings.OutlineColor, value);
    }

    public TextSettings Settings
    {
        get => settings;
        set => Change(ref settings, value);
    }

    private void Change<T>(ref T place, T value)
    {
        if (EqualityComparer<T>.Default.Equals(place, value)) return;
        place = value;
        Refresh();
    }

    private void Refresh()
    {
        preferred = default;
        SetVerticesDirty();
        SetLayoutDirty();
    }
}
