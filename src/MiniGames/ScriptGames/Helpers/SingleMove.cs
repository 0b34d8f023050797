/*
 * Sets the velocity of a body directly, at each fixed step while isMove is on or once for a
 * script's call.
 */
namespace DiviveZeri.ModeControlCommon;

/// <summary>Drives a body forwards, whatever holds it up.</summary>
public class SingleMove : Component
{
    public Body3D? rigidbody;
    public bool isMove;
    public uint speed = 1;
    public float dir = 3;

    protected override void OnFixedUpdate()
    {
        // The sideways speed is kept, while zero upwards stops any fall from building up. The
        // defaults give 3 * 1 = 3 along Z.
        if (isMove && rigidbody != null) rigidbody.Velocity = new(rigidbody.Velocity.X, 0, dir * speed);
    }
}

public static class LuaCallNativeUtil
{
    public static void SetVelocity(Body3D rigidbody, float x, float y, float z) => rigidbody.Velocity = new Vector3(x, y, z);
}
