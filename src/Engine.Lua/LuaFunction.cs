using Engine.Lua.Binding;

namespace Engine.Lua;

/// <summary>A function of a script.</summary>
public sealed class LuaFunction : LuaReference
{
    private Delegate? first;
    private Dictionary<Type, Delegate>? others;

    internal LuaFunction(LuaRuntime lua, int number, nint address) : base(lua, number, address) { }

    /// <summary>The function as a delegate, the same one each time.</summary>
    public T As<T>() where T : Delegate => first as T ?? (T)As(typeof(T));

    public Delegate As(Type type)
    {
        if (first?.GetType() == type) return first;
        if (others is not null && others.TryGetValue(type, out var made)) return made;
        made = FunctionCode.Compile(type, this);
        if (first is null) first = made;
        else (others ??= [])[type] = made;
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
        if (!Lua.HasEnded) return Begin(out stack);
        stack = 0;
        return default;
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
