/*
 * Spins its object about one local axis at a steady rate, in fixed steps.
 */
namespace ZevireVirevav;

public enum DirectionEnum
{
    X,
    Y,
    Z,
}

/// <summary>Turns its object without end.</summary>
public sealed class BaseRotation : Component
{
    public DirectionEnum direction;
    public bool stop;

    /// <summary>Degrees a second.</summary>
    public float speed = -500;

    private Vector3 vDir;

    /// <summary>
    /// The axis is chosen once, so a later change of direction has no effect. X uses the negative
    /// axis.
    /// </summary>
    protected override void OnStart() => vDir = direction switch
    {
        DirectionEnum.X => -Vector3.UnitX,
        DirectionEnum.Y => Vector3.UnitY,
        _ => Vector3.UnitZ,
    };

    protected override void OnFixedUpdate()
    {
        // Normalizing keeps rounding errors from building up.
        if (!stop) Transform.LocalRotation = Quaternion.Normalize(Transform.LocalRotation * Rotation.About(vDir, speed * Clock.FixedStep));
    }
}
