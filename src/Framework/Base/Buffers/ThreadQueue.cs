namespace Zuz.Base;

/// <summary>
/// Hands items from one thread to one other without a lock. Nodes change hands: the one that comes out is not the one that went in,
/// so only items count.
/// </summary>
[NotPatchable]
public class ThreadQueue<T>
{
    /// <summary>Always without an item of its own; the oldest one waits behind it.</summary>
    private QueueNode<T> head = null!;
    private QueueNode<T> tail = null!;
    private int pushed;
    private int popped;

    public bool Create()
    {
        head = tail = new();
        pushed = 0;
        popped = 0;
        return true;
    }

    public bool IsEmpty() => Volatile.Read(ref head.next) is null;

    public void Push(QueueNode<T> node)
    {
        tail.item = node.item;
        node.next = null;
        // The item must be there before the other thread can find it.
        Volatile.Write(ref tail.next, node);
        tail = node;
        Volatile.Write(ref pushed, pushed + 1);
    }

    /// <returns>A node with the oldest item; null when there is none.</returns>
    public QueueNode<T>? Pop()
    {
        var old = head;
        if (Volatile.Read(ref old.next) is not { } next) return null;
        Volatile.Write(ref popped, popped + 1);
        head = next;
        old.next = null;
        return old;
    }

    public int Size() => Volatile.Read(ref pushed) - Volatile.Read(ref popped);

    public void Release()
    {
        while (Pop() is not null) { }
    }
}
