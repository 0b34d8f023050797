/*
 * Calls one script function when a trigger is entered and another when a contact begins, and only
 * for 3D colliders. Setting a function replaces the one before it, and null turns the call off.
 */
using Kesh.MiniGameBase;

namespace DiviveZeri.ZadizOziduDava;

/// <summary>A script's table that also hears what its object touches.</summary>
public class LuaPhysicsContainer : LuaContainer, IContactHooks, ITriggerHooks
{
    private Action<Collider>? luaTriggerEnter;
    private Action<Contact>? luaCollisionEnter;

    public static LuaPhysicsContainer AddOrGetPhysicsContainer(SceneObject go) => go.GetOrAdd<LuaPhysicsContainer>();

    public void SetLuaTriggerEnter(Action<Collider>? fn) => luaTriggerEnter = fn;

    public void SetCollisionEnter(Action<Contact>? fn) => luaCollisionEnter = fn;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        // Only the other collider is known here, so its type decides.
        if (other is Collider3D) luaTriggerEnter?.Invoke(other);
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Here the object's own collider decides.
        if (contact.Own is Collider3D) luaCollisionEnter?.Invoke(contact);
    }
}
