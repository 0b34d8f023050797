/*
 * Gathers the body of one request and reports its outcome once. A request calls Init first, then
 * ReceiveDownloadLength, then OnDataStream for the pieces or OnResponse for a whole body, and
 * CompleteTask at the end, which posts the callback to the game thread. The fields are not locked,
 * so the sender must make these calls one at a time. An error that is set stays until the next
 * Init and turns the result into a failure.
 */
namespace Zuz.Base;

/// <summary>
/// Collects one answer, on whatever thread it comes, and hands itself over on the game thread when the request has ended.
/// An answer that is shorter than announced counts as a failure.
/// </summary>
public class CCallbackResponse : HTTP_Response_Handler
{
    private const uint CutShort = 0;

    public static int _gid;

    public int _id = Interlocked.Increment(ref _gid) - 1;
    public DateTime _start = DateTime.UtcNow;
    public EMHTTP_METHOD cMethod;
    public Action<CCallbackResponse, bool>? callback;
    public Action<CCallbackResponse>? err_callback;
    public string url = "";
    public IRequest? pRequest;
    public object? param;
    public long m_totalByteLength;
    public long m_nowLength;
    public byte[]? _data;
    public string? mContentType;
    public string _text = "";
    public string _error = "";
    /// <summary>
    /// Tells an announced length of 0 from one that was never announced; m_totalByteLength is 0 in
    /// both cases.
    /// </summary>
    private bool isLengthKnown;

    /// <summary>A longer answer is a failure.</summary>
    public long? mostBytes;

    /// <summary>
    /// Null while the buffer and the total differ, as they do for an unannounced length until
    /// CompleteTask trims the buffer.
    /// </summary>
    public byte[]? data => _data?.Length == m_totalByteLength ? _data : null;

    /// <summary>
    /// Decoded on first use and kept until Init, so it should be read after the request has ended.
    /// </summary>
    public string text => _text != "" ? _text : _text = GetText();

    public string error => _error;

    public double timeSinceStartup => (DateTime.UtcNow - _start).TotalSeconds;

    public override string ToString() => GetDesc();

    public virtual void OnResponse(byte[]? pContent, uint dwLen, string url)
    {
        if (_error != "")
        {
            this.PrintThread("OnResponse out when _error", Environment.CurrentManagedThreadId, GetDesc(), m_nowLength, m_totalByteLength);
            return;
        }

        // Null content means that the pieces came through OnDataStream. A body that is already in
        // is not copied again.
        if (pContent is null || m_nowLength >= dwLen) return;
        if (!isLengthKnown) Announce(dwLen);
        Array.Copy(pContent, _data!, Math.Min(dwLen, _data!.Length));
        m_nowLength = dwLen;
    }

    public virtual void OnError(uint dwError, string err, string url)
    {
        _error = $"{dwError}|{err}";
        this.PrintError(_error);
    }

    public virtual void OnLocation(string new_url, string url) { }

    public virtual bool OnDataStream(byte[]? pData, uint dwLen, float fProgress, string url)
    {
        if (pData is null)
        {
            // Without data this is a progress report: 0.25 of 1000 announced bytes sets 250.
            m_nowLength = (long)(m_totalByteLength * fProgress);
            return true;
        }

        var end = m_nowLength + dwLen;
        // Checked before the buffer grows, so an answer over the limit costs no further memory.
        // The exception makes CEngineWebRequest abort and CHTTPWebRequest end with an error.
        Check(end);
        if (isLengthKnown && end > m_totalByteLength) throw new InvalidDataException($"{end} bytes of {m_totalByteLength} announced ones.");
        // An announced length has its full buffer already. Otherwise the size at least doubles
        // what is held: 100 bytes held and 30 new ones give room for 200, so the next 60 fit
        // without another copy.
        if (end > (_data?.Length ?? 0)) Array.Resize(ref _data, (int)Math.Min(Array.MaxLength, Math.Max(end, m_nowLength * 2)));
        Array.Copy(pData, 0, _data!, m_nowLength, dwLen);
        m_nowLength = end;
        return true;
    }

    public virtual EMHTTP_METHOD GetCurrentHttpMethod() => cMethod;

    public virtual string GetDesc() => FormattableString.Invariant($"{timeSinceStartup:0.00},id:{_id},{cMethod},{url}");

    public virtual void ReceiveDownloadLength(long byteLength, string? contentType, string url)
    {
        mContentType = contentType;
        // A negative length stands for an unknown one, as CHTTPWebRequest sends it, and leaves
        // isLengthKnown false.
        if (byteLength >= 0) Announce(byteLength);
    }

    /// <summary>A request begins. Nothing stays of the one before.</summary>
    public virtual void Init(object[]? args)
    {
        _data = null;
        mContentType = null;
        _text = "";
        _error = "";
        m_totalByteLength = 0;
        m_nowLength = 0;
        isLengthKnown = false;
        // Reports url and cMethod, which therefore have to be set before Init; neither they nor
        // the callback are reset here.
        AssetBundleManager.TrackEvent("RockHttp", new() { ["url"] = url, ["num"] = _id, ["method"] = cMethod.ToString() });
        if (args is [IRequest request, ..]) pRequest = request;
    }

    public virtual void CompleteTask()
    {
        // With 1000 bytes announced and 600 received this becomes an error. Without an
        // announcement, a buffer of 200 holding 130 is cut to 130, and the total is set to match
        // so that data returns it.
        if (isLengthKnown)
        {
            if (_error == "" && m_nowLength < m_totalByteLength) OnError(CutShort, $"{m_nowLength} of {m_totalByteLength} bytes", url);
        }
        else if (_data is not null)
        {
            Array.Resize(ref _data, (int)m_nowLength);
            m_totalByteLength = m_nowLength;
        }

        OnCallback(this, _error == "");
    }

    protected virtual string GetText() => Engine.Request.ReadText(data ?? [], mContentType);

    /// <summary>An announced length may be what it is, within reason; without one there is a lower limit.</summary>
    private void Check(long length)
    {
        // A set mostBytes replaces both other limits, whether the length was announced or not.
        var most = mostBytes ?? (isLengthKnown ? int.MaxValue : Engine.Request.MostUnannounced);
        if (length > most) throw new InvalidDataException($"The answer is longer than {most} bytes.");
    }

    private void Announce(long length)
    {
        Check(length);
        m_totalByteLength = length;
        isLengthKnown = true;
        if (_data?.Length != length) _data = new byte[length];
    }

    private void OnCallback(CCallbackResponse record, bool success)
    {
        // Without a callback nothing is posted, so the end event is not tracked either.
        if (callback is null) return;
        MainThread.Instance.Post(() =>
        {
            // Looked at again on the game thread, so an error that came after posting still
            // counts.
            if (_error != "")
            {
                this.PrintError("OnCallbackErr", _error);
                success = false;
            }

            AssetBundleManager.TrackEvent("RockHttpEnd", new()
            {
                ["mark"] = success ? 0 : 1,
                ["url"] = url,
                ["num"] = _id,
                ["timeSinceStartup"] = timeSinceStartup,
                ["method"] = cMethod.ToString(),
                ["err"] = _error,
            });
            // Cleared before the call, so a second posted end finds null and the callback does not
            // run twice.
            var told = callback;
            callback = null;
            told?.Invoke(record, success);
        });
    }
}
