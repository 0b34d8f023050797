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
    /// <summary>Of the right glove while it holds something, and of both when they are large.</summary>
    private const float GetWeaponSize = 1, LargeGlove = 2;

    private const int StrongDamage = 20;

    /// <summary>Cosine of how far to the side a shield still covers him.</summary>
    private const float Cover = 0.4f;

    private static readonly Wait waitTime = Wait.Seconds(0.35f), waitDown = Wait.Seconds(0.5f);

    private static readonly EnemyWeaponType[] weaponTypesList = [EnemyWeaponType.BaseBall, EnemyWeaponType.Plunger, EnemyWeaponType.Gun,
        EnemyWeaponType.CrossBow, EnemyWeaponType.Shield];

    protected Routine? CoDown;

    protected WeaponProxy? weaponProxy;

    /// <summary>Left and right.</summary>
    private readonly List<Transform> boxsList = [];

    private BonusType curBonusType;

    public EnemyWeaponType weaponType { get; protected set; }

    /// <summary>How large his gloves are.</summary>
    public float BoxSize { get; private set; } = 1;

    protected ColliderProxy? colliderProxy => weaponProxy != null ? weaponProxy.colliderProxy : null;

    private float RightSize => weaponType == EnemyWeaponType.None ? BoxSize : GetWeaponSize;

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
        if (colliderProxy != null)
        {
            // What he held falls first.
            colliderProxy.SetWeapon(type);
            controller!.Strike = type is EnemyWeaponType.None or EnemyWeaponType.Shield ? "punch" : "swing";
        }

        weaponType = type;
    }

    /// <summary>Both gloves.</summary>
    public void SetBoxSize(float scale)
    {
        BoxSize = scale;
        for (var i = 0; i < boxsList.Count; i++) SetBox(i, scale);
    }

    /// <summary>The one that holds weapons.</summary>
    public void SetBoxSizeRight(float scale)
    {
        if (boxsList.Count == 2) SetBox(1, scale);
        else Log.Error("Box List Count is Error!");
    }

    public void SetBonusEffect(BonusType type)
    {
        curBonusType = type;
        switch (type)
        {
            case BonusType.Invulnerability:
                SetMat();
                break;
            case BonusType.RandomWeapon:
                TakeWeapon(World.Dice.Pick(weaponTypesList));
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

        TakeWeapon(loose.EnemyWeaponType);
        loose.Object.Destroy();
        SoundMgr.Instance.PlaySound("power up");
    }

    /// <summary>His weapon is gone.</summary>
    protected virtual void OnBreakAction()
    {
        CoDelegator.StopCoroutineEx(CoDown);
        weaponType = EnemyWeaponType.None;
        controller!.Strike = "punch";
        SetBoxSizeRight(RightSize);
        PutWeaponDown();
    }

    /// <summary>What covers him from a blow that comes from some place.</summary>
    internal ColliderProxy? ShieldTowards(Vector3 place)
    {
        if (colliderProxy is not { curColliderSize: { IsDestroyed: false, IsShield: true } } held || !controller!.balanced) return null;
        var ahead = Vector3.Transform(Vector3.UnitZ, Rotation.FromEuler(0, controller.Figure.Facing, 0));
        return Vector3.Dot(ahead, Toward(BodyTR.Position, place)) > Cover ? held : null;
    }

    /// <summary>For each muzzle of what he holds.</summary>
    protected virtual void CreateBullet() => Fire(SendType.TryCreatePlayerBullet);

    protected void Fire(SendType message)
    {
        if (colliderProxy == null) return;
        foreach (var muzzle in colliderProxy.GetCurWeaponTR())
        {
            // Where he looks, not where his hand happens to point.
            var way = TargetTR == null ? Trans.Forward : Toward(muzzle.Position, TargetTR.Position);
            Send.SendMsg(message, GetBulletType(), way, muzzle, this);
        }
    }

    /// <summary>Holds out what he has in his hand.</summary>
    protected virtual void PutWeaponNotDown()
    {
        controller!.Play("shoot");
        if (TargetTR != null && colliderProxy is { curColliderSize: { IsDestroyed: false } held }) held.Rotate(TargetTR.Position);
    }

    protected virtual void PutWeaponDown()
    {
        if (colliderProxy is { curColliderSize: { IsDestroyed: false } held }) held.Lower();
    }

    /// <summary>Aims, shoots, and lets the weapon sink.</summary>
    protected System.Collections.IEnumerator CoDelayDown()
    {
        if (TargetTR != null) controller!.Rotate(Toward(BodyTR.Position, TargetTR.Position));
        if (!controller!.balanced) yield break;
        PutWeaponNotDown();
        yield return waitTime;
        if (controller.balanced && State is not (RoleState.None or RoleState.Die)) CreateBullet();
        yield return waitDown;
        if (State != RoleState.None) PutWeaponDown();
        CoDown = null;
    }

    private void TakeWeapon(EnemyWeaponType type)
    {
        SetWeapon(type);
        SetBoxSizeRight(GetWeaponSize);
    }

    /// <summary>He glows while nobody can hurt him.</summary>
    private void SetMat()
    {
        skillProxy.ShowStrong();
        SkillProxy.Paint(animProxy.Object.GetAllBelow<MeshRenderer>(true));
    }

    private void FindBoxes()
    {
        boxsList.Clear();
        foreach (var name in new[] { "left hand", "right hand" }) boxsList.Add(Trans.FindDeep(name)!);
    }

    private void SetBox(int index, float scale)
    {
        boxsList[index].LocalScale = new(scale);
        (index == 0 ? controller!.GrabLeft : controller!.GrabRight).Size = scale;
    }
}
