namespace Zuz.Base;

/// <summary>One download with blocking calls.</summary>
public class HttpRequest
{
    private byte[] m_cache = [];
    private int m_nCacheLength;
    private WebRequest? m_webRequest;

    public HttpHeader HttpHeaders { get; } = new();

    /// <summary>In seconds, for each step.</summary>
    public int Timeout { get; set; } = 5;

    /// <summary>Connects, asks, and judges the head of the answer.</summary>
    /// <param name="buffer">Holds the head while it is read, afterwards what came with it.</param>
    public WEB_REQ_CODE HttpDownload(Task task, byte[] buffer)
    {
        m_cache = buffer;
        m_nCacheLength = 0;
        var uri = new Uri(task.Url);
        m_webRequest = For(uri);
        m_webRequest.SetTimeout(Timeout);
        if (!m_webRequest.Connect(uri, task)) return WEB_REQ_CODE.ConnectFailure;

        var head = HttpUtil.BuildHeaders(uri, task, HttpHeaders.Cookies);
        for (var sent = 0; sent < head.Length;) sent += m_webRequest.SendData(head, sent, head.Length - sent);

        var scanned = 0;
        var lineEnds = 0;
        do
        {
            var space = m_cache.Length - m_nCacheLength;
            var received = space > 0 ? m_webRequest.RecvData(m_cache, m_nCacheLength, space) : 0;
            if (received == 0) return WEB_REQ_CODE.HeadError;
            m_nCacheLength += received;
        }
        while (!HttpUtil.ReadHead(m_cache, ref scanned, ref m_nCacheLength, ref lineEnds, HttpHeaders));

        return HttpHeaders.Accept(task);
    }

    /// <summary>The next bytes of the body; 0 when the server has closed the connection.</summary>
    public int ReadData(byte[] buffer, int offset, int size)
    {
        if (m_nCacheLength == 0) return m_webRequest!.RecvData(buffer, offset, size);
        var count = Math.Min(size, m_nCacheLength);
        Buffer.BlockCopy(m_cache, 0, buffer, offset, count);
        m_nCacheLength -= count;
        Buffer.BlockCopy(m_cache, count, m_cache, 0, m_nCacheLength);
        return count;
    }

    public long GetResponseCode() => HttpHeaders.ResponseStatusCode;

    public long GetContentLength() => HttpHeaders.ContentLength;

    public void Close() => m_webRequest?.Close();

    internal static WebRequest For(Uri uri) => uri.Scheme switch
    {
        "http" => new HttpSocket(),
        "https" => new HttpsSocket(),
        _ => throw new NotSupportedException($"Only http and https can be downloaded, not {uri.Scheme}."),
    };
}
