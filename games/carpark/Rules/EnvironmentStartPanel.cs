/*
 * Sizes the title and the tap text to the lot and keeps the text growing and shrinking while the
 * canvas is active. ShowStartPanel fades the title in, then enables touch and starts Appear, which
 * leads into the endless TapTextScale. FadeOut deactivates the canvas, and that ends the loop at
 * its next check.
 */
using System.Collections;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>The title, lying on the lot until play begins.</summary>
public sealed class EnvironmentStartPanel : Component
{
    public Canvas startCanvas = null!;
    public CanvasGroup startCanvasGroup = null!;
    public Image titleImage = null!;
    public Text tapToPlayText = null!;

    public float growthDuration = 1.5f;
    public float shrinkageDuration = 1.5f;
    public float growthScale = 1.1f;
    public float shrinkageScale = 0.9f;
    public Ease.Type growthEasing = Ease.Type.SineInOut;
    public Ease.Type shrinkageEasing = Ease.Type.SineInOut;

    private bool IsShown => startCanvas.Object.IsActive;

    public void Init(Level level)
    {
        startCanvasGroup.Opacity = 1;
        startCanvas.Rectangle.Size = new(level.Size.x * 100, level.Size.y * 100);
        // The shorter side sets the size, so title and text fit a lot that is narrow either way.
        // For 6 by 9 the title is 600 by 300 and the text size is 75, cut down from 75.6.
        var side = Math.Min(level.Size.x, level.Size.y);
        titleImage.Rectangle.Size = new(100 * side, 50 * side);
        tapToPlayText.Rectangle.Size = new(100 * side, 20 * side);
        tapToPlayText.Size = (int)(20 * side / 200f * 126);
    }

    /// <summary>As that of another environment.</summary>
    public void Init(EnvironmentStartPanel refference)
    {
        startCanvas.Object.SetActive(refference.IsShown);
        startCanvas.Rectangle.Size = refference.startCanvas.Rectangle.Size;
        startCanvasGroup.Opacity = refference.startCanvasGroup.Opacity;
        titleImage.Rectangle.Size = refference.titleImage.Rectangle.Size;
        tapToPlayText.Rectangle.Size = refference.tapToPlayText.Rectangle.Size;
        tapToPlayText.Size = refference.tapToPlayText.Size;
        // A title taken over in mid-play skips the entrance and goes straight to the pulse.
        if (IsShown) StartRoutine(TapTextScale(), rests: false);
    }

    public void ShowStartPanel()
    {
        // Play has begun without it.
        if (startCanvasGroup.Opacity == 0) return;
        startCanvas.Object.SetActive(true);
        titleImage.Opacity = 0;
        tapToPlayText.Transform.LocalScale = Vector3.Zero;
        // Touch opens only when the title is fully there, so a tap cannot begin play during the
        // fade.
        titleImage.DOFade(1, 0.5f).OnComplete(() =>
        {
            UITouchHandler.Enabled = true;
            StartRoutine(Appear(), rests: false);
        });
    }

    /// <summary>Nobody sees it any more, so it need not move either.</summary>
    public void FadeOut(float blendDuration) =>
        startCanvasGroup.DOFade(0, blendDuration).OnComplete(() => startCanvas.Object.SetActive(false));

    private IEnumerator Appear()
    {
        tapToPlayText.Transform.DOScale(1, 2).SetEasing(Ease.Type.BackOut);
        yield return Wait.Seconds(2);
        // Play may have begun during the wait.
        if (!IsShown) yield break;
        // From 1 to 0.9 is half the way from 1.1 to 0.9, so it gets half the time.
        tapToPlayText.Transform.DOScale(shrinkageScale, shrinkageDuration / 2).SetEasing(Ease.Type.SineOut);
        yield return Wait.Seconds(shrinkageDuration / 2);
        yield return TapTextScale();
    }

    private IEnumerator TapTextScale()
    {
        while (IsShown)
        {
            tapToPlayText.Transform.DOScale(growthScale, growthDuration).SetEasing(growthEasing);
            // Waits as long as the tween runs, so that the two scalings never overlap.
            yield return Wait.Seconds(growthDuration);
            tapToPlayText.Transform.DOScale(shrinkageScale, shrinkageDuration).SetEasing(shrinkageEasing);
            yield return Wait.Seconds(shrinkageDuration);
        }
    }
}
