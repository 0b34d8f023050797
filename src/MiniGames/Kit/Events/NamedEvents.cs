namespace Kit;

/// <summary>What happens in a game, by its name, with a shelf where a value can lie for those who hear of it. A game's own hub is a front of it.</summary>
public sealed class NamedEvents
{
    private readonly Events<string> events = new();
    private readonly Dictionary<string, object?> storage = [];
    private readonly HashSet<string> paused = [];

    public void StartListening(string name, Action listener) => events[name].Add(listener);

    public void StopListening(string name, Action listener) => events[name].Remove(listener);

    public void PauseListening(string name) => paused.Add(name);

    public void RestartListening(string name) => paused.Remove(name);

    /// <summary>Nobody hears of what is paused.</summary>
    public void EmitEvent(string name)
    {
        if (!paused.Contains(name)) events[name].Tell<Action>(static listener => listener());
    }

    public void SetData(string name, object? data) => storage[name] = data;

    public object? GetData(string name) => storage.GetValueOrDefault(name);
}
