namespace Engine.Lua;

/// <summary>
/// A value that lives in Lua. The same value is always the same object here, so that a handler which was added can be removed.
/// It is released when nobody holds it any more, or at once when everybody who was given it has disposed it.
/// </summary>
public abstract class LuaReference : IDisposable
{
    private protected LuaReference(LuaRuntime lua, int number, nint address) => (Lua, Number, Address) = (lua, number, address);

    ~LuaReference() => Lua.ReleaseLater(Number, Address);

    public LuaRuntime Lua { get; }

    /// <summary>Where the registry keeps it; 0 when released.</summary>
    internal int Number { get; set; }

    internal nint Address { get; }

    /// <summary>How often it was handed over to C#.</summary>
    internal int Holders { get; set; }

    public void Dispose()
    {
        if (Lua.Release(this)) GC.SuppressFinalize(this);
    }
}
