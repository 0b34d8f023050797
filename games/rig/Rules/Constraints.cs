using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>How bodies may not move, as levels store it. The numbers are those of <see cref="Axes"/>.</summary>
[Flags]
public enum RigidbodyConstraintsQuib
{
    None = 0,
    FreezePositionX = 2,
    FreezePositionY = 4,
    FreezePositionZ = 8,
    FreezeRotationX = 16,
    FreezeRotationY = 32,
    FreezeRotationZ = 64,
}

public static class RigidbodyConstraintsQuibStatic
{
    public static Axes QuibConvert(this RigidbodyConstraintsQuib constraints) => (Axes)constraints;

    public static RigidbodyConstraintsQuib ConvertToQuib(this Axes constraints) => (RigidbodyConstraintsQuib)constraints;
}

/// <summary>Keeps a body in the plane of the picture, and holds it further where a level wants that.</summary>
public sealed class Quib2DRigidBody : QuibMono
{
    public Axes constraintsExtra1, constraintsExtra2;
    public Body? rb;

    public void SetAs2D()
    {
        if (rb == null) rb = Get<Body>()!;
        rb.Frozen = constraintsExtra1 | constraintsExtra2 | Axes.MoveZ | Axes.TurnX | Axes.TurnY;
    }

    protected override void OnCreate() => SetAs2D();
}

/// <summary>Turns a body for ever.</summary>
public sealed class RescueTest : QuibMono
{
    /// <summary>Radians a second.</summary>
    public float angularV;

    public Body? rb;

    protected override void OnStart()
    {
        if (rb == null) rb = Get<Body>();
    }

    protected override void OnFixedUpdate() => rb!.Spin = new(0, 0, angularV * 180 / MathF.PI);
}
