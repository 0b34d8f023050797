using Engine.Lua;

namespace DiviveZeri.lib_Ordwin.MonoFunc;

/// <summary>
/// Passes more events on to the table of its object. Which functions the table has is found out once, when it is bound; the others cost nothing.
/// </summary>
[Requires(typeof(LuaMono))]
public abstract class LuaMonoEvent : Component
{
    public LuaTable? luaComp;

    public void Bind(LuaMono luaMono)
    {
        luaComp = luaMono.luaComp;
        Bind();
    }

    /// <summary>Looks its functions up.</summary>
    protected abstract void Bind();

    /// <summary>What the table does at an event; nothing if it does nothing.</summary>
    protected void Find<T>(string name, out T? function, bool isWanted = true) where T : Delegate =>
        function = isWanted ? (luaComp ?? throw new InvalidOperationException($"{this} has no table yet.")).Get<T>(name) : null;

    protected override void OnAuthored()
    {
        if (Get<LuaMono>() is { } mono) mono.hasLuaMonoEvent = true;
    }

    // The table comes first, so that a module can write them as its methods.
    protected void Call(Action<LuaTable>? function) => function?.Invoke(luaComp!);

    protected void Call<T>(Action<LuaTable, T>? function, T about) => function?.Invoke(luaComp!, about);
}
