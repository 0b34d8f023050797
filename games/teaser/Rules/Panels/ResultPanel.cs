/*
 * Shows the score of a solved level, pays its coins once per showing and offers the ways on. Show
 * resets the state of the last result, starts listening for the end of the top bar's move, opens
 * that bar and brings the body in. Both reward buttons end in Reward, the advert one by way of
 * WatchAdvert and GetDouble. Reward credits the money at once and starts the coin flight, while
 * FlyAniCallBack works off Game.flyingMoney as coins arrive. Hide takes back the listener, waiting
 * calls, purchase callbacks and the bar.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.KESH;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;
using StaticPool = KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite.StaticPool;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>The question is solved: coins, and the ways on.</summary>
public sealed class ResultPanel : TeaserPanel
{
    /// <summary>
    /// Both the number of coins sent flying and the divisor of the reward, so the shares in
    /// FlyAniCallBack add up only while the two agree.
    /// </summary>
    private const int Coins = 10;
    private const float PlainSpeed = 1200, DoubleSpeed = 2000, GetAfter = 2, CountSeconds = 1;
    /// <summary>
    /// Keys into GlobalConfigStatic: the first row holds the reward in coins, the second the advert
    /// factor in ten-thousandths.
    /// </summary>
    private const int RewardRow = 5, FactorRow = 2;

    /// <summary>Who answers quickly is very clever.</summary>
    private const int CleverestIQ = 180, SlowestIQ = 90;

    /// <summary>What each coin is worth. What is over comes with the last one.</summary>
    private int AimMoney, rest, left;
    /// <summary>
    /// Seconds since Show, counted only until it passes CountSeconds.
    /// </summary>
    private float timer;
    /// <summary>
    /// Set by the first Reward and cleared only by Show, so a late advert callback can't pay a
    /// second time.
    /// </summary>
    private bool isRewarded;

    /// <summary>What the counter rises to.</summary>
    public double IQ { get; private set; }

    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        // Registered before the bar is opened, so that the end of its move isn't missed. Hide must
        // remove it again, as each Show adds one.
        Bus.Instance.AddListener(EventDefine.TOPBAR_MOVE_END, ReFreshMoneyPos);
        Panels.OpenImmediately<TopBarPanel>(UIDefine.TopBarPanel, UILayer.top);
        // One point is lost per unit of time cost, down to the floor: a cost of 30 gives 150, a
        // cost of 200 gives 90 and not -20.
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
        timer = 0;
        isRewarded = false;
        // Reward closes both buttons, so they must be opened again when the panel is shown for
        // another result.
        SetRewardable(true);
        Enter(EnterCallBack);
        ShowBanner(GameDataMgr.AD_Banner05);
    }

    public override void Hide(object? info)
    {
        Bus.Instance.RemoveListener(EventDefine.TOPBAR_MOVE_END, ReFreshMoneyPos);
        // Drops a ShowBtnGet that is still waiting, which could otherwise bring up the button too
        // early on the next result.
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
                SetRewardable(!isRewarded);
                break;
            case "Btn_RemoveADS":
                // Closed while the purchase runs. DidPurchaseCancel opens it again, so the
                // callbacks are bound before the purchase starts.
                SetUsable(name, false);
                PurchaseCenter.Instance.SetOtherInfo(PurchaseConst.SKU_TYPE, SkuType.SUBS);
                PurchaseCenter.Instance.BindCallBack(Game.DidPurchaseFinish, DidPurchaseCancel);
                PurchaseCenter.Instance.StartPurchase(GamekeyU.getSubsProductId());
                break;
            case "Btn_Next":
                // Moves the level on before NextLevel hides this panel and sends START_NEXT_LEVEL,
                // so listeners run after the change.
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
                // Only this way home counts towards a paced advert; Btn_Com goes home without it.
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

    /// <summary>Coins fly to where they are counted.</summary>
    public void ReFreshMoneyPos()
    {
        // Moves the target to the money picture in world space. Reward reads its local position
        // later, so this has to happen before the coins set off; without a top bar the target
        // stays where it is.
        if (Panels.GetPanel<TopBarPanel>(UIDefine.TopBarPanel) is { } bar) Transform.FindDeep("Target01")!.Position = bar.Img_Money.Transform.Position;
    }

    public void GetDouble(Error? error)
    {
        // A null error means the advert was seen; after a failure nothing is paid and isRewarded
        // stays false.
        if (error is null) Reward(true);
    }

    /// <summary>A coin has arrived.</summary>
    public void FlyAniCallBack(int index)
    {
        // The last coin also carries the remainder. For a sum of 57, nine coins take off 5 each
        // and the tenth takes 12. The floor of 0 keeps the amount in flight from turning negative.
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

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Tested before the time is added, so the frame that passes one second still writes, and
        // Math.Min makes that last text the full IQ.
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
        // Multiplied as long, since the product can exceed int before the division. A factor of
        // 20000 turns 50 coins into 100; a missing row counts as 0 and pays nothing.
        if (isAdvert) sum = (int)((long)sum * (numbers.GetByKey(FactorRow)?.Param1 ?? 0) / 10000);
        AimMoney = sum / Coins;
        rest = sum % Coins;
        left = Coins;
        Saved.Money += sum;
        // Raised by the whole sum here and lowered share by share in FlyAniCallBack.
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
