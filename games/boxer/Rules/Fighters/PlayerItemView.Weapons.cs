namespace RazoRadidEnter;

public enum EnemyWeaponType
{
    None,
    BaseBall,
    Plunger,
    Gun,
    CrossBow,
    Shield,
    Cannon,
    DoubleAxe,
}

public enum BonusType
{
    None,
    Invulnerability,
    IncreasingGloves,
    RandomWeapon,
}

// What he holds, and what helps him.
public partial class PlayerItemView
{
    private const float AimTime = 0.35f, LargeGlove = 1.8f;
    private const int StrongDamage = 20;

    private static readonly EnemyWeaponType[] weaponTypesList = [EnemyWeaponType.BaseBall, EnemyWeaponType.Plunger, EnemyWeaponType.Gun, EnemyWeaponType.CrossBow];

    protected Routine? CoDown;

    protected ColliderProxy? colliderProxy;

    private BonusType curBonusType;

    /// <summary>He did not do it alone.</summary>
    public bool HasHelp => curBonusType != BonusType.None;

    public EnemyWeaponType weaponType { get; protected set; }

    /// <summary>How large his gloves are.</summary>
    public float BoxSize { get; private set; } = 1;

    /// <summary>Whether he shoots.</summary>
    public bool IsRangeATK() => weaponType is EnemyWeaponType.Gun or EnemyWeaponType.CrossBow;

    public BulletType GetBulletType() => weaponType switch
    {
        EnemyWeaponType.Gun => BulletType.Gun,
        EnemyWeaponType.CrossBow => BulletType.Arrow,
        EnemyWeaponType.Cannon => BulletType.Cannon,
        _ => BulletType.None,
    };

    public virtual void SetWeapon(EnemyWeaponType type)
    {
        weaponType = type;
        if (colliderProxy == null) return;
        colliderProxy.SetWeapon(type);
        controller!.Strike = type is EnemyWeaponType.None or EnemyWeaponType.Shield ? "punch" : "swing";
    }

    /// <summary>Both gloves.</summary>
    public void SetBoxSize(float scale)
    {
        BoxSize = scale;
        controller!.GrabLeft.Size = controller.GrabRight.Size = scale;
        foreach (var name in new[] { "left hand", "right hand" }) ItemGO.Transform.FindDeep(name)!.LocalScale = new(scale);
    }

    public void SetBonusEffect(BonusType type)
    {
        curBonusType = type;
        switch (type)
        {
            case BonusType.Invulnerability:
                skillProxy.ShowStrong();
                break;
            case BonusType.RandomWeapon:
                SetWeapon(World.Dice.Pick(weaponTypesList));
                break;
            case BonusType.IncreasingGloves:
                Damage = StrongDamage;
                SetBoxSize(LargeGlove);
                break;
        }
    }

    /// <summary>A weapon lies at his feet: he takes it, or lets go of the one that he has.</summary>
    public void OnTriggerWeaponEnter(ColliderSize loose)
    {
        if (!loose.isBreak || State is RoleState.None or RoleState.Die) return;
        if (weaponType != EnemyWeaponType.None)
        {
            colliderProxy!.Break();
            return;
        }

        SetWeapon(loose.EnemyWeaponType);
        loose.Object.Destroy();
        SoundMgr.Instance.PlaySound("power up");
    }

    /// <summary>His weapon is gone.</summary>
    protected virtual void OnBreakAction()
    {
        CoDelegator.StopCoroutineEx(CoDown);
        weaponType = EnemyWeaponType.None;
        controller!.Strike = "punch";
    }

    protected virtual void CreateBullet() => Fire(SendType.TryCreatePlayerBullet);

    protected void Fire(SendType message)
    {
        if (colliderProxy == null || colliderProxy.curColliderSize is not { IsDestroyed: false } held) return;
        foreach (var muzzle in held.GetBulletPos())
        {
            // Where he looks, not where his hand happens to point.
            var way = TargetTR == null ? ItemGO.Transform.Forward : Toward(muzzle.Position, TargetTR.Position);
            Send.SendMsg(message, GetBulletType(), way, muzzle, this);
        }
    }

    protected System.Collections.IEnumerator Shoot()
    {
        if (TargetTR != null) controller!.Rotate(Toward(BodyTR.Position, TargetTR.Position));
        if (!controller!.balanced) yield break;
        controller.Play("shoot");
        yield return Wait.Seconds(AimTime);
        if (controller.balanced && State is not (RoleState.None or RoleState.Die)) CreateBullet();
        CoDown = null;
    }
}
