namespace Kit;

/// <summary>Shows how much there is. It jumps at once; the pale rest that was lost follows a little later.</summary>
public sealed class Bar : Component
{
    private const float RestDelay = 0.3f;
    private const float RestTime = 0.25f;

    [Stored] private float value = 1;

    public Image? Fill;
    public Image? Gloss;
    public Image? Rest;

    /// <summary>0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            var before = Rest == null ? 0 : Rest.Fill;
            Show(value);
            if (Rest == null || before <= this.value || !IsActive) return;
            Rest.Fill = before;
            Rest.FillTo(this.value, RestTime).Delay(RestDelay);
        }
    }

    /// <summary>Without a rest.</summary>
    public void Show(float newValue)
    {
        value = Math.Clamp(newValue, 0, 1);
        if (Fill != null) Fill.Fill = value;
        if (Gloss != null) Gloss.Fill = value;
        if (Rest == null) return;
        if (IsActive) Rest.KillTweens();
        Rest.Fill = value;
    }
}
