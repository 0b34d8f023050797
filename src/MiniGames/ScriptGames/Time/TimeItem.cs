namespace Kesh.MiniGameBase;

/// <summary>A call that a <see cref="Timer"/> has in mind. Whoever posted it may hold it for ever, or give it back with <see cref="Recycle"/>.</summary>
public class TimeItem : IBinaryHeapElement, IPoolable
{
    private float mDelayTime;
    private bool mIsEnable = true;
    private int mRepeatCount;
    private Action? mCallback;
    private int mCallbackTick;

    public Action? callback => mCallback;

    /// <summary>When it is due.</summary>
    public virtual float SortScore { get; set; }

    public virtual int HeapIndex { get; set; }

    public bool isEnable => mIsEnable;

    public bool IsRecycled { get; set; }

    /// <summary>How often it has called.</summary>
    public float Ticks => mCallbackTick;

    /// <summary>A timer has it in mind and will let go of it by itself.</summary>
    internal bool IsPosted;

    /// <param name="repeatCount">How often it calls; below 0 until it is cancelled.</param>
    public static TimeItem Acquire(Action callback, float delayTime, int repeatCount)
    {
        var item = ObjectPool.Acquire<TimeItem>();
        item.Set(callback, delayTime, repeatCount);
        return item;
    }

    public void Set(Action callback, float delayTime, int repeatCount)
    {
        // It would never be due, and nothing behind it either.
        if (float.IsNaN(delayTime)) throw new ArgumentException("The delay of a call is not a number.");
        mCallback = callback;
        mDelayTime = delayTime;
        mRepeatCount = repeatCount;
        mCallbackTick = 0;
    }

    /// <summary>Gives it back: the holder must not touch it any more.</summary>
    public void Recycle()
    {
        if (IsRecycled) return;
        if (IsPosted)
        {
            IsRecycled = true;
            mCallback = null;
            mIsEnable = false;
        }
        else ObjectPool.Release(this);
    }

    public void OnTimeTick()
    {
        if (mCallback is { } call)
        {
            mCallbackTick++;
            // If it fails it may go better next time, and others are due as well.
            call.Tell();
        }

        if (mRepeatCount > 0) mRepeatCount--;
    }

    public bool NeedRepeat() => mRepeatCount != 0;

    public float DelayTime() => mDelayTime;

    public void Cancel() => (mIsEnable, mCallback) = (false, null);

    public virtual void RebuildHeap<T>(BinaryHeap<T> heap) where T : class, IBinaryHeapElement => heap.RebuildAtIndex(HeapIndex);

    void IPoolable.Init()
    {
        IsRecycled = false;
        mIsEnable = true;
        mCallbackTick = 0;
        HeapIndex = 0;
    }

    void IPoolable.Reset() => (IsRecycled, mCallback) = (true, null);
}
