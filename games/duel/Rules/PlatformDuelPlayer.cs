using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>A duellist with a real body. Whoever touches the water is dead; who only falls on his block gets up again.</summary>
public sealed class PlatformDuelPlayer : QuibMono
{
    private const float HeldTime = 0.1f, Pace = 0.1f;
    private const float LegLength = 1.2f, FallSpeed = 2;
    private const float SinksAfter = 2.2f, GoneAfter = 3, FramedAfter = 1;
    private const float PauseAtHit = 0.07f;

    /// <summary>Of a blow: what the struck limb takes by itself, and what comes through a shield.</summary>
    private const float LimbShare = 0.3f, ShieldShare = 0.12f;

    /// <summary>Whoever was pushed aside steps back to the middle of his block.</summary>
    private const float Neat = 0.12f, Haste = 1.5f, FastestStep = 0.9f;

    /// <summary>Cosine of the widest angle that a shield covers.</summary>
    private const float ShieldEdge = 0.5f;

    public bool isPlayer;
    public Figure? ragdollRig;
    public Animator? animator;

    /// <summary>What he holds; the player gets it when a bout begins.</summary>
    public PlatformDuelWeaponBase? weapon;

    /// <summary>The hand that holds it.</summary>
    public Transform? weaponSlot;

    public Transform? pelvisTf;

    private readonly List<RayHit> seen = [];
    private PlatformDuelInputMgr? input;
    private float pointerDownTime, pressTime;

    /// <summary>Where he has aimed at last.</summary>
    public Vector3 direction { get; private set; }

    /// <summary>Where the finger was at last.</summary>
    public Vector2 pedPosition { get; private set; }

    public bool isPointerDown { get; private set; }

    /// <summary>There is nothing below his feet.</summary>
    public bool isFall { get; private set; }

    /// <summary>What he stands on.</summary>
    public PlatformDuelCubeBase? cube { get; private set; }

    public bool isDead { get; private set; }

    /// <summary>The shark has him.</summary>
    public bool isSinking { get; private set; }

    /// <summary>Nobody shoots while he tumbles.</summary>
    public bool CanShoot => !isDead && ragdollRig!.State == FigureState.Standing;

    public Vector3 Chest => ragdollRig!.Trunk.Transform.ToWorld(new(0, 0.3f, 0));

    private JaroPlatformDuelQuibLevel Bout => Root.Any<QuibLevelMgr>()!.curLevel!;

    public void OnPointerDown()
    {
        if (!isPlayer || !Bout.IsPlayed) return;
        isPointerDown = true;
        pointerDownTime = 0;
        UseWeapon();
    }

    public void OnPointerUp() => isPointerDown = false;

    public void UseGunA(Vector3 hitPoint) => UseGun(hitPoint, "Shoot1");

    public void UseGunB(Vector3 hitPoint) => UseGun(hitPoint, "Shoot2");

    public void UseGunC(Vector3 hitPoint) => UseGun(hitPoint, "Shoot3");

    /// <summary>It has no bullets of its own, but gives back those of others.</summary>
    public void UseStick(Vector3 hitPoint)
    {
        if (weapon!.Get<PlatformDuelStick>()!.Swing(hitPoint)) animator!.Trigger("Shoot1");
    }

    /// <summary>Whether a shield is in the way of what comes from there.</summary>
    public bool IsCovered(Vector3 way) =>
        CanShoot && Get<PlatformDuelAI>() is { isShield: true } && -Vector3.Dot(Vector3.Normalize(way with { Y = 0 }), Transform.Forward) > ShieldEdge;

    /// <summary>A bullet has met him.</summary>
    public void BeHit(Vector3 impulse, Vector3 point)
    {
        animator!.Trigger("BeHit");
        if (IsCovered(impulse))
        {
            Push(impulse * ShieldShare);
            return;
        }

        ragdollRig!.Hit(impulse * LimbShare, point);
        Push(impulse * (1 - LimbShare));
        Object.Feel(Mood.Scared);
        // As long as the game stands still.
        this.LightUp(Object.GetAllBelow<MeshRenderer>(), Color.White, PauseAtHit);
        Root.Any<PlatformDuelGameMgr>()!.Stop(PauseAtHit);
        Root.Any<CameraMgr>()!.Tremble(isPlayer ? 1.4f : 0.4f, 0.25f);
        Bout.Savour(this);
    }

    /// <summary>Against the trunk; a hard one throws him over.</summary>
    public void Push(Vector3 impulse) => ragdollRig!.Hit(impulse, ragdollRig.Trunk.Transform.Position);

    public void Cheer()
    {
        // One has only seen his back so far.
        if (isPlayer) ragdollRig!.Facing = 180;
        Object.Feel(Mood.Grin);
        animator!.CrossFade("Cheer", 0.1f);
    }

