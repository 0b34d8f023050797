namespace DaroVova;

public static class EventDefine
{
    /// <summary>A ball has gone through a hoop.</summary>
    public const int GoalTrigger = 101;
}

/// <summary>What happens in a race, by its number; whoever listens gets what it is about.</summary>
public sealed class EventManager
{
    private static readonly PerGame<EventManager> One = new(() => new());

    private readonly Events<int> events = new();

    public static EventManager Instance => One.Value;

    public void AddListener<T>(int eventId, Action<T> callBack) => events[eventId].Add(callBack);

    /// <summary>For scripts, which name no types.</summary>
    public void AddListener(int eventId, Action<object> callBack) => events[eventId].Add(callBack);

    public void RemoveListener<T>(int eventId, Action<T> callBack) => events[eventId].Remove(callBack);

    /// <inheritdoc cref="AddListener(int, Action{object})"/>
    public void RemoveListener(int eventId, Action<object> callBack) => events[eventId].Remove(callBack);

    /// <summary>One that fails is logged, and the race goes on.</summary>
    public void Broadcast<T>(int eventId, T about) => events[eventId].Tell<Action<T>>(listener => listener(about));

    /// <inheritdoc cref="AddListener(int, Action{object})"/>
    public void Broadcast(int eventId, GoalTrigger about) => Broadcast<GoalTrigger>(eventId, about);
}
