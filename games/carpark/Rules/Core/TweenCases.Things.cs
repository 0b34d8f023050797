/*
 * Binds the shared number, vector and colour tweens to single properties of interface, sprite,
 * text, sound, camera, material and renderer things. Each class hands its base a way to read the
 * property and a way to write it; the base reads once, in the constructor, so the start is the
 * value at creation and not at StartTween. From then on each tick writes a value blended from the
 * start and resultValue, and the end writes resultValue through the same writer.
 */
namespace Curbline.Gourdle;

/// <summary>
/// The place has two parts but the shared vector tween works with three, so a zero Z is added on
/// reading and Z is dropped on writing; the Z of resultValue has no effect.
/// </summary>
public sealed class TweenCaseRectTransformAnchoredPosition(Rectangle tweenObject, Vector3 resultValue)
    : TweenCaseVector<Rectangle>(tweenObject, static t => new(t.AnchoredPosition, 0), static (t, v) => t.AnchoredPosition = new(v.X, v.Y), resultValue);

/// <summary>
/// resultValue is the size itself, not a factor; DOSizeScale does its multiplying before it comes
/// here.
/// </summary>
public sealed class TweenCaseRectTransformSizeScale(Rectangle tweenObject, Vector2 resultValue)
    : TweenCaseVector<Rectangle>(tweenObject, static t => new(t.SizeDelta, 0), static (t, v) => t.SizeDelta = new(v.X, v.Y), new(resultValue, 0));

public sealed class TweenCaseSpriteRendererColor(SpriteRenderer tweenObject, Color resultValue)
    : TweenCasePaint<SpriteRenderer>(tweenObject, static t => t.Color, static (t, v) => t.Color = v, resultValue);

/// <summary>
/// Fetches the colour anew at each write and gives it only a new opacity, so a tint changed by
/// other code in the meantime is kept.
/// </summary>
public sealed class TweenCaseSpriteRendererFade(SpriteRenderer tweenObject, float resultValue)
    : TweenCaseNumber<SpriteRenderer>(tweenObject, static t => t.Color.A, static (t, v) => t.Color = t.Color.Fade(v), resultValue);

public sealed class TweenCaseImageColor(Graphic tweenObject, Color resultValue)
    : TweenCasePaint<Graphic>(tweenObject, static t => t.Color, static (t, v) => t.Color = v, resultValue);

/// <summary>
/// Goes through Opacity, not through Color as the sprite fade does.
/// </summary>
public sealed class TweenCaseImageFade(Graphic tweenObject, float resultValue)
    : TweenCaseNumber<Graphic>(tweenObject, static t => t.Opacity, static (t, v) => t.Opacity = v, resultValue);

public sealed class TweenCaseImageFill(Image tweenObject, float resultValue)
    : TweenCaseNumber<Image>(tweenObject, static t => t.Fill, static (t, v) => t.Fill = v, resultValue);

public sealed class TweenCaseTextColor(Text tweenObject, Color resultValue)
    : TweenCasePaint<Text>(tweenObject, static t => t.Color, static (t, v) => t.Color = v, resultValue);

public sealed class TweenCaseTextFade(Text tweenObject, float resultValue)
    : TweenCaseNumber<Text>(tweenObject, static t => t.Opacity, static (t, v) => t.Opacity = v, resultValue);

/// <summary>
/// Only whole sizes are written, cut toward zero: from 10 to 13 the halfway 11.5 shows as 11. The
/// end passes through the same cut, so a resultValue of 12.7 rests at 12.
/// </summary>
public sealed class TweenCaseTextFontSize(Text tweenObject, float resultValue)
    : TweenCaseNumber<Text>(tweenObject, static t => t.Size, static (t, v) => t.Size = MathF.Truncate(v), resultValue);

public sealed class TweenCaseTextMeshColor(TextRenderer tweenObject, Color resultValue)
    : TweenCasePaint<TextRenderer>(tweenObject, static t => t.Color, static (t, v) => t.Color = v, resultValue);

public sealed class TweenCaseTextMeshFade(TextRenderer tweenObject, float resultValue)
    : TweenCaseNumber<TextRenderer>(tweenObject, static t => t.Color.A, static (t, v) => t.Color = t.Color.Fade(v), resultValue);

public sealed class TweenCaseTextMeshFontSize(TextRenderer tweenObject, float resultValue)
    : TweenCaseNumber<TextRenderer>(tweenObject, static t => t.Settings.Size, static (t, v) => t.Settings.Size = MathF.Truncate(v), resultValue);

public sealed class TweenCaseCanvasGroupFade(CanvasGroup tweenObject, float resultValue)
    : TweenCaseNumber<CanvasGroup>(tweenObject, static t => t.Opacity, static (t, v) => t.Opacity = v, resultValue);

public sealed class TweenCaseAudioSourceVolume(SoundSource tweenObject, float resultValue)
    : TweenCaseNumber<SoundSource>(tweenObject, static t => t.Volume, static (t, v) => t.Volume = v, resultValue);

/// <summary>
/// Works on half of the height in view: a resultValue of 5 ends with 10 units from bottom to top.
/// </summary>
public sealed class TweenCaseCameraSize(Camera tweenObject, float resultValue)
    : TweenCaseNumber<Camera>(tweenObject, static t => t.HalfHeight, static (t, v) => t.HalfHeight = v, resultValue);

public sealed class TweenCaseCameraFOV(Camera tweenObject, float resultValue)
    : TweenCaseNumber<Camera>(tweenObject, static t => t.FieldOfView, static (t, v) => t.FieldOfView = v, resultValue);

/// <summary>Changes it for all who share the material.</summary>
public sealed class TweenCaseMaterialColor(Material tweenObject, string id, Color resultValue)
    : TweenCasePaint<Material>(tweenObject, t => t.Values.Get(id), (t, v) => t.Values.Set(id, v), resultValue);

/// <inheritdoc cref="TweenCaseMaterialColor"/>
public sealed class TweenCaseMaterialFloat(Material tweenObject, string id, float resultValue)
    : TweenCaseNumber<Material>(tweenObject, t => t.Values.Get(id).X, (t, v) => t.Values.Set(id, v), resultValue);

/// <summary>Changes it for this renderer alone.</summary>
public sealed class TweenCasePropertyBlockColor(Renderer tweenObject, string id, Color resultValue)
    : TweenCasePaint<Renderer>(tweenObject, t => t.Values.Get(id), (t, v) => t.Values.Set(id, v), resultValue);

/// <inheritdoc cref="TweenCasePropertyBlockColor"/>
public sealed class TweenCasePropertyBlockFloat(Renderer tweenObject, string id, float resultValue)
    : TweenCaseNumber<Renderer>(tweenObject, t => t.Values.Get(id).X, (t, v) => t.Values.Set(id, v), resultValue);
