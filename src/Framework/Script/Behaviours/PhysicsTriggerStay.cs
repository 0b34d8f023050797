using Zuz.Script;

/// <summary>Tells the table of a script in each physics step what still touches the object.</summary>
public class PhysicsTriggerStay : Component, IContactHooks, ITriggerHooks
{
    public bool isOnTriggerStay;
    public bool isOnTriggerStay2D;
    public bool isOnCollisionStay;
    public bool isOnCollisionStay2D;

    public LuaTable? curLuaTable;

    // Kept once they were found, also when another table is bound.
    public Action<LuaTable, Collider>? fun_OnTriggerStay;
    public Action<LuaTable, Collider>? fun_OnTriggerStay2D;
    public Action<LuaTable, Contact>? fun_OnCollisionStay;
    public Action<LuaTable, Contact>? fun_OnCollisionStay2D;

    /// <summary>Anything but a table ends it.</summary>
    public void BindLuaTable(object? obj) => curLuaTable = obj as LuaTable;

    void ITriggerHooks.OnTriggerStay(Collider other)
    {
        if (other is Collider2D) Tell(isOnTriggerStay2D, "OnTriggerStay2D", ref fun_OnTriggerStay2D, other);
        else Tell(isOnTriggerStay, "OnTriggerStay", ref fun_OnTriggerStay, other);
    }

    void IContactHooks.OnContactStay(Contact contact)
    {
        if (contact.Own is Collider2D) Tell(isOnCollisionStay2D, "OnCollisionStay2D", ref fun_OnCollisionStay2D, contact);
        else Tell(isOnCollisionStay, "OnCollisionStay", ref fun_OnCollisionStay, contact);
    }

    private void Tell<T>(bool isWanted, string name, ref Action<LuaTable, T>? function, T other)
    {
        if (isWanted) curLuaTable?.Tell(name, ref function, other);
    }
}
