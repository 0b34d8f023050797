namespace RazoRadidEnter;

/// <summary>Something on the floor that the player sets off. It only hurts his opponents.</summary>
public abstract class ITrap : Component, IContactHooks, ITriggerHooks
{
    public int Damage = 2000;

    /// <summary>Somebody steps on its button.</summary>
    public abstract void TrapStart();

    /// <summary>He still stands there.</summary>
    public virtual void TrapUpdate() { }

    public virtual void TrapEnd() { }

    void IContactHooks.OnContactEnter(Contact contact) => Strike(contact.OtherObject);

    void ITriggerHooks.OnTriggerEnter(Collider other) => Strike(other.Object);

    /// <summary>Where it throws them, and how hard.</summary>
    protected virtual (Vector3 Place, float Force) Throw(SceneObject other) => default;

    /// <summary>Whether it hurts at this moment.</summary>
    protected virtual bool IsSharp => false;

    private void Strike(SceneObject other)
    {
        if (!IsSharp || other.Tag != Sides.CanBeGrabbed || World.Layers[other.Layer] != Sides.Enemy) return;
        var (place, force) = Throw(other);
        Send.SendMsg(SendType.PlayerTrapATK, other, place, Damage, force);
        SoundMgr.Instance.PlaySound("hit hard");
    }
}

/// <summary>Spikes that shoot out of the floor, again and again while the button is held.</summary>
public sealed class StabTrap : ITrap
{
    private const float Out = 0.1f, Stay = 0.5f, In = 0.4f;

    /// <summary>What rises, and how far.</summary>
    public Transform spikes = null!;

    public float Height = 0.55f;

    private bool isStart;

    public override void TrapStart()
    {
        if (isStart) return;
        isStart = true;
        SoundMgr.Instance.PlaySound("spikes");
        Get<Collider>()!.Enabled = true;
        spikes.MoveBy(new(0, Height, 0), Out);
        CallLater(() =>
        {
            Get<Collider>()!.Enabled = false;
            spikes.MoveBy(new(0, -Height, 0), In).OnDone(() => isStart = false);
        }, Stay);
    }

    public override void TrapUpdate() => TrapStart();

    protected override bool IsSharp => isStart;

    protected override (Vector3 Place, float Force) Throw(SceneObject other) => (default, 3.5f);

    protected override void OnStart() => Get<Collider>()!.Enabled = false;
}

/// <summary>Hangs over the arena and swings through it once.</summary>
public sealed class HammerTrap : ITrap
{
    private const float SwingTime = 1.1f;

    /// <summary>Degrees about z, from where it waits.</summary>
    public float Swing = -150;

    public float Force = 6.5f;

    private bool isStart, isOver;

    public override void TrapStart()
    {
        if (isStart) return;
        isStart = true;
        SoundMgr.Instance.PlaySound("whoosh");
        Transform.SpinBy(new(0, 0, Swing), SwingTime).Ease(Ease.SineInOut).OnDone(() => isOver = true);
    }

    protected override bool IsSharp => isStart && !isOver;

    protected override (Vector3 Place, float Force) Throw(SceneObject other) =>
        (other.Transform.Position + new Vector3(-MathF.Sign(Swing), 0.5f, 0), Force);
}

/// <summary>A cannon that shoots at each step on its button.</summary>
public sealed class CannonTrap : ITrap
{
    /// <summary>Where the balls come from.</summary>
    public List<Transform> trapList = [];

    public override void TrapStart()
    {
        foreach (var muzzle in trapList) Send.SendMsg(SendType.CreateTrapCannonBullet, BulletType.Cannon, muzzle, Damage);
        Transform.PunchScale(new(0.15f), 0.3f);
    }
}

/// <summary>A button in the floor, for the player's feet only.</summary>
public sealed class TrapButton : Component, ITriggerHooks
{
    private const float Depth = 0.12f, Time = 0.1f;

    public ITrap trapProxy = null!;

    /// <summary>The part that sinks.</summary>
    public Transform button = null!;

    private readonly HashSet<SceneObject> partList = [];

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!IsPlayer(other) || !partList.Add(other.Object) || partList.Count > 1) return;
        button.LocalMoveYTo(-Depth, Time);
        SoundMgr.Instance.PlaySound("switch on");
        trapProxy.TrapStart();
    }

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (IsPlayer(other)) trapProxy.TrapUpdate();
    }

    void ITriggerHooks.OnTriggerExit(Collider other)
    {
        if (!partList.Remove(other.Object) || partList.Count > 0) return;
        button.LocalMoveYTo(0, Time);
        trapProxy.TrapEnd();
    }

    private bool IsPlayer(Collider other) => World.Layers[other.Object.Layer] == Sides.Player;
}
