/*
 * Forwards component lookups and additions to the scene object, or to the one its path leads to; a
 * path that finds nothing gives null.
 */
namespace Kesh.MiniGameBase;

/// <summary>How scripts find components and add them. A path leads to an object below.</summary>
public static class GameObjectComs
{
    /// <summary>
    /// Only looks the component up; nothing is added or recorded.
    /// </summary>
    public static Component? RegisterCom(SceneObject go, Type comType) => go.Get(comType);

    public static Component? RegisterCom(SceneObject go, Type comType, string path) => go.Transform.Find(path)?.Object.Get(comType);

    public static Component AddCom(SceneObject go, Type comType) => go.Add(comType);

    public static Component? AddCom(SceneObject go, Type comType, string path) => go.Transform.Find(path)?.Object.Add(comType);

    public static LuaContainer? GetLuaContainer(SceneObject go) => go.Get<LuaContainer>();

    public static LuaContainer AddOrGetLuaContainer(SceneObject go) => go.GetOrAdd<LuaContainer>();
}
