/*
 * Keeps a container for each item it made, with a flag that says whether the item is lent, and a
 * lookup from lent items to their containers. GetItem takes a free one or makes another;
 * ReleaseItem frees it again. Flag and lookup must change together, and nothing here locks.
 */
namespace Quib;

/// <summary>Lends what it makes in turn. It only grows.</summary>
public sealed class QuibObjectPool<T> : IDisposable where T : class
{
    private readonly Func<T> factoryFunc;
    private readonly Dictionary<T, QuibObjectPoolContainer<T>> lookup;
    private int lastIndex;

    public QuibObjectPool(Func<T> factoryFunc, int initialSize)
    {
        this.factoryFunc = factoryFunc;
        lookup = new(initialSize);
        list = new(initialSize);
        for (var i = 0; i < initialSize; i++) Grow();
    }

    public List<QuibObjectPoolContainer<T>> list { get; }

    public int Count => list.Count;

    public int CountUsedItems => lookup.Count;

    public T GetItem()
    {
        var container = FindFree() ?? Grow();
        container.Consume();
        // Only lent items are in the lookup, so its count is the number in use.
        lookup[container.Item] = container;
        return container.Item;
    }

    /// <summary>Tells whether it was lent.</summary>
    public bool ReleaseItem(T item)
    {
        if (!lookup.Remove(item, out var container)) return false;
        container.Release();
        return true;
    }

    /// <summary>Takes everything back. Nothing is destroyed.</summary>
    public void Dispose()
    {
        foreach (var container in list) ReleaseItem(container.Item);
    }

    private QuibObjectPoolContainer<T>? FindFree()
    {
        for (var i = 0; i < list.Count; i++)
        {
            // Starts one past the place found last, so that items take turns: with 3 places and
            // lastIndex 2, (2 + 1) % 3 tries 0 first. An empty list never gets here, so nothing is
            // divided by 0.
            lastIndex = (lastIndex + 1) % list.Count;
            if (!list[lastIndex].Used) return list[lastIndex];
        }

        return null;
    }

    private QuibObjectPoolContainer<T> Grow()
    {
        var made = new QuibObjectPoolContainer<T>(factoryFunc());
        list.Add(made);
        return made;
    }
}

public sealed class QuibObjectPoolContainer<T>(T item)
{
    public T Item { get; } = item;

    public bool Used { get; private set; }

    public void Consume() => Used = true;

    public void Release() => Used = false;
}
