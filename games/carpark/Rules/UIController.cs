/*
 * Gives static access to the one UI over the car park: calls about the signs are passed on to
 * gameUI, and a black panel hides a change. OnStart stores the component in Only<UIController>, so
 * it has to run before the static members are used. The panel begins black and fades away;
 * DoHidden fades it in again, runs an action under it and then fades it out.
 */
namespace Curbline;

using Curbline.Gourdle;

/// <summary>What lies over the car park: level, buttons, hint, and the black that covers a change.</summary>
[Order(-20)]
public sealed class UIController : Component
{
    private const float FadeInSeconds = 0.5f, HiddenFadeSeconds = 0.3f;

    private static UIController instance => Only<UIController>.Instance!;

    public Canvas BlackFadeCanvas = null!;
    public Image BlackFadePanel = null!;
    public GameUIController gameUI = null!;

    public static GameUIController GameUI => instance.gameUI;

    /// <summary>What a notch takes away at the top.</summary>
    public static float SafeAreaTopOffset => instance.World.Device.ScreenSize.Y - instance.World.Device.SafeArea.Height;

    public static void SetLevel(int level) => GameUI.SetLevelText(level);

    public static void SetReplayButtonVisibility(bool isShown) => GameUI.SetReplayButtonVisibility(isShown);

    public static void SetSkipButtonVisibility(bool isShown) => GameUI.SetSkipButtonVisibility(isShown);

    public static void ShowHint() => GameUI.SetHintVisibility(true);

    public static void HideHint() => GameUI.SetHintVisibility(false);

    /// <summary>Does something while nothing can be seen.</summary>
    public static void DoHidden(Action action)
    {
        // BlackFadeOut leaves the canvas disabled when it ends, so it must be enabled here or the
        // fade would not be seen.
        instance.BlackFadeCanvas.Enabled = true;
        instance.BlackFadePanel.DOFade(1, HiddenFadeSeconds).OnComplete(() =>
        {
            action();
            instance.BlackFadeOut(HiddenFadeSeconds);
        });
    }

    protected override void OnStart()
    {
        Only<UIController>.Instance = this;
        BlackFadeCanvas.Enabled = true;
        BlackFadePanel.Color = Color.Black;
        BlackFadeOut(FadeInSeconds);
    }

    private void BlackFadeOut(float seconds) => BlackFadePanel.DOFade(0, seconds).OnComplete(() => BlackFadeCanvas.Enabled = false);
}
