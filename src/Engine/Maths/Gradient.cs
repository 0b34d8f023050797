namespace Engine;

public record struct GradientKey(float Place, Color Color);

/// <summary>Colours along a way from 0 to 1, opacity included.</summary>
[Stored]
public sealed class Gradient
{
    /// <summary>In order of their places.</summary>
    public List<GradientKey> Keys = [];

    /// <summary>Each colour reaches up to its key, without a blend.</summary>
    public bool IsStepped;

    public Gradient() { }

    /// <summary>Evenly spread.</summary>
    public Gradient(params ReadOnlySpan<Color> colors)
    {
        for (var i = 0; i < colors.Length; i++) Keys.Add(new(colors.Length == 1 ? 0 : i / (colors.Length - 1f), colors[i]));
    }

    public Gradient(params ReadOnlySpan<(float Place, Color Color)> keys)
    {
        foreach (var (place, color) in keys) Keys.Add(new(place, color));
    }

    /// <summary>White where there are no keys.</summary>
    public Color At(float place)
    {
        if (Keys.Count == 0) return Color.White;
        var next = 0;
        while (next < Keys.Count && Keys[next].Place < place) next++;
        if (next == 0) return Keys[0].Color;
        if (next == Keys.Count) return Keys[^1].Color;
        if (IsStepped) return Keys[next].Color;
        var from = Keys[next - 1];
        var to = Keys[next];
        return Color.Lerp(from.Color, to.Color, (place - from.Place) / (to.Place - from.Place));
    }
}
