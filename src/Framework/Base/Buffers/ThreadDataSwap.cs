namespace Zuz.Base;

/// <summary>Buffers that one thread fills and another one uses and gives back. Only the first touches the pool.</summary>
public class ThreadDataSwap
{
    private MemPool? pool;
    private ThreadQueue<ByteData>? filled;
    private ThreadQueue<ByteData>? used;

    public bool Create()
    {
        pool = new();
        filled = new();
        used = new();
        pool.Create();
        return filled.Create() && used.Create();
    }

    public QueueNode<ByteData> Aloc(int nSize) => pool!.Aloc(nSize);

    public void Push(QueueNode<ByteData> node) => filled!.Push(node);

    public QueueNode<ByteData>? Pop() => filled!.Pop();

    public void Recycle(ref QueueNode<ByteData> node) => used!.Push(node);

    /// <summary>Takes used buffers home; to be called before more are asked for.</summary>
    public void Update()
    {
        while (used!.Pop() is { } node) pool!.Recycle(ref node);
    }

    public int DataCount() => filled!.Size();

    public void Release()
    {
        pool?.Release();
        filled?.Release();
        used?.Release();
        pool = null;
        filled = null;
        used = null;
    }
}
