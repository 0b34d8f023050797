/*
 * Turns the angles x, y and z into a rotation and stands the camera back from the point it looks
 * at. OnCreate takes the first angles from the transform; after that updateMode decides which of
 * the update methods calls Place. ReadPointer runs in OnLateUpdate whatever the mode, ahead of
 * Place there, so in the late modes a drag can show in the same frame. Place works out the
 * rotation and has Follow move the camera if there is a target.
 */
namespace ShapeRun;

/// <summary>Follows the runner at an angle that others set.</summary>
public sealed class CameraController : Component
{
    public enum UpdateMode
    {
        Update,
        FixedUpdate,
        LateUpdate,

        /// <summary>After the steps of physics, and only when there were some.</summary>
        FixedLateUpdate,
    }

    /// <summary>Degrees up; from further below it would look through the ground.</summary>
    private const float Lowest = -9;

    private const float BackTime = 0.2f, SlowTime = 0.6f, Slow = 0.3f;

    /// <summary>What lies before him: whoever looks back at him would see nothing else.</summary>
    public const int AheadLayer = 16;

    public SceneObject? target;

    /// <summary>When this turns, the camera turns with it.</summary>
    public SceneObject? rotationSpace;

    public UpdateMode updateMode = UpdateMode.LateUpdate;
    public bool smoothFollow;

    /// <summary>Of what it looks at from the target, as the camera sees it.</summary>
    public Vector3 offset = new(0, 1.5f, 0.5f);

    public float followSpeed = 10;
    public float rotationSensitivity = 3.5f;
    public float yMinLimit = -20;
    public float yMaxLimit = 80;

    /// <summary>A finger that moves turns it.</summary>
    public bool rotateAlways = true;

    public bool rotateOnLeftButton;
    public float distance = 10;
    public float minDistance = 4;
    public float maxDistance = 10;
    public float zoomSpeed = 10;

    /// <summary>What pushes it nearer; nothing unless set.</summary>
    public int blockingLayers;

    public float blockingRadius = 1;
    public float blockingSmoothTime = 0.1f;
    public float blockingOriginOffset;

    /// <summary>Share of the radius that is kept free.</summary>
    public float blockedOffset = 0.5f;

    /// <summary>
    /// lastUp and lastForward are set in OnCreate and not renewed, so Place measures how far
    /// rotationSpace has turned since then, not since the frame before.
    /// </summary>
    private Vector3 smoothPosition, lastUp = Vector3.UnitY, lastForward = Vector3.UnitZ;
    private float blockedDistance = 10, blockedSpeed, fixedTime;

    [field: NotStored] public float x { get; set; }
    [field: NotStored] public float y { get; set; }
    [field: NotStored] public float z { get; set; }
    [field: NotStored] public float distanceTarget { get; set; }

    public Vector3 GetAngles() => new(x, y, z);

    public void SetAngles(float x, float y, float z)
    {
        this.x = x;
        this.y = y;
        this.z = z;
    }

    public void SetAngles(Quaternion turn)
    {
        var angles = Rotation.ToEuler(turn);
        x = angles.X;
        y = angles.Y;
    }

    /// <summary>For a moment one sees from the front how he bursts through.</summary>
    public void LookBack()
    {
        var clock = World.Clock;
        // While the clock is slowed, as during an earlier look back, a second turn would start
        // from a y that has already moved.
        if (clock.Scale < 1) return;
        clock.Scale = Slow;
        var eye = Get<Camera>()!;
        eye.LayerMask &= ~(1 << AheadLayer);
        this.Animate(() => y, value => y = value, y + 180, BackTime).RealTime();
        CallLater(() =>
        {
            clock.Scale = 1;
            // Heads for the nearest full turn: from 10 the look back reached 190, which goes on to
            // 360, so the view ends straight ahead and not at 10. The hidden layer returns when
            // this turn is done.
            this.Animate(() => y, value => y = value, MathF.Round(y / 360) * 360, BackTime).RealTime().OnDone(() => eye.LayerMask |= 1 << AheadLayer);
        }, SlowTime, realTime: true);
    }

