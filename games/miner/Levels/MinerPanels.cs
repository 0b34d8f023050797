using Engine;
using ZaviZaror;
using static ZaviZaror.TemplateConfig;

namespace Content.MinerGame;

/// <summary>What lies above the mine for a while.</summary>
public static class MinerPanels
{
    /// <summary>The upper canvas is laid out for phones of 2340 dots.</summary>
    private const float Scale = 2340 / 1280f;

    [Scene(GuidePanel_path)]
    public static void Guide(Place root)
    {
        var room = Room(root);
        var button = room.Room("Tap", 0, 0, 720, 1280).With<TouchArea>().With<Button>();
        var hint = room.Room("Hint", 0, 0, 720, 1280);
        var hand = hint.Picture("skin/hint/touch", 350, 560, 120, 120);
        hand.With<GuideHand>(guide => guide.Seconds = 0.1f);
        root.With<GuidePanel>(panel => (panel.GuideBtn, panel.Step1Root) = (button.Part<Button>(), hint.Object));
    }

    /// <summary>The whole screen in units of 720 x 1280.</summary>
    private static Place Room(Place root)
    {
        root.With<Rectangle>(all => all.Fill());
        var room = root.Room("Room", 0, 0, 720, 1280);
        ((Rectangle)room.Object.Transform).Pin(0.5f, 0.5f).Put(0, 0, 720, 1280);
        return room.Sized(Scale);
    }
}
