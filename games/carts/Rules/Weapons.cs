using static Kesh.MiniGameBase.MiniVibration;

namespace InkCarts;

/// <summary>The edge of a weapon: it breaks beads of the other side, and a touch of it is enough for their rider.</summary>
public sealed class WeaponController : Component, ITriggerHooks
{
    /// <summary>While its chariot pushes it against beads it gnaws at them, so that nobody stands face to face for ever.</summary>
    private const float Gnawing = 0.15f, Teeth = 2;

    private float rest;

    private BaseNode node = null!;

    /// <summary>One that lies on the ground hurts nobody.</summary>
    private bool IsHeld => (node is ArmController { mount: { } mount } ? mount : node).conList.Count > 0;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (GameManager._gameManager is not { state: GameState.Battle } fight || !IsHeld) return;
        if (other.Object.Get<ItemBehaviour>() is { IsDestroyed: false } bead && !fight.IsSameSIde(node, bead)) bead.Hit(SpeedOf(node), SpeedOf(bead));
        if (other.Object.Get<RoleController>() is { } rider && !fight.IsSameSIde(node, rider)) rider.KnockOut(Transform.Position, AudioType.kill);
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (Clock.Time < rest || GameManager._gameManager is not { state: GameState.Battle } fight || !IsHeld) return;
        if (other.Object.Get<ItemBehaviour>() is not { IsDestroyed: false } bead || fight.IsSameSIde(node, bead)) return;
        if (!fight.ChariotOf(node).IsDriven) return;
        rest = Clock.Time + Gnawing;
        bead.Hit(Teeth, 0);
    }

    internal static float SpeedOf(BaseNode node) => node.GetAbove<Body3D>() is { } body ? body.VelocityAt(node.Transform.Position).Length() : 0;

    /// <summary>Its core is stopped by beads alone, or weapons would lean on wheels and on each other for ever.</summary>
    protected override void OnStart()
    {
        node = GetAbove<BaseNode>()!;
        var fight = GameManager._gameManager!;
        foreach (var core in node.Object.GetAllBelow<Collider>())
            if (core.Object.Layer == GameManager.Steel)
                foreach (var other in fight.itemParent.ballList.Concat(fight.enemyController.ballList))
                    if (other is WheelController or ArmController) core.Ignore(other.Get<Collider>()!);
    }
}

/// <summary>Once one steers it fires, and goes on. It kicks back.</summary>
public sealed class CannonController : Component
{
    private const float Pause = 2, Shot = 1000, Kick = 500;

    public SceneObject ballNode = null!;

    private BaseNode node = null!;

    private static GameManager Fight => GameManager._gameManager!;

    public void StartShoot()
    {
        Fight.gameStartEvent -= StartShoot;
        LTimer.CreateTimer(this, Pause, Shoot);
    }

    public void Shoot()
    {
        var chariot = Fight.ChariotOf(node);
        var ball = World.Instantiate(ballNode, Transform.Position with { X = 0 }, Transform.Rotation, chariot.Transform);
        ball.SetActive(true);
        ball.Get<BallController>()!.cannonParent = node;
        foreach (var own in chariot.ballList)
            foreach (var shape in own.Object.GetAllBelow<Collider>()) ball.Get<Collider>()!.Ignore(shape);
        ball.Get<Body3D>()!.AddForce(Transform.Forward * Shot);
        if (node.GetAbove<Body3D>() is { Kind: BodyKind.Dynamic } body) body.AddForce(Transform.Forward * -Kick * body.Mass / 10);
        World.Sounds.Play("cannon");
        World.Effects.Play("muzzle", Transform.Position + Transform.Forward * 0.5f, 0.5f);
        Transform.PunchScale(new(0.15f), 0.2f);
        ball.Destroy(6);
        LTimer.CreateTimer(this, Pause, Shoot);
    }

    protected override void OnStart()
    {
        node = GetAbove<BaseNode>()!;
        Fight.gameStartEvent += StartShoot;
    }
}

public sealed class BallController : Component, IContactHooks
{
    /// <summary>A slower touch is not enough for a rider.</summary>
    private const int LeastForRider = 31;

    [NotStored] public BaseNode cannonParent = null!;

    private Vector3 velocity;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (GameManager._gameManager is not { state: GameState.Battle } fight) return;
        var thing = contact.Other.Object;
        if (thing.GetAbove<BaseNode>() is not { } node || fight.IsSameSIde(cannonParent, node)) return;
        var own = velocity.Length();
        var other = WeaponController.SpeedOf(node);
        if (node is ItemBehaviour bead) bead.Hit(own, other);
        if (node is RoleController rider && ItemBehaviour.DamageOf(own, other) >= LeastForRider) rider.KnockOut(contact.Point, AudioType.kill);
    }

    /// <summary>A contact is told after the ball has been thrown back by it.</summary>
    protected override void OnFixedUpdate() => velocity = Get<Body3D>()!.Velocity;
}

/// <summary>A cutting part of the great wheels: nothing that it meets stays whole.</summary>
public sealed class EndWeaponController : Component, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (GameManager._gameManager is not { state: GameState.Battle } fight) return;
        if (other.Object.Get<ItemBehaviour>() is { IsDestroyed: false } bead)
        {
            PlayPreset(PresetType.Selection);
            AudioManager.instance!.PlayAudio(AudioType.geardie1, false);
            bead.Break();
            return;
        }

        if (other.Object.Get<RoleController>() is { } rider)
        {
            rider.KnockOut(rider.Transform.Position, AudioType.geardie2);
            InkCartsEnter.Instance.EndGameAction.Tell();
        }
        else if (other.Object.Get<BaseItem>() is { conList.Count: > 0 } and (WheelController or ArmController))
        {
            fight.SeparateNode(other.Object.Get<BaseItem>()!);
        }
    }
}

/// <summary>Water that flows: its texture wanders.</summary>
public sealed class WaterBehaviour : Component
{
    private const float Flow = 0.1f;

    private float way;

    protected override void OnUpdate()
    {
        way = (way + Flow * Clock.Delta) % 1;
        Get<Renderer>()!.Values.Set("_MainTex_ST", new Vector4(1, 1, 0, way));
    }
}
