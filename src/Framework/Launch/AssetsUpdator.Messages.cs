using System.Globalization;

/// <summary>Messages that scripts and others write through the updater.</summary>
public partial class AssetsUpdator
{
    public static void Log(string text) => LogHelpBase.LogMessage(text);

    public static void LogWarning(object? message) => LogHelpBase.LogMessage(message);

    public static void LogError(object? message) => LogHelpBase.LogError(message);

    public static void LogFormat(string format, params object?[] args) => LogHelpBase.LogMessage(Format(format, args));

    public static void LogWarningFormat(string format, params object?[] args) => LogHelpBase.LogMessage(Format(format, args));

    /// <summary>What comes out is no pattern any more, whatever the values hold.</summary>
    public static void LogErrorFormat(string format, params object?[] args) => LogHelpBase.LogError(Format(format, args));

    private static string Format(string format, object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);
}
