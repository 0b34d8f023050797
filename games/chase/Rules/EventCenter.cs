namespace CarChase;

/// <summary>Tells what the panel shows: how many there are, and out of how many.</summary>
public static class EventCenter
{
    private static readonly PerGame<Action<int, int>?> killed = new(), hurt = new();

    public static event Action<int, int> OnEnemyKilledEvent
    {
        add => killed.Value += value;
        remove => killed.Value -= value;
    }

    public static event Action<int, int> OnPlayerHurtedEvent
    {
        add => hurt.Value += value;
        remove => hurt.Value -= value;
    }

    public static void OnEnemyKilled(int current, int max) => killed.Value?.Invoke(current, max);

    public static void OnPlayerHurted(int current, int max) => hurt.Value?.Invoke(current, max);
}
