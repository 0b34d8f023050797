namespace VoduduvIdevar;

/// <summary>The flow of a level: a look at the cake, the first touch, the way, and how it ends.</summary>
public sealed class LevelGameController : ComponentSingleton<LevelGameController>
{
    private const float Look = 0.3f, LastMoments = 3, Aghast = 0.6f, LastCall = 15;

    public int levelID = 1;
    public float cameraBlendDuration = 0.5f;

    /// <summary>Where there is no table.</summary>
    public int snakeFlyNeedScore = 8;

    /// <summary>From the first touch on; then the cook is back in his kitchen.</summary>
    public float CookIsAway = 75;

    public UIGame uiGame = null!;
    public CameraManager cameraManager = null!;
    public Snake snake = null!;
    public Transform endPoint = null!;
    public EventList startGameEvent = new(), gameWinEvent = new(), gameFailEvent = new();

    private int totalJourney, longest;

    public bool canControl { get; private set; }

    public bool isStartGame { get; private set; }

    public bool isGameOver { get; private set; }

    [field: NotStored] public Loss Loss { get; set; }

    public Food[] Foods { get; private set; } = [];

    /// <summary>How long the snake is, as a share of what it could be had it eaten everything and lost nothing.</summary>
    public float Plumpness => snake.Length / (float)longest;

    public void SwitchToFlyCamera(float blendTime) => cameraManager.SwitchTo(cameraManager.flyCamera, blendTime);

    public void SwitchToGameCamera(float blendTime) => cameraManager.SwitchTo(cameraManager.gameCamera, blendTime);

    public void EnterGameCamera()
    {
        SwitchToGameCamera(cameraBlendDuration);
        CallLater(nameof(StartGame), cameraBlendDuration);
    }

    public void StartGame() => canControl = true;

    /// <summary>At the first touch; at once for what a script adds, or shows, later.</summary>
    public void OnceBegun(Action act)
    {
        if (isStartGame) act();
        else startGameEvent.Add(act);
    }

    public void GameWin()
    {
        if (isGameOver || snake.isDead) return;
        isGameOver = true;
        gameWinEvent.Raise();
        uiGame.UpdateJourneySlider(1);
        snake.Calm(0.2f);
        CallLater(nameof(StaticSnake), LastMoments);
        World.Sounds.Play("munch");
        World.Effects.Play("confetti", endPoint.Position + new Vector3(3, 2, 0), 2);
        VoduduvIdevarEnter.Instance.Finish();
    }

    public void StaticSnake() => snake.Enabled = false;

    /// <summary>One sees for a moment what has happened.</summary>
    public void EnterFailPanel()
    {
        if (isGameOver) return;
        SwitchToFlyCamera(0.4f);
        CallLater(() => uiGame.EnterFailPanel(snake.HeadNode.Place), Aghast);
    }

    public void GameFail()
    {
        if (isGameOver) return;
        isGameOver = true;
        gameFailEvent.Raise();
        VoduduvIdevarEnter.Instance.Fail();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        snake.joystick = uiGame.joystick;
        snake.flyNeedScore = CSVDataLoader.Instance.TryGet(levelID, out var row) && row.FlyNeedScore > 0 ? row.FlyNeedScore : snakeFlyNeedScore;
    }

    protected override void OnStart()
    {
        Foods = World.FindAll<Food>();
        totalJourney = (int)Distance();
        longest = snake.Length + Foods.Length;
        uiGame.UpdateJourneySlider(0);
        CallLater(nameof(EnterGameCamera), Look);
    }

    protected override void OnUpdate()
    {
        if (canControl && !isStartGame && uiGame.joystick.IsHeld)
        {
            isStartGame = true;
            GameSigns.HideHint(World);
            startGameEvent.Raise();
        }

        if (isStartGame && !isGameOver && !snake.isDead)
        {
            CookIsAway -= Clock.Delta;
            if (CookIsAway < LastCall) uiGame.WarnOfCook((int)MathF.Ceiling(CookIsAway));
            if (CookIsAway <= 0) snake.Die(Loss.Caught);
        }

        if (!isGameOver && totalJourney > 0) uiGame.UpdateJourneySlider((totalJourney - Math.Clamp(Distance(), 0, totalJourney)) / totalJourney);
    }

    private float Distance() => Vector3.Distance(snake.head.Transform.Position with { X = 0 }, endPoint.Position with { X = 0 });
}
