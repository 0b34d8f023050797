using Zuz.Base;

namespace Zuz.Script;

/// <summary>
/// What connections call on their threads. While an old one winds down there are two threads of a kind, so the ends of the queues that
/// belong to them are guarded.
/// </summary>
public partial class Net
{
    /// <summary>Larger bodies are not kept with their records.</summary>
    private const int LargestKept = 65536;

    /// <summary>In bytes, of messages that wait for the scripts, and what each takes besides its content.</summary>
    private const long MostWaiting = 64 << 20, MessageCost = 256;

    /// <summary>Messages for the scripts.</summary>
    [NotStored] public readonly ThreadQueue<NetData> m_oRecieveQueue = new();

    [NotStored] public readonly ThreadQueue<NetData> m_oRecieveRecycle = new();
    [NotStored] public readonly ThreadQueue<NetData> m_oSendRecycle = new();
    [NotStored] public readonly MemPool m_oRecieveMemPool = new();
    private readonly Lock receiving = new();
    private readonly Lock sending = new();

    /// <summary>Between a connection's word and its replacement.</summary>
    private readonly Lock events = new();

    private long waitingBytes;

    public void OnReceive(uint nSocketID, byte[] buffer, int nOffset, int size)
    {
        if (nSocketID != m_nCurSocketID) return;
        // A server that sends faster than scripts read has to wait, as on a slow line.
        while (Interlocked.Read(ref waitingBytes) > MostWaiting && IsCurrent(nSocketID)) Thread.Sleep(1);
        lock (receiving)
        {
            var node = m_oRecieveRecycle.Pop() ?? new() { item = new() };
            node.item!.ParseData(buffer, size, nOffset, m_oRecieveMemPool);
            node.item.SetClassID(nSocketID);
            Interlocked.Add(ref waitingBytes, CostOf(node.item));
            m_oRecieveQueue.Push(node);
        }
    }

    public void OnConnect(uint nSocketID)
    {
        lock (events)
        {
            if (!IsCurrent(nSocketID)) return;
            isUp = true;
            m_ConnErrorCode = ConnectErrorCode.Success;
        }
    }

    public void OnClose(uint nSocketID)
    {
        lock (events)
        {
            if (!IsCurrent(nSocketID)) return;
            m_eReason = SOCKET_ERROR.SOCKET_ERROR_CONNECT_CLOSE;
            m_ConnErrorCode = ConnectErrorCode.Lost;
        }
    }

    public void OnReconnect(uint nSocketID)
    {
        lock (events)
            if (IsCurrent(nSocketID)) m_ConnErrorCode = ConnectErrorCode.Lost;
    }

    public void OnConnectError(uint nSocketID, SOCKET_ERROR eReason)
    {
        bool isCurrent;
        lock (events)
        {
            isCurrent = IsCurrent(nSocketID);
            if (isCurrent)
            {
                m_eReason = eReason;
                m_ConnErrorCode = ConnectErrorCode.Error;
            }
        }

        var text = $"OnConnectError error:{eReason}";
        LogDebug.LogError(isCurrent ? text : $"{text},current socket id:{m_nCurSocketID}, error occur socket id:{nSocketID}", Tag);
    }

    public void OnFinishSendData(QueueNode<NetData> node)
    {
        lock (sending) Keep(m_oSendRecycle, node, null);
    }

    private QueueNode<NetData>? NextReceived()
    {
        var node = m_oRecieveQueue.Pop();
        if (node is not null) Interlocked.Add(ref waitingBytes, -CostOf(node.item!));
        return node;
    }

    private static long CostOf(NetData message) => MessageCost + message.Data!.item!.nLen;

    /// <summary>What an old connection tells counts for nothing.</summary>
    private bool IsCurrent(uint number) => m_CurrentSocketClient is not null && number == m_nCurSocketID;

    private static void Keep(ThreadQueue<NetData> spares, QueueNode<NetData> node, MemPool? pool)
    {
        node.item!.Release(pool);
        if (node.item.Data?.item?.data?.Length > LargestKept) node.item.Data = null;
        if (spares.Size() < MAX_CACHE_SIZE) spares.Push(node);
    }
}
