namespace Zuz.Script;

internal static class TableCalls
{
    /// <summary>Tells a table of something by its function of that name, which is looked up until there is one, and then kept.</summary>
    public static void Tell<T>(this LuaTable table, string name, ref Action<LuaTable, T>? function, T about) =>
        (function ??= table.Get<Action<LuaTable, T>>(name))?.Invoke(table, about);
}
