using System.Collections;

namespace Zuz.Script;

/// <summary>Fetches texts, such as what is new, for scripts. The requests outlast this component.</summary>
public class Notice : Component
{
    /// <summary>Those without an answer yet, by number.</summary>
    [NotStored] public Dictionary<int, UrlItem> requestList = [];

    public int requestIndex;

    /// <summary>A request, and who gets the text.</summary>
    public record struct UrlItem(string url, Action<string>? reqGetJsonAction);

    /// <param name="callback">Takes the text; an empty one after a failure.</param>
    public void GetJson(string url, Action<string>? callback)
    {
        if (string.IsNullOrEmpty(url))
        {
            Log.Error("url为空");
            return;
        }

        requestList[++requestIndex] = new(url, callback);
        (MainLoop.Instance is var loop && loop != null ? loop : (Component)this).StartRoutine(ReqGetJson(requestIndex));
    }

    public IEnumerator ReqGetJson(int index)
    {
        if (!requestList.TryGetValue(index, out var item)) yield break;
        using var request = Request.Get(item.url);
        yield return request;
        requestList.Remove(index);
        item.reqGetJsonAction?.Invoke(request.Text);
    }
}