    protected override void OnCreate()
    {
        var angles = Transform.Euler;
        // Brings 350 to -10; as 350 it would slip past the lower limit in Place.
        x = angles.X > 180 ? angles.X - 360 : angles.X;
        y = angles.Y;
        z = angles.Z;
        distanceTarget = distance;
        smoothPosition = Transform.Position;
        if (rotationSpace != null)
        {
            lastUp = rotationSpace.Transform.Up;
            lastForward = rotationSpace.Transform.Forward;
        }
    }

    protected override void OnUpdate()
    {
        if (updateMode == UpdateMode.Update) Place(Clock.Delta);
    }

    protected override void OnFixedUpdate()
    {
        fixedTime += Clock.FixedStep;
        if (updateMode == UpdateMode.FixedUpdate) Place(Clock.FixedStep);
    }

    protected override void OnLateUpdate()
    {
        ReadPointer();
        if (updateMode == UpdateMode.LateUpdate) Place(Clock.Delta);
        else if (updateMode == UpdateMode.FixedLateUpdate && fixedTime > 0) Place(fixedTime);
        // Cleared each frame, so FixedLateUpdate moves by the steps taken since the last one, and
        // with no step the camera stays put.
        fixedTime = 0;
    }

    private void ReadPointer()
    {
        distanceTarget = Math.Clamp(distanceTarget, minDistance, maxDistance);
        if (World.Input.Touches.Length == 0 || !rotateAlways && !(rotateOnLeftButton && World.Input.IsHeld)) return;
        // A tenth of a dot is a unit of the axes.
        var way = World.Input.Touches[0].Movement / 10;
        x += way.X * rotationSensitivity;
        // The remainder comes before the limits, so 370 counts as 10 and is not cut to 80.
        y = Math.Clamp((y - way.Y * rotationSensitivity) % 360, yMinLimit, yMaxLimit);
    }

    private void Place(float seconds)
    {
        var rotation = Rotation.FromEuler(MathF.Max(x, Lowest), y, z);
        if (rotationSpace != null)
        {
            var up = Rotation.Between(lastUp, rotationSpace.Transform.Up);
            var ahead = Rotation.Between(lastForward, rotationSpace.Transform.Forward with { Y = 0 });
            // Keeps just the roll of up and the heading of ahead. The roll is dropped once the
            // heading has turned by about half a degree, where ahead.W falls below 0.99999.
            // Leaving parts out can shorten the quaternions, hence Normalize.
            rotation = Quaternion.Normalize(new Quaternion(0, 0, ahead.W < 0.99999f ? 0 : up.Z, up.W) * new Quaternion(0, ahead.Y, 0, ahead.W) * rotation);
        }

        if (target != null) Follow(target.Transform.Position, rotation, seconds);
        Transform.Rotation = rotation;
    }

    private void Follow(Vector3 place, Quaternion rotation, float seconds)
    {
        // Covers a share of what is left: at 60 frames a second and a speed of 10, a sixth each
        // time.
        distance += (distanceTarget - distance) * zoomSpeed * seconds;
        smoothPosition = smoothFollow ? Vector3.Lerp(smoothPosition, place, Math.Clamp(followSpeed * seconds, 0, 1)) : place;
        var seen = smoothPosition + Vector3.Transform(offset, rotation);
        var back = Vector3.Transform(-Vector3.UnitZ, rotation);
        // With -1 all this is left out. With 0 there is no sweep, but distance is still capped at
        // distanceTarget, so coming nearer is immediate and moving away gradual.
        if (blockingLayers != -1)
        {
            var length = blockingOriginOffset + distanceTarget - blockingRadius;
            var hit = blockingLayers == 0 ? null : World.Physics3D.Sweep(Probe.Ball(blockingRadius), seen - back * blockingOriginOffset, back, length,
                blockingLayers);
            // With a radius of 1 and half of it kept free, a wall met after 4 draws the limit
            // towards 4 + 0.5 = 4.5. Once the way is clear the limit jumps back, and zoomSpeed
            // eases the camera out.
            if (hit is not { } wall) blockedDistance = distanceTarget;
            else blockedDistance = Maths.Follow(blockedDistance, wall.Distance + blockingRadius * (1 - blockedOffset) - blockingOriginOffset, ref blockedSpeed,
                blockingSmoothTime, seconds);
            distance = MathF.Min(distance, blockedDistance);
        }

        Transform.Position = seen + back * distance;
    }
}
