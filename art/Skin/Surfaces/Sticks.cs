namespace Skin;

/// <summary>What a thumb holds to walk, and what one aims with.</summary>
internal static class Sticks
{
    private const float Ways = 78;

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        Picture.Centered("stick/ring", 216, 216, PaintRing),
        Picture.Centered("aim/dot", 10, 10, canvas => Edged(canvas, Shape.Dot(5))),
        Picture.Centered("aim/piece", 8, 28, canvas => Edged(canvas, Shape.Box(8, 28, 4))),
        new("stick/knob", 96, 103, (canvas, frame) => Slabs.Paint(canvas, frame, frame.Width / 2, Tone.Cream, 7)) { Overhang = new(16, 10, 16, 22) },
    ];

    /// <summary>Light enough for any ground, with an edge dark enough for bright ones.</summary>
    private static void PaintRing(SKCanvas canvas)
    {
        canvas.Dot(0, 0, 104, Ink.Opacity(.26f));
        canvas.Dot(0, 0, 100, White.Opacity(.85f).Line(5));
        canvas.Draw(Shape.Line($"M-11 {-Ways + 6}L0 {-Ways - 5}L11 {-Ways + 6}", 6).Around(4), White.Opacity(.85f));
    }

    /// <summary>Seen on bright and on dark.</summary>
    private static void Edged(SKCanvas canvas, Shape shape)
    {
        canvas.Draw(shape, Ink.Opacity(.5f).Thick(4));
        canvas.Draw(shape, White);
    }
}
