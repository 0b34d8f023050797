namespace ZevireVirevav;

/// <summary>The mouth of a pipe: swallows blocks and gives coins.</summary>
public sealed class Pipeline : Component, ITriggerHooks
{
    // Of its shaking.
    public float duration = 0.5f;
    public float strengh = 0.5f;

    private Tween? tweener;

    void ITriggerHooks.OnTriggerEnter(Collider other)
    {
        if (other.Object.Layer != NameCode.LayerL13) return;
        other.Object.SetActive(false);
        if (BreakerManager.Instance!.gameState == GameState.Playing) CreateCoin(other.Transform.Position);
        Shake();
    }

    /// <param name="pos">Of what was swallowed; the coin comes out of the mouth all the same.</param>
    public void CreateCoin(Vector3 pos) =>
        LPoolManager.Release(NameCode.LPoolGoldCoin, Transform.Position).Transform.SetParent(LPoolManager.Instance!.Transform);

    /// <summary>One at a time.</summary>
    public void Shake()
    {
        if (tweener is not { IsRunning: true }) tweener = Transform.ShakeScale(new(strengh), duration);
    }
}
