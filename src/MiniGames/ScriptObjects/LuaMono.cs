using DiviveZeri.lib_Ordwin.QuibG;
using Engine.Lua;
using Quib;

namespace DiviveZeri.lib_Ordwin;

/// <summary>
/// Names the Lua module that is the behaviour of its object. When the game has started, its scripts make a table of the module for this
/// object and bind it; from then on others find the table by that name.
/// </summary>
[Order(-10)]
[Requires(typeof(GameLuaBehaviour))]
public class LuaMono : QuibMono
{
    /// <summary>Looks for its neighbours when it comes to life, for objects that code has put together.</summary>
    public bool forceValidate;

    public bool debug;
    public string luaName = "";

    /// <summary>For tools.</summary>
    public string fullPath = "";

    /// <summary>Typed by hand; goes first.</summary>
    public string luaName2 = "";

    /// <summary>The module is one global table for all.</summary>
    public bool isStaticType;

    public bool isLuaHaveLifeCycle = true;
    public bool isUpdate;
    public bool isFixedUpdate;
    public bool isLateUpdate;
    public GameLuaBehaviour? luaBehaviour;
    public LuaData? luaData;
    public QuibReferCollection? referCol;

    /// <summary>There are relays beside it.</summary>
    public bool hasLuaMonoEvent;

    /// <summary>Set by the game's scripts.</summary>
    public LuaTable? luaComp;

    /// <summary>Asks for the table of an object that code has made; an object that came to life by itself has asked already.</summary>
    public void Init()
    {
        if (forceValidate) OnValidate();
        Root.WhenReady(() =>
        {
            Ask();
            Log.Info($"LuaMono : Inited : {Name} : {luaName} ", this);
        });
    }

    // The table of the first module of that name, or of all; never its own.
    public LuaTable? GetLuaComp(string name) => LuaMonoExt.First(Object.GetAll<LuaMono>(), name, this);
    public List<LuaTable?> GetLuaComps(string name) => LuaMonoExt.All(Object.GetAll<LuaMono>(), name, this);
    public LuaTable? GetLuaCompInChildren(string name) => LuaMonoExt.First(Object.GetAllBelow<LuaMono>(), name, this);
    public List<LuaTable?> GetLuaCompsInChildren(string name) => LuaMonoExt.All(Object.GetAllBelow<LuaMono>(), name, this);
    public LuaTable? GetLuaCompInParent(string name) => LuaMonoExt.First(Object.GetAllAbove<LuaMono>(), name, this);
    public List<LuaTable?> GetLuaCompsInParent(string name) => LuaMonoExt.All(Object.GetAllAbove<LuaMono>(), name, this);

    /// <summary>Finds its neighbours, and tells the behaviour what to pass on. That one stays off until a table is bound.</summary>
    protected virtual void OnValidate()
    {
        if (luaName2 != "") luaName = luaName2;
        if (luaData == null) luaData = Get<LuaData>();
        if (luaBehaviour == null) luaBehaviour = FindBehaviour();
        luaBehaviour.Enabled = false;
        if (referCol == null) referCol = Get<QuibReferCollection>();
        // While it is being written, not in play.
        if (Object.World is null)
        {
            luaBehaviour.isStaticType = isStaticType;
            luaBehaviour.AwakeStartLuaSrcName = isStaticType ? luaName : "";
        }

        luaBehaviour.isLuaHaveLifeCycle = isLuaHaveLifeCycle;
        luaBehaviour.isUpdate = isUpdate;
        luaBehaviour.isFixedUpdate = isFixedUpdate;
        luaBehaviour.isLateUpdate = isLateUpdate;
    }

    protected override void OnAuthored() => OnValidate();

    /// <summary>One that no other module beside it has: otherwise only the last of them would hear anything.</summary>
    private GameLuaBehaviour FindBehaviour()
    {
        var modules = Object.GetAll<LuaMono>();
        var free = Array.Find(Object.GetAll<GameLuaBehaviour>(), behaviour => !Array.Exists(modules, module => module.luaBehaviour == behaviour));
        return free != null ? free : Object.Add<GameLuaBehaviour>();
    }

    protected override void OnCreate()
    {
        // That of a copy is on, as the first one has its table.
        if (luaBehaviour != null && luaComp is null) luaBehaviour.Enabled = false;
        if (forceValidate) OnValidate();
        if (debug) Log.Info($"{luaName} : {Name} Awake", this);
        Root.WhenReady(() =>
        {
            Ask();
            if (debug) Log.Info($"{luaName} : {Name} CreateLuaComponent", this);
        });
    }

    /// <summary>One object whose script fails must not keep the others from their tables.</summary>
    private void Ask()
    {
        if (IsDestroyed) return;
        try
        {
            ((QuibGame)Root).CreateLuaComponent(Object);
        }
        catch (LuaException error)
        {
            Log.Exception(error, this);
        }
    }
}

/// <summary>A module of which there is one: a manager of the game, written in Lua.</summary>
[Order(-11)]
public class LuaMonoSingleton : LuaMono, IQuibSingleton, IQuibAsync
{
    private Action? onAsyncInited;

    /// <summary>Called when no other function is named.</summary>
    public string CallLuaFunctionStr = "";

    public virtual bool needAysncInit => false;

    [field: NotStored] public virtual bool isAsyncInited { get; set; }

    /// <summary>For buttons, which call it by name with the function's name.</summary>
    public void CallLuaFunction(string str)
    {
        if (luaBehaviour != null) luaBehaviour.CallLuaFunction(string.IsNullOrEmpty(str) ? CallLuaFunctionStr : str);
    }

    public virtual void SetAysncInitBool(bool done)
    {
        isAsyncInited = done;
        if (done) Run();
    }

    public virtual void RegisterOnAsyncInited(Action? callback)
    {
        onAsyncInited += callback;
        if (!needAysncInit || isAsyncInited) Run();
    }

    protected override void OnValidate()
    {
        isStaticType = true;
        base.OnValidate();
    }

    private void Run()
    {
        var waiting = onAsyncInited;
        onAsyncInited = null;
        waiting.Tell();
    }
}

/// <summary>A mark for tools.</summary>
[Requires(typeof(LuaMono))]
public sealed class LuaShowData : Component;
