/*
 * Runs web requests as routines of this component and hands their results to callbacks. The void
 * methods only start a routine; the matching enumerator yields the request, goes on when it is
 * done, calls back and then disposes it, so a callback has to take what it needs before it
 * returns. Text and byte requests call back after a failure too, while the picture routines then
 * stay silent. Pictures are looked up by address in two dictionaries, one for sprites and one for
 * textures, before anything is sent.
 */
using System.Collections;
using System.Text.Json;
using Zuz.Base;

namespace Zuz.Script;

/// <summary>Requests of scripts whose result comes in the form that is wanted. They end with this component.</summary>
public class HTTPReq : Component
{
    private const string Json = "application/json";

    /// <summary>In pixels. Other players choose their pictures, and new ones as often as they like.</summary>
    private const long MostKept = 1 << 26;

    /// <summary>
    /// Made on first use. An entry can outlive its picture, which is why a hit is tested for null
    /// before it is handed out.
    /// </summary>
    [NotStored] public Dictionary<string, Sprite>? downSpriteDic;
    [NotStored] public Dictionary<string, Texture>? downRawImageDic;

    /// <param name="callback">Takes the text, also of a failure.</param>
    public void RequestRecord(string url, Action<string>? callback) => StartRoutine(Req(url, callback));

    /// <param name="callback">Takes the bytes, and whether it failed.</param>
    public void RequestRecord_Raw(string url, Action<byte[], bool>? callback) => StartRoutine(Req_Raw(url, callback));

    /// <param name="timeout">In seconds.</param>
    /// <param name="callback">Takes text, error and bytes.</param>
    public void RequestRecord_Timeout(string url, int timeout, Action<string, string?, byte[]>? callback) =>
        StartRoutine(Req_Timeout(url, timeout, callback));

    public void RequestFriendsRecords(string url, string[] roleids, Action<string>? callback) =>
        StartRoutine(ReqPost(url, roleids, callback));

    public void HttpPostJson(string url, string? jsonData, Action<string, string?, byte[]>? callback) =>
        StartRoutine(PostJson(url, jsonData, callback));

    /// <summary>Each picture is fetched once. Nobody hears of one that cannot be had.</summary>
    public void DownLoadImage(string url, Action<Sprite>? callback) => StartRoutine(DownSprite(url, callback));

    /// <inheritdoc cref="DownLoadImage"/>
    public void DownLoadRawImage(string url, Action<Texture>? callback) => StartRoutine(DownRawImage(url, callback));

    /// <summary>
    /// Gives the started routine back to the caller, unlike the other starters here.
    /// </summary>
    public Routine StartEngineRoutine(IOperation asyncOperation, Action? callback) =>
        StartRoutine(CorotineHandler(asyncOperation, callback));

    public IEnumerator Req(string url, Action<string>? callback)
    {
        using var request = new WWW(url, WWW.TIME_OUT);
        yield return request;
        // Null and empty both mean no error. The callback gets only the text, so the reason for a
        // failure is found only in the log.
        if (request.error is { Length: > 0 } error) Log.Info(url + error);
        callback?.Invoke(request.text);
    }

    public IEnumerator Req_Raw(string url, Action<byte[], bool>? callback)
    {
        using var request = new WWW(url, WWW.TIME_OUT);
        yield return request;
        // Null becomes empty here, so one comparison decides both the log entry and the flag that
        // tells the callback of a failure.
        var error = request.error ?? "";
        if (error != "") Log.Error(url + error);
        callback?.Invoke(request.bytes, error != "");
    }

    public IEnumerator Req_Timeout(string url, int timeout, Action<string, string?, byte[]>? callback)
    {
        using var request = new WWW(url, timeout);
        yield return request;
        // Nothing is logged here; the error goes to the callback, which has to look at it.
        callback?.Invoke(request.text, request.error, request.bytes);
    }

    public IEnumerator ReqPost(string url, string[] roleids, Action<string>? callback)
    {
        // The ids travel as one JSON array of strings, such as ["7","9"]; an empty array is sent
        // as [].
        using var request = new Request(url, World).SetBody(JsonSerializer.SerializeToUtf8Bytes(roleids), Json).Send();
        yield return request;
        if (request.Error is { } error) Log.Info(url + error);
        callback?.Invoke(request.Text);
    }

    public IEnumerator PostJson(string url, string? jsonData, Action<string, string?, byte[]>? callback)
    {
        // Null is sent as an empty body. The text goes out as it is, so the caller must pass
        // finished JSON.
        using var request = new Request(url, World).SetBody(jsonData ?? "", Json + ";charset=utf-8").Send();
        yield return request;
        callback?.Invoke(request.Text, request.Error, request.Bytes);
    }

    public IEnumerator DownSprite(string url, Action<Sprite>? callback)
    {
        // Scripts that free pictures ask for them again later.
        if ((downSpriteDic ??= []).TryGetValue(url, out var known) && known != null && known.Texture != null)
        {
            callback?.Invoke(known);
            yield break;
        }

        using var request = new WWW(url, WWW.TIME_OUT, Request.MostUnannounced);
        yield return request;
        // The picture is read only when there is no error, and past this line it is known not to
        // be null.
        if (request.error is not null || request.texture is var picture && picture == null) yield break;
        // Checked before the new picture is added, so the sum may pass the limit by the latest
        // ones. At 1024 x 1024, 64 pictures are exactly the limit and stay; with 65 kept, the next
        // new one empties the dictionary. Clearing only drops references and frees no picture that
        // a script still shows.
        if (downSpriteDic.Values.Sum(sprite => Count(sprite.Texture)) > MostKept) downSpriteDic.Clear();
        // The indexer replaces an entry whose picture is gone, where Add would throw.
        callback?.Invoke(downSpriteDic[url] = new(picture));
    }

    public IEnumerator DownRawImage(string url, Action<Texture>? callback)
    {
        if ((downRawImageDic ??= []).TryGetValue(url, out var known) && known != null)
        {
            callback?.Invoke(known);
            yield break;
        }

        // Other players choose their pictures.
        using var request = new WWW(url, 0, Request.MostUnannounced);
        yield return request;
        if (request.error is { } error) Log.Info("DownRawImage Error:" + error);
        else if (request.texture is var picture && picture != null)
        {
            if (downRawImageDic.Values.Sum(Count) > MostKept) downRawImageDic.Clear();
            callback?.Invoke(downRawImageDic[url] = picture);
        }
    }

    /// <summary>
    /// The cast comes before the product: 65536 x 65536 would wrap to 0 in an int. A picture that
    /// is gone counts as 0.
    /// </summary>
    private static long Count(Texture? picture) => picture == null ? 0 : (long)picture.Width * picture.Height;

    public IEnumerator CorotineHandler(IOperation asyncOperation, Action? callback)
    {
        yield return asyncOperation;
        // Only the callback is guarded. The wait stands outside, since C# allows no yield return
        // in a try block that has a catch.
        try
        {
            callback?.Invoke();
        }
        catch (Exception error)
        {
            Log.Error("CorotineHandler exception:" + error.Message);
        }
    }
}
