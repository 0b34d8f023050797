/*
 * Wraps one engine tween so that calls can be strung together: setters, Pause and Resume pass on
 * to it and return this object. The constructor first gives it linear easing and picks its clock.
 * Kill and Complete return nothing, so they end a chain.
 */
using Engine;

namespace Curbline.Gourdle;

/// <summary>The tick that moves a tween.</summary>
public enum TweenType
{
    Update,
    FixedUpdate,
    LateUpdate,
}

/// <summary>A tween as this game speaks of it: even unless told otherwise, and killed without a word.</summary>
public sealed class TweenCase
{
    private readonly Engine.Tween tween;
    private Func<float, float> easeFunction = Ease.GetFunction(Ease.Type.Linear);

    internal TweenCase(Engine.Tween tween, bool unscaledTime = false, TweenType tweenType = TweenType.Update)
    {
        this.tween = tween.Ease(easeFunction).RealTime(unscaledTime);
        if (tweenType != TweenType.Update) SetType(tweenType);
    }

    public bool isActive => tween.IsRunning;

    public bool isPaused => tween.IsPaused;

    public bool isCompleted { get; private set; }

    public TweenCase SetUnscaledMode(bool isUnscaled)
    {
        tween.RealTime(isUnscaled);
        return this;
    }

    public TweenCase SetType(TweenType tweenType)
    {
        // Cast by number, so both enums must keep their members in the same order.
        tween.In((TweenPass)tweenType);
        return this;
    }

    public TweenCase SetEasing(Ease.Type ease) => SetEasing(Ease.GetFunction(ease));

    /// <summary>
    /// Stretches progress from 0 to 1 over the curve's length: at length 2, progress 0.5 reads the
    /// curve at 1.
    /// </summary>
    public TweenCase EnableCustomEasing(Curve easingCurve) => SetEasing(p => easingCurve.At(p * easingCurve.Length));

    public TweenCase OnComplete(Action callback)
    {
        tween.OnDone(callback);
        return this;
    }

    public float Interpolate(float p) => easeFunction(p);

    public TweenCase Pause()
    {
        tween.Pause();
        return this;
    }

    public TweenCase Resume()
    {
        tween.Resume();
        return this;
    }

    public void Kill() => tween.Kill();

    /// <summary>Takes it to its end; whoever waits for that hears of it.</summary>
    public void Complete()
    {
        if (isCompleted || !isActive) return;
        // Set before Finish, so a callback run from there that calls Complete again returns at
        // once.
        isCompleted = true;
        tween.Finish();
    }

    private TweenCase SetEasing(Func<float, float> formula)
    {
        // The field and the tween get the same function, which keeps Interpolate in step with the
        // motion.
        tween.Ease(easeFunction = formula);
        return this;
    }
}
