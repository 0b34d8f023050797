/*
 * Holds small helpers that keep no state between calls: curve points, line crossings, arrays,
 * enums, dictionaries and time texts. The curve methods build on each other, as each degree blends
 * two curves of the degree below, down to a straight blend of two points. The array helpers work
 * through ref, so only the caller's own variable sees the new array. A component at the end keeps
 * its object when scenes change.
 */
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Points of curves with few control points.</summary>
public static class BezierUtils
{
    private const float SectionStep = 0.1f;

    /// <summary>
    /// Gives p0 at 0 and p1 at 1. Nothing clamps t, so values outside that range run on past the
    /// ends.
    /// </summary>
    public static Vector3 CalculateLineBezierPoint(float t, Vector3 p0, Vector3 p1) => (1 - t) * p0 + t * p1;

    /// <summary>With one point between the ends.</summary>
    public static Vector3 CalculateCubicBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2) =>
        CalculateLineBezierPoint(t, CalculateLineBezierPoint(t, p0, p1), CalculateLineBezierPoint(t, p1, p2));

    /// <summary>With two points between the ends.</summary>
    public static Vector3 CalculateThreePowerBezierPoint(float t, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) =>
        CalculateLineBezierPoint(t, CalculateCubicBezierPoint(t, p0, p1, p2), CalculateCubicBezierPoint(t, p1, p2, p3));

    /// <summary>Without the start.</summary>
    public static Vector3[] GetLineBeizerList(Vector3 startPoint, Vector3 endPoint, int segmentNum) =>
        Sample(segmentNum, t => CalculateLineBezierPoint(t, startPoint, endPoint));

    /// <inheritdoc cref="GetLineBeizerList"/>
    public static Vector3[] GetCubicBeizerList(Vector3 startPoint, Vector3 controlPoint, Vector3 endPoint, int segmentNum) =>
        Sample(segmentNum, t => CalculateCubicBezierPoint(t, startPoint, controlPoint, endPoint));

    /// <inheritdoc cref="GetLineBeizerList"/>
    public static Vector3[] GetThreePowerBeizerList(Vector3 startPoint, Vector3 controlPoint1, Vector3 controlPoint2, Vector3 endPoint, int segmentNum) =>
        Sample(segmentNum, t => CalculateThreePowerBezierPoint(t, startPoint, controlPoint1, controlPoint2, endPoint));

    public static Vector3 DeCasteljausAlgorithm(Vector3 A, Vector3 B, Vector3 C, Vector3 D, float t) => CalculateThreePowerBezierPoint(t, A, B, C, D);

    /// <summary>Eleven points, the last of which is the end.</summary>
    public static void GetBezierCurve(Vector3 A, Vector3 B, Vector3 C, Vector3 D, List<Vector3> allRopeSections)
    {
        allRopeSections.Clear();
        // Adding 0.1f ten times gives slightly more than 1, so the loop stops after ten points,
        // near 0.9. That is why the end is added separately below, and exactly.
        for (var t = 0f; t <= 1; t += SectionStep) allRopeSections.Add(DeCasteljausAlgorithm(A, B, C, D, t));
        allRopeSections.Add(D);
    }

    /// <summary>
    /// Counts from 1, which leaves out the start: a count of 4 samples at 0.25, 0.5, 0.75 and 1. A
    /// count of 0 gives an empty array, a negative one throws.
    /// </summary>
    private static Vector3[] Sample(int count, Func<float, Vector3> at) => [.. Enumerable.Range(1, count).Select(i => at(i / (float)count))];
}

public static class LineIntersection
{
    public const float kTolerance = 0.01f;

    /// <param name="checkOnInside">They must meet where both are, not only where they would if they were longer.</param>
    public static bool FindIntersection(
        float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4, bool checkOnInside, out Vector2 point, float tolerance = kTolerance)
    {
        point = Vector2.Zero;
        var isUpright = MathF.Abs(x1 - x2) < tolerance;
        var isOtherUpright = MathF.Abs(x3 - x4) < tolerance;
        // Two upright or two level lines are parallel, so they are refused before slopes are
        // compared.
        if (isUpright && isOtherUpright || MathF.Abs(y1 - y2) < tolerance && MathF.Abs(y3 - y4) < tolerance) return false;
        // For an upright line this divides by almost nothing and is useless, but floats do not
        // throw, and the branches below read only the other line's slope.
        var slope = (y2 - y1) / (x2 - x1);
        var otherSlope = (y4 - y3) / (x4 - x3);
        var rise = y1 - slope * x1;
        var otherRise = y3 - otherSlope * x3;
        Vector2 found;
        if (isUpright) found = new(x1, otherRise + otherSlope * x1);
        else if (isOtherUpright) found = new(x3, rise + slope * x3);
        else
        {
            // Sets both line equations equal. For (0, 0) to (2, 2) and (0, 2) to (2, 0) this is (0
            // - 2) / (-1 - 1) = 1, so they meet at (1, 1). Equal slopes give infinity or NaN; the
            // check below is negated because a comparison with NaN is false.
            var x = (rise - otherRise) / (otherSlope - slope);
            found = new(x, otherRise + otherSlope * x);
            // Lines side by side have no such point.
            if (!(MathF.Abs(found.Y - slope * x - rise) < tolerance)) return false;
        }

        if (checkOnInside && !(IsInsideLine(x1, y1, x2, y2, found.X, found.Y, tolerance) && IsInsideLine(x3, y3, x4, y4, found.X, found.Y, tolerance)))
            return false;
        point = found;
        return true;
    }

