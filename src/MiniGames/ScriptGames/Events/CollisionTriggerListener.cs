/*
 * Passes the contacts and triggers of one object on to listeners, which are kept in one list for
 * each event name. The engine's hooks choose between the 2D name and the plain one by the type of
 * a collider, then Dispatch finds the list and raises it. Register makes a list when it is first
 * needed, and the named shorthands below it fix the right argument type. Destroying the component
 * drops the lists.
 */
namespace Kesh.MiniGameBase;

/// <summary>Listeners that hear what was touched.</summary>
public sealed class CollisionEvent<T> : EventList<T>;

/// <summary>Hands on what touches its object to functions that were registered for it.</summary>
public class CollisionTriggerListener : Component, IContactHooks, ITriggerHooks
{
    /// <summary>
    /// Null until the first registration and again after RemoveAll. The values are plain objects
    /// because the lists differ in their argument type.
    /// </summary>
    private EnumDictionary<EventName, object>? mEvents;

    /// <summary>
    /// Collision names go with a Contact and trigger names with a Collider, also for those that end
    /// in 2D.
    /// </summary>
    public enum EventName
    {
        CollisionEnter,
        CollisionExit,
        CollisionStay,
        CollisionEnter2D,
        CollisionExit2D,
        CollisionStay2D,
        TriggerEnter,
        TriggerExit,
        TriggerStay,
        TriggerEnter2D,
        TriggerExit2D,
        TriggerStay2D,
    }

    /// <summary>
    /// Callers that ask for the same object share one listener, so RemoveAll by one of them also
    /// drops what the others registered.
    /// </summary>
    public static CollisionTriggerListener Get(SceneObject go) => go.GetOrAdd<CollisionTriggerListener>();

    /// <summary>
    /// The first registration for a name settles T for its list. Registering for CollisionEnter
    /// with Action&lt;Contact&gt; and then with Action&lt;Collider&gt; fails at the cast with an
    /// InvalidCastException.
    /// </summary>
    public void Register<T>(EventName eventName, Action<T> action)
    {
        mEvents ??= [];
        if (!mEvents.TryGetValue(eventName, out var known)) mEvents[eventName] = known = new CollisionEvent<T>();
        ((CollisionEvent<T>)known).Add(action);
    }

    /// <summary>
    /// Does nothing if the name has no list or its list was made for another T. A list that becomes
    /// empty stays in the dictionary.
    /// </summary>
    public void UnRegister<T>(EventName eventName, Action<T> action) => Find<T>(eventName)?.Remove(action);

    /// <summary>
    /// T has to be exactly that of the list, otherwise the value reaches nobody and no error tells
    /// of it. A variable declared as Collider2D makes the compiler choose T as Collider2D, so a
    /// list for Collider is only found with Dispatch&lt;Collider&gt;.
    /// </summary>
    public void Dispatch<T>(EventName eventName, T value) => Find<T>(eventName)?.Raise(value);

    public void RegisterCollisionEnter(Action<Contact> action) => Register(EventName.CollisionEnter, action);
    public void RegisterCollisionExit(Action<Contact> action) => Register(EventName.CollisionExit, action);
    public void RegisterCollisionStay(Action<Contact> action) => Register(EventName.CollisionStay, action);
    public void RegisterCollisionEnter2D(Action<Contact> action) => Register(EventName.CollisionEnter2D, action);
    public void RegisterCollisionExit2D(Action<Contact> action) => Register(EventName.CollisionExit2D, action);
    public void RegisterCollisionStay2D(Action<Contact> action) => Register(EventName.CollisionStay2D, action);
    public void RegisterTriggerEnter(Action<Collider> action) => Register(EventName.TriggerEnter, action);
    public void RegisterTriggerExit(Action<Collider> action) => Register(EventName.TriggerExit, action);
    public void RegisterTriggerStay(Action<Collider> action) => Register(EventName.TriggerStay, action);
    public void RegisterTriggerEnter2D(Action<Collider> action) => Register(EventName.TriggerEnter2D, action);
    public void RegisterTriggerExit2D(Action<Collider> action) => Register(EventName.TriggerExit2D, action);
    public void RegisterTriggerStay2D(Action<Collider> action) => Register(EventName.TriggerStay2D, action);

