/*
 * Shows one message at a time on a panel that stays for a while and then fades, in unscaled time.
 * Init must have run on the component before ShowMessage has any effect; without it the message is
 * dropped.
 */
namespace Curbline.Gourdle;

/// <summary>A short message over the picture, which goes away by itself.</summary>
public sealed class FloatingMessage : Component
{
    private const float FadeSeconds = 0.3f, ReadingSeconds = 1.5f;

    private static FloatingMessage? instance => Only<FloatingMessage>.Instance;

    public CanvasGroup panel = null!;
    public Text text = null!;

    /// <summary>
    /// First the wait and then the fade itself, so that Kill reaches whichever is running.
    /// </summary>
    private TweenCase? fade;

    public static void ShowMessage(string message)
    {
        if (instance != null) instance.Show(message);
    }

    public void Init() => (Only<FloatingMessage>.Instance, panel.Opacity) = (this, 0);

    private void Show(string message)
    {
        text.Content = message;
        panel.Opacity = 1;
        // Without this the wait of an earlier message would hide the new one too soon. A message
        // that comes after 1 second stays its full 1.5 and begins to fade at 2.5.
        fade?.Kill();
        fade = Tween.DelayedCall(ReadingSeconds, () => fade = panel.DOFade(0, FadeSeconds, unscaledTime: true), unscaledTime: true);
    }
}
