/*
 * Moves bullets, lets them strike or bounce, and keeps used ones for later shots. In each fixed
 * step a bullet sweeps the way ahead; a hit is reported through TellTouch and comes back to
 * OnCollideEnter, which either turns the bullet round or pushes what was struck and marks the
 * bullet as spent. Spent, overdue and sunken bullets return to the pool of the current bout.
 * Velocity and player must be set before OnShoot, which reads both.
 */
using Quib;

namespace DiviveZeri.JaroPlatformDuel;

/// <summary>Flies straight on until it meets something; rubber throws it back.</summary>
public sealed class PlatformDuelBullet : QuibMono
{
    private const float LongestFlight = 10, Deep = -0.6f;

    /// <summary>Those who are hit are lifted a little, or they would only slide.</summary>
    private static readonly Vector3 Lift = new(0, 0.12f, 0);

    private static readonly Color Ours = Color.Rgb(0xFFF6C8), Theirs = Color.Rgb(0xFF8A70);

    /// <summary>Hears what it meets.</summary>
    public QuibFunc_OnCollideEnter? collide;

    /// <summary>The push for a thing, and for a duellist.</summary>
    public float force = 10, forctToPlayer = 80;

    /// <summary>Who has shot it.</summary>
    [NotStored] public PlatformDuelPlayer? player;

    private SphereCollider shape = null!;
    private TrailRenderer trail = null!;
    private float flight;
    /// <summary>
    /// Set by a hit that ends the flight and read right after TellTouch; a bounce leaves it false.
    /// </summary>
    private bool isSpent;

    [field: NotStored] public Vector3 Velocity { get; set; }

    /// <summary>It has a new owner, and its way begins anew.</summary>
    public void OnShoot()
    {
        // Copies are used again. One that ran out of time would still hold more than 10 seconds
        // here and vanish after its first step.
        flight = 0;
        isSpent = false;
        Transform.Rotation = Rotation.Towards(Velocity);
        trail.Look.Color = player!.isPlayer ? Ours : Theirs;
    }

    protected override void OnCreate() => (shape, trail) = (Get<SphereCollider>()!, Get<TrailRenderer>()!);

    protected override void OnStart() => collide!.onCollideEnter += OnCollideEnter;

    protected override void OnFixedUpdate()
    {
        var from = Transform.Position;
        var way = Velocity * Clock.FixedStep;
        // Clears the shooter's own layer from the mask: a bullet shot from layer 14 passes through
        // everything on layer 14.
        var others = PhysicsSpace.Visible & ~(1 << player!.Object.Layer);
        // The whole step is swept, not just its end, or a fast bullet could jump across a thin
        // wall.
        if (World.Physics3D.Sweep(Probe.Ball(shape.Radius), from, Vector3.Normalize(way), way.Length(), others, false) is { } hit)
        {
            // Stops 0.02 short of the surface. Max keeps a hit at 0.01 from moving the bullet
            // backwards.
            Transform.Position = from + Vector3.Normalize(way) * MathF.Max(0, hit.Distance - 0.02f);
            World.Physics3D.TellTouch(shape, hit, Velocity);
            // Only now: what it has met must still find it.
            if (isSpent) Recycle();
            return;
        }

        Transform.Position = from + way;
        flight += Clock.FixedStep;
        if (flight > LongestFlight || Transform.Position.Y < Deep) Recycle();
    }

    private void OnCollideEnter(Contact contact)
    {
        var thing = contact.Other.Object;
        var way = Vector3.Normalize(Velocity);
        var struck = thing.Get<FigurePart>() is { } part ? part.Figure.Get<PlatformDuelPlayer>() : null;
        if (thing.GetAbove<PlatformDuelCubeBounce>() != null)
        {
            // Speed, owner and flight time carry on, so a bouncing bullet still runs out after
            // LongestFlight.
            Velocity = Vector3.Reflect(Velocity, contact.Normal);
            Transform.Rotation = Rotation.Towards(Velocity);
            Show("EF_pinghengduijue_06_fantan", "bullet_bounce");
            return;
        }

        isSpent = true;
        // Shields and bars; all else that gives way is a body, or breaks.
        var isSteel = struck != null ? struck.IsCovered(way) : contact.OtherBody == null && thing.GetAbove<PlatformDuelCubeBrick>() == null;
        // Lift turns the push without adding to it, as the sum is normalized again: a level shot
        // of 130 gives about 15.5 upwards.
        if (struck != null) struck.BeHit(forctToPlayer * Vector3.Normalize(way + Lift), contact.Point);
        else if (contact.OtherBody is var body && body != null) body.AddForceAt(force * way, contact.Point, Push.Impulse);
        // A bounce has returned above and steel is excluded, so the hint stays until one of the
        // player's bullets meets something else.
        if (player!.isPlayer && !isSteel) GameSigns.HideHint(World);
        if (isSteel) Show("EF_pinghengduijue_06_fantan", "clang");
        else Show("EF_pinghengduijue_01_zidandaji", struck != null ? "hit" : "thud");

        void Show(string effect, string sound)
        {
            Root.Any<QuibVfxMgr>()!.PlayVfxForAWhile(effect, 1, contact.Point, Rotation.Towards(contact.Normal));
            Root.Any<QuibSfxMgr>()!.PlaySfxForAWhile(sound, 1);
        }
    }

    private void Recycle() => Root.Any<QuibLevelMgr>()!.curLevel!.bulletPool!.Recyele(Object);
}

/// <summary>Each bout has its own bullets.</summary>
public sealed class PlatformDuelBulletPool : QuibMono
{
    private const int Batch = 10;

    public PlatformDuelBullet? bullet;

    private readonly Stack<SceneObject> sFireBll = [];

    public SceneObject GetObj(Vector3 position, Quaternion rotation)
    {
        // Refills while one is still left: the first call makes 10 and leaves 9, and a later one
        // finding 1 goes up to 11 before it takes its own.
        if (sFireBll.Count <= 1) Creat(Batch);
        var made = sFireBll.Pop();
        made.Transform.SetPose(position, rotation);
        made.SetActive(true);
        return made;
    }

    public void Recyele(SceneObject used)
    {
        // A second return of the same bullet is ignored; pushed twice, it would be handed to two
        // shots at once.
        if (!used.IsSelfActive) return;
        used.SetActive(false);
        sFireBll.Push(used);
    }

    public void Creat(int count)
    {
        for (var i = 0; i < count; i++) sFireBll.Push(World.Instantiate(bullet!.Object, Transform));
    }
}
