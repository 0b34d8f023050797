namespace com.an.logcat;

/// <summary>
/// Passes on lines of the phone's own log, which holds more than that of the client. With patterns only lines that contain one of them.
/// </summary>
[NotPatchable]
public sealed class LogcatManager
{
    private const string Phone = "com.karsk.sample.logcat.LogcatManager";
    private const string OffPreference = "LogcatMgrOff";

    private static LogcatManager? instance;
    private readonly List<string> patternList = [];

    public static LogcatManager Instance => instance ??= new();

    /// <summary>Called on a thread of the phone.</summary>
    public Action<string>? logMessageReceivedThreaded;

    public bool isEnable()
    {
        var device = World.Current.Device;
        if (device.Preferences.GetInt(OffPreference) != 0) return false;
        if (device.Phone.Knows(Phone)) return true;
        Log.Info($"This phone has no '{Phone}'.");
        return false;
    }

    public void Start() => Try("start", new LogcatCallback(LogCallback));

    public void Destroy() => Try("destroy");

    public void AddPattern(string p)
    {
        lock (patternList)
        {
            if (patternList.Contains(p)) return;
            patternList.Add(p);
        }

        Log.Info("AddPattern:" + p);
    }

    public void RemovePattern(string p)
    {
        lock (patternList) patternList.Remove(p);
        Log.Info("RemovePattern:" + p);
    }

    public void ClearPattern()
    {
        lock (patternList) patternList.Clear();
        Log.Info("ClearPattern");
    }

    private void LogCallback(string info)
    {
        if (logMessageReceivedThreaded is not { } handler) return;
        bool isWanted;
        lock (patternList) isWanted = patternList.Count == 0 || patternList.Exists(info.Contains);
        if (isWanted) handler(info);
    }

    private static void Try(string name, params object?[] values)
    {
        try
        {
            World.Current.Device.Phone.Call($"{Phone}.{name}", values);
        }
        catch (Exception error)
        {
            Log.Error(error.Message);
        }
    }
}

/// <summary>What the phone hands each line to.</summary>
[NotPatchable]
public sealed class LogcatCallback(Action<string> handler)
{
    public void onReceiveLog(string info) => handler(info);
}
