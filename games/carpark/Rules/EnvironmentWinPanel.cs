namespace Curbline;

using Curbline.Gourdle;

/// <summary>Counts the coins of a win on the empty lot. For whoever plays without a host, which has a screen of its own for that.</summary>
public sealed class EnvironmentWinPanel : Component
{
    private const float FadeSeconds = 0.5f, BounceSeconds = 0.1f, BounceScale = 1.2f;

    public Canvas winCanvas = null!;
    public CanvasGroup winCanvasGroup = null!;
    public Image coinImage = null!;
    public Text coinsText = null!;

    /// <summary>What to press when all coins are there.</summary>
    public CanvasGroup buttons = null!;

    private bool isBouncingCoin;

    /// <summary>Where the coins fly to.</summary>
    public Vector3 CoinGatherPoint => coinImage.Transform.Position;

    public void Show(Level level)
    {
        winCanvas.Object.SetActive(true);
        winCanvas.Rectangle.Size = new(level.Size.x * 100, level.Size.y * 100);
        winCanvasGroup.Opacity = 0;
        buttons.Opacity = 0;
        buttons.IsInteractive = false;
        SetCoinsAmount(0);
        winCanvasGroup.DOFade(1, FadeSeconds);
    }

    public void ShowButtons()
    {
        buttons.IsInteractive = true;
        buttons.DOFade(1, FadeSeconds);
    }

    public void HideWinCanvas() => winCanvasGroup.DOFade(0, FadeSeconds).OnComplete(() => winCanvas.Object.SetActive(false));

    public void SetCoinsAmount(int amount) => coinsText.Content = $"+{amount}";

    public void BounceCoin()
    {
        if (isBouncingCoin) return;
        isBouncingCoin = true;
        coinsText.Transform.DOPushScale(BounceScale, 1, BounceSeconds, BounceSeconds);
        coinImage.Transform.DOPushScale(BounceScale, 1, BounceSeconds, BounceSeconds).OnComplete(() => isBouncingCoin = false);
    }
}
