namespace RazoRadidEnter;

/// <summary>Something in the arena that the player sets off. It only hurts his opponents.</summary>
public abstract class ITrap : Component
{
    public int Damage = 2000;

    /// <summary>Whether it hurts at this moment.</summary>
    protected abstract bool IsSharp { get; }

    /// <summary>Somebody steps on its button.</summary>
    public abstract void TrapStart();

    /// <summary>He still stands there.</summary>
    public virtual void TrapUpdate() { }

    public virtual void TrapEnd() { }

    /// <param name="place">Where it throws him; 0 is up.</param>
    protected void Strike(SceneObject other, Vector3 place, float force)
    {
        if (!IsSharp || other.Tag != Sides.CanBeGrabbed || World.Layers[other.Layer] != Sides.Enemy) return;
        Send.SendMsg(SendType.PlayerTrapATK, other, place, Damage, force);
        SoundMgr.Instance.PlaySound("punch 4");
        ParticleMgr.Instance.CreateParticle(ParticleType.Fx_hit, other.Transform.Position, 1.4f);
        CameraMgr.Instance.Feel(1);
    }
}

/// <summary>Spikes that shoot out of the floor, again and again while the button is held.</summary>
public sealed class StabTrap : ITrap
{
    private const float Out = 0.1f, Stay = 0.5f, In = 0.4f, Force = 3.5f;

    /// <summary>What rises, and how far.</summary>
    public Transform spikes = null!;

    public float Height = 0.55f;

    private bool isStart;

    protected override bool IsSharp => isStart;

    public override void TrapStart()
    {
        if (isStart) return;
        isStart = true;
        SoundMgr.Instance.PlaySound("spikes");
        SetRoom(true);
        spikes.MoveBy(new(0, Height, 0), Out);
        CallLater(() =>
        {
            SetRoom(false);
            spikes.MoveBy(new(0, -Height, 0), In).OnDone(() => isStart = false);
        }, Stay);
    }

    public override void TrapUpdate() => TrapStart();

    protected override void OnStart()
    {
        Object.GetOrAdd<TriggerProxy>().TriggerStay = other => Strike(other, default, Force);
        SetRoom(false);
    }

    private void SetRoom(bool isOn) => Get<Collider>()!.Enabled = isOn;
}

/// <summary>Hangs over the arena and swings through it once.</summary>
public abstract class SwingTrap : ITrap
{
    /// <summary>Degrees about z, from where it waits.</summary>
    public float Swing = -150;

    /// <summary>What it throws them towards.</summary>
    public Transform pointTR = null!;

    private bool isStart, isOver;

    protected abstract float Force { get; }

    protected abstract float SwingTime { get; }

    protected override bool IsSharp => isStart && !isOver;

    public override void TrapStart()
    {
        if (isStart) return;
        isStart = true;
        SoundMgr.Instance.PlaySound("whoosh 4");
        Transform.SpinBy(new(0, 0, Swing), SwingTime).Ease(Ease.SineInOut).OnDone(() => isOver = true);
    }

    protected void OnCollierEnter(SceneObject other) => Strike(other, pointTR.Position, Force);
}

/// <summary>A hammer on a beam. Its head tells what it meets.</summary>
public sealed class HammerTrap : SwingTrap
{
    public TrapColliderProxy trapColliderProxy = null!;

    protected override float Force => 6.5f;

    protected override float SwingTime => 1.1f;

    protected override void OnCreate() => trapColliderProxy.collierEnter = OnCollierEnter;
}

/// <summary>A heavy weight on a chain: slower than the hammer, and nobody stops it.</summary>
public sealed class BobTrap : SwingTrap, ITriggerHooks
{
    protected override float Force => 10;

    protected override float SwingTime => 1.5f;

    void ITriggerHooks.OnTriggerEnter(Collider other) => OnCollierEnter(other.Object);
}

/// <summary>Tells what the head of a trap meets.</summary>
public sealed class TrapColliderProxy : Component, ITriggerHooks
{
    public Action<SceneObject>? collierEnter;

    void ITriggerHooks.OnTriggerEnter(Collider other) => collierEnter?.Invoke(other.Object);
}

/// <summary>A muzzle of a trap: balls leave along its z axis.</summary>
public sealed class TrapBulletProxy : Component;

/// <summary>A cannon that shoots from all its muzzles at each step on its button.</summary>
public sealed class CannonTrap : ITrap
{
    private TrapBulletProxy[] trapList = [];

    protected override bool IsSharp => false;

    public override void TrapStart()
    {
        foreach (var muzzle in trapList) Send.SendMsg(SendType.CreateTrapCannonBullet, BulletType.Cannon, muzzle.Transform, Damage);
        Transform.PunchScale(new(0.15f), 0.3f);
    }

    protected override void OnCreate() => trapList = Object.GetAllBelow<TrapBulletProxy>();
}

/// <summary>A button in the floor, for the player's feet only.</summary>
public sealed class TrapButton : Component, ITriggerHooks
{
    private const float Depth = 0.12f, Time = 0.1f;

    public ITrap? trapProxy;

    /// <summary>The part that sinks.</summary>
    public Transform button = null!;

    private readonly HashSet<SceneObject> partList = [];

    /// <summary>Somebody stands on it.</summary>
    public bool Stay => partList.Count > 0;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!IsPlayer(other) || !partList.Add(other.Object) || partList.Count > 1) return;
        button.LocalMoveYTo(-Depth, Time);
        SoundMgr.Instance.PlaySound("switch on");
        Tell(static trap => trap.TrapStart());
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (IsPlayer(other)) Tell(static trap => trap.TrapUpdate());
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (!partList.Remove(other.Object) || Stay) return;
        button.LocalMoveYTo(0, Time);
        Tell(static trap => trap.TrapEnd());
    }

    private void Tell(Action<ITrap> what)
    {
        if (trapProxy != null) what(trapProxy);
        else Log.Error("trapProxy is null!");
    }

    private bool IsPlayer(Collider other) => World.Layers[other.Object.Layer] == Sides.Player;
}
