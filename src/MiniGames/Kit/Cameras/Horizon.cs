namespace Kit;

/// <summary>Keeps what is too far away to come nearer at its distance.</summary>
public sealed class Horizon : Component
{
    /// <summary>In units along the track.</summary>
    public float Ahead;

    protected override void OnLateUpdate()
    {
        if (World.MainCamera is { IsDestroyed: false } eye) Transform.Position = Transform.Position with { Z = eye.Transform.Position.Z + Ahead };
    }
}
