/*
 * Runs one download as a task of the executor. Request stores the address and the handler and
 * queues the object; the executor's later steps start the WWW, report progress and deliver the
 * answer or the error. The normal end and an exception both go through Release, which tells the
 * handler that it is over.
 */
using System.Collections;

namespace Zuz.Base;

/// <summary>Fetches by a <see cref="WWW"/> and hands over the whole answer at the end.</summary>
public class CWWWRequest(IRunnableTaskExecutor m_CoroutinePoolExcutor) : IRunnableTask, IRequest
{
    private const uint Failed = 6;

    private string m_strFileUrl = "";
    private HTTP_Response_Handler? m_pHandler;
    private WWW? m_pWww;

    public IEnumerator OnExcute() => Steps.Guard(Fetch(), error =>
    {
        // Told before Release, which clears both the handler and the address.
        m_pHandler?.OnError(Failed, error.Message, m_strFileUrl);
        Release();
    });

    private IEnumerator Fetch()
    {
        m_pWww = new(m_strFileUrl, WWW.TIME_OUT, (m_pHandler as CCallbackResponse)?.mostBytes);
        // A Release during the pause empties the field: the loop ends, and the check after it
        // leaves without a second word to the handler.
        while (m_pWww is { isDone: false })
        {
            m_pHandler?.OnDataStream(null, 0, m_pWww.progress, m_strFileUrl);
            yield return null;
        }

        if (m_pWww is not { } www) yield break;
        if (www.error is { } error)
        {
            Log.Error($"WWWRequest OnExcute Error:{error};Url= {m_strFileUrl}");
            m_pHandler?.OnError(Failed, error, m_strFileUrl);
        }
        else if (m_pHandler is { } handler)
        {
            var bytes = www.bytes;
            handler.ReceiveDownloadLength(bytes.Length, www.responseHeaders.GetValueOrDefault("content-type", ""), m_strFileUrl);
            handler.OnResponse(bytes, (uint)bytes.Length, m_strFileUrl);
        }

        Release();
    }

    /// <param name="timeout">Not used: this way always has the same limit.</param>
    public bool Request(EMHTTP_METHOD RequestType, string strFileUrl, HTTP_Response_Handler handler, int timeout)
    {
        m_strFileUrl = strFileUrl;
        m_pHandler = handler;
        m_CoroutinePoolExcutor.AddTask(this);
        return true;
    }

    public void Release()
    {
        // Taken out of the field before the call, so that a Release from inside CompleteTask, or a
        // later one, cannot complete the handler twice.
        var handler = m_pHandler;
        m_pHandler = null;
        handler?.CompleteTask();
        m_pWww?.Dispose();
        m_pWww = null;
        m_strFileUrl = "";
    }

    public float GetProgress() => m_pWww?.progress ?? 0;

    public void OnCanceled() { }

    public bool CanCancel() => true;
}
