namespace RoruzizaDeduruz;

public delegate void CallBack();

public static class EventDefine
{
    public const int Battle_Reset = 101, Battle_Over = 102;
}

/// <summary>What happens in a level, by its number.</summary>
public sealed class EventManager
{
    private static readonly PerGame<EventManager> One = new(() => new());

    private readonly Events<int> _eventDic = new();

    public static EventManager Instance => One.Value;

    public void AddListener(int eventId, CallBack callBack) => _eventDic[eventId].Add(callBack);

    public void RemoveListener(int eventId, CallBack callBack) => _eventDic[eventId].Remove(callBack);

    /// <summary>One that fails is logged, and the level goes on.</summary>
    public void Broadcast(int eventId) => _eventDic[eventId].Tell<CallBack>(static listener => listener());
}
