/*
 * Carries a rocket from the launcher to its end. Player calls Hold, then Launch, and Show a moment
 * later; from then on contacts choose a Hit method by the name of what was met, and most of these
 * lead to Explode and Vanish. Triggers do not stop the rocket: they cut ropes and make bandits
 * duck. A timer from Launch ends a rocket that meets nothing, and the last one to end, either way,
 * asks the level whether the game is lost.
 */
using RocketRound.Manager;

namespace RocketRound.Entities;

/// <summary>A rocket. What it does depends on the name of what it meets.</summary>
public sealed class Bullet : Component, IContactHooks, ITriggerHooks
{
    private const int AfterEnemy = 1000, AfterAll = 1800, GoneAfter = 2000, Most = 20;

    /// <summary>What is left of it: 0 usually, 2 of wood.</summary>
    public SceneObject?[] explosion = [];

    /// <summary>0 its start, 2 wood, 3 stone, 4 what hangs.</summary>
    public Sound?[] audioClips = [];

    /// <summary>Seconds of flight.</summary>
    public float existTime = 5;

    /// <summary>How far powder throws.</summary>
    public float radius = 0.5f;

    /// <summary>What one sees of it, and its fire.</summary>
    public SceneObject Looks = null!;

    public SceneObject Fire = null!;

    /// <summary>Bandits who see it come.</summary>
    private readonly List<Enemy> scared = [];

    /// <summary>
    /// Set once by Explode: later contacts are ignored, and IsLast no longer counts this rocket as
    /// on its way.
    /// </summary>
    private bool isHit;
    private bool isFlying;
    private int tid;

    private static RocketRoundLevel Level => RocketRoundLevel.Instance!;

    private Body2D Body => Get<Body2D>()!;

    /// <summary>None is left, and no other one is on its way.</summary>
    private bool IsLast => Level.BulletNum < 1 && !World.FindAll<Bullet>().Any(other => other != this && other is { isFlying: true, isHit: false });

    /// <summary>In the launcher.</summary>
    public void Hold()
    {
        // Kinematic and without a collider, it can be moved along with the launcher and touches
        // nothing while she aims.
        Body.Kind = BodyKind.Kinematic;
        Get<Collider2D>()!.Enabled = false;
        Looks.SetActive(false);
        Fire.SetActive(false);
    }

    public void Launch(Vector2 velocity)
    {
        isFlying = true;
        Get<Collider2D>()!.Enabled = true;
        Body.Kind = BodyKind.Dynamic;
        Body.Velocity = new(velocity, 0);
        // Reads Body.Velocity, so it has to follow the line that sets it.
        Turn();
        Fire.SetActive(true);
        Level.PlayAudio(audioClips[0]);
        tid = Level.tiemSvc.AddTimerTask(_ =>
        {
            // The object may have been destroyed while the timer ran.
            if (this == null) return;
            Vanish();
            if (IsLast) Level.Fail();
        }, existTime * 1000);
    }

    public void Show() => Looks.SetActive(true);

    public void HitDefault(Contact collision) => Explode(collision, 0);

    public void HitStone(Contact collision)
    {
        Level.PlayAudio(audioClips[3]);
        // A stone directly under "Items" is part of the pile and releases it; one with another
        // parent just takes the explosion.
        if (collision.OtherObject.Parent is { IsDestroyed: false } parent && parent.Name == "Items") Level.ClearFreeze();
        HitDefault(collision);
    }

    public void HitWood(Contact collision)
    {
        Level.ClearFreeze();
        Level.PlayAudio(audioClips[2]);
        // Picks explosion[2], while the other hits use entry 0.
        Explode(collision, 2);
    }

    public void HitPowerKeg(Contact collision)
    {
        // Reaches radius around the rocket, while the barrel's own Item searches around itself. A
        // bandit found by both is counted once, because Enemy.OnDie returns when he is already
        // dead.
        foreach (var near in World.Physics2D.OverlapAll(Probe.Ball(radius), Transform.Position).Take(Most))
            if (near.Object.Name == "Enemy") near.Object.Get<Enemy>()!.OnDie();
        HitDefault(collision);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (isHit || !isFlying) return;
        switch (contact.OtherObject.Name)
        {
            // No Explode here, nor for "pill": isHit stays false and a later contact can still set
            // the rocket off.
            case "guodong": break;
            case "pill": Level.PlayAudio(audioClips[4]); break;
            case "shitou2" or "shitou5" or "shitou6": HitStone(contact); break;
            case "mutou": HitWood(contact); break;
            case "zhayaotong": HitPowerKeg(contact); break;
            case "clear":
                Level.ClearFreeze();
                HitDefault(contact);
                break;
            // Rocks, ground, bandits and weights end up here.
            default: HitDefault(contact); break;
        }
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!isFlying) return;
        if (other.Object.Name == "pill") CutDown(other.Transform);
        else if (other.Object.Name.Contains("Enemy") && other.GetAbove<Enemy>() is { IsDestroyed: false } enemy)
        {
            // Remembered so that Vanish can let him stand up again if the rocket ends inside his
            // zone.
            scared.Add(enemy);
            enemy.Dodge(true);
        }
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        // Remove is false for a bandit who was not noted, so he is left as he is.
        if (other.GetAbove<Enemy>() is { IsDestroyed: false } enemy && scared.Remove(enemy)) enemy.Dodge(false);
    }

    protected override void OnUpdate()
    {
        if (isFlying) Turn();
    }

    /// <summary>Its nose follows its way.</summary>
    private void Turn()
    {
        var way = Body.Velocity;
        // The model points up at angle 0, hence the 90 degrees: flying right gives 0 - 90 = -90,
        // straight up gives 0. Below a speed of 0.1 the last angle stays, as the direction means
        // little.
        if (way.LengthSquared() > 0.01f) Transform.Euler = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90);
    }

    /// <summary>What hangs there falls, and is soon out of the way; its rope is gone.</summary>
    private static void CutDown(Transform zone)
    {
        var weight = zone[0];
        var rope = zone[1];
        weight.Get<Body2D>()!.Kind = BodyKind.Dynamic;
        if (weight.Get<HingeJoint>() is { IsDestroyed: false } tie) tie.Destroy();
        rope.Object.SetActive(false);
        zone.World.Sounds.Play("rope snap");
        // Without this, another rocket through the same zone would cut the rope again.
        zone.Get<Collider2D>()!.Enabled = false;
        Level.SetObjDely(GoneAfter, weight.Object);
    }

    private void Explode(Contact collision, int look)
    {
        isHit = true;
        // Otherwise the flight timer would still run for a rocket that has already ended.
        Level.tiemSvc.DelTimerTask(tid);
        // JudgeFail gets 1000 after a hit on a bandit and 1800 after anything else.
        if (IsLast) Level.JudgeFail(collision.OtherObject.Name == "Enemy" ? AfterEnemy : AfterAll);
        if (explosion[look] is { IsDestroyed: false } effect) World.Instantiate(effect, Transform.Position with { Z = -1 }).SetActive(true);
        Vanish();
    }

    /// <summary>Nobody leaves a place by ending there, and those who ducked would stay down.</summary>
    private void Vanish()
    {
        foreach (var enemy in scared)
            if (enemy != null) enemy.Dodge(false);
        Object.Destroy();
    }
}
