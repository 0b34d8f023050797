using Quib;

namespace DiviveZeri.lib_Ordwin.QuibG;

/// <summary>The root of a game whose objects are written in Lua.</summary>
public sealed class QuibGame : QuibRoot<QuibGame>
{
    public override QuibCopy Copy { get; } = new("lib_Ordwin") { ReportsWaiting = false, Languages = new("zh", "en", "en", "en") };

    public QuibLevel? curSceneLevel;
    public QuibLevel? curLevel;

    /// <summary>Gives an object its tables; the game's scripts set it before the game has started.</summary>
    public Action<SceneObject>? createLuaComponentDel;

    public string gameName => QuibGamePath is var path && path != null ? path.gameName : Copy.Game;

    public static Component? GetMgr(string name) => GetMgrByName(name);

    public static Component AddMgrByName(IQuibSingleton tt, string name) =>
        Instance is var game && game != null ? game.Register(name, (QuibMono)tt, byHand: true) : throw new InvalidOperationException("No game is open.");

    /// <summary>From a pool that was made from a component it lends that component.</summary>
    public static new EngineObject? PoolObject(string poolName, Transform? parent = null) => PoolObject(poolName, Vector3.Zero, Quaternion.Identity, parent);

    public static new EngineObject? PoolObject(string poolName, Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var lent = QuibRoot<QuibGame>.PoolObject(poolName, position, rotation, parent);
        return lent != null && Instance!.Pools!.KindOf(poolName) is { } kind ? lent.Get(kind) : lent;
    }

    /// <summary>The object itself or its component, whichever is wanted.</summary>
    public static T? PoolObject<T>(string poolName, Transform? parent = null) where T : EngineObject =>
        PoolObject<T>(poolName, Vector3.Zero, Quaternion.Identity, parent);

    public static T? PoolObject<T>(string poolName, Vector3 position, Quaternion rotation, Transform? parent = null) where T : EngineObject
    {
        var lent = PoolObject(poolName, position, rotation, parent);
        return lent is T own ? own : ObjectOf(lent)?.Get<T>();
    }

    public static void ReturnObject(EngineObject? clone, bool returnToPool = true) => QuibRoot<QuibGame>.ReturnObject(ObjectOf(clone), returnToPool);

    /// <summary>From now on the class-wide names speak of no game, or of another one.</summary>
    public void SetInstanceAsNull() => Instance = null;

    public void CreateLuaComponent(SceneObject go) => createLuaComponentDel?.Invoke(go);

    protected override void OnDestroy()
    {
        curLevel = null;
        curSceneLevel = null;
        createLuaComponentDel = null;
        base.OnDestroy();
    }

    private static SceneObject? ObjectOf(EngineObject? thing) => thing is Component part && part != null ? part.Object : thing as SceneObject;
}

/// <summary>A link to something, under a key.</summary>
[Stored]
public sealed class QuibReferCollectionData
{
    public string key = "";
    public EngineObject? gameObject;
}

/// <summary>Gives the table of an object what else its level has, by names.</summary>
public class QuibReferCollection : Component, IStoredHooks
{
    public List<QuibReferCollectionData> data = [];

    [NotStored]
    public Dictionary<string, EngineObject?> dict = [];

    public EngineObject? Get(string key) => dict.GetValueOrDefault(key);

    /// <summary>Most games call it so.</summary>
    public EngineObject? GetObject(string key) => Get(key);

    public void Bind(Engine.Lua.LuaTable luaInstance)
    {
        foreach (var (key, linked) in dict) luaInstance[key] = linked;
    }

    void IStoredHooks.OnBeforeStore() { }

    void IStoredHooks.OnAfterLoad()
    {
        dict.Clear();
        foreach (var link in data) dict.TryAdd(link.key, link.gameObject);
    }
}
