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
        var games = typeof(IFGame).Assembly;
        foreach (var game in games.GetExportedTypes().Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(GameEntry))))
            foreach (var words in new[] { typeof(EngineExtension), typeof(LineSmoother) })
                if (games.GetType($"{game.Namespace}.{words.Name}") is null) LuaEnvironment.Types.Alias($"{game.Namespace}.{words.Name}", words);
    }
}
