/*
 * Throws pooled coin images out of a rectangle and lets them fly to a counter, with an optional
 * text that rises from the same place. SpawnCurrency hands the call to the instance that OnCreate
 * registers, so that component must have been created first. Each coin runs its own chain of
 * tweens, and the chains of one call share a flag, so the caller is told once, at the first
 * arrival.
 */
namespace Curbline.Gourdle;

/// <summary>Lets coins burst out of something and fly to where they are counted.</summary>
public sealed class CurrencyCloudController : Component
{
    private const float Burst = 200, Rise = 150;

    public Canvas mainCanvas = null!;
    public SceneObject coinsPrefab = null!;
    public Rectangle coinsContainerRectTransform = null!;

    /// <summary>The counter.</summary>
    public Rectangle coinsTargetRectTransform = null!;

    public List<Sprite> coinSprites = [];
    public Text floatingText = null!;

    private Pool coinsPool = null!;

    /// <param name="onCurrencyHittedTarget">When the first one arrives.</param>
    public static void SpawnCurrency(Rectangle rectTransform, int elementsAmount, string text, Action onCurrencyHittedTarget) =>
        Only<CurrencyCloudController>.Instance!.Spawn(rectTransform, elementsAmount, text, onCurrencyHittedTarget);

    protected override void OnCreate()
    {
        Only<CurrencyCloudController>.Instance = this;
        coinsPool = new(new PoolSettings("Coin UI", coinsPrefab, 15, true, coinsContainerRectTransform));
        coinsPool.Initialize();
        floatingText.Object.SetActive(false);
    }

    private void Spawn(Rectangle source, int count, string text, Action arrived)
    {
        // Coins of an earlier call are taken back, even those still in the air, so each burst
        // starts with the whole pool at hand.
        coinsPool.ReturnToPoolEverything();
        if (text != "") Float(source, text);
        // Captured by the closures of this call alone; later arrivals only make the counter pulse.
        // With a count of zero no coin lands and arrived is not called.
        var hasArrived = false;
        for (var i = 0; i < count; i++)
        {
            var coin = coinsPool.GetPooledObject(new PooledObjectSettings().SetPosition(source.Position))!;
            var picture = coin.Get<Image>()!;
            var place = coin.Transform;
            place.LocalScale = Vector3.One;
            picture.Sprite = World.Dice.Pick(coinSprites);
            picture.Opacity = 0;
            picture.DOFade(1, 0.2f);
            // The canvas scale keeps the burst in proportion to the interface: at a scale of 2 the
            // factor 200 becomes 400.
            var aside = World.Dice.InCircle() * Burst * mainCanvas.ScaleFactor;
            // Each coin draws its own time, so they land apart: 0.2 to 0.4 s outward, 0.1 s still
            // and 0.5 s to the counter make 0.8 to 1 s.
            place.DOMove(source.Position + new Vector3(aside, 0), World.Dice.Range(0.2f, 0.4f)).SetEasing(Ease.Type.CubicOut)
                .OnComplete(() => Tween.DelayedCall(0.1f, () =>
            {
                place.DOScale(0.5f, 0.5f).SetEasing(Ease.Type.ExpoIn);
                place.DOMove(coinsTargetRectTransform.Position, 0.5f).SetEasing(Ease.Type.SineIn).OnComplete(() =>
                {
                    if (!hasArrived) arrived();
                    hasArrived = true;
                    coinsTargetRectTransform.DOScale(1.2f, 0.15f).OnComplete(() => coinsTargetRectTransform.DOScale(1, 0.1f));
                    coin.SetActive(false);
                });
            }));
        }
    }

    private void Float(Rectangle source, string text)
    {
        var place = floatingText.Transform;
        floatingText.Content = text;
        floatingText.Opacity = 1;
        place.Position = source.Position;
        // Set before the object is switched on, or the text would flash at its last size.
        place.LocalScale = Vector3.Zero;
        floatingText.Object.SetActive(true);
        place.DOScale(1, 0.3f).SetEasing(Ease.Type.CubicOut).OnComplete(() =>
        {
            floatingText.DOFade(0, 0.5f).SetEasing(Ease.Type.ExpoIn);
            place.DOMove(place.Position + new Vector3(0, Rise, 0), 0.5f).SetEasing(Ease.Type.QuadIn).OnComplete(() => floatingText.Object.SetActive(false));
        });
    }
}
