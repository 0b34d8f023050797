namespace RazoRadidEnter;

/// <summary>Before the bell: one may choose a help, and begin.</summary>
public sealed class MainWindow : BaseWindow
{
    private static readonly BonusType[] Kinds = [BonusType.Invulnerability, BonusType.IncreasingGloves, BonusType.RandomWeapon];

    private readonly List<BonusItemView> cards = [];

    protected override void OnCreate()
    {
        Child<Button>("btnStart").Clicked.Add(OnBtnStartClick);
        foreach (var card in Transform.Find("Upgrade")!) cards.Add(new(card.Object, Kinds[cards.Count]));
    }

    protected override void OnPreOpen()
    {
        foreach (var card in cards) card.SetData();
    }

    protected override void InitMsg() => Hear(SendType.BeforeBattleBonus, _ =>
    {
        foreach (var card in cards) card.HideChoose();
    });

    private void OnBtnStartClick()
    {
        if (GameStateMgr.Instance.curState != GameState.Main) return;
        Send.SendMsg(SendType.GameStart);
        GameStateMgr.Instance.SwitchState(GameState.Battle);
    }
}

public enum BonusState
{
    None,
    Use,

    /// <summary>Another one was chosen.</summary>
    NotUse,
}

/// <summary>A card with a help for the coming fight.</summary>
public sealed class BonusItemView
{
    private readonly Button btnAD;
    private readonly SceneObject activeGO;

    public BonusItemView(SceneObject card, BonusType type)
    {
        (ItemGO, CurBonusType, btnAD, activeGO) = (card, type, card.Get<Button>()!, card.Transform.Find("iconActive")!.Object);
        btnAD.Clicked.Add(ShowReward);
    }

    public SceneObject ItemGO { get; }

    public BonusType CurBonusType { get; }

    public BonusState State { get; private set; }

    /// <summary>Offers it again.</summary>
    public void SetData() => Show(BonusState.None);

    public void HideChoose()
    {
        if (State == BonusState.None) Show(BonusState.NotUse);
    }

    public void ShowReward()
    {
        if (State != BonusState.None) return;
        Show(BonusState.Use);
        ItemGO.Transform.PunchScale(new(0.12f), 0.3f);
        SoundMgr.Instance.PlaySound("power up");
        Send.SendMsg(SendType.BeforeBattleBonus, CurBonusType);
    }

    private void Show(BonusState state)
    {
        State = state;
        activeGO.SetActive(state == BonusState.Use);
        btnAD.IsInteractive = state != BonusState.NotUse;
    }
}

/// <summary>During a fight: the room to draw in, and arrows to those who cannot be seen.</summary>
public sealed class BattleWindow : BaseWindow
{
    private SceneObject hand = null!;

    protected override void OnCreate()
    {
        hand = Transform.Find("Hand")!.Object;
        var area = Child<PointerListeners>("imgCtrl");
        area.On(PointerEventKind.Down).Add(pointer => Send.SendMsg(SendType.CtrlDown, pointer));
        area.On(PointerEventKind.Drag).Add(pointer => Send.SendMsg(SendType.CtrlDrag, pointer));
        area.On(PointerEventKind.Up).Add(pointer => Send.SendMsg(SendType.CtrlUp, pointer));
    }

    protected override void OnPreOpen() => hand.SetActive(LevelMgr.Instance.LogLevel == 1);

    protected override void OnUpdate()
    {
        if (hand.IsSelfActive && PlayerMgr.Instance.IsPlayerMove) hand.SetActive(false);
    }

    protected override void InitMsg() => Hear(SendType.GameWin, _ =>
    {
        var place = PlayerMgr.Instance.ItemView!.BodyTR.Position;
        ParticleMgr.Instance.CreateParticle(ParticleType.Effect_Win, place);
        SoundMgr.Instance.PlaySound("cheer large");
    });

    protected override void OnClose()
    {
        Send.SendMsg(SendType.HideLine);
        base.OnClose();
    }
}

public sealed class LoadingWindow : BaseWindow;

/// <summary>Says how a fight ended, and offers another one.</summary>
public sealed class GameOverWindow : BaseWindow
{
    public void SetData(bool isSuccess)
    {
        Child<Text>("txtDes").Content = isSuccess ? "YOU WIN!" : "YOU FAILED!";
        Transform.Find("btnNext")!.Object.GetBelow<Text>(true)!.Content = isSuccess ? "Next" : "Restart";
    }

    protected override void OnCreate() => Child<Button>("btnNext").Clicked.Add(() => Send.SendMsg(SendType.RestartGame));
}

/// <summary>Shows an arrow at the edge for each opponent who is out of sight.</summary>
public sealed class DirProxy : Component
{
    private const float Margin = 50;

    /// <summary>What is copied for each.</summary>
    public SceneObject dir = null!;

    private readonly List<SceneObject> itemProxyList = [];

    /// <summary>How far from the middle an arrow lies that points there, on a screen of some half size.</summary>
    public static float DistanceAt(float angle, float wide, float heigh)
    {
        var a = MathF.Abs(angle);
        if (a is 0 or >= 180) return heigh;
        return MathF.Abs(a switch
        {
            <= 30 => heigh / Sin(90 - a),
            <= 90 => wide / Sin(a),
            <= 150 => wide / Sin(180 - a),
            _ => heigh / Sin(a - 90),
        });

        static float Sin(float degrees) => MathF.Sin(degrees * MathF.PI / 180);
    }

    protected override void OnEnable()
    {
        Send.RegisterMsg(SendType.ShowNearEnemy, OnShowNearEnemy);
        Send.RegisterMsg(SendType.HideNearEnemy, OnHideNearEnemy);
    }

    protected override void OnDisable()
    {
        Send.UnregisterMsg(SendType.ShowNearEnemy, OnShowNearEnemy);
        Send.UnregisterMsg(SendType.HideNearEnemy, OnHideNearEnemy);
    }

    private void OnShowNearEnemy(object[] values)
    {
        var angles = (List<float>)values[0];
        var area = ((Rectangle)Transform).Area.Size / 2 - new Vector2(Margin);
        for (var i = 0; i < Math.Max(angles.Count, itemProxyList.Count); i++)
        {
            if (i == itemProxyList.Count) itemProxyList.Add(World.Instantiate(dir, Transform));
            var arrow = itemProxyList[i];
            arrow.SetActive(i < angles.Count);
            if (i >= angles.Count) continue;
            arrow.Transform.LocalEuler = new(0, 0, angles[i]);
            ((Rectangle)arrow.Transform[0]).AnchoredPosition = new(0, DistanceAt(angles[i], area.X, area.Y));
        }
    }

    private void OnHideNearEnemy(object[] values)
    {
        foreach (var arrow in itemProxyList) arrow.SetActive(false);
    }
}
