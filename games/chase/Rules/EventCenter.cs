namespace CarChase;

public static class DelayExtend
{
    /// <summary>Calls back after so many seconds, unless the object is gone by then.</summary>
    public static void NewDelay(Component selfBehaviour, float seconds, Action? delayEvent) => selfBehaviour.StartDelayCall(seconds, delayEvent);
}

/// <summary>Tells what the panel shows: how many there are, and out of how many.</summary>
public static class EventCenter
{
    private static readonly PerGame<Events<string>> events = new(() => new());

    public static event Action<int, int> OnEnemyKilledEvent
    {
        add => events.Value[nameof(OnEnemyKilledEvent)].Add(value);
        remove => events.Value[nameof(OnEnemyKilledEvent)].Remove(value);
    }

    public static event Action<int, int> OnPlayerHurtedEvent
    {
        add => events.Value[nameof(OnPlayerHurtedEvent)].Add(value);
        remove => events.Value[nameof(OnPlayerHurtedEvent)].Remove(value);
    }

    public static void OnEnemyKilled(int current, int max) => Tell(nameof(OnEnemyKilledEvent), current, max);

    public static void OnPlayerHurted(int current, int max) => Tell(nameof(OnPlayerHurtedEvent), current, max);

    private static void Tell(string name, int current, int max) => events.Value[name].Tell<Action<int, int>>(listener => listener(current, max));
}
