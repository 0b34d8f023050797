/*
 * Looks up the Lua tables that are bound to modules, by module name or simply from the first
 * module of an object. A search by name gathers the modules of the object itself, of those below
 * it or of those above it, and leaves the filtering to First or All. Tables are read from luaComp
 * at the moment of asking and nothing is cached, so a module that is not bound yet yields null.
 */
using DiviveZeri.lib_Ordwin.MonoFunc;
using DiviveZeri.lib_Ordwin.QuibG;
using Engine.Lua;

namespace DiviveZeri.lib_Ordwin;

/// <summary>Finds the tables of objects, by the names of their modules. Asked from a component, a wider search passes over that one.</summary>
public static class LuaMonoExt
{
    /// <summary>All modules of an object.</summary>
    public static LuaMono[] GetLuaMonos(SceneObject go) => go.GetAll<LuaMono>();

    /// <summary>All that pass events on to them.</summary>
    public static LuaMonoEvent[] GetLuaMonoEvents(SceneObject go) => go.GetAll<LuaMonoEvent>();

    public static LuaMono? GetLuaMono(SceneObject go) => go.Get<LuaMono>();
    public static LuaMono? GetLuaMono(Component part) => part.Get<LuaMono>();
    public static LuaData? GetLuaData(SceneObject go) => go.Get<LuaData>();
    public static LuaData? GetLuaLuaData(Component part) => part.Get<LuaData>();
    public static QuibReferCollection? GetQuibReferCollection(SceneObject go) => go.Get<QuibReferCollection>();
    public static QuibReferCollection? GetQuibReferCollection(Component part) => part.Get<QuibReferCollection>();

    /// <summary>
    /// Null means either that there is no module or that the module has no table yet.
    /// </summary>
    public static LuaTable? GetLuaComp(SceneObject go) => go.Get<LuaMono>() is { } found ? found.luaComp : null;
    public static LuaTable? GetLuaComp(Component part) => GetLuaComp(part.Object);
    public static LuaTable? GetLuaComp(SceneObject go, string name) => First(go.GetAll<LuaMono>(), name);
    /// <summary>
    /// Leaves nobody out: a module that asks here for its own name can get its own table, unlike in
    /// the searches below and above.
    /// </summary>
    public static LuaTable? GetLuaComp(Component part, string name) => GetLuaComp(part.Object, name);
    public static List<LuaTable?> GetLuaComps(SceneObject go, string name) => All(go.GetAll<LuaMono>(), name);
    public static List<LuaTable?> GetLuaComps(Component part, string name) => GetLuaComps(part.Object, name);

    public static LuaTable? GetLuaCompInChildren(SceneObject go, string name) => First(go.GetAllBelow<LuaMono>(), name);
    public static LuaTable? GetLuaCompInChildren(Component part, string name) => First(part.Object.GetAllBelow<LuaMono>(), name, part);
    public static List<LuaTable?> GetLuaCompsInChildren(SceneObject go, string name) => All(go.GetAllBelow<LuaMono>(), name);
    public static List<LuaTable?> GetLuaCompsInChildren(Component part, string name) => All(part.Object.GetAllBelow<LuaMono>(), name, part);
    public static LuaTable? GetLuaCompInParent(SceneObject go, string name) => First(go.GetAllAbove<LuaMono>(), name);
    public static LuaTable? GetLuaCompInParent(Component part, string name) => First(part.Object.GetAllAbove<LuaMono>(), name, part);
    public static List<LuaTable?> GetLuaCompsInParent(SceneObject go, string name) => All(go.GetAllAbove<LuaMono>(), name);
    public static List<LuaTable?> GetLuaCompsInParent(Component part, string name) => All(part.Object.GetAllAbove<LuaMono>(), name, part);

    /// <summary>
    /// Stops at the first match even if its table is still null; a later module of that name is not
    /// tried.
    /// </summary>
    internal static LuaTable? First(LuaMono[] parts, string name, Component? without = null) =>
        Array.Find(parts, part => part.luaName == name && part != without) is { } found ? found.luaComp : null;

    /// <summary>
    /// Keeps a null for each match without a table, and is empty without a match. With modules A, A
    /// and B, the first A asking for A gets one entry.
    /// </summary>
    internal static List<LuaTable?> All(LuaMono[] parts, string name, Component? without = null) =>
        [.. parts.Where(part => part.luaName == name && part != without).Select(part => part.luaComp)];
}
