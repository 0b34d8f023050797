/*
 * Hands out the object released last, or makes a new one when none is waiting. The set idle holds
 * the same objects as the stack, compared by reference, so Get and Release must change both
 * together.
 */
namespace Zuz.Common;

/// <summary>Keeps objects for another use. Not for several threads at once.</summary>
[NotPatchable]
public class ClassPool<T>(Action<T>? actionOnGet = null, Action<T>? actionOnRelease = null) where T : class, new()
{
    private readonly Stack<T> m_Stack = new();
    private readonly HashSet<T> idle = new(ReferenceEqualityComparer.Instance);

    /// <summary>How many it has made.</summary>
    public int countAll { get; set; }

    /// <summary>
    /// Right only if Release gets nothing but objects that came from Get.
    /// </summary>
    public int countActive => countAll - countInactive;
    public int countInactive => m_Stack.Count;

    public T Get()
    {
        if (m_Stack.TryPop(out var element)) idle.Remove(element);
        else
        {
            element = new();
            countAll++;
        }

        actionOnGet?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        // Checked before the callback, so that an object released twice is neither reset again nor
        // handed to two users.
        if (!idle.Add(element))
        {
            Log.Error("Object is already back in its pool.");
            return;
        }

        actionOnRelease?.Invoke(element);
        m_Stack.Push(element);
    }
}
