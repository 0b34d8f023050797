/*
 * Keeps elements in an array as a binary heap, so that the one with the smallest or largest score
 * is always at place 1. Insert puts an element at the end and lets it rise; removal fills the gap
 * with the last element and lets that rise or sink. Every move goes through Put, which tells the
 * element its new place, so that it can ask for RebuildAtIndex when its score changes. Place 0
 * stays empty, so an array of 128 holds 127 elements.
 */
namespace Kesh.MiniGameBase;

public interface IBinaryHeapElement
{
    /// <summary>
    /// Read anew at each comparison: whoever changes it while the element is in a heap must call
    /// RebuildHeap afterwards, or the order no longer holds.
    /// </summary>
    float SortScore { get; }

    /// <summary>Its place in the heap, told at every move.</summary>
    int HeapIndex { set; }

    /// <summary>Its score has changed.</summary>
    void RebuildHeap<T>(BinaryHeap<T> heap) where T : class, IBinaryHeapElement;
}

public enum BinaryHeapSortMode
{
    /// <summary>The smallest score on top.</summary>
    kMin,
    kMax,
}

public enum BinaryHeapBuildMode
{
    /// <summary>One by one: best for few.</summary>
    kNLog = 1,

    /// <summary>All at once.</summary>
    kN = 2,
}

/// <summary>Always has its best element at hand. Places count from 1; the children of place i are 2 i and 2 i + 1.</summary>
public class BinaryHeap<T> where T : class, IBinaryHeapElement
{
    private const int LargestSize = 1 << 30;
    private const int SizeWhenCleared = 10;

    private readonly float mGrowthFactor = 1.6f;
    private T?[] mArray;
    private int mLastChildIndex;
    private BinaryHeapSortMode mSortMode;

    public BinaryHeap(int minSize, BinaryHeapSortMode sortMode)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(minSize, 1);
        mArray = new T?[minSize];
        mSortMode = sortMode;
    }

    /// <summary>
    /// One more than the length, for the empty place 0. A null array counts as length 0 here and is
    /// then refused by Insert.
    /// </summary>
    public BinaryHeap(T[] dataArray, BinaryHeapSortMode sortMode) : this((dataArray?.Length ?? 0) + 1, sortMode) =>
        Insert(dataArray!, BinaryHeapBuildMode.kN);

    public void Clear()
    {
        mArray = new T?[SizeWhenCleared];
        mLastChildIndex = 0;
    }

    public void Insert(T element)
    {
        Refuse(element);
        if (++mLastChildIndex == mArray.Length) ResizeArray(-1);
        Put(mLastChildIndex, element);
        MoveUp(mLastChildIndex);
    }

    public void Insert(T[] dataArray, BinaryHeapBuildMode buildMode)
    {
        Refuse(dataArray);
        // All are checked before the first is stored, so a null among them leaves the heap
        // unchanged.
        foreach (var element in dataArray) Refuse(element);
        var size = mLastChildIndex + dataArray.Length + 1;
        if (mArray.Length < size) ResizeArray(size);
        if (buildMode == BinaryHeapBuildMode.kNLog)
        {
            foreach (var element in dataArray) Insert(element);
            return;
        }

        foreach (var element in dataArray) Put(++mLastChildIndex, element);
        SortAsCurrentMode();
    }

    public T? Pop()
    {
        if (mLastChildIndex == 0) return null;
        var top = mArray[1];
        RemoveAt(1);
        return top;
    }

    public T? Top() => mLastChildIndex == 0 ? null : mArray[1];

    public void Sort(BinaryHeapSortMode sortMode)
    {
        if (mSortMode == sortMode) return;
        mSortMode = sortMode;
        SortAsCurrentMode();
    }

    public void SortAsCurrentMode()
    {
        // Places beyond half the count have no children. Going from the last parent back to 1
        // means both branches below a place are in order before it sinks; with 5 elements that is
        // 2, then 1.
        for (var index = mLastChildIndex / 2; index >= 1; index--) MoveDown(index);
    }

    /// <summary>Finds the right place for an element whose score has changed.</summary>
    public void RebuildAtIndex(int index)
    {
        if (index < 1 || index > mLastChildIndex) return;
        // A changed score can break the order only upwards or only downwards, so one of the two
        // moves is enough.
        if (index > 1 && IsBetter(mArray[index]!, mArray[index / 2]!)) MoveUp(index);
        else MoveDown(index);
    }

    public void RemoveAt(int index)
    {
        if (index < 1 || index > mLastChildIndex) return;
        var last = mArray[mLastChildIndex]!;
        mArray[mLastChildIndex] = null;
        // Compares first and then lowers the count, which therefore shrinks in both cases.
        if (index == mLastChildIndex--) return;
        Put(index, last);
        // The last element may come from another branch and be better than its new parent. With
        // smallest on top and scores 1, 10, 2, 11, 12, 3, removing place 4 puts 3 below 10, so it
        // must rise to place 2.
        RebuildAtIndex(index);
    }

    public T? GetElement(int index) => index > mLastChildIndex ? null : mArray[index];

    public bool HasValue() => mLastChildIndex > 0;

    /// <param name="newSize">Below 0 it grows by as much as usual.</param>
    public void ResizeArray(int newSize)
    {
        // Grows by 1.6 but by at least 4 places: 128 becomes 205, while 2 becomes 6.
        var size = newSize >= 0 ? newSize : Math.Max(mArray.Length + 4L, (long)Math.Round((double)mArray.Length * mGrowthFactor));
        if (size > LargestSize) throw new InvalidOperationException("Binary heap size above 2^30");
        Array.Resize(ref mArray, (int)size);
    }

    private static void Refuse(object? missing)
    {
        if (missing is null) throw new NullReferenceException("Binary heap cannot hold a null element");
    }

    /// <summary>
    /// Strict, so equal scores do not change places; they may leave in another order than they
    /// came.
    /// </summary>
    private bool IsBetter(T one, T other) => mSortMode == BinaryHeapSortMode.kMin ? one.SortScore < other.SortScore : one.SortScore > other.SortScore;

    private void MoveUp(int index)
    {
        var element = mArray[index]!;
        // Parents slide down and the element is stored once at the end. Inserting 1 into 2, 5, 3
        // starts at place 4, moves 5 and then 2 down, and gives 1, 2, 3, 5.
        for (; index > 1 && IsBetter(element, mArray[index / 2]!); index /= 2) Put(index, mArray[index / 2]!);
        Put(index, element);
    }

    private void MoveDown(int index)
    {
        var element = mArray[index]!;
        while (index * 2 <= mLastChildIndex)
        {
            var child = index * 2;
            // The better of the two children must move up, or it would end below its worse
            // sibling.
            if (child < mLastChildIndex && IsBetter(mArray[child + 1]!, mArray[child]!)) child++;
            if (!IsBetter(mArray[child]!, element)) break;
            Put(index, mArray[child]!);
            index = child;
        }

        Put(index, element);
    }

    private void Put(int index, T element)
    {
        mArray[index] = element;
        element.HeapIndex = index;
    }
}
