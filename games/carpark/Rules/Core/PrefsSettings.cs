/*
 * Keeps typed settings in memory and mirrors them as text in a Preferences store. Init has to run
 * first, since the static methods go through the instance and store it sets. A key leads to its
 * SettingInfo, whose type and index point to one entry in the typed lists of SettingsContainer.
 * Getters read that entry in memory; setters change it and then write it to the store. Load and
 * Refresh go the other way and bring stored text back into memory.
 */
using System.Globalization;

namespace Curbline.Gourdle;

/// <summary>What the game remembers from one opening to the next. Each value is written as soon as it is set.</summary>
public sealed class PrefsSettings : Asset
{
    /// <summary>
    /// The stored name is this prefix and the name of the enum member, such as settings_Volume.
    /// Changing the prefix or renaming a member loses touch with values already stored.
    /// </summary>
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

    public SettingsContainer settings = new();

    private Preferences store = null!;

    private static PrefsSettings Instance => prefsSettings != null ? prefsSettings : throw new InvalidOperationException("The settings are not there yet.");

    /// <summary>
    /// Instance and store must both be set before Load, because Load asks HasKey, which reaches the
    /// store through the static instance.
    /// </summary>
    public void Init(Preferences store)
    {
        Only<PrefsSettings>.Instance = this;
        this.store = store;
        Load();
    }

    public static SettingInfo GetSettingInfo(Key key)
    {
        // The first entry with the key wins if it is listed twice. A key that is missing from the
        // list throws, even if the store has a value for it.
        foreach (var info in Instance.settings.settingInfos)
            if (info.key == key) return info;
        throw new ArgumentException($"There is no setting {key}.");
    }

    /// <summary>
    /// The getters and setters do not convert: asking with a type other than the one listed for the
    /// key throws InvalidOperationException.
    /// </summary>
    public static bool GetBool(Key key) => Of<bool>(key, FieldType.Bool).value;
    public static float GetFloat(Key key) => Of<float>(key, FieldType.Float).value;
    public static int GetInt(Key key) => Of<int>(key, FieldType.Int).value;
    public static long GetLong(Key key) => Of<long>(key, FieldType.Long).value;
    /// <summary>
    /// The value is null when nothing was stored and no default was given, so callers get an empty
    /// string instead.
    /// </summary>
    public static string GetString(Key key) => Of<string>(key, FieldType.String).value ?? "";
    /// <summary>
    /// Dates are held as text and read on each call. Missing or unreadable text gives default, the
    /// first day of year 1.
    /// </summary>
    public static DateTime GetDateTime(Key key) =>
        DateTime.TryParse(Of<string>(key, FieldType.DateTime).value, CultureInfo.InvariantCulture, out var time) ? time : default;
    public static double GetDouble(Key key) => Of<double>(key, FieldType.Double).value;

    public static void SetBool(Key key, bool value) => Set(key, FieldType.Bool, value);
    public static void SetFloat(Key key, float value) => Set(key, FieldType.Float, value);
    public static void SetInt(Key key, int value) => Set(key, FieldType.Int, value);
    public static void SetLong(Key key, long value) => Set(key, FieldType.Long, value);
    public static void SetString(Key key, string value) => Set(key, FieldType.String, value);
    /// <summary>
    /// The invariant general format keeps whole seconds; fractions and the Kind of the DateTime are
    /// not part of the text.
    /// </summary>
    public static void SetDateTime(Key key, DateTime value) => Set(key, FieldType.DateTime, value.ToString(CultureInfo.InvariantCulture));
    /// <summary>
    /// Parsing comes first, so text that is no date throws before anything is changed, and what is
    /// stored has the same format as above.
    /// </summary>
    public static void SetDateTime(Key key, string value) => SetDateTime(key, DateTime.Parse(value, CultureInfo.InvariantCulture));
    public static void SetDouble(Key key, double value) => Set(key, FieldType.Double, value);

    /// <summary>Other windows may add to the same number.</summary>
    public static void Add(Key key, int amount)
    {
        // Works for Int settings; the type check throws for others before the store is touched.
        var setting = Of<int>(key, FieldType.Int);
        var store = Instance.store;
        // If the key is stored, just the amount is sent, so what another window added is kept:
        // with 10 in memory, 25 in the store and an amount of 5, the result is 30 and not 15.
        // Without a stored key the value in memory has to go along, so 10 and 5 are sent as 15.
        store.Add(NameOf(key), HasKey(key) ? amount : setting.value + amount);
        setting.value = store.GetInt(NameOf(key));
    }

