namespace VoduduvIdevar;

/// <summary>What lies over a level: the stick, how far it is to the cake, and the circle that closes at a loss.</summary>
public sealed class UIGame : Component
{
    private const float Closing = 0.35f;

    private int told = int.MaxValue;

    public Stick joystick = null!;

    /// <summary>How much of the way is done.</summary>
    public Bar flyProgressSlider = null!;

    /// <summary>How much longer it can fly. It goes with the head.</summary>
    public Bar flightBar = null!;

    /// <summary>When the cook comes back.</summary>
    public Text CookSign = null!;

    public SceneObject failPanel = null!;
    public Rectangle failCircle = null!;

    public void UpdateJourneySlider(float value) => flyProgressSlider.Show(value);

    public void WarnOfCook(int seconds)
    {
        if (seconds >= told) return;
        told = seconds;
        CookSign.Object.SetActive(true);
        CookSign.Content = seconds > 0 ? $"The cook comes in {seconds}" : "The cook is back!";
        CookSign.Transform.PunchScale(new(0.08f), 0.2f);
        World.Sounds.Play("count tick", 0.5f);
    }

    public void EnterFailPanel(Vector3 worldPos)
    {
        failPanel.SetActive(true);
        failCircle.PutOver(worldPos);
        failCircle.ScaleTo(0, Closing).Ease(Ease.Linear).OnDone(LevelGameController.Instance!.GameFail);
    }

    protected override void OnCreate()
    {
        failPanel.SetActive(false);
        flightBar.Object.SetActive(false);
        InitLevelUI();
    }

    /// <summary>The host may have words of its own.</summary>
    public void InitLevelUI()
    {
        if (VoduduvIdevarEnter.Instance is { HasPrompts: true } entry && World.Find<GameSigns>() is { IsDestroyed: false } signs)
        {
            signs.Goal = entry.levelId == 1 ? entry.promptStr1 : entry.promptStr2;
            signs.Hint = entry.promptStr3;
        }
    }

    protected override void OnLateUpdate()
    {
        var snake = LevelGameController.Instance!.snake;
        if (flightBar.Object.IsSelfActive != snake.isFly) flightBar.Object.SetActive(snake.isFly);
        if (!snake.isFly) return;
        snake.UpdateFlySlider(snake.FlyScore / snake.flyNeedScore);
        ((Rectangle)flightBar.Transform).PutOver(snake.HeadNode.Place + new Vector3(0, 3.4f, 0), shift: new(-70, 0));
    }
}
