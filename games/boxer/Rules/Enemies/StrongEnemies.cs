/*
 * Turns the common opponent into three stronger ones and carries the boss's blade hits to him.
 * EnemyMgr picks the class by weapon type, then calls Init, SetData, SetMove, SetLives, SetBlood
 * and SetWeapon in that order. Shield bearer and boss keep the inherited body and change how it
 * strikes; the cannon replaces Init, SetData and SetWeapon without calling their base. A boss hit
 * runs from BossCollider through BossWeaponProxy to ColliderEvent, which decides whether it
 * counts.
 */
namespace RazoRadidEnter;

/// <summary>Holds a shield before him: blows from the front only shake it. Without it he boxes.</summary>
public sealed class EnemyShieldItemView : EnemyItemView
{
    private const float ShieldHeight = -0.2f;

    public override void SetWeapon(EnemyWeaponType type)
    {
        base.SetWeapon(type);
        controller!.Stance = "block";
        // The base raises the arms only for ranged weapons, so it is done here too.
        PutWeaponNotDown();
    }

    protected override void TryPunch()
    {
        // With the shield up atkTime stands still as well; OnBreakWeapon sets the flag that starts
        // his boxing.
        if (isWeaponBreak) base.TryPunch();
    }

    protected override void ColliderEvent(Blow blow)
    {
        if (isWeaponBreak) base.ColliderEvent(blow);
    }

    /// <summary>Both arms hold it up.</summary>
    protected override void PutWeaponNotDown()
    {
        controller!.PunchNotDown(PunchType.Right, ShieldHeight);
        controller.PunchNotDown(PunchType.Left, ShieldHeight);
    }

    /// <summary>
    /// Called by OnBreakWeapon, which has already set the reach and strike of bare fists.
    /// </summary>
    protected override void PutWeaponDown()
    {
        controller!.Stance = "guard";
        controller.PunchDown(PunchType.Right);
        controller.PunchDown(PunchType.Left);
    }
}

/// <summary>Large, with a weapon in each hand. Hard to push, and he takes eight times as much.</summary>
public sealed class EnemyBossItemView : EnemyItemView
{
    private const string COLOR_BOSS_ALIVE = "8D45F8FF";
    private const float BarHeight = 2.9f, Reach = 2, SecondBlow = 0.3f;

    public float BloodMul = 8;

    private BossWeaponProxy? bossWeaponProxy;

    protected override string ColorAlive => COLOR_BOSS_ALIVE;

    public override void Init(SceneObject item)
    {
        base.Init(item);
        bossWeaponProxy = item.Get<BossWeaponProxy>();
        if (bossWeaponProxy != null) bossWeaponProxy.playerEnter = OnPlayerEnter;
    }

    /// <summary>
    /// The usual 50 becomes 400.
    /// </summary>
    public override void SetBlood(int blood) => base.SetBlood((int)(blood * BloodMul));

    public override void SetWeapon(EnemyWeaponType type)
    {
        base.SetWeapon(type);
        // Must follow the base call, which writes radius itself.
        radius = Reach;
    }

    protected override void SetBloodHeigh() => PlaceBar(BarHeight);

    /// <summary>One after the other.</summary>
    protected override void Strike()
    {
        base.Strike();
        controller!.CallLater(() =>
        {
            // The right hand goes at once, the lunge follows after 0.12 seconds and the left after
            // 0.3; by then he may be beaten or out of reach, so the state is asked again.
            if (State == RoleState.ATK) controller.Punch(PunchType.Left);
        }, SecondBlow);
    }

    /// <summary>
    /// Skips the weapon checks of OnColliderStayEvent, but ColliderEvent still drops the blow
    /// unless isPunch is set and TakeForce accepts the body.
    /// </summary>
    private void OnPlayerEnter(Blow blow) => ColliderEvent(blow);
}

/// <summary>On the boss: hears of all his weapons.</summary>
public sealed class BossWeaponProxy : Component
{
    public List<BossCollider> weaponList = [];

    public Action<Blow>? playerEnter;

    protected override void OnCreate()
    {
        // Wired once, so weaponList must be filled before creation.
        foreach (var weapon in weaponList) weapon.playerEnter = OnPlayerEnter;
    }

    private void OnPlayerEnter(Blow blow) => playerEnter?.Invoke(blow);
}

/// <summary>On a weapon of the boss: finds what it cuts through.</summary>
public sealed class BossCollider : Component
{
    /// <summary>The room of its blade, on its object.</summary>
    public Vector3 Middle = new(0, 0.7f, 0), Size = new(1.3f, 1.1f, 0.4f);

    public Action<Blow>? playerEnter;

