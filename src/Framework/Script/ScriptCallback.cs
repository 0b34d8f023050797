namespace Zuz.Script;

/// <summary>Functions that scripts hand over.</summary>
internal static class ScriptCallback
{
    /// <summary>Calls it, if there is one, and lets go of it. Scripts may have ended while they waited.</summary>
    public static void Answer(this LuaFunction? callback, params object?[] values)
    {
        if (callback is { Lua.HasEnded: true }) return;
        using (callback) callback?.Call(values);
    }
}
