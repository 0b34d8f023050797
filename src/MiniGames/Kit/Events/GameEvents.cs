namespace Kit;

/// <summary>Events of the running game by name. A name is sent with one value or with none; its listeners must fit. Each game derives its own.</summary>
/// <remarks>One that fails is logged, and the level goes on.</remarks>
public abstract class GameEvents
{
    private static readonly PerGame<Events<string>> Known = new(() => new());

    public static void AddEvent(string eventName, Action action) => Known.Value[eventName].Add(action);

    public static void AddEvent<T>(string eventName, Action<T> action) => Known.Value[eventName].Add(action);

    /// <summary>One that was added twice is still heard once.</summary>
    public static void RemoveEvent(string eventName, Action action) => Known.Value[eventName].Remove(action);

    /// <inheritdoc cref="RemoveEvent(string, Action)"/>
    public static void RemoveEvent<T>(string eventName, Action<T> action) => Known.Value[eventName].Remove(action);

    public static void RemoveAllEvents() => Known.Value.Clear();

    public static void DispatchEvent(string eventName) => Known.Value[eventName].Tell<Action>(static listener => listener());

    /// <summary>For scripts, which name no types.</summary>
    public static void DispatchEvent(string eventName, object? arg) => Known.Value[eventName].TellValues(arg);

    public static void DispatchEvent<T>(string eventName, T arg) => Known.Value[eventName].Tell<Action<T>>(listener => listener(arg));
}
