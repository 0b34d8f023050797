/*
 * Greets the player and leads on to the game, the levels, the gifts, the shop and the settings.
 * Show brings up the top bar, writes the texts anew and decides which red marks are seen;
 * OnButtonClick sends each tap on its way. Other panels are reached through Panels, while the
 * start of a game is only announced on the event bus, for others to act on.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.KESH;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>The home of the game.</summary>
public sealed class MainPanel : SpokenPanel
{
    /// <summary>The cheapest pack of bulbs for coins.</summary>
    private const int CheapestPack = 2;

    public override void RefreshI18n(LanguageType language)
    {
        Write("Text_Start", Word("Start"));
        Write("Text_Quiz", $"{Word("Quiz")} {Saved.LevelIndex}");
    }

    public override void Show(object? info)
    {
        Panels.OpenImmediately<TopBarPanel>(UIDefine.TopBarPanel, UILayer.top);
        Enter();
        // Saved.LevelIndex may have moved on since the last showing, so the texts are written
        // again. The argument is not read, and default will do.
        RefreshI18n(default);
        // 0 means that a gift can be taken now.
        SetShown("Img_Red_Sign", SignInPanel.CheckSignIn() == 0);
        // Money equal to the price is enough for the mark. Without a row for the pack it stays
        // off.
        SetShown("Img_Red_Shop", StaticPool.Get<StoreStatic>().GetByKey(CheapestPack) is { } pack && Saved.Money >= pack.CostCount);
        SetShown("Btn_Ad", false);
        ShowBanner(GameDataMgr.AD_Banner01);
        Saved.SignTipFirstOpenEvent();
    }

    public override void OnButtonClick(string name)
    {
        if (!Enabled) return;
        switch (name)
        {
            case "Btn_Return":
                PuzzlewickEnter.Instance.Close();
                return;
            case "Btn_Start":
                PaceAdverts();
                GameStart(null);
                break;
            case "Btn_Level":
                PaceAdverts();
                ShowLevel(null);
                break;
            case "Btn_SignIn":
                Panels.Hide(UIDefine.MainPanel);
                GoTo<SignInPanel>(UIDefine.SignInPanel);
                break;
            case "Btn_Shop":
                Panels.Hide(UIDefine.MainPanel);
                GoTo<ShopPanel>(UIDefine.ShopPanel);
                break;
            case "Btn_Setting":
                Panels.OpenSafe<SettingPanel>(UIDefine.SettingPanel, UILayer.top);
                break;
            case "Btn_Ad":
                // Off while the purchase runs, so it is not started twice; DidPurchaseCancel turns
                // it on again.
                SetUsable(name, false);
                PurchaseCenter.Instance.BindCallBack(Game.DidPurchaseFinish, DidPurchaseCancel);
                PurchaseCenter.Instance.StartPurchase(GamekeyU.getSubsProductId());
                break;
            case "SKL_Relax" or "SKL_Jiansheng":
                AniSet(name);
                break;
        }

        Click();
    }

    /// <summary>
    /// null stands for no error, and that is what the start button passes. With an error no game
    /// starts.
    /// </summary>
    public void GameStart(Error? error)
    {
        if (error is null) Bus.Instance.TriggerEvent(EventDefine.START_GAME);
    }

    public void ShowLevel(Error? error)
    {
        if (error is not null) return;
        Panels.Hide(UIDefine.MainPanel);
        GoTo<LevelPanel>(UIDefine.LevelPanel);
    }

    public void DidPurchaseFinish() => SetShown("Btn_Ad", false);

    public void DidPurchaseCancel() => SetUsable("Btn_Ad", true);

    /// <summary>Whoever is tapped hops.</summary>
    private void AniSet(string name)
    {
        // The punch goes wider and flatter at the same time, by 0.15 each. A name that is not
        // found does nothing.
        if (Transform.FindDeep(name) is { } friend) friend.PunchScale(new(0.15f, -0.15f, 0), 0.5f, 5);
    }
}
