namespace ZirezUdode;

public static class EventDefine
{
    public const int Defeat = 100, Win = 101, Start = 102, Reset = 103, Resurgence = 104;
}

public static class LayerDefine
{
    public const int LAYER_TERRAIN = 12, LAYER_BALL = 13, LAYER_OBSTACLE = 14, LAYER_END = 15;

    public const int LAYERMASK_TERRAIN = 1 << LAYER_TERRAIN, LAYERMASK_OBSTACLE = 1 << LAYER_OBSTACLE,
        LAYERMASK_GROUND = LAYERMASK_TERRAIN | LAYERMASK_OBSTACLE;
}

/// <summary>What the pieces of a course tell each other.</summary>
public sealed class EventManager
{
    private static readonly PerGame<EventManager> One = new(() => new());

    private readonly StrictEvents<int> events = new();

    public delegate void CallBack();

    public delegate void CallBack<T>(T value);

    public static EventManager Instance => One.Value;

    public void AddListener(int code, CallBack callback) => events.Add(code, callback);

    public void AddListener<T>(int code, CallBack<T> callback) => events.Add(code, callback);

    public void RemoveListener(int code, CallBack callback) => events.Remove(code, callback);

    public void RemoveListener<T>(int code, CallBack<T> callback) => events.Remove(code, callback);

    public void Broadcast(int code)
    {
        foreach (var call in events.For<CallBack>(code)) call();
    }

    public void Broadcast<T>(int code, T value)
    {
        foreach (var call in events.For<CallBack<T>>(code)) call(value);
    }
}
