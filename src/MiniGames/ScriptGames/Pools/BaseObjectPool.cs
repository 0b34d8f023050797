/*
 * Keeps unused items in a list that serves as a stack. Acquire takes the last one, or calls
 * Allocate when none waits, and Release puts an item back; lent items are not tracked.
 * SimpleObjectPool allocates with the constructor, and the static ObjectPool wraps one such pool
 * for each type.
 */
namespace Kesh.MiniGameBase;

/// <summary>What waits for its next use, the last one returned on top.</summary>
public abstract class BaseObjectPool<T>
{
    protected readonly List<T> Items = [];

    /// <summary>How many wait; more are made, surplus ones are let go.</summary>
    public virtual int Count
    {
        get => Items.Count;
        set
        {
            if (value < Items.Count)
            {
                Items.RemoveRange(value, Items.Count - value);
                return;
            }

            // Room is reserved once for the whole growth: with 3 waiting, a value of 5 allocates 2
            // more.
            if (value > Items.Capacity) Items.Capacity = value;
            while (Items.Count < value) Items.Add(Allocate());
        }
    }

    public virtual int Capacity
    {
        get => Items.Capacity;
        set
        {
            // A list throws when its capacity is set below its count, so surplus items must go
            // first.
            if (value < Items.Count) Items.RemoveRange(value, Items.Count - value);
            Items.Capacity = value;
        }
    }

    public virtual void SetMinCount(int count)
    {
        if (Count < count) Count = count;
    }

    public virtual T Acquire()
    {
        if (Items.Count == 0) return Allocate();
        var item = Items[^1];
        Items.RemoveAt(Items.Count - 1);
        return item;
    }

    public abstract T Allocate();

    /// <summary>
    /// The caller must give the item up here; returned twice, it would be lent to two borrowers.
    /// </summary>
    public virtual void Release(T item) => Items.Add(item);

    public virtual string GetDetails() => $"{typeof(T).Name} (Count = {Count}, Capacity = {Capacity})";
}

public class SimpleObjectPool<T> : BaseObjectPool<T> where T : new()
{
    public override T Allocate() => new();
}

/// <summary>The one pool for a type.</summary>
public static class ObjectPool<T> where T : new()
{
    private static readonly SimpleObjectPool<T> Pool = new();

    public static int Count
    {
        get => Pool.Count;
        set => Pool.Count = value;
    }

    public static int Capacity
    {
        get => Pool.Capacity;
        set => Pool.Capacity = value;
    }

    public static void SetMinCount(int count) => Pool.SetMinCount(count);

    public static T Acquire() => Pool.Acquire();

    public static void Release(T item) => Pool.Release(item);

    public static string GetDetails() => Pool.GetDetails();
}
