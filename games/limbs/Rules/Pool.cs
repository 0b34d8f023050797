/*
 * Lends things from a stack of waiting ones and leaves it to a policy how they are made, prepared,
 * put to rest and destroyed. Spawn takes from the stack or has a new thing made, and Unspawn puts
 * it back. The pool keeps no record of what is lent, so size, Resize and Free concern only what
 * waits.
 */
namespace LimbFight;

public interface IPool
{
    /// <summary>How many wait.</summary>
    int size { get; }

    /// <summary>Lets exactly so many wait.</summary>
    void Resize(int size);

    void Free();
}

public interface IPool<T> : IPool
{
    T Spawn();

    void Unspawn(T t);
}

/// <summary>What it means to make a thing, to lend it, to take it back and to throw it away.</summary>
public interface IPoolPolicy<T>
{
    /// <summary>
    /// Null makes the pool throw instead of lending nothing.
    /// </summary>
    T? Create();

    void Destroy(T t);

    void OnSpawned(T t);

    void OnUnspawned(T t);
}

public static class PoolBuilder
{
    /// <summary>
    /// T cannot be inferred from the policy, so callers name both types.
    /// </summary>
    public static IPool<T> Build<T, Policy>(Policy policy) where Policy : IPoolPolicy<T>, new() => new Pool<T, Policy>(policy);
}

/// <summary>Lends things; what came back last goes first.</summary>
public sealed class Pool<T, Policy>(Policy policy) : IPool<T> where Policy : IPoolPolicy<T>, new()
{
    private readonly Stack<T> mCached = [];
    private readonly Policy mPolicy = policy;

    public Pool() : this(new()) { }

    public int size => mCached.Count;

    public T Spawn()
    {
        var lent = mCached.Count > 0 ? mCached.Pop() : Made();
        mPolicy.OnSpawned(lent);
        return lent;
    }

    public void Unspawn(T t)
    {
        ArgumentNullException.ThrowIfNull(t);
        // Runs before the push, so a thing whose policy throws here does not get onto the stack.
        mPolicy.OnUnspawned(t);
        mCached.Push(t);
    }

    /// <summary>
    /// With two waiting, 5 makes three more and 1 destroys the one that came back last. New things
    /// go in without OnUnspawned, so Create has to deliver them ready to wait. The size must not be
    /// negative.
    /// </summary>
    public void Resize(int size)
    {
        while (mCached.Count < size) mCached.Push(Made());
        while (mCached.Count > size) mPolicy.Destroy(mCached.Pop());
    }

    public void Free() => Resize(0);

    private T Made() => mPolicy.Create() ?? throw new InvalidOperationException("Nothing was made for the pool.");
}

public sealed class DefaultPoolPolicy<T> : IPoolPolicy<T> where T : new()
{
    public T Create() => new();

    public void Destroy(T t) { }

    /// <summary>
    /// Nothing is reset: a thing lent again has the state it came back with.
    /// </summary>
    public void OnSpawned(T t) { }

    public void OnUnspawned(T t) { }
}

public sealed class DelegatePoolPolicy<T> : IPoolPolicy<T>
{
    public Func<T>? onCreateFunc { get; set; }

    public Action<T>? onDestroyFunc { get; set; }

    public Action<T>? onSpawnFunc { get; set; }

    public Action<T>? onUnspawnFunc { get; set; }

    /// <summary>
    /// Without a function, a class gives null and the pool throws, but an int gives 0, which is
    /// lent like any other value.
    /// </summary>
    public T? Create() => onCreateFunc is null ? default : onCreateFunc();

    public void Destroy(T t) => onDestroyFunc?.Invoke(t);

    public void OnSpawned(T t) => onSpawnFunc?.Invoke(t);

    public void OnUnspawned(T t) => onUnspawnFunc?.Invoke(t);
}
