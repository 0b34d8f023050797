/*
 * Moves the attackers that go for the character: runners pushed along the ground, and a gunman
 * with his single bullet. StartShow sets them off; FailGame and SuccessGame bring them to rest.
 * Player.Hurt decides whether a hit counts, and a runner stops or a bullet vanishes on him only
 * when it returns true. WayToPlayer is asked once, at the start, so they do not follow a character
 * who has moved.
 */
using Quib;

namespace DiviveZeri.DoreVuDidJARO;

/// <summary>Runs towards the character, and pushes what is in the way as well as it can.</summary>
public abstract class Runner : MapObject, IContactHooks
{
    /// <summary>Units a second more each second: a long line is too heavy for it.</summary>
    private const float Strength = 14;

    private Vector3 dir;

    public ClipPlayer? ani;
    public float speed = 2;

    public bool isRuning { get; private set; }

    protected override int Layer => LayerUtily.NpcLayer;

    protected virtual string Running => "run";

    protected virtual string Resting => "idle";

    public override void StartShow()
    {
        base.StartShow();
        dir = WayToPlayer();
        isRuning = true;
        RunAni();
    }

    public void RunAni() => ani!.Play(Running, 0.1f);

    public override void FailGame() => Stop();

    public override void SuccessGame() => Stop();

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Hurt comes last since it does the harm, and only a hit that counts ends the run. With
        // isRuning off, a later Stop returns early and leaves the motion of OnCaught playing.
        if (!isRuning || !IsPlayer(contact) || !Player.Hurt(DeathType.Fall)) return;
        isRuning = false;
        OnCaught();
    }

    protected override void OnFixedUpdate()
    {
        if (!isRuning) return;
        // The push that would reach full speed in one step, capped below. With a step of 0.02 s,
        // standing still asks for 2 / 0.02 = 100 and gets 14; at 1.9 it asks for 5 and gets it
        // all, so it does not overshoot.
        var missing = (dir.X * speed - rigidbody!.Velocity.X) / Clock.FixedStep;
        rigidbody.AddForce(new(Math.Clamp(missing, -Strength, Strength), 0, 0), Push.Acceleration);
    }

    /// <summary>It has got there.</summary>
    protected virtual void OnCaught() => Rest();

    private void Stop()
    {
        if (!isRuning) return;
        isRuning = false;
        Rest();
    }

    private void Rest() => ani!.Play(Resting, 0.15f);
}

public sealed class Dog : Runner
{
    protected override string Call => "dog";

    protected override string Running => "gallop";

    protected override string Resting => "breathe";

    /// <summary>It only wanted to play.</summary>
    protected override void OnCaught() => ani!.Play("frolic", 0.15f);
}

public sealed class NpcKnife : Runner
{
    protected override string Call => "laugh";

    public void AttackAni() => ani!.Play("swing", 0.15f);

    protected override void OnCaught() => AttackAni();
}

/// <summary>Shoots once, straight at the character.</summary>
public sealed class NpcGun : MapObject
{
    public ClipPlayer? ani;

    /// <summary>Where the bullet comes out.</summary>
    public Transform? gunTran;

    public Bullet? bulletPre;

    private Bullet? bullet;

    protected override int Layer => LayerUtily.NpcLayer;

    protected override string Call => "sling";

    public override void StartShow()
    {
        base.StartShow();
        ani!.Play("shoot");
        ShootToPlayer();
    }

    public void ShootToPlayer()
    {
        bullet = World.Instantiate(bulletPre!, Transform.Parent);
        bullet.Transform.Position = gunTran!.Position with { Z = 0 };
        // Fire sets the velocity of body, which is null until OnCreate has run, so the copy is
        // woken first.
        bullet.Object.SetActive(true);
        bullet.Fire(WayToPlayer());
    }

    public override void FailGame() => PutAway();

    public override void SuccessGame() => PutAway();

    private void PutAway()
    {
        if (bullet != null) bullet.Object.Destroy();
        ani!.Play("idle", 0.2f);
    }
}

/// <summary>Flies straight on until it meets something. Near the character it need not even touch him.</summary>
public sealed class Bullet : QuibMono, IContactHooks
{
    private const float Speed = 6;
    private const float Reach = 1;

    private Body2D body = null!;
    private bool isShoot;

    public void Fire(Vector3 dir)
    {
        isShoot = true;
        body.Velocity = dir * Speed;
        Transform.LocalScale = new(dir.X, 1, 1);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // The first thing it meets ends the flight for good: it gets its weight back, and after
        // bouncing off a line it can no longer hurt.
        if (!isShoot) return;
        isShoot = false;
        body.GravityShare = 1;
    }

    protected override void OnCreate()
    {
        Object.Layer = LayerUtily.BulletLayer;
        body = Get<Body2D>()!;
        body.GravityShare = 0;
    }

    protected override void OnFixedUpdate()
    {
        if (!isShoot) return;
        var player = Root.Any<ShieldGameMgr>()!.Player!;
        // Measured from middle to middle. With both on one floor the heights differ by 1.31 - 1.19
        // = 0.12, so it counts at about 0.99 sideways, a little before they would touch at 0.68 +
        // 0.28 = 0.96.
        if (Vector3.Distance(player.Transform.Position, Transform.Position) < Reach && player.Hurt(DeathType.Fall)) Object.Destroy();
    }
}
