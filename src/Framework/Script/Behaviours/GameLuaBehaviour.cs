using Zuz.Script;

/// <summary>
/// Lets a script be the behaviour of an object. In table mode the functions of a bound table hear what happens to the object;
/// in static mode global functions do, which serve all objects and are told which one is meant.
/// </summary>
public partial class GameLuaBehaviour : Component, IContactHooks, ITriggerHooks
{
    /// <summary>An event by the names of the functions that hear of it.</summary>
    private sealed class Hook(string name)
    {
        public readonly string Name = name;
        public readonly string Global = "Kesh_Perfect_Base_" + name;
    }

    private static readonly Hook
        Enabling = new("OnEnable"), Disabling = new("OnDisable"), Starting = new("Start"), Destroying = new("OnDestroy"),
        Updating = new("Update"), FixedUpdating = new("FixedUpdate"), LateUpdating = new("LateUpdate"),
        TriggerEnter = new("OnTriggerEnter"), TriggerExit = new("OnTriggerExit"),
        TriggerEnter2D = new("OnTriggerEnter2D"), TriggerExit2D = new("OnTriggerExit2D"),
        CollisionEnter = new("OnCollisionEnter"), CollisionExit = new("OnCollisionExit"),
        CollisionEnter2D = new("OnCollisionEnter2D"), CollisionExit2D = new("OnCollisionExit2D");

    public bool isStaticType = true;

    /// <summary>In static mode the global table whose functions <see cref="CallLuaFunction"/> calls.</summary>
    public string AwakeStartLuaSrcName = "";

    /// <summary>The script hears when the object is enabled, starts, is disabled and ends.</summary>
    public bool isLuaHaveLifeCycle;

    public bool isUpdate;
    public bool isFixedUpdate;
    public bool isLateUpdate;

    /// <summary>The globals: those of the client's scripts, unless a game with an environment of its own has given it others.</summary>
    public LuaTable? luaTable;

    /// <summary>The bound table.</summary>
    public LuaTable? curLuaTable;

    /// <summary>A table has been bound before.</summary>
    [NotStored]
    public bool isCarryEnableFunDone;

    // Found when first needed, and kept: global functions take the component, those of a table the table first.
    public Action<GameLuaBehaviour>? fun_update;
    public Action<LuaTable, GameLuaBehaviour>? fun_update_1;
    public Action<GameLuaBehaviour>? fun_fixedupdate;
    public Action<LuaTable, GameLuaBehaviour>? fun_fixedupdate_1;
    public Action<GameLuaBehaviour>? fun_lateupdate;
    public Action<LuaTable, GameLuaBehaviour>? fun_lateupdate_1;

    /// <summary>Anything but a table takes the bound one away. The first one hears at once that the object is enabled.</summary>
    public void BindLuaTable(object? obj)
    {
        curLuaTable = obj as LuaTable;
        if (!isCarryEnableFunDone && Object.IsSelfActive) TellLife(Enabling);
        isCarryEnableFunDone = true;
    }

    public LuaTable? GetBindLuaTable() => curLuaTable;

    /// <summary>Calls a function by its name, or by its way down from the table: "tools.Open".</summary>
    public void CallLuaFunction(string funtionName)
    {
        if (!isStaticType && curLuaTable is null) return;
        var owner = isStaticType ? luaTable?.Get<LuaTable>(AwakeStartLuaSrcName) : curLuaTable;
        if (!Call(owner, funtionName)) Log.Warn($"luaTable未实现函数:{funtionName}", this);
    }

    protected override void OnCreate()
    {
        if (!isInit) BuildTables();
        luaTable ??= LuaEnvironment.LuaEnv?.Globals;
    }

    protected override void OnEnable() => TellLife(Enabling);

    protected override void OnDisable() => TellLife(Disabling);

    protected override void OnStart() => TellLife(Starting);

    protected override void OnDestroy() => TellLife(Destroying);

    protected override void OnUpdate()
    {
        if (isUpdate) Tick(Updating, ref fun_update, ref fun_update_1);
    }

    protected override void OnFixedUpdate()
    {
        if (isFixedUpdate) Tick(FixedUpdating, ref fun_fixedupdate, ref fun_fixedupdate_1);
    }

    protected override void OnLateUpdate()
    {
        if (isLateUpdate) Tick(LateUpdating, ref fun_lateupdate, ref fun_lateupdate_1);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other) => Touch(other is Collider2D ? TriggerEnter2D : TriggerEnter, other);

    void ITriggerHooks.OnTriggerExit(Collider other) => Touch(other is Collider2D ? TriggerExit2D : TriggerExit, other);

    void IContactHooks.OnContactEnter(Contact contact) => Touch(contact.Own is Collider2D ? CollisionEnter2D : CollisionEnter, contact);

    void IContactHooks.OnContactExit(Contact contact) => Touch(contact.Own is Collider2D ? CollisionExit2D : CollisionExit, contact);

    private void TellLife(Hook hook)
    {
        if (!isLuaHaveLifeCycle || (!isStaticType && curLuaTable is null)) return;
        // Objects may go after the environment of their scripts.
        if ((isStaticType ? luaTable : curLuaTable) is { Lua.HasEnded: true }) return;
        if (!(isStaticType ? Call(luaTable, hook.Global) : Call(curLuaTable, hook.Name))) Log.Warn($"luaTable未实现{hook.Name}函数", this);
    }

    private void Tick(Hook hook, ref Action<GameLuaBehaviour>? global, ref Action<LuaTable, GameLuaBehaviour>? own)
    {
        if (isStaticType) (global ??= luaTable?.Get<Action<GameLuaBehaviour>>(hook.Global))?.Invoke(this);
        else if (curLuaTable is { } table) (own ??= table.Get<Action<LuaTable, GameLuaBehaviour>>(hook.Name))?.Invoke(table, this);
    }

    private void Touch<T>(Hook hook, T other)
    {
        if (isStaticType) luaTable?.Get<Action<GameLuaBehaviour, T>>(hook.Global)?.Invoke(this, other);
        else if (curLuaTable is { } table) table.Get<Action<LuaTable, T>>(hook.Name)?.Invoke(table, other);
    }

    /// <summary>False when there is no such function.</summary>
    private bool Call(LuaTable? owner, string path)
    {
        if (isStaticType)
        {
            if (owner?.Find<Action<GameLuaBehaviour>>(path) is not { } function) return false;
            function(this);
            return true;
        }

        if (owner?.Find<Action<LuaTable, GameLuaBehaviour>>(path) is not { } method) return false;
        method(owner, this);
        return true;
    }
}
