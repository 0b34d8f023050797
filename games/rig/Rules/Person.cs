namespace DiviveZeri.JaroHostageRig;

/// <summary>How somebody moves and looks for a while.</summary>
/// <param name="Motion">A clip that the figure knows.</param>
/// <param name="Lies">Which way he looks, in degrees, so that one sees him lie; then he is no higher than his knees.</param>
public readonly record struct Act(string Motion, Mood Face, float? Lies = null);

/// <summary>What can happen to somebody.</summary>
public enum Harm
{
    None,
    Blow,
    Soaking,
    Blast,
    Fire,
    Spikes,
    Cage,
}

/// <summary>Somebody who stands on the ground, can be lifted by the hat, and is hurt by what falls. The origin lies between the feet.</summary>
public abstract class Person : EleMono
{
    private const float Blend = 0.15f, Rising = 320, TurnSeconds = 0.2f;

    /// <summary>The ground of somebody who stands is at most so far below his feet.</summary>
    private const float Step = 0.12f;

    private static readonly int Ground = 1 << Layer.Wall | 1 << Layer.Stone;

    public ClipPlayer? ani;

    /// <summary>His whole body, and his head alone: only there a stone does harm.</summary>
    public BoxCollider2D? col1;

    public Collider2D? colHead;
    public Ele_Hat? hat;

    private Vector2 size;
    private Vector3 facing;
    private Tween? turn;

    public int lastAnim { get; private set; } = -1;

    public bool isDie { get; protected set; }

    public bool isAir { get; private set; }

    public bool isCage { get; protected set; }

    public bool isGound { get; private set; }

    /// <summary>When he stands.</summary>
    protected float Height => size.Y + 0.3f;

    protected abstract IReadOnlyList<Act> Acts { get; }

    /// <summary>The first act with this clip. One that he does not know changes nothing.</summary>
    public void PlayAnim(string motion)
    {
        for (var i = 0; i < Acts.Count; i++)
        {
            if (Acts[i].Motion != motion) continue;
            PlayAnim(i);
            return;
        }
    }

    public abstract void PlayAnim(int index);

    public abstract void Die(Harm by = Harm.Blow);

    /// <summary>Something above carries him, or does so no more.</summary>
    public virtual void SetAir(bool on)
    {
        isAir = on;
        rb!.Frozen = on ? rb.Frozen & ~Axes.TurnZ : rb.Frozen | Axes.TurnZ;
    }

    public virtual void SetCage(bool on) => isCage = on;

    protected void Play(int index)
    {
        if (index == lastAnim) return;
        lastAnim = index;
        var act = Acts[index];
        ani!.Play(act.Motion, Blend);
        Object.Feel(act.Face);
        turn?.Kill();
        turn = ani.Transform.LocalTurnTo(facing with { Y = act.Lies ?? facing.Y }, TurnSeconds);
        col1!.Size = act.Lies is null ? size : new(size.Y * 0.8f, size.X * 0.7f);
        col1.Offset = new(0, col1.Size.Y / 2, 0);
        colHead!.Enabled = act.Lies is null;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        size = col1!.Size;
        facing = ani!.Transform.LocalEuler;
    }

    protected override void OnFixedUpdate()
    {
        var foot = Transform.Position + new Vector3(0, 0.3f, 0);
        isGound = !isAir && MathF.Abs(rb!.Velocity.Y) < 1
            && World.Physics2D.Sweep(Probe.Ball(0.25f), foot, -Vector3.UnitY, 0.05f + Step, Ground, false) != null;
        // Whoever comes down gets back onto his feet.
        if (!isAir && Transform.Rotation != Quaternion.Identity)
            Transform.Rotation = Rotation.Step(Transform.Rotation, Quaternion.Identity, Rising * Clock.FixedStep);
    }
}

/// <summary>A ring on somebody's hat. Whatever takes it lifts him.</summary>
public sealed class Ele_Hat : EleMono
{
    public Person? wearer;

    /// <summary>Nobody needs it any more.</summary>
    public void OnDie()
    {
        magnet!.Split(magnet.otherMagAbsorbed);
        Object.SetActive(false);
    }

    protected override void OnStart()
    {
        wearer!.hat = this;
        magnet!.onAbsorbTo += (_, _) => wearer.SetAir(true);
        magnet.onSplit += (_, _) => wearer.SetAir(false);
    }
}
