namespace Curbline.Gourdle;

/// <summary>The tick that moves a tween.</summary>
public enum TweenType
{
    Update,
    FixedUpdate,
    LateUpdate,
}

/// <summary>
/// A tween as this game speaks of it: made, set up, started; even unless told otherwise, and killed without a word. The engine's own
/// tweens move its progress. It ends with its object.
/// </summary>
public abstract class TweenCase
{
    private readonly SceneObject? parentObject;
    private float delay;
    private bool isUnscaled;
    private bool isPaused;
    private bool isInvoking;
    private TweenType tweenType;
    private Func<float, float> easeFunction = Ease.GetFunction(Ease.Type.Linear);
    private Action? onCompleteCallback;
    private Engine.Tween? progress;

    protected TweenCase(SceneObject? parentObject = null) => this.parentObject = parentObject;

    public bool isActive => progress is { IsRunning: true };

    public bool isCompleted { get; private set; }

    public bool IsPaused => isPaused;

    /// <summary>From 0 to 1, before any ease.</summary>
    public float state { get; private set; }

    /// <param name="newDelay">How many seconds it takes. On its way it goes on at the new pace.</param>
    public TweenCase SetTime(float newDelay)
    {
        delay = newDelay;
        if (progress is not null) progress.Speed = newDelay > 0 ? progress.Length / newDelay : float.PositiveInfinity;
        return this;
    }

    public TweenCase SetUnscaledMode(bool isUnscaled)
    {
        this.isUnscaled = isUnscaled;
        progress?.RealTime(isUnscaled);
        return this;
    }

    public TweenCase SetType(TweenType tweenType)
    {
        this.tweenType = tweenType;
        progress?.In((TweenPass)tweenType);
        return this;
    }

    public TweenCase SetEasing(Ease.Type ease)
    {
        easeFunction = Ease.GetFunction(ease);
        return this;
    }

    public TweenCase EnableCustomEasing(Curve easingCurve)
    {
        easeFunction = p => easingCurve.At(p * easingCurve.Length);
        return this;
    }

    public TweenCase OnComplete(Action callback)
    {
        onCompleteCallback += callback;
        return this;
    }

    public virtual TweenCase StartTween()
    {
        if (progress is not null) return this;
        progress = parentObject == null ? World.Current.Count(0, 1, delay, Show) : parentObject.Transform.Count(0, 1, delay, Show);
        progress.Ease(Engine.Ease.Linear).RealTime(isUnscaled).OnDone(() => onCompleteCallback.Tell());
        if (tweenType != TweenType.Update) progress.In((TweenPass)tweenType);
        if (isPaused) progress.Pause();
        Tween.AddTween(this, tweenType);
        return this;
    }

    public TweenCase Pause()
    {
        isPaused = true;
        progress?.Pause();
        return this;
    }

    public TweenCase Resume()
    {
        isPaused = false;
        progress?.Resume();
        return this;
    }

    public void Kill() => progress?.Kill();

    /// <summary>The end comes with the next tick, and whoever waits for it hears of it.</summary>
    public void Complete()
    {
        if (isCompleted || !isActive) return;
        Resume();
        state = 1;
        isCompleted = true;
        if (!isInvoking) progress!.Speed = float.PositiveInfinity;
    }

    public float Interpolate(float p) => easeFunction(p);

    internal bool BelongsTo(TweenType type) => isActive && tweenType == type;

    /// <summary>Puts everything where it belongs at the present <see cref="state"/>.</summary>
    protected abstract void Invoke(float deltaTime);

    /// <summary>Puts everything exactly where it should end.</summary>
    protected abstract void DefaultComplete();

    private void Show(float share)
    {
        if (share < 1)
        {
            state = share;
            var clock = (parentObject == null ? World.Current : parentObject.World!).Clock;
            isInvoking = true;
            Invoke(isUnscaled ? clock.UnscaledDelta : clock.Delta);
            isInvoking = false;
            // It may have said by itself that this is the end.
            if (isCompleted) progress!.Finish();
            return;
        }

        state = 1;
        isCompleted = true;
        DefaultComplete();
    }
}

/// <summary>Takes one value of a thing from what it is now to another one.</summary>
public abstract class TweenCaseFunction<T, V>(SceneObject? parentObject, T tweenObject, V startValue, V resultValue) : TweenCase(parentObject)
{
    protected T tweenObject { get; } = tweenObject;

    protected V startValue { get; } = startValue;

    protected V resultValue { get; } = resultValue;

    protected abstract void Set(V value);

    /// <param name="share">Beyond 0 and 1 as well.</param>
    protected abstract V Between(V from, V to, float share);

    protected override void Invoke(float deltaTime) => Set(Between(startValue, resultValue, Interpolate(state)));

    protected override void DefaultComplete() => Set(resultValue);

    /// <summary>Whose end is the end of the tween as well.</summary>
    protected static SceneObject? ParentOf(T tweenObject) => tweenObject is Component part ? part.Object : null;
}
