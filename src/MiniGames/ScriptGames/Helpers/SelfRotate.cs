namespace DiviveZeri.VavoRuvOze;

/// <summary>Turns its object.</summary>
public class SelfRotate : Component
{
    private const float FramesASecond = 60;

    /// <summary>Degrees a sixtieth of a second.</summary>
    public Vector3 rotateSpeed = Vector3.UnitY;

    protected override void OnUpdate() => Transform.Rotate(rotateSpeed * FramesASecond * Clock.Delta);
}
