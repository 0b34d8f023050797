/*
 * Hands lasting contacts, breaking joints and particle hits to functions of the object's Lua
 * table. The physics hooks are shared by flat and solid bodies, so each handler looks at the type
 * of the collider or body and passes on only its own kind. Bind must have run first; until then
 * the functions are null and the events go nowhere.
 */
using Engine.Lua;

namespace DiviveZeri.lib_Ordwin.MonoFunc;

// What lasts, in each step of the physics.

public class LuaMonoEvent_OnCollideStay : LuaMonoEvent, IContactHooks
{
    public Action<LuaTable, Contact>? coreFunc;

    protected override void Bind() => Find("OnCollisionStay", out coreFunc);

    void IContactHooks.OnContactStay(Contact contact)
    {
        // The object's own collider decides, so an object with relays of both kinds gets one call
        // for each contact, not two.
        if (contact.Own is Collider3D) Call(coreFunc, contact);
    }
}

public class LuaMonoEvent_OnCollideStay2D : LuaMonoEvent, IContactHooks
{
    public Action<LuaTable, Contact>? coreFunc;

    protected override void Bind() => Find("OnCollisionStay2D", out coreFunc);

    void IContactHooks.OnContactStay(Contact contact)
    {
        if (contact.Own is Collider2D) Call(coreFunc, contact);
    }
}

public class LuaMonoEvent_OnTriggerStay : LuaMonoEvent, ITriggerHooks
{
    public Action<LuaTable, Collider>? coreFunc;

    protected override void Bind() => Find("OnTriggerStay", out coreFunc);

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        // Here the other collider is tested, as the hook hands over no collider of the object
        // itself.
        if (other is Collider3D) Call(coreFunc, other);
    }
}

public class LuaMonoEvent_OnTriggerStay2D : LuaMonoEvent, ITriggerHooks
{
    public Action<LuaTable, Collider>? coreFunc;

    protected override void Bind() => Find("OnTriggerStay2D", out coreFunc);

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (other is Collider2D) Call(coreFunc, other);
    }
}

/// <summary>
/// A flat joint is passed on whole, while for a solid one the script gets only the strength of the
/// force, in a wrapper that is used again at each break. A script that keeps the wrapper will see
/// the number of a later break.
/// </summary>
public class LuaMonoEvent_Joint : LuaMonoEvent, IJointHooks
{
    public ObjWrap<float>? wrap;
    public Action<LuaTable, ObjWrap<float>>? onJointBreak;
    public Action<LuaTable, Joint>? onJointBreak2D;

    protected override void Bind()
    {
        Find("OnJointBreak", out onJointBreak);
        Find("OnJointBreak2D", out onJointBreak2D);
        if (onJointBreak is not null) wrap = new();
    }

    void IJointHooks.OnJointBreak(Joint joint)
    {
        // Decided by the body before any function is looked at, so a flat joint never reaches
        // OnJointBreak, even when the table has no OnJointBreak2D.
        if (joint.Body is Body2D)
        {
            Call(onJointBreak2D, joint);
        }
        else if (onJointBreak is not null)
        {
            // A force of (3, 4, 0) arrives as 5; its direction is lost.
            wrap!.obj = joint.Force.Length();
            Call(onJointBreak, wrap);
        }
    }
}

/// <summary>Particles that hit its object, or that its object throws; see <see cref="Emitter.Hits"/>.</summary>
public class LuaMonoEvent_Particle : LuaMonoEvent, IParticleHooks
{
    public Action<LuaTable, SceneObject>? onParticleCollision;
    public Action<LuaTable>? onParticleTrigger;

    void IParticleHooks.OnParticleHit(SceneObject other) => Call(onParticleCollision, other);

    void IParticleHooks.OnParticleInTrigger() => Call(onParticleTrigger);

    protected override void Bind()
    {
        Find("OnParticleCollision", out onParticleCollision);
        Find("OnParticleTrigger", out onParticleTrigger);
    }
}
