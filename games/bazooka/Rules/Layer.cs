namespace RocketRound;

/// <summary>Who meets whom.</summary>
public static class Layer
{
    /// <summary>The launcher of a shooter who was hit.</summary>
    public const int Dropped = 4;

    public const int Hat = 10;
    public const int Shooter = 12;
    public const int Rocket = 13;
    public const int Enemy = 14;

    /// <summary>Whoever was hit, and his weapon.</summary>
    public const int Fallen = 15;
}
