using Zuz.Common;

namespace Zuz.Script;

/// <summary>The phases that an object takes part in, as bits.</summary>
[Flags]
public enum UPDATE_FLAG
{
    UPDATE_FLAG_NON = 0,
    UPDATE_FLAG_UPDATE = 1,
    UPDATE_FLAG_FIXEDUPDATE = 2,
    UPDATE_FLAG_LATEDUPDATE = 4,
    UPDATE_FLAG_TYPE_MAX = 5,
}

/// <summary>Calls functions of a script each frame, and timers that go by the object's own clock.</summary>
public class BaseObject
{
    /// <summary>Takes the time since the last call and returns that until the next; less than 0, or nothing, ends the timer.</summary>
    public delegate float? TimerCallback(float elapsed);

    public class Timer : IComparable<Timer>
    {
        public static int maxTimerID = 1;

        public double triggerTime;
        public double lastUpdateTime;

        /// <summary>0 when it has ended and waits to be taken out.</summary>
        public int timerID;
        public TimerCallback? func;

        public int CompareTo(Timer? other) => triggerTime.CompareTo(other?.triggerTime ?? double.NegativeInfinity);

        public void Dispose() => func = null;
    }

    private static readonly ClassPool<Timer> ms_TimerPool = new(null, static timer => timer.Dispose());
    private static readonly ClassPool<FastList<Timer>> ms_TimerQueuePool = new(null, static timers =>
    {
        for (var i = 0; i < timers.Count; i++) ms_TimerPool.Release(timers[i]);
        timers.Clear();
    });

    private readonly LuaFunction?[] functions = new LuaFunction?[(int)TRIGGER_TYPE.TRIGGER_TYPE_TYPE_MAX];
    private FastList<Timer>? m_TimerQueue = ms_TimerQueuePool.Get();
    private UPDATE_FLAG m_UpdateFlag;
    private bool m_IsDestroyed;
    private bool m_IsUpdating;
    private bool m_IsNeedFrameUpdate;

    /// <summary>Frames are short and days are long: a float would soon lose some of each, and in the end all.</summary>
    private double m_LastTime;

    /// <summary>Called each frame with the time since the last; nothing takes the object out of the frames, with its timers.</summary>
    public void SetUpdateTimer(LuaFunction? func) => Set(TRIGGER_TYPE.TRIGGER_TYPE_UPDATE, func);

    public void SetFixedUpdateTimer(LuaFunction? func) => Set(TRIGGER_TYPE.TRIGGER_TYPE_FIXEDUPDATE, func);

    public void SetLateUpdateTimer(LuaFunction? func) => Set(TRIGGER_TYPE.TRIGGER_TYPE_LATEDUPDATE, func);

    /// <summary>Returns the timer's number, or 0 if there is none.</summary>
    public int AddTimer(float cycle, TimerCallback? func)
    {
        if (func is null || m_TimerQueue is null) return 0;
        var timer = ms_TimerPool.Get();
        timer.triggerTime = m_LastTime + cycle;
        timer.lastUpdateTime = m_LastTime;
        timer.func = func;
        timer.timerID = ++Timer.maxTimerID;
        m_TimerQueue.Add(timer);
        Register(TRIGGER_TYPE.TRIGGER_TYPE_UPDATE);
        return timer.timerID;
    }

    public void RemoveTimer(int nTimerID)
    {
        if (nTimerID == 0 || m_TimerQueue is not { } timers) return;
        for (var i = 0; i < timers.Count; i++)
        {
            if (timers[i].timerID != nTimerID) continue;
            timers[i].timerID = 0;
            return;
        }
    }

    /// <summary>Keeps the object's clock going without a function or timers.</summary>
    public void StartFrameUpdate()
    {
        m_IsNeedFrameUpdate = true;
        Register(TRIGGER_TYPE.TRIGGER_TYPE_UPDATE);
    }

