using Quib;

namespace DiviveZeri.JaroPlatformDuel;

public enum EWeaponType
{
    Null,

    /// <summary>One shot for each touch.</summary>
    GunA,

    /// <summary>Goes on as long as the finger is down.</summary>
    GunB,

    /// <summary>Several bullets for each touch, and it kicks.</summary>
    GunC,

    /// <summary>Gives bullets back.</summary>
    Stick,
}

/// <summary>Something that a duellist can hold.</summary>
public sealed class PlatformDuelWeaponBase : QuibMono
{
    public EWeaponType type;

    /// <summary>Gives it to somebody.</summary>
    public void SetPlayer(PlatformDuelPlayer player)
    {
        if (Get<PlatformDuelWeaponGun>() is { } gun) gun.player = player;
        if (Get<PlatformDuelStick>() is { } stick) stick.SetPlayer(player);
    }
}

/// <summary>Points to where its owner has aimed, once the hand that holds it has moved.</summary>
[Order(100)]
public sealed class PlatformDuelWeaponGun : QuibMono
{
    /// <summary>What the owner's block feels of a shot, in shares of what he feels himself.</summary>
    private const float BlockShare = 3;

    private static readonly Vector3 Kick = new(0, 0, -0.16f);

    public Transform? muzzle;

    /// <summary>What one sees of it.</summary>
    public SceneObject? meshRoot;

    public PlatformDuelPlayer? player;

    /// <summary>Of its bullets, in units a second.</summary>
    public float speed = 10;

    /// <summary>In a shot.</summary>
    public int bulletNum = 1;

    /// <summary>How far several bullets fly from each other.</summary>
    public float randomRange = 0.2f;

    /// <summary>How hard it kicks.</summary>
    public float force = 10;

    /// <summary>Of its sound: a heavy one booms.</summary>
    public float pitch = 1;

    private Vector3 aim;
    private Tween? kick;

    /// <summary>Where its bullets begin: at the muzzle, unless that has been pushed through bricks.</summary>
    private Vector3 Mouth => World.Physics3D.Line(Transform.Position, muzzle!.Position, PhysicsSpace.Visible & ~(1 << player!.Object.Layer), false) is { } met
        && met.Object.GetAbove<PlatformDuelCubeBrick>() != null ? Transform.Position : muzzle.Position;

    private PlatformDuelBulletPool Bullets => Root.Any<QuibLevelMgr>()!.curLevel!.bulletPool!;

    /// <summary>Turns to a place and tells the way there from its muzzle.</summary>
    public Vector3 GetDirection(Vector3 hitPoint)
    {
        Transform.Rotation = Rotation.Towards(hitPoint - Transform.Position);
        return Vector3.Normalize(hitPoint - muzzle!.Position);
    }

    public void Shoot(Vector3 direction)
    {
        if (player!.isPlayer) Root.Any<UIMgr>()!.levelUIPanel!.CloseTutorial();

        aim = direction;
        Transform.Rotation = Rotation.Towards(direction);
        for (var i = 0; i < bulletNum; i++)
        {
            var aside = bulletNum > 1 ? new Vector3(World.Dice.Range(-randomRange, randomRange), World.Dice.Range(-randomRange, randomRange), 0) : default;
            ShootBullet(Bullets.GetObj(Mouth + aside, muzzle!.Rotation), direction);
        }

        player.Push(-force * direction);
        if (player.cube is var cube && cube != null && cube.Object.GetBelow<Body3D>() is var block && block != null)
            block.AddForceAt(-BlockShare * force * direction, player.Transform.Position, Push.Impulse);
        if (kick is not { IsRunning: true }) kick = meshRoot!.Transform.Punch(Kick, 0.2f, 1);
        Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("EF_pinghengduijue_05_qiangkou", 1, muzzle!.Position, Rotation.Between(Vector3.UnitX, direction));
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("Shooting Gun  6", 1, v: pitch);
        Root.Any<VibrationMgr>()!.PlayPreset(HapticType.SoftImpact);
    }

    public void ShootBullet(SceneObject bulletObject, Vector3 direction)
    {
        var bullet = bulletObject.Get<PlatformDuelBullet>()!;
        bullet.player = player;
        bullet.Velocity = direction * speed;
        bullet.OnShoot();
    }

    protected override void OnStart() => aim = player!.Transform.Forward;

    protected override void OnLateUpdate()
    {
        if (player!.CanShoot) Transform.Rotation = Rotation.Towards(aim);
    }
}

/// <summary>Who has no bullets uses those of the others: a swing at the right moment sends one wherever the finger was.</summary>
public sealed class PlatformDuelStick : QuibMono
{
    private const float SwingSeconds = 0.22f, RestSeconds = 1.2f, Reach = 2.5f, Gain = 2.2f;

    public PlatformDuelPlayer? player;

    /// <summary>How one stands with it, and how one strikes.</summary>
    public Clip? ready, strike;

    private readonly List<Collider> near = [];
    private Vector3 target;
    private float time = RestSeconds;

    public void SetPlayer(PlatformDuelPlayer owner)
    {
        player = owner;
        owner.animator!.Replace("Ready", ready!);
        owner.animator.Replace("Shoot1", strike!);
    }

    /// <summary>Not before the last one is over.</summary>
    public bool Swing(Vector3 hitPoint)
    {
        if (time < RestSeconds) return false;
        time = 0;
        target = hitPoint;
        Root.Any<UIMgr>()!.levelUIPanel!.CloseTutorial();
        Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("whoosh", 1);
        return true;
    }

    protected override void OnFixedUpdate()
    {
        if ((time += Clock.FixedStep) > SwingSeconds) return;
        near.Clear();
        foreach (var thing in World.Physics3D.OverlapAll(Probe.Ball(Reach), player!.Chest, 1 << Layer.Bullets, into: near))
        {
            if (thing.Object.Get<PlatformDuelBullet>() is not { } bullet || bullet.player == player) continue;
            bullet.player = player;
            bullet.Velocity = Vector3.Normalize(target - bullet.Transform.Position) * (bullet.Velocity.Length() * Gain);
            bullet.OnShoot();
            time = RestSeconds;
            Kit.GameSigns.HideHint(World);
            Root.Any<PlatformDuelGameMgr>()!.Stop(0.09f);
            Root.Any<CameraMgr>()!.Tremble(0.8f, 0.25f);
            Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile("EF_pinghengduijue_06_fantan", 1, bullet.Transform.Position);
            Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile("bat", 1);
            return;
        }
    }
}
