namespace Quib;

/// <summary>Where on a spline one is after some length. Its fractions are those of its length, so nothing needs searching.</summary>
public static class SplineHelper
{
    /// <summary>-1 for a length that it does not have.</summary>
    public static float SplineLengthToPercent(Spline sc, float length) => length < 0 || length > sc.Length ? -1 : length / sc.Length;

    /// <summary>The same from its end.</summary>
    public static float SplineLengthToPercentReverse(Spline sc, float length) => length < 0 || length > sc.Length ? -1 : 1 - length / sc.Length;
}
