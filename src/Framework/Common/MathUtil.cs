namespace Common;

/// <summary>Tests of polygons without dents, given by their corners in order.</summary>
public static class MathUtil
{
    /// <summary>True as soon as one corner turns to the left; meant for polygons that are known to have no dents.</summary>
    public static bool IsConvexCCW(IReadOnlyList<Vector2> convex)
    {
        var count = convex.Count;
        if (count <= 2) return false;
        for (var i = 0; i < count; i++)
            if ((convex[(i + 1) % count] - convex[i]).Cross(convex[(i + count - 1) % count] - convex[i]) > 0) return true;
        return false;
    }

    /// <summary>Cuts the polygon into a fan from its first corner, and looks for the slice that the point lies in.</summary>
    /// <exception cref="ArgumentException">There are fewer than three corners.</exception>
    public static bool IsInConvex(Vector2 point, IReadOnlyList<Vector2> convex)
    {
        if (convex.Count < 3) throw new ArgumentException("Convex length must be equal or greater than 3!");
        var origin = convex[0];
        var first = convex[1] - origin;
        var last = convex[^1] - origin;
        var way = point - origin;
        var isLeftward = first.Cross(last) > 0;
        if (isLeftward == way.Cross(first) > 0 || isLeftward == way.Cross(last) < 0) return false;

        var low = 2;
        var high = convex.Count - 1;
        var end = 1;
        while (low <= high)
        {
            var middle = (low + high) / 2;
            if (isLeftward == way.Cross(convex[middle] - origin) > 0)
            {
                high = middle - 1;
                end = middle;
            }
            else low = middle + 1;
        }

        return isLeftward == (point - convex[end - 1]).Cross(convex[end] - convex[end - 1]) < 0;
    }
}
