namespace InkCarts;

/// <summary>What lies on the screen: the ink, the rival over the edge of the sheet, the button that begins the fight, and hints.</summary>
public sealed class UIManager : Component
{
    private const float Pulse = 0.5f, Wide = 200, ToSide = 0.6f, Across = 1.2f;

    public Camera? UICamera;
    public Button startButton = null!;
    public GoalBar inkImg = null!;

    /// <summary>The camera that shows the rival.</summary>
    public SceneObject EnemyImg = null!;

    /// <summary>A hand, a ring on the button below it, and how one steers.</summary>
    public Graphic GuideF = null!, GuideC = null!;
    public SceneObject GuideT = null!;
    public Text goal = null!;

    private Vector3 buttonOscale, fvec;

    public static UIManager? _uiManager => Only<UIManager>.Instance;

    public void ShowStartButton()
    {
        if (startButton.Object.IsSelfActive) return;
        foreach (var shown in new Component[] { startButton, GuideF, GuideC }) shown.Object.SetActive(true);
        GuideC.Transform.LocalScale = Vector3.One;
        Beat(GuideC.Transform, new(0.8f));
        Beat(GuideF.Transform, GuideF.Transform.LocalScale * 1.1f);
        Beat(startButton.Transform, buttonOscale * 1.1f);
        GameSigns.HideHint(World, forGood: true);

        static void Beat(Transform target, Vector3 to) => target.ScaleTo(to, Pulse).Ease(Ease.Linear).PingPong();
    }

    /// <summary>The sheet is rolled up; now one steers.</summary>
    public void HideBackground()
    {
        EnemyImg.SetActive(false);
        inkImg.Object.SetActive(false);
        foreach (var shown in new Component[] { GuideC, GuideF, startButton }) shown.Transform.KillTweens();
        GuideC.Object.SetActive(false);
        startButton.Object.SetActive(false);
        GuideF.Object.SetActive(true);
        GuideT.SetActive(true);
        goal.Content = "Knock him off";
        var hand = GuideF.Transform;
        hand.LocalPosition = fvec;
        hand.LocalMoveXTo(fvec.X - Wide, ToSide).Ease(Ease.Linear).OnDone(() => hand.LocalMoveXTo(fvec.X + Wide, Across).Ease(Ease.Linear).PingPong());
    }

    public void HideGuild()
    {
        GuideF.Transform.KillTweens();
        GuideF.Object.SetActive(false);
        GuideT.SetActive(false);
    }

    /// <summary>Whether the screen is a large one.</summary>
    public bool IsPad()
    {
        const float Inches = 7;
        var device = World.Device;
        return device.Model.Trim().StartsWith("ipa", StringComparison.OrdinalIgnoreCase) || device.ScreenSize.Length() / device.DotsPerInch >= Inches;
    }

    public void ChangeInkFillAmount(float value) => inkImg.Value = value;

    protected override void OnCreate() => Only<UIManager>.Instance = this;

    protected override void OnStart()
    {
        buttonOscale = startButton.Transform.LocalScale;
        fvec = GuideF.Transform.LocalPosition;
        startButton.Clicked.Add(() =>
        {
            if (GameManager._gameManager!.isCreatBall != 0) return;
            AudioManager.instance!.PlayAudio(AudioType.click, false);
            GameManager._gameManager.GameStart();
        });
    }
}

/// <summary>A hand that shows again and again what to draw, until one draws.</summary>
public sealed class Level1Guide : Component
{
    private const float Lap = 5;

    public List<Transform> targetArr = [];

    /// <summary>It goes from one to the next, over the sheet.</summary>
    public Transform hand = null!;

    public SceneObject guideLine = null!;

    public void HideGuide()
    {
        DrawLineManager._drawLineManager!.OnStartDraw -= HideGuide;
        hand.Object.SetActive(false);
        guideLine.SetActive(false);
    }

    protected override void OnStart()
    {
        DrawLineManager._drawLineManager!.OnStartDraw += HideGuide;
        var lap = this.Sequence();
        hand.Position = targetArr[0].Position;
        for (var i = 1; i < targetArr.Count; i++) lap.Append(hand.MoveTo(targetArr[i].Position, Lap / targetArr.Count).Ease(Ease.SineInOut));
        lap.Wait(0.6f).Loop();
    }
}

public enum AudioType
{
    /// <summary>A line has touched a part.</summary>
    bo,

    /// <summary>Beads pop up.</summary>
    buble,
    click,
    engine,
    crash,
    kill,
    waterfall,
    Fallin,
    Lose,
    Win,
    draw,
    gear,
    geardie1,
    geardie2,
}

/// <summary>One source for each sound of the game.</summary>
public sealed class AudioManager : Component
{
    /// <summary>In the order of <see cref="AudioType"/>, and the song behind them.</summary>
    public List<SoundSource> audioSources = [];

    public static AudioManager? instance => Only<AudioManager>.Instance;

    public void PlayAudio(AudioType type, bool isloop)
    {
        var source = audioSources[(int)type];
        source.Loops |= isloop;
        source.Play();
    }

    public void StopAudio(AudioType type) => audioSources[(int)type].Stop();

    protected override void OnCreate() => Only<AudioManager>.Instance = this;

    protected override void OnStart()
    {
        foreach (var source in audioSources) source.Volume = InkCartsEnter.bgmVolume;
    }
}
