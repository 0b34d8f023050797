namespace Engine;

/// <summary>
/// What a routine can yield to be called again later. Null means the next frame, a number so many seconds. These may be kept and shared.
/// </summary>
public sealed class Wait
{
    internal enum Kind
    {
        Frame,
        Seconds,
        RealSeconds,
        FixedStep,
        EndOfFrame,
        Until,
    }

    private Wait(Kind kind, float time = 0, Func<bool>? condition = null) => (For, Time, Condition) = (kind, time, condition);

    internal Kind For { get; }
    internal float Time { get; }
    internal Func<bool>? Condition { get; }

    /// <summary>After the contacts of the next fixed step.</summary>
    public static Wait FixedStep { get; } = new(Kind.FixedStep);

    /// <summary>After the frame is drawn.</summary>
    public static Wait EndOfFrame { get; } = new(Kind.EndOfFrame);

    /// <summary>Scaled seconds, at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);

    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Goes on at once if it is true already; else it is asked once a frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Until, 0, condition);
}

/// <summary>A load or request that a routine can wait for by yielding it.</summary>
public interface IOperation
{
    bool IsDone { get; }
}
