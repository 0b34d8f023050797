namespace DuZhuTa;

/// <summary>On the camera: goes with the thief as he hops out of town, and sees what falls out of his bag.</summary>
public sealed class Pursuit : Component
{
    /// <summary>So high above the middle he may get before the camera comes along, and no further than the wood.</summary>
    private const float Highest = 3, Furthest = 7;

    private const float Softness = 6;

    private const int Coins = 7;
    private const float FirstCoin = 0.9f, NextCoin = 0.22f;
    private const float CoinHeight = 150, CoinWay = 90, CoinSeconds = 0.6f;

    /// <summary>Falls out of the bag again and again.</summary>
    public SceneObject Coin = null!;

    private Transform? runaway;
    private Vector3 before;
    private float way;

    public void Follow(Transform thief)
    {
        runaway = thief;
        before = Transform.Position;
        StartRoutine(LoseCoins(thief));
    }

    protected override void OnLateUpdate()
    {
        if (runaway == null) return;
        var wanted = Math.Clamp(Vector3.Dot(runaway.Position - before, Transform.Up) - Highest, 0, Furthest);
        way = Maths.Blend(way, wanted, Clock.Share(Softness));
        Transform.Position = before + Transform.Up * way;
    }

    private System.Collections.IEnumerator LoseCoins(Transform thief)
    {
        yield return Wait.Seconds(FirstCoin);
        for (var i = 0; i < Coins; i++)
        {
            var coin = World.Instantiate(Coin, thief.Parent);
            coin.SetActive(true);
            var place = (Rectangle)coin.Transform;
            var from = ((Rectangle)thief).AnchoredPosition;
            var aside = i % 2 == 0 ? CoinWay : -CoinWay;
            place.Animate(() => 0, share => place.AnchoredPosition = from + new Vector2(aside * share, CoinHeight * (1 - share) * (1 + 3 * share)),
                1, CoinSeconds);
            World.Sounds.Play("coin", 0.5f);
            yield return Wait.Seconds(NextCoin);
        }
    }
}
