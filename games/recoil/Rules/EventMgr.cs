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

public sealed class EventMgr : AnsweredEvents<EventMgr>, IAnsweredEvents;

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
        // Whoever had it may be hidden or gone before it is needed again.
        obj.Transform.SetParent(BulletTimeLevelEnter.Ins.Transform, keepPose: false);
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
