namespace Curbline;

using Curbline.Gourdle;

/// <summary>The signs round the picture: level and goal, again, skip, and what to do.</summary>
public sealed class GameUIController : Component
{
    private const float SlideSeconds = 0.5f;
    private const float AskSeconds = 3, HintAfter = 8;

    /// <summary>Where both buttons rest, and how far aside they hide.</summary>
    private const float ButtonHeight = 470, Hidden = 200;

    public Rectangle safeAreaPanel = null!;
    public Rectangle replayButton = null!;
    public Rectangle skipButton = null!;
    public Text levelText = null!;
    public Text goalText = null!;
    public CanvasGroup hint = null!;

    /// <summary>How much the drivers still bear.</summary>
    public GoalBar? patience;

    /// <summary>Shows what the player owns, where there is room for it.</summary>
    public Text? coinsAmountText;

    /// <summary>Buttons for whoever works on the levels; switched off for players.</summary>
    public Rectangle? devPanel;

    private int shownCars = -1;
    private float sinceHint = float.NegativeInfinity;
    private bool isAsking, isLost;

    public void SetLevelText(int level)
    {
        levelText.Content = $"LEVEL {level + 1}";
        if (!isAsking) hint.GetBelow<Text>()!.Content = LevelController.CurrentLevel.hint;
        isLost = false;
        shownCars = -1;
    }

    /// <summary>In place of the cars that are left.</summary>
    public void ShowLoss(string why) => (goalText.Content, isLost) = (why, true);

    public void SetCoinsAmount(int coinsAmount)
    {
        if (coinsAmountText != null) coinsAmountText.Content = $"{coinsAmount}";
    }

    public void SetReplayButtonVisibility(bool isShown) => Slide(replayButton, isShown ? 0 : Hidden);

    public void SetSkipButtonVisibility(bool isShown) => Slide(skipButton, isShown ? 0 : -Hidden);

    /// <summary>It comes back when no car has moved for a while.</summary>
    public void SetHintVisibility(bool isShown)
    {
        hint.DOFade(isShown ? 1 : 0, SlideSeconds);
        sinceHint = isShown ? float.NegativeInfinity : 0;
    }

    /// <summary>Leaves the game, unless the last car is on its way out: that is a win in a moment.</summary>
    public void BackButton()
    {
        if (GameEntry.Of(World) is { IsWon: false } game) game.Close();
    }

    public void ReplayButton()
    {
        if (!UITouchHandler.CanReplay || GameEntry.Of(World) is { IsWon: true }) return;
        GameController.ReplayLevel();
        SetReplayButtonVisibility(false);
        GameAudioController.PlayButtonAudio();
    }

    /// <summary>Asks first: giving up is a loss.</summary>
    public void SkipButton()
    {
        if (GameEntry.Of(World) is { IsWon: true }) return;
        GameAudioController.PlayButtonAudio();
        if (isAsking)
        {
            GameController.SkipLevel();
            return;
        }

        isAsking = true;
        var text = hint.GetBelow<Text>()!;
        text.Content = "Give up? Press again";
        SetHintVisibility(true);
        CallLater(() =>
        {
            isAsking = false;
            text.Content = LevelController.CurrentLevel.hint;
            SetHintVisibility(false);
        }, AskSeconds);
    }

    public void ShopButton()
    {
        GameAudioController.PlayButtonAudio();
        StoreUIController.OpenStore();
    }

    public void NextLevelButton()
    {
        if (GameController.WinStage) return;
        LevelController.DestroyLevel();
        GameController.NextLevel(withTransition: false);
    }

    public void PreviousLevel()
    {
        if (!GameController.WinStage) GameController.PrevLevelDev();
    }

    public void FirstLevelButton()
    {
        if (!GameController.WinStage) GameController.FirstLevelDev();
    }

    public void HideButton()
    {
        if (devPanel != null) devPanel.Object.SetActive(false);
    }

    /// <param name="share">1 to 0.</param>
    public void ShowPatience(float share)
    {
        if (patience != null) patience.Value = share;
    }

    protected override void OnUpdate()
    {
        if ((sinceHint += Clock.Delta) > HintAfter && UITouchHandler.Enabled) SetHintVisibility(true);
        var count = CountCars();
        if (isLost || count == shownCars) return;
        shownCars = count;
        goalText.Content = count switch { 0 => "All cars out!", 1 => "1 car left", _ => $"{count} cars left" };
    }

    /// <summary>Those on their way out are gone already.</summary>
    private static int CountCars()
    {
        var count = 0;
        foreach (var car in LevelObjectsSpawner.Movables)
            if (!car.IsFinishing) count++;
        return count;
    }

    private static void Slide(Rectangle button, float x) =>
        button.DOAnchoredPosition(new(x, ButtonHeight, 0), SlideSeconds).SetEasing(Ease.Type.QuadOut);
}
