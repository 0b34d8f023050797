using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>A function of a script.</summary>
public sealed class LuaFunction : LuaReference
{
    private Delegate? first;
    private Delegate? firstListener;
    private Dictionary<(Type, bool IsListener), Delegate>? others;

    internal LuaFunction(LuaRuntime lua, int number, nint address) : base(lua, number, address) { }

    /// <summary>The function as a delegate, the same one each time.</summary>
    public T As<T>() where T : Delegate => first as T ?? (T)As(typeof(T));

    public Delegate As(Type type) => Find(ref first, type, false);

    /// <summary>
    /// The same for what a script hands to the program. If nobody waits for a result, its mistakes are logged, and keep whoever calls it from
    /// nothing.
    /// </summary>
    public T ToListener<T>() where T : Delegate => firstListener as T ?? (T)ToListener(typeof(T));

    internal Delegate ToListener(Type type) => Find(ref firstListener, type, true);

    private Delegate Find(ref Delegate? known, Type type, bool isListener)
    {
        if (known?.GetType() == type) return known;
        if (others is not null && others.TryGetValue((type, isListener), out var made)) return made;
        made = isListener && !FunctionCode.IsListener(type) ? As(type) : FunctionCode.Compile(type, this, isListener);
        if (known is null) known = made;
        else (others ??= [])[(type, isListener)] = made;
        return made;
    }

    /// <summary>For calls whose arguments are only known at run time.</summary>
    public object?[] Call(params object?[] arguments)
    {
        using var call = Begin(out var stack);
        if (LuaApi.CheckStack(stack, arguments.Length) == 0) throw new ArgumentException("Too many arguments.");
        foreach (var argument in arguments) Values.PushAny(Lua, stack, argument);
        return Lua.InvokeForAll(stack, in call, arguments.Length);
    }

    /// <summary>The same for a listener, which somebody may still hold after the end of its scripts: then the stack is 0, and it says nothing.</summary>
    internal CallFrame BeginHeard(out nint stack)
    {
        stack = 0;
        try
        {
            return Lua.HasEnded ? default : Begin(out stack);
        }
        catch (ObjectDisposedException) when (Lua.HasEnded)
        {
            // They have ended while this thread waited for them.
            stack = 0;
            return default;
        }
    }

    /// <summary>Opens a call: the arguments follow.</summary>
    internal CallFrame Begin(out nint stack)
    {
        var call = Lua.Open(out stack);
        if (Number != 0)
        {
            LuaApi.RawGet(stack, LuaApi.Registry, Number);
            return call;
        }

        call.Dispose();
        throw new ObjectDisposedException(nameof(LuaFunction));
    }
}
