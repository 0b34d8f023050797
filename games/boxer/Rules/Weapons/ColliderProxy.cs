namespace RazoRadidEnter;

/// <summary>On a weapon: how it is held, and whether it lies about.</summary>
public sealed class ColliderSize : Component
{
    /// <summary>Nobody takes it up before it has landed.</summary>
    private const float PickupTime = 0.75f;

    public EnemyWeaponType EnemyWeaponType;

    /// <summary>The room that it takes, on its object.</summary>
    public Vector3 centerPos, sizePos = Vector3.One;

    /// <summary>One strikes with it.</summary>
    public bool isCanReach = true;

    /// <summary>Blows from the front hit it instead of its owner.</summary>
    public bool IsShield;

    /// <summary>How much more than others it takes to tear it away.</summary>
    public float Firmness = 1;

    /// <summary>Lies somewhere and can be taken.</summary>
    [field: NotStored]
    public bool isBreak { get; private set; }

    /// <summary>Where its shots come from.</summary>
    public IEnumerable<Transform> GetBulletPos()
    {
        foreach (var child in Transform)
            if (child.Name.Contains("BulletPos")) yield return child;
    }

    public void SetBreak() => CallLater(() => isBreak = true, PickupTime);
}

/// <summary>In a fighter's right hand: holds all weapons, and shows one. A hard blow tears it away, and then anybody can have it.</summary>
public sealed class ColliderProxy : Component
{
    /// <summary>The force that the hand withstands.</summary>
    private const float PlayerGrip = 5000, EnemyGrip = 850;

    private static readonly Vector3 Jump = new(0, 5, 0);

    /// <summary>The weapon has struck something.</summary>
    public Action<Blow>? ColliderStay;

    /// <summary>It was torn away.</summary>
    public Action? BreakWeapon;

    /// <summary>It is gone, for whatever reason.</summary>
    public Action? BreackAction;

    public bool isPlayer;

    /// <summary>Whom it can strike.</summary>
    public int Mask;

    private readonly List<Collider> found = [];
    private RagdollController owner = null!;
    private BoxCollider? shield;

    /// <summary>The one he holds.</summary>
    public ColliderSize? curColliderSize { get; private set; }

    public void SetWeapon(EnemyWeaponType type)
    {
        if (curColliderSize != null) Break();
        foreach (var child in Transform)
        {
            if (child.Get<ColliderSize>() is not { } model || model.EnemyWeaponType != type) continue;
            // The model stays for the next time.
            curColliderSize = World.Instantiate(model, Transform);
            curColliderSize.Object.SetActive(true);
            break;
        }

        if (curColliderSize is not { IsShield: true } held) return;
        shield = held.Object.Add<BoxCollider>();
        (shield.Size, shield.Offset, shield.IsTrigger, held.Object.Layer) = (held.sizePos, held.centerPos, true, owner.Object.Layer);
    }

    /// <summary>A blow on its owner, or on itself.</summary>
    public void Bear(float impulse)
    {
        if (curColliderSize is not { IsDestroyed: false } held) return;
        if (held.IsShield)
        {
            SoundMgr.Instance.PlaySound("block");
            held.Transform.PunchScale(new(0.15f), 0.25f);
        }

        if (impulse / Clock.FixedStep <= (isPlayer ? PlayerGrip : EnemyGrip) * held.Firmness) return;
        BreakWeapon?.Invoke();
        Break();
    }

    /// <summary>It falls, and lies there for whoever comes.</summary>
    public void Break()
    {
        if (curColliderSize is not { IsDestroyed: false } held) return;
        curColliderSize = null;
        if (shield != null) shield.Destroy();
        shield = null;
        held.Transform.SetParent(EnemyMgr.Instance.WeaponRoot);
        held.Object.Layer = 0;
        var box = held.Object.Add<BoxCollider>();
        (box.Size, box.Offset) = (held.sizePos, held.centerPos);
        var body = held.Object.Add<Body3D>();
        (body.Velocity, body.Spin) = (Jump, new(200, 90, 0));
        held.SetBreak();
        BreackAction?.Invoke();
    }

    public void EnmeyDeath() => Break();

    protected override void OnCreate()
    {
        owner = GetAbove<RagdollController>()!;
        foreach (var child in Transform) child.Object.SetActive(false);
    }

    protected override void OnFixedUpdate()
    {
        if (curColliderSize is not { isCanReach: true } held || !owner.GrabRight.Enabled) return;
        var (place, turn, size) = (held.Transform, held.Transform.Rotation, held.sizePos * held.Transform.WorldScale);
        World.Physics3D.OverlapAll(Probe.Box(size, turn), place.ToWorld(held.centerPos), Mask, into: found);
        if (found.Count > 0) ColliderStay?.Invoke(new(found[0], found[0].ClosestPoint(place.ToWorld(held.centerPos))));
    }
}

/// <summary>Round the player's fighter: finds weapons that lie about.</summary>
public sealed class TriggerWeapon : Component, ITriggerHooks
{
    public Action<ColliderSize>? TriggerEnter;

    void ITriggerHooks.OnTriggerEnter(Collider other) => Tell(other);

    void ITriggerHooks.OnTriggerStay(Collider other) => Tell(other);

    private void Tell(Collider other)
    {
        if (other.Get<ColliderSize>() is { isBreak: true } loose) TriggerEnter?.Invoke(loose);
    }
}
