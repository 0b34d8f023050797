using Zuz.Common;

namespace Zuz.Script;

/// <summary>Hands the scripts to their environment, runs "init" and binds the globals that the main loop calls.</summary>
public class LuaManager : Component
{
    public static LuaManager? Instance;

    /// <summary>Scripts by name, until the environment has taken them.</summary>
    [NotStored]
    public Dictionary<string, byte[]>? m_ScriptTextBytes;

    [NotStored]
    public LuaRuntime? luaEnv;

    public Action<bool>? ClickBackBtn;
    public Action<float>? FixedUpdateFunc;
    public Action<float>? UpdateFunc;
    public Action? LateUpdateFunc;

    /// <summary>Adds the scripts of a key asset, in place of others of their names.</summary>
    public void AddRKLoader(ResKey resKey)
    {
        foreach (var pair in resKey.keys) m_ScriptTextBytes![pair.key] = pair.value;
    }

    /// <summary>Runs the script "init" and binds what it defined.</summary>
    public void StartScripts()
    {
        if (luaEnv is null)
        {
            luaEnv = LuaEnvironment.LuaEnv ?? throw new InvalidOperationException("The script environment has ended.");
            luaEnv.AddLoader(ScriptLoader);
        }

        luaEnv.Run("require \"init\""u8, "chunk");
        BindGlobals();
    }

    protected void BindGlobals()
    {
        ClickBackBtn = luaEnv!.Get<Action<bool>>("ClickBackBtn");
        FixedUpdateFunc = luaEnv.Get<Action<float>>("FixedUpdate");
        UpdateFunc = luaEnv.Get<Action<float>>("Update");
        LateUpdateFunc = luaEnv.Get<Action>("LateUpdate");
    }

    /// <summary>Gives each script out once.</summary>
    protected byte[]? ScriptLoader(ref string fileName) => m_ScriptTextBytes is { } scripts && scripts.Remove(fileName, out var bytes) ? bytes : null;

    /// <summary>For patches.</summary>
    public static void RegisterDestroy(LuaFunction? callback) { }

    protected override void OnCreate()
    {
        Instance = this;
        World.Scenes.Keep(Object);
        m_ScriptTextBytes = [];
    }

    protected override void OnDestroy()
    {
        (m_ScriptTextBytes, ClickBackBtn, FixedUpdateFunc, UpdateFunc, LateUpdateFunc) = (null, null, null, null, null);
        Instance = null;
    }
}
