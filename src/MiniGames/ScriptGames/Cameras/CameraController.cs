/*
 * Swings the main camera round BodyRoot as the pointer moves, or trails the body at a fixed offset
 * while rotateCamera is off. OnUpdate turns pointer travel into two angles, and OnFixedUpdate
 * eases the camera towards the goal they give. Without a cam or a BodyRoot the angles still
 * change, but nothing is moved.
 */
using Engine.Lua;

namespace Kesh.MiniGameBase;

/// <summary>Lets the pointer swing the game's camera round a body.</summary>
[BareName]
public class CameraController : Component
{
    /// <summary>How far a unit of the screen counts.</summary>
    private const float PointerShare = 0.05f;

    public Transform? BodyRoot;
    public float distance = 10;
    public float smoothness = 0.15f;
    public bool rotateCamera = true;
    public float rotateSpeed = 5;
    public float minAngle = -45;
    public float maxAngle = -10;

    [NotStored] public Camera? cam;

    private float currentX, currentY;
    private Vector3 offset;
    private Vector2 pointer;

    protected override void OnStart()
    {
        cam = World.MainCamera;
        if (cam != null) offset = cam.Transform.Position;
        pointer = World.Input.Position;
    }

    protected override void OnUpdate()
    {
        var moved = (World.Input.Position - pointer) * PointerShare;
        pointer = World.Input.Position;
        currentX += moved.X * rotateSpeed;
        // The angle starts at 0, outside the default range, so the first update already brings it
        // to -10.
        currentY = Math.Clamp(currentY + moved.Y * rotateSpeed, minAngle, maxAngle);
    }

    protected override void OnFixedUpdate()
    {
        if (cam == null || BodyRoot == null) return;
        var eye = cam.Transform;
        var root = BodyRoot.Position;
        if (!rotateCamera)
        {
            // The smoothness counts once for each fixed step, so another step rate changes how
            // fast the camera catches up.
            eye.Position = Maths.Blend(eye.Position, root + offset, smoothness);
            eye.Rotation = Rotation.Blend(eye.Rotation, Rotation.Towards(root - eye.Position), smoothness);
            return;
        }

        // The sign is turned, so the default range of -45 to -10 becomes a pitch of 10 to 45.
        var goal = root + Vector3.Transform(new(0, 0, -distance), Rotation.FromEuler(-currentY, currentX, 0));
        eye.Position = Maths.Blend(eye.Position, goal, smoothness);
        eye.LookAt(root);
    }
}
