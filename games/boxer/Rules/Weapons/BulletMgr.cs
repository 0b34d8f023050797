/*
 * Flies the shots of opponents, of the player and of cannon traps, and reports whom they hit.
 * Requests come in as messages that Init listens for; each kind has a list of its own, from which
 * Free picks a resting bullet of the wanted type or adds a new one, and SetData launches it.
 * Contacts travel from ColliderCheck through the handler in BulletBase to OnHit of the concrete
 * class, which sends the damage on as a message. BulletMgr.Update has to run every frame, as it
 * alone counts the flight time after which a bullet rests again.
 */
namespace RazoRadidEnter;

public enum BulletType
{
    None,
    Gun,
    Arrow,
    Cannon,
}

/// <summary>Whatever flies, in the hands of whoever has shot it. Used again and again.</summary>
public abstract class BulletBase
{
    protected readonly Body rb;
    private readonly float moveTime;
    /// <summary>
    /// Seconds since the last launch.
    /// </summary>
    private float curTime;

    /// <summary>
    /// Ties one object to one bullet for good: the handler set here serves each later flight too,
    /// so Launch never has to hook it up again.
    /// </summary>
    protected BulletBase(SceneObject item, BulletType type, float moveTime)
    {
        ItemGO = item;
        Type = type;
        this.moveTime = moveTime;
        rb = item.Get<Body>()!;
        item.GetOrAdd<ColliderCheck>().colliderEvent = contact =>
        {
            // A hit that counts silences the rest of the flight. A contact that OnHit turns down
            // leaves the bullet live, so a shot that glances off a wall can still hurt.
            if (isHit || State != ItemState.Use) return;
            isHit = OnHit(contact.OtherObject);
        };
    }

    public SceneObject ItemGO { get; }

    public BulletType Type { get; }

    public Transform Trans => ItemGO.Transform;

    /// <summary>Whether it flies.</summary>
    public ItemState State { get; private set; }

    /// <summary>It has hurt somebody; it flies on and does no harm.</summary>
    protected bool isHit { get; private set; }

    public void Update()
    {
        if (State != ItemState.Use) return;
        // The time is tested before it is added to: with 2 seconds to fly and steps of 0.5, four
        // updates bring it to 2 and the fifth puts the bullet to rest.
        if (curTime >= moveTime) ClearData();
        else curTime += World.Current.Clock.Delta;
    }

    public void ClearData()
    {
        // This is the state that Free looks for, so from here on the bullet may be handed out
        // again.
        State = ItemState.None;
        curTime = 0;
        ItemGO.SetActive(false);
    }

    /// <summary>Off it goes.</summary>
    protected void Launch(Transform spawn, Vector3 way, float force)
    {
        isHit = false;
        State = ItemState.Use;
        curTime = 0;
        // Placed before it is shown, so that it does not appear where its last flight ended.
        Trans.SetPose(spawn.Position, Rotation.Towards(way));
        ItemGO.SetActive(true);
        // The speed that a force gives within one fixed step: force 1200, a step of 0.02 and a
        // mass of 1 give 24. The length of the direction counts as well, so it should be 1.
        rb.Velocity = way * (force * World.Current.Clock.FixedStep / rb.Mass);
    }

    /// <summary>True when that was whom it was meant for.</summary>
    protected abstract bool OnHit(SceneObject other);
}

/// <summary>An opponent's shot.</summary>
public sealed class BulletItemView(SceneObject item, BulletType type) : BulletBase(item, type, 2)
{
    private const float ArrowForce = 2000, ShotForce = 800, FullDistance = 17, MostMiss = 2;

    /// <summary>
    /// His damage is read when the shot hits, not when it leaves.
    /// </summary>
    private PlayerItemView? shooter;

    public void SetData(Transform spawn, Vector3 way, PlayerItemView by)
    {
        shooter = by;
        var target = by.TargetTR;
        // Who stands still with a crossbow does not aim so well.
        if (target != null && Type == BulletType.Arrow && by is EnemyItemView { IsCanMove: false })
            way = Vector3.Normalize(target.Position + new Vector3(Miss(), Miss(), Miss()) - spawn.Position);
        // Full force belongs to 17 units, and to a shot without a target. The factor never drops
        // below a half, but has no upper end: 4 units give 0.5, 34 give 2.
        var distance = target == null ? FullDistance : Vector3.Distance(target.Position, spawn.Position);
        Launch(spawn, way, Math.Max(0.5f, distance / FullDistance) * (Type == BulletType.Arrow ? ArrowForce : ShotForce));
    }

    /// <summary>
    /// Drawn anew for each axis, so the point aimed at lies in a cube of side 4 round the target.
    /// </summary>
    private static float Miss() => World.Current.Dice.Range(-MostMiss, MostMiss);

    protected override bool OnHit(SceneObject other)
    {
        // Comes before the test of whom it met, so the burst also shows on walls.
        if (Type == BulletType.Cannon) ParticleMgr.Instance.CreateParticle(ParticleType.Fx_cannon, Trans.Position, 0.6f);
        if (other.Tag == Sides.CanBeGrabbed && World.Current.Layers[other.Layer] == Sides.Player)
        {
            Send.SendMsg(SendType.EnemyATK, shooter!.Damage);
            return true;
        }

        // A cannon shot ends at the first thing that is not the player; other shots fly on until
        // their time is up.
        if (Type == BulletType.Cannon) ClearData();
        return false;
    }
}

