/*
 * Gives interface parts, sprites, texts, sounds, materials, renderers and cameras short calls that
 * make the matching tween and hand its time, clock and tick to Run. The start value is read inside
 * the tween's constructor, so it is the value at the moment of the call. The tween comes back to
 * the caller, who can go on with OnComplete, SetEasing or Kill. Unless told otherwise it asks for
 * scaled time and the Update tick.
 */
namespace Curbline.Gourdle;

public static partial class TweenExtensions
{
    /// <summary>
    /// Only X and Y of resultValue count; Z is dropped when the place is written.
    /// </summary>
    public static TweenCase DOAnchoredPosition(this Rectangle target, Vector3 resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseRectTransformAnchoredPosition(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Rests at the place read at the call, so begin it when the Rectangle stands where it is to
    /// stay; other moves made in the meantime are overwritten.
    /// </summary>
    public static TweenCase DOAnchoredPositionShake(this Rectangle target, float magnitude, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseRectTransformShake(target, magnitude).Run(time, unscaledTime, tweenType);

    public static TweenCase DOSize(this Rectangle target, Vector2 resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseRectTransformSizeScale(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// The factor is applied once, to the size at the call: (100, 40) with 1.5 goes to (150, 60).
    /// Called again on the way, it multiplies the size reached so far.
    /// </summary>
    public static TweenCase DOSizeScale(this Rectangle target, float factor, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseRectTransformSizeScale(target, target.SizeDelta * factor).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Writes the whole colour with its opacity, so a DOFade on the same renderer at the same time
    /// works against it.
    /// </summary>
    public static TweenCase DOColor(this SpriteRenderer target, Color resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseSpriteRendererColor(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOFade(this SpriteRenderer target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseSpriteRendererFade(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOColor(this Graphic target, Color resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseImageColor(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOFade(this Graphic target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseImageFade(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOFillAmount(this Image target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseImageFill(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Which DOColor is called is settled by the declared type of the target, when the code is
    /// compiled.
    /// </summary>
    public static TweenCase DOColor(this Text target, Color resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTextColor(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOFade(this Text target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTextFade(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Moves in whole sizes. Growing evenly from 20 to 24 in one second shows 20, 21, 22 and 23 for
    /// a quarter each and 24 only at the end; shrinking from 24 to 20 shows 23 right after the
    /// start and 20 for the last quarter.
    /// </summary>
    public static TweenCase DOFontSize(this Text target, int resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTextFontSize(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOColor(this TextRenderer target, Color resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTextMeshColor(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOFade(this TextRenderer target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTextMeshFade(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOFontSize(this TextRenderer target, int resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTextMeshFontSize(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Fades the group through its one Opacity, without writing to the colours of what is in it.
    /// </summary>
    public static TweenCase DOFade(this CanvasGroup target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseCanvasGroupFade(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOVolume(this SoundSource target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseAudioSourceVolume(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// colorID names the entry in the material's Values, which is read once at the call for the
    /// start and written at each tick.
    /// </summary>
    public static TweenCase DOColor(this Material target, string colorID, Color resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseMaterialColor(target, colorID, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Starts from the X part of the entry, as that is where a single number is read from.
    /// </summary>
    public static TweenCase DoFloat(this Material target, string floatId, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseMaterialFloat(target, floatId, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Writes to the Values of the renderer, not of its material, so others with the same material
    /// keep their colour.
    /// </summary>
    public static TweenCase DOPropertyBlockColor(this Renderer target, string colorID, Color resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCasePropertyBlockColor(target, colorID, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOPropertyBlockFloat(this Renderer target, string floatID, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCasePropertyBlockFloat(target, floatID, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// resultValue is half the height in view, so pass 6 to show 12 units from bottom to top.
    /// </summary>
    public static TweenCase DOSize(this Camera target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseCameraSize(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Changes FieldOfView and does not write HalfHeight; DOSize does the opposite.
    /// </summary>
    public static TweenCase DOFieldOfView(this Camera target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseCameraFOV(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>Calls an action with both ends and the eased progress.</summary>
    public static TweenCase DOAction<V>(
        this SceneObject target, Action<V, V, float> action, V startValue, V resultValue, float time, bool unscaledTime = false,
            TweenType tweenType = TweenType.Update) =>
        new TweenCaseAction<V>(target, action, startValue, resultValue).Run(time, unscaledTime, tweenType);
}
