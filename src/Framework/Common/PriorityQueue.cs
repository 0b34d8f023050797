/*
 * Keeps a binary heap in a FastList: the children of index i stand at 2i + 1 and 2i + 2, and no
 * parent is larger than its child. Enqueue lets a new element rise from the end, and Dequeue lets
 * one sink from the top.
 */
using System.Text;

/// <summary>Gives out its smallest element first; equal ones in no given order.</summary>
[NotPatchable]
public class PriorityQueue<T> where T : IComparable<T>
{
    private readonly FastList<T> data = new();

    public void Enqueue(T item)
    {
        data.Add(item);
        for (var i = data.Count - 1; i > 0;)
        {
            var parent = (i - 1) / 2;
            // Stopping on equality saves swaps that would not improve the order.
            if (data[i].CompareTo(data[parent]) >= 0) break;
            Swap(i, parent);
            i = parent;
        }
    }

    public T Dequeue()
    {
        // On an empty queue Peek throws before anything has changed.
        var first = Peek();
        // Puts the last element at the top, from where the loop sinks it.
        data.RemoveAtSwap(0);
        for (int parent = 0, child = 1; child < data.Count; child = 2 * parent + 1)
        {
            // Takes the smaller child, since it will become the parent of the other.
            if (child + 1 < data.Count && data[child + 1].CompareTo(data[child]) < 0) child++;
            if (data[parent].CompareTo(data[child]) <= 0) break;
            Swap(parent, child);
            parent = child;
        }

        return first;
    }

    public T Peek() => data[0];

    public int Count() => data.Count;

    public void Clear() => data.Clear();

    /// <summary>The heap itself; changing it breaks its order.</summary>
    public FastList<T> GetData() => data;

    public bool IsConsistent()
    {
        for (var i = 1; i < data.Count; i++)
            if (data[(i - 1) / 2].CompareTo(data[i]) > 0) return false;
        return true;
    }

    public override string ToString()
    {
        var text = new StringBuilder();
        for (var i = 0; i < data.Count; i++) text.Append(data[i]).Append(' ');
        return text.Append("count = ").Append(data.Count).ToString();
    }

    /// <summary>
    /// Goes to the array itself because the indexer of FastList only reads.
    /// </summary>
    private void Swap(int a, int b) => (data._items[a], data._items[b]) = (data._items[b], data._items[a]);
}
