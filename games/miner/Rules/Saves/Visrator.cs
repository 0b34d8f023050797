using ZaviZaror;

namespace Morvane;

/// <summary>Shakes the phone, if the player likes that.</summary>
public sealed class Visrator
{
    private const string mainKey = "visratorIsOnKey", Tool = "com.example.vibrate.VibratorTool.setVibrator";
    private const float Milliseconds = 60;

    private Visrator() { }

    public enum Style
    {
        Default,
        Style1519,
        Style1520,
        Style1521,
    }

    public static Visrator Instance { get; } = new();

    public bool IsOn
    {
        get => !SettingData.ContainsKey(mainKey) || SettingData.Get<bool>(mainKey);
        set => SettingData.SetAndSave(mainKey, value);
    }

    /// <param name="Intensity">1 is sixty milliseconds.</param>
    public void SetVibrator(float Intensity) => Shake((long)(Intensity * Milliseconds));

    /// <summary>For a sound that one shall feel as well: all styles are alike.</summary>
    public void SoundVibrator(Style style = Style.Default) => Shake((long)Milliseconds);

    /// <summary>For a button.</summary>
    public void EngineVibrator() => Shake((long)Milliseconds);

    private void Shake(long milliseconds)
    {
        if (!IsOn) return;
        var phone = World.Current.Device;
        if (phone.Phone.Offers(Tool)) phone.Phone.Call(Tool, milliseconds);
        else phone.Rumble(1, milliseconds / 1000f);
    }
}
