/*
 * Lets an obstacle answer when a car hits it and, where moves are given, open and close the way.
 * Init places it and starts Move, which cycles through movementData until Disable or the next Init
 * stops it. A hit comes in through Collide, which raises IsTilting, tells the optional animation
 * and particles the side, and swings collidablePart until Collision lowers the flag.
 * MovableController reads that flag first, so a second hit during a swing does not start another.
 */
using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>Something on the lot that does not drive away. It may open and close the way.</summary>
public sealed class ObstacleController : Component
{
    private const float PauseWhileBlocked = 0.1f;

    public Transform collidablePart = null!;
    public ObstacleCollisionAnimation? collisionAnimation;
    public ObstacleCollisionParticle? collisionParticle;

    /// <summary>Whether it goes through its moves, again and again.</summary>
    public bool isMoving;

    public Transform? movablePart;
    public BoxCollider? blockingCollider;
    public List<MovementData> movementData = [];

    public ObstacleData Data { get; private set; }

    public bool IsTilting { get; private set; }

    public Vector3 Position => Transform.Position;

    public Quaternion Rotation => Transform.Rotation;

    public Vector3 EulerAngles => Transform.Euler;

    public void Init(ObstacleData obstacleData)
    {
        StopRoutines();
        Data = obstacleData;
        Transform.Rotation = Engine.Rotation.FromEuler(0, obstacleData.Angle, 0);
        Transform.Position = LevelController.CurrentLevel.PlaceOf(obstacleData.Obstacle.Size, obstacleData.Position, obstacleData.Angle, out _);
        if (isMoving && movementData.Count > 0) StartRoutine(Move());
        // StopRoutines may have cut Collision off before its last line; left true, the flag would
        // make cars skip Collide from then on.
        IsTilting = false;
    }

    public void Disable()
    {
        IsTilting = false;
        StopRoutines();
    }

    /// <summary>A car has driven into it.</summary>
    public void Collide(Vector3 direction)
    {
        IsTilting = true;
        var yaw = direction.X > 0.5f ? 90 : direction.X < -0.5f ? 270 : direction.Z > 0.5f ? 0 : 180;
        // The side that is hit, in the obstacle's own frame. A car going along +X gives yaw 90;
        // for an obstacle turned by 90 that leaves 90 - 90 = 0, so -Z stays as it is and the 180
        // degrees motion plays.
        if (collisionAnimation != null)
            collisionAnimation.Collide(Vector3.Transform(-Vector3.UnitZ, Engine.Rotation.FromEuler(new Vector3(0, yaw, 0) - Transform.Euler)));
        if (collisionParticle != null) collisionParticle.Collide(new(0, yaw, 0));
        StartRoutine(Collision(direction));
    }

    private IEnumerator Collision(Vector3 direction)
    {
        // Read while it stands, as cars do not call Collide during a swing; angles taken in
        // mid-swing would become the resting ones.
        var rest = collidablePart.LocalEuler;
        yield return Swinging.Run(collidablePart, Transform.Euler.Y, Transform.Euler.Y + 180, direction, Vector3.Zero);
        collidablePart.LocalEuler = rest;
        IsTilting = false;
    }

    private IEnumerator Move()
    {
        if (movablePart == null || blockingCollider == null) yield break;
        for (var i = 0; Enabled; i = (i + 1) % movementData.Count)
        {
            var leg = movementData[i];
            // It does not close on a car.
            while (leg.IsSnteractable && !blockingCollider.Enabled && IsCarBelow()) yield return Wait.Seconds(PauseWhileBlocked);
            movablePart.DOLocalMove(leg.Position, leg.Duration).SetEasing(leg.EaseFunction);
            // Switched as the leg starts, so a closing leg blocks for its whole way and an opening
            // one lets cars through at once.
            blockingCollider.Enabled = leg.IsSnteractable;
            yield return Wait.Seconds(leg.Duration);
            yield return null;
        }
    }

    /// <summary>
    /// Probes with the size of the collider, not the collider itself, which is switched off
    /// whenever Move asks. Move has already made sure that it is not null.
    /// </summary>
    private bool IsCarBelow() => World.Physics3D.Overlap(
        Probe.Box(blockingCollider!.Size, Transform.Rotation), Transform.Position + blockingCollider.Offset, 1 << UITouchHandler.MoveableLayer) != null;
}

/// <summary>One move of an obstacle.</summary>
/// <param name="Position">Where its moving part goes.</param>
/// <param name="IsSnteractable">Cars cannot pass meanwhile.</param>
[Stored]
public record struct MovementData(Ease.Type EaseFunction, float Duration, Vector3 Position, bool IsSnteractable);

/// <summary>Plays another motion for each side from which it is hit.</summary>
public sealed class ObstacleCollisionAnimation : Component
{
    private Animator animator = null!;

    /// <param name="direction">As the obstacle sees it.</param>
    public void Collide(Vector3 direction)
    {
        if (MathF.Abs(direction.Z) > 0.99f) animator.Trigger(direction.Z < 0 ? "Collided 180 Degrees Trigger" : "Collided Trigger");
        else if (MathF.Abs(direction.X) > 0.99f) animator.Trigger(direction.X < 0 ? "Collided 90 Degrees Trigger" : "Collided 270 Degrees Trigger");
    }

    protected override void OnCreate() => animator = Get<Animator>()!;
}

/// <summary>Throws something away from the side on which it is hit.</summary>
public sealed class ObstacleCollisionParticle : Component
{
    public Emitter particle = null!;
    public bool changeRotation = true;

    private Vector3 initialRotation;

    public void Collide(Vector3 rotation)
    {
        if (changeRotation) particle.Transform.Euler = rotation + initialRotation;
        particle.Play();
    }

    /// <summary>
    /// Kept from the start, because Collide overwrites the angles and would otherwise add each hit
    /// to the last.
    /// </summary>
    protected override void OnCreate() => initialRotation = particle.Transform.LocalEuler;
}
