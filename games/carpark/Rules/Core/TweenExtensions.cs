/*
 * Builds and starts tweens on a Transform. The extensions pick a tween case for one kind of
 * movement, give it the target and the values to reach, and pass it to Run, which sets length,
 * clock mode and update type before starting it. The started TweenCase comes back, so callers
 * chain SetEasing or OnComplete onto a tween that already runs. DoFollow and DOPingPongScale hand
 * Run an infinite time, so elapsed time does not end them.
 */
namespace Curbline.Gourdle;

/// <summary>What this game's code calls to move things. They start at once, from where the thing is now.</summary>
public static partial class TweenExtensions
{
    /// <summary>
    /// Angles go to another tween case than a Quaternion does, so the type of the second argument
    /// decides how the turn is run. A bare new(...) would leave the compiler undecided between the
    /// two; name the type.
    /// </summary>
    public static TweenCase DORotate(this Transform target, Vector3 resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomRotateAngle(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// A Quaternion holds an orientation but no count of whole turns, so a full spin of 360 degrees
    /// cannot be expressed through this overload.
    /// </summary>
    public static TweenCase DORotate(this Transform target, Quaternion resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomRotateQuaternion(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOLocalRotate(this Transform target, Quaternion resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLocalRotate(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOLocalRotate(this Transform target, Vector3 resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLocalRotateAngle(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOMove(this Transform target, Vector3 resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPosition(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// The end value and the time are both floats, so swapped arguments still compile: DOMoveX(3,
    /// 0.5f) means 3 on X in half a second.
    /// </summary>
    public static TweenCase DOMoveX(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPositionX(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOMoveY(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPositionY(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOMoveZ(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPositionZ(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// One tween covers both axes, so a single OnComplete marks the arrival; DOMoveX beside DOMoveZ
    /// would give two tweens to wait for.
    /// </summary>
    public static TweenCase DOMoveXZ(this Transform target, float resultValueX, float resultValueZ, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPositionXZ(target, resultValueX, resultValueZ).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// The end value counts from the parent: EnvironmentController.NewLevelTransition passes places
    /// here that its Init would write to LocalPosition.
    /// </summary>
    public static TweenCase DOLocalMove(this Transform target, Vector3 resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLocalMove(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOLocalMoveX(this Transform target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLocalPositionX(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOLocalMoveY(this Transform target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLocalPositionY(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOLocalMoveZ(this Transform target, float resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLocalPositionZ(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Takes an end scale for each axis, which the environment needs to stretch its strips
    /// differently along X and Z.
    /// </summary>
    public static TweenCase DOScale(this Transform target, Vector3 resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomScale(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Spreads one number over the three axes and shares the tween case of the Vector3 form: 1.1
    /// becomes (1.1, 1.1, 1.1). It is the scale to end with, not a factor on the present one, so a
    /// target with unequal axes loses its proportions.
    /// </summary>
    public static TweenCase DOScale(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomScale(target, new(resultValue)).Run(time, unscaledTime, tweenType);

    public static TweenCase DOScaleX(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomScaleX(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOScaleY(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomScaleY(target, resultValue).Run(time, unscaledTime, tweenType);

    public static TweenCase DOScaleZ(this Transform target, float resultValue, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomScaleZ(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// The time is for the whole path, not for each leg. The sequence is handed to the tween case
    /// without being read here.
    /// </summary>
    public static TweenCase DoPath(this Transform target, IEnumerable<Vector3> path, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomDoPath(target, path).Run(time, unscaledTime, tweenType);

    public static TweenCase DOLookAt(this Transform target, Vector3 resultValue, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLookAt(target, resultValue).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Unlike the other options, the type has no default and stands before the time, so each caller
    /// must choose it.
    /// </summary>
    public static TweenCase DOLookAt2D(this Transform target, Vector3 resultValue, LookAtType type, float time, bool unscaledTime = false,
        TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomLookAt2D(target, resultValue, type).Run(time, unscaledTime, tweenType);

    /// <summary>
    /// Takes a strength instead of a value to reach; it stands before the time, and both are
    /// floats.
    /// </summary>
    public static TweenCase DOShake(this Transform target, float magnitude, float time, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomShake(target, magnitude).Run(time, unscaledTime, tweenType);

    /// <summary>Ends when it has come so near.</summary>
    public static TweenCase DoFollow(
        this Transform tweenObject, Transform target, float speed, float minimumDistance, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomFollow(tweenObject, target, speed, minimumDistance).Run(float.PositiveInfinity, unscaledTime, tweenType);

    /// <summary>
    /// Two scalings run inside one tween, so Run gets the sum of their times: 0.1 and 0.1, as for
    /// the coin on the win panel, last 0.2 seconds, and OnComplete follows the second. Each half
    /// has its own easing.
    /// </summary>
    public static TweenCase DOPushScale(
        this Transform target, Vector3 firstScale, Vector3 secondScale, float firstScaleTime, float secondScaleTime,
            Ease.Type firstScaleEasing = Ease.Type.Linear,
        Ease.Type secondScaleEasing = Ease.Type.Linear, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPushScale(target, firstScale, secondScale, firstScaleTime, secondScaleTime, firstScaleEasing, secondScaleEasing)
            .Run(firstScaleTime + secondScaleTime, unscaledTime, tweenType);

    /// <summary>
    /// Only widens both numbers to equal axes and leaves the rest to the Vector3 form, so the total
    /// time is worked out in one place.
    /// </summary>
    public static TweenCase DOPushScale(
        this Transform target, float firstScale, float secondScale, float firstScaleTime, float secondScaleTime, Ease.Type firstScaleEasing = Ease.Type.Linear,
        Ease.Type secondScaleEasing = Ease.Type.Linear, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        target.DOPushScale(
            new Vector3(firstScale), new Vector3(secondScale), firstScaleTime, secondScaleTime, firstScaleEasing, secondScaleEasing, unscaledTime, tweenType);

    /// <summary>Without end.</summary>
    public static TweenCase DOPingPongScale(
        this Transform target, Vector3 minValue, Vector3 maxValue, float time, Ease.Type positiveScaleEasing = Ease.Type.Linear,
        Ease.Type negativeScaleEasing = Ease.Type.Linear, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseTransfomPingPongScale(target, minValue, maxValue, time, positiveScaleEasing, negativeScaleEasing)
            .Run(float.PositiveInfinity, unscaledTime, tweenType);

    /// <summary>
    /// StartTween comes last, so that length, clock mode and update type are set before the tween
    /// begins. Extensions that build a tween case end here; a new one should too, or its tween is
    /// never started.
    /// </summary>
    internal static TweenCase Run(this TweenCase tween, float time, bool unscaledTime, TweenType tweenType) =>
        tween.SetTime(time).SetUnscaledMode(unscaledTime).SetType(tweenType).StartTween();
}
