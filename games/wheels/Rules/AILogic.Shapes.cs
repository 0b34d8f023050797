/*
 * Holds the shapes the rival can draw, each with a number and a rating. The table is built once
 * from small helpers: Ring closes a circle, Line takes bare corners, Leg puts seven even points on
 * a straight stretch, and Through bends a curve. All give points about the middle of the slate,
 * with z at zero.
 */
namespace ZozovevaReved;

/// <summary>What he can draw.</summary>
public sealed partial class AILogic
{
    /// <param name="fspeed">How well it rows, climbs, grips and flies.</param>
    /// <param name="Point">In units of the slate.</param>
    public sealed record Tires(int TireID, float fspeed, Vector3[] Point);

    /// <summary>The last one is his favourite, so he has it twice.</summary>
    public static readonly Tires[] dataList =
    [
        new(1, 0, Ring(215, 33)),
        new(2, 3, Line(-207, 210, -207, -200, -175, -212, 190, -212, 212, -181, 212, 219, 189, 226, -186, 226)),
        new(3, 6, Line(-305, 212, -345, 200, -345, -200, -305, -212, 305, -212, 345, -200, 345, 200, 305, 212, -305, 212)),
        new(4, 4, Line(-40, 210, -182, -170, 220, -170, -2, 195)),
        new(5, 7, Line(-223, 57, -218, 60, -187, 34, -146, 20, 228, 20)),
        new(6, 8, Through(30, 222, -161, 300, -130, 340, -30, 310, 60, 235, 107, 25, -8, -196, -112, -320, -60, -355, 62, -262, 125)),
        new(7, 7, Through(30, 224, 130, 300, 90, 316, 10, 290, -70, 220, -105, -9, 55, -187, 93, -290, 50, -310, -28, -250, -110, -163, -94)),
        new(8, 0, Ring(165, 28)),
        new(9, 8, Line(-343, 19, 346, 95, 339, -55, -327, 10)),
        new(10, 6, Through(28, -47, 209, -125, 30, -201, -148, -10, -156, 185, -150, 90, 30, -11, 211)),
        new(11, 4, Line(-216, 93, 180, 103, -155, -137, -33, 226, 187, -159, -255, 98)),
        new(12, 2, Ring(90, 14)),
        new(13, 9, Line(-297, 54, -268, 32, -226, 17, -182, 0, 182, 0, 226, 17, 268, 32, 297, 54)),
        new(14, 7, Line(-320, 60, 320, 60, 350, 40, 350, -40, 320, -60, -320, -60, -350, -40, -320, 40)),
        new(15, 5, Through(27, 0, 180, -140, 198, -271, 60, -200, -40, -230, -150, -60, -179, 60, -120, 203, -90, 130, 40, 160, 150, 5, 180)),
        new(16, 8, [.. Leg(-332, 111, -332, -123), .. Leg(-290, -130, -23, -130), .. Leg(-33, -90, -33, 116), .. Leg(10, 136, 297, 131)]),
        new(17, 6, Through(29, -153, -95, -120, 120, -40, -120, 40, 131, 130, -120, 240, 90, 100, -145, -262, -145)),
        new(18, 6, [.. Enumerable.Range(0, 33).Select(static i => At(1.2f - i * 0.38f) * (90 - i * 2.6f) + new Vector3(23, 16, 0)), new(-329, -175, 0)]),
        new(19, 7, Through(20, -33, -70, -180, -60, -254, 31, -190, 120, -86, 141, 4, 26, 337, 34)),
        new(19, 7, Through(20, -33, -70, -180, -60, -254, 31, -190, 120, -86, 141, 4, 26, 337, 34)),
    ];

    /// <summary>
    /// The last point repeats the first: 33 points make 32 steps of 11.25 degrees. It takes at
    /// least two points, as one would divide zero by zero.
    /// </summary>
    private static Vector3[] Ring(float radius, int points) => [.. Enumerable.Range(0, points).Select(i => At(i * MathF.Tau / (points - 1)) * radius)];

    /// <summary>
    /// Numbers are read in pairs of x and y. An odd count throws on the last one, and with it the
    /// setup of the whole class fails.
    /// </summary>
    private static Vector3[] Line(params float[] points) => [.. points.Chunk(2).Select(static point => new Vector3(point[0], point[1], 0))];

    /// <summary>Straight, but in the short steps of a hand.</summary>
    private static Vector3[] Leg(float x, float y, float toX, float toY) =>
        [.. Enumerable.Range(0, 7).Select(i => Vector3.Lerp(new(x, y, 0), new(toX, toY, 0), i / 6f))];

    /// <summary>A soft line through places, as a hand draws it.</summary>
    private static Vector3[] Through(int points, params float[] places)
    {
        // The count of points is free of the count of places. Dividing by points - 1 runs from 0
        // to 1, so both ends of the curve are included.
        var line = new Spline(Line(places));
        return [.. Enumerable.Range(0, points).Select(i => line.At(i / (points - 1f)))];
    }

    /// <summary>
    /// Angle zero is straight up, and growing angles go to the left: a quarter turn gives (-1, 0).
    /// The spiral in shape 18 lowers its angle, so it winds to the right while its radius shrinks
    /// from 90 to 6.8.
    /// </summary>
    private static Vector3 At(float angle) => new(-MathF.Sin(angle), MathF.Cos(angle), 0);
}
