namespace Zuz.Base;

/// <summary>Collects items from any thread; one consumer takes all of them at once and then works without a lock.</summary>
[NotPatchable]
public class SwitchQueue<T>(int capcity = 16)
{
    private readonly Lock gate = new();
    private Queue<T> consumed = new(capcity);
    private Queue<T> produced = new(capcity);

    public void Push(T obj)
    {
        lock (gate) produced.Enqueue(obj);
    }

    /// <summary>So many have come since the last switch.</summary>
    public int Count
    {
        get
        {
            lock (gate) return produced.Count;
        }
    }

    /// <summary>What has come so far can be popped from now on; what was left over comes first the next time.</summary>
    public void Switch()
    {
        lock (gate) (consumed, produced) = (produced, consumed);
    }

    public bool Empty() => consumed.Count == 0;

    public T Pop() => consumed.Dequeue();

    public void Clear()
    {
        lock (gate)
        {
            consumed.Clear();
            produced.Clear();
        }
    }
}
