using static Skin.Shape;

namespace Skin;

/// <summary>Dark clouds that are up to something.</summary>
internal static class Storm
{
    private static readonly ToyColor Light = 0x9A8AD0, Body = 0x6F5CA8, Deep = 0x463A7C;

    /// <summary>The balls of one, from back to front.</summary>
    private static readonly (float X, float Y, float Radius)[] Balls =
        [(-82, 14, 24), (84, 14, 25), (-52, 2, 36), (54, 0, 38), (-14, -18, 46), (26, -14, 42), (-26, 18, 30), (26, 20, 31), (0, 14, 32)];

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        Picture.Centered("storm/cloud", 230, 140, PaintCloud),
        Picture.Centered("storm/bolt", 60, 96, canvas =>
        {
            var bolt = Solid("M4 -44H26L14 -12H28L-12 44L-4 4H-20Z", 6);
            canvas.Draw(bolt, ((ToyColor)0xF2971C).Line(7));
            canvas.Draw(bolt, Brush.Down(0xFFF4B0, Lemon));
        }),
    ];

    private static void PaintCloud(SKCanvas canvas)
    {
        foreach (var (x, y, radius) in Balls) canvas.Ball(x, y, radius, Light, Body, Deep);
        foreach (var side in new[] { -1, 1 })
        {
            // It means it, but is no monster.
            canvas.Draw(Line($"M{side * 36} -16L{side * 12} -7", 6), Ink);
            canvas.Draw(Oval(11, 16).At(side * 21, 4), Ink);
            canvas.Dot(side * 21 - 2, 0, 2.6f, White);
        }

        canvas.Draw(Line("M-9 24Q0 16 9 24", 5), Ink);
    }
}
