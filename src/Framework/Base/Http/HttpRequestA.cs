/*
 * Runs one HTTP download as a chain of callbacks: connect, send the head, receive until the body
 * is whole, then report to the task's handler. AsyncHttpDownload starts the chain, and Send,
 * SendRest, OnSent, Receive and OnReceived each lead to the next step. Step wraps the callbacks
 * and looks for a stop, a cancellation or a transport error before going on. OnFinished and
 * OnError both end in Tell, which informs the handler and then clears the place, so code that
 * follows an ending must return without touching the task.
 */
namespace Zuz.Base;

/// <summary>A place for one download at a time, which goes on from callback to callback.</summary>
public class HttpRequestA
{
    private const int Connecting = 1;
    private const int Sending = 2;
    private const int Receiving = 3;

    /// <summary>
    /// First holds the request head, then whatever arrives; a request head of more than 10240 bytes
    /// is refused.
    /// </summary>
    private readonly byte[] m_cache = new byte[10240];
    private readonly AutoResetEvent m_event;
    private readonly HttpThreadA m_httpThreadA;
    private int m_nCacheLength;
    /// <summary>
    /// While sending, the count of bytes already sent; while the answer's head is read, the
    /// position ReadHead keeps between calls.
    /// </summary>
    private int m_nCacheOffset;
    private int m_nHeadTimes;
    private WebRequest? m_webRequest;
    private Task? m_task;
    private bool m_bHeadOk;
    private volatile bool m_bRunning;

    public HttpRequestA(AutoResetEvent autoEvent, HttpThreadA httpThreadA) => (m_event, m_httpThreadA) = (autoEvent, httpThreadA);

    public HttpHeader HttpHeaders { get; private set; } = new();

    /// <summary>In seconds, for each step.</summary>
    public int Timeout { get; set; } = 5;

    /// <summary>Makes it ready for the next task; nothing of the last one stays.</summary>
    public void Init()
    {
        m_nCacheLength = m_nCacheOffset = m_nHeadTimes = 0;
        m_webRequest = null;
        m_task = null;
        // A new header is needed because setting ContentLength turns HasLength on and nothing
        // turns it off again.
        HttpHeaders = new();
        m_bHeadOk = false;
        // From here on the next download may begin, on another thread.
        m_bRunning = false;
    }

    public void AsyncHttpDownload(Task task)
    {
        m_bRunning = true;
        m_task = task;
        // A task that Begin refuses still goes through OnError, so its handler hears of it and the
        // place is freed.
        if (!task.Begin())
        {
            OnError(WEB_REQ_CODE.TaskCanceled, 0);
            return;
        }

        Guarded(() =>
        {
            var uri = new Uri(task.Url);
            m_webRequest = HttpRequest.For(uri);
            m_webRequest.SetTimeout(Timeout);
            if (!m_webRequest.Connect(uri, task, Step(Connecting, () => Send(uri)))) OnError(WEB_REQ_CODE.ConnectFailure, 0);
        });
    }

    public bool IsRunning() => m_bRunning;

    public long GetResponseCode() => HttpHeaders.ResponseStatusCode;

    public long GetContentLength() => HttpHeaders.ContentLength;

    public bool OnDataStream(byte[] buffer, int len)
    {
        // Length grows first because the handler subtracts the block again to find its place: with
        // StartPos 999 and a first block of 500, BgDownloadMgr writes at 999 + 500 - 500 = 999.
        m_task!.Length += len;
        try
        {
            m_task.Handler.OnDataStream(m_task, buffer, len);
        }
        catch (Exception error)
        {
            OnError((int)WEB_REQ_CODE.SystemError, error.Message, 0);
            return false;
        }

        m_nCacheLength = m_nCacheOffset = 0;
        return true;
    }

    public void OnFinished()
    {
        m_task!.State = TASK_STATE.Finished;
        Tell(() => m_task.Handler.OnFinished(m_task));
    }

    public void OnError(int code, string? desc, long errorID)
    {
        m_task!.State = code == (int)WEB_REQ_CODE.TaskCanceled ? TASK_STATE.Canceled : TASK_STATE.Error;
        Tell(() => m_task.Handler.OnError(m_task, code, $"{desc}@{errorID}"));
    }