    public void UnRegisterCollisionEnter(Action<Contact> action) => UnRegister(EventName.CollisionEnter, action);
    public void UnRegisterCollisionExit(Action<Contact> action) => UnRegister(EventName.CollisionExit, action);
    public void UnRegisterCollisionStay(Action<Contact> action) => UnRegister(EventName.CollisionStay, action);
    public void UnRegisterCollisionEnter2D(Action<Contact> action) => UnRegister(EventName.CollisionEnter2D, action);
    public void UnRegisterCollisionExit2D(Action<Contact> action) => UnRegister(EventName.CollisionExit2D, action);
    public void UnRegisterCollisionStay2D(Action<Contact> action) => UnRegister(EventName.CollisionStay2D, action);
    public void UnRegisterTriggerEnter(Action<Collider> action) => UnRegister(EventName.TriggerEnter, action);
    public void UnRegisterTriggerExit(Action<Collider> action) => UnRegister(EventName.TriggerExit, action);
    public void UnRegisterTriggerStay(Action<Collider> action) => UnRegister(EventName.TriggerStay, action);
    public void UnRegisterTriggerEnter2D(Action<Collider> action) => UnRegister(EventName.TriggerEnter2D, action);
    public void UnRegisterTriggerExit2D(Action<Collider> action) => UnRegister(EventName.TriggerExit2D, action);
    public void UnRegisterTriggerStay2D(Action<Collider> action) => UnRegister(EventName.TriggerStay2D, action);

    /// <summary>Contacts that last are only told by whoever calls this: one for each step would be too many.</summary>
    public void CollisionStay(Contact collision) => Dispatch(EventName.CollisionStay, collision);

    /// <inheritdoc cref="CollisionStay"/>
    public void CollisionStay2D(Contact collision) => Dispatch(EventName.CollisionStay2D, collision);

    /// <summary>
    /// Lets go of the whole dictionary and leaves the lists themselves untouched, even one that is
    /// just being raised. A later Register starts with a new dictionary.
    /// </summary>
    public void RemoveAll() => mEvents = null;

    /// <summary>
    /// A contact knows the object's own collider, and that one decides between the two names.
    /// </summary>
    void IContactHooks.OnContactEnter(Contact contact) =>
        Dispatch(contact.Own is Collider2D ? EventName.CollisionEnter2D : EventName.CollisionEnter, contact);

    void IContactHooks.OnContactExit(Contact contact) =>
        Dispatch(contact.Own is Collider2D ? EventName.CollisionExit2D : EventName.CollisionExit, contact);

    /// <summary>
    /// A trigger hook is only given the other collider, so its type decides here.
    /// </summary>
    void ITriggerHooks.OnTriggerEnter(Collider other) => Dispatch(other is Collider2D ? EventName.TriggerEnter2D : EventName.TriggerEnter, other);

    void ITriggerHooks.OnTriggerExit(Collider other) => Dispatch(other is Collider2D ? EventName.TriggerExit2D : EventName.TriggerExit, other);

    /// <summary>
    /// Lasting triggers are passed on by the hook itself, unlike lasting contacts, which need a
    /// call to CollisionStay or CollisionStay2D.
    /// </summary>
    void ITriggerHooks.OnTriggerStay(Collider other) => Dispatch(other is Collider2D ? EventName.TriggerStay2D : EventName.TriggerStay, other);

    /// <summary>
    /// Lets go of the registered functions, and so of what they hold on to.
    /// </summary>
    protected override void OnDestroy() => RemoveAll();

    /// <summary>
    /// No dictionary, no list and a list for another T all give null, which the callers take as
    /// nobody listening.
    /// </summary>
    private CollisionEvent<T>? Find<T>(EventName eventName) => mEvents?.GetValueOrDefault(eventName) as CollisionEvent<T>;
}
