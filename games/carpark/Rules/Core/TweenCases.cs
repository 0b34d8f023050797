/*
 * Supplies the simple tweens that work through a callback and the generic bases for numbers,
 * vectors, turns and colours. Such a base takes a reader and a writer: the reader runs once,
 * during construction, and the writer runs at each tick with the blended value and at the end with
 * the exact result. ParentOf ties the tween to the object of a Component; tweens without a parent
 * run on the current world.
 */
namespace Curbline.Gourdle;

/// <summary>Only lasts.</summary>
public sealed class TweenCaseDefault : TweenCase
{
    protected override void Invoke(float deltaTime) { }

    protected override void DefaultComplete() { }
}

/// <summary>
/// Has no parent, so no object's end stops it; the callback must stay fit to be called until the
/// tween ends or is killed.
/// </summary>
public sealed class TweenCaseFloat(float startValue, float resultValue, Action<float> callback) : TweenCase
{
    protected override void Invoke(float deltaTime) => callback(startValue + (resultValue - startValue) * Interpolate(state));

    /// <summary>
    /// Gives the exact result without asking the ease, so even a curve that does not end at 1 lands
    /// here.
    /// </summary>
    protected override void DefaultComplete() => callback(resultValue);
}

public sealed class TweenCaseColor(Color startValue, Color resultValue, Action<Color> callback) : TweenCase
{
    protected override void Invoke(float deltaTime) => callback(Color.Lerp(startValue, resultValue, Interpolate(state)));

    protected override void DefaultComplete() => callback(resultValue);
}

/// <summary>Lasts until somebody completes it.</summary>
public sealed class TweenCaseCondition(Action<TweenCase> callback) : TweenCase
{
    /// <summary>
    /// Called at each tick with the tween itself, so the callback can call Complete; Show then
    /// finishes it as soon as the callback returns. Reaching the end of its set time completes it
    /// too.
    /// </summary>
    protected override void Invoke(float deltaTime) => callback(this);

    protected override void DefaultComplete() { }
}

/// <summary>Hands both ends and the eased progress to whoever knows what to do with them.</summary>
public sealed class TweenCaseAction<V>(SceneObject? parentObject, Action<V, V, float> action, V startValue, V resultValue) : TweenCase(parentObject)
{
    protected override void Invoke(float deltaTime) => action(startValue, resultValue, Interpolate(state));

    protected override void DefaultComplete() => action(startValue, resultValue, 1);
}

/// <summary>Any number of a thing.</summary>
public abstract class TweenCaseNumber<T>(T tweenObject, Func<T, float> read, Action<T, float> write, float resultValue)
    : TweenCaseFunction<T, float>(ParentOf(tweenObject), tweenObject, read(tweenObject), resultValue)
{
    protected override void Set(float value) => write(tweenObject, value);

    /// <summary>
    /// An ease may go past 1 and nothing is cut off: from 10 to 20, a share of 1.1 gives 21.
    /// </summary>
    protected override float Between(float from, float to, float share) => from + (to - from) * share;
}

/// <summary>Any place, size or angles of a thing.</summary>
public abstract class TweenCaseVector<T>(T tweenObject, Func<T, Vector3> read, Action<T, Vector3> write, Vector3 resultValue)
    : TweenCaseFunction<T, Vector3>(ParentOf(tweenObject), tweenObject, read(tweenObject), resultValue)
{
    protected override void Set(Vector3 value) => write(tweenObject, value);

    protected override Vector3 Between(Vector3 from, Vector3 to, float share) => Vector3.Lerp(from, to, share);
}

/// <summary>Any turn of a thing, the short way round.</summary>
public abstract class TweenCaseTurn<T>(T tweenObject, Func<T, Quaternion> read, Action<T, Quaternion> write, Quaternion resultValue)
    : TweenCaseFunction<T, Quaternion>(ParentOf(tweenObject), tweenObject, read(tweenObject), resultValue)
{
    protected override void Set(Quaternion value) => write(tweenObject, value);

    protected override Quaternion Between(Quaternion from, Quaternion to, float share) => Quaternion.Lerp(from, to, share);
}

/// <summary>Any colour of a thing.</summary>
public abstract class TweenCasePaint<T>(T tweenObject, Func<T, Color> read, Action<T, Color> write, Color resultValue)
    : TweenCaseFunction<T, Color>(ParentOf(tweenObject), tweenObject, read(tweenObject), resultValue)
{
    protected override void Set(Color value) => write(tweenObject, value);

    protected override Color Between(Color from, Color to, float share) => Color.Lerp(from, to, share);
}
