using System.Text.RegularExpressions;

namespace Engine;

public enum LogKind
{
    Info,
    Warning,
    Error,
    Exception,
}

/// <summary>One message. The object is whatever it speaks of, if known.</summary>
public readonly partial record struct LogEntry(LogKind Kind, string Text, string Trace, EngineObject? About)
{
    /// <summary>
    /// For a terminal. Texts of strangers, such as an address, may hold control characters: these would move its cursor, hide lines or name
    /// its window.
    /// </summary>
    public string ForTerminal => Controls().Replace(Kind == LogKind.Exception ? Trace : Text, "\uFFFD");

    [GeneratedRegex(@"\r(?!\n)|[\p{Cc}-[\t\r\n]]")]
    private static partial Regex Controls();
}

/// <summary>
/// The messages of the whole program. Anyone may listen; listeners are called on the thread that wrote, one after another.
/// </summary>
public static class Log
{
    private static readonly Lock Gate = new();
    private static Action<LogEntry>[] listeners = [];

    public static void Info(string text, EngineObject? about = null) => Write(new(LogKind.Info, text, "", about));

    public static void Warn(string text, EngineObject? about = null) => Write(new(LogKind.Warning, text, "", about));

    public static void Error(string text, EngineObject? about = null) => Write(new(LogKind.Error, text, Environment.StackTrace, about));

    public static void Exception(Exception error, EngineObject? about = null) =>
        Write(new(LogKind.Exception, $"{error.GetType().Name}: {error.Message}", error.ToString(), about));

    /// <summary>Hears every message until the result is disposed.</summary>
    public static IDisposable Listen(Action<LogEntry> listener)
    {
        lock (Gate) listeners = [.. listeners, listener];
        return new Listening(listener);
    }

    public static void Write(LogEntry entry)
    {
        foreach (var listener in listeners)
        {
            try
            {
                listener(entry);
            }
            catch (Exception error)
            {
                // A broken listener must not silence the others, and cannot be reported to itself.
                TellConsole(error);
            }
        }
    }

    /// <summary>Past all listeners.</summary>
    [NotForScripts]
    public static void TellConsole(object what)
    {
        try
        {
            Console.Error.WriteLine(what);
        }
        catch (IOException)
        {
            // The terminal was closed, or the disk that takes what it says is full. The program goes on.
        }
    }

    private sealed class Listening(Action<LogEntry> listener) : IDisposable
    {
        public void Dispose()
        {
            lock (Gate) listeners = [.. listeners.Where(other => other != listener)];
        }
    }
}
