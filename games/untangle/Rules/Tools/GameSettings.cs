/*
 * Reads the game's settings from one asset and lets the player's own choice on vibration stand
 * over them. Each static getter looks the asset up anew through Given, and falls back to the
 * field's default. VibrationSettingData begins with that value and is saved whenever it is set.
 */
namespace ZedovaVuvavuMiniGame;

/// <summary>What holds for the whole game.</summary>
public sealed class GameSettings : ScriptableSingleton<GameSettings>
{
    public string _gameID = "";
    public bool _isVibrate;
    public bool _isDebug;

    public static string gameID => Given._gameID;

    /// <summary>Until the player decides.</summary>
    public static bool isVibrate => Given._isVibrate;

    public static bool isDebug => Given._isDebug;
}

public static class QuessaDebug
{
    public static bool isDebug => GameSettings.isDebug;
}

public sealed class VibrationSettingData : Serializable<VibrationSettingData>
{
    /// <summary>
    /// Only the start value: what a saved file holds replaces it.
    /// </summary>
    public bool isVibrate = GameSettings.isVibrate;
}

/// <summary>Shakes the device, if the player likes that.</summary>
public static class VibrationMaster
{
    public static bool isVibrate
    {
        get => VibrationSettingData.instance.isVibrate;
        set
        {
            VibrationSettingData.instance.isVibrate = value;
            VibrationSettingData.Save();
        }
    }

    public static void Vibrate(long milliseconds)
    {
        // The f keeps the fraction: 250 goes on as 0.25.
        if (isVibrate) World.Current.Device.Rumble(1, milliseconds / 1000f);
    }
}
