/*
 * Shows the panels over the match and passes its result on. UIBase gives them showing, hiding and
 * a fade that blocks touch until it is done. UIManager.Init binds the buttons and keeps one action
 * for a win and one for a loss, which GameOver takes out before it runs them. IsGamePlay is the
 * flag shared with the rest of the game: Init and ShowMainPanel set it, and the keeper and the
 * referee clear it. ShowGuideUi places the hint and stores its length, along which OnUpdate moves
 * the hand.
 */
using Kesh.MiniGameBase;

namespace ZodeRivizaze;

public abstract class UIBase : Component
{
    protected const float FadeTime = 0.5f;

    public CanvasGroup GetCanvasGroup => field == null ? field = Object.GetOrAdd<CanvasGroup>() : field;

    /// <summary>
    /// The cast throws on a panel whose Transform is no Rectangle.
    /// </summary>
    public Rectangle RectTransform => (Rectangle)Transform;

    public virtual void Hide() => Object.SetActive(false);

    public virtual void Show() => Object.SetActive(true);

    /// <summary>Comes softly, and can be touched when it is there.</summary>
    protected void FadeIn(Action? done = null)
    {
        Object.SetActive(true);
        // A fade that is still running would go on changing the opacity reset below.
        GetCanvasGroup.KillTweens();
        GetCanvasGroup.Opacity = 0;
        GetCanvasGroup.IsInteractive = false;
        GetCanvasGroup.OpacityTo(1, FadeTime).RealTime().OnDone(() =>
        {
            GetCanvasGroup.IsInteractive = true;
            done?.Invoke();
        });
    }
}

/// <summary>The way out, and the way back to the start.</summary>
public sealed class MainUiPanel : UIBase
{
    public Button homeBtn = null!;
    public Button resetBtn = null!;

    public override void Show() => FadeIn();
}

/// <summary>How good it was: one picture for each grade.</summary>
public sealed class ScoringUiPanel : UIBase
{
    private const float PopTime = 1.2f, StayTime = 0.5f;

    public Image[] evaluateImages = [];

    private Sequence? _sequence;

    public void ShowEvaluate(int evaluate)
    {
        // A grade beyond the pictures ends at Length, which matches none: with 3 pictures, 5
        // becomes 3 and all stay hidden, while -1 becomes 0 and shows the first.
        evaluate = Math.Clamp(evaluate, 0, evaluateImages.Length);
        for (var i = 0; i < evaluateImages.Length; i++) evaluateImages[i].Object.SetActive(i == evaluate);
        Object.SetActive(true);
        // Otherwise the older run would hide the panel at its own end, 1.7 seconds after it began,
        // in the middle of the new one.
        _sequence?.Kill();
        Transform.LocalScale = Vector3.Zero;
        GetCanvasGroup.CatchesPointer = false;
        _sequence = this.Sequence().Append(Transform.ScaleTo(1, PopTime).Ease(Ease.BounceOut)).Wait(StayTime);
        _sequence.RealTime().OnDone(Hide);
    }
}

/// <summary>A panel with one button, for scenes that want one.</summary>
public sealed class GameUIPanel : UIBase
{
    public Button button = null!;

    /// <summary>
    /// The button gets its action only when the fade is done. Hiding comes before callBack, so that
    /// callBack may show the panel again.
    /// </summary>
    public void Show(Action? callBack) => FadeIn(() => RegisterEvent(() =>
    {
        Hide();
        callBack?.Invoke();
    }));

    public void RegisterEvent(Action callBack)
    {
        // Replaces what was bound before, so that one click runs one action.
        button.Clicked.Clear();
        button.Clicked.Add(callBack);
    }
}

/// <summary>All that is shown over the match, and whether it is still on.</summary>
public sealed class UIManager : Singleton<UIManager>
{
    private const float ConfettiTime = 2, HintTime = 1.3f;
    private const int LastGuidedLevel = 8;

    private static readonly PerGame<bool> isGamePlay = new(() => false);

    public MainUiPanel mainUiPanel = null!;
    public ScoringUiPanel scoringUiPanel = null!;

    /// <summary>None for what lies on the screen itself.</summary>
    public Camera? uiCamera;

    public SceneObject guideUiPanel = null!;

    /// <summary>Its upward axis points along the shot.</summary>
    public Rectangle guideAnimatorRect = null!;

    /// <summary>Moves there, and stays upright.</summary>
    public Graphic guideHand = null!;

    public Text levelText = null!;
    public Transform goalSign = null!;
    public DancePoints dancePoints = null!;
    public Coinfetti coinfetti = null!;

    private int levelId;
    private Action? onGameWinAction, onGameFailAction;
    private float guideLength, guideTime;

    /// <summary>Cleared as soon as nobody can win or lose any more.</summary>
    public static bool IsGamePlay { get => isGamePlay.Value; set => isGamePlay.Value = value; }

