using Kit;
using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Free as soon as the cage is out of the way.</summary>
public sealed class Ele_Hostage : EleMono, IWin
{
    public ClipPlayer? ani;
    public Ele_Cage? cage;

    public bool isDie { get; private set; }

    public bool isCage => cage != null && !cage.isUp;

    public bool isWin => !isDie && !isCage;

    public void Die()
    {
        if (isDie || Flow.state != "running") return;
        isDie = true;
        ani!.Play("sad", 0.1f);
        Object.Feel(Mood.Sad);
        World.Sounds.Play("hit hard");
        Flow.FireFailRun();
    }

    protected override void OnStart()
    {
        Object.Feel(Mood.Scared);
        if (cage != null) cage.OnReachEnd += Cheer;
    }

    private void Cheer()
    {
        if (isDie) return;
        ani!.Play("cheer", 0.15f);
        Object.Feel(Mood.Grin);
    }
}

/// <summary>Shoots when his fuse has burnt down, unless a stone hits him before.</summary>
public sealed class Ele_Spy : EleMono
{
    public Ele_Hostage? hostage;
    public ClipPlayer? ani;

    /// <summary>Gets shorter from its right end, where the spark is.</summary>
    public Transform? fuse, spark;

    public float fuseLength = 1.6f;
    public float shootTime = 30;
    private float shootTimer;

    public bool isDie { get; private set; }

    public void Die()
    {
        if (isDie) return;
        isDie = true;
        ani!.Play("fall", 0.1f);
        World.Sounds.Play("hit hard");
        fuse!.Parent!.Object.SetActive(false);
    }

    protected override void OnStart() => shootTimer = shootTime;

    protected override void OnUpdate()
    {
        if (isDie || shootTimer <= 0 || Flow.state != "running" || hostage!.isWin) return;
        shootTimer -= Clock.Delta;
        var share = MathF.Max(0, shootTimer / shootTime);
        fuse!.LocalScale = new(MathF.Max(0.01f, share), 1, 1);
        spark!.LocalPosition = spark.LocalPosition with { X = fuse.LocalPosition.X + fuseLength * share };
        if (shootTimer > 0) return;
        ani!.Play("swing", 0.1f);
        hostage.Die();
    }
}

/// <summary>Goes up and down only. High enough, it stays there.</summary>
public sealed class Ele_Cage : EleMono
{
    /// <summary>So far above its first place it is out of the way.</summary>
    public float highest = 2.3f;

    /// <summary>On a chain, so far below it hurts.</summary>
    public float lowest = 0.8f;

    public Ele_Hostage? hostage;
    public Action? OnReachEnd;
    private float start;

    public bool isUp { get; private set; }

    /// <summary>1 where it began, 0 when it is out of the way.</summary>
    public float Value => Math.Clamp(1 - (Transform.Position.Y - start) / highest, 0, 1);

    /// <summary>The chain moves it.</summary>
    public void Pull(float way)
    {
        if (isUp || hostage!.isDie) return;
        Transform.Position += new Vector3(0, way, 0);
        if (Transform.Position.Y < start - lowest) hostage.Die();
    }

    protected override void OnStart() => start = Transform.Position.Y;

    protected override void OnFixedUpdate()
    {
        if (isUp || Value > 0) return;
        isUp = true;
        (rb!.Velocity, rb.Kind) = (default, BodyKind.Kinematic);
        OnReachEnd?.Invoke();
    }
}

/// <summary>Hangs in the air as long as something holds its ring.</summary>
public sealed class Ele_Stone : EleMono, IContactHooks
{
    private const float Hard = 3;

    public Ele2_Magnet? ring;

    public void SetAsCanMove() => rb!.Kind = BodyKind.Dynamic;

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.OtherObject.Get<Ele_Spy>() is { } spy && contact.Speed > 1) spy.Die();
        // Whatever rolls by does no harm.
        if (contact.Speed < Hard || contact.Normal.Y < 0.5f) return;
        if (contact.OtherObject.Get<Ele_Cage>() is { isUp: false } cage) cage.hostage!.Die();
        if (contact.OtherObject.Get<Ele_Hostage>() is { } hostage) hostage.Die();
    }

    protected override void OnStart() => ring!.onSplit += (_, _) => SetAsCanMove();
}