/// <summary>One of the player's.</summary>
public sealed class BulletPlayerItemView(SceneObject item, BulletType type) : BulletBase(item, type, 2)
{
    private const float ArrowForce = 2000, ShotForce = 900;

    private PlayerItemView? itemView;

    public void SetData(Transform spawn, Vector3 way, PlayerItemView by)
    {
        itemView = by;
        // Whatever is not a gun gets half the arrow force, 1000 against 900.
        Launch(spawn, way, Type == BulletType.Gun ? ShotForce : ArrowForce / 2);
    }

    protected override bool OnHit(SceneObject other)
    {
        if (other.Tag != Sides.CanBeGrabbed) return false;
        Send.SendMsg(SendType.PlayerATK, other, itemView!.Damage);
        ParticleMgr.Instance.CreateParticle(ParticleType.Fx_hit, Trans.Position, 0.7f);
        return true;
    }
}

/// <summary>The ball of a trap.</summary>
public sealed class BulletTrapItemView(SceneObject item, BulletType type) : BulletBase(item, type, 0.65f)
{
    private const float LaunchForce = 1200, Throw = 6.5f;

    private int Damage;

    public void SetData(Transform spawn, int damage)
    {
        Damage = damage;
        Launch(spawn, spawn.Forward, LaunchForce);
    }

    protected override bool OnHit(SceneObject other)
    {
        if (other.Tag != Sides.CanBeGrabbed) return false;
        var place = other.Transform.Position;
        // A point to throw him towards: one second of the ball's flight away, and 2 above him.
        // From (3, 1, 0) with a velocity of (20, -1, 0) it is (23, 3, 0).
        Send.SendMsg(SendType.PlayerTrapATK, other, place + rb.Velocity with { Y = 2 }, Damage, Throw);
        return true;
    }
}

/// <summary>Tells what its object runs into.</summary>
public sealed class ColliderCheck : Component, IContactHooks
{
    public Action<Contact>? colliderEvent;

    void IContactHooks.OnContactEnter(Contact contact) => colliderEvent?.Invoke(contact);
}

public sealed class BulletMgr : Manager<BulletMgr>
{
    /// <summary>
    /// Bullets are added to these lists and never taken out; one at rest waits here for its next
    /// shot.
    /// </summary>
    private readonly List<BulletItemView> bulletList = [];
    private readonly List<BulletPlayerItemView> bulletPlayerList = [];
    private readonly List<BulletTrapItemView> bulletTrapList = [];

    public void Init()
    {
        // The values go by position and are cast unchecked, so senders must keep to this order and
        // to these types.
        Hear(SendType.TryCreateBullet, values => CreateBullet((BulletType)values[0], (Vector3)values[1], (Transform)values[2], (PlayerItemView)values[3]));
        Hear(SendType.TryCreatePlayerBullet,
            values => CreatePlayerBullet((BulletType)values[0], (Vector3)values[1], (Transform)values[2], (PlayerItemView)values[3]));
        Hear(SendType.CreateTrapCannonBullet, values => CreateTrapBullet((BulletType)values[0], (Transform)values[1], (int)values[2]));
    }

    public void Update()
    {
        foreach (var bullet in bulletList) bullet.Update();
        foreach (var bullet in bulletPlayerList) bullet.Update();
        foreach (var bullet in bulletTrapList) bullet.Update();
    }

    public void CreateBullet(BulletType type, Vector3 dir, Transform spawn, PlayerItemView by)
    {
        SoundMgr.Instance.PlaySound(type == BulletType.Arrow ? "bow" : "gun 2", 0.7f);
        Free(bulletList, type, $"bullet_{type}", item => new(item, type)).SetData(spawn, dir, by);
    }

    public void CreatePlayerBullet(BulletType type, Vector3 dir, Transform spawn, PlayerItemView by)
    {
        SoundMgr.Instance.PlaySound(type == BulletType.Arrow ? "bow" : "gun 2");
        Free(bulletPlayerList, type, $"bullet_{type}_Player", item => new(item, type)).SetData(spawn, dir, by);
    }

    public void CreateTrapBullet(BulletType type, Transform spawn, int damage)
    {
        SoundMgr.Instance.PlaySound("cannon");
        Free(bulletTrapList, type, "bulletTrap", item => new(item, type)).SetData(spawn, damage);
    }

    /// <summary>One that has landed, or a new one.</summary>
    private static T Free<T>(List<T> list, BulletType type, string template, Func<SceneObject, T> make) where T : BulletBase
    {
        // A resting bullet keeps its state until it is launched, so callers call SetData at once;
        // otherwise the next request would get the same one.
        foreach (var bullet in list)
            if (bullet.State == ItemState.None && bullet.Type == type) return bullet;
        var made = make(ObjectPool.Instance.Get("Bullet", template)!);
        list.Add(made);
        return made;
    }
}
