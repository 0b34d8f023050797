namespace Common;

/// <summary>A map that several threads may use; each call holds its lock.</summary>
[NotPatchable]
public class SafeDictionary<TKey, TValue>(int capacity = 0) where TKey : notnull
{
    private readonly Lock _Padlock = new();
    private readonly Dictionary<TKey, TValue> _Dictionary = new(Math.Max(0, capacity));

    public TValue this[TKey key]
    {
        get
        {
            lock (_Padlock) return _Dictionary[key];
        }
        set
        {
            lock (_Padlock) _Dictionary[key] = value;
        }
    }

    public bool TryGetValue(TKey key, [System.Diagnostics.CodeAnalysis.MaybeNullWhen(false)] out TValue value)
    {
        lock (_Padlock) return _Dictionary.TryGetValue(key, out value);
    }

    public bool ContainsKey(TKey key)
    {
        lock (_Padlock) return _Dictionary.ContainsKey(key);
    }

    public void Remove(TKey key)
    {
        lock (_Padlock) _Dictionary.Remove(key);
    }

    public void Clear()
    {
        lock (_Padlock) _Dictionary.Clear();
    }

    /// <summary>The action may read this map, but neither change it nor wait for another thread that uses it.</summary>
    public void IterExe(Action<TKey, TValue> a)
    {
        lock (_Padlock)
            foreach (var (key, value) in _Dictionary) a(key, value);
    }
}
