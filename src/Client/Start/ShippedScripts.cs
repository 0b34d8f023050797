/*
 * Copies each embedded resource under "scripts/" into LuaManager's table of script texts, named
 * without that prefix, and starts the scripts once all are there. LuaEnvironment.LuaEnv and
 * LuaManager.Instance must exist by then.
 */
using Engine;
using Engine.Lua;
using Zuz.Script;

namespace Client.Start;

/// <summary>Hands the scripts that came with the program to the script host, and starts them.</summary>
internal sealed class ShippedScripts : Component
{
    private const string Prefix = "scripts/";

    protected override void OnStart()
    {
        var loaded = LuaEnvironment.LuaEnv!.Get<LuaTable>("package.loaded")!;
        var program = typeof(ShippedScripts).Assembly;
        foreach (var resource in program.GetManifestResourceNames().Where(name => name.StartsWith(Prefix, StringComparison.Ordinal)))
        {
            using var stream = program.GetManifestResourceStream(resource)!;
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            var name = resource[Prefix.Length..];
            // Lua's require returns what package.loaded holds; without this, a module loaded
            // before would hide the new text.
            loaded[name] = null;
            LuaManager.Instance!.m_ScriptTextBytes![name] = bytes;
        }

        LuaManager.Instance!.StartScripts();
    }
}
