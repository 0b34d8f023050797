namespace Kit;

/// <summary>
/// <see cref="GameEvents"/> that come with no value of their own, for whoever names no object: scripts and buttons. A value can lie beside them for those who
/// hear of it. Each game derives its own.
/// </summary>
public abstract class NamedHub
{
    private static readonly PerGame<Dictionary<string, object?>> Storage = new(() => []);
    private static readonly PerGame<HashSet<string>> Paused = new(() => []);

    public static void StartListening(string eventName, Action listener) => GameEvents.AddEvent(eventName, listener);

    public static void StopListening(string eventName, Action listener) => GameEvents.RemoveEvent(eventName, listener);

    public static void PauseListening(string eventName) => Paused.Value.Add(eventName);

    public static void RestartListening(string eventName) => Paused.Value.Remove(eventName);

    /// <summary>Nobody hears of what is paused.</summary>
    public static void EmitEvent(string eventName)
    {
        if (!Paused.Value.Contains(eventName)) GameEvents.DispatchEvent(eventName);
    }

    public static void SetData(string eventName, object? data) => Storage.Value[eventName] = data;

    public static object? GetData(string eventName) => Storage.Value.GetValueOrDefault(eventName);

    public static int GetInt(string eventName) => (int)NumberOf(eventName);

    public static bool GetBool(string eventName) => GetData(eventName) as bool? ?? false;

    public static float GetFloat(string eventName) => (float)NumberOf(eventName);

    public static string GetString(string eventName) => GetData(eventName) as string ?? "";

    /// <summary>Scripts know one kind of number only.</summary>
    private static double NumberOf(string eventName) => GetData(eventName) switch
    {
        int whole => whole,
        long whole => whole,
        float number => number,
        double number => number,
        _ => 0,
    };
}

/// <summary>Names that several games give to the same.</summary>
public abstract class EventNames
{
    public const string GAME_STATE_CHANGED = "game_state_changed";
    public const string INPUT_POINTER_DOWN = "input_pointer_down";
    public const string INPUT_POINTER_UP = "input_pointer_up";
    public const string INPUT_POINTER_MOVE = "input_pointer_move";
    public const string UI_OPTIONS_OPEN = "ui_options_open";
    public const string UI_OPTIONS_CLOSE = "ui_options_close";
    public const string UI_BUTTON_PAUSE = "ui_button_pause";
    public const string UI_BUTTON_SWITCH_AUDIO = "ui_button_switch_audio";
    public const string UI_BUTTON_SWITCH_HAPTIC = "ui_button_switch_haptic";
    public const string UI_BUTTON_SELECTOR_QUALITY = "ui_button_selector_quality";
}
