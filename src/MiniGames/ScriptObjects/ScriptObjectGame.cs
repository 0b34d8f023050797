using DiviveZeri.lib_Ordwin.QuibG;
using Engine.Lua;
using Kesh.MiniGameBase;
using Quib;

namespace DiviveZeri.lib_Ordwin;

/// <summary>
/// A game whose objects are written in Lua: each carries a <see cref="LuaMono"/> that names its module. Levels are scenes with a
/// <see cref="QuibGame"/> and a <see cref="QuibGameEntry"/> on their own object, named as the game and "level 1".
/// </summary>
public abstract class ScriptObjectGame<T> : QuibEnter<T> where T : ScriptObjectGame<T>, new()
{
    /// <summary>What makes tables for objects.</summary>
    private const string Components = "components";

    /// <summary>The folder of its levels.</summary>
    protected abstract string Folder { get; }

    protected override string[] AssetsOf(int level) => [$"{Folder}/level {level}"];

    protected override SceneObject Begin(World world, EngineObject[] assets)
    {
        // A world ends with what came first: objects still tell their tables of their end.
        LuaEnvManager.Instance!.Create(null);
        var made = base.Begin(world, assets);
        var lua = LuaEnvManager.Instance!.GetLuaEnv()!;
        var give = (LuaFunction)lua.Get<LuaFunction>("require")!.Call(Components)[0]!;
        var root = made.Get<QuibGame>()!;
        root.createLuaComponentDel = give.As<Action<SceneObject>>();
        // Nobody else tells when play begins.
        root.WhenReady(() => root.onLuaStatePlaying.Tell());
        return made;
    }
}
