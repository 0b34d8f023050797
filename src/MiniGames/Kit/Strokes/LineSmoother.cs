namespace Kit;

/// <summary><see cref="Strokes.Round"/> for rows of points that are kept as arrays. Scripts find it in the namespace of each game.</summary>
public static class LineSmoother
{
    /// <param name="outPoints">Grows when it is too short; what follows the points is left over from before.</param>
    /// <returns>How many points there are.</returns>
    public static int SmoothLine(int inputNum, Vector3[] inputPoints, float segmentSize, ref Vector3[] outPoints)
    {
        var points = SmoothLine(inputNum, inputPoints, segmentSize);
        var length = Math.Max(outPoints.Length, 1);
        while (points.Length > 0 && length <= points.Length) length *= 2;
        if (length > outPoints.Length) Array.Resize(ref outPoints, length);
        points.CopyTo(outPoints, 0);
        return points.Length;
    }

    public static Vector3[] SmoothLine(int inputNum, Vector3[] inputPoints, float segmentSize)
    {
        List<Vector3> points = [.. inputPoints.AsSpan(0, Math.Max(inputNum, 0))];
        Strokes.Round(points, segmentSize);
        return [.. points];
    }
}
