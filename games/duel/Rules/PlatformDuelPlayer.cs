using System.Collections;
using Kit;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>A duellist with a real body. Whoever touches the water is dead; who only falls on his block gets up again.</summary>
public sealed class PlatformDuelPlayer : QuibMono
{
    private const float HeldTime = 0.1f, Pace = 0.12f;

    /// <summary>How far into the shot its motion begins: the gun is already coming down.</summary>
    private const float Drawn = 0.24f, ShotSeconds = 0.66f;

    public bool isPlayer;
    public PlatformDuelWeaponGun? weapon;

    private readonly List<RayHit> seen = [];
    private ClipPlayer motions = null!;
    private PlatformDuelInputMgr? input;
    private float pointerDownTime, pressTime, shotTime;

    public Figure figure { get; private set; } = null!;

    public bool isPointerDown { get; private set; }

    public bool isDead { get; private set; }

    /// <summary>Nobody shoots while he tumbles.</summary>
    public bool CanShoot => !isDead && figure.State == FigureState.Standing;

    private JaroPlatformDuelQuibLevel Bout => Root.Any<QuibLevelMgr>()!.curLevel!;

    public void OnPointerDown()
    {
        if (!isPlayer || !Bout.IsPlayed) return;
        (isPointerDown, pointerDownTime, pressTime) = (true, 0, 0);
        ShootAtFinger();
    }

    public void OnPointerUp() => isPointerDown = false;

    public void Shoot(Vector3 direction)
    {
        if (!CanShoot) return;
        weapon!.Shoot(direction);
        if (shotTime <= 0) motions.Play("volley");
        motions.Time = Drawn;
        shotTime = ShotSeconds;
    }

    /// <summary>A bullet has met him.</summary>
    public void BeHit(Vector3 impulse, Vector3 point)
    {
        figure.Hit(impulse, point);
        Object.Feel(Mood.Scared);
        Bout.Savour(this);
    }

    public void Cheer()
    {
        Object.Feel(Mood.Grin);
        shotTime = 0;
        motions.Play("cheer", 0.15f);
    }

    public void Dead()
    {
        if (isDead) return;
        (isDead, isPointerDown) = (true, false);
        Bout.CheckGameResult();
        StartRoutine(Vanish());
    }

    protected override void OnStart()
    {
        motions = Get<ClipPlayer>()!;
        figure = Object.Add<Figure>();
        figure.Stand();
        figure.Rose += () =>
        {
            figure.Facing = isPlayer ? 0 : 180;
            Object.Feel(Mood.Grim);
        };
        if (!isPlayer) return;
        input = Root.Any<PlatformDuelInputMgr>()!;
        input.onPointerDown += OnPointerDown;
        input.onPointerUp += OnPointerUp;
    }

    protected override void OnDisable()
    {
        if (input == null) return;
        input.onPointerDown -= OnPointerDown;
        input.onPointerUp -= OnPointerUp;
    }

    protected override void OnUpdate()
    {
        if (shotTime <= 0 || (shotTime -= Clock.Delta) > 0) return;
        motions.Play("idle", 0.1f);
    }

    /// <summary>As long as the finger is down, a fast gun goes on.</summary>
    protected override void OnFixedUpdate()
    {
        if (!isPointerDown || weapon!.type != EWeaponType.GunB || !Bout.IsPlayed) return;
        pointerDownTime += Clock.FixedStep;
        if (pointerDownTime <= HeldTime) return;
        pressTime += Clock.FixedStep;
        if (pressTime <= Pace) return;
        pressTime = 0;
        ShootAtFinger();
    }

    private void ShootAtFinger()
    {
        if (input!.ped is not { } finger) return;
        var ray = Root.mainCam!.ScreenToRay(finger.Position);
        var target = ray.Origin + ray.Direction * 40;
        var nearest = float.PositiveInfinity;
        foreach (var hit in World.Physics3D.RayAll(ray.Origin, ray.Direction, triggers: false, into: seen))
        {
            // He stands in the way of the eye, not of the bullet.
            if (hit.Distance >= nearest || hit.Point.Z < weapon!.muzzle!.Position.Z || hit.Object.Get<FigurePart>()?.Figure == figure) continue;
            (nearest, target) = (hit.Distance, hit.Point);
        }

        Shoot(weapon!.GetDirection(target));
    }

    private IEnumerator Vanish()
    {
        yield return 3f;
        Object.SetActive(false);
    }
}

/// <summary>Shoots at the player again and again, and not always well.</summary>
public sealed class PlatformDuelAI : QuibMono
{
    /// <summary>How far a shot may stray, for each unit of its way.</summary>
    public float randomRange = 0.035f, randomRangeY = 0.05f;

    public int seed = 1;

    private Random random = null!;
    private PlatformDuelPlayer aiPlayer = null!;
    private float wait;

    private JaroPlatformDuelQuibLevel Bout => Root.Any<QuibLevelMgr>()!.curLevel!;

    protected override void OnStart()
    {
        (random, aiPlayer) = (new(seed), Get<PlatformDuelPlayer>()!);
        wait = Bout.aiShootTime * (1 + random.NextSingle());
    }

    protected override void OnUpdate()
    {
        if (!Bout.IsPlayed || !aiPlayer.CanShoot || (wait -= Clock.Delta) > 0) return;
        wait = Bout.aiShootTime;
        var way = aiPlayer.weapon!.GetDirection(Bout.player!.figure.Trunk.Transform.ToWorld(new(0, 0.3f, 0)));
        aiPlayer.Shoot(Vector3.Normalize(way + new Vector3(Stray(randomRange), Stray(randomRangeY), 0)));
    }

    private float Stray(float range) => (random.NextSingle() * 2 - 1) * range;
}
