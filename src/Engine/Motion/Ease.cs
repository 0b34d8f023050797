namespace Engine;

/// <summary>How a value gets from its start to its end.</summary>
public enum Ease
{
    Linear,
    QuadIn,
    QuadOut,
    QuadInOut,
    CubicIn,
    CubicOut,
    CubicInOut,
    QuartIn,
    QuartOut,
    QuartInOut,
    QuintIn,
    QuintOut,
    QuintInOut,
    SineIn,
    SineOut,
    SineInOut,
    CircIn,
    CircOut,
    CircInOut,
    ExpoIn,
    ExpoOut,
    ExpoInOut,
    ElasticIn,
    ElasticOut,
    ElasticInOut,
    BackIn,
    BackOut,
    BackInOut,
    BounceIn,
    BounceOut,
    BounceInOut,
}

/// <summary>The formulas. The progress p runs from 0 to 1; what comes out may leave that range on the way.</summary>
public static class Eases
{
    // sin(p * Swings) passes three and a quarter times, so that an elastic ease arrives at the top of a swing.
    private const float Swings = 6.5f * MathF.PI;

    private static readonly Func<float, float>[] Formulas =
    [
        p => p,
        p => p * p,
        p => -(p * (p - 2)),
        p => p < 0.5f ? 2 * p * p : -2 * p * p + 4 * p - 1,
        p => p * p * p,
        p => Cube(p - 1) + 1,
        p => p < 0.5f ? 4 * Cube(p) : 0.5f * Cube(2 * p - 2) + 1,
        p => p * p * p * p,
        p => Cube(p - 1) * (1 - p) + 1,
        p => p < 0.5f ? 8 * p * Cube(p) : -8 * (p - 1) * Cube(p - 1) + 1,
        p => p * p * Cube(p),
        p => (p - 1) * (p - 1) * Cube(p - 1) + 1,
        p => p < 0.5f ? 16 * p * p * Cube(p) : 0.5f * (2 * p - 2) * (2 * p - 2) * Cube(2 * p - 2) + 1,
        p => MathF.Sin((p - 1) * MathF.PI / 2) + 1,
        p => MathF.Sin(p * MathF.PI / 2),
        p => 0.5f * (1 - MathF.Cos(p * MathF.PI)),
        p => 1 - MathF.Sqrt(1 - p * p),
        p => MathF.Sqrt((2 - p) * p),
        p => p < 0.5f ? 0.5f * (1 - MathF.Sqrt(1 - 4 * p * p)) : 0.5f * (MathF.Sqrt(-(2 * p - 3) * (2 * p - 1)) + 1),
        p => p == 0 ? p : Power(10 * (p - 1)),
        p => p == 1 ? p : 1 - Power(-10 * p),
        p => p is 0 or 1 ? p : p < 0.5f ? 0.5f * Power(20 * p - 10) : -0.5f * Power(10 - 20 * p) + 1,
        p => MathF.Sin(Swings * p) * Power(10 * (p - 1)),
        p => MathF.Sin(-Swings * (p + 1)) * Power(-10 * p) + 1,
        p => p < 0.5f
            ? 0.5f * MathF.Sin(Swings * 2 * p) * Power(10 * (2 * p - 1))
            : 0.5f * (MathF.Sin(-Swings * (2 * p - 1 + 1)) * Power(-10 * (2 * p - 1)) + 2),
        Pull,
        p => 1 - Pull(1 - p),
        p => p < 0.5f ? 0.5f * Pull(2 * p) : 0.5f * (1 - Pull(1 - (2 * p - 1))) + 0.5f,
        p => 1 - Bounce(1 - p),
        Bounce,
        p => p < 0.5f ? 0.5f * (1 - Bounce(1 - 2 * p)) : 0.5f * Bounce(2 * p - 1) + 0.5f,
    ];

    /// <summary>The value at a progress.</summary>
    public static float At(this Ease ease, float p) => ease.Formula()(p);

    /// <summary>The same function each time. A number that names no ease is taken as linear.</summary>
    public static Func<float, float> Formula(this Ease ease) =>
        Formulas[(uint)ease < (uint)Formulas.Length ? (int)ease : 0];

    /// <summary>Draws back before it goes: 1.7 by about a tenth of the way, 3 by a quarter.</summary>
    public static Func<float, float> BackIn(float overshoot) => p => p * p * ((overshoot + 1) * p - overshoot);

    /// <summary>Shoots past the end and comes back.</summary>
    /// <inheritdoc cref="BackIn"/>
    public static Func<float, float> BackOut(float overshoot) => p => 1 - (1 - p) * (1 - p) * ((overshoot + 1) * (1 - p) - overshoot);

    private static float Cube(float x) => x * x * x;

    private static float Power(float x) => MathF.Exp(x * 0.6931472f);

    private static float Pull(float p) => p * p * p - p * MathF.Sin(p * MathF.PI);

    private static float Bounce(float p) =>
        p < 4 / 11f ? 121 * p * p / 16
        : p < 8 / 11f ? 363 / 40f * p * p - 99 / 10f * p + 17 / 5f
        : p < 0.9f ? 4356 / 361f * p * p - 35442 / 1805f * p + 16061 / 1805f
        : 54 / 5f * p * p - 513 / 25f * p + 268 / 25f;
}
