namespace Zuz.Base;

/// <summary>Switches that the update service and the scripts set, and everybody reads.</summary>
public class Config
{
    public static int CH_RES_NAME_LIMIT = 4;

    public static bool EnableMoveAttackBehaviour;
    public static bool EnableDimEffect;
    public static bool EnableCrazingBehaviour;
    public static bool EnableHttpDownloadLog;
    public static string HookResKey = "";
    public static string HookChResKey = "";

    /// <summary>Scripts may empty it by nil.</summary>
    public static Dictionary<string, object?> userData { get; set => field = value ?? []; } = [];

    public static bool IsTrue(string? key, bool defaultValue) =>
        key is not null && userData.TryGetValue(key, out var value) && bool.TryParse(value?.ToString(), out var isTrue) ? isTrue
            : defaultValue;

    /// <summary>Adds what is new; a switch that is set already stays.</summary>
    public static void AddConfigs(Dictionary<string, object?>? configs)
    {
        foreach (var (key, value) in configs ?? []) userData.TryAdd(key, value);
    }

    public static void SetConfig(string? key, object? value)
    {
        if (!string.IsNullOrEmpty(key)) userData[key] = value;
    }

    public static bool IsMGameName(string? name) => name?.Length > CH_RES_NAME_LIMIT;

    public static bool IsChResName(string? name) => name?.Length > 0 && !IsMGameName(name);
}
