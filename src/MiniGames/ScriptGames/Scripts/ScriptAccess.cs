using System.Runtime.CompilerServices;
using Zuz.Script;

namespace Kesh.MiniGameBase;

internal static class ScriptAccess
{
    /// <summary>Scripts of the client open games, and some games are written as scripts.</summary>
    [ModuleInitializer]
    internal static void OpenGamesToScripts()
    {
        LuaEnvironment.Types.Open(typeof(IFGame).Assembly);
        Quib.QuibNames.Open();
        foreach (var type in typeof(PrefabPool).Assembly.GetExportedTypes())
            if (type is { IsAbstract: false } && type.IsSubclassOf(typeof(PrefabPool))) LuaEnvironment.Types.Alias($"{type.Namespace}.{nameof(EngineExtension)}", typeof(EngineExtension));
    }
}
