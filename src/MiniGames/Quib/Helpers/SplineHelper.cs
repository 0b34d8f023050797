namespace Quib;

/// <summary>Where on a spline one is after some length. Its fractions are those of its length, so nothing needs searching.</summary>
public static class SplineHelper
{
    /// <summary>-1 for a length that it does not have.</summary>
    /// <param name="acc">How exact it should be. It always is.</param>
    public static float SplineLengthToPercent(Spline sc, float length, float acc = 0) => length < 0 || length > sc.Length ? -1 : length / sc.Length;

    /// <summary>The same from its end.</summary>
    /// <inheritdoc cref="SplineLengthToPercent"/>
    public static float SplineLengthToPercentReverse(Spline sc, float length, float acc = 0) => length < 0 || length > sc.Length ? -1 : 1 - length / sc.Length;
}
