using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.Json.Nodes;
using Zuz.Base;
using Zuz.GameUp;

namespace Karsk;

/// <summary>
/// Calls the publisher's services by name, on whatever the phone offers for them: see <see cref="PhoneCalls"/>. What most operations
/// do stands in the table beside this file.
/// </summary>
[NotPatchable]
public partial class KarskSDK_Android : IKarskSDK
{
    private const string CancelCode = "com.karsk.sdk.callback.KarskCallBackCode.KARSK_LOGIN_CANCEL";

    private readonly Dictionary<string, string> userContextData = [];

    /// <summary>What the publisher calls the guest or the player of another platform.</summary>
    private volatile string userIDStr = "0";

    /// <summary>This copy belongs to one of the other distributors.</summary>
    private bool isMajia;

    private Action? onUserActivity;

    /// <summary>The publisher's code for a login that the player has given up.</summary>
    private readonly int loginCancelled = (int)Phone.Call(CancelCode)!;

    internal static PhoneCalls Phone => (World.CurrentOrNone ?? MainThread.Instance.World).Device.Phone;

    /// <summary>What scripts hand back to the publisher.</summary>
    public PhoneCalls CurrrentActivity => Phone;

    public bool Init()
    {
        var channel = JsonTable.Find("game_config")?.Text("CHANNEL_ID") ?? throw new InvalidDataException("game_config has no CHANNEL_ID.");
        var others = JsonTable.Find("distrib_channels") ?? throw new InvalidDataException("There are no distrib_channels.");
        isMajia |= others.ContainsKey(channel);
        RegisterAndroidDeepLink();
        return true;
    }

    public void RegisterAndroidDeepLink() => Phone.Call("RegisterDeepLink", new DeepLinkCallback());

    /// <summary>Called after each address that opens the game.</summary>
    public void RegisterOnUserActivity(Action? callback) => onUserActivity = callback;

    public void OnUserActivity(string msg)
    {
        DeepLink.AddDeepLink(msg);
        onUserActivity?.Invoke();
    }

    public void RunOnUIThread(Action runnable) => Phone.Call("runOnUiThread", runnable);

    public void CallSDKInit() => Phone.Call($"{Wrapper}.init", Phone);

    public void CallSDKonPauseonResume(string onPauseonResume) => Phone.Call($"{Wrapper}.{onPauseonResume}");

    public void PluginInstCallStatic(string methodName, object?[] args) => Try(Wrapper, methodName, args, nameof(PluginInstCallStatic));

    public void PluginLogInstCallStatic(string methodName, object?[] args) =>
        Try(Events, methodName, args, nameof(PluginLogInstCallStatic));

    /// <summary>The path itself, when the phone offers anything there.</summary>
    public string? GetPluginClassInstance(string packagePath)
    {
        if (string.IsNullOrEmpty(packagePath)) Log.Error("pachagePath 不能为空");
        else if (Phone.Knows(packagePath)) return packagePath;
        else Log.Error($"This phone has no '{packagePath}'.");
        return null;
    }

    /// <summary>Calls anything that the phone offers by name.</summary>
    /// <param name="argTypes">A letter for each value that must have a certain type, as Java writes them: "I" for an int.</param>
    public void CallStatic(string classPath, string methodName, string?[] argTypes, object?[] arg)
    {
        if (string.IsNullOrEmpty(classPath))
        {
            Log.Error("CallStatic classPath is null, name:" + classPath);
            return;
        }

        if (GetPluginClassInstance(classPath) is null)
        {
            Log.Error("CallStatic javaClass is null, name:" + classPath);
            return;
        }

        try
        {
            var values = arg.ToArray();
            for (var i = 0; i < argTypes.Length; i++)
                if (!string.IsNullOrEmpty(argTypes[i])) values[i] = Fit(values[i], argTypes[i]!);
            Phone.Call($"{classPath}.{methodName}", values);
        }
        catch (Exception error)
        {
            Log.Error($"{methodName} exception:{error}");
        }
    }

    /// <summary>Tells the publisher's statistics of a failure.</summary>
    internal static void Report(string eventName, Exception error) =>
        KarskSDK.Instance?.TrackEvent(eventName, new JsonObject { ["message"] = error.Message }.ToJsonString());

    private static object? Fit(object? value, string type)
    {
        var culture = CultureInfo.InvariantCulture;
        switch (type)
        {
            case "Z": return Convert.ToBoolean(value, culture);
            case "B": return Convert.ToByte(value, culture);
            case "C": return Convert.ToChar(value, culture);
            case "S": return Convert.ToInt16(value, culture);
            case "I": return Convert.ToInt32(value, culture);
            case "J": return Convert.ToInt64(value, culture);
            case "F": return Convert.ToSingle(value, culture);
            case "D": return Convert.ToDouble(value, culture);
            default:
                Log.Error("不支持的格式");
                return value;
        }
    }

    private static void Try(string target, string name, object?[] values, string report)
    {
        try
        {
            Phone.Call($"{target}.{name}", values);
        }
        catch (Exception error)
        {
            Report(report, error);
        }
    }

    /// <summary>Does what the table says of the operation that calls this. False when that failed.</summary>
    private static bool Do(object?[] values, [CallerMemberName] string operation = "") => Call(operation, values, out _);

    /// <param name="otherwise">When there is no answer, or the call failed and only the log hears of it.</param>
    private static T Ask<T>(object?[] values, T otherwise, [CallerMemberName] string operation = "") =>
        Call(operation, values, out var answer) && answer is T fitting ? fitting : otherwise;

    private static bool Call(string operation, object?[] values, out object? answer)
    {
        var row = Rows[operation];
        answer = null;
        if (row.Log is { } text) Log.Warn(string.Format(CultureInfo.InvariantCulture, text, values));
        if (row.Name is null) return true;
        try
        {
            answer = Phone.Call(row.Name, values);
            return true;
        }
        catch (Exception error) when (row.Failure is not null || row.Report is not null)
        {
            if (row.Failure is { } failure) Log.Error(string.Format(CultureInfo.InvariantCulture, failure, error.Message));
            if (row.Report is { } report) Report(report, error);
            return false;
        }
    }
}
