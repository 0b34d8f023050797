namespace ZizuVere;

/// <summary>Before the start a hand shows how one rolls snow: round and round. The first touch sends it away, and everybody off.</summary>
public sealed class UIManager : ComponentSingleton<UIManager>
{
    /// <summary>Degrees in a second.</summary>
    private const float Turning = 108;

    public SceneObject buttonClose = null!, buttonReturn = null!;

    /// <summary>The hand, and the middle of its circle.</summary>
    public Transform HandUI = null!, RotatePoint = null!;

    /// <summary>Nobody has touched the screen yet.</summary>
    public bool isFirst { get; private set; } = true;

    /// <summary>The buttons ask for these two.</summary>
    public void ReLoadScene() => GameManagerZizuVere.Instance!.ReLoadScene();

    public void Game_Close() => ZizuVereEnter.Instance.Close();

    /// <summary>It is over: there is nothing to leave or to begin again any more.</summary>
    public void CloseUI()
    {
        buttonClose.SetActive(false);
        buttonReturn.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!isFirst) return;
        if (World.Input.WentDown)
        {
            isFirst = false;
            HandUI.Object.SetActive(false);
            return;
        }

        var middle = RotatePoint.Position;
        HandUI.Position = middle + Vector3.Transform(HandUI.Position - middle, Rotation.FromEuler(0, 0, Turning * Clock.UnscaledDelta));
    }
}

/// <summary>
/// First words of what to do; from the first touch on, an arrow and others hang where one should go. They have done their work when one is there.
/// </summary>
public sealed class NewPlayerGuild : Component
{
    private const float Near = 1, Swing = 0.5f, Room = 1;

    /// <summary>The arrow and the words turn to it.</summary>
    public Transform UICamera = null!;

    public Transform jianTou = null!, FirstText = null!, SecondText = null!, player = null!;

    private Vector3 startPos;

    /// <summary>Up and down, for ever.</summary>
    public void TraDoMove(Transform tra, float dis, float time)
    {
        tra.KillTweens();
        this.Sequence().Append(tra.MoveTo(tra.Position + new Vector3(0, dis, 0), time).Ease(Ease.Linear))
            .Append(tra.MoveTo(startPos, time).Ease(Ease.Linear)).Loop();
    }

    protected override void OnStart()
    {
        startPos = jianTou.Position;
        jianTou.Object.SetActive(false);
        SecondText.Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        jianTou.Rotation = FirstText.Rotation = SecondText.Rotation = UICamera.Rotation;
        if (!jianTou.Object.IsActive)
        {
            if (!World.Input.WentDown) return;
            FirstText.Object.SetActive(false);
            SecondText.Object.SetActive(true);
            jianTou.Object.SetActive(true);
            TraDoMove(jianTou, Swing, Swing);
        }

        // Words are read whole.
        var middle = UICamera.Position.X;
        SecondText.Position = SecondText.Position with { X = Math.Clamp(startPos.X, middle - Room, middle + Room) };
        var way = jianTou.Position - player.Position;
        if (new Vector2(way.X, way.Z).Length() < Near) Object.Destroy();
    }
}
