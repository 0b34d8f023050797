using Kesh.MiniGameBase;

namespace Kesh;

/// <summary>
/// A game whose rules are a script. The scene of a level brings the things; the script of the game's name returns a table with
/// <c>Start(root, level, game)</c>, and tells how it ended with <c>game:Success()</c> or <c>game:Fail()</c>.
/// </summary>
public abstract class ScriptGame<T> : GameEntry<T> where T : ScriptGame<T>, new()
{
    /// <summary>Of the script, and of the folder of its levels.</summary>
    protected abstract string Script { get; }

    protected override string[] AssetsOf(int level) => [$"{Script}/level {level}"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        var root = base.Begin(world, assets);
        LoadMgr.Instance.Create(Session.Load);
        LuaEnvManager.Instance!.Create(null);
        LuaCallHelp.Call("StartGame", [Script, root, levelId, this]);
        return root;
    }
}
