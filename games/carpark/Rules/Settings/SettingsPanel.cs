namespace Curbline.Gourdle;

[Stored]
public record struct SettingsButtonInfo(SettingsButtonBase settingsButton);

/// <summary>A column of buttons that comes and goes.</summary>
public sealed class SettingsPanel : Component
{
    public SettingsAnimation settingsAnimation = null!;

    /// <summary>Of the first button.</summary>
    public float xPanelPosition, yPanelPosition;

    /// <summary>From one to the next.</summary>
    public float elementSpace;

    public List<SettingsButtonInfo> settingsButtonsInfo = [];

    /// <summary>A tap beside the buttons closes the panel, if there is one.</summary>
    public ClickZone? zone;

    private bool isAnimationActive;

    /// <summary>It is open.</summary>
    [field: NotStored] public bool isActive { get; private set; }

    public List<SettingsButtonInfo> SettingsButtonsInfo => settingsButtonsInfo;

    public Vector2[] ButtonPositions { get; private set; } = [];

    public static void HidePanel(bool immediately = false)
    {
        if (Only<SettingsPanel>.Instance is var panel && panel != null) panel.Hide(immediately);
    }

    public static bool IsPanelActive() => Only<SettingsPanel>.Instance is { isActive: true };

    /// <summary>Opens and closes it.</summary>
    public void SettingsButton()
    {
        if (isAnimationActive) return;
        if (isActive) Hide(false);
        else Show();
        isActive = !isActive;
        if (zone == null) return;
        if (isActive) zone.Open();
        else zone.Close();
    }

    public void Show()
    {
        isAnimationActive = true;
        StartRoutine(settingsAnimation.Show(() =>
        {
            isAnimationActive = false;
            // A tap beside it came while it was still on its way.
            if (zone != null && !zone.isOpened) CloseWithZone(false);
        }));
    }

    public void Hide(bool immediately)
    {
        if (!immediately)
        {
            isAnimationActive = true;
            StartRoutine(settingsAnimation.Hide(() => isAnimationActive = false));
            return;
        }

        // Those still on their way would come nevertheless.
        StopRoutines();
        for (var i = settingsButtonsInfo.Count - 1; i >= 0; i--) settingsButtonsInfo[i].settingsButton.Object.SetActive(false);
        isActive = isAnimationActive = false;
        if (zone != null) zone.Close();
    }

    private void CloseWithZone(bool isOpened)
    {
        if (!isOpened && isActive) SettingsButton();
    }

    protected override void OnStart()
    {
        if (zone != null) ClickZone.OnZoneClick += CloseWithZone;
    }

    protected override void OnCreate()
    {
        Only<SettingsPanel>.Instance = this;
        foreach (var info in settingsButtonsInfo) info.settingsButton.Object.SetActive(false);
        settingsAnimation = (SettingsAnimation)settingsAnimation.Copy();
        settingsAnimation.Init(this);
        ButtonPositions = new Vector2[settingsButtonsInfo.Count];
        var y = yPanelPosition;
        for (var i = 0; i < ButtonPositions.Length; i++)
        {
            var button = settingsButtonsInfo[i].settingsButton;
            button.Init(i, this);
            // One that takes no part leaves no gap.
            if (!button.IsActive()) continue;
            button.RectTransform.AnchoredPosition = ButtonPositions[i] = new(xPanelPosition, y);
            y -= elementSpace;
        }
    }
}
