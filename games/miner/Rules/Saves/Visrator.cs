using ZaviZaror;

namespace Morvane;

/// <summary>Shakes the phone, if the player likes that.</summary>
public sealed class Visrator
{
    private const string mainKey = "visratorIsOnKey", Tool = "com.example.vibrate.VibratorTool.setVibrator";
    private const float Milliseconds = 60;

    private Visrator() { }

    public static Visrator Instance { get; } = new();

    public bool IsOn
    {
        get => !SettingData.ContainsKey(mainKey) || SettingData.Get<bool>(mainKey);
        set => SettingData.SetAndSave(mainKey, value);
    }

    /// <param name="Intensity">1 is sixty milliseconds.</param>
    public void SetVibrator(float Intensity)
    {
        if (!IsOn) return;
        var phone = World.Current.Device;
        if (phone.Phone.Offers(Tool)) phone.Phone.Call(Tool, (long)(Intensity * Milliseconds));
        else phone.Rumble(1, (long)(Intensity * Milliseconds) / 1000f);
    }
}
