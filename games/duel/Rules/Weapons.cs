using Kit;
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

public enum EWeaponType
{
    Null,

    /// <summary>One shot for each touch.</summary>
    GunA,

    /// <summary>Goes on as long as the finger is down.</summary>
    GunB,
}

public sealed class PlatformDuelWeaponGun : QuibMono
{
    public EWeaponType type = EWeaponType.GunA;
    public Transform? muzzle;

    /// <summary>Of its bullets, in units a second.</summary>
    public float speed = 26;

    /// <summary>How hard it kicks.</summary>
    public float force = 10;

    public Vector3 GetDirection(Vector3 hitPoint) => Vector3.Normalize(hitPoint - muzzle!.Position);

    public void Shoot(Vector3 direction)
    {
        var player = Get<PlatformDuelPlayer>()!;
        if (player.isPlayer) GameSigns.HideHint(World);
        Root.Any<QuibLevelMgr>()!.curLevel!.bulletPool!.GetObj(muzzle!.Position).OnShoot(player, direction * speed);
        player.figure.Trunk.Body.AddForce(-force * direction, Push.Impulse);
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("muzzle", 1, muzzle.Position, Rotation.Towards(direction));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("gun 1", 1);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
    }
}

/// <summary>Flies straight on until it meets something; rubber throws it back.</summary>
public sealed class PlatformDuelBullet : QuibMono
{
    private const float Radius = 0.1f, LongestFlight = 4;

    /// <summary>The push for a thing, and for a duellist.</summary>
    public float force = 10, forctToPlayer = 130;

    private readonly List<RayHit> met = [];
    private PlatformDuelPlayer? player;
    private Vector3 velocity;
    private float flight;

    public void OnShoot(PlatformDuelPlayer shooter, Vector3 speed)
    {
        (player, velocity, flight) = (shooter, speed, 0);
        Transform.Rotation = Rotation.Towards(speed);
    }

    protected override void OnFixedUpdate()
    {
        var (from, way) = (Transform.Position, velocity * Clock.FixedStep);
        RayHit? first = null;
        foreach (var hit in World.Physics3D.SweepAll(Probe.Ball(Radius), from, Vector3.Normalize(way), way.Length(), triggers: false, into: met))
            if ((first is not { } nearest || hit.Distance < nearest.Distance) && hit.Object.Get<FigurePart>()?.Figure != player!.figure) first = hit;
        if (first is { } struck) Meet(struck);
        else Transform.Position = from + way;
        flight += Clock.FixedStep;
        if (flight > LongestFlight || Transform.Position.Y < 0) Recycle();
    }

    private void Meet(RayHit hit)
    {
        var (effects, sounds, way) = (Root.Any<QuibVfxMgr>()!, Root.Any<QuibSfxMgr>()!, Vector3.Normalize(velocity));
        Transform.Position += way * MathF.Max(0, hit.Distance - 0.02f);
        if (hit.Object.GetAbove<PlatformDuelCubeBounce>() is not null)
        {
            velocity = Vector3.Reflect(velocity, hit.Normal);
            Transform.Rotation = Rotation.Towards(velocity);
            effects.PlayVfxForAWhile("sparks", 1, hit.Point);
            sounds.PlaySfxForAWhile("boing", 1);
            return;
        }

        if (hit.Object.Get<FigurePart>() is { } part) part.Figure.Get<PlatformDuelPlayer>()!.BeHit(forctToPlayer * Vector3.Normalize(way + new Vector3(0, 0.12f, 0)), hit.Point);
        else if (hit.Object.GetAbove<PlatformDuelCubeBomb>() is { } bomb) bomb.BreakCube();
        else if (hit.Object.GetAbove<PlatformDuelCubeBrick>() is { } brick) brick.Crack();
        else if (hit.Body is var thing && thing != null) thing.AddForceAt(force * way, hit.Point, Push.Impulse);
        effects.PlayVfxForAWhile("hit", 1, hit.Point);
        sounds.PlaySfxForAWhile("hit hard", 1);
        Recycle();
    }

    private void Recycle() => Root.Any<QuibLevelMgr>()!.curLevel!.bulletPool!.Recyele(this);
}

/// <summary>Each bout has its own bullets.</summary>
public sealed class PlatformDuelBulletPool : QuibMono
{
    private const int Batch = 10;

    public PlatformDuelBullet? bullet;

    private readonly Stack<PlatformDuelBullet> sFireBll = [];

    public PlatformDuelBullet GetObj(Vector3 position)
    {
        if (sFireBll.Count == 0) Creat(Batch);
        var made = sFireBll.Pop();
        made.Transform.Position = position;
        made.Object.SetActive(true);
        return made;
    }

    public void Recyele(PlatformDuelBullet used)
    {
        if (!used.Object.IsSelfActive) return;
        used.Object.SetActive(false);
        sFireBll.Push(used);
    }

    private void Creat(int count)
    {
        for (var i = 0; i < count; i++) sFireBll.Push(World.Instantiate(bullet!, Transform));
    }
}
