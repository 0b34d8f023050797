/*
 * Opens the game libraries to scripts as soon as the module loads, and lets the namespace of each
 * concrete game name two shared helper types as if they were its own.
 */
using System.Runtime.CompilerServices;
using Zuz.Script;

namespace Kesh.MiniGameBase;

internal static class ScriptAccess
{
    /// <summary>Scripts of the client open games, and some games are written as scripts.</summary>
    [ModuleInitializer]
    internal static void OpenGamesToScripts()
    {
        foreach (var library in GameLibraries.All) LuaEnvironment.Types.Open(library);
        Quib.QuibNames.Open();
        // A type that the game's namespace already has under that name wins: it gets no alias.
        foreach (var game in GameLibraries.Types.Where(type => type is { IsAbstract: false } && type.IsSubclassOf(typeof(GameEntry))))
            foreach (var words in new[] { typeof(EngineExtension), typeof(LineSmoother) })
                if (GameLibraries.Find($"{game.Namespace}.{words.Name}") is null) LuaEnvironment.Types.Alias($"{game.Namespace}.{words.Name}", words);
    }
}
