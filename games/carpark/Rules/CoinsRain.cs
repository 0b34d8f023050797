/*
 * Rains pooled coins on the roads around the lot and brings each one to the counter. RainCoins
 * takes coins from the pool and launches them through Coin.Init. From there each coin runs by
 * itself: its first floor contact starts a rest, after which a growing force pulls it to the
 * gather point, and Collect shrinks it, hides it and counts it. Because coins are reused, Disable
 * has to clear their flags, timer and scale between two falls.
 */
namespace Curbline;

using Curbline.Gourdle;

/// <summary>Lets coins fall on the roads, from where they fly to the counter.</summary>
public static class CoinsRain
{
    private const string COINS_POOL_NAME = "coins";
    private const float RoadWidth = 3, HighestAbove = 20, BelowCamera = 10;

    private enum Road
    {
        Left,
        Top,
        Right,
        Bottom,
    }

    /// <summary>False where there are no coins to fall.</summary>
    public static bool RainCoins(int amount)
    {
        if (PoolManager.GetPoolByName(COINS_POOL_NAME) is not { } pool) return false;
        var dice = World.Current.Dice;
        for (var i = 0; i < amount; i++)
        {
            // If the pool runs out midway the result is false, yet the coins launched before that
            // go on falling.
            if (pool.GetPooledObject() is not { } made || !made.TryGet<Coin>(out var coin)) return false;
            var place = GetRandomRoadPosition((Road)dice.Range(0, 4), CameraController.Position.Y - BelowCamera);
            coin.Init(-Vector3.UnitY * dice.Range(20f, 40f), place, dice.Turn());
        }

        return true;
    }

    /// <summary>
    /// For a lot of 6 by 8 with dice.Value at 0.5, Left gives x = -1.5 and z = 4, and Right gives x
    /// = 7.5 and z = 4. The height is then altitude + 10.
    /// </summary>
    private static Vector3 GetRandomRoadPosition(Road road, float altitude)
    {
        var dice = World.Current.Dice;
        var size = LevelController.CurrentLevel.Size;
        var along = dice.Value;
        var across = dice.Value * RoadWidth;
        var height = altitude + dice.Value * HighestAbove;
        return road switch
        {
            Road.Left => new(-across, height, along * size.y),
            Road.Top => new(along * size.x, height, size.y + across),
            Road.Right => new(size.x + across, height, along * size.y),
            _ => new(along * size.x, height, -across),
        };
    }
}

/// <summary>Falls, lies for a moment, and is pulled to the counter.</summary>
public sealed class Coin : Component, IContactHooks, ITriggerHooks
{
    private const float Rest = 0.7f, Pull = 20, PullGain = 15, Patience = 2, VanishSeconds = 0.15f;

    /// <summary>
    /// Set in OnCreate, which must have run before Init gives the coin its velocity.
    /// </summary>
    private Body body = null!;
    private bool collided;
    private bool forceEnabled;
    private float timeAlive;

    public void Init(Vector3 initialVelocity, Vector3 position, Quaternion rotation)
    {
        Disable();
        Transform.SetPose(position, rotation);
        body.Velocity = initialVelocity;
    }

    protected override void OnCreate() => body = Get<Body>()!;

    protected override void OnFixedUpdate()
    {
        if (!forceEnabled) return;
        // Counts from the start of the pull, not of the fall, so the force is 20 at first and 35
        // after one second.
        timeAlive += Clock.Delta;
        var way = LevelController.Environment.EnvironmentWinPanel.CoinGatherPoint - Transform.Position;
        // Normalizing a zero vector would give NaN, so a coin exactly at the gather point gets no
        // force.
        if (way != Vector3.Zero) body.AddForce(Vector3.Normalize(way) * (Pull + PullGain * timeAlive));
        if (timeAlive > Patience) Collect();
    }

    void IContactHooks.OnContactEnter(Contact contact)
    {
        // Later bounces are ignored, so a fall has one sound and one delayed start of the pull.
        if (collided || contact.OtherObject.Tag != "Floor") return;
        collided = true;
        GameAudioController.PlayFinalCoinCollect(0.75f);
        GameAudioController.VibrateShort();
        CallLater(() => forceEnabled = true, Rest);
    }

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (forceEnabled && other.Object.Tag == "CoinsGatherPoint") Collect();
    }

    private void Collect()
    {
        // Cleared first, so that neither the timer nor the trigger can collect the coin again
        // while it shrinks.
        forceEnabled = false;
        Transform.DOScale(0, VanishSeconds).SetEasing(Ease.Type.QuadIn).OnComplete(() =>
        {
            Object.SetActive(false);
            // Resets the scale only once the coin is hidden, so it is not seen at full size again.
            Disable();
            LevelController.Environment.CollectCoin();
            GameAudioController.VibrateShort();
        });
    }

    private void Disable()
    {
        collided = false;
        forceEnabled = false;
        timeAlive = 0;
        Transform.LocalScale = Vector3.One;
    }
}
