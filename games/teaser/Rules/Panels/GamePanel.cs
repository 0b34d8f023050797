/*
 * Runs the controls above a question: the ways out, its number and its hints. Open hangs the panel
 * on the event bus, Show puts the controls into their starting state, and ReFresh sets them anew
 * when the hint or the bulbs change. Two flags steer it: Enabled decides whether buttons answer,
 * and isShowHint keeps the hint button and the bulbs hidden while a hint is out. Use and the bus
 * events let other code reach it.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk.Center;
using KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.Common;
using KeshPuzzlewick.Scripts.KESH;
using Bus = KeshPuzzlewick.SampleFrame02.Scripts.Base.Manager.Manager.EventManager;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Stands over a running question: the way back, its number, and a hint for a bulb.</summary>
public sealed class GamePanel : TeaserPanel
{
    private bool isShowHint;

    /// <summary>Questions switch it off while they judge.</summary>
    public static void Use(bool isUsed)
    {
        // Does nothing when there is no manager or no such panel, so a question need not check for
        // one.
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

    /// <summary>
    /// Show and ReFresh read this flag, so the next question begins without a hint.
    /// </summary>
    public override void Hide(object? info) => isShowHint = false;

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
        // After LEVEL_PASSED or Use(false) taps are dropped here, before Click.
        if (!Enabled) return;
        Click();
        switch (name)
        {
            case "Btn_Return":
                // Sent before CloseCur, so that listeners hear of it before the question is
                // closed. The same order holds for Btn_Menu.
                Bus.Instance.TriggerEvent(EventDefine.CANCEL_LEVEL);
                LevelMgr.Instance.CloseCur();
                PuzzlewickEnter.Instance.Close();
                break;
            case "Btn_Menu":
                Bus.Instance.TriggerEvent(EventDefine.CANCEL_LEVEL);
                Game.HideTitle();
                Game.GaussianBlur(true);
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

    public void OnUpdateTitle() => Write("Txt_Title", $"{Word("Quiz")}{Saved.LevelIndex}");

    public void OnLevelPassed() => Enabled = false;

    public void OnOpenResultPanel() => Enabled = true;

    public void HideTxtHint()
    {
        // Cleared before ReFresh, which then brings the hint button back. Asking again takes
        // another bulb.
        isShowHint = false;
        SetShown("PL_Hint", false);
        ReFresh();
    }

    public void SkipLevel(Error? error)
    {
        // With an error nothing is passed and the question stays open.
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
        // Only a null error adds a bulb, but the loading picture and the mask go away in both
        // cases.
        if (error is null) Saved.Bulb++;
        SetShown("Img_Ad_Load1", false);
        Panels.Hide(UIDefine.AdMaskPanel);
        ReFresh();
    }

    /// <summary>Whoever has no bulb left gets it all the same.</summary>
    private void ShowHint()
    {
        // Without level data no bulb is taken and no hint is reported.
        if (Saved.LevelInfo is not { } level) return;
        AnalysisCenter.Instance.OnLevelTip(Saved.LevelIndex, Game.GetTimeCost());
        Game.PlaySound(false, "Tips", 1);
        // Goes from 1 to 0 and then stays at 0, never below.
        Saved.Bulb = Math.Max(0, Saved.Bulb - 1);
        isShowHint = true;
        // Comes after both changes, since it hides the button by isShowHint and writes the new
        // number of bulbs.
        ReFresh();
        if (level.hintType == HintType.OTHER)
        {
            // The question shows this kind itself, as FindLevelBehavior0 does by blinking, so
            // PL_Hint is not opened. isShowHint stays true until HideTxtHint or Hide.
            Bus.Instance.TriggerEvent(EventDefine.SHOW_HINT);
            return;
        }

        var isText = level.hintType == HintType.STRING;
        SetShown("PL_Hint", true);
        SetShown("Txt_Hint", isText);
        SetShown("Img_Hint", !isText);
        // Hint holds the text itself for STRING and a name below Texture/ otherwise. That picture
        // comes later and is left out if it could not be loaded.
        if (isText) Write("Txt_Hint", level.Hint);
        else ResMgr.Instance.LoadAsync<Texture>("Texture/" + level.Hint, picture =>
        {
            if (picture != null) GetUIComponent<Image>("Img_Hint")!.Sprite = new(picture);
        });
    }
}
