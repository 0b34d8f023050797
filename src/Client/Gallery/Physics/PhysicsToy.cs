/*
 * Gives toys their reactions to blows: sound, breaking and exploding. The physics reports each
 * contact to the components on a toy, and each judges it by its own threshold. PhysicsFragile ends
 * in Break, which throws chips, tells the score and destroys the toy; a bomb that has burnt down
 * pushes what is near and calls Break on fragile toys directly. PhysicsNoise serves them all.
 */
namespace Client.Gallery;

/// <summary>Sounds like what hits it, and comes back when it has left the yard.</summary>
internal sealed class PhysicsToy : Component, IContactHooks
{
    private const float Loud = 12;
    private float quietUntil;

    /// <summary>The middle of its upper side, where ropes are tied.</summary>
    public Vector3 Top => Get<Collider>()!.Bounds is var bounds ? bounds.Center with { Y = bounds.Max.Y } : default;

    public void OnContactEnter(Contact contact)
    {
        // A speed of 6 gives 0.5, a soft hit at volume 0.3. Below 1.8 nothing sounds, and above
        // 7.2 the hard sound is taken.
        var strength = Math.Clamp(contact.Speed / Loud, 0, 1);
        if (strength < 0.15f || Clock.Time < quietUntil) return;
        // A short silence, so that a toy rattling against several others does not play a sound for
        // each contact.
        quietUntil = Clock.Time + 0.12f;
        PhysicsNoise.Play(World, strength > 0.6f ? "hit hard" : "hit soft", strength * 0.6f);
    }

    protected override void OnFixedUpdate()
    {
        // A toy that has fallen through or out comes back high above the middle and drops in again
        // without its old speed.
        if (Transform.Position.Y > -3) return;
        Transform.Position = new(0, 14, 0);
        if (Get<Body>() is { } body) body.Velocity = default;
    }
}

/// <summary>Breaks into chips under a hard blow.</summary>
internal sealed class PhysicsFragile : Component, IContactHooks
{
    /// <summary>The impulse that it just bears.</summary>
    public float Toughness = 5;

    public uint Chips;

    private bool isBroken;

    public void OnContactEnter(Contact contact)
    {
        // Only an impulse above the toughness breaks it, one that equals it does not. The chips
        // take over a quarter of the contact's velocity.
        if (contact.Impulse > Toughness) Break(contact.Velocity * 0.25f);
    }

    public void Break(Vector3 push)
    {
        if (isBroken) return;
        // Further contacts or a bomb may call again before the object is gone; the flag keeps the
        // toy from being counted twice.
        isBroken = true;
        var bounds = Get<Collider>()!.Bounds;
        for (var i = 0; i < 9; i++)
        {
            var share = new Vector3(World.Dice.Value, World.Dice.Value, World.Dice.Value);
            // One random share sets both place and flight, so chips fly outwards from where they
            // start: the share (1, 1, 1) gives (4.5, 7.2, 4.5) plus the push. The 0.2 makes more
            // of them rise than sink.
            PhysicsChip.Throw(World, bounds.Min + bounds.Size * share, (share - new Vector3(0.5f, 0.2f, 0.5f)) * 9 + push, Chips);
        }

        PhysicsBurst.Show(World, bounds.Center, 1);
        PhysicsNoise.Play(World, Name == "crate" ? "wood break" : "balloon pop");
        World.Find<PhysicsScore>()?.Add();
        Object.Destroy();
    }
}

/// <summary>Ticks after a knock, then throws everything about.</summary>
internal sealed class PhysicsBomb : Component, IContactHooks
{
    private const float Fuse = 1.3f, Reach = 4.5f, Force = 13;
    /// <summary>
    /// Below zero means unlit. Once it is set, further knocks neither restart the fuse nor its
    /// sound.
    /// </summary>
    private float litAt = -1;

    public void OnContactEnter(Contact contact)
    {
        if (litAt >= 0 || contact.Speed < 5) return;
        litAt = Clock.Time;
        PhysicsNoise.Play(World, "fuse loop", 0.5f);
    }

    protected override void OnUpdate()
    {
        if (litAt < 0) return;
        var burnt = (Clock.Time - litAt) / Fuse;
        // The bomb throbs ever faster and wider, up to 12 percent. The 1.1 repeats the bomb's size
        // in PhysicsYard, and both must change together.
        Transform.LocalScale = new(1.1f * (1 + 0.12f * burnt * MathF.Sin(burnt * burnt * 40)));
        if (burnt < 1) return;
        var middle = Get<Collider>()!.Bounds.Center;
        PhysicsBurst.Show(World, middle, 2.4f);
        PhysicsNoise.Play(World, "explosion");
        foreach (var near in World.Physics3D.OverlapAll(Probe.Ball(Reach), middle))
        {
            // Walls and other things without a body are passed over, and so is the bomb itself.
            if (near.Body is var body && body == null || body == Get<Body>()) continue;
            body.AddExplosion(Force, middle, Reach, 0.5f, Push.Velocity);
            // Only the inner half of the reach, 2.25, breaks toys outright; further out they are
            // just pushed.
            if (Vector3.Distance(near.Bounds.Center, middle) < Reach * 0.5f && near.Get<PhysicsFragile>() is { } fragile) fragile.Break(Vector3.UnitY * 3);
        }

        Object.Destroy();
    }
}

/// <summary>Sounds by name; of several takes any.</summary>
internal static class PhysicsNoise
{
    public static void Play(World world, string name, float volume = 1)
    {
        // A name without sounds stays silent and does not fail.
        var takes = world.Assets.List($"sounds/{name}");
        if (takes.Count > 0) world.Sounds.Play(world.Assets.Get<Sound>(world.Dice.Pick(takes)), volume);
    }
}
