namespace Kit;

/// <summary>Places in rings round a middle: ring r has 6 r of them.</summary>
public static class Rings
{
    /// <summary>The ring of a place and its number there, from 0 on. Place 0 is the middle, ring 0.</summary>
    public static (int Ring, int Number) Of(int place)
    {
        var ring = 0;
        var number = place;
        for (var room = 1; number >= room; room = 6 * ring)
        {
            number -= room;
            ring++;
        }

        return (ring, number);
    }

    /// <param name="spacing">From ring to ring.</param>
    /// <param name="first">The share of a step by which the first one in each ring is turned to the right from straight ahead.</param>
    public static Vector3 At(int place, float spacing, float first = 0)
    {
        var (ring, number) = Of(place);
        if (ring == 0) return Vector3.Zero;
        var (sin, cos) = MathF.SinCos((number + first) * MathF.PI / 3 / ring);
        return new Vector3(sin, 0, cos) * (ring * spacing);
    }
}
