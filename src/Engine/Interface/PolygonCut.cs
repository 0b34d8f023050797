namespace Engine;

/// <summary>A corner of something that is cut, and its place in the space of the edges.</summary>
internal readonly record struct CutPoint(FlatVertex Corner, Vector2 Place);

/// <summary>The half plane that stays: all places whose product with the normal is at least the distance.</summary>
internal readonly record struct CutLine(Vector2 Normal, float Distance)
{
    public float Inside(Vector2 place) => Vector2.Dot(place, Normal) - Distance;
}

/// <summary>Cuts convex polygons at straight lines.</summary>
internal static class PolygonCut
{
    private const float OnLine = 1e-5f;

    /// <summary>Cuts in place; each line can add one corner. Returns how many are left.</summary>
    public static int Cut(Span<CutPoint> polygon, int count, ReadOnlySpan<CutLine> lines)
    {
        Span<CutPoint> rest = stackalloc CutPoint[polygon.Length];
        foreach (var line in lines)
        {
            count = Cut(polygon[..count], rest, line);
            if (count == 0) return 0;
            rest[..count].CopyTo(polygon);
        }

        return count;
    }

    private static int Cut(ReadOnlySpan<CutPoint> polygon, Span<CutPoint> rest, CutLine line)
    {
        var count = 0;
        var before = polygon[^1];
        var insideBefore = line.Inside(before.Place);
        foreach (ref readonly var point in polygon)
        {
            var inside = line.Inside(point.Place);
            // Corners on the line stay as they are: another one beside them would be of no use.
            if (MathF.Min(inside, insideBefore) < -OnLine && MathF.Max(inside, insideBefore) > OnLine)
                rest[count++] = Between(before, point, insideBefore / (insideBefore - inside));
            if (inside >= -OnLine) rest[count++] = point;
            before = point;
            insideBefore = inside;
        }

        return count;
    }

    private static CutPoint Between(in CutPoint a, in CutPoint b, float share) => new(
        new(
            Vector3.Lerp(a.Corner.Position, b.Corner.Position, share),
            Vector2.Lerp(a.Corner.Uv, b.Corner.Uv, share),
            a.Corner.Color == b.Corner.Color ? a.Corner.Color
                : Color.Lerp(Color.Unpack(a.Corner.Color), Color.Unpack(b.Corner.Color), share).Packed),
        Vector2.Lerp(a.Place, b.Place, share));
}
