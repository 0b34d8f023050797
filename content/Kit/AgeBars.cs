/*
 * Builds the age pill on a screen and adds a bar component of the caller's type, handing it the
 * pill's label and rectangle.
 */
using Brisk;

namespace Content;

internal static class AgeBars
{
    /// <summary>The pill that tells the age of a crowd.</summary>
    public static void AgeBar<T>(this Widgets widgets, SceneObject screen) where T : HeadBar
    {
        var pill = widgets.Show(screen.Transform, "pill/night", "Age");
        pill.Rectangle.Pin(0, 0).Put(360, 640, 150, 52);
        widgets.Icon(pill.Transform, "hourglass", 28, Color.White).Rectangle.At(16, 12, 28, 28);
        var bar = screen.Add<T>();
        bar.YearsText = widgets.Label(pill.Transform, "0", 28, Color.White, TextAlignment.MiddleCenter);
        // Starts at 44, where the icon ends: 16 + 28.
        bar.YearsText.Rectangle.Fill(44, 0, 12, 0);
        bar.Root = pill.Rectangle;
    }
}
