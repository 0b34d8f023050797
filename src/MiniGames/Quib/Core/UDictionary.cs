namespace Quib;

/// <summary>A dictionary that is stored with its owner, as two lists.</summary>
[Stored]
public class UDictionary<TKey, TValue> : Dictionary<TKey, TValue>, IStoredHooks where TKey : notnull
{
    [Stored] private List<TKey> keyData = [];
    [Stored] private List<TValue> valueData = [];

    public UDictionary() { }

    public UDictionary(int capacity) : base(capacity) { }

    void IStoredHooks.OnBeforeStore() => (keyData, valueData) = ([.. Keys], [.. Values]);

    void IStoredHooks.OnAfterLoad()
    {
        Clear();
        for (var i = 0; i < Math.Min(keyData.Count, valueData.Count); i++)
            // A key can be an object that is gone.
            if (keyData[i] is not null) this[keyData[i]] = valueData[i];
    }
}
