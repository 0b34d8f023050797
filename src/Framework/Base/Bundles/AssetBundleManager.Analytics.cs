/*
 * Sends named events with their properties as JSON to the handler in trackEvent. TrackEvent adds
 * the shared properties, has ToJson write the text and then calls the handler. Two of the shared
 * values, the first timestamp and a number from 0 to 999, are kept in the device's preferences, so
 * they outlast a restart.
 */
using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Zuz.Base;

/// <summary>Tells the analytics service what happens; properties that all events share are added here.</summary>
public partial class AssetBundleManager
{
    private const int RandomClasses = 1000;

    private static readonly JsonSerializerOptions Compact = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        IncludeFields = true,
        // Such as the share of games won, before the first game.
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    private static readonly JsonSerializerOptions Indented = new(Compact) { WriteIndented = true };

    public static Dictionary<string, object?> userUniformProperties = [];

    /// <summary>Receives the name of an event and its JSON.</summary>
    public static Action<string, string>? trackEvent;

    public static void TrackEvent(string ev, Dictionary<string, object?>? dic, int jsonModule = (int)JsonModule.Indented)
    {
        if (dic is not null)
        {
            dic["since_start_time"] = ClientWorld.Clock.RealTime;
            if (userUniformProperties.Count == 0)
            {
                SetUserUniformProperty("utc0_timestamp", GetFirstTimeStamp());
                SetUserUniformProperty("random_ver", GetUserRandomClassify());
            }

            // The caller's own dictionary is written to, and a shared property replaces one of the
            // same name.
            foreach (var (key, value) in userUniformProperties) dic[key] = value;
        }

        var text = ToJson(dic, jsonModule);
        Log.Warn("ABTrackEvent:" + ev + text);
        // A handler that throws is only logged, so reporting an event does not stop the code that
        // reports it.
        try
        {
            trackEvent?.Invoke(ev, text);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
    }

    public static string ToJson(object? obj, int jsonModule = (int)JsonModule.Indented)
    {
        // An unknown number is logged, but the text is still written, in the indented form.
        if (jsonModule is not ((int)JsonModule.Compact or (int)JsonModule.Indented)) Log.Error($"ToJson knows no writer {jsonModule}");
        return JsonSerializer.Serialize(obj, jsonModule == (int)JsonModule.Compact ? Compact : Indented);
    }

    public static T? ToObj<T>(string text) => JsonSerializer.Deserialize<T>(text, Converter.Settings);

    /// <summary>
    /// Whole seconds: milliseconds are rounded first and the division then cuts, so 1999.6 ms
    /// becomes 2000 and gives 2.
    /// </summary>
    public static long GetTimeStamp() => (long)Math.Round((DateTime.UtcNow - DateTime.UnixEpoch).TotalMilliseconds) / 1000;

    /// <summary>When this installation sent its first event.</summary>
    public static long GetFirstTimeStamp()
    {
        const string key = "utc0_timestamp";
        var preferences = ClientWorld.Device.Preferences;
        // Only plain digits are accepted. A missing or damaged entry therefore counts as none and
        // is replaced by the present time.
        if (long.TryParse(preferences.GetText(key), NumberStyles.None, CultureInfo.InvariantCulture, out var known)) return known;
        var now = GetTimeStamp();
        preferences.Set(key, now.ToString(CultureInfo.InvariantCulture));
        return now;
    }

    /// <summary>0 to 999, the same for good on this installation.</summary>
    public static int GetUserRandomClassify()
    {
        const string key = "random_classify";
        var preferences = ClientWorld.Device.Preferences;
        // A missing entry reads as -1 and is drawn like one out of range. The class is the last
        // three digits of the first timestamp: one that ends in 123 gives 123.
        if (preferences.GetInt(key, -1) is < 0 or >= RandomClasses) preferences.Set(key, (int)(GetFirstTimeStamp() % RandomClasses));
        return preferences.GetInt(key);
    }

    public static void SetUserUniformProperty(string key, object? value) => userUniformProperties[key] = value;

    private static World ClientWorld => MainThread.Instance.World;
}

public enum JsonModule
{
    Compact = 0,
    Indented = 1,
}
