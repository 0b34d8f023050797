using Kit;
using RazoRadidEnter;

namespace Content.Games;

/// <summary>What lies over the arena.</summary>
internal static class BoxerScreens
{
    private static readonly (string Picture, string Text)[] Helps = [("portraits/golden glove", "No pain"), ("portraits/boxing glove", "Big gloves"), ("portraits/baseball bat", "A weapon")];

    public static void Add(Place game)
    {
        var root = game.Group("Windows");
        var canvases = Enum.GetNames<WindowType>().Select((name, i) => root.Group(name).With<Canvas>(canvas => canvas.Order = 20 + i)
            .With<CanvasScaler>().With<CanvasRaycaster>().Object.Get<Canvas>()!).ToArray();
        root.With<UIRootTwoD>(all => (all.normalCanvas, all.modalCanvas, all.tipCanvas, all.systemCanvas) = (canvases[0], canvases[1], canvases[2], canvases[3]));
    }

    public static void AddWindows(Place windows)
    {
        windows.With<Rectangle>();
        AddMain(Window<MainWindow>(windows));
        AddBattle(Window<BattleWindow>(windows));
        Window<LoadingWindow>(windows).Sign("...", 60, 600, 600, 60);
        AddGameOver(Window<GameOverWindow>(windows));
    }

    private static Place Window<T>(Place windows) where T : BaseWindow
    {
        var window = windows.Room($"Win_{typeof(T).Name}", 0, 0, 720, 1280).With<CanvasGroup>().With<T>();
        ((Rectangle)window.Object.Transform).Fill();
        return window.With<WindowInfo>(info => (info.animType, info.group) = (OpenAnimType.Alpha, 1));
    }

    private static void AddMain(Place window)
    {
        window.Button("Fight!", 190, 1060, 340, 110).Named("btnStart").With<ButtonScale>(button => button.showHover = true);
        window.Sign("Help costs a star", 60, 796, 600, 28);
        var cards = window.Room("Upgrade", 0, 840, 720, 180);
        foreach (var (i, (picture, text)) in Helps.Index())
        {
            var card = cards.Button("", 48 + i * 212, 0, 200, 180, Tone.Cream).Named(text);
            card.Picture(picture, 45, 8, 110, 110);
            card.Label(text, 0, 118, 200, 40, 24);
            card.Picture("skin/badge/marigold", 152, -12, 56, 56).Named("iconActive").Picture("skin/icon/check", 13, 13, 30, 30);
        }
    }

    private static void AddGameOver(Place window)
    {
        window.With<WindowInfo>(info => (info.windowType, info.closeOnEmpty, info.mask) = (WindowType.Modal, true, true));
        window.Sign("", 60, 420, 600, 72).Named("txtDes");
        window.Button("Next", 190, 700, 340, 110).Named("btnNext");
    }

    private static void AddBattle(Place window)
    {
        var arrows = window.Room("Arrows", 0, 150, 720, 520);
        var arrow = arrows.Room("dir", 360, 260, 0, 0).Hidden();
        arrow.Picture("skin/hint/arrow", -32, -32, 64, 64).Named("imgArrow");
        arrows.With<DirProxy>(all => all.dir = arrow.Object);
        window.Picture("skin/panel/night", 25, 670, 655, 480).Named("Pad").With<Image>(pad => pad.Color = Color.White.Fade(0.22f));
        window.Picture("skin/hint/point", 260, 930, 150, 124).Named("Hand").With<GuideHand>(hand => (hand.Way, hand.Seconds) = (new(90, 170), 0.5f));
        window.Room("imgCtrl", 0, 560, 720, 720).With<TouchArea>().With<PointerListeners>();
    }
}
