using Quib;

namespace DiviveZeri.JaroHostageRig;

/// <summary>Falls on heads. Where it lies on somebody from the start, it only holds him down.</summary>
public sealed class Ele_Stone : EleMonoProgress, IContactHooks
{
    private const float Hard = 1.5f;

    public bool pinsAtStart;

    /// <summary>On whom it lies.</summary>
    public Ele_Hostage? hostage;

    /// <summary>It is gone, and holds nobody any more.</summary>
    public void Hide()
    {
        if (hostage != null) hostage.SetStone(false, null);
        foreach (var ring in Object.GetAllBelow<Ele2_Magnet>()) ring.Split(ring.otherMagAbsorbed);
        Effect("pieces", Transform.Position);
        Object.SetActive(false);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (contact.Speed < Hard) return;
        Sound("stone land", 1);
        Shake(HapticType.RigidImpact);
        // It must come down on him, not be lifted past him.
        if (contact.Velocity.Y > Hard && contact.OtherObject.Get<Ele_Hostage>() is { } victim && contact.Other == victim.colHead) victim.Die();
    }
}

/// <summary>Rolls and flies, and knocks people over.</summary>
public sealed class Ele_LittleRock : EleMono, IContactHooks
{
    private const float Hard = 3;

    /// <summary>Before it met anybody: who falls against a resting rock comes to no harm.</summary>
    private float speed;

    protected override void OnFixedUpdate() => speed = rb!.Velocity.Length();

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (speed > Hard && contact.OtherObject.Get<Ele_Hostage>() is { } victim) victim.Die();
    }
}

/// <summary>Explodes as soon as it touches somebody or a stone, or when its fuse has burnt down; wet powder does nothing any more.</summary>
public sealed class Ele_Tnt : EleMono, IContactHooks
{
    private const float Blast = 9, Held = 0.5f;

    public EventList onKillSpy = new();

    public float reach = 1.7f;

    /// <summary>Seconds; 0 for one that only waits.</summary>
    public float burnTime;

    public Fuse? fuse;

    private float left, armed;
    private bool isWet;

    /// <summary>It is gone, and lets go of whatever held it.</summary>
    public void Hide()
    {
        if (magnet != null) magnet.Split(magnet.otherMagAbsorbed);
        Object.SetActive(false);
    }

    public void Explode()
    {
        if (!Object.IsActive) return;
        var place = Transform.Position;
        Effect("edit_boom", place, 0.7f * reach);
        Sound("bomb_explode");
        Shake(HapticType.HeavyImpact);
        Root.Any<CameraMgr>()!.Shake(0.3f, 0.16f);
        Hide();
        foreach (var body in GetAbove<SampleQuibLevel>()!.Object.GetAllBelow<Body>())
        {
            if (Vector3.Distance(body.Center, place) > reach) continue;
            if (body.Get<Person>() is { isDie: false } victim)
            {
                victim.Die(Harm.Blast);
                if (victim is Ele_Spy) onKillSpy.Raise();
            }

            if (body.Get<Ele_Stone>() is { } stone) stone.Hide();
            else if (body.Get<Ele_Balloon>() is { } balloon) balloon.Die();
            else body.AddExplosion(Blast, place, reach, 0.6f, Push.Velocity);
        }
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        if (armed < Held) return;
        if (contact.OtherObject.Get<Ele_Water>() != null) SetAsWet();
        else if (!isWet && contact.OtherObject.Layer is Layer.Person or Layer.Stone) Explode();
    }

    private void SetAsWet()
    {
        if (isWet) return;
        isWet = true;
        if (fuse != null) fuse.Object.SetActive(false);
        Effect("steam", Transform.Position + new Vector3(0, 1, 0), 0.7f);
        Sound("sizzle");
    }

    protected override void OnStart() => left = burnTime;

    protected override void OnUpdate()
    {
        armed += Clock.Delta;
        if (burnTime <= 0 || isWet) return;
        // Once somebody is free, it threatens nobody.
        fuse!.Object.SetActive(IsRunning);
        if (!IsRunning) return;
        left -= Clock.Delta;
        fuse.Show(left / burnTime);
        if (left <= 0) Explode();
    }
}

/// <summary>Burns whoever touches it, until water comes. Nobody is free while it burns.</summary>
public sealed class Ele_Fire : EleMono, ITriggerHooks
{
    public bool isBurning = true;

    public Transform? particle;

    public void SetAsNotBurning()
    {
        if (!isBurning) return;
        isBurning = false;
        particle!.ScaleTo(0, 0.3f);
        Effect("steam", Transform.Position + new Vector3(0, 0.4f, 0));
        Sound("sizzle");
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!isBurning) return;
        if (other.GetAbove<Person>() is { } victim) victim.Die(Harm.Fire);
        else if (other.GetAbove<Ele_Balloon>() is { } balloon) balloon.Die();
        else if (other.GetAbove<Ele_Water>() is { }) SetAsNotBurning();
    }
}

/// <summary>A flame that dies with whom it burns.</summary>
public sealed class Ele_Fire2 : EleMono, ITriggerHooks
{
    public Transform? particle;

    public void Hide()
    {
        Enabled = false;
        particle!.ScaleTo(0, 0.3f);
        Get<Collider>()!.Enabled = false;
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (!Enabled || other.GetAbove<Person>() is not { isDie: false } victim) return;
        victim.Die(Harm.Fire);
        Shake(HapticType.HeavyImpact);
        Hide();
    }
}

/// <summary>A drop that lies, rolls and puts fires out.</summary>
public sealed class Ele_Water : EleMono;

/// <summary>Water as spray: on the emitter.</summary>
public sealed class Ele_Water2 : EleMono, IParticleHooks
{
    void IParticleHooks.OnParticleHit(SceneObject other)
    {
        if (other.Get<Ele_Fire>() is { } fire) fire.SetAsNotBurning();
    }
}

/// <summary>Spikes: nobody survives them, and no balloon.</summary>
public sealed class Ele_Dici : EleMono, ITriggerHooks
{
    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.GetAbove<Person>() is { isDie: false } victim)
        {
            victim.Die(Harm.Spikes);
            Sound("die_stick");
        }
        else if (other.GetAbove<Ele_Balloon>() is { } balloon) balloon.Die();
    }
}
