namespace Engine.Lua;

/// <summary>What boot.lua hands back: all that may raise an error is done there, inside protected calls.</summary>
internal sealed class LuaHelpers
{
    public LuaHelpers(LuaRuntime lua, nint stack, int first)
    {
        var index = first;
        var makeClass = Next<LuaFunction>();
        Handler = Next<LuaFunction>();
        Raiser = Next<LuaTable>();
        Reach = Next<LuaFunction>();
        var place = Next<LuaFunction>();
        Read = Next<LuaFunction>();
        Writer = Next<LuaFunction>();
        var length = Next<LuaFunction>();
        var walk = Next<LuaFunction>();
        var setMetatable = Next<LuaFunction>();
        var origin = Next<LuaFunction>();
        var wrap = Next<LuaFunction>();
        var resume = Next<LuaFunction>();
        var property = Next<LuaFunction>();

        MakeClass = makeClass.As<Func<int, string, bool, bool, LuaTable>>();
        Place = place.As<Action<string, object?>>();
        Write = Writer.As<Action<LuaTable, object, object?>>();
        Length = length.As<Func<LuaTable, long>>();
        Walk = walk.As<Action<LuaTable, Action<object, object?>>>();
        SetMetatable = setMetatable.As<Action<LuaTable, LuaTable?>>();
        Origin = origin.As<Func<LuaFunction, string>>();
        Wrap = wrap.As<Func<object, LuaFunction>>();
        Resume = resume.As<Resumption>();
        Property = property.As<Func<LuaTable, string, LuaFunction?>>();

        T Next<T>() where T : LuaReference => (T)lua.Refer(stack, index++);
    }

    public LuaFunction Handler { get; }
    public LuaTable Raiser { get; }
    public LuaFunction Reach { get; }
    public LuaFunction Read { get; }
    public LuaFunction Writer { get; }
    public Func<int, string, bool, bool, LuaTable> MakeClass { get; }
    public Action<string, object?> Place { get; }
    public Action<LuaTable, object, object?> Write { get; }
    public Func<LuaTable, long> Length { get; }
    public Action<LuaTable, Action<object, object?>> Walk { get; }
    public Action<LuaTable, LuaTable?> SetMetatable { get; }
    public Func<LuaFunction, string> Origin { get; }

    /// <summary>A callback of the program as a function of Lua.</summary>
    public Func<object, LuaFunction> Wrap { get; }

    public Resumption Resume { get; }

    /// <summary>Reads or writes what a property of an interface stands for in a table; nothing where there is no such thing.</summary>
    public Func<LuaTable, string, LuaFunction?> Property { get; }

    /// <summary>Lets a coroutine go on, and tells whether it has come to a wait.</summary>
    public delegate bool Resumption(LuaCoroutine coroutine, out object? wait);
}
