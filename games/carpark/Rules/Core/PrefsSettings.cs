using System.Globalization;
using Engine;

namespace Curbline.Gourdle;

/// <summary>What the game remembers from one opening to the next. Each value is written as soon as it is set.</summary>
public sealed class PrefsSettings : Asset
{
    public const string PREFS_PREFIX = "settings_";
    public const string INCORRECT_TYPE_ERROR_MESSAGE = "Incorrect settings type";

    private static PrefsSettings? prefsSettings => Only<PrefsSettings>.Instance;

    public enum Key
    {
        Vibration,
        Volume,
        CurrentLevelID,
        ActualLevelID,
        CarSkinID,
        EnvironmentSkinID,
        CoinsCountID,
        KeysCountID,
        LastKeyPickedLevelID,
    }

    public enum FieldType
    {
        Bool,
        Float,
        Int,
        Long,
        String,
        DateTime,
        Double,
    }

    /// <summary>One row for each key.</summary>
    public List<SettingInfo> settingInfos = [];

    private readonly Dictionary<Key, object> values = [];
    private Preferences store = null!;

    private static PrefsSettings Instance => prefsSettings != null ? prefsSettings : throw new InvalidOperationException("The settings are not there yet.");

    public void Init(Preferences store)
    {
        (Only<PrefsSettings>.Instance, this.store) = (this, store);
        Load();
    }

    public static SettingInfo GetSettingInfo(Key key)
    {
        foreach (var info in Instance.settingInfos)
            if (info.key == key) return info;
        throw new ArgumentException($"There is no setting {key}.");
    }

    public static bool GetBool(Key key) => Get<bool>(key, FieldType.Bool);
    public static float GetFloat(Key key) => Get<float>(key, FieldType.Float);
    public static int GetInt(Key key) => Get<int>(key, FieldType.Int);
    public static long GetLong(Key key) => Get<long>(key, FieldType.Long);
    public static string GetString(Key key) => Get<string>(key, FieldType.String);
    public static DateTime GetDateTime(Key key) => Get<DateTime>(key, FieldType.DateTime);
    public static double GetDouble(Key key) => Get<double>(key, FieldType.Double);

    public static void SetBool(Key key, bool value) => Set(key, FieldType.Bool, value);
    public static void SetFloat(Key key, float value) => Set(key, FieldType.Float, value);
    public static void SetInt(Key key, int value) => Set(key, FieldType.Int, value);
    public static void SetLong(Key key, long value) => Set(key, FieldType.Long, value);
    public static void SetString(Key key, string value) => Set(key, FieldType.String, value);
    public static void SetDateTime(Key key, DateTime value) => Set(key, FieldType.DateTime, value);
    public static void SetDateTime(Key key, string value) => SetDateTime(key, DateTime.Parse(value, CultureInfo.InvariantCulture));
    public static void SetDouble(Key key, double value) => Set(key, FieldType.Double, value);

    public static bool HasKey(Key key) => Instance.store.Has(NameOf(key));

    public static void RemoveKey(Key key) => Instance.store.Delete(NameOf(key));

    public void Load()
    {
        foreach (var info in settingInfos)
            values[info.key] = Read(info.fieldType, store.GetText(NameOf(info.key), info.defaultValue)) ?? Read(info.fieldType, info.defaultValue)
                ?? Empty(info.fieldType);
    }

    public void Save()
    {
        foreach (var info in settingInfos) Write(info.key);
    }

    private static string NameOf(Key key) => PREFS_PREFIX + key;

    private static T Get<T>(Key key, FieldType type)
    {
        Check(key, type);
        return (T)Instance.values[key];
    }

    private static void Set(Key key, FieldType type, object value)
    {
        Check(key, type);
        Instance.values[key] = value;
        Instance.Write(key);
    }

    private static void Check(Key key, FieldType type)
    {
        if (GetSettingInfo(key).fieldType != type) throw new InvalidOperationException(INCORRECT_TYPE_ERROR_MESSAGE);
    }

    private void Write(Key key) => store.Set(NameOf(key), Convert.ToString(values[key], CultureInfo.InvariantCulture)!);

    /// <summary>Null for a text that is none of that type.</summary>
    private static object? Read(FieldType type, string text) => type switch
    {
        FieldType.Bool => bool.TryParse(text, out var value) ? value : null,
        FieldType.Float => float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        FieldType.Int => int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        FieldType.Long => long.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        FieldType.Double => double.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        FieldType.DateTime => DateTime.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null,
        _ => text,
    };

    private static object Empty(FieldType type) => type switch
    {
        FieldType.Bool => false,
        FieldType.Float => 0f,
        FieldType.Int => 0,
        FieldType.Long => 0L,
        FieldType.Double => 0d,
        FieldType.DateTime => default(DateTime),
        _ => "",
    };
}

/// <param name="defaultValue">As it would stand in the store.</param>
[Stored]
public record struct SettingInfo(PrefsSettings.Key key, PrefsSettings.FieldType fieldType, string defaultValue);
