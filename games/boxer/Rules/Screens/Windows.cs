/*
 * Turns the player's touches into messages before, during and after a fight, and shows what the
 * managers report back. MainWindow sends GameStart and switches the state to Battle; BattleWindow
 * passes touches on as CtrlDown, CtrlDrag and CtrlUp and reacts to TimeUpdate, SkillStart and
 * GameWin; GameOverWindow sends RestartGame. LevelMgr's LogLevel decides which helps, hands and
 * tips a fight shows. Where a window has controls, InitCtrl has to run first, since the other
 * methods use the fields it fills.
 */
namespace RazoRadidEnter;

/// <summary>Before the bell: one may choose a help, and begin. The first fights begin with the first pull.</summary>
public sealed class MainWindow : BaseWindowWrapper<MainWindow>
{
    /// <summary>
    /// The LogLevel from which helps are offered: in fights 1 and 2 a touch on the open area
    /// begins, from 3 on the button does.
    /// </summary>
    private const int FirstHelp = 3;

    /// <summary>
    /// Paired by position with the cards below Root/boosts/Upgrade, so both must keep the same
    /// order. A fourth card without a fourth kind here would index past the end and throw.
    /// </summary>
    private static readonly BonusType[] Kinds = [BonusType.Invulnerability, BonusType.IncreasingGloves, BonusType.RandomWeapon];

    private readonly List<BonusItemView> cards = [];
    private Button btnStart = null!;
    private PointerListeners anywhere = null!;

    protected override void InitCtrl()
    {
        btnStart = Util.GetChildControl<Button>(Object, "Root/btnStart")!;
        anywhere = Util.GetChildControl<PointerListeners>(Object, "Root/anywhere")!;
        // The count of cards made so far is the index of the next kind: the first card gets
        // Kinds[0], the second Kinds[1].
        foreach (var card in Transform.Find("Root/boosts/Upgrade")!) cards.Add(new(card.Object, Kinds[cards.Count]));
    }

    protected override void OnPreOpen()
    {
        // Exactly one of the two ways to begin is active, so a touch beside the cards cannot start
        // a fight while helps are on offer.
        var hasHelp = LevelMgr.Instance.LogLevel >= FirstHelp;
        btnStart.Object.SetActive(hasHelp);
        anywhere.Object.SetActive(!hasHelp);
        Transform.Find("Root/boosts")!.Object.SetActive(hasHelp);
        foreach (var card in cards) card.SetData();
    }

    protected override void OnClose()
    {
        foreach (var card in cards) card.ClearData();
        base.OnClose();
    }

    protected override void InitMsg()
    {
        btnStart.Clicked.Add(OnBtnStartClick);
        Util.AddListener(anywhere, PointerEventKind.Down, OnFirstTouch);
        Hear(SendType.BeforeBattleBonus, _ =>
        {
            foreach (var card in cards) card.HideChoose();
        });
    }

    protected override void ClearMsg()
    {
        // Named methods are used for these two handlers because removal has to name the same
        // handler that InitMsg added; a lambda written anew here would not be equal to it.
        btnStart.Clicked.Remove(OnBtnStartClick);
        Util.RemoveListener(anywhere, PointerEventKind.Down, OnFirstTouch);
        base.ClearMsg();
    }

    /// <summary>The finger that begins the fight goes on pulling.</summary>
    private void OnFirstTouch(PointerEvent pointer)
    {
        // The fight has to be started first: TakeOver uses imgCtrl, which is null until
        // BattleWindow has run its InitCtrl.
        OnBtnStartClick();
        BattleWindow.Instance.TakeOver(pointer);
    }

    private void OnBtnStartClick()
    {
        Send.SendMsg(SendType.GameStart);
        GameStateMgr.Instance.SwitchState(GameState.Battle);
    }
}

