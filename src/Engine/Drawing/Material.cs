namespace Engine;

public enum Blending
{
    /// <summary>Covers what is behind it.</summary>
    None,

    /// <summary>By opacity.</summary>
    Alpha,

    /// <summary>Light on top of what is there.</summary>
    Add,

    /// <summary>Darkens what is there.</summary>
    Multiply,
}

/// <summary>When a pixel passes, compared with what the buffer holds. Numbered as content writes them.</summary>
public enum Comparison
{
    Disabled,
    Never,
    Less,
    Equal,
    LessOrEqual,
    Greater,
    NotEqual,
    GreaterOrEqual,
    Always,
}

public enum StencilChange
{
    Keep,
    Zero,
    Replace,
}

/// <summary>What the eight stencil bits do while something is drawn.</summary>
public record struct Stencil(int Reference, Comparison Passes, StencilChange Change = StencilChange.Keep, int ReadMask = 255,
    int WriteMask = 255)
{
    public static readonly Stencil None = new(0, Comparison.Always);
}

/// <summary>How a surface looks: a shader, its values and switches, and how it meets what is already drawn.</summary>
public sealed class Material : Asset
{
    public static class Queues
    {
        public const int Background = 1000;
        public const int Solid = 2000;
        public const int Clear = 3000;
        public const int Overlay = 4000;
    }

    /// <summary>For the loader.</summary>
    public Material() { }

    public Material(string shader, Color? color = null, Texture? texture = null)
    {
        Shader = shader;
        if (color is { } tint) Color = tint;
        if (texture is not null) Texture = texture;
    }

    /// <summary>The name of a shader file, such as "lit", "sprite" or "card".</summary>
    public string Shader = "lit";

    public ValueSet Values = new();

    /// <summary>Each combination of keywords is a compiled variant of the shader. Change them with <see cref="SetKeyword"/>.</summary>
    public List<string> Keywords = [];

    /// <summary>Solid things below 2500 are drawn front to back, others back to front.</summary>
    public int Queue = Queues.Solid;

    public Blending Blending;
    public bool WritesDepth = true;
    public bool TestsDepth = true;
    public bool IsTwoSided;

    /// <summary>Writes no colours: a mask.</summary>
    public bool IsInvisible;

    public Stencil Stencil = Stencil.None;

    /// <summary>It leaves nothing in the picture itself.</summary>
    internal bool IsOnlyShadow => IsInvisible && !WritesDepth && Stencil.Change == StencilChange.Keep;

    /// <summary>Hides what is behind it, so that the order within its queue does not matter.</summary>
    public bool IsSolid => Blending == Blending.None && WritesDepth && TestsDepth && Queue < 2500;

    public Color Color
    {
        get => Values.Get("_Color", Engine.Color.White);
        set => Values.Set("_Color", value);
    }

    public Texture? Texture
    {
        get => Values.GetTexture("_MainTex");
        set => Values.Set("_MainTex", value);
    }

    public void SetKeyword(string keyword, bool on)
    {
        if (on == Keywords.Contains(keyword)) return;
        // Sorted, so that the same set is the same variant.
        List<string> changed = on ? [.. Keywords, keyword] : [.. Keywords.Where(other => other != keyword)];
        changed.Sort(string.CompareOrdinal);
        Keywords = changed;
    }
}
