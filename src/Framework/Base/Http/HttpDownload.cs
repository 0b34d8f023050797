namespace Zuz.Base;

/// <summary>Downloads wait here, in order, until a worker takes them.</summary>
public class HttpDownload : IDisposable
{
    private readonly Dictionary<uint, Task> m_task = [];
    private readonly Queue<uint> m_lst = new();
    private readonly Lock m_dictLocker = new();
    private readonly IHttpThread m_ThreadMgr;
    private uint m_ID;

    /// <param name="bAsync">Whether downloads go on by callbacks instead of holding a thread each.</param>
    public HttpDownload(bool bAsync)
    {
        m_ThreadMgr = bAsync ? new HttpThreadA() : new HttpThread();
        m_ThreadMgr.Start(this);
    }

    /// <param name="endPos">The last byte wanted, -1 for all that follows the start.</param>
    public uint Request(string url, string path, DownloadHandler handler, long startPos, long endPos) =>
        Enter("Request", ReqTask(url, path, handler, startPos, endPos));

    /// <summary>A task that waits for <see cref="Request(Task)"/>.</summary>
    public Task ReqTask(string url, string path, DownloadHandler handler, long startPos, long endPos) =>
        new(url, path, handler, Interlocked.Increment(ref m_ID), startPos, endPos);

    public uint Request(Task task) => Enter("RequestTask", task);

    /// <summary>The next one, which then belongs to the caller.</summary>
    public Task? GetTask()
    {
        lock (m_dictLocker)
        {
            while (m_lst.TryDequeue(out var id))
                if (m_task.Remove(id, out var task)) return task;
            return null;
        }
    }

    /// <summary>Has the next one carried out. Scripts can replace what does so; where that fails, the others go on.</summary>
    /// <returns>False when none was waiting.</returns>
    [NotPatchable]
    internal bool HandOut(Action<Task> worker)
    {
        Task? task = null;
        try
        {
            task = GetTask();
            if (task is not null) worker(task);
        }
        catch (Exception error)
        {
            Log.Error($"Run, task.Url:{task?.Url}, task.Length:{task?.Length}, task.ID:{task?.ID} {error}");
        }

        return task is not null;
    }

    /// <summary>Ends a waiting task before it begins. One that runs is stopped through its state.</summary>
    public void CancelRequest(uint id)
    {
        lock (m_dictLocker)
            if (m_task.TryGetValue(id, out var task) && task.State is TASK_STATE.Ready or TASK_STATE.Downloading)
                task.State = TASK_STATE.Canceling;
    }

    /// <summary>Forgets a waiting task; its handler hears nothing.</summary>
    public void RemoveTask(uint id)
    {
        lock (m_dictLocker) m_task.Remove(id);
    }

    public void PrintReq(string mark, string url)
    {
        if (Config.EnableHttpDownloadLog) this.PrintError(mark, url);
    }

    public void Dispose() => m_ThreadMgr.Stop();

    private uint Enter(string mark, Task task)
    {
        PrintReq(mark, task.Url);
        lock (m_dictLocker)
        {
            m_task[task.ID] = task;
            m_lst.Enqueue(task.ID);
        }

        m_ThreadMgr.SetEvent();
        return task.ID;
    }
}
