/*
 * Reuses copies of scene objects on two levels. PrefabObjPool finds the GameObjectPool of a
 * template, and that one keeps its idle copies by kind in a BasePool. Two maps must agree for this
 * to work: object2Prefab leads from a copy back to its template on release, and
 * object2GameObjectInfo leads from the copy to its idle mark. A destroyed object compares equal to
 * null here, yet its reference still serves as a key, which is how the maps are tidied afterwards.
 */
namespace GenericObjectPool;

/// <summary>Copies of one template, idle ones by key.</summary>
[NotPatchable]
public class GameObjectPool<T>(Transform rootTransform) where T : notnull
{
    private readonly BasePool<T, GameObjectInfo> cachedPool = new();
    /// <summary>
    /// Holds handed-out copies as well as idle ones; an entry goes when its copy is destroyed
    /// through this pool or found destroyed.
    /// </summary>
    private readonly Dictionary<SceneObject, GameObjectInfo> object2GameObjectInfo = [];

    /// <returns>Whether it is a new one.</returns>
    public bool GetElement(T type, SceneObject original, Transform? parent, bool instantiateInWorldSpace, out SceneObject element)
    {
        // Each pass takes one idle entry and discards it if its object is gone. Once none are
        // left, the factory makes a new copy.
        while (true)
        {
            var isNew = false;
            var info = cachedPool.GetElement(type, () =>
            {
                // The caller learns from this that it must record the copy; a reused one was
                // recorded when it was made.
                isNew = true;
                var made = PrefabObjPool<SceneObject, T>.Make(original, parent, instantiateInWorldSpace);
                return object2GameObjectInfo[made] = new(made);
            });
            element = info.gameObject;
            info.IsIdle = false;
            if (element == null)
            {
                // Somebody destroyed it while it waited.
                object2GameObjectInfo.Remove(info.gameObject);
                continue;
            }

            info.SetActive(true);
            return isNew;
        }
    }

    public void ReleaseElement(T type, SceneObject element, Action<SceneObject>? destroyFunc)
    {
        if (!object2GameObjectInfo.TryGetValue(element, out var info)) return;
        // A second return would put the same copy in the idle list twice, and two callers could
        // then get it.
        if (info.IsIdle)
        {
            Zuz.Base.GameObjectPool.PrintError("Object is already back in its pool.");
            return;
        }

        // Destroyed while it was handed out: it is not cached, but both maps still have to forget
        // it.
        if (element == null)
        {
            Drop(info);
            return;
        }

        info.SetActive(false);
        element.Transform.SetParent(rootTransform);
        info.IsIdle = true;
        // Drop may get an older copy than the one returned here, since the limit cuts off what has
        // waited longest.
        cachedPool.ReleaseElement(type, info, Drop);

        void Drop(GameObjectInfo left)
        {
            DestroyGameObject(left);
            // Lets the owner remove its own entry; the reference is still a valid key after the
            // object was destroyed.
            destroyFunc?.Invoke(left.gameObject);
        }
    }

    public void SetActive(SceneObject element, bool bActive)
    {
        if (object2GameObjectInfo.TryGetValue(element, out var info)) info.SetActive(bActive);
    }

    public void SetMaxCachedCount(T type, int maxCount) => cachedPool.SetMaxCachedCount(type, maxCount);

    public void DestroyGameObject(GameObjectInfo obj)
    {
        object2GameObjectInfo.Remove(obj.gameObject);
        if (obj.gameObject != null) obj.gameObject.Destroy();
    }

    public void Destroy() => cachedPool.Destroy(DestroyGameObject);

    public void ClearPool(T type) => cachedPool.Destroy(type, DestroyGameObject);

    public int TotalCount() => cachedPool.TotalCount();
}

/// <summary>What is known of a template.</summary>
[NotPatchable]
public class PrefabInfo<T1, T2>(T1 prefab, T2 type, GameObjectPool<T2> cachedPool) where T2 : notnull
{
    /// <summary>When it was last asked for, in seconds since the start.</summary>
    public float refreshTime;

    public T1 prefab = prefab;
    public T2 type = type;
    public GameObjectPool<T2> cachedPool = cachedPool;
}

