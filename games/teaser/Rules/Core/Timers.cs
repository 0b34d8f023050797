/*
 * Calls functions at intervals, driven by a component that is updated every frame. Add puts a new
 * timer into a waiting list; Update counts time for the running ones, calls those that are due,
 * drops the deleted ones and only then takes in the waiting ones. So a callback may add or remove
 * timers while Update goes through them.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

public delegate void TimerCallback(object? param);

/// <summary>Calls functions again and again. A timer is known by its function: to add it once more sets it anew.</summary>
public sealed class GameTimers
{
    private const float MostOwed = 0.03f;
    private const float EachFrame = 0.001f;

    private static readonly PerGame<GameTimers?> One = new();

    /// <summary>
    /// Equal delegates are one key: the same method on the same object finds its timer again. A
    /// callback stands in one of the two at most, since Add looks in both first.
    /// </summary>
    private readonly Dictionary<TimerCallback, Anymous_T> _items = [], _toAdd = [];
    private readonly TimersEngine _engine;

    public GameTimers()
    {
        // Set before the component is made, so that a read of inst meanwhile does not build a
        // second one.
        inst = this;
        _engine = World.Current.Create<TimersEngine>("[Xoda.Timers]");
        _engine.Timers = this;
    }

    [AllowNull]
    public static GameTimers inst
    {
        get => One.Value ??= new();
        set => One.Value = value;
    }

    /// <summary>How often the timer that is being called will still come.</summary>
    public static int repeat { get; private set; }

    /// <summary>In real time.</summary>
    /// <param name="repeat">0 goes on until it is removed.</param>
    public void Add(float interval, int repeat, TimerCallback callback) => Add(interval, repeat, true, callback, null);

    /// <summary>In the time of the game.</summary>
    public void AddIgnoreTimeScale(float interval, int repeat, TimerCallback callback) => Add(interval, repeat, false, callback, null);

    public void AddUpdate(TimerCallback callback, object? callbackParam = null) => Add(EachFrame, 0, true, callback, callbackParam);

    public void Add(float interval, int repeat, bool ignoreTimeScale, TimerCallback? callback, object? callbackParam)
    {
        if (callback is null)
        {
            Log.Warn($"timer callback is null, {interval},{repeat}");
            return;
        }

        // A timer in _items is reset in place, even when marked as deleted. A new one waits,
        // because adding to _items would break the loop in Update.
        if (!_items.TryGetValue(callback, out var timer) && !_toAdd.TryGetValue(callback, out timer)) _toAdd[callback] = timer = new();
        timer.Interval = interval;
        timer.Repeat = repeat;
        timer.IsReal = ignoreTimeScale;
        timer.Param = callbackParam;
        timer.Elapsed = 0;
        timer.IsDeleted = false;
    }

    public bool Exists(TimerCallback callback) => _toAdd.ContainsKey(callback) || (_items.TryGetValue(callback, out var timer) && !timer.IsDeleted);

    public void Remove(TimerCallback callback)
    {
        _toAdd.Remove(callback);
        if (_items.TryGetValue(callback, out var timer)) timer.IsDeleted = true;
    }

    public Routine StartCoroutine(IEnumerator routine) => _engine.StartRoutine(routine);

    public void Update()
    {
        var clock = _engine.Clock;
        foreach (var (callback, timer) in _items)
        {
            if (timer.IsDeleted) continue;
            timer.Elapsed += timer.IsReal ? clock.UnscaledDelta : clock.Delta;
            if (timer.Elapsed < timer.Interval) continue;
            // One that is late does not catch up.
            timer.Elapsed -= timer.Interval;
            // With an interval of 0.1, 0.106 elapsed leaves 0.006 for the next round, but 0.14
            // leaves 0.04, which becomes 0.
            if (timer.Elapsed > MostOwed) timer.Elapsed = 0;
            // Marked before the call, so that a callback can add itself again during its last one.
            // An endless timer stays at 0, so repeat reads 0 for it as well as for a last call.
            if (timer.Repeat > 0 && --timer.Repeat == 0) timer.IsDeleted = true;
            repeat = timer.Repeat;
            try
            {
                callback(timer.Param);
            }
            catch (Exception error)
            {
                // A failing callback holds up neither the other timers nor the clean-up below.
                Log.Exception(error);
            }
        }

        foreach (var (callback, timer) in _items)
            if (timer.IsDeleted) _items.Remove(callback);
        foreach (var (callback, timer) in _toAdd) _items[callback] = timer;
        _toAdd.Clear();
    }

    private sealed class Anymous_T
    {
        public float Interval, Elapsed;
        public int Repeat;
        public bool IsReal, IsDeleted;
        public object? Param;
    }
}

/// <summary>Gives the timers their frames.</summary>
public sealed class TimersEngine : Component
{
    [NotStored] public GameTimers? Timers;

    protected override void OnCreate() => World.Scenes.Keep(Object);

    protected override void OnUpdate() => Timers?.Update();
}
