/*
 * Keeps a label over a fish and shows its number there. Init must come first, as it finds the text
 * and reads the screen size; from then on OnLateUpdate places the label each frame while there is
 * a target. The first number appears at once, and later ones are counted up or down to by a tween,
 * with a pop if asked for. The field currentNum holds the goal, while shown holds what was last
 * written.
 */
using Quib;

namespace DiviveZeri.ZoraZav;

/// <summary>Stays over something in the world, a little to its right. The camera has moved before.</summary>
[Order(501)]
public class ZoraZavUIFollow : QuibMono
{
    /// <summary>In shares of the screen.</summary>
    public Vector2 targetOffset = new(0.05f, -0.05f);

    [NotStored] public Transform? target;

    private Vector2 screen;

    public virtual void Init(Transform t) => (target, screen) = (t, World.Device.ScreenSize);

    /// <summary>
    /// Turns shares into screen units: 0.05 of a width of 1000 is 50. The cast needs this object's
    /// transform to be a Rectangle.
    /// </summary>
    public void FollowUnit(Vector3 pos, Vector2 offset) => ((Rectangle)Transform).PutOver(pos, Root.mainCam, offset * screen);

    protected override void OnLateUpdate()
    {
        if (target != null) FollowUnit(target.Position, targetOffset);
    }
}

/// <summary>The number of a fish. Who is stronger than the player is shown in red, and paler who is just as strong.</summary>
public sealed class BubbleFightFollow : ZoraZavUIFollow
{
    private const float CountSeconds = 1;
    private const float PopSize = 1.35f;

    private static readonly Color Friendly = Color.White;
    private static readonly Color Dangerous = Color.Rgb(0xFF7A6B);
    private static readonly Color Even = Color.Rgb(0xC4BCE6);

    private Text? num_Tex;
    private Tween? t;
    private bool isInit;
    private int shown;

    /// <summary>What it shows, or counts up to.</summary>
    [field: NotStored] public int currentNum { get; private set; }

    public bool isEffect => t is { IsRunning: true };

    /// <summary>Above 0 for who is stronger than the player.</summary>
    public int Danger
    {
        set
        {
            var color = value > 0 ? Dangerous : value < 0 ? Friendly : Even;
            // Before Init there is no text yet, and the call then does nothing.
            if (num_Tex != null && num_Tex.Color != color) num_Tex.Color = color;
        }
    }

    public override void Init(Transform t)
    {
        base.Init(t);
        targetOffset = Root.Any<FishLevelMgr>()!.GameType == ZoraZavGameType.PullRope ? new(0.04f, 0.03f) : new(0.045f, 0.044f);
        num_Tex = Get<Text>();
        // Placed right away, without waiting for the next late update.
        FollowUnit(t.Position, targetOffset);
    }

    public void SetNumWithOne(int num)
    {
        // A count still running would go on writing its own numbers over this one.
        if (t != null) t.Kill();
        isInit = true;
        Show(currentNum = num);
    }

    public void SetNum(int num, bool needEffect)
    {
        if (!isInit)
        {
            SetNumWithOne(num);
            return;
        }

        if (t != null) t.Kill();
        // Starts from the last goal, not from the number on screen: if a count from 10 to 20 is at
        // 14 when 30 arrives, it jumps to 20 and counts on from there.
        var from = currentNum;
        Show(from);
        currentNum = num;
        t = this.Count(from, num, CountSeconds, number => Show((int)MathF.Round(number)));
        if (needEffect) Pop();
    }

    private void Show(int number)
    {
        // Ticks that round to the number already shown leave the text alone.
        if (number == shown && num_Tex!.Content != "") return;
        shown = number;
        num_Tex!.Content = $"{number}";
    }

    private void Pop()
    {
        var isRope = Root.Any<FishLevelMgr>()!.GameType == ZoraZavGameType.PullRope;
        // A pop may cut off an earlier one, so size and turn are put back first and nothing adds
        // up.
        Transform.KillTweens();
        Transform.LocalScale = Vector3.One;
        Transform.LocalEuler = Vector3.Zero;
        var (grow, shrink) = isRope ? (0.5f, 0.2f) : (0.25f, 0.25f);
        this.Sequence().Append(Transform.ScaleTo(PopSize, grow)).Append(Transform.ScaleTo(1, shrink));
        // A second sequence with the same two times, so that the turn runs alongside the scaling.
        if (isRope) this.Sequence().Append(Transform.LocalTurnTo(new Vector3(0, 0, 15), grow)).Append(Transform.LocalTurnTo(Vector3.Zero, shrink));
        // Sound and effect are each skipped when their manager is not there.
        if (Root.Any<QuibSfxMgr>() is { } sounds) sounds.PlaySfx(isRope ? "PullRope_Get_Score" : "EatFish_Get_Score");
        if (target != null && Root.Any<QuibVfxMgr>() is { } effects)
            effects.PlayVfxForAWhile(isRope ? "EF_ZoraZav_PullRope_defen" : "Defen_EatFish", 1.5f, target.Position, Quaternion.Identity,
                new(isRope ? 0.5f : 1));
        Log.Info("Play defen!");
    }
}
