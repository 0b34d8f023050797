namespace Kesh.MiniGameBase;

public static class Log
{
    /// <summary>With the time since the message before.</summary>
    public static void Debug(string message) => LogHelp.Instance.Log(message);

    public static void Warning(string message) => Engine.Log.Warn(message);

    public static void Error(string message) => Engine.Log.Error(message);
}
