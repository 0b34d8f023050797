using System.Collections;

namespace LimbFight;

/// <summary>The title of the film, and a line that it may show.</summary>
public sealed class UIHUDView : Component
{
    public Text title = null!, tutorial = null!;

    /// <summary>Of the level, where there is a place for it.</summary>
    public Text? number;

    public void OnLevelLoaded(string title)
    {
        this.title.Content = title;
        if (number != null) number.Content = $"{LimbFightEnter.Instance.levelId}";
    }

    public void OnShowTutorial() => tutorial.Object.SetActive(true);

    public void OnHideTutorial() => tutorial.Object.SetActive(false);

    public void OnBackClicked() => LimbFightEnter.Instance.Fail();

    /// <summary>Once the host has heard of a loss, it has to hear that the fight begins anew, or it misses how that ends.</summary>
    public void OnRestartClicked()
    {
        if (LimbFightEnter.Instance is { isEnd: true, IsWon: false } lost) lost.Reset();
        else Global.eventManager?.DispatchEvent(EventName.Restart);
    }

    /// <summary>It hears of nothing any more.</summary>
    public void Destroy()
    {
        if (Global.eventManager is not { } events) return;
        events.RemoveEventListener<string>(EventName.LevelLoaded, OnLevelLoaded);
        events.RemoveEventListener(EventName.ShowTutorial, OnShowTutorial);
        events.RemoveEventListener(EventName.HideTutorial, OnHideTutorial);
        events.RemoveEventListener(EventName.Restart, OnHideTutorial);
        events.RemoveEventListener(EventName.Failed, OnHideTutorial);
    }

    protected override void OnCreate()
    {
        if (Global.eventManager is not { } events) return;
        events.AddEventListener<string>(EventName.LevelLoaded, OnLevelLoaded);
        events.AddEventListener(EventName.ShowTutorial, OnShowTutorial);
        events.AddEventListener(EventName.HideTutorial, OnHideTutorial);
        events.AddEventListener(EventName.Restart, OnHideTutorial);
        events.AddEventListener(EventName.Failed, OnHideTutorial);
    }

    protected override void OnStart()
    {
        if (LimbFightEnter.lang_tut != "") tutorial.Content = LimbFightEnter.lang_tut;
    }
}

/// <summary>A sound that goes when it is over.</summary>
public sealed class AudioController : Component
{
    public SoundSource audioSource = null!;
    public float delayPlaying;

    protected override void OnStart() => StartRoutine(Play());

    private IEnumerator Play()
    {
        if (audioSource == null) audioSource = Get<SoundSource>()!;
        if (audioSource == null)
        {
            Log.Error($"{Name} has no {nameof(SoundSource)}.");
            yield break;
        }

        yield return Wait.Seconds(delayPlaying);
        audioSource.Play();
        yield return Wait.Seconds(audioSource.Sound == null ? 0 : audioSource.Sound.Seconds);
        Object.Destroy();
    }
}

/// <summary>Waits for the same moment as the hero, and lets it pass. Whoever listens behind it hears nothing.</summary>
public sealed class ReplayController : Component
{
    public void OnWaitForInput() { }

    public void Disable() => Global.eventManager?.RemoveEventListener(EventName.WaitForInput, OnWaitForInput);

    protected override void OnEnable() => Global.eventManager?.AddEventListener(EventName.WaitForInput, OnWaitForInput);
}
