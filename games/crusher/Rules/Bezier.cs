/*
 * Samples quadratic and cubic curves into arrays of points. Each path method wraps its control
 * points in a function of t, and Path evaluates that function at evenly spaced t.
 */
namespace ZevireVirevav;

/// <summary>Curves through their first and last point.</summary>
public static class Bezier
{
    public const int pointCount = 15;

    public static Vector3 Bezier2(Vector3 startPos, Vector3 controlPos, Vector3 endPos, float t) =>
        (1 - t) * (1 - t) * startPos + 2 * t * (1 - t) * controlPos + t * t * endPos;

    public static Vector3 Bezier3(Vector3 startPos, Vector3 controlPos1, Vector3 controlPos2, Vector3 endPos, float t) =>
        (1 - t) * (1 - t) * (1 - t) * startPos + 3 * t * (1 - t) * (1 - t) * controlPos1 + 3 * t * t * (1 - t) * controlPos2 + t * t * t * endPos;

    /// <summary>Without the start.</summary>
    public static Vector3[] Bezier2Path(Vector3 startPos, Vector3 controlPos, Vector3 endPos) =>
        Path(t => Bezier2(startPos, controlPos, endPos, t));

    /// <inheritdoc cref="Bezier2Path"/>
    public static Vector3[] Bezier3Path(Vector3 startPos, Vector3 controlPos1, Vector3 controlPos2, Vector3 endPos) =>
        Path(t => Bezier3(startPos, controlPos1, controlPos2, endPos, t));

    /// <summary>
    /// Counting from 1 leaves out t = 0: t runs 1/15, 2/15 up to 15/15, where the result is endPos.
    /// Without the cast, integer division would give 0 until the last step.
    /// </summary>
    private static Vector3[] Path(Func<float, Vector3> at) => [.. Enumerable.Range(1, pointCount).Select(i => at(i / (float)pointCount))];
}
