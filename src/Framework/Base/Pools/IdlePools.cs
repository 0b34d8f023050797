/*
 * Hands out waiting objects before new ones are made, with a separate store and limit per key.
 * BasePool passes a call on to the CorePool of its key, which CreatePool makes on first use, so
 * even a request for an unknown key leaves an empty pool behind. CorePool works at the front of
 * its list and trims at the back. Neither type knows what is handed out or notices a second
 * return, so callers must keep track of that.
 */
namespace GenericObjectPool;

/// <summary>Keeps what is idle; what was given back last goes out first, and what has waited longest is dropped.</summary>
[NotPatchable]
public class CorePool<T>
{
    private readonly LinkedList<T> pool = new();
    private int maxCachedCount = 20;

    public int Count => pool.Count;

    /// <summary>A lower one counts from the next return on.</summary>
    public int MaxCachedCount { set => maxCachedCount = value; }

    public T GetElement(Func<T>? createElement)
    {
        while (pool.First is { } node)
        {
            pool.RemoveFirst();
            if (node.Value is not null) return node.Value;
            Log.Error("GetElement Null element");
        }

        // Without a factory, T needs a public parameterless constructor, or this throws.
        return createElement is null ? Activator.CreateInstance<T>() : createElement();
    }

    public void ReleaseElement(T element, Action<T>? destroyElement)
    {
        pool.AddFirst(element);
        // With a limit of 20, the 21st waiting element pushes out the one at the back. With a
        // limit of 0, the element just added is itself destroyed.
        while (pool.Count > maxCachedCount)
        {
            destroyElement?.Invoke(pool.Last!.Value);
            pool.RemoveLast();
        }
    }

    public void Clear(Action<T>? destroyElement)
    {
        foreach (var element in pool) destroyElement?.Invoke(element);
        pool.Clear();
    }
}

/// <summary>Such a pool for each key.</summary>
[NotPatchable]
public class BasePool<T1, T2> where T1 : notnull
{
    private readonly Dictionary<T1, CorePool<T2>> cachedPool = [];
    /// <summary>
    /// Destroy leaves these limits alone, so a pool made again for the same key starts with its old
    /// limit.
    /// </summary>
    private readonly Dictionary<T1, int> maxCountSet = [];

    public int defaultCachedCount = 20;

    public T2 GetElement(T1 type, Func<T2>? createElement) => CreatePool(type).GetElement(createElement);

    public void ReleaseElement(T1 type, T2 element, Action<T2>? destroyFunc) => CreatePool(type).ReleaseElement(element, destroyFunc);

    public void SetMaxCachedCount(T1 type, int maxCount)
    {
        maxCountSet[type] = maxCount;
        if (cachedPool.TryGetValue(type, out var pool)) pool.MaxCachedCount = maxCount;
    }

    /// <summary>The pool of a key; made when there is none.</summary>
    public CorePool<T2> CreatePool(T1 type)
    {
        if (cachedPool.TryGetValue(type, out var pool)) return pool;
        return cachedPool[type] = new() { MaxCachedCount = maxCountSet.GetValueOrDefault(type, defaultCachedCount) };
    }

    public void Destroy(Action<T2>? destroy)
    {
        foreach (var pool in cachedPool.Values) pool.Clear(destroy);
        cachedPool.Clear();
    }

    public void Destroy(T1 type, Action<T2>? destroy)
    {
        if (cachedPool.Remove(type, out var pool)) pool.Clear(destroy);
    }

    public int TotalCount() => cachedPool.Values.Sum(pool => pool.Count);
}
