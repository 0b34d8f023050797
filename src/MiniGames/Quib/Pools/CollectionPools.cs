/*
 * Keeps used queues and stacks for the next caller. Each item type has its own static Lender,
 * which hands out a free collection or a new one and remembers it as busy until Free. Whoever
 * takes one, also through the ToQueuePooled and ToStackPooled extensions, must free it once and
 * then let go of it, since the next caller may get the same object.
 */
namespace Quib.Pool;

/// <summary>Lends empty collections for a moment, so that nothing new is made each time. Can be used from any thread.</summary>
internal sealed class Lender<T>(string name, Action<T> clear) where T : class, new()
{
    private readonly Stack<T> free = new();
    private readonly HashSet<T> busy = new(ReferenceEqualityComparer.Instance);

    public T New()
    {
        // One lock guards both free and busy, so a collection cannot go to two threads at once.
        lock (free)
        {
            var lent = free.TryPop(out var known) ? known : new();
            busy.Add(lent);
            return lent;
        }
    }

    /// <exception cref="ArgumentException">It is not lent just now.</exception>
    public void Free(T lent)
    {
        lock (free)
        {
            // Checked before anything is cleared: freeing twice throws here, instead of pushing
            // one collection twice and lending it to two callers.
            if (!busy.Remove(lent)) throw new ArgumentException($"The {name} to free is not in use by the pool.", name);
            clear(lent);
            free.Push(lent);
        }
    }
}

/// <inheritdoc cref="Lender{T}"/>
public static class QueuePool<T>
{
    private static readonly Lender<Queue<T>> Lender = new("queue", queue => queue.Clear());

    public static Queue<T> New() => Lender.New();

    public static void Free(Queue<T> queue) => Lender.Free(queue);
}

/// <inheritdoc cref="Lender{T}"/>
public static class StackPool<T>
{
    private static readonly Lender<Stack<T>> Lender = new("stack", stack => stack.Clear());

    public static Stack<T> New() => Lender.New();

    public static void Free(Stack<T> stack) => Lender.Free(stack);
}

public static class XQueuePool
{
    public static Queue<T> ToQueuePooled<T>(this IEnumerable<T> source)
    {
        var queue = QueuePool<T>.New();
        foreach (var item in source) queue.Enqueue(item);
        return queue;
    }

    public static void Free<T>(this Queue<T> queue) => QueuePool<T>.Free(queue);
}

public static class XStackPool
{
    /// <summary>The last item is on top.</summary>
    public static Stack<T> ToStackPooled<T>(this IEnumerable<T> source)
    {
        var stack = StackPool<T>.New();
        foreach (var item in source) stack.Push(item);
        return stack;
    }

    public static void Free<T>(this Stack<T> stack) => StackPool<T>.Free(stack);
}
