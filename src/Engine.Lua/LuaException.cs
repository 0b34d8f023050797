namespace Engine.Lua;

/// <summary>An error that came out of a script. If the script had it from C#, that exception is the inner one.</summary>
public sealed class LuaException(string message, string scriptTrace = "", object? value = null, Exception? inner = null)
    : Exception(message, inner)
{
    /// <summary>Where the scripts were.</summary>
    public string ScriptTrace { get; } = scriptTrace;

    /// <summary>What the script raised, if it was neither a text nor an exception.</summary>
    public object? Value { get; } = value;

    public override string ToString() =>
        $"{Message}{ScriptTrace}{(InnerException is { } inner ? $"\n ---> {inner}\n --- " : "")}\n{StackTrace}";
}
