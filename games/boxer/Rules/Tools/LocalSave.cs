namespace RazoRadidEnter;

/// <summary>What stays when the game is closed.</summary>
public static class LocalSave
{
    private static Preferences Memory => World.Current.Device.Preferences;

    public static int GetInt(string key, int defaultValue = 0) => Memory.GetInt(key, defaultValue);

    /// <param name="obj">What is called like the key, such as a value of an enumeration.</param>
    public static int GetInt(object obj, int defaultValue = 0) => GetInt(obj.ToString()!, defaultValue);

    public static float GetFloat(string key, float defaultValue = 0) => Memory.GetFloat(key, defaultValue);

    public static string GetString(string key, string defaultValue = "") => Memory.GetText(key, defaultValue);

    public static bool GetBool(string key, bool defaultValue = false) => GetInt(key, defaultValue ? 1 : 0) == 1;

    public static void SetInt(string key, int value) => Memory.Set(key, value);

    /// <inheritdoc cref="GetInt(object, int)"/>
    public static void SetInt(object obj, int value) => SetInt(obj.ToString()!, value);

    public static void SetFloat(string key, float value) => Memory.Set(key, value);

    public static void SetString(string key, string value) => Memory.Set(key, value);

    public static void SetBool(string key, bool value) => SetInt(key, value ? 1 : 0);

    public static bool HasKey(string key) => Memory.Has(key);

    /// <summary>Of the whole program, not only of this game.</summary>
    public static void DeleteAll() => Memory.DeleteAll();
}