    private readonly List<Collider> found = [];

    protected override void OnFixedUpdate()
    {
        var middle = Transform.ToWorld(Middle);
        World.Physics3D.OverlapAll(Probe.Box(Size * Transform.WorldScale, Transform.Rotation), middle, World.Layers.Mask(Sides.Player), into: found);
        foreach (var other in found)
        {
            if (other.Body is not { IsDestroyed: false } body || body.Object.Tag != Sides.CanBeGrabbed) continue;
            playerEnter?.Invoke(new(other, other.ClosestPoint(middle)));
            // One blow a step for each blade, even if it cuts several colliders of the same body.
            return;
        }
    }
}

/// <summary>Stands where it is, turns towards the player and shoots.</summary>
public sealed class EnemyCannonItemView : EnemyItemView
{
    private const float Reach = 15, TurnTime = 0.3f, BloodShareOfOthers = 0.7f, PieceForce = 4, PieceSize = 0.22f;

    private readonly List<SceneObject> breakList = [];
    private Transform bulletTR = null!;
    private Body weaponRB = null!;

    public EnemyCannonItemView() => (totalAtkTime, Damage) = (1.5f, 20);

    /// <summary>
    /// No stars are looked up here, so IsDazed stays false and ComesAgain refuses, whatever Lives
    /// says.
    /// </summary>
    public override void Init(SceneObject item)
    {
        ItemGO = item;
        BodyTR = RootTR = item.Transform.Find("Weapon")!;
        bulletTR = BodyTR.Find("BulletPos")!;
        weaponRB = BodyTR.Get<Body>()!;
        // Pieces are numbered from Break1 without a gap; the search ends at the first missing
        // number.
        for (var i = 1; BodyTR.Find($"Break{i}") is { } piece; i++) breakList.Add(piece.Object);
        AddBar("theirs");
    }

    /// <summary>
    /// The spawn is not kept as start, so ClimbsBack refuses too.
    /// </summary>
    public override void SetData(Transform spawn)
    {
        ItemGO.Transform.SetPose(spawn.Position, spawn.Rotation);
        State = RoleState.Idle;
    }

    /// <summary>
    /// The usual 50 becomes 35.
    /// </summary>
    public override void SetBlood(int blood) => base.SetBlood((int)(blood * BloodShareOfOthers));

    public override void SetWeapon(EnemyWeaponType type) => (weaponType, radius) = (type, Reach);

    public override bool IsContains(SceneObject part) => part == BodyTR.Object;

    /// <summary>It falls to pieces.</summary>
    public override void DisActive()
    {
        weaponRB.Kind = BodyKind.Dynamic;
        foreach (var piece in breakList)
        {
            // Taken off the barrel, so that each piece flies by itself: up at 5.2, sideways at up
            // to 4 along each axis.
            piece.Transform.SetParent(Trans);
            piece.GetOrAdd<SphereCollider>().Radius = PieceSize;
            var body = piece.GetOrAdd<Body3D>();
            body.Velocity = new Vector3(World.Dice.Range(-1f, 1f), 1.3f, World.Dice.Range(-1f, 1f)) * PieceForce;
        }
    }

    protected override void Move() { }

    protected override void OnHurt() { }

    protected override void TryPunch()
    {
        // One that may move shoots only in ATK; one that may not shoots in any state. Otherwise
        // atkTime waits without being reset.
        if (!PlayerMgr.Instance.IsPlayerMove || (IsCanMove && State != RoleState.ATK) || TargetTR == null) return;
        atkTime += World.Clock.Delta;
        if (atkTime < totalAtkTime) return;
        atkTime = 0;
        // The turn takes 0.3 seconds but the bullet leaves now, along the barrel as it stands, so
        // a shot goes where the player was at the shot before.
        RotateWeapon(TargetTR.Position);
        CreateBullet();
    }

    protected override void CreateBullet()
    {
        Send.SendMsg(SendType.TryCreateBullet, GetBulletType(), Toward(BodyTR.Position, bulletTR.Position), bulletTR, this);
        BodyTR.PunchScale(new(0.15f), 0.3f);
        SoundMgr.Instance.PlaySound("cannon");
    }

    protected override void DeathEffect()
    {
        // Runs a second after death, just before ClearData, so the smoke rises where the pieces
        // have come to by then.
        foreach (var piece in breakList) ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, piece.Transform.Position);
    }

    /// <summary>The next shot goes there.</summary>
    private void RotateWeapon(Vector3 target) => BodyTR.TurnTo(Rotation.Towards(Toward(BodyTR.Position, target) with { Y = 0 }), TurnTime);
}
