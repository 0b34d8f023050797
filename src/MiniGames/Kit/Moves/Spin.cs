namespace Kit;

/// <summary>Turns for ever about its own axes.</summary>
public class Spin : Component
{
    /// <summary>Degrees a second.</summary>
    public Vector3 Speed;

    protected override void OnUpdate() => Transform.Rotate(Speed * Clock.Delta);
}
