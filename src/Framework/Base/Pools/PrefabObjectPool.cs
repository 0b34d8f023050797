/*
 * Recycles copies of templates that the caller passes as objects. PrefabObjectPool picks the
 * PrefabPool by the template's id, and its OnObjectAdd and OnObjectRemove keep a map from each
 * handed-out copy to its pool, so Release needs nothing but the copy. PrefabPool stacks what waits
 * and derives the number handed out from countAll, so every path that loses a copy must lower
 * countAll.
 */
namespace Zuz.Base;

/// <summary>Copies of one template.</summary>
[NotPatchable]
public class PrefabPool<T>(T m_Prefab, Action<T>? m_ActionOnGet, Action<T>? m_ActionOnRelease, Action<T, PrefabPool<T>>? m_ActionOnAdd,
    Action<T, PrefabPool<T>>? m_ActionOnRemove)
    where T : EngineObject
{
    private readonly Stack<T> m_Stack = new();

    /// <summary>Made and not destroyed.</summary>
    public int countAll { get; private set; }

    public int countInactive => m_Stack.Count;

    public int countActive => countAll - countInactive;

    public T Get()
    {
        T? element = null;
        // A copy destroyed while it waited compares equal to null. It was counted when made, so it
        // is taken off here: with one dead copy above a live one, countAll drops by one and the
        // live one is used.
        while (element == null && m_Stack.TryPop(out element))
            if (element == null) countAll--;
        if (element == null)
        {
            element = World.Current.Instantiate(m_Prefab);
            countAll++;
        }

        m_ActionOnAdd?.Invoke(element, this);
        m_ActionOnGet?.Invoke(element);
        // It lasts beyond its scene, whether it is new or has waited.
        if (element is SceneObject made) World.Current.Scenes.Keep(made);
        return element;
    }

    public void Release(T element, bool destroy)
    {
        // Pushing the same copy twice would hand it to two callers. The search walks the whole
        // stack.
        if (m_Stack.Contains(element))
        {
            Log.Error("Object is already back in its pool.");
            return;
        }

        // Comes before the branch so that a destroyed copy leaves the map too.
        m_ActionOnRemove?.Invoke(element, this);
        // With 5 made and 2 waiting, 3 are active. Destroying one gives 4 - 2, keeping it gives 5
        // - 3; either way 2 stay active.
        if (destroy || element == null)
        {
            if (element != null) element.Destroy();
            countAll--;
            return;
        }

        m_ActionOnRelease?.Invoke(element);
        m_Stack.Push(element);
    }

    /// <summary>Destroys what waits. True when none is handed out; the pool has ended then.</summary>
    public bool Clear()
    {
        // Must come before the loop, which empties the stack. With 5 made and 2 waiting, 3 remain
        // and the result is false.
        countAll -= m_Stack.Count;
        while (m_Stack.TryPop(out var element))
        {
            m_ActionOnRemove?.Invoke(element, this);
            element.Destroy();
        }

        return countAll == 0;
    }
}

/// <summary>Copies of any templates, without asking for them by name.</summary>
public static class PrefabObjectPool
{
    private static readonly Dictionary<int, PrefabPool<SceneObject>> ms_Pools = [];
    private static readonly Dictionary<SceneObject, PrefabPool<SceneObject>> ms_Object2Pools = [];
    private static Transform? ms_PoolRootTrans;

    public static SceneObject Get(SceneObject prefab)
    {
        if (!ms_Pools.TryGetValue(prefab.Id, out var pool))
            ms_Pools[prefab.Id] = pool = new(prefab, ActiveObject, DeactiveObject, OnObjectAdd, OnObjectRemove);
        return pool.Get();
    }

    public static void Release(SceneObject obj, bool destroy)
    {
        // A copy that is not handed out by these pools, or was already given back, is ignored
        // without a message.
        if (ms_Object2Pools.TryGetValue(obj, out var pool)) pool.Release(obj, destroy);
    }

    public static void Clear()
    {
        // A pool with copies still out stays, so that they return to the pool that counted them.
        foreach (var (id, pool) in ms_Pools)
            if (pool.Clear()) ms_Pools.Remove(id);
        World.Current.Assets.DropUnused();
    }

    public static void ActiveObject(SceneObject obj) => obj.Transform.SetParent(null, keepPose: false);

    public static void DeactiveObject(SceneObject obj)
    {
        if (ms_PoolRootTrans == null) ms_PoolRootTrans = GameObjectPool.MakeRoot("PrefabPool");
        obj.Transform.SetParent(ms_PoolRootTrans, keepPose: false);
    }

    public static void OnObjectAdd(SceneObject obj, PrefabPool<SceneObject> pool) => ms_Object2Pools[obj] = pool;

    public static void OnObjectRemove(SceneObject obj, PrefabPool<SceneObject> pool) => ms_Object2Pools.Remove(obj);
}