/// <summary>During a fight: the room to draw in, the clock, and what the fight has brought in the end.</summary>
public sealed class BattleWindow : BaseWindowWrapper<BattleWindow>
{
    /// <summary>In which fight a hand shows what.</summary>
    private static readonly (int Fight, string Hand)[] Lessons = [(1, Pull), (3, nameof(DrawType.Circle)), (8, nameof(DrawType.Triangle))];

    /// <summary>What else one must know, from the bell on.</summary>
    private static readonly (int Fight, string Text)[] Tips =
    [
        (3, "Draw a circle: he whirls round"), (4, "Bright ring? Draw another one"), (5, "Shields stop gloves, not circles"), (6, "Step on the buttons"),
        (8, "Draw a triangle: he shakes them"),
    ];

    /// <summary>
    /// Both the name of the child below Root and the mark by which OnUpdate knows this lesson; the
    /// other hands are called like their DrawType.
    /// </summary>
    private const string Pull = "Pull";
    private const float ModestHand = 0.3f, TipTime = 7;

    private PointerListeners imgCtrl = null!;
    private Text txtTime = null!;
    private AnimText txtGold = null!;
    private SceneObject Effect_Win = null!;
    /// <summary>
    /// The lesson on show, or null when this fight has none or the player has done it.
    /// </summary>
    private SceneObject? hand;

    /// <summary>Something else was touched, but the pull belongs here.</summary>
    public void TakeOver(PointerEvent pointer)
    {
        // The pointer went down on another object, so it is handed to imgCtrl as pressed and
        // dragged. The Down event itself is already spent, which is why OnDown is called by hand.
        pointer.Pressed = pointer.Dragged = imgCtrl.Object;
        OnDown(pointer);
    }

    protected override void InitCtrl()
    {
        imgCtrl = Util.GetChildControl<PointerListeners>(Object, "Root/imgCtrl")!;
        txtTime = Util.GetChildControl<Text>(Object, "Root/time/txtTime")!;
        Effect_Win = Transform.Find("Root/Effect_Win")!.Object;
        txtGold = Effect_Win.GetBelow<AnimText>(true)!;
        txtGold.SetHeadStr("+");
    }

    protected override void OnPreOpen()
    {
        Effect_Win.SetActive(false);
        foreach (var (fight, name) in Lessons)
        {
            var shown = Transform.Find($"Root/{name}")!.Object;
            // A hand needs both its own fight and a player who has not drawn its shape yet, so
            // whoever repeats fight 3 after drawing a circle sees none.
            shown.SetActive(fight == LevelMgr.Instance.LogLevel && !PlayerMgr.HasDrawn(name));
            if (shown.IsSelfActive) hand = shown;
        }

        var tip = Transform.Find("Root/tip")!.Object;
        // Without a match Find gives a default tuple whose Text is null. Fight 2 has no entry, so
        // its tip stays hidden and its text is emptied.
        var text = Array.Find(Tips, known => known.Fight == LevelMgr.Instance.LogLevel).Text;
        tip.SetActive(text is not null);
        Util.GetChildControl<Text>(tip, "txtTip")!.Content = text ?? "";
        tip.Get<CanvasGroup>()!.OpacityTo(0, 0.4f).Delay(TipTime);
    }

    protected override void InitMsg()
    {
        Util.AddListener(imgCtrl, PointerEventKind.Down, OnDown);
        Util.AddListener(imgCtrl, PointerEventKind.Drag, OnDrag);
        Util.AddListener(imgCtrl, PointerEventKind.Up, OnUp);
        Hear(SendType.TimeUpdate, _ => txtTime.Content = ToolMgr.Instance.GetTimeDesc(TimeMgr.Instance.FightTime, true));
        Hear(SendType.SkillStart, _ => OnSkillStart());
        Hear(SendType.GameWin, _ => OnGameWin());
    }

    protected override void ClearMsg()
    {
        Util.RemoveListener(imgCtrl, PointerEventKind.Down, OnDown);
        Util.RemoveListener(imgCtrl, PointerEventKind.Drag, OnDrag);
        Util.RemoveListener(imgCtrl, PointerEventKind.Up, OnUp);
        base.ClearMsg();
    }

