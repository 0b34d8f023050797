namespace Engine;

internal struct Particle
{
    public Vector3 Position;
    public Vector3 Velocity;

    /// <summary>0 to 1.</summary>
    public float Age;

    /// <summary>How much it ages in a second.</summary>
    public float Pace;

    public float Size;
    public float Turn;
    public float Spin;

    /// <summary>0 to 1, by which it differs from its siblings.</summary>
    public float Character;

    public Vector4 Color;
}
