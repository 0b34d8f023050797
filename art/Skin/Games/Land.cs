namespace Skin;

/// <summary>Ground seen from the side, for games in which things fall, roll and are drawn.</summary>
internal static class Land
{
    private const float Turf = 46;
    private static readonly ToyColor Clay = 0xE3A76F, DeepClay = 0xB4725E, Edge = 0xF2CC9C, Pebble = 0xF0C898;

    [Pictures]
    public static IEnumerable<Picture> All =>
    [
        .. from mood in Mood.All
           select new Picture($"land/{mood.Name}", 200, 240, (canvas, frame) => Paint(canvas, frame, mood)) { Borders = new(60, 90, 60, 60) },
        new("land/plain", 8, 8, (canvas, frame) => canvas.Box(frame, 0, 0xFFFFFF)),
        Picture.Centered("land/pebble", 46, 36, canvas =>
        {
            canvas.Draw(Shape.Oval(44, 32).At(0, 2), DeepClay.Mix(Pebble, .35f));
            canvas.Draw(Shape.Oval(42, 28).At(0, -1), Pebble);
        }),
    ];

    private static void Paint(SKCanvas canvas, SKRect frame, Mood mood)
    {
        var clay = In(Clay, mood);
        var deep = In(DeepClay, mood);
        var edge = In(Edge, mood);
        var body = frame.Trim(left: 9, right: 9, top: 12);
        canvas.Box(body, 34, edge);
        canvas.Box(body.Shrink(6), 28, Brush.Down(clay, deep));
        canvas.Inside(body, 34, () => canvas.Box(new(frame.Left, frame.Top, frame.Right, frame.Top + Turf + 18), 0, deep.Mix(mood.Shade, .15f)));

        var turf = new SKRect(frame.Left, frame.Top, frame.Right, frame.Top + Turf);
        canvas.Box(turf, Turf / 2, mood.GroundNear.Mix(0x2F7F5B, .25f));
        canvas.Box(turf.Trim(bottom: 10), (Turf - 10) / 2, mood.Ground.Mix(mood.GroundNear, .35f));
        canvas.Box(new(frame.Left + 20, frame.Top + 7, frame.Right - 20, frame.Top + 15), 4, mood.Ground.Lighter(.45f));
    }

    /// <summary>Earth takes on the evening.</summary>
    private static ToyColor In(ToyColor earth, Mood mood) => mood.IsDark ? earth.Mix(mood.Shade, .55f) : earth;
}
