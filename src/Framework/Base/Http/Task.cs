namespace Zuz.Base;

public enum TASK_STATE
{
    Ready = 0,
    Downloading = 1,
    Finished = 2,
    Canceling = 3,
    Canceled = 4,
    Error = 5,
}

/// <summary>One download, shared by whoever asked for it, the queue and the worker.</summary>
public class Task(string url, string path, DownloadHandler handler, uint id, long startPos, long endPos)
{
    private int state = (int)TASK_STATE.Ready;

    public uint ID { get; set; } = id;
    public string Url { get; set; } = url;

    /// <summary>For the caller's own use.</summary>
    public string Path { get; set; } = path;

    /// <summary>The announced length of the answer's body; 0 while unknown.</summary>
    public long Size { get; set; }

    /// <summary>How much of the body the handler has been given.</summary>
    public long Length { get; set; }

    /// <summary>Where the body belongs in the file. Becomes 0 when the server sends the whole file instead of the wanted part.</summary>
    public long StartPos { get; set; } = startPos;

    /// <summary>The last byte wanted; below the start for all that follows.</summary>
    public long EndPos { get; set; } = endPos;

    public DownloadHandler Handler { get; set; } = handler;

    /// <summary>Set it to <see cref="TASK_STATE.Canceling"/> to stop a download that is running.</summary>
    public TASK_STATE State
    {
        get => (TASK_STATE)Volatile.Read(ref state);
        set => Volatile.Write(ref state, (int)value);
    }

    /// <summary>Marks it as running, unless it has been cancelled just now.</summary>
    internal bool Begin()
    {
        Length = 0;
        for (var old = Volatile.Read(ref state); old != (int)TASK_STATE.Canceling;)
        {
            var seen = Interlocked.CompareExchange(ref state, (int)TASK_STATE.Downloading, old);
            if (seen == old) return true;
            old = seen;
        }

        return false;
    }
}

/// <summary>
/// Receives a download, on the thread that carries it out, never on the game thread. Each task ends with one call of
/// <see cref="OnFinished"/> or <see cref="OnError"/>.
/// </summary>
public interface DownloadHandler
{
    /// <summary>The next bytes of the body. The buffer is used again after the call. Whoever cannot keep them fails, and so does the download.</summary>
    [TellsFailure]
    void OnDataStream(Task task, byte[] data, int length);

    void OnFinished(Task task);

    /// <param name="errorcode">One of <see cref="WEB_REQ_CODE"/> or the number of a socket failure.</param>
    void OnError(Task task, int errorcode, string errordesc);
}
