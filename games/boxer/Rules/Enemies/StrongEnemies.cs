namespace RazoRadidEnter;

/// <summary>Holds a shield before him: blows from the front only shake it. Without it he boxes.</summary>
public sealed class EnemyShieldItemView : EnemyItemView
{
    public override void SetWeapon(EnemyWeaponType type)
    {
        base.SetWeapon(type);
        controller!.Stance = "block";
        controller.PunchNotDown(PunchType.Left);
        controller.PunchNotDown(PunchType.Right, "block");
    }

    protected override void TryPunch()
    {
        if (isWeaponBreak) base.TryPunch();
    }

    protected override void ColliderEvent(Blow blow)
    {
        if (isWeaponBreak) base.ColliderEvent(blow);
    }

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
    public float BloodMul = 8;

    public override void SetBlood(int blood) => base.SetBlood((int)(blood * BloodMul));

    public override void SetWeapon(EnemyWeaponType type)
    {
        base.SetWeapon(type);
        radius = 2;
    }
}

/// <summary>Stands where it is, turns towards the player and shoots.</summary>
public sealed class EnemyCannonItemView : EnemyItemView
{
    private const float Reach = 15, TurnTime = 0.3f, BloodShareOfOthers = 0.7f, PieceForce = 4;

    private Transform muzzle = null!;

    public EnemyCannonItemView() => (totalAtkTime, Damage) = (2, 20);

    public override void Init(SceneObject item)
    {
        ItemGO = item;
        BodyTR = item.Transform.Find("Weapon")!;
        muzzle = BodyTR.Find("BulletPos")!;
        AddBar("theirs");
    }

    public override void SetData(Transform spawn)
    {
        ItemGO.Transform.SetPose(spawn.Position, spawn.Rotation);
        State = RoleState.Idle;
    }

    public override void SetBlood(int blood) => base.SetBlood((int)(blood * BloodShareOfOthers));

    public override void SetWeapon(EnemyWeaponType type) => (weaponType, radius) = (type, Reach);

    public override bool IsContains(SceneObject part) => part == BodyTR.Object;

    /// <summary>It falls to pieces.</summary>
    public override void DisActive()
    {
        for (var i = 1; ItemGO.Transform.Find($"Weapon/Break{i}") is { } piece; i++)
        {
            piece.SetParent(ItemGO.Transform);
            var body = piece.Object.GetOrAdd<Body3D>();
            body.Velocity = new Vector3(World.Dice.Range(-1f, 1f), 1.3f, World.Dice.Range(-1f, 1f)) * PieceForce;
        }
    }

    protected override void Move() { }

    protected override void OnHurt() { }

    protected override void TryPunch()
    {
        if (!PlayerMgr.Instance.IsPlayerMove || (IsCanMove && State != RoleState.ATK) || TargetTR == null) return;
        atkTime += World.Clock.Delta;
        if (atkTime < totalAtkTime) return;
        atkTime = 0;
        RotateWeapon(TargetTR.Position);
        CreateBullet();
    }

    protected override void CreateBullet()
    {
        Send.SendMsg(SendType.TryCreateBullet, GetBulletType(), Toward(BodyTR.Position, muzzle.Position), muzzle, this);
        BodyTR.PunchScale(new(0.15f), 0.3f);
        SoundMgr.Instance.PlaySound("cannon");
    }

    protected override void DeathEffect()
    {
        foreach (var piece in ItemGO.Transform) ParticleMgr.Instance.CreateParticle(ParticleType.Smoke, piece.Position);
    }

    /// <summary>The next shot goes there.</summary>
    private void RotateWeapon(Vector3 target) => BodyTR.TurnTo(Rotation.Towards(Toward(BodyTR.Position, target) with { Y = 0 }), TurnTime);
}
