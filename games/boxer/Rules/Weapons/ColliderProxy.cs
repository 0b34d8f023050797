namespace RazoRadidEnter;

/// <summary>On a fighter: where his weapon is.</summary>
public sealed class WeaponProxy : Component
{
    public ColliderProxy? colliderProxy;

    /// <summary>What holds it in his hand.</summary>
    public SceneObject? weaponGO;

    /// <summary>He lets go of it.</summary>
    public void ReleaseWeapon()
    {
        if (colliderProxy != null) colliderProxy.Break();
    }
}

/// <summary>In a fighter's right hand: holds all weapons, and shows one. A hard blow tears it away, and then anybody can have it.</summary>
public sealed class ColliderProxy : Component
{
    /// <summary>The force that the hand withstands. Before the bell nothing is torn from it.</summary>
    private const float PlayerGrip = 5000, EnemyGrip = 850, FirmGrip = 999999;

    private static readonly Vector3 Jump = new(0, 5, 0);

    /// <summary>Before the trunk, on the scale of the toy.</summary>
    private static readonly Vector3 ShieldPlace = new(0, 0.38f, 0.82f);

    /// <summary>The weapon has struck something.</summary>
    public Action<Blow>? ColliderStay;

    /// <summary>It was torn away.</summary>
    public Action? BreakWeapon;

    /// <summary>It is gone, for whatever reason.</summary>
    public Action? BreackAction;

    public bool isPlayer;

    /// <summary>Whom it can strike.</summary>
    public int Mask;

    private readonly Hearing heard = new();
    private readonly List<Collider> found = [];
    private readonly List<ColliderSize> colliderSizeList = [];
    private RagdollController owner = null!;
    private BoxCollider? shield;
    private float grip = FirmGrip;

    /// <summary>The one he holds.</summary>
    public ColliderSize? curColliderSize { get; private set; }

    /// <summary>He had one, and has lost it.</summary>
    public bool isBreak { get; private set; }

    /// <summary>Whatever it touches now, it strikes.</summary>
    public bool isCollider => curColliderSize is { IsDestroyed: false, isCanReach: true } && owner.GrabRight.Enabled
        && BattleMgr.Instance.state != BattleState.Wait;

    public void SetWeapon(EnemyWeaponType type)
    {
        if (curColliderSize != null) Break();
        if (colliderSizeList.Find(model => model.EnemyWeaponType == type) is not { } chosen) return;
        // The model stays for the next time.
        curColliderSize = World.Instantiate(chosen, Transform);
        curColliderSize.Object.SetActive(true);
        isBreak = false;
        if (curColliderSize is not { IsShield: true } held) return;
        shield = held.Object.Add<BoxCollider>();
        shield.Size = held.sizePos;
        shield.Offset = held.centerPos;
        shield.IsTrigger = true;
        held.Object.Layer = owner.Object.Layer;
    }

    /// <summary>Where shots of his weapon come from.</summary>
    public IEnumerable<Transform> GetCurWeaponTR() => curColliderSize is { IsDestroyed: false } held ? held.GetBulletPos() : [];

    /// <summary>A blow on its owner, or on itself.</summary>
    public void Bear(float impulse)
    {
        if (curColliderSize is not { IsDestroyed: false } held) return;
        if (held.IsShield)
        {
            SoundMgr.Instance.PlaySound("block");
            held.Transform.PunchScale(new(0.15f), 0.25f);
        }

        if (impulse / Clock.FixedStep <= grip * held.Firmness) return;
        BreakWeapon.Tell();
        Break();
    }

    /// <summary>It falls, and lies there for whoever comes.</summary>
    public void Break()
    {
        if (curColliderSize is not { IsDestroyed: false } held) return;
        curColliderSize = null;
        isBreak = true;
        if (shield != null) shield.Destroy();
        shield = null;
        held.Transform.SetParent(EnemyMgr.Instance.WeaponRoot);
        held.SetBreak(Jump);
        BreackAction?.Invoke();
    }

    public void EnmeyDeath() => Break();

    protected override void OnCreate()
    {
        owner = GetAbove<RagdollController>()!;
        foreach (var child in Transform)
        {
            child.Object.SetActive(false);
            if (child.Get<ColliderSize>() is { } model) colliderSizeList.Add(model);
        }
    }

    protected override void OnEnable() => heard.Add(SendType.GameBattleStart, OnGameBattleStart);

    protected override void OnDisable()
    {
        grip = FirmGrip;
        heard.Clear();
    }

    protected override void OnFixedUpdate()
    {
        if (!isCollider) return;
        var place = curColliderSize!.Transform;
        var size = curColliderSize.sizePos * curColliderSize.Transform.WorldScale;
        var middle = place.ToWorld(curColliderSize.centerPos);
        World.Physics3D.OverlapAll(Probe.Box(size, place.Rotation), middle, Mask, into: found);
        if (found.Count > 0) ColliderStay?.Invoke(new(found[0], found[0].ClosestPoint(middle)));
    }

    /// <summary>However the hands turn, a shield stands upright before him.</summary>
    protected override void OnLateUpdate()
    {
        if (shield == null) return;
        var trunk = owner.Body.Transform;
        curColliderSize!.Transform.SetPose(trunk.ToWorld(ShieldPlace), trunk.Rotation);
    }

    private void OnGameBattleStart(object[] values) => grip = isPlayer ? PlayerGrip : EnemyGrip;
}

/// <summary>Round the player's fighter: finds weapons that lie about.</summary>
public sealed class TriggerWeapon : Component, ITriggerHooks
{
    /// <summary>Whose hands are free again so long after the last weapon.</summary>
    private const float Patience = 1;

    /// <summary>The fighter: nothing of his own counts.</summary>
    public Transform? rootTR;

    public Action<ColliderSize>? TriggerEnter;

    private float taken;

    void ITriggerHooks.OnTriggerEnter(Collider other) => Tell(other);

    void ITriggerHooks.OnTriggerStay(Collider other) => Tell(other);

    protected override void OnStart()
    {
        if (rootTR == null) Log.Error("Root TR is null!");
    }

    private void Tell(Collider other)
    {
        if (Clock.Time < taken || other.Get<ColliderSize>() is not { isBreak: true } loose || rootTR == null || loose.Transform.IsBelow(rootTR)) return;
        taken = Clock.Time + Patience;
        TriggerEnter?.Invoke(loose);
    }
}
