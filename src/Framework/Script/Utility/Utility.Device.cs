using System.Globalization;
using System.Net;

namespace Zuz.Script;

/// <summary>What kind of device this is, and where.</summary>
public partial class Utility
{
    private const string Android = "Android", LevelMark = "API-";

    /// <summary>Countries by region, which count from 1.</summary>
    public static readonly string[] NationZipCodes = ["MO TW CN", "CA US", "MM HK ID KH MY PH SG TH VN"];

    /// <summary>The login servers' addresses, by area.</summary>
    public static readonly string[][] IPLIST = UtilitySettings.Areas;

    /// <summary>In the order of the numbers that scripts know them by.</summary>
    private static readonly string[] Languages =
    [
        "Afrikaans", "Arabic", "Basque", "Belarusian", "Bulgarian", "Catalan", "Chinese", "Czech", "Danish", "Dutch", "English", "Estonian",
        "Faroese",
        "Finnish", "French", "German", "Greek", "Hebrew", "Hungarian", "Icelandic", "Indonesian", "Italian", "Japanese", "Korean",
        "Latvian", "Lithuanian",
        "Norwegian", "Polish", "Portuguese", "Romanian", "Russian", "SerboCroatian", "Slovak", "Slovenian", "Spanish", "Swedish", "Thai",
        "Turkish",
        "Ukrainian", "Vietnamese", "ChineseSimplified", "ChineseTraditional", "Unknown",
    ];

    private static Device Device => World.Current.Device;

    public static int GetCPUCount() => Environment.ProcessorCount;

    public static string GetCPUType() => System.Runtime.InteropServices.RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>In megabytes.</summary>
    public static int GetSystemMemory() => Device.MemoryMegabytes;

    public static string GetDeviceModel() => Device.Model;

    public static string GetOperatingSystem() => Device.SystemText;

    /// <summary>0 to 1, or -1.</summary>
    public static double GetBatteryLevel() => Device.Battery();

    /// <summary>0 unknown, 1 charging, 2 discharging, 3 not charging, 4 full.</summary>
    public static double GetBatteryStatus() =>
        Device.Phone.Offers("getBatteryStatus") ? Convert.ToDouble(Device.Phone.Call("getBatteryStatus"), CultureInfo.InvariantCulture) : 0;

    public static string GetMacAddress() => "nomacaddress";

    public static bool IsInEditor() => false;

    public static bool IsSystemLanguage(int language) => Array.IndexOf(Languages, Device.Language) == language;

    public static string GetSystemLanguage_Android() => (string)Device.Phone.Call("getLocalLanguage")!;

    public static string GetTimezoneStr() => (string)Device.Phone.Call("getTimezoneStr")!;

    /// <summary>The first for all countries that are nowhere else.</summary>
    public static int GetRegion()
    {
        var country = (string)Device.Phone.Call("getCountryZipCode")!;
        return Math.Max(0, Array.FindIndex(NationZipCodes, countries => countries.Contains(country))) + 1;
    }

    /// <summary>The level of Android's interface; 0 elsewhere.</summary>
    public static int getSystemVersion()
    {
        const int digits = 2;
        var text = Device.SystemText;
        var at = text.Contains(Android) ? text.IndexOf(LevelMark, StringComparison.Ordinal) : -1;
        return at >= 0
            && int.TryParse(text.AsSpan(at + LevelMark.Length, digits), NumberStyles.None, CultureInfo.InvariantCulture, out var level)
            ? level : 0;
    }

    /// <summary>How much of the screen the keyboard covers.</summary>
    public static int GetKeyboardHeight() => (int)Device.Phone.Call("GetKeyboardHeight")!;

    public static string GetHostAddresses(string serverAddress)
    {
        try
        {
            return Dns.GetHostAddresses(serverAddress).FirstOrDefault()?.ToString() ?? "";
        }
        catch (Exception error)
        {
            Log.Warn(error.Message);
            return "";
        }
    }

    public static string getIP(string domain) => Dns.GetHostAddresses(domain.Replace("http://", "").Replace("https://", ""))[0].ToString();

    /// <summary>Which group of login servers this device reaches; -1 for none.</summary>
    public static int GetAreaScope()
    {
        var address = getIP(UtilitySettings.LoginHost);
        return Array.FindIndex(IPLIST, area => area.Contains(address));
    }
}
