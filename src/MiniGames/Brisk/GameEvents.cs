namespace Brisk;

/// <summary>Events of the running game by name. A name is sent with one value or with none; its listeners must fit. Each game derives its own.</summary>
public abstract class GameEvents
{
    private static readonly PerGame<Dictionary<string, List<Delegate>>> Known = new(() => []);

    public static void AddEvent(string eventName, Action action) => Add(eventName, action);

    public static void AddEvent<T>(string eventName, Action<T> action) => Add(eventName, action);

    /// <summary>One that was added twice is still heard once.</summary>
    public static void RemoveEvent(string eventName, Action action) => Remove(eventName, action);

    /// <inheritdoc cref="RemoveEvent(string, Action)"/>
    public static void RemoveEvent<T>(string eventName, Action<T> action) => Remove(eventName, action);

    public static void RemoveAllEvents() => Known.Value.Clear();

    public static void DispatchEvent(string eventName)
    {
        foreach (var action in Listeners(eventName)) ((Action)action)();
    }

    public static void DispatchEvent<T>(string eventName, T arg)
    {
        foreach (var action in Listeners(eventName)) ((Action<T>)action)(arg);
    }

    /// <summary>As they are now: they may come and go while they are called.</summary>
    private static Delegate[] Listeners(string name) => Known.Value.TryGetValue(name, out var list) ? [.. list] : [];

    private static void Add(string name, Delegate action)
    {
        if (!Known.Value.TryGetValue(name, out var list)) Known.Value[name] = list = [];
        list.Add(action);
    }

    private static void Remove(string name, Delegate action)
    {
        if (Known.Value.TryGetValue(name, out var list) && list.Remove(action) && list.Count == 0) Known.Value.Remove(name);
    }
}
