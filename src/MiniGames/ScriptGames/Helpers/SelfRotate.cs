namespace DiviveZeri.VavoRuvOze;

/// <summary>Turns its object by the same angle in each frame.</summary>
public class SelfRotate : Component
{
    public Vector3 rotateSpeed = Vector3.UnitY;

    protected override void OnUpdate() => Transform.Rotate(rotateSpeed);
}
