using System.Collections;

namespace Engine.Lua.Binding;

/// <summary>The functions that boot.lua builds on.</summary>
internal static class Natives
{
    /// <summary>(class, name, static, writing) to a kind and a function or value.</summary>
    public static int FindMember(LuaRuntime lua, nint stack)
    {
        var shape = ClassShape.Of(Values.ReadValue<int>(lua, stack, 1));
        var member = lua.Types.Find(
            shape.Type, Values.ReadString(lua, stack, 2)!, Values.ReadValue<bool>(lua, stack, 3), Values.ReadValue<bool>(lua, stack, 4));
        if (member.Kind == MemberKind.None) return 0;
        LuaApi.PushInteger(stack, member.Kind switch { MemberKind.Unknown => 3, MemberKind.Getter => 2, _ => 1 });
        if (member.Kind is MemberKind.Constant or MemberKind.Unknown) Values.PushAny(lua, stack, member.Value);
        else LuaRuntime.PushNative(stack, member.Native);
        return 2;
    }

    /// <summary>A full name to a type, to true for a namespace, or to nothing.</summary>
    public static int FindType(LuaRuntime lua, nint stack)
    {
        var name = Values.ReadString(lua, stack, 1)!;
        if (lua.Types.Find(name) is { } type) Values.PushAny(lua, stack, type);
        else if (lua.Types.IsNamespace(name)) LuaApi.PushBoolean(stack, 1);
        else return 0;
        return 1;
    }

    public static int Text(LuaRuntime lua, nint stack)
    {
        var value = Values.ReadAny(lua, stack, 1);
        Values.PushString(lua, stack, value is Exception error ? error.Message : value?.ToString() ?? "null");
        return 1;
    }

    public static int Equal(LuaRuntime lua, nint stack)
    {
        LuaApi.PushBoolean(stack, Equals(Values.ReadAny(lua, stack, 1), Values.ReadAny(lua, stack, 2)) ? 1 : 0);
        return 1;
    }

    public static int Enumerate(LuaRuntime lua, nint stack)
    {
        Values.PushAny(lua, stack, Values.ReadObject<IEnumerable>(lua, stack, 1)!.GetEnumerator());
        return 1;
    }

    /// <summary>The next key and value; items without a key are counted from 0.</summary>
    public static int Step(LuaRuntime lua, nint stack)
    {
        var steps = Values.ReadObject<IEnumerator>(lua, stack, 1)!;
        // A key that was destroyed is nil, which would look like the end.
        do
        {
            if (!steps.MoveNext()) return 0;
        }
        while (steps is IDictionaryEnumerator { Key: EngineObject { IsDestroyed: true } });
        if (steps is IDictionaryEnumerator map)
        {
            Values.PushAny(lua, stack, map.Key);
            Values.PushAny(lua, stack, map.Value);
            return 2;
        }

        LuaApi.PushInteger(stack, LuaApi.TypeOf(stack, 2) == LuaType.Number ? LuaApi.ToInteger(stack, 2) + 1 : 0);
        Values.PushAny(lua, stack, steps.Current);
        return 2;
    }

    /// <summary>Listeners and others: to a script both are functions, or several of them in one.</summary>
    public static int Combine(LuaRuntime lua, nint stack) => Join(lua, stack, Delegate.Combine);

    public static int Remove(LuaRuntime lua, nint stack) => Join(lua, stack, Delegate.Remove);

    private static int Join(LuaRuntime lua, nint stack, Func<Delegate?, Delegate?, Delegate?> join)
    {
        var type = (Values.ReadHandle(lua, stack, 1) as Delegate ?? Values.ReadHandle(lua, stack, 2) as Delegate)?.GetType() ?? typeof(Action);
        var before = LuaApi.TypeOf(stack, 1) == LuaType.Nil ? null : Values.ReadAnyDelegate(lua, stack, 1, type);
        Values.PushAny(lua, stack, join(before, Values.ReadAnyDelegate(lua, stack, 2, type)));
        return 1;
    }

    public static int Print(LuaRuntime lua, nint stack)
    {
        Log.Info(Values.ReadString(lua, stack, 1) ?? "");
        return 0;
    }
}
