/*
 * Runs the hunt between wild and tame animals and puts them back between rounds. OnStart records
 * where an animal stands and subscribes ReSet to Battle_Reset. Once CanAttack is called,
 * AttackAnimal.OnUpdate looks for prey through FindDefense and See, then steers at it, or leaps
 * once at the rope if nobody can be reached. A touch ends the hunt for both: Dead hides them, and
 * SitUp shows them again shortly after. Wild ones share the prey's hasbeChoose flag, so that two
 * do not chase the same one.
 */
namespace RoruzizaDeduruz;

/// <summary>Somebody in the ring. It can be tied up, and it can be caught; a new round puts it back.</summary>
public abstract class BaseAnimal : Component
{
    private const float TiedReach = 0.05f, RopeWidth = 0.2f;

    /// <summary>
    /// The diagonal ways are longer than 1, so checkBeContain normalizes them. A rope missing in a
    /// single one of the eight ways means not tied.
    /// </summary>
    private static readonly Vector2[] Ways = [new(0, 1), new(1, 0), new(-1, 0), new(0, -1), new(1, 1), new(1, -1), new(-1, -1), new(-1, 1)];

    public float Speed = 2;

    /// <summary>What one sees of it.</summary>
    public Transform Figure = null!;

    public Mood Face;
    public Clip Idle = null!;
    public Clip Walk = null!;

    private const float DustSeconds = 0.35f;

    private CapsuleCollider? body;
    private bool isWalking;
    /// <summary>
    /// Taken in OnStart, because Leap moves the figure and the chase turns it.
    /// </summary>
    private (Vector3 Place, Vector3 Turn) rest;

    protected Body3D mRig { get; private set; } = null!;

    /// <summary>On the floor.</summary>
    public Vector2 StartPos { get; private set; }

    [field: NotStored] public bool isDead { get; private set; }

    public Vector2 Place => new(Transform.Position.X, Transform.Position.Z);

    public float Radius => (body == null ? body = Get<CapsuleCollider>()! : body).Radius;

    protected static LevelEnter Level => RoruzizaDeduruzEnter.Instance.curLevelEnter!;

    protected static Rope Rope => Only<DrawColliderLine>.Instance!.mRope;

    /// <summary>The rope is all round it.</summary>
    public bool checkBeContain() =>
        Array.TrueForAll(Ways, way => Rope.Meet(Place, Vector2.Normalize(way), Radius + TiedReach + RopeWidth) < float.PositiveInfinity);

    public virtual void ReSet()
    {
        // A SitUp still waiting would otherwise make the animal sad in the new round.
        CancelCalls();
        // It may be in the middle of a leap.
        this.KillTweens();
        isDead = false;
        Figure.Object.SetActive(true);
        (Figure.LocalPosition, Figure.LocalEuler) = rest;
        Get<CapsuleCollider>()!.Enabled = mRig.Enabled = true;
        mRig.Velocity = default;
        Transform.Position = new(StartPos.X, 0, StartPos.Y);
        Feel(Face);
    }

    public virtual void Dead()
    {
        if (isDead) return;
        isDead = true;
        Figure.Object.SetActive(false);
        // Only the collider, the rig and the figure go off. The animal is still found among its
        // level's children, hence the isDead checks elsewhere.
        Get<CapsuleCollider>()!.Enabled = mRig.Enabled = false;
    }

    /// <summary>Nobody is eaten: when the dust has settled they look at each other, ashamed.</summary>
    public void SitUp() => CallLater(() =>
    {
        // isDead stays true here, so the animal is seen again but neither walks nor hunts until
        // ReSet.
        Figure.Object.SetActive(true);
        Figure.Get<ClipPlayer>()!.Continue(Idle, 0);
        Feel(Mood.Sad);
        Figure.PunchScale(new(0, -0.3f * Figure.LocalScale.Y, 0), 0.4f);
    }, DustSeconds);

    public void Feel(Mood mood) => Figure.Object.Feel(mood);

    protected override void OnStart()
    {
        StartPos = Place;
        mRig = Get<Body3D>()!;
        rest = (Figure.LocalPosition, Figure.LocalEuler);
        mRig.Velocity = default;
        EventManager.Instance.AddListener(EventDefine.Battle_Reset, ReSet);
        Feel(Face);
    }

    protected override void OnUpdate()
    {
        if (isDead) return;
        // Compares squared speed: 0.2 means about 0.45 units a second.
        var walks = mRig.Velocity.LengthSquared() > 0.2f;
        if (walks == isWalking) return;
        isWalking = walks;
        Figure.Get<ClipPlayer>()!.Continue(walks ? Walk : Idle, 0.15f);
    }
}

/// <summary>A tame one.</summary>
public sealed class DefenseAnimal : BaseAnimal
{
    /// <summary>Some wild one is after it.</summary>
    [field: NotStored] public bool hasbeChoose { get; set; }

    public override void ReSet()
    {
        base.ReSet();
        // AttackAnimal.Dead forgets its prey without clearing this flag, so a caught one would
        // stay claimed in the next round.
        hasbeChoose = false;
    }
}

/// <summary>A wild one. Once it may, it runs at the nearest tame one that the rope does not keep from it.</summary>
public sealed class AttackAnimal : BaseAnimal, IContactHooks
{
    private const float Sight = 5, Width = 0.2f;

    private bool canAtttack;
    private DefenseAnimal? mDefense;
    /// <summary>
    /// Allows one leap a round. The search for prey goes on after it.
    /// </summary>
    private bool hasLeapt;

