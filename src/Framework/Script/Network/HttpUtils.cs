using System.Collections;

namespace Zuz.Script;

/// <summary>Requests of scripts that need no component of their own.</summary>
public class HttpUtils : Singleton<HttpUtils>
{
    private const int ByteLimit = 3;

    /// <summary>Address, no connection, refused by the server, what went wrong, status, text.</summary>
    public delegate void Answer(string url, bool isNetworkError, bool isHttpError, string? error, int status, string text);

    /// <param name="timeout">In seconds.</param>
    public static void Get(string url, int timeout, Answer? callback)
    {
        if (!string.IsNullOrEmpty(url)) Start(world => new(url, world) { TimeLimit = timeout }, callback);
    }

    /// <param name="body">The fields of a form: each name followed by its value.</param>
    public static void Post(string url, int timeout, string[]? body, Answer? callback)
    {
        if (string.IsNullOrEmpty(url) || body is null || body.Length == 0 || body.Length % 2 != 0) return;
        var fields = new Dictionary<string, string>();
        for (var i = 0; i < body.Length; i += 2) fields.Add(body[i], body[i + 1]);
        Start(world => new Request(url, world) { TimeLimit = timeout }.SetForm(fields), callback);
    }

    /// <summary>Sends something whose answer nobody needs.</summary>
    /// <param name="callback">Hears whether it has left.</param>
    public static void ReqPostBytes(string uri, byte[]? data, Action<bool>? callback)
    {
        var runner = Instance;
        if (runner != null) runner!.StartRoutine(runner.SendBytes(uri, data, callback));
    }

    public IEnumerator InternalSend(Request webRequest, Answer? callback)
    {
        using var _ = webRequest;
        yield return webRequest.Send();
        callback?.Invoke(
            webRequest.Address, webRequest.HasNetworkError, webRequest.HasHttpError, webRequest.Error, webRequest.Status, webRequest.Text);
    }

    private static void Start(Func<World, Request> make, Answer? callback)
    {
        var runner = Instance;
        if (runner != null) runner!.StartRoutine(runner.InternalSend(make(runner.World), callback));
    }

    private IEnumerator SendBytes(string uri, byte[]? data, Action<bool>? callback)
    {
        // Such as those of a file that is not there.
        if (data is null)
        {
            Log.Error($"ReqPostBytes error:{uri} has nothing to send");
            callback?.Invoke(false);
            yield break;
        }

        using var request = new Request(uri, World) { TimeLimit = ByteLimit }.SetBody(data, "application/octet-stream").Send();
        while (!request.IsDone && request.SentProgress < 1) yield return null;
        var hasLeft = !request.HasNetworkError || request.SentProgress >= 1;
        if (!hasLeft) Log.Error($"ReqPostBytes error:{uri} {data.Length} {request.Error}");
        callback?.Invoke(hasLeft);
        yield return request;
    }
}
