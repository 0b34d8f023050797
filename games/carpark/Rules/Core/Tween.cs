/*
 * Registers running tweens in three lists, one per kind of tick, and offers factory methods that
 * build a tween and run it. A starting tween comes in through AddTween, which also puts it into
 * the open collection, if there is one. The update methods here just count ticks; they do not move
 * the tweens. Ended tweens stay listed until a list is read or reaches its expected size. Reading
 * the lists or counters needs an instance, while AddTween also copes without one.
 */
using System.Collections;

namespace Curbline.Gourdle;

/// <summary>Knows the tweens that are on their way, and makes those that belong to no object.</summary>
[Order(-90)]
public sealed class Tween : Component
{
    private const int Growth = 50;

    /// <summary>How warnings call the ticks.</summary>
    private static readonly string[] TickNames = ["update", "fixed", "late"];

    private static Tween? instance => Only<Tween>.Instance;
    /// <summary>
    /// Static and single: beginning another collection replaces the open one, so collections cannot
    /// be nested.
    /// </summary>
    private static TweenCaseCollection? activeTweenCaseCollection;

    /// <summary>
    /// This and the two arrays below share one index, the number of the TweenType: 0 update, 1
    /// fixed, 2 late.
    /// </summary>
    private readonly List<TweenCase>[] tweens = [[], [], []];
    /// <summary>
    /// Expected counts, not hard limits. Late starts at 0, so unless Init sets another number, the
    /// first late tween already raises it to 50 and logs a warning.
    /// </summary>
    private readonly int[] sizes = [300, 30, 0];
    private readonly int[] ticks = new int[3];

    private static Tween Instance => instance != null ? instance : throw new InvalidOperationException("There is nobody who keeps tweens.");

    /// <summary>How many ticks of each kind have passed.</summary>
    public static int UpdateFramesCount => Instance.ticks[0];

    /// <inheritdoc cref="UpdateFramesCount"/>
    public static int FixedUpdateFramesCount => Instance.ticks[1];

    /// <inheritdoc cref="UpdateFramesCount"/>
    public static int LateUpdateFramesCount => Instance.ticks[2];

    public static IReadOnlyList<TweenCase> UpdateTweens => GetTweens(TweenType.Update);

    public static IReadOnlyList<TweenCase> FixedTweens => GetTweens(TweenType.FixedUpdate);

    public static IReadOnlyList<TweenCase> LateTweens => GetTweens(TweenType.LateUpdate);

    /// <summary>Sets how many tweens each tick is expected to have. More of them are carried out as well, with a warning.</summary>
    public void Init(int tweensUpdateCount, int tweensFixedUpdateCount, int tweensLateUpdateCount)
    {
        // Changes the expected counts alone; tweens already listed stay. Calling it before tweens
        // start avoids warnings about the smaller defaults.
        sizes[0] = tweensUpdateCount;
        sizes[1] = tweensFixedUpdateCount;
        sizes[2] = tweensLateUpdateCount;
    }

    /// <summary>Called by each tween that starts.</summary>
    internal static void AddTween(TweenCase tween, TweenType tweenType)
    {
        // The collection gets the tween even when no instance exists to list it.
        activeTweenCaseCollection?.AddTween(tween);
        if (instance != null) instance.Keep(tween, tweenType);
    }

    /// <summary>Those on their way, in the order in which they began.</summary>
    public static IReadOnlyList<TweenCase> GetTweens(TweenType tweenType)
    {
        var tweens = Instance.tweens[(int)tweenType];
        // Clears out tweens that ended or no longer belong to this tick, since nothing removes
        // them at the moment they end.
        tweens.RemoveAll(tween => !tween.BelongsTo(tweenType));
        // This is the live list and no copy: it changes as tweens start or are cleared out, so
        // copy it before keeping it.
        return tweens;
    }

    /// <summary>
    /// Reaches the tweens listed at this moment; one that starts afterwards is not paused.
    /// </summary>
    public static void Pause(TweenType tweenType) => ForEach(tweenType, static tween => tween.Pause());

    public static void Resume(TweenType tweenType) => ForEach(tweenType, static tween => tween.Resume());

