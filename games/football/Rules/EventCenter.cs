namespace ZodeRivizaze;

public delegate void CallBack();

public delegate void CallBack<T>(T arg);

public enum EventType
{
    /// <summary>An int: 1 when one of ours stops chasing the ball, -1 for one of theirs, 0 for a kick.</summary>
    Event1,

    /// <summary>A bool: whether we have scored.</summary>
    GameOver,

    /// <summary>A drawn shot is on its way.</summary>
    GameStart,

    /// <summary>The ball lies free, and one of ours is near.</summary>
    ChaseBall,

    TimeScaleUpdate,
}

/// <summary>Tells everybody in the match what happens. Who listens to an event takes the same as all others who do.</summary>
public static class EventCenter
{
    private static readonly PerGame<StrictEvents<EventType>> m_EventTable = new(() => new("移除监听错误，没有事件{0}"));

    public static void AddListener(EventType key, CallBack callBack) => m_EventTable.Value.Add(key, callBack);

    public static void AddListener<T>(EventType key, CallBack<T> callBack) => m_EventTable.Value.Add(key, callBack);

    public static void RemoveListener(EventType key, CallBack callBack) => m_EventTable.Value.Remove(key, callBack);

    public static void RemoveListener<T>(EventType key, CallBack<T> callBack) => m_EventTable.Value.Remove(key, callBack);

    public static void Broadcast(EventType key) => m_EventTable.Value.Tell<CallBack>(key, static listener => listener());

    /// <summary>For scripts, which name no types.</summary>
    public static void Broadcast(EventType key, object? arg) => m_EventTable.Value.TellValues(key, arg);

    public static void Broadcast<T>(EventType key, T arg) => m_EventTable.Value.Tell<CallBack<T>>(key, listener => listener(arg));
}
