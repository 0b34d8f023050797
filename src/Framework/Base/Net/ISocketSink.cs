namespace Zuz.Base;

/// <summary>
/// Hears of a connection, on the threads of that connection. The socket number tells calls of a replaced one from those of the present one.
/// </summary>
public interface ISocketSink
{
    /// <summary>One whole message. The buffer is only lent for the call.</summary>
    void OnReceive(uint nSocketID, byte[] buffer, int nOffset, int size);

    void OnConnect(uint nSocketID);
    void OnClose(uint nSocketID);
    void OnConnectError(uint nSocketID, SOCKET_ERROR eReason);
    void OnReconnect(uint nSocketID);

    /// <summary>The message has left, or never will.</summary>
    void OnFinishSendData(QueueNode<NetData> node);
}
