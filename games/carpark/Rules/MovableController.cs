using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>
/// A car. Swiped, it drives along its own axis: into whatever stands in its way, or off the lot and away. It is moved by hand, not pushed,
/// so that no car ever shifts another one.
/// </summary>
public sealed partial class MovableController : Component, ITriggerHooks
{
    private const int Solid = 1 << UITouchHandler.MoveableLayer | 1 << UITouchHandler.ObstaclesLayer;

    /// <summary>It never goes further before it looks whether it hits something.</summary>
    private const float LongestWay = 0.25f;

    private const float BounceWay = 0.3f;
    private const float BounceSeconds = 0.075f;
    private const float HopHeight = 0.5f, HopSeconds = 0.3f;
    private const int Hops = 5;

    public float acceleration = 45;
    public float maxSpeed = 24;
    public MeshRenderer movableRenderer = null!;

    /// <summary>What swings when the car is hit. It rests turned by 90 degrees.</summary>
    public Transform collidablePart = null!;

    /// <summary>Nobody is seen in cars that are closed all round.</summary>
    public Driver? driver;

    public Emitter? exhaustParticle;
    public Emitter? hitParticle;

    private readonly List<Collider> touched = [];
    private BoxCollider own = null!;
    private float speed;
    private Vector3 offset;
    private Vector3 movementDirection;
    private bool isCollisionMovement;
    private TweenCase? stopping;

    /// <summary>Where it stands while it bounces.</summary>
    private Vector3 rest;

    /// <summary>The angles of what swings, while it does not.</summary>
    private Vector3 upright;

    public MovableObjectData Data { get; private set; }

    public bool isMoving { get; private set; }

    public bool isMovingBackwards { get; private set; }

    /// <summary>It swings because another car drove into it.</summary>
    public bool IsTilting { get; private set; }

    public bool IsInteractable { get; private set; } = true;

    public Vector3 Position => Transform.Position;

    public Vector3 ForwardPosition => Position + Transform.Forward * (Data.MovableObject.Size.y * 0.5f);

    public Vector3 BackPosition => Position - Transform.Forward * (Data.MovableObject.Size.y * 0.5f);

    public void Init(MovableObjectData data, Color color)
    {
        Data = data;
        Transform.Rotation = Rotation.FromEuler(0, data.Angle, 0);
        Transform.Position = LevelController.CurrentLevel.PlaceOf(data.MovableObject.Size, data.Position, data.Angle, out offset);
        isMoving = false;
        isCollisionMovement = false;
        speed = 0;
        movementDirection = Vector3.Zero;
        IsInteractable = true;
        // It may have been taken away in the middle of a swing.
        collidablePart.LocalEuler = upright;
        movableRenderer.Values.Set("_Albedo", Vector4.Zero);
        movableRenderer.Values.Set("_GrayscaleIntensity", 0);
        movableRenderer.Values.Set("_Color", color);
        // A script may place cars that the level does not know.
        if (driver != null) driver.Seat(Math.Max(0, LevelController.CurrentLevel.MovableObjects.IndexOf(data)));
    }

    /// <param name="delta">From where the finger is to where it came down.</param>
    public void TryMove(Vector2 delta)
    {
        if (IsFinishing) return;
        var isAcross = Data.Angle % 180 != 0;
        var axis = isAcross ? Vector3.UnitX : Vector3.UnitZ;
        movementDirection = (isAcross ? delta.X : delta.Y) > 0 ? -axis : axis;
        isMovingBackwards = Vector3.Dot(movementDirection, Transform.Forward) < 0;
        stopping?.Kill();
        speed = 0;
        isMoving = true;
        StartRoutine(Shine(), rests: false);
        GameAudioController.VibrateShort();
    }

    /// <summary>The others turn grey while one car is being taught.</summary>
    public void SetInteractable(bool interactable)
    {
        if (interactable == IsInteractable) return;
        IsInteractable = interactable;
        movableRenderer.DOPropertyBlockFloat("_GrayscaleIntensity", interactable ? 0 : 1, 1);
    }

    /// <summary>Off the board, until it is needed again.</summary>
    public void Disable()
    {
        Object.SetActive(false);
        StopRoutines();
        isMoving = false;
        IsFinishing = false;
        isCollisionMovement = false;
        IsTilting = false;
        IsWaitingForOtherCarToPass = false;
    }

    /// <summary>Another car has driven into it.</summary>
    public void Collide(Vector3 direction)
    {
        IsTilting = true;
        if (driver != null) driver.Feel(Mood.Grim);
        StartRoutine(Collision(direction));
    }

