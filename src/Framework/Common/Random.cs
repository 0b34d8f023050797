/*
 * Turns the draws of a RandomCore into numbers, directions, rotations and points. It keeps no
 * state of its own: each draw moves on the core that the caller passes in. So the order of the
 * draws inside a method matters as much as their number, and changing either alters the results
 * that follow from the same seed. Most shapes build on RandomUnitVector and scale its direction by
 * one more draw.
 */
namespace Zuz.Common;

/// <summary>Ranges, directions and points drawn from a generator. How many draws each takes is part of what replays rely on.</summary>
public static class Random
{
    private const float FullTurn = 6.2831855f;
    private const float Third = 0.33333334f;

    public static float Random01(RandomCore core) => core.GetFloat();

    public static float RangedRandom(RandomCore core, float min, float max)
    {
        var a = core.GetFloat();
        // The draw weighs min, so 1 gives min and 0 gives max: with 2, 10 and a draw of 0.25 the
        // result is 8.
        return a * min + (1 - a) * max;
    }

    /// <summary>From min, which is included, towards max, which is not. Equal bounds take no draw.</summary>
    public static int RangedRandom(RandomCore core, int min, int max)
    {
        if (min == max) return min;
        // Unsigned differences keep spans right that are too wide for an int. From -2 to 3 the
        // span is 5, so a draw of 13 adds 3 and gives 1. With min above max it counts down from
        // min, and max stays excluded.
        return min < max
            ? (int)((uint)min + core.Get() % ((uint)max - (uint)min))
            : (int)((uint)min - core.Get() % ((uint)min - (uint)max));
    }

    public static Vector3 RandomUnitVector(RandomCore core)
    {
        // An even height and an even angle spread the directions evenly over the sphere.
        var z = core.GetSignedFloat();
        var angle = RangedRandom(core, 0, FullTurn);
        var r = MathF.Sqrt(1 - z * z);
        return new(r * MathF.Cos(angle), r * MathF.Sin(angle), z);
    }

    public static Vector3 RandomUnitVector2(RandomCore core)
    {
        var angle = RangedRandom(core, 0, FullTurn);
        return new(MathF.Cos(angle), MathF.Sin(angle), 0);
    }

    public static Quaternion RandomQuaternion(RandomCore core)
    {
        var a = RangedRandom(core, -1f, 1f);
        var b = RangedRandom(core, -1f, 1f);
        var c = RangedRandom(core, -1f, 1f);
        var d = RangedRandom(core, -1f, 1f);
        // Scales the four draws to length 1. Turns towards the corners of the cube they come from
        // are more frequent than others; RandomQuaternionUniformDistribution avoids that.
        var k = 1 / MathF.Sqrt(a * a + b * b + c * c + d * d);
        return Upwards(new(a * k, b * k, c * k, d * k));
    }

    public static Quaternion RandomQuaternionUniformDistribution(RandomCore core)
    {
        var u = RangedRandom(core, 0f, 1f);
        var first = RangedRandom(core, 0, FullTurn);
        var second = RangedRandom(core, 0, FullTurn);
        // u divides the squared length between two pairs, (1 - u) + u = 1, so nothing has to be
        // normalized.
        var a = MathF.Sqrt(1 - u);
        var b = MathF.Sqrt(u);
        return Upwards(new(a * MathF.Sin(first), a * MathF.Cos(first), b * MathF.Sin(second), b * MathF.Cos(second)));
    }

    public static Vector3 RandomPointInsideCube(RandomCore core, Vector3 extents)
    {
        // The extents are half sizes: 2 allows -2 to 2.
        var x = RangedRandom(core, -extents.X, extents.X);
        var y = RangedRandom(core, -extents.Y, extents.Y);
        return new(x, y, RangedRandom(core, -extents.Z, extents.Z));
    }

    public static Vector3 RandomPointBetweenCubes(RandomCore core, Vector3 min, Vector3 max)
    {
        var x = Between(core, min.X, max.X);
        var y = Between(core, min.Y, max.Y);
        return new(x, y, Between(core, min.Z, max.Z));
    }

    public static Vector3 RandomPointInsideUnitSphere(RandomCore core)
    {
        var way = RandomUnitVector(core);
        // Volume grows with the cube of the radius, so the cube root spreads points evenly: a draw
        // of 0.125 gives radius 0.5, which encloses an eighth of the sphere.
        return way * MathF.Pow(Random01(core), Third);
    }

    public static Vector3 RanomPointInsideEllipsoid(RandomCore core, Vector3 extents) => extents * RandomPointInsideUnitSphere(core);

    public static Vector3 RandomPointBetweenSphere(RandomCore core, float minRadius, float maxRadius)
    {
        var way = RandomUnitVector(core);
        // A draw of 0 gives minRadius and 1 gives maxRadius; radii 1 and 3 with a draw of 0.125
        // give 2.
        return way * ((maxRadius - minRadius) * MathF.Pow(core.GetFloat(), Third) + minRadius);
    }

    public static Vector3 RandomPointBetweenEllipsoid(RandomCore core, Vector3 maxExtents, float minRange)
    {
        var way = RandomUnitVector(core);
        // minRange is taken before the cube root, so 0.125 starts at half the extents.
        return maxExtents * way * MathF.Pow(RangedRandom(core, minRange, 1f), Third);
    }

    public static Vector2 RandomPointInsideUnitCircle(RandomCore core)
    {
        var way = RandomUnitVector2(core);
        // Area grows with the square of the radius, hence the square root here.
        var r = MathF.Pow(core.GetFloat(), 0.5f);
        return new(way.X * r, way.Y * r);
    }

    /// <summary>Three weights that add up to 1.</summary>
    public static Vector3 RandomBarycentricCoord(RandomCore core)
    {
        var u = core.GetFloat();
        var v = core.GetFloat();
        // Folds the far half of the unit square back onto the triangle, so the third weight cannot
        // be negative: 0.75 and 0.5 become 0.25 and 0.5, which leaves 0.25.
        if (u + v > 1)
        {
            u = 1 - u;
            v = 1 - v;
        }

        return new(u, v, 1 - u - v);
    }

    private static float Between(RandomCore core, float min, float max)
    {
        // One draw gives both side and distance: between 2 and 5, 0.5 gives 3.5 and -0.5 gives
        // -3.5.
        var s = core.GetSignedFloat();
        var d = s * (max - min);
        return s > 0 ? min + d : d - min;
    }

    /// <summary>
    /// A quaternion and its negative are the same rotation; this picks the one whose W is not
    /// negative.
    /// </summary>
    private static Quaternion Upwards(Quaternion turn) => turn.W < 0 ? -turn : turn;
}
