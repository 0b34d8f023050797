/*
 * Picks a living police car within reach, swings the gun towards it frame by frame, and fires once
 * the reload time is over and the barrel is nearly in line. FindTarget sets the target,
 * OnLateUpdate aims and counts the time, and HitTarget needs a target that still exists. After a
 * shot the search runs again and may pick the same car.
 */
namespace CarChase;

/// <summary>A turret that finds the police by itself: it aims at one car after another and fires its only shell.</summary>
public sealed class Tank : Component
{
    private const float Reach = 12;
    private const float LookAgain = 2;
    private const float TurnGain = 7, ReturnGain = 5;
    private const float Reload = 2.5f;
    private const float AimedAt = 0.95f;
    private const float ShellAhead = 40, ShellBehind = 20;
    private const string AimTweens = "Aim";

    public Transform centerGun = null!;

    /// <summary>Shown on the target.</summary>
    public SpriteRenderer aim = null!;

    public Color red;
    public Color white;
    public Bullet bullet = null!;

    /// <summary>The muzzle, below the barrel that jumps back.</summary>
    public Transform bulletOutPos = null!;

    private readonly List<Collider> found = [];
    private EnemyStateMachine? target;
    private int layerMask;
    private float timer;

    protected override void OnStart()
    {
        layerMask = World.Layers.Mask("L12");
        FindTarget();
        aim.Object.SetActive(false);
        bullet.Object.SetActive(false);
    }

    protected override void OnDestroy() => World.Motion.Kill(AimTweens);

    public void FindTarget()
    {
        target = null;
        // The first match wins, not the nearest. Reach counts only here: a car once chosen stays
        // the target when it drives out of range.
        foreach (var other in World.Physics2D.OverlapAll(Probe.Ball(Reach), Transform.Position, layerMask, into: found))
        {
            if (other.Object == Object || other.Get<EnemyStateMachine>() is not { isDie: false } car) continue;
            target = car;
            aim.Object.SetActive(true);
            AimAnimation();
            return;
        }

        aim.Object.SetActive(false);
        // While the mark is hidden OnLateUpdate does not search, so this call after 2 s is what
        // finds the next car.
        CallLater(FindTarget, LookAgain);
    }

    public void HitTarget()
    {
        bulletOutPos.Parent!.MoveBy(new(0, -0.5f, 0), 0.1f).PingPong(2);
        var direction = Vector3.Normalize(target!.Transform.Position - Transform.Position);
        bullet.Object.SetActive(true);
        // As a sibling of the tank the shell does not turn with it; each shot brings the same one
        // back to the muzzle.
        bullet.Transform.SetParent(Transform.Parent);
        bullet.Transform.Position = bulletOutPos.Position;
        bullet.StartShoot(Vector3.Dot(Transform.Up, direction) >= 0 ? ShellAhead : ShellBehind, direction);
        AudioManager.Instance!.PlaySound("08shoot");
    }

    public void AimAnimation()
    {
        World.Motion.Kill(AimTweens);
        aim.Transform.LocalScale = new(3);
        aim.Color = white;
        this.Sequence().Insert(0, aim.Transform.ScaleTo(4, 0.8f).PingPong(2)).Insert(0.5f, aim.ColorTo(red, 1)).Named(AimTweens);
    }

    protected override void OnLateUpdate()
    {
        if (GameManager.Instance!.gameIsFinish) return;
        if (target == null)
        {
            // It is gone altogether.
            if (aim.Object.IsSelfActive) FindTarget();
            centerGun.LocalRotation = Rotation.Blend(centerGun.LocalRotation, Quaternion.Identity, Clock.Share(ReturnGain));
            timer = 0;
            return;
        }

        timer += Clock.Delta;
        aim.Transform.Position = target.Transform.Position + 0.5f * target.Transform.Up;
        var direction = Vector3.Normalize(target.Transform.Position - Transform.Position);
        centerGun.TurnNose(direction, TurnGain * Clock.Delta);
        // 0.95 is the cosine of about 18 degrees. The timer keeps its value when a dead target is
        // swapped for another, so the new one can be shot at as soon as the gun points there.
        if (timer >= Reload && Vector3.Dot(centerGun.Up, direction) >= AimedAt)
        {
            timer = 0;
            HitTarget();
            FindTarget();
        }
        else if (target.isDie)
        {
            FindTarget();
        }
    }
}
