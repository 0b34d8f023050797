namespace Engine;

/// <summary>Any list of listeners.</summary>
public interface IListeners
{
    int Count { get; }

    /// <summary>Removes all that were added; those of the template stay.</summary>
    void Clear();
}

/// <summary>
/// Who is told when something happens: first the calls that the template binds, then listeners added by code and scripts, in order.
/// Listeners may come and go while it is raised; the present round does not change. One that fails does not stop the others.
/// </summary>
[Stored]
public abstract class EventListBase<TListener> : IListeners where TListener : Delegate
{
    public BoundCalls Bound = new();

    private TListener[] listeners = [];

    public int Count => Bound.Count + listeners.Length;

    /// <summary>Who adds nothing hears of it here: with the first click nobody would know where that was.</summary>
    public void Add(TListener listener)
    {
        ArgumentNullException.ThrowIfNull(listener);
        listeners = [.. listeners, listener];
    }

    /// <summary>Removes the first equal one.</summary>
    public void Remove(TListener listener)
    {
        var index = Array.IndexOf(listeners, listener);
        if (index >= 0) listeners = [.. listeners[..index], .. listeners[(index + 1)..]];
    }

    /// <inheritdoc/>
    public void Clear() => listeners = [];

    private protected TListener[] Listeners => listeners;
}

/// <inheritdoc/>
[Stored]
public class EventList : EventListBase<Action>
{
    public void Raise()
    {
        var added = Listeners;
        Bound.Run();
        foreach (var listener in added) listener.Tell();
    }
}

/// <inheritdoc/>
[Stored]
public class EventList<T> : EventListBase<Action<T>>
{
    public void Raise(T value)
    {
        var added = Listeners;
        if (Bound.Count > 0) Bound.Run(value);
        foreach (var listener in added) listener.Tell(value);
    }
}
