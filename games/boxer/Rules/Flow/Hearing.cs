namespace RazoRadidEnter;

/// <summary>What somebody wants to hear, until he has had enough of all of it.</summary>
public sealed class Hearing
{
    private readonly List<(SendType Type, BroadcastCallBack Handler)> heard = [];

    public void Add(SendType type, BroadcastCallBack handler)
    {
        heard.Add((type, handler));
        Send.RegisterMsg(type, handler);
    }

    public void Clear()
    {
        foreach (var (type, handler) in heard) Send.UnregisterMsg(type, handler);
        heard.Clear();
    }
}