    /// <summary>Hops with anger, and honks.</summary>
    public void Protest(float delay) => StartRoutine(Protesting(delay), rests: false);

    protected override void OnCreate() => (own, upright) = (Get<BoxCollider>()!, collidablePart.LocalEuler);

    protected override void OnDestroy() => LevelController.MovableGone(this);

    protected override void OnFixedUpdate()
    {
        if (!isMoving) return;
        speed = MathF.Min(speed + acceleration * Clock.Delta, maxSpeed);
        for (var left = speed * Clock.Delta; left > 0 && !IsFinishing && !isCollisionMovement; left -= LongestWay)
        {
            Transform.Position += movementDirection * MathF.Min(left, LongestWay);
            if (FindTouched() is { } other) Hit(other);
        }
    }

    /// <summary>Only roads are triggers.</summary>
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!isMoving || IsFinishing || isCollisionMovement) return;
        IsFinishing = true;
        if (!LevelController.isReplaying && LevelObjectsSpawner.Movables.All(car => car.IsFinishing)) CurblineEnter.Instance.IsWon = true;
        Road = other.Transform;
        if (driver != null) driver.Feel(Mood.Grin, float.MaxValue);
        GameAudioController.PlayDrivingAwayAudio();
        StartRoutine(MoveToFinish(LevelController.GetFinishPosition(other.Transform)));
    }

    private Collider? FindTouched()
    {
        foreach (var other in World.Physics3D.OverlapAll(Probe.Box(own.Size, Transform.Rotation), Transform.ToWorld(own.Offset), Solid, false, touched))
            if (other != own) return other;
        return null;
    }

    private void Hit(Collider other)
    {
        if (other.Object.GetAbove<ObstacleController>() is { } obstacle)
        {
            if (!obstacle.IsTilting) obstacle.Collide(movementDirection);
            GameAudioController.PlayObstacleHitAudio();
        }
        else
        {
            if (other.Object.GetAbove<MovableController>() is { IsTilting: false, isMoving: false } car) car.Collide(movementDirection);
            PlayHitEffect();
            GameAudioController.PlayHornShortAudio();
        }

        if (driver != null) driver.Feel(Mood.Surprised);
        LevelController.CountBump();
        stopping = Tween.NextFrame(() => isMoving = false, 1, false, TweenType.FixedUpdate);

        // A third of a cell back is always in the last free one.
        var corner = Transform.Position - offset - movementDirection / 3;
        Transform.Position = offset + new Vector3(MathF.Round(corner.X), 0, MathF.Round(corner.Z));
        StartRoutine(CollisionMovement());
        GameAudioController.VibrateShort();
    }

    private void PlayHitEffect()
    {
        if (hitParticle == null) return;
        var place = hitParticle.Transform.LocalPosition;
        hitParticle.Transform.LocalPosition = place with { Z = MathF.CopySign(place.Z, isMovingBackwards ? -1 : 1) };
        hitParticle.Play();
    }

    /// <summary>Against what it has hit, and back.</summary>
    private IEnumerator CollisionMovement()
    {
        isCollisionMovement = true;
        rest = Transform.Position;
        var way = movementDirection * BounceWay;
        for (var time = 0f; time < 2 * BounceSeconds; time += Clock.Delta)
        {
            Transform.Position = rest + way * (1 - MathF.Abs(time / BounceSeconds - 1));
            yield return null;
        }

        Transform.Position = rest;
        isCollisionMovement = false;
    }

    private IEnumerator Protesting(float delay)
    {
        yield return Wait.Seconds(delay);
        GameAudioController.PlayHornLongAudio();
        for (var hop = 0; hop < Hops; hop++)
        {
            if (driver != null) driver.Feel(Mood.Grim, float.MaxValue);
            collidablePart.Hop(HopHeight, HopSeconds);
            yield return Wait.Seconds(HopSeconds * 1.2f);
        }
    }

    private IEnumerator Collision(Vector3 direction)
    {
        yield return Swinging.Run(collidablePart, Transform.Euler.Y, Transform.Euler.Y + 90, direction, new(0, 90, 0));
        collidablePart.LocalEuler = upright;
        IsTilting = false;
    }

    private IEnumerator Shine()
    {
        foreach (var (to, ease) in new[] { (0.4f, Ease.Type.SineOut), (0f, Ease.Type.SineIn) })
        {
            movableRenderer.DOPropertyBlockColor("_Albedo", new(to, to, to, to), 0.2f).SetEasing(ease);
            yield return Wait.Seconds(0.2f);
        }
    }
}
