namespace Engine;

/// <summary>How somebody holds the phone.</summary>
public enum Posture
{
    Upright,

    /// <summary>It lies, and what was its top is on the left.</summary>
    TopLeft,
    TopRight,
}
