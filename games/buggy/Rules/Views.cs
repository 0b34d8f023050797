/*
 * Shows the state of a race on the screen: speed and progress during it, a short sign at its end,
 * and hints in the first levels. LevelView is fed with numbers from outside, and its two buttons
 * go to PartsRaceEnter. GameEndView hides itself at creation and is woken by the Defeat or Win
 * event, if that matches its EndType. Tips decides once, when it is created, whether it is seen.
 */
namespace PartsRace;

/// <summary>Level, speed and progress.</summary>
public sealed class LevelView : Component
{
    private const float CountTime = 0.4f;

    private static readonly Color Up = Color.Rgb(0x5BF0A8), Down = Color.Rgb(0xFF7A6A);

    public Text levelText = null!;
    public Text speedText = null!;
    public Rectangle progressBg = null!;
    public Rectangle progress = null!;

    private Tween? _tweener;
    /// <summary>
    /// Taken from the background in OnCreate, so progress can be drawn only after that. At 0.5 the
    /// bar covers half of it.
    /// </summary>
    private float totalWidth;

    /// <param name="progressNum">1 at the end of the road.</param>
    public void UpdateProgress(float progressNum) => SetWidth(totalWidth * progressNum);

    /// <summary>Counts to a new number, green upwards and red downwards.</summary>
    public void OnUpdateSpeed(float oldSpeed, float speed, bool isUp)
    {
        // Ends the count before it first: its closing step turns the text white, which would
        // otherwise wipe out the new colour.
        _tweener?.Finish();
        speedText.Color = isUp ? Up : Down;
        _tweener = this.Count(oldSpeed, speed, CountTime, number => speedText.Content = $"{(int)number}").OnDone(() => speedText.Color = Color.White);
    }

    public void OnReset()
    {
        speedText.Content = "0";
        speedText.Color = Color.White;
        SetWidth(-1);
    }

    /// <summary>From the start again.</summary>
    public void OnClickReset()
    {
        // Once the race has ended this button does nothing, so a result cannot be undone by a late
        // press.
        if (GameManager.Instance!.State != GameState.End) PartsRaceEnter.Instance.Reset();
    }

    /// <summary>Gives up.</summary>
    public void OnClickGoBack()
    {
        if (GameManager.Instance!.State != GameState.End) PartsRaceEnter.Instance.Fail();
    }

    protected override void OnCreate()
    {
        levelText.Content = $"{PartsRaceEnter.Instance.Level}";
        totalWidth = progressBg.Size.X;
        SetWidth(-1);
    }

    private void SetWidth(float width) => progress.Size = progress.Size with { X = width };
}

/// <summary>What one hears and sees for a moment when it is over.</summary>
public sealed class GameEndView : Component
{
    /// <summary>
    /// These have to match the values of EndType, by which each sign knows its own event.
    /// </summary>
    private const int Defeat = 1, Win = 2;
    private const float ShowTime = 0.9f;

    /// <summary>1 for a loss, 2 for a win.</summary>
    public int EndType;

    public void OnDefeat() => Show(Defeat);

    public void OnWin() => Show(Win);

    public void OnAnimationComplete() => Object.SetActive(false);

    protected override void OnCreate()
    {
        // Hidden from the start. The events still reach it, because the manager calls the
        // listeners directly.
        Object.SetActive(false);
        EventManager.Instance.AddListener(EventDefine.Defeat, OnDefeat);
        EventManager.Instance.AddListener(EventDefine.Win, OnWin);
    }

    private void Show(int type)
    {
        // Both events end up here, and a sign of the other kind stays hidden.
        if (type != EndType) return;
        Object.SetActive(true);
        Transform.LocalScale = new(0.4f);
        // Grows from 0.4 to full size in 0.45 seconds, and the call below hides it after 0.9. Both
        // go by real time and so do not depend on the game's clock.
        Transform.ScaleTo(1, ShowTime / 2).Ease(Ease.BackOut).RealTime();
        World.Sounds.Play(type == Win ? "crowd cheer" : "oh");
        CallLater(OnAnimationComplete, ShowTime, realTime: true);
    }
}

/// <summary>For the first levels only.</summary>
public sealed class Tips : Component
{
    private const int Levels = 3;

    protected override void OnCreate() => Object.SetActive(PartsRaceEnter.Instance.Level <= Levels);
}