/// <summary>Copies of any templates by kind. Only kinds that were switched on are kept for another time.</summary>
[NotPatchable]
public class PrefabObjPool<T1, T2>(Transform rootTransform) where T1 : notnull where T2 : notnull
{
    private readonly Dictionary<T1, PrefabInfo<T1, T2>> prefabPool = [];
    private readonly Dictionary<SceneObject, T1> object2Prefab = [];
    private readonly Dictionary<T2, bool> poolSwitch = [];
    private readonly Dictionary<T2, int> maxCountSet = [];

    public int defaultCachedCount = 20;

    public void SetActive(T2 type, bool bActive) => poolSwitch[type] = bActive;

    public void SetMaxCachedCount(T2 type, int maxCount)
    {
        maxCountSet[type] = maxCount;
        // Reaches the templates known so far; later ones get the limit from maxCountSet in
        // GetElement.
        foreach (var info in prefabPool.Values) info.cachedPool.SetMaxCachedCount(type, maxCount);
    }

    public SceneObject GetElement(T1 prefab, T2 type, SceneObject original, Transform? parent, bool instantiateInWorldSpace)
    {
        // A kind that was never switched counts as off, and its copies are plain ones that no map
        // records.
        if (!poolSwitch.GetValueOrDefault(type)) return Make(original, parent, instantiateInWorldSpace);
        if (!prefabPool.TryGetValue(prefab, out var info)) prefabPool[prefab] = info = new(prefab, type, new(rootTransform));
        // Set on each pooled request, so a changed defaultCachedCount also reaches existing pools.
        // Lowered from 20 to 5, it holds for a kind without its own limit from the next request
        // on.
        info.cachedPool.SetMaxCachedCount(type, maxCountSet.GetValueOrDefault(type, defaultCachedCount));
        if (info.cachedPool.GetElement(type, original, parent, instantiateInWorldSpace, out var element)) object2Prefab[element] = prefab;
        info.refreshTime = (float)World.Current.Clock.RealTime;
        return element;
    }

    public void ReleaseElement(T2 type, SceneObject element)
    {
        if (!poolSwitch.GetValueOrDefault(type))
        {
            // The copy may have been made while its kind was switched on, so an entry can exist
            // even now.
            object2Prefab.Remove(element);
            if (element != null) element.Destroy();
        }
        else if (object2Prefab.TryGetValue(element, out var prefab))
        {
            // ClearPool may have forgotten the template while this copy was handed out, because it
            // counts idle copies only. There is then no pool to return to, and the copy is
            // destroyed.
            if (prefabPool.TryGetValue(prefab, out var info))
                info.cachedPool.ReleaseElement(type, element, left => object2Prefab.Remove(left));
            else if (element != null) element.Destroy();
        }
    }

    public void DestroyGameObject(GameObjectInfo gameObjectInfo)
    {
        object2Prefab.Remove(gameObjectInfo.gameObject);
        gameObjectInfo.gameObject.Destroy();
    }

    /// <param name="removeContainer">Also forgets templates of which no copy waits any more.</param>
    public void ClearPool(T2 type, bool removeContainer)
    {
        foreach (var info in prefabPool.Values) info.cachedPool.ClearPool(type);
        if (!removeContainer) return;
        // Dictionary allows Remove during enumeration, whereas adding would make the loop throw.
        // TotalCount spans all kinds, so a template stays while a copy of another kind still
        // waits.
        foreach (var (prefab, info) in prefabPool)
            if (info.cachedPool.TotalCount() == 0) prefabPool.Remove(prefab);
    }

    /// <summary>Destroys what waits. Those handed out live on.</summary>
    public void Destroy()
    {
        foreach (var info in prefabPool.Values) info.cachedPool.Destroy();
        prefabPool.Clear();
        object2Prefab.Clear();
    }

    internal static SceneObject Make(SceneObject original, Transform? parent, bool inWorldSpace)
    {
        // For world space the copy is made without a parent and attached afterwards, so the parent
        // has no part in its first placement.
        var made = World.Current.Instantiate(original, parent == null || inWorldSpace ? null : parent);
        if (inWorldSpace && parent != null) made.Transform.SetParent(parent);
        return made;
    }
}