    /// <summary>What another window has written counts here, too.</summary>
    public static void Refresh()
    {
        // The store must take in outside changes before Load reads from it. Settings without a
        // stored key fall back to their defaults in memory.
        Instance.store.Refresh();
        Instance.Load();
    }

    public static bool HasKey(Key key) => Instance.store.Has(NameOf(key));

    /// <summary>
    /// Deletes the stored text but not the value in memory, which getters return until the next
    /// Load. A later Set or Save writes the key again.
    /// </summary>
    public static void RemoveKey(Key key) => Instance.store.Delete(NameOf(key));

    public void Load()
    {
        // Null stands for a missing key; it cannot be parsed, so the Text setter falls back to
        // defaultValue.
        foreach (var info in settings.settingInfos) settings[info].Text = HasKey(info.key) ? store.GetText(NameOf(info.key), "") : null;
    }

    /// <summary>
    /// Writes every listed setting, including those that still hold their default and had no key in
    /// the store.
    /// </summary>
    public void Save()
    {
        foreach (var info in settings.settingInfos) Write(info);
    }

    private static string NameOf(Key key) => PREFS_PREFIX + key;

    private static GenericSetting<T> Of<T>(Key key, FieldType type) where T : IParsable<T>
    {
        var info = GetSettingInfo(key);
        // The type is checked before the cast, so each caller must pair T with the right
        // FieldType. DateTime goes with string, as its setting holds text.
        return info.fieldType == type ? (GenericSetting<T>)Instance.settings[info] : throw new InvalidOperationException(INCORRECT_TYPE_ERROR_MESSAGE);
    }

    private static void Set<T>(Key key, FieldType type, T value) where T : IParsable<T>
    {
        // Memory comes first, because Write takes its text from the setting and not from the
        // argument.
        Of<T>(key, type).value = value;
        Instance.Write(GetSettingInfo(key));
    }

    private void Write(SettingInfo info) => store.Set(NameOf(info.key), settings[info].Text!);
}

/// <summary>Says for each key where its value is.</summary>
[Stored]
public sealed class SettingsContainer
{
    public List<SettingInfo> settingInfos = [];
    public List<BoolSetting> boolSettings = [];
    public List<FloatSetting> floatSettings = [];
    public List<IntSetting> intSettings = [];
    public List<LongSetting> longSettings = [];
    public List<StringSetting> stringSettings = [];
    public List<DateTimeSetting> dateTimeSettings = [];
    public List<DoubleSetting> doubleSettings = [];

    /// <summary>
    /// The last arm serves String and anything unlisted. An index outside the list of its type
    /// throws.
    /// </summary>
    internal GenericSetting this[SettingInfo info] => info.fieldType switch
    {
        PrefsSettings.FieldType.Bool => boolSettings[info.index],
        PrefsSettings.FieldType.Float => floatSettings[info.index],
        PrefsSettings.FieldType.Int => intSettings[info.index],
        PrefsSettings.FieldType.Long => longSettings[info.index],
        PrefsSettings.FieldType.DateTime => dateTimeSettings[info.index],
        PrefsSettings.FieldType.Double => doubleSettings[info.index],
        _ => stringSettings[info.index],
    };
}

/// <param name="index">In the list of that type.</param>
[Stored]
public record struct SettingInfo(PrefsSettings.Key key, PrefsSettings.FieldType fieldType, int index);

/// <summary>A remembered value.</summary>
public abstract class GenericSetting
{
    /// <summary>As it stands in the store. What is none of its type gives the default.</summary>
    internal abstract string? Text { get; set; }
}

public abstract class GenericSetting<T> : GenericSetting where T : IParsable<T>
{
    public T defaultValue = default!;
    public T value = default!;

    internal override string? Text
    {
        // Writing and reading both use the invariant culture, so 0.5 is stored with a point and
        // read back alike on a device that uses a comma.
        get => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
        set => this.value = T.TryParse(value, CultureInfo.InvariantCulture, out var read) ? read : defaultValue;
    }
}

[Stored] public sealed class BoolSetting : GenericSetting<bool>;
[Stored] public sealed class FloatSetting : GenericSetting<float>;
[Stored] public sealed class IntSetting : GenericSetting<int>;
[Stored] public sealed class LongSetting : GenericSetting<long>;
[Stored] public sealed class StringSetting : GenericSetting<string>;
/// <summary>
/// Based on string, so the text is loaded unchecked and first parsed in GetDateTime.
/// </summary>
[Stored] public sealed class DateTimeSetting : GenericSetting<string>;
[Stored] public sealed class DoubleSetting : GenericSetting<double>;
