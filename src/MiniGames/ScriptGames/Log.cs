namespace Kesh.MiniGameBase;

public static class Log
{
    public static void Debug(string message) => LogHelpBase.LogMessage(message);

    public static void Warning(string message) => Engine.Log.Warn(message);

    public static void Error(string message) => Engine.Log.Error(message);
}
