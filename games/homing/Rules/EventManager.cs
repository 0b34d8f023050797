namespace SheepHoming;

/// <summary>What happens in a level, by its name: "LevelStart" when the rope lies, "Succeed" and "Failed" at its end, "LevelEnd" when it is gone.</summary>
public static class EventManager
{
    private static readonly PerGame<Events<string>> One = new(() => new());

    public static void AddEvent(string name, Action handler) => One.Value[name].Add(handler);

    public static void AddEvent<T>(string name, Action<T> handler) => One.Value[name].Add(handler);

    public static void RemoveEvent(string name, Action handler) => One.Value[name].Remove(handler);

    public static void RemoveEvent<T>(string name, Action<T> handler) => One.Value[name].Remove(handler);

    public static void RemoveAllEvents() => One.Value.Clear();

    public static void DispatchEvent(string name) => One.Value[name].Raise();

    public static void DispatchEvent<T>(string name, T arg) => One.Value[name].Raise(arg);
}
