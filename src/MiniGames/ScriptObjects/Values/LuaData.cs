using Engine.Lua;

namespace DiviveZeri.lib_Ordwin;

/// <summary>A value that a level gives the table of an object, as text.</summary>
[Stored]
public sealed class SerializedValue
{
    public string key = "";
    public string jsonStr = "";
}

/// <summary>The same for a thing.</summary>
[Stored]
public sealed class SerializedObjValue
{
    public string key = "";
    public EngineObject? value;
}

/// <summary>
/// What a level writes down for the table of its object. The module says in <c>_DefineList</c> which values it takes and of what type:
/// <c>{ { name = 'speed', type = 'float' }, { name = 'way', type = Vector3 } }</c>.
/// </summary>
public partial class LuaData : Component
{
    public LuaMono? luaMono;

    // For tools.
    public bool autoUpdate = true;
    public bool callEventOnInspectorChange;
    public string LuaScriptPath = "";

    public List<SerializedObjValue> SerializedObjValues = [];
    public List<SerializedValue>? SerializedValues = [];

    /// <summary>The table that was filled last.</summary>
    public LuaTable? luaInstance;

    public Action<LuaTable>? onEnableFunc;
    public Action<LuaTable>? onDisableFunc;

    /// <summary>The types that the module asks for, by name.</summary>
    public Dictionary<string, Type>? infoDict;

    /// <summary>For levels written in C#: adds a value by its name.</summary>
    public LuaData Give(string key, object value)
    {
        if (value is EngineObject thing) SerializedObjValues.Add(new() { key = key, value = thing });
        else (SerializedValues ??= []).Add(new() { key = key, jsonStr = ValueToJson(value) });
        return this;
    }

    /// <summary>Writes all values into a table that asks for them.</summary>
    public void InitLua(LuaTable luaInstance)
    {
        this.luaInstance = luaInstance;
        if (luaInstance.Get<LuaTable>("_DefineList") is not { } list)
        {
            Log.Info("_DefineList null", this);
            return;
        }

        infoDict = [];
        foreach (var (_, entry) in list.Pairs())
            if (entry is LuaTable info) infoDict[info.Get<string>("name") ?? ""] = TypeOf(info["type"]);
        foreach (var item in SerializedObjValues)
            if (infoDict.ContainsKey(item.key) && item.value != null) luaInstance[item.key] = item.value;
        foreach (var item in SerializedValues ?? [])
            if (infoDict.TryGetValue(item.key, out var type)) luaInstance[item.key] = JsonToValue(item.jsonStr, type);
    }

    /// <summary>Writes one value again, after it was changed here.</summary>
    public void SyncToLua(string key)
    {
        if (infoDict is null || luaInstance is null) return;
        foreach (var item in SerializedObjValues)
            if (item.key == key) luaInstance[key] = item.value;
        foreach (var item in SerializedValues ?? [])
            if (item.key == key) luaInstance[key] = JsonToValue(item.jsonStr, infoDict[key]);
    }

    /// <summary>Of values with the same key the last one stays, at the place of the first.</summary>
    public void SerializedValuesRemoveSameKey()
    {
        if (SerializedValues is null) return;
        var last = new Dictionary<string, SerializedValue>();
        foreach (var item in SerializedValues) last[item.key] = item;
        SerializedValues = [.. SerializedValues.Select(item => item.key).Distinct().Select(key => last[key])];
    }

    /// <summary>For tools.</summary>
    public void InspectorAutoUpdate() { }

    protected override void OnAuthored()
    {
        if (luaMono == null) luaMono = Get<LuaMono>();
    }
}
