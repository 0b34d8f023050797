/*
 * Holds the pieces of a level that act on coins, and on bombs, by touch, trigger or turning. Bombs
 * and springs answer contacts; zones answer triggers, first through Take when a body enters, then
 * through WayOf while it stays, whose result times force becomes an acceleration. Pieces report
 * lost coins and blown cups to the level above them instead of keeping count. Touching a bomb or
 * swallowing a coin counts only while Root.running holds, but springs, winds and pulls work
 * regardless.
 */
using System.Collections;
using Quib;

namespace DiviveZeri.JaroPinPuzzle.Level;

/// <summary>A piece of a level.</summary>
public abstract class YuanbaoLevel_Base : QuibMono
{
    /// <summary>
    /// Searched for upwards on each call, so a piece must hang below a YuanbaoQuibLevel before it
    /// uses this.
    /// </summary>
    protected YuanbaoQuibLevel Level => GetAbove<YuanbaoQuibLevel>()!;
}

/// <summary>Coins make it angry. At 100 it blows up, with all that is near; a cup makes it blow up at once.</summary>
public sealed class YuanbaoLevel_Bomb : YuanbaoLevel_Base, IContactHooks
{
    private const float Furious = 100;

    /// <summary>
    /// The rage as shown, which trails rageAmount so that the picture swells smoothly instead of
    /// jumping with each hit.
    /// </summary>
    private float view;

    public Body2D? rb;
    public Transform? picture;
    public SceneObject? calm;
    public SceneObject? angry;
    public float rageGetPerHit = 20;
    public float rageLosePerSecond = 5;
    public float delay = 0.75f;

    /// <summary>How far coins are pushed.</summary>
    public float explodedRadius = 8;

    /// <summary>How far coins and cups are blown up.</summary>
    public float destroyRadius = 3;

    public float explodedForce = 6;

    public float rageAmount { get; private set; }

    /// <summary>
    /// True from the moment the fuse is lit, which is delay seconds before the blast.
    /// </summary>
    public bool isBombed { get; private set; }

    /// <summary>It goes off.</summary>
    public void OnFunc()
    {
        // Keeps a second hit during the fuse from starting a second blast.
        if (isBombed) return;
        isBombed = true;
        // The last hit may overshoot, as 90 + 20 = 110 does, so the rage is set to exactly 100.
        rageAmount = Furious;
        StartRoutine(Explode());
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isBombed || !Root.running) return;
        var other = contact.OtherObject;
        // With the defaults, five coins at once make 100. One coin a second nets only 15 each, so
        // it takes seven: 20 + 6 * 15 = 110.
        if (other.Get<YuanbaoLevel_Coin>() != null) rageAmount += rageGetPerHit;
        else if (other.Get<YuanbaoLevel_Bomb>() != null || other.Get<YuanbaoLevel_Collector>() != null) rageAmount = Furious;
        if (rageAmount >= Furious) OnFunc();
    }

    protected override void OnUpdate()
    {
        // Once the fuse burns the rage no longer fades, so the picture keeps growing towards its
        // full size.
        if (!isBombed) rageAmount = MathF.Max(0, rageAmount - Clock.Delta * rageLosePerSecond);
        view += (rageAmount - view) * Clock.Share(10);
        // From 0.85 when calm to 1.1 at full rage.
        picture!.LocalScale = new(0.85f + 0.25f * view / Furious);
        // Two quick coins give 40 and turn it angry; at 5 a second it is calm again after 2
        // seconds.
        var isAngry = rageAmount > 30;
        if (angry!.IsSelfActive == isAngry) return;
        angry.SetActive(isAngry);
        calm!.SetActive(!isAngry);
    }

    private IEnumerator Explode()
    {
        yield return delay;
        var place = Transform.Position;
        var level = Level;
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("explosion_large", 2);
        Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("NukeExplosionFire", 2, place with { Z = -2 });
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.RigidImpact);
        // A body with several colliders would be hit several times without Distinct. Bombs are not
        // in the mask, so a blast does not light another bomb; only touch does.
        foreach (var hit in World.Physics2D.OverlapAll(Probe.Ball(explodedRadius), place, 1 << Layer.Coin | 1 << Layer.Cup).Select(collider => collider.Body)
            .OfType<Body>().Distinct())
        {
            var way = hit.Transform.Position - place;
            var isNear = way.Length() < destroyRadius && !IsShielded(place, way);
            // The small step upwards gives a direction even to a body exactly at the centre, where
            // normalizing zero would yield NaN.
            var push = Vector3.Normalize(way + new Vector3(0, 0.01f, 0)) * explodedForce;
            if (hit.Get<YuanbaoLevel_Coin>() is { isOut: false } coin)
            {
                // Full push within 1 unit, then weaker with distance: 4 units away a force of 6
                // adds 1.5. Coins behind a wall are spared but still pushed.
                if (isNear) level.DestoryCoin(coin);
                else hit.AddForce(push / MathF.Max(1, way.Length()), Push.Velocity);
            }
            else if (isNear && hit.Get<YuanbaoLevel_Collector>() is { } cup)
            {
                cup.Blow(push);
                level.Blow();
            }
        }

        Object.SetActive(false);
    }

    /// <summary>
    /// The ray starts 1 unit out and ends at the target, so walls within the first unit do not
    /// shield, nor does anything when the target is that close.
    /// </summary>
    private bool IsShielded(Vector3 from, Vector3 way) =>
        way.Length() > 1 && World.Physics2D.Ray(from + Vector3.Normalize(way), way, way.Length() - 1, 1 << Layer.Wall, triggers: false) is not null;
}

