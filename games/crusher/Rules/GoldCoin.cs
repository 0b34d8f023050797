namespace ZevireVirevav;

/// <summary>A coin that jumps up for a moment whenever it is switched on. What one sees of it is its first child.</summary>
public sealed class GoldCoin : Component
{
    private const float Size = 0.75f;
    private const float Spread = 0.8f;
    private const float Turns = 360;
    private static readonly (float Least, float Most) Height = (1.5f, 3.2f);

    /// <summary>Seconds.</summary>
    public float time = 1.5f;

    private Tween? t;
    private Vector3 top;

    /// <summary>It stays as it is.</summary>
    public void Stop() => t?.Kill();

    protected override void OnEnable()
    {
        var dice = World.Dice;
        top = new((dice.Value * 2 - 1) * Spread, Maths.Blend(Height.Least, Height.Most, dice.Value), 0);
        t = this.Count(0, 1, time, Show).OnDone(() => Object.SetActive(false));
    }

    protected override void OnDisable() => Stop();

    private void Show(float share)
    {
        var coin = Transform[0];
        coin.LocalPosition = top * share;
        coin.LocalEuler = new(0, share * Turns, 0);
        coin.LocalScale = new(Size * MathF.Min(1, MathF.Min(share * 6, (1 - share) * 12)));
    }
}
