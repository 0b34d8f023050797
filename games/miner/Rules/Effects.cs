/*
 * Covers the short-lived visuals of the game and the money display. EffectManager instantiates
 * templates and, through a ParticleCtrl added to the effect, calls back when its emitter ends.
 * MoneyFly and CoinRain run on timers and tweens and destroy their own objects when done, so a
 * caller only makes them and calls Begin or Fall. MoneyFly's landing sends RefreshLevelEvent, on
 * which GameCanvas reads the level's money afresh.
 */
using static ZaviZaror.EventConfig;

namespace ZaviZaror;

/// <summary>Makes effects from their templates.</summary>
public interface IEffectMannager
{
    void Remove(string effectName);

    SceneObject? Create(string effectName, Vector3 position, Transform? parent);

    SceneObject? Create(SceneObject? effectObj, Vector3 position, Transform? parent);

    /// <summary>Tells when its particles are gone.</summary>
    void SetEndCallBack(SceneObject effect, Action<object?>? stopCallBack, object? param);

    void ClearEffects();

    void Init();
}

/// <inheritdoc/>
public sealed class EffectManager : IEffectMannager
{
    private readonly Dictionary<string, SceneObject> m_effectDic = [];

    public static IEffectMannager Instance { get; } = new EffectManager();

    public void Remove(string effectName)
    {
        if (!m_effectDic.Remove(effectName)) Log.Warn("Not exist this effect : " + effectName);
    }

    public SceneObject? Create(string effectName, Vector3 position, Transform? parent)
    {
        if (m_effectDic.TryGetValue(effectName, out var template)) return Create(template, position, parent);
        Log.Error("不存在该特效");
        return null;
    }

    public SceneObject? Create(SceneObject? effectObj, Vector3 position, Transform? parent)
    {
        if (effectObj != null) return World.Current.Instantiate(effectObj, position, Quaternion.Identity, parent);
        Log.Info("gameobject is null:");
        return null;
    }

    /// <summary>
    /// For an effect without an Emitter the callback is dropped silently. Repeated calls share one
    /// ParticleCtrl: callbacks add up, but param is replaced, so all of them receive the last one.
    /// </summary>
    public void SetEndCallBack(SceneObject effect, Action<object?>? stopCallBack, object? param)
    {
        if (stopCallBack is null || effect.Get<Emitter>() == null) return;
        var ctrl = effect.GetOrAdd<ParticleCtrl>();
        ctrl.stopCallBack += stopCallBack;
        ctrl.param = param;
    }

    public void ClearEffects() => m_effectDic.Clear();

    public void Init() { }
}

/// <summary>Lets the particles beside it come once, and tells when they are gone.</summary>
public sealed class ParticleCtrl : Component
{
    [NotStored] public Action<object?>? stopCallBack;
    [NotStored] public object? param;

    protected override void OnStart()
    {
        var emitter = Get<Emitter>()!;
        // A looping emitter would not end by itself, and Ended is what the callback waits for.
        emitter.Loops = false;
        emitter.Ended += _ => stopCallBack.Tell(param);
    }
}

/// <summary>Says what something was worth, then flies to the purse as a coin.</summary>
public sealed class MoneyFly : BaseBehaviour
{
    private const float ShowTime = 0.7f, FlyTime = 0.5f;

    public Text moneyText = null!;
    public SceneObject coin = null!;

    /// <param name="from">Where it came up, in the mine.</param>
    public void Begin(OreData data, Vector3 from)
    {
        ((Rectangle)Transform).PutOver(from, shift: new(0, 30));
        moneyText.Content = $"{GI.Data.Multiple * data.Value}";
        moneyText.Transform.PunchScale(new(0.4f), 0.35f);
        coin.SetActive(false);
        StartOnceTimer(_ => Fly(), ShowTime);
    }

    private void Fly()
    {
        moneyText.Object.SetActive(false);
        coin.SetActive(true);
        // The target is the parent's origin, so where the coin lands depends on what this object
        // was made under.
        SetTweenAutoDestory(Transform.LocalMoveTo(Vector3.Zero, FlyTime).Ease(Ease.Linear).OnDone(() =>
        {
            GI.AudioMgr!.PlayEffect(AudioConfig.FlyCoin);
            this.Tell(new RefreshLevelEvent());
            Object.Destroy();
        }));
    }
}

/// <summary>Coins that fly into the cart, one by one.</summary>
public sealed class CoinRain : Component
{
    private const float Apart = 0.07f, FlyTime = 0.55f, Height = 1.6f;
    private const int WorthOfCoin = 60, Most = 8;

    public SpriteRenderer Coin = null!;

    public void Fall(int value)
    {
        // Whole-number division, then the bounds: 200 gives 3 coins, 30 gives 0 and is raised to
        // 1, 600 gives 10 and is cut to 8.
        var count = Math.Clamp(value / WorthOfCoin, 1, Most);
        var cart = GameCanvas.Mine.cart.Position;
        for (var i = 0; i < count; i++)
        {
            var coin = World.Instantiate(Coin, Transform);
            coin.Object.SetActive(true);
            coin.Transform.ScaleTo(coin.Transform.LocalScale * 1.5f, FlyTime).Delay(i * Apart);
            coin.Transform.JumpTo(cart + new Vector3(World.Dice.Range(-0.4f, 0.4f), 0.9f, 0), Height, FlyTime).Delay(i * Apart).OnDone(coin.Object.DestroyNow);
        }

        // Outlasts the last coin: with 8 coins that one starts after 0.49 s and lands at 1.04 s,
        // while this object, their parent, goes at 1.21 s.
        Object.Destroy(count * Apart + FlyTime + 0.1f);
    }
}

/// <summary>Shows what the player owns.</summary>
public sealed class AutoRefreshCoin : BaseBehaviour
{
    public Text moneyText = null!;

    protected override void OnCreate()
    {
        // The event tells only of later changes, so the first amount is fetched by hand right
        // after.
        AddEvent(typeof(RefreshMoneyEvent), _ => Refresh());
        Refresh();
    }

    private void Refresh() => moneyText.Content = $"{GI.Data.Money}";
}
