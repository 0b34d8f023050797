namespace Quib;

[Stored]
public sealed class QuibReferCollectionData
{
    public string key = "";
    public EngineObject? gameObject;
}

/// <summary>Assets and things of the scene by names that content gives them. The first of a name counts.</summary>
public sealed class QuibReferCollection : Component
{
    public List<QuibReferCollectionData> data = [];

    public EngineObject? GetObject(string key) => data.Find(entry => entry.key == key)?.gameObject;

    /// <summary>Null also for what is of another kind.</summary>
    public T? Get<T>(string key) where T : EngineObject => GetObject(key) as T;

    /// <summary>Gives all of them to a script, each by its name.</summary>
    public void Bind(Engine.Lua.LuaTable luaInstance)
    {
        foreach (var entry in data) luaInstance[entry.key] = GetObject(entry.key);
    }
}