    public void Dead()
    {
        if (isDead) return;
        isDead = true;
        isPointerDown = false;
        ragdollRig!.Rises = false;
        Log.Info($"{Object.Name}死亡");
        Bout.CheckGameResult();
        Root.Any<CameraMgr>()!.Framing!.isInit = false;
        foreach (var other in Bout.players)
            if (other.CanShoot && other.isPlayer == isPlayer) other.Object.Feel(Mood.Surprised);
        CallLater(() => isSinking = true, SinksAfter);
        CallLater(() => Object.SetActive(false), GoneAfter);
        CallLater(Bout.UpdateCameraTarget, FramedAfter);
    }

    protected override void OnStart()
    {
        ragdollRig!.Stand();
        direction = Transform.Forward;
        ragdollRig.Rose += () =>
        {
            ragdollRig.Facing = isPlayer ? 0 : 180;
            Object.Feel(Mood.Grim);
        };
        if (!isPlayer) return;
        input = Root.Any<PlatformDuelInputMgr>()!;
        Listen();
    }

    /// <summary>At first he does not know yet to whom.</summary>
    protected override void OnEnable() => Listen();

    protected override void OnDisable()
    {
        isPointerDown = false;
        if (input == null) return;
        input.onPointerDown -= OnPointerDown;
        input.onPointerUp -= OnPointerUp;
    }

    /// <summary>A script has taken him away, or the whole bout goes: then there is no next frame.</summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (isDead || GetAbove<JaroPlatformDuelQuibLevel>(inactive: true) is not { } bout) return;
        isDead = true;
        bout.CallLater(bout.CheckGameResult, 0);
    }

    protected override void OnUpdate()
    {
        var below = World.Physics3D.Ray(pelvisTf!.Position, -Vector3.UnitY, LegLength, PhysicsSpace.Visible & ~(1 << Object.Layer), false);
        if (below is { } ground) cube = ground.Object.GetAbove<PlatformDuelCubeBase>();
        isFall = below is null && ragdollRig!.Trunk.Body.Velocity.Length() > FallSpeed;
        animator!.Set("IsFall", isFall);
        var aside = cube == null ? default : (cube.Transform.Position - Transform.Position) with { Y = 0 };
        ragdollRig!.Walk = aside.Length() > Neat ? Maths.Approach(default, aside * Haste, FastestStep) : default;
    }

    private void Listen()
    {
        if (input == null) return;
        input.onPointerDown += OnPointerDown;
        input.onPointerUp += OnPointerUp;
    }

    /// <summary>As long as the finger is down, a fast gun goes on.</summary>
    protected override void OnFixedUpdate()
    {
        if (!isPointerDown || weapon == null || weapon.type != EWeaponType.GunB || !Bout.IsPlayed) return;
        pointerDownTime += Clock.FixedStep;
        if (pointerDownTime <= HeldTime) return;
        pressTime += Clock.FixedStep;
        if (pressTime <= Pace) return;
        pressTime = 0;
        UseWeapon();
    }

    private void UseWeapon()
    {
        if (input!.ped is not { } finger) return;
        pedPosition = finger.Position;
        if (weapon == null || !CanShoot) return;
        var place = PlaceBelowFinger();
        switch (weapon.type)
        {
            case EWeaponType.GunA: UseGunA(place); break;
            case EWeaponType.GunB: UseGunB(place); break;
            case EWeaponType.GunC: UseGunC(place); break;
            case EWeaponType.Stick: UseStick(place); break;
        }
    }

    private void UseGun(Vector3 hitPoint, string motion)
    {
        if (weapon!.Get<PlatformDuelWeaponGun>() is { } gun)
        {
            direction = gun.GetDirection(hitPoint);
            gun.Shoot(direction);
        }

        animator!.Trigger(motion);
    }

    /// <summary>The nearest thing there; in the empty air, as far away as the opponent beside it.</summary>
    private Vector3 PlaceBelowFinger()
    {
        var ray = Root.mainCam!.ScreenToRay(pedPosition);
        var place = ray.Origin + ray.Direction * 40;
        var nearest = float.PositiveInfinity;
        foreach (var enemy in Bout.enemys)
        {
            if (enemy.isDead) continue;
            var beside = ray.Origin + ray.Direction * ((enemy.Chest.Z - ray.Origin.Z) / ray.Direction.Z);
            if (Vector3.Distance(beside, enemy.Chest) is var gap && gap < nearest)
            {
                nearest = gap;
                place = beside;
            }
        }

        nearest = float.PositiveInfinity;
        foreach (var hit in World.Physics3D.RayAll(ray.Origin, ray.Direction, triggers: false, into: seen))
        {
            // He stands in the way of the eye, not of the bullet; so does the block below him.
            if (hit.Distance >= nearest || hit.Point.Z < Transform.Position.Z + 1 || hit.Object.Layer == Object.Layer) continue;
            nearest = hit.Distance;
            place = hit.Point;
        }

        return place;
    }
}
