/*
 * Carries messages of the framework and of games to one helper, and holds the exception and the
 * formatting that belong to them. Log hands its calls on to MorvaneFrameworkLog, which adds the
 * level and passes them to the helper from SetLogHelper, or drops them while there is none.
 * DefaultLogHelper is a helper that writes to the log of the engine.
 */
namespace Morvane;

public enum MorvaneFrameworkLogLevel : byte
{
    Info,
    Warning,
    Error,
}

/// <summary>Where messages go.</summary>
public interface ILogHelper
{
    void Log(MorvaneFrameworkLogLevel level, object? message);
}

public class MorvaneFrameworkException : Exception
{
    public MorvaneFrameworkException() { }

    public MorvaneFrameworkException(string message) : base(message) { }

    /// <summary>
    /// Keeps the cause: EventLoop.SendEvent wraps in this way what a listener throws, unless it is
    /// already of this class.
    /// </summary>
    public MorvaneFrameworkException(string message, Exception innerException) : base(message, innerException) { }
}

/// <summary>The messages of the framework. Until a game says where they go, nobody writes them.</summary>
public static class MorvaneFrameworkLog
{
    private static ILogHelper? s_LogHelper;

    /// <summary>
    /// Null makes the framework silent again.
    /// </summary>
    public static void SetLogHelper(ILogHelper? logHelper) => s_LogHelper = logHelper;

    public static void Info(object? message) => s_LogHelper?.Log(MorvaneFrameworkLogLevel.Info, message);

    public static void Info(string message) => s_LogHelper?.Log(MorvaneFrameworkLogLevel.Info, message);

    /// <summary>
    /// Taken when values follow the text. A lone string goes to the overload above, so braces in it
    /// stay as they are.
    /// </summary>
    public static void Info(string format, params object?[] args) => Write(MorvaneFrameworkLogLevel.Info, format, args);

    public static void Warning(object? message) => s_LogHelper?.Log(MorvaneFrameworkLogLevel.Warning, message);

    public static void Warning(string message) => s_LogHelper?.Log(MorvaneFrameworkLogLevel.Warning, message);

    public static void Warning(string format, params object?[] args) => Write(MorvaneFrameworkLogLevel.Warning, format, args);

    public static void Error(object? message) => s_LogHelper?.Log(MorvaneFrameworkLogLevel.Error, message);

    public static void Error(string message) => s_LogHelper?.Log(MorvaneFrameworkLogLevel.Error, message);

    public static void Error(string format, params object?[] args) => Write(MorvaneFrameworkLogLevel.Error, format, args);

    /// <summary>
    /// Without a helper the text is not even formatted, so a wrong format throws only once somebody
    /// listens.
    /// </summary>
    private static void Write(MorvaneFrameworkLogLevel level, string format, object?[] args) =>
        s_LogHelper?.Log(level, MorvaneUtility.String.Format(format, args));
}

/// <summary>The same messages, for games.</summary>
public static class Log
{
    public static void Info(object? message) => MorvaneFrameworkLog.Info(message);

    public static void Info(string message) => MorvaneFrameworkLog.Info(message);

    /// <summary>
    /// The array is passed on as it is and not wrapped in a second one, so {0} is still the first
    /// value.
    /// </summary>
    public static void Info(string format, params object?[] args) => MorvaneFrameworkLog.Info(format, args);

    public static void Warning(object? message) => MorvaneFrameworkLog.Warning(message);

    public static void Warning(string message) => MorvaneFrameworkLog.Warning(message);

    public static void Warning(string format, params object?[] args) => MorvaneFrameworkLog.Warning(format, args);

    public static void Error(object? message) => MorvaneFrameworkLog.Error(message);

    public static void Error(string message) => MorvaneFrameworkLog.Error(message);

    public static void Error(string format, params object?[] args) => MorvaneFrameworkLog.Error(format, args);
}

/// <summary>Writes them where all messages of the client are.</summary>
public sealed class DefaultLogHelper : ILogHelper
{
    public void Log(MorvaneFrameworkLogLevel level, object? message)
    {
        // Null becomes an empty text, and other objects give their ToString.
        var text = $"{message}";
        switch (level)
        {
            case MorvaneFrameworkLogLevel.Info: Engine.Log.Info(text); break;
            case MorvaneFrameworkLogLevel.Warning: Engine.Log.Warn(text); break;
            case MorvaneFrameworkLogLevel.Error: Engine.Log.Error(text); break;
            // A number cast to a level outside the three ends here, with the message as the text
            // of the exception.
            default: throw new MorvaneFrameworkException(text);
        }
    }
}

public static class MorvaneUtility
{
    public static class String
    {
        /// <summary>Puts values in place of {0}, {1} and so on.</summary>
        public static string Format(string format, params object?[] args)
        {
            if (format is null) throw new MorvaneFrameworkException("Format is invalid.");
            if (args is null) throw new MorvaneFrameworkException("Args is invalid.");
            // The small letter matters: String would mean this class, and the method would call
            // itself without end. A placeholder without a value, such as {1} with one value,
            // throws a FormatException, not the exception of the framework.
            return string.Format(format, args);
        }
    }
}
