namespace Zuz.UI;

/// <summary>Colours a graphic from top to bottom, whatever colour it has itself.</summary>
public class Gradient : TwoColors
{
    public Gradient() => (Bottom, CoversOwnColors) = (Color.Black, true);

    /// <summary>Seen when the graphic is built next.</summary>
    public Color TopColor { get => Top; set => Top = value; }
    public Color BottomColor { get => Bottom; set => Bottom = value; }
}
