/*
 * Holds the tweens that need more than a plain blend of two values: two-step and endless scaling,
 * a path, a chase, turning toward a point, and shaking. Invoke places the thing for the present
 * tick, from state or, where the movement keeps its own pace, from deltaTime; DefaultComplete
 * gives the resting value. What a field or constructor reads is fixed when the tween is made.
 */
namespace Curbline.Gourdle;

/// <summary>To a first size, and from there to a second one.</summary>
public sealed class TweenCaseTransfomPushScale(
    Transform tweenObject, Vector3 firstScale, Vector3 secondScale, float firstScaleTime, float secondScaleTime, Ease.Type firstScaleEasing,
        Ease.Type secondScaleEasing)
    : TweenCase(tweenObject.Object)
{
    private readonly Vector3 startValue = tweenObject.LocalScale;

    protected override void Invoke(float deltaTime)
    {
        // Spreads state over both times, so the steps last as given only when the tween's own time
        // is their sum. With 0.2 and 0.3, a state of 0.5 gives 0.25: the second step stands at
        // 0.05 / 0.3, about 0.17. The easing set on the tween itself is not used.
        var elapsed = (firstScaleTime + secondScaleTime) * state;
        tweenObject.LocalScale = elapsed < firstScaleTime
            ? Vector3.Lerp(startValue, firstScale, Ease.Interpolate(elapsed / firstScaleTime, firstScaleEasing))
            : Vector3.Lerp(firstScale, secondScale, Ease.Interpolate((elapsed - firstScaleTime) / secondScaleTime, secondScaleEasing));
    }

    protected override void DefaultComplete() => tweenObject.LocalScale = secondScale;
}

/// <summary>Grows and shrinks without end, each in so many seconds.</summary>
public sealed class TweenCaseTransfomPingPongScale(
    Transform tweenObject, Vector3 minValue, Vector3 maxValue, float time, Ease.Type positiveScaleEasing, Ease.Type negativeScaleEasing)
        : TweenCase(tweenObject.Object)
{
    private float elapsed;

    protected override void Invoke(float deltaTime)
    {
        // Keeps its own time, as state runs from 0 to 1 only once. The remainder wraps it after
        // one growth and one shrinking: with a time of 0.5, 0.9 + 0.2 becomes 0.1.
        elapsed = (elapsed + deltaTime) % (2 * time);
        tweenObject.LocalScale = elapsed < time
            ? Vector3.Lerp(minValue, maxValue, Ease.Interpolate(elapsed / time, positiveScaleEasing))
            : Vector3.Lerp(maxValue, minValue, Ease.Interpolate(elapsed / time - 1, negativeScaleEasing));
    }

    protected override void DefaultComplete() => tweenObject.LocalScale = minValue;
}

/// <summary>From point to point at an even pace.</summary>
public sealed class TweenCaseTransfomDoPath(Transform tweenObject, IEnumerable<Vector3> path) : TweenCase(tweenObject.Object)
{
    private readonly Spline way = new(path, SplineKind.Straight);

    protected override void Invoke(float deltaTime) => tweenObject.Position = way.At(Interpolate(state));

    protected override void DefaultComplete() => tweenObject.Position = way.At(1);
}

/// <summary>Runs after something that moves, until it is near enough.</summary>
public sealed class TweenCaseTransfomFollow(Transform tweenObject, Transform target, float speed, float minimumDistance) : TweenCase(tweenObject.Object)
{
    protected override void Invoke(float deltaTime)
    {
        if (target == null)
        {
            // With nothing left to chase it is killed, not completed, so isCompleted stays false.
            Kill();
            return;
        }

        var way = target.Position - tweenObject.Position;
        // Negative when already nearer than the minimum; then there is no step back and the tween
        // completes at once. At distance 5 with a minimum of 1, 4 are left, and speed 10 with a
        // tick of 0.1 moves 1 unit, a fifth of the way.
        var left = way.Length() - minimumDistance;
        if (left > 0) tweenObject.Position += way * (MathF.Min(speed * deltaTime, left) / way.Length());
        if (speed * deltaTime >= left) Complete();
    }

    protected override void DefaultComplete() { }
}

/// <summary>Turns its eyes from what is ahead to a point.</summary>
public sealed class TweenCaseTransfomLookAt(Transform tweenObject, Vector3 resultValue)
    : TweenCaseVector<Transform>(tweenObject, t => t.Position + t.Forward * Vector3.Distance(t.Position, resultValue), Face, resultValue)
{
    private static void Face(Transform target, Vector3 point)
    {
        // When the point lies straight behind, the blend can pass through the Transform's own
        // place, which gives no direction; that tick keeps the old rotation.
        if (point != target.Position) target.Rotation = Rotation.Towards(point - target.Position);
    }
}

/// <summary>The side of a flat picture that is to face a point.</summary>
public enum LookAtType
{
    Up,
    Right,
    Forward,
}

/// <summary>Turns a flat picture until one of its sides faces a point.</summary>
public sealed class TweenCaseTransfomLookAt2D(Transform tweenObject, Vector3 resultValue, LookAtType type)
    : TweenCaseTurn<Transform>(tweenObject, static t => t.Rotation, static (t, v) => t.Rotation = v, Facing(resultValue - tweenObject.Position, type))
{
    /// <summary>
    /// Worked out once, from the position when the tween is made. Atan2 measures from the X axis,
    /// so Up takes off 90: a way of (0, 1) gives 90 - 90 = 0. Forward turns about Y instead.
    /// </summary>
    private static Quaternion Facing(Vector3 way, LookAtType type) => type switch
    {
        LookAtType.Up => Rotation.FromEuler(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90),
        LookAtType.Right => Rotation.FromEuler(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI),
        _ => Rotation.FromEuler(0, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0),
    };
}

/// <summary>Trembles, and rests where it began.</summary>
public sealed class TweenCaseTransfomShake(Transform tweenObject, float magnitude) : TweenCase(tweenObject.Object)
{
    private readonly Vector3 startValue = tweenObject.Position;

    /// <summary>
    /// Offsets start from the stored place, so they do not add up. Their strength follows the eased
    /// state and by default grows until DefaultComplete puts the thing back.
    /// </summary>
    protected override void Invoke(float deltaTime) =>
        tweenObject.Position = startValue + tweenObject.World.Dice.OnSphere() * (magnitude * Interpolate(state));

    protected override void DefaultComplete() => tweenObject.Position = startValue;
}

/// <inheritdoc cref="TweenCaseTransfomShake"/>
public sealed class TweenCaseRectTransformShake(Rectangle tweenObject, float magnitude) : TweenCase(tweenObject.Object)
{
    private readonly Vector2 startValue = tweenObject.AnchoredPosition;

    protected override void Invoke(float deltaTime) =>
        tweenObject.AnchoredPosition = startValue + tweenObject.World.Dice.InCircle() * (magnitude * Interpolate(state));

    protected override void DefaultComplete() => tweenObject.AnchoredPosition = startValue;
}
