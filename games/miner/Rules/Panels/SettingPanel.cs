namespace ZaviZaror;

/// <summary>Music, sounds, and whether the phone shakes. Each change holds at once.</summary>
public sealed class SettingPanel : UIPanelBehaviour
{
    public Button closeBtn = null!;

    /// <summary>Gives everything away that the player owns in this game.</summary>
    public Button resetBtn = null!;

    /// <summary>For the music, the sounds and the shaking.</summary>
    public Toggle toggle1 = null!, toggle2 = null!, toggle3 = null!;

    protected override void OnCreate()
    {
        var settings = GI.Settings;
        toggle1.Show(settings.SwitchBGMAudio);
        toggle2.Show(settings.SwitchEffectAudio);
        toggle3.Show(settings.SwitchVibration);
        toggle1.Changed.Add(isOn => settings.SwitchBGMAudio = isOn);
        toggle2.Changed.Add(isOn => settings.SwitchEffectAudio = isOn);
        toggle3.Changed.Add(isOn =>
        {
            settings.SwitchVibration = isOn;
            Morvane.Visrator.Instance.EngineVibrator();
        });
        resetBtn.Clicked.Add(() => GI.AlertMgr.AlertOkAndCancel("Give all your money and goods away?", GI.Data.StartAnew, null));
        closeBtn.Clicked.Add(() =>
        {
            GI.AudioMgr!.PlayEffect(AudioConfig.Button);
            Close();
        });
        GI.AudioMgr!.PlayEffect(AudioConfig.Button);
    }
}
