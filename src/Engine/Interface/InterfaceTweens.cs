/*
 * Each method hands Tweens.Make a getter, a setter, an end value and a duration; single numbers
 * travel in X of the shared value type, positions in X and Y.
 */
namespace Engine;

/// <summary>Tweens of what lies on canvases.</summary>
public static class InterfaceTweens
{
    /// <summary>Of the anchored position.</summary>
    public static Tween SlideTo(this Rectangle target, Vector2 to, float seconds) =>
        Tweens.Make(target, static t => new(t.AnchoredPosition, 0, 0), static (t, v) => t.AnchoredPosition = new(v.X, v.Y),
            new(to, 0, 0), seconds);

    public static Tween ColorTo(this Graphic target, Color to, float seconds) =>
        Tweens.Make(target, static t => t.Color, static (t, v) => t.Color = v, to, seconds);

    public static Tween OpacityTo(this Graphic target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Opacity), static (t, v) => t.Opacity = v.X, new(to), seconds);

    public static Tween OpacityTo(this CanvasGroup target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Opacity), static (t, v) => t.Opacity = v.X, new(to), seconds);

    /// <summary>
    /// The Fill setter clamps each step to 0 to 1, so the picture never passes those ends, and
    /// marks the vertices dirty only when the value differs.
    /// </summary>
    public static Tween FillTo(this Image target, float to, float seconds) =>
        Tweens.Make(target, static t => new(t.Fill), static (t, v) => t.Fill = v.X, new(to), seconds);
}
