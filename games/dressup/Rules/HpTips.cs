/*
 * Shows score changes as floating numbers next to the player. HpTipMgr picks the tip for gain or
 * loss, places it on the canvas and, for a gradual gain, calls showTipSingle again and again;
 * HpTip adds up what arrives in quick succession. Each new request first cancels a count still
 * running.
 */
namespace ZaziZideZad;

/// <summary>Shows each change of the score beside her: gains to the right, losses to the left.</summary>
public sealed class HpTipMgr : Component
{
    /// <summary>
    /// Must stay below HpTip.Merging, or a slow count would show +1 again and again instead of +1,
    /// +2, +3.
    /// </summary>
    private const float LongestInterval = 0.3f;

    public HpTip addHpTip = null!;
    public HpTip minusHpTip = null!;
    public Vector2 add_Def = new(100, 80);
    public Vector2 minus_Def = new(-100, 80);

    private Transform? mTarget;
    private int mTargetCount;
    private int mCount;

    public void showTipNormal(Transform player, int demage)
    {
        OnReSet();
        showTip(player.Position, demage);
    }

    /// <summary>Counts point by point.</summary>
    public void showTipReseating(Transform player, int demage, float total)
    {
        OnReSet();
        if (demage <= 0) return;
        mTarget = player;
        mTargetCount = demage;
        mCount = 0;
        // The points are spread over total, but never more than 0.3 seconds apart: 10 points in 2
        // seconds come every 0.2, while 3 points come every 0.3 and end early.
        CallLater(nameof(showTipSingle), 0, Math.Min(total / demage, LongestInterval));
    }

    public void showTipSingle()
    {
        if (mTarget != null) showTip(mTarget.Position, 1);
        // The repeated call doesn't end by itself; it is cancelled once the last point is shown.
        if (++mCount >= mTargetCount) OnReSet();
    }

    public void showTip(Vector3 position, int demage)
    {
        var (tip, aside) = demage < 0 ? (minusHpTip, minus_Def) : (addHpTip, add_Def);
        var level = GetAbove<LevelEnter>()!.Transform;
        // Behind the camera there is no place on the canvas, so the tip plays where it last was.
        if (Player.OnCanvas(level.Find("GameCamera")!.Get<Camera>()!, level.Find("Canvas")!.Get<Canvas>()!, tip.Rectangle, position) is { } place)
            tip.Rectangle.AnchoredPosition = place + aside;
        else Log.Info("世界坐标在相机背面");
        tip.aniShow(demage);
    }

    public void OnReSet() => CancelCalls(nameof(showTipSingle));
}

/// <summary>Changes that follow each other soon add up.</summary>
public sealed class HpTip : Component
{
    private const float Merging = 0.4f;

    public ClipPlayer mani = null!;
    public Text text = null!;

    /// <summary>
    /// Minus infinity makes the first change start a new sum, however early it comes.
    /// </summary>
    private float lsatPlayTime = float.NegativeInfinity;
    private int lastHp;

    public Rectangle Rectangle => (Rectangle)Transform;

    public void aniShow(int num)
    {
        var now = (float)Clock.Time;
        lastHp = now - lsatPlayTime < Merging ? lastHp + num : num;
        lsatPlayTime = now;
        text.Content = lastHp >= 0 ? $"+{lastHp}" : $"{lastHp}";
        Object.SetActive(true);
        mani.Play(lastHp >= 0 ? "AddHp" : "RemoveHp");
    }
}
