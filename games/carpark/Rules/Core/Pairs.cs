/*
 * Pairs of numbers for stored settings; the float pair can also draw a random value between its
 * two.
 */
namespace Curbline.Gourdle;

[Stored]
public record struct DuoInt(int firstValue, int secondValue);

[Stored]
public record struct DuoFloat(float firstValue, float secondValue)
{
    public readonly float RandomBetween() => World.Current.Dice.Range(firstValue, secondValue);
}

[Stored]
public record struct DuoDouble(double firstValue, double secondValue);
