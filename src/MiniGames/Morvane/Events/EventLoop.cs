namespace Morvane;

/// <summary>Something that has happened. Each kind is a class of its own.</summary>
public class BaseEvent;

public interface IEventOperation
{
    /// <param name="type">Exactly that class of events.</param>
    void AddEvent(Type type, Action<BaseEvent> del);

    void RemoveEvent(Type type, Action<BaseEvent> del);

    /// <summary>Tells everybody now.</summary>
    void SendEvent(BaseEvent ev);

    /// <summary>Tells everybody at the end of the next pass.</summary>
    void PostEvent(BaseEvent ev);
}

public interface IEventLoop : IEventOperation
{
    /// <summary>The oldest that was posted, or null.</summary>
    BaseEvent? GetEvent();
}

/// <summary>Who wants to hear of which events, and what was posted. Any thread may post.</summary>
public sealed class EventLoop : IEventLoop
{
    private const int Full = 100;

    private readonly Lock gate = new();
    private readonly Queue<BaseEvent> queEvent = new();
    private readonly Dictionary<Type, Listeners> m_funArr = [];

    /// <summary>Only those that somebody listens to.</summary>
    internal IEnumerable<(Type Type, Listeners Handlers)> Known =>
        m_funArr.Where(one => one.Value.Count > 0).Select(one => (one.Key, one.Value));

    public void AddEvent(Type type, Action<BaseEvent> del)
    {
        if (!m_funArr.TryGetValue(type, out var listeners)) m_funArr[type] = listeners = new(Changes.OfLeavers);
        listeners.Add(del);
    }

    public void RemoveEvent(Type type, Action<BaseEvent> del)
    {
        if (m_funArr.TryGetValue(type, out var listeners) && listeners.Remove(del) && listeners.Count == 0) m_funArr.Remove(type);
    }

    public void PostEvent(BaseEvent ev)
    {
        lock (gate)
        {
            queEvent.Enqueue(ev);
            if (queEvent.Count < Full) return;
        }

        MorvaneFrameworkLog.Warning("EventQue is Full");
    }

    public BaseEvent? GetEvent()
    {
        lock (gate) return queEvent.TryDequeue(out var oldest) ? oldest : null;
    }

    public void SendEvent(BaseEvent ev)
    {
        if (!m_funArr.TryGetValue(ev.GetType(), out var listeners)) return;
        try
        {
            listeners.Raise(ev);
        }
        catch (Exception error) when (error is not MorvaneFrameworkException)
        {
            throw new MorvaneFrameworkException("SendEvent Exception", error);
        }
    }
}
