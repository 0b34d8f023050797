/*
 * Passes an object's trigger and contact events on to delegates that other code attaches. The six
 * abstract classes cover enter, stay and exit for both kinds of event; each sealed pair at the end
 * only fixes IsFlat, so one class of the pair takes 2D colliders and the other the rest. A hook
 * that lets an event through gives it to Relays.Tell, which calls the typed delegate first, then
 * stores the value in other and calls the plain one.
 */
namespace Quib;

// Those for flat and for solid bodies are told apart by what touches: a class hears only of its own kind.

/// <summary>Hands on that something enters its object's trigger.</summary>
public abstract class TriggerEnterRelay : Component, ITriggerHooks
{
    /// <summary>
    /// Runs before onTriggerEnter2. It may still set or clear that one for the same event, since
    /// Tell takes it by reference and reads it only afterwards.
    /// </summary>
    public Action<Collider>? onTriggerEnter;
    public Action? onTriggerEnter2;
    /// <summary>
    /// Written just before onTriggerEnter2 runs, and only if that is set; with the typed delegate
    /// alone it stays as it was.
    /// </summary>
    public Collider? other;

    protected abstract bool IsFlat { get; }

    void ITriggerHooks.OnTriggerEnter(Collider entered)
    {
        // The type test binds tighter than the comparison. For a collider that is not 2D it gives
        // false: equal to IsFlat false, so QuibFunc_OnTriggerEnter passes it on, while
        // QuibFunc_OnTriggerEnter2D drops it.
        if (entered is Collider2D == IsFlat) Relays.Tell(onTriggerEnter, ref onTriggerEnter2, entered, ref other);
    }
}

/// <summary>The same after each step in which something is inside.</summary>
public abstract class TriggerStayRelay : Component, ITriggerHooks
{
    public Action<Collider>? onTriggerStay;
    public Action? onTriggerStay2;
    public Collider? other;

    protected abstract bool IsFlat { get; }

    void ITriggerHooks.OnTriggerStay(Collider inside)
    {
        if (inside is Collider2D == IsFlat) Relays.Tell(onTriggerStay, ref onTriggerStay2, inside, ref other);
    }
}

/// <summary>The same for what leaves.</summary>
public abstract class TriggerExitRelay : Component, ITriggerHooks
{
    public Action<Collider>? onTriggerExit;
    public Action? onTriggerExit2;
    /// <summary>
    /// Nothing here clears it after the call, so it still refers to the collider that left until
    /// the next exit is stored.
    /// </summary>
    public Collider? other;

    protected abstract bool IsFlat { get; }

    void ITriggerHooks.OnTriggerExit(Collider left)
    {
        if (left is Collider2D == IsFlat) Relays.Tell(onTriggerExit, ref onTriggerExit2, left, ref other);
    }
}

/// <summary>Hands on that something solid touches its object.</summary>
public abstract class CollideEnterRelay : Component, IContactHooks
{
    public Action<Contact>? onCollideEnter;
    public Action? onCollideEnter2;
    /// <summary>
    /// Holds its default value until a contact has been stored for onCollideEnter2.
    /// </summary>
    public Contact other;

    protected abstract bool IsFlat { get; }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Judged by the contact's Own collider, where the trigger relays judge the collider handed
        // to the hook.
        if (contact.Own is Collider2D == IsFlat) Relays.Tell(onCollideEnter, ref onCollideEnter2, contact, ref other);
    }
}

/// <summary>The same after each step in which they touch.</summary>
public abstract class CollideStayRelay : Component, IContactHooks
{
    public Action<Contact>? onCollideStay;
    public Action? onCollideStay2;
    public Contact other;

    protected abstract bool IsFlat { get; }

    void IContactHooks.OnContactStay(Contact contact)
    {
        if (contact.Own is Collider2D == IsFlat) Relays.Tell(onCollideStay, ref onCollideStay2, contact, ref other);
    }
}

/// <summary>The same when they part.</summary>
public abstract class CollideExitRelay : Component, IContactHooks
{
    public Action<Contact>? onCollideExit;
    public Action? onCollideExit2;
    public Contact other;

    protected abstract bool IsFlat { get; }

    void IContactHooks.OnContactExit(Contact contact)
    {
        if (contact.Own is Collider2D == IsFlat) Relays.Tell(onCollideExit, ref onCollideExit2, contact, ref other);
    }
}

/// <summary>
/// If both classes of a pair sit on one object, each event passes the filter of exactly one of
/// them.
/// </summary>
public sealed class QuibFunc_OnTriggerEnter : TriggerEnterRelay { protected override bool IsFlat => false; }
public sealed class QuibFunc_OnTriggerEnter2D : TriggerEnterRelay { protected override bool IsFlat => true; }
public sealed class QuibFunc_OnTriggerStay : TriggerStayRelay { protected override bool IsFlat => false; }
public sealed class QuibFunc_OnTriggerStay2D : TriggerStayRelay { protected override bool IsFlat => true; }
public sealed class QuibFunc_OnTriggerExit : TriggerExitRelay { protected override bool IsFlat => false; }
public sealed class QuibFunc_OnTriggerExit2D : TriggerExitRelay { protected override bool IsFlat => true; }
public sealed class QuibFunc_OnCollideEnter : CollideEnterRelay { protected override bool IsFlat => false; }
public sealed class QuibFunc_OnCollideEnter2D : CollideEnterRelay { protected override bool IsFlat => true; }
public sealed class QuibFunc_OnCollideStay : CollideStayRelay { protected override bool IsFlat => false; }
public sealed class QuibFunc_OnCollideStay2D : CollideStayRelay { protected override bool IsFlat => true; }
public sealed class QuibFunc_OnCollideExit : CollideExitRelay { protected override bool IsFlat => false; }
public sealed class QuibFunc_OnCollideExit2D : CollideExitRelay { protected override bool IsFlat => true; }
