/*
 * Lets pieces of a course signal each other by number without knowing one another, and names those
 * numbers and the physics layers. Listeners are kept per game in one table; a broadcast calls
 * those under its code, with or without a place.
 */
namespace ZirezUdode;

public static class EventDefine
{
    public const int Defeat = 100, Win = 101, Start = 102, Reset = 103, Resurgence = 104;
}

public static class LayerDefine
{
    public const int LAYER_TERRAIN = 12, LAYER_BALL = 13, LAYER_OBSTACLE = 14, LAYER_END = 15;

    /// <summary>
    /// One bit for each layer: 4096 for terrain and 16384 for obstacles, so ground is 20480 and the
    /// ball may stand on either.
    /// </summary>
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

    public void AddListener(int code, CallBack<Vector3> callback) => events.Add(code, callback);

    public void RemoveListener(int code, CallBack callback) => events.Remove(code, callback);

    public void RemoveListener(int code, CallBack<Vector3> callback) => events.Remove(code, callback);

    /// <summary>
    /// Asks for listeners without a value; Reset, whose listener takes a place, needs the overload
    /// below.
    /// </summary>
    public void Broadcast(int code) => events.Tell<CallBack>(code, static listener => listener());

    public void Broadcast(int code, Vector3 value) => events.Tell<CallBack<Vector3>>(code, listener => listener(value));
}
