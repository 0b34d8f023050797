/*
 * Sends a present along a spline through the children of pathRoot in 20 seconds, rocking as it
 * goes. A tap and the end of the way both lead to DestorySelf, but only the tap adds to
 * lucklySpinCount.
 */
namespace ZaviZaror;

/// <summary>A present that drifts by. Whoever taps it has one more turn of the wheel.</summary>
public sealed class FlyGift : BaseBehaviour, IPointerClick
{
    private const float FlyTime = 20;

    /// <summary>What flies.</summary>
    public Transform gift = null!;

    /// <summary>Its children mark the way.</summary>
    public Transform pathRoot = null!;

    private Tween? tween;

    public void OnPointerClick(PointerEvent pointer)
    {
        Log.Info("点击打开宝箱");
        GI.Data.lucklySpinCount++;
        GI.AlertMgr.Show("One more turn of the wheel!");
        World.Sounds.Play("chest open");
        DestorySelf();
    }

    public void DestorySelf()
    {
        tween?.Kill();
        if (this != null) Object.Destroy();
    }

    protected override void OnStart()
    {
        var paths = new List<Vector3>();
        for (var i = 0; i < pathRoot.ChildCount; i++) paths.Add(pathRoot[i].Position);
        // pathRoot needs at least one child, or this index throws.
        gift.Position = paths[0];
        tween = gift.MoveAlong(new Spline(paths), FlyTime).Ease(Ease.Linear).OnDone(DestorySelf);
        // Starts at -5 degrees, so the swing to 5 and back is even on both sides.
        gift.LocalEuler = new(0, 0, -5);
        SetTweenAutoDestory(gift.LocalTurnTo(new Vector3(0, 0, 5), 1.1f).Ease(Ease.SineInOut).PingPong());
        SetTweenAutoDestory(tween);
    }
}
