using Zuz.Common;

namespace CarChase;

/// <summary>
/// Lives and wrecks, and the way into a level: the first tap shows how to steer, the second one starts the chase.
/// Children: the wrecks; a group whose second child are the lives; the guide with fingers and bubble.
/// </summary>
public sealed class GamePanel : Component
{
    internal const string TurnLeft = "点击并按住左转", TurnRight = "点击并按住右转", Dodge = "躲避车辆";

    private const float DodgeTime = 3;
    private const float TogetherSeconds = 0.12f;

    /// <summary>Where one more can be seen, from the middle of the screen.</summary>
    private static readonly Vector2 MoreRoom = new(290, 470);

    private const int TankEvery = 8;
    private const string RightFinger = "FingerAnimRight", LeftFinger = "FingerAnimLeft", RightRing = "rightRing", LeftRing = "leftRing";

    /// <summary>Where the language table has these texts.</summary>
    private static readonly Dictionary<string, int> Keys = new() { [TurnLeft] = 310312, [TurnRight] = 310311, [Dodge] = 310313 };

    /// <summary>For panels that show the level themselves.</summary>
    public Text? leveltext;

    public Text CountText = null!;
    public Image healthImage = null!;

    /// <summary>While lives remain, and when there are none.</summary>
    public Image[] heartImage = [];

    public Rectangle leftFinger = null!;
    public Rectangle rightFinger = null!;

    /// <summary>Three for each finger, in a group.</summary>
    public Image[] leftRings = [];

    public Image[] rightRings = [];
    public Text startText = null!;

    /// <summary>In a bubble of its own, like the next one.</summary>
    public Text wBGText = null!;

    public Text tankText = null!;

    /// <summary>Copied for each wreck; it flies to the counter.</summary>
    public Text? oneMore;

    private Tween? pop;
    private Tween? beat;
    private Text? latest;
    private float latestAt;
    private int latestCount;
    private string leftT = "";
    private string rightT = "";
    private string duobiT = "";

    /// <summary>Where the fingers begin.</summary>
    private Vector2? leftHome;

    private Vector2? rightHome;

    public int clickTime { get; private set; }

    private SceneObject Bubble => wBGText.Object.Parent!;

    protected override void OnEnable()
    {
        EventCenter.OnEnemyKilledEvent += UpdateEnemyCount;
        EventCenter.OnPlayerHurtedEvent += UpdatePlayerHealth;
    }

    protected override void OnDisable()
    {
        EventCenter.OnEnemyKilledEvent -= UpdateEnemyCount;
        EventCenter.OnPlayerHurtedEvent -= UpdatePlayerHealth;
    }

    protected override void OnStart()
    {
        startText.Object.SetActive(true);
        Pulse(startText.Transform);
        leftT = CarChaseEnter.leftT;
        rightT = CarChaseEnter.rightT;
        duobiT = CarChaseEnter.duobiT;
        foreach (var hidden in new[] { Transform[0].Object, Transform[1][1].Object, Transform[2].Object, tankText.Object, Bubble }) hidden.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (clickTime == 2 || !World.Input.WentDown || GameManager.Instance!.gameIsFinish) return;
        switch (++clickTime)
        {
            case 1:
                Transform[2].Object.SetActive(true);
                startText.Object.SetActive(false);
                DoFingerAnim(true);
                Pulse(Bubble.Transform);
                break;
            case 2:
                DoFingerAnim(false);
                Transform[0].Object.SetActive(true);
                Transform[1][1].Object.SetActive(true);
                ChangeTextOnWBG(duobiT, true);
                if (GameManager.Instance.level % TankEvery == 0) AdjustTextHeight();
                CallLater(() => ChangeTextOnWBG(duobiT, false), DodgeTime);
                GameManager.Instance.StartGame(true);
                break;
        }
    }

    public void SetLevelText(int level)
    {
        if (leveltext != null) leveltext.Content = level.ToString();
    }

    public void UpdateEnemyCount(int current, int max)
    {
        if (max < current) return;
        CountText.Content = $"{current}/{max}";
        if (current > 0 && pop is not { IsRunning: true }) pop = CountText.Transform.PunchScale(new(0.35f, 0.35f, 0), 0.35f, 4);
    }

