/*
 * Gives bulbs once per calendar day over a run of seven days. CheckSignIn compares the saved date
 * with today and decides what can be had; ReFresh runs each second for the countdown and the start
 * of a new week, and ReFreshItem draws tiles and buttons. Take records the day before it hands the
 * bulbs to FlyToBar, which ShopPanel uses too. Saved.SignCount is the number of days taken and
 * also the index of the next tile.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ResourceManager;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>A gift of bulbs for each day.</summary>
public sealed class SignInPanel : SpokenPanel
{
    private const int Week = 7, Day = 86400;
    private const float FlySpeed = 500;

    /// <summary>
    /// Filled once in day order, so day 1 is at index 0.
    /// </summary>
    private readonly List<Transform> Items = [];
    private bool isClickable = true;

    /// <summary>Seconds until the next gift; 0 when there is one now.</summary>
    public static int CheckSignIn()
    {
        var now = DateTime.Now;
        var last = Saved.dateTime;
        // Runs to local midnight: at 22:30:15 it is 86400 - 81015 = 5385, shown as 01:29:45. On
        // the same date the result is at least 1, so 0 can only mean that a gift is ready.
        return now.Date == last.Date ? Day - (int)now.TimeOfDay.TotalSeconds : 0;
    }

    public override void InitComponents()
    {
        base.InitComponents();
        for (var day = 1; day <= Week; day++)
        {
            var tile = Transform.FindDeep($"Img_Item{day}")!;
            Items.Add(tile);
            tile.FindDeep("Txt_Count")!.Object.Get<Text>()!.Content = $"x{GiftOf(day)}";
        }
    }

    public override void RefreshI18n(LanguageType language)
    {
        // Labels are counted from 0 and days from 1. The language argument isn't needed, as Word
        // looks up the text.
        WriteAll("Txt_Day", number => $"{Word("Day")}{number + 1}");
        Write("Txt_Get", Word("Get Reward"));
        Write("Txt_DGet", Word("Reward"));
        Write("Txt_NextDay", Word("NextDay"));
    }

    public override void Show(object? info)
    {
        isClickable = true;
        SetShown("Img_Ad_Load", false);
        // Comes before ReFreshItem, because it may set SignCount back to 0 for a new week and the
        // tiles are drawn from that.
        ReFresh();
        // Repeats under the method's name; Hide cancels it by the same name.
        CallLater(nameof(ReFresh), 1, 1);
        Enter();
        ReFreshItem(CheckSignIn());
        ShowBanner(GameDataMgr.AD_Banner03);
    }

    public override void Hide(object? info)
    {
        CancelCalls(nameof(ReFresh));
        Game.RecoverFly();
    }

    /// <summary>Each second.</summary>
    public override void ReFresh()
    {
        var left = CheckSignIn();
        // A full week stays ticked until the date changes, and only then starts over.
        if (Saved.SignCount == Week && left == 0) Saved.SignCount = 0;
        if (left > 0) Write("Txt_Time", $"{left / 3600:00}:{left / 60 % 60:00}:{left % 60:00}");
        // The next gift has come while one looks.
        else if (Transform.FindDeep("Img_Time") is { Object.IsActive: true }) ReFreshItem(left);
    }

    public void ReFreshItem(int timeDiff)
    {
        foreach (var (number, tile) in Items.Index())
        {
            tile.Find("Img_Mask")!.Object.SetActive(number < Saved.SignCount);
            tile.Find("Img_check")!.Object.SetActive(number < Saved.SignCount);
            // A pulse stopped midway leaves the tile enlarged, so its scale is put back before a
            // new one may start.
            tile.KillTweens();
            tile.LocalScale = Vector3.One;
            // With SignCount 3, tiles 0 to 2 are masked and tile 3, the fourth day, pulses if its
            // gift is ready.
            if (timeDiff == 0 && number == Saved.SignCount) tile.ScaleTo(1.06f, 0.5f).Ease(Ease.SineInOut).PingPong();
        }

        SetShown("Btn_Get", timeDiff == 0);
        SetShown("Btn_GetDouble", timeDiff == 0);
        SetShown("Img_Time", timeDiff != 0);
    }

    public override void OnButtonClick(string name)
    {
        if (!isClickable) return;
        switch (name)
        {
            case "Btn_Return":
                PaceAdverts();
                // Blocks further presses while the panel shrinks away; the next Show allows them
                // again.
                isClickable = false;
                Exit(ExitCallBack);
                break;
            case "Btn_Get":
                Take(1);
                break;
            case "Btn_GetDouble":
                WatchAdvert(name, GetDouble);
                break;
        }

        Click();
    }

    public void ReachBack(int index) => Land();

    public void GetDouble(Error? error)
    {
        if (error is null) Take(2);
    }

    public void ExitCallBack()
    {
        Panels.Hide(UIDefine.SignInPanel);
        if (!Panels.Show(UIDefine.MainPanel)) Panels.OpenImmediately<MainPanel>(UIDefine.MainPanel, UILayer.mid);
    }

    /// <summary>One more can be seen in the bar.</summary>
    internal static void Land()
    {
        // One bulb per call, never below 0.
        Game.flyingBulbs = Math.Max(0, Game.flyingBulbs - 1);
        Panels.ReFresh(UIDefine.TopBarPanel);
    }

    private static int GiftOf(int day) => StaticPool.Get<SignStatic>().GetByKey(day)?.Count ?? 0;

    private void Take(int factor)
    {
        // Checked again here, as an advert can end after the day's gift was already taken.
        if (CheckSignIn() != 0 || Saved.SignCount >= Week) return;
        // Raised first: the new count is the day being taken, so its tile is at count - 1.
        Saved.SignCount++;
        // Must be set before ReFresh below. After the seventh gift, an old date would make ReFresh
        // start the new week at once.
        Saved.dateTime = DateTime.Now;
        Saved.SaveDateTime();
        var gift = Items[Saved.SignCount - 1].Find("Img_Bulb")!;
        FlyToBar(gift, GiftOf(Saved.SignCount) * factor, FlySpeed, ReachBack);
        ReFresh();
        ReFreshItem(CheckSignIn());
    }

    /// <summary>Gives bulbs to the player, and lets them fly to where they are counted.</summary>
    internal static void FlyToBar(Transform from, int count, float speed, Action<int> arrived)
    {
        // The player owns the bulbs from here on; flyingBulbs is only the part that has not landed
        // yet.
        Saved.Bulb += count;
        Game.flyingBulbs += count;
        if (Panels.GetPanel<TopBarPanel>(UIDefine.TopBarPanel) is not { } bar)
        {
            // With no bar to fly to, each bulb arrives at once, so that flyingBulbs comes back
            // down by the same count.
            for (var i = 0; i < count; i++) arrived(i);
            return;
        }

        var target = bar.Img_Bulb.Transform;
        // The local position is relative to the target's parent, which is why that parent is
        // passed along.
        Game.PlayFlyAni(from.Object, target.LocalPosition, count, speed, arrived, from.Parent!, target.Parent!);
    }
}
