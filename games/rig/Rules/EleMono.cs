using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Tells how far something has come on its way: 1 where it began, 0 at the end.</summary>
public interface IEndProgress
{
    float Value { get; }
    Action? OnReachEnd { get; set; }
    Action? OnBecameNotEnd { get; set; }
}

/// <summary>Something heavy that can be held where it is.</summary>
public interface ISetMove
{
    void SetAsNotMove();
    void SetAsCanMove();
}

/// <summary>A part of the machine.</summary>
public abstract class EleMono : QuibMono
{
    public Body? rb;
    public Ele2_Draggable? draggable;
    public Ele2_Magnet? magnet;

    /// <summary>What it is joined to, if it is.</summary>
    public ConnectInfo? jointConnectedTo => Get<ConnectInfo>();

    protected ProgressMgr Flow => Root.Any<ProgressMgr>()!;

    protected bool IsRunning => Flow.state == "running";

    protected override void OnCreate()
    {
        if (rb == null) rb = Get<Body>();
        if (draggable == null) draggable = Get<Ele2_Draggable>();
        if (magnet == null) magnet = GetBelow<Ele2_Magnet>(true);
    }

    protected void Sound(string name, float seconds = 2)
    {
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfxForAWhile(name, seconds);
    }

    protected void Shake(HapticType haptic)
    {
        if (Root.Any<VibrationMgr>() is { } device) device.PlayPreset(haptic);
    }

    protected void Effect(string name, Vector3 place, float size = 1)
    {
        if (Root.Any<QuibVfxMgr>() is { } effects) effects.PlayVfxForAWhile(name, 2, place with { Z = -3 }, scaler: new(size));
    }
}

/// <summary>Rises from a lower to an upper mark. It has arrived once it has stayed there for a moment.</summary>
public abstract class EleMonoProgress : EleMono, IEndProgress, ISetMove
{
    private const float Hold = 0.3f, NotEnd = 0.15f;

    /// <summary>Heights above the place where it began.</summary>
    public float targetMin = 0.2f, targetMax = 1.9f;

    private RigidbodyConstraintsQuib pre;
    private bool isHeld;
    private float timer;

    public Vector3 InitPos { get; private set; }

    public bool reacheEnd { get; private set; }

    public float Value => Math.Clamp(1 - (Transform.Position.Y - InitPos.Y - targetMin) / (targetMax - targetMin), 0, 1);

    public Action? OnReachEnd { get; set; }

    public Action? OnBecameNotEnd { get; set; }

    public void SetAsNotMove()
    {
        if (isHeld) return;
        isHeld = true;
        pre = rb!.Frozen.ConvertToQuib();
        rb.Velocity = default;
        rb.Spin = default;
        rb.Frozen = (pre | RigidbodyConstraintsQuib.FreezePositionX | RigidbodyConstraintsQuib.FreezePositionY | RigidbodyConstraintsQuib.FreezeRotationZ)
            .QuibConvert();
    }

    public void SetAsCanMove()
    {
        if (!isHeld) return;
        isHeld = false;
        rb!.Frozen = pre.QuibConvert();
    }

    protected override void OnStart() => InitPos = Transform.Position;

    protected override void OnFixedUpdate()
    {
        var value = Value;
        timer = Math.Clamp(value <= 0 ? timer + Clock.FixedStep : value >= 0.01f ? timer - 3 * Clock.FixedStep : timer, 0, Hold);
        if (!reacheEnd && timer >= Hold)
        {
            reacheEnd = true;
            OnReachEnd.Tell();
        }
        else if (reacheEnd && value >= NotEnd)
        {
            reacheEnd = false;
            OnBecameNotEnd.Tell();
        }
    }
}
