/*
 * Runs one download as a task that the executor steps. Request subscribes to the download
 * handler's events, sends, and adds itself to the executor; the events then feed the response
 * handler while OnExcute polls for the end or a time-out. Release closes every such run: it
 * completes the response handler, unsubscribes and disposes. m_nTimer holds the time of the last
 * news, and the read-time-out variant changes the limits and messages but keeps this path.
 */
using System.Collections;

namespace Zuz.Base;

/// <summary>Fetches by the engine's requests and hands over each piece, all on the game thread.</summary>
public class CEngineWebRequest(IRunnableTaskExecutor m_pExecutor) : IRequest, IRunnableTask
{
    public const int REQUESTTIMEOUT = 30000;

    /// <summary>What is told as the code of every time-out.</summary>
    protected const uint TimeOut = 6;

    protected string m_strFileUrl = "";
    protected int m_nTimeoutMiliSec;
    protected int m_nTimer;
    protected Request? m_pWebRequest;
    private HTTP_Response_Handler? m_pHandler;
    private EngineWebDownloadHandler? m_pDownloadHandler;
    /// <summary>
    /// 0 until a length is announced, and GetProgress stays at 0 for as long.
    /// </summary>
    private int m_totalByteLength;
    private long m_downloadedLenth;

    /// <summary>
    /// In milliseconds, used when the caller passes a negative timeout.
    /// </summary>
    protected virtual int DefaultLimit => REQUESTTIMEOUT;

    /// <summary>Whether the limit also holds for the request as a whole, not only for the time without news.</summary>
    protected virtual bool LimitsAll => true;

    protected virtual string ChunkLogName => "CEngineWebRequest";

    public bool Request(EMHTTP_METHOD RequestType, string strFileUrl, HTTP_Response_Handler handler, int timeout)
    {
        m_strFileUrl = strFileUrl;
        m_pHandler = handler;
        m_totalByteLength = 0;
        m_downloadedLenth = 0;
        m_pDownloadHandler = new();
        m_pDownloadHandler.CompleteEvent += ReceiveComplete;
        m_pDownloadHandler.ReceiveDataEvent += ReceiveByteData;
        m_pDownloadHandler.ReceiveDownloadLengthEvent += ReceiveDownloadLength;
        // The argument is in seconds: 10 becomes 10000, and -1 takes DefaultLimit.
        m_nTimeoutMiliSec = timeout >= 0 ? timeout * 1000 : DefaultLimit;
        // TimeLimit is in seconds again, so the 10000 from above is passed on as 10.
        m_pWebRequest = new Request(strFileUrl, MainThread.Instance.World)
        {
            CertificateCheck = new AcceptAllCert(),
            TimeLimit = LimitsAll ? m_nTimeoutMiliSec / 1000 : 0,
            Receiver = m_pDownloadHandler,
        }.SetHeader("Range", "bytes=0-").Send();
        m_nTimer = UtilityTool.GetTickCount();
        m_pExecutor.AddTask(this);
        // Later failures reach the caller through the handler's OnError, not through this result.
        return true;
    }

    public IEnumerator OnExcute()
    {
        while (m_pWebRequest is { IsDone: false })
        {
            // Measured from the last piece, not from the start: with a limit of 30000 and news at
            // tick 1000, it gives up after tick 31000.
            if (UtilityTool.GetTickCount() - m_nTimer <= m_nTimeoutMiliSec)
            {
                yield return null;
                continue;
            }

            LogTimeOut();
            // A progress of 1 means that every announced byte has come, so the request ends
            // without an error. With an unannounced length the progress is 0 and the time-out is
            // told.
            if (GetProgress() < 1) m_pHandler?.OnError(TimeOut, DescribeTimeOut(), m_strFileUrl);
            Release();
            yield break;
        }

        // Release may have run between two steps; the request is null then and the handler has
        // been completed already.
        if (m_pWebRequest is not { } request) yield break;
        if (!request.HasSucceeded)
        {
            LogFailure(request);
            // Has to come before Release, which clears the handler and the URL and disposes the
            // request.
            m_pHandler?.OnError((uint)request.Status, DescribeFailure(request), m_strFileUrl);
        }
        else if (m_totalByteLength == 0 && m_downloadedLenth > 0)
        {
            // Its length was never announced, so only now the body is known to be complete.
            m_pHandler?.OnResponse(null, (uint)m_downloadedLenth, m_strFileUrl);
        }

        Release();
    }

