namespace Skin;

/// <summary>The pages of a picture book, each with a texture of its own so that it can lie on paper that turns.</summary>
internal static class StoryBook
{
    private const float Width = 256, Height = 320, Margin = 18;

    private static readonly (ToyColor High, ToyColor Low, Shape Sign, string Words)[] Pages =
    [
        (0xFF8F7A, 0xFFE4A6, Icons.Sun, "Good morning"),
        (0x5BB5F5, 0xD6F2FF, Icons.Ship, "Off we go"),
        (0x6FD8FF, 0x1FA59A, Icons.Fish, "A big one"),
        (0x8ADC93, 0x3E9C5A, Icons.Tree, "Lunch break"),
        (0x7A58D1, 0x2E2145, Icons.Moon, "Good night"),
    ];

    [Pictures]
    public static IEnumerable<Picture> All => Pages.Select((page, i) => new Picture($"story/{i + 1}", Width, Height, (canvas, frame) =>
    {
        canvas.Box(frame, 0, 0xFFF6E5);
        var scene = frame.Shrink(Margin).Trim(bottom: 52);
        canvas.Box(scene, 22, Brush.Down(page.High, page.Low));
        canvas.Sign(page.Sign, scene.MidX, scene.MidY + 5, 130, Ink.Opacity(.25f));
        canvas.Sign(page.Sign, scene.MidX, scene.MidY, 130, White);
        canvas.Write(page.Words, frame.MidX, frame.Bottom - 34, new(24));
    }) { Overhang = new(0), Endless = Endless.Sideways });
}
