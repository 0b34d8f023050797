/*
 * Adds the rules of lending to the typed pools of the same name: an item is emptied on its way
 * back, so that the next borrower need not do it. Poolable records do this in their own Reset,
 * while collections and builders are cleared here. GetCachedResult stands apart from the pools and
 * remembers what functions returned.
 */
using System.Reflection;
using System.Text;

namespace Kesh.MiniGameBase;

/// <summary>Is told when it leaves its pool and when it returns.</summary>
public interface IPoolable
{
    /// <summary>
    /// Runs at each Acquire through the untyped ObjectPool, also right after construction.
    /// </summary>
    void Init();
    void Reset();
}

/// <summary>Lends records and collections of any type, so that a running game allocates nothing.</summary>
public static class ObjectPool
{
    public static T Acquire<T>() where T : IPoolable, new()
    {
        var item = ObjectPool<T>.Acquire();
        item.Init();
        return item;
    }

    public static void Acquire<T>(out T item) where T : IPoolable, new() => item = Acquire<T>();

    public static void Release<T>(T item) where T : IPoolable, new()
    {
        item.Reset();
        ObjectPool<T>.Release(item);
    }

    /// <summary>Forgets it for the caller, too.</summary>
    public static void Release<T>(ref T? item) where T : class, IPoolable, new()
    {
        // A variable that is already null is skipped, so a second call with it does not return the
        // item twice.
        if (item is { } returned) Release(returned);
        item = null;
    }

    public static List<T> AcquireList<T>() => ObjectPool<List<T>>.Acquire();

    public static HashSet<T> AcquireSet<T>() => ObjectPool<HashSet<T>>.Acquire();

    public static LinkedList<T> AcquireLinkedList<T>() => ObjectPool<LinkedList<T>>.Acquire();

    public static void Release<T>(List<T> list)
    {
        list.Clear();
        ObjectPool<List<T>>.Release(list);
    }

    public static void Release<T>(HashSet<T> set)
    {
        set.Clear();
        ObjectPool<HashSet<T>>.Release(set);
    }

    public static void Release<T>(LinkedList<T> list)
    {
        list.Clear();
        ObjectPool<LinkedList<T>>.Release(list);
    }

    public static StringBuilder AcquireStringBuilder() => ObjectPool<StringBuilder>.Acquire();

    public static void Release(StringBuilder builder)
    {
        builder.Length = 0;
        ObjectPool<StringBuilder>.Release(builder);
    }

    public static string ReleaseToString(StringBuilder builder)
    {
        // The text must be copied out before Release, which empties the builder.
        var text = builder.ToString();
        Release(builder);
        return text;
    }

    /// <summary>The result of the first call of a function, also for every later one.</summary>
    public static T GetCachedResult<T>(Func<T> function)
    {
        // The key is the method, not the delegate: the same lambda with other captured values
        // meets the first entry, logs the warning and gets the old result.
        if (!Results<T>.Known.TryGetValue(function.Method, out var known))
            Results<T>.Known[function.Method] = known = (function, function());
        else if (known.Function != function)
            Log.Warning("GetCachedResult: another target for a cached operation; old result returned");
        return known.Result;
    }

    private static class Results<T>
    {
        public static readonly Dictionary<MethodInfo, (Func<T> Function, T Result)> Known = [];
    }
}
