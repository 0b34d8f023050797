/*
 * Starts engine tweens on transforms, interface parts, sounds, renderers and cameras, and hands
 * each back as a TweenCase. The engine method chosen decides what moves; the TweenCase constructor
 * then sets linear easing and the normal clock, so a caller who wants something else chains
 * SetEasing or SetUnscaledMode afterwards. DOPushScale differs in that it wraps a sequence of two
 * scalings: each has its own easing from the arguments, while calls on the returned TweenCase go
 * to the sequence.
 */
using Engine;

namespace Curbline.Gourdle;

/// <summary>What this game's code calls to move things.</summary>
public static class TweenExtensions
{
    public static TweenCase DOMove(this Transform target, Vector3 resultValue, float time) => new(target.MoveTo(resultValue, time));

    /// <summary>
    /// Measured from the parent, unlike DOMove, so the target still follows a parent that moves
    /// meanwhile.
    /// </summary>
    public static TweenCase DOLocalMove(this Transform target, Vector3 resultValue, float time) => new(target.LocalMoveTo(resultValue, time));

    public static TweenCase DORotate(this Transform target, Quaternion resultValue, float time) => new(target.TurnTo(resultValue, time));

    public static TweenCase DOLocalRotate(this Transform target, Quaternion resultValue, float time) => new(target.LocalTurnTo(resultValue, time));

    public static TweenCase DOScale(this Transform target, Vector3 resultValue, float time) => new(target.ScaleTo(resultValue, time));

    public static TweenCase DOScale(this Transform target, float resultValue, float time) => new(target.ScaleTo(resultValue, time));

    /// <summary>To a first size and from there to a second one.</summary>
    public static TweenCase DOPushScale(
        this Transform target, float firstScale, float secondScale, float firstScaleTime, float secondScaleTime,
        Ease.Type firstScaleEasing = Ease.Type.Linear, Ease.Type secondScaleEasing = Ease.Type.Linear) =>
        new(target.Sequence()
            .Append(target.ScaleTo(firstScale, firstScaleTime).Ease(Ease.GetFunction(firstScaleEasing)))
            .Append(target.ScaleTo(secondScale, secondScaleTime).Ease(Ease.GetFunction(secondScaleEasing))));

    /// <summary>
    /// Takes a Vector3 but uses only X and Y: (3, 4, 5) slides to (3, 4).
    /// </summary>
    public static TweenCase DOAnchoredPosition(this Rectangle target, Vector3 resultValue, float time) =>
        new(target.SlideTo(new(resultValue.X, resultValue.Y), time));

    public static TweenCase DOSize(this Rectangle target, Vector2 resultValue, float time) => new(target.SizeTo(resultValue, time));

    public static TweenCase DOColor(this Graphic target, Color resultValue, float time) => new(target.ColorTo(resultValue, time));

    public static TweenCase DOFade(this Graphic target, float resultValue, float time) => new(target.OpacityTo(resultValue, time));

    /// <summary>
    /// Shares its name with the Graphic version; the type of the target decides which one is
    /// called.
    /// </summary>
    public static TweenCase DOFade(this CanvasGroup target, float resultValue, float time) => new(target.OpacityTo(resultValue, time));

    public static TweenCase DOFillAmount(this Image target, float resultValue, float time) => new(target.FillTo(resultValue, time));

    public static TweenCase DOVolume(this SoundSource target, float resultValue, float time) => new(target.VolumeTo(resultValue, time));

    /// <summary>
    /// The property is picked by its name, and the type of resultValue selects the number or the
    /// colour overload of ValueTo.
    /// </summary>
    public static TweenCase DOPropertyBlockFloat(this Renderer target, string floatId, float resultValue, float time) =>
        new(target.ValueTo(floatId, resultValue, time));

    public static TweenCase DOPropertyBlockColor(this Renderer target, string colorId, Color resultValue, float time) =>
        new(target.ValueTo(colorId, resultValue, time));

    public static TweenCase DOFieldOfView(this Camera target, float resultValue, float time) => new(target.FieldOfViewTo(resultValue, time));
}
