/*
 * Moves work between threads and the game, and carries events inside it. Runloop takes observers
 * from any thread, runs them in OnUpdate and keeps the reusable ones by type. LoomManager runs
 * actions on the thread pool; what they want done in the game comes back through QueueOnMainThread
 * and runs in its OnUpdate. EventManager passes numbered events to delegates whose type must match
 * the broadcast.
 */
using System.Collections.Concurrent;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Manager;

/// <summary>Something that any thread hands to the game.</summary>
public class RunloopObserver
{
    /// <summary>Whether it is kept for another time.</summary>
    public bool recycle;

    public virtual void Operate() { }

    /// <summary>
    /// Called before the observer is kept for reuse, so a subclass should drop its old data here.
    /// </summary>
    public virtual void Reset() { }
}

public sealed class ActionObserver(Action? call) : RunloopObserver
{
    public override void Operate() => call?.Invoke();
}

/// <summary>Runs in each frame what other threads have put there, also what comes meanwhile.</summary>
public sealed class Runloop : BaseManager<Runloop>
{
    public const int MaxRecycle = 64;

    private readonly ConcurrentQueue<RunloopObserver> m_queue = [];
    private readonly ConcurrentDictionary<Type, ConcurrentQueue<RunloopObserver>> m_recycleDict = [];

    /// <summary>On the game's own thread; others keep the loop they belong to and call <see cref="AddObserver"/>.</summary>
    public static void Add(RunloopObserver? observer) => Instance.AddObserver(observer);

    public void AddObserver(RunloopObserver? observer)
    {
        if (observer is not null) m_queue.Enqueue(observer);
    }

    public static T Create<T>() where T : RunloopObserver, new() => Instance.Make<T>();

    /// <summary>The same from any thread.</summary>
    public T Make<T>() where T : RunloopObserver, new()
    {
        // The store is keyed by the exact runtime type, so the cast holds.
        var made = (T?)CreateObserverFromRecycle(typeof(T)) ?? new();
        // Marks it for return after Operate. Whoever adds it must then let go of it, since it may
        // be reset and lent again.
        made.recycle = true;
        return made;
    }

    public RunloopObserver? CreateObserverFromRecycle(Type type) => m_recycleDict.TryGetValue(type, out var idle)
        && idle.TryDequeue(out var oldest) ? oldest : null;

    public void RecycleObserver(RunloopObserver observer)
    {
        var idle = m_recycleDict.GetOrAdd(observer.GetType(), _ => []);
        // Beyond 64 idle ones of a type, the observer is dropped without a Reset.
        if (idle.Count >= MaxRecycle) return;
        observer.Reset();
        idle.Enqueue(observer);
    }

    public RunloopObserver? Pop() => m_queue.TryDequeue(out var next) ? next : null;

    protected override void OnUpdate()
    {
        // Goes on until the queue is empty, so an observer that adds itself again on every run
        // would keep the frame from ending.
        while (Pop() is { } next)
        {
            try
            {
                next.Operate();
            }
            catch (Exception error)
            {
                // An error is logged and the loop goes on; the observer is still recycled below.
                Log.Exception(error, this);
            }

            if (next.recycle) RecycleObserver(next);
        }
    }
}

/// <summary>Runs work on other threads, at most eight at a time, and brings what they answer back to the game.</summary>
public sealed class LoomManager : BaseManager<LoomManager>
{
    public const int maxThreads = 8;

    /// <summary>
    /// The first queue is for the game's thread, the second for work that has no thread yet.
    /// </summary>
    private readonly ConcurrentQueue<Action> _actions = [], waiting = [];
    private readonly List<(float Time, Action Action)> _delayed = [];
    private int numThreads;

    /// <param name="time">Seconds of the game to wait.</param>
    public void QueueOnMainThread(Action action, float time = 0)
    {
        // Exactly 0 takes the quick queue. With 0.5 at time 10, the action runs in the first frame
        // at 10.5 or later.
        if (time == 0) _actions.Enqueue(action);
        else lock (_delayed) _delayed.Add((Clock.Time + time, action));
    }

    /// <summary>What comes while eight are at work waits for its turn; the game does not.</summary>
    public void RunAsync(Action action)
    {
        waiting.Enqueue(action);
        StartNext();
    }

    protected override void OnUpdate()
    {
        // The count is taken once, so actions queued by these actions wait for the next frame,
        // unlike in Runloop.
        for (var count = _actions.Count; count > 0 && _actions.TryDequeue(out var action); count--) action.Tell();
        Action[] due;
        lock (_delayed)
        {
            if (_delayed.Count == 0) return;
            // Copied and removed under one lock, then run outside it, so that other threads can
            // queue meanwhile. Due actions run in the order they were added, not by their time.
            due = [.. _delayed.Where(item => item.Time <= Clock.Time).Select(item => item.Action)];
            _delayed.RemoveAll(item => item.Time <= Clock.Time);
        }

        foreach (var action in due) action.Tell();
    }

