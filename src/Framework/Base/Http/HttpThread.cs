/*
 * Downloads the tasks of an HttpDownload on blocking threads. Start creates them, and each waits
 * in Run for an event that wakes one thread at a time; that thread takes tasks through HandOut
 * until none is left. Before it begins one it sets the event again, so the wake-up travels on
 * while there is work. Do turns a task's outcome into a state and one handler call, and Download
 * moves the body.
 */
namespace Zuz.Base;

/// <summary>Carries out the tasks of a queue.</summary>
public interface IHttpThread
{
    void Start(HttpDownload mgr);
    void Stop();
    bool IsRunning();

    /// <summary>There is new work.</summary>
    void SetEvent();

    /// <summary>
    /// The loop of a worker; anything but an HttpDownload fails the cast.
    /// </summary>
    void Run(object o);
}

/// <summary>Five threads, each with one download at a time.</summary>
public class HttpThread : IHttpThread
{
    private const int m_threadNum = 5;
    private const int BufferSize = 102400;

    private readonly List<Thread> m_threadLst = [];
    /// <summary>
    /// Starts out set, so tasks queued before the threads existed are found without a call of
    /// SetEvent.
    /// </summary>
    private readonly AutoResetEvent m_autoResetEvent = new(true);
    private volatile bool m_Stop;

    public void Start(HttpDownload mgr)
    {
        m_Stop = false;
        if (m_threadLst.Count > 0) return;
        for (var i = 0; i < m_threadNum; i++)
        {
            var thread = new Thread(() => Run(mgr)) { IsBackground = true, Name = $"Download {i + 1}" };
            m_threadLst.Add(thread);
            thread.Start();
        }
    }

    public void Stop()
    {
        m_Stop = true;
        // Wakes a single thread, which passes the signal on as it leaves Run.
        SetEvent();
    }

    public bool IsRunning() => m_threadLst.Exists(thread => thread.IsAlive);

    public void SetEvent() => m_autoResetEvent.Set();

    public void Run(object o)
    {
        var mgr = (HttpDownload)o;
        var buffer = new byte[BufferSize];
        var bufferCache = new byte[BufferSize];
        while (true)
        {
            m_autoResetEvent.WaitOne();
            while (mgr.HandOut(CarryOut) && !m_Stop) { }
            if (!m_Stop) continue;
            SetEvent();
            return;
        }

        void CarryOut(Task task)
        {
            // Whoever wakes up now looks for more work.
            SetEvent();
            Do(task, buffer, bufferCache);
        }
    }

    /// <summary>One download from start to end. Its handler always hears how it ended.</summary>
    /// <returns>False when the server refused it.</returns>
    public bool Do(Task? task, byte[] buffer, byte[] bufferCache)
    {
        if (task is null) return true;
        var request = new HttpRequest();
        // Stays in force when Begin finds the task cancelled, and when an exception comes while it
        // is being cancelled.
        var code = WEB_REQ_CODE.TaskCanceled;
        var text = (string?)null;
        try
        {
            if (task.Begin()) (code, text) = Download(request, task, buffer, bufferCache);
        }
        catch (Exception error)
        {
            if (task.State != TASK_STATE.Canceling)
            {
                code = WEB_REQ_CODE.Exception;
                text = error + error.Message;
            }
        }
        finally
        {
            request.Close();
        }

        if (code == WEB_REQ_CODE.Success)
        {
            task.State = TASK_STATE.Finished;
            task.Handler.OnFinished(task);
            return true;
        }

        task.State = code == WEB_REQ_CODE.TaskCanceled ? TASK_STATE.Canceled : TASK_STATE.Error;
        task.Handler.OnError(task, (int)code, text ?? WEB_REQ_CODE_DESC.GetCodeDesc((int)code));
        return code is WEB_REQ_CODE.TaskCanceled or WEB_REQ_CODE.ThreadStop or WEB_REQ_CODE.Exception;
    }

    private (WEB_REQ_CODE Code, string? Text) Download(HttpRequest request, Task task, byte[] buffer, byte[] bufferCache)
    {
        var code = request.HttpDownload(task, bufferCache);
        // A status of 404, say, gives the fixed text followed by :404.
        if (code == WEB_REQ_CODE.HttpError) return (code, $"{WEB_REQ_CODE_DESC.GetCodeDesc((int)code)}:{request.GetResponseCode()}");
        if (code != WEB_REQ_CODE.Success) return (code, null);

        var head = request.HttpHeaders;
        while (!head.IsWhole(task))
        {
            if (m_Stop) return (WEB_REQ_CODE.ThreadStop, null);
            var length = request.ReadData(buffer, 0, buffer.Length);
            // Checked after the read, which may have blocked for long, so bytes read while the
            // task was being cancelled are dropped.
            if (task.State == TASK_STATE.Canceling) return (WEB_REQ_CODE.TaskCanceled, null);
            // A closed connection is a success just where the header allows for it; otherwise the
            // body was cut short.
            if (length == 0) return head.MayEnd(task) ? (WEB_REQ_CODE.Success, null) : (WEB_REQ_CODE.Exception, HttpHeader.CutShort(task));

            length = head.Belonging(task, length);
            task.Length += length;
            task.Handler.OnDataStream(task, buffer, length);
        }

        return (WEB_REQ_CODE.Success, null);
    }
}