    public void CanAttack() => canAtttack = true;

    /// <summary>
    /// DrawColliderLine ends the round early when this is false for all wild ones.
    /// </summary>
    public bool IsAttacking() => canAtttack && mDefense != null;

    public override void ReSet()
    {
        base.ReSet();
        Drop();
        hasLeapt = false;
    }

    public override void Dead()
    {
        base.Dead();
        mDefense = null;
        canAtttack = false;
    }

    /// <summary>Claims the nearest one on a free way whom nobody else is after.</summary>
    public void FindDefense()
    {
        var all = Level.Object.GetAllBelow<DefenseAnimal>();
        var nearest = float.PositiveInfinity;
        foreach (var prey in all)
        {
            if (prey.isDead) continue;
            var way = Vector2.Normalize(prey.Place - Place);
            // What is seen may be another tame one standing in front of prey, so the claim goes to
            // the one seen. Null means too far off or behind the rope.
            if (See(way) is not { hasbeChoose: false } seen) continue;
            var distance = Vector2.Distance(seen.Place, Place);
            if (distance < nearest)
            {
                nearest = distance;
                mDefense = seen;
            }
        }

        if (mDefense == null) return;
        mDefense.hasbeChoose = true;
        mDefense.Feel(Mood.Scared);
        Feel(Mood.Grin);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!canAtttack || isDead) return;
        // Another wild one may have caught the prey meanwhile. FindDefense needs mDefense empty,
        // or it would claim the old one again.
        if (mDefense == null || mDefense.isDead)
        {
            mDefense = null;
            FindDefense();
            if (mDefense == null && !hasLeapt) Leap();
            return;
        }

        var way = Vector2.Normalize(mDefense.Place - Place) * Speed;
        mRig.Velocity = new(way.X, 0, way.Y);
        // Zero degrees faces along Z: a way of (1, 0) gives 90.
        Figure.LocalEuler = Figure.LocalEuler with { Y = MathF.Atan2(way.X, way.Y) * 180 / MathF.PI };
    }

    void IContactHooks.OnContactStay(Contact contact)
    {
        if (!canAtttack || isDead || contact.Other.Object.Get<DefenseAnimal>() is not { isDead: false } victim) return;
        // Drop has to come before Dead, which would lose the chosen one without freeing it for
        // others.
        if (victim != mDefense)
        {
            Log.Info("吃了其他的");
            Drop();
        }

        Level.createSmoke((Transform.Position + victim.Transform.Position) / 2);
        victim.Dead();
        Dead();
        victim.SitUp();
        SitUp();
    }

    private void Drop()
    {
        if (mDefense != null) mDefense.hasbeChoose = false;
        mDefense = null;
        canAtttack = false;
    }

    /// <summary>The first tame one that way, unless the rope is before it.</summary>
    private DefenseAnimal? See(Vector2 way)
    {
        var layer = World.Layers.Mask(GameLayer.Defense);
        if (World.Physics3D.Sweep(Probe.Ball(Width), Transform.Position + new Vector3(0, 0.5f, 0), new(way.X, 0, way.Y), Sight, layer) is not { } hit)
            return null;
        // Sideways by the ball's radius: for the way (0, 1) this is (-0.2, 0). The middle and both
        // edges of the path are tested, and a rope across one of them blocks the view.
        var aside = new Vector2(-way.Y, way.X) * Width;
        // A rope that lies tight round somebody is nearer than his fur.
        var reach = hit.Distance + Width + Rope.Strand.Radius;
        foreach (var from in new[] { Place, Place + aside, Place - aside })
            if (Rope.Meet(from, way, reach) <= reach) return null;
        return hit.Object.Get<DefenseAnimal>();
    }

    /// <summary>He jumps all the same, and the rope throws him back on his bottom.</summary>
    private void Leap()
    {
        // Set before the early returns, so a leap that finds no prey or no rope is not tried
        // again.
        hasLeapt = true;
        var prey = Level.Object.GetAllBelow<DefenseAnimal>().Where(prey => !prey.isDead).MinBy(prey => Vector2.Distance(prey.Place, Place));
        if (prey == null) return;
        var way = Vector2.Normalize(prey.Place - Place);
        var reach = Rope.Meet(Place, way, Sight);
        // Meet gives infinity when no rope lies within Sight, and then there is nothing to bounce
        // off.
        if (reach > Sight) return;
        var rest = Figure.LocalPosition;
        // Stops 0.2 short of the rope; closer than that, he jumps on the spot.
        var goal = new Vector3(way.X, 0, way.Y) * MathF.Max(0, reach - 0.2f);
        // Only the figure flies, and the body stays. The arc is highest halfway, 2.4 * 0.5 * 0.5 =
        // 0.6; the way back counts from 1 to 0 and rises 0.4.
        this.Count(0, 1, 0.28f, share => Figure.LocalPosition = rest + goal * share + new Vector3(0, 2.4f * share * (1 - share), 0)).OnDone(() =>
        {
            Feel(Mood.Surprised);
            World.Effects.Play("stars", Transform.Position + goal + new Vector3(0, 0.9f, 0));
            World.Sounds.Play("boing");
            Only<DrawColliderLine>.Instance!.Bulge(Place + way * reach, way);
            prey.Feel(Mood.Grin);
            this.Count(1, 0, 0.35f, share => Figure.LocalPosition = rest + goal * share + new Vector3(0, 1.6f * share * (1 - share), 0)).Ease(Ease.QuadOut);
        });
    }
}
