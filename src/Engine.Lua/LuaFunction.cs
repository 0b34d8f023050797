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
        var stack = Begin(out var frame);
        try
        {
            if (LuaApi.CheckStack(stack, arguments.Length) == 0) throw new ArgumentException("Too many arguments.");
            foreach (var argument in arguments) Values.PushAny(Lua, stack, argument);
            Lua.Invoke(stack, in frame, arguments.Length, LuaApi.AllResults);
            var results = new object?[LuaApi.GetTop(stack) - frame.Handler];
            for (var i = 0; i < results.Length; i++) results[i] = Values.ReadAny(Lua, stack, frame.FirstResult + i);
            return results;
        }
        finally
        {
            Lua.Close(in frame);
        }
    }

    /// <summary>The same for a listener, which somebody may still hold after the end of its scripts: then 0, and it says nothing.</summary>
    internal nint BeginHeard(out CallFrame frame)
    {
        if (!Lua.HasEnded) return Begin(out frame);
        frame = default;
        return 0;
    }

    /// <summary>Opens a call: the arguments follow.</summary>
    internal nint Begin(out CallFrame frame)
    {
        var stack = Lua.Open(out frame);
        if (Number != 0)
        {
            LuaApi.RawGet(stack, LuaApi.Registry, Number);
            return stack;
        }

        Lua.Close(in frame);
        throw new ObjectDisposedException(nameof(LuaFunction));
    }
}
