/*
 * Lets C# start script functions, as ScriptGame does with "StartGame"; a missing manager is logged
 * and gives null, while a missing environment or function throws.
 */
using Engine.Lua;

namespace Kesh.MiniGameBase;

public static class LuaCallHelp
{
    /// <summary>Calls a global function of the scripts by its path, as "Game.Start".</summary>
    public static object?[]? Call(string funcName, object?[]? data = null)
    {
        var manager = LuaEnvManager.Instance;
        if (manager == null)
        {
            Log.Error("GetFunction failed.. LuaEnvManager.Instance is null.");
            return null;
        }

        // The function is disposed after the call, even when the script throws.
        using var function = manager.GetLuaEnv()?.Get<LuaFunction>(funcName);
        return function is null ? throw new LuaException($"LuaCallHelp GetFunction error= '{funcName}'") : function.Call(data ?? []);
    }
}
