using Engine;

namespace ZevireVirevav;

/// <summary>A coin that jumps up for a moment whenever it is switched on. What one sees of it is its first child.</summary>
public sealed class GoldCoin : Component
{
    private const float Height = 2.2f;
    private const float Spread = 0.6f;
    private const float Turns = 720;

    /// <summary>Seconds.</summary>
    public float time = 1.5f;

    private Tween? t;
    private float lean;

    /// <summary>It stays as it is.</summary>
    public void Stop() => t?.Kill();

    protected override void OnEnable()
    {
        lean = (World.Dice.Value * 2 - 1) * Spread;
        t = this.Count(0, 1, time, Show).OnDone(() => Object.SetActive(false));
    }

    protected override void OnDisable() => Stop();

    private void Show(float share)
    {
        var coin = Transform[0];
        coin.LocalPosition = new(share * lean, share * Height, 0);
        coin.LocalEuler = new(0, share * Turns, 0);
        coin.LocalScale = new(MathF.Min(1, MathF.Min(share * 6, (1 - share) * 12)));
    }
}
