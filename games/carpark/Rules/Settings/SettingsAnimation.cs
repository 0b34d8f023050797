/*
 * Steps through the buttons of a SettingsPanel and gives each its own tween, one after the other.
 * Run holds the order, the delays and the end; the derived classes say through Come and Go how one
 * button appears and leaves. The panel calls Init first, on its own copy of the asset, so the
 * stored panel is not shared, and then starts what Show or Hide returns as a routine. The callback
 * tells it that the animation is over.
 */
using System.Collections;

namespace Curbline.Gourdle;

/// <summary>Brings the buttons of the settings one after the other, and takes them away from the last to the first.</summary>
public abstract class SettingsAnimation : Asset
{
    public float initialDelay, elementDelay;
    public Ease.Type showEasing = Ease.Type.BackOut, hideEasing = Ease.Type.BackIn;

    protected SettingsPanel settingsPanel { get; private set; } = null!;

    public void Init(SettingsPanel panel)
    {
        settingsPanel = panel;
        AddExtraComponents();
    }

    /// <summary>
    /// Runs before the panel has worked out ButtonPositions, so nothing here can rely on them.
    /// </summary>
    public virtual void AddExtraComponents() { }

    public IEnumerator Show(Action callback) => Run(false, callback);

    public IEnumerator Hide(Action callback) => Run(true, callback);

    /// <param name="place">Where it rests.</param>
    protected abstract TweenCase Come(SettingsButtonBase button, Vector2 place);

    protected abstract TweenCase Go(SettingsButtonBase button, Vector2 place);

    private IEnumerator Run(bool hides, Action callback)
    {
        yield return Wait.Seconds(initialDelay);
        TweenCase? last = null;
        var count = settingsPanel.SettingsButtonsInfo.Count;
        for (var i = 0; i < count; i++)
        {
            var number = hides ? count - 1 - i : i;
            var button = settingsPanel.SettingsButtonsInfo[number].settingsButton;
            var place = settingsPanel.ButtonPositions[number];
            if (!button.IsActive()) continue;
            if (hides)
            {
                last = Go(button, place).SetEasing(hideEasing).OnComplete(() => button.Object.SetActive(false));
            }
            else
            {
                button.Object.SetActive(true);
                // Scale and fade do not move the button, so it is placed here;
                // SettingsPositionAnimation shifts it aside in Come, before the routine next
                // yields.
                button.RectTransform.AnchoredPosition = place;
                last = Come(button, place).SetEasing(showEasing);
            }

            yield return Wait.Seconds(elementDelay);
        }

        while (last is { isCompleted: false }) yield return null;
        // Waiting for the last tween is enough, as all last equally long: with three buttons, 0.1
        // apart and 0.3 each, it runs from 0.2 to 0.5. If no button is active, last stays null and
        // this comes right after initialDelay.
        callback();
    }
}

public sealed class SettingsScaleAnimation : SettingsAnimation
{
    public float elementMovementDuration;

    protected override TweenCase Come(SettingsButtonBase button, Vector2 place)
    {
        button.Transform.LocalScale = Vector3.Zero;
        return button.Transform.DOScale(1, elementMovementDuration);
    }

    protected override TweenCase Go(SettingsButtonBase button, Vector2 place) => button.Transform.DOScale(0, elementMovementDuration);
}

public sealed class SettingsPositionAnimation : SettingsAnimation
{
    public float elementMovementDuration;

    /// <summary>So far aside they come from, and go to.</summary>
    public float offsetPosition;

    protected override TweenCase Come(SettingsButtonBase button, Vector2 place)
    {
        // With place.X at -60 and an offset of 300 it starts at 240 and slides to -60; Go takes it
        // back to 240.
        button.RectTransform.AnchoredPosition = place + new Vector2(offsetPosition, 0);
        return button.RectTransform.DOAnchoredPosition(new(place, 0), elementMovementDuration);
    }

    protected override TweenCase Go(SettingsButtonBase button, Vector2 place) =>
        button.RectTransform.DOAnchoredPosition(new(place.X + offsetPosition, place.Y, 0), elementMovementDuration);
}

public sealed class SettingsFadeAnimation : SettingsAnimation
{
    public float elementFadeDuration;

    public override void AddExtraComponents()
    {
        // Come and Go fetch the CanvasGroup without a null check, so each button needs one before
        // the first run.
        foreach (var info in settingsPanel.SettingsButtonsInfo) info.settingsButton.Object.GetOrAdd<CanvasGroup>().Opacity = 0;
    }

    protected override TweenCase Come(SettingsButtonBase button, Vector2 place)
    {
        var group = button.Get<CanvasGroup>()!;
        group.Opacity = 0;
        return group.DOFade(1, elementFadeDuration);
    }

    protected override TweenCase Go(SettingsButtonBase button, Vector2 place) => button.Get<CanvasGroup>()!.DOFade(0, elementFadeDuration);
}
