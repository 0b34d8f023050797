namespace BulletTime;

/// <summary>What the parts of the game tell each other. The names of these are the names of the events.</summary>
public enum EventEnum
{
    None,
    ClickFire,
    TriggerEnter,
    TriggerRagDoll,
    TriggerGun,
    Equip,
    AimOver,
}

/// <summary>Handlers by name; the answer of the last one counts.</summary>
public static class EventMgr
{
    private static readonly PerGame<Events<string>> Hub = new(() => new());

    public static void RegisterEvent(string name, Func<object[], object?> handler) => Hub.Value[name].Add(handler);

    public static object? ExecuteEvent(string name, params object[] values)
    {
        var handlers = Hub.Value[name];
        if (handlers.Count == 0) Log.Info($"不存在名为 {name} 的事件，请先添加再执行");
        object? answer = null;
        foreach (var handler in handlers) answer = ((Func<object[], object?>)handler)(values);
        return answer;
    }

    /// <summary>All handlers of that name leave with it.</summary>
    public static void UnRegisterEvent(string name, Func<object[], object?> handler) => DelEvent(name);

    public static void DelEvent(string name) => Hub.Value[name].Clear();

    public static void DelEventAll() => Hub.Value.Clear();

    internal static void Register(EventEnum name, Action<object[]> handler, Component owner) => Hub.Value[name.ToString()].Add((object[] values) =>
    {
        handler(values);
        return (object?)null;
    }, owner);

    internal static void Send(EventEnum name, params object[] values) => ExecuteEvent(name.ToString(), values);
}

/// <summary>Keeps what is short-lived for the next time, by the name of its template.</summary>
public sealed class ObjectPool
{
    public const int maxCount = 128;

    private static readonly PerGame<ObjectPool> Pool = new(() => new());

    private readonly Dictionary<string, IdleThings> pool = [];

    public static ObjectPool Instance => Pool.Value;

    public SceneObject GetObj(SceneObject template, Transform? parent = null)
    {
        var idle = pool.TryGetValue(template.Name, out var kept) ? kept.Take() : null;
        if (idle == null) (idle = World.Current.Instantiate(template, parent)).Name = template.Name;
        if (parent != null) idle.Transform.SetParent(parent, keepPose: false);
        idle.SetActive(true);
        return idle;
    }

    public void RecycleObj(SceneObject obj)
    {
        if (!pool.TryGetValue(obj.Name, out var kept)) pool[obj.Name] = kept = new();
        if (kept.Count < maxCount) kept.Keep(obj);
        else obj.Destroy();
    }

    public void RecycleAllChildren(Transform parent)
    {
        for (var i = parent.ChildCount - 1; i >= 0; i--) RecycleObj(parent[i].Object);
    }

    public void Clear()
    {
        foreach (var kept in pool.Values) kept.Clear();
        pool.Clear();
    }
}

/// <summary>Anywhere on the screen: bang.</summary>
public sealed class TouchControl : Component, IPointerDown
{
    void IPointerDown.OnPointerDown(PointerEvent pointer) => EventMgr.Send(EventEnum.ClickFire);
}
