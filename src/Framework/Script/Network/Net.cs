using Zuz.Base;

namespace Zuz.Script;

public enum CONNECT_TYPE
{
    Connect_Type_UDP,
    Connect_Type_TCP,
    Connect_Type_Max,
}

/// <summary>What became of a connection, as scripts are told.</summary>
public enum ConnectErrorCode
{
    Unknow = -1,
    Success,
    Error,
    Lost,
}

/// <summary>
/// Through this component scripts talk to the game server. Messages come in on other threads and wait for the next frame, which hands over
/// a limited number of them; what happens to the connection is told first.
/// </summary>
public partial class Net : Component, ISocketSink
{
    public const int MAX_ACTION_MODULE_MSG = 400;

    /// <summary>How many records are kept for later, in each direction.</summary>
    public const int MAX_CACHE_SIZE = 100;

    private const string Tag = "Net Debug";

    /// <summary>Messages for the scripts in each frame, at most.</summary>
    public static int STATIC_MAX_LOOP = 50;

    public string m_IP = "127.0.0.1";
    public int m_Port;

    [NotStored] public ISocketClient? m_CurrentSocketClient;

    /// <summary>Replaced connections, until their threads have ended.</summary>
    [NotStored] public List<ISocketClient> m_SocketList = [];

    /// <summary>Each connection has a number of its own.</summary>
    [NotStored] public volatile uint m_nCurSocketID;

    [NotStored] public volatile SOCKET_ERROR m_eReason;

    /// <summary>What the scripts must still be told.</summary>
    [NotStored] public volatile ConnectErrorCode m_ConnErrorCode = ConnectErrorCode.Unknow;

    [NotStored] public LuaFunction? m_LuaConnectCallback;
    [NotStored] public Action<int, int>? m_ConnectAction;
    [NotStored] public LuaFunction? m_MessageFunc;

    private Action<byte, byte, ushort, uint, uint, ArraySegment<byte>>? messageAction;
    private volatile bool isUp;

    public bool isConnected => isUp;

    /// <summary>How many messages the last frame with messages handed over.</summary>
    public int recvMessageCount { get; private set; }

    /// <param name="type">See <see cref="CONNECT_TYPE"/>; only TCP is offered.</param>
    /// <param name="callback">Hears what becomes of this connection, as numbers: a <see cref="ConnectErrorCode"/> and a <see
    /// cref="SOCKET_ERROR"/>.</param>
    public void Connect(string ip, int port, int type, LuaFunction callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        if (isUp) return;
        m_IP = ip;
        m_Port = port;
        if (callback != m_LuaConnectCallback)
        {
            m_LuaConnectCallback?.Dispose();
            m_LuaConnectCallback = callback;
            m_ConnectAction = callback.ToListener<Action<int, int>>();
        }

        Log.Info($" udp==0,tcp==1 当前尝试连接的类型 :{type}连接IP:{m_IP}连接的端口：{m_Port}");
        if (type == (int)CONNECT_TYPE.Connect_Type_UDP)
        {
            m_Port = 0;
            Log.Info(" 当前不支持 udp功能，暂时屏蔽，待优化完成后开放！");
        }

        if (m_Port == 0)
        {
            m_ConnErrorCode = ConnectErrorCode.Lost;
            return;
        }

        Retire();
        var client = new TCPSocketClient();
        lock (events)
        {
            m_CurrentSocketClient = client;
            m_eReason = SOCKET_ERROR.SOCKET_ERROR_NON;
            m_nCurSocketID++;
        }

        client.SetSink(this);
        client.SetSocketID(m_nCurSocketID);
        LogDebug.LogWarning($"Connect Socket, socketID:{m_nCurSocketID}", Tag);
        ReConnect(m_IP, m_Port);
    }

    /// <summary>Tries again under the same number.</summary>
    public void ReConnect(string ip, int port)
    {
        m_ConnErrorCode = ConnectErrorCode.Unknow;
        m_CurrentSocketClient?.CreateConnection(ip, port);
    }

    /// <summary>Nobody hears of this connection any more, and messages that wait are dropped.</summary>
    public void Disconnect()
    {
        m_LuaConnectCallback?.Dispose();
        m_LuaConnectCallback = null;
        m_ConnectAction = null;
        Retire();
        while (NextReceived() is { } node) Keep(m_oRecieveRecycle, node, m_oRecieveMemPool);
        isUp = false;
    }

