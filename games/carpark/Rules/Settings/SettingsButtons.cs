/*
 * Buttons of the settings column: one opens an address, the others flip a setting. SettingsPanel
 * calls Init on each, then asks IsActive whether it gets a place. The toggles keep no state
 * themselves; IsOn reads and writes it through AudioController, and Show picks the picture from
 * it.
 */
namespace Curbline.Gourdle;

public abstract class SettingsButtonBase : Component
{
    protected int index;
    protected SettingsPanel settingsPanel = null!;

    public Rectangle RectTransform => (Rectangle)Transform;

    public void Init(int index, SettingsPanel settingsPanel) => (this.index, this.settingsPanel) = (index, settingsPanel);

    /// <summary>Whether it takes part in the column.</summary>
    public new virtual bool IsActive() => true;

    public abstract void OnClick();

    protected static void PlayClick() => AudioController.PlaySound(AudioController.Sounds.buttonSound);
}

public sealed class SettingsLinkButton : SettingsButtonBase
{
    /// <summary>
    /// To be set before the panel is created, which gives out places only then.
    /// </summary>
    public bool isActive = true;
    public string url = "";

    public override bool IsActive() => isActive;

    public override void OnClick()
    {
        World.Device.OpenAddress(url);
        PlayClick();
    }
}

/// <summary>Switches something on and off, and shows which it is.</summary>
public abstract class SettingsToggleButton : SettingsButtonBase
{
    public Image imageRef = null!;
    public Sprite activeSprite = null!;
    public Sprite disableSprite = null!;

    /// <summary>As it is kept on the device.</summary>
    protected abstract bool IsOn { get; set; }

    public override void OnClick()
    {
        // Comes before the click sound, which is thus played under the new volume.
        IsOn = !IsOn;
        Show();
        PlayClick();
    }

    protected override void OnStart() => Show();

    private void Show() => imageRef.Sprite = IsOn ? activeSprite : disableSprite;
}

public sealed class SettingsSoundToggleButton : SettingsToggleButton
{
    protected override bool IsOn
    {
        // Any volume but 0 counts as on, and switching on sets 1: from 0.4, two clicks lead to 0
        // and then to 1.
        get => AudioController.GetVolume() != 0;
        set => AudioController.SetVolume(value ? 1 : 0);
    }
}

public sealed class SettingsVibrationToggleButton : SettingsToggleButton
{
    protected override bool IsOn
    {
        get => AudioController.IsVibrationEnabled();
        set => AudioController.SetVibrationState(value);
    }
}