    /// <summary>One more pops up at a place of the world, and flies to the counter. Those of one crash are added up.</summary>
    public void CountUp(Vector3 place)
    {
        if (oneMore == null) return;
        if (latest != null && Clock.Time - latestAt < TogetherSeconds)
        {
            latest.Content = $"+{++latestCount}";
            return;
        }

        latest = World.Instantiate(oneMore, oneMore.Transform.Parent);
        latestAt = Clock.Time;
        latestCount = 1;
        var shown = latest.Rectangle;
        shown.Object.SetActive(true);
        shown.PutOver(place with { Z = -3 });
        shown.LocalPosition = new(Vector2.Clamp(shown.LocalPosition.AsVector2(), -MoreRoom, MoreRoom), 0);
        shown.LocalScale = new(0.2f);
        this.Sequence()
            .Append(shown.ScaleTo(1.6f, 0.16f).Ease(Ease.BackOut))
            .Append(shown.ScaleTo(1.3f, 0.28f))
            .Append(shown.MoveTo(CountText.Transform.Position, 0.34f).Ease(Ease.QuadIn)).Join(shown.ScaleTo(0.5f, 0.34f))
            .Call(() =>
            {
                shown.Object.Destroy();
                if (pop is not { IsRunning: true }) pop = CountText.Transform.PunchScale(new(0.5f, 0.5f, 0), 0.35f, 4);
            });
    }

    public void UpdatePlayerHealth(int current, int max)
    {
        healthImage.KillTweens();
        healthImage.FillTo(current / (float)max, 0.5f);
        heartImage[0].Object.SetActive(current >= 1);
        heartImage[1].Object.SetActive(current < 1);
        if (beat is not { IsRunning: true }) beat = healthImage.Object.Parent!.Transform.PunchScale(new(0.12f, 0.4f, 0), 0.5f, 5);
    }

    /// <summary>Both fingers press in turn, each with its word.</summary>
    public void DoFingerAnim(bool isActive)
    {
        foreach (var id in new[] { RightFinger, LeftFinger, RightRing, LeftRing }) World.Motion.Kill(id);
        leftFinger.Object.SetActive(isActive);
        rightFinger.Object.SetActive(isActive);
        ShowRings(leftRings, false);
        ShowRings(rightRings, false);
        leftFinger.AnchoredPosition = leftHome ??= leftFinger.AnchoredPosition;
        rightFinger.AnchoredPosition = rightHome ??= rightFinger.AnchoredPosition;
        if (!isActive) return;
        Press(rightFinger, 20, rightRings, rightT).Named(RightFinger);
        Press(leftFinger, -20, leftRings, leftT).Delay(3).Named(LeftFinger);
        Ripple(rightRings).Named(RightRing);
        Ripple(leftRings).Named(LeftRing);
    }

    public void ChangeTextOnWBG(string str, bool show)
    {
        wBGText.Content = str;
        if (Keys.TryGetValue(str, out var key)) LongToText(key);
        Bubble.SetActive(show);
    }

    /// <summary>Makes room for a word about the tank.</summary>
    public void AdjustTextHeight()
    {
        wBGText.Rectangle.AnchoredPosition += new Vector2(0, 40);
        tankText.Object.SetActive(true);
    }

    /// <summary>The text in the player's language, if there is one.</summary>
    public void LongToText(int ID)
    {
        if (GameSchemeProxy.Lang.Get(ID) is { Length: > 0 } text) wBGText.Content = text;
    }

    private static void Pulse(Transform what) => what.ScaleTo(1.1f, 0.5f).PingPong();

    private static void ShowRings(Image[] rings, bool show) => rings[0].Object.Parent!.SetActive(show);

    private Tween Press(Rectangle finger, float aside, Image[] rings, string text)
    {
        return this.Sequence()
            .Append(finger.SlideTo(new(aside, -100), 0.5f).Relative())
            .Call(() => Speak(true))
            .Wait(2)
            .Call(() => Speak(false))
            .Append(finger.SlideTo(new(-aside, 100), 0.5f).Relative())
            .Wait(3)
            .Loop();

        void Speak(bool speaks)
        {
            ShowRings(rings, speaks);
            ChangeTextOnWBG(text, speaks);
        }
    }

    private Tween Ripple(Image[] rings) => this.Sequence()
        .Append(rings[0].OpacityTo(1, 0.35f)).Join(rings[2].OpacityTo(1, 0.35f)).Join(rings[1].OpacityTo(0, 0.35f))
        .Append(rings[1].OpacityTo(1, 0.35f)).Join(rings[0].OpacityTo(0, 0.35f)).Join(rings[2].OpacityTo(0, 0.35f))
        .Loop();
}
