/*
 * Sells packs of bulbs for coins, or gives the first pack for an advert. InitView fills the boxes
 * from StoreStatic, and a purchase or a watched advert ends in ReachFly, which hands the bulbs to
 * SignInPanel.FlyToBar. ReFresh follows each of them, since the money and the bar may have
 * changed.
 */
using KeshPuzzlewick.Plugins.Corvid.XodaCore.ExSQLite;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Sdk;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;
using KeshPuzzlewick.SampleFrame02.Scripts.UI.UI;
using KeshPuzzlewick.Scripts.CSharp.Data.Static;
using KeshPuzzlewick.Scripts.Common;

namespace KeshPuzzlewick.Scripts.UI;

/// <summary>Sells bulbs, for coins or for looking at an advert.</summary>
public sealed class ShopPanel : TeaserPanel
{
    /// <summary>
    /// Packs are numbered from 1, and the number serves both as the StoreStatic key and as the
    /// ending of the box name.
    /// </summary>
    private const int Packs = 5;
    private const float FlySpeed = 500;

    private static readonly Color TooMuch = new(0.9686275f, 0.3882353f, 0.4313726f), Affordable = Color.White;

    public override void InitComponents() => Collect();

    public override void Show(object? info)
    {
        ReFresh();
        Enter();
        SetShown("Img_Ad_Load", false);
    }

    public override void Hide(object? info) => Game.RecoverFly();

    public override void ReFresh()
    {
        InitView();
        Panels.ReFresh(UIDefine.TopBarPanel);
    }

    public void InitView()
    {
        for (var pack = 1; pack <= Packs; pack++)
        {
            // A pack without a row or without a box is passed over and the others are still
            // filled.
            if (PackOf(pack) is not { } row || Transform.FindDeep($"box{pack}") is not { } box) continue;
            box.FindDeep("lab_Bulb")!.Object.Get<Text>()!.Content = $"x {KMBTUtil.FloatToKMBT(row.GoodsCount)}";
            var price = box.FindDeep("lab_text")!.Object.Get<Text>()!;
            if (row.Cost == StoreStaticItem.Advert) price.Content = Word("Free");
            else
            {
                price.Content = KMBTUtil.FloatToKMBT(row.CostCount);
                // Set both ways on each refresh, so a price turns back to white once the player
                // can pay. Having exactly the price is enough.
                price.Color = Saved.Money < row.CostCount ? TooMuch : Affordable;
            }
        }
    }

    public override void OnButtonClick(string name)
    {
        if (name == "Btn_Close") Exit(ExitCallBack);
        else if (name == "Btn_GetByAd") GetByAd();
        else if (int.TryParse(name.AsSpan(name.Length - 1), out var pack)) GetByMoney(pack);
        Click();
    }

    public void GetByAd() => WatchAdvert("Btn_GetByAd", GetBulb);

    public void GetBulb(Error? error)
    {
        // The advert pays out pack 1; after an error only the view is refreshed.
        if (error is null) ReachFly(1);
        ReFresh();
    }

    public void GetByMoney(int key)
    {
        // An unknown pack or too little money ends here, before anything is taken.
        if (PackOf(key) is not { } row || Saved.Money < row.CostCount) return;
        Saved.Money -= row.CostCount;
        ReachFly(key);
        ReFresh();
    }

    public void ReachBackByAd(int index) => ReachBackByMoney(index);

    /// <summary>
    /// Called once per bulb, matching the count FlyToBar added to Game.flyingBulbs.
    /// </summary>
    public void ReachBackByMoney(int index) => SignInPanel.Land();

    public void ExitCallBack()
    {
        Panels.Hide(UIDefine.ShopPanel);
        // Show returns false when it could not show the main panel, which is then opened instead.
        if (!Panels.Show(UIDefine.MainPanel)) Panels.OpenImmediately<MainPanel>(UIDefine.MainPanel, UILayer.mid);
    }

    private static StoreStaticItem? PackOf(int key) => StaticPool.Get<StoreStatic>().GetByKey(key);

    private void ReachFly(int key) =>
        SignInPanel.FlyToBar(Transform.FindDeep($"box{key}")!.FindDeep("img_Bulb")!, PackOf(key)!.GoodsCount, FlySpeed, ReachBackByMoney);
}
