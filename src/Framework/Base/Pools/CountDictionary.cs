/// <summary>Flags by key; knows how many are set.</summary>
[NotPatchable]
public class CountDictionary<TKey>(int capacity = 0) where TKey : notnull
{
    private readonly Dictionary<TKey, bool> dic = new(capacity);

    public int initCount;

    public bool this[TKey key]
    {
        get => dic.GetValueOrDefault(key);
        set => Add(key, value);
    }

    public void Add(TKey key, bool value)
    {
        // Works from the old flag, so it must precede the write: false to true gives 1, true to
        // true 0, true to false -1.
        initCount += (value ? 1 : 0) - (this[key] ? 1 : 0);
        dic[key] = value;
    }

    /// <summary>
    /// The key stays, with a false flag.
    /// </summary>
    public void Remove(TKey key) => Add(key, false);

    public void Clear()
    {
        dic.Clear();
        initCount = 0;
    }
}
