using System.Collections;

namespace Engine.Lua;

/// <summary>A coroutine of a script. To the program it is a routine: each yield says what to wait for.</summary>
public sealed class LuaCoroutine : LuaReference, IEnumerator
{
    internal LuaCoroutine(LuaRuntime lua, int number, nint address) : base(lua, number, address) { }

    public object? Current { get; private set; }

    public bool MoveNext()
    {
        var goesOn = Lua.Helpers.Resume(this, out var wait);
        Current = wait;
        return goesOn;
    }

    public void Reset() => throw new NotSupportedException("A coroutine runs once.");
}
