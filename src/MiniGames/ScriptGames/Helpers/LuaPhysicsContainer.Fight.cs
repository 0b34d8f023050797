namespace ScriptFight;

/// <summary>The same for the scripts of a fight.</summary>
public sealed class LuaPhysicsContainer : DiviveZeri.ZadizOziduDava.LuaPhysicsContainer
{
    public static new LuaPhysicsContainer AddOrGetPhysicsContainer(SceneObject go) => go.GetOrAdd<LuaPhysicsContainer>();
}
