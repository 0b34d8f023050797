/*
 * Keeps a list of listeners for each key and calls them in turn when that key is dispatched. The
 * typed overloads all end in Add or Remove, which handle plain delegates, so one key can hold
 * listeners of different shapes. The shape is checked only on dispatch, where the first listener
 * that does not fit ends the round. Two fields must stay in step: events holds the listeners, and
 * keys remembers which keys were used, for ToString to walk through.
 */
using System.Text;

namespace LimbFight;

/// <summary>Calls those who listen to a key, with up to four values.</summary>
public interface IEventManager<T> where T : notnull
{
    void AddEventListener(T key, Action? call);

    void AddEventListener<A1>(T key, Action<A1>? call);

    void AddEventListener<A1, A2>(T key, Action<A1, A2>? call);

    void AddEventListener<A1, A2, A3>(T key, Action<A1, A2, A3>? call);

    void AddEventListener<A1, A2, A3, A4>(T key, Action<A1, A2, A3, A4>? call);

    void RemoveEventListener(T key, Action? call);

    void RemoveEventListener<A1>(T key, Action<A1>? call);

    void RemoveEventListener<A1, A2>(T key, Action<A1, A2>? call);

    void RemoveEventListener<A1, A2, A3>(T key, Action<A1, A2, A3>? call);

    void RemoveEventListener<A1, A2, A3, A4>(T key, Action<A1, A2, A3, A4>? call);

    void RemoveEvent(T key);

    void RemoveAllEvents();

    void DispatchEvent(T key);

    void DispatchEvent<A1>(T key, A1 a1);

    void DispatchEvent<A1, A2>(T key, A1 a1, A2 a2);

    void DispatchEvent<A1, A2, A3>(T key, A1 a1, A2 a2, A3 a3);

    void DispatchEvent<A1, A2, A3, A4>(T key, A1 a1, A2 a2, A3 a3, A4 a4);

    int GetEventListenerCount(T key);

    /// <summary>
    /// Any class already meets this through object, so the compiler does not ask for an override;
    /// without one the text would be just the type's name.
    /// </summary>
    string ToString();
}

public static class EventManagerBuilder
{
    public static IEventManager<T> Build<T>() where T : notnull => new EventManager<T>();
}

/// <summary>Whoever listens in another shape than an event has ends it: those behind him do not hear of it. Whoever fails holds up nobody.</summary>
public sealed class EventManager<T> : IEventManager<T> where T : notnull
{
    /// <summary>
    /// Nothing here makes a list for a new key: each method relies on the indexer to hand one out.
    /// </summary>
    private readonly Events<T> events = new(Changes.AtOnce);
    /// <summary>
    /// In the order in which keys first got a listener.
    /// </summary>
    private readonly List<T> keys = [];

    public void AddEventListener(T key, Action? call) => Add(key, call);

    public void AddEventListener<A1>(T key, Action<A1>? call) => Add(key, call);

    public void AddEventListener<A1, A2>(T key, Action<A1, A2>? call) => Add(key, call);

    public void AddEventListener<A1, A2, A3>(T key, Action<A1, A2, A3>? call) => Add(key, call);

    public void AddEventListener<A1, A2, A3, A4>(T key, Action<A1, A2, A3, A4>? call) => Add(key, call);

    public void RemoveEventListener(T key, Action? call) => Remove(key, call);

    public void RemoveEventListener<A1>(T key, Action<A1>? call) => Remove(key, call);

    public void RemoveEventListener<A1, A2>(T key, Action<A1, A2>? call) => Remove(key, call);

    public void RemoveEventListener<A1, A2, A3>(T key, Action<A1, A2, A3>? call) => Remove(key, call);

    public void RemoveEventListener<A1, A2, A3, A4>(T key, Action<A1, A2, A3, A4>? call) => Remove(key, call);

    public void RemoveEvent(T key)
    {
        events[key].Clear();
        keys.Remove(key);
    }

    public void RemoveAllEvents()
    {
        events.Clear();
        keys.Clear();
    }

    public void DispatchEvent(T key)
    {
        // With an Action listed ahead of an Action<int>, this tells the first and stops at the
        // second, while DispatchEvent(key, 5) stops at once and tells nobody.
        foreach (var call in events[key])
            if (Listeners.Fit<Action>(call) is { } fitting) fitting.Tell();
            else return;
    }

    /// <summary>
    /// A1 comes from the declared type of the argument, not from what it is at run time: a
    /// Character held in a Component variable looks for an Action&lt;Component&gt;.
    /// </summary>
    public void DispatchEvent<A1>(T key, A1 a1)
    {
        foreach (var call in events[key])
            if (Listeners.Fit<Action<A1>>(call) is { } fitting) fitting.Tell(a1);
            else return;
    }

    public void DispatchEvent<A1, A2>(T key, A1 a1, A2 a2)
    {
        foreach (var call in events[key])
            if (Listeners.Fit<Action<A1, A2>>(call) is { } fitting) fitting.Tell(listener => listener(a1, a2));
            else return;
    }

    public void DispatchEvent<A1, A2, A3>(T key, A1 a1, A2 a2, A3 a3)
    {
        foreach (var call in events[key])
            if (Listeners.Fit<Action<A1, A2, A3>>(call) is { } fitting) fitting.Tell(listener => listener(a1, a2, a3));
            else return;
    }

    public void DispatchEvent<A1, A2, A3, A4>(T key, A1 a1, A2 a2, A3 a3, A4 a4)
    {
        foreach (var call in events[key])
            if (Listeners.Fit<Action<A1, A2, A3, A4>>(call) is { } fitting) fitting.Tell(listener => listener(a1, a2, a3, a4));
            else return;
    }

    /// <summary>For scripts, which name no types.</summary>
    public void DispatchEvent(T key, params object?[] values)
    {
        // The interface lacks this overload, so it needs the class itself. Typed arguments such as
        // a single int still go to the generic overloads; five or more values end up here.
        foreach (var call in events[key])
            if (!Listeners.TellValues(call, values)) return;
    }

    /// <summary>
    /// Counts listeners of every shape, so a dispatch may reach fewer than this.
    /// </summary>
    public int GetEventListenerCount(T key) => events[key].Count;

    public override string ToString()
    {
        var text = new StringBuilder();
        foreach (var key in keys)
        {
            text.Append($"{key}: \n");
            // Target is null for a static method, which leaves nothing before the colon.
            foreach (var call in events[key]) text.Append($"    {call.Target}:{call.Method}\n");
        }

        return text.ToString();
    }

    private void Add(T key, Delegate? call)
    {
        if (call is null) return;
        if (!keys.Contains(key)) keys.Add(key);
        // Adding the same listener twice leaves it listed once, so one dispatch does not call it
        // twice.
        if (!events[key].Has(call)) events[key].Add(call);
    }

    private void Remove(T key, Delegate? call)
    {
        // The key stays in keys even when its last listener goes, so ToString still prints its
        // heading until RemoveEvent or RemoveAllEvents.
        if (call is not null) events[key].Remove(call);
    }
}
