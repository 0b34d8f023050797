namespace Engine;

/// <summary>Any value from one to another, both possible: a new one for each particle. Write 2 or (1, 3).</summary>
public record struct Between(float From, float To)
{
    public static implicit operator Between(float value) => new(value, value);

    public static implicit operator Between((float From, float To) range) => new(range.From, range.To);

    public readonly float Pick(Dice dice) => From == To ? From : dice.Range(From, To);
}
