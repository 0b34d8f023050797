namespace Zuz.Base;

/// <summary>A <see cref="ThreadQueue{T}"/> for plain values: its nodes go round inside.</summary>
[NotPatchable]
public class ThreadQueueEx<T>
{
    private readonly ThreadQueue<T> waiting = new();
    private readonly ThreadQueue<T> spare = new();

    public bool Create() => waiting.Create() && spare.Create();

    public void Push(T value)
    {
        var node = spare.Pop() ?? new();
        node.item = value;
        waiting.Push(node);
    }

    /// <returns>Nothing, or 0, when it is empty.</returns>
    public T? Pop()
    {
        if (waiting.Pop() is not { } node) return default;
        var value = node.item;
        node.item = default;
        spare.Push(node);
        return value;
    }

    public bool IsEmpty() => waiting.IsEmpty();

    public int Size() => waiting.Size();

    public void Release()
    {
        waiting.Release();
        spare.Release();
    }
}
