using Quib;

namespace DiviveZeri.Dezi;

/// <summary>Chooses the colours of a level.</summary>
public sealed class DeziColorMgr : QuibMonoSingleton<DeziColorMgr>
{
    public List<DeziColorPair> colorPairs = [];

    /// <summary>The same colour, or one further round the circle of colours, as a faint glow.</summary>
    public static Color ColorToEmission(Color c, float hueOffset)
    {
        var (hue, saturation, value) = c.ToHsv();
        return Color.FromHsv(Maths.Repeat(hue + hueOffset, 1), saturation / 3, value / 3);
    }

    /// <summary>Any for levels below 1; one beyond the list always gets the same.</summary>
    public DeziColorPair GetColorPair(int index) =>
        index < 1 ? World.Dice.Pick(colorPairs) : index < colorPairs.Count ? colorPairs[index] : new Dice((ulong)index).Pick(colorPairs);

    [Stored]
    public record struct DeziColorPair(Color groundColor, Color wallHitColor, Color ballColor, Color lightColor);
}
