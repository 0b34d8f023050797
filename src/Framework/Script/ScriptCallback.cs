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

    /// <summary>One that fails keeps neither the others from hearing, nor whoever calls them from going on.</summary>
    public static void Tell<T>(this T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
