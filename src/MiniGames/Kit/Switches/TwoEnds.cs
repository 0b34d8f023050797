namespace Kit;

public enum StartStateType
{
    None,
    In,
    Out,
}

/// <summary>
/// Shows one thing of its object in one of two ways, and goes from one to the other when it is told to. Buttons and the ends of others tell it by
/// name, so a template needs no code. What it changes, the game's own class says.
/// </summary>
public abstract class Tweenable : Component
{
    public float timeIn, timeOut;
    public float delayIn, delayOut;
    public Ease easeIn = Ease.CubicOut, easeOut = Ease.CubicOut;
    public StartStateType startState;

    /// <summary>The object is there again as soon as it goes in; for most also when it goes out.</summary>
    public bool activeWhenIn;

    public bool disactiveWhenOut, destroyWhenOut;

    /// <summary>Goes out as soon as it is in.</summary>
    public bool triggerOutWhenInComplete;

    /// <summary>Also while the game stands still.</summary>
    public bool ignoreTimeScale = true;

    public EventList onInComplete = new(), onOutComplete = new();

    /// <summary>Say how long it takes in place of the two times.</summary>
    [NotStored] public Func<float>? externalTimeIn, externalTimeOut;

    private Tween? tween;
    private bool state, wasTold;

    /// <summary>Where it is, or on its way to. Setting it begins at what is seen.</summary>
    public bool State
    {
        get => state;
        set
        {
            wasTold = true;
            if (value == state && !RestartsWhenTold) return;
            if (activeWhenIn && (value || WakesBothWays)) Object.SetActive(true);
            state = value;
            tween?.Kill();
            if (JumpsWhenHidden && !Object.IsActive)
            {
                Show(value);
                return;
            }

            var seconds = value ? externalTimeIn?.Invoke() ?? timeIn : externalTimeOut?.Invoke() ?? timeOut;
            tween = Go(value, seconds).Ease(value ? easeIn : easeOut).Delay(value ? delayIn : delayOut).RealTime(ignoreTimeScale)
                .OnDone(value ? OnInComplete : OnOutComplete);
        }
    }

    public float TimeIn
    {
        get => timeIn;
        set => timeIn = value;
    }

    public float TimeOut
    {
        get => timeOut;
        set => timeOut = value;
    }

    /// <summary>A second word for where it is already begins it anew.</summary>
    protected virtual bool RestartsWhenTold => false;

    /// <summary>What nobody sees needs no time.</summary>
    protected virtual bool JumpsWhenHidden => false;

    /// <summary>For <see cref="activeWhenIn"/>.</summary>
    protected virtual bool WakesBothWays => true;

    /// <summary>When it is out, all is done before others hear of it: they may bring it back.</summary>
    protected virtual bool TellsLast => false;

    /// <summary>From the other end, all the way. Nothing when it is in, or on its way.</summary>
    public void In()
    {
        if (state) return;
        Show(false);
        State = true;
    }

    /// <inheritdoc cref="In"/>
    public void Out()
    {
        if (!state) return;
        Show(true);
        State = false;
    }

    public void Switch()
    {
        if (state) Out();
        else In();
    }

    /// <summary>Is there at once, and tells nobody.</summary>
    public virtual void ForceSetState(bool isIn)
    {
        wasTold = true;
        state = isIn;
        Show(isIn);
    }

    public void ForceIn()
    {
        ForceSetState(false);
        In();
    }

    public void ForceOut()
    {
        ForceSetState(true);
        Out();
    }

    public void OnInComplete()
    {
        state = true;
        onInComplete.Raise();
        Arrive(true);
        if (triggerOutWhenInComplete) Out();
    }

    public void OnOutComplete()
    {
        state = false;
        if (!TellsLast) onOutComplete.Raise();
        Arrive(false);
        if (destroyWhenOut) Object.Destroy();
        if (disactiveWhenOut) Object.SetActive(false);
        if (TellsLast) onOutComplete.Raise();
    }

    protected abstract void Show(bool isIn);

    protected abstract Tween Go(bool isIn, float seconds);

    protected virtual void Arrive(bool isIn) { }

    protected override void OnStart()
    {
        if (!wasTold && startState != StartStateType.None) ForceSetState(startState == StartStateType.In);
    }
}

/// <inheritdoc/>
/// <typeparam name="T">A number, a vector or a colour.</typeparam>
public abstract class TwoEnds<T> : Tweenable where T : struct
{
    public T valueIn, valueOut;

    /// <summary>What is shown now.</summary>
    public T curValue { get; private set; }

    public void SetValue(T value)
    {
        curValue = value;
        Write(value);
    }

    public void SetValueIn() => SetValue(valueIn);

    public void SetValueOut() => SetValue(valueOut);

    protected abstract void Write(T value);

    protected sealed override void Show(bool isIn) => SetValue(isIn ? valueIn : valueOut);

    protected sealed override Tween Go(bool isIn, float seconds) =>
        Tweens.Make(this, static own => Pack(own.curValue), static (own, value) => own.SetValue(Unpack(value)), Pack(isIn ? valueIn : valueOut), seconds);

    private static Vector4 Pack(T value) => value switch
    {
        float number => new(number),
        Vector2 vector => new(vector, 0, 0),
        Vector3 vector => new(vector, 0),
        Color color => color,
        Vector4 vector => vector,
        _ => throw new NotSupportedException($"{typeof(T).Name} has no way between two ends."),
    };

    private static T Unpack(Vector4 value)
    {
        if (typeof(T) == typeof(float)) return (T)(object)value.X;
        if (typeof(T) == typeof(Vector2)) return (T)(object)value.AsVector2();
        if (typeof(T) == typeof(Vector3)) return (T)(object)value.AsVector3();
        if (typeof(T) == typeof(Color)) return (T)(object)(Color)value;
        return (T)(object)value;
    }
}

/// <summary>Where it is: on a canvas, in its parent or in the world.</summary>
public abstract class PlaceOfTwo : TwoEnds<Vector3>
{
    /// <summary>Along the others it stays where other code puts it.</summary>
    public bool x = true, y = true, z = true;

    public bool local = true;

    /// <summary>Both ends count from where it was made.</summary>
    public bool relative;

    private Vector3 originValue;

    private Vector3 Place
    {
        get => Transform is Rectangle area ? new(area.AnchoredPosition, 0) : local ? Transform.LocalPosition : Transform.Position;
        set
        {
            if (Transform is Rectangle area) area.AnchoredPosition = value.AsVector2();
            else if (local) Transform.LocalPosition = value;
            else Transform.Position = value;
        }
    }

    protected override void OnCreate() => originValue = Place;

    protected override void Write(Vector3 value)
    {
        if (relative) value += originValue;
        var now = Place;
        Place = new(x ? value.X : now.X, y ? value.Y : now.Y, z ? value.Z : now.Z);
    }
}
