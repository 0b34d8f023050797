using System.Collections;
using Quib;

namespace DiviveZeri.JaroPinPuzzle.Level;

/// <summary>Coins make it angry. At 100 it blows up, with all that is near; a cup makes it blow up at once.</summary>
public sealed class YuanbaoLevel_Bomb : QuibMono, IContactHooks
{
    private const float Furious = 100;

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

    public bool isBombed { get; private set; }

    /// <summary>It goes off.</summary>
    public void OnFunc()
    {
        if (isBombed) return;
        isBombed = true;
        rageAmount = Furious;
        StartRoutine(Explode());
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isBombed || !Root.running) return;
        var other = contact.OtherObject;
        if (other.Get<YuanbaoLevel_Coin>() != null) rageAmount += rageGetPerHit;
        else if (other.Get<YuanbaoLevel_Bomb>() != null || other.Get<YuanbaoLevel_Collector>() != null) rageAmount = Furious;
        if (rageAmount >= Furious) OnFunc();
    }

    protected override void OnUpdate()
    {
        if (!isBombed) rageAmount = MathF.Max(0, rageAmount - Clock.Delta * rageLosePerSecond);
        view += (rageAmount - view) * MathF.Min(1, Clock.Delta * 10);
        picture!.LocalScale = new(0.85f + 0.25f * view / Furious);
        var isAngry = rageAmount > 30;
        if (angry!.IsSelfActive == isAngry) return;
        angry.SetActive(isAngry);
        calm!.SetActive(!isAngry);
    }

    private IEnumerator Explode()
    {
        yield return delay;
        var (place, level) = (Transform.Position, GetAbove<YuanbaoQuibLevel>()!);
        Root.Manager<QuibSfxMgr>()!.PlaySfxForAWhile("explosion_large", 2);
        Root.Manager<QuibVfxMgr>()!.PlayVfxForAWhile("NukeExplosionFire", 2, place with { Z = -2 });
        Root.Manager<VibrationMgr>()!.PlayPreset(HapticType.RigidImpact);
        foreach (var hit in World.Physics2D.OverlapAll(Probe.Ball(explodedRadius), place, 1 << Layer.Coin | 1 << Layer.Cup).Select(collider => collider.Body).OfType<Body>().Distinct())
        {
            var way = hit.Transform.Position - place;
            var isNear = way.Length() < destroyRadius && !IsShielded(place, way);
            var push = Vector3.Normalize(way + new Vector3(0, 0.01f, 0)) * explodedForce;
            if (hit.Get<YuanbaoLevel_Coin>() is { isOut: false } coin)
            {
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

    private bool IsShielded(Vector3 from, Vector3 way) =>
        way.Length() > 1 && World.Physics2D.Ray(from + Vector3.Normalize(way), way, way.Length() - 1, 1 << Layer.Wall, triggers: false) is not null;
}

/// <summary>Kicks coins and bombs away.</summary>
public sealed class YuanbaoLevel_Spring : QuibMono, IContactHooks
{
    /// <summary>Units a second.</summary>
    public float force = 6;

    public Transform? cap;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        var body = contact.OtherBody;
        if (body == null || contact.OtherObject.Layer is not (Layer.Coin or Layer.Bomb)) return;
        body.AddForce(Vector3.Normalize(body.Transform.Position - Transform.Position) * force, Push.Velocity);
        cap!.KillTweens();
        cap!.LocalScale = Vector3.One;
        cap.PunchScale(new(0.2f), 0.2f);
    }
}

/// <summary>Pulls what is in it towards a point a little above its middle.</summary>
public sealed class YuanbaoLevel_ForceZone : QuibMono, ITriggerHooks
{
    public float force = 40;
    public Transform? spiral;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (BodyOf(other) is { } body) body.Velocity = body.Velocity with { X = 0 };
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (BodyOf(other) is not { } body) return;
        var way = Transform.Position + Vector3.UnitY - body.Transform.Position;
        if (way.Length() > 0.01f) body.AddForce(Vector3.Normalize(way) * force, Push.Acceleration);
    }

    protected override void OnUpdate() => spiral!.LocalEuler = new(0, 0, -90 * Clock.Time);

    private static Body? BodyOf(Collider other) => other.Body is { Kind: BodyKind.Dynamic } body && body.Get<YuanbaoLevel_Coin>() is not { isCollected: true } ? body : null;
}

/// <summary>A wheel that lets a few coins through at a time.</summary>
public sealed class YuanbaoLevel_Rotator : QuibMono
{
    /// <summary>Degrees a second.</summary>
    public float speed = 60;

    private float angle;

    protected override void OnFixedUpdate()
    {
        angle += speed * Clock.FixedStep;
        Get<Body2D>()!.TurnTo(Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle * MathF.PI / 180));
    }
}
