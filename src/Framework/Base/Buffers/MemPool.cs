namespace Zuz.Base;

public interface IMemPool
{
    void Create();
    void Release();
    QueueNode<ByteData> Aloc(int nSize);
    void Recycle(ref QueueNode<ByteData> node);
    void SetMaxQueueSize(int nSize);
}

/// <summary>
/// Keeps small buffers for the next who needs one, in sizes that are powers of two. Each pool serves one thread.
/// </summary>
public class MemPool : IMemPool
{
    public const int MIN_SIZE = 8;
    public const int MAX_SIZE = 1024;
    private const int Sizes = 8;

    private int mostKept = 30;
    private ThreadQueue<ByteData>[] kept = [];

    public void Create()
    {
        kept = new ThreadQueue<ByteData>[Sizes];
        for (var i = 0; i < Sizes; i++) (kept[i] = new()).Create();
    }

    public void Release()
    {
        foreach (var queue in kept) queue.Release();
        kept = [];
    }

    /// <summary>The smallest size above the wanted one; 0 when that is more than is kept.</summary>
    public int GetBoundSize(int nSize) => nSize < MIN_SIZE ? MIN_SIZE : nSize >= MAX_SIZE ? 0 : 2 << BitOperations.Log2((uint)nSize);

    public QueueNode<ByteData> Aloc(int nSize)
    {
        var size = GetBoundSize(nSize);
        if (size > 0 && QueueOf(size)!.Pop() is { } node)
        {
            node.item!.nLen = 0;
            return node;
        }

        return new() { item = new() { data = GC.AllocateUninitializedArray<byte>(size == 0 ? nSize : size) } };
    }

    /// <summary>Takes a buffer back, unless there are enough of its size.</summary>
    public void Recycle(ref QueueNode<ByteData> node)
    {
        if (node.item?.data is { } data && QueueOf(data.Length) is { } queue && queue.Size() < mostKept) queue.Push(node);
    }

    public void SetMaxQueueSize(int nSize) => mostKept = nSize;

    private ThreadQueue<ByteData>? QueueOf(int size) =>
        size is >= MIN_SIZE and <= MAX_SIZE && BitOperations.IsPow2(size) ? kept[BitOperations.Log2((uint)size) - 3] : null;
}