    private void StartNext()
    {
        // Takes a place first and gives it back if there is none or nothing waits. A ninth action
        // counts to 9, goes back to 8 and stays in waiting until a finishing one fetches it.
        if (Interlocked.Increment(ref numThreads) > maxThreads || !waiting.TryDequeue(out var action))
        {
            Interlocked.Decrement(ref numThreads);
            return;
        }

        ThreadPool.QueueUserWorkItem(_ =>
        {
            action.Tell();
            // The place is freed before the next start; otherwise StartNext would count nine while
            // eight are busy and leave the action waiting.
            Interlocked.Decrement(ref numThreads);
            if (!waiting.IsEmpty) StartNext();
        });
    }
}

/// <summary>
/// One form for each number of arguments, from none to five.
/// </summary>
public delegate void CallBack();
public delegate void CallBack<in T>(T arg);
public delegate void CallBack<in T, in X>(T arg1, X arg2);
public delegate void CallBack<in T, in X, in Y>(T arg1, X arg2, Y arg3);
public delegate void CallBack<in T, in X, in Y, in Z>(T arg1, X arg2, Y arg3, Z arg4);
public delegate void CallBack<in T, in X, in Y, in Z, in W>(T arg1, X arg2, Y arg3, Z arg4, W arg5);

public static class EventConst
{
    /// <summary>
    /// Events share one table, so each needs a number of its own.
    /// </summary>
    public const int UI_UPDATEVIEW_UPDATE_PROGRESS = 100, APPLICATION_PAUSE = 101;
}

/// <summary>Carries events by number. All who listen to one number have functions of the same kind: anything else is refused.</summary>
public sealed class EventManager : SingletonBase<EventManager>
{
    private readonly StrictEvents<int> _eventDic = new();

    public void AddListener(int eventId, CallBack callback) => _eventDic.Add(eventId, callback);

    public void AddListener<T>(int eventId, CallBack<T> callback) => _eventDic.Add(eventId, callback);

    public void AddListener<T, X>(int eventId, CallBack<T, X> callback) => _eventDic.Add(eventId, callback);

    public void AddListener<T, X, Y>(int eventId, CallBack<T, X, Y> callback) => _eventDic.Add(eventId, callback);

    public void AddListener<T, X, Y, Z>(int eventId, CallBack<T, X, Y, Z> callback) => _eventDic.Add(eventId, callback);

    public void AddListener<T, X, Y, Z, W>(int eventId, CallBack<T, X, Y, Z, W> callback) => _eventDic.Add(eventId, callback);

    public void RemoveListener(int eventId, CallBack callback) => _eventDic.Remove(eventId, callback);

    public void RemoveListener<T>(int eventId, CallBack<T> callback) => _eventDic.Remove(eventId, callback);

    public void RemoveListener<T, X>(int eventId, CallBack<T, X> callback) => _eventDic.Remove(eventId, callback);

    public void RemoveListener<T, X, Y>(int eventId, CallBack<T, X, Y> callback) => _eventDic.Remove(eventId, callback);

    public void RemoveListener<T, X, Y, Z>(int eventId, CallBack<T, X, Y, Z> callback) => _eventDic.Remove(eventId, callback);

    public void RemoveListener<T, X, Y, Z, W>(int eventId, CallBack<T, X, Y, Z, W> callback) => _eventDic.Remove(eventId, callback);

    public void Broadcast(int eventId) => _eventDic.Tell<CallBack>(eventId, static listener => listener());

    /// <summary>For scripts, which name no types.</summary>
    public void Broadcast(int eventId, params object?[] args) => _eventDic.TellValues(eventId, args);

    /// <summary>
    /// The type of the value picks the delegate: Broadcast(100, 0.5f) looks for
    /// CallBack&lt;float&gt;, so the listener must be added with that type. An array of objects
    /// goes to the form for scripts instead.
    /// </summary>
    public void Broadcast<T>(int eventId, T arg) => _eventDic.Tell<CallBack<T>>(eventId, listener => listener(arg));

    public void Broadcast<T, X>(int eventId, T arg1, X arg2) => _eventDic.Tell<CallBack<T, X>>(eventId, listener => listener(arg1, arg2));

    public void Broadcast<T, X, Y>(int eventId, T arg1, X arg2, Y arg3) =>
        _eventDic.Tell<CallBack<T, X, Y>>(eventId, listener => listener(arg1, arg2, arg3));

    public void Broadcast<T, X, Y, Z>(int eventId, T arg1, X arg2, Y arg3, Z arg4) =>
        _eventDic.Tell<CallBack<T, X, Y, Z>>(eventId, listener => listener(arg1, arg2, arg3, arg4));

    public void Broadcast<T, X, Y, Z, W>(int eventId, T arg1, X arg2, Y arg3, Z arg4, W arg5) =>
        _eventDic.Tell<CallBack<T, X, Y, Z, W>>(eventId, listener => listener(arg1, arg2, arg3, arg4, arg5));
}
