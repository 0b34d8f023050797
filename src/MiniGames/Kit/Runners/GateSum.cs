namespace Kit;

/// <summary>What a number on a gate does to another number.</summary>
/// <param name="Sign">One of + - x ÷.</param>
public readonly record struct GateSum(char Sign, int Number)
{
    public bool IsGood => Sign is '+' or 'x';

    /// <summary>It multiplies or divides.</summary>
    public bool IsFactor => Sign is 'x' or '÷';

    /// <summary>By how much a number grows; less than 0 when it shrinks.</summary>
    public float Of(float now) => Sign switch
    {
        '+' => Number,
        '-' => -Number,
        'x' => now * (Number - 1),
        _ => -(1 - 1f / Number) * now,
    };

    public override string ToString() => $"{Sign}{Number}";
}