    public void Release()
    {
        // Taken out before it is completed, so a repeated or nested Release cannot complete it
        // twice.
        var handler = m_pHandler;
        m_pHandler = null;
        handler?.CompleteTask();
        m_totalByteLength = 0;
        m_downloadedLenth = 0;
        m_strFileUrl = "";
        // Once unsubscribed, a late event of the old download can no longer touch the counters.
        if (m_pDownloadHandler is not null)
        {
            m_pDownloadHandler.CompleteEvent -= ReceiveComplete;
            m_pDownloadHandler.ReceiveDataEvent -= ReceiveByteData;
            m_pDownloadHandler.ReceiveDownloadLengthEvent -= ReceiveDownloadLength;
        }

        m_pWebRequest?.Dispose();
        m_pWebRequest = null;
        m_pDownloadHandler = null;
    }

    /// <summary>
    /// Divides as double to keep the fraction: 250 of 1000 bytes give 0.25.
    /// </summary>
    public float GetProgress() => m_totalByteLength < 1 ? 0 : (float)((double)m_downloadedLenth / m_totalByteLength);

    public void OnCanceled() { }

    public virtual bool CanCancel() => false;

    /// <summary>
    /// Nothing to do at this event, because OnExcute notices the end by polling IsDone.
    /// </summary>
    public void ReceiveComplete() { }

    public virtual void ReceiveDownloadLength(int length)
    {
        m_totalByteLength = length;
        m_pHandler?.ReceiveDownloadLength(length, m_pWebRequest?.Headers?.GetValueOrDefault("content-type"), m_strFileUrl);
    }

    public void ReceiveByteData(object? sender, EngineWebRequestReceiveArgs receiveArgs)
    {
        // Counted before the handler is told, so the progress it gets includes this piece.
        m_downloadedLenth += receiveArgs.length;
        try
        {
            m_nTimer = UtilityTool.GetTickCount();
            m_pHandler?.OnDataStream(receiveArgs.data, (uint)receiveArgs.length, GetProgress(), m_strFileUrl);
            // With 1000 bytes announced, pieces of 600 and 400 lead to OnResponse after the
            // second. An unannounced length is left to OnExcute.
            if (m_totalByteLength > 0 && m_downloadedLenth >= m_totalByteLength)
                m_pHandler?.OnResponse(null, (uint)m_totalByteLength, m_strFileUrl);
        }
        catch (Exception error)
        {
            Log.Error($"{ChunkLogName} ReceivedDataStream Fail:{error.Message}, m_strFileUrl={m_strFileUrl}");
            // CCallbackResponse throws this for an answer that is too long, and loading on would
            // be pointless. Other exceptions are logged and the transfer goes on.
            if (error is InvalidDataException) m_pWebRequest?.Abort();
        }
    }

    protected virtual void LogTimeOut() => Log.Error($"CEngineWebRequest request timeout! ---url:{m_strFileUrl}.");

    protected virtual void LogFailure(Request request) =>
        Log.Error($"CEngineWebRequest request error! ---errorMsg:{request.Error};---responseCode:{request.Status};---url:{m_strFileUrl}.");

    protected virtual string DescribeTimeOut() => $"RequestTimeout:{REQUESTTIMEOUT}";

    protected virtual string DescribeFailure(Request request) => $"{request.TimeLimit}:{request.Status}:{request.Error}";
}

/// <summary>The same for slow answers: only the time without news is limited.</summary>
public class CEngineWebRequestReadTimout(IRunnableTaskExecutor m_pExecutor) : CEngineWebRequest(m_pExecutor)
{
    /// <summary>
    /// A constant cannot be overridden, so DefaultLimit is what brings this value into Request.
    /// </summary>
    public new const int REQUESTTIMEOUT = 5000;

    protected override int DefaultLimit => REQUESTTIMEOUT;

    /// <summary>
    /// TimeLimit becomes 0, so a download may last a minute as long as no pause exceeds the limit.
    /// </summary>
    protected override bool LimitsAll => false;

    protected override string ChunkLogName => "CEngineWebRequestTimeOut";

    public override void ReceiveDownloadLength(int length)
    {
        // The announced length counts as news too, which gives the first piece a full limit of its
        // own.
        m_nTimer = UtilityTool.GetTickCount();
        base.ReceiveDownloadLength(length);
    }

    protected override void LogTimeOut() =>
        Log.Error($"CEngineWebRequestReadTimout request timeout! ---url:{m_strFileUrl}.timeout:{m_nTimeoutMiliSec}");

    protected override void LogFailure(Request request) => LogTimeOut();

    /// <summary>
    /// Reads the request's state, so it must be called before Release sets the request to null.
    /// </summary>
    protected override string DescribeTimeOut() =>
        $"CEngineWebRequestReadTimout:{m_nTimeoutMiliSec}:{m_pWebRequest?.Status}:{m_pWebRequest?.Error}";

    protected override string DescribeFailure(Request request) =>
        $"CEngineWebRequest request error:{m_nTimeoutMiliSec}:{request.Status}:{request.Error}";
}
