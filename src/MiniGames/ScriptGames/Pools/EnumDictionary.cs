namespace Kesh.MiniGameBase;

/// <summary>A map by enumeration values. As a condition it tells whether there is one.</summary>
public class EnumDictionary<TKey, TValue> : Dictionary<TKey, TValue> where TKey : struct, Enum
{
    public static implicit operator bool(EnumDictionary<TKey, TValue>? map) => map is not null;
}

/// <summary>The same for other structures.</summary>
public class StructDictionary<TKey, TValue> : Dictionary<TKey, TValue> where TKey : struct
{
    public static implicit operator bool(StructDictionary<TKey, TValue>? map) => map is not null;
}
