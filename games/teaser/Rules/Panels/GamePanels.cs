/*
 * Carries the player from the loading screen through a question to its reward. LoadingPanel counts
 * finished loads in stages, then sets up the managers and raises RES_LOADED. GamePanel lies over
 * the running question, hears from the event bus when a level is passed or a hint closed, and
 * opens ResultPanel after a skipped level. ResultPanel books the coins in Saved at once and lets
 * them arrive in the bar one by one by way of Game.flyingMoney. InitComponents has to run before
 * Show, as Show writes to the parts that were collected there.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.KESH;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using StaticPool = KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite.StaticPool;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Loads pictures, then sounds, then the list of levels, and lets the game begin.</summary>
public sealed class LoadingPanel : TeaserPanel
{
    /// <summary>
    /// Above the 31/32 (0.96875) that is reached when all sounds are in, so only the final step of
    /// loading brings realProcess past it.
    /// </summary>
    private const float Enough = 0.99f;

    private static readonly string[] resTexture =
    [
        "img_q_02", "img_q_03", "Tex_Blue", "Tex_Gray", "Tex_Yellow", "Heart", "Img_Pow", "help05", "help17", "help22", "help25", "help40", "help41", "help42",
        "help43",
        "help44", "help50", "help53", "SignInSleep", "SignInAwake",
    ];

    private static readonly string[] resSound = ["Click", "Coins", "Endlihua", "Failure", "Success01", "Success02", "Success03", "Success04", "Success05",
        "Tips", "win"];

    /// <summary>
    /// 20 pictures, 11 sounds and 1 for the tables and the level panel make 32. That 1 keeps the
    /// bar short of full until those have come too.
    /// </summary>
    private static readonly int total = resTexture.Length + resSound.Length + 1;

    private int completeCount;
    private Slider process = null!;
    private Vector3 initPos, targetPos;
    /// <summary>
    /// LoadComplete is called from the last loading callback and from OnUpdate; this lets it do its
    /// work once.
    /// </summary>
    private bool isComplete;

    /// <summary>0 to 1. The bar follows.</summary>
    public float realProcess { get; private set; }

    public override void InitComponents()
    {
        FindComponent<Slider>();
        Collect();
        process = GetUIComponent<Slider>("Process")!;
        (initPos, targetPos) = (GetUIComponent<Image>("Img_Icon")!.Transform.LocalPosition, Transform.FindDeep("IconTarget")!.LocalPosition);
    }

    public override void Show(object? info)
    {
        AnalysisCenter.Instance.OnFirstEnterLoading();
        foreach (var name in resTexture) Pool.Instance.LoadResAsync<Texture>("Texture/", name, OnTexCompleted);
    }

    public override void Hide(object? info) => AnalysisCenter.Instance.OnFirstEnterMain();

    /// <summary>
    /// The bar is blended towards realProcess, which moves in jumps, so it glides where the true
    /// value leaps. Number and icon follow the blended value.
    /// </summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        process.Value = Maths.Blend(process.Value, realProcess, Clock.Share(6));
        Write("Txt_Precent", $"{MathF.Round(process.Value * 100)}%");
        GetUIComponent<Image>("Img_Icon")!.Transform.LocalPosition = Vector3.Lerp(initPos, targetPos, process.Value);
        if (process.Value >= Enough && realProcess >= Enough) LoadComplete();
    }

    private void OnTexCompleted()
    {
        // All pictures but the last stop here, so realProcess stays 0 until the 20th and then
        // leaps to 20/32 = 0.625. Only then are the sounds asked for.
        if (++completeCount < resTexture.Length) return;
        realProcess = completeCount / (float)total;
        foreach (var name in resSound) Pool.Instance.LoadResAsync<Sound>("Audio/", name, OnSoundCompleted);
    }

    /// <summary>The tables of levels and texts are needed from here on.</summary>
    private void OnSoundCompleted()
    {
        realProcess = ++completeCount / (float)total;
        // The last sound but one gives 30 and stops here; the last gives 31 and goes on, so the
        // tables are awaited once.
        if (completeCount < total - 1) return;
        StaticPool.Get<LevelStatic>().WhenLoaded(() => StaticPool.Get<I18nStatic>().WhenLoaded(() =>
        {
            LevelConfig.Instance.Init();
            Panels.LoadAsync<LevelPanel>(UIDefine.LevelPanel, UILayer.mid, _ =>
            {
                (completeCount, realProcess) = (total, 1);
                LoadComplete();
            });
        }));
    }

    private void LoadComplete()
    {
        if (isComplete) return;
        isComplete = true;
        // The managers are set up before RES_LOADED goes out, so that its listeners find them
        // ready.
        Panels.Init();
        ParticleMgr.Instance.Init();
        LevelMgr.Instance.Init();
        Bus.Instance.TriggerEvent(EventDefine.RES_LOADED);
        Panels.Close(UIDefine.LoadingPanel);
    }
}

/// <summary>Stands over a running question: the way back, its number, and a hint for a bulb.</summary>
public sealed class GamePanel : TeaserPanel
{
    /// <summary>
    /// ReFresh reads this to keep the hint button and the bulbs hidden while a hint is open. Hide
    /// clears it, so the next showing begins without a hint.
    /// </summary>
    private bool isShowHint;

    /// <summary>Questions switch it off while they judge.</summary>
    public static void Use(bool isUsed)
    {
        // A question may call this when there is no UI or no such panel; then nothing happens.
        if (UIManager.Existing?.GetPanel<GamePanel>(UIDefine.GamePanel) is { } panel) panel.Enabled = isUsed;
    }

    public override void InitComponents() => Collect();

    public override void Open(object? info)
    {
        var bus = Bus.Instance;
        bus.AddListener(EventDefine.UPDATE_TITLE, OnUpdateTitle);
        bus.AddListener(EventDefine.LEVEL_PASSED, OnLevelPassed);
        bus.AddListener(EventDefine.OPEN_RESULT_PANEL, OnOpenResultPanel);
        bus.AddListener(EventDefine.HIDE_Hint, HideTxtHint);
        base.Open(info);
    }

    public override void Show(object? info)
    {
        Enabled = true;
        Panels.Hide(UIDefine.TopBarPanel);
        OnUpdateTitle();
        SetShown("PL_Hint", isShowHint);
        ReFresh();
        ShowBanner(GameDataMgr.AD_Banner04);
        SetShown("Img_Ad_Load", false);
        SetShown("Img_Ad_Load1", false);
    }

    public override void Hide(object? info) => isShowHint = false;

    /// <summary>
    /// With 2 bulbs and no hint open both button and count are seen, with 0 only the button, and
    /// while a hint is open neither.
    /// </summary>
    public override void ReFresh()
    {
        SetShown("Btn_Hint", !isShowHint);
        SetUsable("Btn_Hint", true);
        SetShown("Btn_Skip", false);
        SetShown("Img_ADS", false);
        Write("Txt_Bulb", $"{Saved.Bulb}");
        // Without bulbs hints are free: a 0 would only put people off.
        SetShown("Bulbs", !isShowHint && Saved.Bulb > 0);
    }

    public override void OnButtonClick(string name)
    {
        // After a pass, or while a question judges, taps are dropped before anything else happens.
        if (!Enabled) return;
        Click();
        switch (name)
        {
            case "Btn_Return":
                Bus.Instance.TriggerEvent(EventDefine.CANCEL_LEVEL);
                LevelMgr.Instance.CloseCur();
                PuzzlewickEnter.Instance.Close();
                break;
            case "Btn_Menu":
                Bus.Instance.TriggerEvent(EventDefine.CANCEL_LEVEL);
                Game.HideTitle();
                LevelMgr.Instance.CloseCur();
                Panels.Hide(UIDefine.GamePanel);
                Panels.OpenSafe<MainPanel>(UIDefine.MainPanel, UILayer.mid);
                break;
            case "Btn_Hint":
                ShowHint();
                break;
            case "Btn_Skip":
                WatchAdvert("Btn_Skip", SkipLevel);
                break;
        }
    }

    public void OnUpdateTitle() => Write("Txt_Title", $"{Word("Quiz")} {Saved.LevelIndex}");

    /// <summary>
    /// Blocks the buttons between the right answer and the result; OnOpenResultPanel gives them
    /// back.
    /// </summary>
    public void OnLevelPassed() => Enabled = false;

    public void OnOpenResultPanel() => Enabled = true;

    public void HideTxtHint()
    {
        isShowHint = false;
        SetShown("PL_Hint", false);
        ReFresh();
    }

    /// <summary>
    /// On an error the level simply goes on. Otherwise it is passed first, and title and question
    /// are cleared away before the result opens.
    /// </summary>
    public void SkipLevel(Error? error)
    {
        if (error is not null) return;
        GameMgr.Pass();
        Game.HideTitle();
        LevelMgr.Instance.CloseCur();
        Panels.Hide(UIDefine.GamePanel);
        Panels.OpenSafe<ResultPanel>(UIDefine.ResultPanel, UILayer.mid);
        AnalysisCenter.Instance.OnLevelSkip(Saved.LevelIndex, Game.GetTimeCost());
    }

    public void GetBulb(Error? error)
    {
        if (error is null) Saved.Bulb++;
        SetShown("Img_Ad_Load1", false);
        Panels.Hide(UIDefine.AdMaskPanel);
        ReFresh();
    }

    /// <summary>Whoever has no bulb left gets it all the same.</summary>
    private void ShowHint()
    {
        if (Saved.LevelInfo is not { } level) return;
        AnalysisCenter.Instance.OnLevelTip(Saved.LevelIndex, Game.GetTimeCost());
        Game.PlaySound(false, "Tips", 1);
        // 3 bulbs become 2, and 0 stays 0, so a free hint never leaves a debt.
        Saved.Bulb = Math.Max(0, Saved.Bulb - 1);
        isShowHint = true;
        ReFresh();
        // Hints of this type are left to whoever listens for SHOW_HINT; the panel's own box is not
        // opened.
        if (level.hintType == HintType.OTHER)
        {
            Bus.Instance.TriggerEvent(EventDefine.SHOW_HINT);
            return;
        }

        // Hint holds the words themselves for STRING, and the name of a picture for the types that
        // remain.
        var isText = level.hintType == HintType.STRING;
        SetShown("PL_Hint", true);
        SetShown("Txt_Hint", isText);
        SetShown("Img_Hint", !isText);
        if (isText) Write("Txt_Hint", level.Hint);
        else ResMgr.Instance.LoadAsync<Texture>("Texture/" + level.Hint, picture =>
        {
            if (picture != null) GetUIComponent<Image>("Img_Hint")!.Sprite = new(picture);
        });
    }
}

/// <summary>Only the hint, with a button to close it.</summary>
public sealed class HintPanel : TeaserPanel
{
    public override void InitComponents() => Collect();

    public override void Show(object? info) => Write("MainText", Saved.LevelInfo?.Hint ?? "");

    public override void OnButtonClick(string name)
    {
        if (name == "Btn_Sure") Panels.Hide(UIDefine.HintPanel);
    }
}

/// <summary>The question is solved: coins, and the ways on.</summary>
public sealed class ResultPanel : TeaserPanel
{
    private const int Coins = 10;
    private const float PlainSpeed = 1200, DoubleSpeed = 2000, GetAfter = 2, CountSeconds = 1;
    /// <summary>
    /// Keys in GlobalConfigStatic: the row of the plain sum, and the row of the advert factor in
    /// ten-thousandths.
    /// </summary>
    private const int RewardRow = 5, FactorRow = 2;

    /// <summary>Who answers quickly is very clever.</summary>
    private const int CleverestIQ = 180, SlowestIQ = 90;

    /// <summary>What each coin is worth. What is over comes with the last one.</summary>
    private int AimMoney, rest, left;
    private float timer;
    private bool isRewarded;

    /// <summary>What the counter rises to.</summary>
    public double IQ { get; private set; }

    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        Panels.OpenImmediately<TopBarPanel>(UIDefine.TopBarPanel, UILayer.top);
        // A time cost of 30 gives 150; from 90 upwards it stays at 90.
        IQ = Math.Max(SlowestIQ, CleverestIQ - Game.GetTimeCost());
        Write("Txt_Next", Word("Next"));
        Write("Txt_Com", Word("Comp"));
        Write("Text_Main", Saved.LevelInfo?.TAG ?? "");
        ParticleMgr.Instance.Play(ParticleDefine.CaiDai, null);
        Game.PlaySound(false, "Endlihua", 0);
        SetShown("PL_ADS", true);
        SetShown("PL_Normal", false);
        SetShown("Btn_Get", false);
        SetShown("Btn_RemoveADS", false);
        SetShown("Img_Ad_Load", false);
        (timer, isRewarded) = (0, false);
        SetRewardable(true);
        Enter(EnterCallBack);
        ShowBanner(GameDataMgr.AD_Banner05);
    }

    /// <summary>
    /// ShowBtnGet may still be waiting when the player leaves early, and a purchase may still hold
    /// a callback into this panel, so both are dropped. Coins in the air are left to
    /// Game.RecoverFly.
    /// </summary>
    public override void Hide(object? info)
    {
        CancelCalls();
        Game.RecoverFly();
        ParticleMgr.Instance.Stop(ParticleDefine.CaiDai);
        PurchaseCenter.Instance.ClearCallBack();
        Panels.Hide(UIDefine.TopBarPanel);
    }

    public override void OnButtonClick(string name)
    {
        Click();
        switch (name)
        {
            case "Btn_Get":
                Reward(false);
                break;
            case "Btn_GetDouble":
                WatchAdvert(name, GetDouble);
                // If the advert has already called back inside WatchAdvert, the reward is given
                // and both buttons stay off. Otherwise they remain usable, so a failed advert does
                // not cost the player the plain reward.
                SetRewardable(!isRewarded);
                break;
            case "Btn_RemoveADS":
                SetUsable(name, false);
                PurchaseCenter.Instance.SetOtherInfo(PurchaseConst.SKU_TYPE, SkuType.SUBS);
                // Bound before the purchase starts, so that even an immediate answer finds its
                // callback. A cancel makes the button usable again.
                PurchaseCenter.Instance.BindCallBack(Game.DidPurchaseFinish, DidPurchaseCancel);
                PurchaseCenter.Instance.StartPurchase(GamekeyU.getSubsProductId());
                break;
            case "Btn_Next":
                LevelMgr.Instance.ContinueNext();
                NextLevel(null);
                break;
            case "Btn_Replay":
                Panels.Hide(UIDefine.ResultPanel);
                LevelMgr.Instance.Open(Saved.LevelIndex);
                Panels.Show(UIDefine.GamePanel);
                if (!Saved.Subs) ShowInterstitial(GameDataMgr.AD_In05);
                break;
            case "Btn_ReturnToHome":
                PaceAdverts();
                ReturnToHome();
                break;
            case "Btn_Com":
                ReturnToHome();
                break;
        }
    }

    /// <summary>The panel has come in; the plain reward follows a little later.</summary>
    public void EnterCallBack() => CallLater(ShowBtnGet, GetAfter);

    public void ShowBtnGet() => SetShown("Btn_Get", true);

    public void GetDouble(Error? error)
    {
        if (error is null) Reward(true);
    }

    /// <summary>A coin has arrived.</summary>
    public void FlyAniCallBack(int index)
    {
        // The last coin also carries the remainder. Of a reward of 25, nine landings take off 2
        // each and the tenth takes 7, so all 25 are released. The top bar shows Saved.Money less
        // flyingMoney and so climbs with each landing.
        Game.flyingMoney = Math.Max(0, Game.flyingMoney - (--left == 0 ? AimMoney + rest : AimMoney));
        Panels.ReFresh(UIDefine.TopBarPanel);
        Bus.Instance.TriggerEvent(EventDefine.MONEY_GET);
    }

    public void NextLevel(Error? error)
    {
        if (error is not null) return;
        Panels.Hide(UIDefine.ResultPanel);
        Bus.Instance.TriggerEvent(EventDefine.START_NEXT_LEVEL);
    }

    public void ReturnToHome()
    {
        Panels.Hide(UIDefine.ResultPanel);
        PuzzlewickEnter.Instance.Finish();
    }

    public void DidPurchaseFinish() => SetShown("Btn_RemoveADS", false);

    public void DidPurchaseCancel() => SetUsable("Btn_RemoveADS", true);

    /// <summary>
    /// The counter climbs until the timer passes 1: an IQ of 150 reads 75 at 0.5. The frame that
    /// passes 1 still writes, and Math.Min makes that last text the full number.
    /// </summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (timer > CountSeconds) return;
        timer += Clock.Delta;
        Write("Txt_IQ", $"IQ:{Math.Round(IQ * Math.Min(1, timer))}");
    }

    /// <summary>Once for each result, whichever way. The coins belong to the player before they fly.</summary>
    private void Reward(bool isAdvert)
    {
        if (isRewarded) return;
        isRewarded = true;
        SetRewardable(false);
        AnalysisCenter.Instance.OnLevelGetReward(Saved.LevelIndex, isAdvert);
        var numbers = StaticPool.Get<GlobalConfigStatic>();
        var sum = numbers.GetByKey(RewardRow)?.Param1 ?? 0;
        // In ten-thousandths: a sum of 50 with a factor of 20000 gives 100. The product is taken
        // as long because it could overflow an int before the division. A missing row counts as 0.
        if (isAdvert) sum = (int)((long)sum * (numbers.GetByKey(FactorRow)?.Param1 ?? 0) / 10000);
        (AimMoney, rest, left) = (sum / Coins, sum % Coins, Coins);
        Saved.Money += sum;
        // The same sum is held back from the bar until FlyAniCallBack releases it.
        Game.flyingMoney += sum;
        var coin = Transform.FindDeep("Img_Icon")!;
        Game.PlaySound(false, "Coins", 1);
        Game.PlayFlyAni(coin.Object, Transform.FindDeep("Target01")!.LocalPosition, Coins, isAdvert ? DoubleSpeed : PlainSpeed, FlyAniCallBack,
            coin.Parent!, Body);
    }

    private void SetRewardable(bool isUsable)
    {
        SetUsable("Btn_Get", isUsable);
        SetUsable("Btn_GetDouble", isUsable);
    }
}
