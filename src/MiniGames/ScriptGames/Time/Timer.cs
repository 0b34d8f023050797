namespace Kesh.MiniGameBase;

/// <summary>Calls later, by the game's clock or by the real one.</summary>
public class Timer : MonoSingleton<Timer>
{
    private const int FirstSize = 128;
    private const long TicksInSecond = 10_000_000;

    private readonly BinaryHeap<TimeItem> m_UnScaleTimeHeap = new(FirstSize, BinaryHeapSortMode.kMin);
    private readonly BinaryHeap<TimeItem> m_ScaleTimeHeap = new(FirstSize, BinaryHeapSortMode.kMin);
    private float m_CurrentUnScaleTime = -1;
    private float m_CurrentScaleTime = -1;

    public float currentScaleTime => m_CurrentScaleTime;

    public float currentUnScaleTime => m_CurrentUnScaleTime;

    public override void OnSingletonInit()
    {
        ResetMgr();
        StartMgr();
    }

    /// <summary>Forgets everything.</summary>
    public void ResetMgr()
    {
        m_UnScaleTimeHeap.Clear();
        m_ScaleTimeHeap.Clear();
    }

    public void StartMgr() => (m_CurrentUnScaleTime, m_CurrentScaleTime) = ((float)Clock.RealTime, Clock.Time);

    /// <param name="repeat">How often; below 0 until it is cancelled.</param>
    public TimeItem Post2Scale(Action callback, float delay, int repeat)
    {
        var item = TimeItem.Acquire(callback, delay, repeat);
        Post2Scale(item);
        return item;
    }

    public TimeItem Post2Scale(Action callback, float delay) => Post2Scale(callback, delay, 1);

    public void Post2Scale(TimeItem item) => Post(item, m_ScaleTimeHeap, m_CurrentScaleTime);

    /// <inheritdoc cref="Post2Scale(Action, float, int)"/>
    public TimeItem Post2Really(Action callback, float delay, int repeat)
    {
        var item = TimeItem.Acquire(callback, delay, repeat);
        Post2Really(item);
        return item;
    }

    public TimeItem Post2Really(Action callback, float delay) => Post2Really(callback, delay, 1);

    public TimeItem Post2Really(Action callback, DateTime toTime)
    {
        // Clocks may be put forward or back in between, for the summer or after it.
        var seconds = (toTime.ToUniversalTime() - DateTime.UtcNow).Ticks / TicksInSecond;
        if (seconds < 0) Log.Warning("Timer Set Pass Time...");
        return Post2Really(callback, Math.Max(seconds, 0), 1);
    }

    public void Post2Really(TimeItem item) => Post(item, m_UnScaleTimeHeap, m_CurrentUnScaleTime);

    public void Dump() { }

    protected override void OnUpdate()
    {
        StartMgr();
        Run(m_UnScaleTimeHeap, m_CurrentUnScaleTime);
        Run(m_ScaleTimeHeap, m_CurrentScaleTime);
    }

    private static void Post(TimeItem item, BinaryHeap<TimeItem> heap, float now)
    {
        item.SortScore = now + item.DelayTime();
        item.IsPosted = true;
        heap.Insert(item);
    }

    private static void Run(BinaryHeap<TimeItem> heap, float now)
    {
        while (heap.Top() is { } item && (!item.isEnable || item.SortScore < now))
        {
            heap.Pop();
            if (item.isEnable) item.OnTimeTick();
            item.IsPosted = false;
            if (item.isEnable && item.NeedRepeat()) Post(item, heap, now);
            // Others may still hold it and cancel it later: it returns to its pool only when it was given back.
            else if (item.IsRecycled) ObjectPool.Release(item);
        }
    }
}
