namespace Quib;

/// <summary>Changes arrays as if they were lists: the variable gets a new one, the old one stays.</summary>
public static class ArrayUtility
{
    public static void Add<T>(ref T[] array, T item) => array = [.. array, item];

    public static bool Contains<T>(T[] array, T item) => Array.IndexOf(array, item) >= 0;

    /// <summary>0 also when it is not there.</summary>
    public static int IndexOf<T>(T[] array, T value) => Math.Max(0, Array.IndexOf(array, value));

    public static void Insert<T>(ref T[] array, int index, T item) => array = [.. array[..index], item, .. array[index..]];

    public static void RemoveAt<T>(ref T[] array, int index)
    {
        if (array.Length > 0) array = [.. array[..index], .. array[(index + 1)..]];
    }

    public static void SetLength<T>(ref T[] source, int newCount)
    {
        var made = new T[newCount];
        Array.Copy(source, made, Math.Min(newCount, source.Length));
        source = made;
    }

    public static void ForEach<T>(T[] source, Action<T> onLoop) => Array.ForEach(source, onLoop);
}