    public static bool FindIntersection(Vector2 point1, Vector2 point2, float x3, float y3, float x4, float y4, bool checkOnInside, out Vector2 point,
        float tolerance = kTolerance) =>
        FindIntersection(point1.X, point1.Y, point2.X, point2.Y, x3, y3, x4, y4, checkOnInside, out point, tolerance);

    /// <summary>
    /// Tests only the box around the line, widened by t. That suffices for FindIntersection, whose
    /// point already lies on both lines.
    /// </summary>
    public static bool IsInsideLine(float x1, float y1, float x2, float y2, float x, float y, float t) =>
        x >= MathF.Min(x1, x2) - t && x <= MathF.Max(x1, x2) + t && y >= MathF.Min(y1, y2) - t && y <= MathF.Max(y1, y2) + t;
}

/// <summary>Each puts a new array in the place of the old one.</summary>
public static class ArrayUtils
{
    public static void Add<T>(ref T[] values, T value) => values = [.. values, value];

    /// <param name="count">By how much the array grows.</param>
    public static void AddRange<T>(ref T[] array, int count, IEnumerable<T> values)
    {
        // New values start at the old length. There may be at most count of them, or the write
        // runs past the end; places left over keep the default value.
        var next = array.Length;
        Array.Resize(ref array, next + count);
        foreach (var value in values) array[next++] = value;
    }

    public static void RemoveAt<T>(ref T[] values, int index) => values = [.. values[..index], .. values[(index + 1)..]];

    public static void Remove<T>(ref T[] values, T value)
    {
        // Removes the first match only. Without a match the variable keeps its old array.
        if (Array.IndexOf(values, value) is >= 0 and var index) RemoveAt(ref values, index);
    }
}

public static class EnumUtils
{
    /// <summary>
    /// Counts names, so two names for one number count twice. A type that is no enum gives 0.
    /// </summary>
    public static int GetCount<T>() => typeof(T).IsEnum ? Enum.GetValues(typeof(T)).Length : 0;

    public static T[] GetValues<T>() where T : struct, Enum => Enum.GetValues<T>();

    /// <summary>
    /// Goes through text, so names and numbers both work; text that is neither throws.
    /// </summary>
    public static T Parse<T>(object value) where T : struct, Enum => Enum.Parse<T>($"{value}");

    public static bool TryParse<T>(object value, out T result) where T : struct, Enum
    {
        // TryParse also accepts numbers that no member has, such as 99 in a small enum, so
        // IsDefined has to refuse those.
        if (Enum.TryParse($"{value}", out result) && Enum.IsDefined(result)) return true;
        result = default;
        return false;
    }
}

public static class DicUtil
{
    public static UDictionary<int, List<T>> CombinePosDic<T>(List<T>[] list)
    {
        var combined = new UDictionary<int, List<T>>();
        // The position in the array becomes the key, starting at 0.
        foreach (var (i, points) in list.Index()) combined[i] = points;
        return combined;
    }
}

public static class TimeUtil
{
    /// <summary>"1: 2: 5", "1: 05" or "05". Days are left out.</summary>
    public static string ConvertSeconds(int duration)
    {
        // Hours is the part within a day: 3725 gives "1: 2: 5", 65 gives "1: 05", and 90000, which
        // is 25 hours, gives "1: 0: 0".
        var time = TimeSpan.FromSeconds(duration);
        return time.Hours > 0 ? $"{time.Hours}: {time.Minutes}: {time.Seconds}" : time.Minutes > 0 ? $"{time.Minutes}: {time.Seconds:00}"
            : $"{time.Seconds:00}";
    }
}

[Stored]
public sealed class SideList
{
    public List<Vector3> list = [];
}

/// <summary>Its object outlives the scene.</summary>
public sealed class DonDestroy : Component
{
    protected override void OnCreate() => World.Scenes.Keep(Object);
}
