namespace Skin;

/// <summary>A strip that goes round the horizon, north at its seam.</summary>
internal static class Compass
{
    private const int Marks = 24;
    private const float Width = 1152, Height = 72;
    private static readonly string[] Winds = ["N", "NE", "E", "SE", "S", "SW", "W", "NW"];

    [Pictures]
    public static IEnumerable<Picture> All => [new("compass/strip", Width, Height, Paint) { Overhang = new(0), Endless = Endless.Sideways }];

    private static void Paint(SKCanvas canvas, SKRect frame)
    {
        canvas.DrawRect(frame, Night);
        for (var i = 0; i <= Marks; i++)
        {
            // The first and the last are the two halves of one.
            var (x, isWind) = (frame.Left + frame.Width * i / Marks, i % 3 == 0);
            canvas.Line(new(x, frame.Bottom), new(x, frame.Bottom - (isWind ? 18 : 11)), White.Opacity(isWind ? 1 : .5f).Line(isWind ? 4 : 3));
            if (!isWind) continue;
            var wind = Winds[i / 3 % Winds.Length];
            canvas.Write(wind, x, frame.Top + 27, new(wind.Length == 1 ? 32 : 22) { Color = wind == "N" ? Enemy : White });
        }
    }

    private static void DrawRect(this SKCanvas canvas, SKRect frame, ToyColor color) => canvas.Box(frame, 0, color);
}
