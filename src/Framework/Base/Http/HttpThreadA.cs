/*
 * Keeps one dispatcher thread that sleeps until new work is announced or a slot's event is set,
 * then offers tasks to the slots that are idle. Each slot gets its own event and this object; Stop
 * sets the flag and wakes the thread so that it can see it.
 */
namespace Zuz.Base;

/// <summary>One thread that hands out tasks to five slots; the downloads themselves go on by callbacks.</summary>
public class HttpThreadA : IHttpThread
{
    private const int m_nAsyncNum = 5;

    private readonly AutoResetEvent m_autoResetEvent = new(true);
    private Thread? m_thread;
    private volatile bool m_Stop;

    public void Start(HttpDownload mgr)
    {
        m_Stop = false;
        m_thread = new(() => Run(mgr)) { IsBackground = true, Name = "Downloads" };
        m_thread.Start();
    }

    public void Stop()
    {
        m_Stop = true;
        SetEvent();
    }

    public bool IsStoped() => m_Stop;

    public bool IsRunning() => m_thread is { IsAlive: true };

    public void SetEvent() => m_autoResetEvent.Set();

    public void Run(object o)
    {
        var mgr = (HttpDownload)o;
        var events = new WaitHandle[m_nAsyncNum + 1];
        var slots = new HttpRequestA[m_nAsyncNum];
        events[0] = m_autoResetEvent;
        for (var i = 0; i < m_nAsyncNum; i++)
        {
            var free = new AutoResetEvent(false);
            // Index 0 is the general event, so slot 2 answers to events[3].
            events[i + 1] = free;
            slots[i] = new(free, this);
        }

        while (true)
        {
            WaitHandle.WaitAny(events);
            if (m_Stop) break;
            foreach (var slot in slots)
            {
                // Busy slots are passed over; the first idle one that gets no task ends the round.
                if (!slot.IsRunning() && !mgr.HandOut(slot.AsyncHttpDownload)) break;
            }
        }

        // The last steps of what was running tell its handlers.
        for (var i = 0; i < m_nAsyncNum; i++)
            if (slots[i].IsRunning()) events[i + 1].WaitOne(1000);
    }
}
