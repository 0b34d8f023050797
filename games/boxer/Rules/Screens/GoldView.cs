/*
 * Keeps the shown number behind the real balance while coins are in the air. GoldChange updates
 * the known balance and, for earned gold, starts Throw, which sends out coins that each carry a
 * share. When one lands, its share leaves the flying sum and Show sets a new target for the
 * counting text.
 */
namespace RazoRadidEnter;

/// <summary>The purse: coins fly into it from whoever was beaten, and it counts them one by one.</summary>
public sealed class GoldView : Component
{
    private const int MostCoins = 8, Least = 10;
    private const float FlightTime = 0.6f, Interval = 0.06f, Bend = 160;

    public BigNumAnimText txtGold = null!;

    /// <summary>Where they land.</summary>
    public Rectangle imgCoin = null!;

    /// <summary>What of the balance is still in the air.</summary>
    private double flying;

    private BigNumber known = new(0);

    protected override void OnEnable() => Send.RegisterMsg(SendType.GoldChange, OnGoldChange);

    protected override void OnDisable() => Send.UnregisterMsg(SendType.GoldChange, OnGoldChange);

    private void OnGoldChange(object[] values)
    {
        var gold = CurrencyMgr.Instance.CurrentGold;
        var more = gold > known && CurrencyMgr.Instance.Earned > 0 ? (gold - known).Number : 0;
        // A copy, because a BigNumber can be changed in place and the next gain is measured
        // against this one.
        known = new(gold);
        if (more > 0) CoDelegator.Coroutine(Throw(CurrencyMgr.Instance.Source, more));
        Show();
    }

    private System.Collections.IEnumerator Throw(Vector3 from, double worth)
    {
        // One coin for each full ten, within limits: 35 gives 3 coins, 5 still gives 1, and 200
        // gives 8.
        var coins = Math.Clamp((int)worth / Least, 1, MostCoins);
        // The whole gain is held back at once, including coins not yet thrown.
        flying += worth;
        for (var i = 0; i < coins; i++)
        {
            Fly(from, worth / coins);
            yield return Wait.RealSeconds(Interval);
        }
    }

    private void Fly(Vector3 from, double worth)
    {
        var coin = ObjectPool.Instance.Get("Parts", "Coin", Transform)!;
        var tools = ToolMgr.Instance;
        var place = (Rectangle)coin.Transform;
        place.LocalScale = Vector3.One;
        place.PutOver(from);
        var start = place.LocalPosition;
        var end = tools.GetWorldPointInWidget((Rectangle)Transform, tools.GetWidgetWorldPoint(imgCoin));
        var mid = (start + end) / 2 + new Vector3(tools.RandomDir() * World.Dice.Range(0.3f, 1) * Bend, 0, 0);
        coin.Transform.Count(0, 1, FlightTime, share => place.LocalPosition = tools.GetPoint(start, mid, end, share)).Ease(Ease.QuadIn).RealTime().OnDone(() =>
        {
            ObjectPool.Instance.Recycle(coin);
            // Shares are fractions, so rounding could otherwise leave the sum just below zero.
            flying = Math.Max(0, flying - worth);
            // Coins start 0.06 s apart but the bump lasts 0.2 s, so the previous one may still be
            // running.
            imgCoin.KillTweens();
            imgCoin.LocalScale = new(1.3f);
            imgCoin.ScaleTo(1, 0.2f).RealTime();
            SoundMgr.Instance.PlaySound("coin", 0.5f);
            Show();
        });
    }

    /// <summary>
    /// With 135 known and 35 thrown as 3 coins, the targets are 100, 112, 123 and 135.
    /// </summary>
    private void Show() => txtGold.SetTarget(known - new BigNumber(Math.Round(flying)));
}