    public virtual void FixedUpdate(float fixedDeltaTime)
    {
        if (!Begin()) return;
        if (functions[(int)TRIGGER_TYPE.TRIGGER_TYPE_FIXEDUPDATE] is { } func) func.ToListener<Action<float>>()(fixedDeltaTime);
        else Unregister(TRIGGER_TYPE.TRIGGER_TYPE_FIXEDUPDATE);
        m_IsUpdating = false;
    }

    public virtual void Update(float deltaTime)
    {
        if (!Begin()) return;
        m_LastTime += deltaTime;
        functions[(int)TRIGGER_TYPE.TRIGGER_TYPE_UPDATE]?.ToListener<Action<float>>()(deltaTime);
        RunTimers();
        if (functions[(int)TRIGGER_TYPE.TRIGGER_TYPE_UPDATE] is null && m_TimerQueue is null or { Count: 0 } && !m_IsNeedFrameUpdate)
            Unregister(TRIGGER_TYPE.TRIGGER_TYPE_UPDATE);
        m_IsUpdating = false;
    }

    public virtual void LateUpdate()
    {
        if (!Begin()) return;
        if (functions[(int)TRIGGER_TYPE.TRIGGER_TYPE_LATEDUPDATE] is { } func) func.ToListener<Action>()();
        else Unregister(TRIGGER_TYPE.TRIGGER_TYPE_LATEDUPDATE);
        m_IsUpdating = false;
    }

    /// <summary>Ends the object; from inside one of its own functions, at its next call.</summary>
    public virtual void Dispose()
    {
        if (!m_IsUpdating) ClearAllUpdateTimers();
        m_IsDestroyed = true;
    }

    protected void ClearAllUpdateTimers()
    {
        SetLateUpdateTimer(null);
        SetUpdateTimer(null);
        SetFixedUpdateTimer(null);
        if (m_TimerQueue is { } timers)
        {
            m_TimerQueue = null;
            ms_TimerQueuePool.Release(timers);
        }

        Unregister(TRIGGER_TYPE.TRIGGER_TYPE_UPDATE);
        m_UpdateFlag = 0;
    }

    private bool Begin()
    {
        m_IsUpdating = !m_IsDestroyed;
        if (m_IsDestroyed) ClearAllUpdateTimers();
        return m_IsUpdating;
    }

    /// <summary>
    /// Each fires at most once, however much time has passed; new ones wait for the next frame. One that fails has its turn again in the next
    /// one, too.
    /// </summary>
    private void RunTimers()
    {
        if (m_TimerQueue is not { } timers) return;
        var count = timers.Count;
        for (var i = 0; i < count;)
        {
            var timer = timers[i];
            if (timer.timerID == 0 || timer.func is null)
            {
                timers.RemoveAtSwap(i);
                ms_TimerPool.Release(timer);
                count--;
                continue;
            }

            i++;
            if (m_LastTime < timer.triggerTime) continue;
            try
            {
                if (timer.func((float)(m_LastTime - timer.lastUpdateTime)) is >= 0 and var next)
                {
                    timer.triggerTime = m_LastTime + next;
                    timer.lastUpdateTime = m_LastTime;
                }
                else
                {
                    timer.timerID = 0;
                }
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    private void Set(TRIGGER_TYPE type, LuaFunction? func)
    {
        ref var held = ref functions[(int)type];
        if (held is not null)
        {
            Unregister(type);
            held.Dispose();
        }

        held = func;
        if (func is not null) Register(type);
    }

    private void Register(TRIGGER_TYPE type)
    {
        var flag = (UPDATE_FLAG)(1 << (int)type);
        if (m_UpdateFlag.HasFlag(flag) || ObjectManager.Instance is not { } manager) return;
        m_UpdateFlag |= flag;
        manager.RegisterTrigger(type, this);
    }

    private void Unregister(TRIGGER_TYPE type)
    {
        var flag = (UPDATE_FLAG)(1 << (int)type);
        if (!m_UpdateFlag.HasFlag(flag) || ObjectManager.Instance is not { } manager) return;
        m_UpdateFlag &= ~flag;
        manager.UnregisterTrigger(type, this);
    }
}