    public void SendMessage(byte srcEndPoint, byte dstEndPoint, ushort keyModule, uint keyAction, byte[] messageBuffer)
    {
        if (m_CurrentSocketClient is null) return;
        var node = m_oSendRecycle.Pop() ?? new() { item = new() };
        node.item!.BuildMessage(srcEndPoint, dstEndPoint, keyModule, keyAction, messageBuffer);
        m_CurrentSocketClient.Send(node);
    }

    /// <summary>The function gets both ends, module, action, session number and body of each message.</summary>
    public void RegistMessageFunction(LuaFunction? func)
    {
        if (func == m_MessageFunc) return;
        m_MessageFunc?.Dispose();
        m_MessageFunc = func;
        messageAction = func?.ToListener<Action<byte, byte, ushort, uint, uint, ArraySegment<byte>>>();
    }

    public void ProccessMessage()
    {
        // What comes from here on may be the greeting of a server whose connection is only reported in the next frame.
        var waiting = m_oRecieveQueue.Size();
        var client = m_CurrentSocketClient;
        CheckConnectError();
        // The script may have closed the connection, or gone to another server.
        if (client is null || m_CurrentSocketClient != client || messageAction is null) return;
        recvMessageCount = 0;
        for (var left = Math.Min(STATIC_MAX_LOOP, waiting); left > 0 && NextReceived() is { } node; left--)
        {
            executePacket(node.item!);
            recvMessageCount++;
            Keep(m_oRecieveRecycle, node, m_oRecieveMemPool);
            if (m_CurrentSocketClient != client || messageAction is null) return;
        }
    }

    public void CheckConnectError()
    {
        if (m_ConnectAction is not { } report) return;
        ConnectErrorCode code;
        SOCKET_ERROR reason;
        lock (events)
        {
            code = m_ConnErrorCode;
            reason = m_eReason;
            if (code == ConnectErrorCode.Unknow) return;
            // What the connection says from here on is the next report, and the script may connect again in this one.
            (isUp, m_ConnErrorCode) = (code == ConnectErrorCode.Success, ConnectErrorCode.Unknow);
        }

        LogDebug.LogWarning($"OnConnectError error:{code},error reason:{reason},调用回调处理函数", Tag);
        report((int)code, (int)reason);
    }

    public void executePacket(NetData data)
    {
        if (data.GetClassID() != m_nCurSocketID)
        {
            Log.Warn("executePacket: Ignore the old connection data");
            return;
        }

        var body = data.Data!.item!;
        var hasSession = data.m_keyAction < MAX_ACTION_MODULE_MSG;
        try
        {
            HandleMessage(data.m_srcEndPoint, data.m_dstEndPoint, data.m_keyModule, data.m_keyAction, hasSession ? data.m_sid : 0,
                body.data!, body.nLen);
        }
        catch (Exception error)
        {
            // The next messages must not suffer for it.
            if (hasSession) Log.Warn($"executePacket: {error.Message} Module={data.m_keyModule}, ID={data.m_keyAction}");
            else Log.Error(error.Message);
        }
    }

    /// <param name="nLen">How much of the buffer is the message's body.</param>
    public void HandleMessage(byte srcEndpoint, byte dstEndpoint, ushort keyModule, uint keyAction, uint sid, byte[] buffer, int nLen) =>
        messageAction?.Invoke(srcEndpoint, dstEndpoint, keyModule, keyAction, sid, new(buffer, 0, nLen));

    protected override void OnCreate()
    {
        World.Scenes.Keep(Object);
        foreach (var queue in (ThreadQueue<NetData>[])[m_oRecieveQueue, m_oRecieveRecycle, m_oSendRecycle]) queue.Create();
        m_oRecieveMemPool.Create();
    }

    protected override void OnUpdate()
    {
        var ended = m_SocketList.FindIndex(old => old.CanClose());
        if (ended >= 0)
        {
            m_SocketList[ended].Close();
            m_SocketList.RemoveAt(ended);
        }

        m_CurrentSocketClient?.Update();
        ProccessMessage();
    }

    protected override void OnDestroy()
    {
        RegistMessageFunction(null);
        Disconnect();
        foreach (var old in m_SocketList) old.Close();
        m_SocketList.Clear();
    }

    private void Retire()
    {
        if (m_CurrentSocketClient is not { } old) return;
        lock (events) m_CurrentSocketClient = null;
        old.Disconnect();
        m_SocketList.Add(old);
    }
}