/// <summary>Kicks coins and bombs away.</summary>
public sealed class YuanbaoLevel_Spring : YuanbaoLevel_Base, IContactHooks
{
    /// <summary>Units a second.</summary>
    public float force = 6;

    public Transform? cap;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // The kick points from the spring's middle to the body, whichever side was touched, and is
        // added to the speed the body already has.
        var body = contact.OtherBody;
        if (body == null || contact.OtherObject.Layer is not (Layer.Coin or Layer.Bomb)) return;
        body.AddForce(Vector3.Normalize(body.Transform.Position - Transform.Position) * force, Push.Velocity);
        cap!.KillTweens();
        // A hit during the last punch would otherwise start from a stretched cap.
        cap!.LocalScale = Vector3.One;
        cap.PunchScale(new(0.2f), 0.2f);
    }
}

/// <summary>Moves the coins and bombs that are in it, but for those in a cup.</summary>
public abstract class YuanbaoLevel_Zone : YuanbaoLevel_Base, ITriggerHooks
{
    public float force = 40;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (BodyOf(other) is { } body) Take(body);
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (BodyOf(other) is { } body) body.AddForce(WayOf(body) * force, Push.Acceleration);
    }

    /// <summary>It has just come in.</summary>
    protected virtual void Take(Body body) { }

    /// <summary>Where it is driven, at most 1 long.</summary>
    protected abstract Vector3 WayOf(Body body);

    protected static Vector3 WayTo(Vector3 place, Body body)
    {
        var way = place - body.Transform.Position;
        // Below 0.01 the pull shrinks to nothing instead of dividing by zero: 0.005 away gives a
        // length of 0.5.
        return way / MathF.Max(0.01f, way.Length());
    }

    /// <summary>
    /// A body without a coin passes the second test too, which is how bombs are let in.
    /// </summary>
    private static Body? BodyOf(Collider other) => other.Body is { Kind: BodyKind.Dynamic } body && body.Get<YuanbaoLevel_Coin>() is not { isCollected: true }
        ? body : null;
}

/// <summary>Pulls what is in it towards a point a little above its middle.</summary>
public sealed class YuanbaoLevel_ForceZone : YuanbaoLevel_Zone
{
    public Transform? spiral;

    /// <summary>
    /// Sideways speed is dropped on entry, so that the body does not shoot through the zone.
    /// </summary>
    protected override void Take(Body body) => body.Velocity = body.Velocity with { X = 0 };

    protected override Vector3 WayOf(Body body) => WayTo(Transform.Position + Vector3.UnitY, body);

    protected override void OnUpdate() => spiral!.LocalEuler = new(0, 0, -90 * Clock.Time);
}

/// <summary>Blows to its right.</summary>
public sealed class YuanbaoLevel_Wind : YuanbaoLevel_Zone
{
    /// <summary>Turns about z.</summary>
    public Transform? blades;

    protected override Vector3 WayOf(Body body) => Vector3.Transform(Vector3.UnitX, Transform.Rotation);

    protected override void OnUpdate()
    {
        if (blades != null) blades.LocalEuler = new(0, 0, 720 * Clock.Time);
    }
}

/// <summary>Swallows coins. A bomb is more than it can stomach: then it is gone.</summary>
public sealed class YuanbaoLevel_BlackHole : YuanbaoLevel_Zone
{
    private bool isFull;

    /// <summary>What gets so near to its middle is swallowed.</summary>
    public float mouth = 0.8f;

    public SceneObject? picture;
    public Transform? spiral;

    protected override Vector3 WayOf(Body body)
    {
        if (isFull) return default;
        // Swallowing happens here because WayOf is asked for each body that stays inside.
        if (Vector3.Distance(body.Transform.Position, Transform.Position) < mouth) Swallow(body);
        return WayTo(Transform.Position, body);
    }

    protected override void OnUpdate() => spiral!.LocalEuler = new(0, 0, 140 * Clock.Time);

    private void Swallow(Body body)
    {
        if (body.Get<YuanbaoLevel_Coin>() is { isOut: false } coin && Root.running)
        {
            Level.DestoryCoin(coin);
            picture!.Transform.KillTweens();
            picture!.Transform.LocalScale = Vector3.One;
            picture.Transform.PunchScale(new(0.08f), 0.2f);
        }
        else if (body.Get<YuanbaoLevel_Bomb>() is { } bomb)
        {
            // From here on nothing is pulled or swallowed, while the picture swells for 0.5
            // seconds and shrinks for 0.2 before the hole is switched off.
            isFull = true;
            bomb.Object.SetActive(false);
            picture!.Feel(Mood.Scared);
            Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("Burp", 2);
            Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.MediumImpact);
            picture!.Transform.KillTweens();
            picture!.Transform.ScaleTo(1.35f, 0.5f).Ease(Ease.ElasticOut).OnDone(() =>
            {
                Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("SmokeDestroying", 1, Transform.Position with { Z = -2 });
                picture.Transform.ScaleTo(0, 0.2f).OnDone(() => Object.SetActive(false));
            });
        }
    }
}

/// <summary>A wheel that lets a few coins through at a time.</summary>
public sealed class YuanbaoLevel_Rotator : YuanbaoLevel_Base
{
    /// <summary>Degrees a second.</summary>
    public float speed = 60;

    private float angle;

    protected override void OnFixedUpdate()
    {
        // Counted from 0 and set as an absolute turn, so the rotation the wheel was placed with is
        // replaced in the first step.
        angle += speed * Clock.FixedStep;
        Get<Body2D>()!.TurnTo(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle * MathF.PI / 180));
    }
}
