/// <summary>A list that removes in constant time, by moving its last element into the gap.</summary>
[NotPatchable]
public class FastList<T>
{
    private const int _defaultCapacity = 4;

    internal T[] _items = [];
    private int _size;

    public int Count => _size;

    public T this[int index] => index >= 0 && index < _size ? _items[index] : throw new ArgumentOutOfRangeException(nameof(index));

    public void Add(T item)
    {
        if (_size == _items.Length) Array.Resize(ref _items, Math.Max(_defaultCapacity, _size * 2));
        _items[_size++] = item;
    }

    /// <summary>Returns what stands at the index now; nothing if the last one was removed.</summary>
    public T? RemoveAtSwap(int index)
    {
        if (index < 0 || index >= _size) throw new ArgumentOutOfRangeException(nameof(index));
        _items[index] = _items[--_size];
        _items[_size] = default!;
        return _items[index];
    }

    public void Clear()
    {
        Array.Clear(_items, 0, _size);
        _size = 0;
    }
}
