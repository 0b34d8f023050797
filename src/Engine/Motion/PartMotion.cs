namespace Engine;

/// <summary>How a value arrives at its key.</summary>
public enum PartEase
{
    Smooth,
    Linear,
    In,
    Out,

    /// <summary>Shoots past the key and comes back.</summary>
    Overshoot,
}

/// <summary>Move is added to where the part rests, Turn replaces how it rests, Scale multiplies its size.</summary>
public enum PartChannel
{
    Move,
    Turn,
    Scale,
}

/// <summary>Where a part is at a moment. Without a value it rests.</summary>
public record struct PartKey(float Seconds, Vector3? Value, PartEase Ease);

/// <summary>One property of one part over time.</summary>
[Stored]
public sealed class PartTrack
{
    /// <summary>The name of an object at any depth below the one that moves.</summary>
    public string Part = "";

    public PartChannel Channel;
    public PartKey[] Keys = [];

    /// <summary>Runs the same way a little later, as loose things do.</summary>
    public float Delay;
}

/// <summary>
/// A motion for everything that has parts of the same names: people, animals, machines. What somebody does not have is not moved.
/// A loop runs from its last key back to its first; other motions stay at their last key.
/// </summary>
public sealed class PartMotion : Asset
{
    public float Seconds = 1;
    public bool IsLoop;
    public List<PartTrack> Tracks = [];

    /// <summary>The value of a track, or <paramref name="rest"/> where it says nothing.</summary>
    public Vector3 ValueOf(PartTrack track, Vector3 rest, float seconds)
    {
        var keys = track.Keys;
        if (keys.Length == 0) return rest;
        seconds -= track.Delay;
        if (IsLoop) seconds = Maths.Repeat(seconds, MathF.Max(Seconds, 0.001f));
        var next = 0;
        while (next < keys.Length && keys[next].Seconds <= seconds) next++;
        if (!IsLoop && (next == 0 || next == keys.Length)) return keys[Math.Max(next - 1, 0)].Value ?? rest;

        // In a loop the key after the last one is the first one.
        var (from, to) = (keys[(next + keys.Length - 1) % keys.Length], keys[next % keys.Length]);
        var passed = seconds - from.Seconds + (seconds < from.Seconds ? Seconds : 0);
        var length = to.Seconds - from.Seconds + (to.Seconds <= from.Seconds ? Seconds : 0);
        return Vector3.Lerp(from.Value ?? rest, to.Value ?? rest, Eased(to.Ease, length > 0 ? passed / length : 1));
    }

    private static float Eased(PartEase ease, float t) => ease switch
    {
        PartEase.Smooth => t * t * (3 - 2 * t),
        PartEase.In => t * t,
        PartEase.Out => t * (2 - t),
        PartEase.Overshoot => 1 + 2.7f * MathF.Pow(t - 1, 3) + 1.7f * MathF.Pow(t - 1, 2),
        _ => t,
    };
}