    protected override void OnUpdate()
    {
        // Pulling is no skill, so this lesson ends when the player moves; the drawn ones end in
        // OnSkillStart.
        if (hand != null && hand.Name == Pull && PlayerMgr.Instance.IsPlayerMove) HideHand();
    }

    protected override void OnClose()
    {
        Send.SendMsg(SendType.HideLine);
        base.OnClose();
    }

    private static void OnDrag(PointerEvent pointer) => Send.SendMsg(SendType.CtrlDrag, pointer);

    private void OnDown(PointerEvent pointer)
    {
        Send.SendMsg(SendType.CtrlDown, pointer);
        LetShine(ModestHand);
    }

    private void OnUp(PointerEvent pointer)
    {
        Send.SendMsg(SendType.CtrlUp, pointer);
        LetShine(1);
    }

    /// <summary>The hand steps back while somebody draws.</summary>
    private void LetShine(float share)
    {
        if (hand != null) hand.Get<CanvasGroup>()!.OpacityTo(share, 0.15f);
    }

    private void OnSkillStart()
    {
        // Another skill than the one being taught leaves the hand where it is.
        if (hand != null && PlayerMgr.HasDrawn(hand.Name)) HideHand();
    }

    /// <summary>The player has done what it shows.</summary>
    private void HideHand()
    {
        if (hand != null) hand.SetActive(false);
        hand = null;
    }

    private void OnGameWin()
    {
        // A lesson that was not followed must not stay over the victory.
        HideHand();
        Send.SendMsg(SendType.HideLine);
        Effect_Win.SetActive(true);
        // Starts from scale zero, so that the tween to 1 lets it pop up; the confetti waits for
        // the tween's end.
        Effect_Win.Transform.LocalScale = default;
        Effect_Win.Transform.ScaleTo(1, 0.35f).Ease(Ease.BackOut).RealTime()
            .OnDone(() => ParticleMgr.Instance.CreateParticle(ParticleType.Effect_Win, Vector2.Zero, (Rectangle)Effect_Win.Transform));
        // The final target is what CurrencyMgr has added up: two ordinary enemies and a boss make
        // 50 + 50 + 250 = 350, shown behind the plus sign set in InitCtrl.
        txtGold.SetTarget(0);
        txtGold.SetTarget(CurrencyMgr.Instance.Earned);
        ParticleMgr.Instance.CreateParticle(ParticleType.Effect_Win, PlayerMgr.Instance.ItemView!.BodyTR.Position);
        SoundMgr.Instance.PlaySound("cheer large");
    }
}

/// <summary>While another scene comes.</summary>
public sealed class LoadingWindow : BaseWindowWrapper<LoadingWindow>;

/// <summary>Says how a fight ended, and offers another one.</summary>
public sealed class GameOverWindow : BaseWindowWrapper<GameOverWindow>
{
    private Button btnNext = null!;

    /// <summary>
    /// Needs btnNext, so it may be called only after InitCtrl. Only words and face depend on the
    /// result; the button sends the same RestartGame either way.
    /// </summary>
    public void SetData(bool isSuccess)
    {
        Util.GetChildControl<Text>(Object, "Root/title/txtDes")!.Content = isSuccess ? "YOU WIN!" : "YOU FAILED!";
        btnNext.Object.GetBelow<Text>(true)!.Content = isSuccess ? "Next" : "Restart";
        ToolMgr.Instance.SetSprite(Util.GetChildControl<Image>(Object, "Root/imgFace"), isSuccess ? "Success" : "Lose", "UI");
    }

    protected override void InitCtrl() => btnNext = Util.GetChildControl<Button>(Object, "Root/btnNext")!;

    protected override void InitMsg() => btnNext.Clicked.Add(OnBtnNextClick);

    protected override void ClearMsg()
    {
        btnNext.Clicked.Remove(OnBtnNextClick);
        base.ClearMsg();
    }

    private static void OnBtnNextClick() => Send.SendMsg(SendType.RestartGame);
}
