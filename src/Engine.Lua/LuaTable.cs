using System.Text.Json.Serialization;
using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>A table of a script. Reading and writing respect its metatable.</summary>
[JsonConverter(typeof(TableJson))]
public sealed class LuaTable : LuaReference
{
    private Dictionary<Type, object>? implementations;

    internal LuaTable(LuaRuntime lua, int number, nint address) : base(lua, number, address) { }

    public object? this[object key]
    {
        get => Get<object>(key);
        set => Lua.Helpers.Write(this, key, value);
    }

    public int Length => (int)Lua.Helpers.Length(this);

    public T? Get<T>(object key) => Lua.CallHelper<T>(Lua.Helpers.Read, this, key);

    /// <summary>What lies below it: "tools.hammer.Strike".</summary>
    public T? Find<T>(string path) => Lua.CallHelper<T>(Lua.Helpers.Reach, path, this);

    /// <summary>All pairs as they are now.</summary>
    public List<KeyValuePair<object, object?>> Pairs()
    {
        var pairs = new List<KeyValuePair<object, object?>>();
        Lua.Helpers.Walk(this, (key, value) => pairs.Add(new(key, value)));
        return pairs;
    }

    public void SetMetatable(LuaTable? metatable) => Lua.Helpers.SetMetatable(this, metatable);

    /// <summary>
    /// An object that forwards each operation of an interface to the function of that name; where there is none, nothing happens.
    /// </summary>
    public T As<T>() where T : class
    {
        implementations ??= [];
        if (!implementations.TryGetValue(typeof(T), out var made))
            implementations[typeof(T)] = made = Activator.CreateInstance(TableClasses.For(typeof(T)), this)!;
        return (T)made;
    }
}
