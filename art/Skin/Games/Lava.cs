namespace Skin;

/// <summary>What one must not fall into where there is no water.</summary>
internal static class Lava
{
    private static readonly ToyColor Glow = 0xFFD45A, Hot = 0xFF8A2E, Deep = 0xC2362B;

    [Pictures]
    public static IEnumerable<Picture> All => [new("land/lava", 640, 300, (canvas, frame) =>
    {
        canvas.Draw(Backdrop.Waves(frame, 12, 7, 5), Glow);
        canvas.Draw(Backdrop.Waves(frame.Trim(top: 16), 10, 7, 4), Brush.Down(Hot, Deep));
        foreach (var (x, y, size) in new[] { (120, 90, 26), (330, 150, 40), (520, 80, 20), (590, 130, 34), (230, 220, 22), (450, 230, 30) })
            canvas.Draw(Shape.Oval(size * 2.4f, size * .7f).At(frame.Left + x, frame.Top + y), Hot.Mix(Glow, .5f));
    })];
}
