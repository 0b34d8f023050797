/*
 * Keeps objects in an array and writes the slot number into the object itself. A stack of free
 * slots feeds Add, which doubles the array when the stack is empty, and Remove gives the slot
 * back. The two containers at the end differ in the SceneObject property that holds the number, so
 * one object can be in both at once.
 */
namespace Morvane;

public interface IIndexContainer<T>
{
    IEnumerator<T> GetEnumerator();

    void Add(T t);

    void Remove(T t);
}

/// <summary>
/// Things in numbered slots, each of which knows its own: nothing is ever searched. One may add and remove while somebody walks through
/// them. The slot that became free last is filled first.
/// </summary>
public abstract class IndexContainer<T> : IIndexContainer<T> where T : class
{
    private readonly Stack<int> free = new();
    private T?[] slots;

    /// <summary>
    /// The capacity must be at least 1: twice 0 is still 0, and Add would find no slot to pop.
    /// </summary>
    protected IndexContainer(int capacity)
    {
        slots = new T?[capacity];
        Offer(0);
    }

    public int Count { get; private set; }

    /// <summary>
    /// The object must not be in here yet. A second slot number would overwrite the first, and
    /// Remove could no longer reach the first slot.
    /// </summary>
    public void Add(T t)
    {
        if (free.Count == 0) Expand();
        var slot = free.Pop();
        slots[slot] = t;
        SetInnerIndex(t, slot);
        Count++;
    }

    /// <summary>Does nothing for what isn't here.</summary>
    public void Remove(T t)
    {
        var slot = GetInnerIndex(t);
        // The number alone proves nothing: Remove leaves it in the object, and the slot may have
        // gone to another since. One that was not added yet has -1 and is turned away here.
        if (slot < 0 || slot >= slots.Length || !ReferenceEquals(slots[slot], t)) return;
        slots[slot] = null;
        free.Push(slot);
        Count--;
    }

    public Walk GetEnumerator() => new(this);

    IEnumerator<T> IIndexContainer<T>.GetEnumerator()
    {
        foreach (var held in this) yield return held;
    }

    protected abstract void SetInnerIndex(T obj, int index);

    protected abstract int GetInnerIndex(T obj);

    private void Expand()
    {
        var from = slots.Length;
        MorvaneFrameworkLog.Info("{0} Expand, Now Capacity : {1}", GetType().Name, 2 * from);
        Array.Resize(ref slots, 2 * from);
        Offer(from);
    }

    private void Offer(int from)
    {
        // Pushed from the highest down, so that the lowest is popped first: of four new slots, 3,
        // 2, 1, 0 go in and Add gets 0.
        for (var slot = slots.Length - 1; slot >= from; slot--) free.Push(slot);
    }

    public struct Walk(IndexContainer<T> all)
    {
        private int next;

        public T Current { get; private set; } = null!;

        public bool MoveNext()
        {
            // The array is looked up afresh at each step, so a walk goes on into slots that Expand
            // adds meanwhile. What lands in a slot already passed isn't met.
            while (next < all.slots.Length)
                if (all.slots[next++] is { } held)
                {
                    Current = held;
                    return true;
                }

            return false;
        }
    }
}

/// <summary>Those who are updated.</summary>
public sealed class UpdateContainer() : IndexContainer<SceneObject>(64)
{
    protected override void SetInnerIndex(SceneObject obj, int index) => obj.UpdateSlot = index;

    protected override int GetInnerIndex(SceneObject obj) => obj.UpdateSlot;
}

/// <summary>Those who hear of commands.</summary>
public sealed class ObserverContainer() : IndexContainer<SceneObject>(64)
{
    protected override void SetInnerIndex(SceneObject obj, int index) => obj.ObserverSlot = index;

    protected override int GetInnerIndex(SceneObject obj) => obj.ObserverSlot;
}
