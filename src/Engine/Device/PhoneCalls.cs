using System.Globalization;

namespace Engine;

/// <summary>
/// What phones offer to programs by name, outside of any interface of ours. Only names that were given an answer here can be called,
/// so nothing that comes from outside ever chooses what runs.
/// </summary>
public sealed class PhoneCalls
{
    private const string Region = "phone/region";

    private const string Clipboard = "com.karsk.androidtools.AndroidUtils.";
    private const string Properties = "com.karsk.common.util.MetaUtils.";

    private readonly Dictionary<string, Func<object?[], object?>> answers = [];

    /// <summary>What stands before the last dot of a name.</summary>
    private readonly HashSet<string> owners = [];

    /// <summary>Answers as a quiet phone would.</summary>
    internal PhoneCalls(Device device)
    {
        foreach (var name in (string[])["RegisterDeepLink", "channelSDKReport", "channelFirebaseReport", "channelAppsflyerReport",
            "toastMessage", "gotoAppSetting"])
            On(name, values => Note(name, values));
        On("installApk", values => Do(() => device.ShowFile(values[0] as string ?? "")));
        On("checkDevicePermission", _ => true);
        On("getSaveRegionID", _ => device.Preferences.GetInt(Region));
        On("saveLocalRegionID",
            values => Do(() => device.Preferences.Set(Region, Convert.ToInt32(values[0], CultureInfo.InvariantCulture))));
        On("QuitGame", _ => Do(device.Quit));
        On("reboot", _ => Do(device.Quit));
        On("getCountryZipCode", _ => device.Country);
        On("getTimezoneStr", _ => TimeZoneInfo.Local.Id);
        On("getLocalLanguage", _ => device.Language);
        foreach (var name in (string[])["getScreenWidth", "getDisplayWidth"]) On(name, _ => (int)device.ScreenSize.X);
        foreach (var name in (string[])["getScreenHeight", "getDisplayHeight", "GetWindowVisibleBottom"])
            On(name, _ => (int)device.ScreenSize.Y);
        On("getStatusbarHeight", _ => (int)(device.ScreenSize.Y - device.SafeArea.Max.Y));
        On("GetKeyboardHeight", _ => 0);
        On("getWindowVisibleDisplayFrame", _ => (int)device.ScreenSize.Y);
        On("getPackageName", _ => device.ApplicationId);
        On("getInstalledPackages", _ => new[] { device.ApplicationId });
        On("runOnUiThread", values => Do((Action)values[0]!));
        On(Clipboard + "copyTextToClipboard", values => Do(() => device.Clipboard = (string)values[0]!));
        On(Clipboard + "getTextFromClipboard", _ => device.Clipboard);
        // Nothing was written into its package: each value is the default that comes with the question.
        foreach (var kind in (string[])["Int", "Boolean", "String", "Long"]) On($"{Properties}get{kind}", values => values[1]);
        foreach (var name in (string[])["getprop", "getDecorView", "getDisplayCutout", "getApplicationInfo", "setFlags",
            "layoutInDisplayCutoutMode"]) On(name, _ => null);
    }

    /// <summary>Gives a name another answer.</summary>
    [NotForScripts]
    public void On(string name, Func<object?[], object?> answer)
    {
        answers[name] = answer;
        if (name.LastIndexOf('.') is > 0 and var end) owners.Add(name[..end]);
    }

    public bool Offers(string name) => answers.ContainsKey(name);

    /// <summary>Whether it offers anything of a class, as Java names them.</summary>
    public bool Knows(string owner) => owners.Contains(owner);

    /// <exception cref="MissingMethodException">No answer was given for this name.</exception>
    public object? Call(string name, params object?[] values) =>
        answers.TryGetValue(name, out var answer) ? answer(values) : throw new MissingMethodException($"This phone has no '{name}'.");

    private static object? Note(string name, object?[] values) => Do(() => Log.Info($"{name}({string.Join(", ", values)})"));

    private static object? Do(Action action)
    {
        action();
        return null;
    }
}
