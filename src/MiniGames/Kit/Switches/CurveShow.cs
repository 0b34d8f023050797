namespace Kit;

/// <summary>Lets one thing of its object follow a drawn curve, once or again and again.</summary>
public abstract class CurveShow : Component
{
    /// <summary>From 0 to 1.</summary>
    public Curve curve = new();

    /// <summary>Seconds from end to end of the curve.</summary>
    public float duration = 1;

    public bool loop;

    public float timer { get; private set; }

    public float curValue { get; private set; }

    protected virtual float Step => Clock.Delta;

    public abstract void UpdateValue();

    protected void Restart()
    {
        timer = 0;
        Show();
    }

    protected virtual void OnEnd() { }

    protected override void OnStart() => Restart();

    protected override void OnUpdate()
    {
        if (timer < duration) timer += Step;
        else
        {
            timer = loop ? 0 : duration;
            if (!loop) OnEnd();
        }

        Show();
    }

    private void Show()
    {
        curValue = curve.At(timer / duration);
        UpdateValue();
    }
}
