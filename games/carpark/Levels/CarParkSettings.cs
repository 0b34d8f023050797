/*
 * Puts the gear in the lower right corner, with the sound and vibration switches that belong to
 * it. Gear and switches come from the same local Button, and AddSwitch adds the two pictures and
 * the entry in the panel's list. The panel is made first, since the clicks and the list need it.
 */
using Curbline.Gourdle;

namespace Content.CarparkGame;

/// <summary>The settings of the car park: a gear, and the buttons that rise from it.</summary>
internal static class CarParkSettings
{
    private const float Side = 72, Margin = 24, Bottom = 122, Step = 84;

    public static void Add(Place game)
    {
        var widgets = game.Widgets;
        var screen = game.Group("Settings").With<Canvas>(canvas => canvas.Order = 12).With<CanvasScaler>().With<CanvasRaycaster>();
        var panel = screen.Part<SettingsPanel>(settings =>
        {
            settings.xPanelPosition = -Margin;
            // One step above the gear: 122 + 84 = 206.
            settings.yPanelPosition = Bottom + Step;
            settings.elementSpace = -Step;
            settings.settingsAnimation = new SettingsScaleAnimation { Name = "Settings come", elementDelay = 0.06f, elementMovementDuration = 0.2f };
        });
        // Made before the buttons and filling the screen, so it is an earlier sibling than they
        // are and a tap beside them has something to hit.
        var beside = new SceneObject("Beside the settings", typeof(Rectangle));
        beside.Transform.SetParent(screen.Object.Transform, keepPose: false);
        ((Rectangle)beside.Transform).Fill();
        beside.Add<TouchArea>();
        panel.zone = beside.Add<ClickZone>();
        Button("Gear", "gear").Clicked.Bound.Add(panel, nameof(SettingsPanel.SettingsButton));
        AddSwitch<SettingsSoundToggleButton>("Sound switch", "sound", "sound-off");
        AddSwitch<SettingsVibrationToggleButton>("Vibration switch", "vibration", "phone");

        SlabButton Button(string name, string icon)
        {
            var button = widgets.SignButton(screen.Object.Transform, icon, Side);
            button.Object.Name = name;
            // The switches are made on the very spot of the gear; the numbers given to the panel
            // above are what spreads them.
            button.Rectangle.Pin(1, 0).Put(-Margin, Bottom, Side, Side);
            return button;
        }

        void AddSwitch<T>(string name, string on, string off) where T : SettingsToggleButton
        {
            var button = Button(name, on);
            var made = button.Object.Add<T>();
            // The last image found in the button is taken for its icon, so an image added below it
            // later would be swapped instead.
            made.imageRef = button.Object.GetAllBelow<Image>(true)[^1];
            made.activeSprite = widgets.Picture("icon/" + on);
            made.disableSprite = widgets.Picture("icon/" + off);
            button.Clicked.Bound.Add(made, nameof(SettingsToggleButton.OnClick));
            panel.settingsButtonsInfo.Add(new(made));
        }
    }
}
