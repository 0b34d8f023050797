namespace ZaviZaror;

/// <summary>Music, sounds, and whether the phone shakes. Each change holds at once.</summary>
public sealed class SettingPanel : UIPanelBehaviour
{
    private const int TesterTaps = 5;

    public Button closeBtn = null!;

    /// <summary>Gives everything away that the player owns in this game.</summary>
    public Button resetBtn = null!;

    /// <summary>Says which game on which machine this is. Testers tap it several times.</summary>
    public Button versionBtn = null!;

    public Text versionText = null!;

    private int taps;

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
        resetBtn.Clicked.Add(() =>
        {
            if (GI.AlertMgr.AlertOkAndCancel("Give all your money and goods away?", GI.Data.StartAnew, null) is not { } asked) return;
            asked.SetOKBtnTitle("Give away");
            asked.SetCancelBtnTitle("Keep them");
        });
        var device = new DeviceManager();
        versionText.Content = $"{GI.Version.Split(' ')[0]}  {device.PhoneModel}  {device.DeviceID}";
        versionBtn.Clicked.Add(() =>
        {
            if (++taps == TesterTaps) GameUICanvas.Instance!.ShowDebug();
        });
        closeBtn.Clicked.Add(() =>
        {
            GI.AudioMgr!.PlayEffect(AudioConfig.Button);
            Close();
        });
        GI.AudioMgr!.PlayEffect(AudioConfig.Button);
    }
}