    /// <summary>Frees the place and asks for the next task.</summary>
    public void Close()
    {
        m_webRequest?.Close();
        // Init clears the running mark before the signal, so whoever wakes finds the place free.
        Init();
        m_event.Set();
    }

    private void OnError(WEB_REQ_CODE code, long errorID) => OnError((int)code, WEB_REQ_CODE_DESC.GetCodeDesc((int)code), errorID);

    private void OnTransportError() => OnError(m_webRequest!.GetErrorCode(), m_webRequest.GetErrorDesc(), 0);

    private void Send(Uri uri)
    {
        var head = HttpUtil.BuildHeaders(uri, m_task!, HttpHeaders.Cookies);
        if (head.Length > m_cache.Length)
        {
            OnError((int)WEB_REQ_CODE.Exception, "The address is too long.", 0);
            return;
        }

        head.CopyTo(m_cache, 0);
        m_nCacheLength = head.Length;
        SendRest();
    }

    private void SendRest()
    {
        if (!m_webRequest!.SendData(m_cache, m_nCacheOffset, m_nCacheLength - m_nCacheOffset, Step(Sending, OnSent))) OnTransportError();
    }

    private void OnSent()
    {
        // A send may take only a part: with 200 of 300 bytes sent, SendRest goes on at 200 with
        // 100 left.
        m_nCacheOffset += m_webRequest!.RetLength;
        if (m_nCacheOffset < m_nCacheLength)
        {
            SendRest();
            return;
        }

        m_nCacheLength = m_nCacheOffset = 0;
        Receive();
    }

    private void Receive()
    {
        // A buffer filled before the head is complete leaves no room to read on; after the head,
        // OnDataStream has emptied it.
        if (m_nCacheLength == m_cache.Length) OnError(WEB_REQ_CODE.HeadError, 0);
        else if (!m_webRequest!.RecvData(m_cache, m_nCacheLength, m_cache.Length - m_nCacheLength, Step(Receiving, OnReceived)))
            OnTransportError();
    }

    private void OnReceived()
    {
        var received = m_webRequest!.RetLength;
        m_nCacheLength += received;
        // Zero bytes mean that the connection was closed, which is a good end only after the head
        // and without an announced length.
        if (received == 0)
        {
            if (!m_bHeadOk) OnError(WEB_REQ_CODE.HeadError, 0);
            else if (HttpHeaders.MayEnd(m_task!)) OnFinished();
            else OnError((int)WEB_REQ_CODE.Exception, HttpHeader.CutShort(m_task!), 0);
            return;
        }

        if (!m_bHeadOk)
        {
            // Progress stays in the fields passed by reference, so a head split over several
            // receives is taken up where it stopped.
            if (!HttpUtil.ReadHead(m_cache, ref m_nCacheOffset, ref m_nCacheLength, ref m_nHeadTimes, HttpHeaders))
            {
                Receive();
                return;
            }

            m_bHeadOk = true;
            // Must come before Belonging and IsWhole, which need the Size set here.
            var code = HttpHeaders.Accept(m_task!);
            if (code != WEB_REQ_CODE.Success)
            {
                OnError(code, GetResponseCode());
                return;
            }
        }

        // Bytes beyond the announced length are left out: with Size 1000, Length 900 and 300
        // arrived, 100 are passed on.
        var belonging = HttpHeaders.Belonging(m_task!, m_nCacheLength);
        if (belonging > 0 && !OnDataStream(m_cache, belonging)) return;
        if (HttpHeaders.IsWhole(m_task!)) OnFinished();
        else Receive();
    }

    /// <summary>What a callback does first: see whether the download may go on.</summary>
    private AsyncCallback Step(int number, Action next) => _ => Guarded(() =>
    {
        if (m_httpThreadA.IsStoped()) OnError(WEB_REQ_CODE.ThreadStop, number);
        else if (m_task!.State == TASK_STATE.Canceling) OnError(WEB_REQ_CODE.TaskCanceled, number);
        else if (m_webRequest!.GetErrorCode() != 0) OnTransportError();
        else next();
    });

    private void Guarded(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            OnError((int)WEB_REQ_CODE.Exception, error.Message, 0);
        }
    }

    /// <summary>The last word to the handler; the place is freed whatever it does with it.</summary>
    private void Tell(Action ending)
    {
        // The handler comes first because Close sets m_task to null.
        ending.Tell();
        Close();
    }
}
