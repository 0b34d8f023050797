using Zuz.Base;

namespace Zuz.Script;

/// <summary>Calls the phone by names. It answers only to those that it offers.</summary>
public partial class Utility
{
    private const string Publisher = "com.karsk.sdk.KarskPlatformSDK.";
    private const string Properties = "com.karsk.common.util.MetaUtils.";
    private const string Clipboard = "com.karsk.androidtools.AndroidUtils.";
    private const string FacebookApp = "com.facebook.katana";
    private const string UnknownKind = "不支持获取此数据类型";
    private const int Done = 0, NoBundle = 2, Failed = 3;

    public static PhoneCalls GetActivity() => Device.Phone;

    /// <summary>Names below it are those of <see cref="CallSDKFunc"/>.</summary>
    public static string GetPluginInstance() => Publisher;

    public static void CallSDKFunc_void(string method, params object?[] args) => Device.Phone.Call(Publisher + method, Listed(args));

    public static object? CallSDKFunc(string method, params object?[] args) => Device.Phone.Call(Publisher + method, Listed(args));

    public static void CallEngineFunc(string method, params object?[] args)
    {
        try
        {
            Device.Phone.Call(method, Listed(args));
        }
        catch (Exception error)
        {
            GameObjectPool.PrintError(error.ToString());
        }
    }

    public static void QuitGame()
    {
        Log.Warn("QuitGame Android Platform");
        try
        {
            Device.Phone.Call("QuitGame");
        }
        catch (Exception error)
        {
            Log.Warn("QuitGame:" + error.Message);
            Device.Quit();
        }
    }

    public static void Toast(string toastStr) => Device.Phone.Call("toastMessage", toastStr);

    public static void GotoAppSetting(string packageName = "com.android.vending") => Device.Phone.Call("gotoAppSetting", packageName);

    public static void CopyTextToClipboard(string text) => Device.Phone.Call(Clipboard + "copyTextToClipboard", text);

    public static string GetTextFromClipboard() => Device.Phone.Call(Clipboard + "getTextFromClipboard") as string ?? "";

    /// <param name="url1">For those who have its program.</param>
    /// <param name="url2">For all others.</param>
    public void OpenFacebook(string url1, string url2) => Device.OpenAddress(checkFacebookExist(FacebookApp) ? url1 : url2);

    /// <summary>Whether a program is installed.</summary>
    public static bool checkFacebookExist(string pageName) =>
        Device.Phone.Call("getInstalledPackages") is string[] packages && packages.Contains(pageName);

    /// <summary>Something that this copy of the client was built with, of the same kind as the default.</summary>
    /// <param name="filedName">Not used, like the next.</param>
    public static object? GetAppProperty(string key, object? defaultValue, string filedName, int propertyType)
    {
        if (KindOf(defaultValue) is { } kind and not "Double") return Device.Phone.Call($"{Properties}get{kind}", key, defaultValue);
        Log.Error(UnknownKind);
        return defaultValue;
    }

    public static object? GetAppIntProperty(string key, int defaultValue, string filedName, int propertyType) =>
        GetAppProperty(key, defaultValue, filedName, propertyType);

    /// <returns>0, 2 when there is no such bundle, 3 when something went wrong.</returns>
    public static int GetApplicationProperty(string key, object? defaultValue, string bundleName, int propertyType, out object? value)
    {
        value = defaultValue;
        try
        {
            if (Device.Phone.Call("getApplicationInfo", propertyType, bundleName) is not IReadOnlyDictionary<string, object?> bundle)
                return NoBundle;
            if (KindOf(defaultValue) is null) Log.Error(UnknownKind);
            else if (bundle.TryGetValue(key, out var found) && found?.GetType() == defaultValue!.GetType()) value = found;
            return Done;
        }
        catch (Exception error)
        {
            Log.Error(error.Message);
            return Failed;
        }
    }

    public static object GetApplicationIntProperty(string key, int defaultValue, string bundleName, int propertyType, out object? value) =>
        GetApplicationProperty(key, defaultValue, bundleName, propertyType, out value);

    /// <summary>As if the phone had run out of memory.</summary>
    public static void CallLowMemory() => Device.RaiseMemoryRanLow();

    /// <summary>Scripts may write the arguments one after another, or as one list.</summary>
    private static object?[] Listed(object?[] args) =>
        args is [LuaTable list] ? [.. Enumerable.Range(1, list.Length).Select(i => list[i])] : args;

    private static string? KindOf(object? value) => value switch
    {
        int => "Int",
        bool => "Boolean",
        string => "String",
        long => "Long",
        double => "Double",
        _ => null,
    };
}
