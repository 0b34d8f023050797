using Engine.Lua;
using Zuz.Script;

namespace Kesh.MiniGameBase;

/// <summary>Keeps the environment in which a game's scripts run: that of the client, or one of its own.</summary>
[NotForContent]
public class LuaEnvManager : MonoSingleton<LuaEnvManager>
{
    private const int FramesBetweenCollections = 100;
    private const string ScriptFolder = "scripts/";

    private LuaRuntime? luaEnv;

    /// <summary>It was made here, and ends here.</summary>
    private bool isSelfLuaEnv;

    /// <summary>What runs first in an environment of its own.</summary>
    public string commonMainScriptName = "kesh_common_game_ctrl";

    /// <param name="luaEnv">The client's environment; without one a new one starts with the main script.</param>
    public void Create(LuaRuntime? luaEnv)
    {
        if (luaEnv is not null)
        {
            SetCustomLuaEnv(luaEnv);
            return;
        }

        InitLuaEnv();
        LoadCommonLua();
    }

    public void SetCustomLuaEnv(LuaRuntime luaEnv)
    {
        if (luaEnv == this.luaEnv) return;
        DisposeLuaEnv();
        this.luaEnv = luaEnv;
        isSelfLuaEnv = false;
    }

    /// <summary>Starts a new environment, unless that of the client is in use.</summary>
    public void InitLuaEnv()
    {
        if (!isSelfLuaEnv && luaEnv is not null) return;
        Engine.Log.Info("A game gets a script environment of its own.");
        DisposeLuaEnv();
        // The script that asks for it is still at work in the old one, which nobody would end later.
        if (luaEnv is { } old) World.Post(old.Dispose);
        luaEnv = new LuaRuntime(LuaEnvironment.Types);
        isSelfLuaEnv = true;
        luaEnv.AddLoader(CustomLoader);
    }

    public void LoadCommonLua()
    {
        if (luaEnv is not null) LoadScript(commonMainScriptName);
    }

    public void LoadScript(string scriptName) => Safely(lua => lua.Get<LuaFunction>("require")!.Call(scriptName));

    /// <summary>Runs the module's text again.</summary>
    public void ReloadScript(string scriptName)
    {
        Safely(lua =>
        {
            lua.Get<LuaTable>("package.loaded")![scriptName] = null;
            return [];
        });
        LoadScript(scriptName);
    }

    /// <summary>The results of a script; none when it fails, which is logged.</summary>
    public object?[]? SafeDoString(string scriptContent) => Safely(lua => lua.Run(scriptContent, "chunk"));

    public LuaRuntime? GetLuaEnv() => luaEnv;

    /// <summary>Swaps an environment of its own for a fresh one.</summary>
    public void Restart() => InitLuaEnv();

    /// <summary>Finds modules among the client's scripts, then among those of the content.</summary>
    public byte[]? CustomLoader(ref string filepath)
    {
        if (LuaManager.Instance is { m_ScriptTextBytes: { } scripts } && scripts.TryGetValue(filepath, out var bytes)) return bytes;
        var path = ScriptFolder + filepath;
        return World.Assets.Has(path) ? World.Assets.Get<TextAsset>(path).Bytes : null;
    }

    public byte[]? SafeReadAllBytes(string inFile) => DiviveZeri.lib_Ordwin.LuaDataLoader.SafeReadAllBytes(inFile);

    public void DisposeLuaEnv()
    {
        if (!isSelfLuaEnv || luaEnv is null) return;
        try
        {
            luaEnv.Dispose();
            luaEnv = null;
        }
        catch (InvalidOperationException error)
        {
            Log.Warning($"{error.Message}\n{error.StackTrace}");
        }
    }

    public override void OnSingletonInit() => isSelfLuaEnv = true;

    public override void OnDispose() => DisposeLuaEnv();

    protected override void OnUpdate()
    {
        if (luaEnv is null) return;
        luaEnv.Tick();
        if (Clock.Frame % FramesBetweenCollections == 0) luaEnv.Collect();
    }

    protected override void OnDestroy()
    {
        DisposeLuaEnv();
        base.OnDestroy();
    }

    private object?[]? Safely(Func<LuaRuntime, object?[]> work)
    {
        if (luaEnv is null) return null;
        try
        {
            return work(luaEnv);
        }
        catch (LuaException error)
        {
            Log.Error($"{error.Message}{error.ScriptTrace}");
            return null;
        }
    }
}
