/*
 * Turns a press and its release into a click with a squeeze or an animator trigger. OnPointerDown
 * marks the button as held, OnPointerUp decides whether the click counts, and OnClick plays the
 * way back and then runs the callback. The flags isHeld and isClickCanceled carry the state from
 * one step to the next, so the order of these calls matters.
 */
namespace Curbline.Gourdle;

/// <summary>How a button shows that it is held.</summary>
public enum AnimationType
{
    Tween,
    Animator,
}

/// <summary>A button that gives way under the finger, and acts once it has sprung back.</summary>
public abstract class BaseButton : Component, IPointerDown, IPointerUp
{
    private const float HeldScale = 0.9f, SqueezeSeconds = 0.04f, AnimatorSeconds = 0.075f;

    public bool interactable = true;
    public Color normalColor = Color.White, disabledColor = Color.White;
    public Graphic graphic = null!;
    public CanvasGroup? canvasGroup;
    public AnimationType animationType;
    public Animator? animator;
    public string pointerDownTrigger = "PointerDown", pointerUpTrigger = "PointerUp";
    public EventList onClick = new();

    private TweenCase? tween;
    private bool isHeld, isClickCanceled;

    public bool Interactable
    {
        get => interactable;
        // Recolours the graphic too, which writing the public field directly does not do.
        set
        {
            interactable = value;
            graphic.Color = value ? normalColor : disabledColor;
            if (canvasGroup != null) canvasGroup.Opacity = value ? 1 : disabledColor.A;
        }
    }

    public bool EnableAnimator
    {
        get => animator!.Enabled;
        set
        {
            Log.Info($"Enable property: {value}");
            animator!.Enabled = value;
        }
    }

    public virtual void OnPointerDown(PointerEvent eventData)
    {
        // Ends a squeeze still under way, so that two of them do not drive the same scale.
        tween?.Complete();
        if (!interactable) return;
        isHeld = true;
        if (animationType == AnimationType.Animator) animator!.Trigger(pointerDownTrigger);
        else tween = Squeeze(HeldScale, Ease.Type.QuadOut);
    }

    public virtual void OnPointerUp(PointerEvent eventData)
    {
        tween?.Complete();
        // Only a press that was accepted has a release to answer.
        if (!isHeld) return;
        isHeld = false;
        // Switched off under the finger, it still springs back.
        isClickCanceled = !interactable || eventData.Hit.Object == null || eventData.Hit.Object != eventData.PressHit.Object;
        OnClick(onClick.Raise);
    }

    /// <param name="callback">Not called when the finger had left the button.</param>
    public virtual void OnClick(Action callback)
    {
        // An empty action instead of an early return lets the way back play for a cancelled click
        // too. The flag comes from the latest OnPointerUp.
        var then = isClickCanceled ? () => { } : callback;
        if (animationType == AnimationType.Animator)
        {
            animator!.Trigger(pointerUpTrigger);
            Tween.DelayedCall(AnimatorSeconds, then);
        }
        else
        {
            tween = Squeeze(1, Ease.Type.QuadIn).OnComplete(then);
        }
    }

    /// <summary>Hidden under the finger, it hears of no release.</summary>
    protected override void OnDisable()
    {
        if (isHeld && animationType == AnimationType.Tween) tween = Squeeze(1, Ease.Type.QuadIn);
        // A release that still arrives is then dropped in OnPointerUp, so hiding a held button
        // raises no click.
        isHeld = false;
    }

    /// <summary>
    /// Unscaled time keeps the button moving while the game's clock is slowed or stopped.
    /// </summary>
    private TweenCase Squeeze(float scale, Ease.Type ease) => graphic.Transform.DOScale(scale, SqueezeSeconds, unscaledTime: true).SetEasing(ease);
}

public sealed class UXButton : BaseButton;

public sealed class UXButtonAnimator : BaseButton;