    public static void Remove(TweenType tweenType) => ForEach(tweenType, static tween => tween.Kill());

    public static void PauseAll() => ForAll(Pause);

    public static void ResumeAll() => ForAll(Resume);

    public static void RemoveAll() => ForAll(Remove);

    /// <summary>All tweens that start from now on belong together.</summary>
    public static void BeginTweenCaseCollection() => activeTweenCaseCollection = new();

    /// <summary>
    /// Closes the collection as it hands it over, so tweens that start later do not join it.
    /// Without a matching begin it throws.
    /// </summary>
    public static TweenCaseCollection EndTweenCaseCollection()
    {
        var collection = activeTweenCaseCollection ?? throw new InvalidOperationException("No collection was begun.");
        activeTweenCaseCollection = null;
        return collection;
    }

    /// <summary>For code that is no component itself.</summary>
    public static Routine InvokeCoroutine(IEnumerator enumerator) => Instance.StartRoutine(enumerator);

    public static void StopCustomCoroutine(Routine routine) => routine.Stop();

    public static TweenCase DelayedCall(float delay, Action callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseDefault().Run(delay, unscaledTime, tweenType).OnComplete(callback);

    public static TweenCase DoFloat(
        float startValue, float resultValue, float time, Action<float> callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseFloat(startValue, resultValue, callback).Run(time, unscaledTime, tweenType);

    public static TweenCase DoColor(
        Color startValue, Color resultValue, float time, Action<Color> callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseColor(startValue, resultValue, callback).Run(time, unscaledTime, tweenType);

    /// <summary>Asks in each tick; whoever is asked ends it with <see cref="TweenCase.Complete"/>.</summary>
    public static TweenCase DoWaitForCondition(Action<TweenCase> callback, bool unscaledTime = false, TweenType tweenType = TweenType.Update) =>
        new TweenCaseCondition(callback).Run(float.PositiveInfinity, unscaledTime, tweenType);

    public static TweenCase NextFrame(Action callback, int framesOffset = 1, bool unscaledTime = false, TweenType updateMethod = TweenType.Update)
    {
        // Each call has its own counter, captured by the lambda. An offset of 3 counts 2, 1, 0 and
        // completes the third time it is asked; 1, 0 or a negative number completes the first
        // time.
        var left = framesOffset;
        return DoWaitForCondition(tween =>
        {
            if (--left <= 0) tween.Complete();
        }, unscaledTime, updateMethod).OnComplete(callback);
    }

    protected override void OnCreate()
    {
        // The first instance stays in charge; a later one does not replace it.
        if (instance == null) Only<Tween>.Instance = this;
    }

    protected override void OnUpdate() => ticks[0]++;

    protected override void OnFixedUpdate() => ticks[1]++;

    protected override void OnLateUpdate() => ticks[2]++;

    protected override void OnDestroy()
    {
        // The field is static and would otherwise carry a half-filled collection beyond this
        // component.
        activeTweenCaseCollection = null;
    }

    private static void ForAll(Action<TweenType> action)
    {
        foreach (var type in Enum.GetValues<TweenType>()) action(type);
    }

    private static void ForEach(TweenType tweenType, Action<TweenCase> action)
    {
        // Walks the live list, so the action must not start a tween of the same kind: adding to a
        // list during foreach makes it throw.
        foreach (var tween in GetTweens(tweenType)) action(tween);
    }

    private void Keep(TweenCase tween, TweenType type)
    {
        var known = tweens[(int)type];
        var index = (int)type;
        // Ended tweens are cleared out just when the list looks full, which spares a pass over it
        // at every start. With 300 listed and 20 of them ended, 280 remain and the size stays 300.
        if (known.Count >= sizes[index]) known.RemoveAll(old => !old.BelongsTo(type));
        // Still full after clearing, so the expected size grows by one step, from 300 to 350. The
        // tween is added below in either case; the warning turns none away.
        if (known.Count >= sizes[index])
        {
            sizes[index] += Growth;
            Log.Warn($"[Tween]: The amount of the tweens ({TickNames[index]}) was adjusted. Current size - {sizes[index]}. "
                + "Change the default amount to prevent performance leak!");
        }

        known.Add(tween);
    }
}
