namespace Engine;

/// <summary>The time of one world. Handed to it by whoever runs it, so a test can run an hour in a second.</summary>
public sealed class Clock(Clock? parent = null)
{
    private double time;
    private double unscaledTime;
    private double realTime;
    private double owed;
    private float frameDelta;

    /// <summary>Scaled seconds of this frame; inside a fixed callback those of the step.</summary>
    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    /// <summary>
    /// The share of a way that is made up in this frame by whoever slows down towards his goal: the same way each second, however many
    /// frames that has.
    /// </summary>
    /// <param name="haste">How often a second the way would be made up at the speed with which it begins.</param>
    public float Share(float haste) => 1 - MathF.Exp(-haste * Delta);

    /// <summary>
    /// Scaled seconds since the world began. After days it counts in steps that one sees: what moves by it as long as the client is open
    /// takes <see cref="Seconds"/>.
    /// </summary>
    public float Time => (float)time;

    /// <summary>The same, exactly.</summary>
    public double Seconds => time;

    public float UnscaledTime => (float)unscaledTime;

    /// <inheritdoc cref="Seconds"/>
    internal double UnscaledSeconds => unscaledTime;

    /// <summary>Seconds since the world began, long frames not cut.</summary>
    public double RealTime => realTime;

    public int Frame { get; private set; }

    /// <summary>Up to here the fixed steps have come.</summary>
    internal double SteppedSeconds => time - owed;

    /// <summary>0 stops everything that goes by scaled time. It has an end, because a wrong number, such as 1 / 0, would be steps without one.</summary>
    public float Scale { get; set => field = value > 0 ? MathF.Min(value, 100) : 0; } = 1;

    /// <summary>Never 0, as it would be where a game makes it a share of the time scale: such steps would have no end.</summary>
    public float FixedStep { get; set => field = value > 0.0001f ? value : 0.0001f; } = 0.02f;

    /// <summary>A longer frame counts only this much.</summary>
    public float LongestFrame { get; set; } = 0.1f;

    /// <summary>A window shows fewer pictures for it, but never more than 60: many rules count them.</summary>
    public int TargetFrameRate { get; set; } = 60;

    /// <summary>False when the game calls <see cref="World.FixedStep"/> itself.</summary>
    public bool StepsByItself { get; set; } = true;

    public bool IsInFixedStep { get; private set; }

    /// <summary>How far the picture lies between the last two fixed steps, 0 to 1.</summary>
    public float StepShare => (float)Math.Clamp(owed / FixedStep, 0, 1);

    internal void Advance(float seconds)
    {
        if (parent is not null) seconds *= parent.Scale;
        realTime += seconds;
        UnscaledDelta = Math.Clamp(seconds, 0, LongestFrame);
        Delta = frameDelta = UnscaledDelta * Scale;
        unscaledTime += UnscaledDelta;
        time += Delta;
        owed += Delta;
        Frame++;
    }

    internal bool TakeFixedStep()
    {
        // A frame of 1/60 s must not lose its step to the last digit of the sum.
        if (!StepsByItself || owed < FixedStep - 1e-9) return false;
        owed -= FixedStep;
        Delta = FixedStep;
        return IsInFixedStep = true;
    }

    internal void LeaveFixedSteps()
    {
        if (!StepsByItself) owed = 0;
        Delta = frameDelta;
        IsInFixedStep = false;
    }
}
