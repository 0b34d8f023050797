namespace Skin;

/// <summary>What a thumb holds to walk.</summary>
internal static class Sticks
{
    private const float Ways = 78;

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        Picture.Centered("stick/ring", 216, 216, PaintRing),
        new("stick/knob", 96, 103, (canvas, frame) => Slabs.Paint(canvas, frame, frame.Width / 2, Tone.Cream, 7)) { Overhang = new(16, 10, 16, 22) },
    ];

    /// <summary>Light enough for any ground, with an edge dark enough for bright ones.</summary>
    private static void PaintRing(SKCanvas canvas)
    {
        canvas.Dot(0, 0, 104, Ink.Opacity(.26f));
        canvas.Dot(0, 0, 100, White.Opacity(.85f).Line(5));
        canvas.Draw(Shape.Line($"M-11 {-Ways + 6}L0 {-Ways - 5}L11 {-Ways + 6}", 6).Around(4), White.Opacity(.85f));
    }
}
