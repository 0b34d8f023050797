/*
 * Checks a fetch, picks one of four request classes by the method asked for and starts it with the
 * caller's handler. The executor, which all ways but EMHTTP_METHOD_HTTPWEB are given, arrives
 * through Create; RunableTaskExecutor calls that while it is being made. Request has one made on
 * demand, so its callers need not call Create first.
 */
namespace Zuz.Base;

/// <summary>Fetches addresses for a handler, in the way that it is asked for.</summary>
public class CHttp : Singleton<CHttp>
{
    private IRunnableTaskExecutor? m_pCoroutinePoolExcutor;

    public bool Create(IRunnableTaskExecutor? coroutinePoolExcutor)
    {
        const int mostSteps = 99;
        if (coroutinePoolExcutor is null)
        {
            Log.Error("CHttp Create failed! coroutinePoolExcutor == null.");
            return false;
        }

        m_pCoroutinePoolExcutor = coroutinePoolExcutor;
        // Replaces the executor's own limit of 10 steps a frame.
        coroutinePoolExcutor.SetMaxConcurrent(mostSteps);
        return true;
    }

    public void Release() => m_pCoroutinePoolExcutor = null;

    /// <param name="timeout">In seconds; negative for the usual limit of that way.</param>
    /// <returns>False when nothing was started.</returns>
    public bool Request(EMHTTP_METHOD requestType, string? szUrl, HTTP_Response_Handler? pHandler, int timeout)
    {
        // Leaves only value 3 for the last arm of the switch below; 4 is refused here, without any
        // call on the handler.
        if (requestType is < 0 or >= EMHTTP_METHOD.EMHTTP_MAX) return Refuse("UnKnow requestType.");
        if (string.IsNullOrEmpty(szUrl)) return Refuse("Incorrect szUrl.");
        if (pHandler is null) return Refuse("pHandler== null.");

        // Making the executor binds it to this object.
        if (m_pCoroutinePoolExcutor is null or Component { IsDestroyed: true }) RunableTaskExecutor.Initialize();
        var executor = m_pCoroutinePoolExcutor ?? RunableTaskExecutor.instance;
        IRequest request = requestType switch
        {
            EMHTTP_METHOD.EMHTTP_METHOD_WWW => new CWWWRequest(executor),
            EMHTTP_METHOD.EMHTTP_METHOD_HTTPWEB => new CHTTPWebRequest(),
            EMHTTP_METHOD.EHHTTP_METHOD_ENGINEWEB => new CEngineWebRequest(executor),
            _ => new CEngineWebRequestReadTimout(executor),
        };
        // Comes before the start, so that the handler has been given its request before any event
        // of it can arrive.
        pHandler.Init([request]);
        if (request.Request(requestType, szUrl, pHandler, timeout)) return true;
        request.Release();
        Log.Error("pRequest.Request Fail : szUrl=" + szUrl);
        return false;
    }

    private static bool Refuse(string reason)
    {
        Log.Error("CHttp Request failed! " + reason);
        return false;
    }
}
