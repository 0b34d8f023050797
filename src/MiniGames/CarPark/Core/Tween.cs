/*
 * Builds its helpers on DoFloat, which lets the current world count from one value to another and
 * wraps that in a TweenCase. Delays and waits ignore the number and colours use it as a share, so
 * all of them need a current world.
 */
using Engine;

namespace Curbline.Gourdle;

/// <summary>Tweens that belong to no object.</summary>
public static class Tween
{
    public static TweenCase DelayedCall(float delay, Action callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        DoFloat(0, 1, delay, static _ => { }, unscaledTime, tweenType).OnComplete(callback);

    public static TweenCase DoFloat(
        float startValue, float resultValue, float time, Action<float> callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new(World.Current.Count(startValue, resultValue, time, callback), unscaledTime, tweenType);

    public static TweenCase DoColor(
        Color startValue, Color resultValue, float time, Action<Color> callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        DoFloat(0, 1, time, share => callback(Color.Lerp(startValue, resultValue, share)), unscaledTime, tweenType);

    /// <summary>Asks in each tick; whoever is asked ends it with <see cref="TweenCase.Complete"/>.</summary>
    public static TweenCase DoWaitForCondition(Action<TweenCase> callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update)
    {
        TweenCase? made = null;
        // The callback hands out the tween that is only returned here, so this must be assigned
        // before the first tick. The endless time keeps it from finishing by itself.
        return made = DoFloat(0, 1, float.PositiveInfinity, _ =>
        {
            if (!made!.isCompleted) callback(made);
        }, unscaledTime, tweenType);
    }

    public static TweenCase NextFrame(Action callback, int framesOffset = 1, bool unscaledTime = false, TweenType updateMethod = TweenType.Update)
    {
        var left = framesOffset;
        return DoWaitForCondition(tween =>
        {
            // With an offset of 2 the first tick leaves 1 and the second 0, which completes it; 0
            // or less ends at the first tick, as 1 does.
            if (--left <= 0) tween.Complete();
        }, unscaledTime, updateMethod).OnComplete(callback);
    }
}
