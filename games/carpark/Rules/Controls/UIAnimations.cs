using System.Collections;

namespace Curbline.Gourdle;

/// <summary>Two ways to draw the eye to something on the screen: a wiggle and a hop, or a beat and one whole turn.</summary>
public sealed class UIAnimations : Component
{
    private const float PauseBeforeHop = 0.2f;

    public int rotationsAmount = 5;

    /// <summary>Of the first swing, in degrees.</summary>
    public float targetAngel = -10;

    /// <summary>One swing takes so long.</summary>
    public float rotationsDelay = 0.01f;

    public float jumpPositionDeltaY = 40;

    /// <summary>Up, and as long down again.</summary>
    public float jumpAnimationDuration = 0.2f;

    public Ease.Type jumpEaseType = Ease.Type.Linear;

    /// <summary>At the height of a beat.</summary>
    public float targetScale;

    /// <summary>Half a beat.</summary>
    public float scaleDuration;

    /// <summary>It beats so long before it turns.</summary>
    public float scaleDuration_2;

    public float fullRotationDuration;
    public Ease.Type scaleEasing = Ease.Type.Linear;

    /// <summary>What the tests move, for whoever tries out values.</summary>
    public Rectangle? testTransform;

    private UIAnimationsCase? uiCaseTest;
    private Routine? wiggle, pulse;
    private TweenCase? jumpYTween;
    private (Rectangle Target, float Ground)? hop;

    private static UIAnimations instance => Only<UIAnimations>.Instance!;

    public static int RotationsAmount => instance.rotationsAmount;
    public static float TargetAngel => instance.targetAngel;
    public static float RotationsDelay => instance.rotationsDelay;
    public static float JumpPositionDeltaY => instance.jumpPositionDeltaY;
    public static float JumpAnimationDuration => instance.jumpAnimationDuration;
    public static Ease.Type JumpEaseType => instance.jumpEaseType;
    public static float TargetScale => instance.targetScale;
    public static float ScaleDuration => instance.scaleDuration;
    public static float ScaleDuration_2 => instance.scaleDuration_2;
    public static float FullRotationDuration => instance.fullRotationDuration;
    public static Ease.Type ScaleEasing => instance.scaleEasing;

    /// <summary>Wiggles, then hops.</summary>
    public static UIAnimationsCase HiglightAnimation1(Rectangle rectTransform) =>
        new(rectTransform, instance.StartRoutine(instance.WiggleAndHop(rectTransform), rests: false));

    /// <summary>Beats like a heart, then turns once.</summary>
    public static UIAnimationsCase HighlightAnimation2(Rectangle rectTransform) =>
        new(rectTransform, instance.StartRoutine(instance.PulseAndTurn(rectTransform), rests: false));

    public static void Stop(Routine routine) => routine.Stop();

    /// <summary>Swings to both sides in turn; the last swing ends upright.</summary>
    public static IEnumerator RotationZAnimation(Rectangle rectTransform, int amount, float angle, float delay)
    {
        for (var i = 0; i <= amount && rectTransform != null; angle = ++i == amount ? 0 : -angle)
        {
            TurnTo(rectTransform, angle, delay);
            yield return Wait.Seconds(delay);
        }
    }

    public static void JumpY(Rectangle rectTransform, float deltaY, Ease.Type ease)
    {
        var all = instance;
        all.Land();
        var ground = rectTransform.AnchoredPosition.Y;
        all.hop = (rectTransform, ground);
        all.jumpYTween = Go(ground + deltaY).OnComplete(() => all.jumpYTween = Go(ground));

        TweenCase Go(float y) => rectTransform.DOAnchoredPosition(new(rectTransform.AnchoredPosition.X, y, 0), all.jumpAnimationDuration).SetEasing(ease);
    }

    public static void FullRotate(Rectangle rectTransform) => TurnTo(rectTransform, -360, FullRotationDuration);

    /// <summary>Grows and shrinks until it is stopped.</summary>
    public static IEnumerator ScaleAnimation(Rectangle rectTransform)
    {
        while (rectTransform != null)
        {
            rectTransform.DOScale(TargetScale, ScaleDuration).SetEasing(ScaleEasing).OnComplete(() => rectTransform.DOScale(1, ScaleDuration));
            yield return Wait.Seconds(2 * ScaleDuration);
        }
    }

    public void TestAnimation1() => uiCaseTest = HiglightAnimation1(testTransform!);

    public void TestAnimation2() => uiCaseTest = HighlightAnimation2(testTransform!);

    public void TestKillAnimation1() => uiCaseTest?.Kill();

    protected override void OnCreate() => Only<UIAnimations>.Instance = this;

    /// <summary>The short way from where it is: a lean to the left is read as nearly a whole turn.</summary>
    private static void TurnTo(Rectangle target, float angle, float seconds)
    {
        var now = MathF.IEEERemainder(target.LocalEuler.Z, 360);
        target.Object.DOAction((from, to, share) => target.LocalEuler = new(0, 0, from + (to - from) * share), now, angle, seconds);
    }

    private IEnumerator WiggleAndHop(Rectangle target)
    {
        wiggle?.Stop();
        wiggle = StartRoutine(RotationZAnimation(target, rotationsAmount, targetAngel, rotationsDelay), rests: false);
        yield return Wait.Seconds(rotationsDelay * rotationsAmount + PauseBeforeHop);
        if (target != null) JumpY(target, jumpPositionDeltaY, jumpEaseType);
    }

    private IEnumerator PulseAndTurn(Rectangle target)
    {
        pulse?.Stop();
        pulse = scaleDuration_2 > 0 ? StartRoutine(ScaleAnimation(target), rests: false) : null;
        var left = scaleDuration_2;
        do
        {
            left -= Clock.Delta;
            yield return null;
        }
        while (left > 0);

        pulse?.Stop();
        // The last beat may still be on its way.
        yield return Wait.Seconds(2 * scaleDuration);
        if (target != null) FullRotate(target);
    }

    /// <summary>Whoever is in the air comes down at once, or it would take that height for the ground.</summary>
    private void Land()
    {
        if (jumpYTween is not { isActive: true } || hop is not var (target, ground)) return;
        jumpYTween.Kill();
        target.AnchoredPosition = target.AnchoredPosition with { Y = ground };
    }
}

/// <summary>A highlight that was begun, for whoever wants to end it early.</summary>
public sealed class UIAnimationsCase(Rectangle rectTransform, Routine? routine)
{
    private readonly float startPositionY = rectTransform.AnchoredPosition.Y;

    /// <summary>What it had begun already, a swing or a beat, still comes to its end.</summary>
    public void Kill()
    {
        if (rectTransform != null) rectTransform.AnchoredPosition = rectTransform.AnchoredPosition with { Y = startPositionY };
        if (routine is not null) UIAnimations.Stop(routine);
    }
}
