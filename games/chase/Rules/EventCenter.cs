namespace CarChase;

/// <summary>Tells what the panel shows: how many there are, and out of how many.</summary>
public static class EventCenter
{
    public static event Action<int, int>? OnEnemyKilledEvent;

    public static event Action<int, int>? OnPlayerHurtedEvent;

    public static void OnEnemyKilled(int current, int max) => OnEnemyKilledEvent?.Invoke(current, max);

    public static void OnPlayerHurted(int current, int max) => OnPlayerHurtedEvent?.Invoke(current, max);
}
