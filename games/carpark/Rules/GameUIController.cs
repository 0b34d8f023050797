using Engine;
using Kesh;

namespace Curbline;

using Curbline.Gourdle;

/// <summary>The signs round the picture: level and goal, again, skip, and what to do.</summary>
public sealed class GameUIController : Component
{
    private const float SlideSeconds = 0.5f;

    /// <summary>Where both buttons rest, and how far aside they hide.</summary>
    private const float ButtonHeight = 470, Hidden = 200;

    public Rectangle safeAreaPanel = null!;
    public Rectangle replayButton = null!;
    public Rectangle skipButton = null!;
    public Text levelText = null!;
    public Text goalText = null!;
    public CanvasGroup hint = null!;

    /// <summary>A number with a coin, copied for each car that earns something.</summary>
    public CanvasGroup coins = null!;

    /// <summary>Shows what the player owns, where there is room for it.</summary>
    public Text? coinsAmountText;

    /// <summary>Buttons for whoever works on the levels; switched off for players.</summary>
    public Rectangle? devPanel;

    private int shownCars = -1;

    public void SetLevelText(int level) => levelText.Content = $"Level {level + 1}";

    public void SetCoinsAmount(int coinsAmount)
    {
        if (coinsAmountText != null) coinsAmountText.Content = $"{coinsAmount}";
    }

    public void SetReplayButtonVisibility(bool isShown) => Slide(replayButton, isShown ? 0 : Hidden);

    public void SetSkipButtonVisibility(bool isShown) => Slide(skipButton, isShown ? 0 : -Hidden);

    public void SetHintVisibility(bool isShown) => hint.DOFade(isShown ? 1 : 0, SlideSeconds);

    /// <summary>Leaves the game.</summary>
    public void BackButton() => GameEntry.Of(World)?.Close();

    public void ReplayButton()
    {
        if (!UITouchHandler.CanReplay) return;
        GameController.ReplayLevel();
        SetReplayButtonVisibility(false);
        GameAudioController.PlayButtonAudio();
    }

    public void SkipButton()
    {
        GameAudioController.PlayButtonAudio();
        GameController.SkipLevel();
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

    /// <summary>Shows what a car earns where it leaves. All of them together are what the level pays.</summary>
    public void ShowCoins(Vector3 place)
    {
        var cars = LevelController.CurrentLevel.movableObjects.Count;
        var (reward, gone) = (GameController.RewardFor(cars), cars - CountCars());
        var earned = reward * gone / cars - reward * (gone - 1) / cars;
        var seen = CameraController.MainCamera.WorldToScreen(place);
        var size = World.Device.ScreenSize;
        var made = World.Instantiate(coins, coins.Transform.Parent);
        made.Object.SetActive(true);
        made.GetBelow<Text>()!.Content = $"+{earned}";
        made.Transform.Position = new(Math.Clamp(seen.X, 90, size.X - 90), Math.Clamp(seen.Y + 60, 220, size.Y - 200), 0);
        made.Transform.LocalScale = Vector3.Zero;
        made.Sequence()
            .Append(made.Transform.ScaleTo(1.25f, 0.12f)).Append(made.Transform.ScaleTo(1, 0.1f)).Wait(0.35f)
            .Append(made.Transform.MoveBy(new(0, 60, 0), 0.3f)).Join(made.OpacityTo(0, 0.3f))
            .OnDone(() => made.Object.Destroy());
    }

    /// <summary>The canvas keeps clear of notches by itself, so <see cref="safeAreaPanel"/> stays where it is.</summary>
    protected override void OnCreate() => coins.Object.SetActive(false);

    protected override void OnUpdate()
    {
        var count = CountCars();
        if (count == shownCars) return;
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
