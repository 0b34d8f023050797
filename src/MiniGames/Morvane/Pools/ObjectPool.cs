namespace Morvane;

public interface IObjectPool<T>
{
    T Acquire();

    void Release(T e);
}

/// <inheritdoc cref="IObjectPool{T}"/>
public interface IOtherObjectPool<T>
{
    T Acquire();

    void Release(T e);
}

/// <summary>Keeps things for their next use. The one that came back last is lent first; those that are too many are disposed of.</summary>
public class ObjectPool<T>(int maxCacheSize) : IObjectPool<T> where T : IDisposable, new()
{
    private readonly Stack<T> _pool = new();

    public T Acquire() => _pool.TryPop(out var idle) ? idle : new();

    public void Release(T e)
    {
        if (_pool.Count < maxCacheSize) _pool.Push(e);
        else e.Dispose();
    }
}

/// <inheritdoc/>
public sealed class OtherObjectPool<T>(int maxCacheSize) : ObjectPool<T>(maxCacheSize), IOtherObjectPool<T> where T : IDisposable, new();
