/*
 * Sends a web request and keeps trying over a list of addresses until one answers with status 200
 * or the tries run out. HttpData holds the question, the addresses and the count of tries;
 * HTTPRequest runs one attempt at a time. Its timers drive it: OnDownloadEvent looks at the
 * request on each update, OnWriteTimeOut aborts a silent one, and OnParseResult either starts
 * again or passes an HTTPResponse to the callback. IPV6Util picks the address family for socket
 * connections.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using KeshPuzzlewick.Plugins.Corvid.XodaCore.Utils;

namespace KeshPuzzlewick.Plugins.Corvid.XodaCore.Network;

public enum EHttpMethod
{
    Get = 0,
    Post = 1,
}

/// <summary>What is asked of a server, and at which addresses.</summary>
public sealed class HttpData(string url)
{
    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly List<string> m_urlList = [url];
    private readonly StringBuilder m_getSB = new();
    private int m_urlIndex, m_maxRetryCount = 2, m_restRetryCount = 2;

    /// <summary>Milliseconds without any news.</summary>
    public int timeout = 5000;

    public string contentType = "application/json;charset=UTF-8";

    /// <summary>Only the server can read what is posted.</summary>
    public bool isEncrypt = true;

    public JsonObject? jsonData;

    public EHttpMethod method { get; set; }

    /// <summary>For each address.</summary>
    public int retryCount { set => m_maxRetryCount = m_restRetryCount = value; }

    public string body => jsonData?.ToJsonString(Plain) ?? "";

    /// <summary>Each byte as % and two digits.</summary>
    public static string UrlEncode(string value) => string.Concat(Encoding.UTF8.GetBytes(value).Select(part => $"%{part:x2}"));

    public void AddPostData(string key, string? value) => (jsonData ??= [])[key] = value;

    public void AddPostData(string key, int value) => (jsonData ??= [])[key] = value;

    /// <summary>
    /// The first pair begins with ? and later ones with &amp;: a=1 and b=2 give "?a=%31&amp;b=%32".
    /// </summary>
    public void AddGetData(string key, string value) => m_getSB.Append(m_getSB.Length == 0 ? '?' : '&').Append(key).Append('=').Append(UrlEncode(value));

    public void AddCandidateUrl(string url) => m_urlList.Add(url);

    /// <summary>
    /// After the last refusal of CheckRetryUrl the index stands one past the end, and the answer
    /// still needs the address asked last. Hence the limit.
    /// </summary>
    public string GetCurUrl() => m_urlList[Math.Min(m_urlIndex, m_urlList.Count - 1)];

    public string GetSB() => m_getSB.ToString();

    /// <summary>Whether it is worth another try, at the same address or at the next one.</summary>
    public bool CheckRetryUrl()
    {
        // Two retries and two addresses make six tries: the first address is asked three times,
        // then the count is filled up again for the second.
        if (--m_restRetryCount >= 0) return true;
        if (++m_urlIndex >= m_urlList.Count) return false;
        m_restRetryCount = m_maxRetryCount;
        return true;
    }
}

public sealed class HTTPResponse
{
    public byte[]? data;
    public string? responseStr, error;

    public string Response { set => responseStr = value; }

    public string? Error { get => error; set => error = value; }

    public string Url { get; set; } = "";

    /// <summary>For answers that decide what runs here.</summary>
    public string? TrustError => !string.IsNullOrEmpty(Error) || SafeAddress.Is(Url) ? Error : $"Anybody could change what comes from {Url}";

    public string? GetResponseText() => responseStr;
}

/// <summary>Asks until there is an answer or no address is left, and tells the end once.</summary>
public sealed class HTTPRequest(HttpData httpData, Action<HTTPResponse>? callback)
{
    private Action<HTTPResponse>? m_doneCall = callback;
    private Action<long>? m_downloadCall;
    private Request? m_request;
    private bool isLate;
    private long heard;

    public void SetDownloadEvent(Action<long> callback) => m_downloadCall = callback;

    public void Start()
    {
        var isPost = httpData.method == EHttpMethod.Post;
        isLate = false;
        heard = 0;
        m_request = new Request(httpData.GetCurUrl() + (isPost ? "" : httpData.GetSB())) { Method = isPost ? "POST" : "GET" };
        // A post without data is sent without a body. Otherwise the JSON is written out first and
        // then encrypted as a whole.
        if (isPost && httpData.body is { Length: > 0 } body)
        {
            var bytes = Encoding.UTF8.GetBytes(body);
            m_request.SetBody(httpData.isEncrypt ? ParseUtil.AESEncrypt(bytes) : bytes, httpData.contentType);
        }

        m_request.Send();
        var timers = GameTimers.inst;
        timers.Remove(OnDownloadEvent);
        timers.AddUpdate(OnDownloadEvent);
        WaitForNews();
    }

    public void Retry()
    {
        Clear();
        Start();
    }

    /// <summary>
    /// Tells the callback nothing. At its next turn OnDownloadEvent finds no request and takes
    /// itself off the timers.
    /// </summary>
    public void Clear()
    {
        m_request?.Dispose();
        m_request = null;
    }

    /// <summary>
    /// The timers count in seconds, so 5000 becomes 5. Called at the start and again whenever more
    /// bytes have come.
    /// </summary>
    private void WaitForNews() => GameTimers.inst.Add(httpData.timeout / 1000f, 1, OnWriteTimeOut);

    private void OnWriteTimeOut(object? param)
    {
        if (m_request is not { IsDone: false } waiting) return;
        Log.Info("time out");
        // Set before the abort, so that OnParseResult names the timeout and not the error that the
        // abort leaves behind.
        isLate = true;
        waiting.Abort();
    }

    private void OnDownloadEvent(object? param)
    {
        if (m_request is not { } asked)
        {
            GameTimers.inst.Remove(OnDownloadEvent);
            return;
        }

        m_downloadCall?.Invoke(asked.BytesReceived);
        if (asked.BytesReceived > heard)
        {
            heard = asked.BytesReceived;
            WaitForNews();
        }

        // Comes last, so the download callback has seen the final count before the end is told.
        if (asked.IsDone) OnParseResult(asked);
    }

    private void OnParseResult(Request asked)
    {
        GameTimers.inst.Remove(OnWriteTimeOut);
        GameTimers.inst.Remove(OnDownloadEvent);
        // The first reason wins: lateness, then the request's own error, then any status but 200.
        // A 404 reads "StatusCode : NotFound".
        var error = isLate ? "time out" : asked.Error ?? (asked.Status == 200 ? null : $"StatusCode : {(HttpStatusCode)asked.Status}");
        if (error is not null && httpData.CheckRetryUrl())
        {
            Retry();
            return;
        }

        var answer = new HTTPResponse { Url = httpData.GetCurUrl() };
        if (error is null)
        {
            answer.data = asked.Bytes;
            answer.responseStr = asked.Text;
        }
        else answer.error = $"error: {error}";
        // Disposes the request, so bytes and text have to be taken out before this.
        Clear();
        // The field is emptied before the call, so a callback that starts something new here
        // cannot be told a second time.
        var done = m_doneCall;
        m_doneCall = null;
        m_downloadCall = null;
        done?.Invoke(answer);
    }
}

public static class IPV6Util
{
    public static string GetIPv6(string host, string port) =>
        $"{host}&&{(IPAddress.TryParse(host, out var known) && known.AddressFamily == AddressFamily.InterNetworkV6 ? "ipv6" : "ipv4")}";

    /// <summary>
    /// Only a literal IPv6 address gives InterNetworkV6. A host name counts as IPv4, because it is
    /// not looked up here.
    /// </summary>
    public static void GetIpType(string serverIp, string serverPort, out string newServerIp, out AddressFamily newServerAddressFamily) =>
        (newServerIp, newServerAddressFamily) =
            (serverIp, GetIPv6(serverIp, serverPort).EndsWith("ipv6", StringComparison.Ordinal) ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork);

    /// <summary>
    /// The parser also takes short forms of IPv4, such as a lone number, so three dots are asked
    /// for as well.
    /// </summary>
    public static bool IsIP(string host) => IPAddress.TryParse(host, out var known)
        && (known.AddressFamily == AddressFamily.InterNetworkV6 || host.Count(sign => sign == '.') == 3);
}
