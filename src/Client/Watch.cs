using Engine.Lua;

namespace Client;

/// <summary>Prints messages, waits for one, and remembers whether anything went wrong.</summary>
internal sealed class Watch : IDisposable
{
    private readonly IDisposable listening;
    private readonly string? until;
    private readonly bool isQuiet, isForScripts;
    private volatile bool hasFailed;

    /// <param name="isQuiet">Whoever just plays hears only of errors; the rest is in the log files.</param>
    /// <param name="isForScripts">
    /// Their author reads what is said while they are at work, and all errors. These count as failures, too: those of scripts are told so.
    /// </param>
    public Watch(string? until, bool isQuiet, bool isForScripts)
    {
        this.until = until;
        this.isQuiet = isQuiet;
        this.isForScripts = isForScripts;
        listening = Log.Listen(Hear);
    }

    public bool IsOver { get; private set; }

    public int End()
    {
        if (until != null && !IsOver) Fail($"No message contained '{until}'.");
        return hasFailed ? 1 : 0;
    }

    public void Dispose() => listening.Dispose();

    public void Fail(string reason)
    {
        Console.Error.WriteLine(reason);
        hasFailed = true;
    }

    private void Hear(LogEntry entry)
    {
        if (entry.Kind >= LogKind.Error || (isForScripts ? LuaLock.IsHeld : !isQuiet))
            (entry.Kind == LogKind.Info ? Console.Out : Console.Error).WriteLine(entry.ForTerminal);
        // Others may write at the same moment: what one has found, none may take back.
        if (entry.Kind == LogKind.Exception || (isForScripts && entry.Kind == LogKind.Error)) hasFailed = true;
        // Not as a folder in a path.
        if (until != null && entry.Text.Replace("/" + until, "").Contains(until, StringComparison.Ordinal)) IsOver = true;
    }
}
