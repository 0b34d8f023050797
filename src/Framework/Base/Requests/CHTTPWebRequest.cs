/*
 * Downloads with a shared HttpClient, away from the game thread. Request starts a timer and Fetch;
 * Fetch passes the length and the pieces to the handler through Tell, and the timer ends a silent
 * transfer. Whatever finishes first, Release takes the handler away under the gate, completes it
 * and cancels the rest, so later news finds nobody. Cancelling cannot be undone, so an instance
 * serves a single request.
 */
using System.Net;

namespace Zuz.Base;

/// <summary>Fetches on other threads and hands over each piece there. Gives up after half a minute without news.</summary>
public class CHTTPWebRequest : IRequest
{
    public const int BUFFER_SIZE = 131072;
    public const int REQUESTTIMEOUT = 30000;
    public const int REQUESTINTERVA = 1000;
    private const uint TimedOut = 6;
    private const uint Failed = 0;

    /// <summary>
    /// The client's own time-out is off, because Fetch limits the wait for the headers and
    /// CheckTimeOut the pauses after that.
    /// </summary>
    private static readonly HttpClient Client =
        new(new Unpacking(new SocketsHttpHandler { UseProxy = false, UseCookies = false, ConnectCallback = Gateway.Open }))
        { Timeout = Timeout.InfiniteTimeSpan };

    // Everything that speaks to the handler holds it, so the handler never hears two things at once.
    private readonly Lock gate = new();
    private readonly CancellationTokenSource stop = new();
    /// <summary>
    /// Refilled by every read, so a handler must copy what it wants to keep before OnDataStream
    /// returns.
    /// </summary>
    private readonly byte[] _data = new byte[BUFFER_SIZE];
    private string m_strFileUrl = "";
    private HTTP_Response_Handler? m_pHandler;
    private Timer? m_Timer;
    private World? world;
    private int m_nTimeoutCount;
    private long m_totalByteLength;
    private long m_downloadedLenth;

    public bool Request(EMHTTP_METHOD RequestType, string strFileUrl, HTTP_Response_Handler handler, int timeout)
    {
        m_strFileUrl = strFileUrl;
        m_pHandler = handler;
        // For an address that is not an absolute http or https one, the handler hears the error
        // and its completion before Request returns false.
        if (!Uri.TryCreate(strFileUrl, UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
        {
            var reason = $"CHTTPWebRequest Request Create Fail:m_strFileUrl={strFileUrl}";
            Log.Error(reason);
            End(Failed, reason);
            return false;
        }

        world = MainThread.Instance.World;
        // Paired with EndWork in Release, and begun before the timer and Fetch start, since either
        // of them may release at once.
        world.BeginWork();
        m_Timer = new(_ => CheckTimeOut(), null, 0, REQUESTINTERVA);
        // The argument is in seconds; a negative one gives 30000, and 0 sets no limit on the wait
        // for the headers.
        _ = System.Threading.Tasks.Task.Run(() => Fetch(uri, timeout >= 0 ? timeout * 1000 : REQUESTTIMEOUT));
        return true;
    }

    public void Release()
    {
        // A script may give it up while the handler, which may be one as well, waits for scripts.
        using (Blocking.Hold(gate))
        {
            // End comes here while it holds the gate, which the same thread may enter again.
            // Clearing the field first means the handler is completed once.
            var handler = m_pHandler;
            m_pHandler = null;
            handler?.CompleteTask();
            m_strFileUrl = "";
            m_Timer?.Dispose();
            m_Timer = null;
            world?.EndWork();
            // Null from here on, so another Release cannot end the same work twice.
            world = null;
            // Wakes Fetch from a pending send or read; its catch block then returns without a
            // message.
            stop.Cancel();
        }
    }

    /// <summary>0 until everything is there, then 1.</summary>
    public float GetProgress() => m_totalByteLength < 1 ? 0 : m_downloadedLenth / m_totalByteLength;

    private async System.Threading.Tasks.Task Fetch(Uri uri, int limit)
    {
        // Names the stage for the error text and is empty until the body is read.
        var step = "";
        try
        {
            using var message = new HttpRequestMessage(HttpMethod.Get, uri);
            if (uri.Scheme == "https") message.Version = HttpVersion.Version10;
            // The wait for the headers ends by Release or by the limit, whichever comes first.
            using var answer = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
            if (limit > 0) answer.CancelAfter(limit);
            using var response = await Client.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, answer.Token)
                .ConfigureAwait(false);
            // The headers are in, so their limit must not cut off a long body.
            answer.CancelAfter(Timeout.Infinite);
            // Any other status ends the request without reading its body; a 404 is told as its
            // number and reason phrase.
            if (response.StatusCode != HttpStatusCode.OK)
            {
                End(Failed, $"{(int)response.StatusCode}:{response.ReasonPhrase}");
                return;
            }

            var content = response.Content.Headers;
            // With -1 for an unknown length, the comparison in the loop never matches, and the end
            // shows when a read returns 0 bytes.
            m_totalByteLength = content.ContentLength ?? -1;
            Tell(handler => handler.ReceiveDownloadLength(m_totalByteLength, content.ContentType?.ToString(), m_strFileUrl));
            var pace = new Pace();
            step = "ReceivedData EndRead fail";
            await using var body = await response.Content.ReadAsStreamAsync(stop.Token).ConfigureAwait(false);
            while (await body.ReadAsync(_data, stop.Token).ConfigureAwait(false) is > 0 and var count)
            {
                m_nTimeoutCount = 0;
                pace.Count(count);
                step = "ReceivedData OnDataStream fail";
                // An exception from the handler, such as for a body that is too long, lands in the
                // catch block and ends the request with this step in its text.
                Tell(handler => handler.OnDataStream(_data, (uint)count, 0, m_strFileUrl));
                step = "ReceivedData EndRead fail";
                m_downloadedLenth += count;
                // When the announced length is reached, the request ends without waiting for the
                // server to close the stream.
                if (m_downloadedLenth != m_totalByteLength) continue;
                Release();
                return;
            }

            // The stream ended with an unknown length or too early. The empty body adds nothing,
            // and CCallbackResponse judges in CompleteTask whether bytes are missing.
            Tell(handler => handler.OnResponse([], 0, m_strFileUrl));
            Release();
        }
        catch (Exception error)
        {
            if (stop.IsCancellationRequested) return;
            // As stop was ruled out above, a cancellation here comes from the limit on the
            // headers.
            var reason = error is OperationCanceledException ? $"No answer within {limit} ms" : (error.InnerException ?? error).Message;
            Log.Error($"CHTTPWebRequest AsyncCallback Fail:{reason}, m_strFileUrl={m_strFileUrl}");
            End(Failed, step == "" ? reason : $"{step}:{error}");
        }
    }

    private void CheckTimeOut()
    {
        // Fetch sets the count to 0 with every piece. The first tick comes at once and then one a
        // second, so the 31st, at 31000 > 30000, gives up about 30 seconds after the start.
        if (++m_nTimeoutCount * REQUESTINTERVA > REQUESTTIMEOUT) End(TimedOut, $"RequestTimeout:{REQUESTTIMEOUT}");
    }

    private void Tell(Action<HTTP_Response_Handler> news)
    {
        lock (gate)
            if (m_pHandler is { } handler) news(handler);
    }

    private void End(uint code, string reason)
    {
        // The error and the release share one hold of the gate, so no piece can come between them.
        // If the timer and Fetch both fail, the second finds no handler.
        lock (gate)
        {
            m_pHandler?.OnError(code, reason, m_strFileUrl);
            Release();
        }
    }
}
