using System.Collections.Concurrent;
using Zuz.Base;

namespace Tests.Network;

/// <summary>Writes down what a connection tells.</summary>
internal sealed class Sink : ISocketSink
{
    private readonly BlockingCollection<string> told = [];

    public ConcurrentQueue<byte[]> Messages { get; } = new();

    /// <summary>Runs before a connection is written down.</summary>
    public Action? Connecting { get; set; }

    public bool HasNews => told.Count > 0;

    /// <summary>Waits for the next event: "connected", "closed", "received 8", "sent", or the reason of an error.</summary>
    public string Next() => told.TryTake(out var next, TimeSpan.FromSeconds(60)) ? next : throw new TimeoutException("The connection tells nothing.");

    /// <summary>What was told and not asked for yet.</summary>
    public string[] Rest()
    {
        var rest = new List<string>();
        while (told.TryTake(out var next)) rest.Add(next);
        return [.. rest];
    }

    public void OnReceive(uint nSocketID, byte[] buffer, int nOffset, int size)
    {
        Messages.Enqueue(buffer[nOffset..(nOffset + size)]);
        told.Add($"received {size}");
    }

    public void OnConnect(uint nSocketID)
    {
        Connecting?.Invoke();
        told.Add("connected");
    }

    public void OnClose(uint nSocketID) => told.Add("closed");

    public void OnConnectError(uint nSocketID, SOCKET_ERROR eReason) => told.Add(eReason.ToString());

    public void OnReconnect(uint nSocketID) => told.Add("reconnected");

    public void OnFinishSendData(QueueNode<NetData> node) => told.Add("sent");
}
