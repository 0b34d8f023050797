namespace Engine.Lua;

/// <summary>Tables on the raw stack, with respect for their metatables.</summary>
public sealed unsafe partial class LuaRuntime
{
    /// <summary>Takes a key from the top of the stack and leaves what the table has there.</summary>
    public void GetItem(nint stack, int table)
    {
        if (IsPlain(stack, table))
        {
            LuaApi.RawGet(stack, table);
            return;
        }

        Call(stack, Helpers.Read, table, 1, 1);
    }

    /// <summary>Takes a key and above it a value from the top of the stack, and puts them into the table.</summary>
    public void SetItem(nint stack, int table)
    {
        // A number may be none at all, which is no key.
        if (IsPlain(stack, table) && (LuaApi.TypeOf(stack, -2) == LuaType.String || LuaApi.IsInteger(stack, -2) != 0))
        {
            LuaApi.RawSet(stack, table);
            return;
        }

        Call(stack, Helpers.Writer, table, 2, 0);
    }

    private static bool IsPlain(nint stack, int table)
    {
        if (LuaApi.TypeOf(stack, table) != LuaType.Table) return false;
        if (LuaApi.GetMetatable(stack, table) == 0) return true;
        LuaApi.SetTop(stack, -2);
        return false;
    }

    /// <summary>Puts a function and the table below the arguments that lie there already.</summary>
    private void Call(nint stack, LuaFunction function, int table, int arguments, int results)
    {
        if (table < 0 && table > LuaApi.Registry) table += LuaApi.GetTop(stack) + 1;
        LuaApi.RawGet(stack, LuaApi.Registry, function.Number);
        LuaApi.PushCopy(stack, table);
        LuaApi.Rotate(stack, -arguments - 2, 2);
        if (LuaApi.ProtectedCall(stack, arguments + 1, results) != 0) throw TakeError(stack);
    }
}
