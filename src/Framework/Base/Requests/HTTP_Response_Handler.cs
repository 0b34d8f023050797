namespace Zuz.Base;

/// <summary>The ways in which <see cref="CHttp"/> can fetch an address.</summary>
public enum EMHTTP_METHOD
{
    EMHTTP_METHOD_WWW = 0,
    EMHTTP_METHOD_HTTPWEB = 1,
    EHHTTP_METHOD_ENGINEWEB = 2,
    EHHTTP_METHOD_ENGINEWEB_TIMEOUT = 3,
    EMHTTP_MAX = 4,
}

/// <summary>
/// Hears how a request goes: perhaps a length, pieces or the whole answer, perhaps an error, and always one
/// <see cref="CompleteTask"/> at the end. <see cref="EMHTTP_METHOD.EMHTTP_METHOD_HTTPWEB"/> calls it on other threads.
/// </summary>
public interface HTTP_Response_Handler
{
    /// <param name="pContent">The whole answer; null when it came in pieces and is complete now.</param>
    void OnResponse(byte[]? pContent, uint dwLen, string url);

    void OnError(uint dwError, string err, string url);

    void OnLocation(string new_url, string url);

    /// <param name="pData">The next piece, in a buffer that is used again; null tells only the progress.</param>
    bool OnDataStream(byte[]? pData, uint dwLen, float fProgress, string url);

    EMHTTP_METHOD GetCurrentHttpMethod();
    string GetDesc();

    /// <param name="m_totalByteLength">Negative when the server does not say.</param>
    void ReceiveDownloadLength(long m_totalByteLength, string? contentType, string url);

    void Init(object[]? args);
    void CompleteTask();
}

/// <summary>One fetch.</summary>
public interface IRequest
{
    bool Request(EMHTTP_METHOD RequestType, string strFileUrl, HTTP_Response_Handler handler, int timeout);
    void Release();
    float GetProgress();
}