    [field: NotStored] public Camera? mainCamera { get; private set; }

    /// <summary>Beginners see where to shoot.</summary>
    public bool IsShowLine => levelId <= LastGuidedLevel;

    public void Init(int levelId, Camera mainCamera, Dictionary<string, Action> actions)
    {
        ShowMainPanel(levelId);
        this.mainCamera = mainCamera;
        Bind(mainUiPanel.homeBtn, actions["OnTapBackBtn"]);
        Bind(mainUiPanel.resetBtn, actions["OnTapRestBtn"]);
        onGameFailAction = actions["OnFail"];
        onGameWinAction = actions["OnFinish"];
        IsGamePlay = true;
        this.levelId = levelId;

        static void Bind(Button button, Action action)
        {
            // Init may run again on the same buttons; without this, one click would run the old
            // action as well as the new one.
            button.Clicked.Clear();
            button.Clicked.Add(action);
        }
    }

    public void ShowMainPanel(int levelId)
    {
        levelText.Content = $"LEVEL {levelId}";
        var ball = GlobalObject.Instance!.Football;
        // Undoes what a keeper's catch switches off: the physics of the ball and its collider.
        ball.EnablePhysic();
        ball.SetCollider(true);
        mainUiPanel.Show();
        ShootBallController.instance!.SetWaiting(false);
        IsGamePlay = true;
    }

    /// <summary>A hand shows the way from one place of the pitch to the other.</summary>
    public void ShowGuideUi(Vector3 startWorldPos, Vector3 endWorldPos)
    {
        // May be called again while the hint is showing: place, length and angle follow, but
        // guideTime starts anew only if the panel was hidden, so the hand does not jump back.
        var room = (Rectangle)guideUiPanel.Transform;
        // When a place cannot be found in the room the result is null, and the last values stay.
        if (PlaceOf(startWorldPos) is { } from)
        {
            guideAnimatorRect.Position = room.ToWorld(new(from, 0));
            if (PlaceOf(endWorldPos) is { } to)
            {
                guideLength = Vector2.Distance(from, to);
                // Turns the upward axis onto the line between the two places, so that OnUpdate
                // moves the hand along Y alone.
                guideAnimatorRect.LocalRotation = Rotation.Towards(Vector3.UnitZ, new Vector3(to - from, 0));
            }
        }

        if (guideUiPanel.IsActive) return;
        guideTime = 0;
        guideUiPanel.SetActive(true);

        Vector2? PlaceOf(Vector3 place) => room.ScreenToLocal(mainCamera!.WorldToScreen(place).AsVector2(), uiCamera);
    }

    public void HideGuideUi() => guideUiPanel.SetActive(false);

    /// <summary>The end of the match: whoever asked for it hears of a loss at once, and of a win after the confetti.</summary>
    public void GameOver(bool isPass)
    {
        // Taken out and cleared before use, so a second call finds null. A win clears it too, and
        // no loss can be reported after it.
        var fail = onGameFailAction;
        onGameFailAction = null;
        if (isPass)
        {
            GameEntry.Of(World)?.IsWon = true;
            MiniVibration.PlayPreset(MiniVibration.PresetType.Warning);
            MusicPlay.Play(MusicType.Win);
            goalSign.Object.SetActive(true);
            goalSign.LocalScale = Vector3.Zero;
            goalSign.ScaleTo(1, 0.35f).Ease(Ease.BackOut).RealTime();
            coinfetti.ShowConfetti(ConfettiTime, () =>
            {
                Engine.Log.Info("WIN");
                // Read only when the confetti ends, and cleared before the call so that it runs
                // once.
                var win = onGameWinAction;
                onGameWinAction = null;
                win?.Invoke();
            });
            return;
        }

        MiniVibration.PlayPreset(MiniVibration.PresetType.Success);
        MusicPlay.Play(MusicType.Fail);
        fail?.Invoke();
    }

    protected override void OnUpdate()
    {
        if (!guideUiPanel.IsActive) return;
        guideTime = (guideTime + Clock.UnscaledDelta) % HintTime;
        var share = guideTime / HintTime;
        // The hand reaches the far end at a share of 0.8, after 1.04 of the 1.3 seconds, and rests
        // there for the last 0.26.
        guideHand.Transform.LocalPosition = new(0, guideLength * Ease.SineInOut.At(Math.Min(1, share * 1.25f)), 0);
        // Set for the world and not locally, so the hand stays upright however its parents are
        // turned.
        guideHand.Transform.Rotation = Quaternion.Identity;
        // Fully visible from one eighth of the round to seven eighths. It fades in and out over
        // about 0.16 seconds each, which hides the jump back to the start.
        guideHand.Opacity = Math.Min(1, MathF.Min(share, 1 - share) * 8);
    }
}
